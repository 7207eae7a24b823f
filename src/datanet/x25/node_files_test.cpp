/*
 * Checks the editing of the node name file, the reading of the tunnel's peers and the lookups in
 * the host table, with files under a test root. The fixture writes a host table of three names and
 * makes the site network 2, node 1. A test then writes its own node or tunnel file, calls the
 * functions and compares their answers and, after an edit, the whole text of the file. The site
 * numbers are globals, so the destructor puts them back to 0.
 */
#include "datanet/x25/node_files.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "base/host_path.h"
#include "check/general_data.h"
#include "datanet/host_addresses.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "translator/test_plan.h"
#include "translator/translators.h"

struct node_files : testing::Test {
    node_files() {
        size_small_exchange();
        currMaxNode = 100;
        site_reseau = 2;
        site_noeud = 1;
        Remanent_Translator_Initialization();
        root.write("/etc/hosts", "10.0.0.5 nodeA\n10.0.0.6 nodeB\n10.0.0.2 twincpu\n");
    }
    ~node_files() override { site_reseau = site_noeud = 0; }
    test_database root{"TABTRAD"};
};

TEST_F(node_files, names_are_added_changed_and_deleted) {
    // One node comes back: the comment, the blank line, the negative network and the last line,
    // whose name is not in the host table, give none.
    root.write(ip_nodes_path, "# nodes\n\n2 5\tnodeA\n-1 4 none\n2 7 unfinished");
    const BTYRQ_tb_NodeIP_TA1D nodes = readIPNodes();
    ASSERT_EQ(nodes.size(), 1u);
    EXPECT_EQ(nodes[0].address, "10.0.0.5");

    std::string name;
    EXPECT_EQ(setIPNodeName(2, 6, "nodeB"), 1);
    EXPECT_EQ(setIPNodeName(2, 6, "nodeC"), 1);
    EXPECT_EQ(deleteIPNodeName(2, 5), 1);
    EXPECT_EQ(getIPNodeName(2, 5, name), 0);
    EXPECT_EQ(getIPNodeName(2, 6, name), 1);
    // Each edit touches one line. 2 5 is gone, lines that gave no node stay, and 2 6 stands once,
    // with its second name, behind a line that first had to get its end.
    const std::string edited = "# nodes\n\n-1 4 none\n2 7 unfinished\n2\t6\tnodeC\n";
    EXPECT_EQ(Save_IPNodes_File("copy", ip_nodes_path), 0);
    EXPECT_EQ(root.read("copy"), edited);
    // A target that cannot be written and a source that does not exist both have to leave the
    // earlier copy as it was.
    EXPECT_EQ(Save_IPNodes_File("no/copy", ip_nodes_path), node_file_not_saved);
    EXPECT_EQ(Save_IPNodes_File("copy", "nothing"), node_file_not_saved);
    EXPECT_EQ(root.read("copy"), edited);

    const std::string heading = "# IP Nodes Configuration\n# Net\tNode\tIP_name\n";
    EXPECT_EQ(writeIPNodes({}), 0);
    EXPECT_EQ(root.read(ip_nodes_path), heading);
    // With no file there, adding the first name writes the heading too.
    std::filesystem::remove(host_path(ip_nodes_path));
    EXPECT_EQ(addIPNodeName(2, 5, "nodeA"), 1);
    EXPECT_EQ(root.read(ip_nodes_path), heading + "2\t5\tnodeA\n");
}

TEST_F(node_files, a_node_on_a_last_line_without_its_end_is_changed_there) {
    // The first line keeps its carriage return when its name changes; the last one gains the line
    // feed that it lacked.
    root.write(ip_nodes_path, "2 5 nodeA\r\n2 7 old");
    EXPECT_EQ(setIPNodeName(2, 7, "nodeB"), 1);
    EXPECT_EQ(setIPNodeName(2, 5, "nodeC"), 1);
    EXPECT_EQ(root.read(ip_nodes_path), "2 5 nodeC\r\n2 7 nodeB\n");
}

TEST_F(node_files, a_full_file_loses_no_node) {
    std::string others;
    for (int node = 0; node < 200; ++node) others += formatted("3 %d nodeA\n", node);
    root.write(ip_nodes_path, others + "2  200   old  # a word\n");
    EXPECT_EQ(readIPNodes().size(), 200u);
    EXPECT_EQ(setIPNodeName(2, 200, "new_one"), 1);
    EXPECT_EQ(setIPNodeName(2, 201, "nodeB"), 0);
    EXPECT_EQ(addIPNodeName(2, 201, "nodeB"), 200);
    EXPECT_EQ(root.read(ip_nodes_path), others + "2  200   new_one  # a word\n");
}

TEST_F(node_files, a_file_that_cannot_be_read_is_not_taken_for_an_empty_one) {
    root.write("/KRV3data/mao/copy", "2 5 nodeA\n");
    // Opening this link fails with error 40, which is not the error of a missing file, so no new
    // file may be started in its place.
    std::filesystem::create_symlink("IPNodes.mao", host_path(ip_nodes_path));  // leads to itself
    EXPECT_EQ(printed_by([] { EXPECT_EQ(addIPNodeName(2, 6, "nodeB"), -1); }),
              "ERROR 251 : FILE IPNodes.mao errno=-1 open\n");
    EXPECT_TRUE(std::filesystem::is_symlink(host_path(ip_nodes_path)));
    EXPECT_EQ(printed_by([] { EXPECT_TRUE(readIPNodes().empty()); }),
              "ERROR 251 : FILE IPNodes.mao errno=40 open\n");
    std::filesystem::create_directories(host_path("/etc/TunParams.mao"));
    IPNodeCfg channel;
    EXPECT_EQ(printed_by([&] { EXPECT_FALSE(find_IP_X25_char(2, 5, channel)); }),
              "ERROR 251 : FILE TunParams.mao errno=21 open\n");
    EXPECT_EQ(Save_IPNodes_File("/KRV3data/mao/copy", "/KRV3data"), node_file_not_saved);
    EXPECT_EQ(root.read("/KRV3data/mao/copy"), "2 5 nodeA\n");
}

TEST_F(node_files, the_peers_of_the_tunnel_get_their_numbers) {
    EXPECT_EQ(printed_by([] { EXPECT_FALSE(readIP_X25NodesCfg(10)); }),
              "ERROR 251 : FILE TunParams.mao errno=-1 open\n");
    // Peer 1 repeats the 105 of peer 0, and peer 2 has node -1: these give the two reports. Peer 3
    // is UNUSED and gives none. Of the nodes 5, 6 and 8, just 5 is found afterwards.
    root.write("/etc/TunParams.mao",
               "2 1 172.30.0.1 100\n0 2 5 172.30.0.5 five 105\n1 2 6 172.30.0.6 six 105\n"
               "2 2 -1 0.0.0.0 none UNUSED\n3 2 8 172.30.0.8 eight UNUSED\n");
    root.write(ip_nodes_path, "2 5 nodeA\n3 1 nodeB\n");
    EXPECT_EQ(printed_by(ini_x25tunn),
              "ERROR 2656 : DATA INCONSISTENCY TunParams.mao info3=1001\n"
              "ERROR 2656 : DATA INCONSISTENCY TunParams.mao info3=2\n");
    std::int16_t node = 0;
    EXPECT_EQ(sql2("SELECT info INTO FROM TABTRAD", {node}), sql_done);
    EXPECT_EQ(node, 5);

    IPNodeCfg channel;
    EXPECT_FALSE(find_IP_X25_char(2, 8, channel));
    EXPECT_FALSE(find_IP_X25_char(2, 6, channel));
    EXPECT_TRUE(find_IP_X25_char(2, 5, channel));
    EXPECT_STREQ(channel.address.c_str(), "172.30.0.5");

    // The two files together give three nodes, so a limit of 2 gives no list. Node 5 stands in
    // both and takes the name nodeA; with the second argument set, the first entry has the
    // tunnel's name, five.
    EXPECT_FALSE(readIP_X25NodesCfg(2));
    const std::vector<IPNodeCfg> merged = *readIP_X25NodesCfg(3);
    EXPECT_TRUE(merged[0].in_both && !merged[0].from_tunnel && merged[0].name == "nodeA");
    EXPECT_TRUE(merged[1].from_tunnel && merged[2].address == "10.0.0.6");
    EXPECT_STREQ(readIP_X25NodesCfg(3, true)->front().name.c_str(), "five");
}

TEST_F(node_files, addresses_come_from_the_host_table) {
    std::string address;
    EXPECT_EQ(GetIPAddressFromName("nobody", address), unknown_host_name);
    EXPECT_EQ(Cpu_role(address), other_host);
    EXPECT_EQ(GetIPAddressFromName("twincpu", address), 0);
    EXPECT_EQ(Cpu_role(address), twin_cpu);
}
