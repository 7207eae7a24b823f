// Who may call, reach or be connected to whom.
#pragma once

#include "sql/cql_table.h"

// Classes of service: what a station may do and program.
struct clasexp_table : cql_table {
    cql_smallint catexpl_id{this, "catexpl_id", unique};
    cql_char exright{this, "exright", 64};
    cql_smallint etatdec{this, "etatdec"};
    cql_char exges_pos{this, "exges_pos", 64};
    cql_char exgene{this, "exgene", 3};
    cql_char exlocale{this, "exlocale", 48};
    cql_char exexter{this, "exexter", 40};
    cql_char exsuffix{this, "exsuffix", 40};
    cql_char exabvarea{this, "exabvarea", 64};
    cql_smallint vmailaccess{this, "vmailaccess"};
    cql_smallint typ_rv_def{this, "typ_rv_def"};
    cql_smallint dest_rv_def{this, "dest_rv_def"};
    cql_smallint ip_qual_prof{this, "ip_qual_prof"};
    cql_smallint inter_society{this, "inter_society"};
    cql_smallint dload_policy{this, "dload_policy"};
    cql_smallint dload_start{this, "dload_start"};
    cql_smallint dload_stop{this, "dload_stop"};
    cql_int noreply_timer{this, "noreply_timer"};
    cql_char catexpl_name{this, "catexpl_name", 20};
    cql_smallint callpark_timer{this, "callpark_timer"};
    explicit clasexp_table(const char *name = "CLASEXP") : cql_table(name) {}
};

// Which connection categories may be connected and transferred to each other.
struct tabcatcon_table : cql_table {
    cql_smallint catcon_id{this, "catcon_id"};
    cql_smallint catcon_set{this, "catcon_set"};
    cql_int cat_connexion{this, "cat_connexion"};
    cql_int cat_transfer{this, "cat_transfer"};
    cql_int cat_cnxdata{this, "cat_cnxdata"};
    cql_int cat_privcnx{this, "cat_privcnx"};
    explicit tabcatcon_table(const char *name = "TABCATCON") : cql_table(name) {}
};

// Access categories: the rights in each of the four modes of operation.
struct public_access_category_table : cql_table {
    cql_smallint id{this, "id", unique};
    cql_smallint type{this, "type", unique};
    cql_smallint night{this, "night"};
    cql_smallint day{this, "day"};
    cql_smallint mode1{this, "mode1"};
    cql_smallint mode2{this, "mode2"};
    explicit public_access_category_table(const char *name = "CATACC") : cql_table(name) {}
};

// Access rights in each mode, one row for each right that is given: public calls (CATPUB), business calls
// (CATBUS), private calls (CATPRIV), trunk groups (CATTRKG), networks (CATNET2) and SIO (CATSIO).
struct access_category_table : cql_table {
    cql_smallint id{this, "id", unique};
    cql_smallint type{this, "type", unique};
    cql_smallint mode{this, "mode", unique};
    explicit access_category_table(const char *name) : cql_table(name) {}
};

// Connection categories: the caller's and the called party's segments that may meet.
struct cnxclu_table : cql_table {
    cql_smallint catcon_id{this, "catcon_id", unique};
    cql_smallint seg_depid{this, "seg_depid"};
    cql_int seg_depval{this, "seg_depval"};
    cql_smallint seg_arrid{this, "seg_arrid"};
    cql_int seg_arrval{this, "seg_arrval"};
    explicit cnxclu_table(const char *name = "CNXCLU") : cql_table(name) {}
};

// Closed user groups: twelve to a list, each with its rights to call and to be called.
struct gfu_table : cql_table {
    cql_int gfu_nb{this, "gfu_nb", unique};
    cql_char gfu_nom{this, "gfu_nom", 8};
    cql_smallint gfu_type_0{this, "gfu_type_0"};
    cql_int gfu_abs_0{this, "gfu_abs_0"};
    cql_smallint gfu_dep_0{this, "gfu_dep_0"};
    cql_smallint gfu_arr_0{this, "gfu_arr_0"};
    cql_smallint gfu_type_1{this, "gfu_type_1"};
    cql_int gfu_abs_1{this, "gfu_abs_1"};
    cql_smallint gfu_dep_1{this, "gfu_dep_1"};
    cql_smallint gfu_arr_1{this, "gfu_arr_1"};
    cql_smallint gfu_type_2{this, "gfu_type_2"};
    cql_int gfu_abs_2{this, "gfu_abs_2"};
    cql_smallint gfu_dep_2{this, "gfu_dep_2"};
    cql_smallint gfu_arr_2{this, "gfu_arr_2"};
    cql_smallint gfu_type_3{this, "gfu_type_3"};
    cql_int gfu_abs_3{this, "gfu_abs_3"};
    cql_smallint gfu_dep_3{this, "gfu_dep_3"};
    cql_smallint gfu_arr_3{this, "gfu_arr_3"};
    cql_smallint gfu_type_4{this, "gfu_type_4"};
    cql_int gfu_abs_4{this, "gfu_abs_4"};
    cql_smallint gfu_dep_4{this, "gfu_dep_4"};
    cql_smallint gfu_arr_4{this, "gfu_arr_4"};
    cql_smallint gfu_type_5{this, "gfu_type_5"};
    cql_int gfu_abs_5{this, "gfu_abs_5"};
    cql_smallint gfu_dep_5{this, "gfu_dep_5"};
    cql_smallint gfu_arr_5{this, "gfu_arr_5"};
    cql_smallint gfu_type_6{this, "gfu_type_6"};
    cql_int gfu_abs_6{this, "gfu_abs_6"};
    cql_smallint gfu_dep_6{this, "gfu_dep_6"};
    cql_smallint gfu_arr_6{this, "gfu_arr_6"};
    cql_smallint gfu_type_7{this, "gfu_type_7"};
    cql_int gfu_abs_7{this, "gfu_abs_7"};
    cql_smallint gfu_dep_7{this, "gfu_dep_7"};
    cql_smallint gfu_arr_7{this, "gfu_arr_7"};
    cql_smallint gfu_type_8{this, "gfu_type_8"};
    cql_int gfu_abs_8{this, "gfu_abs_8"};
    cql_smallint gfu_dep_8{this, "gfu_dep_8"};
    cql_smallint gfu_arr_8{this, "gfu_arr_8"};
    cql_smallint gfu_type_9{this, "gfu_type_9"};
    cql_int gfu_abs_9{this, "gfu_abs_9"};
    cql_smallint gfu_dep_9{this, "gfu_dep_9"};
    cql_smallint gfu_arr_9{this, "gfu_arr_9"};
    cql_smallint gfu_type_10{this, "gfu_type_10"};
    cql_int gfu_abs_10{this, "gfu_abs_10"};
    cql_smallint gfu_dep_10{this, "gfu_dep_10"};
    cql_smallint gfu_arr_10{this, "gfu_arr_10"};
    cql_smallint gfu_type_11{this, "gfu_type_11"};
    cql_int gfu_abs_11{this, "gfu_abs_11"};
    cql_smallint gfu_dep_11{this, "gfu_dep_11"};
    cql_smallint gfu_arr_11{this, "gfu_arr_11"};
    explicit gfu_table(const char *name = "TABGFU") : cql_table(name) {}
};

// Private calls: whether they ask for a PIN or an account code, and how they are charged.
struct privateCallProfile_table : cql_table {
    cql_smallint id{this, "id"};
    cql_smallint use_pin{this, "use_pin"};
    cql_smallint use_code{this, "use_code"};
    cql_smallint tax_type{this, "tax_type"};
    cql_smallint call_type{this, "call_type"};
    cql_smallint pttcat{this, "pttcat"};
    cql_smallint res1{this, "res1"};
    cql_smallint res2{this, "res2"};
    explicit privateCallProfile_table(const char *name = "PRVCLPRF") : cql_table(name) {}
};

// Authorisation codes, in banks, with the cost centres that they charge.
struct authorisation_code_table : cql_table {
    cql_smallint bank_number{this, "bank_number"};
    cql_smallint bank_index{this, "bank_index"};
    cql_smallint upper_cost_centre{this, "upper_cost_centre"};
    cql_char authorisation_code{this, "authorisation_code", 10, secret};
    cql_smallint auxiliary_info{this, "auxiliary_info"};
    explicit authorisation_code_table(const char *name = "AUTHCODE") : cql_table(name) {}
};

// Outgoing-call restriction: the alert level, and since when.
struct robinet_table : cql_table {
    cql_smallint posture{this, "posture", unique};
    cql_date date_dactivation{this, "date_dactivation"};
    cql_smallint nature{this, "nature"};
    cql_smallint expediteur{this, "expediteur", unique};
    explicit robinet_table(const char *name = "ROBINET") : cql_table(name) {}
};

// Numbers that are called when a set is lifted.
struct tabachde_table : cql_table {
    cql_smallint routing_id{this, "routing_id"};
    cql_char routing_number{this, "routing_number", 30};
    explicit tabachde_table(const char *name = "TABACHDE") : cql_table(name) {}
};
