/*
 * Puts a shell script in the place of the host's switch and checks what management_switch returns,
 * prints and calls. The script notes its argument in told, then sleeps three seconds if that is
 * the word to hang at. One case hangs at neither word, one at off and one at on.
 */
#include "forge/management_switch.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

TEST(management_switch, one_that_does_not_answer_ends_the_repair_and_the_operator_is_told) {
    const char *switcher = "/KRV3bin/oneshot/kzpl/mao";
    struct {
        const char *hangs;
        bool stops;
        std::string told;
    } cases[] = {
        {"never", true, ""},
        {"off", false,
         "The repair has stopped, since /KRV3bin/oneshot/kzpl/mao off does not answer: the management "
         "process "
         "may be working on the tables.\n"},
        {"on", true,
         "/KRV3bin/oneshot/kzpl/mao has not ended, and goes on by itself.\n"
         "No further table is repaired, since /KRV3bin/oneshot/kzpl/mao on does not answer.\n"
         "The management process may be off. Switch it on: /KRV3bin/oneshot/kzpl/mao on\n"},
    };
    for (const auto &[hangs, stops, told] : cases) {
        SCOPED_TRACE(hangs);
        temporary_root root;
        const std::string script =
            std::string("#!/bin/sh\necho $1 >>told\n[ $1 != ") + hangs + " ] || exec sleep 3\n";
        root.write(switcher, script);
        std::filesystem::permissions(root.path(switcher), std::filesystem::perms::owner_all);
        // The object has to end inside the lambda: its destructor prints the messages that are
        // compared.
        const auto repair = [&] {
            management_switch management(std::chrono::milliseconds(500));
            EXPECT_EQ(management.turn_off(), stops);
            // After a failed turn_off the object has already called on by itself, so told holds
            // both words in that case too.
            if (stops) management.turn_on();
            EXPECT_EQ(management.answers(), told.empty());
        };
        EXPECT_EQ(printed_by(repair, stderr), told);
        EXPECT_EQ(root.read("told"), "off\non\n");
    }
}

}  // namespace
