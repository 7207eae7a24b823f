// The packet handler and its network.
#pragma once

#include "sql/cql_table.h"

// Gunners: the accesses of the packet handler.
struct tabx25gun_table : cql_table {
    // Other tables here carry a gunner_id of the same type. Nothing in the declarations ties such
    // columns together, so whoever writes or deletes rows has to keep the numbers in step.
    cql_smallint nugun{this, "nugun"};
    cql_smallint Type{this, "Type"};
    cql_smallint Adj_node{this, "Adj_node"};
    cql_smallint Crystal{this, "Crystal"};
    cql_smallint Coupleur{this, "Coupleur"};
    cql_smallint Terminal_nbr{this, "Terminal_nbr"};
    cql_smallint Type_acces{this, "Type_acces"};
    cql_smallint Gunner_activ{this, "Gunner_activ"};
    cql_smallint Num_channel_B{this, "Num_channel_B"};
    cql_smallint Num_channel_Q0{this, "Num_channel_Q0"};
    cql_smallint Num_TG{this, "Num_TG"};
    cql_smallint Routpref{this, "Routpref"};
    cql_smallint Virtpref{this, "Virtpref"};
    // The database knows this table as TABGUNNER, not by the name of the type. TABDATAPT,
    // TABL2PROF and TABPKTHD below differ from their types in the same way, so search for the
    // string when tracing a table.
    explicit tabx25gun_table(const char *name = "TABGUNNER") : cql_table(name) {}
};

// Data points: the subscribers behind a gunner, with their addresses and facilities.
struct tabx25dtp_table : cql_table {
    cql_smallint point_id{this, "point_id"};
    cql_smallint gunner_id{this, "gunner_id"};
    cql_char Dtp_mcdu{this, "Dtp_mcdu", 8};
    // x25pvc_table carries gunner_id and Nupoint side by side as well, so a change to the type of
    // either column here has to be made there too.
    cql_smallint Nupoint{this, "Nupoint"};
    cql_smallint Profile_id{this, "Profile_id"};
    cql_smallint X25_format{this, "X25_format"};
    // Fast_select, Rev_charg_accept, In_Call_Addr and Cat_TiR are declared again in x25net_table
    // and x31desc_table. The three types share no base that holds them, so a change to one
    // declaration does not reach the others.
    cql_smallint Fast_select{this, "Fast_select"};
    cql_smallint Barring_in{this, "Barring_in"};
    cql_smallint Barring_out{this, "Barring_out"};
    cql_smallint Flow_cont_neg{this, "Flow_cont_neg"};
    cql_smallint Classdebit_neg{this, "Classdebit_neg"};
    cql_smallint Point_activ{this, "Point_activ"};
    cql_smallint Removed_by_netw{this, "Removed_by_netw"};
    cql_smallint Keep_dest_addr{this, "Keep_dest_addr"};
    cql_smallint Dce_mode{this, "Dce_mode"};
    // Here the four mode and priority columns come before Prio_Pres, while in x25net_table they
    // follow it. Copy between the two tables by name, not by position.
    cql_smallint Imp_Act_Mode{this, "Imp_Act_Mode"};
    cql_smallint Imp_Priority{this, "Imp_Priority"};
    cql_smallint Exp_Act_Mode{this, "Exp_Act_Mode"};
    cql_smallint Exp_Priority{this, "Exp_Priority"};
    cql_smallint Prio_Pres{this, "Prio_Pres"};
    cql_smallint Call_Rout_Right{this, "Call_Rout_Right"};
    cql_smallint Call_Bypass_Right{this, "Call_Bypass_Right"};
    cql_smallint CUG_Right{this, "CUG_Right"};
    // Bears the same name and type as the column that opens x25cug_table. The groups themselves
    // are kept there, so that a data point's row holds one number and not the whole list.
    cql_smallint CUG_Profile_Id{this, "CUG_Profile_Id"};
    cql_char Rout_Move_Sub_Add{this, "Rout_Move_Sub_Add", 15};
    cql_smallint Number_Of_PVC{this, "Number_Of_PVC"};
    cql_smallint Keep_Network_Prefix{this, "Keep_Network_Prefix"};
    cql_smallint Specific_Network{this, "Specific_Network"};
    cql_smallint Lg_max_call_addr{this, "Lg_max_call_addr"};
    cql_smallint Lg_max_X_call_addr{this, "Lg_max_X_call_addr"};
    cql_smallint Keep_src_addr{this, "Keep_src_addr"};
    cql_smallint In_Call_Addr{this, "In_Call_Addr"};
    cql_smallint Lapd_Addr_T70{this, "Lapd_Addr_T70"};
    cql_smallint Call_Addr_Mod_Right{this, "Call_Addr_Mod_Right"};
    cql_char PNIA_Addr{this, "PNIA_Addr", 10};
    cql_smallint Systematic_ReRout{this, "Systematic_ReRout"};
    cql_smallint Ext_ReRout_Transit{this, "Ext_ReRout_Transit"};
    cql_smallint Layer2_prof_id{this, "Layer2_prof_id"};
    cql_smallint Rev_charg_accept{this, "Rev_charg_accept"};
    cql_smallint Charged_network{this, "Charged_network"};
    // Value and Subs_num_ins stand together only in this table: x25net_table has Subs_num_ins
    // alone, and x31desc_table has Subs_num_val alone. Code shared between the three cannot count
    // on finding both.
    cql_char Subs_num_val{this, "Subs_num_val", 15};
    cql_smallint Subs_num_ins{this, "Subs_num_ins"};
    cql_smallint B_coeff{this, "B_coeff"};
    cql_smallint packet_net{this, "packet_net"};
    cql_smallint nmc_pres{this, "nmc_pres"};
    cql_smallint nmc_ident{this, "nmc_ident"};
    cql_smallint add_list{this, "add_list"};
    cql_smallint Cat_TiR{this, "Cat_TiR"};
    cql_smallint Dr_Recfg_Auto{this, "Dr_Recfg_Auto"};
    cql_smallint Recfg_Auto_Syst{this, "Recfg_Auto_Syst"};
    cql_smallint Typ_Milit{this, "Typ_Milit"};
    cql_smallint Droit_Prio{this, "Droit_Prio"};
    explicit tabx25dtp_table(const char *name = "TABDATAPT") : cql_table(name) {}
};

// Further addresses of a data point.
struct x25add_table : cql_table {
    // Addresses beyond the single Dtp_mcdu of a data point take rows of their own, so their number
    // is not bound by the columns of tabx25dtp_table. The address has the same length, 8, as
    // Dtp_mcdu.
    cql_smallint x25add_id{this, "x25add_id"};
    cql_smallint desc_id{this, "desc_id"};
    cql_smallint desc_list_id{this, "desc_list_id"};
    cql_smallint packet_net{this, "packet_net"};
    cql_char address{this, "address", 8};
    explicit x25add_table(const char *name = "X25ADD") : cql_table(name) {}
};

// Packet-level profiles.
struct tabx25prof_table : cql_table {
    cql_smallint nuprof{this, "nuprof"};
    cql_smallint vl_mix_min{this, "vl_mix_min"};
    cql_smallint vl_mix_max{this, "vl_mix_max"};
    cql_smallint packet_size{this, "packet_size"};
    cql_smallint window_size{this, "window_size"};
    cql_smallint class_debit_in{this, "class_debit_in"};
    cql_smallint class_debit_out{this, "class_debit_out"};
    // In X.25 a restart ends all the virtual calls of an interface, a reset sets one call back to
    // its start, and a clear ends one call. The three therefore have separate values, each with an
    // n_ and a t_ column.
    cql_smallint n_restart{this, "n_restart"};
    cql_smallint n_reset{this, "n_reset"};
    cql_smallint n_clear{this, "n_clear"};
    // Has no n_ column beside it, unlike restart, reset and clear. In X.25 a call request that
    // gets no answer in time is followed by a clear, not by the same request again.
    cql_smallint t_call{this, "t_call"};
    cql_smallint t_restart{this, "t_restart"};
    cql_smallint t_reset{this, "t_reset"};
    cql_smallint t_clear{this, "t_clear"};
    cql_smallint t_niv2_sa{this, "t_niv2_sa"};
    cql_smallint t_rec_cvp{this, "t_rec_cvp"};
    cql_char profname{this, "profname", 12};
    explicit tabx25prof_table(const char *name = "TABX25PROF") : cql_table(name) {}
};

// Link-level profiles.
struct x25l2prof_table : cql_table {
    cql_smallint prof_id{this, "prof_id"};
    cql_smallint thruput{this, "thruput"};
    cql_smallint lapb_mod{this, "lapb_mod"};
    // In LAPB, frames are numbered modulo 8 or modulo 128, which allows at most 7 or 127
    // unacknowledged frames. A change to this column can thus put wdw_siz out of range: a window
    // of 20 needs numbering modulo 128.
    cql_smallint mod_128{this, "mod_128"};
    cql_smallint wdw_siz{this, "wdw_siz"};
    cql_smallint frame_siz{this, "frame_siz"};
    cql_smallint N2{this, "N2"};
    cql_smallint T1{this, "T1"};
    cql_smallint T3{this, "T3"};
    explicit x25l2prof_table(const char *name = "TABL2PROF") : cql_table(name) {}
};

// Closed user groups of a data point.
struct x25cug_table : cql_table {
    // The row has 100 columns: four for the profile as a whole, then 32 groups of three. Nothing
    // marks this column unique, so the declaration alone does not promise a single row for each
    // profile.
    cql_smallint CUG_Profile_Id{this, "CUG_Profile_Id"};
    cql_smallint Incoming_Access{this, "Incoming_Access"};
    cql_smallint Outgoing_Access{this, "Outgoing_Access"};
    // Stands once for the whole profile. In X.25 the preferential group is the one that applies
    // when a call names no group, so a subscriber has at most one.
    cql_smallint Preferential_CUG{this, "Preferential_CUG"};
    // Type, number and rest with the same suffix describe one group. The suffix counts from 1, so
    // code that counts from 0 must add one: its entry 0 is type_1, number_1 and rest_1.
    cql_smallint type_1{this, "type_1"};
    // An int where the columns around it are smallint, so that a group number may exceed 32767. A
    // reader that copies it into a smallint or a short loses the larger values.
    cql_int number_1{this, "number_1"};
    cql_smallint rest_1{this, "rest_1"};
    cql_smallint type_2{this, "type_2"};
    cql_int number_2{this, "number_2"};
    cql_smallint rest_2{this, "rest_2"};
    cql_smallint type_3{this, "type_3"};
    cql_int number_3{this, "number_3"};
    cql_smallint rest_3{this, "rest_3"};
    cql_smallint type_4{this, "type_4"};
    cql_int number_4{this, "number_4"};
    cql_smallint rest_4{this, "rest_4"};
    cql_smallint type_5{this, "type_5"};
    cql_int number_5{this, "number_5"};
    cql_smallint rest_5{this, "rest_5"};
    cql_smallint type_6{this, "type_6"};
    cql_int number_6{this, "number_6"};
    cql_smallint rest_6{this, "rest_6"};
    cql_smallint type_7{this, "type_7"};
    cql_int number_7{this, "number_7"};
    cql_smallint rest_7{this, "rest_7"};
    cql_smallint type_8{this, "type_8"};
    cql_int number_8{this, "number_8"};
    cql_smallint rest_8{this, "rest_8"};
    cql_smallint type_9{this, "type_9"};
    cql_int number_9{this, "number_9"};
    cql_smallint rest_9{this, "rest_9"};
    // The groups are separate members, not an array, so C++ code cannot reach group n by an index.
    // A loop over them needs a table of pointers to members or a walk over the columns in order.
    cql_smallint type_10{this, "type_10"};
    cql_int number_10{this, "number_10"};
    cql_smallint rest_10{this, "rest_10"};
    cql_smallint type_11{this, "type_11"};
    cql_int number_11{this, "number_11"};
    cql_smallint rest_11{this, "rest_11"};
    cql_smallint type_12{this, "type_12"};
    cql_int number_12{this, "number_12"};
    cql_smallint rest_12{this, "rest_12"};
    cql_smallint type_13{this, "type_13"};
    cql_int number_13{this, "number_13"};
    cql_smallint rest_13{this, "rest_13"};
    cql_smallint type_14{this, "type_14"};
    cql_int number_14{this, "number_14"};
    cql_smallint rest_14{this, "rest_14"};
    cql_smallint type_15{this, "type_15"};
    cql_int number_15{this, "number_15"};
    cql_smallint rest_15{this, "rest_15"};
    cql_smallint type_16{this, "type_16"};
    cql_int number_16{this, "number_16"};
    cql_smallint rest_16{this, "rest_16"};
    // Group n begins at column 4 + 3 * (n - 1) + 1 of the row. For this one that is 4 + 48 + 1 =
    // 53, and for group 32 it is 98. A column added above type_1 shifts them all.
    cql_smallint type_17{this, "type_17"};
    cql_int number_17{this, "number_17"};
    cql_smallint rest_17{this, "rest_17"};
    cql_smallint type_18{this, "type_18"};
    cql_int number_18{this, "number_18"};
    cql_smallint rest_18{this, "rest_18"};
    cql_smallint type_19{this, "type_19"};
    cql_int number_19{this, "number_19"};
    cql_smallint rest_19{this, "rest_19"};
    cql_smallint type_20{this, "type_20"};
    cql_int number_20{this, "number_20"};
    cql_smallint rest_20{this, "rest_20"};
    cql_smallint type_21{this, "type_21"};
    cql_int number_21{this, "number_21"};
    cql_smallint rest_21{this, "rest_21"};
    cql_smallint type_22{this, "type_22"};
    cql_int number_22{this, "number_22"};
    cql_smallint rest_22{this, "rest_22"};
    cql_smallint type_23{this, "type_23"};
    cql_int number_23{this, "number_23"};
    cql_smallint rest_23{this, "rest_23"};
    cql_smallint type_24{this, "type_24"};
    cql_int number_24{this, "number_24"};
    cql_smallint rest_24{this, "rest_24"};
    cql_smallint type_25{this, "type_25"};
    cql_int number_25{this, "number_25"};
    cql_smallint rest_25{this, "rest_25"};
    cql_smallint type_26{this, "type_26"};
    cql_int number_26{this, "number_26"};
    cql_smallint rest_26{this, "rest_26"};
    cql_smallint type_27{this, "type_27"};
    cql_int number_27{this, "number_27"};
    cql_smallint rest_27{this, "rest_27"};
    cql_smallint type_28{this, "type_28"};
    cql_int number_28{this, "number_28"};
    cql_smallint rest_28{this, "rest_28"};
    cql_smallint type_29{this, "type_29"};
    cql_int number_29{this, "number_29"};
    cql_smallint rest_29{this, "rest_29"};
    cql_smallint type_30{this, "type_30"};
    cql_int number_30{this, "number_30"};
    cql_smallint rest_30{this, "rest_30"};
    cql_smallint type_31{this, "type_31"};
    cql_int number_31{this, "number_31"};
    cql_smallint rest_31{this, "rest_31"};
    // The last group. A profile with more than 32 groups does not fit in one row, and a further
    // group takes three more columns here as well as a change to code that stops at 32.
    cql_smallint type_32{this, "type_32"};
    cql_int number_32{this, "number_32"};
    cql_smallint rest_32{this, "rest_32"};
    explicit x25cug_table(const char *name = "X25CUG") : cql_table(name) {}
};

// Closed user groups: from internal groups to those of the outside network.
struct x25gat_table : cql_table {
    cql_smallint CUG_Gate_Profile_Id{this, "CUG_Gate_Profile_Id"};
    cql_smallint Output_Format{this, "Output_Format"};
    // Columns with the same suffix form a pair: the group in InCUG_2 goes with the outside group
    // in ExtCUG_2. A row holds four pairs, and Output_Format and Outgoing_Access apply to the row
    // as a whole. These groups are smallint, while the numbers in x25cug_table are int.
    cql_smallint InCUG_1{this, "InCUG_1"};
    cql_smallint ExtCUG_1{this, "ExtCUG_1"};
    cql_smallint InCUG_2{this, "InCUG_2"};
    cql_smallint ExtCUG_2{this, "ExtCUG_2"};
    cql_smallint InCUG_3{this, "InCUG_3"};
    cql_smallint ExtCUG_3{this, "ExtCUG_3"};
    cql_smallint InCUG_4{this, "InCUG_4"};
    cql_smallint ExtCUG_4{this, "ExtCUG_4"};
    cql_smallint Outgoing_Access{this, "Outgoing_Access"};
    explicit x25gat_table(const char *name = "X25GAT") : cql_table(name) {}
};

// Permanent virtual circuits.
struct x25pvc_table : cql_table {
    // A permanent circuit has no call set-up in which its ends could be agreed, so both are
    // written down beforehand. This number, gunner_id and Nupoint give the near end; the two
    // Remote_ columns give the far one.
    cql_smallint PVC_Number{this, "PVC_Number"};
    cql_smallint gunner_id{this, "gunner_id"};
    cql_smallint Nupoint{this, "Nupoint"};
    cql_char Remote_Sub_Address{this, "Remote_Sub_Address", 15};
    cql_smallint Remote_PVC_Number{this, "Remote_PVC_Number"};
    cql_smallint class_debit_in{this, "class_debit_in"};
    cql_smallint class_debit_out{this, "class_debit_out"};
    explicit x25pvc_table(const char *name = "X25PVC") : cql_table(name) {}
};

// Outside packet networks.
struct x25net_table : cql_table {
    // The only column in this header marked unique. The other tables leave it to whoever fills
    // them to avoid duplicate rows.
    cql_smallint net_id{this, "net_id", unique};
    cql_char net_name{this, "net_name", 15};
    cql_smallint Dce_mode{this, "Dce_mode"};
    cql_smallint Keep_Network_Prefix{this, "Keep_Network_Prefix"};
    cql_smallint Subs_num_ins{this, "Subs_num_ins"};
    cql_smallint In_Call_Addr{this, "In_Call_Addr"};
    cql_smallint Charged_network{this, "Charged_network"};
    cql_smallint DL_coeff{this, "DL_coeff"};
    cql_smallint SL_coeff{this, "SL_coeff"};
    cql_smallint Specific_Network{this, "Specific_Network"};
    cql_smallint Cat_TiR{this, "Cat_TiR"};
    cql_smallint Fast_select{this, "Fast_select"};
    cql_smallint Rev_charg_accept{this, "Rev_charg_accept"};
    cql_smallint Call_Addr_Mod_Right{this, "Call_Addr_Mod_Right"};
    cql_smallint Prio_Pres{this, "Prio_Pres"};
    cql_smallint Imp_Act_Mode{this, "Imp_Act_Mode"};
    cql_smallint Imp_Priority{this, "Imp_Priority"};
    cql_smallint Exp_Act_Mode{this, "Exp_Act_Mode"};
    cql_smallint Exp_Priority{this, "Exp_Priority"};
    cql_smallint gunner_id{this, "gunner_id"};
    // The names of the eight flags and of int1 and int2 say nothing of their use. Look for the
    // code that reads and writes one before giving it a meaning.
    cql_smallint flag1{this, "flag1"};
    cql_smallint flag2{this, "flag2"};
    cql_smallint flag3{this, "flag3"};
    cql_smallint flag4{this, "flag4"};
    cql_smallint flag5{this, "flag5"};
    cql_smallint flag6{this, "flag6"};
    cql_smallint flag7{this, "flag7"};
    cql_smallint flag8{this, "flag8"};
    cql_smallint int1{this, "int1"};
    cql_smallint int2{this, "int2"};
    explicit x25net_table(const char *name = "X25NET") : cql_table(name) {}
};

// Direct dialling: from outside to internal data numbers.
struct x25did_table : cql_table {
    cql_smallint application{this, "application"};
    // Both numbers are text. Thirty digits exceed a 64-bit integer, which ends at 19, and text
    // keeps leading zeros, so that 0123 and 123 stay different numbers.
    cql_char external{this, "external", 30};
    cql_char internal{this, "internal", 30};
    explicit x25did_table(const char *name = "X25DID") : cql_table(name) {}
};

// Outside data numbers and the physical addresses that they reach.
struct x25paddr_table : cql_table {
    // An X.121 data number has at most 14 digits and fits in 15. The external column of
    // x25did_table and x25iaddr_table takes 30, so a value from there may be too long for this
    // one.
    cql_char external{this, "external", 15};
    // A smallint, while the columns called internal in x25did_table and x25iaddr_table are text of
    // 30. Code that treats the three tables alike has to convert this one.
    cql_smallint internal{this, "internal"};
    cql_smallint main_addr{this, "main_addr"};
    explicit x25paddr_table(const char *name = "X25PADDR") : cql_table(name) {}
};

// Outside data numbers and the ISDN addresses that they reach.
struct x25iaddr_table : cql_table {
    cql_char external{this, "external", 30};
    cql_char internal{this, "internal", 30};
    explicit x25iaddr_table(const char *name = "X25IADDR") : cql_table(name) {}
};

// Stored command strings.
struct x25cmd_table : cql_table {
    cql_smallint id{this, "id"};
    cql_char number{this, "number", 15};
    // The longest text column of this header. A buffer in C for its contents needs 128 bytes, the
    // last for the terminating zero.
    cql_char command{this, "command", 127};
    explicit x25cmd_table(const char *name = "X25CMD") : cql_table(name) {}
};

// Rights of applications.
struct x25app_table : cql_table {
    cql_smallint app_id{this, "app_id"};
    cql_char app_name{this, "app_name", 15};
    cql_smallint app_right{this, "app_right"};
    explicit x25app_table(const char *name = "X25APP") : cql_table(name) {}
};

// Prefixes of data numbers.
struct tabx25prfx_table : cql_table {
    cql_smallint pref_id{this, "pref_id"};
    cql_smallint type_long{this, "type_long"};
    cql_char info_str{this, "info_str", 40};
    explicit tabx25prfx_table(const char *name = "TABX25PRFX") : cql_table(name) {}
};

// Numbers of the packet handlers of the private network.
struct tabx25pkhd_table : cql_table {
    cql_smallint reseau{this, "reseau"};
    cql_smallint noeud{this, "noeud"};
    // Read with reseau and noeud, which say whose number it is. Neither is marked unique, so a
    // search by both may still meet several rows.
    cql_char PH_mcdu{this, "PH_mcdu", 8};
    explicit tabx25pkhd_table(const char *name = "TABPKTHD") : cql_table(name) {}
};

// Data points reached over ISDN (X.31).
struct x31desc_table : cql_table {
    cql_char x31_name{this, "x31_name", 15};
    cql_smallint x31_id{this, "x31_id"};
    cql_smallint desc_id{this, "desc_id"};
    cql_smallint gunner_id{this, "gunner_id"};
    cql_smallint circuit_net{this, "circuit_net"};
    cql_smallint default_acces{this, "default_acces"};
    cql_smallint packet_net{this, "packet_net"};
    cql_smallint bearer_cap{this, "bearer_cap"};
    cql_smallint tg_id{this, "tg_id"};
    cql_smallint cost{this, "cost"};
    cql_char local_address{this, "local_address", 30};
    // An ISDN subaddress has at most 20 octets, which is the length given here and to
    // distant_sub_add. It travels apart from the number, hence a column of its own beside each
    // address.
    cql_char local_sub_add{this, "local_sub_add", 20};
    cql_char distant_address{this, "distant_address", 30};
    cql_char distant_sub_add{this, "distant_sub_add", 20};
    cql_char Dtp_mcdu{this, "Dtp_mcdu", 8};
    cql_smallint Profile_id{this, "Profile_id"};
    cql_smallint X25_format{this, "X25_format"};
    cql_smallint Fast_select{this, "Fast_select"};
    cql_smallint Flow_cont_neg{this, "Flow_cont_neg"};
    cql_smallint Classdebit_neg{this, "Classdebit_neg"};
    cql_smallint Point_activ{this, "Point_activ"};
    cql_smallint Removed_by_netw{this, "Removed_by_netw"};
    cql_smallint Full_duplex{this, "Full_duplex"};
    cql_smallint Gateway{this, "Gateway"};
    cql_smallint Keep_dest_addr{this, "Keep_dest_addr"};
    cql_smallint CUG_Right{this, "CUG_Right"};
    // Takes the place that CUG_Profile_Id has in tabx25dtp_table. The nearest name among the group
    // tables is CUG_Gate_Profile_Id of x25gat_table, so do not carry a value over from a data
    // point's CUG_Profile_Id.
    cql_smallint Gate_Profile_Id{this, "Gate_Profile_Id"};
    cql_smallint Call_Rout_Right{this, "Call_Rout_Right"};
    cql_smallint Call_Bypass_Right{this, "Call_Bypass_Right"};
    cql_char Rout_Address{this, "Rout_Address", 15};
    cql_smallint Lg_max_call_addr{this, "Lg_max_call_addr"};
    cql_smallint Lg_max_X_call_addr{this, "Lg_max_X_call_addr"};
    cql_smallint In_Call_Addr{this, "In_Call_Addr"};
    cql_smallint Layer2_prof_id{this, "Layer2_prof_id"};
    cql_smallint Systematic_ReRout{this, "Systematic_ReRout"};
    cql_smallint Ext_ReRout_Transit{this, "Ext_ReRout_Transit"};
    cql_smallint Rev_charg_accept{this, "Rev_charg_accept"};
    cql_char Subs_num_val{this, "Subs_num_val", 15};
    cql_smallint B_coeff{this, "B_coeff"};
    cql_smallint num_channel{this, "num_channel"};
    cql_smallint nmc_pres{this, "nmc_pres"};
    cql_smallint nmc_ident{this, "nmc_ident"};
    cql_smallint add_list{this, "add_list"};
    // Holds a single character; a longer prefix does not fit.
    cql_char operateur_pfx{this, "operateur_pfx", 1};
    cql_smallint Cat_TiR{this, "Cat_TiR"};
    explicit x31desc_table(const char *name = "X31DESC") : cql_table(name) {}
};
