/*
 * Checks the text buffers and the repertory of text messages through their public functions, on
 * tables that `ini_cs` makes anew for each test. `take_text` and `arrive` move buffers and entries
 * off the free chains by hand, so that a test starts from known chains. The tests then cut,
 * collect or erase, and compare counts, chain ends and printed reports. The numbers they expect
 * rest on both free chains starting in ascending order from 0.
 */
#include <gtest/gtest.h>

#include "check/option_names.h"
#include "features/messages/message_repertory.h"
#include "features/messages/text_buffers.h"
#include "features/test_stations.h"
#include "support/printed.h"

namespace {

struct Messages : testing::Test, feature_exchange {
    Messages() {
        // Set before `ini_cs`, which makes the repertories from the maxima.
        currMaxAvgNoAnswCall = 6;
        syst_opt_byte_26 = 10;
        ini_cs();
    }

    // Takes the first free buffers as one text.
    static std::int16_t take_text(int buffers) {
        // Walks a pointer along the links instead of the buffers, so that the last link can be cut
        // in place. With 2 buffers from a fresh pool it ends on the link of buffer 1; the free
        // chain then starts at 2 and the text is 0, 1. At least that many buffers must be free.
        const std::int16_t head = tete_suu_libre;
        std::int16_t *link = &tete_suu_libre;
        for (int i = 0; i < buffers; ++i) link = &pt_iuu_rnis[*link].next;
        tete_suu_libre = std::exchange(*link, end_of_chain);
        return head;
    }
    static int free_buffers() {
        return static_cast<int>(record_string_chain_and_status(tete_suu_libre).buffers.size());
    }

    // As call handling does: the latest message is the station's first.
    static void arrive(int nulog) {
        typ_rep_appel_nonrep &rep = *pt_rep_rnis;
        // Needs a free entry, as nothing here tests for -1.
        const std::int16_t entry = std::exchange(rep.first_free, rep.entries[rep.first_free].next);
        // The old head of the station is read here, before `set_deb_chaine` below replaces it; so
        // the new entry leads to the one that came before.
        rep.entries[entry] = {1, end_of_chain, static_cast<std::int16_t>(get_deb_chaine(&rep, nulog))};
        (rep.newest == end_of_chain ? rep.oldest : rep.entries[rep.newest].next) = entry;
        rep.newest = entry;
        set_deb_chaine(&rep, nulog, entry);
    }
    // The entry numbers from oldest to newest, then the newest: entries 0 and 1 give "01/1", no
    // entries "/-1". Numbers are not separated, so they must stay below 10.
    static std::string general_chain() {
        std::string entries;
        for (int at = pt_rep_rnis->oldest; at != end_of_chain; at = pt_rep_rnis->entries[at].next)
            entries += std::to_string(at);
        return entries + "/" + std::to_string(pt_rep_rnis->newest);
    }
};

TEST_F(Messages, ABrokenChainIsCutBehindItsSoundPart) {
    std::int16_t head = take_text(2);
    EXPECT_FALSE(deplombe_chainage(head));
    // The text is 0, 1. A link from 1 back to 0 is a loop, and 451 is one past the last buffer; in
    // both cases two buffers are sound.
    for (const auto &[link, status] : {std::pair(0, chain_has_loop), {451, chain_has_bad_link}}) {
        pt_iuu_rnis[1].next = static_cast<std::int16_t>(link);
        const string_chain chain = record_string_chain_and_status(head);
        EXPECT_EQ(std::tuple(chain.buffers.size(), chain.status, chain.end), std::tuple(2U, status, link));
        EXPECT_TRUE(deplombe_chainage(head));
        EXPECT_EQ(pt_iuu_rnis[1].next, end_of_chain);
    }
    // Now the chain reads 0, 1, 449, 450, of which the last two are already free, so only 2 are
    // freed.
    pt_iuu_rnis[1].next = 449;  // into the free chain
    EXPECT_EQ(lib_string_chain(head), 2);
    EXPECT_EQ(head, end_of_chain);
    EXPECT_EQ(free_buffers(), text_buffers);
}

TEST_F(Messages, CollectionLeavesOnlyWhatStationsStillNeed) {
    zdpost_tel &reading = station(1), &idle = station(2);
    reading.pt_rall->shows_text = true;
    reading.idx_dsp_str = take_text(2);
    idle.idx_diff_suu = take_text(3);
    idle.idx_excuse = take_text(1);
    room(3, {4});
    ptdopost[4]->zd.idx_excuse = take_text(2);
    zdpost_tel &on_bus = station(5, s0_station);
    on_bus.idx_dsp_str = take_text(4);
    on_bus.idx_diff_suu = take_text(1);
    // The head is dropped on purpose: these five buffers are on no chain at all.
    take_text(5);
    // Only the five lost ones count. The three of `idle` are freed as well, but by
    // `record_busy_string_chain`, before the count starts. Ten stay in use: 2 + 1 + 2 + 4 + 1.
    EXPECT_EQ(make_string_buffers_free(), 5);
    EXPECT_EQ(idle.idx_diff_suu, end_of_chain);
    EXPECT_EQ(free_buffers(), text_buffers - 10);
}

TEST_F(Messages, RightsToTextsDependOnTheSet) {
    // The digits are, in order, the rights to read, to have a text left, to send, and to look
    // through the repertory.
    const std::pair<typterm, const char *> rights[] = {
        {77, "1111"}, {90, "1000"}, {95, "1101"}, {74, "0001"}};
    int nulog = 0;
    for (const auto &[type, wanted] : rights) {
        zdpost_tel &zd = station(++nulog, digital_station, type);
        zd.mail_enabled = zd.mail_on_set = zd.pt_rall->gap_display = true;
        EXPECT_EQ(formatted("%d%d%d%d", acces_text_mail(nulog), acces_depot_suu(nulog), acces_emet_suu(nulog),
                            acces_repertoire(nulog)),
                  wanted);
    }
    for (const bool barred : {false, true}) {
        ptdopost[1]->zd.display_barred = ptdopost[4]->zd.display_barred = barred;
        EXPECT_EQ(is_set_num_with_display(1), !barred);
        EXPECT_TRUE(is_set_num_with_display(4)) << "a small display is never barred";
    }
    ptdopost[1]->zd.display_barred = false;
    for (const bool at_once : {false, true}) {
        systemOption[consultation_without_menu.instance] = 1;
        ptdopost[1]->zd.consults_at_once = ptdopost[4]->zd.consults_at_once = at_once;
        ptdopost[1]->zd.local_repertory = ptdopost[4]->zd.local_repertory = true;
        EXPECT_TRUE(acces_repertoire_local(1));
        EXPECT_EQ(acces_repertoire_local(4), !at_once) << "a small set that goes to its messages at once";
    }
    // Refuses the right by class; the second call leaves the class out of account.
    tacexp[0].exright.set(right_refuses_left_texts);
    EXPECT_FALSE(acces_depot_suu(1));
    EXPECT_TRUE(acces_depot_suu(1, true));
}

TEST_F(Messages, AnErasedMessageLeavesBothChainsAndTheTandem) {
    zdpost_tel &zd = station(1);
    zd.postmultil = true;
    zd.pt_rall->tandem = dialled(2002);
    station(2);
    station(3);
    // Entries 0, 2 and 3 go to station 1 and entry 1 to station 3. The chain of station 1 runs
    // from the latest: 3, 2, 0.
    for (const int nulog : {1, 3, 1, 1}) arrive(nulog);
    zd.display_state = 253;
    EXPECT_FALSE(efface_mess(1, 1)) << "of another station";
    // Entry 2 lies inside the station's chain, so the display state stays; entry 3 is its head,
    // and erasing it changes the state.
    EXPECT_TRUE(efface_mess(1, 2));
    EXPECT_EQ(zd.display_state, 253);
    EXPECT_TRUE(efface_mess(1, 3));
    EXPECT_EQ(zd.display_state, 255);
    EXPECT_EQ(general_chain(), "01/1");
    // Station 2 has received nothing itself; it counts entry 0 through the head it shares with
    // station 1.
    EXPECT_EQ(nbmess_post(2), 1);
    eff_tous_mess_post(1);
    eff_tous_mess_post(3);
    EXPECT_EQ(general_chain(), "/-1");
    EXPECT_EQ(nbmess_post(2), 0);
}

TEST_F(Messages, AFullRepertoryIsTrimmedOrRobbed) {
    room(1, {10});
    station(2);
    // Station 2 gets entries 0 to 2 and station 10 entries 3 to 5.
    for (const int nulog : {2, 2, 2, 10, 10, 10}) arrive(nulog);
    EXPECT_EQ(nbmess_post_room_c(pt_rep_rnis, 1), 3);
    EXPECT_EQ(printed_by([] { EXPECT_FALSE(efface_mess(10, 1)); }), "") << "of another station";
    set_deb_chaine(pt_rep_rnis, 10, 4);  // entry 5 is lost
    EXPECT_EQ(printed_by([] { EXPECT_TRUE(efface_mess(10, 5)); }), "ERROR 340 : 17 10 -1\n");
    // Each station keeps its latest entry, 2 and 4; entries 0, 1 and 3 go.
    EXPECT_EQ(change_cna_max_par_poste(pt_rep_rnis, 1), 3);
    EXPECT_EQ(general_chain(), "24/4");
}

TEST_F(Messages, ARepertoryWithoutEntriesIsNone) {
    typ_rep_appel_nonrep *made = nullptr;
    // Makes memory run out during the set-up, so `made` must stay null; the limit is lifted before
    // a station is made.
    newtel_grants = 1;
    EXPECT_EQ(printed_by([&] { init_rep_nonrep(&made, 5, 1); }),
              "ERROR 2657 : MEMORY ALLOCATION FAILURE No -01  info3=-1\n");
    newtel_grants = LONG_MAX;
    EXPECT_EQ(made, nullptr);
    station(2);
    EXPECT_EQ(change_cna_max_par_poste(made, 1), 0);
}

}  // namespace
