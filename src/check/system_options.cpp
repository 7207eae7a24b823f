/*
 * Loads the system options from two tables: numbers into the array systemOption, and a single text
 * option into a block that systemStrOption points to. Both loaders stand on load_rows, so a faulty
 * row is named and the next one tried. The text of an option is converted according to its type
 * before the block takes the place of the old one.
 */
#include "check/system_options.h"

#include <algorithm>
#include <cstring>

#include "base/digits.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "schema/system.h"

void sysopt() {
    constexpr int always_cleared = 185, fewest_unanswered_calls = 2;
    Trace("sysopt");
    // Options without a row must read as 0, not as what an earlier load left.
    std::fill(systemOption.begin(), systemOption.end(), 0);
    sysopt_table row;
    load_rows(
        row, "SYSOPT",
        [&] {
            Trace(" instance=%d, value=%d", int{row.instance}, int{row.value});
            // The check comes before the write, which would otherwise fall outside the array. Such
            // a row is reported and the load goes on.
            if (!systemOption.contains(row.instance)) return report_inconsistent("SYSOPT", row.instance);
            systemOption[row.instance] = row.value;
            // A stored 0 becomes 2 here; an option without a row is not raised and stays 0.
            if (row.instance == option_unanswered_calls && row.value == 0)
                systemOption[row.instance] = fewest_unanswered_calls;
        },
        [&] { sgnalinc_longjmp("SYSOPT", "instance", row.instance); });
    // Comes after the load, so that a row for this instance cannot set it.
    systemOption[always_cleared] = 0;
}

namespace {

template <int capacity>
void store(string_option &option, const digit_record<capacity> &number) {
    std::copy(number.digits.begin(), number.digits.end(), option.value.begin());
}

void store(string_option &option, const char *value) {
    const auto trace_place = [&option](const char *name) {
        Trace("%s %x", name, static_cast<unsigned>(reinterpret_cast<std::uintptr_t>(&option.value)));
    };
    Trace("set type %d len %d done", static_cast<int>(option.type), static_cast<int>(option.max_len));
    switch (option.type) {
        case option_type::four_digits:
            option.digits = conv_char_en_4digit(value);
            return trace_place("p_mcdu");
        case option_type::directory_number:
            store(option, conv_char_en_mcdu(value));
            return trace_place("p_abpq");
        case option_type::isdn_number:
            store(option, conv_char_en_isdnmcdu(value));
            return trace_place("p_isdn");
        case option_type::unpacked_number:
            store(option, ToNumunpack(value, option.max_len));
            return trace_place("p_unpack");
        case option_type::general_text:
            // Takes at most highest() characters; strncpy fills up a shorter text with zeros.
            std::strncpy(reinterpret_cast<char *>(option.value.begin()), value, option.value.highest());
            return trace_place("p_general");
        default:
            Trace("type %d NOT HANDLED", static_cast<int>(option.type));
    }
}

}  // namespace

void ini_sysstropt() {
    constexpr int last_group = 22;
    constexpr int table = table_number("SYSSTROPT");
    Trace("sysstropt");
    sysstropt_table row;
    load_rows(
        row, "SYSSTROPT",
        [&] {
            Trace(" instance=%d, group=%d, type=%d, max_len=%d value=|%s|", int{row.instance}, int{row.group},
                  int{row.type}, int{row.max_len}, row.value.c_str());
            // Only instance 0 is kept; a row with another one is reported and not stored.
            if (row.instance == 0) {
                string_option *option = newtel<string_option>();
                if (option == nullptr) {
                    report_no_memory(table);
                    // Ends the walk: neither this row nor those behind it are loaded.
                    return false;
                }
                option->type = static_cast<option_type>(static_cast<int>(row.type));
                option->max_len = row.max_len;
                // Filled before the old block is freed, so a fault during conversion leaves
                // systemStrOption as it was. If several rows have instance 0, the last one stays.
                store(*option, row.value);
                freetel(systemStrOption);
                systemStrOption = option;
            } else {
                report_inconsistent(table, row.instance);
            }
            // A separate check that does not undo the storing above. The minus sign tells its
            // report from the other: instance 3 with group 23 gives 3 and then -3.
            if (row.group > last_group || row.type < 1 || row.type > 5)
                report_inconsistent(table, -row.instance);
            return true;
        },
        [&] { sgnalinc_longjmp("SYSSTROPT", "instance", row.instance); });
}
