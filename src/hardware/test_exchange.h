// An exchange without boards, for tests of the equipment model.
#pragma once

#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/system_options.h"
#include "hardware/boards/board_parameters.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/coupler.h"
#include "hardware/dect/dect_system.h"
#include "hardware/equipment.h"
#include "hardware/rack.h"

// Sets the global maxima, sizes the global tables by them and fills these with their empty state.
// The object itself holds nothing and has no destructor: what it set stays in the globals after it
// is gone, until something else overwrites it. A test therefore creates it before it enters boards
// of its own.
struct empty_exchange {
    explicit empty_exchange(int highest_crystal = 25, int highest_terminal = 30000) {
        currMaxNbCrist = highest_crystal;
        currMaxEqt = highest_terminal;
        currMaxEqtBloc = 8000;
        currMaxJQLink = 2000;
        currMaxS0Bus = 512;
        currMaxT0Trunk = 8;
        currMaxUsgS0_JQ = 9;
        systemOption = {};
        data_for_monitel = {};
        num_crystal_hybrid = no_crystal;
        pt_Y390 = nullptr;

        // The upper bounds are read here, so the maxima above have to be set first. Bounds are
        // inclusive, hence the - 1 where a size is computed from blocks or links.
        varcpl.allocate(0, currMaxNbCrist);
        varcpl_rout.allocate(0, currMaxNbCrist);
        dect_cpl_param.allocate(0, currMaxNbCrist);
        ParamInitDyn.allocate(0, currMaxNbCrist);
        tabneph.allocate(0, max_nb_eqt());
        tabadrphy.allocate(0, max_nb_eqt());
        it1_local.allocate(0, max_nb_eqt());
        TabChannelIndex.allocate(0, max_nb_eqt());
        tabeqt.allocate(0, (currMaxEqtBloc + 1) * entries_per_block - 1);
        tabeqt_free.allocate(0, currMaxEqtBloc);
        tabeqt_left_eqt.allocate(0, currMaxEqtBloc);
        tab_jq_typ.allocate(0, (currMaxJQLink + 1) * devices_per_link - 1);
        tab_jq.allocate(0, currMaxJQLink);
        tab_jq_libre.allocate(0, currMaxJQLink);
        tab_it_spyd.allocate(0, currMaxS0Bus + 1165);
        ini_term();
        ini_div_tab();
        fill_all_rack_empty();
        fill_empty_cpl_sync();
        // Has to come after the allocation, which gives the loop its elements.
        for (std::uint8_t &time_slot : it1_local) time_slot = no_time_slot;
        for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal)
            for (int coupler = 0; coupler <= last_coupler; ++coupler) fill_empty_krv3_board(crystal, coupler);
    }
};
