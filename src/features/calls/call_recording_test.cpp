/*
 * Exercises the recording functions on small sets of boards, loggers and stations, together with
 * the loaders callconnect and ininicerecording, which fill tables from database rows and print
 * what they refuse. The board lists, the logger list and the CSTA options are global and outlive a
 * test, so the tests that change them set them back at the end. Within a test the steps build on
 * each other: later expectations rely on the slots, types and options left by earlier ones.
 */
#include "features/calls/call_recording.h"

#include <gtest/gtest.h>

#include "check/scrambler.h"
#include "features/administration/recording_resources.h"
#include "features/calls/monitored_stations.h"
#include "features/csta_options.h"
#include "features/test_stations.h"
#include "iptel/servers/ip_tables.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/services/recording.h"

namespace {

struct CallRecording : testing::Test, feature_exchange {};

TEST_F(CallRecording, MonitoredStationsAreUnscrambledAndLimited) {
    test_database database{"CLCNCTNN", "CLCNCTN"};
    // The 2 is the number of stations that may be monitored: the third row is refused with Insert
    // Failure=3, and count() below stays at 2.
    database.insert("CLCNCTNN", "number, trash", {"2, 0"});
    for (std::int16_t nulog : {1, 2, 3, 4}) {
        // Station 4 is not created, so that its row is reported as inconsistent.
        if (nulog != 4) station(nulog);
        std::string number = "0123456789012345678901234567890123";
        cryptString(number);
        // This scrambles the loop's own copy of nulog, so the test for 4 and the creation of the
        // station have to come first.
        cryptData(&nulog, sizeof nulog);
        database.run("INSERT INTO CLCNCTN (nulog, number) VALUES (?, ?)", {nulog, number.c_str()});
    }
    EXPECT_EQ(printed_by(callconnect),
              "ERROR 4351 : DATA INCONSISTENCY, Table CLCNCTN, Insert Failure=3 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table CLCNCTN, nulog=4 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table CLCNCTN, Two Many Rows=2 \n");
    std::string internal, external;
    EXPECT_TRUE(callConnect.getItemNumberStation(2, &internal, &external));
    // The stored number has 34 digits and 30 come back: it is cut at that length.
    EXPECT_EQ(internal + " " + external, "2002 012345678901234567890123456789");

    // A station that is already monitored is accepted even with the table full, and takes no
    // second place.
    EXPECT_TRUE(callConnect.insertStation(tagged_station(2), {})) << "entered again";
    EXPECT_EQ(callConnect.count(), 2);
    // Removing station 1 frees the place that station 3 did not get while loading. The deletion
    // stands first in the condition because it has to happen first.
    EXPECT_TRUE(callConnect.deleteStation(1) && callConnect.insertStation(3, {}));
    EXPECT_FALSE(callConnect.deleteStation(1));
}

TEST_F(CallRecording, ATimeSlotRemembersWhomItRecords) {
    NICE_Remote_Resources_List = NICE_Local_Resources_List = {};
    zdpost_tel &zd = station(1);
    EXPECT_TRUE(RemoteRecordingListVide());
    insertNiceRecordMcdu(NICE_Remote_Resources_List, "4711", 3, 4, 30);
    EXPECT_TRUE(RecordingDansRemoteListEtTtraducteur(3, 4, 30) && LocalRecordingListVide());
    insertNiceRecordMcdu(NICE_Local_Resources_List, "4712", 5, 6, 1);
    // Only slot 1 of board 5, 6 qualifies: slot 0 is out of range, slot 2 has no number, and board
    // 3, 4 is in the other list.
    for (const auto &[crystal, coupler, slot] : {std::tuple(3, 4, 30), {5, 6, 0}, {5, 6, 1}, {5, 6, 2}})
        EXPECT_EQ(RecordingDansLocalList(crystal, coupler, slot), crystal == 5 && slot == 1);
    memoRecordedNeqt_Local(5, 6, 1, 102);
    EXPECT_EQ(checkLocalResourcesUsed(5, 6, 1), 102);
    // The same board and slot asked in the remote list gives nothing: the two lists are separate.
    EXPECT_EQ(checkRemoteResourcesUsed(5, 6, 1), -1);
    // Slots 0 and 31 are out of range, so writing to them is dropped. Slot 29 exists and does
    // record 101, but has no number.
    for (const int slot : {0, 29, 31}) memoRecordedNeqt(3, 4, slot, 101);
    EXPECT_EQ(checkRemoteResourcesUsed(3, 4, 31), -1);
    BTYRQ_numunpack_TA1D number;
    EXPECT_FALSE(getRecordingMcdu(101, &number, true)) << "slot 29 has no number";

    memoRecordedNeqt(3, 4, 30, 101);
    EXPECT_TRUE(getRecordingMcdu(101, &number, true));
    EXPECT_EQ(text_of(number), "4711");
    // Any value other than 0 marks the station as recorded locally, which hides slot 30 although
    // it still records 101.
    zd.neqt_local_recording = 5;
    EXPECT_FALSE(getRecordingMcdu(101, &number, true));
    razRecordedNeqt(101);
    // An answer is -1 or at least 1, so a sum of -2 proves that both slots are free, including the
    // one without a number.
    EXPECT_EQ(checkRemoteResourcesUsed(3, 4, 29) + checkRemoteResourcesUsed(3, 4, 30), -2);
    EXPECT_EQ(checkLocalResourcesUsed(5, 6, 1), 102);
    resetRecordedNeqt();
    EXPECT_EQ(checkLocalResourcesUsed(5, 6, 1), -1);
    NICE_Remote_Resources_List = NICE_Local_Resources_List = {};
}

TEST_F(CallRecording, TheBoardsOfTheAssociatedNodeAreLoaded) {
    test_database database{"NICERCD"};
    csta_data.nice_ass_node = 7;
    // The row of node 8 is passed over in silence, which leaves slot 29 without a number. Number
    // 4713 belongs to node 7, but its position 31 is outside 1 to 30, so it is reported.
    database.insert("NICERCD", "nice_node, nice_mcdu, nice_crystal, nice_board, nice_position",
                    {"7, '4711', 3, 4, 30", "8, '4712', 3, 4, 29", "7, '4713', 3, 4, 31"});
    EXPECT_EQ(printed_by(ininicerecording),
              "ERROR 4351 : DATA INCONSISTENCY, Table NICERCD, station=4713 coupler=4 status=2556 \n");
    const recorded_board &board = *NICE_Remote_Resources_List[0];
    EXPECT_EQ(std::pair(board.crystal, board.coupler), std::pair(std::int16_t{3}, std::int16_t{4}));
    EXPECT_EQ(conv_mcdu_en_char(board.positions[30].number), "4711");
    EXPECT_TRUE(board.positions[29].number.empty());
    NICE_Remote_Resources_List = {};
    csta_data.nice_ass_node = 0;
}

TEST_F(CallRecording, ALoggerIsKnownByItsAddress) {
    Recording_IP_Logger = {};
    EXPECT_TRUE(IpRecordingLoggerListEmpty());
    t_IP_Address logger, stranger;
    logger.assign_str("10.0.0.9");
    stranger.assign_str("10.0.0.8");
    // The entries before this one stay unset, which shows that a gap does not end the search.
    Recording_IP_Logger[239] = logger;
    std::uint8_t index;
    EXPECT_TRUE(IpRecordingLoggerInList(logger, &index));
    EXPECT_EQ(index, 239);
    EXPECT_FALSE(IpRecordingLoggerListEmpty() || IpRecordingLoggerInList(stranger, &index));
    // The failed search has to overwrite the 239 left by the one before.
    EXPECT_EQ(index, 255);
    Recording_IP_Logger = {};
}

TEST_F(CallRecording, AnAgentWhoIsRecordedOverIpNeedsAnIpPhone) {
    station(1).typ_acd = acd_agent;
    station(2).typterm_mao = ip_qev_color_set;
    station(3);
    csta_data.dr_link_ip_support = true;
    // Agent 1 is not recorded over IP yet, so even set 3, which is no IP phone, will do.
    EXPECT_TRUE(isLogOnAuthorizedWithIpRecord(1, 3));
    setIpRecordingDataDevice(1, 7, 40000, 40002);
    EXPECT_FALSE(isLogOnAuthorizedWithIpRecord(1, 3));
    EXPECT_TRUE(isLogOnAuthorizedWithIpRecord(1, 2));
    // Without the option no set can be recorded over IP, not even the IP phone that was accepted
    // just before.
    csta_data.dr_link_ip_support = false;
    EXPECT_FALSE(isLogOnAuthorizedWithIpRecord(1, 2));

    // The values lie on both sides of each limit: 21 and 30 are inside, 20 and 31 just outside.
    for (const int slot : {20, 21, 30, 31}) {
        setIpBeepDataDevice(1, slot, 1, 1);
        EXPECT_EQ(isIpBeepStartedOnDevice(1), slot == 21 || slot == 30);
    }
    // This takes the type back to no_recording, so set 3 is accepted again although the option is
    // still off.
    resetIpRecordingDataDevice(1);
    EXPECT_TRUE(isLogOnAuthorizedWithIpRecord(1, 3));
}

}  // namespace
