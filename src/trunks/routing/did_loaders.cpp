/*
 * Builds the tables in two stages: the rows of a first database table make an empty didDescript
 * for each key, and those of a second add their ranges to it. Destinations by node and by network
 * take both stages in one step, named tables in two, where ini_didname has to run before
 * ini_didtrad. A row with an unknown key or without memory is reported and skipped, and loading
 * goes on with the next.
 */
#include "trunks/routing/did_loaders.h"

#include <algorithm>
#include <new>

#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/numbering.h"
#include "translator/tables/did_ranges.h"

namespace {

// Gives `table` an empty one. False without memory.
bool make_table(didDescript *&table, int mode) {
    // Raw bytes with the size and alignment of a didDescript. The object is then constructed in
    // them by placement new, so its member initialisers run.
    struct alignas(didDescript) room {
        char bytes[sizeof(didDescript)];
    };
    // A key that comes again empties the table it already has and takes no new memory.
    if (table != nullptr) {
        *table = {};
    } else {
        room *memory = newtel<room>();
        if (memory == nullptr) return false;
        table = new (memory) didDescript;
    }
    table->transparent = mode != 0;
    return true;
}

// False when the table is full.
bool add_range(didDescript &table, const did_table &row, bool with_flags) {
    return table.add({row.ext_deb, row.int_deb, row.size, with_flags && row.unique_number == 1,
                      with_flags && row.thin_sector == 1});
}

// False when the table cannot be read.
template <class Row, class Destinations>
bool load_prefixes(reported_table name, Destinations &destinations) {
    // Done before the rows are read, so a key without a row ends up without a table, which
    // load_ranges checks for.
    std::ranges::fill(destinations, did_destination{});
    Row row;
    const auto load = [&] {
        if (!destinations.contains(row.net_nod)) return report_inconsistent(name, row.net_nod);
        did_destination &destination = destinations[row.net_nod];
        if (!make_table(destination.table, row.DidMode)) return report_no_memory(name);
        destination.prefix = ToNumunpack(row.prfx_add);
        destination.table->operator_number = conv_char_en_isdnmcdu(row.ope_num);
    };
    return load_rows(row, name, load, [&] { sgnalinc_longjmp(name, "net node", row.net_nod); }) >= 0;
}

template <class Destinations>
void load_ranges(did_table &&row, reported_table name, const char *key, Destinations &destinations,
                 bool with_flags) {
    const auto load = [&] {
        if (!destinations.contains(row.id)) return report_inconsistent(name, row.id);
        didDescript *table = destinations[row.id].table;
        if (table == nullptr) return report_no_memory(name, row.id);
        // The negative id tells a full table from an unknown id in the incident: -12 means that
        // table 12 had no room left.
        if (!add_range(*table, row, with_flags)) report_inconsistent(name, -row.id);
    };
    load_rows(row, name, load, [&] { sgnalinc_longjmp(name, key, row.id); });
}

}  // namespace

void ini_didnode() {
    // Without the prefixes there would be no tables to fill, so the ranges are not read when
    // NNPRFX fails.
    if (load_prefixes<ntnoprfx_table>("NNPRFX", tabtradid))
        load_ranges(did_table("DIDNODE"), "DIDNODE", "didnode id", tabtradid, true);
}

void ini_didnet() {
    // Passes false for the flags: ranges of DIDNET are stored with both of them off, whatever the
    // row holds.
    if (load_prefixes<netprfx_table>("NETPRFX", tabnet_tradid))
        load_ranges(did_table("DIDNET"), "DIDNET", "id", tabnet_tradid, false);
}

void ini_didname() {
    didname_table row;
    const auto load = [&] {
        if (!npd_did.contains(row.id)) return sgnalinc_data_inconsistent("DIDNAME", "ini_didname", row.id);
        if (!make_table(npd_did[row.id], row.DidMode)) sgnalinc_newtel("DIDNAME", "ini_didname", row.id);
    };
    load_rows(row, "DIDNAME", load, [&] {
        sgnalinc_longjmp("DIDNAME", "id", row.id, {{"mode", row.DidMode}});
    });
}

void ini_didtrad() {
    did_table row("DIDTRAD");
    load_rows(row, "DIDTRAD", [&] {
        if (!npd_did.contains(row.id)) return sgnalinc_data_inconsistent("DIDTRAD", "ini_didtrad", row.id);
        // A reference, so that a table made below is stored in npd_did itself.
        didDescript *&table = npd_did[row.id];
        // A range whose name is missing from DIDNAME is reported but not lost: it gets a table
        // with mode 0, which is not transparent, and the rows that follow find it there.
        if (table == nullptr) {
            sgnalinc_data_inconsistent("DIDTRAD", "npd_did[]", row.id);
            if (!make_table(table, 0)) return sgnalinc_newtel("DIDTRAD", "ini_didtrad", row.id);
        }
        if (!add_range(*table, row, true)) sgnalinc_data_inconsistent("DIDTRAD", "did_curid[]", row.id);
    });
}
