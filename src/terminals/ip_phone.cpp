#include "terminals/ip_phone.h"

#include "base/remanent_memory.h"

ralpost_qev *ralpost_qev::createRemanent(typterm) {
    ralpost_qev *part = newtel<ralpost_qev>();
    if (part != nullptr) part->DefHomePage = 2;
    return part;
}
