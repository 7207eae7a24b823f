/*
 * Checks the registers, identities, service state, loader and memories of cordless handsets on a
 * small exchange built in memory. The fixture sets the limits and empties the shared tables before
 * each test; add then builds a station, and a test enters it with reported_by, which also returns
 * the incidents printed. Tests change the returned handset between the two steps, because
 * registration reads its fields at that moment. The last two tests need no exchange and check the
 * station register and the recording boards alone.
 */
#include <gtest/gtest.h>

#include "base/byte.h"
#include "base/crash_guard.h"
#include "base/remanent_memory.h"
#include "check/system_variables.h"
#include "hardware/dect/dect_system.h"
#include "schema/dect.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/cordless/cordless_loader.h"
#include "terminals/cordless/dect.h"
#include "terminals/cordless/handset_memory.h"
#include "terminals/cordless/redial.h"
#include "terminals/handset.h"
#include "terminals/keys/key_labels.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "terminals/service_state.h"
#include "terminals/services/recording.h"
#include "terminals/set_access.h"
#include "terminals/stations/remote_extension.h"
#include "terminals/stations/set_parts.h"

namespace {

// The type fills the high half of byte 0, and the digits are packed two to a byte at the end:
// identity(1, 3060) has 0x10 in byte 0, 0x30 in byte 6 and 0x60 in byte 7.
t_ipui identity(int type, int last_digits) {  // of four decimal digits
    t_ipui ipui;
    ipui.bytes[0] = byte(type << 4);
    ipui.bytes[6] = byte(last_digits / 1000 << 4 | last_digits / 100 % 10);
    ipui.bytes[7] = byte(last_digits / 10 % 10 << 4 | last_digits % 10);
    return ipui;
}

// An exchange that takes two handsets.
class handsets : public testing::Test {
  protected:
    // The limits come first because the tables below are allocated by them. Registers and counters
    // are global, so they are set again for each test.
    void SetUp() override {
        currMaxStation = 80;
        currMaxUser = 300;
        currMaxEqt = 500;
        currMaxNbCrist = 1;
        currMaxDECT = 2;
        ptdopost.allocate(currMaxUser);
        tabneph.allocate(0, max_nb_eqt());
        // Each register holds two stations, which lets a test reach a full list with a third.
        for (station_register *list : {&dect_handset, &dect_ext_visitor, &dect_expired_visitor})
            list->allocate(currMaxDECT);
        allocate_tab_trad_ipui(currMaxDECT);
        ini_tab_dect_handset();
        ini_dect_registrations();
        // Ten items and none present: the shell test sees the first number fall to 9.
        mnt_alr[ALR_SET] = {10, 0, 0};
        // With 0, a handset behind an IP base that has no identity is not in service. One test
        // changes this.
        dect_gen_param.ip_base_type = 0;
    }

    // On the equipment number of the same value.
    ralpost_cordless &add(int nulog, handset_category category, const t_ipui &ipui_n, typterm model = 115) {
        // Builds the station but enters it in no register: that is left to reported_by or the
        // loader. Both typterm and typterm_set become the model, and a test that needs them to
        // differ changes typterm afterwards.
        EXPECT_TRUE(ok_ini_zone_poste(nulog, model));
        poste_tel *station = ptdopost[nulog];
        station->neqt = nulog;
        station->zd.numan = conv_char_en_mcdu("3100");
        station->zd.typterm = station->zd.typterm_set = model;
        station->zd.pt_rall = newtel<ralpost>();
        EXPECT_TRUE(Init_pt_rall(station->zd.pt_rall, 115, model, {}, false, false));
        tabneph[nulog] = station;
        ralpost_cordless &handset = *station->zd.pt_rall->pt_ral_cordless;
        handset.handset_categ = category;
        handset.ipui_n = ipui_n;
        // A handset added without an identity of type N counts as not registered, until a test
        // says otherwise.
        handset.registered = !ipui_n.missing();
        return handset;
    }

    // Runs the start-up pass for one station. An empty answer means that no incident was reported;
    // the calls of Trace do not show up in it.
    std::string reported_by(int nulog) {
        return printed_by([&] { trait_handset_for_initrem(ptdopost[nulog]); });
    }
    bool in_service(int nulog) { return (ptdopost[nulog]->etat & horserv) == 0; }
};

// Goes through the table of identities from empty to full and back: repeats, conflicts, a refusal
// and the room that a removal makes.
TEST_F(handsets, an_identity_leads_to_its_set) {
    insert_ipui_neqt_in_mao(identity(0, 5), 20);
    insert_ipui_neqt_in_mao(identity(1, 5), 20);
    // The same identity for the same set is accepted again, while a missing one is refused.
    EXPECT_TRUE(insert_ipui_neqt_in_mao(identity(1, 5), 20));
    EXPECT_FALSE(insert_ipui_neqt_in_mao({}, 20));
    EXPECT_EQ(get_neqt_from_ipui_in_mao(identity(1, 5)), 20);
    EXPECT_EQ(get_neqt_from_ipui_in_mao(identity(1, 6)), -1);

    // Two sets with one identity: reported with its number, unless it is of type N.
    std::string printed = printed_by([&] { EXPECT_TRUE(insert_ipui_neqt_in_mao(identity(0, 5), 21)); });
    EXPECT_EQ(printed, "");
    printed = printed_by([&] { EXPECT_TRUE(insert_ipui_neqt_in_mao(identity(1, 5), 21)); });
    // The text of the incident is printed as character codes: 53 is the digit 5 and 32 a blank.
    EXPECT_EQ(printed, "ERROR 1389 : 53 32 53 0 0 0 0 0 0 0 0 0\n");

    // Sets 20 and 21 now hold two identities each, which is all that a table for two handsets
    // takes.
    EXPECT_FALSE(insert_ipui_neqt_in_mao(identity(1, 7), 22)) << "full";
    // Takes away both identities of set 20. The one it shared with 21 now leads to 21, and there
    // is room for set 22.
    remove_ipui_neqt_in_mao(20);
    EXPECT_EQ(get_neqt_from_ipui_in_mao(identity(1, 5)), 21);
    EXPECT_TRUE(insert_ipui_neqt_in_mao(identity(1, 7), 22));
}

// Replaces identities 499 times and checks the whole table after each change, so that a removal
// which cuts off another set's entry is found at once.
TEST_F(handsets, identities_that_come_and_go_are_not_mixed_up) {
    constexpr int sets = 20;
    allocate_tab_trad_ipui(sets);
    ini_tab_trad_ipui_in_mao();
    std::array<int, sets> held{};  // each set's last digits, of both types
    for (int digits = 1; digits < 500; ++digits) {
        // Scatters the changes unevenly: 5 gives 25 % 23 = 2, and 6 gives 36 % 23 = 13. Squares
        // leave only twelve different remainders by 23, so some sets never get an identity and
        // must stay unknown throughout.
        const int neqt = digits * digits % 23 % sets;
        remove_ipui_neqt_in_mao(neqt);
        // The old identity must be gone before the new one comes. In a set's first round this
        // looks for the digits 0, which nobody has.
        ASSERT_EQ(get_neqt_from_ipui_in_mao(identity(1, held[neqt])), -1);
        held[neqt] = digits;
        for (const int type : {0, 1}) ASSERT_TRUE(insert_ipui_neqt_in_mao(identity(type, digits), neqt));
        // Looks up all sets, not only the changed one. Those still at 0 must answer -1.
        for (int set = 0; set < sets; ++set)
            for (const int type : {0, 1})
                ASSERT_EQ(get_neqt_from_ipui_in_mao(identity(type, held[set])), held[set] == 0 ? -1 : set);
    }
}

// The zeros before the first digit are dropped, and an identity with no other digit than 0 gives
// no number. Type 0 is refused whatever its digits.
TEST_F(handsets, an_identity_of_type_o_is_a_number) {
    BTYRQ_abpqmcdu_TA1D number;
    EXPECT_TRUE(ipuio2na(identity(1, 3060), &number));
    EXPECT_EQ(conv_mcdu_en_char(number), "3060");
    EXPECT_FALSE(ipuio2na(identity(1, 0), &number));
    EXPECT_FALSE(ipuio2na(identity(0, 3060), &number));
    t_ipui too_long = identity(1, 3060);
    // A digit this far in front makes the number 100003060, nine digits long, and it is refused
    // rather than cut.
    too_long.bytes[3] = 1;
    EXPECT_FALSE(ipuio2na(too_long, &number));
}

// Takes the two places of dect_handset with a registered handset and a waiting visitor, then tries
// a third.
TEST_F(handsets, registration_decides_who_is_in_service) {
    add(10, permanent_handset, identity(0, 1));
    EXPECT_EQ(reported_by(10), "");
    EXPECT_TRUE(in_service(10));
    EXPECT_EQ(mnt_alr[ALR_SET].nb_present, 1);

    // An external visitor without identity is no error: he is out of service and waits in
    // dect_ext_visitor, from which get_dect_ext_visitor takes him.
    add(11, external_visitor, {});
    EXPECT_EQ(reported_by(11), "");
    EXPECT_FALSE(in_service(11));
    EXPECT_EQ(get_dect_ext_visitor(), 11);

    add(12, permanent_handset, identity(0, 2));
    // The incident gives the list, 0 for the handsets, then the equipment number, which add made
    // equal to the station's.
    EXPECT_EQ(reported_by(12), "ERROR 1354 : 0 12 -1\n") << "a third handset";
    EXPECT_FALSE(dect_handset.contains(12));
}

// The count may move only when the state changes. The second false in a row must leave it at 0,
// and trait_handset must accept a handset that is already in the list.
TEST_F(handsets, the_count_in_service_follows_a_registration) {
    EXPECT_TRUE(remove_dect_handset(10) && remove_dect_expired_visitor(10)) << "empty lists refuse nothing";
    ralpost_cordless &handset = add(10, permanent_handset, identity(0, 1));
    reported_by(10);
    for (const bool registered : {true, false, false, true}) {
        handset.registered = registered;
        EXPECT_TRUE(trait_handset(ptdopost[10]));
        EXPECT_EQ(mnt_alr[ALR_SET].nb_present, registered ? 1 : 0);
    }
    // Now that the list has a member, removing a stranger is refused.
    EXPECT_FALSE(remove_dect_handset(11));
    EXPECT_TRUE(remove_dect_handset(10));
    EXPECT_EQ(dect_handset.size(), 0);
}

// Uses one date long past and one far ahead, so that the result does not hang on the day of the
// test.
TEST_F(handsets, a_visitor_whose_registration_has_ended_is_blocked) {
    ralpost_cordless &visitor = add(10, internal_visitor, identity(0, 1));
    visitor.expiry_yy = 2001;
    visitor.expiry_mm = visitor.expiry_dd = 1;
    ralpost_cordless &guest = add(11, internal_visitor, identity(0, 2));
    guest.expiry_yy = 2999;
    guest.expiry_mm = guest.expiry_dd = 1;
    // Station 10 goes through twice on purpose: the register of expired visitors must still hold
    // it once.
    for (int nulog : {10, 10, 11}) EXPECT_EQ(reported_by(nulog), "");
    EXPECT_TRUE(ptdopost[10]->zd.posblo);
    EXPECT_FALSE(ptdopost[11]->zd.posblo);
    EXPECT_EQ(dect_expired_visitor.size(), 1);
    // A date of zeros only counts as expired.
    EXPECT_TRUE(date_expiree(0, 0, 0));
    // The year may be counted from 1900 or given by its last two digits: 126 and 26 both mean
    // 2026. The registration still holds on its last day.
    for (const std::int16_t year : {126, 26}) {
        const t_date today{0, 0, 0, 0, 15, 6, year};
        EXPECT_TRUE(date_expiree(14, 6, 2026, today)) << year;
        EXPECT_FALSE(date_expiree(15, 6, 2026, today)) << "its last day, " << year;
    }
}

// The same handset without identity is out of service or in service by ip_base_type alone. In
// neither case does it join the waiting visitors, though it is an external one.
TEST_F(handsets, ip_base_stations_register_their_handsets) {
    add(10, external_visitor, {}, 138);
    reported_by(10);
    EXPECT_FALSE(in_service(10));
    dect_gen_param.ip_base_type = 1;
    reported_by(10);
    EXPECT_TRUE(in_service(10));
    EXPECT_EQ(dect_ext_visitor.size(), 0);
    // Each pass counts the visitor again, hence 2 for one station.
    EXPECT_EQ(dect_nbr_ext_visitor, 2);
}

// A shell leaves the number of sets, 10 to 9, and is not counted as present although it is
// registered and in service.
TEST_F(handsets, a_shell_is_no_set) {
    add(10, permanent_handset, identity(0, 1)).shell = 1;
    reported_by(10);
    EXPECT_EQ(mnt_alr[ALR_SET].items, 9);
    EXPECT_EQ(mnt_alr[ALR_SET].nb_present, 0);
    EXPECT_TRUE(is_a_shell(10));
}

// Runs the real loader on a row of the test database and compares field by field. The handset is
// looked at through a reference, as the loader fills the record that add has made.
TEST_F(handsets, have_each_column_of_their_row) {
    const test_database database{"CORDLESS"};
    const ralpost_cordless &handset = add(10, permanent_handset, {});
    with_patterned_rows<cordless_table>(
        [](auto &row) {
            // The columns set by hand are those that must lead to the station, steer the loader or
            // be converted. With a shell other than 0, install_pli would be overwritten and no
            // longer match its column.
            row.poste_id = "10";
            row.handset_categ = row.shell = 0;
            row.ipui_n = "1 2 3 4 5";
            row.ipui = "16 7 8";
            row.dest_deb_pag = "61";
            row.visited_number = "62";
            row.uak = "01";
            row.ro_ks = "02";
            row.ro_ks_p = "03";
            row.ro_rs = "04";
        },
        [&handset](const auto &row) {
            inicordless();
            expect_copied(handset, row, [](const auto &of) {
                return values(of.registered, of.expiry_dd, of.expiry_mm, of.expiry_yy, of.deb_pag_failure,
                              of.ctm_autho, of.cicd, of.gap_with_display, of.display_used, of.security,
                              of.software_reference, of.software_release, of.terminal_reference,
                              of.partial_rel_status, of.campus_mode, of.orphan_mode, of.install_pli);
            });
        });
    // The last number of each identity is checked, which shows that the reading went through to
    // the end of the text.
    EXPECT_EQ(handset.ipui_n.bytes[4], 5);
    EXPECT_EQ(handset.ipui.bytes[2], 8);
    EXPECT_EQ(text_of(handset.dest_deb_pag) + text_of(handset.visited_number), "6162");
    EXPECT_TRUE(handset.uak[0] == 1 && handset.ro_ks[0] == 2 && handset.ro_ks_p[0] == 3 &&
                handset.ro_rs[0] == 4);
}

// Each row gives a terminal_reference and what DectAllocHandsetMem must make of it. For 7, key 11
// gets function 32 and key 18 gets 49, with soft key layout 2 and gains 5.
TEST_F(handsets, models_have_their_keys_and_lists) {
    const struct {
        int reference;
        const char *keys;  // functions from key 11 on
        int soft_keys;     // layout, 0 none
        int gains;
    } models[] = {
        {7, "32 33 132 6 24 20 22 49", 2, 5}, {8, "32 33 20 132 6 22 0 0", 15, 7},
        {14, "32 33 132 6 22 20 0 0", 0, 11}, {68, "32 33 24 0 0 0 0 0", 0, 9},
        {1, "32 33 0 0 0 0 0 0", 0, 1},       {0, "32 33 0 0 0 0 0 0", 0, 2},
    };
    for (const auto &model : models) {
        ralpost_cordless &handset = add(10, permanent_handset, {}, 138);
        ralpost &record = *ptdopost[10]->zd.pt_rall;
        // Only typterm changes: typterm_set stays 138.
        ptdopost[10]->zd.typterm = 115;
        record.typtou.allocate(1, 18);
        record.infotou.allocate(1, 18);
        handset.terminal_reference = byte(model.reference);
        EXPECT_TRUE(DectAllocHandsetMem(10));
        std::string keys;
        for (int key = 11; key <= 18; ++key)
            keys += (key == 11 ? "" : " ") + std::to_string(record.infotou[key].genrtou);
        EXPECT_EQ(keys, model.keys) << model.reference;
        // A handset without soft keys has no record for them at all, which counts as layout 0.
        EXPECT_EQ(record.pt_softkey == nullptr ? 0 : record.pt_softkey->sfk_kind, model.soft_keys);
        EXPECT_EQ(audio_dect_family(10), model.gains) << model.reference;
        EXPECT_EQ(handset.mem_9d24 != nullptr, is_9d24_reference(model.reference));

        // Freeing must clear the pointers as well, and empty the screen line.
        DectFreeHandsetMem(10);
        EXPECT_TRUE(!handset.drumol_pro_mem && !handset.vorp_mem && !handset.mem_9d24 && !record.pt_softkey);
        EXPECT_TRUE(record.pt_mem_ecran->lines[1].empty());
        // Empties the place, and the next round builds station 10 anew.
        ptdopost[10] = nullptr;
    }
    // An equipment number without a station, or below 0, is simply no GAP handset.
    EXPECT_FALSE(is_a_gap(currMaxEqt - 1));
    EXPECT_FALSE(is_a_gap(-1));
}

// Puts every question to every set and joins the names of those answered with yes. The whole text
// is compared, so a yes too many fails like one too few.
TEST_F(handsets, are_told_apart_by_type_reference_and_maker) {
    const struct {
        const char *name;
        bool (*asks)(int);
    } questions[] = {{"gap", is_a_gap},
                     {"normal", is_a_gap_normal},
                     {"enhanced", is_a_gap_enhanced},
                     {"tpui", can_I_use_tpui},
                     {"J371GB", is_a_J371GB},
                     {"J379P", is_a_J379P},
                     {"drumol", is_a_drumol_pro},
                     {"vorp", [](int neqt) { return is_a_vorp(neqt); }},
                     {"vx651", is_a_vx651_752},
                     {"9d24", [](int neqt) { return is_a_9d24(neqt); }},
                     {"fit_9d24", [](int neqt) { return is_a_9d24(neqt, true); }},
                     {"qgap", is_qgap_v2}};
    // The answers stand in the order of the questions, each followed by a blank. The set 115, 138
    // with reference 3 is a GAP handset that may use a tpui, but belongs to no family.
    const struct {
        typterm type, model;
        std::uint8_t reference, maker, release;
        const char *answers;
    } sets[] = {{115, 115, 1, 17, 0, "gap normal tpui J371GB "},
                {115, 115, 13, 53, 0, "gap normal tpui fit_9d24 "},
                {115, 138, 5, 34, 0, "gap enhanced tpui drumol qgap "},
                {115, 138, 8, 34, 0x7F, "gap enhanced tpui vorp qgap "},
                {115, 138, 9, 17, 0x80, "gap enhanced tpui vorp vx651 "},
                {115, 138, 10, 34, 0, "gap enhanced tpui J379P "},
                {115, 138, 14, 34, 0, "gap enhanced tpui 9d24 "},
                {115, 138, 3, 34, 0, "gap tpui "},
                {95, 112, 2, 0, 0, "tpui J371GB "},
                {95, 112, 3, 0, 0, ""}};
    for (const auto &set : sets) {
        ralpost_cordless &handset = add(10, permanent_handset, {}, set.model);
        // Must follow add, which has written the model into both type fields.
        ptdopost[10]->zd.typterm = set.type;
        handset.terminal_reference = set.reference;
        handset.manufacturer_code = set.maker;
        handset.software_release = set.release;
        std::string answers;
        for (const auto &[name, asks] : questions)
            if (asks(10)) answers += std::string(name) + " ";
        EXPECT_EQ(answers, set.answers) << int{set.model} << " " << int{set.reference};
    }

    // A link is elastic for a handset only if the handset names its number and the equipment there
    // has the right type: 31 fails on the first point, and type 23 on the second.
    terminaison link{};
    tabneph[30] = &link;
    link.typterm = 22;
    cordless_part(ptdopost[10])->elastic_link = 30;
    EXPECT_TRUE(is_an_elastic_link(30, 10));
    EXPECT_FALSE(is_an_elastic_link(31, 10));
    link.typterm = 23;
    EXPECT_FALSE(is_an_elastic_link(30, 10));
}

// Writes a name and a key label under the same index 2. The label comes second and must not
// replace the name.
TEST_F(handsets, keep_the_names_of_numbers_apart_from_those_of_keys) {
    for (const bool vorp : {true, false}) {
        const ralpost_cordless &handset = add(10, permanent_handset, {}, 138);
        // Reference 8 makes the handset a vorp, which keeps both texts in its own memory; with 1
        // the name goes to the station's repertory.
        ptdopost[10]->zd.pt_rall->pt_ral_cordless->terminal_reference = vorp ? 8 : 1;
        ptdopost[10]->zd.typterm = 115;
        remanent_table<repertory_entry> &repertory = ptdopost[10]->zd.repertory;
        repertory.allocate(1, 12);
        ASSERT_TRUE(DectAllocHandsetMem(10));
        set_rep_mnemo(10, 2, "Anne", false);
        EXPECT_TRUE(updateMemMnemo(ptdopost[10], 2, "Lab"));
        EXPECT_EQ(vorp ? handset.vorp_mem->repertory_names[2].c_str() : repertory[2].tab_mnemorep.c_str(),
                  std::string("Anne"));
        if (vorp) {
            EXPECT_EQ(handset.vorp_mem->key_labels[2], "Lab");
        }
        ptdopost[10] = nullptr;
    }
}

// The first argument of the redial functions chooses the list: true for the memory of the vorp,
// false for the station's own. Both are filled in turn, and neither may disturb the other.
TEST_F(handsets, a_vorp_keeps_fewer_and_shorter_redials_than_a_set) {
    // True when the access is stopped by the guard instead of coming back normally.
    const auto traps = [](auto access) {
        fault what;
        return !run_guarded(access, what);
    };
    add(10, permanent_handset, {}, 138).terminal_reference = 8;
    EXPECT_TRUE(traps([] { get_redial_nb_cells(true, 10); })) << "it has no memory yet";
    ASSERT_TRUE(DectAllocHandsetMem(10));
    // While the station has no list of its own, writing to it is passed over and reading gives 0.
    set_redial_nb_cells(false, 10, 3);
    EXPECT_EQ(get_redial_nb_cells(false, 10), 0) << "its family keeps no other list";
    // A reference to the pointer itself, so that the assignment below gives the station its list.
    ral_redial *&own = ptdopost[10]->zd.pt_rall->pt_ral_redial;
    own = newtel<ral_redial>();

    BTYRQ_numpack_TA1D number{}, read{};
    const int length = compact("0388", number);
    // Each list is written in its last cell, 6 or 8.
    for (const auto &[vorp, cells] : {std::pair{true, 6}, {false, 8}}) {
        set_redial_nb_cells(vorp, 10, cells);
        set_redial_number(vorp, 10, cells, number, std::string(70, 'n'));
        set_redial_number_length(vorp, 10, cells, length);
        string16 name;
        get_redial_number(vorp, 10, cells, read, name);
        EXPECT_EQ(NumpackToChar(read, get_redial_number_length(vorp, 10, cells)), "0388");
        // Both lists give back 35 characters of the 70, although the station's own keeps 63 of
        // them, as checked below.
        EXPECT_EQ(name.size(), 35);
    }
    // Still 6: the 8 of the second round went to the other list.
    EXPECT_EQ(get_redial_nb_cells(true, 10), 6);
    EXPECT_EQ(own->entries[8].name.size(), 63);
    // Cell 7 lies beyond the six of a vorp and must trap rather than write into what follows.
    EXPECT_TRUE(traps([] { set_redial_number_length(true, 10, 7, 1); }));
}

// With no room the insertion is reported with the station's number. With one place it succeeds,
// and removing a station that is not in it is then refused.
TEST_F(handsets, remote_extensions_have_their_own_register) {
    remote_sets_tab.allocate(0);
    add(10, permanent_handset, {});
    const std::string printed = printed_by([&] { EXPECT_FALSE(insert_remote_extension(10)); });
    EXPECT_EQ(printed, "ERROR 5900 : 10 -1 -1\n");
    EXPECT_TRUE(remove_remote_extension(10)) << "an empty one refuses nothing";
    remote_sets_tab.allocate(1);
    EXPECT_TRUE(insert_remote_extension(10));
    EXPECT_FALSE(remove_remote_extension(11));

    // The display needs both this flag and the type set below: the flag alone is not enough.
    ptdopost[10]->zd.Prio_Present = true;
    EXPECT_FALSE(is_a_remote_extension_with_display(10));
    ptdopost[10]->zd.typterm = 145;
    EXPECT_TRUE(is_a_remote_extension_with_display(10));
}

// Of the five insertions the second 3 adds nothing, so 7, 3, 9 and 5 fill the four places and 1 is
// refused. After the removals 7 and 9 keep their order.
TEST(station_registers, keep_the_order_in_which_stations_came) {
    currMaxUser = 50;
    station_register stations;
    stations.allocate(4);
    for (int nulog : {7, 3, 9, 3, 5}) EXPECT_TRUE(stations.insert(nulog));
    EXPECT_FALSE(stations.insert(1));
    EXPECT_TRUE(stations.remove(3));
    EXPECT_FALSE(stations.remove(3));
    EXPECT_TRUE(stations.remove(5));
    EXPECT_EQ(std::vector<int>(stations.begin(), stations.end()), (std::vector{7, 9}));
    // A number far above currMaxUser is answered with false, not with a trap.
    EXPECT_TRUE(stations.contains(9) && !stations.contains(5) && !stations.contains(1000));
}

// Positions run from 1 to 30 at most: 30 is taken, while 0 and 31 are refused. A position in use
// is refused to another number.
TEST(recording, a_position_records_one_number) {
    static recorded_boards boards;
    EXPECT_EQ(insertNiceRecordMcdu(boards, "3101", 1, 2, 30), recording_done);
    EXPECT_EQ(insertNiceRecordMcdu(boards, "3102", 1, 2, 30), recording_refused);
    EXPECT_EQ(insertNiceRecordMcdu(boards, "3102", 1, 2, 0), recording_refused);
    EXPECT_EQ(insertNiceRecordMcdu(boards, "3102", 1, 2, 31), recording_refused);
    // Couplers 3 to 21 are 19 boards. With the first one this makes 20, and the next new board is
    // one too many.
    for (int coupler = 3; coupler < 22; ++coupler)
        EXPECT_EQ(insertNiceRecordMcdu(boards, "3102", 1, coupler, 1), recording_done);
    EXPECT_EQ(insertNiceRecordMcdu(boards, "3102", 2, 2, 1), too_many_recorded_boards);
    // Only the number that is recorded there can be deleted. Its going empties the board, whose
    // place serves for a new one.
    EXPECT_EQ(deleteNiceRecordMcdu(boards, "3102", 1, 2, 30), recording_refused);
    EXPECT_EQ(deleteNiceRecordMcdu(boards, "3101", 1, 2, 30), recording_done);
    EXPECT_EQ(insertNiceRecordMcdu(boards, "3102", 2, 2, 1), recording_done) << "the board was given up";
}

}  // namespace
