// The sixteen options of an IP domain, one bit each in the word t_ip_domain::facility2. A setter answers the
// changed word:
//
//   domain.facility2 = set_ipdom_opt3(1, domain.facility2);
#pragma once

#include <cstdint>

// Fields of an option word.
constexpr int get_option_ipdom(std::uint16_t word, int shift, int mask) { return (word & mask) >> shift; }
constexpr std::uint16_t set_boolean_option_ipdom(std::uint16_t word, bool on, int mask) {
    return static_cast<std::uint16_t>(on ? word | mask : word & ~mask);
}
constexpr std::uint16_t set_enum_option_ipdom(std::uint16_t word, int value, int shift, int mask) {
    return static_cast<std::uint16_t>((word & ~mask) + (value << shift));
}

// Only the first option has a name.
constexpr bool get_Voice_Services(std::uint16_t word) { return (word & 1) != 0; }
constexpr std::uint16_t set_Voice_Services(bool on, std::uint16_t word) {
    return set_boolean_option_ipdom(word, on, 1);
}

// The others go by their number. A value above 1 carries into the options that follow.
template <int option>
constexpr int get_ipdom_opt(std::uint16_t word) {
    return get_option_ipdom(word, option - 1, 1 << (option - 1));
}
template <int option>
constexpr std::uint16_t set_ipdom_opt(int value, std::uint16_t word) {
    return set_enum_option_ipdom(word, value, option - 1, 1 << (option - 1));
}

inline constexpr auto get_ipdom_opt2 = get_ipdom_opt<2>, get_ipdom_opt3 = get_ipdom_opt<3>,
                      get_ipdom_opt4 = get_ipdom_opt<4>, get_ipdom_opt5 = get_ipdom_opt<5>,
                      get_ipdom_opt6 = get_ipdom_opt<6>, get_ipdom_opt7 = get_ipdom_opt<7>,
                      get_ipdom_opt8 = get_ipdom_opt<8>, get_ipdom_opt9 = get_ipdom_opt<9>,
                      get_ipdom_opt10 = get_ipdom_opt<10>, get_ipdom_opt11 = get_ipdom_opt<11>,
                      get_ipdom_opt12 = get_ipdom_opt<12>, get_ipdom_opt13 = get_ipdom_opt<13>,
                      get_ipdom_opt14 = get_ipdom_opt<14>, get_ipdom_opt15 = get_ipdom_opt<15>,
                      get_ipdom_opt16 = get_ipdom_opt<16>;

inline constexpr auto set_ipdom_opt2 = set_ipdom_opt<2>, set_ipdom_opt3 = set_ipdom_opt<3>,
                      set_ipdom_opt4 = set_ipdom_opt<4>, set_ipdom_opt5 = set_ipdom_opt<5>,
                      set_ipdom_opt6 = set_ipdom_opt<6>, set_ipdom_opt7 = set_ipdom_opt<7>,
                      set_ipdom_opt8 = set_ipdom_opt<8>, set_ipdom_opt9 = set_ipdom_opt<9>,
                      set_ipdom_opt10 = set_ipdom_opt<10>, set_ipdom_opt11 = set_ipdom_opt<11>,
                      set_ipdom_opt12 = set_ipdom_opt<12>, set_ipdom_opt13 = set_ipdom_opt<13>,
                      set_ipdom_opt14 = set_ipdom_opt<14>, set_ipdom_opt15 = set_ipdom_opt<15>,
                      set_ipdom_opt16 = set_ipdom_opt<16>;
