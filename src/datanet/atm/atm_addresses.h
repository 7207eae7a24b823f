// The ATM addresses that belong to the exchange's ports, and the prefixes by which other nodes are reached.
//
// Searches go upwards from an index and answer the index of what they find, -1 for nothing. The pools report
// nothing: whoever cannot have an address says so.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "datanet/atm/atm_pool.h"
#include "datanet/atm_system.h"

// A pool of addresses of one kind, each with the equipment number of its port.
template <class Address>
struct port_address_record {
    Address address{};
    std::int32_t neqt = -1;
};
template <class Address>
class address_pool : public atm_pool<port_address_record<Address>> {
  public:
    // One of a range, in rotation. A range that leaves the pool has none.
    int alloc(int lowest, int highest) {
        return lowest < 0 || highest >= this->capacity() ? -1 : ctx::alloc(lowest, highest);
    }
    void update(int index, const Address &address, int neqt) {
        if (this->has(index)) (*this)[index] = {address, neqt};
    }
    // The first `length` bytes count. A port of -1 stands for any.
    int find(const Address &address, std::size_t length = sizeof(Address), int from = 0,
             int neqt = -1) const {
        const auto end = address.begin() + std::min(length, address.size());
        return this->find_if(
            [&](const auto &entry) {
                return (neqt == -1 || entry.neqt == neqt) &&
                       std::equal(address.begin(), end, entry.address.begin());
            },
            from);
    }
};

// User parts. The first CFG_MAX_ATM.PORT records are for the static addresses of the ports, the others for
// those that applications register.
using s_uni_adr = port_address_record<atm_user_part>;
struct pool_uni_adr : address_pool<atm_user_part> {
    bool init();
};
inline pool_uni_adr tab_uni_adr;

int AtmUniAddressRegistrate(int neqt, const atm_user_part &address);  // -1 without a port, or without room
void AtmUniAddressDeregistrate(int index);                            // a static address stays
void AtmUniAddressDeregistrate(const atm_user_part &address);

// The prefixes that the network has registered on the ports.
using s_uni_net_adr = port_address_record<atm_prefix>;
struct pool_uni_net_adr : address_pool<atm_prefix> {
    bool init();
};
inline pool_uni_net_adr tab_uni_net_adr;

// The port behind which the addresses lie that begin so.
struct s_pnni_adr {
    atm_address address{};
    std::uint8_t length = 0;  // in bits
    std::int32_t neqt = -1;
};
struct pool_pnni_adr : atm_pool<s_pnni_adr> {
    bool init();
    int alloc(int index);  // exactly that one

    // The longest prefix of the address, or null. The records have to stand in the order of their length: the
    // search ends at one that is no longer than the best so far.
    s_pnni_adr *find(const atm_address &address) const;
};
inline pool_pnni_adr tab_pnni_adr;

struct t_ini_padr {
    int pnni_address_id;
    std::string address;  // hexadecimal digits
    int add_length;
    int crystal, coupler, port;
};
// Enters a prefix, or with `reuse_id` changes the one that is there. Null, reported, when its index cannot be
// had or its port is none.
s_pnni_adr *uti_inipadr(const t_ini_padr &prefix, int appli, bool reuse_id);

// Asked by the running exchange.
void AtmUniAddressReset(int neqt);     // frees the registered addresses of a port
void AtmUniAddressStaReset(int neqt);  // frees all addresses of a port
int AtmUniAddressGet(int neqt, int from);
int AtmUniAddressExist(int neqt, const atm_user_part &address, int from);  // -1 stands for any port
bool AtmUniAddressIsStatic(const atm_user_part &address);
int AtmUniAddressFindPort(const atm_user_part &address, int from, int length);  // answers the port

// The prefixes that the network has registered are handled as the registered user parts.
int AtmUniNetAddressRegistrate(int neqt, const atm_prefix &address);
void AtmUniNetAddressDeregistrate(int index);
void AtmUniNetAddressDeregistrate(const atm_prefix &address);
void AtmUniNetAddressReset(int neqt);
int AtmUniNetAddressGet(int neqt, int from);
int AtmUniNetAddressExist(int neqt, const atm_prefix &address, int from);
int AtmUniNetAddressFindPort(const atm_prefix &address, int from, int length);

int AtmPnniFind(int neqt);  // the first prefix of a port
