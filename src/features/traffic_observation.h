// The observation of traffic: counters of the installation, its stations and its trunks, and when they are
// saved. Those of reception groups are in acd/reception_groups.h.
#pragma once

#include <array>
#include <cstdint>

#include "base/records.h"
#include "base/remanent_table.h"
#include "check/dimensions.h"

inline std::array<std::int16_t, 9> obs_instal;
inline remanent_table<std::array<std::uint8_t, 9>> obs_user;               // by station
inline bounded_array<std::array<std::int16_t, 4>, 0, last_link> obs_fais;  // by trunk group
inline remanent_table<std::int16_t> obs_jnct;                              // by trunk
inline std::array<std::int16_t, 23> obs_serv;
inline std::uint8_t current_pres_op;  // attendants who are present

struct observation_date {
    std::uint8_t year, month, day, hour, minute;  // years since 2008
};
inline observation_date date_deb, date_fin;
inline bool obs_actif;
inline std::uint8_t period_save_obs, dur_save_obs;
inline std::int16_t hour_obs_delete;

// From OBSTRAF.
inline std::int32_t att_wait_seuil1, att_wait_seuil2;  // thresholds of waiting for an attendant
inline std::int16_t rR1, gObsNbPerKept, gObsNbDayKept, gObsDiskFull;

int recnelgr(int group, int station);  // its first position in the hunt group, 1 to 40, or -1

// How a position of a hunt group serves its reception record: 1 always, 2 on overflow, 3 when assigned; -1
// for a position without member.
int recgrou(int group, int reception, int position);

// Stamps the positions of levels 1 and 2 as present since `date`, and those that take no calls as withdrawn.
void iniobsup(int group, int reception, const t_date &date);

// Step: creates pt_obstr and pt_zonli and gives each reception group its zones. Needs the hunt groups with
// their reception records.
void initobstr();

// Step: clears the counters and dates above; the observation is off.
void iniobstraf();

// Step: reads the first row of OBSTRAF.
void ini_obstraf();
