// What outside applications see and steer.
#pragma once

#include "sql/cql_table.h"

// Options of the link to computers (CSTA).
struct csta_table : cql_table {
    cql_smallint csta_inst{this, "csta_inst", unique};
    cql_smallint secret_id{this, "secret_id"};
    cql_smallint callback{this, "callback"};
    cql_smallint auto_rcnx{this, "auto_rcnx"};
    cql_smallint mkcall_dto{this, "mkcall_dto"};
    cql_smallint busy_tone{this, "busy_tone"};
    cql_smallint commut{this, "commut"};
    cql_smallint vad_on_isdn_connect{this, "vad_on_isdn_connect"};
    cql_smallint nice_central_node{this, "nice_central_node"};
    cql_smallint nice_ass_node{this, "nice_ass_node"};
    cql_smallint answ_mach_detect{this, "answ_mach_detect"};
    cql_smallint tsf_on_mach_detect{this, "tsf_on_mach_detect"};
    cql_smallint csta_logoff_wo_pswd{this, "csta_logoff_wo_pswd"};
    cql_smallint dr_link_ip_support{this, "dr_link_ip_support"};
    cql_smallint end_rec_end_of_call{this, "end_rec_end_of_call"};
    cql_smallint cli_allowed{this, "cli_allowed"};
    cql_smallint calling_name_only{this, "calling_name_only"};
    cql_smallint csta_info_bool_4{this, "csta_info_bool_4"};
    cql_smallint csta_info_bool_5{this, "csta_info_bool_5"};
    cql_smallint csta_info_bool_6{this, "csta_info_bool_6"};
    cql_smallint csta_info_bool_7{this, "csta_info_bool_7"};
    cql_smallint csta_info_bool_8{this, "csta_info_bool_8"};
    cql_smallint csta_info_bool_9{this, "csta_info_bool_9"};
    cql_smallint csta_info_bool_10{this, "csta_info_bool_10"};
    cql_smallint csta_info_bool_11{this, "csta_info_bool_11"};
    cql_smallint csta_info_bool_12{this, "csta_info_bool_12"};
    cql_smallint csta_info_bool_13{this, "csta_info_bool_13"};
    cql_smallint csta_info_bool_14{this, "csta_info_bool_14"};
    cql_smallint csta_info_bool_15{this, "csta_info_bool_15"};
    cql_smallint csta_info_bool_16{this, "csta_info_bool_16"};
    cql_smallint csta_info_bool_17{this, "csta_info_bool_17"};
    cql_smallint csta_info_bool_18{this, "csta_info_bool_18"};
    cql_smallint csta_info_bool_19{this, "csta_info_bool_19"};
    cql_smallint csta_info_bool_20{this, "csta_info_bool_20"};
    cql_smallint csta_info_value_1{this, "csta_info_value_1"};
    cql_smallint csta_info_value_2{this, "csta_info_value_2"};
    cql_smallint csta_info_value_3{this, "csta_info_value_3"};
    cql_smallint csta_info_value_4{this, "csta_info_value_4"};
    explicit csta_table(const char *name = "CSTA") : cql_table(name) {}
};

// How many stations an outside application may connect to.
struct clcnctnn_table : cql_table {
    cql_smallint number{this, "number"};
    cql_int trash{this, "trash"};
    explicit clcnctnn_table(const char *name = "CLCNCTNN") : cql_table(name) {}
};

// Stations that an outside application may connect to; both columns are stored scrambled.
struct clcnctn_table : cql_table {
    cql_smallint nulog{this, "nulog", unique | secret};
    cql_char number{this, "number", 40, secret};
    explicit clcnctn_table(const char *name = "CLCNCTN") : cql_table(name) {}
};

// Lines of the outside call recorder.
struct nice_record_table : cql_table {
    cql_smallint nice_node{this, "nice_node"};
    cql_char nice_mcdu{this, "nice_mcdu", 8};
    cql_smallint nice_crystal{this, "nice_crystal"};
    cql_smallint nice_board{this, "nice_board"};
    cql_smallint nice_position{this, "nice_position"};
    explicit nice_record_table(const char *name = "NICERCD") : cql_table(name) {}
};
