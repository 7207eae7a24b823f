// Cordless handsets and their radio system.
#pragma once

#include "sql/cql_table.h"

// Handsets: registration, identity and keys.
struct cordless_table : cql_table {
    cql_char poste_id{this, "poste_id", 5, unique};
    cql_smallint registered{this, "registered"};
    cql_smallint handset_categ{this, "handset_categ"};
    cql_char ipui_n{this, "ipui_n", 20};
    cql_char ipui{this, "ipui", 32};
    cql_smallint expiry_dd{this, "expiry_dd"};
    cql_smallint expiry_mm{this, "expiry_mm"};
    cql_smallint expiry_yy{this, "expiry_yy"};
    cql_smallint deb_pag_failure{this, "deb_pag_failure"};
    cql_char dest_deb_pag{this, "dest_deb_pag", 8};
    cql_smallint ctm_autho{this, "ctm_autho"};
    cql_smallint shell{this, "shell"};
    cql_smallint cicd{this, "cicd"};
    cql_char visited_number{this, "visited_number", 8};
    cql_smallint gap_with_display{this, "gap_with_display"};
    cql_smallint terminal_reference{this, "terminal_reference"};
    cql_smallint software_reference{this, "software_reference"};
    cql_smallint software_release{this, "software_release"};
    cql_smallint display_used{this, "display_used"};
    cql_smallint partial_rel_status{this, "partial_rel_status"};
    cql_smallint security{this, "security"};
    cql_char uak{this, "uak", 33, secret};
    cql_char ro_ks{this, "ro_ks", 33, secret};
    cql_char ro_ks_p{this, "ro_ks_p", 33, secret};
    cql_char ro_rs{this, "ro_rs", 17, secret};
    cql_smallint campus_mode{this, "campus_mode"};
    cql_smallint orphan_mode{this, "orphan_mode"};
    cql_smallint install_pli{this, "install_pli"};
    explicit cordless_table(const char *name = "CORDLESS") : cql_table(name) {}
};

// General parameters of the radio system.
struct DECT_table : cql_table {
    cql_smallint DECT_instance{this, "DECT_instance"};
    cql_smallint radio_base{this, "radio_base"};
    cql_smallint max_nb_resub{this, "max_nb_resub"};
    cql_smallint routing_tone{this, "routing_tone"};
    cql_smallint pli_reseau{this, "pli_reseau"};
    cql_smallint echo_cancel{this, "echo_cancel"};
    cql_smallint prolonged_preamble{this, "prolonged_preamble"};
    cql_smallint channel_in_part_rel{this, "channel_in_part_rel"};
    cql_smallint shell_garbage_thresh{this, "shell_garbage_thresh"};
    cql_char ac_system{this, "ac_system", 4, secret};
    cql_smallint security_max_level{this, "security_max_level"};
    cql_smallint station_base{this, "station_base"};
    cql_smallint ppp_level{this, "ppp_level"};
    cql_smallint tmp_shell_verif{this, "tmp_shell_verif"};
    cql_smallint flg_master_node{this, "flg_master_node"};
    cql_smallint pli_campus{this, "pli_campus"};
    cql_char default_shell{this, "default_shell", 8};
    cql_smallint vorp_home_pref{this, "vorp_home_pref"};
    cql_smallint ip_base_type{this, "ip_base_type"};
    explicit DECT_table(const char *name = "TAB_DECT") : cql_table(name) {}
};

// Authorisation to use the radio band.
struct utam_table : cql_table {
    cql_int hardkey1{this, "hardkey1", secret};
    cql_int hardkey2{this, "hardkey2", secret};
    cql_int fixedpart{this, "fixedpart"};
    cql_int authdate{this, "authdate"};
    cql_int checksum{this, "checksum"};
    explicit utam_table(const char *name = "UTAM") : cql_table(name) {}
};

// Base stations on DECT boards: parameters common to all.
struct OXQ_sys_table : cql_table {
    cql_smallint OXQ_instance{this, "OXQ_instance"};
    cql_smallint intercryst_hand{this, "intercryst_hand"};
    cql_smallint dect_cryst_sync{this, "dect_cryst_sync"};
    cql_smallint ext_ho{this, "ext_ho"};
    cql_smallint bs_busy_trigger{this, "bs_busy_trigger"};
    cql_smallint nb_pari{this, "nb_pari"};
    explicit OXQ_sys_table(const char *name = "OXQ_SYS") : cql_table(name) {}
};

// Base stations on line boards: parameters common to all.
struct OKW_sys_table : cql_table {
    cql_smallint OKW_instance{this, "OKW_instance"};
    cql_char pari_value{this, "pari_value", 11};
    cql_smallint area_type{this, "area_type"};
    cql_smallint bs_busy_trigger{this, "bs_busy_trigger"};
    cql_smallint flg_default_HO_param{this, "flg_default_HO_param"};
    explicit OKW_sys_table(const char *name = "OKW_SYS") : cql_table(name) {}
};

// Identities of the radio system.
struct pari_table : cql_table {
    cql_smallint pari_number{this, "pari_number"};
    cql_char octal_value{this, "octal_value", 11};
    cql_smallint area_type{this, "area_type"};
    cql_smallint flg_default_HO_param{this, "flg_default_HO_param"};
    explicit pari_table(const char *name = "PARI") : cql_table(name) {}
};

// Radio carriers.
struct carrier_table : cql_table {
    cql_smallint carrier{this, "carrier"};
    cql_smallint type{this, "type"};
    cql_smallint used{this, "used"};
    explicit carrier_table(const char *name = "CARRIER") : cql_table(name) {}
};

// Echo cancellers.
struct echo_table : cql_table {
    cql_smallint echo_cancel_type{this, "echo_cancel_type"};
    cql_smallint nlp{this, "nlp"};
    cql_smallint ael{this, "ael"};
    cql_smallint sp{this, "sp"};
    cql_smallint ec{this, "ec"};
    cql_smallint cm{this, "cm"};
    cql_smallint soft_supp_att{this, "soft_supp_att"};
    cql_smallint soft_supp_thres{this, "soft_supp_thres"};
    cql_smallint nl_proc_thres{this, "nl_proc_thres"};
    explicit echo_table(const char *name = "ECHO") : cql_table(name) {}
};

// Nodes between which handsets roam.
struct campus_dect : cql_table {
    cql_smallint node{this, "node"};
    cql_smallint elastic{this, "elastic"};
    cql_smallint paging{this, "paging"};
    explicit campus_dect(const char *name = "CAMPUS") : cql_table(name) {}
};

// Handover: when a handset changes its base station.
struct ho_param_table : cql_table {
    cql_smallint ho_param_dect_family{this, "ho_param_dect_family"};
    cql_smallint CRC_n_consec_errors{this, "CRC_n_consec_errors"};
    cql_smallint id_n_consec_errors{this, "id_n_consec_errors"};
    cql_smallint id_consec_errors{this, "id_consec_errors"};
    cql_smallint sync_A_CRC_PP_consec{this, "sync_A_CRC_PP_consec"};
    cql_smallint X_CRC_PP_consec{this, "X_CRC_PP_consec"};
    cql_smallint slidng_col_PP_consec{this, "slidng_col_PP_consec"};
    cql_smallint sync_A_CRC_FP_consec{this, "sync_A_CRC_FP_consec"};
    cql_smallint X_CRC_FP_consec{this, "X_CRC_FP_consec"};
    cql_smallint slidng_col_FP_consec{this, "slidng_col_FP_consec"};
    cql_smallint no_locking_abs_thres{this, "no_locking_abs_thres"};
    cql_smallint no_ho_abs_thres{this, "no_ho_abs_thres"};
    cql_smallint no_prev_ho_abs_thres{this, "no_prev_ho_abs_thres"};
    cql_smallint ctx_handover_thres{this, "ctx_handover_thres"};
    cql_smallint diff_inter_l_thres{this, "diff_inter_l_thres"};
    cql_smallint diff_inter_h_thres{this, "diff_inter_h_thres"};
    cql_smallint diff_ext_l_thres{this, "diff_ext_l_thres"};
    cql_smallint diff_ext_h_thres{this, "diff_ext_h_thres"};
    cql_smallint equivalence_bandwith{this, "equivalence_bandwith"};
    explicit ho_param_table(const char *name = "HO_PARAM") : cql_table(name) {}
};

// Base stations on line boards.
struct OKW_table : cql_table {
    cql_smallint rack{this, "rack", unique};
    cql_smallint board{this, "board", unique};
    cql_smallint term{this, "term", unique};
    cql_smallint rpn{this, "rpn"};
    cql_char name{this, "name", 8};
    cql_smallint line_delay{this, "line_delay"};
    cql_smallint nb_jq_link{this, "nb_jq_link"};
    cql_smallint ant_divers{this, "ant_divers"};
    cql_smallint okw_gener{this, "okw_gener"};
    cql_smallint odd_slots{this, "odd_slots"};
    cql_smallint noisy_env{this, "noisy_env"};
    explicit OKW_table(const char *name = "OKW") : cql_table(name) {}
};

// Base stations on DECT boards.
struct rfp_table : cql_table {
    cql_smallint crystal{this, "crystal"};
    cql_smallint cpl_nb{this, "cpl_nb"};
    cql_smallint rfp_num{this, "rfp_num"};
    cql_char loc_base{this, "loc_base", 8};
    cql_smallint adm_state{this, "adm_state"};
    cql_smallint noisy_env{this, "noisy_env"};
    explicit rfp_table(const char *name = "RFP") : cql_table(name) {}
};

// Gains of each family of handsets.
struct audio_dect_table : cql_table {
    cql_smallint dect_family{this, "dect_family"};
    cql_smallint send_gain_digital{this, "send_gain_digital"};
    cql_smallint rec_gain_digital{this, "rec_gain_digital"};
    cql_smallint send_gain_analog{this, "send_gain_analog"};
    cql_smallint rec_gain_analog{this, "rec_gain_analog"};
    explicit audio_dect_table(const char *name = "AUDIODECT") : cql_table(name) {}
};
