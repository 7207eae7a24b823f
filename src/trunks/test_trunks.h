// An exchange with room for trunks, and an empty database with their tables.
#pragma once

#include <gtest/gtest.h>

#include "check/general_data.h"
#include "hardware/boards/board_creation.h"
#include "hardware/boards/hybrid_bus.h"
#include "hardware/test_exchange.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "trunks/digital_access.h"
#include "trunks/groups/access_loader.h"
#include "trunks/groups/group_loader.h"
#include "trunks/groups/link_loader.h"
#include "trunks/groups/trunk_loader.h"
#include "trunks/routing/npd.h"
#include "trunks/trunk.h"
#include "trunks/x25_area.h"

// A fixture for tests that need trunks. Its constructor sets global tables and maxima to known
// values, so that a test does not depend on what an earlier one left there. A test then adds
// boards and rows with the helpers and calls load after them, since the steps in it read the
// database.
struct trunk_exchange : testing::Test {
    static constexpr int primary_board = 13, bus_board = 12, line_board = 19, t1_board = 109;

    trunk_exchange() {
        // Static, because NPD_List still holds the pointer when the fixture is gone. Entry 2 is
        // the one that group names as private_npd.
        static npd_record any_npd;
        NPD_List[0] = NPD_List[2] = &any_npd;
        // The rows that group inserts have node 3 as well, so the two must change together.
        site_noeud = site_noeud_x25 = 3;
        Presence_X25 = true;
        SCSWorking = false;
        currMaxEntity = 10;
        currMaxT0Trunk = 4;
        faisceaux = {};
        tabhybridbus = {};
        fill_empty_physical_gunner();
        reset_x25_area();
        createMemRackHybrid(hybrid_crystal);
        set_trunks(200, 500);
    }

    static void set_trunks(int real, int all) {
        currMaxRealTrunk = real;
        currMaxTrunk = all;
        allocate_trunks(all);
        ptddyjon.allocate(all);
    }

    // In crystal 1.
    static void board(int coupler, int type) {
        creation_error error;
        // A failed assertion leaves only this function; the test that called it goes on.
        ASSERT_TRUE(create_krv3_board({.crystal = 1, .coupler = coupler, .cpl_type = type}, error));
    }

    void group(int id, int typjo, int is_comp = 0) {
        database.insert("TRK_GRP_OVW", "trunkgrp_id, typjo, is_comp, node",
                        {formatted("%d, %d, %d, 3", id, typjo, is_comp)});
        database.insert("NPDSEL", "id, private_npd", {formatted("%d, 2", id)});
        database.insert("TRK_GRP", "trunkgrp_id, cat_signa", {formatted("%d, 19", id)});
    }

    // The steps in their order; answers what they print.
    static std::string load() {
        return printed_by([] {
            for (const auto step : {ini_acces, inifaisc, inilink_acces, inijonct, inilink_it, ini_ral_reseau})
                step();
        });
    }

    // The number of the trunk at a place of an access's block, -1 when there is none.
    static int trunk_at(const access_address &address, int place) {
        // The way goes from the address to the access, then to the equipment number at that place
        // and to the trunk on it. nulog can carry a tag, which untagged_trunk takes off.
        const joncteur *trunk = trunk_on(access_equipment(access_at(address), place));
        return trunk == nullptr ? -1 : untagged_trunk(trunk->nulog);
    }

    // Declared before the database, and so built first and destroyed last; both are ready when the
    // body of the constructor runs.
    empty_exchange exchange;
    test_database database{"ACCES",   "TRK_GRP_OVW", "NPDSEL",  "TRK_GRP",
                           "TABJONC", "ADRFICT",     "TABLINK", "HYBRIDBUS"};
};
