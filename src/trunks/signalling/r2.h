// R2: the multi-frequency signalling between the registers at the two ends of a trunk.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

// Fields have the names of their columns in TABCATR2.
struct r2_category {
    bool codeb;
    std::array<std::uint8_t, 15> group_2_routing, group_b_state;  // by signal, from 1 on
    std::bitset<15> tabidentif;                                   // the same
    pabx_call_number pabx_call_nb;
    std::int16_t film_occu, film_inac, film_wrong, film_enco;

    // Signals.
    std::int16_t a1_d_chifsuivant, a3_d_codeb, a4_d_b4, a4_d_pulse, a5_d_demcategddr, a5_d_identif;
    std::int16_t a1_d_chifsuivddr, a6_d_pasenconv, b1_d_expart, b2_d_abindispoc, b3_d_busy, b4_d_encom;
    std::int16_t b5_d_nnu, b6_d_libtax, b7_d_libntax, b8_d_dergt, b5_toll_free, b8_collect_call;
    std::int16_t c1_req_a_digit, c3_group_b, c4_congestion, ka_caller_categ, dem_d_refus, fin_d_ident;
    std::int16_t i15_end_b_dial, abo_d_sprio, ope_d_ratri, com_d_data, kd_toll_call, kd_local_voice;
    std::int16_t kd_local_data;
    std::uint8_t sign_engt, ic_caller_id, first_signal, nbc_idpart, dem_refusee, fin_identif, i_end_b_dial;
    std::uint8_t chif_suivant, chif_n_1, adres_compl, encombrement, dem_categ_dr, passage_conv, chif_n_2;
    std::uint8_t chif_n_3, premier_chif, dernier_chif, ident_compl, ident_parti, a_next_a_digit;
    std::uint8_t a_wrong_number, c_req_a_digit, c_first_b_digit, c_group_b, c_congestion, c_next_b_digit;
    std::uint8_t c_last_b_digit, tbl_nroutine, tbl_npriority, tbl_nprotected;

    // Timers.
    std::int16_t tavdetgr1, tempchi, tattgr2, tempimpr2, tempech, temp_asser, tavnonemis, tpimpmax;
    std::int16_t tbl_froutine, tbl_fpriority, tbl_fprotected;
};
inline remanent_table<r2_category> ptengtr2;  // from 1 to 6

// Step: reads TABCATR2 into ptengtr2.
void inicatr2();

// Where the running exchange handles the signalling of each real trunk.
using r2_work_area = std::array<std::uint8_t, 68>;
inline remanent_table<r2_work_area> pt_r2;

// Step: allocates pt_r2.
void ini_pt_r2();

// The switches of the automatic digits: one for each digit, and one for each digit that may follow it.
struct automatic_digit {
    std::uint8_t flag;
    std::array<std::uint8_t, 10> next;
};
inline std::array<automatic_digit, 10> tab_auto_r2;

// Steps: set tab_auto_r2 as the country has it, and then as AUTDIG.dat has it, if that file is whole.
void ini_auto_r2();
void iniautdigit();

// Step: reads TABSIGR2 into the numbers of translator/tables/r2_numbers.h.
void init_r2signal();
