// Which set each station has. The stations of a kind take its models in turn, two by two: station n and its
// partner n ^ 1 have the same.
#pragma once

#include <array>

#include "support/exchange/site.h"
#include "terminals/type.h"

struct installed_set {
    typterm type;
    int board;                     // a type of board, or one of the two below
    int keys = 0;                  // with those of its modules
    int repertory = 0;             // entries
    std::array<int, 3> modules{};  // typ_AOM
};
constexpr int on_no_board = -1, over_ip = -2;
constexpr typterm ip_set_with_port = 133;

// Analog lines in the exchange's own racks, where those of `analog_board` are first of all in older ones.
constexpr int own_analog_board = 121;

const installed_set &set_of(station_kind kind, int n);

// Whether a data terminal hangs on the set.
inline bool has_data_port(station_kind kind, int n) {
    return kind == digital_sets && n % 2 != 0 && isJQ_XJ2(set_of(kind, n).type);
}

// Whether a data terminal is the station's own, wherever it hangs.
inline bool owns_data_terminal(const site &s, station_kind kind, int n) {
    if (kind == operator_sets) return n % 5 == 0 && n < s.logged_on_agents();
    return kind == agents ? n % 19 == 0 : kind == digital_sets && n % 2 == 0 && n < s.data_terminals / 2;
}

// Calls `visit` with the kind, the n and the set of each station.
void for_each_set(const site &s, const auto &visit) {
    for (int kind = 0; kind < station_kinds; ++kind)
        for (int n = 0; n < s.stations[kind].count; ++n)
            visit(station_kind(kind), n, set_of(station_kind(kind), n));
}
