// An exchange without boards whose ATM pools have the sizes of the full configuration, for tests.
#pragma once

#include <string>

#include "datanet/atm/connection_setup.h"
#include "datanet/atm/logical_ports.h"
#include "datanet/atm/port_setup.h"
#include "datanet/atm_files/atm_resources.h"
#include "datanet/atm_files/crystal_map.h"
#include "hardware/boards/board_creation.h"
#include "hardware/test_exchange.h"

struct atm_exchange : empty_exchange {
    // The configuration must be set before size_pools() makes the pools, because their sizes come
    // from it. The system record and the crystal map are reset too, so nothing a former test put
    // there remains.
    atm_exchange() {
        atmResInitDefault(atm_full);
        size_pools();
        atm_system = {};
        atmIcrInitDefault(atm_inter_cr_vp_vc_map);
        // Only crystals 0 to 3 get a rack, of type 1. A test that places boards on a higher
        // crystal has to fill in its rack_table entry first.
        for (const int crystal : {0, 1, 2, 3}) {
            rack_table[crystal].empty = false;
            rack_table[crystal].rack_type = 1;
        }
    }

    // Makes the pools anew, with the default descriptor.
    static void size_pools() {
        // The fold over the comma operator calls init() on the pools from left to right, in the
        // order they are listed.
        const auto init = [](auto &...pools) { (pools.init(), ...); };
        init(tab_atm_cnx, tab_atm_party, tab_segment_info, tab_atm_traff_desc, tab_atm_extrem, tab_pnni_adr,
             tab_uni_adr, tab_uni_net_adr, tab_lp_sig, tab_atm_channel);
        create_broadcast_lp_table();
        lp_init();
        // The descriptor is entered last, once the pools have been made, because making them anew
        // would lose it.
        t_ini_tdesc descriptor{.index = default_descriptor_index()};
        uti_initdesc(descriptor, 0);
    }

    // The creation_error is dropped, so a test learns only whether the board was made. The value
    // 255 stands for no associated board.
    static bool build(int crystal, int coupler, int type, int asso_cryst = 255, int asso_cpl = 255) {
        creation_error error;
        return create_krv3_board({.crystal = crystal,
                                  .coupler = coupler,
                                  .cpl_type = type,
                                  .asso_cryst = asso_cryst,
                                  .asso_cpl = asso_cpl},
                                 error);
    }

    // As a board is added to a running exchange.
    static bool build_with_ports(int crystal, int coupler, int type) {
        // The flag is global and is set to true afterwards whatever it was before, so that a later
        // build() makes boards without ports again.
        atm_ports_come_from_rows = false;
        const bool built = build(crystal, coupler, type);
        atm_ports_come_from_rows = true;
        return built;
    }

    static int neqt(int crystal, int coupler) { return varcpl_rout[crystal][coupler].neqt_fantome; }
    static sdatmport_base &port(int crystal, int coupler, int number) {
        // The result is dereferenced at once, so the port must exist.
        return *AtmPortFindByNeqt(AtmPortFindNeqtByActPosition(crystal, coupler, number));
    }

    // The hops of a route, each port with its channel: "1-8-0:0/32 1-8 1-8-1:0/32".
    static std::string route_of(const s_atm_party &party) {
        std::string text;
        for (int hop = 0; hop < party.segments; ++hop) {
            const s_segment_info &segment = party.route[hop];
            const physical_address &at = tabadrphy[segment.neqt];
            text += formatted(hop == 0 ? "%d-%d" : " %d-%d", at.crystal, at.coupler);
            // A hop through the coupler itself shows as "1-8"; only a real port gets its number
            // behind it.
            if (at.terminal != coupler_terminal) text += formatted("-%d", at.terminal);
            // A channel of -1 marks a hop without one, and the ":vpi/vci" part is then left out.
            if (segment.channel != -1)
                text += formatted(":%d/%d", tab_atm_channel[segment.channel].vpi,
                                  tab_atm_channel[segment.channel].vci);
        }
        return text;
    }
};
