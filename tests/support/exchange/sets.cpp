/*
 * Decides the model, board, keys and modules of a station from its kind and its number within that
 * kind. Nothing is stored per station, so everyone who asks about the same station gets the same
 * answer. The lists stand in the order of station_kind, which indexes them, and their lengths set
 * the mix: a model listed twice among seven gets two sevenths of the stations. The lists are built
 * at program start, so set_of must not be called while another file's globals are being
 * initialized.
 */
#include "support/exchange/sets.h"

#include <vector>

#include "hardware/board_types.h"
#include "support/exchange/racks.h"
#include "terminals/stations/sub_devices.h"

namespace {

constexpr int recorded_board = 99;  // analog lines over a digital link

// An agent has the model of the set at which he works, but no analog port of his own.
std::vector<installed_set> sets_of_operators(typterm with_port) {
    // Operators and agents share this order, so equal n gives both the same entry. Only the third
    // differs, reached by n = 4, 5, 18, 19 and so on. It stays over IP whichever model is passed.
    return {{xj2_set, jq32_board, 48, 0, {aom_20_keys}},
            {152, over_ip, 74},
            {with_port, over_ip, 28},
            {xj2_3g_set, jq32_board, 28},
            {kkwe_set, jq32_board, 8},
            {ip_phone_137, over_ip, 28},
            {122, jq32_board, 8}};
}

// By station_kind.
const std::vector<installed_set> models[station_kinds] = {
    // digital_sets
    {{xj2_3g_set, jq32_board, 88, 45, {aom_20_keys, aom_40_keys}},
     {jq_qev_c_set, jq32_board, 88, 0, {aom_electronic_labels}},
     {78, jq32_board, 32, 50},
     {xj2_set, jq32_board, 148, 45, {aom_40_keys, aom_40_keys, aom_40_keys}},
     {kkwe_set, jq32_board, 8, 12},
     {kwe_set, jq32_board, 14, 12},
     {le_set, jq32_board, 40, 12, {aom_20_keys}},
     {76, jq32_board, 28, 15},
     {jq_qev_a_set, jq32_board, 6, 12},
     {jq_qev_b_set, jq32_board, 84, 0, {aom_10_keys}},
     {121, jq32_board, 8, 12},
     {122, jq32_board, 8, 12},
     {kwe_3g_set, jq32_board, 14, 12},
     {124, jq32_board, 20, 12},
     {109, jq32_board, 2, 12}},
    // analog_sets
    {{12, own_analog_board, 0, 12}, {12, analog_board, 0, 12}},
    // older_ip_sets
    {{ip_phone_137, over_ip, 48, 45, {aom_20_keys}},
     {134, over_ip, 8, 12},
     {135, over_ip, 14, 12},
     {ip_phone_136, over_ip, 20, 12},
     {139, over_ip, 28, 45},
     {140, over_ip, 28, 45},
     {ip_terminal_141, over_ip, 28, 45}},
    // ip_sets
    {{152, over_ip, 88, 0, {aom_electronic_labels}},
     {148, over_ip, 6, 12},
     {150, over_ip, 74},
     {ip_qev_color_set, over_ip, 114, 0, {aom_40_keys}},
     {155, over_ip, 10, 12},
     {156, over_ip, 6, 12}},
    // sip_extensions
    {{159, over_ip, 10}},
    // sip_devices
    {{142, on_no_board}},
    // handsets
    {{gap_handset_behind_ip, on_no_board, 10, 12},
     {gap_set, on_no_board, 10, 12},
     {dect_set, on_no_board, 10, 12},
     {cordless_xj2_set, on_no_board, 28, 45},
     {second_dect_set, on_no_board, 10, 12},
     {127, on_no_board, 8, 12},
     {gap_handset_behind_ip, on_no_board, 10, 12}},
    // remote_extensions
    {{145, on_no_board, 10, 12}},
    // ghost_lines
    {{12, on_no_board}},
    // isdn_sets
    {{67, basic_board}},
    // older_sets
    {{32, analog_board, 30, 12, {aom_20_keys}},
     {33, analog_board, 10, 12},
     {37, analog_board, 10, 16},
     {30, analog_board},
     {38, own_analog_board}},
    // sets_with_port
    {{ip_set_with_port, over_ip, 28, 45}},
    // reception_sets
    {{xj2_set, jq32_board, 48, 0, {aom_20_keys}}},
    // hotel_rooms
    {{12, analog_board, 0, 12}, {kwe_3g_set, jq32_board, 14, 12}},
    // hotel_guests
    {{12, on_no_board}, {kwe_3g_set, on_no_board}},
    // operator_sets
    sets_of_operators(ip_set_with_port),
    // voice_servers
    {{12, recorded_board}},
    // team_supervisors
    {{xj2_set, jq32_board, 68, 0, {aom_40_keys}}},
    // agents
    sets_of_operators(xj2_3g_set),
};

}  // namespace

// Halving n first gives both partners the same model. With the 15 digital models, stations 0 and 1
// have the first, 28 and 29 the last, and 30 starts again. A kind needs at least one model, or the
// modulo divides by zero. The reference stays valid for the whole run.
const installed_set &set_of(station_kind kind, int n) { return models[kind][n / 2 % models[kind].size()]; }
