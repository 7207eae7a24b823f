// CTI, profiles, templates, conferences and other features.
#include "forge/countries.h"
#include "forge/defaults/domains.h"
#include "schema/audio.h"

namespace {

// Makes one row for each usage language of the chosen country, in the order of the country's list,
// so chosen_country must be set before this runs. A language that the list names twice gets two
// rows with different indexes.
int fill_flashzvglng() {
    flashzvglng_table row;
    int index = 0;
    for (const int language : languages_of_country(chosen_country).usage) {
        // Raised before it is stored, so the rows are numbered from 1.
        row.zvg_index = ++index;
        row.zvg_language = language;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

}  // namespace

// The rows of CSTA and HOTFOCL name their columns, while the others give values by position and so
// depend on the order of the table's columns. FLSHVGLNG has no row texts because its rows depend
// on the country; fill_flashzvglng makes them.
const domain_defaults features_defaults = {
    .tables =
        {
            {"csta",
             "CSTA",
             {"csta_inst=1, secret_id=1, busy_tone=1, vad_on_isdn_connect=1, nice_ass_node=-1"}},
            {"taju_cpl", "TAJU_CPL"},
            {"taju_chn", "TAJU_CHN", {"1..2, 255, 255, 255"}},
            {"gatekeeper", "GATEKEEPER"},
            {"lst164gk", "LST164GK"},
            {"nue164gk", "NUE164GK"},

            {"flashzvglng", "FLSHVGLNG", {}, row_failure_as_creation, fill_flashzvglng},
            {"setprofil", "SETPROFIL"},
            {"funcprof", "FUNCPROF"},
            {"tab_ipp", "TAB_IPP"},
            {"vmtmpld", "VMTMPLD"},
            {"vmtmplo", "VMTMPLO"},
            {"zena_lnk", "ZENA_LNK"},

            {"hotstat", "HOTSTAT"},
            {"hotfocl",
             "HOTFOCL",
             {"v24_ordi=255, Nb_Ch_Cli=5, bufsizord=1, ack_time=5, ext_appl_add='0.0.0.0', "
              "master_ip_add='0.0.0.0'"},
             row_failure_as_creation},

            {"conf_list", "CFNLIST"},
            {"conf_group", "CFNGROUP"},
            {"modconf", "MODCONF"},
            {"yrd_list", "YRDLIST"},
            {"yrd_profile", "YRDPROFIL"},
            {"yrd_sub_profile", "SUBPROFIL"},

            {"robinet",
             "ROBINET",
             {"0, [01011970000000], 0, 2", "1..10, [01011970000000], 0, 1"},
             row_failure_as_creation},
            {"listgfu", "TABGFU"},
            {"cnxclu", "CNXCLU", {"0..256, 255, 0, 255, 0"}, row_failure_as_creation},
            {"ldapdir", "LDAPDIR"},
        },
};
