/*
 * Asks the number classes about a small numbering plan and compares both the answers and the
 * indices they give. The fixture enters one number of each kind into a new translator, then fills
 * the global tables (stations, consoles, hunt groups, entities, abbreviated numbers, trunk groups)
 * that the indices of those numbers lead to. The main test runs a table of classes over the whole
 * plan; the others follow abbreviated numbers, refusals at night, unassigned numbers, the view
 * from other nodes and the management of hunt groups. The translator and tables are set up once
 * and not reset between tests, so what one test enters or changes is still there for the next.
 */
#include "translator/number_classes.h"
#include "base/byte.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "acd/agent_data.h"
#include "acd/ccdn.h"
#include "acd/processing_groups.h"
#include "attendant/attendants.h"
#include "attendant/entities.h"
#include "attendant/hunt_groups.h"
#include "attendant/voice_mail_servers.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "features/group_call_sizes.h"
#include "support/printed.h"
#include "terminals/station.h"
#include "translator/abbreviated_resolution.h"
#include "translator/call_distribution_numbers.h"
#include "translator/plan/hunt_group_management.h"
#include "translator/plan/remote_view.h"
#include "translator/translators.h"
#include "trunks/abbreviated_numbers.h"
#include "trunks/trunk_groups.h"

namespace {

// Network 2 and node 5 differ from each other and from the network 3 and node 8 of the plan's
// remote numbers, so an answer that swaps network and node, or takes this node for another, shows
// in the index.
constexpr int own_network = 2, own_node = 5;

// The fields mean what the type makes of them. For a number of another node the subtype is its
// network, `info` its node, `ext3` what it designates there and `aux5` the group or entry: 604 is
// hunt group 44 of node 8 in network 2. For a number of this node, `info` is the index of its
// record.
struct planned_number {
    const char *number;
    int type, subtype, info = 0, ext3 = 0, aux5 = 0;
    // Filled for 814 alone, which stands for 10. That is itself only the beginning of longer
    // numbers such as 101.
    const char *target = "";
};

// One number of each kind; its name is its number.
constexpr planned_number plan[] = {
    {"100", tsl_local, local_automated_attendant, 7},
    {"101", tsl_local, local_station, 1},  // of no special kind
    {"102", tsl_local, local_station, 2},  // agent
    {"103", tsl_local, local_station, 3},  // supervisor
    {"104", tsl_local, local_station, 4},  // professional set
    {"105", tsl_local, local_station, 5},  // voice server, with a voice mail
    {"106", tsl_local, local_station, 6},  // SIP extension
    {"107", tsl_local, local_station, 7},  // external station
    {"108", tsl_local, local_station, 8},  // DECT handset behind IP
    {"109", tsl_local, local_station, 9},  // without record
    {"120", tsl_local, local_second_station, 20},
    {"130", tsl_local, local_attendant, 3},
    {"131", tsl_local, local_attendant, 4},  // without record
    {"140", tsl_local, local_hunt_group, 1},
    {"141", tsl_local, local_hunt_group, 2},           // with distribution
    {"142", tsl_local, local_hunt_group, 3},           // of voice-mail ports
    {"150", tsl_local, local_abbreviated_number, 10},  // 101
    {"151", tsl_local, local_abbreviated_number, 11},  // not used
    {"152", tsl_local, local_abbreviated_number, 12},  // 180
    {"160", tsl_local, local_abbreviated_area, 1},
    {"170", tsl_local, local_attendant_group, 6},
    {"180", tsl_local, local_pilot, 30},
    {"181", tsl_local, local_resource_group, 31},
    {"182", tsl_local, local_processing_group, 32},  // of agents
    {"183", tsl_local, local_processing_group, 33},  // of networked distribution
    {"184", tsl_local, local_processing_group, 34},  // without record
    {"185", tsl_local, local_conference_server, 9},
    {"186", tsl_local, local_statistics_pilot, 36},
    {"187", tsl_local, local_ccdn, 37},
    {"200", tsl_prefix, 0, 17},
    {"201", tsl_prefix, 3, 0},
    {"202", tsl_prefix, 0, 0},
    {"300", tsl_data, data_terminal, 1},
    {"301", tsl_data, data_application, 2},
    {"302", tsl_data, data_group, 3},
    {"303", tsl_data, data_abbreviated_number, 4},
    {"306", tsl_data, data_remote_maintenance},
    {"600", tsl_network, own_network, 8, remote_station},
    {"601", tsl_network, own_network, 8, remote_voice_mail},
    {"603", tsl_network, own_network, 8, remote_pilot},
    {"604", tsl_network, own_network, 8, remote_hunt_group, 44},
    {"605", tsl_network, own_network, 8, remote_hunt_group, 255},
    {"608", tsl_network, own_network, 8, remote_ccdn, 88},
    {"609", tsl_network, own_network, 8, remote_external_station, 9},
    {"610", tsl_network, 3, 8, remote_second_station},
    {"612", tsl_network, own_network, 8, remote_sip_extension},
    {"613", tsl_network, 3, 8, remote_pilot},
    {"70", tsl_network_prefix, own_network, 8},
    {"71", tsl_open_network_prefix, 3, 8},
    {"802", tsl_service, service_general_call},
    {"803", tsl_service, service_voice_mail},
    {"804", tsl_service, service_voice_mail_station, 50},
    {"805", tsl_service, 5, 5},
    {"807", tsl_service, service_logical_attendant, 3},
    {"808", tsl_service, service_logical_attendant_group, 8},
    {"812", tsl_service, service_entity, 1},
    {"813", tsl_service, service_entity, 2},  // without stations of its own
    {"814", tsl_service, service_equivalent, 0, 0, 0, "10"},
    {"820", tsl_service, service_entity_mail_box, 1},
    {"822", tsl_service, service_linked_template, 2},
    {"823", tsl_service, service_linked_voice_mail, 0},
    {"825", tsl_service, service_mail_access},
    {"826", tsl_service, service_mail_record},
    {"828", tsl_service, 28},
    {"902", tsl_route, 2, 12},
    {"905", tsl_route, 5, 15},
    {"909", tsl_route, 9, 1},
    {"95", tsl_called_filter, 0, 60},
};

class number_classes : public testing::Test {
  protected:
    // Called by the test framework once, before the first test of the suite. The limits come first
    // because enter_records sizes its tables by them.
    static void SetUpTestSuite() {
        currMaxUser = currMaxStation = 100;
        currMaxAbbrev = 50;
        currMaxTermData = currMaxNetwork = currMaxEntity = 20;
        currMaxNbCrist = 19;
        currMaxYrdServers = 30;
        site_reseau = own_network;
        site_noeud = own_node;
        // Static, so that it still exists while the tests use the translator built with it.
        static semaphore changes;
        // Deleting a null pointer does nothing, so it does not matter whether a translator was
        // there before.
        delete Tsl;
        Tsl = new c_Tsl_Translator(changes);
        for (const planned_number &planned : plan) enter(planned);
        enter_records();
    }

    // Enters a number in the common plan, with domain 4, which the tests of domains and of the
    // remote view expect back. ASSERT_EQ leaves only this function, so a number that cannot be
    // created is reported and the caller goes on with the next one.
    static void enter(const planned_number &planned) {
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = byte(planned.type);
        answer.subtype = static_cast<std::uint16_t>(planned.subtype);
        answer.info = static_cast<std::int16_t>(planned.info);
        answer.ext3 = byte(planned.ext3);
        // Complete numbers get 0 here, and the view of 604 by other nodes is expected to show that
        // 0 unchanged.
        answer.aux4 = planned.type == tsl_network_prefix        ? 5
                      : planned.type == tsl_open_network_prefix ? 255
                                                                : 0;
        answer.aux5 = static_cast<std::uint16_t>(planned.aux5);
        answer.target = planned.target;
        answer.domain = 4;
        ASSERT_EQ(tsl_created, Tsl->Create_Number(planned.number, answer).state) << planned.number;
    }

    // Makes the records behind the plan's indices. Station 9, console 4 and processing group 34
    // get none on purpose: they tell classes that look only at the translation from those that
    // need the record. So mcdu_ope is expected to hold 131, but mcdu_loc_station_ope is not.
    static void enter_records() {
        ptdopost.allocate(currMaxUser);
        // Station 60 has no number in the plan; it serves as the voice-mail port inside hunt group
        // 3.
        for (const int nulog : {1, 2, 3, 4, 5, 6, 7, 8, 60}) ptdopost[nulog] = newtel<poste_tel>();
        ptdopost[2]->zd.typ_acd = acd_agent;
        ptdopost[3]->zd.typ_acd = acd_supervisor;
        ptdopost[3]->zd.pt_acd = newtel<typ_spe_ag>();
        // Attaches supervisor 3 to processing group 32 and no other, so PG_superv is expected to
        // accept 182 for him but neither 183 nor 184.
        ptdopost[3]->zd.pt_acd->att_pg_bitmap[32] = true;
        ptdopost[4]->zd.typ_acd = acd_professional;
        ptdopost[5]->zd.typ_acd = acd_voice_server;
        // Stations 6, 7 and 8 differ from station 1 in this value alone. It is what puts 106 among
        // the SIP extensions, 107 among the external stations and 108 in GapzornStation.
        ptdopost[6]->zd.typterm_set = 159;
        ptdopost[7]->zd.typterm_set = 142;
        ptdopost[8]->zd.typterm_set = 138;
        // Station 5 is left out and keeps the value it was created with. It is the plan's station
        // with a voice mail, and the only station of this node that mcdu_voicemail is expected to
        // hold.
        for (const int nulog : {1, 2, 3, 4, 6, 7, 8}) ptdopost[nulog]->zd.tituvolr = 255;
        ptdopost[60]->typterm = voice_mail_port;
        tab_mevo[0].number = conv_char_en_mcdu("803");

        tabneph.allocate(0, 100);
        tabneph[77] = newtel<terminaison>();
        // The way from 130 to a station has three steps: its `info` 3 is the console, `neqt` 77
        // the terminal, and `nulog` the station. 0x10000 + 42 is 65578, which does not fit a
        // std::int16_t; mcdu_loc_station_ope is expected to give 42, the low 16 bits.
        tabneph[77]->nulog = 0x10000 + 42;
        tabopc[3] = newtel<att_console>();
        tabopc[3]->neqt = 77;

        p_tagpbx.allocate(0, 499);
        ptacc.allocate(0, 31);
        p_tagpbx[1].members[1].station = 1;
        // Having this reception is what makes group 2 one with distribution of its calls, so 141
        // belongs to mcdu_acd and not to mcdu_pbx. The option set in entry 4 puts it in cancel_fwd
        // too.
        p_tagpbx[2].idx_acc = 4;
        ptacc[4].rvpaff = true;
        p_tagpbx[3].members[1].station = 1;
        // The voice-mail port stands far behind an ordinary station, with unused places between
        // them. A search that ended at the first member or the first gap would miss it, and 142
        // would not count as voice mail.
        p_tagpbx[3].members[40].station = 60;

        tb_entite.allocate(0, currMaxEntity - 1);
        for (const int entity : {1, 2}) tb_entite[entity] = newtel<entity_record>();
        // Set for entity 1 only, and so 812 may be associated with a station while 813 may not.
        tb_entite[1]->Is_Crg = 1;

        for (const int group : {32, 33}) pt_tab_pg[group] = newtel<typ_pg>();
        // Tells group 33 from group 32: mcdu_pg_agent is expected to hold both, mcdu_pg_ccdn only
        // 183.
        pt_tab_pg[33]->kind = 7;
        pt_tab_ccdn[5] = newtel<typ_ccdn>();
        // Entry 5 carries the number of an ordinary station. mcdu_ccdnRoutage is therefore
        // expected to give 5 for 101, the entry found by its number, and not the station's index
        // 1.
        pt_tab_ccdn[5]->numan = conv_char_en_mcdu("101");

        tchifabr.allocate(0, currMaxAbbrev - 1);
        // Entry 11 stays empty, which makes 151 an abbreviated number that leads nowhere. Entry 37
        // is reached only through the area 160.
        const std::pair<int, const char *> entries[] = {{10, "101"}, {12, "180"}, {37, "130"}};
        for (const auto &[entry, number] : entries)
            tchifabr[entry].length = byte(compact(number, tchifabr[entry].numero));
        // The entries of area 1 begin at 30: 160 followed by 07 is entry 30 + 7 = 37, which holds
        // 130.
        tabtrnab[1] = {30, 9, 2};
        // The directory's entries begin at 10 and take in 11 but not 12, as the questions to
        // is_dir_nbab show with 151 and 152.
        tabtrnab[directory_area] = {10, 2, 3};

        faisceaux[0] = newtel<donfais>();
        faisceaux[2099] = newtel<donfais>();
        faisceaux[2099]->node = own_node;
    }
};

using test_of_number = std::function<bool(const char *number, std::int16_t *index)>;
// Adapts a test that gives no index. The index keeps the value the caller put there, so the number
// is listed without one.
test_of_number plain(bool (*test)(const char *)) {
    return [test](const char *number, std::int16_t *) { return test(number); };
}
// Adapts a test that gives a network and a node, and packs them into one index as network * 100 +
// node: 205 is this node, 308 is node 8 of network 3. The test must take the network first; both
// pointers have the same type, so the compiler would accept them swapped.
test_of_number place(bool (*test)(const char *, std::int16_t *network, std::int16_t *node)) {
    return [test](const char *number, std::int16_t *place) {
        std::int16_t network, node;
        // Network and node have no value until the test fills them, so they are read only after a
        // true answer.
        if (!test(number, &network, &node)) return false;
        *place = static_cast<std::int16_t>(network * 100 + node);
        return true;
    };
}

// One row of the table. `members` is compared as a whole string, so it must follow the order of
// the plan, and a number added to the plan has to be added to each row whose class holds it.
struct class_of_numbers {
    const char *name;
    test_of_number contains;
    const char *members;  // and the index given for each, unless it is -7 (none)
};

}  // namespace

// Asks each class about each number of the plan and joins the accepted ones as "number=index".
// Since the whole list is compared, a number wrongly accepted fails the test just as a missing one
// does.
TEST_F(number_classes, hold_the_numbers_of_their_kinds) {
    const class_of_numbers classes[] = {
        {"inex", plain(mcdu_inex), "300 301 302 303 306"},
        {"data_inex", plain(mcdu_data_inex),
         "100 101 102 103 104 105 106 107 108 109 120 130 131 140 141 142 150 151 152 160 170 180 181 182 "
         "183 184 185 186 187 200 201 202 70 71"},
        {"loc_station", mcdu_loc_station, "101=1 102=2 103=3 104=4 105=5 106=6 107=7 108=8 109=9 120=20"},
        {"loc_station_ope", mcdu_loc_station_ope,
         "101=1 102=2 103=3 104=4 105=5 106=6 107=7 108=8 109=9 120=20 130=42"},
        {"CH_local", mcdu_CH_local, "101=1 102=2 103=3 104=4 105=5 106=6 107=7 108=8 109=9"},
        {"auto_att", mcdu_auto_att, "100=7"},
        {"ope", mcdu_ope, "130=3 131=4"},
        {"network_loc_station",
         [](const char *n, std::int16_t *station) {
             std::int16_t network, node;
             // This function takes the node before the network, the reverse of what place()
             // expects, so it has a wrapper of its own. Only the station is listed: -1 for a
             // number of another node.
             return mcdu_network_loc_station(n, station, &node, &network);
         },
         "101=1 102=2 103=3 104=4 105=5 106=6 107=7 108=8 109=9 600=-1 601=-1 603=-1 604=-1 605=-1 608=-1 "
         "609=-1 610=-1 612=-1 613=-1 70=-1 71=-1"},
        {"ope_log", mcdu_ope_log, "807=3"},
        {"att_grp", mcdu_att_grp, "170=6"},
        {"att_grp_log", mcdu_att_grp_log, "808=8"},
        {"opegen", mcdu_opegen, "802=0"},
        {"rsvp", mcdu_rsvp, "804=50"},
        {"entity", mcdu_ent, "812=1 813=2"},
        {"entity_vmail_box", mcdu_entity_vmail_box, "820=1"},
        {"pbx", mcdu_pbx, "140=1 142=3"},
        {"acd", mcdu_acd, "141=2"},
        {"cancel_fwd", cancel_fwd, "141=2"},
        {"pbx_net", mcdu_pbx_net, "604=44 605=255"},
        {"one pbx_net", plain(Is_mcdu_pbx_net), "604"},
        {"night_overflow", mcdu_night_overflow,
         "101=1 108=8 600=-1 601=-1 603=-1 604=-1 605=-1 608=-1 610=-1 613=-1 70=-1 71=-1 804=50"},
        {"network_achemin", [](const char *n, std::int16_t *) { return mcdu_network_achemin(n, false); },
         "100 101 102 103 104 105 106 107 108 109 130 131 140 141 142 150 152 160 170 180 185 186 187 "
         "600 601 603 604 605 608 609 610 612 613 70 71 802 803 804 805 807 808 825 826 902 905"},
        {"network_achemin for entities",
         [](const char *n, std::int16_t *) {
             // Lists only what asking for entities adds to the usual answer.
             return mcdu_network_achemin(n, true) && !mcdu_network_achemin(n, false);
         },
         "812 813 828"},
        {"acd_overflow", plain(mcdu_acd_overflow),
         "100 101 106 107 108 130 131 140 141 142 150 152 160 170 600 601 603 604 605 608 609 610 612 "
         "613 70 71 802 803 804 805 807 808 812 813 825 826"},
        {"asso_station", plain(mcdu_asso_station),
         "101 102 103 104 105 106 107 108 109 140 141 142 180 185 186 187 600 601 603 604 605 608 609 "
         "610 612 613 70 71 803 804 812 825 826"},
        {"voice_mail", mcdu_voice_mail_local_or_network,
         "142=5 600=8 601=8 603=8 604=8 605=8 608=8 609=8 610=-1 612=8 613=-1 70=8 71=-1 803=5 804=5 825=5"},
        {"ezw_voice_mail", mcdu_ezw_voice_mail, "825=0"},
        {"EZW_Voice_Mail_Access", mcdu_EZW_Voice_Mail_Access_Pfx, "601=8 825=0"},
        {"EZW_Voice_Mail_Record", mcdu_EZW_Voice_Mail_Record_Pfx, "600=8 826=0"},
        {"DC_local", mcdu_DC_local, "300=1"},
        {"datappl", mcdu_datappl, "301=2"},
        {"data_grp", mcdu_data_grp, "302=3"},
        {"nbab", mcdu_nbab, "150=10 151=11 152=12 160=1 303=4"},
        {"intmenu", mcdu_intmenu, "300=1 301=2 302=3 303=4 306=0"},
        {"eDXO_achemin", plain(mcdu_eDXO_achemin), "306"},
        {"network", mcdu_network, "600=8 601=8 603=8 604=8 605=8 608=8 609=8 610=8 612=8 613=8"},
        {"net_station", place([](const char *n, std::int16_t *network, std::int16_t *node) {
             // Starts false, so a number is listed only when the call sets it to true. That is
             // expected for 600 in this node's own network as well as for 610 in network 3.
             bool of_network = false;
             return mcdu_net_station(n, &of_network, network, node) && of_network;
         }),
         "600=208 610=308 612=208"},
        {"ExternStation", place(mcdu_ExternStation), "107=205 609=209"},
        {"SIPExtension", place(mcdu_SIPExtension), "106=205 612=208"},
        {"GapzornStation", place(mcdu_GapzornStation), "108=205"},
        {"net_SIPExtension", place(mcdu_net_SIPExtension), "612=208"},
        {"net_ExternStation", place(mcdu_net_ExternStation), "609=209"},
        {"SIP_Dictionnary_Station", place(mcdu_SIP_Dictionnary_Station),
         "101=205 102=205 103=205 104=205 105=205 106=205 107=205 108=205 109=205 120=205 600=208 609=209 "
         "610=308 612=208"},
        {"net_SIP_Dictionnary_Station", place(mcdu_net_SIP_Dictionnary_Station),
         "600=208 609=209 610=308 612=208"},
        {"SIP_Dictionnary", plain(mcdu_SIP_Dictionnary),
         "101 102 103 104 105 106 107 108 109 120 600 601 609 610 612 825 826"},
        {"SIP_Station", plain(mcdu_SIP_Station), "106 107 609 612"},
        {"mtba_conf_server",
         [](const char *n, std::int16_t *server) {
             std::int16_t network, node;
             return mcdu_mtba_conf_server(n, server, &node, &network);
         },
         "185=9"},
        {"hunt group here or elsewhere",
         [](const char *n, std::int16_t *group) { return ok_mcdu_pbx(n, group); },
         "140=1 142=3 604=44 605=255"},
        {"garde_manu", plain(is_garde_manu), "200"},
        {"forward", plain(is_forward), "201"},
        {"zena_vm_svc", [](const char *n, std::int16_t *) { return is_zena_vm_svc(n); }, "823"},
        {"zena_template", is_zena_template, "822=2"},

        {"agent", mcdu_agent, "102=2"},
        {"supervisor", mcdu_supervisor, "103=3"},
        {"operator", mcdu_operator, "102=2 103=3"},
        {"proACD", mcdu_proACD, "104=4"},
        {"ivr", mcdu_ivr, "105=5"},
        {"private number of 2",
         [](const char *n, std::int16_t *station) { return mcdu_privateOpNumber(2, n, station); },
         "101=1 102=2 104=4 106=6 107=7 108=8"},
        {"pg", mcdu_pg, "182=32 183=33 184=34"},
        {"pg_agent", mcdu_pg_agent, "182=32 183=33"},
        {"pg_ccdn", mcdu_pg_ccdn, "183=33"},
        {"pg of supervisor", [](const char *n, std::int16_t *group) { return PG_superv(n, 3, group); },
         "182=32"},
        {"pg of no supervisor",
         [](const char *n, std::int16_t *) {
             std::int16_t group;
             // Neither station is a supervisor: 1 is an ordinary station with a record and 9 has
             // no record at all. No group may be found for either.
             return PG_superv(n, 1, &group) || PG_superv(n, 9, &group);
         },
         ""},
        {"rg", mcdu_rg, "181=31"},
        {"pilot", mcdu_pilot, "180=30"},
        {"pilotstat", mcdu_pilotstat, "186=36"},
        {"cledfil", mcdu_cledfil, "95=60"},
        {"voicemail", mcdu_voicemail, "105=5 600=-1 610=-1"},
        {"Pgforwarding", mcdu_Pgforwarding,
         "100=7 101=1 102=2 103=3 104=4 105=5 106=6 107=7 108=8 109=9 130=3 131=4 140=1 141=2 142=3 "
         "150=1 152=30 170=6 180=30 186=36 187=37 802=-1 803=-1 804=-1 805=5 807=3 808=8 812=1 813=2 "
         "825=-1 826=-1"},
        {"PgRerouting",
         [](const char *n, std::int16_t *index) {
             bool own;
             if (!mcdu_PgRerouting(n, index, &own)) return false;
             // Makes the flag visible in the index. 600 and 610 both lie on node 8, but 600 gives
             // 1008, being in this node's network, and 610 gives 8. The flag is read only after a
             // true answer.
             if (own) *index = static_cast<std::int16_t>(*index + 1000);
             return true;
         },
         "600=1008 601=1008 603=1008 604=1008 605=1008 608=1008 609=1008 610=8 612=1008 613=8 70=1008 71=8 "
         "902=12"},
        {"ARSPrefix", plain(mcdu_ARSPrefix), "909"},
        {"acdv2forwarding but for those of a processing group and route selection",
         [](const char *n, std::int16_t *index) {
             bool own;
             const bool other =
                 mcdu_Pgforwarding(n, index) || mcdu_PgRerouting(n, index, &own) || mcdu_ARSPrefix(n);
             // Lists the numbers on which the two answers differ. The empty list expected means
             // that mcdu_acdv2forwarding accepts exactly the numbers that one of the three other
             // classes accepts.
             return mcdu_acdv2forwarding(n, index) != other;
         },
         ""},
        {"ccdnForwarding beside these",
         [](const char *n, std::int16_t *index) {
             // The class under test is asked last, so that the index listed is the one it gives.
             return !mcdu_acdv2forwarding(n, index) && mcdu_ccdnForwarding(n, index);
         },
         "183=33"},
        {"RemotePilot", mcdu_RemotePilot, "603=8"},
        {"RealRemotePilot", mcdu_RealRemotePilot, "603=8"},
        {"cledfil_overflow", mcdu_cledfil_overflow,
         "101=1 102=2 103=3 104=4 105=5 106=6 107=7 108=8 109=9 130=3 131=4 140=1 141=2 142=3 150=1 "
         "152=30 170=6 180=30 186=36 300=-1 301=-1 302=-1 600=-1 603=-1 610=-1 613=-1 807=3 808=8 902=12"},
        {"ccdnRoutage", [](const char *n, std::int16_t *entry) { return mcdu_ccdnRoutage(n, entry); },
         "101=5 187=37 608=88"},
        {"network_operator", plain(mcdu_network_operator), "600 601 603 604 605 608 609 612 70"},
        {"LocalCCDn", [](const char *n, std::int16_t *entry) { return mcdu_LocalCCDn(n, entry); }, "187=37"},
        {"RemoteCCDn", [](const char *n, std::int16_t *entry) { return mcdu_RemoteCCDn(n, nullptr, entry); },
         "608=88"},
        {"CCDn", plain(mcdu_CCDn), "187 608"},
    };
    // An index that no row expects from a class. -1 would not do, because several classes give it
    // as an answer, for instance for numbers of another node.
    constexpr std::int16_t none = -7;
    for (const class_of_numbers &tested : classes) {
        std::string members;
        for (const planned_number &planned : plan) {
            // Set again for each number, so that an index left by the previous number is not taken
            // for an answer.
            std::int16_t index = none;
            if (!tested.contains(planned.number, &index)) continue;
            members += std::string(members.empty() ? "" : " ") + planned.number;
            if (index != none) members += "=" + std::to_string(index);
        }
        EXPECT_EQ(tested.members, members) << tested.name;
        std::int16_t index;
        // The name of a row matters here: 5551 is not in the plan, and only the two rows whose
        // names end in "inex" may accept it. Another row with such an ending would be expected to
        // accept it as well.
        const bool holds_unknown = std::string(tested.name).ends_with("inex");
        EXPECT_EQ(holds_unknown, tested.contains("5551", &index)) << tested.name;
    }
}

TEST_F(number_classes, follow_abbreviated_numbers_to_the_end) {
    // Gives the number at the end of the chain, marked when the translation was refused. A refused
    // number is expected to come back as it was asked, not as the last one reached.
    const auto resolved = [](const char *number) {
        std::string final;
        const c_Tsl_Tsl_Status status = DepackNumAbr(number, final);
        return final + (status.state == tsl_refused ? " refused" : "");
    };
    // Entry 40 leads to itself, 41 and 42 to each other, 43 to 160 07, which is entry 37.
    const std::tuple<int, const char *, const char *> entries[] = {
        {40, "1540", "1540"}, {41, "1541", "1542"}, {42, "1542", "1541"}, {43, "1543", "16007"}};
    for (const auto &[entry, number, stored] : entries) {
        // These numbers stay in the shared translator. Their entries must be below currMaxAbbrev,
        // 50, because tchifabr has places 0 to 49.
        enter({number, tsl_local, local_abbreviated_number, entry});
        tchifabr[entry].length = byte(compact(stored, tchifabr[entry].numero));
    }
    // 1543 takes two steps: entry 43 holds 16007, which is entry 37 and ends at 130. The refused
    // ones fail in different ways: 151 and 16006 lead to the empty entries 11 and 36, 1607 has one
    // digit too few behind the area, 1600a has something other than a digit, and 1540 and 1541 go
    // round in circles. 5551 is merely unknown, so it comes back unchanged and not refused.
    const std::pair<const char *, const char *> numbers[] = {{"101", "101"},
                                                             {"150", "101"},
                                                             {"151", "151 refused"},
                                                             {"16007", "130"},
                                                             {"1607", "1607 refused"},
                                                             {"16010", "16010 refused"},
                                                             {"1600a", "1600a refused"},
                                                             {"16006", "16006 refused"},
                                                             {"1540", "1540 refused"},
                                                             {"1541", "1541 refused"},
                                                             {"1543", "130"},
                                                             {"5551", "5551"}};
    for (const auto &[number, final] : numbers) EXPECT_EQ(final, resolved(number)) << number;
    EXPECT_TRUE(mcdu_equivalent("150", "101"));
    EXPECT_FALSE(mcdu_equivalent("150", "102"));

    std::int16_t entry;
    // An empty number counts as one of the directory, with -1 in place of an entry. The entry is
    // compared behind &&, so it is read only after the call has filled it.
    EXPECT_TRUE(is_dir_nbab("", &entry) && entry == -1);
    EXPECT_TRUE(is_dir_nbab("151", &entry) && entry == 11);
    EXPECT_FALSE(is_dir_nbab("152", &entry));
    std::string number;
    // The search goes the other way here, from an entry to the number that leads to it. No number
    // leads to entry 44.
    EXPECT_TRUE(exist_pfx_abvdir(43, number) && number == "1543");
    EXPECT_FALSE(exist_pfx_abvdir(44, number));

    enter({"1545678901", tsl_local, local_abbreviated_number, 45});
    // This search gives at most the first eight digits of the ten, whereas get_pfx_abv below gives
    // the number in full.
    EXPECT_TRUE(exist_pfx_abvdir(45, number) && number == "15456789");
    std::string second, third;
    // An entry of -1 asks for nothing and leaves its number empty without making the answer false.
    EXPECT_TRUE(get_pfx_abv(45, number, -1, second, 43, third));
    EXPECT_EQ("1545678901,,1543", number + "," + second + "," + third);
    // Entry 44 was asked for and has no number, so the whole answer is false although entry 45 has
    // one.
    EXPECT_FALSE(get_pfx_abv(45, number, 44, second, -1, third));
}

TEST_F(number_classes, tell_why_a_station_takes_no_calls_at_night) {
    // Both stations get the same terminal type, so the refusal of 106 comes from its `typterm_set`
    // and not from the type.
    ptdopost[1]->typterm = ptdopost[6]->typterm = digital_station;
    const std::pair<const char *, int> numbers[] = {{"101", 0},    {"102", 1193}, {"106", 1191}, {"109", 75},
                                                    {"612", 1191}, {"609", 1191}, {"5551", 75},  {"130", 75}};
    std::int16_t station;
    for (const auto &[number, refusal] : numbers)
        EXPECT_EQ(refusal, mcduNightOverflow(number, &station)) << number;
    // Only `zd` is kept for restoring at the end; the terminal type lies outside it and is set
    // back by hand.
    const zdpost_tel before = ptdopost[1]->zd;
    ptdopost[1]->typterm = s0_station;
    EXPECT_EQ(1191, mcduNightOverflow("101", &station));
    ptdopost[1]->typterm = digital_station;
    ptdopost[1]->zd.role = 4;
    EXPECT_EQ(1192, mcduNightOverflow("101", &station));
    // The role is still 4 from the step before, so this also settles the order of the reasons: a
    // multi-line station is refused as such, 1190, before its role is considered.
    ptdopost[1]->zd.postmultil = true;
    EXPECT_EQ(1190, mcduNightOverflow("101", &station));
    // Station 1 is shared by the tests, so its role and multi-line mark must not stay.
    ptdopost[1]->zd = before;
}

TEST_F(number_classes, know_what_is_not_assigned) {
    // 70 is known as a prefix, but 70123 has more digits behind it. 814 stands for 10, so 8141
    // leads to 101 only by way of an equivalent number and counts as unassigned. The empty number
    // does not.
    const std::pair<const char *, bool> numbers[] = {{"101", false}, {"1011", true},  {"10", true},
                                                     {"70", false},  {"70123", true}, {"71", false},
                                                     {"8141", true}, {"814", false},  {"", false}};
    for (const auto &[number, unassigned] : numbers) EXPECT_EQ(unassigned, mcdu_inex(number)) << number;

    // One variable serves all the rows: the 0 expected for 70123, right after the 4 of 70, shows
    // that the domain is written even when the number has none.
    std::int16_t domain;
    for (const auto &[number, expected] : std::initializer_list<std::pair<const char *, int>>{
             {"101", 4}, {"300", 4}, {"70", 4}, {"70123", 0}, {"5551", 0}}) {
        mcdu_trad_domain(number, &domain);
        EXPECT_EQ(expected, domain) << number;
    }
    // -1 and 2100 lie outside the groups, 1 has no record, and 0 has one in which no node was set.
    // Only 2099 has this node in its record.
    for (const auto &[group, local] : std::initializer_list<std::pair<int, bool>>{
             {-1, false}, {0, false}, {1, false}, {2099, true}, {2100, false}})
        EXPECT_EQ(local, local_trkgrp(group)) << group;
}

TEST_F(number_classes, are_seen_by_other_nodes_as_numbers_of_this_one) {
    const struct {
        const char *number;
        int type, subtype, info, ext3, aux4, aux5;
    } views[] = {{"101", 6, own_network, own_node, 0, 3, 0},
                 {"140", 6, own_network, own_node, remote_hunt_group, 3, 255},
                 {"180", 6, own_network, own_node, remote_pilot, 3, 0},
                 {"803", 6, own_network, own_node, remote_voice_mail, 3, 0},
                 {"150", 0, 5, 10, 0, 0, 0},
                 {"604", 6, own_network, 8, remote_hunt_group, 0, 44},
                 {"200", 1, 0, 17, 0, 0, 0}};
    for (const auto &expected : views) {
        c_Tsl_Tsl_Status seen = Tsl->Tsl_CH_Number(expected.number);
        // Source and destination are the same object, so the conversion has to work in place.
        CVT_Into_Remote(seen, &seen);
        EXPECT_EQ(expected.type, seen.type) << expected.number;
        EXPECT_EQ(expected.subtype, seen.subtype) << expected.number;
        EXPECT_EQ(expected.info, seen.info) << expected.number;
        EXPECT_EQ(expected.ext3, seen.ext3) << expected.number;
        EXPECT_EQ(expected.aux4, seen.aux4) << expected.number;
        EXPECT_EQ(expected.aux5, seen.aux5) << expected.number;
        EXPECT_EQ(4, seen.domain) << expected.number;
    }
}

// Needs neither the plan nor the records, since it builds each translation by hand. Among the
// numbers of this node, those without an index are expected to lose `ext2`. The domain is passed
// on in all these cases, and a VPN number alone keeps its type.
TEST(remote_view, passes_ext2_on_only_for_local_numbers_and_called_filters) {
    const int cases[][3] = {{tsl_local, local_station, 1},        {tsl_called_filter, 0, 1},
                            {tsl_local, local_without_index, 0},  {tsl_data, data_terminal, 0},
                            {tsl_service, service_voice_mail, 0}, {tsl_vpn, vpn_begins_here, 0}};
    for (const auto &[type, subtype, ext2] : cases) {
        c_Tsl_Tsl_Status here, seen;
        here.type = byte(type);
        here.subtype = static_cast<std::uint16_t>(subtype);
        here.ext2 = 1;
        here.domain = 4;
        CVT_Into_Remote(here, &seen);
        EXPECT_EQ(ext2, int{seen.ext2}) << type << ' ' << subtype;
        EXPECT_EQ(4, seen.domain) << type << ' ' << subtype;
        EXPECT_EQ(type == tsl_vpn ? tsl_vpn : tsl_network, seen.type) << type;
    }
}

// The four combined values must survive being split and joined again. A value out of range gives
// 0, which is also a valid result, so only the printed message tells the two apart; the messages
// are expected in the order of the calls.
TEST(combined_routing, is_taken_apart_and_put_together) {
    for (const int value : {0, 1, 2, 3})
        EXPECT_EQ(value, create_BDHba12884(get_lca_BDHba12884(value), get_erp_BDHba12884(value)));
    const std::string printed = printed_by([&] {
        EXPECT_EQ(0, create_BDHba12884(2, 0));
        EXPECT_EQ(0, create_BDHba12884(0, -1));
        EXPECT_EQ(0, get_erp_BDHba12884(4));
    });
    EXPECT_EQ(
        "Attribute mao_ccdnRoutage_LocalCallAuth: bad value !!Attribute mao_ccdnRoutage_ExtRoutPoint: bad "
        "value !!Attribute local_call_auth : bad value !!",
        printed);
}

TEST_F(number_classes, know_the_number_of_a_hunt_group_here_and_elsewhere) {
    TypeStationGrp asked;
    Fill_Default_GPBX(&asked);
    EXPECT_TRUE(is_ref_node(&asked));
    asked.index = 17;
    EXPECT_EQ(17, init_Tsl_Create_Prefix(&asked, "4000").info);

    asked.group.ref_subnetwork = 3;
    asked.group.ref_node = 255;
    // Node 255 still counts as this node, whatever the network says; only a real node such as 4
    // makes the group one of another node.
    EXPECT_TRUE(is_ref_node(&asked));
    asked.group.ref_node = 4;
    EXPECT_FALSE(is_ref_node(&asked));
    c_Tsl_Tsl_Status status = init_Tsl_Create_Prefix(&asked, "4000");
    // The three fours differ in meaning: `info` is the node, `aux4` the number of digits in 4000,
    // and `ext3` the kind, remote_hunt_group. `aux5` is the group's index 17.
    EXPECT_EQ(std::tuple(6, 3, 4, 4, 17, 4),
              std::tuple(status.type, status.subtype, status.info, status.aux4, status.aux5, status.ext3));

    // A deleted group leaves a number that still belongs to node 8 of network 2 but no longer
    // designates a group: `aux5` and `ext3` are 0.
    status = init_Tsl_Update_Prefix(&asked, group_deleted, "604");
    EXPECT_EQ(std::tuple(6, own_network, 8, 255, 0),
              std::tuple(status.type, status.subtype, status.info, status.aux5, status.ext3));
    // With action 9 the group 44 and its kind stay as the plan has them, which also shows that the
    // deletion above changed only the translation it returned.
    status = init_Tsl_Update_Prefix(&asked, 9, "604");
    EXPECT_EQ(std::tuple(44, 4), std::tuple(status.aux5, status.ext3));

    // A group that moves keeps the network that it has; one that is set on this node becomes local.
    asked.index = 3;
    // Differs from the network 3 in the request, so the expected subtype 1 can only come from the
    // group's record, while node 4 comes from the request.
    p_tagpbx[3].ref_subnetwork = 1;
    status = init_Tsl_Update_Prefix(&asked, group_moved, "604");
    EXPECT_EQ(std::tuple(6, 1, 4, 3, 3, 4),
              std::tuple(status.type, status.subtype, status.info, status.aux4, status.aux5, status.ext3));
    status = init_Tsl_Update_Prefix(&asked, group_set, "604");
    EXPECT_EQ(std::tuple(6, 4), std::tuple(status.type, status.info));
    // With this node as its place the group becomes a local one: type 0, local_hunt_group, index
    // 3, and the domain 2 of the request in place of the plan's 4.
    asked.group.ref_node = site_noeud;
    asked.has_domain = true;
    asked.domain = 2;
    status = init_Tsl_Update_Prefix(&asked, group_set, "604");
    EXPECT_EQ(std::tuple(0, 4, 3, 2), std::tuple(status.type, status.subtype, status.info, status.domain));

    asked.group.mcdudeb = conv_char_en_mcdu("130");
    asked.group.name_pbx = "Sales";
    // A copy, so that the request is applied to it and not to the record in the table. The name is
    // taken over, the number in `mcdudeb` is not, and the members stay.
    typgpbx group = p_tagpbx[3];
    mod_param_pbx(&group, &asked);
    EXPECT_EQ("Sales", group.name_pbx);
    EXPECT_TRUE(group.mcdudeb.empty());
    EXPECT_EQ(60, group.members[40].station);

    // A group moves here from the node that has it.
    p_tagpbx[3].ref_subnetwork = 3;
    p_tagpbx[3].ref_node = 4;
    // The group's record names node 4 of network 3, so only `there` is right as the place it comes
    // from. A move from a node to itself is refused, and so is group 500, as the table ends at
    // 499.
    constexpr node_reference here{own_network, own_node}, there{3, 4}, elsewhere{3, 5};
    EXPECT_TRUE(move_node_ref(here, 3, there));
    EXPECT_FALSE(move_node_ref(there, 3, there));
    EXPECT_FALSE(move_node_ref(here, 3, elsewhere));
    EXPECT_FALSE(move_node_ref(here, 500, there));
}
