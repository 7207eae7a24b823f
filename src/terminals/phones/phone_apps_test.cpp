/*
 * Exercises the table of applications, their soft keys and the lists made from them, through the
 * global qev_app and qev_app_sfk. Before each test the fixture allocates both tables anew and
 * declares the internal applications, so no test sees what another left. The tests then act as the
 * management with manage, or as an application's server with announce, and check the index, state,
 * keys or list that results. Within a test the steps build on each other, so their order matters.
 */
#include "terminals/phones/phone_apps.h"

#include <gtest/gtest.h>

#include "terminals/phones/phone_app_lists.h"

namespace {

constexpr typterm model_b = 149, model_c = 151, other_set = 77;
constexpr int user_class = 2;

// The 14 internal applications take indexes 0 to 13 and uids 1 to 14, so the first external one in
// a test gets index 14 and uid 15.
class phone_applications : public testing::Test {
  protected:
    void SetUp() override {
        ASSERT_TRUE(qev_app.allocate() && qev_app_sfk.allocate());
        for (int number = 1; number <= internal_applications; ++number)
            ASSERT_EQ(qev_app.insert_app(t_qev_mao_appli_data{BUILD_INT_APP_ID(number), true}), number - 1);
    }

    static int manage(const std::string &key) { return qev_app.insert_app(t_qev_mao_appli_data{key, false}); }

    // The position given, 1, differs from the one requested, 9, so that a test can tell which was
    // used. The count of 2 leaves out the third word, "snow".
    static int announce(const char *key, t_qev_app_state state = app_running) {
        t_qev_appli_data app;
        app.key = key;
        app.self_declared = true;
        app.state = state;
        app.key_position.fill(1);
        app.requested_key_position = 9;
        app.name_count = 2;
        app.names[0] = {1, "Meteo", "Le temps"};
        app.names[1] = {2, "Weather", "The weather"};
        app.set_app_coll_data(2, {"sun", "rain", "snow"});
        return qev_app.insert_app(app);
    }

    static std::string keys_of(const t_qev_app_list &list) {
        std::string keys;
        for (const t_qev_app_list_elt &element : list.elements()) keys += std::string(element.key) + ' ';
        return keys;
    }
    static std::string listed(const t_app_list_data &wanted) {
        t_qev_app_list list;
        qev_app.select_app_list(list, wanted);
        return keys_of(list);
    }
};

TEST_F(phone_applications, have_keys_and_numbers) {
    EXPECT_EQ(BUILD_INT_APP_ID(15), "?????");
    EXPECT_EQ(BUILD_INT_APP_ID(16), "");
    EXPECT_EQ(get_internal_application_identity("LOGON"), log_on_application);
    EXPECT_EQ(get_internal_application_identity("WVRP"), unknown_internal_application);
}

TEST_F(phone_applications, are_declared_by_the_management) {
    EXPECT_EQ(manage("SETTI"), -2);
    EXPECT_FALSE(qev_app.set_app_key_position("WVRP", user_class, 1));
    const int index = manage("WVRP");
    EXPECT_EQ(qev_app[index].state, app_stopped);
    EXPECT_TRUE(qev_app.set_app_key_position("WVRP", user_class, 7));
    EXPECT_EQ(manage("WVRP"), index);
    EXPECT_EQ(qev_app.get_key_position("WVRP", user_class), 0) << "declared again";

    // A blank key is accepted and takes index 15; the loop then fills 16 to 48. With the table
    // full, the two kinds of declaration answer differently: -1 to the management, -2 to a server.
    EXPECT_EQ(manage(""), index + 1);
    for (int i = index + 2; i < most_applications; ++i)
        EXPECT_EQ(manage(std::to_string(i)), i) << "a blank key holds its place";
    EXPECT_EQ(manage("MORE"), -1);
    EXPECT_EQ(announce("MORE"), -2);

    EXPECT_FALSE(qev_app.delete_app({"SETTI", false}));
    EXPECT_TRUE(qev_app.delete_app({"WVRP", false}));
    // The place of the withdrawn application is given out again, though the table was full.
    EXPECT_EQ(manage("MORE"), index);
}

TEST_F(phone_applications, keep_the_keys_of_the_management_when_their_server_comes) {
    const int index = manage("WVRP");
    qev_app.set_app_key_position(index, user_class, 7);
    EXPECT_EQ(announce("WVRP"), index);
    EXPECT_EQ(qev_app.get_key_position(index, user_class), 7);
    EXPECT_EQ(announce("WVRP"), -1) << "it runs already";
    EXPECT_EQ(announce("SETTI"), -1);

    // The application runs on without the management, so its 7 gives way to the requested 9. Being
    // declared by its server alone, it then leaves the table when it stops, and its soft keys with
    // it.
    qev_app.delete_app({"WVRP", false});
    EXPECT_EQ(qev_app.get_key_position(index, user_class), 9) << "the position that it asked for";
    qev_app_sfk[index].present[1] = true;
    qev_app.set_all_ext_app_state(app_stopped);
    EXPECT_EQ(qev_app.get_appli_data("WVRP"), nullptr);
    EXPECT_FALSE(qev_app_sfk[index].is_call_state_availabled(1));
    EXPECT_EQ(qev_app.get_running_app_nb(), internal_applications);
}

TEST_F(phone_applications, change_state_as_their_life_allows) {
    manage("WVRP");
    const struct {
        const char *key;
        t_qev_app_state asked, reached;
    } changes[] = {{"WVRP", app_suspended, app_stopped},   {"WVRP", app_waiting, app_waiting},
                   {"WVRP", app_suspended, app_suspended}, {"WVRP", t_qev_app_state{5}, app_suspended},
                   {"WVRP", app_stopped, app_stopped},     {"SETTI", app_stopped, app_running},
                   {"SETTI", app_waiting, app_running},    {"SETTI", app_free, app_free}};
    // Each change starts from the state that the one before it reached. "WVRP" cannot be suspended
    // while stopped, but can once it was waiting, and it survives app_stopped because the
    // management declared it. State 5 lies beyond the last and is refused.
    for (const auto &change : changes) {
        qev_app.set_state(change.key, change.asked);
        EXPECT_EQ(qev_app.get_appli_data(change.key)->state, change.reached) << &change - changes;
    }
}

TEST_F(phone_applications, never_share_a_uid) {
    // 300 rounds are more than there are uids. The first 240 use 15 to 254; then the numbering
    // starts again at 1 and must pass over the 14 that the internal applications hold.
    for (int round = 0; round < 300; ++round) {
        const int index = announce("WVRP");
        const QevAppUID uid = qev_app.get_app_uid("WVRP");
        ASSERT_TRUE(uid > internal_applications && uid < 255) << round;
        ASSERT_EQ(qev_app.get_entry_index(uid), index);
        qev_app.set_state(index, app_stopped);
    }
}

TEST_F(phone_applications, wait_for_their_state_on_the_standby_cpu) {
    t_qev_sec_appli_data copy;
    ASSERT_TRUE(qev_app.getInfoCpuSec(announce("WVRP"), copy));
    // Allocates the tables again, which stands for the other CPU: only `copy` survives from the
    // first.
    SetUp();
    const int index = qev_app.majInfoCpuSec(copy);
    string6 key;
    EXPECT_EQ(qev_app.get_app_waiting_for_state(key), index);
    EXPECT_EQ(key, "WVRP");
    // The copied name reaches places 0 to 6, and place 7 stays empty.
    EXPECT_EQ(qev_app.get_app_name_desc(key, 6)->short_name, "Meteo");
    EXPECT_EQ(qev_app.get_app_name_desc(key, 7)->short_name, "");
    EXPECT_TRUE(qev_app[index].has_key_word(user_class, "rain"));
    EXPECT_EQ(qev_app[manage("NEXT")].uid, copy.uid + 1);

    // The walk passes over the internal applications, then finds "WVRP" and "NEXT" before it ends.
    EXPECT_EQ(qev_app.mnt_next(), index);
    EXPECT_EQ(qev_app.mnt_next(), index + 1);
    EXPECT_EQ(qev_app.mnt_next(), most_applications);
    EXPECT_FALSE(qev_app.in_maintenance());
}

TEST_F(phone_applications, label_their_soft_keys) {
    const int index = announce("WVRP");
    t_qev_appli_sfk_data &soft_keys = qev_app_sfk[index];
    soft_keys.present[2] = true;
    soft_keys.labels[2][0].long_name = "Pluie";
    qev_app_sfk.copy_info_lang(index);
    // Short names go to all call states, even to 16, whose soft key is not present.
    EXPECT_EQ(soft_keys.labels[16][1].short_name, "Weather");
    // Answers false because the second language had no long name and received the key; the next
    // call finds it filled.
    EXPECT_FALSE(qev_app_sfk.verify_label_present(index, 2));
    EXPECT_EQ(soft_keys.labels[2][0].long_name, "Pluie");
    EXPECT_EQ(soft_keys.labels[2][1].long_name, "WVRP");
    EXPECT_TRUE(qev_app_sfk.verify_label_present(index, 2));
}

TEST_F(phone_applications, are_listed_by_class_and_set) {
    const int own = announce("OWN");
    manage("WVRP");
    // "WVRP" gets a key in this class only, whereas "OWN" has one in all classes. That is why the
    // list for the next class holds "OWN" alone.
    qev_app.set_app_key_position("WVRP", user_class, 7);
    qev_app.set_app_key_position("LOGON", user_class, 30);
    qev_app_sfk[own].present[3] = true;

    EXPECT_EQ(listed({reachable_apps, user_class, model_c}), "LOGON OWN WVRP ");
    EXPECT_EQ(listed({reachable_apps, user_class, model_b}), "OWN WVRP ") << "agents do not log on there";
    EXPECT_EQ(listed({reachable_apps, user_class, other_set}), "");
    // "WVRP" is missing because it is stopped: it can be reached but is not displayed until its
    // server comes.
    EXPECT_EQ(listed({displayed_apps, user_class, model_c}), "LOGON OWN ");
    EXPECT_EQ(listed({reachable_external_apps, user_class + 1, model_c}), "OWN ");
    EXPECT_EQ(listed({apps_on_soft_keys, user_class, model_c, "", 3}), "OWN ");
    EXPECT_EQ(listed({apps_on_soft_keys, user_class, model_c, "", 4}), "");

    announce("WVRP");
    // "WVRP" comes first although its index is the higher one, since this list is sorted.
    EXPECT_EQ(listed({apps_with_key_word, user_class, model_c, "rain"}), "WVRP OWN ");
    EXPECT_EQ(listed({apps_with_key_word, user_class, model_c, "snow"}), "") << "beyond the count of words";
    EXPECT_EQ(listed({apps_with_key_word, user_class, model_c, ""}), "");

    qev_app.set_visibility("LOGON", false);
    qev_app.set_visibility("OWN", false);
    // "LOGON" and "WVRP" remain: only the hiding of "OWN" took effect.
    EXPECT_EQ(qev_app.get_displayed_app_nb(user_class, model_c), 2) << "internal ones cannot be hidden";
}

TEST_F(phone_applications, are_open_to_sets_by_model_and_link) {
    // Tries all types from 0 to 255, so a type that is let in by mistake shows up as well.
    const auto sets_of = [](const t_qev_appli_data &app) {
        std::string sets;
        for (int type = 0; type < 256; ++type)
            if (app.has_user_access(user_class, static_cast<typterm>(type)))
                sets += std::to_string(type) + " ";
        return sets;
    };
    t_qev_appli_data app;
    app.set_key_position(user_class, 1);
    EXPECT_EQ(sets_of(app), "") << "nobody has declared it";
    app.self_declared = true;
    EXPECT_EQ(sets_of(app), "147 148 149 150 151 152 153 154 155 156 ");
    app.set_term_access(1, false);
    // Model 5 does not exist, so only the closing of model 1 shows: 149 and 150 are gone.
    app.set_term_access(5, false);
    EXPECT_EQ(sets_of(app), "147 148 151 152 153 154 155 156 ");
    app.reset_term_access_for(qev_link_jq);
    EXPECT_EQ(sets_of(app), "148 152 154 155 156 ");
    app.reset_term_access_for(qev_link_ip_2);
    // With both links closed, the mobile set 155 is left; opening model 3 then brings back 153 and
    // 154, one on each link.
    EXPECT_EQ(sets_of(app), "155 ");
    app.set_term_access(3, true);
    EXPECT_EQ(sets_of(app), "153 154 155 ");
    app.set_key_position(user_class, 0);
    EXPECT_EQ(sets_of(app), "");
    // The first and the last class give bits 0 and 31 of the mask.
    app.key_position[0] = app.key_position[31] = 7;
    EXPECT_EQ(BuildAppCatPosBitmapDiff(app.key_position), 0x80000001);
}

TEST_F(phone_applications, lists_are_sorted_and_walked) {
    t_qev_app_list list;
    list.insert(0, 5, 1, "A");
    list.insert(1, 3, 1, "B");
    list.insert(2, 5, 0, "C");
    list.sort(by_priority);
    EXPECT_EQ(keys_of(list), "B A C ");
    list.sort(by_second_priority);
    // "A" and "B" are equal in second priority. "A" comes first because it was inserted first,
    // although the sort before had put "B" ahead of it.
    EXPECT_EQ(keys_of(list), "C A B ");
    EXPECT_TRUE(list.elt_priority(0) == 0 && list.elt_priority(1) == 1);
    EXPECT_EQ(list.next(), t_qev_app_list::none);
    EXPECT_EQ(list.next(), 0);

    for (const int outside : {0, 4, 50}) EXPECT_EQ(list.goTo(outside), -1);
    // The 0 means success, not a position: the cursor is now on the second element, "A". Removing
    // that one moves it back to "C", so next() reaches "B".
    EXPECT_EQ(list.goTo(2), 0);
    list.remove(0);
    list.insert(3, 0, 0, "D");
    EXPECT_EQ(keys_of(list), "C B D ");
    EXPECT_EQ(list.elements()[list.next()].key, "B") << "the walk goes on behind what was removed";
    EXPECT_EQ(list.has_this_app_as_elt("D"), 3);
    EXPECT_EQ(list.has_this_app_as_elt("A"), 0);

    // Three elements are there already, so the last three of the 49 insertions are dropped.
    for (int index = 0; index < most_applications; ++index) list.insert(index, 0, 0, "E");
    EXPECT_EQ(list.size(), most_applications);
}

}  // namespace
