/*
 * The tests fill the global tables through the fixture, call the functions of the conferences and
 * compare the numbers, counts and messages that come out. add_circuit numbers the circuits from 1
 * in the order of the calls, and the expected values are those numbers. The steps within a test
 * build on each other: a circuit that one step takes is missing for the next.
 */
#include "attendant/conferences/circuit_localization.h"
#include "attendant/conferences/joined_conference.h"
#include "attendant/test_circuits.h"
#include "check/general_data.h"
#include "check/node_states.h"
#include "check/option_names.h"
#include "terminals/pseudo_station.h"

namespace {

using conferences = with_circuits;

TEST_F(conferences, a_circuit_is_chosen_by_size_kind_and_place) {
    add_circuit(5);                           // 1
    add_circuit(10, add_on_conference);       // 2
    add_circuit(15).etat = 1;                 // 3, out of service
    add_circuit(15, ordinary_conference, 1);  // 4
    add_circuit(15, ordinary_conference, 2);  // 5
    const auto choose = [](int size, SizeChoice choice, const BoardList *boards = nullptr) {
        return get_conference_circuit(size, ordinary_conference, choice, boards);
    };
    // Circuit 2 has the size but not the kind, so the search goes down to the 5 of circuit 1.
    // Upwards it reaches 15, where circuit 3 is passed over as out of service and 4 is the first
    // that fits.
    EXPECT_EQ(choose(10, this_size_or_smaller), 1);
    EXPECT_EQ(choose(10, this_size_only), -1);
    EXPECT_EQ(choose(10, this_size_or_larger), 4);
    EXPECT_EQ(choose(31, this_size_only), -1);

    BoardList boards;
    boards.add({7, 0});
    // Crystal 7 has no circuit. The list is not exhaustive yet, so the first free one anywhere is
    // taken.
    EXPECT_EQ(choose(15, this_size_only, &boards), 4);
    boards.exhaustive(true);
    EXPECT_EQ(choose(15, this_size_only, &boards), -1);
    boards.add({2, 0});  // the last place counts as the others do
    EXPECT_EQ(choose(15, this_size_only, &boards), 5);
    // Crystal 1 has circuit 4, which is listed earlier, but crystal 2 stands before it among the
    // places.
    boards.add({1, 0});
    EXPECT_EQ(choose(15, this_size_only, &boards), 5);

    // An add-on conference prefers its own kind.
    EXPECT_EQ(get_new_add_on_circuit(50, add_on_context, 10, this_size_or_larger, nullptr), 2);
    EXPECT_EQ(exchange.sent("cx_tona").size(), 10u);
    EXPECT_EQ(get_new_add_on_circuit(51, add_on_context, 10, this_size_or_larger, nullptr), 4);
    EXPECT_EQ(get_circuit(4).owner(), 51);
    // Of size 15, circuit 3 is out of service and 4 is taken by now, which leaves one free of
    // three. The only circuit of size 10 is an add-on one, so it shows in the global count alone.
    EXPECT_EQ(std::tuple(nb_circuit_free(15), nb_circuit_max(15), nb_circuit_max(10), nb_circuit_global(10)),
              std::tuple(1, 3, 0, 1));
}

TEST_F(conferences, a_signal_processor_is_busy_by_its_circuits_and_frees_them_all) {
    // Four circuits of 7 begin at entries 0, 7, 14 and 21 of tabeqt.
    for (int i = 0; i < 4; ++i) add_circuit(7);
    get_circuit(1).take(50);
    get_circuit(4).take(51);
    EXPECT_EQ(check_busy_conference_circuits_on_dsp(0), 2);
    // Three circuits of 7 end before entry 21, so the busy circuit 4 is not seen.
    EXPECT_EQ(check_busy_conference_circuits_on_dsp_MG(0, 3, 7), 1);
    short modular, kind;
    ASSERT_TRUE(get_current_dsp_mapping(0, &modular, &kind));
    EXPECT_EQ(modular, 3);

    tabeqt[7] = -1;  // counting ends at the gap, freeing goes on
    EXPECT_EQ(check_busy_conference_circuits_on_dsp(0), 1);
    systemOption[remote_add_on_conference_circuit.instance] = 1;
    // Members of broadcasts may be on the entries behind the first of a circuit, and on other processors.
    constexpr int first = first_equipment + 1, last = first_equipment + 6, other = first_equipment + 28;
    ptdopost.allocate(9);
    table_free_nulog_members.init(1, 9);
    tabeqt[28] = other;
    for (const int neqt : {first, last, other}) ASSERT_TRUE(init_diff_term(neqt));
    sent();
    free_conference_circuits_on_dsp(0);
    EXPECT_TRUE(tabneph[first] == nullptr && tabneph[last] == nullptr && tabneph[other] != nullptr);
    // Circuit 2 began at the gap and could not be found from there, so it alone stays listed.
    EXPECT_EQ(nb_circuit_global(7), 1);
    EXPECT_EQ(find_free_conference_circuit()->number, 1);
    EXPECT_EQ(events(6926), lines{formatted("%d 0", currMaxEqt + 10 * currMaxNbCrist + 656)});
}

TEST_F(conferences, the_signal_processors_with_circuits_are_counted) {
    add_circuit(5);
    zdhvk_cpl &processors = *(varcpl[1][board].pt_hvk = newtel<zdhvk_cpl>());
    for (hvk_dsp &dsp : processors.dsps) dsp.first_eqt = -1;
    processors.dsps[1].first_eqt = 5;  // behind the circuit
    processors.dsps[4].first_eqt = processors.dsps[5].first_eqt = 0;
    EXPECT_TRUE(DspConferencePresent(1, board, 5) && !DspConferencePresent(1, board, 1));
    EXPECT_EQ(nb_conference_circuit_on_board(1, board), 1);  // the sixth does not count
    EXPECT_EQ(nb_conference_circuit_on_board(1, board + 1), 0);
}

TEST_F(conferences, the_other_node_with_most_circuits_is_asked) {
    CircuitLocalization nodes;
    site_noeud = 1;
    state_node = {};
    // Node 1 has most but is the own node, and node 2 is left out of service. Nodes 3 and 7 are
    // equal, so 3 is expected once the option is set.
    for (const auto &[node, circuits] : {std::pair{1, 9}, {2, 8}, {3, 5}, {7, 5}}) {
        nodes.update(node, circuits);
        if (node != 2) state_node[node] = node_in_service;
    }
    EXPECT_EQ(nodes.get_node(), -1);
    systemOption[remote_add_on_conference_circuit.instance] = 1;
    EXPECT_EQ(nodes.get_node(), 3);
}

TEST_F(conferences, a_joined_conference_passes_digits_to_who_may_have_them) {
    // Object 1 is the highest and thus the spare, which leaves object 0 as the only one to give.
    table_jcc.allocate(0, 1);
    for (const int object : {0, 1}) table_jcc[object] = new_group_call<JoinCallConference>(object);
    // No circuit exists yet, so the spare comes back although object 0 is free.
    EXPECT_EQ(JoinCallConference::take_for(50, 5, this_size_only), table_jcc[1]);
    add_circuit(5);
    add_circuit(5);
    JoinCallConference &conference = *JoinCallConference::take_for(50, 5, this_size_only);
    // Now the object is lacking and not the circuit. Circuit 2 must stay free, as none may be
    // taken without an object to hold it.
    EXPECT_EQ(JoinCallConference::take_for(51, 5, this_size_only), table_jcc[1]);
    EXPECT_TRUE(get_circuit(2).free());

    Member *first = nullptr, *second = nullptr, *none = nullptr;
    ASSERT_EQ(conference.get_two_members(&first, &second), call_done);
    first->state(member_connected);
    second->state(member_connected);
    EXPECT_EQ(events(7298), (lines{"50 1", "50 2"}));
    // Only one slot is left to give. The call is refused, but `first` already points to slot 3.
    // nb_free goes by the connected parties, five less two, and not by the slots.
    EXPECT_EQ(conference.get_two_members(&first, &none), call_refused);
    EXPECT_EQ(std::pair(first->index(), conference.nb_free()), std::pair(3, 3));

    // `first` is slot 3 since the refused call, so only the second party gets the orders.
    first->dtmf = second->dtmf = true;  // the first is not connected
    EXPECT_EQ(conference.digit(7), call_refused);
    EXPECT_EQ(conference.dtmf(1), call_done);
    // The option is 1 already, and asking for the same again sends nothing.
    EXPECT_EQ(conference.dtmf(1), call_refused);
    conference.digit(7);
    conference.dtmf(0);
    EXPECT_EQ(events(7300), (lines{"102 0", "102 702", "102 1"}));
    conference.bip_preemption(true);
    EXPECT_EQ(sent(), lines{"6918>104 10 -1"});
}

}  // namespace
