/*
 * Checks what changes hands when an operator logs on at a set and off again: programmed keys, soft
 * keys, icons, the devices behind the set, forwardings and the port for supervision. The fixture
 * builds one link of digital sets with agent 1 and set 20, and each test fills in the link rows
 * and records that it needs. State is then compared directly, or as short texts made by the
 * helpers, or as the events and traces that the calls leave. Much of it lives in globals, so some
 * tests put values back themselves.
 */
#include "acd/agents/log_on.h"
#include "base/byte.h"

#include "acd/agents/operator_keys.h"
#include "acd/agents/soft_keys.h"
#include "acd/agents/test_operators.h"
#include "acd/rules/afe_messages.h"
#include "check/general_data.h"
#include "datanet/data_terminals.h"
#include "features/calls/supervision.h"
#include "hardware/jq_positions.h"
#include "support/printed.h"
#include "terminals/stations/sub_devices.h"
#include "texts/display_texts.h"
#include "translator/plan/numbering_plan.h"

namespace {

// The link of equipment 11 has its rows in tab_jq_typ from 22 on, and row() counts from there.
constexpr int agent = 1, set = 20, neqt = 11, first_row = 22;

// Agent 1 is at set 20, on terminal 3 of a board of digital sets.
class log_on : public with_operators {
  protected:
    // The tables must be allocated before they are filled, and put_at comes last because it adds
    // stations to what the base class has set up.
    void SetUp() override {
        with_operators::SetUp();
        country = 1;
        lang.allocate(0, 0);
        varcpl_rout.allocate(0, 1);
        tabeqt.allocate(0, 40);
        tab_jq.allocate(0, 2);
        tab_jq_typ.allocate(0, 32);
        it1_local.allocate(0, max_nb_eqt());
        ptdata.allocate(0, 2);
        varcpl_rout[0][5].type_cpl = CPL_JQ;
        // Crystal 0, coupler 5, terminal 3. As the board's type is CPL_JQ, getTabEqt reads
        // tabeqt[3] and finds link 2.
        tabadrphy[neqt] = {0, 5, 0, 3};
        tabeqt[3] = 2;
        // Entry 0 becomes the first row, and the slots lead to that same row, so at first no slot
        // leads to a data terminal.
        for (std::int32_t &slot : tab_jq[2]) slot = first_row;
        for (jq_device &device : tab_jq_typ) device = {0, 0, no_device};
        put_at(xj2_set, xj2_set);
    }

    // Gives both stations the same type and a list of ten devices, all absent. A test may call it
    // again to start with another type, as the one on keys does for each case.
    static void put_at(typterm type, typterm model) {
        for (poste_tel *station : {&add_agent(agent, type), &add_set(set, type)}) {
            station->zd.typterm_set = model;
            station->zd.pt_rall->pt_subdev = newtel<bounded_array<jq_device, 1, 10>>();
            for (jq_device &device : *station->zd.pt_rall->pt_subdev) device.neqt = no_device;
        }
        data_of(agent).nulog_logag = set;
        data_of(agent).repertory.allocate(1, 12);
    }

    static ralpost &record(int nulog = agent) { return *data_of(nulog).pt_rall; }
    static jq_device &row(typ_device device) { return tab_jq_typ[first_row + device]; }

    // Special keys as "key=function", number keys as "key#number".
    static std::string keys() {
        std::string text;
        // The limit is that of the agent's record, so keys beyond it never appear in the text. A
        // key with neither a special function nor digits is left out.
        for (int key = 1; key <= last_key(record()); ++key) {
            const typ_keyinfo &info = record().infotou[key];
            if (record().typtou[key] == 132)
                text += formatted("%d=%d ", key, info.genrtou);
            else if (info.nbdig != 0)
                text += formatted("%d#%s ", key, NumpackToChar(info.numero, info.nbdig).c_str());
        }
        return text;
    }

    // As "entry#number", with a star when it is active.
    static std::string soft_keys() {
        std::string text;
        // Looks at the first five entries only; entry 9 is checked separately by the test on soft
        // keys.
        for (int entry = 1; entry <= 5; ++entry)
            if (const repertory_entry &key = data_of(agent).repertory[entry]; key.tab_typrep != 0)
                text += formatted("%d#%s%s ", entry, NumpackToChar(key.tab_numrep, key.nbdig).c_str(),
                                  key.tab_typrep == 1 ? "*" : "");
        return text;
    }

    // Writes the record directly instead of using the programming functions, and returns the key
    // so that a test can watch its icon.
    static typ_keyinfo &program(int nulog, int key, int function) {
        record(nulog).typtou[key] = function_key;
        record(nulog).infotou[key].genrtou = byte(function);
        return record(nulog).infotou[key];
    }
};

// Each case logs on, compares the keys taken, logs off and expects the former keys. In the first
// one, key 21 turns from number 21 into function 22 while numbers 5 and 22 stay.
TEST_F(log_on, takes_the_keys_of_the_model_and_log_off_gives_them_back) {
    const struct {
        typterm type, model;
        bool extended, usa;
        void (*log_off)(int);
        const char *taken;
    } cases[] = {
        {77, 77, false, false, ACD_LogOffJ331Keys, "5#5 19=9 21=22 22#22 24=2 "},
        {77, 77, true, false, ACD_LogOffJ331Keys, "5#5 19=9 21=22 22#22 23=20 24=2 "},
        {77, 125, false, false, ACD_LogOffJ332Keys, "5#5 21=22 22#22 "},
        {151, 125, true, false, ACD_LogOffJ332Keys, "5#5 21=22 22#22 23=20 24=9 "},
        {73, 122, false, false, RestoreOperatorKeys, "1=22 3=2 5=4 6=3 "},
        {73, 122, false, true, RestoreOperatorKeys, "5=4 6=3 7=13 8=22 "},
        {75, 77, true, false, ACD_LogOffJ331Keys, "5#5 19=9 "},  // a record with 20 keys
    };
    for (const auto &[type, model, extended, usa, log_off, taken] : cases) {
        put_at(type, model);
        country = usa ? 93 : 1;
        record(set).ralbit.set(third_generation_bit);
        // Set on the agent and not on the set; in the second case this alone adds key 23 with
        // function 20.
        if (extended) data_of(agent).typterm_mao = ip_qev_color_set;
        // A shorter record gets only the numbers that fit: with 20 keys, just key 5.
        for (const int key : {5, 21, 22})
            if (key <= last_key(record())) set_key_number(&record(), key, std::to_string(key).c_str(), false);
        // Taken after the numbers are programmed, so log-off must bring back a number that log-on
        // has covered.
        const std::string before = keys();
        Log_On_Init_Tou_Prog(neqt);
        EXPECT_EQ(keys(), taken);
        log_off(agent);
        EXPECT_EQ(keys(), before);
    }
}

TEST_F(log_on, leaves_at_log_off_a_key_that_the_user_has_changed) {
    data_of(agent).typterm_mao = ip_qev_color_set;
    ACD_LogOnJ331Keys(agent);
    // Keys 19 and 22 are changed while the operator is logged on. Log-off has to clear the other
    // keys it gave, such as 21 and 24, but leave these two.
    set_special_key(&record(), 19, 33, true);
    set_key_number(&record(), 22, "2001", false);
    ACD_LogOffJ331Keys(agent);
    EXPECT_EQ(keys(), "19=33 22#2001 ");
    EXPECT_TRUE(ACD_IsKeyAffected(agent, 119));

    ACD_LogOnJ332Keys(agent);
    // Locked numbers are kept as well, together with their lock, as the last expectation shows.
    for (const int key : {23, 24}) set_key_number(&record(), key, "2002", true);
    ACD_LogOffJ332Keys(agent);
    EXPECT_EQ(keys(), "19=33 22#2001 23#2002 24#2002 ");
    EXPECT_EQ(record().typtou[24], number_key + locked_key);
}

TEST_F(log_on, counts_the_keys_of_the_modules_that_have_answered) {
    // The record and the table of multiline keys start at the same size, and CheckNbKeysBis has to
    // shorten both.
    alloc_keys(&record(), 88);
    ACD_Alloc_MultiKeys(&agent_data(agent), 88);
    // Only the first module counts. The second has not answered, and the third has no equipment
    // number although it is marked present. Without the 20 keys of the second, 88 becomes 68.
    row(device_aom_1) = {device_present, aom_40_keys, 28};
    row(device_aom_2) = {0, aom_20_keys, 68};
    row(device_aom_3) = {device_present, aom_10_keys, no_device};
    // Key 69 is the first one beyond the 68 that remain, so the search finds it before the count
    // and not after.
    record().infotou[69].genrtou = headset_key;
    record().typtou[69] = function_key;
    std::int16_t found = 0;
    rectouc_jq(agent, headset_key, -1, &found);
    EXPECT_EQ(found, 69);
    CheckNbKeysBis(neqt);
    EXPECT_TRUE(last_key(record()) == 68 && agent_data(agent).multikeys.count == 68);
    rectouc_jq(agent, headset_key, -1, &found);
    EXPECT_EQ(found, -1);  // it is on the module that has not answered
    // The count does not grow again when the module answers later, not even with a larger type.
    row(device_aom_2) = {device_present, aom_40_keys, 68};
    CheckNbKeysBis(neqt);
    EXPECT_TRUE(last_key(record()) == 68 && agent_data(agent).multikeys.count == 68);
}

TEST_F(log_on, gives_soft_keys_by_role_and_state) {
    // The prefix 12 stands at the front of the numbers expected below, such as 121 and 1293. It is
    // global, so it is emptied again at the end of the test.
    tab_local_prefx[13] = conv_char_en_mcdu("12");
    ACD_InsertInAffList(agent, 0, 1, false);
    const struct {
        typ_ACDTyp role;
        typ_AgStationState state;
        const char *keys;
    } cases[] = {
        {acd_agent, agent_withdrawn, "1#121* 2#122 3#123 4#124 5#125 "},
        {acd_agent, agent_without_group, "5#125 "},
        {acd_supervisor, agent_in_distribution, "1#121 2#122 3#128 5#125 "},
        {acd_supervisor, agent_without_group, "3#127 5#125 "},
    };
    // The cases run on the same repertory without clearing it, so entries of the previous role or
    // state must vanish too.
    for (const auto &[role, state, expected] : cases) {
        data_of(agent).typ_acd = role;
        agent_data(agent).station_state = state;
        SetSoftkeyOperator(agent);
        EXPECT_EQ(soft_keys(), expected);
    }
    const repertory_entry &last = data_of(agent).repertory[9];
    EXPECT_EQ(NumpackToChar(last.tab_numrep, last.nbdig), "1293");

    // No expectation follows: the call only has to cope with an empty repertory.
    data_of(2).repertory = {};  // of another family than his set
    ACD_InitOperatorSoftkey(2);
    tab_local_prefx[13] = {};
}

TEST_F(log_on, shows_the_group_and_the_headset_on_their_keys) {
    ACD_InsertInAffList(agent, 0, 1, false);
    // The reception key is put on the last key of the record. References are kept because the same
    // three icons are checked after every action.
    typ_keyinfo &closing = program(agent, 1, group_withdrawal_key), &headset = program(agent, 2, headset_key),
                &reception = program(agent, last_key(record()), reception_group_key);
    // With this action neither headset nor reception icon may change; the next action sets both.
    SetIconeOperator(agent, action_keeps_reception);
    EXPECT_TRUE(closing.etat_tou == 45 && headset.etat_tou == 0 && reception.etat_tou == 0);
    SetIconeOperator(agent, action_resets_headset);
    EXPECT_TRUE(headset.etat_tou == 45 && headset.icon_mode == 1 && reception.etat_tou == 45);
    // Closing the group and requiring the headset each turn an icon from 45 to 44; the headset key
    // also changes its mode from 1 to 8, and finterph is set.
    group().man_closed = group().agents.forcasque = true;
    SetOperatorDisplay(agent, action_resets_headset);
    EXPECT_TRUE(closing.etat_tou == 44 && headset.etat_tou == 44 && headset.icon_mode == 8 &&
                record().finterph);

    for (const int other : {2, 3}) {
        ACD_InsertInAffList(other, 0, other, false);
        program(other, 7, headset_key);
    }
    // Agent 2 is withdrawn, and the events name only equipment 13 and 11, so he gets none. With 3
    // as the current one, equipment 13 comes first, with key 7, and then 11 with key 2.
    agent_data(2).station_state = agent_withdrawn;
    anchor().current = 3;
    ACD_icone_pg_headset(0, key_inactive);
    EXPECT_EQ(events(), "13:63(7,0) 13:67(0,0) 11:63(2,0) 11:67(0,0) ");
    EXPECT_TRUE(headset.etat_tou == 45 && !record().finterph);
}

TEST_F(log_on, moves_the_devices_to_the_operator_and_back) {
    constexpr int data_neqt = 30, pc_neqt = 31;
    // Needed for the event expected below, which only the main processor sends.
    role_cpu = role_main;
    for (const int index : {0, 1}) {
        ptdata[index] = newtel<data_device>();
        // Without this part, release_data_equipment would not treat the zone as a data terminal
        // and would leave it attached.
        ptdata[index]->parts = has_terminal_data;
    }
    data_device &of_set = *ptdata[0], &of_agent = *ptdata[1];
    of_set.zd.set_neqt = neqt;
    of_set.zd.subdevice_address = 2;
    data_of(set).index_data = 0;
    data_of(agent).index_data = 1;
    tabneph[data_neqt] = &of_set;
    tabneph[pc_neqt] = ptdopost[set];
    row(device_v24) = {device_present, 0, data_neqt};
    row(device_aom_1) = {device_present, aom_20_keys, 28};
    row(device_aom_2) = {device_present, aom_40_keys, 48};
    row(device_mac_pc) = {device_present, 1, pc_neqt};
    // These are the slots at which the devices of the set answer. Log-on copies them for the
    // devices that both have, and slot 2 becomes the address of the data terminal.
    for (const auto &[device, slot] :
         {std::pair{device_v24, 2}, {device_aom_1, 3}, {device_aom_2, 4}, {device_mac_pc, 5}})
        record(set).device_address[device] = byte(slot);
    auto &own = *record().pt_subdev;
    // This only marks that the operator has such devices; the equipment numbers 30 and 31 still
    // come from the set.
    own[device_v24].neqt = own[device_mac_pc].neqt = device_of_operator_set;
    own[device_aom_1] = {0, aom_20_keys, 28};
    // Same equipment number as the set's second module but another type, so its row takes the 10
    // keys and stays absent, while the first module matches and is present.
    own[device_aom_2] = {0, aom_10_keys, 48};

    Log_On_subdevice(agent, set);
    EXPECT_TRUE(tabneph[data_neqt] == &of_agent && tabneph[pc_neqt] == ptdopost[agent]);
    EXPECT_TRUE(of_set.typterm == data_without_equipment && of_set.neqt == -1 && record(set).neqt_data == -1);
    EXPECT_TRUE(of_set.zd.set_neqt == -1 && of_set.zd.subdevice_address == 255);
    EXPECT_TRUE(of_agent.typterm == data_on_set && of_agent.zd.set_neqt == neqt &&
                of_agent.zd.subdevice_address == 2);
    // The position comes from terminal 3, because the data terminal is given the physical address
    // of the set.
    EXPECT_EQ(it1_local[data_neqt], get_itb2_jq(3));
    EXPECT_EQ(events(), "30:4124(0,0) ");
    EXPECT_TRUE(row(device_aom_1).flags == device_present && record().device_address[device_aom_1] == 3);
    EXPECT_TRUE(row(device_aom_2).flags == 0 && row(device_aom_2).type == aom_10_keys);

    // Log-off expects the set to have its equipment number again and to stand on it, since the
    // computer's entry is copied from there. The test has to arrange both.
    std::swap(ptdopost[agent]->neqt, ptdopost[set]->neqt);
    tabneph[neqt] = ptdopost[set];
    Log_Off_Subdevice(set, agent);
    EXPECT_TRUE(tabneph[data_neqt] == &of_set && tabneph[pc_neqt] == ptdopost[set]);
    EXPECT_TRUE(of_agent.neqt == -1 && of_set.neqt == data_neqt && record(set).neqt_data == data_neqt);
    // The 40 keys can come only from the set's record, as the link showed the operator's 10 keys
    // until now.
    EXPECT_TRUE(row(device_aom_2).flags == device_present && row(device_aom_2).type == aom_40_keys);
    EXPECT_EQ(row(device_mac_pc).type, 1);
}

// The agent's list is left empty by the fixture. The set's equipment must then be reserved and not
// handed over.
TEST_F(log_on, reserves_the_equipment_of_devices_that_the_operator_lacks) {
    row(device_v24).neqt = 30;
    row(device_mac_pc).neqt = 31;
    tabneph[31] = ptdopost[set];
    record(set).device_address[device_v24] = 2;
    // Entry 3 is slot 2, the address given above. Log-on must lead it back to the set, after which
    // the search for the data terminal gives 255.
    tab_jq[2][3] = first_row + device_v24;
    Log_On_subdevice(agent, set);
    EXPECT_TRUE(tabneph[30] == &term_resu && tabneph[31] == &term_resu);
    EXPECT_TRUE(row(device_v24).neqt == -1 && getSubdevAdr(neqt, device_v24) == 255);
    EXPECT_EQ(getTabJqTypInd(-1), -1);
}

TEST_F(log_on, cancels_forwardings_where_the_group_demands_it) {
    zdpost_tel &zd = data_of(agent);
    zd.numan = conv_char_en_mcdu("2001");
    // The group does not demand it yet, so the forwarding that the station already has must
    // survive this call.
    SetOperatorForSpePgEntry(agent, 0);
    EXPECT_EQ(zd.renvoi, forwarded_at_once);
    group().agents.ann_renv = true;
    SetOperatorForSpePgEntry(agent, 0);
    EXPECT_TRUE(zd.renvoi == not_forwarded && record().renvoi_sec == not_forwarded &&
                record().numdest_sec == zd.numan);
}

TEST_F(log_on, makes_the_port_for_supervision_once) {
    // The port number is global and outlives a test, so it is reset to make sure that portCreate
    // is called here.
    myPortLi = -1;
    // The port is made before this step fails. The second call must therefore reuse it, which the
    // count of one portCreate confirms.
    exchange.status["grpAllocate"] = -3;
    EXPECT_EQ(printed_by([] { EXPECT_FALSE(ACD_InitAFEPort()); }), "ACD_InitAFEPort: grpAllocate : -3\n");
    EXPECT_FALSE(afePort.is_set());
    exchange.status.clear();
    afe_invoke_id = 7;
    EXPECT_TRUE(ACD_InitAFEPort());
    // The address holds the group type 2 and key 512 that ACD_InitAFEPort asks for, and the invoke
    // number 7 set above has been reset.
    EXPECT_TRUE(afePort == (port_address{{2, 512}}) && afe_invoke_id == 0);
    EXPECT_EQ(exchange.sent("portCreate").size(), 1U);
    afePort = {};
}

}  // namespace
