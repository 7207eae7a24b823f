// Voice-mail servers and the embedded voice mail.
#pragma once

#include "sql/cql_table.h"

// Voice-mail servers.
struct tabmevo_table : cql_table {
    // The base cql_table is built before any member, so this may be handed to a column here.
    // Members are then built in the order of their declaration, so moving a line changes the order
    // in which the columns announce themselves to the table.
    cql_smallint vm_id{this, "vm_id", unique};
    cql_char vm_Directory_Number{this, "vm_Directory_Number", 8};
    cql_smallint vm_Type{this, "vm_Type"};
    cql_smallint vm_Number{this, "vm_Number"};
    cql_char vm_Name{this, "vm_Name", 16};
    cql_smallint vm_catcnx{this, "vm_catcnx"};
    cql_smallint def_vm_box_type{this, "def_vm_box_type"};
    cql_smallint def_vm_COS{this, "def_vm_COS"};
    // With its two underscores this is a text column of its own, beside the smallint vm_Number.
    // Dropping one underscore in a caller still compiles where a number will do, but reaches the
    // other column.
    cql_char vm__Number{this, "vm__Number", 8};
    cql_smallint vm_cataccess{this, "vm_cataccess"};
    cql_smallint vm_entity{this, "vm_entity"};
    cql_smallint vm_centfrai{this, "vm_centfrai"};
    cql_smallint vm_cattax{this, "vm_cattax"};
    // An IPv6 address written out takes at most 45 characters, so a length of 47 holds either
    // family of address.
    cql_char vm_ipaddress{this, "vm_ipaddress", 47};
    cql_smallint vm_ext_gw{this, "vm_ext_gw"};
    cql_smallint EZW_Type{this, "EZW_Type"};
    cql_char Depost_Numan{this, "Depost_Numan", 30};
    // The string, not the member, is the name given to the table. Renaming the member alone leaves
    // the column as it is; changing the string asks for another column.
    cql_char Retrive_Numan{this, "Retrive_Numan", 30};
    cql_smallint Subs_On_Reg{this, "Subs_On_Reg"};
    cql_smallint ContactWithIpAd{this, "ContactWithIpAd"};
    // A caller may pass another table name and get the same columns under it. Being explicit, the
    // constructor keeps a bare string from turning into a table by itself.
    explicit tabmevo_table(const char *name = "TABMEVO") : cql_table(name) {}
};

// Templates of voice-mail boxes.
struct vmtmpld_table : cql_table {
    cql_smallint id{this, "id", unique};
    cql_char vm_box{this, "vm_box", 8};
    cql_char vm_mcdu{this, "vm_mcdu", 8};
    // Marked secret besides its length, as is passwd in emb_sys_table; the neighbouring numbers of
    // the same length are not. Keep the mark when the column is changed or copied to another
    // table.
    cql_char vmb_passwd{this, "vmb_passwd", 8, secret};
    cql_smallint tmpl_ref_subnetwork{this, "tmpl_ref_subnetwork"};
    cql_smallint tmpl_ref_node{this, "tmpl_ref_node"};
    explicit vmtmpld_table(const char *name = "VMTMPLD") : cql_table(name) {}
};

// Options of a template of voice-mail boxes.
struct vmtmplo_table : cql_table {
    cql_smallint id{this, "id", unique};
    // Marked unique together with id, since a template may have several options: rows (3, 0) and
    // (3, 1) are two options of template 3.
    cql_smallint opt_idx{this, "opt_idx", unique};
    cql_smallint opt_typ{this, "opt_typ"};
    cql_char opt_num{this, "opt_num", 30};
    explicit vmtmplo_table(const char *name = "VMTMPLO") : cql_table(name) {}
};

// Ports to an outside voice-mail system.
struct octel_table : cql_table {
    // The three columns are all marked unique and name a port together. Two ports on one board
    // share rack and board and differ in terminator.
    cql_smallint rack{this, "rack", unique};
    cql_smallint board{this, "board", unique};
    cql_smallint terminator{this, "terminator", unique};
    explicit octel_table(const char *name = "OCTEL") : cql_table(name) {}
};

// Embedded voice mail: automated attendants. Created and left empty.
struct emb_aa_table : cql_table {
    // A table needs at least one column to be created, and id serves for that.
    cql_smallint id{this, "id", unique};
    explicit emb_aa_table(const char *name = "EMB_AA") : cql_table(name) {}
};

// Embedded voice mail: entries of the automated attendants. Created and left empty.
struct emb_aa_entry_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit emb_aa_entry_table(const char *name = "EMB_AAE") : cql_table(name) {}
};

// Embedded voice mail: menus of the automated attendants. Created and left empty.
struct emb_aa_menu_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit emb_aa_menu_table(const char *name = "EMB_AAM") : cql_table(name) {}
};

// Embedded voice mail: classes of service.
struct emb_cos_table : cql_table {
    // Not marked unique, unlike the id columns above, so a reader that expects one row for each
    // class cannot rely on this declaration for it.
    cql_smallint cos{this, "cos"};
    cql_smallint greeting{this, "greeting"};
    cql_smallint outcall{this, "outcall"};
    cql_smallint skip{this, "skip"};
    cql_smallint play{this, "play"};
    cql_smallint greet_len{this, "greet_len"};
    cql_smallint msg_len{this, "msg_len"};
    cql_smallint record{this, "record"};
    cql_smallint msg_nb{this, "msg_nb"};
    cql_smallint unheard{this, "unheard"};
    cql_smallint archived{this, "archived"};
    cql_smallint access{this, "access"};
    cql_smallint pwdvalidity{this, "pwdvalidity"};
    cql_smallint distrilist{this, "distrilist"};
    cql_smallint memberlist{this, "memberlist"};
    cql_smallint imap{this, "imap"};
    cql_smallint autoreadenv{this, "autoreadenv"};
    cql_smallint nbent{this, "nbent"};
    cql_smallint nbmenu{this, "nbmenu"};
    cql_smallint nbmailbox{this, "nbmailbox"};
    explicit emb_cos_table(const char *name = "EMB_COS") : cql_table(name) {}
};

// Embedded voice mail: parameters of the system.
struct emb_sys_table : cql_table {
    cql_smallint sys_inst{this, "sys_inst"};
    cql_smallint opkey{this, "opkey"};
    cql_char opdst{this, "opdst", 8};
    cql_char fax{this, "fax", 8};
    // The scripts are six separate columns, not rows, so a further one means a new column and a
    // changed table.
    cql_char script1a{this, "script1a", 8};
    cql_char script1b{this, "script1b", 8};
    cql_char script1c{this, "script1c", 8};
    cql_char script2a{this, "script2a", 8};
    cql_char script2b{this, "script2b", 8};
    cql_char script2c{this, "script2c", 8};
    cql_char passwd{this, "passwd", 8, secret};
    cql_smallint to_sup{this, "to_sup"};
    cql_smallint snd_att{this, "snd_att"};
    cql_smallint oth_att{this, "oth_att"};
    cql_smallint aapubnettransfer{this, "aapubnettransfer"};
    cql_smallint pubnetnotification{this, "pubnetnotification"};
    cql_smallint pubnetcallback{this, "pubnetcallback"};
    cql_smallint trivial_password{this, "trivial_password"};
    explicit emb_sys_table(const char *name = "EMB_SYS") : cql_table(name) {}
};

// Embedded voice mail: languages.
struct emb_sys_lang_table : cql_table {
    cql_smallint sys_Lang{this, "sys_Lang"};
    cql_smallint sys_LangRange{this, "sys_LangRange"};
    cql_smallint sys_LangValue{this, "sys_LangValue"};
    explicit emb_sys_lang_table(const char *name = "EMB_SYSL") : cql_table(name) {}
};

// Embedded voice mail: exchange of messages with other systems. Created and left empty.
struct emb_vpim_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit emb_vpim_table(const char *name = "EMB_VPIM") : cql_table(name) {}
};
