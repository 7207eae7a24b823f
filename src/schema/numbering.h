// What dialled digits mean, and how numbers are shown to others.
#pragma once

#include "sql/cql_table.h"

// Numbering plan: what each prefix and number designates.
struct translator_table : cql_table {
    cql_char number{this, "number", 8};
    cql_smallint domain{this, "domain"};
    cql_smallint apl{this, "apl"};
    cql_smallint type{this, "type"};
    cql_smallint subtype{this, "subtype"};
    cql_smallint info{this, "info"};
    cql_smallint ext1{this, "ext1"};
    cql_smallint ext2{this, "ext2"};
    cql_smallint ext3{this, "ext3"};
    cql_smallint ext4{this, "ext4"};
    cql_smallint ext5{this, "ext5"};
    cql_char ext6{this, "ext6", 10};
    cql_smallint ext7{this, "ext7"};
    cql_smallint ext8{this, "ext8"};
    cql_smallint ext9{this, "ext9"};
    cql_smallint ext10{this, "ext10"};
    cql_smallint ext11{this, "ext11"};
    explicit translator_table(const char *name = "TABTRAD") : cql_table(name) {}
};

// Suffixes: the codes dialled during a call.
struct tabsuff_table : cql_table {
    cql_char number{this, "number", 8};
    cql_smallint apl{this, "apl"};
    cql_smallint type{this, "type"};
    cql_smallint subtype{this, "subtype"};
    cql_smallint info{this, "info"};
    cql_smallint extension{this, "extension"};
    cql_smallint uncompress{this, "uncompress"};
    cql_smallint exception{this, "exception"};
    cql_smallint visibility_category{this, "visibility_category"};
    explicit tabsuff_table(const char *name = "TABSUFF") : cql_table(name) {}
};

// Discriminators: the call's area, length and route for the first digits of an outside number.
struct discr_table : cql_table {
    cql_smallint id{this, "id", unique};
    cql_char number{this, "number", 60, unique};
    cql_smallint area{this, "area"};
    cql_smallint dgtnbr{this, "dgtnbr"};
    cql_smallint route{this, "route"};
    cql_smallint scheduler{this, "scheduler"};
    explicit discr_table(const char *name = "DISCR") : cql_table(name) {}
};

// Names of the discriminators.
struct discrname_table : cql_table {
    cql_smallint id{this, "id"};
    cql_char name{this, "name", 40};
    explicit discrname_table(const char *name = "DISCRNAME") : cql_table(name) {}
};

// Abbreviated numbers.
struct typnbab_table : cql_table {
    cql_smallint numab_id{this, "numab_id"};
    cql_char numero{this, "numero", 30};
    cql_smallint discrim{this, "discrim"};
    cql_smallint deborde{this, "deborde"};
    cql_smallint autd_att{this, "autd_att"};
    cql_smallint pub_nb_plan{this, "pub_nb_plan"};
    cql_smallint area_comp{this, "area_comp"};
    cql_char disp_name{this, "disp_name", 20};
    cql_char mcdu_disa{this, "mcdu_disa", 8};
    explicit typnbab_table(const char *name = "TYPNBAB") : cql_table(name) {}
};

// IP addresses of abbreviated numbers.
struct nbabip_table : cql_table {
    cql_smallint numab_id{this, "numab_id", unique};
    cql_char IP_addr_4byt{this, "IP_addr_4byt", 16};
    cql_char IP_addr_16byt{this, "IP_addr_16byt", 64};
    explicit nbabip_table(const char *name = "NBABIP") : cql_table(name) {}
};

// Zones of abbreviated numbers: where each begins and how many it has.
struct tbzonoab_table : cql_table {
    cql_smallint zone{this, "zone"};
    cql_smallint index_deb{this, "index_deb"};
    cql_smallint nbr_noab{this, "nbr_noab"};
    cql_smallint nbch_anum{this, "nbch_anum"};
    cql_smallint scope{this, "scope"};
    explicit tbzonoab_table(const char *name = "TBZONOAB") : cql_table(name) {}
};

// Numbers and services gathered under one RISO.
struct tabriso_table : cql_table {
    cql_smallint riso_id{this, "riso_id"};
    cql_smallint enr_id{this, "enr_id"};
    cql_smallint typ_riso{this, "typ_riso"};
    cql_smallint info_riso{this, "info_riso"};
    cql_char mcdu_riso{this, "mcdu_riso", 8};
    explicit tabriso_table(const char *name = "TABRISO") : cql_table(name) {}
};

// Tables of direct-dialling ranges that the numbering plan descriptors choose from.
struct didname_table : cql_table {
    cql_smallint id{this, "id"};
    cql_char name{this, "name", 20};
    cql_smallint DidMode{this, "DidMode"};
    explicit didname_table(const char *name = "DIDNAME") : cql_table(name) {}
};

// Direct dialling: ranges of public numbers and the internal numbers that they reach, for the tables of
// DIDNAME (DIDTRAD), for nodes (DIDNODE) and for networks (DIDNET).
struct did_table : cql_table {
    cql_smallint id{this, "id"};
    cql_int size{this, "size"};
    cql_char ext_deb{this, "ext_deb", 30};
    cql_char int_deb{this, "int_deb", 8};
    cql_smallint unique_number{this, "unique_number"};
    cql_smallint thin_sector{this, "thin_sector"};
    explicit did_table(const char *name) : cql_table(name) {}
};

// Direct dialling into a node: prefix, operator and mode.
struct ntnoprfx_table : cql_table {
    cql_smallint net_nod{this, "net_nod"};
    cql_char prfx_add{this, "prfx_add", 30};
    cql_char ope_num{this, "ope_num", 30};
    cql_smallint DidMode{this, "DidMode"};
    explicit ntnoprfx_table(const char *name = "NNPRFX") : cql_table(name) {}
};

// Direct dialling into a network: prefix, operator and mode.
struct netprfx_table : cql_table {
    cql_smallint net_nod{this, "net_nod"};
    cql_char prfx_add{this, "prfx_add", 30};
    cql_char ope_num{this, "ope_num", 30};
    cql_smallint DidMode{this, "DidMode"};
    explicit netprfx_table(const char *name = "NETPRFX") : cql_table(name) {}
};

// Numbering plan descriptors: how calling and called numbers are presented on a route.
struct npd_table : cql_table {
    cql_smallint id{this, "id"};
    cql_char name{this, "name", 20};
    cql_smallint incoming_did{this, "incoming_did"};
    cql_smallint outgoing_did{this, "outgoing_did"};
    cql_smallint called_npi{this, "called_npi"};
    cql_smallint calling_npi{this, "calling_npi"};
    cql_smallint use_private_info{this, "use_private_info"};
    cql_smallint used_inst{this, "used_inst"};
    cql_smallint used_default{this, "used_default"};
    cql_char install_number{this, "install_number", 30};
    cql_char default_number{this, "default_number", 30};
    explicit npd_table(const char *name = "NPD") : cql_table(name) {}
};

// Private numbers of subscribers.
struct subspn_table : cql_table {
    cql_char number{this, "number", 8};
    cql_smallint pnid{this, "pnid"};
    cql_smallint curid{this, "curid"};
    cql_smallint npi{this, "npi"};
    cql_char pn{this, "pn", 30};
    explicit subspn_table(const char *name = "SUBSPN") : cql_table(name) {}
};

// Named ranges of free numbers.
struct freelist_table : cql_table {
    cql_char name{this, "name", 20};
    cql_char begin_range{this, "begin_range", 8};
    cql_char end_range{this, "end_range", 9};
    cql_smallint priority{this, "priority"};
    cql_smallint digit_range{this, "digit_range"};
    cql_smallint resp_size{this, "resp_size"};
    explicit freelist_table(const char *name = "FREERGL") : cql_table(name) {}
};

// Call back: how the number of an outside caller becomes one that can be dialled.
struct callback_translation_table : cql_table {
    cql_char start{this, "start", 8};
    cql_smallint num_to_del{this, "num_to_del"};
    cql_char num_to_add{this, "num_to_add", 30};
    cql_smallint cb_index{this, "cb_index"};
    explicit callback_translation_table(const char *name = "CBTRANS") : cql_table(name) {}
};

// Countries that the call-back rules are for.
struct callback_translation_country : cql_table {
    cql_smallint cb_index{this, "cb_index"};
    cql_smallint countryCode{this, "countryCode"};
    cql_char countryName{this, "countryName", 20};
    explicit callback_translation_country(const char *name = "CBTRCNT") : cql_table(name) {}
};

// From the numbering byte of a signalling message to the internal kind of number.
struct b3map_table : cql_table {
    cql_smallint b3_val{this, "b3_val"};
    cql_char name{this, "name", 30};
    cql_smallint internal{this, "internal"};
    explicit b3map_table(const char *name = "B3MAP") : cql_table(name) {}
};

// From the internal kind of number to the numbering byte of a signalling message.
struct b3mapi_table : cql_table {
    cql_smallint internal{this, "internal"};
    cql_char name{this, "name", 30};
    cql_smallint b3_val{this, "b3_val"};
    explicit b3mapi_table(const char *name = "B3MAPI") : cql_table(name) {}
};

// From the internal kind of number to the public one.
struct b3pub_table : cql_table {
    cql_smallint b3_intern{this, "b3_intern"};
    cql_smallint b3_public{this, "b3_public"};
    cql_char name{this, "name", 30};
    explicit b3pub_table(const char *name = "B3PUB") : cql_table(name) {}
};
