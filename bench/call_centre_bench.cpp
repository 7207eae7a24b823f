// The loading of a full call centre: 150 processing groups, 200 resource groups, 200 pilots, 400 rules, and
// 5,000 agents who are attached to every group. Works in a fresh directory below the current one.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <numeric>
#include <random>
#include <string>
#include <vector>

#include "acd/agent_data.h"
#include "acd/loaders/agent_loader.h"
#include "acd/loaders/flat_files.h"
#include "acd/loaders/pilot_lists.h"
#include "acd/loaders/pilot_loader.h"
#include "acd/loaders/primary_rules.h"
#include "acd/loaders/processing_group_loader.h"
#include "acd/loaders/resource_group_loader.h"
#include "acd/loaders/secondary_rules.h"
#include "acd/loaders/skills.h"
#include "acd/tables.h"
#include "base/fixed_file.h"
#include "base/large_pages.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "milliseconds.h"
#include "schema/agents.h"
#include "schema/allocate_table.h"
#include "schema/call_distribution.h"
#include "texts/display_texts.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace fs = std::filesystem;

namespace {

constexpr const char *tables[] = {"EMER",      "EMERLIST",  "CCDCOM",    "TAB_RG",    "TAB_PIL",  "TAB_WTD",
                                  "TAB_PR_GU", "TAB_PR_DI", "TAB_PG",    "TAB_PGAG",  "TAB_PGRE", "TAB_PGRT",
                                  "TAB_PGFO",  "TAB_PGVG",  "TAB_SR_DI", "TAB_SR_ST", "SKILLDOM", "SKILL",
                                  "CALLPROF",  "CALLPROFS", "TAB_AGENT", "SKILLOPE"};
constexpr int slots = 10, first_pg_number = 7100, first_rg_number = 7300;
constexpr int supervisors = 40, chained_groups = 5;  // the chains are full

template <class Table>
void fill(int count, void (*make)(Table &, short)) {
    Table row;
    for (int number = 0; number < count; ++number) {
        row.clear_row();
        make(row, static_cast<short>(number));
        row.insert_row();
    }
}

void fill_database() {
    for (const char *name : tables) allocate_table(name, name)->create_table();
    fill<ccdcom_table>(1, [](ccdcom_table &, short) {});
    fill<tab_wtd_table>(1, [](tab_wtd_table &, short) {});
    fill<tab_sr_st_table>(1, [](tab_sr_st_table &row, short) { row.state = 1; });
    fill<pg_table>(processing_groups, [](pg_table &row, short n) { row.pg_id = n; });
    fill<pg_ag_table>(processing_groups, [](pg_ag_table &row, short n) { row.pgag_id = n; });
    fill<rg_table>(resource_groups, [](rg_table &row, short n) {
        row.log_num = n;
        for (cql_char *slot : {&row.pg0, &row.pg1, &row.pg2, &row.pg3, &row.pg4, &row.pg5, &row.pg6, &row.pg7,
                               &row.pg8, &row.pg9})
            *slot = std::to_string(first_pg_number + n++ % processing_groups);
    });
    fill<tab_sr_dir_table>(resource_groups * slots, [](tab_sr_dir_table &row, short n) {
        row.rg_id = n / slots;
        row.pg_id = static_cast<short>((n / slots + n % slots) % processing_groups);
        row.state = 1;
    });
    fill<pilot_table>(pilots, [](pilot_table &row, short n) {
        row.pi_id = n;
        for (cql_char *slot : {&row.rg0, &row.rg1, &row.rg2, &row.rg3, &row.rg4, &row.rg5, &row.rg6, &row.rg7,
                               &row.rg8, &row.rg9})
            *slot = std::to_string(first_rg_number + n++ % resource_groups);
    });
    fill<tab_pr_gui_table>(2 * pilots, [](tab_pr_gui_table &row, short n) {
        row.pi_id = n / 2;
        row.ru_id = n % 2;
    });
    fill<tab_pr_dir_table>(2 * pilots * slots, [](tab_pr_dir_table &row, short n) {
        row.pi_id = n / slots / 2;
        row.ru_id = n / slots % 2;
        row.rg_id = static_cast<short>((row.pi_id + n % slots) % resource_groups);
    });
    fill<tab_ag_table>(acd_agents, [](tab_ag_table &row, short n) {
        row.nulog = n;
        row.state = agent_in_distribution;
        row.mcdu_pbx_aff = std::to_string(first_pg_number + n % chained_groups);
    });
    sql1("COMMIT WORK;");

    replace_file("SITACC.dat", fixed_record(20).bytes());
    fixed_record attachments(2 * processing_groups * acd_agents);
    std::vector<std::uint16_t> positions(acd_agents);
    std::iota(positions.begin(), positions.end(), 1);
    std::mt19937 random;
    for (int pg = 0; pg < processing_groups; ++pg) {
        std::shuffle(positions.begin(), positions.end(), random);
        for (int index = 0; index < acd_agents; ++index)
            attachments.put<std::uint16_t>(2 * (pg * acd_agents + index), positions[index]);
    }
    replace_file("AGATT.dat", attachments.bytes());
}

void plan(int first_number, int subtype, int count) {
    c_Tsl_Global_Status answer;
    answer.apl = common_plan;
    answer.type = tsl_local;
    answer.subtype = static_cast<std::uint16_t>(subtype);
    for (answer.info = 0; answer.info < count; ++answer.info)
        Tsl->Create_Number(std::to_string(first_number + answer.info).c_str(), answer);
}

// Every agent is logged on; one set stands for those under them.
void build_exchange() {
    currMaxUser = currMaxEqt = acd_agents + 1;
    ptdopost.allocate(currMaxUser);
    tabneph.allocate(0, max_nb_eqt());
    lang.allocate(0, 0);
    for (short nulog = 0; nulog <= acd_agents; ++nulog) {
        poste_tel &station = *(ptdopost[nulog] = newtel<poste_tel>());
        station.typterm = digital_station;
        station.zd.typterm = kkwe_set;
        if (nulog == acd_agents) break;
        station.neqt = station.zd.no_agent = corresp_table[nulog] = nulog;
        station.zd.nulog_logag = acd_agents;
        station.zd.typ_acd = nulog < supervisors ? acd_supervisor : acd_agent;
        station.zd.pt_acd = newtel<typ_spe_ag>();
    }
    Remanent_Translator_Initialization();
    plan(first_pg_number, local_processing_group, processing_groups);
    plan(first_rg_number, local_resource_group, resource_groups);
    ini_context_dialog();
}

double read_all_rows() {
    return milliseconds([] {
        for (const char *name : tables) read_rows(*allocate_table(name, name), [] {});
    });
}

double step(const char *name, void (*run)()) {
    const double taken = milliseconds(run);
    std::printf("%-46s %8.1f ms\n", name, taken);
    return taken;
}

}  // namespace

int main() {
    prepare_large_pages();
    const fs::path root = fs::absolute("call_centre_bench.root");
    for (const char *directory : {"KRV3data/mao", "KRV3dyn/account", "KRV3dyn/tmp", "KRV3bin", "tmpd"})
        fs::create_directories(root / directory);
    fs::current_path(root / "KRV3data/mao");
    setenv("KRV3_ROOT", root.c_str(), 1);
    sqlConnect(".", "");
    fill_database();
    build_exchange();

    read_all_rows();
    const double reading = read_all_rows();
    const std::pair<const char *, void (*)()> steps[] = {
        {"initsacc", initsacc},           {"initEmergency", initEmergency},   {"initCCDCom", initCCDCom},
        {"initRgGroup", initRgGroup},     {"initPilot", initPilot},           {"initWtd", initWtd},
        {"initPrimRules", initPrimRules}, {"initProceGroup", initProceGroup}, {"initSecRules", initSecRules},
        {"initSkill", initSkill},         {"initAgentBox", initAgentBox},     {"initAgPost", initAgPost},
        {"initAttach", initAttach}};
    double all = -reading;
    for (const auto &[name, run] : steps) all += step(name, run);
    std::printf("%-46s %8.1f ms        (20 allowed)%s\n", "a full call centre, beyond reading its rows", all,
                all <= 20 ? "" : "   (missed)");
    sqlDisconnect();
    fs::remove_all(root);
}
