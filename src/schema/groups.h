// Sets called together: hunt groups, reception groups, broadcasts and conferences.
#pragma once

#include "sql/cql_table.h"

// Hunt groups.
struct tabgpbx_table : cql_table {
    cql_smallint pbx_number{this, "pbx_number"};
    cql_char name_pbx{this, "name_pbx", 16};
    cql_smallint modcycle{this, "modcycle"};
    cql_smallint traiatt{this, "traiatt"};
    cql_smallint debor{this, "debor"};
    cql_smallint autoret{this, "autoret"};
    cql_smallint max_att{this, "max_att"};
    cql_char mcduapp{this, "mcduapp", 8};
    cql_char mcdudeb{this, "mcdudeb", 8};
    cql_smallint grcatptt{this, "grcatptt"};
    cql_smallint grctconx{this, "grctconx"};
    cql_smallint no_stand{this, "no_stand"};
    cql_smallint idx_acc{this, "idx_acc"};
    cql_smallint pooccgrp{this, "pooccgrp"};
    cql_smallint grp_prio{this, "grp_prio"};
    cql_smallint routing_flag{this, "routing_flag"};
    cql_smallint pbx_type{this, "pbx_type"};
    cql_smallint ref_subnetwork{this, "ref_subnetwork"};
    cql_smallint ref_node{this, "ref_node"};
    cql_char mcdumevo{this, "mcdumevo", 8};
    cql_char vm_password{this, "vm_password", 4, secret};
    cql_smallint vm_language{this, "vm_language"};
    cql_smallint vm_COS{this, "vm_COS"};
    cql_smallint vm_box_type{this, "vm_box_type"};
    cql_smallint pickup_call{this, "pickup_call"};
    cql_smallint pickup_by_ext{this, "pickup_by_ext"};
    cql_smallint set_category{this, "set_category"};
    cql_smallint cat_robinet{this, "cat_robinet"};
    cql_smallint prio_call{this, "prio_call"};
    cql_smallint gfu_no_list{this, "gfu_no_list"};
    cql_smallint gfu_entr{this, "gfu_entr"};
    explicit tabgpbx_table(const char *name = "TABGPBX") : cql_table(name) {}
};

// Members of a hunt group.
struct setgpbx_table : cql_table {
    cql_smallint pbx_number{this, "pbx_number"};
    cql_char set_pbx{this, "set_pbx", 8};
    cql_smallint range_pbx{this, "range_pbx"};
    explicit setgpbx_table(const char *name = "SETGPBX") : cql_table(name) {}
};

// Reception groups: hunt groups with supervision, queues and guides.
struct gacc_table : cql_table {
    cql_smallint gacc_id{this, "gacc_id"};
    cql_smallint nbposacc{this, "nbposacc"};
    cql_smallint nbtypap{this, "nbtypap"};
    cql_smallint modcydeb{this, "modcydeb"};
    cql_smallint rggract{this, "rggract"};
    cql_smallint rac_sda{this, "rac_sda"};
    cql_smallint dissuasion{this, "dissuasion"};
    cql_smallint presobs{this, "presobs"};
    cql_smallint rvpaff{this, "rvpaff"};
    cql_smallint spearacc{this, "spearacc"};
    cql_smallint taxfsda{this, "taxfsda"};
    cql_char mcdurespon{this, "mcdurespon", 8};
    cql_smallint catconxaff{this, "catconxaff"};
    cql_smallint numfaisac{this, "numfaisac"};
    cql_smallint nsurdeux{this, "nsurdeux"};
    cql_smallint nugpacc{this, "nugpacc"};
    cql_smallint nugprg{this, "nugprg"};
    cql_smallint nugpdissu{this, "nugpdissu"};
    cql_smallint nugpatt{this, "nugpatt"};
    cql_smallint transfac{this, "transfac"};
    cql_smallint transpos{this, "transpos"};
    cql_smallint forcasque{this, "forcasque"};
    cql_smallint treposa{this, "treposa"};
    cql_smallint tdebord{this, "tdebord"};
    cql_smallint tdebatt{this, "tdebatt"};
    cql_smallint trotation{this, "trotation"};
    cql_smallint tpacrg{this, "tpacrg"};
    cql_smallint tpacdis{this, "tpacdis"};
    cql_smallint tpacmac{this, "tpacmac"};
    cql_smallint tctypap{this, "tctypap"};
    cql_smallint seuil1{this, "seuil1"};
    cql_smallint seuil2{this, "seuil2"};
    cql_char mcdudis{this, "mcdudis", 8};
    cql_char mcdurvg{this, "mcdurvg", 8};
    cql_smallint helpextcall{this, "helpextcall"};
    cql_smallint ktx_acd{this, "ktx_acd"};
    cql_smallint listendisp{this, "listendisp"};
    cql_smallint rexact{this, "rexact"};
    cql_char mcduexc{this, "mcduexc", 8};
    cql_smallint nugpexc{this, "nugpexc"};
    cql_smallint tpacexc{this, "tpacexc"};
    cql_smallint wdrwauth{this, "wdrwauth"};
    explicit gacc_table(const char *name = "GACC") : cql_table(name) {}
};

// Stations at the positions of a reception group.
struct tabafsupac_table : cql_table {
    cql_smallint gacc_id{this, "gacc_id"};
    cql_char stations1{this, "stations1", 180};
    cql_char stations2{this, "stations2", 180};
    cql_char stations3{this, "stations3", 180};
    cql_char stations4{this, "stations4", 180};
    explicit tabafsupac_table(const char *name = "AFSUPACC") : cql_table(name) {}
};

// Stations of a reception group: so many that serve it always, then those that help on overflow.
struct stn_gacc_table : cql_table {
    cql_smallint gacc_id{this, "gacc_id"};
    cql_smallint stn_number{this, "stn_number"};
    cql_smallint stn_base{this, "stn_base"};
    cql_smallint stn_deb{this, "stn_deb"};
    cql_char stations1{this, "stations1", 180};
    cql_char stations2{this, "stations2", 180};
    cql_char stations3{this, "stations3", 180};
    cql_char stations4{this, "stations4", 180};
    explicit stn_gacc_table(const char *name = "STN_GACC") : cql_table(name) {}
};

// Voice guides that greet callers, three routes to a guide.
struct guidar_table : cql_table {
    cql_smallint guidar_id{this, "guidar_id", unique};
    cql_smallint achemi_id{this, "achemi_id", unique};
    cql_smallint nuguid{this, "nuguid"};
    cql_smallint tetaguid{this, "tetaguid"};
    cql_char noannu{this, "noannu", 8};
    explicit guidar_table(const char *name = "GUIDAR") : cql_table(name) {}
};

// Traffic observation of the reception groups: thresholds and how long results are kept.
struct obstraf_table : cql_table {
    cql_int att_wait_seuil1{this, "att_wait_seuil1", unique};
    cql_int att_wait_seuil2{this, "att_wait_seuil2"};
    cql_smallint rR1{this, "rR1"};
    cql_smallint gObsNbPerKept{this, "gObsNbPerKept"};
    cql_smallint gObsNbDayKept{this, "gObsNbDayKept"};
    cql_smallint gObsDiskFull{this, "gObsDiskFull"};
    explicit obstraf_table(const char *name = "OBSTRAF") : cql_table(name) {}
};

// Groups of data terminals, and the one that serves reception.
struct tabgtna_table : cql_table {
    cql_smallint gtna_id{this, "gtna_id"};
    cql_char gtna_mcdu{this, "gtna_mcdu", 8};
    cql_char annu{this, "annu", 16};
    cql_smallint gacc{this, "gacc"};
    explicit tabgtna_table(const char *name = "TABGTNA") : cql_table(name) {}
};

// Channels of the data terminals that serve reception.
struct tabgacc_table : cql_table {
    cql_smallint voie_id{this, "voie_id"};
    cql_smallint nlg_tn{this, "nlg_tn"};
    cql_smallint tip_voie{this, "tip_voie"};
    explicit tabgacc_table(const char *name = "TABGACC") : cql_table(name) {}
};

// Broadcast groups: up to 72 numbers that are called at once.
struct diff_grp_table : cql_table {
    cql_smallint group_nbr{this, "group_nbr"};
    cql_char name{this, "name", 16};
    cql_smallint nb_mcdu{this, "nb_mcdu"};
    cql_char mcdu_set1{this, "mcdu_set1", 161};
    cql_char mcdu_set2{this, "mcdu_set2", 161};
    cql_char mcdu_set3{this, "mcdu_set3", 161};
    cql_char mcdu_set4{this, "mcdu_set4", 161};
    explicit diff_grp_table(const char *name = "DIFF_GRP") : cql_table(name) {}
};

// Parameters of the broadcast of management data.
struct broadcast_table : cql_table {
    cql_int param_id{this, "param_id"};
    cql_smallint param_value{this, "param_value"};
    explicit broadcast_table(const char *name = "BROADCAST") : cql_table(name) {}
};

// Lists of numbers called together.
struct conf_list_table : cql_table {
    cql_smallint list_id{this, "list_id", unique};
    cql_smallint indice_in_list{this, "indice_in_list", unique};
    cql_char no_member{this, "no_member", 30};
    explicit conf_list_table(const char *name = "CFNLIST") : cql_table(name) {}
};

// Lists of a diffusion group.
struct conf_group_table : cql_table {
    cql_smallint group_id{this, "group_id", unique};
    cql_smallint indice_of_list{this, "indice_of_list", unique};
    cql_smallint list_id{this, "list_id"};
    explicit conf_group_table(const char *name = "CFNGROUP") : cql_table(name) {}
};

// Push-to-talk radio conferences: the servers.
struct yrd_server_table : cql_table {
    cql_smallint yrd_server_index{this, "yrd_server_index", unique};
    cql_char yrd_server_mcdu{this, "yrd_server_mcdu", 8};
    cql_char yrd_server_name{this, "yrd_server_name", 16};
    cql_char radio_channel_mcdu{this, "radio_channel_mcdu", 8};
    cql_char detection_mcdu{this, "detection_mcdu", 8};
    cql_char activity_mcdu{this, "activity_mcdu", 8};
    cql_char record_mcdu{this, "record_mcdu", 8};
    cql_smallint modulo{this, "modulo"};
    cql_smallint operational{this, "operational"};
    cql_smallint cat_robinet{this, "cat_robinet"};
    cql_smallint Implicit_Mode{this, "Implicit_Mode"};
    cql_smallint Implicit_Level{this, "Implicit_Level"};
    cql_smallint gfu_no_list{this, "gfu_no_list"};
    cql_smallint gfu_acc_entr{this, "gfu_acc_entr"};
    cql_smallint yrd_server_type{this, "yrd_server_type"};
    explicit yrd_server_table(const char *name = "YRDSERV") : cql_table(name) {}
};

// Subscribers of a radio conference server.
struct yrd_server_list_table : cql_table {
    cql_smallint yrd_server_index{this, "yrd_server_index", unique};
    cql_smallint subscriber_index{this, "subscriber_index", unique};
    cql_char subscriber_number{this, "subscriber_number", 30};
    explicit yrd_server_list_table(const char *name = "YRDSERVL") : cql_table(name) {}
};

// Profiles in a list of radio conference users.
struct yrd_list_table : cql_table {
    cql_smallint list_id{this, "list_id", unique};
    cql_smallint indice_of_profile{this, "indice_of_profile", unique};
    cql_smallint profile_id{this, "profile_id"};
    explicit yrd_list_table(const char *name = "YRDLIST") : cql_table(name) {}
};

// Members of a radio conference profile.
struct yrd_profile_table : cql_table {
    cql_smallint profile_id{this, "profile_id", unique};
    cql_smallint indice_in_profile{this, "indice_in_profile", unique};
    cql_char no_member{this, "no_member", 30};
    explicit yrd_profile_table(const char *name = "YRDPROFIL") : cql_table(name) {}
};

// Radio conference numbers of a station.
struct yrd_user_table : cql_table {
    cql_smallint poste_id{this, "poste_id", unique};
    cql_smallint boucle_id{this, "boucle_id", unique};
    cql_char numero{this, "numero", 30};
    explicit yrd_user_table(const char *name = "SUBPROFIL") : cql_table(name) {}
};
