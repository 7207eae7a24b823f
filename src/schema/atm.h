// ATM ports, connections and addresses.
#pragma once

#include "sql/cql_table.h"

// The ATM system.
struct atm_system_table : cql_table {
    // The base cql_table is built before its columns, and the columns are then built in the order
    // of their lines, so the pointer handed to them leads to a finished base. Moving a line
    // changes the order in which the columns are set up.
    cql_smallint system_id{this, "system_id"};
    cql_smallint admin_status{this, "admin_status"};
    // An ATM address has 20 bytes, or 40 hexadecimal digits. This column is too short for one
    // written that way, but it holds a prefix of 13 bytes, since 13 x 2 = 26.
    cql_char network_address{this, "network_address", 26};
    cql_int internal_bandwidth{this, "internal_bandwidth"};
    // Wide enough for a whole ATM address in hexadecimal: 20 bytes x 2 digits = 40.
    cql_char lan_server_address{this, "lan_server_address", 40};
    cql_smallint ilmi_polling_timer{this, "ilmi_polling_timer"};
    cql_smallint hec_control{this, "hec_control"};
    // Reserved columns are declared like the others and so are part of the table's form. A copy
    // built from this class has them too.
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    // The default is the table's usual name. Passing another gives a second table with the same
    // columns, and explicit keeps a plain string from turning into a table unnoticed.
    explicit atm_system_table(const char *name = "ATMSYST") : cql_table(name) {}
};

// ATM ports.
struct atm_port_table : cql_table {
    // The unique flag is on three columns that have to be read together: ports 1 and 2 of one card
    // share no_act and no_card and differ in no_port.
    cql_smallint no_act{this, "no_act", unique};
    cql_smallint no_card{this, "no_card", unique};
    cql_smallint no_port{this, "no_port", unique};
    cql_smallint admin_status{this, "admin_status"};
    cql_smallint side_type{this, "side_type"};
    cql_smallint max_vpc{this, "max_vpc"};
    // An int, where max_vpc is a smallint: a VCI has 16 bits, so a count can reach 65536, past the
    // 32767 of a smallint. A VPI has at most 12 bits, and 4096 fits.
    cql_int max_vcc{this, "max_vcc"};
    cql_int band_width{this, "band_width"};
    cql_smallint ilmi_no_version{this, "ilmi_no_version"};
    cql_smallint add_reg_no_version{this, "add_reg_no_version"};
    cql_smallint signal_no_version{this, "signal_no_version"};
    cql_smallint lan_server_support{this, "lan_server_support"};
    cql_smallint synchro_type{this, "synchro_type"};
    // A station address of 6 bytes fills this in hexadecimal without separators: 6 x 2 = 12. With
    // colons or dashes it would need 17.
    cql_char station_address{this, "station_address", 12};
    cql_smallint transmission_type{this, "transmission_type"};
    cql_smallint media_type{this, "media_type"};
    cql_smallint uni_version{this, "uni_version"};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    explicit atm_port_table(const char *name = "ATMPORT") : cql_table(name) {}
};

// ATM ports on primary-rate accesses.
struct atm_portE1_table : cql_table {
    cql_smallint no_act{this, "no_act", unique};
    cql_smallint no_card{this, "no_card", unique};
    cql_smallint no_port{this, "no_port", unique};
    cql_smallint admin_status{this, "admin_status"};
    // The place of the access is not flagged unique, unlike the three port numbers above, so the
    // declaration does not itself keep two ports from naming one access.
    cql_smallint access_rack{this, "access_rack"};
    cql_smallint access_board{this, "access_board"};
    cql_smallint access_nb{this, "access_nb"};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit atm_portE1_table(const char *name = "ATMPORTE1") : cql_table(name) {}
};

// Accesses carried over ATM.
struct atmacc_table : cql_table {
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint coupler{this, "coupler", unique};
    cql_smallint position{this, "position", unique};
    cql_smallint acc_type{this, "acc_type"};
    cql_smallint pcm_number{this, "pcm_number"};
    cql_smallint ts_used{this, "ts_used"};
    cql_smallint vp_value{this, "vp_value"};
    // A VCI can go up to 65535, too much for a signed smallint, hence the int here beside a
    // smallint for the VP.
    cql_int vc_value{this, "vc_value"};
    cql_smallint cdvt{this, "cdvt"};
    cql_smallint filling{this, "filling"};
    explicit atmacc_table(const char *name = "ATMACC") : cql_table(name) {}
};

// Accesses over ATM with signalled connections: address, rates and timers.
struct dfnacc_table : cql_table {
    // The key has the same three columns as ATMACC, so the rows of one access can be matched on
    // crystal, coupler and position together.
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint coupler{this, "coupler", unique};
    cql_smallint position{this, "position", unique};
    // Spelled with one d, unlike atm_address in the other tables of this header. The string is the
    // column's name, so SQL text has to use this spelling.
    cql_char atm_adress{this, "atm_adress", 40};
    // The suffixes of the scr, pcr and mbs columns do not run in parallel: scr has no sig_hybr,
    // pcr has no voice, and mbs has both. A column name cannot be put together from any prefix and
    // any suffix.
    cql_int scr_sig_atm{this, "scr_sig_atm"};
    cql_int scr_sig_faisc{this, "scr_sig_faisc"};
    cql_int scr_voice{this, "scr_voice"};
    cql_int pcr_sig_atm{this, "pcr_sig_atm"};
    cql_int pcr_sig_faisc{this, "pcr_sig_faisc"};
    cql_int pcr_sig_hybr{this, "pcr_sig_hybr"};
    cql_smallint nb_comm_vcc{this, "nb_comm_vcc"};
    cql_int mbs_sig_atm{this, "mbs_sig_atm"};
    cql_int mbs_sig_faisc{this, "mbs_sig_faisc"};
    cql_int mbs_sig_hybr{this, "mbs_sig_hybr"};
    cql_int mbs_voice{this, "mbs_voice"};
    cql_smallint transit_delay{this, "transit_delay"};
    cql_int cell_delay{this, "cell_delay"};
    cql_smallint ilmi_poll_timer{this, "ilmi_poll_timer"};
    cql_smallint max_pdu_control{this, "max_pdu_control"};
    cql_smallint max_pdu_data{this, "max_pdu_data"};
    cql_smallint connect_cmd_tim{this, "connect_cmd_tim"};
    cql_smallint request_timer{this, "request_timer"};
    cql_smallint no_answer_timer{this, "no_answer_timer"};
    cql_smallint no_info_timer{this, "no_info_timer"};
    cql_smallint idle_timer{this, "idle_timer"};
    cql_smallint information_siz{this, "information_siz"};
    cql_smallint sscop_uu{this, "sscop_uu"};
    cql_smallint role{this, "role"};
    cql_smallint re_nego_debit{this, "re_nego_debit"};
    cql_smallint nego_ilmi{this, "nego_ilmi"};
    cql_smallint etab_sig{this, "etab_sig"};
    explicit dfnacc_table(const char *name = "DFNACC") : cql_table(name) {}
};

// Traffic descriptors.
struct traff_desc_table : cql_table {
    cql_smallint traffic_desc_index{this, "traffic_desc_index"};
    cql_smallint traffic_desc_type{this, "traffic_desc_type"};
    // In ATM the CLP bit marks cells that may be dropped first. The clp0 columns concern cells
    // with the bit at 0, the clp01 columns the whole flow, so a clp01 rate covers the clp0 cells
    // as well.
    cql_int pcr_clp0{this, "pcr_clp0"};
    cql_int pcr_clp01{this, "pcr_clp01"};
    cql_int scr_clp0{this, "scr_clp0"};
    cql_int scr_clp01{this, "scr_clp01"};
    cql_int max_burst_siz_clp0{this, "max_burst_siz_clp0"};
    cql_int max_burst_siz_clp01{this, "max_burst_siz_clp01"};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit traff_desc_table(const char *name = "ATMTRAF") : cql_table(name) {}
};

// Connections between two points.
struct pt_to_pt_cnx_table : cql_table {
    cql_smallint cnx_index{this, "cnx_index"};
    cql_smallint admin_status{this, "admin_status"};
    cql_smallint cnx_type{this, "cnx_type"};
    // The two ends are described by the same set of columns, told apart by _a and _b. Code that
    // swaps the ends must also swap the atob and btoa columns further down.
    cql_smallint no_act_pt_a{this, "no_act_pt_a"};
    cql_smallint no_card_pt_a{this, "no_card_pt_a"};
    cql_smallint no_port_pt_a{this, "no_port_pt_a"};
    cql_smallint type_port_a{this, "type_port_a"};
    // VPI and VCI hold for one link and may be changed by a switch on the way, so the two ends
    // have a pair each and the pairs need not be equal.
    cql_smallint vpi_pt_a{this, "vpi_pt_a"};
    cql_smallint vci_pt_a{this, "vci_pt_a"};
    cql_smallint no_act_pt_b{this, "no_act_pt_b"};
    cql_smallint no_card_pt_b{this, "no_card_pt_b"};
    cql_smallint no_port_pt_b{this, "no_port_pt_b"};
    cql_smallint type_port_b{this, "type_port_b"};
    cql_smallint vpi_pt_b{this, "vpi_pt_b"};
    cql_smallint vci_pt_b{this, "vci_pt_b"};
    cql_smallint vpi_vci_fixed{this, "vpi_vci_fixed"};
    // The two directions have their own descriptor and class, so a connection can be uneven, say
    // descriptor 1 from a to b and descriptor 2 from b to a.
    cql_smallint t_descr_idx_atob{this, "t_descr_idx_atob"};
    cql_smallint qos_class_a_to_b{this, "qos_class_a_to_b"};
    cql_smallint t_descr_idx_btoa{this, "t_descr_idx_btoa"};
    cql_smallint qos_class_b_to_a{this, "qos_class_b_to_a"};
    cql_smallint aal_type{this, "aal_type"};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit pt_to_pt_cnx_table(const char *name = "ATMPPCX") : cql_table(name) {}
};

// Connections from one point to many: the roots.
struct multi_pt_cnx_root_table : cql_table {
    cql_smallint cnx_index{this, "cnx_index"};
    cql_smallint admin_status{this, "admin_status"};
    cql_smallint cnx_type{this, "cnx_type"};
    cql_smallint no_act{this, "no_act"};
    cql_smallint no_card{this, "no_card"};
    cql_smallint no_port{this, "no_port"};
    cql_smallint vpi{this, "vpi"};
    cql_smallint vci{this, "vci"};
    cql_smallint vpi_vci_fixed{this, "vpi_vci_fixed"};
    // One descriptor is enough here: in a point-to-multipoint connection of ATM the cells flow
    // from the root to the leaves. The leaf table therefore has no traffic columns.
    cql_smallint traffic_descr_index{this, "traffic_descr_index"};
    cql_smallint qos_class{this, "qos_class"};
    cql_smallint aal_type{this, "aal_type"};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit multi_pt_cnx_root_table(const char *name = "ATMRCNX") : cql_table(name) {}
};

// Connections from one point to many: the leaves.
struct multi_pt_cnx_leaf_table : cql_table {
    // Both columns make up the key. A connection 7 with three leaves has the rows 7/1, 7/2 and
    // 7/3, so cnx_index alone does not find a single leaf.
    cql_smallint cnx_index{this, "cnx_index", unique};
    cql_smallint leaf_index{this, "leaf_index", unique};
    cql_smallint admin_status{this, "admin_status"};
    cql_smallint no_act{this, "no_act"};
    cql_smallint no_card{this, "no_card"};
    cql_smallint no_port{this, "no_port"};
    // A leaf has its own VPI and VCI, since its link is not the root's and the values hold per
    // link.
    cql_smallint vpi{this, "vpi"};
    cql_smallint vci{this, "vci"};
    cql_smallint vpi_vci_fixed{this, "vpi_vci_fixed"};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit multi_pt_cnx_leaf_table(const char *name = "ATMLCNX") : cql_table(name) {}
};

// Addresses announced to the network (PNNI).
struct atm_pnni_adr_table : cql_table {
    cql_smallint pnni_address_id{this, "pnni_address_id"};
    cql_char address{this, "address", 40};
    // Kept apart from the address because an address announced in PNNI can be a prefix, shorter
    // than the full 20 bytes.
    cql_smallint add_length{this, "add_length"};
    cql_smallint no_act{this, "no_act"};
    cql_smallint no_card{this, "no_card"};
    cql_smallint no_port{this, "no_port"};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit atm_pnni_adr_table(const char *name = "ATMPADR") : cql_table(name) {}
};

// Addresses of other systems.
struct ATM_address_table : cql_table {
    cql_smallint atm_id{this, "atm_id"};
    cql_char atm_name{this, "atm_name", 16};
    cql_char atm_address{this, "atm_address", 40};
    explicit ATM_address_table(const char *name = "ATMADDR") : cql_table(name) {}
};

// LAN emulation: configuration servers.
struct atm_lecs_table : cql_table {
    cql_smallint lecs_id{this, "lecs_id"};
    cql_smallint admin_status{this, "admin_status"};
    cql_smallint local{this, "local"};
    cql_char network_address{this, "network_address", 40};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit atm_lecs_table(const char *name = "ATMLECS") : cql_table(name) {}
};

// LAN emulation: the emulated LANs.
struct atm_elan_table : cql_table {
    cql_smallint elan_id{this, "elan_id"};
    cql_smallint admin_status{this, "admin_status"};
    // Too short for a whole ATM address: 14 hexadecimal digits are 7 bytes, the size of the part
    // that follows the 13-byte prefix.
    cql_char elan_address{this, "elan_address", 14};
    cql_smallint lan_type{this, "lan_type"};
    cql_smallint max_frame_size{this, "max_frame_size"};
    cql_smallint access_filter{this, "access_filter"};
    cql_smallint ctrl_timout{this, "ctrl_timout"};
    cql_char elan_name{this, "elan_name", 32};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit atm_elan_table(const char *name = "ATMELAN") : cql_table(name) {}
};

// LAN emulation: which addresses may join.
struct atm_efilt_table : cql_table {
    cql_smallint elan_filter_id{this, "elan_filter_id"};
    cql_smallint admin_status{this, "admin_status"};
    // Not flagged unique, so several filters can name the same emulated LAN.
    cql_smallint elan_id{this, "elan_id"};
    cql_smallint elan_filter_type{this, "elan_filter_type"};
    cql_char atm_address{this, "atm_address", 40};
    // A smallint has 16 bits and the address 160, so this cannot hold a mask with one bit for each
    // bit of the address.
    cql_smallint address_mask{this, "address_mask"};
    cql_smallint reserved1{this, "reserved1"};
    cql_smallint reserved2{this, "reserved2"};
    cql_smallint reserved3{this, "reserved3"};
    explicit atm_efilt_table(const char *name = "ATMEFILT") : cql_table(name) {}
};
