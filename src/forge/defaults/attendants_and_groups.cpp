// Attendants, entities, groups of stations, voice guides and the automated attendant.
#include "base/settings.h"
#include "forge/defaults/domains.h"
#include "schema/attendants.h"
#include "sql/sql.h"

namespace {

// The first password is for everybody to choose, the others have the factory's key.
int fill_tabkpass() {
    const std::string key = default_hotel_key.value();
    for (int pass_id = 1; pass_id <= 6; ++pass_id)
        if (const int code = sql1("INSERT INTO TABKPASS (pass_id, clef, expl_map) VALUES (?, ?, -1);",
                                  {pass_id, pass_id == 1 ? "" : key.c_str()}))
            return code;
    return 0;
}

// Both entities begin alike, but for their states.
int fill_entity() {
    entity_table row;
    for (const std::int16_t entity_id : {0, 1}) {
        row.clear_row();
        row.entity_id = entity_id;
        row.name = "ENTITY_" + std::to_string(entity_id);
        row.etat_arr = row.etat_dep = entity_id == 0 ? 0 : 4;
        row.attgrp_manager = -1;
        row.n_pubtg_woutdial = row.n_pubtg_wdial = 6;
        row.u_pubtg_woutdial = row.u_pubtg_wdial = 5;
        row.n_prvtg_woutdial = row.n_prvtg_wdial = 10;
        row.u_prvtg_woutdial = row.u_prvtg_wdial = 9;
        row.n_int_callee_wdial = 12;
        row.u_int_callee_wdial = 11;
        row.n_pubtg_nanswddi = 4;
        row.u_pubtg_nanswddi = 3;
        row.n_prvtg_nanswddi = 8;
        row.u_prvtg_nanswddi = 9;
        row.music_on_hold = 2;
        row.langue = 1;
        row.vmail_id = 255;
        row.ope_waiting_guide = 110;
        row.ldap_directory = -1;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

// Both entities on each day of the week: four times at 24:00, which never comes.
const std::vector<const char *> never_switched = {
    "0..1, 0, 24, 0, 4, 24, 0, 4, 24, 0, 4, 24, 0, 4", "0..1, 1, 24, 0, 4, 24, 0, 4, 24, 0, 4, 24, 0, 4",
    "0..1, 2, 24, 0, 4, 24, 0, 4, 24, 0, 4, 24, 0, 4", "0..1, 3, 24, 0, 4, 24, 0, 4, 24, 0, 4, 24, 0, 4",
    "0..1, 4, 24, 0, 4, 24, 0, 4, 24, 0, 4, 24, 0, 4", "0..1, 5, 24, 0, 4, 24, 0, 4, 24, 0, 4, 24, 0, 4",
    "0..1, 6, 24, 0, 4, 24, 0, 4, 24, 0, 4, 24, 0, 4",
};

}  // namespace

const domain_defaults attendants_and_groups_defaults = {
    .tables =
        {
            {"tabkpass", "TABKPASS", {}, 0, fill_tabkpass},
            {"tabacc", "TABACC"},
            {"pickup", "PICKUP"},
            {"grouphot", "GROUPHOT", {"1..30, '        '"}},
            {"tablogon", "TABLOGON", {"1..50, 1, 0, ''"}},
            {"attendant", "ATTENDANT", {}, failure_as_file},
            {"tabgtna", "TABGTNA", {}, with_next},
            {"tabgtna", "TABGACC"},
            {"gacc", "GACC"},
            {"gacc", "AFSUPACC", {}, needs_previous},
            {"gacc", "STN_GACC", {}, needs_previous},
            {"guidar", "GUIDAR"},
            {"oaileave", "OAILEAVE"},
            {"oaiaagm", "OAIAAGM", {"instal_state_id=0..1, called_party=0..1"}},
            {"oaipredec", "OAIPREDEC", {"Unique_id=0"}},
            {"oaitree", "OAITREE"},
            {"oaiattrib", "OAIATTRIB", {"0..31, '0000000'"}},
            {"oairight", "OAIRIGHT", {"0..31, '00000000', 1, 1"}},
            {"oaiaccess", "OAIACCESS"},
            {"pprg_msg", "PPRG_MSG"},
            {"att_grp", "ATT_GRP", {}, failure_as_file},
            {"att_key", "ATT_KEY", {}, failure_as_file},
            {"tab_entity_bascul", "ENTBASCUL", never_switched},
            {"tab_entity_bascul2", "ENTBASCU2", never_switched},
            {"entity", "ENTITY", {}, 0, fill_entity},
            {"nttabv",
             "NTTABV",
             {"0..1, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, "
              "24, 25, 26, 27, 28, 29, 30, 31"}},
            {"ydl_store", "YDL_STORE", {}, failure_as_file},
            {"ydl_data", "YDL_DATA", {}, failure_as_file},
            {"diff_grp", "DIFF_GRP", {}, failure_as_file},
            {"cdt", "CDT", {}, failure_as_file},
            {"v_guide", "V_GUIDE"},
            {"v_guide", "LANGGUIDE"},
        },
    .files =
        {
            {"oaiglobal", "OAIGLOBAL.dat", 24, {"0: byte 6", "18: int16 50, 100"}},
        },
};
