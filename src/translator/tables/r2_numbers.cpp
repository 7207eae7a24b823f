/*
 * Maps called numbers to their signalling data in two steps: a tree of digits gives a reference,
 * and the reference is the index of a row in a table. Inserting takes the lowest free row, enters
 * the number in the tree and then fills the row; suppressing undoes both. The tree, the table and
 * lowest_free are shared state and must change together. Both allocate functions have to run
 * before a number is inserted.
 */
#include "translator/tables/r2_numbers.h"

#include <algorithm>
#include <cstring>

#include "base/byte.h"
#include "base/remanent_table.h"
#include "translator/digit_tree.h"

namespace {

constexpr int longest_number = 8;

bool is_call_number(const char *number) {
    const std::size_t length = std::strlen(number);
    // An empty text passes, as both lengths are 0.
    return length <= longest_number && std::strspn(number, "1234567890") == length;
}

struct r2_data {
    bool in_use;
    r2_signal signal;
};

digit_tree pt_table_r2signal;
remanent_table<r2_data> pt_data_r2signal;
int lowest_free = 1;  // every reference below it is in use

// The first free reference; 0 when there is none.
int prm_datb_lib() {
    while (lowest_free <= pt_data_r2signal.highest() && pt_data_r2signal[lowest_free].in_use) ++lowest_free;
    return lowest_free <= pt_data_r2signal.highest() ? lowest_free : 0;
}

r2_signal signal_of(int type_of_call, int release_method, int release_timer) {
    // Keeps the low three bits, so that 9 becomes 1.
    return {byte(type_of_call & 7), byte(release_method & 7), static_cast<std::int16_t>(release_timer)};
}

}  // namespace

bool allocate_table_r2signal(int tables) { return pt_table_r2signal.allocate(1, longest_number, tables + 1); }

bool allocate_data_r2signal(int references) {
    // 0 stands for no number, so places are given from 1.
    lowest_free = 1;
    return pt_data_r2signal.allocate(0, references);
}

void clear_num_r2signal() {
    pt_table_r2signal.clear();
    std::ranges::fill(pt_data_r2signal, r2_data{});
    lowest_free = 1;
}

int ctl_R2_CallNum(const char *number) { return is_call_number(number) ? r2_done : r2_refused; }

int insert_num_r2signal(const char *number, int type_of_call, int release_method, int release_timer) {
    // The place is not marked yet, so a refusal further down leaves it free. With a full table
    // even a badly written number answers r2_refused.
    const int place = prm_datb_lib();
    if (place == 0) return r2_refused;
    if (!is_call_number(number)) return r2_bad_number;
    const tsl_state state = pt_table_r2signal.Create(number, digit_tree::first_reference + place, true);
    if (state != tsl_created && state != tsl_empty_number) return r2_refused;
    pt_data_r2signal[place] = {true, signal_of(type_of_call, release_method, release_timer)};
    return r2_done;
}

int suppress_num_r2signal(const char *number) {
    int place;
    if (const int answer = ctl_R2_Num(number, &place); answer != r2_done) return answer;
    pt_table_r2signal.Cancel(number, true, 0);
    pt_data_r2signal[place] = {};
    // When reference 2 is given back while lowest_free stands at 5, the next search must start at
    // 2 again.
    lowest_free = std::min(lowest_free, place);
    return r2_done;
}

int modify_num_r2signal(const char *number, int type_of_call, bool change_type, int release_method,
                        bool change_method, int release_timer, bool change_timer) {
    int place;
    if (const int answer = ctl_R2_Num(number, &place); answer != r2_done) return answer;
    r2_signal &signal = pt_data_r2signal[place].signal;
    // All three values are converted, but those without their flag are not copied.
    const r2_signal changed = signal_of(type_of_call, release_method, release_timer);
    if (change_type) signal.type_of_call = changed.type_of_call;
    if (change_method) signal.release_method = changed.release_method;
    if (change_timer) signal.release_timer = changed.release_timer;
    return r2_done;
}

int ctl_R2_Num(const char *number, int *reference) {
    *reference = 0;
    if (!is_call_number(number)) return r2_bad_number;
    *reference = trd_num_R2_Cpl(trs_num_R2(number));
    return *reference == 0 ? r2_refused : r2_done;
}

const r2_signal &signal_of_reference(int reference) { return pt_data_r2signal[reference].signal; }

BTYRQ_tynumptt_TA1D trs_num_R2(const char *number) { return digits_of<30>(number, longest_number); }

int trd_num_R2_Cpl(const BTYRQ_tynumptt_TA1D &number) {
    const c_Tsl_Number digits(text_of(number, longest_number).c_str());
    const c_Tsl_Number_Status found = pt_table_r2signal.Tsl_Number(digits);
    // With 5550 stored, 55501 is found with four digits used of five, and does not count.
    const bool exists = found.state == tsl_found && found.digits == digits.Get_Length();
    return exists ? static_cast<int>(found.ref - digit_tree::first_reference) : 0;
}
