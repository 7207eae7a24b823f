// A board as it is configured: the values of its HARDCONF row, under the names of their columns where these
// say something. A new record is a board without any particular setting.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "base/incident_codes.h"
#include "base/table_numbers.h"
#include "hardware/equipment.h"

// What a digital access of a CPL_DPT1 board speaks.
enum t_acces_type : std::uint8_t { acces_default = 0, acces_ccs = 8, acces_cas = 9 };
using acces_types = std::array<t_acces_type, 2>;

constexpr int no_clock_source = 255;  // in place of a priority

// Values of `ethernet_used`.
enum : int { without_ethernet = 0, own_ethernet = 1, borrowed_ethernet = 2 };

struct board_config {
    int crystal = 0, coupler = 0;
    int cpl_type = no_board;  // the board that is built, which need not be the one configured

    int us_type = 0;                               // line configuration of the rack that the board carries
    int sync_prio = no_clock_source;               // as a source of the clock
    int asso_cryst = nowhere, asso_cpl = nowhere;  // the board at the other end, or the rack that it carries
    int link_cryst = nowhere, link_cpl = nowhere;  // far end of a dfn_access_board or remote rxve_board
    int country = 0;                               // `short_one`; 0: the system's
    int remote_node = nowhere;                     // of DOVRAM boards
    std::uint8_t short_four_low = 0, short_four_high = 0;
    int short_three = 0;
    bool bool_one = false;
    std::array<int, 4> vg_lang{};  // languages of the voice guides
    int radio_cpl_nb = 0;
    bool par_by_def = false, send_dyn_msg = false;
    int clock_mode = 0;  // daughter board, or how the calling line is shown
    int board_with_dtm = 0;
    bool teleserv_incid = false;

    // Level 2 of the signalling.
    int t200 = 100, t201 = 100, t203 = 1000, n200 = 3, n201 = 260;
    int ks_s0t0 = 1, kp_s0t0 = 3, ks_t2 = 7, kp_t2 = 7;
    bool tbl_sigSS7 = false, tbl_pramute = false, tbl_sigT2onPRA7 = false;
    int tbl_itsig = 0;
    acces_types acces{};

    bool use_data_comp = false, mutual_aid = true;
    int tones_on_board = 0;
    int compress_nb = 0, nb_ubac = 0;  // compressors
    int ethernet_used = without_ethernet;
    int IP_version = 0;  // 0: as the system
    int clip_signal = 0, ivr_proto = 0;
    bool vmu = false;  // with voice mail
    int volume_sys = 1, loc_volume = 0;
    bool netw_record = false;
    bool afu_daughter = false, eMG_rescue = false, eRMA = false;
    int conf_n_nb = 0, conf_n_type = 1;  // conferences of a media gateway

    // For the driver of a link between racks.
    std::string list_of_used_ts = {};
    int short_two = 0;

    bool operator==(const board_config &) const = default;
};

// Why something could not be created: an incident and its detail.
struct creation_error {
    incident_code code = no_incident;
    int info = 0;

    // Each setter answers false, so that a function that fails can return its result.
    bool no_memory(int detail) { return set(incident_no_memory, detail); }
    bool no_memory() { return no_memory(table_number("HARDCONF")); }
    bool no_neqt() { return set(incident_no_resource, 0); }
    bool no_access() { return set(incident_no_resource, 1); }
    bool no_jq_link() { return set(incident_no_resource, 2); }
    bool no_range() { return set(incident_no_resource, 3); }
    bool set(incident_code new_code, int new_info) {
        code = new_code;
        info = new_info;
        return false;
    }
};
