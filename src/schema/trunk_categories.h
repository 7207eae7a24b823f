// How trunks signal.
#pragma once

#include "sql/cql_table.h"

// Trunk categories: signalling, pulses, acknowledgements and timers.
struct tabcatjr_table : cql_table {
    // The cql_table base is built before the members, so each column can be given this as its
    // table. Members are built in the order written, so moving a line changes the order in which
    // the columns are constructed. No column here is flagged unique, so this declaration by itself
    // does not rule out two rows with the same catjr_id.
    cql_smallint catjr_id{this, "catjr_id"};
    cql_smallint catcnx{this, "catcnx"};
    cql_smallint gardemusicale{this, "gardemusicale"};
    cql_smallint tempdebnr{this, "tempdebnr"};
    cql_smallint tempdebatt{this, "tempdebatt"};
    cql_smallint typjonc{this, "typjonc"};
    cql_smallint signalling_type{this, "signalling_type"};
    cql_smallint ExchangeType{this, "ExchangeType"};
    cql_smallint d_numdp{this, "d_numdp"};
    // Pulse dialling needs both halves of a pulse, so DigitMake and DigitBreak have to be changed
    // together. With 40 ms closed and 60 ms open, for example, a pulse lasts 100 ms and ten go out
    // in a second; changing one half alone shifts both the ratio and the speed. The declaration
    // sets no unit.
    cql_smallint DigitMake{this, "DigitMake"};
    cql_smallint DigitBreak{this, "DigitBreak"};
    cql_smallint masq_ib{this, "masq_ib"};
    cql_smallint emi_defaut{this, "emi_defaut"};
    cql_smallint masqracc{this, "masqracc"};
    cql_smallint att_redec{this, "att_redec"};
    cql_smallint ic_end_of_sel{this, "ic_end_of_sel"};
    cql_smallint num_q23{this, "num_q23"};
    // Take care with the spelling: att_repde, att_rep_de, tattrepde and att_rep are four separate
    // columns of this table. All are cql_smallint, so using one in place of another still
    // compiles.
    cql_smallint att_repde{this, "att_repde"};
    cql_smallint emi_finsl{this, "emi_finsl"};
    cql_smallint nbc_arr{this, "nbc_arr"};
    cql_smallint nbc_util{this, "nbc_util"};
    cql_smallint add_chif{this, "add_chif"};
    cql_smallint apelopsda{this, "apelopsda"};
    // The one cql_int among the numbers of this table. Code that handles all the columns alike
    // must not push this one through a smallint, or larger values would no longer fit.
    cql_int chif_autor{this, "chif_autor"};
    cql_smallint temp_emidef{this, "temp_emidef"};
    cql_smallint tintchi_em{this, "tintchi_em"};
    cql_smallint tdecjonc{this, "tdecjonc"};
    // Four columns end in seizure_ack, with the prefixes tw_, ic_, og_ and td_, and they are
    // scattered through the table. Setting one leaves the other three as they were.
    cql_smallint tw_seizure_ack{this, "tw_seizure_ack"};
    cql_smallint tatt_repon{this, "tatt_repon"};
    cql_smallint tatt_lib{this, "tatt_lib"};
    cql_smallint tatt_chif{this, "tatt_chif"};
    cql_smallint numengtr2{this, "numengtr2"};
    cql_smallint ic_seizure_ack{this, "ic_seizure_ack"};
    cql_smallint envoira{this, "envoira"};
    cql_smallint envindispo{this, "envindispo"};
    // Kept apart from og_release_meth, so the two can hold different methods in the same category.
    // A change meant for both has to be written twice.
    cql_smallint ic_release_meth{this, "ic_release_meth"};
    cql_smallint intrus_busy{this, "intrus_busy"};
    cql_smallint intrus_racc{this, "intrus_racc"};
    cql_smallint og_seizure_ack{this, "og_seizure_ack"};
    cql_smallint og_release_meth{this, "og_release_meth"};
    cql_smallint rec_film{this, "rec_film"};
    cql_smallint att_rep_de{this, "att_rep_de"};
    cql_smallint temporato{this, "temporato"};
    cql_smallint tpressda{this, "tpressda"};
    cql_smallint tempo_rac{this, "tempo_rac"};
    cql_smallint tempo_lib{this, "tempo_lib"};
    cql_smallint tattrepde{this, "tattrepde"};
    cql_smallint tronron{this, "tronron"};
    cql_smallint charged_answer{this, "charged_answer"};
    cql_smallint rec_num{this, "rec_num"};
    cql_smallint env_dec{this, "env_dec"};
    cql_smallint dec_imp{this, "dec_imp"};
    cql_smallint dtecte{this, "dtecte"};
    cql_smallint conf_rac{this, "conf_rac"};
    cql_smallint cnx_te{this, "cnx_te"};
    cql_smallint cnx_to{this, "cnx_to"};
    cql_smallint cnx_ra{this, "cnx_ra"};
    cql_smallint arrq23{this, "arrq23"};
    // A second make and break pair, independent of DigitMake and DigitBreak. Adjusting the pulses
    // of the digits does not touch this one.
    cql_smallint SignalMake{this, "SignalMake"};
    cql_smallint SignalBreak{this, "SignalBreak"};
    cql_smallint InOutLevel{this, "InOutLevel"};
    cql_smallint TrunkType{this, "TrunkType"};
    cql_smallint tinter_em{this, "tinter_em"};
    cql_smallint tempo_dis{this, "tempo_dis"};
    cql_smallint tinter_rec{this, "tinter_rec"};
    cql_smallint tatt_repia{this, "tatt_repia"};
    cql_smallint td_seizure_ack{this, "td_seizure_ack"};
    cql_smallint t_digit{this, "t_digit"};
    cql_smallint send_verylong{this, "send_verylong"};
    cql_smallint env_lib{this, "env_lib"};
    cql_smallint env_ra{this, "env_ra"};
    cql_smallint tdispolis{this, "tdispolis"};
    cql_smallint duree_prise{this, "duree_prise"};
    cql_smallint duree_lib{this, "duree_lib"};
    // The next four columns form two windows, durminprise to durmaxprise and durminlib to
    // durmaxlib. Whoever fills a row has to keep each minimum at or below its maximum: with 200
    // and 100, no duration would lie inside the window. duree_prise and duree_lib are stored
    // separately and are not derived from these limits.
    cql_smallint durminprise{this, "durminprise"};
    cql_smallint durmaxprise{this, "durmaxprise"};
    cql_smallint durminlib{this, "durminlib"};
    cql_smallint durmaxlib{this, "durmaxlib"};
    // The timers are not in numerical order: t313 comes before t305, and t301 only after t397. The
    // numbers also have gaps, so find a timer by its name and never by counting from tempo_t303.
    cql_smallint tempo_t303{this, "tempo_t303"};
    cql_smallint tempo_t304{this, "tempo_t304"};
    cql_smallint tempo_t310{this, "tempo_t310"};
    cql_smallint tempo_t313{this, "tempo_t313"};
    cql_smallint tempo_t305{this, "tempo_t305"};
    cql_smallint tempo_t308{this, "tempo_t308"};
    cql_smallint tempo_t309{this, "tempo_t309"};
    cql_smallint tempo_t302{this, "tempo_t302"};
    cql_smallint tempo_t306{this, "tempo_t306"};
    cql_smallint tempo_t314{this, "tempo_t314"};
    cql_smallint tempo_t381{this, "tempo_t381"};
    cql_smallint tempo_t383{this, "tempo_t383"};
    cql_smallint tempo_t384{this, "tempo_t384"};
    cql_smallint tempo_t386{this, "tempo_t386"};
    cql_smallint tempo_t388{this, "tempo_t388"};
    cql_smallint tempo_t389{this, "tempo_t389"};
    cql_smallint tempo_t390{this, "tempo_t390"};
    cql_smallint tempo_t392{this, "tempo_t392"};
    cql_smallint tempo_t397{this, "tempo_t397"};
    cql_smallint tempo_t301{this, "tempo_t301"};
    cql_smallint tempo_t316{this, "tempo_t316"};
    cql_smallint tempo_t317{this, "tempo_t317"};
    cql_smallint tempo_t322{this, "tempo_t322"};
    cql_smallint tempo_t399{this, "tempo_t399"};
    cql_smallint att_rep{this, "att_rep"};
    cql_smallint att_ssrm{this, "att_ssrm"};
    cql_smallint t_intermess{this, "t_intermess"};
    cql_smallint tempo_cong{this, "tempo_cong"};
    cql_smallint tempo_rop{this, "tempo_rop"};
    cql_smallint tempo_canal{this, "tempo_canal"};
    cql_smallint xy_collision{this, "xy_collision"};
    cql_smallint line_length{this, "line_length"};
    cql_smallint t_idle_timer{this, "t_idle_timer"};
    cql_smallint parol2_4fils{this, "parol2_4fils"};
    cql_smallint line_signalling{this, "line_signalling"};
    cql_smallint dbl_pulse_rel{this, "dbl_pulse_rel"};
    // Both pulse lengths are stored outright, neither as a multiple of the other, so changing the
    // short one does not stretch the long one.
    cql_smallint short_pulse_dur{this, "short_pulse_dur"};
    cql_smallint long_pulse_dur{this, "long_pulse_dur"};
    cql_smallint multi_channel{this, "multi_channel"};
    cql_smallint ptt_dtmf{this, "ptt_dtmf"};
    cql_smallint droit_ctq{this, "droit_ctq"};
    // The default name suits the usual table, while another argument gives the same columns under
    // a different table name. Because the constructor is explicit, a plain string is not silently
    // turned into a table where one is expected.
    explicit tabcatjr_table(const char *name = "TABCATJR") : cql_table(name) {}
};

// R2 categories: signal codes, timers and states of multi-frequency register signalling.
struct tabcatr2_table : cql_table {
    cql_smallint catr2_id{this, "catr2_id"};
    cql_smallint film_occu{this, "film_occu"};
    cql_smallint film_inac{this, "film_inac"};
    cql_smallint film_enco{this, "film_enco"};
    cql_smallint sign_engt{this, "sign_engt"};
    cql_smallint temp_asser{this, "temp_asser"};
    cql_smallint tavnonemis{this, "tavnonemis"};
    cql_smallint tpimpmax{this, "tpimpmax"};
    // Text and not a number, so leading zeros survive: 0123 and 123 stay different values. The
    // width of 14 is the limit to check before storing a longer number.
    cql_char pabx_call_nb{this, "pabx_call_nb", 14};
    cql_smallint nbc_idpart{this, "nbc_idpart"};
    cql_smallint dem_d_refus{this, "dem_d_refus"};
    cql_smallint fin_d_ident{this, "fin_d_ident"};
    cql_smallint abo_d_sprio{this, "abo_d_sprio"};
    cql_smallint ope_d_ratri{this, "ope_d_ratri"};
    cql_smallint com_d_data{this, "com_d_data"};
    cql_char group_b_state{this, "group_b_state", 15};
    cql_smallint chif_suivant{this, "chif_suivant"};
    // chif_n_1 is separated from chif_n_2 and chif_n_3 by four other columns, so the three cannot
    // be treated as a run of neighbours.
    cql_smallint chif_n_1{this, "chif_n_1"};
    cql_smallint adres_compl{this, "adres_compl"};
    cql_smallint encombrement{this, "encombrement"};
    cql_smallint dem_categ_dr{this, "dem_categ_dr"};
    cql_smallint passage_conv{this, "passage_conv"};
    cql_smallint chif_n_2{this, "chif_n_2"};
    cql_smallint chif_n_3{this, "chif_n_3"};
    cql_smallint premier_chif{this, "premier_chif"};
    cql_smallint dernier_chif{this, "dernier_chif"};
    cql_smallint ident_compl{this, "ident_compl"};
    cql_smallint ident_parti{this, "ident_parti"};
    cql_smallint codeb{this, "codeb"};
    cql_smallint ic_caller_id{this, "ic_caller_id"};
    cql_smallint tavdetgr1{this, "tavdetgr1"};
    cql_smallint tempchi{this, "tempchi"};
    cql_smallint tattgr2{this, "tattgr2"};
    cql_smallint tempimpr2{this, "tempimpr2"};
    cql_smallint tempech{this, "tempech"};
    cql_smallint dem_refusee{this, "dem_refusee"};
    cql_smallint fin_identif{this, "fin_identif"};
    // Like group_b_state this is a text of width 15, while the columns around it hold one number
    // each. Generic code has to choose the handling by column type here.
    cql_char group_2_routing{this, "group_2_routing", 15};
    // The one cql_int of this table, so it needs a wider variable than the smallint columns beside
    // it.
    cql_int tabidentif{this, "tabidentif"};
    // The letter and digit at the start of these names do not identify a column by themselves. a1
    // returns in a1_d_chifsuivddr, a4 stands before both b4 and pulse, and a5 before both
    // demcategddr and identif, so the whole name has to be used.
    cql_smallint a1_d_chifsuivant{this, "a1_d_chifsuivant"};
    cql_smallint a3_d_codeb{this, "a3_d_codeb"};
    cql_smallint a4_d_b4{this, "a4_d_b4"};
    cql_smallint a4_d_pulse{this, "a4_d_pulse"};
    cql_smallint a5_d_demcategddr{this, "a5_d_demcategddr"};
    cql_smallint a5_d_identif{this, "a5_d_identif"};
    cql_smallint a1_d_chifsuivddr{this, "a1_d_chifsuivddr"};
    cql_smallint a6_d_pasenconv{this, "a6_d_pasenconv"};
    cql_smallint b1_d_expart{this, "b1_d_expart"};
    cql_smallint b2_d_abindispoc{this, "b2_d_abindispoc"};
    cql_smallint b3_d_busy{this, "b3_d_busy"};
    cql_smallint b4_d_encom{this, "b4_d_encom"};
    cql_smallint b5_d_nnu{this, "b5_d_nnu"};
    cql_smallint b6_d_libtax{this, "b6_d_libtax"};
    cql_smallint b7_d_libntax{this, "b7_d_libntax"};
    cql_smallint b8_d_dergt{this, "b8_d_dergt"};
    // b5 and b8 already occur in b5_d_nnu and b8_d_dergt. These two are further columns with
    // values of their own, so setting b5_d_nnu does not set b5_toll_free.
    cql_smallint b5_toll_free{this, "b5_toll_free"};
    cql_smallint b8_collect_call{this, "b8_collect_call"};
    cql_smallint i15_end_b_dial{this, "i15_end_b_dial"};
    cql_smallint i_end_b_dial{this, "i_end_b_dial"};
    cql_smallint c_req_a_digit{this, "c_req_a_digit"};
    cql_smallint c_first_b_digit{this, "c_first_b_digit"};
    cql_smallint c_group_b{this, "c_group_b"};
    cql_smallint c_congestion{this, "c_congestion"};
    cql_smallint c_next_b_digit{this, "c_next_b_digit"};
    cql_smallint c_last_b_digit{this, "c_last_b_digit"};
    // The numbered names repeat three of the columns above: c1_req_a_digit beside c_req_a_digit,
    // c3_group_b beside c_group_b and c4_congestion beside c_congestion. Each pair is two stored
    // values, and nothing here keeps them equal.
    cql_smallint c1_req_a_digit{this, "c1_req_a_digit"};
    cql_smallint c3_group_b{this, "c3_group_b"};
    cql_smallint c4_congestion{this, "c4_congestion"};
    cql_smallint film_wrong{this, "film_wrong"};
    cql_smallint ka_caller_categ{this, "ka_caller_categ"};
    cql_smallint kd_toll_call{this, "kd_toll_call"};
    cql_smallint kd_local_voice{this, "kd_local_voice"};
    cql_smallint kd_local_data{this, "kd_local_data"};
    cql_smallint a_next_a_digit{this, "a_next_a_digit"};
    cql_smallint a_wrong_number{this, "a_wrong_number"};
    cql_smallint first_signal{this, "first_signal"};
    // Six columns make a grid of two by three: tbl_f and tbl_n, each with routine, priority and
    // protected. A further class would need a column in both halves to keep the grid complete.
    cql_smallint tbl_froutine{this, "tbl_froutine"};
    cql_smallint tbl_fpriority{this, "tbl_fpriority"};
    cql_smallint tbl_fprotected{this, "tbl_fprotected"};
    cql_smallint tbl_nroutine{this, "tbl_nroutine"};
    cql_smallint tbl_npriority{this, "tbl_npriority"};
    cql_smallint tbl_nprotected{this, "tbl_nprotected"};
    explicit tabcatr2_table(const char *name = "TABCATR2") : cql_table(name) {}
};

// Numbers whose calls an R2 trunk releases in a way of their own.
struct tabsigr2_table : cql_table {
    // Held as text, so 0800 and 800 are two different entries. With a width of 8, longer numbers
    // do not fit, and a comparison with a longer dialled number has to allow for that.
    cql_char call_number{this, "call_number", 8};
    cql_smallint type_of_call{this, "type_of_call"};
    cql_smallint release_method{this, "release_method"};
    cql_smallint release_timer{this, "release_timer"};
    explicit tabsigr2_table(const char *name = "TABSIGR2") : cql_table(name) {}
};

// Paging systems: how their digit signalling begins and ends.
struct tabproto_table : cql_table {
    // protocole_table has a tab_id of the same type. If the type changes here, it has to change
    // there too, or the two can no longer be matched over their full range.
    cql_smallint tab_id{this, "tab_id"};
    cql_smallint tyfon_ch{this, "tyfon_ch"};
    cql_smallint mod_lg_mesa{this, "mod_lg_mesa"};
    cql_smallint lg_mesa{this, "lg_mesa"};
    // A single character, not a number: the digit 5 is stored as the character 5 and not as the
    // value five.
    cql_char e_o_n{this, "e_o_n", 1};
    explicit tabproto_table(const char *name = "TABPROTO") : cql_table(name) {}
};

// Messages exchanged with a paging system.
struct protocole_table : cql_table {
    // Not flagged unique, so the declaration lets several messages carry the same tab_id.
    cql_smallint tab_id{this, "tab_id"};
    cql_smallint le_prot{this, "le_prot"};
    // mess_a and mess_b have the same width of 10, but their lengths are not side by side: lg_mesb
    // is in this table, while lg_mesa is a column of tabproto_table.
    cql_char mess_a{this, "mess_a", 10};
    cql_smallint fon_chi{this, "fon_chi"};
    cql_smallint lg_mesb{this, "lg_mesb"};
    cql_smallint modrep{this, "modrep"};
    cql_smallint tym_a{this, "tym_a"};
    cql_smallint tym_b{this, "tym_b"};
    cql_char mess_b{this, "mess_b", 10};
    explicit protocole_table(const char *name = "PROTOCOLE") : cql_table(name) {}
};

// Time slots of primary-rate boards that carry the SS7 signalling of others.
struct SS7_prg_table : cql_table {
    // A row ties a rack, board and IT on the PRA2 side to a rack and board on the PRA7 side. The
    // PRA7 side has no IT column, so the two halves cannot be handled by the same three-part code.
    cql_smallint rack_PRA2{this, "rack_PRA2"};
    cql_smallint board_PRA2{this, "board_PRA2"};
    cql_smallint IT_PRA2{this, "IT_PRA2"};
    cql_smallint rack_PRA7{this, "rack_PRA7"};
    cql_smallint board_PRA7{this, "board_PRA7"};
    explicit SS7_prg_table(const char *name = "SS7PRG") : cql_table(name) {}
};

// Access digit table: the dialling command and gateway that lead into a network.
struct access_digit_table : cql_table {
    cql_smallint adt_ref{this, "adt_ref"};
    cql_smallint network{this, "network"};
    // Text, so a command can hold characters other than digits and keeps its leading zeros. At 57
    // it is by far the widest text of these signalling tables, so a buffer sized for one of the
    // others would be too short.
    cql_char command{this, "command", 57};
    cql_smallint sip_gateway{this, "sip_gateway"};
    explicit access_digit_table(const char *name = "ADT") : cql_table(name) {}
};
