/*
 * Checks a numbering plan from outside: numbers are entered, then translated whole or digit by
 * digit, and the states and answers are compared with tables of expected ones. Each test of the
 * fixture gets a fresh plan with its own semaphore, so stored numbers do not pass from one test to
 * the next. Within a test the order matters, because an entry can be refused on account of earlier
 * ones. The creation of the program's translators is tested apart, in child processes, since its
 * failure ends the program.
 */
#include "translator/translator.h"
#include "base/byte.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <string>

#include "check/general_data.h"
#include "iptel/sip_gateway.h"
#include "terminals/station.h"
#include "translator/test_plan.h"
#include "translator/translators.h"

namespace {

// Builds an answer of the common plan; a test that wants the second plan changes `apl` afterwards.
// Thus `answer(tsl_network_prefix, 3, 12, 9)` has subtype 3, info 12 and aux4 9.
c_Tsl_Global_Status answer(int type, int subtype, int info = 0, int aux4 = 0, const char *target = "") {
    c_Tsl_Global_Status answer;
    answer.apl = common_plan;
    answer.type = byte(type);
    answer.subtype = static_cast<std::uint16_t>(subtype);
    answer.info = static_cast<std::int16_t>(info);
    answer.aux4 = static_cast<std::uint16_t>(aux4);
    answer.target = target;
    return answer;
}
c_Tsl_Global_Status station(int info) { return answer(tsl_local, local_station, info); }
// `target` is the number put in place of the stored one, as 3456 for 12 turns 12789 into 3456789.
c_Tsl_Global_Status equivalent(const char *target) {
    return answer(tsl_service, service_equivalent, 0, 0, target);
}

class translator : public testing::Test {
  protected:
    translator() { size_small_exchange(); }
    int add(const char *number, const c_Tsl_Global_Status &what) {
        return plan.Create_Number(number, what).state;
    }

    // Declared before `plan`, which keeps a reference to it: it is constructed first and destroyed
    // last.
    semaphore changes;
    c_Tsl_Translator plan{changes};
};

}  // namespace

TEST_F(translator, enters_a_number_that_neither_hides_another_nor_is_hidden) {
    // The rows build on each other. Once 3456789 is a station, 34567890 would be hidden by it and
    // 3456 as a station would hide it, but 3456 as a network prefix lets digits follow and is
    // accepted. The refused answer for 41 must leave nothing behind, or the next row could not
    // create it. The number of 11 digits exceeds the limit of 10.
    const struct {
        const char *number;
        c_Tsl_Global_Status what;
        int state;
    } rows[] = {
        {"3456789", station(7), tsl_created},
        {"3456789", station(8), tsl_already_present},
        {"3456789", answer(tsl_data, 0, 9), tsl_created},  // joins the station
        {"3456789", answer(tsl_data, 0, 9), tsl_already_present},
        {"34567890", station(8), tsl_refused},
        {"3456", station(8), tsl_refused},
        {"3456", answer(tsl_network_prefix, 3, 12, 9), tsl_created},
        {"34567", station(8), tsl_refused},
        {"40", answer(tsl_entity, 0, 1), tsl_created},
        {"4055", station(8), tsl_created},
        {"41", station(1000), tsl_answer_refused},
        {"41", station(999), tsl_created},
        {"12345678901", station(8), tsl_refused},
        {"", station(8), tsl_empty_number},
    };
    for (const auto &row : rows) EXPECT_EQ(row.state, add(row.number, row.what)) << row.number;
    c_Tsl_Global_Status in_second_plan = answer(tsl_data, 0, 9);
    in_second_plan.apl = second_plan;
    EXPECT_EQ(tsl_created, add("43", in_second_plan));
    EXPECT_EQ(tsl_already_present, add("43", in_second_plan));
    // The first row names the tuple type and the others are converted to it. 431 is found through
    // 43 until `complete` is asked; 41 is stored in the common plan only, which this lookup does
    // not consult.
    for (const auto &[number, complete, state] : {std::tuple("43", 1, tsl_found),
                                                  {"431", 0, tsl_found},
                                                  {"431", 1, tsl_not_found},
                                                  {"41", 1, tsl_not_found}})
        EXPECT_EQ(state, plan.Tsl_X25_Exc_Number(number, complete).state) << number;

    // Holding the semaphore stands for a change in progress. The calls must return at once, as
    // nobody else could give it back here, and must change nothing: 5 can still be created
    // afterwards.
    changes.take();
    EXPECT_EQ(tsl_locked, add("5", station(1)));
    EXPECT_EQ(tsl_locked, plan.Delete_CH("41").state);
    changes.give_back();
    EXPECT_EQ(tsl_created, add("5", station(1)));
}

TEST(translators, end_the_program_when_one_of_them_gets_no_memory) {
    // `EXPECT_EXIT` runs this in a child process, so neither the redirection nor the grants reach
    // other tests. It matches only standard error, hence standard output is joined to it.
    const auto without_memory = [](long grants) {
        dup2(STDERR_FILENO, STDOUT_FILENO);
        newtel_grants = grants;
        Remanent_Translator_Initialization();
    };
    EXPECT_EXIT(without_memory(0), testing::ExitedWithCode(1), "pointer=Tsl->Initialize\\(\\)");
    // Seven grants serve the first seven translators, so the eighth and last must be the one
    // reported.
    EXPECT_EXIT(without_memory(7), testing::ExitedWithCode(1), "pointer=X25_Isdn_Addr->Initialize\\(\\)");
}

TEST_F(translator, finds_whole_numbers_and_those_that_may_go_on) {
    add("3456789", station(7));
    add("40", answer(tsl_network_prefix, 3, 12, 6));
    add("4055", station(8));
    add("41", answer(tsl_route, route_open_prefix, 1));
    add("42", answer(tsl_entity, 0, 1));
    add("43", answer(tsl_route, 2, 1));
    add("44", answer(tsl_data, 0, 9));
    // `digits` is how many digits were used, and type -1 means that there is no answer to compare.
    // 4056 goes astray after 405 and falls back on 40, with 2 digits used, whereas 405 itself
    // merely begins 4055 and is not found. 4199 and 4399 are both routes, but only the open prefix
    // passes when `complete` is asked.
    const struct {
        const char *number;
        int state, state_if_complete, digits, type, info;
    } cases[] = {
        {"3456789", tsl_found, tsl_found, 7, tsl_local, 7},
        {"34567890", tsl_found, tsl_not_found, 7, tsl_local, 7},
        {"4055", tsl_found, tsl_found, 4, tsl_local, 8},
        {"40", tsl_found, tsl_found, 2, tsl_network_prefix, 12},
        {"4056", tsl_found, tsl_found, 2, tsl_network_prefix, 12},
        {"4199", tsl_found, tsl_found, 2, tsl_route, 1},
        {"4299", tsl_found, tsl_found, 2, tsl_entity, 1},
        {"4399", tsl_found, tsl_not_found, 2, tsl_route, 1},
        {"405", tsl_not_found, tsl_not_found, 3, -1, 0},  // only begins longer ones
        {"44", tsl_not_found, tsl_not_found, 2, -1, 0},   // designates nothing for a call
        {"9", tsl_not_found, tsl_not_found, 1, -1, 0},
        {"", tsl_empty_number, tsl_empty_number, 0, -1, 0},
    };
    for (const auto &dialled : cases) {
        const c_Tsl_Tsl_Status status = plan.Tsl_CH_Number(dialled.number, 0, 0);
        EXPECT_EQ(dialled.state, status.state) << dialled.number;
        EXPECT_EQ(dialled.state_if_complete, plan.Tsl_CH_Number(dialled.number, 1, 0).state)
            << dialled.number;
        EXPECT_EQ(dialled.digits, status.digits) << dialled.number;
        if (dialled.type < 0) continue;
        EXPECT_EQ(dialled.type, status.type) << dialled.number;
        EXPECT_EQ(dialled.info, status.info) << dialled.number;
    }
    // Calls and data are answered separately: 44 has only a data answer and the station only one
    // for calls, while the route serves both.
    EXPECT_EQ(9, plan.Tsl_DC_Number("44", 1).info);
    EXPECT_EQ(tsl_not_found, plan.Tsl_DC_Number("3456789").state);
    EXPECT_EQ(tsl_found, plan.Tsl_DC_Number("43").state);
}

TEST_F(translator, follows_equivalent_numbers) {
    add("3456789", station(7));
    add("55", station(5));
    add("12", equivalent("3456"));
    add("13", equivalent("12"));
    add("14", equivalent("3456789"));
    add("15", equivalent("5555"));
    add("16", equivalent("1234567890"));
    add("21", equivalent("22"));
    add("22", equivalent("21"));
    // `by_digits` is the state after each digit: partial or the last character's.
    const struct {
        const char *number;
        int state, digits, type, count, last_digit_state;
    } cases[] = {
        {"12789", tsl_found, 5, tsl_local, 1, tsl_found},
        {"12788", tsl_not_found, 5, -1, 1, tsl_not_found},
        {"13789", tsl_found, 5, tsl_local, 2, tsl_found},
        {"12", tsl_found, 2, tsl_service, 0, tsl_partial},
        {"149", tsl_found, 2, tsl_local, 1, tsl_found},  // the target needs no further digit
        {"159", tsl_found, 0, tsl_local, 1, tsl_not_found},
        {"219", tsl_found, 2, tsl_service, 11, tsl_not_found},  // for ever
        {"161234567890123456789012345678", tsl_not_found, 5, -1, 2, -1},
    };
    for (const auto &dialled : cases) {
        const c_Tsl_Tsl_Status status = plan.Tsl_CH_Number(dialled.number);
        EXPECT_EQ(dialled.state, status.state) << dialled.number;
        EXPECT_EQ(dialled.digits, status.digits) << dialled.number;
        EXPECT_EQ(dialled.count, status.count) << dialled.number;
        EXPECT_EQ(dialled.count != 0, status.retranslated) << dialled.number;
        EXPECT_TRUE(dialled.type < 0 || dialled.type == status.type) << dialled.number;
        // -1 leaves the row out of the digit by digit check; the long number is only translated
        // whole.
        if (dialled.last_digit_state < 0) continue;
        // A fresh status starts each number, and every answer is handed back with the next digit,
        // since it carries the progress made so far.
        c_Tsl_Tsl_Status by_digits;
        for (const char *digit = dialled.number; *digit != 0; ++digit) {
            by_digits = plan.Tsl_CH_Digit(by_digits, Cvt_Char_To_Digit_Type(*digit));
            // `digit[1]` is the terminating zero at the last digit; before that, each state must
            // still be partial.
            EXPECT_TRUE(digit[1] == 0 || by_digits.state == tsl_partial) << dialled.number;
        }
        EXPECT_EQ(dialled.last_digit_state, by_digits.state) << dialled.number;
    }
    EXPECT_EQ(7, plan.Tsl_CH_Number("12789", 1).info);
    EXPECT_EQ(tsl_not_found, plan.Tsl_CH_Number("219", 1).state);

    add("66", answer(tsl_data, 0, 9));
    add("7", equivalent("66"));
    // 66 has only a data answer, so the equivalent 7 leads to nothing that a call can use. This
    // shows with the digit after it.
    const c_Tsl_Tsl_Status pending = plan.Tsl_CH_Digit({}, Cvt_Char_To_Digit_Type('7'));
    EXPECT_EQ(tsl_inconsistent, plan.Tsl_CH_Digit(pending, digit_1).state) << "a target that takes no calls";
}

TEST_F(translator, waits_for_the_whole_number_behind_a_network_prefix) {
    add("401", answer(tsl_network_prefix, 3, 12, 6));
    add("66", answer(tsl_network_prefix, 3, 12, 1));
    add("7", answer(tsl_entity, 0, 4));
    add("77", station(3));
    // Gives one character for each digit dialled: `.` for partial, `!` for found and `-` for any
    // other state.
    const auto states = [&](const char *number) {
        std::string states;
        for (c_Tsl_Tsl_Status status; *number != 0; ++number) {
            status = plan.Tsl_CH_Digit(status, Cvt_Char_To_Digit_Type(*number));
            states += status.state == tsl_partial ? '.' : status.state == tsl_found ? '!' : '-';
        }
        return states;
    };
    // The last argument of the prefix, 6, is the length of the whole number: 401234 is partial for
    // five digits and found at the sixth. For 66 the length of 1 is already exceeded by the prefix
    // itself.
    EXPECT_EQ(".....!", states("401234"));
    EXPECT_EQ(".-", states("66"));
    EXPECT_EQ(".!", states("77"));
    // The state after 7 is partial because 77 also exists, yet the status already carries the
    // answer of 7.
    EXPECT_EQ(tsl_entity, plan.Tsl_CH_Digit({}, Cvt_Char_To_Digit_Type('7')).type)
        << "a number that also goes on";
}

TEST_F(translator, removes_one_use_of_a_number_or_the_number) {
    int nodes, results, nodes_before, results_before;
    // The free nodes and results are counted now and again at the end, when everything entered has
    // been deleted; a difference would mean that a deletion kept something.
    plan.Occupation(&nodes_before, &results_before);
    add("3456", station(7));
    add("3456", answer(tsl_data, 0, 9));
    add("40", answer(tsl_entity, 0, 1));
    add("401", station(1));
    EXPECT_EQ(tsl_deleted, plan.Delete_CH("3456").state);
    EXPECT_EQ(tsl_not_found, plan.Delete_CH("3456").state);
    // The number still has its data answer, so its node remains; the answer for calls must come
    // back empty and not with the values of station 7.
    EXPECT_EQ(0, plan.Tsl_CH_Number("3456").subtype);
    EXPECT_EQ(0, plan.Tsl_CH_Number("3456").info);
    plan.Rfr_Audit_Flag(audit_network_removal, 0, 0, true);
    // 402 begins with 40 and leads to its result, so this reads the mark on the entity, which the
    // audit sets because its last argument is true.
    EXPECT_TRUE(plan.Is_Flagged(plan.Tsl_CH_Number("402")));
    plan.Rfr_Audit_Unflag();
    EXPECT_FALSE(plan.Is_Flagged(plan.Tsl_CH_Number("402")));
    EXPECT_EQ(tsl_not_found, plan.Tsl_CH_Number("3456").state);
    EXPECT_EQ(tsl_found, plan.Tsl_DC_Number("3456").state);
    // Modifying also gives a number back a kind of answer it has lost: only the data answer was
    // left here.
    EXPECT_EQ(tsl_modified, plan.Modify_Number("3456", station(8)).state);
    EXPECT_EQ(8, plan.Tsl_CH_Number("3456").info);
    EXPECT_EQ(no_application, plan.Modify_Number("99", station(8)).apl);
    EXPECT_EQ(tsl_deleted, plan.Delete_DC("3456").state);
    EXPECT_EQ(tsl_deleted, plan.Delete_CH("3456").state);
    // 40 lies on the way to 401, so deleting it must take away its answer but keep the path.
    EXPECT_EQ(tsl_deleted, plan.Delete_CH("40").state);
    EXPECT_EQ(tsl_not_found, plan.Tsl_CH_Number("402").state);
    EXPECT_EQ(tsl_found, plan.Tsl_CH_Number("401").state);
    EXPECT_EQ(tsl_deleted, plan.Delete_CH("401").state);
    plan.Occupation(&nodes, &results);
    EXPECT_EQ(nodes_before, nodes);
    EXPECT_EQ(results_before, results);
}

TEST_F(translator, asks_the_second_plan_first_for_x25) {
    c_Tsl_Global_Status network = answer(tsl_network, 200, 12);
    network.apl = second_plan;
    add("77", network);
    // The same number is entered in both plans. A service also answers X.25, so both could reply
    // to 77 and the second plan must win; its answer is nevertheless reported with `common_plan`.
    // 78 exists only in the common plan and is found there.
    add("77", answer(tsl_service, 5, 1));
    add("78", answer(tsl_x25, 0, 3));
    EXPECT_EQ(tsl_network, plan.Tsl_X25_Number("77", 1).type);
    EXPECT_EQ(common_plan, plan.Tsl_X25_Number("77", 1).apl);
    EXPECT_EQ(tsl_service, plan.Tsl_CH_Number("77").type);
    EXPECT_EQ(3, plan.Tsl_X25_Number("78", 1).info);
    EXPECT_EQ(tsl_not_found, plan.Tsl_CH_Number("78").state);
}

TEST_F(translator, marks_the_numbers_of_another_node) {
    add("3456", station(7));
    add("3456", answer(tsl_data, 0, 9));
    add("41", answer(tsl_network, 5, 3));
    add("42", answer(tsl_network, 5, 4));
    add("43", answer(tsl_service, 5, 1));
    // The station gives bit 0 and the data answer bit 1, so 3; a service answers all three uses,
    // so 7. 433 only begins with a stored number and gives 0.
    EXPECT_EQ(3, plan.Tsl_All_Number("3456"));
    EXPECT_EQ(7, plan.Tsl_All_Number("43"));
    EXPECT_EQ(0, plan.Tsl_All_Number("433"));

    const c_Tsl_Tsl_Status marked = plan.Tsl_CH_Number("42");
    EXPECT_EQ(tsl_created, plan.Set_Flag(marked));
    EXPECT_TRUE(plan.Is_Flagged(marked));
    EXPECT_EQ(tsl_deleted, plan.Unset_Flag(marked));
    EXPECT_FALSE(plan.Is_Flagged(marked));
    EXPECT_EQ(tsl_deleted, plan.Delete_Number_All_Rfr("3456"));
    EXPECT_EQ(tsl_not_found, plan.Delete_Number_All_Rfr("3456"));
    EXPECT_EQ(tsl_found, plan.Tsl_CH_Number("42").state);
}

TEST_F(translator, answers_what_is_reached_over_sip_as_the_gateways_network) {
    // `ptdopost` keeps pointers to these after the test has ended, so they must not be local to
    // it.
    static poste_tel external{}, telephone{};
    external.zd.typterm_set = 142;
    if (!ptdopost.allocate(currMaxUser)) FAIL();
    ptdopost[7] = &external;
    ptdopost[8] = &telephone;
    gateway_sip = {.subnetwork = 3, .trunk_group = 44};
    site_noeud = 12;
    add("3456", station(7));
    add("3457", station(8));
    add("3458", station(9));
    add("25", answer(tsl_service, 25));
    // Station 7 becomes the gateway's network: subtype and info are its subnetwork 3 and trunk
    // group 44, aux5 is the own node 12, and aux4 equals the 4 digits of the number.
    const c_Tsl_Tsl_Status remote = plan.Tsl_CH_Number("3456", 1, 1);
    EXPECT_EQ(tsl_network, remote.type);
    EXPECT_EQ(9, remote.ext3);
    EXPECT_EQ(12, remote.aux5);
    EXPECT_EQ(3, remote.subtype);
    EXPECT_EQ(44, remote.info);
    EXPECT_EQ(4, remote.aux4);
    EXPECT_EQ(1, plan.Tsl_CH_Number("25", 1, 1).ext3);
    EXPECT_EQ(tsl_local, plan.Tsl_CH_Number("3456", 1, 0).type);
    // Station 8 has a terminal of another type and no terminal is set here for station 9; both
    // stay local even when SIP is asked for.
    for (const char *number : {"3457", "3458"}) EXPECT_EQ(tsl_local, plan.Tsl_CH_Number(number, 1, 1).type);
}
