/*
 * Runs the zone lists, the observation of traffic and the supervisor's alarms against two small
 * groups held in memory. SetUp builds the same records and free list anew before each test, but
 * inside a test the steps go on from the state that the earlier ones left, so their order matters.
 * Results are mostly compared as short strings: lengths of chains, flags for what a reset has
 * left, periods, and events. Reading the events also uses them up, so each check sees just those
 * sent since the last one.
 */
#include "acd/reception/reception_alarms.h"
#include "acd/reception_groups.h"
#include "acd/test_call_centre.h"

namespace {

// The hunt groups 10 and 11 have the records 0 and 1, both supervised by station 6. Station 1 has position 6
// of the first. Five zones are free.
class reception : public with_call_centre {
  protected:
    void SetUp() override {
        with_call_centre::SetUp();
        p_tagpbx.allocate(0, 499);
        ptacc.allocate(0, reception_groups - 1);
        pt_obstr.allocate(0, reception_groups - 1);
        for (const std::uint8_t index : {0, 1}) {
            p_tagpbx[10 + index].idx_acc = index;
            p_tagpbx[10 + index].nb_active = 1;
            ptacc[index].supervisor = 6;
        }
        // Rank 6 is the first place of the second zone, (6 + 4) / 5 = 2. The station thus has no
        // counters until its group holds two zones, and finding them means following a link.
        ptacc[0].positions[6] = 1;
        data_of(1).hunt_group = 10;
        pt_zonli = newtel<t_zonepost>(5);
        // Four links join the five zones; the last zone has none and ends the list.
        for (int zone = 0; zone < 4; ++zone) pt_zonli[zone].next = &pt_zonli[zone + 1];
    }
    // Of the two groups, and the free ones.
    static std::string zones() {
        // One digit for each chain, which is enough as there are only five zones in all: "104" is
        // one zone for the first group, none for the second and four free.
        std::string lengths;
        for (t_zonepost *chain : {pt_obstr[0].zones, pt_obstr[1].zones, pt_zonli}) {
            int length = 0;
            while (ptzpacc(chain, length + 1) != nullptr) ++length;
            lengths += std::to_string(length);
        }
        return lengths;
    }
    static t_date at(std::int16_t hour, std::int16_t minute) { return {0, 0, minute, hour, 1, 1, 126}; }
    static std::string periods_of(const observed_periods &kept) {
        std::string text;
        for (const observed_period &period : kept.periods)
            text += formatted("%d-%d ", period.start, period.end);
        return text;
    }
};

TEST_F(reception, zones_move_only_when_the_whole_change_can_be_made) {
    // The rows work on the same chains one after the other. The fourth fails because three zones
    // are needed and two are free, the fifth because the group has no zone for the 5 positions it
    // claims. Growing from 0 to 26 needs six zones, but the two free ones and the three given back
    // make five; growing to 25 needs just these five.
    const struct {
        bool (*change)(int, int, int);
        int index, have, want;
        bool done;
        const char *zones;
    } changes[] = {{attazone, 0, 0, 3, true, "104"},   {attazone, 0, 3, 5, true, "104"},
                   {attazone, 0, 5, 12, true, "302"},  {attazone, 1, 0, 11, false, "302"},
                   {attazone, 1, 5, 6, false, "302"},  {attazone, 0, 12, 41, true, "302"},
                   {attazone, 0, 0, 26, false, "302"}, {attazone, 0, 0, 25, true, "500"},
                   {detazone, 0, 26, 1, false, "500"}, {detazone, 0, 25, 30, true, "500"},
                   {detazone, 0, 25, 6, true, "203"},  {detazone, 0, 6, 0, true, "005"}};
    for (const auto &row : changes) {
        // The difference of the pointers is the number of the row, printed when a check fails.
        EXPECT_EQ(row.change(row.index, row.have, row.want), row.done) << &row - changes;
        EXPECT_EQ(zones(), row.zones) << &row - changes;
    }
}

TEST_F(reception, the_times_of_a_position_are_right_over_midnight_and_limited) {
    obsent(0, 1, at(8, 0));  // has no zone yet
    attazone(0, 0, 6);
    ASSERT_EQ(ptzetrgposte(1), &pt_obstr[0].zones->next->positions[1]);
    // The reference stays good for the whole test, since no zone moves after this point.
    const t_obsposte &position = ptzetrgposte(1)->current;
    obsent(0, 1, at(23, 59));
    obssorg(0, 1, 2, at(0, 2));
    // From 23:59 to 0:02 the plain difference is -86220 seconds; a day of 86400 added gives 180.
    EXPECT_EQ(position.counters[time_until_exit_2], 180);
    EXPECT_EQ(position.supervision.entry, BTYRQ_dato_TA1D{});
    obsretp(0, 1, at(8, 0));
    obsforc(0, 1, at(20, 0));
    // Twelve hours are 43200 seconds, more than the counter can hold, so it stops at its limit.
    EXPECT_EQ(position.counters[forced_time], 32767);

    obsent(0, 1, at(8, 0));
    // Only counters go. The entry stamp must outlive this reset, or the time of a station that is
    // present could not be worked out when it leaves.
    rzobstra(0);
    EXPECT_EQ(position.counters[forced_time], 0);
    EXPECT_EQ(position.supervision.entry.hour, 8);
}

// Of the group and the two zones: what there is of current counters, saved counters, current and saved
// stamps.
TEST_F(reception, each_reset_has_its_own_part_of_the_observation) {
    attazone(0, 0, 6);
    tm_obstr &group = pt_obstr[0];
    t_zonepost &first = *group.zones, &second = *first.next;
    // Fills both halves of the group and of its two zones again before each reset, as the one
    // before has emptied a part. The indexes 39 and 11 are the last of their arrays, so a reset
    // that stopped short would show.
    const auto fill = [&] {
        for (tm_hobsequi *half : {&group.current, &group.saved}) {
            half->counters[39] = 1;
            half->supervision.second = 1;
        }
        for (t_zonepost *zone : {&first, &second})
            for (observed_position &position : zone->positions)
                for (t_obsposte *half : {&position.current, &position.saved}) {
                    half->counters[11] = 1;
                    half->supervision.withdrawal.second = 1;
                }
    };
    // Three words of four flags: the group, then the last position of each zone. After rzzosav on
    // the first zone they read "csCS c-CS csCS": only its saved counters are gone, and the group
    // and the second zone are untouched.
    const auto left = [&] {
        const auto flags = [](const auto &current, const auto &saved, int last, int current_stamp,
                              int saved_stamp) {
            return std::string(current.counters[last] ? "c" : "-") + (saved.counters[last] ? "s" : "-") +
                   (current_stamp ? "C" : "-") + (saved_stamp ? "S" : "-");
        };
        std::string text = flags(group.current, group.saved, 39, group.current.supervision.second,
                                 group.saved.supervision.second);
        for (const t_zonepost *zone : {&first, &second}) {
            const observed_position &position = zone->positions[5];
            text += " " + flags(position.current, position.saved, 11,
                                position.current.supervision.withdrawal.second,
                                position.saved.supervision.withdrawal.second);
        }
        return text;
    };
    const struct {
        void (*of_zone)(t_zonepost *);
        void (*of_group)(int);
        const char *left;
    } resets[] = {
        {rzzoprin, nullptr, "csCS -sCS csCS"}, {rzzosav, nullptr, "csCS c-CS csCS"},
        {rzzosup, nullptr, "csCS cs-S csCS"},  {rzzosups, nullptr, "csCS csC- csCS"},
        {rzzone, nullptr, "csCS ---- csCS"},   {nullptr, rzobstra, "-sCS -sCS -sCS"},
        {nullptr, rzsuptra, "cs-S cs-S cs-S"}, {nullptr, rzsupsav, "csC- csC- csC-"},
    };
    for (const auto &reset : resets) {
        fill();
        if (reset.of_zone != nullptr)
            reset.of_zone(&first);
        else
            reset.of_group(0);
        EXPECT_EQ(left(), reset.left) << &reset - resets;
        // A reset of a zone that also cleared its link would cut the second zone off from the
        // group.
        EXPECT_EQ(first.next, &second);
    }
}

TEST_F(reception, a_group_keeps_its_last_periods) {
    const tm_hobsequi &half = pt_obstr[0].current;
    // Each period lasts an hour, so a start at minute 10 gives 10-70. Both kinds get the same
    // periods, which brings out how they differ in the place they begin with.
    const auto period = [](std::int16_t start) {
        for (const auto observe : {obsrvg, obsexcfwd}) {
            observe(0, true, at(0, start));
            observe(0, false, at(1, start));
        }
    };
    // An end without a start still takes place 0 for re-routing, as 0-5. Exceptions leave that
    // place empty.
    obsrvg(0, false, at(0, 5));  // began before the observation
    period(10);
    EXPECT_EQ(periods_of(half.rerouting), "0-5 10-70 0-0 0-0 ");
    EXPECT_EQ(periods_of(half.exception), "0-0 10-70 0-0 0-0 ");
    for (const std::int16_t start : {20, 30, 40, 50}) period(start);
    EXPECT_EQ(periods_of(half.rerouting), "20-80 30-90 40-100 50-110 ");
    EXPECT_EQ(periods_of(half.exception), "20-80 30-90 40-100 50-110 ");
    // Six were counted in all, but the one without a start was taken off again when the start at
    // 40 pushed it out. The start at 50 then drops 10-70, which had a start and stays in the
    // count.
    EXPECT_EQ(half.rerouting.count, 5);
}

TEST_F(reception, a_supervisor_has_an_alarm_while_one_of_his_groups_has) {
    role_cpu = role_main;
    ralpost &set = *data_of(6).pt_rall;
    set.typtou[2] = function_key;
    set.infotou[2].genrtou = group_supervision_key;
    ptacc[0].call_counters[3] = 1;
    mjdio(6, 2, StateOfWaitingQueueIcon(0));

    SetAlarmSupervVgOs(ptacc[0].nugprg, true);  // not needed while calls are not re-routed
    EXPECT_EQ(events(), "");
    // The failure noted above gave no event. It becomes an alarm once the second group has this
    // flag and its supervisor is looked at again.
    ptacc[1].rggract = true;
    SetAlarmOnSuperv(11);
    EXPECT_EQ(events(), "16:1796(101,0) ");
    p_tagpbx[10].nb_active = 0;
    // Now the first group has no active position, so the alarm has a second cause. When the guide
    // comes back just after, the set stays in alarm and no event is sent, because the supervisor's
    // state has not changed.
    SetAlarmSupervNoAgent(10);
    SetAlarmSupervVgOs(ptacc[0].nugprg, false);
    EXPECT_EQ(events(), "");
    EXPECT_EQ(set.reception_state, reception_alarm);
    // A live overflow makes up for the missing position. With no cause left in either group, the
    // alarm ends and the set is told.
    ptacc[0].nb_live_overflow = 1;
    SetAlarmSupervNoAgent(10);
    EXPECT_EQ(events(), "16:1796(132,0) ");
    EXPECT_EQ(set.reception_state, 6);

    role_cpu = role_standby;
    // On the standby CPU the state of the set follows, but no event goes out.
    SendAlarmToSuperv(0);
    EXPECT_EQ(events(), "");
    EXPECT_EQ(set.reception_state, reception_alarm);
}

TEST_F(reception, counters_that_are_too_high_are_lowered_to_the_trunks) {
    reseaux.allocate(3);
    ptddyjon.allocate(3);
    // The fourth trunk has the state of the first but belongs to no reception record, so it must
    // not be counted for record 1.
    const std::pair<std::int8_t, std::int16_t> trunks[] = {{1, 4}, {1, 6}, {1, 29}, {-1, 4}};
    for (int trunk = 0; trunk < 4; ++trunk)
        std::tie(ptddyjon[trunk].reception, reseaux[trunk].zd.state) = trunks[trunk];
    ptacc[1].call_counters[2] = 5;
    // Counter 2 stands at 5 and is lowered to 2, which answers its bit, 4. Counter 6 is too low,
    // stays at 0 and answers bit 6 of the next byte, 64 << 8 = 16384.
    EXPECT_EQ(AcdTrkCounters(1), 4 + (64 << 8));
    EXPECT_EQ(ptacc[1].call_counters[2], 2);
    EXPECT_EQ(ptacc[1].call_counters[6], 0);
}

TEST_F(reception, help_is_to_be_had_on_incoming_calls_and_by_option_on_outgoing_ones) {
    for (const bool option : {false, true}) {
        ptacc[0].helpextcall = option;
        EXPECT_TRUE(help_is_possible(10, on_incoming_call));
        EXPECT_EQ(help_is_possible(10, on_outgoing_call), option);
        // State 1 is neither of the two call states, and group 12 was given no record in SetUp.
        EXPECT_FALSE(help_is_possible(10, 1) || help_is_possible(12, on_incoming_call));
    }
}

TEST_F(reception, base_positions_count_unless_the_group_is_forwarded) {
    ptacc[0].stn_base = 1;
    p_tagpbx[10].members[1].station = 1;
    EXPECT_FALSE(acdbasestat(1));
    data_of(1).acd_statistics = true;
    EXPECT_TRUE(acdbasestat(1));
    // Forwarding takes the station out of acdbasestat but not out of effacdstat, which is asked
    // below with the flag still set.
    ptacc[0].rexact = true;
    EXPECT_FALSE(acdbasestat(1));
    // A network member goes on counting in the statistics, but its position is no longer a base
    // one.
    p_tagpbx[10].members[1].net_member = true;
    bool is_base;
    EXPECT_TRUE(effacdstat(1, &is_base));
    EXPECT_FALSE(is_base);
}

}  // namespace
