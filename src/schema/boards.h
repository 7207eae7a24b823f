// Racks, boards and what they are loaded with.
#pragma once

#include "sql/cql_table.h"

// Racks.
struct class_rack_table : cql_table {
    // The rack number alone is the key. The columns starting with mg_ sit in the same row as the
    // general ones, so they exist for racks of any type.
    cql_smallint rack_id{this, "rack_id", unique};
    cql_smallint rack_type{this, "rack_type"};
    cql_smallint rack_role{this, "rack_role"};
    cql_smallint stand_by{this, "stand_by"};
    cql_smallint sig_mode{this, "sig_mode"};
    cql_smallint sig_n64_size{this, "sig_n64_size"};
    cql_smallint teleserv_incid{this, "teleserv_incid"};
    cql_smallint pari_number{this, "pari_number"};
    cql_smallint remote_location{this, "remote_location"};
    cql_smallint mg_rack_role{this, "mg_rack_role"};
    cql_smallint mg_main_rack{this, "mg_main_rack"};
    cql_smallint mg_law{this, "mg_law"};
    cql_smallint mg_reference{this, "mg_reference"};
    cql_char name{this, "name", 20};
    // The constructor's parameter hides the column that is also called name, so cql_table receives
    // the table's name and not the column, which is not yet built at that point.
    explicit class_rack_table(const char *name = "RACK") : cql_table(name) {}
};

// Boards.
struct hardconf_table : cql_table {
    // A board is identified by crystal and cpl_nb together, since the same cpl_nb can occur in
    // several crystals: (1, 4) and (2, 4) are different boards.
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint cpl_nb{this, "cpl_nb", unique};
    cql_smallint cpl_type{this, "cpl_type"};
    cql_smallint sync_prio{this, "sync_prio"};
    // Because the key has two parts, an associated board needs both of these values. Changing one
    // without the other points to a different board.
    cql_smallint asso_cryst{this, "asso_cryst"};
    cql_smallint asso_cpl{this, "asso_cpl"};
    cql_smallint us_type{this, "us_type"};
    cql_char ctl_id{this, "ctl_id", 15};
    // The names from bool_one to short_four tell a type of value and a place, but no meaning.
    // Their use has to be looked up where they are read before a value is changed.
    cql_smallint bool_one{this, "bool_one"};
    cql_smallint short_one{this, "short_one"};
    cql_smallint short_two{this, "short_two"};
    cql_smallint short_three{this, "short_three"};
    cql_smallint short_four{this, "short_four"};
    // Four languages have fixed places, each a text of declared length 3 and not a number such as
    // lang_nb in lang_guide_table.
    cql_char vg_lang_one{this, "vg_lang_one", 3};
    cql_char vg_lang_two{this, "vg_lang_two", 3};
    cql_char vg_lang_three{this, "vg_lang_three", 3};
    cql_char vg_lang_four{this, "vg_lang_four", 3};
    cql_smallint radio_cpl_nb{this, "radio_cpl_nb"};
    cql_smallint send_dyn_msg{this, "send_dyn_msg"};
    cql_smallint par_by_def{this, "par_by_def"};
    // The list is packed into a single text column of declared length 32, so changing one entry
    // means rewriting the whole value.
    cql_char list_of_used_ts{this, "list_of_used_ts", 32};
    cql_smallint clock_mode{this, "clock_mode"};
    cql_smallint board_with_dtm{this, "board_with_dtm"};
    cql_smallint teleserv_incid{this, "teleserv_incid"};
    cql_smallint t200{this, "t200"};
    cql_smallint t201{this, "t201"};
    cql_smallint t203{this, "t203"};
    cql_smallint n200{this, "n200"};
    cql_smallint n201{this, "n201"};
    cql_smallint ks_s0t0{this, "ks_s0t0"};
    cql_smallint kp_s0t0{this, "kp_s0t0"};
    cql_smallint ks_t2{this, "ks_t2"};
    cql_smallint kp_t2{this, "kp_t2"};
    cql_smallint tbl_sigSS7{this, "tbl_sigSS7"};
    cql_smallint tbl_itsig{this, "tbl_itsig"};
    cql_smallint tbl_pramute{this, "tbl_pramute"};
    cql_smallint use_data_comp{this, "use_data_comp"};
    cql_smallint mutual_aid{this, "mutual_aid"};
    cql_smallint tones_on_board{this, "tones_on_board"};
    cql_smallint compress_nb{this, "compress_nb"};
    cql_smallint ethernet_used{this, "ethernet_used"};
    cql_smallint clip_signal{this, "clip_signal"};
    cql_smallint ivr_proto{this, "ivr_proto"};
    cql_smallint vmu{this, "vmu"};
    cql_smallint nb_ubac{this, "nb_ubac"};
    cql_smallint IP_version{this, "IP_version"};
    cql_smallint tbl_sigT2onPRA7{this, "tbl_sigT2onPRA7"};
    cql_smallint volume_sys{this, "volume_sys"};
    cql_smallint loc_volume{this, "loc_volume"};
    cql_smallint netw_record{this, "netw_record"};
    cql_smallint afu_daughter{this, "afu_daughter"};
    cql_smallint T1_mode{this, "T1_mode"};
    cql_smallint cpu_appli{this, "cpu_appli"};
    cql_smallint eMG_rescue{this, "eMG_rescue"};
    cql_smallint eDXO{this, "eDXO"};
    cql_smallint board_appli{this, "board_appli"};
    cql_smallint conf_n_nb{this, "conf_n_nb"};
    cql_smallint conf_n_type{this, "conf_n_type"};
    cql_smallint mg_zone_paging{this, "mg_zone_paging"};
    // The serial number is text, which keeps leading zeros that a numeric column would lose.
    cql_char serial_nb{this, "serial_nb", 14};
    explicit hardconf_table(const char *name = "HARDCONF") : cql_table(name) {}
};

// Boards in racks of the older families.
struct usconfig_table : cql_table {
    // The key is rack and position, whereas hardconf_table uses crystal and cpl_nb, so the two
    // cannot be matched by column name.
    cql_smallint rack{this, "rack", unique};
    cql_smallint position{this, "position", unique};
    cql_smallint neq_deb{this, "neq_deb"};
    cql_smallint nb_cct{this, "nb_cct"};
    cql_smallint board_type{this, "board_type"};
    // These four drop the last letter of board_type, so a text search for that name does not find
    // them.
    cql_smallint board_typ1{this, "board_typ1"};
    cql_smallint board_typ2{this, "board_typ2"};
    cql_smallint board_typ3{this, "board_typ3"};
    cql_smallint board_typ4{this, "board_typ4"};
    cql_char ctl_id{this, "ctl_id", 15};
    cql_smallint bool_one{this, "bool_one"};
    explicit usconfig_table(const char *name = "USCONFIG") : cql_table(name) {}
};

// Parameters downloaded to a board, by type of board.
struct cpl_def_table : cql_table {
    // The layout is one parameter to a row, with idx telling which one. A new parameter needs rows
    // for the types concerned and leaves the struct unchanged.
    cql_smallint typ_cpl{this, "typ_cpl", unique};
    cql_smallint idx{this, "idx", unique};
    cql_smallint val{this, "val"};
    explicit cpl_def_table(const char *name = "CPLDEF") : cql_table(name) {}
};

// Parameters downloaded to a board, where one differs from its type.
struct cpl_dyn_table : cql_table {
    // A row here concerns one parameter of one board. If CPLDEF gives a type the value 10 at idx 3
    // and this table gives 12 for rack 1, board 4, idx 3, that board differs with 12 while others
    // of its type stay at 10. There is no type column, so the type has to come from the board's
    // own record.
    cql_smallint rack{this, "rack"};
    cql_smallint board{this, "board"};
    cql_smallint idx{this, "idx"};
    cql_smallint val{this, "val"};
    explicit cpl_dyn_table(const char *name = "CPLDYN") : cql_table(name) {}
};

// Which programs the signal processors of an HVK board run.
struct hvk_prg_table : cql_table {
    // One row describes the whole board, so config stands for all of its processors at once and
    // not for a single one.
    cql_smallint rack{this, "rack", unique};
    cql_smallint board{this, "board", unique};
    cql_smallint config{this, "config"};
    explicit hvk_prg_table(const char *name = "HVKPRG") : cql_table(name) {}
};

// Conference circuits: how the signal processors of a board are cut into them.
struct mod_conf_table : cql_table {
    // Unlike in hvk_prg_table the dsp is part of the row, so a board with four processors can have
    // four rows with different settings.
    cql_smallint rack{this, "rack"};
    cql_smallint board{this, "board"};
    cql_smallint dsp{this, "dsp"};
    cql_smallint dsp_modular{this, "dsp_modular"};
    cql_smallint dsp_mapping{this, "dsp_mapping"};
    explicit mod_conf_table(const char *name = "MODCONF") : cql_table(name) {}
};

// Boards that face a TAJU gateway.
struct taju_cpl_table : cql_table {
    // The key is the place of the board, so a board has at most one CorrCplTAJU.
    cql_smallint taju_rack{this, "taju_rack", unique};
    cql_smallint taju_board{this, "taju_board", unique};
    cql_smallint CorrCplTAJU{this, "CorrCplTAJU"};
    explicit taju_cpl_table(const char *name = "TAJU_CPL") : cql_table(name) {}
};

// Analog lines that connect a TAJU gateway.
struct taju_chn_table : cql_table {
    // The place of the line takes three values: rack, board and terminal. They have to be read and
    // changed together.
    cql_smallint chn_nb{this, "chn_nb"};
    cql_smallint chn_rack{this, "chn_rack"};
    cql_smallint chn_board{this, "chn_board"};
    cql_smallint chn_term{this, "chn_term"};
    explicit taju_chn_table(const char *name = "TAJU_CHN") : cql_table(name) {}
};

// TAJU gateways: address and keep-alive.
struct tajugw_table : cql_table {
    cql_smallint tajugw_index{this, "tajugw_index", unique};
    // The address is text with a declared length of 47, so two spellings of one address compare as
    // different.
    cql_char taju_gw_ipaddress{this, "taju_gw_ipaddress", 47};
    // Both keep-alive values are held for each gateway, so changing them for one leaves the others
    // as they are.
    cql_smallint keepalive_period{this, "keepalive_period"};
    cql_smallint keepalive_timeout{this, "keepalive_timeout"};
    explicit tajugw_table(const char *name = "TAJUGW") : cql_table(name) {}
};
