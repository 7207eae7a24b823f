// Digital accesses of the boards and the lines behind them.
#pragma once

#include "sql/cql_table.h"

// Digital accesses (T0, T2, S0): clock priority, protocol and line options.
struct acces_table : cql_table {
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_smallint sync_prio{this, "sync_prio"};
    cql_smallint mode_reseau{this, "mode_reseau"};
    cql_smallint typ_acces{this, "typ_acces"};
    cql_smallint typ_acces_s0{this, "typ_acces_s0"};
    cql_smallint nb_b_used{this, "nb_b_used"};
    cql_smallint nb_b_comp{this, "nb_b_comp"};
    cql_smallint t0bus_id{this, "t0bus_id"};
    cql_smallint numfais{this, "numfais"};
    cql_char b_used_comp{this, "b_used_comp", 32};
    cql_smallint deborde_it{this, "deborde_it"};
    cql_smallint comp_rate{this, "comp_rate"};
    cql_smallint nb_sig_bit{this, "nb_sig_bit"};
    cql_smallint max_frame{this, "max_frame"};
    cql_smallint retrans_timer{this, "retrans_timer"};
    cql_smallint retrans_number{this, "retrans_number"};
    cql_smallint window_size{this, "window_size"};
    cql_smallint window_size_sapiP{this, "window_size_sapiP"};
    cql_smallint tieline{this, "tieline"};
    cql_smallint spare_1{this, "spare_1"};
    cql_smallint spare_2{this, "spare_2"};
    cql_smallint isdn_datim_upd{this, "isdn_datim_upd"};
    cql_smallint acces_id{this, "acces_id"};
    cql_char isdn_node_num{this, "isdn_node_num", 30};
    cql_smallint port_class{this, "port_class"};
    cql_smallint mult_frame_typ{this, "mult_frame_typ"};
    cql_smallint line_length{this, "line_length"};
    cql_smallint pulses_encod{this, "pulses_encod"};
    cql_smallint id_check_timer{this, "id_check_timer"};
    cql_smallint polling_timer{this, "polling_timer"};
    cql_smallint b_channel_rate{this, "b_channel_rate"};
    cql_smallint crc4{this, "crc4"};
    cql_smallint mu_law{this, "mu_law"};
    explicit acces_table(const char *name = "ACCES") : cql_table(name) {}
};

// Virtual accesses: compressed voice and data between two sites.
struct virtacc_table : cql_table {
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_smallint virtual_type{this, "virtual_type"};
    cql_smallint compression_type{this, "compression_type"};
    cql_smallint volume_sys{this, "volume_sys"};
    cql_smallint loc_volume{this, "loc_volume"};
    cql_smallint min_voice_jitter{this, "min_voice_jitter"};
    cql_smallint max_voice_jitter{this, "max_voice_jitter"};
    cql_smallint min_fax_jitter{this, "min_fax_jitter"};
    cql_smallint max_fax_jitter{this, "max_fax_jitter"};
    cql_smallint mux{this, "mux"};
    cql_smallint information_size{this, "information_size"};
    cql_smallint sscop_uu{this, "sscop_uu"};
    cql_smallint connect_cmd_timer{this, "connect_cmd_timer"};
    cql_smallint request_timer{this, "request_timer"};
    cql_smallint no_answer_timer{this, "no_answer_timer"};
    cql_smallint no_info_timer{this, "no_info_timer"};
    cql_smallint idle_timer{this, "idle_timer"};
    cql_smallint max_pdu_control{this, "max_pdu_control"};
    cql_smallint max_pdu_data{this, "max_pdu_data"};
    cql_smallint n_s_n_r_field_size{this, "n_s_n_r_field_size"};
    cql_smallint dlci_or_cr{this, "dlci_or_cr"};
    cql_smallint cir_or_co{this, "cir_or_co"};
    cql_smallint eir_or_te{this, "eir_or_te"};
    cql_smallint tc_or_ts{this, "tc_or_ts"};
    cql_char isdn_comp_num{this, "isdn_comp_num", 30};
    cql_smallint rel_sup_timer{this, "rel_sup_timer"};
    cql_smallint protec_timer{this, "protec_timer"};
    cql_smallint bit_rate{this, "bit_rate"};
    explicit virtacc_table(const char *name = "VIRTACC") : cql_table(name) {}
};

// Fixed accesses that carry frame relay.
struct tfixacc_table : cql_table {
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_char acc_ident{this, "acc_ident", 30};
    cql_smallint acc_type{this, "acc_type"};
    cql_smallint acc_rate{this, "acc_rate"};
    cql_smallint maxi_info_field_size{this, "maxi_info_field_size"};
    cql_smallint support_type{this, "support_type"};
    cql_smallint signal_protoc_type{this, "signal_protoc_type"};
    cql_smallint full_stat_poll_count{this, "full_stat_poll_count"};
    cql_smallint error_thresh_count{this, "error_thresh_count"};
    cql_smallint monit_events_count{this, "monit_events_count"};
    cql_smallint link_integ_verif_tim{this, "link_integ_verif_tim"};
    cql_smallint polling_verif_tim{this, "polling_verif_tim"};
    explicit tfixacc_table(const char *name = "TFIXACC") : cql_table(name) {}
};

// Links that join two racks of the exchange over a virtual access.
struct intact_table : cql_table {
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint a_support_type{this, "a_support_type"};
    cql_smallint b_support_type{this, "b_support_type"};
    cql_smallint a_rack_address{this, "a_rack_address"};
    cql_smallint a_board_address{this, "a_board_address"};
    cql_smallint compression_type{this, "compression_type"};
    cql_smallint volume{this, "volume"};
    cql_smallint vre{this, "vre"};
    cql_smallint min_voice_jitter{this, "min_voice_jitter"};
    cql_smallint max_voice_jitter{this, "max_voice_jitter"};
    cql_smallint min_fax_jitter{this, "min_fax_jitter"};
    cql_smallint max_fax_jitter{this, "max_fax_jitter"};
    cql_smallint mux{this, "mux"};
    cql_smallint information_size{this, "information_size"};
    cql_smallint sscop_uu{this, "sscop_uu"};
    cql_smallint connect_cmd_timer{this, "connect_cmd_timer"};
    cql_smallint request_timer{this, "request_timer"};
    cql_smallint no_answer_timer{this, "no_answer_timer"};
    cql_smallint no_info_timer{this, "no_info_timer"};
    cql_smallint idle_timer{this, "idle_timer"};
    cql_smallint max_pdu_control{this, "max_pdu_control"};
    cql_smallint max_pdu_data{this, "max_pdu_data"};
    cql_smallint n_s_n_r_field_size{this, "n_s_n_r_field_size"};
    cql_smallint back_up_timer{this, "back_up_timer"};
    cql_char back_up_number{this, "back_up_number", 30};
    cql_smallint dlci{this, "dlci"};
    cql_smallint cir{this, "cir"};
    cql_smallint eir{this, "eir"};
    cql_smallint tc{this, "tc"};
    cql_smallint cr{this, "cr"};
    cql_smallint co{this, "co"};
    cql_smallint te{this, "te"};
    cql_smallint ts{this, "ts"};
    cql_smallint isdn_rate{this, "isdn_rate"};
    explicit intact_table(const char *name = "INTACT") : cql_table(name) {}
};

// Virtual accesses over IP: the far call server and the transport timers.
struct vipacc_table : cql_table {
    cql_smallint trunkgrp_id{this, "trunkgrp_id", unique};
    cql_smallint access_nb{this, "access_nb"};
    cql_smallint sig_link_enable{this, "sig_link_enable"};
    cql_char rem_cpu1_ipaddr{this, "rem_cpu1_ipaddr", 47};
    cql_char rem_cpu2_ipaddr{this, "rem_cpu2_ipaddr", 47};
    cql_smallint set_up_delay{this, "set_up_delay"};
    cql_smallint window_size{this, "window_size"};
    cql_smallint retrans_delay{this, "retrans_delay"};
    cql_smallint max_retrans_nb{this, "max_retrans_nb"};
    cql_smallint encryption{this, "encryption"};
    explicit vipacc_table(const char *name = "VIPACC") : cql_table(name) {}
};

// Addresses that stand for no equipment: terminals and trunks behind IP boards and gateways.
struct adrfict_table : cql_table {
    cql_smallint type{this, "type", unique};
    cql_smallint instance{this, "instance", unique};
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_smallint nulog_z_cp{this, "nulog_z_cp", unique};
    cql_smallint asso_cr{this, "asso_cr"};
    cql_smallint asso_cpl{this, "asso_cpl"};
    cql_smallint asso_pos{this, "asso_pos"};
    cql_char numan{this, "numan", 8};
    explicit adrfict_table(const char *name = "ADRFICT") : cql_table(name) {}
};

// The number and terminal that keep a media gateway signalling when its IP link is lost.
struct siglbck_table : cql_table {
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint coupleur{this, "coupleur", unique};
    cql_char call_number{this, "call_number", 30};
    cql_smallint backup_crystal{this, "backup_crystal"};
    cql_smallint backup_cpl{this, "backup_cpl"};
    cql_smallint backup_term{this, "backup_term"};
    cql_smallint call_attempts{this, "call_attempts"};
    cql_smallint delay_between_calls{this, "delay_between_calls"};
    cql_smallint delay_tftp_req{this, "delay_tftp_req"};
    cql_smallint delay_resurection{this, "delay_resurection"};
    cql_smallint backup_type{this, "backup_type"};
    cql_smallint first_retrans{this, "first_retrans"};
    cql_smallint retransmission{this, "retransmission"};
    cql_smallint keep_alive{this, "keep_alive"};
    cql_smallint upd_lost{this, "upd_lost"};
    cql_smallint nb_waited_digits{this, "nb_waited_digits"};
    explicit siglbck_table(const char *name = "SIGLBCK") : cql_table(name) {}
};
