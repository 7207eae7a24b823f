// What all units of the ATM model speak of: the kinds of connections, the sizes of the pools, and incidents.
#pragma once

#include <cstdint>

#include "base/incidents.h"
#include "datanet/atm_files/atm_resources.h"

// The `cnx_type` of a connection. The first five are bits, of which the kinds are made.
enum cnx_kind : std::uint16_t {
    cnx_vc = 0x01,
    cnx_vp = 0x02,
    cnx_permanent = 0x10,
    cnx_switched = 0x20,
    cnx_internal = 0x40,
    cnx_link = 0x80,

    vc_permanent_cnx = 0x11,
    vp_permanent_cnx = 0x12,
    vc_switched_cnx = 0x21,
    sig_intern_cnx = 0x45,
    ilmi_intern_cnx = 0x49,
    vc_intern_switch_cnx = 0x61,
    vc_intern_perm_cnx = 0x51,
    vp_intern_perm_cnx = 0x52,
    vc_link_perm_cnx = 0x91,  // these four carry the E1 channels of a link between crystals
    vp_link_perm_cnx = 0x92,
    vc_res_link_perm_cnx = 0x191,
    vp_res_link_perm_cnx = 0x192,
    vtoa_intern_switch_cnx = 0x261,
};
constexpr bool has_all(int cnx_type, int bits) { return (cnx_type & bits) == bits; }
constexpr bool is_switched(int cnx_type) { return has_all(cnx_type, vc_switched_cnx); }

// What the sizes of several pools are made of: the connections that ATM.cfg asks for, one for each port
// included, and the leaves that each may have.
inline std::int64_t atm_connection_count() {
    const auto &sizes = atm_resources.CFG_MAX_ATM;
    return sizes.INTERN_CNX + sizes.PERM_CNX + sizes.SWITCH_CNX + sizes.PORT;
}
inline int atm_leaves_per_connection() { return atm_resources.CFG_MAX_ATM.BROADCAST_CF / 10; }

// How incidents name what they are about. Their first number, `appli`, names who asked: 0 for the loaders.
enum atm_resource {
    atm_equipment_number = 0,
    atm_digital_access = 1,
    atm_multipoint_connection = 10,
    atm_connection = 11,
    atm_extremity = 12,
    atm_party = 13,
    atm_traffic_descriptor = 14,
    atm_static_address = 15,
    atm_pnni_address = 16,
    atm_signalling_lp = 17,
    atm_vp_lp = 18,
    atm_vc_lp = 19,
    atm_emulated_lan = 20,
    atm_lan_filter = 21,
    atm_port_record = 23,
    atm_signalling_connection = 24,
    atm_ilmi_connection = 25,
};

// A pool has nothing left. `resource` is an atm_resource, or the number of the table that asked.
inline void report_atm_exhausted(int appli, int resource) {
    sgnalinc(2, incident_no_resource, appli, resource, -1);
}

// The model is not as it should be; `check` is the number by which the failed test is known.
inline void report_atm_fault(int appli, atm_resource resource, int check) {
    sgnalinc(2, incident_atm, appli, resource, check);
}
