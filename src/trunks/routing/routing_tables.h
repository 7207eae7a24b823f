// Small tables that routing consults. Fields have the names of their columns.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

// What call handling does for a RISO identifier: up to 32 records, whose type says which other field counts.
enum riso_type : std::uint8_t {
    riso_station = 249,  // `info` and `neqt`, unless `info` is 0
    riso_number = 250,
    riso_wide_value = 251,
    riso_value = 252,
    riso_last_value = 255,  // 253 and 254 have nothing beside their type
};
struct riso_record {
    std::uint8_t typ_riso;
    std::int16_t info_riso;
    std::int32_t neqt;
    BTYRQ_abpqmcdu_TA1D mcdu_riso;
};
using riso_records = bounded_array<riso_record, 1, 32>;
inline remanent_table<riso_records> pt_riso;  // from 1 to 255

// Whether a number, dialled digit by digit, reaches a station.
bool is_a_set(const char *number, std::int16_t *nulog);

// Step: reads TABRISO into pt_riso, up to its first row that lies beyond the table. Needs the stations.
void initriso();

// Authorisation codes, in banks that are runs of pt_auth.
struct authorisation_bank {
    std::int16_t first = -1, last = -1;  // none
};
struct authorisation {
    std::int8_t upper_cost_centre = -1;  // the entry is free
    digit_record<10> code;
    std::uint8_t auxiliary_info = 0;
};
inline remanent_table<authorisation_bank> pt_bank;
inline remanent_table<authorisation> pt_auth;

// Step: reads AUTHCODE into pt_auth and pt_bank.
void initauthcode();

// How calls reach a network.
struct network_routing {
    std::uint8_t rfds = 1, protocol = 1, npd = 0;
    BTYRQ_abpqmcdu_TA1D ip_r, network_pfx;
    std::int16_t routelist = -1, atm_id = 0, sip_gateway = -1;
    std::int8_t schedule_id = -1;
    base_string<43> town_name;
    std::uint8_t town_name_sending = 0, cmn_on_qsig = 0, unable_utf8 = 1;
};
inline remanent_table<network_routing> table_de_routage;

// Step: reads RTABLE into table_de_routage.
void ini_rtable();

// How the number of a caller in some country becomes the one that calls him back. The first rule whose
// `start` the number begins with applies.
struct callback_rule {
    BTYRQ_abpqmcdu_TA1D start;  // digit_invalid first: the default, which is the last rule
    std::uint8_t num_to_del;
    BTYRQ_numunpack_TA1D num_to_add;
};
struct callback_country {
    std::int16_t countryCode;
    int count;
    bounded_array<callback_rule, 0, 19> rules;
};
inline bounded_array<callback_country *, 0, 255> tab_country_caback_ext;  // null: none under this index

// Steps: read the countries of CBTRCNT, and then their rules in CBTRANS, into tab_country_caback_ext.
void inicbtransTab();
void inicbtrans();
