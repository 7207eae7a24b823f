// The nodes of the private network, and of the networks beyond it, with the addresses at which they are
// reached. Names and addresses of hosts come from the host table alone.
#pragma once

#include <cstdint>

#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "check/dimensions.h"

// A line of this file has a network, a node, and the name or the dotted address of its host.
constexpr char ip_nodes_path[] = "/KRV3data/mao/IPNodes.mao";

// How X.25 over IP finds a node.
enum tunnel_addressing : std::uint8_t { no_tunnel, general_addressing, specific_addressing };

struct host_address {
    base_string<17> name, address;

    bool is_complete() const { return !name.empty() && !address.empty(); }
};

// The first fields have the names of their columns in NETNODE.
struct network_node {
    std::int16_t network = 0, node = 0, routing_node = 0, parameters = 0;
    std::uint8_t IP_X25_address = no_tunnel, IP_address = 0, preferencies = 0;

    // With specific_addressing, from the tunnel file.
    base_string<8> x25_address{};
    host_address tunnel{};
    host_address host{};  // with an IP_address, from the file of IP nodes
};

// Null where there is no record.
inline bounded_array<network_node *, 0, last_node> lupd_tb;     // of this exchange's network, by node
inline bounded_array<network_node *, 0, last_node> netnode_tb;  // of the other networks, as they were read
inline int nb_lupd, network_nb;                                 // the records of the two

inline bool specifExist;  // some node needs one of the two files
inline base_string<18>
    radical_IP;  // the first two numbers of the local tunnel end's address, each with its dot

// Step: reads NETNODE, the tunnel file and the file of IP nodes into these. Needs the numbering plan and the
// X.25 data points.
void ininetnodes();

// The address of this CPU, and that of its twin: 0.0.0.0 unless it has one of its own.
inline t_IP_Address node_ip, cs_rd;

// Step: finds these two.
void inilocnode();
