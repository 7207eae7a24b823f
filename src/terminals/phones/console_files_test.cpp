/*
 * Checks what init_ktxa leaves behind for a small list, how the name of a delivery is read, and
 * that the table of console menus is consistent. printed_by runs a step and returns what it
 * prints, which the first test drops and the second compares with the expected incident.
 */
#include "terminals/phones/console_files.h"

#include <gtest/gtest.h>
#include <utime.h>

#include <map>
#include <vector>

#include "support/printed.h"
#include "support/temporary_root.h"
#include "terminals/phones/console_menus.h"

namespace {

TEST(console_files, the_list_leaves_its_date_and_the_file_of_each_entry) {
    temporary_root root;
    root.write("ktxa_ext.dwd", "2\nfirst=SERV+MESS 1.0\nsecond=GUID 1.0\n");
    const utimbuf times{0, 41 * 86400 + 8 * 3600 + 5 * 60};
    ASSERT_EQ(utime("ktxa_ext.dwd", &times), 0);
    printed_by(init_ktxa);
    EXPECT_EQ(download_extension.date, "70/41 08:05:00");
    // By entry, not by line: GUID is served by the second file, so 1; SERV and MESS by the first,
    // so 0; the other three by none.
    EXPECT_EQ(std::vector<int>(download_extension.lines.begin(), download_extension.lines.end()),
              std::vector<int>({1, 0, -1, -1, -1, 0}));
    EXPECT_EQ(mevo_node_etat_liaison[100], link_state_unknown);
}

TEST(console_files, the_delivery_is_named_by_the_second_word_of_its_first_line) {
    temporary_root root;
    EXPECT_EQ(printed_by([] { EXPECT_EQ(get_delivery_version_name(), ""); }),
              "ERROR 1411 : KTXA Dow: file deli ope 0, format error 0 errno 2 (NULL)\n");
    root.write("/KRV3bin/descript/deliv_id", "DELIVERY B1.2 final\n");
    EXPECT_EQ(get_delivery_version_name(), "B1.2");
}

// A menu stands behind the one that it belongs to, which says that it has others below it.
TEST(console_menus, hang_together) {
    constexpr int window_only = 255;
    std::map<int, bool> has_others;
    for (const t_qdw_menu_guide &each : tab_menu_guide) {
        if (each.parent != 0) {
            ASSERT_TRUE(has_others.contains(each.parent)) << each.menu << " stands before its parent";
            has_others[each.parent] = true;
        }
        // 255 stands in several rows, so it is neither entered nor tested for being unique.
        if (each.menu != window_only) {
            EXPECT_TRUE(has_others.emplace(each.menu, false).second) << each.menu << " twice";
        }
    }
    // Needs a second pass, because the menus below a menu stand behind it.
    for (const t_qdw_menu_guide &each : tab_menu_guide)
        EXPECT_TRUE(each.menu == window_only || each.flag_2 == has_others[each.menu]) << each.menu;
}

}  // namespace
