// The cordless radio system: its general data, the identities that its base stations send (PARI), carriers,
// echo cancellers, roaming and handover. Base stations stand on DECT couplers (OXQ) or on digital lines
// (OKW).
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "hardware/equipment.h"

struct dect_general_data {
    std::uint8_t radio_base, station_base, max_nb_resub, routing_tone, pli_reseau, echo_cancel,
        channel_in_part_rel, shell_garbage_thresh;
    std::array<char, 4> ac_system;  // secret
    std::uint8_t security_max_level, ppp_level;
    std::int16_t tmp_shell_verif;
    std::uint8_t pli_campus;
    BTYRQ_abpqmcdu_TA1D default_shell;
    bool flg_master_node, prolonged_preamble;
    std::uint8_t vorp_home_pref, ip_base_type;
};
inline dect_general_data dect_gen_param;

// An identity, 31 bits; 0 for none.
using t_pari = std::uint32_t;

// Eleven characters: ten octal digits, and a last one whose bit 2 is the identity's lowest.
t_pari cvt_pari_octal_to_long(const char *text);

using used_carriers = bounded_array<bool, 0, 9>;

struct oxq_pari {
    t_pari pari;
    bool default_handover;
    std::uint8_t area_size = 64;          // radio couplers that share a location area
    std::uint8_t localisation_shift = 6;  // from radio coupler number to area; from 7 on there are none
};
struct oxq_system {
    bounded_array<oxq_pari, 0, 7> paris;
    t_pari park;  // handsets subscribe to all identities that begin with its first bits
    std::uint8_t park_length;
    used_carriers carriers;
    std::array<std::uint8_t, 5> capabilities;  // as the base stations send them
    std::uint8_t handover_capabilities;
    bool intercryst_hand;
    std::uint8_t dect_cryst_sync;  // no_crystal: every crystal for itself
    std::uint8_t ext_ho, bs_busy_trigger, nb_pari;
};
inline oxq_system oxq_gen_param;

struct okw_system {
    used_carriers carriers;
    t_pari pari;
    bool default_handover;
    std::uint16_t area_size;
    std::uint8_t localisation_shift, bs_busy_trigger;
};
inline okw_system okw_gen_param;

bool IsOxqPari(t_pari pari);
// The park that takes in every identity.
void construct_subscription_park();

struct echo_canceller {
    std::uint8_t control_flags = 28, nl_proc_thres = 20;
};
inline bounded_array<echo_canceller, 0, 3> dect_echo_cancel_bdd;  // as the database has them
inline bounded_array<echo_canceller, 0, 3> dect_echo_cancel;      // in force

struct campus_node {
    std::int16_t node = -1;
    std::uint8_t elastic = 0, paging = 0;
};
inline bounded_array<campus_node, 0, 8> tabcampus;  // from 1 on

// When a handset changes its base station: errors in a row, and levels in dBm.
struct handover_limits {
    std::uint8_t CRC_n_consec_errors = 10, id_n_consec_errors = 10, id_consec_errors = 3;
    std::uint8_t sync_A_CRC_PP_consec = 3, X_CRC_PP_consec = 3, slidng_col_PP_consec = 3;
    std::uint8_t sync_A_CRC_FP_consec = 3, X_CRC_FP_consec = 3, slidng_col_FP_consec = 3;
    std::int16_t no_locking_abs_thres = -43, no_ho_abs_thres = -53, no_prev_ho_abs_thres = -63,
                 ctx_handover_thres = -63;
    std::uint8_t diff_inter_l_thres = 6, diff_inter_h_thres = 12, diff_ext_l_thres = 6, diff_ext_h_thres = 12,
                 equivalence_bandwith = 6;
};
inline handover_limits dect_ho_param;

struct dect_gains {
    std::int8_t send_digital, receive_digital, send_analog, receive_analog;  // -12 to 12
};
inline bounded_array<dect_gains, 0, 12> audio_paths_dect;  // by family of handsets

struct rfp_block;

// What a position knows as a DECT coupler.
struct dect_coupler {
    std::uint8_t radio_cpl_nb = nowhere;  // `nowhere`: no DECT coupler
    rfp_block *rfps = nullptr;            // its base stations
    std::uint8_t localisation = 0, with_dtm = 0, ubac = 0, rfp_count = 0;
};
inline remanent_table<bounded_array<dect_coupler, 0, last_board_position>>
    dect_cpl_param;  // [crystal][coupler]

// Where each radio coupler of an identity stands.
struct radio_coupler {
    bool used = false;
    std::uint8_t crystal = nowhere, coupler = nowhere;
};
inline bounded_array<bounded_array<radio_coupler, 0, 63>, 0, 7> tab_dect_rcn;  // [PARI][radio coupler]

int station_base_type();  // from the database; -1 when it has none

// Step: reads TAB_DECT and fills dect_gen_param.
void ini_tab_dect();
// Step: reads OKW_SYS and fills okw_gen_param.
void ini_okw_sys();
// Step: reads OXQ_SYS and fills oxq_gen_param.
void ini_oxq_sys();
// Step: reads PARI and fills the identities of oxq_gen_param. Reports one that OKW_SYS has too. Needs
// ini_okw_sys and ini_oxq_sys.
void ini_pari();
// Step: reads CARRIER and fills the carriers of oxq_gen_param and okw_gen_param.
void ini_carrier();
// Step: reads ECHO and fills dect_echo_cancel_bdd and dect_echo_cancel.
void ini_echo();
// Step: reads CAMPUS and fills tabcampus.
void ini_campus();
// Step: reads HO_PARAM and fills dect_ho_param.
void ini_ho_param();
// Step: reads AUDIODECT and fills audio_paths_dect.
void ini_audiodect_paths();

// Asked by the running exchange.

std::string cvt_pari_long_to_octal(t_pari pari);
bool IsOkwPari(t_pari pari);
bool is_rack_free_of_dect_boards(int crystal);
bool is_place_for_new_dect_board_in_system();
