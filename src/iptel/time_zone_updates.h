// When the local time of a managed time zone changes next.
#pragma once

#include <cstdint>
#include <ctime>

struct MTZUpdate {
    bool isDST;            // the change to or from summer time; else midnight
    std::int16_t TZIndex;  // of the zone
    std::time_t updateTime;
};
