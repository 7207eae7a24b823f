/*
 * Loads the abbreviated zones and numbers from their database tables into memory. For the numbers,
 * the entries are first set to unused, then filled from the rows, and only then indexed, because
 * the index reads the finished entries. Rows whose zone or entry lies outside the table are
 * reported and left out.
 */
#include "trunks/abbreviated_numbers.h"

#include <algorithm>
#include <string>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/numbering.h"
#include "translator/abbreviated_resolution.h"
#include "trunks/abbreviated_index.h"

namespace {

// Pads but does not cut: a text longer than `length` stays whole.
std::string filled_up(std::string text, std::size_t length) {
    text.resize(std::max(text.size(), length), ' ');
    return text;
}

constexpr std::size_t shown_length = 21, name_length = 30;

abbreviated_number unused_entry() {
    // The zero `length` is what keeps the entry out of the index.
    abbreviated_number entry{};
    entry.area_comp = -1;
    entry.deborde = entry.pub_nb_plan = -1;
    entry.disp_name = filled_up("", shown_length);
    entry.name = filled_up("", name_length);
    return entry;
}

void load_number(const typnbab_table &row) {
    const int index = row.numab_id;
    if (!tchifabr.contains(index)) return report_inconsistent("TYPNBAB", index);
    // This is only reported; an entry of the directory area without a prefix is loaded all the
    // same.
    if (std::string prefix;
        index >= dir_area_min() && index <= dir_area_max() && !exist_pfx_abvdir(index, prefix))
        sgnalinc_data_inconsistent("TYPNBAB", "Inconsistency Translator", index);

    abbreviated_number &entry = tchifabr[index];
    const std::string number = sup_blank(row.numero), name = sup_blank(row.disp_name);
    // The digit count decides whether the entry is used: with 0 the index passes over it, though
    // its other fields are filled.
    entry.length = byte(compact(number.c_str(), entry.numero));
    entry.discrim = byte(row.discrim & 0x0F);
    entry.deborde = row.deborde;
    entry.autd_att = byte(row.autd_att);
    entry.pub_nb_plan = row.pub_nb_plan;
    entry.disp_name = filled_up(name.empty() ? number : name, shown_length);
    entry.area_comp = static_cast<std::int8_t>(row.area_comp);
    entry.mcdu_disa = conv_char_en_mcdu(row.mcdu_disa);
}

}  // namespace

void ininabzon() {
    tbzonoab_table row;
    int zones = 0;
    const auto load = [&] {
        if (!tabtrnab.contains(row.zone)) return report_inconsistent("TBZONOAB", row.zone);
        tabtrnab[row.zone] = {row.index_deb, row.nbr_noab, byte(row.nbch_anum), byte(row.scope)};
        ++zones;
    };
    const int rows = load_rows(row, "TBZONOAB", load, [&] {
        sgnalinc_longjmp("TBZONOAB", "zone", row.zone, {{"index deb", row.index_deb}});
    });
    // A row outside the table is not in `zones`, so it can show up here as well. A negative `rows`
    // skips the check.
    if (rows >= 0 && zones != std::ssize(tabtrnab.items)) report_inconsistent("TBZONOAB", zones);
}

void ininuabr() {
    // Entries for which no row comes must not keep older contents.
    std::ranges::fill(tchifabr, unused_entry());
    typnbab_table row;
    load_rows(
        row, "TYPNBAB", [&] { load_number(row); },
        [&] {
            sgnalinc_longjmp("TYPNBAB", "numab_id", row.numab_id, {{"discrim", row.discrim}});
        });
    // Lists the used entries; the sort after it only reorders what is listed.
    Initialyze_Sorted_Abv_Entry();
    Run_Abv_Shell_Sort();
}
