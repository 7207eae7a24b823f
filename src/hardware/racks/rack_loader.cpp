// The step that loads the racks. The exchange needs a rack for the equipment of its IP phones: when the
// database has none, it gets one.
#include "hardware/racks/rack_loader.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "hardware/rack.h"
#include "hardware/rows/board_rows.h"
#include "schema/boards.h"
#include "sql/sql.h"

namespace {

constexpr int rack_table_number = table_number("RACK");

// Reports a value that is out of range, and answers the one to use instead.
int within(const class_rack_table &row, const char *column, int value, int lowest, int highest,
           int otherwise) {
    if (value >= lowest && value <= highest) return value;
    sgnalinc_data_inconsistent("RACK", "rack", row.rack_id, {{column, value}});
    return otherwise;
}

// Builds the entry from one row and hands it to create_rack. A value out of range is reported and
// replaced, so that one bad column does not cost the exchange the whole rack.
void load_rack(const class_rack_table &row) {
    const int rack = row.rack_id;
    const auto type = static_cast<RackType>(row.rack_type);
    rack_entry entry;
    entry.mg_rack_role = static_cast<MGRackRole>(
        within(row, "mg_rack_role", row.mg_rack_role, mg_main, mg_second_expansion, mg_main));
    // This is only reported: the rack is still created with the type that the row gives.
    if (rack == hybrid_crystal && type != ip_phone_rack)
        sgnalinc_data_inconsistent("RACK", "rack", rack, {{"Bad hybrid crystal", row.rack_type}});
    entry.mg_law = byte(within(row, "mg_law", row.mg_law, law_a, law_of_system, law_of_system));
    entry.mg_reference = within(row, "mg_reference", row.mg_reference, 0, 1, 0) != 0;
    entry.rack_type = type;
    entry.sig_mode = byte(row.sig_mode);
    entry.sig_n64_size = byte(row.sig_n64_size);
    entry.teleserv_incid = row.teleserv_incid != 0;
    entry.pari_number = byte(row.pari_number);
    entry.remote_location = row.remote_location;
    entry.mg_main_rack = row.mg_main_rack;
    entry.virtual_crystal = isVirtualCrystal(rack, type);
    create_rack(rack, rackType_to_usType(type), entry);
}

// An expansion rack follows its main rack. False when it has none.
void follow_main_rack(int rack) {
    // Works on the entry in rack_table itself, so the corrections hold in memory while the row in
    // the database stays as it is.
    rack_entry &entry = rack_table[rack];
    // The number comes unchecked from the row, so contains has to be asked before the table is
    // indexed. Without a main rack the entry keeps its own law and reference.
    if (!rack_table.contains(entry.mg_main_rack) || rack_table[entry.mg_main_rack].empty)
        return sgnalinc_data_inconsistent("RACK", "rack", rack, {{"mg_main_rack"}});
    const rack_entry &main = rack_table[entry.mg_main_rack];
    const auto follow = [rack](const char *own_name, int own, const char *main_name, int of_main) {
        if (own != of_main)
            sgnalinc_data_inconsistent("RACK", "rack", rack, {{own_name, own}, {main_name, of_main}});
    };
    follow("mg_law", entry.mg_law, "mg_rack_main->mg_law", main.mg_law);
    follow("mg_reference", entry.mg_reference, "mg_rack_main->mg_reference", main.mg_reference);
    // The main rack wins even after a difference was reported: an expansion with reference 0 under
    // a main rack with 1 ends up with 1.
    entry.mg_law = main.mg_law;
    entry.mg_reference = main.mg_reference;
}

// Runs after all rows are loaded, since an expansion may have a lower number than its main rack,
// such as rack 4 under rack 9.
void verif_mg_racks() {
    for (int rack = 0; rack <= rack_table.highest(); ++rack) {
        const rack_entry &entry = rack_table[rack];
        if (!entry.empty && isRackMG(entry.rack_type) && isRackMGSecondary(entry.mg_rack_role))
            follow_main_rack(rack);
    }
}

void create_missing_hybrid_rack() {
    int rack;
    // The row is committed before the rack is made in memory, so memory does not get a rack that
    // the database lacks. Any other code than 0, also -1 for a place already taken, leads to the
    // rollback.
    if (find_and_create_crystal_hybrid_ondisk(rack) == 0) {
        commit_new_rows("RACK");
        createMemRackHybrid(rack);
    } else {
        sql1("ROLLBACK WORK;");
        sgnalinc(2, incident_no_resource, 0, 0, rack_table_number);
    }
}

}  // namespace

// Answers -1 and leaves `rack` alone when the place is taken. Otherwise it sets `rack` and returns
// the code of the insertion, which the caller has to commit or roll back.
int find_and_create_crystal_hybrid_ondisk(int &rack) {
    if (!rack_table[hybrid_crystal].empty) return -1;
    rack = hybrid_crystal;
    return createDBRackHybrid(rack);
}

void verif_mg_references() {
    if (!data_for_monitel.duplicated_cpu) return;
    int main_racks = 0, references = 0;
    for (int rack = 0; rack <= rack_table.highest(); ++rack) {
        const rack_entry &entry = rack_table[rack];
        if (entry.empty) continue;
        const bool is_main = isRackMG(entry.rack_type) && isRackMGMain(rack);
        main_racks += is_main;
        // References of expansion racks are not counted, as they repeat that of their main rack: a
        // main rack and two expansions, all with 1, count as one.
        references += entry.mg_reference && (is_main || isACTRack(entry.rack_type));
    }
    // Without a main rack there is nothing to check, even if another rack has the reference.
    if (main_racks == 0) return;
    if (references == 0) sgnalinc_data_inconsistent("RACK", "Refer. MG missing", -1, -1, -1);
    if (references > 1) sgnalinc_data_inconsistent("RACK", "Several Refer. MG", -1, -1, -1);
}

void inirack() {
    // Both resets come before the rows, because the test below relies on no_crystal meaning that
    // this load found no hybrid rack.
    num_crystal_hybrid = no_crystal;
    fill_all_rack_empty();
    class_rack_table row;
    // A negative result ends the step, so that no hybrid rack is added to a table that could not
    // be read.
    if (load_rows(
            row, {"RACK"}, [&] { load_rack(row); }, [&] { sgnalinc_longjmp("RACK", "rack", row.rack_id); }) <
        0)
        return;
    verif_mg_racks();
    if (num_crystal_hybrid == no_crystal) create_missing_hybrid_rack();
}
