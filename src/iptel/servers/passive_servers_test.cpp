#include "iptel/servers/passive_servers.h"

#include <gtest/gtest.h>

#include "base/byte.h"
#include "iptel/cs_addresses.h"
#include "iptel/servers/copy_job.h"
#include "iptel/servers/server_rows.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"

namespace {

t_ScsAddress server_at(const char *address, scs_update_type type, int day, int hour, int minute) {
    t_ScsAddress server;
    server.address = ipv4_address(address);
    server.update_type = type;
    server.update_day = byte(day);
    server.update_hour = static_cast<std::int16_t>(hour);
    server.update_minute = static_cast<std::int16_t>(minute);
    return server;
}

t_ScsAddress daily_in(const char *address, int seconds) {
    const std::tm due = local_time_in(seconds);
    return server_at(address, update_daily, 0, due.tm_hour, due.tm_min);
}

TEST(passive_servers, times_and_schedules_that_the_management_may_set) {
    std::int16_t hour, minute;
    ASSERT_TRUE(isAShortTime("7:05", &hour, &minute));
    EXPECT_EQ(hour * 100 + minute, 705);
    for (const char *text :
         {"24:00", "7", "07-05", "123:00", "7:60", ":5", "7:", "-1:00", "7:5x", "1:99999999999"})
        EXPECT_FALSE(isAShortTime(text, &hour, &minute)) << text;

    const struct {
        int type, day;
        const char *time;
        bool valid;
    } cases[] = {{0, 0, "", true},      {0, 0, "1:00", false}, {1, 7, "1:00", true},    {1, 0, "1:00", false},
                 {2, 3, "1:00", false}, {2, 0, "", false},     {2, 0, "1:0000", false}, {3, 0, "", false}};
    for (const auto &[type, day, time, valid] : cases)
        EXPECT_EQ(checkUpdateParameters(type, day, time), valid ? 0 : 4381) << type << day << time;
    EXPECT_EQ(checkResetTime(1, ""), 4382);
    EXPECT_EQ(checkResetTime(2, ""), 0);
}

TEST(passive_servers, seconds_to_the_next_update) {
    const struct {
        scs_update_type type;
        int day, weekday, hour, second, left;
    } cases[] = {{update_weekly, 3, 3, 2, 5, -5},
                 {update_weekly, 3, 3, 1, 0, 3600},
                 {update_weekly, 3, 3, 2, 11, 604789},
                 {update_weekly, 7, 6, 2, 0, 86400},
                 {update_daily, 5, 1, 3, 0, 82800}};
    for (const auto &each : cases) {
        std::tm now{};
        now.tm_wday = each.weekday;
        now.tm_hour = each.hour;
        now.tm_min = 30;
        now.tm_sec = each.second;
        std::int32_t left = 0;
        EXPECT_TRUE(server_at("", each.type, each.day, 2, 30).setUpdateRemainingTime(now, &left));
        EXPECT_EQ(left, each.left);
    }
}

TEST(passive_servers, a_server_keeps_each_domain_once) {
    t_ScsAddress server;
    const int last = dom_ip_tab.highest();
    for (const int domain : {0, last}) {
        EXPECT_TRUE(server.add_ipdomain(domain));
        EXPECT_FALSE(server.add_ipdomain(domain)) << "has it already";
    }
    for (const int unknown : {-1, 1, last + 1}) EXPECT_FALSE(server.remove_ipdomain(unknown)) << unknown;
    EXPECT_FALSE(server.add_ipdomain(last + 1));
    EXPECT_TRUE(server.remove_ipdomain(0));
    EXPECT_TRUE(server.domains[last] && server.domains.count() == 1);
}

TEST(passive_servers, the_job_of_a_daily_server_names_its_next_day) {
    const std::tm now = local_time_in(0);
    const int to_noon = (12 - now.tm_hour) * 3600;
    Cron_Schedule job;
    for (auto [hour, day] : {std::pair{15, now.tm_wday}, {9, (now.tm_wday + 1) % 7}}) {
        ASSERT_EQ(pcsFillSchedule(server_at("", update_daily, 0, hour, 30), job, to_noon), cron_line);
        EXPECT_TRUE(job.line.starts_with(formatted("30 %d * * %d /", hour, day))) << job.line;
    }
}

TEST(passive_servers, updates_are_ordered_by_their_time) {
    ASSERT_TRUE(tab_ScsAddress.allocate(0, 2));
    int index;
    for (const t_ScsAddress &server :
         {daily_in("10.0.0.1", 5 * 3600), server_at("10.0.0.2", update_never, 0, 1, 0),
          daily_in("10.0.0.3", 200)})
        ASSERT_TRUE(addNewScsAddress(server, &index));
    EXPECT_FALSE(addNewScsAddress(daily_in("10.0.0.4", 0), &index));

    t_tab_ScsRec updates;
    updates.buildTabScsRec(0);
    EXPECT_EQ(updates.get_ScsRec(2), nullptr);
    const t_ScsRec nearest = *updates.get_ScsRec(0), later = *updates.get_ScsRec(1);
    EXPECT_EQ(dotted(nearest.address), "10.0.0.3");
    EXPECT_TRUE(nearest.isTimeToUpdate());
    EXPECT_FALSE(later.isTimeToUpdate());
    EXPECT_TRUE((t_ScsRec{later.address, 1000}.isTimeToUpdate()));  // missed
    ASSERT_TRUE(deleteScsAddress(nearest.address));
    EXPECT_FALSE(nearest.isTimeToUpdate());
    EXPECT_EQ(get_numberOfScs(), 2);

    tab_ScsAddress[0]->state = scs_inactive;
    dom_ip_tab[9].backup_ip_addr = later.address;
    EXPECT_FALSE(isScsInActive_Star(0));
    dom_ip_tab[9].secured = true;
    EXPECT_TRUE(isScsInActive_Star(0));
    initDefaultIpdomain(9);
}

TEST(passive_servers, each_column_has_its_field) {
    test_database database{"SCSADDR"};
    with_patterned_rows<scsaddr_table>(
        [](auto &row) {
            row.IPAddress = "10.0.0.9";
            row.IPNetmask = "10.0.0.8";
            row.Type = passive_server_row;
            row.UpdateTime = "7:05";
            row.ResetTime = "8:06";
        },
        [](const auto &row) {
            printed_by(initscsaddr);
            ASSERT_EQ(get_numberOfScs(), 1);
            const t_ScsAddress &made = *tab_ScsAddress[0];
            EXPECT_EQ(dotted(made.address) + ' ' + dotted(made.netmask), "10.0.0.9 10.0.0.8");
            EXPECT_EQ(made.update_hour * 100 + made.update_minute, 705);
            EXPECT_EQ(made.reset_hour * 100 + made.reset_minute, 806);
            EXPECT_EQ(values(made.name), values(row.Name));
            EXPECT_EQ(values(made.role), values(row.Role));
            EXPECT_EQ(values(made.default_update), values(row.DefUpdateParams));
            EXPECT_EQ(values(made.update_type), values(row.UpdateType));
            EXPECT_EQ(values(made.update_day), values(row.UpdateDay));
            EXPECT_EQ(values(made.default_reset), values(row.DefResetParams));
            EXPECT_EQ(values(made.reset_type), values(row.ResetType));
            EXPECT_EQ(values(made.reset_timeout), values(row.ResetTimeout));
        });
}

TEST(passive_servers, rows_of_the_management) {
    test_database database{"SCSADDR", "IPDOMAIN"};
    database.insert("IPDOMAIN", "domain_id, backup_ip_addr", {"1, '10.0.0.9'"});
    t_DB_ScsAddress row, found;
    row.IPAddress = "10.0.0.9";
    EXPECT_EQ(cql_create_ScsAddress(row), address_is_a_backup);
    row.IPAddress = found.IPAddress = "10.0.0.1";
    ASSERT_EQ(cql_create_ScsAddress(row), sql_done);
    row.Name = "o'clock";
    EXPECT_EQ(cql_update_ScsAddress(row), sql_no_row);
    row.Name = "north";
    ASSERT_EQ(cql_update_ScsAddress(row), sql_done);
    ASSERT_EQ(cql_select_ScsAddress(found), sql_done);
    EXPECT_STREQ(found.Name, "north");
    EXPECT_EQ(cql_getScsNumber(), 1);
    EXPECT_EQ(cql_delete_ScsAddress(row), sql_done);
    EXPECT_EQ(cql_select_ScsAddress(found), sql_no_row);
}

}  // namespace
