/*
 * Follows the tunnel file and the file of IP nodes from their text to the records made of them,
 * and tries the numbers of the packet handlers. The tests on node_files write their own files and
 * compare the printed reports as well as the results; the last test needs neither files nor a
 * table.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "base/host_path.h"
#include "check/general_data.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "translator/translators.h"
#include "trunks/network/network_nodes.h"
#include "trunks/network/packet_handlers.h"
#include "trunks/network/tunnel_file.h"

namespace {

struct node_files : testing::Test {
    static void write(const std::string &path, const std::string &text) {
        // The stream is a temporary that closes at the end of its statement, so the file is
        // complete when write returns. A second write to a path replaces the first.
        std::filesystem::create_directories(std::filesystem::path(host_path(path)).parent_path());
        std::ofstream(host_path(path)) << text;
    }
    test_database database{"NETNODE"};
};

TEST_F(node_files, the_tunnel_file_is_saved_with_its_comments_and_read_back) {
    localTunCfg local;
    logical_channels channels;
    EXPECT_EQ(printed_by([&] { EXPECT_FALSE(readTunConfig(tunnel_file_path, local)); }),
              "# readTunConfig pb fopen r -/etc/TunParams.mao- #\n");
    write(tunnel_file_path,
          " # local\n1 2\t10.0.0.1 123456789\n# channels\n32 1 1 a b c\n# between\n5 3 4 10.0.0.2 far 77 1 2 "
          "3 4 5 66");
    ASSERT_TRUE(readTunConfig(tunnel_file_path, local));
    ASSERT_TRUE(readLCNTable(tunnel_file_path, channels));
    ASSERT_TRUE(saveTunConfig(tunnel_file_path, tunnel_file_path, local, channels));

    const std::vector<std::string> lines = *read_lines(tunnel_file_path);
    // Three lines up to "# channels", then channels 0 to 31, then the last comment: 3 + 32 + 1 =
    // 36. Channel 5 is thus at 3 + 5 = 8, and channel 32 of the input has no line.
    ASSERT_EQ(lines.size(), 36u);
    EXPECT_EQ(lines[1], "1\t2\t10.0.0.1\t12345678");
    EXPECT_EQ(lines[2], "# channels");
    EXPECT_EQ(lines[3], "0\t-1\t-1\t0.0.0.0\t\tUNUSED\t\tUNUSED\t\t10\t90\t120\t0\t1\t0");
    EXPECT_EQ(lines[8], "5\t3\t4\t10.0.0.2\tfar\t\t77\t\t1\t2\t3\t4\t5\t66");
    EXPECT_EQ(lines[35], "# between");
}

TEST_F(node_files, nodes_get_their_addresses_from_the_two_files) {
    site_reseau = 1;
    site_noeud = 2;
    Remanent_Translator_Initialization();
    c_Tsl_Global_Status x25_number;
    x25_number.apl = common_plan;
    x25_number.type = tsl_x25;
    // The translator knows 77 but not 78, so node 8 of network 3 stays without a tunnel and is the
    // one reported, as 3 * 100 + 8 = 308.
    ASSERT_EQ(Tsl->Create_Number("77", x25_number).state, tsl_created);
    database.insert("NETNODE", "network, node, IP_X25_address, IP_address",
                    {"1, 4, 2, 1", "3, 7, 0, 1", "3, 8, 2, 0"});
    write("/etc/hosts", "10.0.0.4 four\n172.30.1.1 tunnelend\n");
    write(tunnel_file_path,
          "1 2 10.0.0.2 own\n0 1 4 172.30.1.4 a_name_that_is_far_too_long 77\n1 3 8 172.30.1.8 eight 78\n");
    write(ip_nodes_path, "1 4 four\n3 7 10.9.9.9\n");
    EXPECT_EQ(printed_by(ininetnodes),
              "ERROR 4351 : DATA INCONSISTENCY, Table NETNODE, Specific addressing IP/X25 without IP/X25 "
              "adress=308 \n");
    EXPECT_EQ(lupd_tb[4]->tunnel.name, "a_name_that_is_fa");
    EXPECT_EQ(lupd_tb[4]->x25_address, "77");
    EXPECT_EQ(lupd_tb[4]->host.address, "10.0.0.4");
    EXPECT_EQ(netnode_tb[0]->host.name, "xm003007");
    // NETNODE has no row for node 2, so this value comes from the record that load_nodes adds.
    EXPECT_EQ(lupd_tb[2]->routing_node, 127);
    EXPECT_EQ(radical_IP, "172.30.");

    // The largest int would overflow when multiplied by 100 if report_node did not cap it.
    write(tunnel_file_path, "2147483647 2 10.0.0.2 own\n");
    EXPECT_NE(printed_by(ininetnodes).find("Bad local Node in TunParams"), std::string::npos);

    site_noeud = 100;  // a number that no node can have: the others are checked all the same
    EXPECT_NE(printed_by(ininetnodes).find("IP/X25 adress=308"), std::string::npos);
}

TEST(packet_handlers, a_network_and_its_nodes_have_numbers_of_their_own) {
    my_Net_PH.allocate(0, 9);
    BTYRQ_abpqmcdu_TA1D number;
    EXPECT_EQ(create_PH_mcdu(9, 99, "12"), no_incident);
    // The neighbours 98 and 100 and the network as a whole must not find the number of node 99.
    for (const int node : {whole_network, 98, 100}) EXPECT_FALSE(recup_PH_mcdu(9, node, number));
    ASSERT_TRUE(recup_PH_mcdu(9, 99, number));
    EXPECT_EQ(text_of(number), "12");
    reset_tab_nod();
    EXPECT_FALSE(recup_PH_mcdu(9, 99, number));
}

}  // namespace
