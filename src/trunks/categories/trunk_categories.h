// Trunk categories: how the trunks of one kind signal. Fields have the names of their columns in TABCATJR;
// which of them a category has depends on its type of trunk, and the others keep what they had.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"

struct trunk_category {
    // Of every type.
    std::int16_t typjonc, signalling_type, catcnx, droit_ctq, gardemusicale, tempdebnr, tempdebatt;

    // Switches: 0 or 1.
    std::int16_t masq_ib, emi_defaut, masqracc, att_redec, num_q23, att_repde, dtecte, cnx_te, env_dec;
    std::int16_t charged_answer, rec_num, dec_imp, conf_rac, cnx_to, cnx_ra, arrq23, send_verylong;
    std::int16_t emi_finsl, env_lib, env_ra, xy_collision, dbl_pulse_rel, envoira, envindispo, intrus_busy;
    std::int16_t intrus_racc, rec_film, att_rep_de, multi_channel, ptt_dtmf;

    // Methods, levels and counts.
    std::int16_t ExchangeType, d_numdp, line_signalling, parol2_4fils, og_release_meth, ic_release_meth;
    std::int16_t og_seizure_ack, ic_seizure_ack, ic_end_of_sel, line_length, nbc_arr, nbc_util, apelopsda;
    std::int16_t short_pulse_dur, long_pulse_dur, InOutLevel, TrunkType, tronron, numengtr2, add_chif;
    std::bitset<10> chif_autor;  // the digits that are authorised

    // Durations.
    std::int16_t DigitMake, DigitBreak, temp_emidef, tintchi_em, tdecjonc, tw_seizure_ack, tatt_repon;
    std::int16_t tatt_lib, tatt_chif, tinter_em, durminprise, duree_prise, duree_lib, tdispolis;
    std::int16_t durmaxprise, tempo_lib, tempo_rac, SignalMake, SignalBreak, td_seizure_ack, tempo_dis;
    std::int16_t tinter_rec, tatt_repia, t_digit, durmaxlib, durminlib, temporato, tpressda, tattrepde;
    std::int16_t att_ssrm, att_rep, t_intermess, tempo_canal, t_idle_timer;

    // The timers of signalling in messages.
    std::int16_t tempo_t301, tempo_t302, tempo_t303, tempo_t304, tempo_t305, tempo_t306, tempo_t308;
    std::int16_t tempo_t309, tempo_t310, tempo_t313, tempo_t314, tempo_t316, tempo_t317, tempo_t322;
    std::int16_t tempo_t381, tempo_t383, tempo_t384, tempo_t386, tempo_t388, tempo_t389, tempo_t390;
    std::int16_t tempo_t392, tempo_t397, tempo_t399;
};
inline bounded_array<trunk_category, 0, 31> tabcatjr;

// Step: reads TABCATJR into tabcatjr.
void inicatjr();
