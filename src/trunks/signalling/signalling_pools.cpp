/*
 * Sizes the pools for digital signalling from the number of accesses of each kind and allocates
 * them, so the accesses must be assigned before. Each of these steps sets its currMax value first,
 * and that value stays even when the memory is refused. In the zone tables it is the number of
 * entries, so the highest index is one less. The DPNSS call back takes a fixed range of 50
 * equipment numbers instead.
 */
#include "trunks/signalling/signalling_pools.h"

#include <algorithm>
#include <cstdio>
#include <string>

#include "base/incidents.h"
#include "check/maxima.h"
#include "check/switches.h"
#include "trunks/digital_access.h"

namespace {

constexpr int fewest_zones = 100, spare_zones = 30;
constexpr int virtual_channels = 6, ip_channels = 62;

// False, reported, without memory.
template <class Zone>
bool allocate_zones(remanent_table<Zone> &zones, int count, const char *name) {
    if (zones.allocate(0, count - 1)) return true;
    sgnalinc_newtel_pointer((std::string(name) + "->init").c_str());
    return false;
}

int channels_of(const access_counts &accesses) {
    return t2_channels * accesses.t2 + t0_channels * accesses.t0 +
           virtual_channels * accesses.virtual_accesses;
}

int transit_zones() { return std::max(channels_of(nb_acces_ktx()) + spare_zones, fewest_zones); }

}  // namespace

void init_dpnss() {
    constexpr int fewest_blocks = 250;
    // Setting the lowest bit makes the size odd: the minimum of 250 becomes 251, and 10 accesses
    // of 30 channels make 300, which becomes 301.
    currMaxDPNSS = std::max(t2_channels * nb_acces_num().dpnss, fewest_blocks) | 1;
    if (!allocate_zones(block_bufs, currMaxDPNSS, "tab_buff")) return;
    for (int block = 1; block < currMaxDPNSS; ++block) {
        block_bufs[block] = newtel<dpnss_block>();
        if (block_bufs[block] == nullptr) return sgnalinc_newtel(-1, "(*block_bufs)[i]", block);
    }
    if (!block_used.allocate(0, currMaxDPNSS)) sgnalinc_newtel_pointer("block_used");
}

// The range starts above currMaxEqt and moves with currMaxNbCrist, so both must have their final
// values before the first call; otherwise later calls would name other numbers.
int first_cbwf_neqt() { return currMaxEqt + 10 * currMaxNbCrist + 383; }

void init_dpnss_cbwf() {
    free_fictive = newtel<std::bitset<cbwf_equipments>>();
    if (free_fictive == nullptr) return sgnalinc_newtel_pointer("free_fictive");
    free_fictive->set();
    // All 50 numbers share the one term_cbwf, so only the number tells them apart. A set bit in
    // free_fictive means free.
    for (int i = 0; i < cbwf_equipments; ++i) tabneph[first_cbwf_neqt() + i] = &term_cbwf;
}

void ini_zone_mess_etab() {
    constexpr int no_gateway = -1, first_gateway = 0;
    const access_counts accesses = nb_acces_num();
    // channels_of has already counted these accesses as primary ones with 30 channels, so only the
    // difference is added below: 62 - 30 = 32 for each SIP or private IP access, and 4 - 30 = -26
    // for each mini SIP one.
    const int sip = count_sip(adrfict_sip_access, no_gateway);
    const int private_ip = count_sip(adrfict_private_ip_access, no_gateway);
    const int mini_sip = count_sip(adrfict_sip_access, first_gateway);
    // The accesses over IP are among the primary ones.
    const int channels = channels_of(accesses) + t0_channels * accesses.s0 +
                         (ip_channels - t2_channels) * (sip + private_ip) +
                         (mini_sip_channels - t2_channels) * mini_sip;
    currMaxMessT2 = std::max(channels + spare_zones, fewest_zones);
    if (allocate_zones(table_mess_t2, currMaxMessT2, "table_mess_t2") && trace)
        std::printf("\nSIP=%d KTXIP=%d MINISIP=%d NB_T2=%d T0:%d S0:%d virt:%d currMaxMessT2=%d\n", sip,
                    private_ip, mini_sip, accesses.t2, accesses.t0, accesses.s0, accesses.virtual_accesses,
                    currMaxMessT2);
}

void ini_zone_transit_fac() {
    currMaxTabFac = transit_zones();
    allocate_zones(table_transit_fac, currMaxTabFac, "table_transit_fac");
}

void ini_zone_transit_not() {
    currMaxTabNot = transit_zones();
    allocate_zones(table_transit_not, currMaxTabNot, "table_transit_not");
}

void ini_zone_mess_q93b() {
    currMaxMessQ93b = fewest_zones;
    allocate_zones(table_mess_q93b, currMaxMessQ93b, "table_mess_q93b");
}
