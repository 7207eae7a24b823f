// Call distribution: agents, groups, pilots, rules, skills.
#include <functional>
#include <iterator>
#include <string>

#include "base/text.h"
#include "forge/defaults/domains.h"
#include "forge/filler.h"
#include "schema/agents.h"

namespace {

struct skill_name {
    int number;
    const char *name, *short_name;
};
constexpr int skills = 100, first_medium = 80;  // languages, then media
constexpr skill_name skill_names[] = {{1, "French", " FRA"},
                                      {2, "English", " ANG"},
                                      {3, "German", " ALL"},
                                      {4, "Spanish", " ESP"},
                                      {5, "Portuguese", " POR"},
                                      {6, "Flemish", " FLA"},
                                      {7, "Danish", " DAN"},
                                      {8, "Italian", " ITA"},
                                      {9, "Austrian", " AUT"},
                                      {10, "Swedish", " SV0"},
                                      {11, "Norwegian", " NOR"},
                                      {12, "Swiss", " SUI"},
                                      {13, "Czech", " TCH"},
                                      {14, "Polish", " POL"},
                                      {15, "Hugarian", " HON"},
                                      {16, "Finnish", " FIN"},
                                      {17, "Brazilian", " BRA"},
                                      {18, "Dutch", " HOL"},
                                      {19, "Russian", " RUS"},
                                      {20, "Rumanian", " ROU"},
                                      {21, "Slovak", " SK0"},
                                      {22, "Generic english", " GEA"},
                                      {23, "Catalan", " CAT"},
                                      {24, "Australian", " AS"},
                                      {25, "Estonia", " EST"},
                                      {26, "Lithuania", " LIT"},
                                      {27, "Latvia", " LAT"},
                                      {28, "Croatia", " CRO"},
                                      {29, "Slovania", " SLO"},
                                      {30, "Greece", " GRE"},
                                      {31, "Turkey", " TR0"},
                                      {32, "Yugoslavia", " YU0"},
                                      {33, "German Swiss", " DE2"},
                                      {34, "Italian Swiss", " IT1"},
                                      {35, "REF", " REF"},
                                      {36, "American English", " US0"},
                                      {37, "French Canadian", " FR2"},
                                      {38, "Arabian", " AR0"},
                                      {39, "Arabic FV", " AR1"},
                                      {40, "Bulgarian", " BUL"},
                                      {41, "Cantonese", " CAN"},
                                      {42, "Korean", " KOR"},
                                      {43, "Egyptian MV", " EG0"},
                                      {44, "Egyptian FV", " EG1"},
                                      {45, "English Africa", " EN1"},
                                      {46, "Hebrew", " HEB"},
                                      {47, "Irish", " IRI"},
                                      {48, "Icelandic", " ICE"},
                                      {49, "Japanese", " JAP"},
                                      {50, "Malay", " MA0"},
                                      {51, "Bahasa Malay", " MA1"},
                                      {52, "Mandarin China", " MD0"},
                                      {53, "Mandarin Taiwan", " MD1"},
                                      {54, "Spanish America", " SPA"},
                                      {55, "Vietnamese", " VIE"},
                                      {57, "Valenciano", " VAL"},
                                      {80, "Audio Outbound", "AUDO"},
                                      {81, "Email Inbound", "EMAI"},
                                      {82, "Email Outbound", "EMAO"},
                                      {83, "Fax Inbound", "FAXI"},
                                      {84, "Fax Outbound", "FAXO"},
                                      {85, "Web Inbound", "WEBI"},
                                      {86, "Web Outbound", "WEBO"},
                                      {87, "Direct Call", "DICA"},
                                      {88, "Chat", "CHAT"},
                                      {89, "VoIp", "VOIP"},
                                      {90, "Callback audio", "CBAD"},
                                      {91, "Co-Browsing", "CBRW"},
                                      {92, "Email_Confidence", "EMCF"}};
constexpr const char *filter_names[] = {"Ism",        "Ism_Other",       "AuthorizedList", "UnauthorizedList",
                                        "DirectCall", "LastCalledAgent", "Redirected",     "Redistribution",
                                        "No_Rule",    "Filt_Email",      "Filt_Idle",      "Filt_ComNb",
                                        "Filt_CCO",   "Filt_OtherMedia", "Filt_Ivr",       "Chat",
                                        "VoIp",       "Callback audio",  "Filt_Reserv11",  "Filt_Reserv12"};

// Every object of the distribution has a number of its own, which no other ever had. CCDCOM holds the last
// one and moves on together with the rows.
int insert_with_keys(int rows, const std::function<int(int row, std::int32_t key)> &insert) {
    std::int32_t key = 0;
    if (const int code = sql2("SELECT last_key_id FROM CCDCOM;", {key})) return code;
    for (int row = 0; row < rows; ++row)
        if (const int code = insert(row, ++key)) return code;
    return sql1("UPDATE CCDCOM SET last_key_id = ?;", {key});
}

int fill_skilldom() {
    constexpr const char *names[] = {"Language", "Media"};
    return insert_with_keys(std::size(names), [&](int domain, std::int32_t key) {
        return sql1("INSERT INTO SKILLDOM VALUES (?, ?, 1, ?, ?);", {domain, names[domain], domain, key});
    });
}

int fill_skill() {
    const skill_name *named = skill_names;
    return insert_with_keys(skills, [&](int number, std::int32_t key) {
        skill_table row;
        row.skill_nb = number;
        row.skilldo_nb = number >= first_medium;
        row.uniquekey = key;
        if (named != std::end(skill_names) && named->number == number) {
            row.name = named->name;
            row.abvname = named->short_name;
            ++named;
        } else {
            row.name = formatted("Skill_%d", number);
            row.abvname = formatted("%4d", number);
        }
        return row.insert_row();
    });
}

int fill_clfilt() {
    return insert_with_keys(std::size(filter_names), [](int filter, std::int32_t key) {
        return sql1("INSERT INTO CLFILT VALUES (?, ?, 0, -1, ?);", {filter, filter_names[filter], key});
    });
}

const table_defaults skill_tables[] = {
    {"skill", "SKILLDOM", {}, 0, fill_skilldom},
    {"skill", "SKILL", {}, 0, fill_skill},
    {"skill", "SKILLOPE"},
    {"skill", "CALLPROF"},
    {"skill", "CALLPROFS"},
    {"skill", "CUST_ACR"},
    {"skill", "WBLIST"},
    {"skill", "WBLISTAG"},
    {"skill", "CLFILT", {}, 0, fill_clfilt},
    {"skill", "CLFILTSK"},
};

void create_skill() {
    std::int32_t key;
    if (const int code = sql2("SELECT last_key_id FROM CCDCOM;", {key}))
        std::fprintf(stderr, "ERROR on CCDCOM TABLE : %d", code);
    else
        make_tables(skill_tables);
}

// The table is reported when it is there, and again with its rows.
void create_wizpar() {
    const table_defaults wizpar = {"wizpar", "WIZPAR", {"101..102, 0, 0, 0, ''"}, row_failure_as_creation};
    if (make_tables({&wizpar, 1})) report_table_created("WIZPAR");
}

}  // namespace

const domain_defaults call_distribution_defaults = {
    .tables =
        {
            {"tab_agent", "TAB_AGENT"},
            {"tab_agent", "LANGOPE"},
            {"tab_pil", "TAB_PIL"},
            {.keyword = "tab_pr", .table_name = "TAB_PR_DI", .failure_as = "TAB_PR_DIR"},
            {.keyword = "tab_pr",
             .table_name = "TAB_PR_GU",
             .behaviour = needs_previous,
             .failure_as = "TAB_PR_GUI"},
            {"tab_rg", "TAB_RG"},
            {"tab_pg", "TAB_PG"},
            {"tab_pgag", "TAB_PGAG"},
            {"tab_pgre", "TAB_PGRE"},
            {"tab_pgfo", "TAB_PGFO"},
            {"tab_pgvg", "TAB_PGVG"},
            {"tab_pgrt", "TAB_PGRT"},
            {.keyword = "tab_sr", .table_name = "TAB_SR_DI", .failure_as = "TAB_SR_DIR"},
            {"tab_sr", "TAB_SR_ST", {}, needs_previous},
            {"smloc", "SMLOC"},
            {"tab_wtd", "TAB_WTD"},
            {"trkg_lim", "TRKG_LIM"},
            {"pilstat", "PILSTAT"},
            {"pilstat", "PILSTATE"},
            {"cledfil", "CLEDFIL"},
            {"cledfil", "CLEDFILTE", {}, needs_previous},
            {"clerfil", "CLERFIL"},
            {"emer", "EMER"},
            {"emer", "EMERLIST"},
            {"ccdcom", "CCDCOM", {"0, 99999, -1"}},

            {"wizrng", "WIZRNG"},
            {"nicerecord", "NICERCD"},
            {"ccdn", "CCDN"},
            {"wtd_guide", "WTD_GUIDE"},
            // Languages of the voice guides.
            {"vgmespos",
             "VGMESPOS",
             {"1, 1, 2, 0, 100", "2, 2, 2, 0, 100", "3, 4, 2, 0, 100", "4, 8, 2, 0, 100", "5, 5, 2, 0, 100",
              "6, 3, 2, 0, 100"},
             row_failure_as_creation},
            {"vgdigit",
             "VG_DIGIT",
             {"0, 0", "1, 1", "2, 2", "3, 4", "4, 8", "5, 5", "6, 3"},
             row_failure_as_creation},
        },
    .specials = {{"skill", create_skill}, {"wizpar", create_wizpar}},
};
