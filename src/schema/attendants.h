// The operators' consoles, and the entities whose calls they answer.
#pragma once

#include "sql/cql_table.h"

// Attendant consoles.
struct attendant_table : cql_table {
    cql_smallint nulog{this, "nulog"};
    // Extension numbers are kept as characters here and in the tables below, so that a leading
    // zero survives: 0042 and 42 stay two numbers. Eight characters is the room for one.
    cql_char numan{this, "numan", 8};
    cql_smallint networkId{this, "networkId"};
    cql_smallint grpNetworkId{this, "grpNetworkId"};
    // Crystal, coupler and position give the place of the console together. They are not flagged
    // unique, so the declaration itself does not bar two rows with the same place.
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_smallint stationType{this, "stationType"};
    cql_smallint catptt{this, "catptt"};
    cql_smallint cattax{this, "cattax"};
    // Carries the secret flag, as does the password of ENTITY. The flag is the last argument and
    // easy to lose when the line is copied or its width changed; without it the column is declared
    // like any other text.
    cql_char codsecre{this, "codsecre", 4, secret};
    cql_smallint centfrai{this, "centfrai"};
    cql_smallint langue{this, "langue"};
    cql_smallint int_keyb{this, "int_keyb"};
    cql_smallint back_tone{this, "back_tone"};
    cql_smallint like_station{this, "like_station"};
    cql_smallint sup_station{this, "sup_station"};
    cql_smallint ring_delay{this, "ring_delay"};
    cql_smallint ring_pulse{this, "ring_pulse"};
    cql_int autoriac{this, "autoriac"};
    cql_int avecode{this, "avecode"};
    // Three fixed slots in the row. A fourth would need a new column, and so a change to the form
    // of the table.
    cql_smallint AOM1_typ{this, "AOM1_typ"};
    cql_smallint AOM2_typ{this, "AOM2_typ"};
    cql_smallint AOM3_typ{this, "AOM3_typ"};
    cql_smallint EK_pres{this, "EK_pres"};
    cql_smallint MAC_PC_pres{this, "MAC_PC_pres"};
    cql_smallint S0_pres{this, "S0_pres"};
    cql_smallint V24_pres{this, "V24_pres"};
    cql_smallint potentiometer{this, "potentiometer"};
    cql_smallint ab_compression_16k{this, "ab_compression_16k"};
    cql_smallint ab_compression_32k{this, "ab_compression_32k"};
    cql_smallint auto_withdraw{this, "auto_withdraw"};
    cql_smallint tone_monitoring{this, "tone_monitoring"};
    cql_smallint entity_nbr{this, "entity_nbr"};
    cql_smallint sup_services{this, "sup_services"};
    cql_smallint vmail_send_code{this, "vmail_send_code"};
    cql_smallint vmail_idx{this, "vmail_idx"};
    cql_smallint suu_secret_code{this, "suu_secret_code"};
    cql_smallint wait_threshold{this, "wait_threshold"};
    cql_smallint VM_Box_Type{this, "VM_Box_Type"};
    cql_smallint VM_COS{this, "VM_COS"};
    cql_smallint VM_Old_Msg{this, "VM_Old_Msg"};
    cql_smallint VM_New_Msg{this, "VM_New_Msg"};
    cql_smallint Fax_Old_Msg{this, "Fax_Old_Msg"};
    cql_smallint Fax_New_Msg{this, "Fax_New_Msg"};
    cql_smallint with_uta{this, "with_uta"};
    cql_smallint teleserv_incid{this, "teleserv_incid"};
    cql_smallint caller_cat{this, "caller_cat"};
    cql_smallint transp_vsi{this, "transp_vsi"};
    cql_smallint typ_of_keyb{this, "typ_of_keyb"};
    cql_smallint qoscat{this, "qoscat"};
    cql_smallint inter_soc_call{this, "inter_soc_call"};
    cql_smallint cat_robinet{this, "cat_robinet"};
    cql_smallint droit_robinet{this, "droit_robinet"};
    cql_smallint Implicit_Mode{this, "Implicit_Mode"};
    cql_smallint Implicit_Level{this, "Implicit_Level"};
    cql_smallint Explicit_Mode{this, "Explicit_Mode"};
    cql_smallint Explicit_Level{this, "Explicit_Level"};
    cql_smallint Prio_Present{this, "Prio_Present"};
    cql_char Associated_Set{this, "Associated_Set", 8};
    cql_smallint VIP_feature{this, "VIP_feature"};
    cql_smallint VIP_feature_type{this, "VIP_feature_type"};
    explicit attendant_table(const char *name = "ATTENDANT") : cql_table(name) {}
};

// Attendant groups.
struct att_grp_table : cql_table {
    cql_char numan{this, "numan", 8};
    cql_smallint networkId{this, "networkId"};
    cql_char grpName{this, "grpName", 16};
    cql_smallint maxCalls{this, "maxCalls"};
    // One overflow number for each of four states: night, day and two kinds of forwarding. CDT
    // knows the same four states, but has room for three destinations in each.
    cql_char nightOvf{this, "nightOvf", 8};
    cql_char dayOvf{this, "dayOvf", 8};
    cql_char forward1Ovf{this, "forward1Ovf", 8};
    cql_char forward2Ovf{this, "forward2Ovf", 8};
    cql_smallint distri_state{this, "distri_state"};
    cql_smallint overload_prg{this, "overload_prg"};
    cql_smallint start_ring{this, "start_ring"};
    cql_smallint stop_ring{this, "stop_ring"};
    cql_smallint seuil_next_call{this, "seuil_next_call"};
    explicit att_grp_table(const char *name = "ATT_GRP") : cql_table(name) {}
};

// Keys of a console, and the types of calls that each takes.
struct att_key_table : cql_table {
    // The key is the pair: key 3 of console 1 and key 3 of console 2 are two rows. A search by
    // key_id alone can find keys of several consoles.
    cql_smallint att_id{this, "att_id", unique};
    cql_smallint key_id{this, "key_id", unique};
    cql_smallint key_type{this, "key_type"};
    cql_smallint key_locked{this, "key_locked"};
    cql_char label{this, "label", 16};
    cql_int info{this, "info"};
    cql_char chiftp{this, "chiftp", 30};
    // An int, while the numbered PCOTs1 to PCOTs8 are smallints. A value above 32767 fits here but
    // not in those, so values cannot be copied across without a check. This column also has no
    // entity beside it.
    cql_int PCOTs{this, "PCOTs"};
    // From here on the columns come in eight pairs, entityN with PCOTsN. The number ties the two
    // together, so entity3 is to be read with PCOTs3; moving one entity to another slot means
    // moving both. A ninth entity would need new columns.
    cql_smallint entity1{this, "entity1"};
    cql_smallint PCOTs1{this, "PCOTs1"};
    cql_smallint entity2{this, "entity2"};
    cql_smallint PCOTs2{this, "PCOTs2"};
    cql_smallint entity3{this, "entity3"};
    cql_smallint PCOTs3{this, "PCOTs3"};
    cql_smallint entity4{this, "entity4"};
    cql_smallint PCOTs4{this, "PCOTs4"};
    cql_smallint entity5{this, "entity5"};
    cql_smallint PCOTs5{this, "PCOTs5"};
    cql_smallint entity6{this, "entity6"};
    cql_smallint PCOTs6{this, "PCOTs6"};
    cql_smallint entity7{this, "entity7"};
    cql_smallint PCOTs7{this, "PCOTs7"};
    cql_smallint entity8{this, "entity8"};
    cql_smallint PCOTs8{this, "PCOTs8"};
    explicit att_key_table(const char *name = "ATT_KEY") : cql_table(name) {}
};

// Where calls to a console, group or entity go by night, by day and when forwarded.
struct cdt_table : cql_table {
    // The type is part of the key because the table mixes consoles, groups and entities, whose
    // numbers can coincide: a console 5 and an entity 5 have the same cdt_idx and differ in
    // cdt_type. A search by cdt_idx alone could return the row of another kind.
    cql_smallint cdt_type{this, "cdt_type", unique};
    cql_smallint cdt_idx{this, "cdt_idx", unique};
    cql_smallint cdt_grp{this, "cdt_grp"};
    cql_smallint cdt_state{this, "cdt_state"};
    // The overflow number of the night stands apart from the three night destinations that follow;
    // ovfOnNight has no counterpart for the other states.
    cql_char nightOvfMCDU{this, "nightOvfMCDU", 8};
    cql_smallint ovfOnNight{this, "ovfOnNight"};
    // Twelve destination columns start here: four states with three places each, 4 x 3 = 12. The
    // digit at the end is the place within the state.
    cql_char nightMCDU1{this, "nightMCDU1", 8};
    cql_char nightMCDU2{this, "nightMCDU2", 8};
    cql_char nightMCDU3{this, "nightMCDU3", 8};
    cql_char dayMCDU1{this, "dayMCDU1", 8};
    cql_char dayMCDU2{this, "dayMCDU2", 8};
    cql_char dayMCDU3{this, "dayMCDU3", 8};
    // Two digits with different meanings: the first tells which forwarding, the last the place. So
    // forward1MCDU2 is the second destination of the first forwarding, and forward2MCDU1 the first
    // destination of the second.
    cql_char forward1MCDU1{this, "forward1MCDU1", 8};
    cql_char forward1MCDU2{this, "forward1MCDU2", 8};
    cql_char forward1MCDU3{this, "forward1MCDU3", 8};
    cql_char forward2MCDU1{this, "forward2MCDU1", 8};
    cql_char forward2MCDU2{this, "forward2MCDU2", 8};
    cql_char forward2MCDU3{this, "forward2MCDU3", 8};
    explicit cdt_table(const char *name = "CDT") : cql_table(name) {}
};

// Entities: the companies or departments that share the exchange.
struct entity_table : cql_table {
    // Several tables below name an entity in a column of the same name. Consoles call theirs
    // entity_nbr, so a join with ATTENDANT has to match two different names.
    cql_smallint entity_id{this, "entity_id"};
    cql_char name{this, "name", 16};
    cql_smallint scope{this, "scope"};
    cql_smallint attgrp_manager{this, "attgrp_manager"};
    cql_smallint prioritary{this, "prioritary"};
    cql_smallint overflowonrtg{this, "overflowonrtg"};
    // Public numbers are longer than extensions: an international number has up to 15 digits,
    // which the 8 characters of the other number columns could not take.
    cql_char isdn_number{this, "isdn_number", 30};
    cql_char nightoverflow{this, "nightoverflow", 8};
    cql_smallint overflow_on_no{this, "overflow_on_no"};
    // The same scheme of four states with three places as in CDT, under other names: nightrtg1
    // here, nightMCDU1 there. CDT also has rows for entities, and nothing in the two declarations
    // ties these values together.
    cql_char nightrtg1{this, "nightrtg1", 8};
    cql_char nightrtg2{this, "nightrtg2", 8};
    cql_char nightrtg3{this, "nightrtg3", 8};
    cql_char dayrtg1{this, "dayrtg1", 8};
    cql_char dayrtg2{this, "dayrtg2", 8};
    cql_char dayrtg3{this, "dayrtg3", 8};
    cql_char forwarding1rtg1{this, "forwarding1rtg1", 8};
    cql_char forwarding1rtg2{this, "forwarding1rtg2", 8};
    cql_char forwarding1rtg3{this, "forwarding1rtg3", 8};
    cql_char forwarding2rtg1{this, "forwarding2rtg1", 8};
    cql_char forwarding2rtg2{this, "forwarding2rtg2", 8};
    cql_char forwarding2rtg3{this, "forwarding2rtg3", 8};
    // Seven cases follow, each as a pair of an n_ and a u_ column, 14 in all. The grid is not
    // full: int_callee exists with wdial but not with woutdial or nanswddi. A loop that builds the
    // names must leave those two out.
    cql_smallint n_pubtg_woutdial{this, "n_pubtg_woutdial"};
    cql_smallint u_pubtg_woutdial{this, "u_pubtg_woutdial"};
    cql_smallint n_prvtg_woutdial{this, "n_prvtg_woutdial"};
    cql_smallint u_prvtg_woutdial{this, "u_prvtg_woutdial"};
    cql_smallint n_pubtg_wdial{this, "n_pubtg_wdial"};
    cql_smallint u_pubtg_wdial{this, "u_pubtg_wdial"};
    cql_smallint n_prvtg_wdial{this, "n_prvtg_wdial"};
    cql_smallint u_prvtg_wdial{this, "u_prvtg_wdial"};
    cql_smallint n_int_callee_wdial{this, "n_int_callee_wdial"};
    cql_smallint u_int_callee_wdial{this, "u_int_callee_wdial"};
    cql_smallint n_pubtg_nanswddi{this, "n_pubtg_nanswddi"};
    cql_smallint u_pubtg_nanswddi{this, "u_pubtg_nanswddi"};
    cql_smallint n_prvtg_nanswddi{this, "n_prvtg_nanswddi"};
    cql_smallint u_prvtg_nanswddi{this, "u_prvtg_nanswddi"};
    cql_smallint music_on_hold{this, "music_on_hold"};
    cql_smallint sd_secret_identity{this, "sd_secret_identity"};
    cql_smallint etat_arr{this, "etat_arr"};
    cql_smallint etat_dep{this, "etat_dep"};
    cql_char isdn_number_sup{this, "isdn_number_sup", 30};
    cql_char vm_box{this, "vm_box", 8};
    // Flagged secret like the codsecre of a console, and of the same width of four characters.
    cql_char password{this, "password", 4, secret};
    cql_smallint langue{this, "langue"};
    cql_smallint vmail_id{this, "vmail_id"};
    cql_smallint vm_COS{this, "vm_COS"};
    cql_smallint vm_box_type{this, "vm_box_type"};
    cql_smallint overf_timer{this, "overf_timer"};
    cql_smallint aoc2_for_install{this, "aoc2_for_install"};
    cql_smallint aoc3_for_install{this, "aoc3_for_install"};
    cql_smallint ope_waiting_guide{this, "ope_waiting_guide"};
    cql_smallint cadenas{this, "cadenas"};
    cql_char society_number{this, "society_number", 8};
    cql_smallint centrex_serv{this, "centrex_serv"};
    cql_smallint ldap_directory{this, "ldap_directory"};
    // A second name beside the 16 characters of name. A UTF-8 character takes one to four bytes,
    // so the number of letters that fit depends on the script: 63 bytes are 63 plain ASCII
    // letters, but 21 letters of three bytes. A cut at a fixed byte can split a letter.
    cql_char UTF8_name{this, "UTF8_name", 63};
    cql_smallint trunkgrp_id{this, "trunkgrp_id"};
    cql_smallint Emergency_Call_Attd{this, "Emergency_Call_Attd"};
    cql_smallint Is_Crg{this, "Is_Crg"};
    // Twelve slots, numbered from 1 and without a leading zero. Sorted as text, extn10 comes
    // before extn2, so go through them by number and not by sorted name.
    cql_char extn1{this, "extn1", 8};
    cql_char extn2{this, "extn2", 8};
    cql_char extn3{this, "extn3", 8};
    cql_char extn4{this, "extn4", 8};
    cql_char extn5{this, "extn5", 8};
    cql_char extn6{this, "extn6", 8};
    cql_char extn7{this, "extn7", 8};
    cql_char extn8{this, "extn8", 8};
    cql_char extn9{this, "extn9", 8};
    cql_char extn10{this, "extn10", 8};
    cql_char extn11{this, "extn11", 8};
    cql_char extn12{this, "extn12", 8};
    // This and the next column repeat overf_timer and centrex_serv with the suffix _crg. Both
    // forms stand in the same row, so a change to one leaves the other as it was.
    cql_smallint overf_timer_crg{this, "overf_timer_crg"};
    cql_smallint centrex_serv_crg{this, "centrex_serv_crg"};
    cql_smallint extCallBackTab{this, "extCallBackTab"};
    explicit entity_table(const char *name = "ENTITY") : cql_table(name) {}
};

// Time table of an entity's state for outgoing calls.
struct entbascul_table : cql_table {
    // Entity and day form the key together, so an entity has a separate row for each day and a
    // change for the whole week touches several rows.
    cql_smallint entity_id{this, "entity_id", unique};
    cql_smallint indjour{this, "indjour", unique};
    // Hour, minute and state form one group, and a row has room for four of them. As hour and
    // minute are separate numbers, compare times through both: 8:30 is 8 x 60 + 30 = 510 and comes
    // before 12:00, which is 720. Comparing the minutes alone would put 8:30 after 12:00.
    cql_smallint heure_1{this, "heure_1"};
    cql_smallint minute_1{this, "minute_1"};
    cql_smallint eta_out_1{this, "eta_out_1"};
    cql_smallint heure_2{this, "heure_2"};
    cql_smallint minute_2{this, "minute_2"};
    cql_smallint eta_out_2{this, "eta_out_2"};
    cql_smallint heure_3{this, "heure_3"};
    cql_smallint minute_3{this, "minute_3"};
    cql_smallint eta_out_3{this, "eta_out_3"};
    cql_smallint heure_4{this, "heure_4"};
    cql_smallint minute_4{this, "minute_4"};
    cql_smallint eta_out_4{this, "eta_out_4"};
    explicit entbascul_table(const char *name = "ENTBASCUL") : cql_table(name) {}
};

// Time table of an entity's state for incoming calls.
struct entbascul2_table : cql_table {
    // Same layout as ENTBASCUL, but neither this column nor indjour is flagged unique here. Code
    // shared by the two tables cannot count on the flag in both.
    cql_smallint entity_id{this, "entity_id"};
    cql_smallint indjour{this, "indjour"};
    cql_smallint heure_1{this, "heure_1"};
    cql_smallint minute_1{this, "minute_1"};
    // The state columns are named eta_in here and eta_out in ENTBASCUL, while the hours and
    // minutes have the same names in both. In a join of the two tables the times need the table's
    // name in front.
    cql_smallint eta_in_1{this, "eta_in_1"};
    cql_smallint heure_2{this, "heure_2"};
    cql_smallint minute_2{this, "minute_2"};
    cql_smallint eta_in_2{this, "eta_in_2"};
    cql_smallint heure_3{this, "heure_3"};
    cql_smallint minute_3{this, "minute_3"};
    cql_smallint eta_in_3{this, "eta_in_3"};
    cql_smallint heure_4{this, "heure_4"};
    cql_smallint minute_4{this, "minute_4"};
    cql_smallint eta_in_4{this, "eta_in_4"};
    // The table's name is not the class name in capitals: the class has entbascul2, the table
    // ENTBASCU2, without the L.
    explicit entbascul2_table(const char *name = "ENTBASCU2") : cql_table(name) {}
};

// Zones of abbreviated numbers that an entity may use.
struct nttabv_table : cql_table {
    cql_smallint entity_id{this, "entity_id"};
    // Thirty-two columns, numbered from 00 to 31. The number has two digits, so the column for 7
    // is area07 and not area7; a name built from a number has to be padded with a zero.
    cql_smallint area00{this, "area00"};
    cql_smallint area01{this, "area01"};
    cql_smallint area02{this, "area02"};
    cql_smallint area03{this, "area03"};
    cql_smallint area04{this, "area04"};
    cql_smallint area05{this, "area05"};
    cql_smallint area06{this, "area06"};
    cql_smallint area07{this, "area07"};
    cql_smallint area08{this, "area08"};
    cql_smallint area09{this, "area09"};
    cql_smallint area10{this, "area10"};
    cql_smallint area11{this, "area11"};
    cql_smallint area12{this, "area12"};
    cql_smallint area13{this, "area13"};
    cql_smallint area14{this, "area14"};
    cql_smallint area15{this, "area15"};
    cql_smallint area16{this, "area16"};
    cql_smallint area17{this, "area17"};
    cql_smallint area18{this, "area18"};
    cql_smallint area19{this, "area19"};
    cql_smallint area20{this, "area20"};
    cql_smallint area21{this, "area21"};
    cql_smallint area22{this, "area22"};
    cql_smallint area23{this, "area23"};
    cql_smallint area24{this, "area24"};
    cql_smallint area25{this, "area25"};
    cql_smallint area26{this, "area26"};
    cql_smallint area27{this, "area27"};
    cql_smallint area28{this, "area28"};
    cql_smallint area29{this, "area29"};
    cql_smallint area30{this, "area30"};
    cql_smallint area31{this, "area31"};
    explicit nttabv_table(const char *name = "NTTABV") : cql_table(name) {}
};

// Discriminators of an entity.
struct nttsel_table : cql_table {
    cql_smallint entity_id{this, "entity_id"};
    // Eight columns, from 00 to 07. Here an underscore stands before the two digits, unlike area00
    // in NTTABV, so the two tables need different patterns for building a name.
    cql_smallint disc_00{this, "disc_00"};
    cql_smallint disc_01{this, "disc_01"};
    cql_smallint disc_02{this, "disc_02"};
    cql_smallint disc_03{this, "disc_03"};
    cql_smallint disc_04{this, "disc_04"};
    cql_smallint disc_05{this, "disc_05"};
    cql_smallint disc_06{this, "disc_06"};
    cql_smallint disc_07{this, "disc_07"};
    explicit nttsel_table(const char *name = "NTTSEL") : cql_table(name) {}
};

// Numbers that a console keeps for itself.
struct ydl_store_table : cql_table {
    // The key is console and place together: place 1 exists once for each console that has filled
    // it.
    cql_smallint att_id{this, "att_id", unique};
    cql_smallint store_idx{this, "store_idx", unique};
    // Text here, though the column info of ATT_KEY is an int. Code that handles both tables cannot
    // treat the two alike.
    cql_char info{this, "info", 30};
    cql_char mnemo{this, "mnemo", 16};
    explicit ydl_store_table(const char *name = "YDL_STORE") : cql_table(name) {}
};

// Display and recording options of a console.
struct ydl_data_table : cql_table {
    cql_smallint att_id{this, "att_id"};
    cql_char logo{this, "logo", 24};
    cql_smallint time_12_24{this, "time_12_24"};
    cql_smallint auto_forward{this, "auto_forward"};
    cql_smallint auto_record{this, "auto_record"};
    // Four messages in fixed slots of 128 characters, 512 together. A longer text has to be cut or
    // spread over slots by the code that writes it.
    cql_char private_msg1{this, "private_msg1", 128};
    cql_char private_msg2{this, "private_msg2", 128};
    cql_char private_msg3{this, "private_msg3", 128};
    cql_char private_msg4{this, "private_msg4", 128};
    explicit ydl_data_table(const char *name = "YDL_DATA") : cql_table(name) {}
};

// Automated attendant: the leaf at which each tree is entered.
struct oaitree_table : cql_table {
    cql_smallint tr_id{this, "tr_id", unique};
    cql_char tr_name{this, "tr_name", 16};
    // The number of a leaf, to be looked up as lea_num in OAILEAVE. It is not flagged unique, so
    // two trees can be entered at the same leaf.
    cql_smallint leave{this, "leave"};
    explicit oaitree_table(const char *name = "OAITREE") : cql_table(name) {}
};

// Automated attendant: the leaves of the trees, with what each key pressed does.
struct class_oaileave_table : cql_table {
    // Unique by itself, with no column for the tree: leaves are numbered across all trees, and two
    // trees cannot each have a leaf 1 of their own. Before changing a leaf, look for the other
    // trees and leaves that lead to it.
    cql_smallint lea_num{this, "lea_num", unique};
    cql_char lea_name{this, "lea_name", 16};
    cql_smallint lea_type{this, "lea_type"};
    cql_smallint aux_ton{this, "aux_ton"};
    cql_smallint time{this, "time"};
    cql_smallint diff_nb{this, "diff_nb"};
    cql_smallint time_out_act{this, "time_out_act"};
    // The mcdu and leave without a number stand outside the four groups for the keys below, so a
    // loop over _1 to _4 does not reach them.
    cql_char mcdu{this, "mcdu", 8};
    cql_smallint leave{this, "leave"};
    // From here the row has four groups of q23, act_type, mcdu and follow, joined by the number at
    // the end. The key is stored as characters, so * and # can be kept as well as digits. The
    // groups have to be moved as a whole, or a key would get the action of another.
    cql_char q23_1{this, "q23_1", 2};
    cql_smallint act_type_1{this, "act_type_1"};
    cql_char mcdu_1{this, "mcdu_1", 8};
    cql_smallint follow_1{this, "follow_1"};
    cql_char q23_2{this, "q23_2", 2};
    cql_smallint act_type_2{this, "act_type_2"};
    cql_char mcdu_2{this, "mcdu_2", 8};
    cql_smallint follow_2{this, "follow_2"};
    cql_char q23_3{this, "q23_3", 2};
    cql_smallint act_type_3{this, "act_type_3"};
    cql_char mcdu_3{this, "mcdu_3", 8};
    cql_smallint follow_3{this, "follow_3"};
    cql_char q23_4{this, "q23_4", 2};
    cql_smallint act_type_4{this, "act_type_4"};
    cql_char mcdu_4{this, "mcdu_4", 8};
    cql_smallint follow_4{this, "follow_4"};
    explicit class_oaileave_table(const char *name = "OAILEAVE") : cql_table(name) {}
};

// Automated attendant: access profiles, with their rights by night and by day.
struct oaiaccess_table : cql_table {
    // The key is text and not a number, so 0100 and 100 are two different rows. Comparing after a
    // conversion to a number would mix them up.
    cql_char mcdu{this, "mcdu", 8, unique};
    cql_smallint access{this, "access"};
    // Thirty-two rights by night, numbered from 0 to 31 without a leading zero: night_right7,
    // where NTTABV would write area07.
    cql_smallint night_right0{this, "night_right0"};
    cql_smallint night_right1{this, "night_right1"};
    cql_smallint night_right2{this, "night_right2"};
    cql_smallint night_right3{this, "night_right3"};
    cql_smallint night_right4{this, "night_right4"};
    cql_smallint night_right5{this, "night_right5"};
    cql_smallint night_right6{this, "night_right6"};
    cql_smallint night_right7{this, "night_right7"};
    cql_smallint night_right8{this, "night_right8"};
    cql_smallint night_right9{this, "night_right9"};
    cql_smallint night_right10{this, "night_right10"};
    cql_smallint night_right11{this, "night_right11"};
    cql_smallint night_right12{this, "night_right12"};
    cql_smallint night_right13{this, "night_right13"};
    cql_smallint night_right14{this, "night_right14"};
    cql_smallint night_right15{this, "night_right15"};
    cql_smallint night_right16{this, "night_right16"};
    cql_smallint night_right17{this, "night_right17"};
    cql_smallint night_right18{this, "night_right18"};
    cql_smallint night_right19{this, "night_right19"};
    cql_smallint night_right20{this, "night_right20"};
    cql_smallint night_right21{this, "night_right21"};
    cql_smallint night_right22{this, "night_right22"};
    cql_smallint night_right23{this, "night_right23"};
    cql_smallint night_right24{this, "night_right24"};
    cql_smallint night_right25{this, "night_right25"};
    cql_smallint night_right26{this, "night_right26"};
    cql_smallint night_right27{this, "night_right27"};
    cql_smallint night_right28{this, "night_right28"};
    cql_smallint night_right29{this, "night_right29"};
    cql_smallint night_right30{this, "night_right30"};
    cql_smallint night_right31{this, "night_right31"};
    // The rights by day repeat the numbers 0 to 31, which makes 64 columns with those of the
    // night. A right has two columns, so changing right 5 for the whole day means setting both
    // night_right5 and day_right5.
    cql_smallint day_right0{this, "day_right0"};
    cql_smallint day_right1{this, "day_right1"};
    cql_smallint day_right2{this, "day_right2"};
    cql_smallint day_right3{this, "day_right3"};
    cql_smallint day_right4{this, "day_right4"};
    cql_smallint day_right5{this, "day_right5"};
    cql_smallint day_right6{this, "day_right6"};
    cql_smallint day_right7{this, "day_right7"};
    cql_smallint day_right8{this, "day_right8"};
    cql_smallint day_right9{this, "day_right9"};
    cql_smallint day_right10{this, "day_right10"};
    cql_smallint day_right11{this, "day_right11"};
    cql_smallint day_right12{this, "day_right12"};
    cql_smallint day_right13{this, "day_right13"};
    cql_smallint day_right14{this, "day_right14"};
    cql_smallint day_right15{this, "day_right15"};
    cql_smallint day_right16{this, "day_right16"};
    cql_smallint day_right17{this, "day_right17"};
    cql_smallint day_right18{this, "day_right18"};
    cql_smallint day_right19{this, "day_right19"};
    cql_smallint day_right20{this, "day_right20"};
    cql_smallint day_right21{this, "day_right21"};
    cql_smallint day_right22{this, "day_right22"};
    cql_smallint day_right23{this, "day_right23"};
    cql_smallint day_right24{this, "day_right24"};
    cql_smallint day_right25{this, "day_right25"};
    cql_smallint day_right26{this, "day_right26"};
    cql_smallint day_right27{this, "day_right27"};
    cql_smallint day_right28{this, "day_right28"};
    cql_smallint day_right29{this, "day_right29"};
    cql_smallint day_right30{this, "day_right30"};
    cql_smallint day_right31{this, "day_right31"};
    // An ordinary column and not part of the key, so several profiles can belong to one entity.
    cql_smallint entity_id{this, "entity_id"};
    explicit oaiaccess_table(const char *name = "OAIACCESS") : cql_table(name) {}
};

// Automated attendant: voice guides by right, state of the installation and called party.
struct oaiaagm_table : cql_table {
    // A row is chosen by the state of the installation together with the called party. Neither
    // column is flagged unique, so the declaration does not itself rule out two rows for one pair.
    cql_smallint instal_state_id{this, "instal_state_id"};
    cql_smallint called_party{this, "called_party"};
    // The right is the column and the guide its value: for right 4, read Right4 of the row found.
    // There are 16 columns, 0 to 15, half as many as the rights in OAIACCESS, so a number from
    // there may have no column here.
    cql_smallint Right0{this, "Right0"};
    cql_smallint Right1{this, "Right1"};
    cql_smallint Right2{this, "Right2"};
    cql_smallint Right3{this, "Right3"};
    cql_smallint Right4{this, "Right4"};
    cql_smallint Right5{this, "Right5"};
    cql_smallint Right6{this, "Right6"};
    cql_smallint Right7{this, "Right7"};
    cql_smallint Right8{this, "Right8"};
    cql_smallint Right9{this, "Right9"};
    cql_smallint Right10{this, "Right10"};
    cql_smallint Right11{this, "Right11"};
    cql_smallint Right12{this, "Right12"};
    cql_smallint Right13{this, "Right13"};
    cql_smallint Right14{this, "Right14"};
    cql_smallint Right15{this, "Right15"};
    explicit oaiaagm_table(const char *name = "OAIAAGM") : cql_table(name) {}
};

// Automated attendant: voice guides played before a call is answered, by night and by day.
struct oaipredec_table : cql_table {
    cql_smallint Unique_id{this, "Unique_id"};
    // Eight guides for the night, two named Int and six named Pres, followed by the same eight for
    // the day: 16 in all. The suffix tells the halves apart, so a guide added to one half needs
    // its twin in the other.
    cql_smallint Int1DirGuide_Night{this, "Int1DirGuide_Night"};
    cql_smallint Int2DirGuide_Night{this, "Int2DirGuide_Night"};
    cql_smallint Pres1Guide_Night{this, "Pres1Guide_Night"};
    cql_smallint Pres2Guide_Night{this, "Pres2Guide_Night"};
    cql_smallint Pres3Guide_Night{this, "Pres3Guide_Night"};
    cql_smallint Pres4Guide_Night{this, "Pres4Guide_Night"};
    cql_smallint Pres5Guide_Night{this, "Pres5Guide_Night"};
    cql_smallint Pres6Guide_Night{this, "Pres6Guide_Night"};
    cql_smallint Int1DirGuide_Day{this, "Int1DirGuide_Day"};
    cql_smallint Int2DirGuide_Day{this, "Int2DirGuide_Day"};
    cql_smallint Pres1Guide_Day{this, "Pres1Guide_Day"};
    cql_smallint Pres2Guide_Day{this, "Pres2Guide_Day"};
    cql_smallint Pres3Guide_Day{this, "Pres3Guide_Day"};
    cql_smallint Pres4Guide_Day{this, "Pres4Guide_Day"};
    cql_smallint Pres5Guide_Day{this, "Pres5Guide_Day"};
    cql_smallint Pres6Guide_Day{this, "Pres6Guide_Day"};
    // This and the next column have no _Night or _Day suffix: one value serves for both.
    cql_smallint Ok_free_att{this, "Ok_free_att"};
    cql_smallint Ok_busy_att{this, "Ok_busy_att"};
    explicit oaipredec_table(const char *name = "OAIPREDEC") : cql_table(name) {}
};

// Automated attendant: rights of callers.
struct taboaiattr_table : cql_table {
    cql_smallint Calling_right_id{this, "Calling_right_id", unique};
    // Seven characters, one fewer than Called_rights in OAIRIGHT. The two are not interchangeable:
    // a full value from there would not fit here.
    cql_char Calling_rights{this, "Calling_rights", 7};
    explicit taboaiattr_table(const char *name = "OAIATTRIB") : cql_table(name) {}
};

// Automated attendant: rights of called parties.
struct oairight_table : cql_table {
    cql_smallint Called_right_id{this, "Called_right_id", unique};
    cql_char Called_rights{this, "Called_rights", 8};
    // The two guides exist for called parties; OAIATTRIB, the table for callers, has no such
    // columns.
    cql_smallint Presentation_guide{this, "Presentation_guide"};
    cql_smallint Directory_guide{this, "Directory_guide"};
    explicit oairight_table(const char *name = "OAIRIGHT") : cql_table(name) {}
};
