// What features take from while the exchange runs. A pool that could not be had is empty, and reported.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"

// Areas for the signalling of the private network.
struct facility_area {
    std::uint8_t state = 0;
    std::array<std::uint8_t, 4> invoke_ids{255, 255, 255, 255};
    std::int16_t length = 0;
    std::array<std::uint8_t, 284> content{};
};
using signalling_text = std::array<std::uint8_t, 264>;
inline remanent_table<facility_area> pt_facility, pt_facility_acdv2;
inline remanent_table<signalling_text> t_string_suu_libre, pt_first_area_notif;

// A recorded call has two halves.
struct recorded_half {
    std::int32_t state = 0, neqt = -1;
    std::array<std::uint8_t, 2> channels{255, 255};
};
inline remanent_table<std::array<recorded_half, 2>> tab_record;  // 0 to 255

inline std::bitset<10000> *ptcodsec;  // the personal codes that can still be given to a guest

inline std::int32_t neqt_FMS_menu = -1, neqt_FMS_notify = -1;  // of the fax server

// Steps: create ptzrappel and ptzrasfo (features/callback_zones.h), all zones free.
void raspinit();
void rasfinit();

// Steps: create pt_facility, t_string_suu_libre and pt_first_area_notif, as large as the digital accesses
// ask.
void ini_ral_facilite();
void ini_string_suu();
void ini_ral_notification();

// Steps: create pt_facility_acdv2 and tab_record.
void ini_ral_facilite_acdv2();
void ini_record();

// Step: creates ptcodsec without the codes that guests and hotel stations have. Needs stations and hotel.
void inicodsec();

// Step: takes the two equipment numbers of the fax server.
void iniFaxServer();
