/*
 * Follows abbreviated numbers to the number that is called in the end, and finds the way back from
 * an entry to a number of the plan. DepackNumAbr translates, fetches the stored number and
 * translates that again until nothing abbreviated is left; for an area, getIndexAbrevNumber reads
 * the choice from the digits after the prefix. The way back asks the translator's results, or in
 * one function the database.
 */
#include "translator/abbreviated_resolution.h"

#include <cstring>

#include "sql/sql.h"
#include "translator/number_classes.h"
#include "translator/translators.h"
#include "trunks/abbreviated_numbers.h"

namespace {

constexpr int longest_chain = 16;

// The entry that a translated number designates; null for one that is not used.
const abbreviated_number *designated(const char *number, const c_Tsl_Tsl_Status &status) {
    int entry = status.info;
    if (status.subtype == local_abbreviated_area) {
        const int chosen = getIndexAbrevNumber(number, status);
        if (chosen < 0) return nullptr;
        // The info of an area is its row in tabtrnab, not an entry: with index_deb 200 and digits
        // that choose 7, the entry is 207.
        entry = tabtrnab[status.info].index_deb + chosen;
    }
    return tchifabr.contains(entry) && tchifabr[entry].length != 0 ? &tchifabr[entry] : nullptr;
}

// Leaves `number` as it is when none leads to the entry.
bool whole_number_of(int entry, std::string &number) {
    const c_Tsl_CH_Number *found = Tsl->results().abbreviated_number(entry);
    if (found == nullptr) return false;
    // Ten digits at most, and the zero that Copy_Number closes with.
    char text[11];
    found->Copy_Number(text);
    number = text;
    return true;
}

}  // namespace

c_Tsl_Tsl_Status DepackNumAbr(const char *number, std::string &final) {
    final = number;
    for (int step = 0;; ++step) {
        c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(final.c_str());
        const bool abbreviated = number_CH_Data(status) && (status.subtype == local_abbreviated_number ||
                                                            status.subtype == local_abbreviated_area);
        if (!abbreviated) return status;

        const abbreviated_number *entry = designated(final.c_str(), status);
        const std::string stored = entry == nullptr ? final : NumpackToChar(entry->numero, entry->length);
        // An unused entry gives `final` back as `stored`, so one comparison refuses both that and
        // an entry holding its own number. Longer circles end at the limit: 16 replacements are
        // made, and a number still abbreviated after them is refused.
        if (stored == final || step == longest_chain) {
            status.state = tsl_refused;
            return status;
        }
        final = stored;
    }
}

int getIndexAbrevNumber(const char *number, const c_Tsl_Tsl_Status &zone) {
    if (!tabtrnab.contains(zone.info) || std::strlen(number) < zone.digits) return -1;
    const abbreviated_zone &chosen_from = tabtrnab[zone.info];
    const std::string_view digits = number + zone.digits;
    // The digits left must be exactly as many as the zone asks for: with a prefix of two digits
    // and nbch_anum 2, "6105" leaves "05" and chooses 5, while "615" chooses none.
    if (digits.size() != chosen_from.nbch_anum) return -1;
    int index = 0;
    for (const char digit : digits) {
        if (digit < '0' || digit > '9') return -1;
        index = index * 10 + digit - '0';
        if (index > chosen_from.nbr_noab) return -1;
    }
    return index;
}

int dir_area_min() { return tabtrnab[directory_area].index_deb; }
int dir_area_max() { return dir_area_min() + tabtrnab[directory_area].nbr_noab - 1; }

bool is_dir_nbab(const char *number, std::int16_t *entry) {
    *entry = -1;
    if (*number == '\0') return true;
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number, 1);
    if (!number_CH_Data(status) || status.subtype != local_abbreviated_number) return false;
    if (status.info < dir_area_min() || status.info > dir_area_max()) return false;
    *entry = status.info;
    return true;
}

bool exist_pfx_abvdir(int entry, std::string &number) {
    if (!whole_number_of(entry, number)) return false;
    number = number.substr(0, 8);
    return true;
}

bool exist_pfx_abvdir_sql(int entry, std::string &number) {
    char found[9] = "";
    const bool exists = sql1(
                            "DECLARE TRADABVCUR CURSOR FOR SELECT number FROM TABTRAD "
                            "WHERE apl = 0 AND type = 0 AND subtype = 5 AND info = ?",
                            {entry}) == sql_done &&
                        sql1("OPEN TRADABVCUR") == sql_done &&
                        sql2("FETCH TRADABVCUR INTO", {found}) == sql_done;
    // RELEASE stands first in the condition so that it also runs when no row was fetched. `number`
    // changes only after everything has succeeded.
    if (sql1("RELEASE TRADABVCUR") != sql_done || !exists) return false;
    number = found;
    return true;
}

bool get_pfx_abv(int entry1, std::string &number1, int entry2, std::string &number2, int entry3,
                 std::string &number3) {
    // `&=` goes on after a missing number, so that the others are still filled in.
    bool all = true;
    if (entry1 >= 0) all &= whole_number_of(entry1, number1);
    if (entry2 >= 0) all &= whole_number_of(entry2, number2);
    if (entry3 >= 0) all &= whole_number_of(entry3, number3);
    return all;
}
