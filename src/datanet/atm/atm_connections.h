// ATM connections. A connection has a root extremity and its leaf extremities, one between two points. Each
// extremity sits on a port and has parties. These come in pairs, one at the root and one at a leaf, which
// share the route between the two ports. connection_setup.h builds all that.
//
// A link that is not as it should be is reported as incident_atm. What a half-built record lacks is no fault.
#pragma once

#include <cstdint>

#include "base/incident_codes.h"
#include "datanet/atm/atm_addresses.h"
#include "datanet/atm/atm_channels.h"

// Rates in cells a second. Which of them count depends on the type.
struct s_atm_traff_desc {
    int uses = 0;  // connections
    std::uint8_t traffic_desc_type = 0;
    std::int32_t pcr_clp0 = -1, pcr_clp01 = -1, scr = -1, max_burst_size = -1;
};

struct s_atm_cnx {
    std::uint16_t cnx_type = 0;
    bool multipoint = false;
    std::uint8_t admin_status = 0, aal_type = 5;
    std::uint8_t qos_forward = 0, qos_backward = 0;
    s_atm_traff_desc *forward = nullptr, *backward = nullptr;  // from the root, and towards it
    s_atm_extrem *root = nullptr, *first_leaf = nullptr;
    channel_request root_channel;  // of a multipoint connection: taken when its first leaf comes
};

struct s_atm_party;

// An extremity's place in a list; the newest comes first.
struct extremity_links {
    s_atm_extrem *next = nullptr, *previous = nullptr;
};

struct s_atm_extrem {
    bool is_root = false;
    std::int32_t neqt = -1;  // of its port
    int lp = -1;
    s_uni_adr *address = nullptr;
    s_atm_cnx *cnx = nullptr;
    s_atm_party *first_party = nullptr;  // in the order of their references
    extremity_links among_leaves, on_port;
};

struct s_atm_party {
    std::uint8_t state = 0;  // of the signalling
    std::uint16_t end_point_ref = 0;
    s_atm_extrem *extremity = nullptr;
    s_atm_party *peer = nullptr, *next = nullptr;
    s_segment_info *route = nullptr;  // from the root to the leaf
    int segments = 0;
};

// Why something is released: an incident that is raised when the work is done.
struct release_reason {
    incident_code code = no_incident;
    int info2 = 0, info3 = -1;
};

// The allocators answer an index or -1. The releases answer whether the record was freed in good order.

struct pool_atm_cnx : atm_pool<s_atm_cnx> {
    bool init();
    // Exactly that one of the CFG_MAX_ATM.PERM_CNX permanent connections, or for -1 any one behind them.
    int alloc(int index);
    // With its extremities; its descriptors lose a use.
    bool desalloc(s_atm_cnx *cnx, int appli, const release_reason &reason = {});
};
inline pool_atm_cnx tab_atm_cnx;

struct pool_atm_extrem : atm_pool<s_atm_extrem> {
    bool init();
    // Exactly that one of the leaves of the permanent connections; for another index any one behind them.
    int alloc(int index);
    // With its parties and its logical port; `with_peers` releases the parties at the other ends too.
    bool desalloc(s_atm_extrem *extremity, bool with_peers, int appli, const release_reason &reason = {});

    static void cnx_insert(s_atm_extrem &extremity, s_atm_cnx &cnx, bool as_root);
    static void cnx_delete(s_atm_extrem *extremity, int appli);
    static bool port_insert(s_atm_extrem &extremity, int neqt);  // false for what is no port
    static void port_delete(s_atm_extrem *extremity, int appli);
};
inline pool_atm_extrem tab_atm_extrem;

struct pool_atm_party : atm_pool<s_atm_party> {
    bool init();
    // The route goes with the last party of a pair.
    bool desalloc(s_atm_party *party, bool with_peer, int appli, const release_reason &reason = {});

    // Refuses, and reports, a second party of the same reference.
    static bool extrem_insert(s_atm_party &party, s_atm_extrem &extremity, int appli);
    static void extrem_delete(s_atm_party *party, int appli);
};
inline pool_atm_party tab_atm_party;

// The descriptors of ATMTRAF come first, then the default one, then those of single connections.
int default_descriptor_index();
struct pool_atm_traff_desc : atm_pool<s_atm_traff_desc> {
    bool init();
    // Exactly that one up to the default descriptor, or for -1 any one behind it. Reports another index.
    int alloc(int index, int appli);
    bool desalloc(s_atm_traff_desc *descriptor);  // only one that no connection uses
};
inline pool_atm_traff_desc tab_atm_traff_desc;

// Finders answer null when nothing fits. A party knows its extremity.
s_atm_extrem *AtmCnxFindLeafExtremityByPort(const s_atm_cnx &cnx, int neqt);
s_atm_extrem *AtmCnxFindLeafExtremityByAddress(const s_atm_cnx &cnx, const s_uni_adr *address);

// Asked by the running exchange.
s_atm_party *AtmExtremityFindPartyByEPRef(const s_atm_extrem *extremity, int reference);
s_atm_party *AtmExtremityListFindPartyByEPRef(const s_atm_extrem *first_leaf, int reference);
s_atm_party *AtmCnxFindRootPartyByEPRef(const s_atm_cnx &cnx, int reference);
s_atm_party *AtmCnxFindLeafPartyByEPRef(const s_atm_cnx &cnx, int reference);
s_atm_extrem *AtmFindRemoteExtrem(const s_atm_extrem *extremity);  // at the other end of its first party

// An extremity without a logical port is found by that of its remote one.
s_atm_extrem *AtmExtremCnxListFindByLp(s_atm_extrem *first_leaf, int lp);
s_atm_extrem *AtmExtremPortListFindByLp(s_atm_extrem *first_on_port, int lp);
s_atm_extrem *AtmPortFindExtremityByLp(const sdatmport_base *port, int lp);
// The extremity of a port one of whose routes has this channel on that port.
s_atm_extrem *AtmPortFindExtremityByVpVc(const sdatmport_base *port, int vpi, int vci);

int AtmCnxCountLeafExtremity(const s_atm_cnx &cnx);
int AtmExtremityCountParties(const s_atm_extrem &extremity);
int AtmExtremityCountNotDroppingParties(const s_atm_extrem &extremity);

// The number of the root's port, else of the first leaf's, if that is an E1 port; 0 otherwise.
int atmGetE1Port(const s_atm_cnx &cnx);

// The channel of an extremity on its own port; 255 and 65535 when it has none. Without a route they trap.
int vpi_output_extrem(const s_atm_extrem *extremity);
int vci_output_extrem(const s_atm_extrem *extremity);
