/*
 * Checks the sizes of the pools, the chain of free zones and the codes withheld from guests. The
 * tests work on the exchange's global tables, so they build the state they need and put back the
 * settings that would disturb others.
 */
#include "features/calls/feature_pools.h"

#include <gtest/gtest.h>

#include "features/callback_zones.h"
#include "features/hotel.h"
#include "features/messages/message_counters.h"
#include "hardware/test_exchange.h"
#include "support/printed.h"
#include "terminals/pseudo_station.h"

namespace {

TEST(feature_pools, they_grow_with_the_digital_accesses) {
    const struct {
        int t2, areas, notifications, zones;
    } cases[] = {{0, 32, 16, 50}, {10, 66, 66, 165}, {1100, 6606, 6606, 16515}};
    for (const auto &[t2, areas, notifications, zones] : cases) {
        // A new exchange for each case, so that the accesses of the case before are not counted.
        empty_exchange exchange;
        for (int access = 0; access < t2; ++access) {
            tab_it_spyd[access].itspyd_kind = access_t2;
            tab_it_spyd[access].itspyd_subkind = 1;
        }
        ini_ral_facilite();
        ini_ral_notification();
        ini_zones_stockage_justif();
        EXPECT_EQ(pt_facility.highest(), areas);
        EXPECT_EQ(pt_first_area_notif.highest(), notifications);
        EXPECT_EQ(currMaxZonesJustif, zones);
    }

    // Makes the allocation fail; the grant is restored before the check, so later tests can
    // allocate whatever its outcome.
    newtel_grants = 0;
    const std::string printed = printed_by(ini_string_suu);
    newtel_grants = LONG_MAX;
    EXPECT_EQ(printed, "ERROR 4353 : LACK OF MEMORY, Table No -01 , cause=t_string_suu_libre i=0 \n");
}

TEST(feature_pools, the_free_chain_holds_every_zone) {
    raspinit();
    int zones = 0;
    // Zone 0 ends the chain, so the count also shows that the last zone leads nowhere.
    for (int zone = idx_raplib; zone != 0; zone = ptzrappel[zone].next_free) ++zones;
    EXPECT_EQ(zones, 2000);
}

TEST(feature_pools, whole_codes_of_guests_are_taken) {
    currMaxUser = 9;
    ptdopost.allocate(currMaxUser);
    const struct {
        std::uint8_t room_kind;
        const char *code;
    } stations[] = {{hotel_guest, "1230"}, {hotel_guest, "456"}, {hotel_room, "7777"}, {0, "8888"}};
    int nulog = 0;
    for (const auto &[room_kind, code] : stations) {
        ok_ini_zone_poste(nulog, 12);
        zdpost_tel &zd = ptdopost[nulog++]->zd;
        zd.fonct_pos = 1;
        zd.func_moc = room_kind;
        zd.codsecre = conv_char_en_4digit(code);
    }
    donhotel = nullptr;
    inicodsec();
    EXPECT_FALSE(ptcodsec->test(1230));
    // Of 10000 codes, 0 and 1230 are gone. The short code 456 takes none, and 7777 and 8888
    // remain.
    EXPECT_EQ(ptcodsec->count(), 9998u);

    donhotel = newtel<hotel_data>();
    donhotel->room_codes_reserved = true;
    moc_ghot = false;
    inicodsec();
    EXPECT_FALSE(ptcodsec->test(8888));
    // With codes reserved, the station without a room kind withholds 8888 as well; 7777 of the
    // hotel_room station stays free.
    EXPECT_EQ(ptcodsec->count(), 9997u);
    donhotel = nullptr;
}

}  // namespace
