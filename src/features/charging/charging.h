// Charging: to whom calls are charged, and the tables by which the exchange computes the charge itself (DA).
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"
#include "base/text.h"
#include "check/dimensions.h"
#include "features/calendar/schedules.h"

constexpr int cost_centres = 2000;
inline remanent_table<base_string<10>> ptcfrais;  // their names

// When which tariff holds, and for which trunk groups the exchange computes.
struct da_charging {
    struct period {
        std::int16_t time = 0, tariff = 0;  // its start; 0 to 5
    };
    bounded_array<std::uint8_t, 0, last_trunk_group> behaviour{};  // by trunk group: 0 to 2
    cl_daCalendar calendar;
    bounded_array<bounded_array<period, 1, 10>, 0, 7> hours;  // by type of day
    bool calculation = false;
};
inline da_charging *pfcal;

// What a call costs in its three stages. -1 stands for what is not set.
struct charge_scale {
    struct rate {
        std::int16_t numberofchargeunit = -1, duration = -1;
    };
    using rates_by_tariff = bounded_array<rate, 1, 5>;
    std::uint8_t conversationtimer = 0;
    bool defined = false;
    std::int32_t stage1 = -1, stage2 = -1;  // where they end; 0: never, and later stages have no rates
    bounded_array<rates_by_tariff, 1, 3> stages;
};
inline remanent_table<charge_scale> pbareme;  // no row fills scale 0

// The ranges of called numbers, each with its scale.
struct number_area {
    using bound = std::array<std::uint8_t, 8>;  // characters, filled up so as to sort behind every digit
    static constexpr bound no_digits{0x7F, 0x7F, 0x7F, 0x7F, 0x7F, 0x7F, 0x7F, 0x7F};
    bound minimum = no_digits, maximum = no_digits;
    std::int16_t chargescale = -1;
};
struct number_areas {
    int count = 0;
    remanent_table<number_area> tr_num;  // the first `count` are in use, sorted by their minimum
};
inline number_areas ptz;

// When the current and the next period of charging begin: YYYYMMDDhhmmss.
struct charging_periods {
    base_string<14> current, next;
};
inline charging_periods fr;

// Step: reads CTFRAIS and fills ptcfrais.
void inictfr();
// Step: reads TABNUMAF and fills ptnumaf (translator/tables/account_codes.h).
void initnumaf();
// Step: creates pfcal and fills its hours from DAHOURS.
void inidahours();
// Step: reads row 1 of DACAL and, when that is there, DATKGP and DANWD into pfcal. Needs inidahours.
void inida();
// Step: reads DATKGP into pfcal once more, whatever DACAL holds. Needs inidahours.
void inidatrkgrp();
// Step: reads DACHGSC and DACHGSCT and fills pbareme.
void inidachgsc();
// Step: reads DAAREAS and fills ptz.
void inidaareas();
// Step: reads TAXFNCL.dat and fills fr.
void inifncl();
