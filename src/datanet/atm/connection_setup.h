// Builds whole ATM connections. The caller fills a set-up record, which begins with the defaults below, and
// finds in it afterwards what was made. A set-up that fails leaves nothing behind.
#pragma once

#include <cstdint>

#include "datanet/atm/atm_connections.h"
#include "datanet/atm/atm_route.h"

// How a set-up went. The small numbers are causes of the ATM signalling.
enum atm_result {
    atm_done = 0,
    atm_no_channel = 35,
    atm_fixed_channel_refused = 36,
    atm_failed = 41,  // a port or a descriptor does not exist
    atm_channel_refused = 45,
    atm_no_resource = 47,  // a pool is exhausted
    atm_no_way = 2656,     // there is no such board, or no route
};

// A traffic descriptor: the columns of ATMTRAF.
struct t_ini_tdesc {
    int index = -1;  // any free one
    int traffic_desc_type = -1;
    std::int32_t pcr_clp0 = 0, pcr_clp01 = 0, scr_clp0 = 0, scr_clp01 = 0;
    std::int32_t max_burst_siz_clp0 = 0, max_burst_siz_clp01 = 0;
    s_atm_traff_desc *descriptor = nullptr;  // made, unless one is given to be filled
};
atm_result uti_initdesc(t_ini_tdesc &setup, int appli);  // reports when it fails

// The traffic of one direction. Switched and internal permanent connections get a descriptor of their own,
// those of the signalling none, and all others the one of `index`.
constexpr int default_descriptor = 0x7FFF;
struct t_ini_traffic {
    int index = -1;
    t_ini_tdesc own;
    int qos_class = -1;
};

// One end of a connection.
struct t_ini_end {
    atm_port_position position;
    int neqt = -1;  // of the port; found from the position unless given
    channel_request channel;
    int lp = -1;  // as lp_alloc takes it
    s_uni_adr *address = nullptr;
    s_atm_extrem *extremity = nullptr;  // made
    s_atm_party *party = nullptr;       // made
};

struct t_ini_cnx {
    int cnx_index = -1;  // as pool_atm_cnx::alloc takes it
    int cnx_type = 0;
    int admin_status = -1, aal_type = 5;
    t_ini_traffic forward, backward;
    s_atm_cnx *cnx = nullptr;  // made
    bool reported = false;     // the failure has had its incident
};

// Between two points; A is the root. Failures of the pools and missing descriptors are reported; a missing
// port, route or channel is not.
struct t_ini_ptpcx : t_ini_cnx {
    t_ini_end a, b;
    bool mark_boards = false;  // their segments are segment_held_between_two
    bool channel_at_b = true;
};
atm_result uti_iniptpcx(t_ini_ptpcx &setup, int appli);
atm_result ini_ptpcx(t_ini_ptpcx &setup,
                     int appli);  // its records alone, between ports given by their numbers

// Releases a connection, and the descriptors that were its own.
void free_ptpcx(s_atm_cnx *cnx, int appli, const release_reason &reason = {});

// The root of a multipoint connection, which has no backward descriptor. Every failure is reported.
struct t_ini_mpcxr : t_ini_cnx {
    t_ini_end root;
};
atm_result uti_inimpcxr(t_ini_mpcxr &setup, int appli);

// A leaf of a multipoint connection. As far as its route is that of other leaves, it shares their channels.
// A switched connection has one extremity on a port, for all its parties there.
struct t_ini_mpcxl {
    int cnx_index = -1;
    s_atm_cnx *cnx = nullptr;  // found from the index unless given
    int extremity_index = -1;  // as pool_atm_extrem::alloc takes it
    t_ini_end leaf;
    int end_point_ref = -1;  // the index of the root's party unless given
    bool channel_at_leaf = true;
    s_atm_party *root_party = nullptr;  // made
    bool is_new_extremity = false;
    bool reported = false;
};
// A leaf whose connection or port does not exist is passed over: atm_done. One without a board is not
// reported.
atm_result uti_inimpcxl(t_ini_mpcxl &setup, int appli);
atm_result ini_mpcxl(t_ini_mpcxl &setup, int appli);  // its records alone, on a port given by its number

// Narrow a range to the paths, and to the circuits, that ATM_Icr.cfg reserves from the crystal of one hop
// towards that of another.
void vpi_bound(const s_atm_route &route, int from, int to, channel_range &range);
void vci_bound(const s_atm_route &route, int from, int to, channel_range &range);
