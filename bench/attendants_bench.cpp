// The attendants and hunt groups of the largest exchange. Works in a fresh directory below the current one.
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

#include "attendant/attendants.h"
#include "attendant/consoles/cdt_loader.h"
#include "attendant/consoles/console_keys.h"
#include "attendant/consoles/distribution_files.h"
#include "attendant/consoles/group_loader.h"
#include "attendant/entities/entity_loader.h"
#include "attendant/hunt_groups.h"
#include "attendant/hunting/hunt_group_loader.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "milliseconds.h"
#include "schema/attendants.h"
#include "schema/groups.h"
#include "terminals/keys/keys.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace fs = std::filesystem;

namespace {

constexpr int entities = 4001, call_keys = 111, members = hunt_groups * hunt_positions;

std::string station_number(int nulog) { return std::to_string(100'000 + nulog); }
std::string group_number(int group) { return std::to_string(7000 + group); }

void enter_number(const std::string &number, int kind, int index) {
    c_Tsl_Global_Status answer;
    answer.apl = common_plan;
    answer.type = tsl_local;
    answer.subtype = static_cast<std::uint16_t>(kind);
    answer.info = static_cast<std::int16_t>(index);
    Tsl->Create_Number(number.c_str(), answer);
}

template <class... Tables>
void create_tables() {
    (Tables().create_table(), ...);
}

// Each group overflows into the next.
void fill_hunt_groups() {
    tabgpbx_table group;
    setgpbx_table member;
    group.clear_row();
    member.clear_row();
    group.idx_acc = plain_hunt_group;
    group.debor = 1;
    for (int number = 0; number < hunt_groups; ++number) {
        group.pbx_number = static_cast<short>(number);
        group.mcduapp = group_number(number);
        group.mcdudeb = group_number(number + 1);
        group.insert_row();
        enter_number(group_number(number), local_hunt_group, number);
    }
    for (int nulog = 0; nulog < members; ++nulog) {
        ptdopost[nulog] = newtel<poste_tel>();
        ptdopost[nulog]->zd.hunt_group = member.pbx_number = static_cast<short>(nulog / hunt_positions);
        member.range_pbx = static_cast<short>(nulog % hunt_positions + 1);
        member.set_pbx = station_number(nulog);
        member.insert_row();
        enter_number(station_number(nulog), local_station, nulog);
    }
}

// Each key takes every type of call of eight entities.
void fill_attendants() {
    att_grp_table group;
    group.clear_row();
    group.insert_row();
    entity_table entity;
    entity.clear_row();
    entity.attgrp_manager = entity.ldap_directory = -1;
    for (short number = 0; number < entities; ++number) {
        entity.entity_id = number;
        entity.n_pubtg_woutdial = entity.u_pubtg_wdial = static_cast<short>(number % 13);
        entity.insert_row();
    }
    att_key_table key;
    key.clear_row();
    key.key_type = console_call_key;
    for (cql_smallint *mask : {&key.PCOTs1, &key.PCOTs2, &key.PCOTs3, &key.PCOTs4, &key.PCOTs5, &key.PCOTs6,
                               &key.PCOTs7, &key.PCOTs8})
        *mask = 15;
    int next = 0;
    for (short console = 0; console < max_consoles; ++console)
        for (short number = 1; number <= call_keys; ++number) {
            key.att_id = console;
            key.key_id = number;
            for (cql_smallint *served : {&key.entity1, &key.entity2, &key.entity3, &key.entity4, &key.entity5,
                                         &key.entity6, &key.entity7, &key.entity8})
                *served = static_cast<short>(next++ % entities);
            key.insert_row();
        }
}

void make_consoles() {
    for (int number = 0; number < max_consoles; ++number) {
        att_console &console = *(tabopc[number] = newtel<att_console>());
        console.station = newtel<poste_tel>();
        alloc_keys(console.station->zd.pt_rall = newtel<ralpost>(), last_programmed_key);
        tb_distri_cdt[number].group = 0;
        for (int type = 0; type < console_call_types; ++type)
            console.call_type_files[type].files = get_att_files(number, type);
    }
}

template <class Table>
double reading() {
    Table row;
    return milliseconds([&] { read_rows(row, [] {}); });
}

void report(const char *what, double taken, int allowed) {
    std::printf("%-56s %8.1f ms        (%d allowed)%s\n", what, taken, allowed,
                taken <= allowed ? "" : "   (missed)");
}

}  // namespace

int main() {
    const fs::path root = fs::absolute("attendants_bench.root");
    for (const char *directory : {"KRV3data/mao", "KRV3dyn/account", "KRV3dyn/tmp", "tmpd"})
        fs::create_directories(root / directory);
    fs::current_path(root / "KRV3data/mao");
    setenv("KRV3_ROOT", root.c_str(), 1);
    sqlConnect(".", "");
    currMaxUser = currMaxStation = members;
    currMaxEntity = entities;
    ptdopost.allocate(currMaxUser);
    tb_prio_pcot.allocate(0, 4 * currMaxEntity + 19);
    Remanent_Translator_Initialization();
    create_tables<tabgpbx_table, setgpbx_table, cdt_table, att_grp_table, att_key_table, entity_table,
                  entbascul_table, entbascul2_table, nttabv_table, nttsel_table>();
    fill_hunt_groups();
    fill_attendants();
    sql1("COMMIT WORK;");

    reading<setgpbx_table>();
    const double rows = reading<tabgpbx_table>() + reading<setgpbx_table>();
    report("20,000 members, 500 groups in a chain, beyond reading", milliseconds(initgpbx) - rows, 10);
    ini_cdt();
    ini_att_grp();
    inientity();
    make_consoles();
    report("27,750 call keys of 8 entities each", milliseconds(ini_att_key), 300);
    sqlDisconnect();
    fs::remove_all(root);
}
