// What the keys of a set do.
#pragma once

#include "sql/cql_table.h"

// Programmed keys of the sets.
struct keyboard_table : cql_table {
    cql_char poste_id{this, "poste_id", 5, unique};
    cql_char key_id{this, "key_id", 3, unique};
    cql_smallint key_type{this, "key_type"};
    cql_smallint key_locked{this, "key_locked"};
    cql_smallint genrtou{this, "genrtou"};
    cql_char chiftp{this, "chiftp", 30};
    cql_smallint sec_abs{this, "sec_abs"};
    cql_smallint tou_acti{this, "tou_acti"};
    cql_smallint sonsurson{this, "sonsurson"};
    cql_smallint sans_sonnerie{this, "sans_sonnerie"};
    cql_smallint sonnerie_courte{this, "sonnerie_courte"};
    cql_char mcdutou{this, "mcdutou", 8};
    cql_smallint inf_num{this, "inf_num"};
    cql_smallint octet1{this, "octet1"};
    cql_smallint octet2{this, "octet2"};
    cql_char mnemo{this, "mnemo", 31};
    cql_smallint order_mla{this, "order_mla"};
    cql_smallint differed_ring{this, "differed_ring"};
    cql_smallint key_mla{this, "key_mla"};
    cql_smallint no_call{this, "no_call"};
    explicit keyboard_table(const char *name = "KEYBOARD") : cql_table(name) {}
};

// Keys of remote sets. Created and left empty.
struct keybdrem_table : cql_table {
    cql_smallint id{this, "id", unique};
    explicit keybdrem_table(const char *name = "KEYBDREM") : cql_table(name) {}
};

// Audio settings of a digital set, and the keys and repertory entries that serve its features.
struct tabral_table : cql_table {
    cql_smallint poste_id{this, "poste_id", unique};
    cql_smallint finterph{this, "finterph"};
    cql_smallint nivaudio{this, "nivaudio"};
    cql_smallint contrast{this, "contrast"};
    cql_smallint num_son{this, "num_son"};
    cql_smallint niv_son{this, "niv_son"};
    cql_smallint exrenvoi_act{this, "exrenvoi_act"};
    cql_smallint exrenvoi_tou{this, "exrenvoi_tou"};
    cql_smallint exrenvoi_rep{this, "exrenvoi_rep"};
    cql_smallint exsorgro_act{this, "exsorgro_act"};
    cql_smallint exsorgro_tou{this, "exsorgro_tou"};
    cql_smallint exsorgro_rep{this, "exsorgro_rep"};
    cql_smallint exdondis_act{this, "exdondis_act"};
    cql_smallint exdondis_tou{this, "exdondis_tou"};
    cql_smallint exdondis_rep{this, "exdondis_rep"};
    cql_smallint excadena_act{this, "excadena_act"};
    cql_smallint excadena_tou{this, "excadena_tou"};
    cql_smallint excadena_rep{this, "excadena_rep"};
    cql_smallint exsecret_act{this, "exsecret_act"};
    cql_smallint exsecret_tou{this, "exsecret_tou"};
    cql_smallint exsecret_rep{this, "exsecret_rep"};
    cql_smallint exvolrin_act{this, "exvolrin_act"};
    cql_smallint exvolrin_tou{this, "exvolrin_tou"};
    cql_smallint exvolrin_rep{this, "exvolrin_rep"};
    cql_smallint exrv_sec_act{this, "exrv_sec_act"};
    cql_smallint exrv_sec_tou{this, "exrv_sec_tou"};
    cql_smallint exrv_sec_rep{this, "exrv_sec_rep"};
    cql_smallint excampon_act{this, "excampon_act"};
    cql_smallint excampon_tou{this, "excampon_tou"};
    cql_smallint excampon_rep{this, "excampon_rep"};
    cql_smallint exfutur1_act{this, "exfutur1_act"};
    cql_smallint exfutur1_tou{this, "exfutur1_tou"};
    cql_smallint exfutur1_rep{this, "exfutur1_rep"};
    cql_smallint exfutur2_act{this, "exfutur2_act"};
    cql_smallint exfutur2_tou{this, "exfutur2_tou"};
    cql_smallint exfutur2_rep{this, "exfutur2_rep"};
    cql_smallint exfutur3_act{this, "exfutur3_act"};
    cql_smallint exfutur3_tou{this, "exfutur3_tou"};
    cql_smallint exfutur3_rep{this, "exfutur3_rep"};
    cql_smallint exfutur4_act{this, "exfutur4_act"};
    cql_smallint exfutur4_tou{this, "exfutur4_tou"};
    cql_smallint exfutur4_rep{this, "exfutur4_rep"};
    cql_char numdest_sec{this, "numdest_sec", 8};
    cql_smallint renvoi_sec{this, "renvoi_sec"};
    cql_smallint typdest_sec{this, "typdest_sec"};
    explicit tabral_table(const char *name = "TABRAL") : cql_table(name) {}
};

// Option bits of a station.
struct ralbit_table : cql_table {
    cql_smallint nulog{this, "nulog", unique};
    cql_smallint bit{this, "bit", unique};
    explicit ralbit_table(const char *name = "RALBIT") : cql_table(name) {}
};

// Repertory: the numbers and names that a set keeps for itself.
struct repert_table : cql_table {
    cql_char poste_id{this, "poste_id", 5, unique};
    cql_char key_id{this, "key_id", 3, unique};
    cql_char numero{this, "numero", 30};
    cql_char mnemo{this, "mnemo", 39};
    cql_smallint reptype{this, "reptype"};
    explicit repert_table(const char *name = "REPERT") : cql_table(name) {}
};

// Keys of a set that call a number with a priority, a closed-user-group prefix and an alert.
struct tabcei_table : cql_table {
    cql_smallint numlog{this, "numlog", unique};
    cql_smallint no_touche{this, "no_touche", unique};
    cql_smallint gfu_pref{this, "gfu_pref"};
    cql_char numan{this, "numan", 30};
    cql_char nom_cei{this, "nom_cei", 16};
    cql_smallint priorite{this, "priorite"};
    cql_smallint alerte{this, "alerte"};
    explicit tabcei_table(const char *name = "TABCEI") : cql_table(name) {}
};

// Profiles by name, after which new sets are made.
struct setprofil_table : cql_table {
    cql_char prof_mcdu{this, "prof_mcdu", 8};
    cql_char name{this, "name", 16};
    cql_smallint profil_use{this, "profil_use"};
    explicit setprofil_table(const char *name = "SETPROFIL") : cql_table(name) {}
};

// Numbers behind the function keys of each type of set.
struct funcprof_table : cql_table {
    cql_smallint set_type{this, "set_type"};
    cql_smallint key_func{this, "key_func"};
    cql_char mcdu{this, "mcdu", 8};
    explicit funcprof_table(const char *name = "FUNCPROF") : cql_table(name) {}
};
