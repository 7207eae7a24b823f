// What a running exchange keeps of its IP couplers and of the links between crystals: their domains, their
// compressors, their far ends. Its equipment management fills the tables; in a check they stay empty.
#pragma once

#include <cstdint>
#include <vector>

#include "base/call_server.h"
#include "base/incident_codes.h"
#include "check/dimensions.h"
#include "hardware/equipment.h"
#include "iptel/ip_domains.h"

// Asked by the running exchange.

constexpr int no_descriptor = -1;

enum descriptor_kind : std::uint8_t {
    free_coupler = 128,
    CPLRXV = 130,
    CPLIP = 131,
    free_link = 144,
    ordinary_link = 145,
    REMIP = 148,  // a link over IP whose far end its info descriptors know
    free_info = 160,
    RXVINFO = 162,
    IPINFO = 164,
    IRCINFO = 165,
};

// Tells the switching network of a descriptor whose kind does not fit the operation.
void report_wrong_kind(int kind);

struct coupler_place {
    std::uint8_t crystal = nowhere, coupler = nowhere;
    bool is(int other_crystal, int other_coupler) const {
        return crystal == other_crystal && coupler == other_coupler;
    }
};

struct CPLDESC {
    static constexpr descriptor_kind free_kind = free_coupler;
    descriptor_kind kind = free_kind;
    std::int16_t next = no_descriptor, info = no_descriptor;
    coupler_place place{};
    tip_domain domain{};

    bool is_at(int crystal, int coupler) const { return place.is(crystal, coupler); }
    tip_domain getdomain() const;
    void setdomain(tip_domain word);
    void domchangecompallowed(int removed, int added) const;  // through its info descriptor
};

struct LINKDESC {
    static constexpr descriptor_kind free_kind = free_link;
    descriptor_kind kind = free_kind;
    std::int16_t next = no_descriptor, info = no_descriptor;
    coupler_place first_end{}, second_end{};

    bool is_at(int crystal, int coupler) const {
        return first_end.is(crystal, coupler) || second_end.is(crystal, coupler);
    }
    int getcropp(int crystal, int coupler) const;  // the crystal at the other end, or `nowhere`
};

struct INFODESC {
    static constexpr descriptor_kind free_kind = free_info;
    descriptor_kind kind = free_kind;
    std::int16_t next = no_descriptor;

    // RXVINFO and IPINFO.
    std::int16_t owner = no_descriptor;  // its coupler
    std::uint8_t compressors = 0;
    bool counts_for_domain = false;

    // IRCINFO: on one side of a link, the coupler descriptor that serves each group of four couplers.
    std::uint8_t side = 0;
    bounded_array<std::int16_t, 0, last_coupler / 4> covering{};

    tip_domain getdomain() const;
    void setcompallowed(int count);                           // also in Ipdomain_Comp_Allowed
    void domchangecompallowed(int removed, int added) const;  // only there
};

// Descriptors count from 1 and are chained by `next`.
template <class Descriptor>
class descriptor_table {
  public:
    int add(const Descriptor &descriptor) {
        entries_.push_back(descriptor);
        return static_cast<int>(entries_.size());
    }

    // For an index without a descriptor in use, tells the switching network and gives a free one.
    Descriptor &objectaddr(int index) {
        if (index >= 1 && index <= std::ssize(entries_) && entries_[index - 1].kind != Descriptor::free_kind)
            return entries_[index - 1];
        SendSwitchIncident(incident_switch_bad_index, {index, Descriptor::free_kind});
        return dummy_ = {};
    }

    // The first descriptor of a chain for which `wanted` is true, or no_descriptor. Ends on a circle too.
    template <class Wanted>
    int find(int index, Wanted wanted) {
        for (std::size_t steps = 0; index != no_descriptor && steps <= entries_.size(); ++steps) {
            Descriptor &descriptor = objectaddr(index);
            if (descriptor.kind != Descriptor::free_kind && wanted(descriptor)) return index;
            index = descriptor.next;
        }
        return no_descriptor;
    }

  private:
    std::vector<Descriptor> entries_;
    Descriptor dummy_;
};
inline descriptor_table<CPLDESC> pTCPLDESC;
inline descriptor_table<LINKDESC> pTLINKDESC;
inline descriptor_table<INFODESC> pTINFODESC;

// The first coupler of a chain that stands at a place, or the first link that ends there.
template <class Descriptor>
int search_cpl(descriptor_table<Descriptor> &table, int first, int crystal, int coupler) {
    return table.find(first, [=](const Descriptor &each) { return each.is_at(crystal, coupler); });
}

// The chains of each crystal: RXV couplers, IP couplers, ordinary links, IP links.
using chain_heads = bounded_array<std::int16_t, 0, last_crystal>;
inline chain_heads FirstWKPRxvCpl = all_entries<chain_heads>(no_descriptor), FirstIPCpl = FirstWKPRxvCpl,
                   FirstLinkCr = FirstWKPRxvCpl, FirstLinkIPA = FirstWKPRxvCpl;

inline bounded_array<std::uint16_t, 0, last_ip_domain> Ipdomain_Comp_Allowed;  // compressors of each domain

bool int_board(int crystal, int coupler);  // links its crystal to another

// The board at the far end of such a board, and the descriptor of their link or no_descriptor. Another board,
// and an IP link that is not established, have `nowhere` there.
int TradOppCrist(int crystal, int coupler, coupler_place *opposite);

bool CrystalOWU(int crystal);                  // holds the voice portal
int get_nb_ts_conf(int crystal, int coupler);  // time slots that a board has for conferences
