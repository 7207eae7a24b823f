/*
 * Tests the encryption code on an empty exchange with its own database tables. A test first places
 * boards and racks, then inserts rows and runs a load step or a question, and reads the result
 * from the boards, the two call server boxes or the table of addresses. The boards must come
 * first, because ini_crypaddr writes the boxes into those it finds.
 */
#include "iptel/servers/encryption.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <utility>

#include "base/trace.h"
#include "hardware/test_exchange.h"
#include "iptel/cs_addresses.h"
#include "iptel/servers/encryption_boxes.h"
#include "iptel/servers/encryption_rows.h"
#include "iptel/sip_mode.h"
#include "support/call_server_recorder.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

// The bases are built before the constructor body, so the exchange and the tables exist when the
// files and globals are set up.
struct encryption : testing::Test, empty_exchange, test_database {
    encryption() : test_database{"CRYPADDR", "CRYPBOX", "CRYPAPPL", "SCSADDR", "HARDCONF"} {
        std::filesystem::create_directories(path("/etc"));
        write("/etc/hosts", "10.1.1.1 own\n10.1.1.2 twincpu\n");
        setenv("KRV3_HOST_NAME", "own", 1);
        // The table is global and would otherwise carry entries from one test into the next.
        tab_crypt_address = {};
    }
    ~encryption() override { unsetenv("KRV3_HOST_NAME"); }

    // The reference stays tied to the board in varcpl, so a test that keeps it sees later what the
    // tested code wrote there.
    static zdip_cpl &ip_board(int crystal, int coupler, int kind, t_cmip_board type) {
        varcpl_rout[crystal][coupler] = {kind, -1, -1, 100 + crystal, -1, type};
        return *(varcpl[crystal][coupler].pt_ip = newtel<zdip_cpl>());
    }
    // A rack that names itself as main rack is the main one: rack(2, 31, 2) is, rack(3, 31, 2) is
    // an expansion of it. Without a main rack mg_main_rack is -1.
    static void rack(int number, RackType type, int main_rack = -1) {
        rack_table[number].empty = false;
        rack_table[number].rack_type = type;
        rack_table[number].mg_main_rack = static_cast<std::int16_t>(main_rack);
        rack_table[number].mg_rack_role = main_rack == number ? mg_main : mg_first_expansion;
    }
};

TEST_F(encryption, lanpbx_says_whether_phones_speak_sip_and_signalling_is_protected) {
    const struct {
        std::string text;
        bool sip, encrypted;
    } cases[] = {
        {"IP_CPU1=10.1.1.1 QEV-SIP\n", true, false},
        {"IP_CPU1=10.1.1.10 QEV-SIP\nIP_CPU1=110.1.1.1 QEV-SIP\n", false, false},
        {"IP_CPU1=10.1.1.10 IP_CPU2=10.1.1.1" + std::string(70'000, ' ') + "QEV-SIP X=UNPROTECTED", true,
         true},
        {"QEV-SIP IP_CPU1=10.1.1.1\nQEV-SIP", false, false},
    };
    for (const auto &[text, sip, encrypted] : cases) {
        write(lanpbx_file, text);
        // Cleared in each round, so a seed that is not zero must come from this call of
        // ini_crypt_mode.
        crypt_seed = {};
        ini_crypt_mode();
        EXPECT_EQ(set_qevsip(), sip) << text.substr(0, 60);
        EXPECT_EQ(crypt_mode == signalling_protected, encrypted);
        EXPECT_EQ(crypt_seed != decltype(crypt_seed){}, encrypted);
    }
}

TEST_F(encryption, rows_give_boards_and_call_servers_their_boxes) {
    // The link board shares the box of the call server. The other two get rows of type 7 and
    // differ in board type, 668 against 630, which decides whether they end up secured_by_module.
    const zdip_cpl &link = ip_board(hybrid_crystal, 1, cpl_korvua, 162),
                   &gateway = ip_board(2, 0, cpl_wfs, 668), &older = ip_board(3, 0, cpl_wfs, 630);
    zdip_cpl &portal = ip_board(18, 0, cpl_wfs, 630);
    varcpl_rout[18][1].type_cpl = cpl_owu;
    portal.address = ipv4_address("10.1.1.18");
    // The rows of type 7 name no box, so the board's own address serves as one. The host row must
    // leave no entry. The last row points to position 9900, where no board stands, so the portal
    // can get its box by address alone.
    insert("CRYPADDR", "type, csipad, boxipad, position",
           {"0, '10.1.1.1', '10.2.0.1', -1", "7, '10.1.2.1', '', 200", "7, '10.1.3.1', '', 300",
            "5, '10.1.4.1', '10.2.0.4', -1", "6, '10.1.1.18', '10.2.0.18', 9900"});
    EXPECT_EQ(printed_by(ini_crypaddr), "");
    EXPECT_EQ(dotted(cryptboxCS_IP), "10.2.0.1");
    EXPECT_EQ(dotted(link.encryption_box), "10.2.0.1");
    EXPECT_EQ(dotted(gateway.encryption_box), "10.1.2.1");
    EXPECT_EQ(dotted(portal.encryption_box), "10.2.0.18");
    EXPECT_EQ(gateway.security_mode, secured_by_module);
    EXPECT_EQ(older.security_mode, not_secured);
    EXPECT_EQ(getCryptbox_IP("10.1.4.1"), "");

    // The voice portal is known by its address as well as by its place, and is told once.
    for (const auto &[position, address, box] : {std::tuple{1800, "10.1.1.18", "10.2.0.18"},
                                                 {-1, "10.1.1.18", "10.2.0.18"},
                                                 {200, "10.1.2.1", ""}}) {
        // A new recorder for each round keeps the counts apart. Position 1800 is the portal's own
        // place, so that round reaches one board by two ways and must still send one request.
        call_server_recorder exchange;
        setCryptbox_IP(position, gateway_behind_box, address, box, true);
        EXPECT_EQ(exchange.requests.size(), 1u) << position;
    }
    // The host row took no entry, so the rows filled entries 0 to 3. The round with an empty box
    // then freed entry 1, that of 10.1.2.1.
    EXPECT_EQ(first_free_crypt_address(), 1);
    // Host 1 takes entry 1 and host 2 entry 4; from there host n takes entry n + 2, so host 237
    // gets the last one, 239. Host 238 finds the table full. Each host number is also its
    // position, so deleting position 237 frees entry 239.
    for (int host = 1; host <= 250; ++host) updateTabCrypt(formatted("10.5.0.%d", host), "10.2.0.5", host);
    EXPECT_EQ(getCryptbox_IP("10.5.0.238"), "");
    deleteTabCrypt(237);
    EXPECT_EQ(first_free_crypt_address(), 239);
}

// Here the call servers appear in rows of type 2 with a board position, and no row of type 0 is
// inserted.
TEST_F(encryption, the_box_of_a_call_server_may_stand_in_the_row_of_its_board) {
    insert("CRYPADDR", "type, csipad, boxipad, position",
           {"2, '10.1.1.1', '10.2.0.1', 300", "2, '10.1.1.2', '10.2.0.2', 400"});
    // The second round reads the database as the first left it, so a repeated load must give the
    // same boxes.
    for (const char *rows_of_the_call_servers : {"added", "there"}) {
        ini_crypaddr();
        EXPECT_EQ(dotted(cryptboxCS_IP), "10.2.0.1") << rows_of_the_call_servers;
        EXPECT_EQ(dotted(cryptboxCSRD_IP), "10.2.0.2") << rows_of_the_call_servers;
        EXPECT_EQ(getCryptbox_IP("10.1.1.2"), "10.2.0.2") << rows_of_the_call_servers;
    }
}

TEST_F(encryption, a_row_without_a_box_takes_none_from_a_call_server) {
    const zdip_cpl &board = ip_board(3, 0, cpl_wfs, 630);
    const std::string own = "0, '10.1.1.1', '10.2.0.1', -1", twin = "0, '10.1.1.2', '10.2.0.2', -1";
    const struct {
        std::vector<std::string> rows;
        const char *own_box, *twin_box, *board_box;
    } cases[] = {
        {{own, twin, "2, '10.1.1.1', '', 300"}, "10.2.0.1", "10.2.0.2", ""},
        {{own, twin, "2, '10.1.1.2', '0.0.0.0', 300"}, "10.2.0.1", "10.2.0.2", "0.0.0.0"},
        {{own, "2, '10.1.1.1', 'none', 300", "2, '10.1.1.1', '', 400"}, "10.2.0.1", "", ""},
        {{"2, '10.1.1.1', '10.2.0.3', 300", "0, '10.1.1.1', 'none', -1"}, "10.2.0.3", "", "10.2.0.3"},
        // Of two boxes the later counts.
        {{own, twin, "2, '10.1.1.1', '10.2.0.3', 300"}, "10.2.0.3", "10.2.0.2", "10.2.0.3"},
        {{"2, '10.1.1.1', '10.2.0.3', 300", own}, "10.2.0.1", "", "10.2.0.3"},
        {{"0, '10.1.1.1', '', -1", "2, '10.1.1.1', '', 300"}, "", "", ""},
    };
    for (const auto &[rows, own_box, twin_box, board_box] : cases) {
        for (const std::string &row : rows) insert("CRYPADDR", "type, csipad, boxipad, position", {row});
        ini_crypaddr();
        EXPECT_EQ(dotted(cryptboxCS_IP), own_box) << rows.back();
        EXPECT_EQ(getCryptbox_IP("10.1.1.1"), own_box) << rows.back();
        EXPECT_EQ(dotted(cryptboxCSRD_IP), twin_box) << rows.back();
        EXPECT_EQ(dotted(board.encryption_box), board_box) << rows.back();
        // The next case inserts its own rows and must not find these.
        run("DELETE FROM CRYPADDR");
    }
}

// Racks 2 and 3 form one media gateway, led by rack 2; rack 4 is of another type and stands alone.
TEST_F(encryption, a_box_protects_racks_of_one_kind) {
    rack(2, 31, 2);
    rack(3, 31, 2);
    rack(4, 1);
    for (int crystal : {2, 3}) varcpl_rout[crystal][1] = {CPL_JQ, -1, -1, -1, -1, 634};
    EXPECT_FALSE(isCryptBoxRequired(2));  // 32 users
    // This board is in rack 3, yet the answer for rack 2 changes: users are counted over the whole
    // media gateway, and 32 were not enough.
    varcpl_rout[3][2] = {cpl_z, -1, -1, -1, -1, 635};
    EXPECT_TRUE(isCryptBoxRequired(2));

    // Position 400 means rack 4. It may join as long as the box protects no rack, and is refused
    // once rack 2 has the box.
    EXPECT_TRUE(checkSecuredRackType("10.2.0.1", 400));
    ip_board(2, 0, cpl_wfs, 630);
    std::string box;
    EXPECT_FALSE(isMGSecured(3, box)) << "its board has no box yet";
    setCryptbox_IP(200, gateway_behind_box, "10.1.2.1", "10.2.0.1", false);
    EXPECT_FALSE(checkSecuredRackType("10.2.0.1", 400));
    EXPECT_TRUE(checkSecuredRackType_by_rcktyp("10.2.0.1", 33));
    EXPECT_TRUE(checkSecuredRackType_by_rcktyp("10.2.0.1", 100));
    // Rack 2, at position 200, needs the box. Seen from 400 that is another position; seen from
    // 200 it is the same one.
    EXPECT_TRUE(getSecurityModuleLock("10.2.0.1", 400));
    EXPECT_FALSE(getSecurityModuleLock("10.2.0.1", 200));
    // The board with the box is in rack 2; rack 3 gets its answer through the media gateway.
    EXPECT_TRUE(isMGSecured(3, box));
    EXPECT_EQ(box, "10.2.0.1");
}

TEST_F(encryption, questions_to_the_tables) {
    insert("CRYPBOX", "boxipad, type", {"'10.2.0.1', 1", "'10.2.0.2', 2", "'0.0.0.0', 1"});
    insert("CRYPAPPL", "ipad1, boxipad1, ipad2, boxipad2", {"'a', 'b', 'c', '10.2.0.2'"});
    insert("CRYPADDR", "type, csipad, position",
           {"0, '10.1.2.1', -1", "7, '10.1.2.1', 203", "5, '10.1.4.1', -1"});
    insert("HARDCONF", "crystal, cpl_nb, cpl_type", {"2, 3, 668"});
    insert("SCSADDR", "IPAddress, Type", {"'10.1.9.9', 0", "'10.1.2.1', 1"});
    std::int16_t type = 0;
    EXPECT_TRUE(getCryptBoxType(&type, "10.2.0.2") && type == 2);
    EXPECT_TRUE(isCryptBoxUsed("10.2.0.2") && !isCryptBoxUsed("10.2.0.1") && !isCryptBoxUsed(""));
    EXPECT_TRUE(doCryptBoxExist("10.2.0.1") && !doCryptBoxExist("0.0.0.0") &&
                !doCryptBoxExist("' OR type > '"));
    EXPECT_TRUE(isBTCS("10.2.0.1") && !isBTCS("10.2.0.2"));
    EXPECT_TRUE(doAddressExist("10.1.2.1") && !doAddressExist("10.1.4.1"));
    EXPECT_TRUE(doHostExist("10.1.4.1") && !doHostExist("10.1.2.1"));
    // The ends of a link are ordered: the same link with its addresses swapped is not found.
    EXPECT_TRUE(doLinkExist("a", "b", "c", "10.2.0.2") && !doLinkExist("c", "b", "a", "10.2.0.2"));
    EXPECT_TRUE(isCPUAddress("10.1.2.1") && !isCPUAddress("10.1.4.1"));
    EXPECT_TRUE(secureByItself("10.1.2.1") && !secureByItself("10.1.4.1"));
    EXPECT_TRUE(isScsAddress("10.1.9.9") && !isScsAddress("10.1.2.1"));
    EXPECT_TRUE(isThereAnotherSecuredScs("10.1.9.9"));
    EXPECT_FALSE(isThereAnotherSecuredScs("10.1.2.1"));
}

TEST_F(encryption, changes_and_answers_are_traced) {
    insert("SCSADDR", "IPAddress, Type", {"'10.1.9.9', 0"});
    // Traces are off unless this is set. It is put back before the checks, so a failed one does
    // not leave them on.
    const unsigned before = std::exchange(trace_state, 1);
    testing::internal::CaptureStderr();
    updateTabCrypt("10.1.2.1", "10.2.0.1", 200);
    // Moves the entry to position 300, which is where the next call deletes it.
    updateTabCrypt("10.1.2.1", 300);
    deleteTabCrypt(300);
    isScsAddress("10.1.9.9");
    // The quote means that no table is read, but the answer is traced all the same.
    isThereAnotherSecuredScs("'");
    trace_state = before;
    const std::string traces = testing::internal::GetCapturedStderr();
    for (const char *line :
         {"updateTabCrypt MG='10.1.2.1' BT='10.2.0.1' pos=200", "updateTabCrypt MG='10.1.2.1' pos=300",
          "deleteTabCrypt pos=300", "isScsAddress ? Yes", "isThereAnotherSecuredScs ? No"})
        EXPECT_NE(traces.find(line), traces.npos) << line;
}

}  // namespace
