#include "attendant/test_circuits.h"
#include "attendant/test_numbers.h"
#include "check/option_names.h"
#include "check/system_variables.h"

namespace {

constexpr int ann = 61, bob = 62, eve = 63, stranger = 69;  // the equipment of 2001, 2002, 2003

// Server 0 wants a circuit of five, and has a radio and a recording.
class radio : public with_circuits {
  protected:
    radio() {
        role_cpu = role_main;
        redundancy_tel_ready = false;
        table_yrd_server.allocate(0, 1);
        table_yrd_server[0] = &server;
        server.set_number(conv_char_en_mcdu("3100"));
        server.set_radio_number(conv_char_en_mcdu("3101"));
        server.set_record_number(conv_char_en_mcdu("3102"));
        server.set_mod(1);
        server.set_type(3);
        for (int i = 0; i < 5; ++i)
            server.set_subscriber_number(i, ToNumunpack(std::to_string(2001 + i).c_str()));
    }

    // Answers the entry that is lent, -1 when he is refused.
    int enter(int user) {
        int port;
        return server.register_user(conv_char_en_mcdu(std::to_string(1940 + user).c_str()), user, &port)
                   ? port
                   : -1;
    }

    void serve(std::initializer_list<int> users) {
        add_circuit(5, radio_conference);
        server.ignition(true);
        for (const int slot : {1, 2}) server.member(slot).state(member_connected);
        for (const int user : users) enter(user);
        sent();
    }

    small_plan plan;
    YRDServer server{0};
};

TEST_F(radio, cut_and_type_give_the_number_of_subscribers) {
    for (const auto &[mod, type, subscribers] :
         {std::tuple{4, 0, 7}, {4, 2, 9}, {4, 5, 10}, {6, 3, 30}, {7, 0, 0}, {-1, 3, 0}}) {
        server.set_mod(mod);
        server.set_type(type);
        EXPECT_EQ(server.get_nb_subscribers(), subscribers) << mod << " " << type;
        server.set_subscriber_number(8, ToNumunpack("5"));
        EXPECT_EQ(server.get_subscriber_number(8).empty(), subscribers <= 8);
    }
}

TEST_F(radio, a_server_pairs_with_a_circuit_of_its_own_size_and_kind) {
    add_circuit(5);
    add_circuit(6, radio_conference);
    EXPECT_FALSE(server.ignition(true));
    EXPECT_EQ(server.get_state(), yrd_without_circuit);
    Circuit &first = add_circuit(5, radio_conference), &second = add_circuit(5, radio_conference);
    EXPECT_EQ(server.circuit_yrd(), first.number);
    EXPECT_TRUE(!first.free() && busy_conference_circuit(first.neqt) && second.free());
    EXPECT_EQ(server.circuit_yrd(second.number), call_refused);

    delete_modular_conference_circuit(first);
    EXPECT_EQ(first.yrd_server, -1);
    EXPECT_EQ(second.yrd_server, 0);
    EXPECT_EQ(server.member(1).port, second.neqt + 1);
    sent();
    EXPECT_TRUE(server.ignition_after_switchover());
    EXPECT_EQ(exchange.sent("cx_tona").size(), 5u);  // the other CPU may have left tones on it
    unlink_yrd_server_from_conference_circuit(0);
    EXPECT_TRUE(second.yrd_server == -1 && server.circuit_yrd() == -1);
    EXPECT_FALSE(serveur_yrd_valide(-1));
    EXPECT_EQ(get_free_yrd_server_index(), 1);
}

TEST_F(radio, users_register_once_the_functions_are_connected) {
    add_circuit(5, radio_conference);
    EXPECT_TRUE(server.ignition(true));
    EXPECT_EQ(sent(), (lines{"6913>101 0 1", "6913>102 0 2"}));
    EXPECT_EQ(server.get_state(), yrd_without_radio);
    EXPECT_FALSE(serveur_disponible(0));
    server.member(1).state(member_connected);
    server.member(2).state(member_released);
    EXPECT_EQ(server.get_state(), yrd_without_recording);
    EXPECT_EQ(enter(ann), -1);
    systemOption[exploitations_militaires_France.instance] = 1;
    EXPECT_EQ(enter(ann), 100);
    EXPECT_TRUE(server.access_control());
    EXPECT_EQ(sent(), lines{"6913>102 0 2"});

    EXPECT_EQ(enter(ann), -1);
    EXPECT_EQ(enter(stranger), -1);
    EXPECT_EQ(enter(bob), 103);
    EXPECT_EQ(enter(eve), 104);
    EXPECT_EQ(enter(64), -1);  // every entry is lent
    EXPECT_EQ(server.get_user_equipment(conv_char_en_mcdu("2002")), bob);
    EXPECT_EQ(server.get_associate_entry_equipment(bob), 103);
    EXPECT_EQ(server.get_associate_entry_equipment(stranger), -1);
    server.update_subscriber_number(1, ToNumunpack("2009"));
    EXPECT_EQ(events(7040), lines{"62 0"});
    EXPECT_EQ(enter(stranger), 103);

    server.out_of_order(true);
    EXPECT_EQ(events(7040), (lines{"61 0", "69 0", "63 0"}));
    server.clean_users();
    EXPECT_EQ(server.get_nb_users(), 0);
    for (const auto &[subscriber, state] : {std::pair{0, subscriber_cleaned},
                                            {2, subscriber_cleaned},
                                            {4, subscriber_cleaned},
                                            {5, subscriber_absent}})
        EXPECT_EQ(server.get_subscriber_state(subscriber), state) << subscriber;
    EXPECT_TRUE(get_circuit(1).free());
    EXPECT_EQ(server.get_state(), yrd_out_of_service);
}

TEST_F(radio, the_standby_cpu_and_the_user_hear_of_a_registration) {
    plan.station(1);
    plan.number("2002", tsl_network, plan.own_network, 3);
    serve({eve});
    redundancy_tel_ready = true;
    server.activity(true);
    enter(ann);
    enter(bob);
    server.clean_user(bob);
    const auto notices = exchange.sent("SendCpuSec");
    ASSERT_EQ(notices.size(), 3u);
    for (const auto &[notice, registered] : {std::pair{1, 1}, {2, 0}}) {
        EXPECT_EQ(record_of(notices[notice]).get<std::uint8_t>(32), registered);
        EXPECT_EQ(record_of(notices[notice]).get<std::int16_t>(36), 1);
    }
    const lines messages = sent();
    ASSERT_EQ(messages.size(), 3u);
    EXPECT_TRUE(messages[0].starts_with("7042>501 1") && messages[1].starts_with("node 3"));
    EXPECT_EQ(messages[2], "6918>104 3 28");

    plan.number("3100", tsl_local, local_conference_server, 7);
    plan.number("3200", tsl_network, plan.own_network, 4, remote_conference_server);
    EXPECT_EQ(get_yrd_server_index(conv_char_en_mcdu("3100")), 7);
    EXPECT_EQ(get_yrd_server_index(conv_char_en_mcdu("2001")), -1);
    EXPECT_EQ(get_yrd_server_node(conv_char_en_mcdu("3200")), 4);
    EXPECT_EQ(get_yrd_user_node(conv_char_en_mcdu("2001")), plan.own_node);
    EXPECT_EQ(get_yrd_user_node(conv_char_en_mcdu("3200")), -1);
}

TEST_F(radio, the_radio_transmits_from_the_first_push_to_the_last_release) {
    serve({ann, bob, eve});
    EXPECT_FALSE(server.push_to_talk(stranger, true));
    EXPECT_FALSE(server.push_to_talk(ann, false));
    server.push_to_talk(ann, true);
    server.push_to_talk(bob, true);
    EXPECT_EQ(events(7044), lines{"101 ff0000"});
    server.ptt_ack(true);
    server.ptt_ack(true);
    server.push_to_talk(eve, true);
    EXPECT_EQ(events(7045), (lines{"61 ff0500", "62 ff0500", "63 ff0500"}));

    server.push_to_talk(ann, false);
    server.exclusive_ptt = true;
    EXPECT_FALSE(server.push_to_talk(ann, true));
    server.push_to_talk(bob, false);
    EXPECT_EQ(events(7044), lines{});
    server.clean_user(eve);
    EXPECT_EQ(events(7044), lines{"101 ff0001"});
}

TEST_F(radio, a_speaker_who_leaves_before_the_radio_has_answered_does_not_keep_it_on_the_air) {
    serve({ann, bob});
    server.push_to_talk(ann, true);
    server.clean_user(ann);
    EXPECT_EQ(events(7044), (lines{"101 ff0000", "101 ff0001"}));
    server.ptt_ack(true);
    server.push_to_talk(bob, true);
    server.ptt_ack(true);
    EXPECT_EQ(events(7045), lines{"62 ff0500"});
}

TEST_F(radio, the_lock_keeps_the_choice_of_the_channel_for_one_user) {
    serve({ann, bob});
    EXPECT_FALSE(server.radio_channel_lock(stranger, true));
    EXPECT_FALSE(server.select_radio_channel(stranger, 4));
    server.radio_channel_lock(ann, true);
    server.radio_channel_lock(bob, false);
    server.radio_channel_lock(bob, true);
    EXPECT_EQ(events(7045), (lines{"61 ff0103", "62 ff0603"}));
    EXPECT_FALSE(server.select_radio_channel(bob, 4));
    EXPECT_TRUE(server.select_radio_channel(ann, 4));
    EXPECT_FALSE(server.select_radio_channel(ann, 5));  // the radio has not answered
    EXPECT_EQ(events(7044), lines{"101 40002"});

    server.select_radio_channel_ack(radio_selected, 4);
    server.radio_channel_info(bob);
    server.clean_user(ann);
    server.radio_channel_info(bob);
    EXPECT_EQ(events(7045), (lines{"61 40302", "62 40605", "62 40505"}));
}

}  // namespace
