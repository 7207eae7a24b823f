// Families of the kinds of couplers (`type_cpl`), each named by what it causes. A kind may belong to several.
#pragma once

#include "base/is_one_of.h"
#include "hardware/equipment.h"

constexpr bool is_atm_kind(int kind) { return kind >= 48 && kind <= 55; }
// Primary-rate couplers that may be in one of the special modes of boards/pra_channels.h.
constexpr bool has_pra_modes(int kind) { return is_one_of(kind, {cpl_pra, 88}); }
// Boards that carry a whole rack of an older family.
constexpr bool is_container_kind(int kind) {
    return is_one_of(kind, {cpl_k651, cpl_k7080, cpl_r950, cpl_r970, cpl_y390});
}
// Containers whose sub-address 1 leads to a range of terminals.
constexpr bool has_second_range(int kind) {
    return is_one_of(kind, {cpl_k651, cpl_r970, cpl_k7080, cpl_y390});
}
// Couplers whose main range cannot be reached by a physical address.
constexpr bool hides_main_range(int kind) { return is_one_of(kind, {CPL_LIBRE, 11, cpl_k7080}); }
// Links between racks, or to another node.
constexpr bool is_rack_link_kind(int kind) { return is_one_of(kind, {9, 10, 24, 25, 26}); }
// Boards of the voice mail that have terminals.
constexpr bool is_voice_mail_kind(int kind) { return is_one_of(kind, {37, 38, 47, 78, 79}); }
// Boards whose every terminal is a port of the voice mail.
constexpr bool has_voice_mail_ports(int kind) { return is_voice_mail_kind(kind) || kind == cpl_owu; }
// Couplers with a zone of their own on terminal 0. In Russia they have more auxiliary circuits.
constexpr bool has_cpu_zone(int kind) { return is_one_of(kind, {4, 58}); }
// Couplers whose terminals are digital accesses, however they are configured.
constexpr bool has_digital_accesses(int kind) {
    return is_one_of(kind,
                     {2, 3, 21, 22, 29, 59, 60, 61, 62, 64, 65, 66, 67, 70, 71, 73, 74, 76, 77, 84, 88});
}
// Couplers whose accesses signal in a common channel or in each channel, as they are configured.
constexpr bool is_dpt1_kind(int kind) { return is_one_of(kind, {CPL_DPT1, 89}); }
// Couplers whose S0 buses have the time slots of a primary-rate board.
constexpr bool wires_buses_as_pra(int kind) { return is_one_of(kind, {3, 29}); }
// Couplers that keep their position when their accesses cannot be had.
constexpr bool stays_without_accesses(int kind) { return is_one_of(kind, {70, 71}); }
// Couplers with an acces_part: the settings of level 2.
constexpr bool has_acces_part(int kind) {
    return is_one_of(kind, {2, 3, 29, 60, 61, 63, 65, 66, 67, 88, 89});
}
// Couplers with a link_part: links over the network.
constexpr bool has_link_part(int kind) {
    return is_one_of(kind, {59, 60, 61, 62, 64, 65, 66, 67, 69, 70, 71, 74, 76, 77, 84, 90});
}
// Couplers that always have a zdip_cpl: their IP addresses.
constexpr bool has_ip_part(int kind) { return is_one_of(kind, {69, 70, 71, 74, 76, 77, 90}); }
constexpr bool has_mac_address(int kind) { return is_one_of(kind, {70, 71, 76, 77, 90}); }
constexpr bool always_uses_ethernet(int kind) { return is_one_of(kind, {70, 76, cpl_wfs}); }
// Links that name the board at their far end and ignore the volume in their row.
constexpr bool links_with_default_volume(int kind) { return is_one_of(kind, {70, 76}); }
// Links that name the board at their far end, with the volume in their row.
constexpr bool links_with_own_volume(int kind) { return is_one_of(kind, {64, 65, 66, 67}); }
// Links that are set up by link_set_double_association.
constexpr bool has_double_association(int kind) { return is_one_of(kind, {71, 90}); }
// Links whose driver is started by InitRXVBoard, unless they use Ethernet.
constexpr bool has_rxv_driver(int kind) { return is_one_of(kind, {59, 60, 61, cpl_rxve, 84}); }
// Links whose driver is started by InitRemIPBoard.
constexpr bool has_ip_driver(int kind) { return is_one_of(kind, {cpl_korvua, cpl_zlb, cpl_wfs}); }
// Links whose row says whether they compress data.
constexpr bool compresses_as_configured(int kind) { return is_one_of(kind, {59, 60, 61, 84}); }
// Links that never compress data.
constexpr bool never_compresses(int kind) { return is_one_of(kind, {62, 69}); }
// Links that have mutual aid until their row is looked at.
constexpr bool begins_with_mutual_aid(int kind) { return is_one_of(kind, {59, 60, 61, 62, 69, 84}); }
// Links whose mutual aid is decided when they are set up.
constexpr bool sets_mutual_aid(int kind) { return is_one_of(kind, {59, 60, 61, 62, 84}); }
