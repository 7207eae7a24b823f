/*
 * Runs max_conf_init with no configuration files in place and checks the maxima that result. The
 * fixture connects to the database before the test and disconnects after it. The maxima are
 * globals, so size() must run before they are looked at.
 */
#include "check/maxima.h"

#include <gtest/gtest.h>

#include "check/config_file.h"
#include "check/hardware_parameters.h"
#include "check/switches.h"
#include "schema/boards.h"
#include "schema/stations.h"
#include "support/temporary_root.h"

// Declared here because maxima.h does not offer it.
void max_conf_init();

namespace {

class installation : public testing::Test {
  protected:
    void SetUp() override { ASSERT_EQ(sqlConnect(".", "T414195556"), 0); }
    void TearDown() override {
        // The switch is global and would otherwise stay on for later tests.
        trace = false;
        sqlDisconnect();
    }
    // Returns what the computation prints, as errors are reported there.
    std::string size() {
        testing::internal::CaptureStdout();
        max_conf_init();
        return testing::internal::GetCapturedStdout();
    }
    temporary_root root;
};

TEST_F(installation, sizes_without_any_file) {
    const std::string printed = size();
    EXPECT_TRUE(printed.starts_with("ERROR 251 : FILE config.mao errno=2 open\n")) << printed;
    // The missing file is reported first, and then made with all defaults.
    EXPECT_EQ(root.read("/KRV3data/mao/config.mao").size(), 321u);
    EXPECT_EQ(currMaxStation, 8249);
    EXPECT_EQ(currMaxCustomer, 1000);
    EXPECT_EQ(currMaxUser, 18132);
    EXPECT_EQ(currMaxMember, 8150);
    EXPECT_EQ(currMaxNbCrist, 249);
    EXPECT_EQ(currMaxRealTrunk, 500);
    EXPECT_EQ(currMaxTrunk, 1000);
    EXPECT_TRUE(Presence_X25);
    EXPECT_EQ(currMaxJccObjects, 0);
}

}  // namespace
