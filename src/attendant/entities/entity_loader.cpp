// ENTITY makes the entities, with their routing and priorities. Their schedules are read next and give each
// its state; the areas and selectors come last.
#include "attendant/entities/entity_loader.h"

#include <algorithm>
#include <bitset>

#include "attendant/consoles/cdt_loader.h"
#include "attendant/consoles/distribution_files.h"
#include "attendant/entities/entity_week.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "schema/attendants.h"

namespace {

void report(reported_table table, int entity, const char *what) {
    sgnalinc_data_inconsistent(table, "entity", entity, {{what}});
}

bool in_range(reported_table table, int entity) {
    if (!tb_entite.contains(entity)) report(table, entity, "out of range");
    return tb_entite.contains(entity);
}

bool has_cdt_row(int group) {
    // The number is tested before it is used as an index, so a negative or too large group simply
    // has no row.
    return tb_gpe_ope.contains(group) && tb_distri_cdt[first_group_cdt + group].has_row();
}

void take_columns(entity_record &entity, const entity_table &row) {
    entity.sd_secret_identity = byte(row.sd_secret_identity);
    entity.aoc2_for_install = byte(row.aoc2_for_install);
    entity.aoc3_for_install = byte(row.aoc3_for_install);
    entity.langue = byte(row.langue);
    entity.vmail_id = byte(row.vmail_id);
    entity.cadenas = byte(row.cadenas);
    entity.Is_Crg = byte(row.Is_Crg);
    entity.name = sup_blank(row.name);
    entity.UTF8_name = sup_blank(row.UTF8_name);
    // Reads the name set on the line above, so the two must stay in this order.
    entity.UTF8_language = byte(get_UTF8_language(entity.UTF8_name.c_str()));
    entity.isdn_number = conv_char_en_isdnmcdu(row.isdn_number);
    entity.isdn_number_sup = conv_char_en_isdnmcdu(row.isdn_number_sup);
    entity.society_number = conv_char_en_mcdu(row.society_number);
    entity.vm_box = conv_char_en_mcdu(row.vm_box);
    entity.password = conv_char_en_4digit(row.password);
    entity.prioritary = row.prioritary != 0;
    entity.Emergency_Call_Attd = row.Emergency_Call_Attd != 0;
    entity.music_on_hold = row.music_on_hold;
    entity.ope_waiting_guide = row.ope_waiting_guide;
    entity.trunkgrp_id = row.trunkgrp_id;
    entity.extCallBackTab = row.extCallBackTab;
    // The row has two sets of columns for the timer and the centrex service, and `Is_Crg` decides
    // which one counts.
    entity.overf_timer = row.Is_Crg != 0 ? row.overf_timer_crg : row.overf_timer;
    entity.centrex_serv = byte(row.Is_Crg != 0 ? row.centrex_serv_crg : row.centrex_serv);
}

void take_routing(const entity_table &row) {
    const int entry = first_entity_cdt + row.entity_id;
    // An entity with `Is_Crg` set gets twelve stations and no overflow. Any other has its overflow
    // settings and twelve routes, three for each of night, day and the two forwardings.
    if (row.Is_Crg != 0)
        return set_cdt(entry, {row.extn1, row.extn2, row.extn3, row.extn4, row.extn5, row.extn6, row.extn7,
                               row.extn8, row.extn9, row.extn10, row.extn11, row.extn12});
    set_cdt(entry, row.nightoverflow, row.overflow_on_no,
            {row.nightrtg1, row.nightrtg2, row.nightrtg3, row.dayrtg1, row.dayrtg2, row.dayrtg3,
             row.forwarding1rtg1, row.forwarding1rtg2, row.forwarding1rtg3, row.forwarding2rtg1,
             row.forwarding2rtg2, row.forwarding2rtg3});
}

// For each type of call its priorities, an urgent call before a normal one, and then its files.
void take_priorities(entity_record &entity, const entity_table &row) {
    // Each row is a type of call and each column a slot. The -1 entries stand in the slots that
    // the entity templates leave out: the third type, for instance, uses slots 2 to 5.
    const int priorities[][6] = {
        {row.u_pubtg_woutdial, row.n_pubtg_woutdial, row.u_prvtg_woutdial, row.n_prvtg_woutdial, -1, -1},
        {row.u_pubtg_wdial, row.n_pubtg_wdial, -1, -1, -1, -1},
        {-1, -1, row.u_prvtg_wdial, row.n_prvtg_wdial, row.u_int_callee_wdial, row.n_int_callee_wdial},
        {row.u_pubtg_nanswddi, row.n_pubtg_nanswddi, row.u_prvtg_nanswddi, row.n_prvtg_nanswddi, -1, -1},
    };
    for (int type = first_entity_call_type; type <= last_entity_call_type; ++type) {
        // The priorities must be stored first, because `get_entity_files` copies them from
        // `tb_prio_pcot` into the files.
        std::ranges::transform(priorities[type - first_entity_call_type],
                               tb_prio_pcot[priority_row(row.entity_id, type)].begin(),
                               [](int priority) { return static_cast<std::int8_t>(priority); });
        entity.call_types[type].files = get_entity_files(row.entity_id, type, 0);
        // Block 0 makes this the same call as the one above, so both members then name the same
        // files. `overflowonrtg` has to be set by now.
        entity.call_types[type].overflow_files = get_entity_files(row.entity_id, type, entity.overflowonrtg);
    }
}

using block_set = std::bitset<overflow_blocks + 1>;

// A block that another entity has is shared.
std::uint8_t overflow_block(const entity_table &row, block_set &used) {
    const int block = row.overflowonrtg;
    if (block == 0) return 0;
    // Blocks 1 to 64 are accepted. 65 or -1 is reported, and the entity then goes without a block.
    if (block < 0 || block > overflow_blocks) {
        report("ENTITY", row.entity_id, "out of range overflowonrouting");
        return 0;
    }
    if (used[block]) report("ENTITY", row.entity_id, "invalid overflowonrouting");
    used.set(block);
    return byte(block);
}

// False ends the table.
bool load_entity(const entity_table &row, block_set &used_blocks) {
    constexpr int no_directory = -1, directories = 5;
    const int number = row.entity_id;
    if (!in_range("ENTITY", number)) return true;
    // The default states are kept aside here and used by `settle_state` once the schedules have
    // been read.
    tab_etat_arr[number] = row.etat_arr;
    tab_etat_dep[number] = row.etat_dep;
    tb_entite[number] = newtel<entity_record>();
    if (tb_entite[number] == nullptr) {
        sgnalinc_newtel("ENTITY", "pointer", "tb_entite");
        return false;
    }
    entity_record &entity = *tb_entite[number];
    take_columns(entity, row);
    // Zero and negative numbers are taken as they are. A positive one needs a group with a row in
    // the distribution table, or else the entity keeps 0 from its record.
    if (row.attgrp_manager <= 0 || has_cdt_row(row.attgrp_manager))
        entity.attgrp_manager = row.attgrp_manager;
    else
        report("ENTITY", number, "invalid attgrp mgr");
    // This must come before `take_priorities`, which builds the overflow files from the block
    // number.
    entity.overflowonrtg = overflow_block(row, used_blocks);
    take_routing(row);
    take_priorities(entity, row);
    // 1 to 5 are stored. -1 means no directory and passes silently, while anything else, such as 0
    // or 6, is reported and leaves the -1 of the new record.
    if (row.ldap_directory >= 1 && row.ldap_directory <= directories)
        entity.ldap_directory = row.ldap_directory;
    else if (row.ldap_directory != no_directory)
        report("ENTITY", number, "invalid ldap_directory");
    return true;
}

// Where the schedule gives no state the entity has its default. It can only follow a manager that exists.
void settle_state(int number, std::uint8_t &state, int default_state, const char *restored) {
    const int manager = tb_entite[number]->attgrp_manager;
    if (state == no_entity_state)
        state = is_distribution_state(default_state) ? byte(default_state) : state_of_manager;
    if (state != state_of_manager || has_cdt_row(manager)) return;
    state = 0;
    if (manager >= 0) sgnalinc_data_inconsistent("ENTITY", restored, number, 0, -1);
}

void settle_states(int number) {
    entity_record &entity = *tb_entite[number];
    cdt_entry &entry = tb_distri_cdt[first_entity_cdt + number];
    // Tested because the manager may be negative, and the group of the entry is then left as it
    // was.
    if (tb_gpe_ope.contains(entity.attgrp_manager)) entry.group = entity.attgrp_manager;
    settle_state(number, entity.in_state, tab_etat_arr[number], "in state restored");
    settle_state(number, entity.out_state, tab_etat_dep[number], "out state restored");
    // Only the state for incoming calls goes into the distribution table. The one for outgoing
    // calls stays in the record of the entity.
    entry.state = entity.in_state;
}

// Entities are settled one by one, each in its own `guard_row`, so that an incident names the
// entity it belongs to.
void fill_entity_state() {
    for (int number = 0; number < currMaxEntity; ++number)
        if (tb_entite[number] != nullptr)
            guard_row([number] { settle_states(number); },
                      [number] { sgnalinc_longjmp("ENTITY", "entity_id", number, {{"fill_entity_state"}}); });
}

// Reads a table that has a row for each entity.
void load_parts(auto &row, reported_table table, const auto &take) {
    load_rows(
        row, table,
        [&] {
            // `entity_of_row` has already reported a row without an entity, so nothing is left to
            // do but to skip it.
            if (entity_record *entity = entity_of_row(table, row.entity_id)) take(*entity);
        },
        [&] { sgnalinc_longjmp(table, "entity_id", row.entity_id); });
}

void ini_entity_area() {
    nttabv_table row;
    load_parts(row, "NTTABV", [&](entity_record &entity) {
        entity.areas = {{row.area00, row.area01, row.area02, row.area03, row.area04, row.area05, row.area06,
                         row.area07, row.area08, row.area09, row.area10, row.area11, row.area12, row.area13,
                         row.area14, row.area15, row.area16, row.area17, row.area18, row.area19, row.area20,
                         row.area21, row.area22, row.area23, row.area24, row.area25, row.area26, row.area27,
                         row.area28, row.area29, row.area30, row.area31}};
    });
}

void ini_entity_selector() {
    nttsel_table row;
    load_parts(row, "NTTSEL", [&](entity_record &entity) {
        entity.selectors = {{byte(row.disc_00), byte(row.disc_01), byte(row.disc_02), byte(row.disc_03),
                             byte(row.disc_04), byte(row.disc_05), byte(row.disc_06), byte(row.disc_07)}};
    });
}

}  // namespace

// Null has two causes, a number out of range and an entity that was never made, and each is
// reported in its own way before the caller sees it.
entity_record *entity_of_row(reported_table table, int number) {
    if (!in_range(table, number)) return nullptr;
    if (tb_entite[number] == nullptr) report_inconsistent(table, number);
    return tb_entite[number];
}

void inientity() {
    if (!tb_entite.allocate(0, currMaxEntity - 1)) return sgnalinc_newtel("ENTITY", "pointer", "tb_entite");
    entity_table row;
    // Lives for the whole reading of the table, since a block can only be recognised as shared by
    // comparing it with those of earlier rows.
    block_set used_blocks;
    const int rows = load_rows(
        row, "ENTITY", [&] { return load_entity(row, used_blocks); },
        [&] { sgnalinc_longjmp("ENTITY", "entity_id", row.entity_id); });
    // A negative result leaves the schedules, states, areas and selectors untouched.
    if (rows < 0) return;
    // The schedules have to be read before `fill_entity_state`, which gives the default only to
    // entities whose state is still `no_entity_state`.
    read_entity_bascul();
    read_entity_bascul2();
    fill_entity_state();
    ini_entity_area();
    ini_entity_selector();
}
