// Sets and the persons behind them.
#pragma once

#include "sql/cql_table.h"

// Stations: every set of the exchange with its place, number, rights, forwarding and features.
struct poste_table : cql_table {
    cql_smallint nulog{this, "nulog", unique};
    cql_smallint dtyterm{this, "dtyterm"};
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_char numan{this, "numan", 8};
    cql_char numass{this, "numass", 8};
    cql_smallint numadec{this, "numadec"};
    cql_smallint catexploit{this, "catexploit"};
    cql_smallint catptt{this, "catptt"};
    cql_smallint cattax{this, "cattax"};
    cql_smallint ctconx{this, "ctconx"};
    cql_char mcdupbx{this, "mcdupbx", 8};
    cql_smallint pres_pbx{this, "pres_pbx"};
    cql_smallint pickup_id{this, "pickup_id"};
    cql_char codsecre{this, "codsecre", 4, secret};
    cql_smallint centfrai{this, "centfrai"};
    cql_smallint n_supmcdu{this, "n_supmcdu"};
    cql_smallint resintemp{this, "resintemp"};
    cql_smallint tituvolr{this, "tituvolr"};
    cql_smallint env_codsec{this, "env_codsec"};
    cql_smallint nufaisrech{this, "nufaisrech"};
    cql_char bipmcdu{this, "bipmcdu", 4};
    cql_smallint n_standard{this, "n_standard"};
    cql_smallint appel_urgent{this, "appel_urgent"};
    cql_smallint t_teleservice{this, "t_teleservice"};
    cql_smallint droit_cs{this, "droit_cs"};
    cql_smallint aff_ident_ext{this, "aff_ident_ext"};
    cql_smallint code_sec_mes{this, "code_sec_mes"};
    cql_smallint conforme_ident{this, "conforme_ident"};
    cql_smallint teleacteur{this, "teleacteur"};
    cql_smallint langue{this, "langue"};
    cql_smallint vip{this, "vip"};
    cql_smallint fonct_pos{this, "fonct_pos"};
    cql_smallint func_moc{this, "func_moc"};
    cql_smallint plazas_moc{this, "plazas_moc"};
    cql_smallint typ_chbr{this, "typ_chbr"};
    cql_smallint chbr_occ{this, "chbr_occ"};
    cql_smallint etat_chbr{this, "etat_chbr"};
    cql_smallint ngrhot{this, "ngrhot"};
    cql_date dath_arr{this, "dath_arr"};
    cql_smallint gesacomp{this, "gesacomp"};
    cql_smallint multiocc{this, "multiocc"};
    cql_double acom_tot{this, "acom_tot"};
    cql_smallint postmultil{this, "postmultil"};
    cql_smallint dr_tax{this, "dr_tax"};
    cql_smallint d_prliaut{this, "d_prliaut"};
    cql_smallint a_prliaut{this, "a_prliaut"};
    cql_smallint d_prliaut_MLA{this, "d_prliaut_MLA"};
    cql_smallint postalamp{this, "postalamp"};
    cql_smallint int_keyb{this, "int_keyb"};
    cql_smallint assqdw{this, "assqdw"};
    cql_smallint valdeb{this, "valdeb"};
    cql_smallint dondist{this, "dondist"};
    cql_smallint posblo{this, "posblo"};
    cql_char numeenr{this, "numeenr", 30};
    cql_char numdest{this, "numdest", 8};
    cql_smallint renvoi{this, "renvoi"};
    cql_smallint nuaffco{this, "nuaffco"};
    cql_smallint nuaffmemo{this, "nuaffmemo"};
    cql_smallint AOM1_typ{this, "AOM1_typ"};
    cql_smallint AOM2_typ{this, "AOM2_typ"};
    cql_smallint AOM3_typ{this, "AOM3_typ"};
    cql_smallint EK_pres{this, "EK_pres"};
    cql_smallint MAC_PC_pres{this, "MAC_PC_pres"};
    cql_smallint S0_pres{this, "S0_pres"};
    cql_smallint V24_pres{this, "V24_pres"};
    cql_smallint filtselect{this, "filtselect"};
    cql_smallint mask_number{this, "mask_number"};
    cql_smallint he_minitel{this, "he_minitel"};
    cql_smallint ut_sad{this, "ut_sad"};
    cql_smallint catcnxdata{this, "catcnxdata"};
    cql_smallint videophone{this, "videophone"};
    cql_smallint potentiometer{this, "potentiometer"};
    cql_smallint cnx_he_min{this, "cnx_he_min"};
    cql_smallint ptt_he_min{this, "ptt_he_min"};
    cql_smallint VM_Box_Type{this, "VM_Box_Type"};
    cql_smallint VM_COS{this, "VM_COS"};
    cql_smallint VM_Old_Msg{this, "VM_Old_Msg"};
    cql_smallint VM_New_Msg{this, "VM_New_Msg"};
    cql_smallint Fax_Old_Msg{this, "Fax_Old_Msg"};
    cql_smallint Fax_New_Msg{this, "Fax_New_Msg"};
    cql_smallint typdest{this, "typdest"};
    cql_smallint cmf_Y390{this, "cmf_Y390"};
    cql_smallint msg_class_nb{this, "msg_class_nb"};
    cql_smallint caller_cat{this, "caller_cat"};
    cql_smallint with_uta{this, "with_uta"};
    cql_smallint debmulti_nrep{this, "debmulti_nrep"};
    cql_smallint debmulti_occ{this, "debmulti_occ"};
    cql_smallint Z_pres{this, "Z_pres"};
    cql_smallint nb_v_mail_days{this, "nb_v_mail_days"};
    cql_char num_secretaire{this, "num_secretaire", 8};
    cql_smallint prio_appel{this, "prio_appel"};
    cql_date dath_dep{this, "dath_dep"};
    cql_smallint nb_ddi_days{this, "nb_ddi_days"};
    cql_smallint teleserv_incid{this, "teleserv_incid"};
    cql_smallint p_superv_dec{this, "p_superv_dec"};
    cql_smallint camp_on{this, "camp_on"};
    cql_smallint typ_of_QW492{this, "typ_of_QW492"};
    cql_smallint catptt_renvext{this, "catptt_renvext"};
    cql_smallint z_ivr{this, "z_ivr"};
    cql_smallint TAPI_prem_serv{this, "TAPI_prem_serv"};
    cql_smallint cpc_timer{this, "cpc_timer"};
    cql_char tandem{this, "tandem", 8};
    cql_smallint tandem_pr{this, "tandem_pr"};
    cql_char disp_name{this, "disp_name", 16};
    cql_char dect_associe{this, "dect_associe", 8};
    cql_smallint no_agent{this, "no_agent"};
    cql_smallint typ_acd{this, "typ_acd"};
    cql_char mcdu_assag{this, "mcdu_assag", 8};
    cql_char mcdu_logag{this, "mcdu_logag", 8};
    cql_smallint emul_paging{this, "emul_paging"};
    cql_smallint ghost_z{this, "ghost_z"};
    cql_smallint ghost_z_feat{this, "ghost_z_feat"};
    cql_smallint routing_flag{this, "routing_flag"};
    cql_smallint typ_suit{this, "typ_suit"};
    cql_smallint suiv_suit{this, "suiv_suit"};
    cql_smallint chb_main_second{this, "chb_main_second"};
    cql_smallint encadenado{this, "encadenado"};
    cql_smallint nb_dect_days{this, "nb_dect_days"};
    cql_smallint nb_s0_days{this, "nb_s0_days"};
    cql_smallint transp_vsi{this, "transp_vsi"};
    cql_smallint typ_of_keyb{this, "typ_of_keyb"};
    cql_smallint stap{this, "stap"};
    cql_smallint type_upgrade{this, "type_upgrade"};
    cql_int PIN_group{this, "PIN_group"};
    cql_smallint PIN_control{this, "PIN_control"};
    cql_smallint role{this, "role"};
    cql_char prof_set_mcdu{this, "prof_set_mcdu", 8};
    cql_smallint prof_key_func{this, "prof_key_func"};
    cql_smallint conference_group{this, "conference_group"};
    cql_smallint announce_group{this, "announce_group"};
    cql_smallint qoscat{this, "qoscat"};
    cql_smallint vad_use{this, "vad_use"};
    cql_smallint tandem_occ_part{this, "tandem_occ_part"};
    cql_smallint tandem_son_occ{this, "tandem_son_occ"};
    cql_smallint tandem_supv_spec{this, "tandem_supv_spec"};
    cql_smallint sip_tls{this, "sip_tls"};
    cql_smallint reserve_12{this, "reserve_12"};
    cql_smallint reserve_13{this, "reserve_13"};
    cql_smallint cat_robinet{this, "cat_robinet"};
    cql_smallint droit_robinet{this, "droit_robinet"};
    cql_smallint Implicit_Level{this, "Implicit_Level"};
    cql_smallint Implicit_Mode{this, "Implicit_Mode"};
    cql_smallint Explicit_Level{this, "Explicit_Level"};
    cql_smallint Explicit_Mode{this, "Explicit_Mode"};
    cql_smallint Pri_Line_Prio{this, "Pri_Line_Prio"};
    cql_smallint Sec_Line_Prio{this, "Sec_Line_Prio"};
    cql_smallint Prio_Present{this, "Prio_Present"};
    cql_smallint yrd_act_mode{this, "yrd_act_mode"};
    cql_smallint yrd_user_list{this, "yrd_user_list"};
    cql_smallint yrd_service_type{this, "yrd_service_type"};
    cql_char mcdu_enr{this, "mcdu_enr", 8};
    cql_smallint n_supmevo{this, "n_supmevo"};
    cql_smallint gfu_no_list{this, "gfu_no_list"};
    cql_smallint gfu_pref{this, "gfu_pref"};
    cql_smallint gfu_sort{this, "gfu_sort"};
    cql_smallint gfu_entr{this, "gfu_entr"};
    cql_smallint droit_ctq{this, "droit_ctq"};
    cql_smallint postclass{this, "postclass"};
    cql_smallint analogtyp{this, "analogtyp"};
    cql_char rsi_ass{this, "rsi_ass", 8};
    cql_smallint cliptyp{this, "cliptyp"};
    cql_smallint text_msg_number{this, "text_msg_number"};
    cql_smallint ext_gw{this, "ext_gw"};
    explicit poste_table(const char *name = "POSTE") : cql_table(name) {}
};

// Intercom: the ten numbers that a set calls without dialling.
struct interph_table : cql_table {
    cql_smallint poste_id{this, "poste_id"};
    cql_char mcdu1{this, "mcdu1", 8};
    cql_char mcdu2{this, "mcdu2", 8};
    cql_char mcdu3{this, "mcdu3", 8};
    cql_char mcdu4{this, "mcdu4", 8};
    cql_char mcdu5{this, "mcdu5", 8};
    cql_char mcdu6{this, "mcdu6", 8};
    cql_char mcdu7{this, "mcdu7", 8};
    cql_char mcdu8{this, "mcdu8", 8};
    cql_char mcdu9{this, "mcdu9", 8};
    cql_char mcdu10{this, "mcdu10", 8};
    explicit interph_table(const char *name = "INTERPH") : cql_table(name) {}
};

// S0 buses: the time slots and protocol timers of the sets on one bus.
struct s0bus_table : cql_table {
    cql_smallint cristal{this, "cristal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_smallint it_tps_b1{this, "it_tps_b1"};
    cql_smallint it_tps_b2{this, "it_tps_b2"};
    cql_smallint t302{this, "t302"};
    cql_smallint t303{this, "t303"};
    cql_smallint t305{this, "t305"};
    cql_smallint t307{this, "t307"};
    cql_smallint t308{this, "t308"};
    cql_smallint t309{this, "t309"};
    cql_smallint t310{this, "t310"};
    cql_smallint t312{this, "t312"};
    cql_smallint catexpbus{this, "catexpbus"};
    cql_smallint nulog_def{this, "nulog_def"};
    cql_smallint permanent_layer1{this, "permanent_layer1"};
    cql_smallint unused{this, "unused"};
    explicit s0bus_table(const char *name = "S0BUS") : cql_table(name) {}
};

// What an IP phone has beside its station: identity, address, codec and volume.
struct ipphone_table : cql_table {
    cql_smallint nulog{this, "nulog", unique};
    cql_smallint voice_codec{this, "voice_codec"};
    cql_smallint timer_keep_alive{this, "timer_keep_alive"};
    cql_smallint type_of_service{this, "type_of_service"};
    cql_char mac_station_add{this, "mac_station_add", 17};
    cql_smallint sub_mac{this, "sub_mac"};
    cql_smallint volume_sys{this, "volume_sys"};
    cql_smallint loc_volume{this, "loc_volume"};
    cql_smallint ipsoftphone_emul{this, "ipsoftphone_emul"};
    cql_smallint reset_for_update{this, "reset_for_update"};
    cql_char IP_Address{this, "IP_Address", 47};
    explicit ipphone_table(const char *name = "TAB_IPP") : cql_table(name) {}
};

// Remote extensions: the outside number under which a station's set is reached.
struct remote_extension_table : cql_table {
    cql_char poste_id{this, "poste_id", 5};
    cql_char remote_ext_number{this, "remote_ext_number", 30};
    cql_smallint remote_ext_de{this, "remote_ext_de"};
    cql_smallint country{this, "country"};
    explicit remote_extension_table(const char *name = "REMOTE_EXTENSION") : cql_table(name) {}
};

// How all remote extensions are worked: the function behind each key, the escape sequence.
struct remote_extension_param_table : cql_table {
    cql_smallint key_1_function{this, "key_1_function"};
    cql_smallint key_2_function{this, "key_2_function"};
    cql_smallint key_3_function{this, "key_3_function"};
    cql_smallint key_4_function{this, "key_4_function"};
    cql_smallint key_5_function{this, "key_5_function"};
    cql_smallint key_6_function{this, "key_6_function"};
    cql_smallint key_7_function{this, "key_7_function"};
    cql_smallint key_8_function{this, "key_8_function"};
    cql_smallint key_9_function{this, "key_9_function"};
    cql_smallint key_10_function{this, "key_10_function"};
    cql_smallint key_11_function{this, "key_11_function"};
    cql_smallint key_12_function{this, "key_12_function"};
    cql_char escape_sequence{this, "escape_sequence", 8};
    cql_smallint cli_format{this, "cli_format"};
    cql_smallint redirect_num_ie{this, "redirect_num_ie"};
    explicit remote_extension_param_table(const char *name = "REMOTE_EXT_PARAM") : cql_table(name) {}
};

// Pairs of a main set and its assistant's, with their mobile and contact numbers.
struct zena_lnk_table : cql_table {
    cql_char main_set{this, "main_set", 8};
    cql_char assist{this, "assist", 8};
    cql_char vmb_tmpl{this, "vmb_tmpl", 8};
    cql_char mobile{this, "mobile", 30};
    cql_char contact{this, "contact", 30};
    explicit zena_lnk_table(const char *name = "ZENA_LNK") : cql_table(name) {}
};

// Alarm stations: the numbers that alarms call.
struct tabalarm_table : cql_table {
    cql_smallint alarm_id{this, "alarm_id"};
    cql_char alarm_mcdu{this, "alarm_mcdu", 8};
    explicit tabalarm_table(const char *name = "TABALARM") : cql_table(name) {}
};

// Personal identification numbers, by which a user is known on any set.
struct pin_table : cql_table {
    cql_char mcdu{this, "mcdu", 8};
    cql_char pin{this, "pin", 8, secret};
    cql_smallint secret_code{this, "secret_code"};
    cql_smallint control_type{this, "control_type"};
    cql_smallint PIN_group{this, "PIN_group"};
    explicit pin_table(const char *name = "PIN") : cql_table(name) {}
};

// Pick-up groups. Created and left empty.
struct pickup_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit pickup_table(const char *name = "PICKUP") : cql_table(name) {}
};

// Outside numbers that sets are associated with.
struct assext_table : cql_table {
    cql_smallint assext_id{this, "assext_id", unique};
    cql_char numero{this, "numero", 30};
    explicit assext_table(const char *name = "ASSEXT") : cql_table(name) {}
};

// Company directory: the names of a number, with the surname's phonetic key.
struct phoneb_table : cql_table {
    cql_char Mcdu{this, "Mcdu", 8, unique};
    cql_char S_Name{this, "S_Name", 12};
    cql_char F_Name{this, "F_Name", 8};
    cql_smallint Index_abr{this, "Index_abr"};
    cql_char Phonem{this, "Phonem", 6};
    cql_char Pre_Ph{this, "Pre_Ph", 3};
    cql_char Fax_number{this, "Fax_number", 20};
    cql_smallint Titre{this, "Titre"};
    cql_smallint Field1{this, "Field1"};
    cql_smallint Field2{this, "Field2"};
    cql_smallint Field3{this, "Field3"};
    cql_smallint Field4{this, "Field4"};
    cql_char S_Name_Annu{this, "S_Name_Annu", 20};
    cql_char F_Name_Annu{this, "F_Name_Annu", 20};
    cql_smallint Name_Index{this, "Name_Index", unique};
    cql_smallint Call_Enable{this, "Call_Enable"};
    cql_char UTF8_S_Name{this, "UTF8_S_Name", 43};
    cql_char UTF8_F_Name{this, "UTF8_F_Name", 43};
    explicit phoneb_table(const char *name = "PHONEB") : cql_table(name) {}
};

// Sets that supervise other sets, and the key that shows it.
struct tabsuperv_table : cql_table {
    cql_char mcdu_visor{this, "mcdu_visor", 8};
    cql_char mcdu_vised{this, "mcdu_vised", 8};
    cql_smallint key_id{this, "key_id"};
    cql_smallint num_tab_vised{this, "num_tab_vised"};
    cql_smallint mark_audit{this, "mark_audit"};
    cql_smallint num_tab_viseur{this, "num_tab_viseur"};
    explicit tabsuperv_table(const char *name = "SUPERV") : cql_table(name) {}
};

// Sets that supervise trunk groups and trunks.
struct tabsupf_table : cql_table {
    cql_smallint supfj_id{this, "supfj_id"};
    cql_smallint typ_vise{this, "typ_vise"};
    cql_smallint n_vise{this, "n_vise"};
    cql_smallint n_viseur{this, "n_viseur"};
    explicit tabsupf_table(const char *name = "TABSUPF") : cql_table(name) {}
};

// Messages for the displays of sets, programmed beforehand.
struct pprg_msg_table : cql_table {
    cql_smallint msg_type{this, "msg_type", unique};
    cql_smallint msg_num{this, "msg_num", unique};
    cql_smallint complete{this, "complete", unique};
    cql_char message{this, "message", 40};
    explicit pprg_msg_table(const char *name = "PPRG_MSG") : cql_table(name) {}
};
