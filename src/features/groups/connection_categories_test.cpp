/*
 * Writes a CNXCLU table into a temporary database, loads it and then asks for categories by
 * segment. The later checks build on the earlier ones: the loaded segments are looked up first,
 * then category 31 is given other segments and the same lookups are repeated. The conversion to
 * and from the management's form is tried with the segment used for that. A separate test covers
 * which types of set the group services accept.
 */
#include "features/groups/connection_categories.h"

#include <gtest/gtest.h>

#include "base/byte.h"
#include "check/system_options.h"
#include "features/group_calls.h"
#include "schema/access_rights.h"
#include "sql/sql.h"
#include "support/temporary_root.h"

namespace {

constexpr int option_default_category = 0;

TEST(connection_categories, an_arriving_segment_gives_the_first_category_that_has_it) {
    temporary_root root;
    sqlConnect(".", "T414195556");
    systemOption[option_connection_categories] = 32;
    cnxclu_table row;
    row.create_table();
    // Category 9 is written before 5 with the same segment, so the answer 5 can't come from the
    // order of the rows. Row 32 lies just outside the 32 categories, and 256 is the row for calls
    // without one.
    constexpr struct {
        int category, identifier, value;
    } segments[] = {{9, 2, 50}, {3, 1, 70}, {31, 1, 60}, {5, 2, 50}, {32, 2, 51}, {256, 2, 52}, {7, 120, 1}};
    for (const auto &segment : segments) {
        row.clear_row();
        row.catcon_id = static_cast<std::int16_t>(segment.category);
        row.seg_depid = row.seg_arrid = static_cast<std::int16_t>(segment.identifier);
        row.seg_arrval = segment.value;
        // The outgoing value differs by 1000, so that mixed up columns would show.
        row.seg_depval = segment.value + 1000;
        row.insert_row();
    }
    sql1("COMMIT;");
    sqlDisconnect();
    // Each pass loads the table again; 32 is cut to 31, the highest category.
    for (const auto &[option, category] : {std::pair(30, 30), {31, 31}, {32, 31}}) {
        systemOption[option_default_category] = static_cast<std::int16_t>(option);
        ini_cnxclu();
        EXPECT_EQ(default_cnxclu, category);
    }

    const auto category_of = [](int identifier, int value) {
        std::int16_t category;
        clu_arrivee_existant({byte(identifier), value}, &category);
        return category;
    };
    EXPECT_EQ(category_of(2, 50), 5);
    EXPECT_EQ(category_of(1, 60), 31);
    EXPECT_EQ(category_of(120, 1), 7);
    EXPECT_EQ(category_of(1, 61), -1);
    EXPECT_EQ(category_of(2, 51), -1) << "there are 32 categories";
    EXPECT_EQ(category_of(255, 0), -1);
    EXPECT_EQ(tab_cnxclu[31].outgoing, (cl_clu{1, 1060}));
    EXPECT_EQ(tab_cnxclu[32].outgoing, (cl_clu{2, 1052}));

    cl_clu segment;
    BDSetClu(&segment, {2, "50"});
    // Category 31 gives up {1, 60} and now shares {2, 50} with 5 and 9. It is found first although
    // its number is higher.
    retri_clu(31, segment);
    EXPECT_EQ(category_of(2, 50), 31);
    EXPECT_EQ(category_of(1, 60), -1);
    // An empty segment takes 31 out of the sorted list, which brings 5 back to the front.
    retri_clu(31, {});
    EXPECT_EQ(category_of(2, 50), 5);
    mao_attr_segment_clu managed;
    BDGetClu(&managed, segment);
    EXPECT_TRUE(managed.identifier == 2 && managed.value == "50");
    for (const mao_attr_segment_clu &wrong :
         {mao_attr_segment_clu{255, "1"}, {258, "1"}, {2, "5x"}, {2, ""}}) {
        BDSetClu(&segment, wrong);
        EXPECT_EQ(segment, cl_clu{}) << wrong.identifier << ' ' << wrong.value;
    }
}

// The second argument is the service: type 151 is accepted for 2 but gets 292 for 1. Type 147 is
// refused here, yet the intercom service takes it.
TEST(group_calls, not_every_set_talks_in_a_radio_conference) {
    EXPECT_EQ(extension_is_compatible_with_yrd_service(125, 1), 0);
    EXPECT_EQ(extension_is_compatible_with_yrd_service(151, 2), 0);
    EXPECT_EQ(extension_is_compatible_with_yrd_service(151, 1), 292);
    EXPECT_EQ(extension_is_compatible_with_yrd_service(147, 2), 0xFEA);
    EXPECT_TRUE(extension_is_compatible_with_intercom_service(147));
    EXPECT_FALSE(extension_is_compatible_with_intercom_service(12));
}

}  // namespace
