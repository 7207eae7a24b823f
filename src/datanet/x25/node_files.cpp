// Reads and edits IPNodes.mao, merges it with the channels of the tunnel, and enters the numbers of the
// tunnel's peers into the numbering plan.
#include "datanet/x25/node_files.h"

#include <algorithm>
#include <cerrno>
#include <sstream>
#include <utility>

#include "base/fixed_file.h"
#include "base/host_table.h"
#include "base/incidents.h"
#include "base/text_file.h"
#include "check/general_data.h"
#include "check/node_descriptor.h"
#include "translator/plan/tabtrad.h"
#include "translator/translators.h"
#include "trunks/network/tunnel_file.h"

namespace {

// The tunnel file has two numbers in incidents.
constexpr int tunnel_file_of_nodes = 296, tunnel_file_of_numbers = 157;

int report_ip_nodes() {
    report_file_error("IPNodes.mao", -1, file_operation::open);
    return -1;
}

// A file that is missing is made, empty. Nothing when it cannot be read, or made.
std::optional<std::string> read_or_make(const std::string &path) {
    if (std::optional<std::string> content = read_text_file(path)) return content;
    // Only a missing file is made. After another error the file may well exist, and making it
    // could cost its content. errno has to be read before another call changes it.
    if (errno != ENOENT || create_file(path, "") != 0) return std::nullopt;
    return "";
}

// A node of IPNodes.mao, without its address, and where its line and its name stand there.
struct listed_node : ip_node {
    // The places are offsets into the text that was parsed, and hold only until that text is
    // changed.
    std::size_t line_at = 0, line_length = 0, name_at = 0, name_length = 0;
};

// Lines that do not begin with two numbers and a name, such as the heading, are passed over. For
// "2\t5\tnodeA\n" at the start of the text, name_at is 4, name_length 5 and line_length 10, the
// line end included, so that erasing a line leaves no empty one.
std::vector<listed_node> listed_nodes(const std::string &text) {
    std::vector<listed_node> nodes;
    for (std::size_t at = 0, end = 0; (end = text.find('\n', at)) != std::string::npos; at = end + 1) {
        std::istringstream line(text.substr(at, end - at));
        listed_node node;
        line >> node.network >> node.node >> std::ws;
        // Where the numbers could not be read, tellg gives -1 and this place is meaningless; the
        // test below drops such a line before it is used.
        node.name_at = at + static_cast<std::size_t>(line.tellg());
        std::string name;
        if (!(line >> name) || node.network < 0 || node.node < 0) continue;
        node.name = name;
        // Measured on the word in the text, not on node.name, whose room is limited, so that a
        // replacement covers the whole word.
        node.name_length = name.size();
        node.line_at = at;
        node.line_length = end + 1 - at;
        nodes.push_back(node);
    }
    return nodes;
}

// Gives the first match, so of several lines for one node the first counts. Serves listed_node and
// IPNodeCfg alike, and answers the end of the list when there is none.
template <class Nodes>
auto find_node(Nodes &nodes, int network, int node) {
    return std::ranges::find_if(
        nodes, [&](const auto &each) { return each.network == network && each.node == node; });
}

constexpr char heading[] = "# IP Nodes Configuration\n# Net\tNode\tIP_name\n";

// The name must be free of blanks, since listed_nodes reads it up to the next one.
std::string line_of(const ip_node &node) {
    return formatted("%d\t%d\t%s\n", node.network, node.node, node.name.c_str());
}

// Has `change` work on the text of the file and stores it, unless it answers something else than 1, which is
// then the answer. What it leaves alone stays as somebody has written it, but for a last line without its
// end: that gets one, since the start of the exchange reads it too.
template <class Change>
int edit_nodes(Change change) {
    const std::optional<std::string> former = read_text_file(ip_nodes_path);
    // A missing file is treated as empty and gets the heading. Any other failure ends here, before
    // a file that merely could not be read is replaced.
    if (!former && errno != ENOENT) return report_ip_nodes();
    std::string text = former && !former->empty() ? *former : heading;
    if (!text.ends_with('\n')) text += '\n';
    // The nodes are listed after the line end was added, so the last line counts too. `change` may
    // edit the text once, as its offsets are stale afterwards. With an answer other than 1 nothing
    // is stored, not even the added line end.
    if (const int answer = change(text, listed_nodes(text)); answer != 1) return answer;
    return replace_file(ip_nodes_path, text) != 0 ? report_ip_nodes() : 1;
}

// The channels in the order of their lines; nothing without a file.
std::optional<std::vector<IPNodeCfg>> tunnel_channels() {
    const std::optional<std::vector<std::string>> lines = read_lines(tunnel_file_path);
    if (!lines) return std::nullopt;
    std::vector<IPNodeCfg> channels;
    bool is_local_end = true;
    for (const std::string &line : *lines) {
        std::istringstream fields(line);
        std::string first, address, name = unused_address, number = unused_address;
        // The first line that is neither blank nor a comment describes the local end and is no
        // channel. The order of the tests matters: a comment ahead of it must not use up the flag.
        if (!(fields >> first) || first.starts_with('#') || std::exchange(is_local_end, false)) continue;
        int network = -1, node = -1;
        if (!(fields >> network >> node)) continue;
        // Fields missing at the end of the line keep their initial values, so a channel without a
        // number has unused_address there, which translated_into looks for.
        fields >> address >> name >> number;
        channels.push_back({network, node, address, name, number, true});
    }
    return channels;
}

// What a channel's number designates, if that is a number of that network.
std::optional<c_Tsl_Tsl_Status> translated_into(int network, const IPNodeCfg &channel) {
    if (channel.number == unused_address) return std::nullopt;
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(channel.number.c_str());
    const bool leads_there = status.state == tsl_found &&
                             (status.type == tsl_network || status.type == tsl_network_prefix) &&
                             status.subtype == network;
    return leads_there ? std::optional(status) : std::nullopt;
}

// A channel leads to a peer if it goes to another node of the local end's network, or into this
// exchange's network. There, a channel with this exchange's own node number still counts if its IP
// address is not that of the local end.
bool is_peer(const logicalChannel &channel, const localTunCfg &local) {
    if (channel.network < 0 || channel.x25_address.empty() || !ok_mcdu(channel.x25_address.c_str()))
        return false;
    if (channel.network == local.network && channel.node != local.node) return true;
    return channel.network == site_reseau &&
           (channel.node != site_noeud || !(channel.ip_address == local.ip_address));
}

// The number of a failure is that of its channel, and thousands that tell what failed.
void enter_peer(const logicalChannel &channel, int number_of_channel) {
    constexpr int leads_elsewhere = 1000, not_stored = 2000, not_translated = 4000;
    constexpr std::size_t longest = 8;
    // Longer numbers are cut to eight characters, and it is the cut number that is looked up and
    // entered.
    const std::string number = std::string(channel.x25_address.c_str()).substr(0, longest);
    if (const std::optional<c_Tsl_Global_Status> known = List_Tsl_To_Find_Number(number)) {
        // A number that is known is never entered again, whether it leads to the peer or
        // elsewhere. If plan, type, network or node differ, channel 7 is reported as 1007.
        if (known->apl != common_plan || known->type != tsl_network || known->subtype != channel.network ||
            known->info != channel.node)
            report_inconsistent(tunnel_file_of_numbers, leads_elsewhere + number_of_channel);
        return;
    }
    c_Tsl_Global_Status answer;
    answer.apl = common_plan;
    answer.type = tsl_network;
    answer.subtype = static_cast<std::uint16_t>(channel.network);
    answer.info = static_cast<std::int16_t>(channel.node);
    c_Tsl_Cql_Status row;
    row.CVT_Status_To_CQLVar(answer);
    // A failure here does not keep the number from the translator below. Channel 7 can thus be
    // reported twice, as 2007 and as 4007.
    if (Insert_Into_TABTRAD(number.c_str(), row, true) != sql_done)
        sgnalinc(2, incident_not_written, 0, tunnel_file_of_numbers, not_stored + number_of_channel);
    if (Tsl->Create_Number(number.c_str(), answer).state != tsl_created)
        sgnalinc(2, incident_not_written, 0, tunnel_file_of_numbers, not_translated + number_of_channel);
}

}  // namespace

BTYRQ_tb_NodeIP_TA1D readIPNodes() {
    const std::optional<std::string> text = read_text_file(ip_nodes_path);
    if (!text && errno != ENOENT) report_file_error("IPNodes.mao", errno, file_operation::open);
    const std::vector<listed_node> listed = listed_nodes(text.value_or(""));
    // Cuts the list before the host table is asked, so at most most_ip_nodes names are looked up.
    // The copy also drops the places in the text.
    BTYRQ_tb_NodeIP_TA1D nodes(listed.begin(), listed.begin() + std::min(listed.size(), most_ip_nodes));
    for (ip_node &node : nodes) node.address = address_in_host_table(node.name.c_str());
    return nodes;
}

int writeIPNodes(const BTYRQ_tb_NodeIP_TA1D &nodes) {
    std::string text = heading;
    for (const ip_node &node : nodes) text += line_of(node);
    // Without nodes the file is still written, with the heading alone, and the answer is 0.
    return replace_file(ip_nodes_path, text) != 0 ? report_ip_nodes() : !nodes.empty();
}

int deleteIPNodeName(int network, int node) {
    return edit_nodes([&](std::string &text, const std::vector<listed_node> &nodes) {
        const auto found = find_node(nodes, network, node);
        if (found == nodes.end()) return 0;
        text.erase(found->line_at, found->line_length);
        return 1;
    });
}

int addIPNodeName(int network, int node, const std::string &name) {
    // The return type is spelled out because most_ip_nodes is a std::size_t, which does not agree
    // with the int of the other answer.
    return edit_nodes([&](std::string &text, const std::vector<listed_node> &nodes) -> int {
        if (nodes.size() >= most_ip_nodes) return most_ip_nodes;
        text += line_of({network, node, name, {}});
        return 1;
    });
}

int setIPNodeName(int network, int node, const std::string &name) {
    return edit_nodes([&](std::string &text, const std::vector<listed_node> &nodes) {
        // The name passes through ip_node here, so that a replaced name is stored in the same form
        // as one in a new line.
        const ip_node wanted{network, node, name, {}};
        // Only the name is exchanged; the spacing and whatever follows it on the line stay. A node
        // that is listed can be renamed even when the file is full.
        if (const auto found = find_node(nodes, network, node); found != nodes.end())
            text.replace(found->name_at, found->name_length, wanted.name.c_str());
        else if (nodes.size() < most_ip_nodes)
            text += line_of(wanted);
        else
            return 0;
        return 1;
    });
}

int getIPNodeName(int network, int node, std::string &name) {
    name.clear();
    const std::optional<std::string> text = read_or_make(ip_nodes_path);
    if (!text) return report_ip_nodes();
    const std::vector<listed_node> nodes = listed_nodes(*text);
    const auto found = find_node(nodes, network, node);
    if (found != nodes.end()) name = found->name;
    return found != nodes.end();
}

std::optional<std::vector<IPNodeCfg>> readIP_X25NodesCfg(std::size_t maximum, bool keep_tunnel_names) {
    std::optional<std::vector<IPNodeCfg>> nodes = tunnel_channels();
    if (!nodes) {
        report_file_error(tunnel_file_of_nodes, -1, file_operation::open);
        return std::nullopt;
    }
    // The numbers are tested against this exchange's network, not the one that the channel itself
    // names.
    std::erase_if(*nodes, [](const IPNodeCfg &channel) {
        return channel.network < 0 || channel.node < 0 || !translated_into(site_reseau, channel);
    });
    const std::optional<std::string> text = read_or_make(ip_nodes_path);
    if (!text) {
        report_ip_nodes();
        return std::nullopt;
    }
    for (const ip_node &listed : listed_nodes(*text)) {
        auto known = find_node(*nodes, listed.network, listed.node);
        if (known != nodes->end())
            known->in_both = true;
        else
            known = nodes->insert(known, {listed.network, listed.node, {}, {}, {}});
        // A node that was just added is not from the tunnel and gets its name here in either mode.
        if (!keep_tunnel_names || !known->from_tunnel) {
            known->name = listed.name;
            known->from_tunnel = false;
        }
        // The host table's address replaces that of the channel even where the tunnel's name is
        // kept. A name that the table does not have leaves the channel's address in place.
        if (const std::string address = address_in_host_table(listed.name.c_str()); !address.empty())
            known->address = address;
    }
    return nodes->size() > maximum ? std::nullopt : nodes;
}

bool find_IP_X25_char(int network, int node, IPNodeCfg &found) {
    const std::optional<std::vector<IPNodeCfg>> channels = tunnel_channels();
    if (!channels) {
        if (errno != ENOENT) report_file_error(tunnel_file_of_nodes, errno, file_operation::open);
        return false;
    }
    const auto channel = find_node(*channels, network, node);
    if (channel == channels->end()) return false;
    const std::optional<c_Tsl_Tsl_Status> status = translated_into(network, *channel);
    if (!status) return false;
    // Filled before the last test, so the caller must go by the answer and not by what stands in
    // `found`.
    found = *channel;
    return network != site_reseau || status->info == node;
}

int Save_IPNodes_File(const std::string &destination, const std::string &source) {
    const std::optional<std::string> content = read_text_file(source);
    return content && replace_file(destination, *content) == 0 ? 0 : node_file_not_saved;
}

// An empty text passes, which is why is_peer tests for that first.
bool ok_mcdu(const std::string &text) {
    return text.find_first_not_of("0123456789ABCDEFGT*#") == std::string::npos;
}

std::optional<c_Tsl_Global_Status> List_Tsl_To_Find_Number(const std::string &number) {
    c_Tsl_Global_Status answers[3];
    // The id that Get_Number returns is handed back to it for the next entry, until it is no
    // longer positive. An entry has up to three answers; those with no_application are passed
    // over, and "12" does not match "123".
    for (int id = 0; (id = Tsl->results().Get_Number(id, &answers[0], &answers[1], &answers[2], false)) > 0;)
        for (const c_Tsl_Global_Status &answer : answers) {
            char text[sizeof answer.number];
            answer.number.Copy_Number(text);
            if (answer.apl != no_application && number == text) return answer;
        }
    return std::nullopt;
}

void ini_x25tunn() {
    if (isSystemNT()) return;
    localTunCfg local;
    logical_channels channels;
    // Cleared so that a failure that sets no errno is not reported with an older one.
    errno = 0;
    if (!readTunConfig(tunnel_file_path, local) || !readLCNTable(tunnel_file_path, channels))
        return report_file_error(tunnel_file_of_numbers, errno, file_operation::open);
    for (int number = 0; channels.contains(number); ++number) {
        const logicalChannel &channel = channels[number];
        // A network without a node is reported under the bare number of the channel, without the
        // thousands that enter_peer adds.
        if (channel.network != -1 && channel.node == -1)
            report_inconsistent(tunnel_file_of_numbers, number);
        else if (is_peer(channel, local))
            enter_peer(channel, number);
    }
}
