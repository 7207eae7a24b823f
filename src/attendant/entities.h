// The entities: departments or companies that share the exchange.
#pragma once

#include <array>
#include <cstdint>

#include "attendant/attendant_groups.h"
#include "attendant/call_distribution.h"
#include "base/text.h"

constexpr std::uint8_t no_entity_state = 255;
constexpr int overflow_blocks = 64;  // of distribution files, counted from 1

// When an entity changes its state for the calls of one direction.
struct switch_point {
    static constexpr std::int16_t never = 24 * 60;
    std::int16_t minute = never;  // of the day
    std::uint8_t state = state_of_manager;
};
using entity_schedule = bounded_array<std::array<switch_point, 4>, 0, 6>;  // by day, from Sunday on

struct entity_record {
    string16 name;
    base_string<63> UTF8_name;
    std::uint8_t UTF8_language = 0;
    BTYRQ_isdnmcdu_TA1D isdn_number, isdn_number_sup;
    BTYRQ_abpqmcdu_TA1D society_number;
    std::uint8_t sd_secret_identity = 0;

    std::int16_t attgrp_manager = 0;  // group of attendants, negative none
    std::uint8_t out_state = no_entity_state, in_state = no_entity_state;
    entity_schedule out_schedule{}, in_schedule{};

    struct call_type {
        bounded_array<std::uint8_t, 0, max_consoles - 1> entity_keys{};  // on each console, 0 none
        call_files files{};
        call_files overflow_files{};  // the same as `files` without an overflow block
    };
    bounded_array<call_type, first_entity_call_type, last_entity_call_type> call_types{};
    std::uint8_t overflowonrtg = 0;  // its block of overflow-on-routing files, 0 none
    std::int16_t overf_timer = 0;
    std::int32_t trunk_group_keys = 0;  // keys of consoles to its trunk groups
    bool prioritary = false, Emergency_Call_Attd = false;
    std::uint8_t Is_Crg = 0;  // 1: calls to it go to stations of its own

    // Its voice-mail box.
    BTYRQ_abpqmcdu_TA1D vm_box;
    std::int32_t password = 0;
    std::uint8_t langue = 0;
    std::uint8_t vmail_id = 255;  // server, 255 none

    std::uint8_t aoc2_for_install = 0, aoc3_for_install = 0, cadenas = 0, centrex_serv = 0;
    std::int16_t music_on_hold = 0, ope_waiting_guide = 0;
    std::int16_t ldap_directory = -1;  // 1 to 5, -1 none
    std::int16_t trunkgrp_id = 0, extCallBackTab = 0;
    bounded_array<std::int16_t, 0, 31> areas{};     // zones of abbreviated numbers
    bounded_array<std::uint8_t, 0, 7> selectors{};  // discriminators
};
inline remanent_table<entity_record *> tb_entite;  // null: no such entity; empty until inientity has run
inline remanent_table<node_set> tab_netw_entite;   // the nodes that know each

// The states of each entity, in and out, when its schedule gives none.
inline bounded_array<std::int16_t, 0, 4000> tab_etat_arr, tab_etat_dep;
