// Channels, and the routes that are made of them. On each port that it crosses a connection has a channel: a
// pair of path (VPI) and circuit (VCI) that no other connection has on that port.
#pragma once

#include <cstdint>
#include <vector>

#include "datanet/atm/atm_pool.h"
#include "datanet/atm/atm_ports.h"

// What of a request has to be just so.
enum vpi_vci_mode : std::uint8_t { VPI_VCI_NOT_FIXED, VPI_FIXED, VCI_FIXED, VPI_VCI_FIXED };

// The search for a free pair begins at the one asked for, where 0 stands for the lowest of the range.
struct channel_request {
    vpi_vci_mode vpi_vci_fixed = VPI_VCI_NOT_FIXED;
    std::uint8_t vpi = 0;
    std::uint16_t vci = 0;
};
struct channel_range {
    std::uint8_t vpi_min = 0, vpi_max = 255;
    std::uint16_t vci_min = 32, vci_max = 65535;
};

struct s_channel {
    int uses = 0;  // routes that share it
    std::uint8_t vpi = 0xFF;
    std::uint16_t vci = 0xFFFF;
};

class pool_channel {
  public:
    bool init();
    int capacity() const { return channels_.capacity(); }
    int count() const { return channels_.count(); }
    s_channel &operator[](int index) const { return channels_[index]; }

    // Answers the index of a new channel, used once; -1 when the request cannot be met, the pool is exhausted
    // or the port has as many connections of this kind as it may. A VP connection takes a path that no
    // channel is in. A VC connection that has run through the circuits goes on in the next path at the
    // highest one.
    int alloc(sdatmport_base &port, int cnx_type, channel_request request, const channel_range &range = {});

    // One use less. The last one frees the channel, and has to name the port that it was taken on.
    void desalloc(sdatmport_base &port, int index, int cnx_type);

    void use(int index) { ++channels_[index].uses; }
    void unuse(int index);  // traps for a channel that nobody uses

    // Asked by the running exchange.
    // The channel before this one on its port, in the order of their pairs; -1 when there is none.
    int find_previous(sdatmport_base &port, int index);

  private:
    struct entry {
        std::uint32_t pair;  // the path above the circuit
        int index;
    };
    using port_channels = std::vector<entry>;  // sorted by pair

    port_channels &channels_of(sdatmport_base &port);
    static port_channels::iterator place_of(port_channels &channels, int vpi, int vci);
    static bool find_free_pair(port_channels &channels, bool whole_path, channel_request &request,
                               const channel_range &range);

    atm_pool<s_channel> channels_;
    std::vector<port_channels> ports_;
};
inline pool_channel tab_atm_channel;

// The marks of segments. One that is held keeps its party from being released in good order.
enum segment_mark : std::uint8_t {
    segment_plain = 0,
    segment_held = 1,
    segment_held_between_two = 2,  // counts as held in a connection between two points
    segment_crossing = 4,          // of a port, or into a switch
};
enum hop_direction : std::uint8_t { towards_leaf = 1, towards_root = 2, through_switch = 3 };

// One hop of a connection's route.
struct s_segment_info {
    std::int32_t neqt = -1;
    segment_mark mark = segment_plain;
    hop_direction direction = towards_root;
    int channel = -1;  // in tab_atm_channel; only ports have one
};

// A route is a run of records.
struct pool_segment_info : atm_pool<s_segment_info> {
    bool init();
    s_segment_info *alloc(int length) { return record(alloc_run(length)); }
    void desalloc(s_segment_info *route, int length, int cnx_type);  // with its channels; nothing for null
};
inline pool_segment_info tab_segment_info;
