// Data terminals and what their sessions need.
#pragma once

#include "sql/cql_table.h"

// Data terminals.
struct tabdata_table : cql_table {
    cql_smallint nulog{this, "nulog"};
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_char numan{this, "numan", 8};
    cql_smallint langue{this, "langue"};
    cql_char passwd{this, "passwd", 4, secret};
    cql_smallint catptt{this, "catptt"};
    cql_smallint cattax{this, "cattax"};
    cql_smallint ctconx{this, "ctconx"};
    cql_char mcduadt{this, "mcduadt", 8};
    cql_smallint centfrai{this, "centfrai"};
    cql_smallint b_chanel_nbr{this, "b_chanel_nbr"};
    cql_smallint t_teleservice{this, "t_teleservice"};
    cql_smallint s_tyterm{this, "s_tyterm"};
    cql_smallint typ_termi{this, "typ_termi"};
    cql_smallint typ_connection{this, "typ_connection"};
    cql_smallint ind_setup{this, "ind_setup"};
    cql_smallint ind_fctrl{this, "ind_fctrl"};
    cql_smallint ind_output{this, "ind_output"};
    cql_smallint ind_input{this, "ind_input"};
    cql_smallint ind_v120{this, "ind_v120"};
    cql_smallint ind_hayes{this, "ind_hayes"};
    cql_char dat_ass{this, "dat_ass", 8};
    cql_smallint ind_ext{this, "ind_ext"};
    cql_smallint lg_num{this, "lg_num"};
    cql_smallint transparence{this, "transparence"};
    cql_smallint dec108{this, "dec108"};
    cql_smallint dec105{this, "dec105"};
    cql_smallint rac108{this, "rac108"};
    cql_smallint rac105{this, "rac105"};
    cql_smallint tempo108{this, "tempo108"};
    cql_smallint tempo105{this, "tempo105"};
    cql_smallint obs125{this, "obs125"};
    cql_smallint int125{this, "int125"};
    cql_smallint cad125{this, "cad125"};
    cql_smallint obs108{this, "obs108"};
    cql_smallint obs105{this, "obs105"};
    cql_smallint rep_108{this, "rep_108"};
    cql_smallint rep_105{this, "rep_105"};
    cql_smallint rep_auto{this, "rep_auto"};
    cql_smallint semiper1{this, "semiper1"};
    cql_smallint semiper2{this, "semiper2"};
    cql_smallint ass_ext{this, "ass_ext"};
    cql_smallint n_standard{this, "n_standard"};
    cql_smallint rate_adaption_p{this, "rate_adaption_p"};
    cql_smallint sync_data{this, "sync_data"};
    cql_smallint nbchmemo{this, "nbchmemo"};
    cql_smallint x25dte{this, "x25dte"};
    cql_smallint teleserv_incid{this, "teleserv_incid"};
    cql_smallint caller_cat{this, "caller_cat"};
    cql_smallint ass_nulog{this, "ass_nulog"};
    cql_smallint data_securise{this, "data_securise"};
    cql_smallint cat_robinet{this, "cat_robinet"};
    cql_smallint Implicit_Level{this, "Implicit_Level"};
    cql_smallint Implicit_Mode{this, "Implicit_Mode"};
    cql_char numero_PNIA{this, "numero_PNIA", 10};
    explicit tabdata_table(const char *name = "TABDATA") : cql_table(name) {}
};

// Sets whose terminal adapters carry data terminals.
struct tabtmdata_table : cql_table {
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint coupler{this, "coupler", unique};
    cql_smallint position{this, "position", unique};
    cql_smallint subdevice_v24_1{this, "subdevice_v24_1"};
    cql_smallint subdevice_s0{this, "subdevice_s0"};
    cql_smallint subdevice_Z{this, "subdevice_Z"};
    cql_smallint with_uta{this, "with_uta"};
    cql_smallint tm_nulog{this, "tm_nulog"};
    explicit tabtmdata_table(const char *name = "TABTMDATA") : cql_table(name) {}
};

// Data services that can be called.
struct tabacc_table : cql_table {
    cql_smallint acc_id{this, "acc_id", unique};
    cql_char numero{this, "numero", 30};
    cql_char nomterm{this, "nomterm", 16};
    cql_smallint tytermacc{this, "tytermacc"};
    cql_smallint indexlogon{this, "indexlogon"};
    cql_smallint indexsetup{this, "indexsetup"};
    cql_smallint numfai{this, "numfai"};
    cql_smallint katkon{this, "katkon"};
    explicit tabacc_table(const char *name = "TABACC") : cql_table(name) {}
};

// Line set-ups: speeds, bits and parity.
struct tabsetup_table : cql_table {
    cql_smallint setup_id{this, "setup_id", unique};
    cql_smallint xmt_rate{this, "xmt_rate"};
    cql_smallint rcv_rate{this, "rcv_rate"};
    cql_smallint data_bits{this, "data_bits"};
    cql_smallint nb_stop_bits{this, "nb_stop_bits"};
    cql_smallint parity_error{this, "parity_error"};
    cql_smallint replace_char{this, "replace_char"};
    cql_smallint parity_type{this, "parity_type"};
    cql_smallint autobd{this, "autobd"};
    explicit tabsetup_table(const char *name = "TABSETUP") : cql_table(name) {}
};

// Flow controls.
struct flowctrl_table : cql_table {
    cql_smallint flow_id{this, "flow_id", unique};
    cql_smallint dbyv_fctype{this, "dbyv_fctype"};
    cql_smallint vbyd_fctype{this, "vbyd_fctype"};
    cql_smallint vbyd_cntstate{this, "vbyd_cntstate"};
    cql_smallint dbyv_fctrl_on{this, "dbyv_fctrl_on"};
    cql_smallint dbyv_fctrl_off{this, "dbyv_fctrl_off"};
    cql_smallint vbyd_fctrl_inbandon{this, "vbyd_fctrl_inbandon"};
    cql_smallint vbyd_inbandoff{this, "vbyd_inbandoff"};
    cql_smallint vbyd_fctrl_eiaon{this, "vbyd_fctrl_eiaon"};
    cql_smallint vbyd_fctrl_eiaoff{this, "vbyd_fctrl_eiaoff"};
    cql_smallint nb_imp_onchar{this, "nb_imp_onchar"};
    cql_smallint char1{this, "char1"};
    cql_smallint char2{this, "char2"};
    cql_smallint char3{this, "char3"};
    cql_smallint char4{this, "char4"};
    cql_smallint transmit_clock{this, "transmit_clock"};
    cql_smallint receive_clock{this, "receive_clock"};
    explicit flowctrl_table(const char *name = "FLOWCTRL") : cql_table(name) {}
};

// Characters with a meaning on input.
struct tabinp_table : cql_table {
    cql_smallint input_id{this, "input_id", unique};
    cql_smallint break_key{this, "break_key"};
    cql_smallint hold_discon_seq{this, "hold_discon_seq"};
    cql_smallint seq_length{this, "seq_length"};
    cql_smallint char1{this, "char1"};
    cql_smallint char2{this, "char2"};
    cql_smallint last_hold_char{this, "last_hold_char"};
    cql_smallint last_discon_char{this, "last_discon_char"};
    cql_smallint cfg_wakeup{this, "cfg_wakeup"};
    cql_smallint backspace_key{this, "backspace_key"};
    cql_smallint delete_key{this, "delete_key"};
    cql_smallint delete_char{this, "delete_char"};
    cql_smallint wakeup_char{this, "wakeup_char"};
    cql_smallint line_del_char{this, "line_del_char"};
    cql_smallint state_inac_timeout{this, "state_inac_timeout"};
    explicit tabinp_table(const char *name = "TABINP") : cql_table(name) {}
};

// Treatment of output.
struct taboutp_table : cql_table {
    cql_smallint output_id{this, "output_id", unique};
    cql_smallint case_conversion{this, "case_conversion"};
    cql_smallint type{this, "type"};
    cql_smallint lf_after_cr{this, "lf_after_cr"};
    cql_smallint local_echo{this, "local_echo"};
    cql_smallint padding_after_cr{this, "padding_after_cr"};
    cql_smallint padding_after_lf{this, "padding_after_lf"};
    cql_smallint line_folding{this, "line_folding"};
    explicit taboutp_table(const char *name = "TABOUTP") : cql_table(name) {}
};

// Logon sequences: what is sent to a data service to open a session.
struct tablogon_table : cql_table {
    cql_smallint logon_id{this, "logon_id", unique};
    cql_smallint action_id{this, "action_id", unique};
    cql_smallint whichaction{this, "whichaction"};
    cql_char content{this, "content", 16, secret};
    explicit tablogon_table(const char *name = "TABLOGON") : cql_table(name) {}
};

// Modem pools.
struct tabfmodem_table : cql_table {
    cql_smallint fmodem_id{this, "fmodem_id", unique};
    cql_smallint tytermacc{this, "tytermacc"};
    cql_smallint indexsetup{this, "indexsetup"};
    cql_smallint connect_category{this, "connect_category"};
    explicit tabfmodem_table(const char *name = "TABFMODEM") : cql_table(name) {}
};

// Modems of a pool.
struct tabjmodem_table : cql_table {
    cql_smallint fmodem_id{this, "fmodem_id", unique};
    cql_smallint jmodem_id{this, "jmodem_id", unique};
    cql_smallint nuloanal{this, "nuloanal"};
    cql_smallint nulotna{this, "nulotna"};
    explicit tabjmodem_table(const char *name = "TABJMODEM") : cql_table(name) {}
};

// Rate adaption (V.120).
struct tabv120_table : cql_table {
    cql_smallint v120_id{this, "v120_id"};
    cql_smallint lli{this, "lli"};
    cql_smallint optional_bytes{this, "optional_bytes"};
    cql_smallint frames{this, "frames"};
    cql_smallint protocol{this, "protocol"};
    cql_smallint window_size{this, "window_size"};
    cql_smallint n200{this, "n200"};
    cql_smallint max_packet_size{this, "max_packet_size"};
    cql_smallint t203{this, "t203"};
    cql_smallint t200{this, "t200"};
    cql_smallint packet_timeout{this, "packet_timeout"};
    explicit tabv120_table(const char *name = "TABV120") : cql_table(name) {}
};

// Applications that a data terminal can start.
struct tabdatappli_table : cql_table {
    cql_smallint appli_id{this, "appli_id"};
    cql_char name{this, "name", 16};
    cql_smallint connection_id{this, "connection_id"};
    cql_char exe_name{this, "exe_name", 50};
    cql_char parameters{this, "parameters", 30};
    explicit tabdatappli_table(const char *name = "TABDAPPLI") : cql_table(name) {}
};
