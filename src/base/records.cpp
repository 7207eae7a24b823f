#include "base/records.h"

t_date local_date(std::time_t time) {
    std::tm local{};
    localtime_r(&time, &local);
    const auto field = [](int value) { return static_cast<std::int16_t>(value); };
    return {field(local.tm_yday), field(local.tm_sec),     field(local.tm_min), field(local.tm_hour),
            field(local.tm_mday), field(local.tm_mon + 1), field(local.tm_year)};
}

t_date kbxdate() { return local_date(std::time(nullptr)); }

void set_v24_path(std::string &path, bool upper_case) {
    if (path.ends_with('a') || path.ends_with('A')) path.back() = upper_case ? 'A' : 'a';
}
