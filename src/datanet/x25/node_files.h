// How the other nodes of the private network are reached over IP: directly, by the host names of IPNodes.mao,
// or through the tunnel (trunks/network/tunnel_file.h). IPNodes.mao is a text file; a last line without its
// end does not count:
//
//   # Net  Node  IP_name
//   2      5     nodeA
//
// Addresses come from the host table, and are empty for a name that it does not have.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/text.h"
#include "translator/tsl_status.h"
#include "trunks/network/network_nodes.h"

// Asked by the running exchange.

constexpr std::size_t most_ip_nodes = 200;

struct ip_node {
    int network = -1, node = -1;
    base_string<38> name;
    std::string address;
};
using BTYRQ_tb_NodeIP_TA1D = std::vector<ip_node>;

BTYRQ_tb_NodeIP_TA1D readIPNodes();  // the first most_ip_nodes; none without a file

// These answer 1 when done, and -1, reported, when the file cannot be read or written, or be made where
// it is missing. They answer 0 where their comment says. The first writes the whole file anew, the others
// change one line of it. The readers pass over a last line without its end; a change gives it one.
int writeIPNodes(const BTYRQ_tb_NodeIP_TA1D &nodes);                // there is no node
int deleteIPNodeName(int network, int node);                        // there is no such node
int setIPNodeName(int network, int node, const std::string &name);  // it is new and the file is full
int getIPNodeName(int network, int node, std::string &name);        // there is no such node
// Adds a line, even a second one for the node. Of a file that is full it answers the number of nodes.
int addIPNodeName(int network, int node, const std::string &name);

// A node with its tunnel channel, its line in IPNodes.mao, or both.
struct IPNodeCfg {
    int network = -1, node = -1;
    base_string<18> address, name;
    base_string<19> number;    // by which the tunnel calls it
    bool from_tunnel = false;  // the name is that of its channel
    bool in_both = false;
};

// Merges the channels whose number leads into this network with IPNodes.mao, whose names prevail unless
// `keep_tunnel_names`. Nothing when there are more than `maximum`, or, reported, a file cannot be had.
std::optional<std::vector<IPNodeCfg>> readIP_X25NodesCfg(std::size_t maximum, bool keep_tunnel_names = false);

// Gives the first channel of a node, if its number leads to the node's network. False when it does not, and
// in this network when it leads to another node.
bool find_IP_X25_char(int network, int node, IPNodeCfg &found);

// Copies a file. Answers 0, or node_file_not_saved, and then the destination is as it was.
constexpr int node_file_not_saved = 880;
int Save_IPNodes_File(const std::string &destination, const std::string &source);

bool ok_mcdu(const std::string &text);  // has dial characters only

// What the numbering plan has for exactly this number.
std::optional<c_Tsl_Global_Status> List_Tsl_To_Find_Number(const std::string &number);

// Enters the numbers of the tunnel's peers into TABTRAD and the translator, and reports those that are there
// and lead elsewhere. Nothing on a PC.
void ini_x25tunn();
