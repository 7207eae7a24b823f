#include "base/settings.h"

#include <cstdlib>

std::string setting::value() const {
    const char *own = std::getenv(environment);
    return own != nullptr && *own != '\0' ? own : factory;
}
