/*
 * Loads one operator's entry and two alarms and checks which of them takes effect, then which
 * trunk groups count as leading outside. The first test reloads the table for each case; the
 * second empties the global faisceaux before and after.
 */
#include "features/calls/call_restriction.h"

#include <gtest/gtest.h>

#include "support/printed.h"
#include "support/test_database.h"
#include "trunks/trunk_groups.h"

namespace {

TEST(call_restriction, the_highest_alarm_that_came_after_the_operator_takes_over) {
    test_database database{"ROBINET"};
    database.insert("ROBINET", "posture, date_dactivation, nature, expediteur",
                    {"3, [01012024000000], 2, 2", "5, [01022024000000], 2, 1", "8, [01122023000000], 2, 1"});
    // The alarm of level 8 is of December 2023, before the operator's entry of January 2024, so it
    // does not count; that of level 5 is of February. Nature 0 gives 0, nature 1 ignores alarms
    // and keeps 3, a posture of 6 is already above level 5, and 3 gives way to 5.
    const struct { int nature, posture, in_force; } cases[] = {{0, 3, 0}, {1, 3, 3}, {2, 6, 6}, {2, 3, 5}};
    for (const auto &[nature, posture, in_force] : cases) {
        database.run("UPDATE ROBINET SET nature = ?, posture = ? WHERE expediteur = 2", {nature, posture});
        EXPECT_EQ(printed_by(inirobinet), "");
        EXPECT_EQ(posture_du_robinet(), in_force) << nature << " " << posture;
    }
    // These checks rely on the last case, which leaves the February alarm in force with posture 5.
    EXPECT_EQ(std::tuple(robinet.nature, robinet.expediteur, robinet.date.month), std::tuple(2, 1, 2));
    EXPECT_TRUE(autorisation_robinet_un_ref(5));
    EXPECT_FALSE(autorisation_robinet_un_ref(4));
    EXPECT_TRUE(autorisation_robinet_ref(2, 7));
    EXPECT_FALSE(autorisation_robinet_ref(2, 3));
}

TEST(call_restriction, it_concerns_the_trunk_groups_that_lead_outside) {
    faisceaux = {};
    faisceaux[1] = faisceaux[2000] = newtel<donfais>();
    EXPECT_TRUE(faisceau_avec_exterieur_ref(1));
    EXPECT_FALSE(faisceau_avec_exterieur_ref(2000));
    faisceaux[1]->faisrecherche = true;
    EXPECT_FALSE(faisceau_avec_exterieur_ref(1));
    // Trunk group 2 does not exist, which is a fault and not an answer of false.
    fault what;
    printed_by([&] { EXPECT_FALSE(run_guarded([] { faisceau_avec_exterieur_ref(2); }, what)); }, stderr);
    faisceaux = {};
}

}  // namespace
