/*
 * Runs the X.25 loaders on small database tables and compares the points, gunners, circuits and
 * profiles that result, often with the exact text of the reports. The fixture provides the tables.
 * The results lie in globals that it does not clear, so tests that look at points load the gunners
 * first and then what builds on them. The last two tests cover the command parser and the entries
 * of x25cmd_a and need no database.
 */
#include <gtest/gtest.h>

#include "datanet/x25/data_points.h"
#include "datanet/x25/gunners.h"
#include "datanet/x25/x25_commands.h"
#include "datanet/x25/x25_profiles.h"
#include "datanet/x25/x25_system.h"
#include "schema/x25.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"

struct x25_loaders : testing::Test {
    test_database database{"TABGUNNER", "TABDATAPT", "X25ADD", "X25PVC",   "X25NET",
                           "X31DESC",   "X25CUG",    "X25GAT", "TABL2PROF"};
};

TEST_F(x25_loaders, points_get_their_roles_addresses_and_circuits) {
    database.insert("TABGUNNER", "nugun, Type, Num_TG", {"0, 4, -1", "9, 17, -1"});
    database.insert("X25NET", "net_id, Cat_TiR", {"3, 7"});
    // Point 22 names gunner 8, which has no row. It is left out without a report, as the empty
    // output and the null pointer below show.
    database.insert("TABDATAPT", "point_id, gunner_id, Nupoint, add_list, packet_net, nmc_pres",
                    {"20, 9, 1, 1, 3, 1", "21, 0, 108, 0, -1, 0", "22, 8, 1, 0, 0, 0"});
    database.insert("X31DESC", "x31_id, desc_id, gunner_id, nmc_pres, nmc_ident", {"4, 23, 9, 1, 1"});
    database.insert("X25ADD", "x25add_id, desc_id, address",
                    {"1, 20, '11'", "2, 20, ''", "3, 20, ''", "4, 20, ''", "5, 20, ''"});
    // Both circuits name their point by gunner 0 and number 108, as its row does, although the
    // loaded point has 8 as its Nupoint.
    database.insert("X25PVC", "PVC_Number, gunner_id, Nupoint", {"1, 0, 108"});
    database.insert("X25PVC",
                    "PVC_Number, Remote_PVC_Number, Remote_Sub_Address, class_debit_in, class_debit_out, "
                    "gunner_id, Nupoint",
                    {"2, 3, '4', 5, 6, 0, 108"});
    EXPECT_EQ(printed_by([] {
                  // The order matters: points hang on gunners and refer to networks, and circuits
                  // look for points that are loaded.
                  for (const auto step : {ini_x25gunner, inix25net, ini_x25datapoint, ini_x31desc, inix25pvc})
                      step();
              }),
              "");

    // The sum is exact, so any room taken for the left-out point 22 would show here.
    EXPECT_EQ(x25_area_used(), 2 * 24 + 32 + 3 * 96 + 132 + 2 * 28);
    EXPECT_EQ(nulog_point[22], nullptr);
    // Number 108 on gunner 0 makes an application point: it is chained behind dyn_appli_point, has
    // 8 as its number and is entered under application_point_108.
    EXPECT_EQ(dyn_appli_point->next, nulog_point[21]);
    EXPECT_EQ(nulog_point[21]->Nupoint, 8);
    EXPECT_EQ(physNulogTab[application_point_108], 21);
    EXPECT_EQ(physNulogTab[management_point], 20);
    EXPECT_EQ(physNulogTab[identified_x31_management_point], 23);
    // The descriptor has made point 23, which is chained behind point 20 because both are on
    // gunner 9.
    EXPECT_EQ(tab_x31_desc_ptr[4]->point, nulog_point[20]->next);
    EXPECT_EQ(nulog_point[20]->subscription->network->Cat_TiR, 7);
    // Bit n stands for address n. Five rows name this point, but only bits 1 to 4 are set: the
    // fifth address is dropped without a report.
    EXPECT_EQ(nulog_point[20]->subscription->addresses, 0b11110);
    EXPECT_STREQ(x25_netw_access_tab[1].address.c_str(), "11");
    // The second circuit of the point is the one whose row gives all the columns. The 1 in front
    // completes the run from 1 to 6 that counted(6) stands for.
    const permanent_circuit &circuit = *nulog_cvp[nulog_point[21]->circuits]->next;
    EXPECT_EQ(values(1, circuit.pvc_number, circuit.remote_pvc_number, circuit.remote_sub_address,
                     circuit.class_in, circuit.class_out),
              counted(6));
    EXPECT_TRUE(nulog_gunner[0]->has_pvc && nulog_point[21]->has_pvc && global_cvp_update);
    EXPECT_FALSE(nulog_gunner[9]->has_pvc || nulog_point[20]->has_pvc);
}

TEST_F(x25_loaders, a_wrong_row_costs_no_other_its_point) {
    database.insert("TABGUNNER", "nugun, Type, Num_TG", {"9, 17, -1", "10, 17, -1"});
    // The last row puts point 30 on a second gunner. The first row wins, and the other points are
    // loaded all the same.
    database.insert("TABDATAPT", "point_id, gunner_id, Nupoint, add_list",
                    {"30, 9, 1, 1", "31, 9, 2, 0", "40, 10, 1, 0", "30, 10, 2, 0"});
    // Descriptors meet the same rule: 30 is already on gunner 9 and is refused, while 41 is new
    // and joins gunner 10.
    database.insert("X31DESC", "x31_id, desc_id, gunner_id", {"4, 30, 10", "5, 41, 10"});
    // Addresses are bits of a 32-bit word, so 31 is the highest number that fits; 32 and -1 are
    // reported, and the point keeps its good address.
    database.insert("X25ADD", "x25add_id, desc_id", {"31, 30", "32, 30", "-1, 30"});
    EXPECT_EQ(
        printed_by([] {
            for (const auto step : {ini_x25gunner, ini_x25datapoint, ini_x31desc}) step();
        }),
        "ERROR 4351 : DATA INCONSISTENCY, Table X25ADD, x25add_id=32 desc_id=30 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table X25ADD, x25add_id=-1 desc_id=30 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table TABDATAPT, point_id=30 gunner_id=10 already on gunner=9 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table X31DESC, desc_id=30 gunner_id=10 already on gunner=9 \n");
    EXPECT_EQ(nulog_gunner[9]->points, nulog_point[30]);
    EXPECT_EQ(nulog_point[30]->next, nulog_point[31]);
    EXPECT_EQ(nulog_point[30]->subscription->addresses, 1u << 31);
    EXPECT_EQ(nulog_gunner[10]->points->next, nulog_point[41]);
}

TEST_F(x25_loaders, a_point_that_stands_twice_on_a_gunner_stays_as_its_first_row_has_it) {
    database.insert("TABGUNNER", "nugun, Type, Num_TG", {"0, 4, -1", "9, 17, -1"});
    // The second row for point 30 differs from the first in its number, its Dtp_mcdu and its
    // nmc_pres, so any part of it that got through would show below.
    database.insert("TABDATAPT", "point_id, gunner_id, Nupoint, Dtp_mcdu, nmc_pres",
                    {"30, 9, 1, '4030', 0", "30, 9, 7, '4077', 1", "31, 0, 108, '4031', 0"});
    // Descriptor 4 wants a point that a data point row has made, and 6 wants the one that
    // descriptor 5 has made. Both are refused.
    database.insert("X31DESC", "x31_id, desc_id, gunner_id, Dtp_mcdu",
                    {"4, 30, 9, '4099'", "5, 41, 9, '4041'", "6, 41, 9, '4066'"});
    // Number 7 stands only in the refused row for point 30, so circuit 2 finds no point, while 1
    // and 3 find theirs.
    database.insert("X25PVC", "PVC_Number, gunner_id, Nupoint", {"1, 9, 1", "2, 9, 7", "3, 0, 108"});
    const auto expect_first_rows = [](const char *when) {
        EXPECT_EQ(text_of(nulog_point[30]->Dtp_mcdu), "4030") << when;
        EXPECT_EQ(nulog_point[30]->Nupoint, 1) << when;
        EXPECT_EQ(nulog_point[30]->descriptor, nullptr) << when;
        EXPECT_EQ(text_of(nulog_point[41]->Dtp_mcdu), "4041") << when;
        EXPECT_EQ(tab_x31_desc_ptr[5]->point, nulog_point[41]) << when;
    };
    const std::string second_descriptors =
        "ERROR 4351 : DATA INCONSISTENCY, Table X31DESC, desc_id=30 gunner_id=9 already on gunner=9 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table X31DESC, desc_id=41 gunner_id=9 already on gunner=9 \n";
    EXPECT_EQ(
        printed_by([] {
            for (const auto step : {ini_x25gunner, ini_x25datapoint, ini_x31desc, inix25pvc}) step();
        }),
        "ERROR 4351 : DATA INCONSISTENCY, Table TABDATAPT, point_id=30 gunner_id=9 already on gunner=9 \n" +
            second_descriptors +
            "ERROR 4351 : DATA INCONSISTENCY, Table X25PVC, PVC : no datapt (hvk-tei)=2 9 7 \n");
    expect_first_rows("at the start");
    // Only the refused row has nmc_pres 1, so it must not have made point 30 the management point.
    EXPECT_EQ(physNulogTab[management_point], no_special_point);

    // The running exchange may read the descriptors again, which then find the points of their earlier rows.
    EXPECT_EQ(printed_by(ini_x31desc), second_descriptors);
    // Descriptor 5 still has point 41 after the second reading, and its row was not reported,
    // although the point existed by then.
    expect_first_rows("later");
}

TEST_F(x25_loaders, points_end_where_addresses_cannot_be_read) {
    database.insert("TABGUNNER", "nugun, Type, Num_TG", {"9, 17, -1"});
    database.insert("TABDATAPT", "point_id, gunner_id, Nupoint, add_list",
                    {"30, 9, 1, 0", "31, 9, 2, 1", "32, 9, 3, 0"});
    database.insert("X31DESC", "x31_id, desc_id, gunner_id, add_list", {"4, 40, 9, 1", "5, 41, 9, 0"});
    // The table is needed only for rows with add_list 1, so point 30 gets past this and the
    // reading breaks at 31. The descriptors are tried afterwards and break at their first row.
    database.run("DROP TABLE X25ADD;");
    const std::string unreadable = "ERROR 2651 : ERROR READING X25ADD info3=0\n";
    const auto ends = [](const std::string &table, const std::string &key) {
        return "ERROR 4351 : DATA INCONSISTENCY, Table " + table + ", cause=Rows Not Loaded From Here On " +
               key + " \n";
    };
    EXPECT_EQ(
        printed_by([] {
            for (const auto step : {ini_x25gunner, ini_x25datapoint, ini_x31desc}) step();
        }),
        unreadable + ends("TABDATAPT", "point_id=31") + unreadable + ends("X31DESC", "x31_name= x31_id=4"));
    // Row 32 needs no address and could be loaded by itself; it is missing because the reading
    // ended one row earlier.
    EXPECT_EQ(nulog_point[32], nullptr);
}

TEST_F(x25_loaders, each_column_has_its_field) {
    // Takes any row type, as data points and X31 descriptors share these columns. expect_copied
    // applies one lambda to the loaded object and to the row, so it suits only fields that have
    // the name of their column.
    const auto expect_common = [](const DescAcces &point, const auto &row) {
        expect_copied(point, row,
                      [](const auto &of) { return values(of.Profile_id, of.Layer2_prof_id, of.B_coeff); });
        expect_copied(*point.subscription, row, [](const auto &of) {
            return values(of.X25_format, of.Fast_select, of.Flow_cont_neg, of.Classdebit_neg,
                          of.Removed_by_netw, of.Keep_dest_addr, of.In_Call_Addr, of.CUG_Right,
                          of.Call_Rout_Right, of.Call_Bypass_Right, of.Systematic_ReRout,
                          of.Ext_ReRout_Transit, of.Rev_charg_accept, of.nmc_pres, of.nmc_ident, of.add_list,
                          of.Lg_max_call_addr, of.Lg_max_X_call_addr, of.Cat_TiR, of.Subs_num_val,
                          of.packet_net);
        });
        // Only the value 1 makes a point active, so the state is compared with that test and not
        // with the column itself.
        EXPECT_EQ(point.state == x25_active, row.Point_activ == 1);
    };
    // The first function sets the columns that decide whether and where the row is loaded, and
    // leaves the pattern in the others. The second function loads the row and compares it.
    with_patterned_rows<tabx25gun_table>(
        [](auto &row) {
            row.nugun = 9;
            row.Type = 17;
            row.Num_TG = -1;
        },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_x25gunner), "");
            expect_copied(*nulog_gunner[9], row,
                          [](const auto &of) { return values(of.Adj_node, of.Routpref, of.Virtpref); });
            // A field whose name differs from its column cannot share a lambda with the row, so
            // each side is written out.
            EXPECT_EQ(values(nulog_gunner[9]->access_type), values(row.Type_acces));
            EXPECT_EQ(nulog_gunner[9]->state == x25_active, row.Gunner_activ == 1);
        });
    // The point needs gunner 9, which is described only in the block above, so that block has to
    // come first.
    with_patterned_rows<tabx25dtp_table>(
        [](auto &row) {
            row.point_id = 20;
            row.gunner_id = 9;
        },
        [&](const auto &row) {
            EXPECT_EQ(printed_by([] {
                          ini_x25gunner();
                          ini_x25datapoint();
                      }),
                      "");
            const DescAcces &point = *nulog_point[20];
            const x25_subscription &has = *point.subscription;
            expect_common(point, row);
            expect_copied(point, row, [](const auto &of) {
                return values(of.Nupoint, of.CUG_Profile_Id, of.Number_Of_PVC);
            });
            expect_copied(has, row, [](const auto &of) {
                return values(of.Barring_in, of.Barring_out, of.Call_Addr_Mod_Right, of.Dce_mode,
                              of.Keep_Network_Prefix, of.Charged_network, of.Subs_num_ins, of.Dr_Recfg_Auto,
                              of.Recfg_Auto_Syst, of.Typ_Milit, of.Droit_Prio, of.Specific_Network,
                              of.PNIA_Addr);
            });
            expect_copied(has.priorities, row, [](const auto &of) {
                return values(of.Imp_Act_Mode, of.Imp_Priority, of.Exp_Act_Mode, of.Exp_Priority,
                              of.Prio_Pres);
            });
            EXPECT_EQ(values(has.substitute_address), values(row.Rout_Move_Sub_Add));
        });
    // A descriptor row makes its own point, found through tab_x31_desc_ptr under x31_id, so this
    // block does not load any data points.
    with_patterned_rows<x31desc_table>(
        [](auto &row) {
            row.x31_id = 4;
            row.desc_id = 23;
            row.gunner_id = 9;
        },
        [&](const auto &row) {
            EXPECT_EQ(printed_by([] {
                          ini_x25gunner();
                          ini_x31desc();
                      }),
                      "");
            const DescAcces &point = *tab_x31_desc_ptr[4]->point;
            expect_common(point, row);
            expect_copied(*point.descriptor, row, [](const auto &of) {
                return values(of.x31_name, of.bearer_cap, of.tg_id, of.cost, of.local_address,
                              of.distant_address, of.local_sub_add, of.distant_sub_add);
            });
            expect_copied(*point.subscription, row, [](const auto &of) {
                return values(of.Gateway, of.Full_duplex, of.default_acces, of.num_channel);
            });
            // Three columns land in fields of another name: Gate_Profile_Id in CUG_Profile_Id,
            // circuit_net in Adj_node and Rout_Address in substitute_address.
            EXPECT_EQ(values(point.CUG_Profile_Id), values(row.Gate_Profile_Id));
            EXPECT_EQ(values(point.subscription->Adj_node), values(row.circuit_net));
            EXPECT_EQ(values(point.subscription->substitute_address), values(row.Rout_Address));
        });
}

TEST_F(x25_loaders, an_access_number_belongs_to_one_gunner_of_a_node) {
    database.insert("TABGUNNER", "nugun, Type, Num_TG, Adj_node",
                    {"1, 5, 2000, 7", "2, 5, 2001, 100", "3, 5, 2001, 8", "4, 5, 12, 7", "511, 5, 2002, 7"});
    EXPECT_EQ(printed_by(ini_x25gunner), "");
    // The check looks at the loaded gunners, so ini_x25gunner has to run before it. The outer
    // parentheses keep the comma inside the braces from splitting the macro's arguments.
    EXPECT_EQ(verif_unique_acces_id_by_node(), (std::vector{2, 511}));
}

TEST_F(x25_loaders, profiles_count_what_they_use) {
    // Columns count groups from 1 and the array counts from 0, so type_5 is groups[4] and type_32
    // is groups[31]; these two make the count of 2. The number 70000 does not fit into 16 bits, so
    // a narrower read would show.
    database.insert("X25CUG", "CUG_Profile_Id, type_5, number_5, rest_5, type_32", {"9, 2, 70000, 1, 1"});
    database.insert("X25GAT", "CUG_Gate_Profile_Id, InCUG_2, ExtCUG_2", {"1, 5, -1"});
    database.insert("TABL2PROF", "prof_id, thruput, lapb_mod, mod_128, wdw_siz, frame_siz, N2, T1, T3",
                    {"4, 13, 1, 0, 7, 3, 3, 1, 10"});
    inix25cug();
    inix25gat();
    // One row where 8 are expected makes the loader report the count; printed_by catches that
    // text, which is not compared here.
    printed_by(ini_x25l2prof);
    const s_cug_point_profile &groups = a_cug_point_profile[9];
    EXPECT_EQ(groups.count, 2);
    EXPECT_EQ(groups.groups[4].group, (typGfuAbs{2, 70000}));
    EXPECT_TRUE(groups.groups[4].barred.outgoing && !groups.groups[4].barred.incoming);
    // The pair 5 and -1 is half given and is dropped. The three pairs that the row leaves out do
    // not read as -1, so they count as used.
    EXPECT_EQ(a_cug_gate_profile[1].count, 3);
    EXPECT_EQ(a_cug_gate_profile[1].pairs[1].internal, -1);
    // From bit 0 up: 13 + (1 << 4) + (7 << 7) + (3 << 11) + (3 << 20) + (1 << 23) + (10 << 26).
    EXPECT_EQ(as_lapB_prof_tab[4], 0x28B01B9Du);
}

TEST_F(x25_loaders, missing_system_values_are_given_in_memory_only) {
    // The length is given because the text has zero bytes in it. Twelve bytes are the full form,
    // so nothing is extended and the file has to stay as it was written.
    const std::string file("\1\2\3\4\5\0\0\0\6\7\10\0", 12);
    database.write("X25SYS.dat", file);
    ini_x25sys();
    // The word at byte 4 goes from 5 to 0x08010805, which lies in memory as 5, 8, 1, 8, lowest
    // byte first.
    EXPECT_EQ(s_syst_x25.bytes, (std::array<std::uint8_t, 12>{1, 2, 3, 4, 5, 8, 1, 8, 6, 7, 8, 0}));
    EXPECT_EQ(database.read("X25SYS.dat"), file);
    // The global outlives the test, so it is emptied for those that follow.
    s_syst_x25 = {};
}

TEST(x25_commands, a_command_is_groups_of_words) {
    std::string normal;
    EXPECT_TRUE(x25cmd_parse_ok("  ( A \t b_1* ) (+)", normal));
    EXPECT_EQ(normal, "(A b_1*)(+)");
    // In turn: no group at all, a word outside, a group without a word, a group left open, a word
    // behind a group, a foreign character, a nested group, one ")" too many, and a second group
    // left open.
    for (const char *wrong : {"", "A", "()", "(A", "(A)B", "(A-B)", "((A))", "(A))", "(A)("})
        EXPECT_FALSE(x25cmd_parse_ok(wrong, normal)) << wrong;
}

TEST(x25_commands, entries_are_taken_and_given_back) {
    // Just the entries 0 and 1 exist, so two commands fill the table.
    x25cmd_a.allocate(0, 1);
    int index = -1;
    std::string text;
    EXPECT_EQ(x25cmd_insert("(A)", 0), x25cmd_done);
    EXPECT_EQ(x25cmd_insert("(B)", 0), x25cmd_taken);
    // A taken entry prints its own number and a free one -1. The search ends at the first free
    // entry, so index becomes 1.
    EXPECT_EQ(printed_by([&] { x25cmd_create("(C)", index); }), "idx 0 free 0 \nidx 1 free -1 \n");
    // The failed attempt must leave index at 1, as the next call changes that entry.
    printed_by([&] { EXPECT_EQ(x25cmd_create("(D)", index), x25cmd_no_room); });
    EXPECT_EQ(x25cmd_modify("(E)", index), x25cmd_done);
    EXPECT_EQ(x25cmd_get(text, 1), x25cmd_done);
    EXPECT_EQ(text, "(E)");
    EXPECT_EQ(x25cmd_delete(2), x25cmd_no_entry);
    // Deleting frees the entry, so the insert that was refused as taken above now succeeds.
    EXPECT_EQ(x25cmd_delete(0), x25cmd_done);
    EXPECT_EQ(x25cmd_insert("(B)", 0), x25cmd_done);
}
