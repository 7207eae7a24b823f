/*
 * Hands out the channels, that is the VPI/VCI pairs, of the ATM ports and takes them back. Records
 * with a use count lie in one pool, and each port refers through channel_list to a list of its
 * taken pairs, sorted by pair, whose entries hold the index of the record. An allocation looks for
 * a free pair, checks the limit of the port, and only then enters record, pair and counts; the
 * last release undoes all of these together. Routes are kept in a second pool, and freeing one
 * releases the channel of each hop first.
 */
#include "datanet/atm/atm_channels.h"

#include <algorithm>
#include <cstdio>

#include "datanet/atm/atm_kinds.h"

namespace {

// The VPI fills the upper 16 bits, so the lists sort by VPI first and all circuits of a path lie
// side by side: 1/5 becomes 65541.
constexpr std::uint32_t pair_of(int vpi, int vci) { return static_cast<std::uint32_t>(vpi << 16 | vci); }

// How many connections of a kind a port carries, and may. Null where nobody counts them.
struct connection_count {
    // Points into the port itself, so that counting through it changes the port.
    std::uint32_t *now = nullptr, most = 0;
};
connection_count count_of(sdatmport_base &base, int cnx_type) {
    s_term_atm_port *port = full_port(&base);
    if (port != nullptr && has_all(cnx_type, cnx_vp)) return {&port->vp_connections, port->max_vpc};
    if (port != nullptr && has_all(cnx_type, cnx_vc)) return {&port->vc_connections, port->max_vcc};
    return {};
}

}  // namespace

// Lists and records must be emptied together, since the entries hold indices into the pool. With 3
// leaves and 10 connections there is room for 2 * 4 * 10 = 80 channels.
bool pool_channel::init() {
    ports_.clear();
    return channels_.init(2 * (atm_leaves_per_connection() + 1) * atm_connection_count());
}

// A negative channel_list means that the port has no list yet; the first use creates one and
// stores its position in the port.
pool_channel::port_channels &pool_channel::channels_of(sdatmport_base &port) {
    if (port.channel_list < 0) {
        port.channel_list = static_cast<int>(ports_.size());
        ports_.emplace_back();
    }
    return ports_[port.channel_list];
}

// Gives the first entry not below the pair, which may be a different pair or the end, so callers
// must compare before they use it.
pool_channel::port_channels::iterator pool_channel::place_of(port_channels &channels, int vpi, int vci) {
    return std::ranges::lower_bound(channels, pair_of(vpi, vci), {}, &entry::pair);
}

// Moves the request on until its pair is free, within what the mode leaves open and up to the
// maxima of the range. When it returns false, the request may already have been changed.
bool pool_channel::find_free_pair(port_channels &channels, bool whole_path, channel_request &request,
                                  const channel_range &range) {
    const vpi_vci_mode mode = request.vpi_vci_fixed;
    for (;;) {
        // For a whole path the search starts at VCI 0 and so finds the lowest entry of that VPI,
        // if there is one. A single circuit on it is enough to make the path taken.
        const auto next = place_of(channels, request.vpi, whole_path ? 0 : request.vci);
        if (next == channels.end()) return true;
        if (whole_path ? next->pair >> 16 != request.vpi : next->pair != pair_of(request.vpi, request.vci))
            return true;
        if (mode == VPI_VCI_FIXED) return false;

        if (!whole_path && mode != VCI_FIXED && request.vci < range.vci_max) {
            // The taken pairs that follow each other are passed in one search.
            const entry *first = &*next;
            // Pairs are unique and ascending, so the unbroken run is a prefix that can be halved.
            // With 0/32, 0/33 and 0/35 taken, a request for 0/32 finds a run of two and goes on at
            // 0/34. The run has at least one entry, so the loop advances.
            const auto gap = std::partition_point(next, channels.end(), [first](const entry &each) {
                return each.pair - first->pair == static_cast<std::uint32_t>(&each - first);
            });
            // The limit also stops a run that continues from the last VCI of one path into the
            // next path.
            request.vci =
                static_cast<std::uint16_t>(std::min<long>(request.vci + (gap - next), range.vci_max));
        } else if (mode != VPI_FIXED && request.vpi < range.vpi_max) {
            ++request.vpi;
        } else {
            return false;
        }
    }
}

// Returns the index of the new channel, or -1. The request is a copy, so the pair finally chosen
// has to be read from the channel. Everything that can refuse comes before the first change to the
// counts of the port.
int pool_channel::alloc(sdatmport_base &port, int cnx_type, channel_request request,
                        const channel_range &range) {
    const bool whole_path = has_all(cnx_type, cnx_vp);
    if (const vpi_vci_mode mode = request.vpi_vci_fixed; mode != VPI_VCI_FIXED) {
        // Zero asks for a free choice and starts at the minimum, unless the mode fixes that part;
        // then zero is meant literally.
        if (request.vpi == 0 && mode != VPI_FIXED) request.vpi = range.vpi_min;
        if (request.vci == 0 && mode != VCI_FIXED) request.vci = range.vci_min;
        if (whole_path) request.vci = 0;
    }
    // A kind that is neither path nor circuit is in nobody's way.
    const bool takes_its_pair = whole_path || has_all(cnx_type, cnx_vc);
    port_channels &channels = channels_of(port);
    if (takes_its_pair && !find_free_pair(channels, whole_path, request, range)) return -1;

    const connection_count count = count_of(port, cnx_type);
    if (count.now != nullptr && *count.now >= count.most) return -1;
    const int index = channels_.alloc();
    if (index < 0) return -1;
    if (const int uses = channels_[index].uses; uses != 0) {
        std::printf("(!!)pool_channel::alloc() channel:%d is already used (%d)\n", index, uses);
        channels_.release(&channels_[index]);
        __CHECK__();
    }
    channels_[index] = {1, request.vpi, request.vci};
    if (takes_its_pair)
        channels.insert(place_of(channels, request.vpi, request.vci),
                        {pair_of(request.vpi, request.vci), index});
    if (count.now != nullptr) ++*count.now;
    ++port.channels;
    return index;
}

// Gives up one use; a channel with two uses stays, and only its counter drops to 1. The port and
// cnx_type must be those of the allocation, or the wrong list and connection counter are changed.
void pool_channel::desalloc(sdatmport_base &port, int index, int cnx_type) {
    unuse(index);
    s_channel &channel = channels_[index];
    if (channel.uses > 0) return;
    port_channels &channels = channels_of(port);
    // The index is compared too, since a channel of a kind that takes no pair is not in the list,
    // and another channel may hold the same pair.
    if (const auto place = place_of(channels, channel.vpi, channel.vci);
        place != channels.end() && place->index == index)
        channels.erase(place);
    channels_.release(&channel);
    if (const connection_count count = count_of(port, cnx_type); count.now != nullptr) --*count.now;
    --port.channels;
}

// Lowers the use count alone: the pair, the record and the counts of the port stay taken.
void pool_channel::unuse(int index) {
    if (channels_[index].uses == 0) {
        std::printf("   (!!!) Channel: %d is already unused\n", index);
        __CHECK__();
    }
    --channels_[index].uses;
}

// Gives the channel with the next lower pair on the port, or -1 for the lowest one and for a
// channel that is not in the list. With 0/5 and 0/16 taken, 0/16 leads to the channel of 0/5.
int pool_channel::find_previous(sdatmport_base &port, int index) {
    port_channels &channels = channels_of(port);
    const auto place = place_of(channels, channels_[index].vpi, channels_[index].vci);
    return place == channels.begin() || place == channels.end() || place->index != index ? -1
                                                                                         : place[-1].index;
}

bool pool_segment_info::init() {
    return atm_pool::init(16 * atm_leaves_per_connection() * atm_connection_count());
}

// From the end, since the last hop may only share the channel that the first one has taken.
void pool_segment_info::desalloc(s_segment_info *route, int length, int cnx_type) {
    if (route == nullptr) return;
    // With two uses on a shared channel, the last hop lowers them to 1 and the first hop frees it,
    // through the port that holds its pair. Hops without a channel, or whose port is gone, are
    // passed over.
    for (int hop = length - 1; hop >= 0; --hop)
        if (sdatmport_base *port = AtmPortFindByNeqt(route[hop].neqt);
            port != nullptr && route[hop].channel != -1)
            tab_atm_channel.desalloc(*port, route[hop].channel, cnx_type);
    release(route, length);
}
