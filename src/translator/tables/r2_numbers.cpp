#include "translator/tables/r2_numbers.h"

#include <cstring>
#include <optional>

#include "check/maxima.h"
#include "translator/digit_tree.h"
#include "translator/numbered_pool.h"

namespace {

constexpr int longest_number = 8;

bool is_call_number(const char *number) {
    const std::size_t length = std::strlen(number);
    return length <= longest_number && std::strspn(number, "1234567890") == length;
}

struct r2_numbers {
    digit_tree tree{1, longest_number, currMaxPubTslTable + 1};
    numbered_pool<r2_signal> signals{currMaxPubTslRef};

    // The place of the number's signal, 0 when it does not exist.
    int find(const char *number) const {
        const c_Tsl_Number digits(number);
        const c_Tsl_Number_Status found = tree.Tsl_Number(digits);
        const bool exists = found.state == tsl_found && found.digits == digits.Get_Length();
        return exists ? static_cast<int>(found.ref - digit_tree::first_reference) : 0;
    }
};
std::optional<r2_numbers> numbers;

r2_numbers &all_numbers() { return numbers ? *numbers : numbers.emplace(); }

r2_signal signal_of(int type_of_call, int release_method, int release_timer) {
    return {static_cast<std::uint8_t>(type_of_call & 7), static_cast<std::uint8_t>(release_method & 7),
            static_cast<std::int16_t>(release_timer)};
}

}  // namespace

void clear_num_r2signal() { numbers.emplace(); }

int ctl_R2_CallNum(const char *number) { return is_call_number(number) ? r2_done : r2_refused; }

int insert_num_r2signal(const char *number, int type_of_call, int release_method, int release_timer) {
    auto &[tree, signals] = all_numbers();
    const int place = signals.add(signal_of(type_of_call, release_method, release_timer));
    if (place == 0) return r2_refused;
    if (is_call_number(number)) {
        const tsl_state state = tree.Create(number, digit_tree::first_reference + place, true);
        if (state == tsl_created || state == tsl_empty_number) return r2_done;
    }
    signals.release(place);
    return is_call_number(number) ? r2_refused : r2_bad_number;
}

int suppress_num_r2signal(const char *number) {
    if (!is_call_number(number)) return r2_bad_number;
    auto &all = all_numbers();
    const int place = all.find(number);
    if (place == 0) return r2_refused;
    all.tree.Cancel(number, true, 0);
    all.signals.release(place);
    return r2_done;
}

int modify_num_r2signal(const char *number, int type_of_call, bool change_type, int release_method,
                        bool change_method, int release_timer, bool change_timer) {
    if (!is_call_number(number)) return r2_bad_number;
    auto &all = all_numbers();
    const int place = all.find(number);
    if (place == 0) return r2_refused;
    r2_signal &signal = all.signals[place];
    const r2_signal changed = signal_of(type_of_call, release_method, release_timer);
    if (change_type) signal.type_of_call = changed.type_of_call;
    if (change_method) signal.release_method = changed.release_method;
    if (change_timer) signal.release_timer = changed.release_timer;
    return r2_done;
}

const r2_signal *ctl_R2_Num(const char *number) {
    const int place = is_call_number(number) ? all_numbers().find(number) : 0;
    return place == 0 ? nullptr : &numbers->signals[place];
}
