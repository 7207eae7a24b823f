// What the new database of some countries has, and this site has no use for.
#include "check/row_loop.h"
#include "schema/numbering.h"
#include "support/exchange/site.h"

namespace {

bool is_in_the_way(std::string_view number) {
    constexpr std::string_view first_digits_of_the_site = "123678", dpnss = dpnss_prefix;
    return first_digits_of_the_site.find(number.front()) != number.npos || dpnss.starts_with(number) ||
           number.starts_with(dpnss);
}

void remove_prefixes(site &s) {
    translator_table row;
    std::vector<std::string> numbers;
    read_rows(row, [&] { numbers.push_back(sup_blank(row.number)); });
    for (const std::string &number : numbers)
        if (is_in_the_way(number)) s.run("DELETE FROM TABTRAD WHERE number = ?", {number});
}

// An American database comes with a station of each model, and a rack for them.
void remove_stations(site &s) {
    if (s.rows_of("POSTE") == 0) return;
    s.run("DELETE FROM TABTRAD WHERE type = 0 AND subtype = 1");
    for (const char *table :
         {"RACK", "ADRFICT", "POSTE", "PHONEB", "KEYBOARD", "TAB_AGENT", "RALBIT", "QEV_PARAM"})
        s.run(formatted("DELETE FROM %s", table).c_str());
}

}  // namespace

void clear_the_way(site &s) {
    remove_prefixes(s);
    remove_stations(s);
}
