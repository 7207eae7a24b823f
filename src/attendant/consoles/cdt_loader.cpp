/*
 * Fills the call-distribution table from the rows of CDT. Consoles, groups and entities lie behind
 * one another in that one table, and a row's type and index together give its place. ini_cdt
 * allocates the table, then load_row checks each row and hands its numbers to set_cdt. A bad state
 * or group is reported and replaced by a neutral value, and the rest of the row is still loaded.
 */
#include "attendant/consoles/cdt_loader.h"

#include <algorithm>

#include "attendant/attendant_groups.h"
#include "attendant/consoles/distribution_files.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "schema/attendants.h"
#include "terminals/services/night_relay.h"

namespace {

// The values are those of the column cdt_type and also index `starts` in load_row, so their order
// must match the sections of the table.
enum cdt_type { console_row, group_row, entity_row };

void load_row(const cdt_table &row) {
    const int type = row.cdt_type, index = row.cdt_idx;
    if (type < console_row || type > entity_row)
        return sgnalinc_data_inconsistent("CDT", "invalid cdt type", index, type, -1);
    // The fourth value is the end of the entities, so that each section ends where the next
    // begins. A group row with index 2 goes to first_group_cdt + 2 and must stay below
    // first_entity_cdt.
    const int starts[] = {0, first_group_cdt, first_entity_cdt, first_entity_cdt + currMaxEntity};
    const int place = starts[type] + index;
    if (index < 0 || place >= starts[type + 1]) trap();

    cdt_entry &entry = tb_distri_cdt[place];
    entry.state = byte(row.cdt_state);
    // Tests the row's value and not the stored byte, in which a number too large could pass for a
    // valid state.
    if (!is_distribution_state(row.cdt_state)) {
        entry.state = 0;
        sgnalinc_data_inconsistent("CDT", "inv attend cdt state", type, index, row.cdt_state);
    }
    entry.group = row.cdt_grp;
    // An entity may be without a group (-1); a console or a group may not.
    if (!tb_gpe_ope.contains(row.cdt_grp) && !(type == entity_row && row.cdt_grp == -1)) {
        entry.group = -1;
        entry.state = 0;
        sgnalinc_data_inconsistent("CDT", "inv cdt attend grp", type, index, row.cdt_grp);
    }

    const int length = set_cdt(place, row.nightOvfMCDU, row.ovfOnNight,
                               {row.nightMCDU1, row.nightMCDU2, row.nightMCDU3, row.dayMCDU1, row.dayMCDU2,
                                row.dayMCDU3, row.forward1MCDU1, row.forward1MCDU2, row.forward1MCDU3,
                                row.forward2MCDU1, row.forward2MCDU2, row.forward2MCDU3});
    // Length 0 is normal for an empty number. With a number present it means that no night relay
    // could be made.
    if (length == 0 && !sup_blank(row.nightOvfMCDU).empty())
        sgnalinc_data_inconsistent("CDT", "cdt not initalized", type, index, -1);
}

}  // namespace

void set_cdt(int entry, const cdt_numbers &numbers) {
    std::ranges::transform(numbers, tb_distri_cdt[entry].numbers.begin(), conv_char_en_mcdu);
}

// The overflow number is stored even when its relay cannot be made; the answer alone tells. "2007"
// gives 4 with a relay and 0 without.
int set_cdt(int entry, const char *night_overflow, int overflow_on_night, const cdt_numbers &numbers) {
    const std::string number = sup_blank(night_overflow);
    set_cdt(entry, numbers);
    tb_distri_cdt[entry].ovfOnNight = byte(overflow_on_night);
    tb_distri_cdt[entry].night_overflow = conv_char_en_mcdu(number.c_str());
    return !number.empty() && cre_nuit_songen(number.c_str()) ? static_cast<int>(number.size()) : 0;
}

void ini_cdt() {
    if (!tb_distri_cdt.allocate(0, first_entity_cdt + currMaxEntity - 1))
        return sgnalinc_newtel("CDT", "pointer", "tb_distri_cdt");
    // Allocated here but not filled; the bounds are inclusive, hence the - 1.
    if (!tb_file_distri.allocate(0, nb_distribution_files() - 1))
        return sgnalinc_newtel("CDT", "pointer", "tb_file_distri");
    cdt_table row;
    load_rows(
        row, "CDT", [&] { load_row(row); },
        [&] {
            sgnalinc_longjmp("CDT", "call distribution table : cdt", row.cdt_idx,
                             {{"type", row.cdt_type}, {"group", row.cdt_grp}, {"state", row.cdt_state}});
        });
}
