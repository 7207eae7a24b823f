/*
 * Exercises the wake-up functions on files written for the purpose and on an exchange that records
 * what is sent. Wakeup sets up two lists and three stations; WakeupFiles adds writing the first
 * list in the format of the files, so that initreveil can read it back; WakeupAbroad adds a
 * station in another time zone. The tests program and cancel, or damage chains directly, and then
 * compare chains, messages and printed incidents. The tables are global and the time zone belongs
 * to the process, so fixtures and local_clock set what a test needs before it acts.
 */
#include "features/hotel/wakeup.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <cmath>

#include "base/call_events.h"
#include "base/records.h"
#include "check/option_names.h"
#include "features/calendar/dates.h"
#include "features/calendar/time_zones.h"
#include "features/hotel/wakeup_lists.h"
#include "features/test_stations.h"
#include "iptel/domains/managed_time_zones.h"
#include "iptel/ip_domains.h"
#include "support/printed.h"
#include "support/temporary_root.h"
#include "terminals/handset.h"

namespace {

struct Wakeup : testing::Test, feature_exchange {
    temporary_root root;

    Wakeup() {
        // Two lists are in use, which makes list 3 the first that memreveil has to refuse.
        systemOption[wakeup_lists.instance] = 2;
        managed_timezone_tab = {};
        init_save_differed();
        // Both files exist but are empty, so that initreveil reports nothing and leaves the lists
        // with their defaults.
        create_file("REVLIST.dat", "");
        create_file("REVEIL.dat", "");
        initreveil();
        for (const int nulog : {1, 2, 3}) station(nulog);
    }

    // memreveil turns the minute into the system's through the pointer; here that changes only
    // this function's copy, so callers can go on using their own value.
    static void program(int nulog, int minute, int list = 1) {
        ASSERT_TRUE(memreveil(nulog, &minute, by_console, list, 0));
    }

    // Today's and tomorrow's wake-ups together, whatever the time is now.
    static std::vector<int> programmed(int number = 1) {
        std::vector<int> stations;
        const toutreveil_multi &list = *tab_ptrev_multi[number];
        // Tomorrow's chain comes first because it holds the earlier minutes of the day. At 7:30 a
        // wake-up for 7:00 is tomorrow's and one for 8:00 today's, and the result is still in the
        // order 7:00, 8:00.
        for (const int chain : {programmed_tomorrow, programmed_today})
            for (int at = list.heads[chain]; !isvide(at); at = list.next(at)) stations.push_back(at);
        return stations;
    }

    // The messages since the last call: code, kind and list.
    std::string messages() {
        // Code 35 asks for a list to be saved and 34 is a ticket, whose kind is a wakeup_ticket.
        // So "35/0/1 34/1/1 " is a save of list 1 and then the ticket of a wake-up entered in it.
        std::string sent;
        for (const call_server_request &request : exchange.sent("ipcSend")) {
            const fixed_record message = record_of(request);
            sent += formatted("%d/%d/%d ", message.get<std::int16_t>(14), message.get<std::int32_t>(20),
                              message.get<std::uint8_t>(24));
        }
        // Everything recorded is dropped, not only the messages, so that the next call sees just
        // what follows.
        exchange.requests.clear();
        return sent;
    }
};

TEST_F(Wakeup, TheSetsThatShowTheTimeRedrawTheirIdleScreen) {
    const event_list on_station_2 = {{102, event_display, redraw_idle_screen}};
    ptdopost[2]->zd.typterm_set = gap_set;
    ralpost_cordless &handset = *(ptdopost[2]->zd.pt_rall->pt_ral_cordless = newtel<ralpost_cordless>());
    handset.terminal_reference = 8;
    handset.manufacturer_code = own_maker;
    handset.vorp_mem = newtel<vorp_memory>();
    zdpost_tel &main = ptdopost[1]->zd;
    main.postmultil = main.pt_rall->tandem_pr = true;
    main.pt_rall->tandem = dialled(2002);
    // Throws away the events that the preparation may have caused, so that the comparisons below
    // see only those of refresh_idle_screen.
    events();
    for (const int nulog : {1, 2}) {  // the tandem's main set shows none itself
        refresh_idle_screen(nulog);
        EXPECT_EQ(events(), on_station_2) << nulog;
    }
    // With cicd set, a request for the main set no longer reaches station 2 through the tandem,
    // while one for station 2 itself still does.
    handset.cicd = 1;
    refresh_idle_screen(1);
    EXPECT_EQ(events(), event_list{});
    refresh_idle_screen(2);
    EXPECT_EQ(events(), on_station_2);
    handset.cicd = 0;
    // Without the tandem, station 1 has no partner to pass the request to and causes no event,
    // although cicd is 0 again.
    main.pt_rall->tandem_pr = false;
    refresh_idle_screen(1);
    EXPECT_EQ(events(), event_list{});

    ptdopost[3]->zd.typterm = 78;
    refresh_idle_screen(3);
    EXPECT_EQ(events(), (event_list{{103, event_display, redraw_idle_screen}}));
    // The same set that was redrawn a moment ago gets no event once this CPU is the standby.
    role_cpu = role_standby;
    refresh_idle_screen(3);
    EXPECT_EQ(events(), event_list{});
}

TEST_F(Wakeup, AnEmptyFileOfListsMustStillOpen) {
    const auto spoil = [](const char *name) {  // a socket is empty, and not even root opens it
        std::remove(name);
        ASSERT_EQ(mknod(name, S_IFSOCK | 0600, 0), 0);
    };
    // The files are spoiled one after the other: REVEIL.dat is passed over by its size of 0 and
    // never opened, so the first reading is silent. Then REVLIST.dat is tried and fails with error
    // 6, ENXIO, at the open.
    spoil("REVEIL.dat");
    EXPECT_EQ(printed_by(initreveil), "");
    spoil("REVLIST.dat");
    EXPECT_EQ(printed_by(initreveil), "ERROR 251 : FILE No 404  errno=6 open\n");
}

TEST_F(Wakeup, ProgrammingKeepsTheOrderOfTimeAndOfArrival) {
    program(1, 480);
    // The ticket is the last request, since the save is sent before it. Its text is spread over
    // two fields of 83 characters, and the minute stands at 204.
    const fixed_record ticket = record_of(exchange.requests.back());
    EXPECT_EQ(ticket.text(26, 83) + ticket.text(112, 83), "2001       CONSOLE");
    EXPECT_EQ(ticket.get<std::int16_t>(204), 480);
    EXPECT_EQ(messages(), "35/0/1 34/1/1 ");
    program(2, 420);
    program(3, 420);
    // Stations 2 and 3 share 7:00 and stay in the order in which they came; station 1 was
    // programmed first but is due at 8:00.
    EXPECT_EQ(programmed(), (std::vector{2, 3, 1}));

    messages();
    // Station 2 already has a wake-up in this list, so the ticket is of kind 2, changed, and the
    // element moves from before station 3 to behind it.
    program(2, 500);
    EXPECT_EQ(messages(), "35/0/1 34/2/1 ");
    // All lists are asked for, but only list 1 holds a wake-up of this station: one save and one
    // ticket follow.
    memanurev(1, by_console, all_wakeup_lists);
    EXPECT_EQ(messages(), "35/0/1 34/3/1 ");
    EXPECT_EQ(programmed(), (std::vector{3, 2}));

    int minute = 0;
    EXPECT_FALSE(memreveil(1, &minute, by_console, 3, 0));
    EXPECT_EQ(messages(), "");
}

TEST_F(Wakeup, AStationIsKnownByItsNumberWithTheTagToo) {
    toutreveil_multi &list = *tab_ptrev_multi[1];
    program(tagged_station(2), 480);
    EXPECT_EQ(programmed(), std::vector{2});
    EXPECT_EQ(list.elements[2].owner, 2);
    EXPECT_EQ(list.heur(tagged_station(2)), 480);
    // The station has this minute in list 1 already. List 2 stays empty only if the tagged number
    // is recognised as the same station there.
    program(tagged_station(2), 480, 2);
    EXPECT_TRUE(programmed(2).empty());
    memanurev(tagged_station(2), by_console, all_wakeup_lists);
    EXPECT_TRUE(programmed().empty());
    EXPECT_EQ(list.queletat(2), wakeup_idle);
    int minute = 480;
    // The tag is added twice here, which gives a number that is no station's, and memreveil has to
    // refuse it.
    EXPECT_FALSE(memreveil(tagged_station(2) + tagged_station(0), &minute, by_console, 1, 0)) << "a trunk";

    // Adds, finds and removes with the tagged number directly on the list, where the chain itself
    // must hold plain 3 for the comparisons to succeed.
    list.ajouter(tagged_station(3), 60, ringing_today, wakeup_ringing);
    EXPECT_EQ(list.pred(tagged_station(3), ringing_today), toutreveil_multi::is_first);
    list.enlever(tagged_station(3), ringing_today);
    EXPECT_TRUE(isvide(list.heads[ringing_today]));
}

TEST_F(Wakeup, AStationHasOneWakeupForAMinute) {
    program(1, 420, 1);
    program(1, 480, 2);
    // List 1 has 420 already and is used instead of list 2, whose wake-up at 480 is cancelled, so
    // that list 2 ends empty.
    program(1, 420, 2);
    EXPECT_EQ(programmed(1), std::vector{1});
    EXPECT_TRUE(programmed(2).empty());
    // One minute apart across midnight is not the same minute: 1439 and 0 stay in their two lists.
    program(1, 1439, 1);
    program(1, 0, 2);
    EXPECT_EQ(programmed(1), std::vector{1});
    EXPECT_EQ(programmed(2), std::vector{1});
}

// The local time is a minute of the day now.
struct local_clock {
    // The text is copied before setenv replaces it, because the pointer from getenv need not stay
    // valid after that.
    const std::string zone = std::getenv("TZ") != nullptr ? std::getenv("TZ") : "";

    explicit local_clock(int minute) {
        // In TZ a positive offset lies west of UTC and is subtracted from it. At 10:00 UTC, for
        // 7:02, this gives (600 + 1440 - 422) % 1440 = 178 minutes, so "NOW2:58", and 10:00 less
        // 2:58 is 7:02. Adding 1440 keeps the difference from becoming negative.
        const int west = static_cast<int>((std::time(nullptr) / 60 + 1440 - minute) % 1440);
        setenv("TZ", formatted("NOW%d:%02d", west / 60, west % 60).c_str(), 1);
        tzset();
    }
    // A zone that was unset or empty is removed again. tzset is needed after either change for the
    // C library to take it over.
    ~local_clock() {
        zone.empty() ? unsetenv("TZ") : setenv("TZ", zone.c_str(), 1);
        tzset();
    }
};

TEST_F(Wakeup, OneThatWaitsForItsTurnIsProgrammedAnew) {
    const local_clock two_past_seven(7 * 60 + 2);
    // The lists are made again because their date was set before the clock was moved, and the day
    // may have changed with it.
    initreveil();
    toutreveil_multi &list = *tab_ptrev_multi[1];
    // The call of 7:00 is two minutes late but still on today's chain as programmed. Asking for
    // 7:00 again means the next day: the element in list 1 moves to tomorrow's chain, and list 2
    // is not used.
    list.ajouter(1, 7 * 60, programmed_today, wakeup_programmed);
    program(1, 7 * 60, 2);
    EXPECT_EQ(list.heads[programmed_tomorrow], 1);
    EXPECT_TRUE(programmed(2).empty());
}

TEST_F(Wakeup, JustAfterMidnightAListMayBeThatOfYesterday) {
    const local_clock five_past_midnight(5);
    const std::time_t now = std::time(nullptr);
    toutreveil_multi &list = *tab_ptrev_multi[1];
    // List 1 still counts from yesterday, so its chain for tomorrow holds the wake-ups of the day
    // that began five minutes ago.
    list.date = static_cast<std::int16_t>(wakeup_date(now - seconds_of_a_day));
    program(1, 420);
    program(1, 420, 2);
    EXPECT_TRUE(programmed(2).empty()) << "yesterday's tomorrow is today";
    // The next 0:00 is nearly a day away, two days after the date of this list, and has no chain
    // there. It is put at 23:59, the last minute that tomorrow's chain can hold, behind the 420 of
    // station 1.
    program(2, 0);
    EXPECT_EQ(list.heads[programmed_tomorrow], 1);
    EXPECT_EQ(list.next(1), 2);
    EXPECT_EQ(list.heur(2), 1439);
    // Once the list has the date of today, the same 420 belongs on today's chain.
    list.date = static_cast<std::int16_t>(wakeup_date(now));
    program(1, 420);
    EXPECT_EQ(list.heads[programmed_today], 1);
}

TEST_F(Wakeup, AChainThatComesBackIsEmptied) {
    toutreveil_multi &list = *tab_ptrev_multi[1];
    list.ajouter(1, 60, programmed_today, wakeup_programmed);
    // Element 1 leads to itself, so the walk to minute 90 never finds an end. The step limit
    // reports it once, empties the chain and leaves station 2 alone on it.
    list.elements[1].next = 1;
    EXPECT_EQ(printed_by([&] { list.ajouter(2, 90, programmed_today, 6); }), "ERROR 278 : 0 0 0\n");
    EXPECT_EQ(programmed(), std::vector{2});
    memanurev_multi(2, 1);
    EXPECT_TRUE(programmed().empty()) << "state 6 is taken from every chain";

    // Element 1 still leads to itself, so making it a head gives a second ring. This time it is
    // the search for station 3 in enlever that runs into the limit.
    list.heads[ringing_today] = 1;
    EXPECT_EQ(printed_by([&] { list.enlever(3, ringing_today); }), "ERROR 278 : 0 0 0\n");
    EXPECT_TRUE(isvide(list.heads[ringing_today]));
}

TEST_F(Wakeup, DeferredSavesBecomeOneAndAFailureIsReported) {
    // The calls nest two deep, so the first reset sends nothing. The second turns the requests for
    // lists 1 and 2 into a single one for list 0.
    set_save_differed();
    set_save_differed();
    savereveil(1);
    savereveil(2);
    reset_save_differed();
    EXPECT_EQ(messages(), "");
    reset_save_differed();
    EXPECT_EQ(messages(), "35/0/0 ");
    exchange.status["ipcSend"] = -3;
    EXPECT_EQ(printed_by([] { prtransac(1, 2, 3.5F); }), "ERROR 266 : 4 6 0\n");
}

// initreveil prints this once, however many values and chains it had to put right; -1 stands in
// the place of the system's error.
constexpr const char *corrected = "ERROR 251 : FILE No 280  errno=-1 read\n";

// The first list, as it is written and read again.
struct WakeupFiles : Wakeup {
    // Looked up at each call, since initreveil puts new lists into the table: a reference kept
    // across a reading would still show the old one.
    toutreveil_multi &list() const { return *tab_ptrev_multi[1]; }

    static std::time_t yesterday_at(int hour) {
        const std::time_t now = std::time(nullptr);
        std::tm time = *std::localtime(&now);
        // On the first of a month this gives day 0, which mktime turns into the last day of the
        // month before. With tm_isdst at -1 it also finds out itself whether summer time applies.
        --time.tm_mday;
        time.tm_hour = hour;
        time.tm_min = time.tm_sec = 0;
        time.tm_isdst = -1;
        return std::mktime(&time);
    }
    const std::time_t noon = yesterday_at(12);

    // The list gets the day of the time at which its files claim to be written, so that wake-ups
    // after noon are today's for it and earlier ones tomorrow's.
    WakeupFiles() { list().date = static_cast<std::int16_t>(wakeup_date(noon)); }

    void write() const { write(noon); }
    void write(std::time_t time) const {
        fixed_record header(32);
        header.put<std::int32_t>(0, 1);
        header.put<std::int16_t>(4, list().date);
        for (int chain = chain_of_state_5; chain <= ringing_tomorrow; ++chain)
            header.put<std::int32_t>(4 + 4 * chain, list().heads[chain]);
        std::string elements;
        // Stations 0 to 19 are enough for these tests. Only the link and the word of state and
        // minute are put in; those are what repair_chains goes by.
        for (int nulog = 0; nulog < 20; ++nulog) {
            const wakeup_element &from = list().elements[nulog];
            fixed_record element(24);
            element.put<std::int32_t>(0, {nulog, 1, from.next});
            element.put<std::int16_t>(12, from.etats);
            elements += element.bytes();
        }
        replace_file("REVLIST.dat", header.bytes());
        replace_file("REVEIL.dat", elements);
        // initreveil takes the time of writing from the change time of REVEIL.dat, so it has to be
        // set after the file is replaced.
        const timespec times[] = {{time, 0}, {time, 0}};
        ASSERT_EQ(utimensat(AT_FDCWD, "REVEIL.dat", times, 0), 0);
    }

    std::string chains() const {
        std::string all;
        for (int chain = chain_of_state_5; chain <= ringing_tomorrow; ++chain) {
            all += "| ";
            // The limit on the length ends the loop on a chain that comes back on itself. Sound
            // chains here stay far below it.
            for (int at = list().heads[chain]; !isvide(at) && all.size() < 99; at = list().next(at))
                all += std::to_string(at) + ' ';
        }
        return all;
    }
};

TEST_F(WakeupFiles, DamagedChainsAreMadeAgain) {
    const auto add = [&](int chain, int state, std::initializer_list<std::pair<int, int>> stations) {
        for (const auto &[nulog, hour] : stations) list().ajouter(nulog, hour * 60, chain, state);
    };
    // Each entry spoils the sound chains in one way. Where tomorrow's chain leads into today's,
    // for example, 5 stays, today's chain is emptied as well, and the stations left out are put in
    // again by their minutes.
    const std::pair<const char *, void (*)(toutreveil_multi &)> damages[] = {
        {"a link to itself", [](toutreveil_multi &list) { list.elements[9].next = 9; }},
        {"a link back", [](toutreveil_multi &list) { list.elements[2].next = 3; }},
        {"a link out of range", [](toutreveil_multi &list) { list.elements[3].next = 5000; }},
        {"a link that leaves some out", [](toutreveil_multi &list) { list.elements[3].next = 2; }},
        {"a link to an idle element", [](toutreveil_multi &list) { list.elements[3].next = 15; }},
        {"a link to today's chain", [](toutreveil_multi &list) { list.elements[5].next = 9; }},
        {"a link to tomorrow's", [](toutreveil_multi &list) { list.elements[3].next = 4; }},
        {"an end too early", [](toutreveil_multi &list) { list.elements[5].next = no_wakeup; }},
        {"no head", [](toutreveil_multi &list) { list.heads[programmed_today] = no_wakeup; }},
        {"the head of another chain", [](toutreveil_multi &list) { list.heads[programmed_today] = 5; }},
        {"an old head", [](toutreveil_multi &list) { list.heads[programmed_tomorrow] = 15; }},
        {"a late one among the early",
         [](toutreveil_multi &list) {
             // Today's chain becomes 3, 7, 9, 1, 2, with 18:00 before 14:00. It is cut behind 7,
             // and 1, 2 and 9 are then sorted in again between 3 and 7.
             list.elements[3].next = 7;
             list.elements[7].next = 9;
             list.elements[2].next = no_wakeup;
         }},
        {"a head in the middle", [](toutreveil_multi &list) { list.heads[programmed_today] = 2; }},
        {"a head in the middle of another chain",
         [](toutreveil_multi &list) { list.heads[programmed_today] = 6; }},
        {"no heads", [](toutreveil_multi &list) { std::ranges::fill(list.heads, no_wakeup); }},
    };
    for (const auto &[name, damage] : damages) {
        std::ranges::fill(list().elements, wakeup_element());
        std::ranges::fill(list().heads, no_wakeup);
        // The numbers are out of step with the times, so that elements put back in the order of
        // their numbers would show as a wrong chain. The files are written at noon, which makes
        // 13:00 to 18:00 today's and 6:00 to 8:00 tomorrow's.
        add(programmed_today, wakeup_programmed, {{3, 13}, {9, 14}, {1, 15}, {2, 16}, {7, 18}});
        add(programmed_tomorrow, wakeup_programmed, {{5, 6}, {6, 7}, {4, 8}});
        add(ringing_today, wakeup_ringing, {{8, 12}});
        add(chain_of_state_5, 5, {{10, 10}, {11, 11}});
        add(chain_of_states_2_to_4, 2, {{12, 11}});
        list().elements[15].next = 9;  // which an idle element keeps from its last chain, as its time
        list().elements[15].etats = packetat(14 * 60, wakeup_idle);
        write();
        // First the undamaged files are read: nothing may be printed and no chain may change. Only
        // then is the damage done to the list just read.
        const std::string sound = chains();
        EXPECT_EQ(printed_by(initreveil), "");
        EXPECT_EQ(chains(), sound);
        damage(list());
        write();
        EXPECT_EQ(printed_by(initreveil), corrected) << name;
        EXPECT_EQ(chains(), sound) << name;
        // What was repaired must itself pass as sound when it is written and read once more.
        write();
        EXPECT_EQ(printed_by(initreveil), "") << name;
    }
}

TEST_F(WakeupFiles, WhatIsStillToComeWhenTheyAreWrittenIsForTheirDay) {
    const local_clock five_past_seven(7 * 60 + 5);
    // Written at 6:58 and read at 7:05, so a wake-up for 7:00 was still to come in the file
    // although it is past now.
    const std::time_t now = std::time(nullptr), written = now - 7 * 60;
    const auto read = [&] {
        write(written);
        const std::string printed = printed_by(initreveil);
        return printed + chains();
    };
    const auto put_on_tomorrow = [&] {
        list().heads[programmed_tomorrow] = std::exchange(list().heads[programmed_today], no_wakeup);
    };
    const std::string today = "| | | 1 2 | | | ", tomorrow = "| | | | | 1 2 | ";
    list().date = static_cast<std::int16_t>(wakeup_date(written));
    for (const int nulog : {1, 2})
        list().ajouter(nulog, 7 * 60 + 30 * (nulog - 1), programmed_today, wakeup_programmed);
    // Station 1, due at 7:00, is left out of the chain. The first minute to come at 6:58 is 419,
    // and 420 is not below it, so it returns to today's chain.
    list().heads[programmed_today] = 2;
    EXPECT_EQ(read(), corrected + today);
    // On tomorrow's chain 420 would have been more than a day ahead at 6:58, which no guest can
    // ask for while the clocks are steady.
    put_on_tomorrow();
    EXPECT_EQ(read(), corrected + today);

    // But a guest may have a day of 25 hours, and a list that of the day before.
    state_light away{};
    away.change_count = 1;
    away.types[0].offset = 3600;
    // The change lies within the day after writing, so two more hours are allowed: 419 + 120 = 539
    // is above both 420 and 450, and the chain for tomorrow stays as it is.
    away.changes[0] = {now + 3 * 3600, 1};
    managed_timezone_tab[1] = &away;
    put_on_tomorrow();
    EXPECT_EQ(read(), tomorrow);
    managed_timezone_tab[1] = nullptr;
    // A list of the day before has nothing to come today, so its chain for tomorrow may hold every
    // minute.
    list().date = static_cast<std::int16_t>(wakeup_date(written - seconds_of_a_day));
    EXPECT_EQ(read(), tomorrow);
}

TEST_F(WakeupFiles, AWakeupWithoutChainGoesToTheDayOnWhichItIsDue) {
    const int yesterday = list().date, today = wakeup_date_of_today(), long_ago = 0;
    const std::time_t now = std::time(nullptr);
    const int minute_now = local_date(now).hour * 60 + local_date(now).minute;
    // At noon the first minute to come is 721: 13:00 is today's, and 12:00 itself already
    // tomorrow's. A list with today's date read from yesterday's file takes all for today, and one
    // with an old date takes all for tomorrow.
    const struct {
        int date;
        std::time_t written;
        int minute;
        wakeup_chain chain;
    } cases[] = {
        {yesterday, noon, 13 * 60, programmed_today}, {yesterday, noon, 12 * 60, programmed_tomorrow},
        {today, noon, 11 * 60, programmed_today},     {long_ago, noon, 13 * 60, programmed_tomorrow},
        {today, now, minute_now, programmed_today},  // it waits for its turn
    };
    for (const auto &[date, written, minute, chain] : cases) {
        list().date = static_cast<std::int16_t>(date);
        std::ranges::fill(list().heads, no_wakeup);
        list().elements[3].etats = packetat(minute, wakeup_programmed);
        write(written);
        EXPECT_EQ(printed_by(initreveil), corrected);
        EXPECT_EQ(list().heads[chain], 3) << date << ' ' << minute;
    }
    // Without REVLIST.dat the list keeps the date of today and no heads; the last element written,
    // due at this very minute, is still found and put on today's chain.
    std::remove("REVLIST.dat");
    EXPECT_EQ(printed_by(initreveil), std::string("ERROR 251 : FILE No 404  errno=2 info3=-1\n") + corrected);
    EXPECT_EQ(list().heads[programmed_today], 3);
}

TEST_F(Wakeup, TheFilesRestoreWhatIsSoundAndCorrectTheRest) {
    fixed_record header(32), element(24);
    // After the list and date 77 come the six heads: station 3 on the second chain and 5000, which
    // is no station, on the sixth.
    header.put<std::int32_t>(0, {2, 77, -2, 3, -2, -2, -2, 5000});
    element.put<std::int32_t>(0, {3, 2, 5000});
    // 13507 would be state 9 at minute 7 and becomes idle at minute 7, 6007, which suits the
    // second chain. A requested 1441 and a cycle of 3 are one too high and are replaced, while 4
    // attempts are just allowed. The owner takes two of the halves, 3 and 0.
    element.put<std::int16_t>(12, {13507, 1441, 3, 0, 4, 3});
    replace_file("REVLIST.dat", header.bytes());
    replace_file("REVEIL.dat", element.bytes());
    EXPECT_EQ(printed_by(initreveil), corrected);
    EXPECT_EQ(tab_ptrev_multi[2]->heads[chain_of_states_2_to_4], 3);
    const wakeup_element &read = tab_ptrev_multi[2]->elements[3];
    EXPECT_EQ(std::tie(read.etats, read.requested, read.owner, read.attempts, read.WakeUpCyclical),
              std::tuple(6007, 0xFFFE, 3, 4, 0));
    EXPECT_EQ(tab_ptrev_multi[2]->date, 77);
}

struct WakeupAbroad : Wakeup {
    state_light system{}, own{};

    WakeupAbroad() {
        system.types[0].offset = 3600;
        own.types[0].offset = 9 * 3600;
        // The system is one hour ahead of UTC and the zone of domain 7 nine, so station 4 is eight
        // hours ahead of the system.
        managed_timezone_tab = {{&system, &own}};
        dom_ip_tab[7].time_zone = 1;
        zdpost_tel &zd = station(4, digital_station, jq_qev_c_set);
        zd.ip_flag = true;
        zd.pt_rall->pt_ral_ip->ip_phone = true;
        zd.pt_rall->pt_ral_ip->ip_domain = 7;
    }
    // The global table points to members of this fixture and must let go of them before they are
    // destroyed.
    ~WakeupAbroad() override {
        managed_timezone_tab = {};
        dom_ip_tab[7].time_zone = 0;
    }
};

TEST_F(WakeupAbroad, TimesAreThoseOfTheStationsZone) {
    program(4, 7 * 60 + 45);
    // 7:45 less eight hours is 23:45 on the system's clock, and that is what the list keeps.
    EXPECT_EQ(stheur(tab_ptrev_multi[1]->heur(4)), "23:45  ");
    client_info.twelve_hour_clock = true;
    EXPECT_EQ(stheur_loc(23 * 60 + 45, 4, 1) + stheur(0) + stheur(780), "07:45AM12:00AM01:00PM");
    client_info.twelve_hour_clock = false;

    // The guest's 23:45 becomes 15:45, so it does not meet the 23:45 stored in list 1. The 7:45
    // asked for next does, and the wake-up in list 2 is cancelled.
    program(4, 23 * 60 + 45, 2);
    EXPECT_EQ(programmed(1), std::vector{4}) << "its time of day is that of the other zone";
    EXPECT_EQ(programmed(2), std::vector{4});
    program(4, 7 * 60 + 45, 2);
    EXPECT_TRUE(programmed(2).empty());
}

TEST_F(WakeupAbroad, TheClockOfTheStationMayChangeBefore) {
    const local_clock at_noon(12 * 60);
    initreveil();
    const std::time_t now = std::time(nullptr) / 60 * 60;
    // The offset that makes the system's zone show noon: at 10:00 UTC it is 43200 - 36000 = 7200
    // seconds.
    const int noon = seconds_of_a_day / 2 - static_cast<int>(now % seconds_of_a_day);
    system.types[0].offset = noon;  // which it is on the system's clock
    // The minute of the day some hours from noon on a clock that is ahead: 4 hours and 8 ahead
    // give 720 + 240 + 480 = 1440, so 0. Adding a day keeps clocks that are behind from going
    // negative.
    const auto minute_at = [=](double hours, int ahead) {
        return (12 * 60 + static_cast<int>(std::lround(hours * 60)) + ahead * 60 + 1440) % 1440;
    };
    toutreveil_multi &list = *tab_ptrev_multi[1];
    list.ajouter(1, 0, programmed_tomorrow, wakeup_programmed);
    own.change_count = 1;
    own.changes[0].type = 1;
    // Hours by which the station's clock is ahead before and after its change; when that comes, and when the
    // call does; and by which of the two the guest counted.
    const struct {
        int before, after;
        double change, call;
        int counted;
    } cases[] = {
        {8, 9, 6, 4, 8},      {-6, -5, 2, 4, -5}, {9, 8, 6, 4, 9},
        {-5, -6, 2, 4, -6},   {1, 0, 2, 24.5, 0},  // a day of 25 hours
        {0, 1, 1, 1.5, 0},                         // the hour that is skipped
        {1, 0, 1, 0.5, 1},                         // the hour that comes twice, before the change
        {1, 0, -0.2, 0.5, 0},                      // and after it
    };
    for (const auto &[before, after, change, call, counted] : cases) {
        own.types[0].offset = noon + before * 3600;
        own.types[1].offset = noon + after * 3600;
        own.changes[0].time = now + std::lround(change * 3600);
        program(4, minute_at(call, counted));
        // The system's minute must not depend on the guest's zone. Read back, it is shown by the
        // offset in force when the call comes: in the skipped hour the guest asks for 13:30, the
        // list keeps 13:30, and his clock will show 14:30.
        EXPECT_EQ(stheur(list.heur(4)), stheur(minute_at(call, 0))) << before << ' ' << change;
        EXPECT_EQ(stheur_loc(list.heur(4), 4, 1), stheur(minute_at(call, change > call ? before : after)))
            << before << ' ' << change;
        // It is noon, so calls more than 12 hours away fall on the next day and must not be on
        // today's chain.
        EXPECT_EQ(isvide(list.pred(4, programmed_today)), call > 12) << before << ' ' << change;
    }

    own.types[0].offset = noon + 3600;
    own.types[1].offset = noon;
    own.changes[0].time = now + 2 * 3600;
    // The guest's 13:30 today and 12:30 tomorrow are both 12:30 for the system, because his clock
    // goes back in between. They are a day apart and need both lists, whichever is programmed
    // first.
    for (const int first : {1, 2}) {  // in half an hour, and a day later
        memanurev(4, by_console, all_wakeup_lists);
        program(4, minute_at(0.5, first == 1), first);
        program(4, minute_at(0.5, first == 2), 3 - first);
        EXPECT_EQ(tab_ptrev_multi[1]->heads[programmed_today], 4) << first;
        EXPECT_EQ(tab_ptrev_multi[2]->pred(4, programmed_tomorrow), toutreveil_multi::is_first) << first;
    }
}

}  // namespace
