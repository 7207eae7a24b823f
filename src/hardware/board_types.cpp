// The table of the types of boards, and the questions that take more than a look at a row.
#include "hardware/board_types.h"

#include <algorithm>
#include <array>

#include "base/trace.h"

namespace {

using enum board_home;
using enum daughter_family;
using enum board_trait;

// Where boards may stand in a media gateway: positions in some racks, and how many boards they take.

constexpr std::uint32_t rack31 = rackTypeBit(short_gateway_rack), rack32 = rackTypeBit(medium_gateway_rack),
                        rack33 = rackTypeBit(long_gateway_rack), rack36 = rackTypeBit(gateway_by_itself),
                        rack31_33 = rack31 | rack32 | rack33;
constexpr std::uint32_t main_rack = roleBit(mg_main), first_expansion = roleBit(mg_first_expansion),
                        second_expansion = roleBit(mg_second_expansion),
                        expansion = first_expansion | second_expansion, any_rack = main_rack | expansion;

constexpr MgRealRule main_slot[] = {{rack31_33, main_rack, 0, 0, 1}};
constexpr MgRealRule own_slot[] = {{rack36, any_rack, 0, 0, 1}};
constexpr MgRealRule expansion_slot[] = {{rack31_33 | rack36, expansion, 0, 0, 1}};
constexpr MgRealRule link_slots[] = {{rack31_33, expansion, 26, 26, 2}, {rack31_33, expansion, 27, 27, 2}};
constexpr MgRealRule analog_gateway[] = {{rack31, main_rack, 1, 2, 1}, {rack31, expansion, 1, 2, 2},
                                         {rack32, main_rack, 1, 5, 2}, {rack32, expansion, 1, 5, 3},
                                         {rack33, main_rack, 1, 4, 2}, {rack33, expansion, 1, 4, 3}};
constexpr MgRealRule conference_gateway[] = {
    {rack31, any_rack, 1, 2, 1}, {rack32, any_rack, 1, 5, 2}, {rack33, any_rack, 1, 4, 2}};
constexpr MgRealRule low_half[] = {
    {rack31, any_rack, 1, 2, 2}, {rack32, any_rack, 1, 5, 5}, {rack33, any_rack, 1, 4, 4}};
constexpr MgRealRule access_board[] = {
    {rack31, any_rack, 1, 2, 2}, {rack32, any_rack, 1, 5, 5}, {rack33 | rack36, any_rack, 1, 8, 7, 7}};
constexpr MgRealRule trunk_board[] = {{rack31, any_rack, 1, 2, 2},  {rack32, any_rack, 1, 5, 5},
                                      {rack33, main_rack, 1, 1, 4}, {rack33, main_rack, 5, 8, 4, 7},
                                      {rack33, expansion, 1, 1, 5}, {rack33, expansion, 5, 8, 5},
                                      {rack36, any_rack, 2, 7, 6}};
constexpr MgRealRule mixed_board[] = {
    {rack31, any_rack, 1, 2, 2}, {rack32, any_rack, 1, 5, 3}, {rack33 | rack36, any_rack, 1, 4, 3}};
constexpr MgRealRule one_a_rack[] = {
    {rack31, any_rack, 1, 2, 1}, {rack32, any_rack, 1, 5, 1}, {rack33, any_rack, 1, 8, 1}};
constexpr MgRealRule whole_rack[] = {
    {rack31, any_rack, 1, 2, 2}, {rack32, any_rack, 1, 5, 5}, {rack33, any_rack, 1, 8, 8}};
constexpr MgRealRule radio_board[] = {{rack31, any_rack, 1, 2, 1},
                                      {rack32, any_rack, 1, 5, 3},
                                      {rack33, main_rack, 1, 8, 3, 7},
                                      {rack33, expansion, 1, 8, 3},
                                      {rack36, any_rack, 1, 7, 7}};
constexpr MgRealRule voice_mail_slot[] = {{rack31, main_rack, 1, 1, 1}};

// Most boards fit anywhere. Some are unknown to the smallest rack, most to the rack that is a gateway alone.
constexpr MgRealRule anywhere[] = {{rack31, any_rack, 1, 2, 2},
                                   {rack32, any_rack, 1, 5, 5},
                                   {rack33, main_rack, 1, 8, 7, 7},
                                   {rack33, expansion, 1, 8, 8},
                                   {rack36, any_rack, 1, 7, 7}};
constexpr std::span<const MgRealRule> every_rack = anywhere, but_36 = every_rack.first(4),
                                      but_31 = every_rack.subspan(1), only_32_33 = every_rack.subspan(1, 3);

// The virtual boards that a board brings along. Most go to any free position behind the real ones.

constexpr int any_position = MgVirtualRule::any_position;
template <t_cmip_board... types>
constexpr std::array<MgVirtualRule, 2 * sizeof...(types)> with_virtual = [] {
    std::array<MgVirtualRule, 2 * sizeof...(types)> rules{};
    auto rule = rules.begin();
    for (const t_cmip_board type : {types...}) {
        *rule++ = {main_rack, any_position, type, 0, true, 9, 22};
        *rule++ = {expansion, any_position, type, 0, true, 9, 25};
    }
    return rules;
}();
constexpr MgVirtualRule hvk_of_main_rack[] = {{main_rack, any_position, virtual_hvk_board, 0, false, 27, 27}};
constexpr MgVirtualRule hvk_of_own_rack[] = {{any_rack, any_position, virtual_hvk_board, 0, true, 27, 27}};
// The main rack has the near end of each link to an expansion rack.
constexpr MgVirtualRule near_ends[] = {{first_expansion, 26, 40, mg_main, false, 23, 23},
                                       {first_expansion, 27, 40, mg_main, false, 24, 24},
                                       {second_expansion, 26, 40, mg_main, false, 25, 25},
                                       {second_expansion, 27, 40, mg_main, false, 26, 26}};

// Ordered by type. board_types.h says what the columns mean. Boards of the kind cpl_bra have fewer terminals
// in a two_bus_rack, and those of type 110 accesses only without Ethernet.
constexpr board_type board_types[] = {
    // clang-format off
    // Boards of KRV3 racks.
    {.type = 0, .kind = CPL_JQ, .last_term = 15, .equipments = 32, .traits = migrated_sets},
    {.type = 1, .kind = CPL_JQ, .last_term = 31, .equipments = 32, .traits = migrated_sets},
    {.type = 2, .kind = cpl_z, .last_term = 11, .aux1_last = 67, .equipments = 24, .range = {64, 67},
     .parameters = 150, .traits = migrated_lines | taju_channels},
    {.type = 3, .kind = cpl_z, .last_term = 23, .aux1_last = 67, .equipments = 24, .range = {64, 67},
     .parameters = 150, .traits = migrated_lines | taju_channels},
    {.type = 4, .kind = cpl_k651, .equipments = 1, .range = {64, 76}},
    {.type = 5, .kind = cpl_k651, .equipments = 1, .range = {64, 113}},
    {.type = 6, .kind = cpl_k651, .equipments = 1, .range = {64, 113}},
    {.type = 7, .kind = 10, .traits = links_racks | int1_link},
    {.type = 8, .kind = 9, .traits = links_racks | int1_link},
    {.type = 9, .kind = cpl_cpu, .cpu_generation = 5},
    {.type = 10, .kind = cpl_uq2, .traits = not_on_pc},
    {.type = 11, .kind = 4, .last_term = 30, .aux1_last = 71, .aux2_last = 79, .equipments = 128,
     .traits = source_of_clock},
    {.type = 12, .kind = cpl_bra, .last_term = 7, .equipments = 80, .accesses = 8, .access_types = "2"},
    {.type = 13, .kind = cpl_pra, .last_term = 0, .equipments = 31, .accesses = 1, .access_types = "1"},
    {.type = 14, .kind = 3, .last_term = 3, .equipments = 31, .accesses = 4, .access_types = "12",
     .traits = carries_36_trunks},
    {.type = 15, .kind = 16, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67}},
    {.type = 16, .kind = 16, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67}},
    {.type = 17, .kind = 17, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67}},
    {.type = 18, .kind = 17, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67}},
    {.type = 19, .kind = 7, .last_term = 7, .aux1_last = 71, .equipments = 8, .range = {64, 71}},
    {.type = 20, .kind = 7, .last_term = 7, .aux1_last = 71, .equipments = 8, .range = {64, 71}},
    {.type = 21, .kind = 23, .last_term = 3, .equipments = 4},
    {.type = 22, .kind = 17, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67},
     .parameters = 150},
    {.type = 23, .kind = 19, .last_term = 1, .equipments = 2},
    {.type = 24, .kind = CPL_DSI, .last_term = 3, .equipments = 4},
    {.type = 25, .kind = cpl_data_protocol_4, .last_term = 0, .equipments = 1, .access_types = "5",
     .traits = source_of_clock},
    {.type = 26, .kind = cpl_data_protocol_8, .last_term = 0, .equipments = 1, .access_types = "6",
     .traits = source_of_clock},
    {.type = 27, .kind = cpl_r950},
    {.type = 28, .kind = 8, .last_term = 7, .equipments = 8},
    {.type = 29, .kind = 31, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67}},
    {.type = 30, .kind = no_coupler_kind, .traits = not_on_pc},
    {.type = 31, .kind = cpl_cpu},
    {.type = 32, .access_types = "4"},
    {.type = 35, .kind = 31, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67}},
    {.type = 36, .kind = cpl_hvk, .equipments = 128},
    {.type = 38, .kind = 4, .last_term = 30, .aux1_last = 71, .aux2_last = 79, .equipments = 128,
     .traits = source_of_clock},
    {.type = 39, .kind = 32, .last_term = 7, .aux1_last = 71, .equipments = 8, .range = {64, 71}},
    {.type = 40, .kind = 24, .traits = links_racks | link_in_view},
    {.type = 41, .kind = 25, .places = link_slots, .brings = near_ends,
     .traits = links_racks | of_the_rack | link_in_view},
    {.type = 42, .kind = 26, .traits = links_racks},
    {.type = 43, .kind = no_coupler_kind, .traits = not_on_pc},
    {.type = 44, .kind = cpl_voice_mail_without_terminals},
    {.type = 45, .kind = 37, .last_term = 7, .equipments = 8},
    {.type = 46, .kind = 38, .last_term = 7, .equipments = 8},
    {.type = 47, .kind = cpl_dect, .equipments = 8, .range = {64, 67}, .base_stations = 2,
     .traits = source_of_clock},
    {.type = 48, .kind = cpl_dect, .equipments = 8, .range = {64, 67}, .base_stations = 4,
     .traits = source_of_clock},
    {.type = 49, .kind = cpl_r970},
    {.type = 50, .kind = cpl_y390},
    {.type = 51, .kind = cpl_k7080},
    {.type = 52, .kind = cpl_bra, .last_term = 7, .equipments = 80, .accesses = 8, .access_types = "2",
     .traits = other_bus_slots},
    {.type = 53, .kind = cpl_pra, .last_term = 0, .equipments = 31, .accesses = 1, .access_types = "1",
     .traits = mute_setting | ss7_setting},
    {.type = 54, .kind = 3, .last_term = 3, .equipments = 31, .accesses = 4, .access_types = "12",
     .traits = other_bus_slots | carries_36_trunks},
    {.type = 55, .kind = 26, .traits = links_racks | kx2_link | source_of_clock},
    {.type = 56, .kind = 26, .traits = links_racks | kx2_link | source_of_clock},
    {.type = 57, .kind = 41, .last_term = 7, .aux1_last = 71, .equipments = 8, .range = {64, 71},
     .parameters = 150, .traits = australian_circuits},
    {.type = 58, .kind = 4, .last_term = 30, .aux1_last = 71, .aux2_last = 79, .equipments = 128,
     .parameters = 150, .traits = source_of_clock | faces_taju},
    {.type = 65, .kind = cpl_cpu, .cpu_generation = 5, .traits = keeps_all_ip},
    {.type = 66, .kind = 43, .last_term = 5, .aux1_last = 72, .equipments = 6, .range = {64, 72},
     .parameters = 150, .traits = tones_setting},
    {.type = 67, .kind = 42, .last_term = 3, .aux1_last = 70, .equipments = 4, .range = {64, 70},
     .parameters = 150, .traits = tones_setting},
    {.type = 71, .kind = cpl_more_circuits_in_russia, .last_term = 7, .aux1_last = 78, .equipments = 128},
    {.type = 72, .traits = not_on_pc},
    {.type = 73, .kind = cpl_clock, .last_term = 0, .equipments = 1, .traits = source_of_clock},
    {.type = 74, .kind = 24, .far_end = 75, .traits = links_racks},
    {.type = 75, .kind = 25, .far_end = 74, .traits = links_racks | leads_further},
    {.type = 76, .kind = cpl_dect, .equipments = 8, .range = {64, 67}, .base_stations = 4,
     .traits = source_of_clock},
    {.type = 77, .kind = cpl_voice_mail_in_any_crystal, .last_term = 7, .equipments = 8},
    {.type = 79, .kind = cpl_cpu, .cpu_generation = 5, .traits = w124},
    {.type = 80, .kind = cpl_cpu, .cpu_generation = 5},
    {.type = 81, .kind = cpl_data_protocol_4, .last_term = 0, .equipments = 1, .access_types = "5",
     .traits = source_of_clock},
    {.type = 82, .kind = cpl_data_protocol_8, .last_term = 0, .equipments = 1, .access_types = "6",
     .traits = source_of_clock},
    {.type = 85, .kind = 51},
    {.type = 86, .kind = 52},
    {.type = 87, .kind = 53, .last_term = 11, .equipments = 128, .atm_ports = 6, .atm_band_width = 25000},
    {.type = 88, .kind = 53, .last_term = 9, .equipments = 128, .atm_ports = 2, .atm_band_width = 34000},
    {.type = 89, .kind = 53, .last_term = 9, .equipments = 10, .atm_ports = 1},
    {.type = 90, .kind = cpl_atm_with_terminal, .last_term = 1, .equipments = 2},
    {.type = 91, .kind = cpl_atm_without_terminal, .traits = needs_jkf_position},
    {.type = 92, .kind = 50, .traits = needs_jkf_position},
    {.type = 98, .kind = 43, .last_term = 5, .aux1_last = 72, .equipments = 6, .range = {64, 72},
     .parameters = 150},
    {.type = 99, .kind = cpl_line_recording, .last_term = 30, .aux1_last = 71, .aux2_last = 79,
     .equipments = 128, .parameters = 150},
    {.type = 100, .kind = 59, .last_term = 3, .equipments = 4, .accesses = 4, .access_types = "7",
     .virtual_accesses = {0, 4}, .traits = rxv},
    {.type = 101, .kind = 60, .last_term = 4, .equipments = 5, .accesses = 5, .access_types = "17",
     .virtual_accesses = {1, 4}, .traits = rxv},
    {.type = 102, .kind = 61, .last_term = 8, .equipments = 45, .accesses = 9, .access_types = "222247",
     .virtual_accesses = {5, 4}, .fixed_access = 4, .traits = rxv},
    {.type = 103, .kind = cpl_dect, .equipments = 8, .range = {64, 67}, .base_stations = 4,
     .traits = source_of_clock},
    {.type = 104, .kind = cpl_pra, .last_term = 0, .equipments = 31, .accesses = 1, .access_types = "1",
     .traits = ss7_setting},
    {.type = 107, .kind = CPL_JQ, .last_term = 31, .equipments = 32},
    {.type = 108, .kind = 31, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67}},
    {.type = 109, .kind = CPL_DPT1, .last_term = 1, .aux1_last = 83, .equipments = 84, .accesses = 2,
     .access_types = "8", .parameters = 150, .traits = dpt1_auxiliary},
    {.type = 110, .kind = cpl_rxve, .last_term = 0, .equipments = 1, .accesses = 9, .access_types = "47",
     .virtual_accesses = {1, 8}, .fixed_access = 0, .traits = rxv},
    {.type = 111, .kind = 54, .last_term = 251, .equipments = 252, .accesses = 252, .access_types = "1",
     .atm_ports = 1},
    {.type = 112, .kind = 55, .last_term = 251, .equipments = 252, .accesses = 252, .access_types = "1",
     .atm_ports = 1},
    {.type = 113, .kind = 41, .last_term = 7, .aux1_last = 83, .equipments = 8, .range = {64, 83},
     .parameters = 150, .traits = clip_setting | australian_circuits},
    {.type = 114, .kind = cpl_dect, .equipments = 8, .range = {64, 67}, .traits = source_of_clock},
    {.type = 116, .kind = 64, .last_term = 0, .equipments = 1, .traits = remote_rxv | rxv},
    {.type = 117, .kind = 65, .last_term = 1, .equipments = 2, .accesses = 1, .access_types = "10",
     .traits = remote_rxv | rxv},
    {.type = 118, .kind = 66, .last_term = 5, .equipments = 42, .accesses = 5, .access_types = "222240",
     .fixed_access = 4, .traits = remote_rxv | rxv},
    {.type = 119, .kind = cpl_rxv_with_trunk, .last_term = 4, .equipments = 41, .accesses = 5,
     .access_types = "222240", .fixed_access = 4, .traits = rxv},
    {.type = 120, .kind = cpl_z, .last_term = 11, .aux1_last = 71, .equipments = 24, .range = {64, 71},
     .parameters = 150, .traits = migrated_lines | taju_channels},
    {.type = 121, .kind = cpl_z, .last_term = 23, .aux1_last = 71, .equipments = 24, .range = {64, 71},
     .parameters = 150, .traits = migrated_lines | taju_channels},
    {.type = 122, .kind = cpl_z, .last_term = 19, .aux1_last = 71, .equipments = 24, .range = {64, 108},
     .parameters = 150, .traits = voice_guides | migrated_lines | taju_channels},
    {.type = 123, .kind = cpl_cpu, .cpu_generation = 5, .traits = w124},
    {.type = 124, .kind = 31, .last_term = 7, .aux1_last = 67, .equipments = 8, .range = {64, 67}},
    {.type = 125, .kind = 43, .last_term = 3, .aux1_last = 72, .equipments = 4, .range = {64, 72},
     .parameters = 150, .traits = tones_setting},
    {.type = 126, .kind = cpl_wkp, .last_term = 0, .equipments = 1, .traits = rxv},
    {.type = 127, .kind = cpl_korvua, .last_term = 1, .equipments = 2, .accesses = 2,
     .daughters = korvu_daughters, .traits = korvu | keeps_all_ip},
    {.type = 128, .kind = cpl_zlb, .daughters = korvu_daughters, .traits = korvu},
    {.type = 129, .kind = cpl_dect, .equipments = 8, .range = {64, 67}, .base_stations = 8,
     .traits = source_of_clock},
    {.type = 130, .kind = cpl_cpu, .cpu_generation = 5},
    {.type = 131, .kind = cpl_uq2, .traits = not_on_pc},
    {.type = 132, .kind = cpl_cpu, .cpu_generation = 6, .last_term = 9, .aux1_last = 77, .equipments = 10,
     .range = {64, 110}, .traits = voice_guides | w124},
    {.type = 134, .kind = cpl_dfn_access, .last_term = 3, .equipments = 4, .accesses = 4,
     .access_types = "1"},
    {.type = 135, .kind = cpl_korvu_of_pc, .last_term = 1, .equipments = 2, .daughters = korvu_daughters,
     .traits = korvu},
    {.type = 136, .kind = 24, .traits = dovram | source_of_clock},
    {.type = 137, .kind = 78, .last_term = 15, .equipments = 16},
    {.type = 138, .kind = 79, .last_term = 15, .equipments = 16},
    {.type = 139, .kind = cpl_z, .last_term = 31, .aux1_last = 77, .equipments = 32, .range = {64, 77},
     .parameters = 300, .traits = sends_clip | wide_auxiliary | migrated_lines | taju_channels},
    {.type = 142, .kind = cpl_hvk, .equipments = 224},
    {.type = 143, .kind = cpl_z, .last_term = 253, .equipments = 254},
    {.type = 144, .kind = cpl_dect, .equipments = 8, .range = {64, 67}, .traits = source_of_clock},
    {.type = 145, .kind = cpl_without_mutual_aid, .last_term = 16, .equipments = 17, .accesses = 17,
     .access_types = "47", .virtual_accesses = {1, 16}, .fixed_access = 0, .daughters = korvu_daughters,
     .traits = rxv},
    {.type = 146, .kind = cpl_dpt1_recording, .last_term = 1, .aux1_last = 83, .equipments = 84,
     .accesses = 1, .access_types = "9", .parameters = 150, .traits = dpt1_auxiliary},
    {.type = 148, .kind = 88, .last_term = 1, .equipments = 2, .accesses = 2, .access_types = "1",
     .traits = mute_setting | ss7_setting},
    {.type = 149, .kind = cpl_cpu, .cpu_generation = 7, .last_term = 9, .aux1_last = 77, .equipments = 10,
     .range = {64, 110}, .traits = keeps_all_ip},
    {.type = 150, .kind = cpl_vunq},
    {.type = 151, .kind = CPL_JQ, .last_term = 31, .equipments = 32},
    {.type = 152, .kind = cpl_z, .last_term = 31, .aux1_last = 77, .equipments = 32, .range = {64, 77},
     .parameters = 300, .traits = sends_clip | wide_auxiliary | taju_channels},
    {.type = 153, .kind = 24, .traits = links_racks},
    {.type = 154, .kind = 24, .far_end = 155, .traits = links_racks},
    {.type = 155, .kind = 25, .far_end = 154, .traits = links_racks | leads_further},
    {.type = 156, .kind = 24, .traits = dovram | source_of_clock},
    {.type = 157, .kind = cpl_data_protocol_4, .last_term = 0, .equipments = 1, .access_types = "5",
     .traits = source_of_clock},
    {.type = 158, .kind = cpl_data_protocol_8, .last_term = 0, .equipments = 1, .access_types = "6",
     .traits = source_of_clock},
    {.type = 161, .kind = cpl_cpu, .cpu_generation = 7, .last_term = 9, .aux1_last = 77, .equipments = 10,
     .range = {64, 110}, .traits = keeps_all_ip},
    {.type = 162, .kind = cpl_korvua, .last_term = 1, .equipments = 2, .accesses = 2,
     .daughters = third_daughters, .traits = korvu | keeps_all_ip | module_as_other},
    {.type = 163, .kind = cpl_zlb, .daughters = third_daughters, .traits = korvu | module_as_main},
    {.type = 164, .kind = cpl_z, .last_term = 31, .aux1_last = 77, .equipments = 32, .range = {64, 77},
     .parameters = 300, .traits = sends_clip | wide_auxiliary},
    {.type = 165, .kind = cpl_vunq, .traits = module_as_main},
    // Boards of the older racks: k651 and k7080, R950, R970, Y390.
    {.type = 302, .home = k651_rack, .circuits = 8, .code = 4},
    {.type = 303, .home = k651_rack, .circuits = 4, .code = 10},
    {.type = 304, .home = k651_rack, .circuits = 4, .code = 10},
    {.type = 305, .home = k651_rack, .circuits = 2, .code = 11},
    {.type = 306, .home = k651_rack, .circuits = 2, .code = 15},
    {.type = 307, .home = k651_rack, .circuits = 4, .code = 15},
    {.type = 308, .home = k651_rack, .circuits = 4, .code = 11},
    {.type = 309, .home = k651_rack, .circuits = 16, .code = 16, .traits = auxiliary_board},
    {.type = 310, .home = k651_rack, .circuits = 8, .code = 3, .traits = auxiliary_board},
    {.type = 311, .home = k651_rack, .circuits = 8, .code = 20, .traits = auxiliary_board},
    {.type = 312, .home = k651_rack, .circuits = 8, .code = 6, .traits = terminal_board},
    {.type = 313, .home = k651_rack, .circuits = 16, .code = 6, .traits = terminal_board},
    {.type = 314, .home = k651_rack, .circuits = 16, .code = 7, .traits = terminal_board},
    {.type = 315, .home = k651_rack, .circuits = 4, .code = 4},
    {.type = 316, .home = k651_rack, .circuits = 4, .code = 11},
    {.type = 317, .home = k651_rack, .circuits = 4, .code = 4},
    {.type = 318, .home = k651_rack, .circuits = 8, .code = 4},
    {.type = 319, .home = k651_rack, .circuits = 4, .code = 26},
    {.type = 320, .home = k651_rack, .circuits = 4, .code = 10},
    {.type = 321, .home = k651_rack, .circuits = 2, .code = 11},
    {.type = 322, .home = k651_rack, .circuits = 4, .code = 33},
    {.type = 323, .home = k651_rack},
    {.type = 324, .home = k651_rack},
    {.type = 325, .home = k651_rack, .circuits = 4, .code = 10},
    {.type = 326, .home = k651_rack, .circuits = 4, .code = 10},
    {.type = 420, .home = r950_rack, .circuits = 8, .code = 32},
    {.type = 421, .home = r950_rack, .circuits = 16, .code = 32},
    {.type = 422, .home = r950_rack, .circuits = 8, .code = 33},
    {.type = 423, .home = r950_rack, .circuits = 4, .code = 34},
    {.type = 424, .home = r950_rack, .circuits = 4, .code = 37},
    {.type = 425, .home = r950_rack, .circuits = 8, .code = 53},
    {.type = 450, .home = r970_rack, .circuits = 8, .code = 1},
    {.type = 451, .home = r970_rack, .circuits = 16, .code = 2},
    {.type = 452, .home = r970_rack, .circuits = 2, .code = 3},
    {.type = 453, .home = r970_rack, .circuits = 4, .code = 4},
    {.type = 454, .home = r970_rack, .circuits = 2, .code = 5},
    {.type = 455, .home = r970_rack, .circuits = 2, .code = 6},
    {.type = 456, .home = r970_rack, .circuits = 8, .code = 7},
    {.type = 457, .home = r970_rack, .circuits = 4, .code = 8},
    {.type = 458, .home = r970_rack, .circuits = 4, .code = 9},
    {.type = 460, .home = y390_rack, .circuits = 16, .code = 3},
    {.type = 461, .home = y390_rack, .circuits = 8, .code = 2},
    {.type = 462, .home = y390_rack, .circuits = 8, .code = 11},
    // Boards that stand for equipment elsewhere, and one without a rack of its own.
    {.type = 499, .home = no_rack, .kind = CPL_JQ, .last_term = 253, .equipments = 254},
    {.type = 500, .home = no_rack, .kind = 94, .equipments = 128},
    {.type = 613, .home = no_rack, .kind = cpl_morvo, .last_term = 0, .equipments = 1, .accesses = 1},
    // Boards of media gateways.
    {.type = 630, .home = gateway_rack, .kind = cpl_wfs, .last_term = 0, .equipments = 1, .accesses = 1,
     .daughters = gateway_daughters, .places = main_slot, .brings = hvk_of_main_rack, .traits = korvu},
    {.type = 631, .home = gateway_rack, .kind = cpl_korvua, .last_term = 1, .equipments = 2, .accesses = 2,
     .daughters = gateway_daughters, .places = analog_gateway, .brings = with_virtual<645>, .traits = korvu},
    {.type = 632, .home = gateway_rack, .kind = CPL_JQ, .last_term = 3, .equipments = 4, .places = but_36,
     .traits = gateway_only | movable | on_zvq | zvq_terminals},
    {.type = 633, .home = gateway_rack, .kind = CPL_JQ, .last_term = 7, .equipments = 8, .places = but_36,
     .traits = gateway_only | movable | on_zvq | zvq_terminals},
    {.type = 634, .home = gateway_rack, .kind = CPL_JQ, .last_term = 15, .equipments = 16, .places = low_half,
     .traits = movable},
    {.type = 635, .home = gateway_rack, .kind = cpl_z, .last_term = 3, .equipments = 4, .parameters = 150,
     .places = but_36, .traits = sends_clip | gateway_only | movable | on_zvq | zvq_terminals},
    {.type = 636, .home = gateway_rack, .kind = cpl_z, .last_term = 7, .equipments = 8, .parameters = 150,
     .places = but_36, .traits = sends_clip | gateway_only | movable | on_zvq | zvq_terminals},
    {.type = 637, .home = gateway_rack, .kind = cpl_z, .last_term = 15, .equipments = 16, .parameters = 150,
     .places = but_36, .traits = sends_clip | gateway_only | movable},
    {.type = 638, .home = gateway_rack, .kind = cpl_bra, .last_term = 1, .equipments = 20, .accesses = 2,
     .access_types = "2", .places = access_board,
     .traits = other_bus_slots | in_single_rack | gateway_only | on_zvq | zvq_terminals},
    {.type = 639, .home = gateway_rack, .kind = cpl_bra, .last_term = 3, .equipments = 40, .accesses = 4,
     .access_types = "2", .places = access_board,
     .traits = other_bus_slots | in_single_rack | gateway_only | on_zvq | zvq_terminals},
    {.type = 640, .home = gateway_rack, .kind = cpl_bra, .last_term = 7, .equipments = 80, .accesses = 8,
     .access_types = "2", .places = access_board,
     .traits = other_bus_slots | in_single_rack | gateway_only | on_zvq},
    {.type = 641, .home = gateway_rack, .kind = 41, .last_term = 1, .aux1_last = 83, .equipments = 8,
     .range = {64, 83}, .parameters = 150, .places = every_rack,
     .traits = clip_setting | in_single_rack | plain_part},
    {.type = 642, .home = gateway_rack, .kind = 41, .last_term = 3, .aux1_last = 83, .equipments = 8,
     .range = {64, 83}, .parameters = 150, .places = every_rack,
     .traits = clip_setting | in_single_rack | plain_part},
    {.type = 643, .home = gateway_rack, .kind = 41, .last_term = 7, .aux1_last = 83, .equipments = 8,
     .range = {64, 83}, .parameters = 150, .places = trunk_board,
     .traits = clip_setting | in_single_rack | plain_part},
    {.type = 644, .home = gateway_rack, .kind = cpl_zvq, .parameters = 150, .places = mixed_board},
    {.type = 645, .home = gateway_rack, .kind = cpl_hvk, .equipments = 16, .range = {32, 127},
     .places = expansion_slot, .traits = in_single_rack | of_the_rack | detects_tones},
    {.type = 646, .home = gateway_rack, .kind = CPL_DPT1, .last_term = 0, .equipments = 84, .accesses = 1,
     .access_types = "9", .parameters = 150, .places = every_rack, .traits = in_single_rack | gateway_only},
    {.type = 647, .home = gateway_rack, .kind = cpl_pra, .last_term = 0, .equipments = 31, .accesses = 1,
     .access_types = "1", .places = but_36},
    {.type = 648, .home = gateway_rack, .kind = cpl_owu, .last_term = 15, .equipments = 16,
     .places = voice_mail_slot},
    {.type = 649, .home = gateway_rack, .kind = cpl_zvq, .parameters = 150,
     .brings = with_virtual<639, 633, 635>, .traits = sends_clip},
    {.type = 650, .home = gateway_rack, .kind = cpl_zvq, .parameters = 150,
     .brings = with_virtual<639, 632, 636>, .traits = sends_clip},
    {.type = 651, .home = gateway_rack, .kind = cpl_zvq, .parameters = 150,
     .brings = with_virtual<638, 632, 635>, .traits = sends_clip},
    {.type = 652, .home = gateway_rack, .kind = cpl_zvq, .parameters = 150, .brings = with_virtual<633, 635>,
     .traits = sends_clip | movable},
    {.type = 653, .home = gateway_rack, .kind = cpl_zvq, .parameters = 150, .brings = with_virtual<632, 636>,
     .traits = sends_clip | movable},
    {.type = 654, .home = gateway_rack, .kind = cpl_zvq, .parameters = 150, .brings = with_virtual<632, 635>,
     .traits = sends_clip | movable},
    {.type = 655, .home = gateway_rack, .kind = no_coupler_kind, .places = one_a_rack},
    {.type = 656, .home = gateway_rack, .kind = no_coupler_kind, .places = whole_rack},
    {.type = 657, .home = gateway_rack, .kind = 31, .last_term = 1, .aux1_last = 67, .equipments = 2,
     .range = {64, 67}, .parameters = 150, .places = only_32_33, .traits = unequipped_auxiliary},
    {.type = 658, .home = gateway_rack, .kind = 31, .last_term = 3, .aux1_last = 67, .equipments = 4,
     .range = {64, 67}, .parameters = 150, .places = only_32_33, .traits = unequipped_auxiliary},
    {.type = 659, .home = gateway_rack, .kind = 85, .last_term = 1, .equipments = 2, .parameters = 150,
     .places = but_31},
    {.type = 660, .home = gateway_rack, .kind = 85, .last_term = 3, .equipments = 4, .parameters = 150,
     .places = but_31},
    {.type = 661, .home = gateway_rack, .kind = 4, .last_term = 30, .equipments = 128, .parameters = 150,
     .places = radio_board, .traits = source_of_clock | faces_taju | in_single_rack},
    {.type = 662, .home = gateway_rack, .kind = cpl_data_protocol_8, .last_term = 0, .equipments = 1,
     .access_types = "6", .places = but_36, .traits = source_of_clock},
    {.type = 663, .home = gateway_rack, .kind = cpl_data_protocol_4, .last_term = 0, .equipments = 1,
     .access_types = "5", .places = but_36, .traits = source_of_clock},
    {.type = 664, .home = gateway_rack, .kind = cpl_dpt1_recording, .last_term = 0, .equipments = 84,
     .accesses = 1, .access_types = "9", .parameters = 150, .places = but_36, .traits = gateway_only},
    {.type = 665, .home = gateway_rack, .kind = cpl_line_recording, .last_term = 30, .equipments = 128,
     .parameters = 150, .places = but_36},
    {.type = 666, .home = gateway_rack, .kind = cpl_korvua, .last_term = 1, .equipments = 2, .accesses = 2,
     .places = conference_gateway, .brings = with_virtual<645>},
    {.type = 667, .home = gateway_rack, .kind = 25, .places = own_slot, .brings = hvk_of_own_rack,
     .traits = in_single_rack | of_the_rack | link_in_view | detects_tones},
    {.type = 668, .home = gateway_rack, .kind = cpl_wfs, .last_term = 0, .equipments = 1, .accesses = 1,
     .daughters = third_daughters, .places = main_slot, .brings = hvk_of_main_rack,
     .traits = korvu | of_the_rack | module_as_main},
    {.type = 669, .home = gateway_rack, .kind = cpl_korvua, .last_term = 1, .equipments = 2, .accesses = 2,
     .daughters = third_daughters, .places = analog_gateway, .brings = with_virtual<645>,
     .traits = korvu | module_as_other},
    {.type = 670, .home = gateway_rack, .kind = cpl_korvua, .last_term = 1, .equipments = 2, .accesses = 2,
     .places = conference_gateway, .brings = with_virtual<645>},
    {.type = 671, .home = gateway_rack, .kind = no_coupler_kind, .places = one_a_rack},
    {.type = 672, .home = gateway_rack, .kind = cpl_z, .last_term = 3, .equipments = 4, .parameters = 150,
     .places = but_36, .traits = sends_clip | gateway_only | movable | on_zvq | zvq_terminals},
    {.type = 673, .home = gateway_rack, .kind = cpl_z, .last_term = 7, .equipments = 8, .parameters = 150,
     .places = but_36, .traits = sends_clip | gateway_only | movable | on_zvq | zvq_terminals},
    {.type = 674, .home = gateway_rack, .kind = cpl_z, .last_term = 15, .equipments = 16, .parameters = 150,
     .places = but_36, .traits = sends_clip | gateway_only | movable},
    // What stands for no board.
    {.type = 9998, .home = no_rack, .kind = no_coupler_kind},
    {.type = 9999, .home = no_rack, .kind = no_coupler_kind},
    // clang-format on
};
static_assert(std::ranges::adjacent_find(board_types, std::ranges::greater_equal{}, &board_type::type) ==
                  std::end(board_types),
              "The types stand in their order, and each has one row");

constexpr board_type no_such_board = {.home = no_rack};

// Numbers between those of the KRV3 boards belong to them too.
constexpr t_cmip_board last_krv3_type = [] {
    t_cmip_board last = 0;
    for (const board_type &row : board_types)
        if (row.home == krv3_rack) last = row.type;
    return last;
}();

}  // namespace

const board_type &type_of_board(t_cmip_board type) {
    const auto row = std::ranges::lower_bound(board_types, type, {}, &board_type::type);
    return row != std::end(board_types) && row->type == type ? *row : no_such_board;
}

std::span<const board_type> all_board_types() { return board_types; }

bool krv3BoardType(t_cmip_board type) { return type >= 0 && type <= last_krv3_type; }

int compute_nb_acces(t_cmip_board type, int ethernet_used) {
    if (type == rxve_board && ethernet_used != without_ethernet) return ethernet_used == own_ethernet ? 1 : 0;
    if (cmip_krv3_board_type(type) == cpl_pra) Trace("Valeur nombre acces = 1");
    return type_of_board(type).accesses;
}

int compute_nb_virtual_acc(t_cmip_board type, int ethernet_used) {
    if (type == rxve_board && ethernet_used != without_ethernet) return 0;
    return type_of_board(type).virtual_accesses.count;
}

int compute_nb_transfix_acc(t_cmip_board type, int ethernet_used) {
    if (type == rxve_board && ethernet_used != without_ethernet) return 0;
    return type_of_board(type).fixed_access >= 0 ? 1 : 0;
}

int x25_board_nb_term(int kind, t_cmip_board type) {
    if (kind == cpl_bra && is_one_of(type, {bra2_board, bra4_board})) return type == bra2_board ? 2 : 4;
    if (is_one_of(kind, {cpl_k651, CPL_JQ}) && type == fictive_JQ_board) return 0;
    if (kind == CPL_DPT1 && type == gateway_t1_board) return 1;
    return value_of(kind, {{{2}, 8},
                           {{3, 59, 66, 67, 73}, 4},
                           {{4, 5, 6, 94}, 32},
                           {{21, 22, 29, 65, 77}, 1},
                           {{42, 43}, 12},
                           {{54, 55}, 255},
                           {{60}, 5},
                           {{61, 62}, 9},
                           {{63, 70, 76, 88}, 2},
                           {{84}, 17}});
}

t_cmip_board complementary_board(t_cmip_board type) {
    const t_cmip_board other = type_of_board(type).far_end;
    Trace("complementary_board (%d) = %d", other != no_board, other);
    return other;
}

// The daughter boards of a family tell the generations of the IP boards apart.
static bool is_korvu_with(t_cmip_board type, daughter_family daughters, board_home home) {
    const board_type &board = type_of_board(type);
    return is_korvu_board(type) && board.daughters == daughters && board.home == home;
}
bool isPelduBoardType(t_cmip_board type) { return is_korvu_with(type, gateway_daughters, gateway_rack); }
bool isPeldu3BoardType(t_cmip_board type) { return is_korvu_with(type, third_daughters, gateway_rack); }
bool isACTKorvuBoardType(t_cmip_board type) { return is_korvu_with(type, korvu_daughters, krv3_rack); }
bool isACTKorvu3BoardType(t_cmip_board type) { return is_korvu_with(type, third_daughters, krv3_rack); }

bool OK_daughter_board(t_cmip_board type, int daughter) {
    Trace("OK_daughter_board (%d %d)", type, daughter);
    switch (type_of_board(type).daughters) {
        case korvu_daughters:
            return isACTKorvuDaughterBoard(daughter);
        case gateway_daughters:
            return isMGKorvuDaughterBoard(daughter);
        case third_daughters:
            return isMGKorvu3DaughterBoard(daughter);
        default:
            return true;
    }
}

int getMGBoardTermNumber(t_cmip_board type) {
    const board_type &board = type_of_board(type);
    return board.home == gateway_rack && is_one_of(board.kind, {cpl_z, CPL_JQ}) ? board.equipments : 0;
}

int getMGBoardUserTermNumber(t_cmip_board type) {
    int terminals = getMGBoardTermNumber(type);
    for (const MgVirtualRule &rule : type_of_board(type).brings)  // it has those of its virtual boards
        if (rule.rackRoles == main_rack) terminals += getMGBoardTermNumber(rule.virtualBoard);
    return terminals;
}

bool may_be_zvq_virtual(t_cmip_board type) {
    return std::ranges::any_of(board_types, [type](const board_type &board) {
        return board.kind == cpl_zvq &&
               std::ranges::find(board.brings, type, &MgVirtualRule::virtualBoard) != board.brings.end();
    });
}

int compute_us_type(t_cmip_board type, int us_type) {
    if (cmip_uscvg_board(type)) return is_one_of(us_type, {2, 9}) ? us_type : 6;
    return is_one_of(cmip_krv3_board_type(type), {cpl_r950, cpl_r970, cpl_y390}) ? us_type : 0;
}
