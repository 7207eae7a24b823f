/*
 * Writes the four files under a temporary root, reads them and compares the whole map as text, so
 * an unexpected incident fails the test just like a missing one. The second test checks the
 * messages on stderr.
 */
#include "forge/defaults/incident_files.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

// One line for each incident, in rising order: number, remote action, relay action, then the
// managers' marks.
std::string treatments() {
    std::string all;
    for (const auto &[incident, how] : read_incident_files())
        all += std::to_string(incident) + ':' + std::to_string(how.dxo_action) + ',' +
               std::to_string(how.alarm_action) + (how.snmp ? " snmp" : "") +
               (how.network ? " network" : "") + '\n';
    return all;
}

TEST(incident_files, tell_how_incidents_leave_the_exchange) {
    const temporary_root root;
    // "#first" and "#end" count as section marks, since only their beginning is compared. 40
    // stands in a fifth section and is ignored.
    root.write("/KRV3data/incid/dxo.txt",
               "9 outside\n#first\n  0-3\n5-2\n# 8\n#end\n"
               "#f\n 10 - 11 a remark of a length that once was cut 12\n32766-99999999999\n70000\n#e\n"
               "#f\n20\n#e\r\n#f\n30\n#e\n#f\n40\n#e\n");
    root.write("/KRV3data/incid/incidents.txt",
               "2,ResetAlarmRelay\n50,SetAlarmRelay\n51,ResetAlarmRelay\n51,SetAlarmRelay\n52,other\n"
               "-7,SetAlarmRelay\n");
    root.write("/KRV3data/incid/snmp.txt", "1\n60 text\n 61\nx62\n");
    root.write("/KRV3data/incid/cmise.txt", "50\n60\n\t70\n0\n");
    // 1 loses action 0 of dxo.txt because snmp.txt names it; 2 keeps its action against
    // incidents.txt; 51 keeps the first of its two lines.
    EXPECT_EQ(treatments(),
              "1:4,2 snmp\n2:0,2\n3:0,2\n"
              "10:1,2\n11:1,2\n20:2,2\n30:3,2\n"
              "50:4,2 network\n51:4,1\n60:4,2 snmp network\n70:4,2 network\n"
              "32766:1,2\n32767:1,2\n");
}

TEST(incident_files, are_reported_when_they_are_missing_or_unreadable) {
    const temporary_root root;
    root.write("/KRV3data/incid/snmp.txt", "1\n");
    // A directory of that name exists but can't be read as a file.
    std::filesystem::create_directory(root.path("/KRV3data/incid/dxo.txt"));
    const std::string errors = printed_by([&] { EXPECT_EQ(treatments(), "1:4,2 snmp\n"); }, stderr);
    EXPECT_EQ(errors,
              "dxo.txt file opening problem.\nincidents.txt file opening problem.\n"
              "opening problem file :/KRV3data/incid/cmise.txt\n");
}

}  // namespace
