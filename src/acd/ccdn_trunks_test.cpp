/*
 * Checks the answer for a trunk in and out of its list, and what reaches the call-list file. It
 * runs under a temporary root, first with option 228 off, when no file may appear, then with it
 * on, and finally with links planted under the file's name.
 */
#include "acd/ccdn_trunks.h"

#include <unistd.h>

#include <filesystem>

#include "acd/test_call_centre.h"
#include "check/system_options.h"
#include "support/temporary_root.h"

namespace {

using ccdn_trunks = with_call_centre;

TEST_F(ccdn_trunks, a_trunk_that_is_not_in_its_list_is_written_down_but_never_through_a_link) {
    temporary_root root;
    const std::string file = "/tmp/File_CallInCCDnList.dat";
    std::filesystem::create_directories(root.path("/tmp"));
    pt_tab_ccdn[3] = newtel<typ_ccdn>();
    pt_tab_ccdn[3]->numan = number(6103);
    ccdn_caller caller{.ccdn = 3, .in_list = true, .NextNeqt = 101};
    add_trunk(100).zd.pt_ccdn = &caller;
    EXPECT_TRUE(ACD_IsValidCCDnTrunkAndIsInCCDnList(100));
    // This clears in_list but leaves NextNeqt at 101, the contradiction that is reported further
    // down.
    ACD_CCDnSuppressCallInCCDnList(100);
    EXPECT_FALSE(ACD_IsValidCCDnTrunkAndIsInCCDnList(100));
    EXPECT_NE(access(root.path(file).c_str(), F_OK), 0);

    systemOption[228] = 1;
    for (const int neqt : {100, 11, -1}) EXPECT_FALSE(ACD_IsValidCCDnTrunkAndIsInCCDnList(neqt));
    const std::string written = root.read(file);
    // The leading line break in the search belongs to the date line, which precedes each fault.
    for (const char *fault : {"100 is not in CCDnlist, CCDn = 6103\nNextNeqt = 101\n",
                              "11 is not valid : 13\n", "-1 is not valid\n"})
        EXPECT_NE(written.find("\nACD_IsValidCCDnTrunkAndIsInCCDnList : CCDnTrunk " + std::string(fault)),
                  std::string::npos);

    root.write("/victim", "secret");
    // The symbolic link is stopped when the file is opened, the hard link by its link count
    // afterwards.
    for (const auto plant : {symlink, link}) {
        unlink(root.path(file).c_str());
        ASSERT_EQ(plant(root.path("/victim").c_str(), root.path(file).c_str()), 0);
        ACD_IsValidCCDnTrunkAndIsInCCDnList(-1);
        EXPECT_EQ(root.read("/victim"), "secret");
    }
    // The options are global, so the value is put back for other tests.
    systemOption[228] = 0;
}

}  // namespace
