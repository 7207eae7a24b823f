/*
 * Keeps user parts, network prefixes and PNNI prefixes in three pools. The first two share the
 * templates below, which take the index where the registered records begin: sizes.PORT for user
 * parts, as static addresses lie below it, and 0 for network prefixes. PNNI prefixes are entered
 * at an index that their configuration gives, and are found by the longest match. The pools take
 * their capacities from CFG_MAX_ATM in init, so that has to be filled before.
 */
#include "datanet/atm/atm_addresses.h"

#include "base/byte.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/atm_ports.h"
#include "datanet/atm_text/address_text.h"

namespace {

// A reference, so the sizes are read when a function runs and not when the program starts.
const auto &sizes = atm_resources.CFG_MAX_ATM;

// Of both pools of addresses, the records from `first` on are the registered ones.
template <class Pool, class Address>
int registrate(Pool &pool, int first, int neqt, const Address &address) {
    if (neqt == -1 || first >= pool.capacity()) return -1;
    const int index = pool.alloc(first, pool.capacity() - 1);
    // update tests the index itself, so the -1 of a full pool passes through to the caller.
    pool.update(index, address, neqt);
    return index;
}

template <class Pool>
void deregistrate(Pool &pool, int first, int index) {
    // The lower bound protects static addresses and also swallows the -1 of a search that found
    // nothing.
    if (index >= first && index < pool.capacity()) pool.release(pool.get(index));
}

template <class Pool>
int first_of_port(const Pool &pool, int neqt, int from) {
    return pool.find_if([neqt](const auto &entry) { return entry.neqt == neqt; }, from);
}

template <class Pool>
void reset(Pool &pool, int first, int neqt) {
    // The search resumes at the index just freed. It moves on only because a released record no
    // longer matches; otherwise the loop would not end.
    for (int index = first; (index = first_of_port(pool, neqt, index)) >= 0;) pool.release(pool.get(index));
}

template <class Pool>
int port_of(const Pool &pool, int index) {
    return index < 0 ? -1 : pool[index].neqt;
}

bool begins_with(const atm_address &address, const s_pnni_adr &prefix) {
    // A prefix of 20 bits has 2 whole bytes, and 0xFF00 >> 4 cut to a byte is 0xF0, the upper 4
    // bits of the third. With whole bytes only, the mask is 0 and the next byte does not count.
    const std::size_t whole = std::min<std::size_t>(prefix.length / 8, address.size());
    if (!std::equal(address.begin(), address.begin() + whole, prefix.address.begin())) return false;
    const int leading_bits = byte(0xFF00 >> prefix.length % 8);
    // The size is tested first: a prefix as long as the address has no further byte to compare.
    return whole == address.size() || ((address[whole] ^ prefix.address[whole]) & leading_bits) == 0;
}

}  // namespace

bool pool_uni_adr::init() { return atm_pool::init(sizes.PORT + sizes.UNI_ADR_REG); }

int AtmUniAddressRegistrate(int neqt, const atm_user_part &address) {
    return registrate(tab_uni_adr, sizes.PORT, neqt, address);
}
void AtmUniAddressDeregistrate(int index) { deregistrate(tab_uni_adr, sizes.PORT, index); }
void AtmUniAddressDeregistrate(const atm_user_part &address) {
    AtmUniAddressDeregistrate(tab_uni_adr.find(address));
}
void AtmUniAddressReset(int neqt) { reset(tab_uni_adr, sizes.PORT, neqt); }
// Starts at 0 instead of sizes.PORT and so takes the static addresses too.
void AtmUniAddressStaReset(int neqt) { reset(tab_uni_adr, 0, neqt); }
int AtmUniAddressGet(int neqt, int from) { return first_of_port(tab_uni_adr, neqt, from); }
int AtmUniAddressExist(int neqt, const atm_user_part &address, int from) {
    return tab_uni_adr.find(address, address.size(), from, neqt);
}
bool AtmUniAddressIsStatic(const atm_user_part &address) {
    const int index = tab_uni_adr.find(address);
    return index >= 0 && index < sizes.PORT;
}
int AtmUniAddressFindPort(const atm_user_part &address, int from, int length) {
    return port_of(tab_uni_adr, tab_uni_adr.find(address, length, from));
}

bool pool_uni_net_adr::init() { return atm_pool::init(sizes.UNI_NET_ADR_REG); }

int AtmUniNetAddressRegistrate(int neqt, const atm_prefix &address) {
    return registrate(tab_uni_net_adr, 0, neqt, address);
}
void AtmUniNetAddressDeregistrate(int index) { deregistrate(tab_uni_net_adr, 0, index); }
void AtmUniNetAddressDeregistrate(const atm_prefix &address) {
    AtmUniNetAddressDeregistrate(tab_uni_net_adr.find(address));
}
void AtmUniNetAddressReset(int neqt) { reset(tab_uni_net_adr, 0, neqt); }
int AtmUniNetAddressGet(int neqt, int from) { return first_of_port(tab_uni_net_adr, neqt, from); }
int AtmUniNetAddressExist(int neqt, const atm_prefix &address, int from) {
    return tab_uni_net_adr.find(address, address.size(), from, neqt);
}
int AtmUniNetAddressFindPort(const atm_prefix &address, int from, int length) {
    return port_of(tab_uni_net_adr, tab_uni_net_adr.find(address, length, from));
}

bool pool_pnni_adr::init() { return atm_pool::init(sizes.PNNI_ADR); }

// A range of one record: the index is had only if that very record can be.
int pool_pnni_adr::alloc(int index) { return has(index) ? ctx::alloc(index, index) : -1; }

s_pnni_adr *pool_pnni_adr::find(const atm_address &address) const {
    s_pnni_adr *best = nullptr;
    // The callback answers true to end the walk, and the result is kept in best. With lengths 24,
    // 16 and 8 and a match at 16, the record of length 8 ends it. A prefix of length 0 ends it at
    // once and is never chosen.
    find_if([&](s_pnni_adr &prefix) {
        if (prefix.length <= (best == nullptr ? 0 : best->length)) return true;
        if (begins_with(address, prefix)) best = &prefix;
        return false;
    });
    return best;
}

int AtmPnniFind(int neqt) { return first_of_port(tab_pnni_adr, neqt, 0); }

s_pnni_adr *uti_inipadr(const t_ini_padr &prefix, int appli, bool reuse_id) {
    const int index = prefix.pnni_address_id;
    // Reuse takes the record that stands at the index, otherwise the index has to be allocated.
    // Null from either is reported as exhausted.
    s_pnni_adr *entry = reuse_id ? tab_pnni_adr.get(index) : tab_pnni_adr.record(tab_pnni_adr.alloc(index));
    if (entry == nullptr) {
        report_atm_exhausted(appli, atm_pnni_address);
        return nullptr;
    }
    *entry = {cv_hexchar(prefix.address), byte(prefix.add_length),
              AtmPortFindNeqtByActPosition(prefix.crystal, prefix.coupler, prefix.port)};
    // The port is known only once the position has been resolved, so the entry is filled first and
    // given back if no port is there, a reused one as well.
    if (AtmPortFindByNeqt(entry->neqt) != nullptr) return entry;
    sgnalinc(2, incident_inconsistent, appli, table_number("ATMPADR"), -1);
    tab_pnni_adr.release(entry);
    return nullptr;
}
