// Trunk groups by their number, the links of the private network among them.
//
// Every node knows every group of the network. Only a group of this node, and a link, has options, accesses
// and trunks; of another one these fields stay as they begin. Fields have the names of their columns.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "base/digits.h"
#include "base/records.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "check/dimensions.h"
#include "trunks/access_chain.h"

constexpr bool is_link(int group) { return group >= first_link; }

constexpr int every_node = 255;  // as the node of a group: it is distributed, and local everywhere
constexpr int t0_buses = 1000;
constexpr int kinds_of_numbering = 19;  // numbering plans with their types of number

// The `typjo` of a group. Kinds that are not named have no digital accesses.
enum trunk_group_kind : std::uint8_t {
    typjo_analog = 0,
    typjo_network = 1,
    typjo_t2 = 6,          // primary-rate accesses
    typjo_t0 = 8,          // basic-rate accesses
    typjo_two_ranges = 9,  // every trunk has a second one, 32 channels further
    typjo_with_call_data = 10,
    typjo_cordless = 11,  // every trunk serves a cordless station

    // In rows only. Such a group is stored as typjo_t2 with a mark.
    typjo_hybrid_link = 12,
    typjo_compressed_link = 13,
    typjo_t1 = 14,
};

// The `is_comp` of a group: what kind of primary accesses it has.
enum group_access_kind : std::uint8_t {
    plain_accesses = 0,
    compressed_accesses = 1,  // of 16 channels
    accesses_without_fictive_trunks = 3,
    sip_accesses = 5,
    mini_sip_accesses = 6,  // in rows only: stored as sip_accesses with a mark
    private_ip_accesses = 7,
};

// What the whole network knows of a group: its row in TRK_GRP_OVW, and in NPDSEL.
struct trunk_group_overview {
    std::uint8_t typjo = 0, is_comp = 0;
    bool t1 = false;        // its accesses have 24 channels, the 16th among them
    bool mini_sip = false;  // its accesses have 4 channels
    std::uint8_t node = 0, adj_network = 0;
    base_string<23> nomfais;
    base_string<43> utf8_name;
    std::uint8_t name_language = 0;
    std::int16_t fais_suiv = 0;  // the group that calls overflow to

    bool ton_a_prise = false, em_prefix = false, lignpriv = false, reserauto = false, ftranscom = false;
    bool faisrecherche = false;  // calls a paging system, and does not lead outside
    bool frondier = false, spec_it_quantum = false, auto_q23 = false, mpt1343 = false, can_support_su = false;
    bool Prio_Present = false, rasfo = false, call_div_isdn = false, homo_net_rtp = false;
    std::uint8_t implicit_prio = 0;
    std::uint8_t nbchifem = 0, tab_proto = 0, sig_rech = 0, variante_q931 = 0, variante_ss7 = 0;
    std::uint8_t operator_id = 0, faisc_reg_sig = 0, send_calling = 0, traduire = 0, categ_ptt = 0, tgo_3 = 0;
    std::uint8_t cat_robinet_in = 0, cat_robinet_out = 0;
    t_Gfu gfu;
    std::int16_t asso_sipextgw = 0;

    // The numbering plan descriptor of each kind of number. Only an expert's differ from the two general
    // ones.
    bool expert = false;
    std::uint8_t public_npd = 0, private_npd = 2;
    std::array<std::uint8_t, kinds_of_numbering> npd{};
};

// Its row in TRK_GRP, or that of a link in TABLINK.
struct trunk_group_options {
    std::int16_t cat_signa = 0;  // category of its fictive trunks, -1 none
    bool ch_canalb = false, deborde_it = false, acces_turn = false;
    std::uint8_t cano_reserv = 0;

    // Of a link.
    bool hybrid = false, compressed_link = false;
    bool teleserv_incid = false, typroutage = false, multi_acces = false, presence_mux = false;
    std::uint8_t sig_mode = 0;
    std::int16_t rel_sup_timer = 0, protec_timer = 0;

    // Of an ordinary group.
    bool a_payant = false, faisdisa = false, itpermnt = false, trans_num = false, tr_q23 = false;
    bool reach_patron = false, ach_film = false, pcm_net_mode = false, codacces = false, fdissu = false;
    bool dto_about = false, reut_canalb = false, mode_ddi = false, cguidmenu = false, collect_call = false;
    bool trkForVpn = false, x25used = false, dial_announce = false, ring_announce = false;
    bool reroute_anonymous = false, tax_nds = false, prio_call = false, nulog_qsig = false, tg_1 = false;
    bool volume_sys = false, ext_acces_serv = false, t1_sdn = false, t1_megacom = false, send_prog = false;
    std::uint8_t ie_extfwd = 0, nb_chif_uti = 0, numatrib = 0, vpnRate = 0, ip_qual_prof = 0,
                 ip_comp_type = 0;
    std::uint8_t fax_relay_rate = 0, loc_volume = 0, nbchminp = 0, barring_mode = 0, cos_ars = 0;
    std::int16_t entity = 0, vpnCostLimit = 0, business_percent = 0;
    BTYRQ_abpqmcdu_TA1D mcdu_csta_monit, mcdu_added;
    bool has_disa_code = false;
    std::int32_t disa_code = 0;
    base_string<6> refptt;  // filled up with blanks
    float pulse_ratio = 0;
    std::int16_t x25_coupler = -1, x25_position = -1;  // the hybrid access that it is rerouted over
    std::int16_t ip_descriptor = -1;                   // of a group with private_ip_accesses
};

struct donfais : trunk_group_overview, trunk_group_options {
    bool has_options = false;

    c_interface ocupjonc;  // head of the chain of its accesses
    int last_it = 0;
    std::bitset<t0_buses> t0_bus_map;
    bool mode_reseau = false;       // of the access that was set up last
    bool hybrid_d_channel = false;  // carries the signalling of a hybrid link
    std::int16_t nb_jonc = 0;       // real trunks
    // Without accesses: in each range of ITs so many from the first on are known to have a trunk.
    std::array<int, 2> its_taken{};

    std::int16_t attendant_keys = 0;  // keys of consoles that seize it
    std::int16_t first_rasfo = 0;     // chain of those who wait for a trunk to be free; 0: nobody

    bool is_local() const;
    bool is_digital() const { return typjo == typjo_t2 || typjo == typjo_t0; }
    bool is_over_ip() const { return is_comp == sip_accesses || is_comp == private_ip_accesses; }
};

inline bounded_array<donfais *, 0, last_link> faisceaux;  // null: no such group
donfais &trunk_group(int group);                          // traps when there is none

inline std::bitset<last_link + 1> TRG_TableMonitored;  // groups whose trunks applications watch

// The links that this node has loaded. A passive call server at work skips the rows of the others.
inline bounded_array<bool, 0, last_link - first_link> tb_local_hyb;
bool is_link_of_other_node(int group);  // and this is a passive call server at work

// The calls that wait for a trunk.
class WaitQueue;
struct trunk_group_queues {
    WaitQueue *Prio = nullptr, *NonPrio = nullptr;
    bool created = false;  // both exist
};
inline trunk_group_queues QueueDTO;
void create_trunk_group_queues();  // both anew; one for which there is no memory is null

void enter_t0_bus(donfais &group, int bus);  // in its map; traps at what is no bus

// Gives a group one more access, with `its` time slots behind those of the `earlier` ones.
enum access_answer { access_added, no_memory_for_interface, no_memory_for_slots };
access_answer add_access(donfais &group, int earlier, int its, const access_identity &access,
                         bool mode_reseau);

// The slots of each quality that an access has; all 0 when the group has no such access, or does not exist.
slots_by_quality recup_it_max(int group, const access_address &address);
int recup_acces_number(int group, const access_address &address);  // 1 when there is no such access

// Asked by the running exchange.

slots_by_quality recup_it_max_lia(int link);  // of its first access
