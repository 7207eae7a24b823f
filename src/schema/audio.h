// Gains, filters, tones and recorded announcements.
#pragma once

#include "sql/cql_table.h"

// Gains between two classes of ports.
struct dynagain_table : cql_table {
    // The string is the column's name on the database side, while the member name serves the C++
    // code, so a renaming has to touch both. The two flagged columns form the key together: class
    // 1 with class 2 and class 1 with class 3 are two rows.
    cql_smallint port_class_A{this, "port_class_A", unique};
    cql_smallint port_class_B{this, "port_class_B", unique};
    // Both sides have an output and an input of their own, so exchanging the classes means
    // exchanging the gains too. A row (1, 2) with output_A 3 and output_B 5 says the same as a row
    // (2, 1) with output_A 5 and output_B 3.
    cql_smallint output_A{this, "output_A"};
    cql_smallint input_A{this, "input_A"};
    cql_smallint output_B{this, "output_B"};
    cql_smallint input_B{this, "input_B"};
    // The cql_table base is built before the columns, which is why they can be handed this in
    // their initialisers. They are then built in the order in which they are declared, so moving a
    // line changes the order in which they reach the table. The keyword explicit keeps a plain
    // string from turning into a table by itself.
    explicit dynagain_table(const char *name = "DYNAGAIN") : cql_table(name) {}
};

// Durations by which the caller's identity is recognised on an analog line.
struct cliptim_table : cql_table {
    // Despite its name this column is declared without the unique flag, so the declaration marks
    // no key for the table.
    cql_smallint Unique_id{this, "Unique_id"};
    // The durations are grouped by prefix (rba, fr, dta, r, os), and within a group a min column
    // and its max column bound one duration. Both ends have to be changed together, or the range
    // may become empty.
    cql_smallint rba_min_dur_sig{this, "rba_min_dur_sig"};
    cql_smallint rba_max_dur_sig{this, "rba_max_dur_sig"};
    cql_smallint rba_min_dur_sig_clip{this, "rba_min_dur_sig_clip"};
    cql_smallint rba_max_dur_sig_clip{this, "rba_max_dur_sig_clip"};
    cql_smallint rba_min_dur_clip_sig{this, "rba_min_dur_clip_sig"};
    cql_smallint rba_max_dur_clip_sig{this, "rba_max_dur_clip_sig"};
    cql_smallint fr_min_dur_sig{this, "fr_min_dur_sig"};
    cql_smallint fr_max_dur_sig{this, "fr_max_dur_sig"};
    cql_smallint fr_min_dur_sig_clip{this, "fr_min_dur_sig_clip"};
    cql_smallint fr_max_dur_sig_clip{this, "fr_max_dur_sig_clip"};
    cql_smallint fr_min_dur_clip_sig{this, "fr_min_dur_clip_sig"};
    cql_smallint fr_max_dur_clip_sig{this, "fr_max_dur_clip_sig"};
    cql_smallint dta_min_dur_tone{this, "dta_min_dur_tone"};
    cql_smallint dta_max_dur_tone{this, "dta_max_dur_tone"};
    cql_smallint dta_min_dur_tone_cl{this, "dta_min_dur_tone_cl"};
    cql_smallint dta_max_dur_tone_cl{this, "dta_max_dur_tone_cl"};
    cql_smallint dta_min_dur_clip_sig{this, "dta_min_dur_clip_sig"};
    cql_smallint dta_max_dur_clip_sig{this, "dta_max_dur_clip_sig"};
    // Not all durations in this group are bounded on both sides: r_min_dur_reversal,
    // r_min_dur_rev_tone and r_min_dur_tone_sig have no max column. Code that walks the columns in
    // min and max pairs therefore cannot treat this group like the others.
    cql_smallint r_min_dur_reversal{this, "r_min_dur_reversal"};
    cql_smallint r_min_dur_rev_tone{this, "r_min_dur_rev_tone"};
    cql_smallint r_min_dur_tone{this, "r_min_dur_tone"};
    cql_smallint r_max_dur_tone{this, "r_max_dur_tone"};
    cql_smallint r_min_dur_tone_sig{this, "r_min_dur_tone_sig"};
    cql_smallint r_min_dur_rev_sig{this, "r_min_dur_rev_sig"};
    cql_smallint r_max_dur_rev_sig{this, "r_max_dur_rev_sig"};
    cql_smallint r_min_dur_clip_sig{this, "r_min_dur_clip_sig"};
    cql_smallint r_max_dur_clip_sig{this, "r_max_dur_clip_sig"};
    // From here the columns come in strict min and max pairs again, three of them.
    cql_smallint os_min_dur_open{this, "os_min_dur_open"};
    cql_smallint os_max_dur_open{this, "os_max_dur_open"};
    cql_smallint os_min_dur_open_cl{this, "os_min_dur_open_cl"};
    cql_smallint os_max_dur_open_cl{this, "os_max_dur_open_cl"};
    cql_smallint os_min_dur_clip_sig{this, "os_min_dur_clip_sig"};
    cql_smallint os_max_dur_clip_sig{this, "os_max_dur_clip_sig"};
    explicit cliptim_table(const char *name = "CLIPTIM") : cql_table(name) {}
};

// Tone and silence detection of the signal processors, by type of board.
struct dsppar_table : cql_table {
    // Settings depend on the type of board and on detect_type, so one type of board can have
    // several rows. Neither column is flagged unique, so a search by these two may have to reckon
    // with more than one match.
    cql_smallint coupler_type{this, "coupler_type"};
    cql_smallint detect_type{this, "detect_type"};
    cql_smallint gain{this, "gain"};
    // The two levels bound a range, so min_level must not exceed max_level if any level is to fit
    // in it.
    cql_smallint min_level{this, "min_level"};
    cql_smallint max_level{this, "max_level"};
    cql_smallint neg_pre_acc{this, "neg_pre_acc"};
    cql_smallint pos_pre_acc{this, "pos_pre_acc"};
    cql_smallint min_presence{this, "min_presence"};
    cql_smallint min_silence{this, "min_silence"};
    // These five are told apart by number alone, counted from 1. What is stored in them has to
    // keep its place, since no column name would show that two were exchanged.
    cql_smallint add_parameter_1{this, "add_parameter_1"};
    cql_smallint add_parameter_2{this, "add_parameter_2"};
    cql_smallint add_parameter_3{this, "add_parameter_3"};
    cql_smallint add_parameter_4{this, "add_parameter_4"};
    cql_smallint add_parameter_5{this, "add_parameter_5"};
    explicit dsppar_table(const char *name = "DSPPAR") : cql_table(name) {}
};

// Line circuit: gains in each state of the line.
struct q_rxa_table : cql_table {
    // The state is an ordinary column of the row, so another line state is another row and needs
    // no change to this struct.
    cql_smallint state{this, "state"};
    // The gr and gx gains exist twice, as _1 and _2, while aisn has a single value for the state.
    cql_smallint gr_1{this, "gr_1"};
    cql_smallint gr_2{this, "gr_2"};
    cql_smallint gx_1{this, "gx_1"};
    cql_smallint gx_2{this, "gx_2"};
    cql_smallint aisn{this, "aisn"};
    explicit q_rxa_table(const char *name = "Q_RXA") : cql_table(name) {}
};

// Line circuit: impedance filter (Z).
struct q_zf_table : cql_table {
    // A filter is stored as one row for each coefficient, and idx gives its place. Type 4 with idx
    // 0, 1 and 2 is three rows of one filter. The place comes from idx and not from the order in
    // which rows are read, so a reader must sort or store by it.
    cql_smallint typ_cpl{this, "typ_cpl", unique};
    cql_smallint idx{this, "idx", unique};
    cql_smallint val{this, "val"};
    explicit q_zf_table(const char *name = "Q_ZF") : cql_table(name) {}
};

// Line circuit: receive filter (R).
struct q_rf_table : cql_table {
    // The columns match those of q_zf_table exactly, and the default name in the constructor is
    // what leads to a different table. Handing the wrong name to one of these structs would still
    // compile.
    cql_smallint typ_cpl{this, "typ_cpl", unique};
    cql_smallint idx{this, "idx", unique};
    cql_smallint val{this, "val"};
    explicit q_rf_table(const char *name = "Q_RF") : cql_table(name) {}
};

// Line circuit: transmit filter (X).
struct q_xf_table : cql_table {
    // The numbering by idx starts afresh in this table, so the same typ_cpl and idx may also be
    // present for the receive filter without a clash.
    cql_smallint typ_cpl{this, "typ_cpl", unique};
    cql_smallint idx{this, "idx", unique};
    cql_smallint val{this, "val"};
    explicit q_xf_table(const char *name = "Q_XF") : cql_table(name) {}
};

// Line circuit: balance filter, finite response (B).
struct q_bfir_table : cql_table {
    // The balance filter is split over two tables. This one holds the finite part, and a change to
    // the balance of a board type may need rows in Q_BIIR as well.
    cql_smallint typ_cpl{this, "typ_cpl", unique};
    cql_smallint idx{this, "idx", unique};
    cql_smallint val{this, "val"};
    explicit q_bfir_table(const char *name = "Q_BFIR") : cql_table(name) {}
};

// Line circuit: balance filter, infinite response (B).
struct q_biir_table : cql_table {
    // With idx as part of the key, the number of coefficients is a matter of how many rows a type
    // has, and it may differ from that of Q_BFIR.
    cql_smallint typ_cpl{this, "typ_cpl", unique};
    cql_smallint idx{this, "idx", unique};
    cql_smallint val{this, "val"};
    explicit q_biir_table(const char *name = "Q_BIIR") : cql_table(name) {}
};

// Tones: the chain of elements that each is played from.
struct tona_table : cql_table {
    // An element belongs to a tone through n_tona, so a tone with three elements takes three rows.
    // No column is flagged unique, and the declaration does not rule out a repeated element.
    cql_smallint n_tona{this, "n_tona"};
    cql_smallint n_it{this, "n_it"};
    cql_smallint teta{this, "teta"};
    // The chain is kept in the data itself, so deleting or renumbering an element also concerns
    // the rows that lead to it.
    cql_smallint n_suiv{this, "n_suiv"};
    explicit tona_table(const char *name = "TONA") : cql_table(name) {}
};

// Further elements of the tones' chains.
struct tonelnk_table : cql_table {
    // These four columns repeat those of tona_table in the same order and with the same types. A
    // change to the shape of an element has to be made in both structs, or the two parts of a
    // chain no longer match.
    cql_smallint n_tona{this, "n_tona"};
    cql_smallint n_it{this, "n_it"};
    cql_smallint teta{this, "teta"};
    cql_smallint n_suiv{this, "n_suiv"};
    explicit tonelnk_table(const char *name = "TONELNK") : cql_table(name) {}
};

// Voice guides: where each is played from, and of which messages it is composed.
struct v_guide_table : cql_table {
    // The number alone is the key, so a guide has one row here. What varies by language is kept in
    // lang_guide_table, which uses the same column name.
    cql_smallint number{this, "number", unique};
    cql_smallint type{this, "type"};
    cql_smallint start_at_beg{this, "start_at_beg"};
    cql_smallint backup_tone{this, "backup_tone"};
    // Three values together give the place from which the guide is played; none of them is enough
    // by itself.
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint term{this, "term"};
    // The messages have eight fixed places counted from 1, so a guide of more than eight cannot be
    // described by this row.
    cql_smallint flash_msg1{this, "flash_msg1"};
    cql_smallint flash_msg2{this, "flash_msg2"};
    cql_smallint flash_msg3{this, "flash_msg3"};
    cql_smallint flash_msg4{this, "flash_msg4"};
    cql_smallint flash_msg5{this, "flash_msg5"};
    cql_smallint flash_msg6{this, "flash_msg6"};
    cql_smallint flash_msg7{this, "flash_msg7"};
    cql_smallint flash_msg8{this, "flash_msg8"};
    cql_smallint dyn_guide{this, "dyn_guide"};
    cql_smallint nb_loop{this, "nb_loop"};
    // These eight are counted from 0, unlike the flash_msg columns above. A loop over both needs
    // two different offsets: the first ones are flash_msg1 and vg_class0.
    cql_smallint vg_class0{this, "vg_class0"};
    cql_smallint vg_class1{this, "vg_class1"};
    cql_smallint vg_class2{this, "vg_class2"};
    cql_smallint vg_class3{this, "vg_class3"};
    cql_smallint vg_class4{this, "vg_class4"};
    cql_smallint vg_class5{this, "vg_class5"};
    cql_smallint vg_class6{this, "vg_class6"};
    cql_smallint vg_class7{this, "vg_class7"};
    explicit v_guide_table(const char *name = "V_GUIDE") : cql_table(name) {}
};

// The message of a voice guide in each language.
struct lang_guide_table : cql_table {
    // Guide 12 in languages 1 and 2 is two rows, with a mess_nb for each. Adding a language means
    // adding rows, not columns.
    cql_smallint number{this, "number", unique};
    cql_smallint lang_nb{this, "lang_nb", unique};
    cql_smallint mess_nb{this, "mess_nb"};
    explicit lang_guide_table(const char *name = "LANGGUIDE") : cql_table(name) {}
};

// Announcement of the place in the queue, by language.
struct vg_mess_pos_table : cql_table {
    // Both columns are flagged, so one lg_nb can have a row for each of several values of lang.
    cql_smallint lg_nb{this, "lg_nb", unique};
    cql_smallint lang{this, "lang", unique};
    cql_smallint order{this, "order"};
    cql_smallint def_lang{this, "def_lang"};
    cql_smallint max_pos{this, "max_pos"};
    explicit vg_mess_pos_table(const char *name = "VGMESPOS") : cql_table(name) {}
};

// Announcement of digits, by language.
struct vg_digit_table : cql_table {
    // Here lg_nb is the whole key and lang is plain data, unlike in vg_mess_pos_table. The same
    // lg_nb cannot stand for two values of lang.
    cql_smallint lg_nb{this, "lg_nb", unique};
    cql_smallint lang{this, "lang"};
    explicit vg_digit_table(const char *name = "VG_DIGIT") : cql_table(name) {}
};

// Announcement of the waiting time: the voice guide for each range.
struct rsi_wtd_time_table : cql_table {
    // One announcement is spread over several rows, one for each level: guide_id 1 with levels 1,
    // 2 and 3 makes three ranges, each with its own vg.
    cql_smallint guide_id{this, "guide_id", unique};
    // The columns level and lowerAP are cql_int while the guide numbers are cql_smallint, so
    // variables that receive them need the wider type.
    cql_int level{this, "level", unique};
    cql_int lowerAP{this, "lowerAP"};
    cql_smallint vg{this, "vg"};
    // The database name differs from the struct's name, so a search for this table in SQL text has
    // to look for WTD_GUIDE.
    explicit rsi_wtd_time_table(const char *name = "WTD_GUIDE") : cql_table(name) {}
};

// Voice-guide files in flash memory, by language.
struct flashzvglng_table : cql_table {
    // The key is the index and not the language, so two entries may carry the same zvg_language.
    cql_smallint zvg_index{this, "zvg_index", unique};
    cql_smallint zvg_language{this, "zvg_language"};
    // The file is given by name as text with a declared length of 15, which limits how long a file
    // name may be.
    cql_char zvg_fl_vg_file{this, "zvg_fl_vg_file", 15};
    explicit flashzvglng_table(const char *name = "FLSHVGLNG") : cql_table(name) {}
};

// Voice guides of a media gateway's boards.
struct mgvgidlg_table : cql_table {
    // A board is given by crystal and coupler, and instance lets the same board have several rows,
    // each with its own vg_index.
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint coupler{this, "coupler", unique};
    cql_smallint instance{this, "instance", unique};
    cql_smallint vg_index{this, "vg_index"};
    explicit mgvgidlg_table(const char *name = "MGVGIDLG") : cql_table(name) {}
};

// Boards on which a voice sub-message is stored.
struct smloc_table : cql_table {
    // All three columns belong to the key and there is no other data, so the presence of a row is
    // the information. A sub-message stored on two boards has two rows, and taking it off one
    // board means deleting a row rather than clearing a value.
    cql_smallint submsg_id{this, "submsg_id", unique};
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint coupler{this, "coupler", unique};
    explicit smloc_table(const char *name = "SMLOC") : cql_table(name) {}
};
