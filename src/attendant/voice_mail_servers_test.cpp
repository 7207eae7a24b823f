/*
 * Checks the table of voice-mail servers against a numbering plan, with one server for each type
 * from 0 to 7. The fixture fills tab_mevo and the plan anew for every test and leaves some numbers
 * in one of the two only, so that a missing entry and a missing number can be told apart. Some
 * tests hang a local object on a global such as donhotel or sym_dwm and must take it off at their
 * end, before the object goes.
 */
#include "attendant/voice_mail_servers.h"
#include "base/byte.h"

#include <gtest/gtest.h>

#include "attendant/entities.h"
#include "attendant/test_numbers.h"
#include "check/node_states.h"
#include "features/hotel.h"
#include "features/voice_mail.h"
#include "translator/plan/hunt_group_management.h"

namespace {

// Server n is of type n and has the number 800 + n. The numbering plan has 801 on node 3, 803 in another
// network, 806 and 809 here.
class voice_mail_servers : public testing::Test {
  protected:
    voice_mail_servers() {
        tab_mevo = {};
        for (int type = 0; type <= 7; ++type) {
            tab_mevo[type].number = conv_char_en_mcdu(std::to_string(800 + type).c_str());
            tab_mevo[type].type = byte(type);
        }
        plan.number("801", tsl_network, plan.own_network, 3, remote_voice_mail);
        plan.number("803", tsl_network, 4, 3, remote_voice_mail);
        plan.number("806", tsl_service, service_voice_mail, 0);
        plan.number("809", tsl_service, service_voice_mail, 0);
    }

    // As a member it is complete before the fixture's constructor body runs, which needs the
    // translator that it sets up.
    small_plan plan;
};

TEST_F(voice_mail_servers, the_type_says_what_a_server_can) {
    const auto types = [](bool (*test)(const char *)) {
        std::string found;
        // 808 has no server and must not turn up in any result.
        for (int type = 0; type <= 8; ++type)
            if (test(std::to_string(800 + type).c_str())) found += std::to_string(type);
        return found;
    };
    EXPECT_EQ(types(Is_Network_Managable_Voice_Mail), "016");
    EXPECT_EQ(types(Is_Direct_Managable_Voice_Mail), "0156");
    // 801 is an Octel server too, but it sits on node 3 and not on this node, 5.
    EXPECT_EQ(types(IsVoiceMailForZenabolt), "6");
    EXPECT_EQ(types([](const char *number) { return IsVoiceMailTypeInRelease(voice_mail_type(number)); }),
              "0123567");
}

TEST_F(voice_mail_servers, a_number_gives_the_index_to_store) {
    const struct {
        const char *number;
        bool accepted;
        int index;
    } cases[] = {{"806", true, 6}, {"", true, 255}, {"809", false, 255}, {"805", false, 99}};
    for (const auto &[number, accepted, expected] : cases) {
        // No case expects the function to store 99, so finding it again shows that the index was
        // not touched. That happens for 805, which has an entry but no place in the plan.
        std::uint8_t index = 99;
        EXPECT_EQ(fill_index_mevo(number, &index), accepted) << number;
        EXPECT_EQ(index, expected) << number;
    }
}

TEST_F(voice_mail_servers, stations_and_the_hotel_find_theirs_until_it_is_removed) {
    zdpost_tel &zd = plan.station(1).zd;
    zd.tituvolr = 6;
    hotel_data hotel{};
    hotel.voice_mail = tab_mevo[6].number;
    donhotel = &hotel;
    BTYRQ_abpqmcdu_TA1D digits;
    std::string number;
    std::int16_t server, node;
    EXPECT_TRUE(retourne_mcdu_mevo(1, &digits));
    EXPECT_EQ(find_vmail_for_Hotel(&number, &node), 6);
    EXPECT_EQ(node, plan.own_node);
    EXPECT_TRUE(ExistVMLocalEmbedded(&server, &number));
    EXPECT_EQ(number, "806");

    empty_index_mevo(digits);
    // Entries 0 to 5 are still in use, which makes 6 the lowest free one.
    EXPECT_EQ(first_free_tabmevo_id(), 6);
    EXPECT_FALSE(retourne_mcdu_mevo(1, &digits));
    EXPECT_EQ(zd.tituvolr, no_voice_mail);
    EXPECT_EQ(find_vmail_for_Hotel(&number, &node), -1);
    EXPECT_FALSE(ExistVMLocalEmbedded(&server, &number));
    EXPECT_EQ(server, 255);
    donhotel = nullptr;
}

TEST_F(voice_mail_servers, the_numbering_plan_says_where_a_server_is) {
    voice_mail_record access{};
    access.state = 9;
    sym_dwm = &access;
    const auto located = [](int server) {
        update_tab_mevo(server);
        return std::pair<int, int>(tab_mevo[server].location, tab_mevo[server].state);
    };
    // 800 has an entry but is not in the plan, so location and state stay at the values for an
    // unknown place.
    EXPECT_EQ(located(0), std::pair(-1, 3));
    EXPECT_EQ(located(6), std::pair(2 * 256 + 5, 9));
    EXPECT_EQ(located(3), std::pair(4 * 256 + 3, 3));
    state_node[3] = 0;
    EXPECT_EQ(located(1), std::pair(2 * 256 + 3, 0));
    state_node[3] = node_in_service;
    EXPECT_EQ(located(1), std::pair(2 * 256 + 3, 3));

    TypeStationGrp asked;
    asked.group.vm_index = 20;
    asked.group.mcduapp = conv_char_en_mcdu("809");
    Update_mem_TABMEVO(&asked);
    EXPECT_EQ(tab_mevo[20].location, 2 * 256 + 5);
    sym_dwm = nullptr;
}

TEST_F(voice_mail_servers, the_users_of_a_server_have_a_code) {
    // With currMaxCustomer at 0, the highest station number is the last one that the search
    // visits; an exclusive bound would miss it.
    zdpost_tel &station = plan.station(currMaxStation).zd;
    tb_entite.allocate(0, 1);
    entity_record &entity = *(tb_entite[1] = newtel<entity_record>());
    p_tagpbx.allocate(0, 499);
    p_tagpbx[0].vm_index = 6;  // no group
    p_tagpbx[499].mcduapp = conv_char_en_mcdu("7");
    EXPECT_EQ(are_there_vm_titulars("806"), 0);

    voice_mail_template pattern;
    pattern.vm_mcdu = tab_mevo[6].number;
    zenabolt_tmpl[126] = &pattern;
    // The template names 806 in every case, yet it shows just in the first, where nobody else uses
    // the server.
    const std::pair<std::string, int> cases[] = {{"", 1088},   {"s", 1094},  {"e", 1095},  {"g", 1096},
                                                 {"se", 1097}, {"eg", 1098}, {"sg", 1099}, {"seg", 1086}};
    for (const auto &one : cases) {
        const auto server = [&](char user) -> std::uint8_t {
            return one.first.find(user) == std::string::npos ? 255 : 6;
        };
        station.tituvolr = server('s');
        entity.vmail_id = server('e');
        p_tagpbx[499].vm_index = server('g');
        EXPECT_EQ(are_there_vm_titulars("806"), one.second) << one.first;
    }
    zenabolt_tmpl = {};
}

}  // namespace
