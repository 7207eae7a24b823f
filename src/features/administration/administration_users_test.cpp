/*
 * Rows go into a test database, a load step reads them, and the tables it filled are then
 * questioned. The administration_users tests share one set of rows, which the fixture's
 * constructor loads before each of them; the others open a database of their own or, for the key
 * word, record the calls made to the call server. The tables are global and outlive a test, so a
 * test that leaves pointers to its local objects in them must take these out again.
 */
#include "features/administration/administration_users.h"

#include <gtest/gtest.h>

#include "attendant/attendants.h"
#include "datanet/data_terminals.h"
#include "features/administration/access_keys.h"
#include "features/administration/directory_names.h"
#include "features/administration/incident_settings.h"
#include "features/administration/remote_maintenance.h"
#include "features/administration/snmp.h"
#include "features/test_stations.h"
#include "support/call_server_recorder.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "translator/test_plan.h"
#include "translator/translators.h"
#include "trunks/abbreviated_numbers.h"

namespace {

struct administration_users : testing::Test {
    test_database database{"ACUSER", "URIGHT", "STATION", "LISTUSER"};

    administration_users() {
        // The audit test addresses both users by index, 0 and 1, so both slots must be taken after
        // this load.
        database.insert("ACUSER", "Identity, Validity", {"'ANN', 3", "'BOB', 1"});
        // ANN has no row here and so keeps the default rights, none in domain 7.
        database.insert("URIGHT", "Identity, Domain, Right", {"'BOB', 7, 2"});
        database.insert("STATION", "Identity, Password, Liste", {"'DESK', 'KEY', 2"});
        // The rows of list 2 disagree on its type, 0, 0 and 1; the tests expect 1, that of its
        // last row. List 9 lies beyond the identifiers 1 to 8 and is loaded all the same.
        database.insert("LISTUSER", "Id_List, Type, Username",
                        {"1, 1, '*'", "2, 0, 'ANN'", "2, 0, 'BOB'", "2, 1, 'CY'", "9, 0, 'BOB'"});
        ini_access_mngt();
    }

    // The first three positions.
    static std::string users_of(int id) {
        std::string all;
        for (int position = 0; position < 3; ++position) {
            // The dash stays where the entry is empty, so that gaps show: list 2 gives "ANN BOB CY
            // " after the load.
            std::string name = "-";
            getUserInList(id, position, &name);
            all += name + " ";
        }
        return all;
    }
};

TEST_F(administration_users, and_their_stations_have_what_their_rows_say) {
    const cAccessUserMngtRecord &ann = *access_user_tb[findUser("ANN")],
                                &bob = *access_user_tb[findUser("BOB")];
    EXPECT_EQ(std::tuple(ann.validity, ann.rights[7], bob.validity, bob.rights[7]), std::tuple(3, 0, 1, 2));
    // The binding follows the order of the members in management_station; a member added or moved
    // there must be matched here.
    const auto &[identity, password, list] = access_station_tb[findStation("DESK")];
    EXPECT_EQ(formatted("%s %s %d", identity.c_str(), password.c_str(), list), "DESK KEY 2");
}

TEST_F(administration_users, lists_take_users_and_close_up_behind_them) {
    EXPECT_TRUE(isDefaultListUser(1));
    // BOB takes the place of the "*" in the first entry, so list 1 no longer stands for every
    // user.
    EXPECT_EQ(insertUserInList(1, "BOB"), user_inserted);
    EXPECT_FALSE(isDefaultListUser(1));
    EXPECT_EQ(insertUserInList(3, "BOB"), no_such_user_list);
    EXPECT_EQ(getNetwListUser(2), 1);

    // BOB goes from lists 1, 2 and 9 at once. No entry is marked, so CY moves up from position 2
    // to 1. List 1 is then empty but keeps its identifier until it is cleaned.
    releaseUserAllList("BOB");
    EXPECT_EQ(users_of(2), "ANN CY - ");
    EXPECT_TRUE(firstUserList(1));
    cleanAllList();
    EXPECT_EQ(findIdxListUser(1), -1);
    EXPECT_EQ(countUserInList(2), 2);
    EXPECT_GE(findIdxListUser(9), 0) << "only the lists 1 to 8 are cleaned";
}

TEST_F(administration_users, list_0_is_no_list) {
    // An id of 0 means a free list, so EVE's row must be reported and dropped, while DAN's, which
    // follows it, is still loaded.
    database.insert("LISTUSER", "Id_List, Type, Username", {"0, 1, 'EVE'", "3, 1, 'DAN'"});
    EXPECT_EQ(printed_by(ini_access_mngt),
              "ERROR 4351 : DATA INCONSISTENCY, Table LISTUSER, Bad List=EVE Id List=0 \n");
    EXPECT_EQ(insertUserInList(0, "EVE"), no_such_user_list);
    EXPECT_EQ(createListUser(0), -1);
    // The new list takes a free entry. Had EVE been written into one, she would show up here.
    createListUser(4);
    EXPECT_EQ(users_of(3) + users_of(4), "DAN - - - - - ");
}

TEST_F(administration_users, an_audit_marks_what_there_is_and_keeps_positions) {
    // All eight marks start set, to show that those of absent lists get cleared: only bits 0 and
    // 1, for lists 1 and 2, remain.
    BTYRQ_t_bitmap_list_user_PTA1D lists = 0xFF;
    initAuditListUser(lists);
    EXPECT_EQ(lists, 0b11);
    EXPECT_FALSE(isSetAuditUserInList(9, 0));
    // Two marks go, that of list 2 and that of CY at position 2; BOB at position 1 keeps his.
    unsetAuditListUser(lists, 2, "CY");
    EXPECT_FALSE(isSetAuditListUser(lists, 2));
    EXPECT_TRUE(isSetAuditUserInList(2, 1));
    EXPECT_FALSE(isSetAuditUserInList(2, 2));
    // ANN is still marked, so her entry is emptied where it stands. Unmarked, it would be closed
    // up and BOB and CY would change position.
    releaseUserInList(2, "ANN");
    EXPECT_EQ(users_of(2), "- BOB CY ");

    BTYRQ_t_bitmap_user_right_PTA1D rights{};
    // A stale mark for a right that ANN does not have. The initialization must remove it and leave
    // just bit 0, her default right in domain 0, which makes the value 1.
    rights[findUser("ANN")].set(7);
    initAuditRightUser(rights);
    EXPECT_EQ(rights[findUser("ANN")], 1);
    EXPECT_TRUE(isSetAuditRightUser(rights, "BOB", 7));
    unsetAuditRightUser(rights, "BOB", 7);
    EXPECT_FALSE(isSetAuditRightUser(rights, "BOB", 7));
    EXPECT_FALSE(isSetAuditRightUser(rights, "NOBODY", 0));

    // These marks lie in the user records themselves, unlike those of the rights, which the caller
    // owns and passes in.
    initAuditUser();
    unsetAuditUser(0);
    EXPECT_FALSE(isSetAuditUser(0));
    EXPECT_TRUE(isSetAuditUser(1));
    desallocAccessUserMngt(0);
    EXPECT_EQ(findFreeIdxUser(), 0);
}

TEST(administration, keys_wizard_and_logins_are_loaded) {
    test_database database{"TABKPASS", "WIZPAR", "DXOAPP", "DXOLOG", "DXOACT"};
    database.insert("TABKPASS", "pass_id, clef, expl_map", {"1, 'OPEN', 1", "2, 'SHUT', -1"});
    // What the step prints is caught and dropped; only the key table is checked.
    printed_by(initpass);
    EXPECT_TRUE(pt_mo_pas[1].key.empty());
    EXPECT_EQ(pt_mo_pas[2].key, "SHUT");
    EXPECT_TRUE(pt_mo_pas[2].rights.all());

    database.insert("WIZPAR", "id, val_str", {"100, '1'"});
    // With just the row 100 both flags stay false; the row 0 with '0', added below, sets both.
    iniwizard();
    EXPECT_FALSE(wizard_reserve || wizard_disable);
    database.insert("WIZPAR", "id, val_str", {"0, '0'"});
    iniwizard();
    EXPECT_TRUE(wizard_reserve && wizard_disable);

    // The three DXO tables are still empty: the step reports nothing and falls back on 3, 15 and
    // 15.
    EXPECT_EQ(printed_by(ini_dxo), "");
    EXPECT_EQ(std::tuple(eDXO_data->nb_login, eDXO_data->login_delay, eDXO_data->incident_delay),
              std::tuple(3, 15, 15));
    database.insert("DXOAPP", "call_number, nb_login, login_delay, incident_delay", {"'3100', 4, 5, 6"});
    // Login n is expected at index n, so logins[10] holds L10 with the callback number 3110. The
    // eleventh row must cause no report.
    for (int login = 1; login <= 11; ++login)
        database.insert("DXOLOG", "name, passwd, action, callback_type, callback_nr",
                        {formatted("'L%d', 'P%d', 2, 3, '31%d'", login, login, login)});
    database.insert("DXOACT", "level, action, alarm_nr", {"3, 2, '3200'", "4, 1, ''"});
    EXPECT_EQ(printed_by(ini_dxo), "");
    const remote_maintenance &dxo = *eDXO_data;
    EXPECT_EQ(std::tuple(dxo.nb_login, dxo.login_delay, dxo.incident_delay), std::tuple(4, 5, 6));
    EXPECT_EQ(conv_mcdu_en_char(dxo.call_number), "3100");
    const remote_maintenance::login &last = dxo.logins[10];
    EXPECT_EQ(
        formatted("%s %s %d %d ", last.name.c_str(), last.passwd.c_str(), last.action, last.callback_type) +
            NumunpackToChar(last.callback_nr),
        "L10 P10 2 3 3110");
    EXPECT_EQ(dxo.alarms[3].action, 2);
    EXPECT_EQ(NumunpackToChar(dxo.alarms[3].alarm_nr), "3200");
}

TEST(administration, supervisors_are_loaded_in_their_order) {
    test_database database{"SNMPSUP"};
    database.insert("SNMPSUP",
                    "name, IPaddress, community, trapstate, traptype, language, v3username, v3userpassword, "
                    "v3passphrase",
                    {"'north', '10.0.0.1', 'fleet', 1, 2, 3, 'ann', 'door', 'open'",
                     "'south', '10.0.0.2', '', 2, 0, 0, '', '', ''"});
    EXPECT_EQ(printed_by(ini_snmpsup), "");
    // Row n goes to index n, counted from 1, which leaves index 3 empty after two rows.
    const snmp_supervisor_record &north = snmp_supervisor[1], &south = snmp_supervisor[2];
    std::string texts;
    for (const std::string_view text :
         {std::string_view(north.name), std::string_view(north.community), std::string_view(north.v3username),
          std::string_view(north.v3userpassword), std::string_view(north.v3passphrase)})
        texts += std::string(text) + " ";
    EXPECT_EQ(texts, "north fleet ann door open ");
    // A trapstate of 1 counts as enabled and 2 as disabled. Byte 3 is the last part of 10.0.0.1.
    EXPECT_EQ(std::tuple(north.traps_enabled, north.traptype, north.language, north.address.bytes()[3]),
              std::tuple(true, 2, 3, 1));
    EXPECT_FALSE(south.traps_enabled);
    EXPECT_TRUE(snmp_supervisor[3].name.empty());
    snmp_supervisor = {};
}

TEST(administration, the_key_word_is_sent_from_a_port_of_its_own) {
    call_server_recorder exchange;
    send_cle_map2(0x1234);
    const fixed_record message = record_of(exchange.sent("ipcSend").at(0));
    EXPECT_EQ(message.size(), 240u);
    // The value and the 9 behind it are two 16-bit words; read as one little-endian 32-bit word
    // they give 0x91234.
    EXPECT_EQ(message.get<std::uint32_t>(14), 0x91234u);
    EXPECT_EQ(exchange.requests.back().sender, "u_portDelete");

    // Without a port nothing may be sent: the count stays at 1, from the first call.
    exchange.status["u_portCreate"] = -4;
    EXPECT_EQ(printed_by([] { send_cle_map2(1); }), "Erreur u_portCreate -4\n");
    EXPECT_EQ(exchange.sent("ipcSend").size(), 1u);
}

TEST(directory_names, a_tandem_has_the_name_of_its_main_set) {
    test_database database{"PHONEB"};
    size_small_exchange();
    ptdopost.allocate(currMaxUser);
    Remanent_Translator_Initialization();
    for (int nulog = 0; nulog < 4; ++nulog) {
        const std::string number = std::to_string(3100 + nulog);
        ok_ini_zone_poste(nulog, 77);
        ptdopost[nulog]->zd.numan = conv_char_en_mcdu(number.c_str());
        // A station without this extension record would count as being in no tandem.
        ptdopost[nulog]->zd.pt_rall = newtel<ralpost>();
        create_fictive_mcdu(nulog, number.c_str());
    }
    // Further numbers of stations 2 and 0. Their rows must not rename the stations, whose own
    // numbers are 3102 and 3100.
    create_fictive_mcdu(2, "3200");
    create_fictive_mcdu(0, "3300");
    const auto station = [](int nulog) -> zdpost_tel & { return ptdopost[nulog]->zd; };
    // Each set holds the number of the other, and 0 alone is marked as main. The row of 3100
    // therefore names both, and 'Second' is never shown.
    station(0).pt_rall->tandem = station(1).numan;
    station(0).pt_rall->tandem_pr = true;
    station(1).pt_rall->tandem = station(0).numan;
    std::string cyrillic;
    for (int i = 0; i < 20; ++i) cyrillic += "Ж";

    database.insert("PHONEB", "Mcdu, S_Name, F_Name, Index_abr",
                    {"'3100', 'Main', 'Ann', -1", "'3101', 'Second', '', -1", "'3102', 'Ren\xE9', '', -1",
                     "'3200', 'Further', '', -1", "'3300', 'Further', '', -1"});
    // Each Cyrillic letter takes two bytes: x, 40 bytes, a blank and 40 more make 82. Byte 63 is
    // the second half of a letter, so the cut falls back to 62.
    database.insert("PHONEB", "Mcdu, UTF8_S_Name, UTF8_F_Name, Index_abr",
                    {"'3103', 'x" + cyrillic + "', '" + cyrillic + "', -1"});
    EXPECT_EQ(printed_by(inidonan), "");
    EXPECT_EQ(station(0).name, "Main Ann");
    EXPECT_EQ(station(1).utf8_name, "Main Ann");
    EXPECT_EQ(station(2).utf8_name, "René");
    EXPECT_NE(station(3).name_language, 0);
    EXPECT_EQ(station(3).utf8_name.size(), 62) << "no half character";
}

TEST(directory_names, an_entry_names_whatever_has_its_number) {
    test_database database{"PHONEB"};
    const feature_exchange exchange;
    att_console console;
    data_device terminal{};
    zdpost_tel &position = feature_exchange::station(5, attendant_position);
    // The equipment number ties the console to station 5, so that one row names both.
    console.neqt = ptdopost[5]->neqt;
    tabopc[2] = &console;
    tchifabr.allocate(0, 9);
    ptdata.allocate(0, 9);
    ptdata[7] = &terminal;
    feature_exchange::plan(3900, tsl_service, service_logical_attendant, 2);
    feature_exchange::plan(3800, tsl_data, data_terminal, 7);
    // The printer is entered in spite of its Name_Index 1, because its Index_abr is -2; the last
    // row, with -1, is passed over. The third row has no number and is placed by its Index_abr, 9.
    database.insert("PHONEB",
                    "Mcdu, S_Name, F_Name, S_Name_Annu, F_Name_Annu, Index_abr, Titre, Field1, Field2, "
                    "Field3, Field4, Name_Index",
                    {"'3900', 'Hall', 'Eve', '', '', -1, 1, 2, 3, 4, 5, 0",
                     "'3800', 'Printer', '', '', '', -2, 0, 0, 0, 0, 0, 1",
                     "'', 'Port', '', 'Harbour', 'Old', 9, 0, 0, 0, 0, 0, 0",
                     "'2005', 'Further', '', '', '', -1, 0, 0, 0, 0, 0, 1"});
    EXPECT_EQ(printed_by(inidonan), "");
    EXPECT_EQ(console.name, "Hall Eve");
    EXPECT_EQ(position.utf8_name, "Hall Eve");
    const auto &fields = position.phone_book_fields;
    EXPECT_EQ(std::tuple(position.title, fields[1], fields[2], fields[3], fields[4]),
              std::tuple(1, 2, 3, 4, 5));
    EXPECT_EQ(terminal.zd.name, "Printer");
    EXPECT_EQ(tchifabr[9].name, "Harbour Old");
    // The console and the terminal are local, so the global tables must let go of them before the
    // test ends.
    tabopc[2] = nullptr;
    ptdata[7] = nullptr;
}

}  // namespace
