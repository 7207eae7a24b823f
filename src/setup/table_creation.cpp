// Allocates the tables that are sized by the maxima, group by group: a lack of memory ends its group.
#include "setup/table_creation.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <memory>
#include <span>
#include <vector>

#include "acd/tables.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/switches.h"
#include "check/system_variables.h"
#include "datanet/atm/atm_connections.h"
#include "datanet/atm/logical_ports.h"
#include "datanet/atm_services/applications.h"
#include "datanet/atm_services/lan_emulation.h"
#include "datanet/atm_services/work_areas.h"
#include "datanet/data_terminals.h"
#include "datanet/x25/x25_commands.h"
#include "features/charging/charging.h"
#include "features/messages/message_counters.h"
#include "features/traffic_observation.h"
#include "hardware/boards/board_parameters.h"
#include "hardware/boards/signalling_counters.h"
#include "hardware/coupler.h"
#include "hardware/dect/dect_base_stations.h"
#include "hardware/dect/dect_system.h"
#include "iptel/phones/phone_identities.h"
#include "terminals/cordless/dect.h"
#include "terminals/ipui.h"
#include "terminals/services/supervision.h"
#include "terminals/stations.h"
#include "terminals/stations/remote_extension.h"
#include "texts/display_texts.h"
#include "translator/plan/numbering_plan.h"
#include "translator/tables/did_ranges.h"
#include "translator/tables/r2_numbers.h"
#include "trunks/abbreviated_index.h"
#include "trunks/network/packet_handlers.h"
#include "trunks/routing/route_lists.h"
#include "trunks/routing/routing_tables.h"
#include "trunks/s0_bus.h"
#include "trunks/trunk.h"

namespace {

// One line of a group: how to get a table, and under which name to report or trace it. The
// functions are lambdas without captures, which convert to plain pointers and let the groups be
// constexpr; the maxima inside them are still read only when `create` is called.
struct creation {
    const char *name;
    bool (*create)();
    const char *traced_as = nullptr;  // when that is not the name and ".init"; empty: not at all
};

// Memory that a running exchange works in and no loader fills: only whether it can be had matters here. A
// table that a loader fills is a remanent_table of its room and is allocated by its own line below.
bool reserve(std::size_t bytes) {
    // Memory from newtel goes back through freetel, so the unique_ptr needs this deleter instead
    // of delete.
    constexpr auto give_back = [](char *memory) { freetel(memory); };
    // Static, so that the blocks stay reserved after the call and are given back only when the
    // program ends.
    static std::vector<std::unique_ptr<char, decltype(give_back)>> reserved;
    // A null pointer is added to the list as well; comparing the new element with nullptr is what
    // tells the caller of a failure.
    return reserved.emplace_back(newtel<char>(bytes)) != nullptr;
}
bool reserve(int records, std::size_t size) {
    // A count below 1 means a maximum that makes no sense here. It is caught before the
    // multiplication, where a negative count would turn into a huge unsigned size.
    if (records < 1) trap();
    return reserve(records * size);
}

// Returns true whether or not it prints, so it can stand as the create function of a line that
// only traces, or follow an allocation after &&. The format attribute lets the compiler check the
// arguments against the format.
[[gnu::format(printf, 1, 2)]] bool show(const char *format, ...) {
    if (!trace) return true;
    std::va_list values;
    va_start(values, format);
    std::vprintf(format, values);
    va_end(values);
    return true;
}

// A tenth more links than handsets, rounded down: 100 handsets give 110 links, 9 give 9.
int dect_links() { return currMaxDECT + currMaxDECT / 10; }
// At least 1 even when no remote extension is configured, so that with the 52 added below the
// smallest table has 53 records.
int remote_extensions() { return std::max(currMaxRemoteExtension, 1); }

// Tables indexed by crystal. Both bounds given to allocate are included, so 0 to currMaxNbCrist
// makes one entry more than the maximum. This group comes first, and a failure in it stops
// everything that follows.
constexpr creation equipment_tables[] = {
    {"varcpl", [] { return varcpl.allocate(0, currMaxNbCrist); }},
    {"varcpl_rout", [] { return varcpl_rout.allocate(0, currMaxNbCrist); }},
    {"sig_counter", [] { return sig_counter.allocate(0, currMaxNbCrist); }},
    {nullptr, [] { return show("how_many_QEV_JQ_in_init.init\n"); }},
    {"dect_cpl_param", [] { return dect_cpl_param.allocate(0, currMaxNbCrist); }},
    {"ParamInitDyn", [] { return ParamInitDyn.allocate(0, currMaxNbCrist); }},
};

// Mostly working memory that is only reserved, with a few real tables at the end. The reserved
// sizes are a count of records times the bytes of one, so a count that depends on links must go
// through dect_links() to stay in step with the others. Two lines carry a whole trace text of
// their own because theirs differs from prefix, name and ".init", and stored_dect_msg has one for
// the same reason.
constexpr creation dect_network_tables[] = {
    {"lce_t_link_instance", [] { return reserve(dect_links() + 2, 104); }},
    {"dect_link_index", [] { return reserve(dect_links() + 2, 2); }},
    {"lce_t_rout_from_lcei", [] { return reserve(currMaxDECT + 51, 8); },
     "DECT network t_lce_t_rout_from_lcei.init "},
    {"lce_t_rout_to_lcei", [] { return reserve(dect_links() + 2, 12); }},
    {"lce_t_rout_from_dlei", [] { return reserve(currMaxNbCrist, 10752); },
     "DECT network lce_t_rout_from_dlei.init"},
    {"lce_t_rout_to_dlei", [] { return reserve(dect_links() + 2, 5); }},
    {"lce_t_adm_lcei", [] { return reserve(currMaxDECT + 51, 1); }},
    {"lce_t_adm_link_instance", [] { return reserve(dect_links() + 2, 12); }},
    {"lce_t_paging_request", [] { return reserve(768, 4); }},
    {"paging_on_call_recovery", [] { return reserve(dect_links() + 2, 12); }},
    {"lce_t_jq_out", [] { return reserve(currMaxDECT / 2 + 11, 140); }},
    {"stored_dect_msg", [] { return reserve(currMaxDECT / 2 + 11, 256); }, "CC-GAP t_stored_dect_msg.init"},
    {"dect_handset", [] { return dect_handset.allocate(currMaxDECT); }},
    {"dect_ext_visitor", [] { return dect_ext_visitor.allocate(currMaxDECT); }},
    {"dect_expired_visitor", [] { return dect_expired_visitor.allocate(currMaxDECT); }},
    {"tab_trad_ipui", [] { return allocate_tab_trad_ipui(currMaxDECT); }},
};

// Fixed sizes that depend on no maximum.
constexpr creation ctm_network_tables[] = {
    {"tab_ctm_data", [] { return reserve(1, 1428); }},
    {"tab_hcode_key", [] { return reserve(41, 2); }},
};

// The empty last field keeps each of these lines out of the trace. The reserved areas take their
// count from remote_extensions(), the tables take the maximum itself.
constexpr creation remote_set_tables[] = {
    {"remote_sets_tab", [] { return remote_sets_tab.allocate(currMaxRemoteExtension); }, ""},
    {"remote_ghost_Z_tab", [] { return remote_ghost_Z_tab.allocate(currMaxRemoteExtension); }, ""},
    {"remote_routing_tab_from_lcei", [] { return reserve(remote_extensions() + 52, 8); }, ""},
    {"remote_lcei_index", [] { return reserve(remote_extensions() + 52, 2); }, ""},
    {"remote_call_recovery_restart", [] { return reserve(remote_extensions() + 51, 8); }, ""},
    {"remote_key_tab", [] { return remote_key_tab.allocate(1, 12); }, ""},
};

// The order is kept in the trace, where the two MAX_NB lines stand before the tables they concern.
// Upper bounds are included: a table of n entries numbered from 0 ends at n - 1, while one that
// ends at the maximum itself has one more. tabeqt and tab_jq_typ hold whole blocks laid end to
// end: blocks 0 to 2 make (2 + 1) * entries_per_block entries, the last index being one less.
constexpr creation model_tables[] = {
    {"vter_enfi", [] { return vter_enfi.allocate(0, currMaxEqt - 2); }},
    {nullptr, [] { return show("MAX_NB_JONCT = %d\n", currMaxTrunk); }},
    {"reseaux", [] { return allocate_trunks(currMaxTrunk); }},
    {nullptr, [] { return show("MAX_NB_EQT = %d\n", max_nb_eqt()); }},
    {"pttabit", [] { return pttabit.allocate(0, max_nb_eqt()); }},
    {"tabneph", [] { return tabneph.allocate(0, max_nb_eqt()); }},
    {"pt_der_chk", [] { return pt_der_chk.allocate(0, currMaxEqt - 2); }},
    {"pjustif", [] { return pjustif.allocate(0, currMaxTrunk); }},
    {"tabadrphy", [] { return tabadrphy.allocate(0, max_nb_eqt()); }},
    {"it1_local", [] { return it1_local.allocate(0, max_nb_eqt()); }},
    {"TabChannelIndex", [] { return TabChannelIndex.allocate(0, max_nb_eqt()); }},
    {"ptdopost", [] { return ptdopost.allocate(currMaxUser); }},
    {"ptdata", [] { return ptdata.allocate(0, currMaxTermData); }},
    {"ta_spjon", [] { return ta_spjon.allocate(0, currMaxRealTrunk - 1); }},
    {"ptddyjon", [] { return ptddyjon.allocate(currMaxTrunk); }},
    {"obs_user", [] { return obs_user.allocate(0, currMaxUser); }},
    {"obs_jnct", [] { return obs_jnct.allocate(0, currMaxTrunk); }},
    {"tabeqt", [] { return tabeqt.allocate(0, (currMaxEqtBloc + 1) * entries_per_block - 1); }},
    {"tabeqt_free", [] { return tabeqt_free.allocate(0, currMaxEqtBloc); }},
    {"tabeqt_left_eqt", [] { return tabeqt_left_eqt.allocate(0, currMaxEqtBloc); }},
    {"tab_jq_typ", [] { return tab_jq_typ.allocate(0, (currMaxJQLink + 1) * devices_per_link - 1); }},
    {"tab_jq", [] { return tab_jq.allocate(0, currMaxJQLink); }},
    {"tab_jq_libre", [] { return tab_jq_libre.allocate(0, currMaxJQLink); }},
    {"tb_bus_s0", [] { return tb_bus_s0.allocate(0, currMaxS0Bus); }},
    {"tab_it_spyd", [] { return tab_it_spyd.allocate(0, currMaxS0Bus + 1165); }},
    {"tabUnitCpt", [] { return reserve(currMaxUser + 1, 8); }},
    {"tabLastCallCpt", [] { return reserve(currMaxUser + 1, 2); }},
    {"tabTotalCallCpt", [] { return reserve(currMaxUser + 1, 2); }},
    {"pttaudit", [] { return reserve(currMaxUser + 1, 4); }},
    {"tchifabr", [] { return tchifabr.allocate(0, currMaxAbbrev - 1); }},
    {"tchifabr_sort", [] { return tchifabr_sort.allocate(currMaxAbbrev); }, ""},
    {"tab_smcdu", [] { return tab_smcdu.allocate(0, currMaxSupmcdu); }},
    {"supervisor_remote", [] { return supervisor_remote.allocate(0, currMaxNetSupervisor - 1); }},
    {"tab_supfj", [] { return tab_supfj.allocate(0, currMaxSupTrunk); }},
    {"Direct_Number", [] { return Direct_Number.allocate(0, currMaxNetwork); }},
};

// Comes last, after the model and the ATM pools. Without X25 the x25cmd_a line succeeds without
// allocating, so its absence does not end the group; Presence_X25 must therefore be known before
// this runs. The R2 lines leave their own trace empty because the line after each prints the size
// instead.
constexpr creation network_tables[] = {
    {"tabnet_tradid", [] { return tabnet_tradid.allocate(0, currMaxNetwork - 1); }},
    {"table_de_routage", [] { return table_de_routage.allocate(0, currMaxNetwork - 1); }},
    {"my_Net_PH", [] { return my_Net_PH.allocate(0, currMaxNetwork - 1); }},
    {"pt_tabVirtualTrunk", [] { return pt_tabVirtualTrunk.allocate(0, currMaxRealTrunk); }},
    {"x25cmd_a",
     [] { return !Presence_X25 || (x25cmd_a.allocate(0, currMaxX25Cmd) && show("x25cmd init\n")); }, ""},
    {"pt_rln", [] { return pt_rln.allocate(0, currMaxRouteList - 1); }},
    {"lang", [] { return lang.allocate(0, currMaxDispLang - 1); }},
    {"tab_pb_char", [] { return reserve(currMaxDispLang, 90); }},
    {"strDir", [] { return reserve(currMaxDispLang, 183); }},
    {"strdata", [] { return reserve(currMaxDispLang, 3604); }},
    {"ptdonokw", [] { return ptdonokw.allocate(0, 256); }},
    {"pt_table_r2signal", [] { return allocate_table_r2signal(currMaxPubTslTable); }, ""},
    {nullptr, [] { return show("pt_table_r2signal.init - size = %d * %d\n", 40, currMaxPubTslTable); }},
    {"pt_data_r2signal", [] { return allocate_data_r2signal(currMaxPubTslRef); }, ""},
    {nullptr, [] { return show("pt_data_r2signal.init - size = %d * %d\n", 4, currMaxPubTslRef); }},
    {"ptz.tr_num", [] { return ptz.tr_num.allocate(0, currMaxDAAareas); }},
    {"pbareme", [] { return pbareme.allocate(0, currMaxDAChargeScales); }},
    {"tab_wkp_ip", [] { return tab_wkp_ip.allocate(currMaxStation); }},
    {nullptr, [] { return show("WKPIP MAC HASH Boundariesinit\n"); }},
};

// False at the first table that cannot be had, which is reported. A line without a name only traces.
bool create(std::span<const creation> tables, const char *traced_prefix = "") {
    // In order, because the first failure leaves all later lines of the group without memory.
    for (const creation &table : tables) {
        // The lines without a name end in `show`, which returns true, so a failing line has a name
        // to report.
        if (!table.create()) {
            sgnalinc_newtel_pointer(table.name);
            return false;
        }
        // Traced only after success, so the last line printed shows how far the group came.
        if (!trace || table.name == nullptr) continue;
        // With the DECT prefix, dect_handset prints "DECT network t_dect_handset.init". A text in
        // traced_as is printed whole, without prefix or suffix, and an empty one prints nothing.
        if (table.traced_as == nullptr)
            std::printf("%s%s.init\n", traced_prefix, table.name);
        else if (*table.traced_as != '\0')
            std::puts(table.traced_as);
    }
    return true;
}

// What the ATM layer works with, as much of it as its configuration asks for, which may be nothing. False at
// the first that cannot be had, which is reported.
bool create_atm_pools() {
    // A pool answers how many records it has, or -1.
    static constexpr auto made = [](auto &pool) { return pool.init() ? pool.capacity() : -1; };
    // The create functions must capture nothing to convert to pointers; they can use `made`
    // because it is static. The record sizes serve the trace only and do not influence what is
    // allocated.
    constexpr struct {
        const char *name;
        int (*create)();
        int record_size;                  // in the exchange, for the trace
        const char *traced_as = nullptr;  // when that is not the name
        bool plain = false;               // a table, not a pool
    } pools[] = {
        {"tab_atm_cnx", [] { return made(tab_atm_cnx); }, 40},
        {"tab_atm_party", [] { return made(tab_atm_party); }, 24},
        {"tab_segment_info", [] { return made(tab_segment_info); }, 16},
        {"tab_atm_traff_desc", [] { return made(tab_atm_traff_desc); }, 20},
        {"tab_atm_extrem", [] { return made(tab_atm_extrem); }, 48},
        {"tab_pnni_adr", [] { return made(tab_pnni_adr); }, 28, "tab_atm_pnni_adr"},
        {"tab_uni_adr", [] { return made(tab_uni_adr); }, 12, "tab_atm_uni_adr"},
        {"tab_uni_net_adr", [] { return made(tab_uni_net_adr); }, 20, "tab_atm_uni_net_adr"},
        {"tab_lp_sig", [] { return made(tab_lp_sig); }, 5, "tab_atm_lp_sig"},
        {"tab_atm_channel", [] { return made(tab_atm_channel); }, 8},
        {"ume_memory_area", [] { return create_ume_memory_area() ? ume_memory_area.highest() + 1 : -1; }, 2,
         nullptr, true},
        {"tab_pnni_info", [] { return made(tab_pnni_info); }, 992},
        {"atm_api_sap_table", [] { return made(atm_api_sap_table); }, 8},
        {"atm_api_broadcast_lp_table",
         [] { return create_broadcast_lp_table() ? atm_api_broadcast_lp_table.highest() + 1 : -1; }, 4,
         nullptr, true},
        {"atm_lane_elan_table", [] { return made(atm_lane_elan_table); }, 48},
        {"atm_lane_filter_table", [] { return made(atm_lane_filter_table); }, 26},
    };
    // The pools are made in this order, and the first failure leaves the later ones unmade.
    for (const auto &pool : pools) {
        const int records = pool.create();
        // Zero records is a success, since the configuration may ask for none; only a negative
        // answer is a failure.
        if (records < 0) {
            // A plain table is reported by its name, a pool by its call, as in
            // "tab_atm_cnx.init()".
            if (pool.plain)
                sgnalinc_newtel_pointer(pool.name);
            else
                sgnalinc_newtel_function((std::string(pool.name) + ".init()").c_str());
            return false;
        }
        // The size in bytes is worked out from the answer: 10 connections of 40 bytes give 400.
        // `show` itself looks at whether tracing is on.
        show("%s.init - size = %d\n", pool.traced_as == nullptr ? pool.name : pool.traced_as,
             records * pool.record_size);
    }
    return true;
}

}  // namespace

// The maxima and Presence_X25 must have their final values before this is called, because the
// sizes are taken from them here. Nothing is returned: a caller learns of a failure only through
// the incident reported.
void tableCreation() {
    // Without the equipment tables none of the other groups is attempted.
    if (!create(equipment_tables)) return;
    // The results of this group and the next two are ignored on purpose of the flow: a failure is
    // already reported inside `create` and costs only the rest of its own group.
    create(dect_network_tables, "DECT network t_");
    create(ctm_network_tables, "CTM network t_");
    create(remote_set_tables);
    // These three depend on each other's success: && stops at the first failure, so a model table
    // that cannot be had also leaves the ATM pools and the network tables unmade.
    if (create(model_tables) && create_atm_pools()) create(network_tables);
}
