/*
 * Checks how schedules are parsed, how a crontab is installed on both CPUs, and the operator's
 * dialogue. Installation is checked with small shell scripts that record their arguments, and the
 * dialogue with typed text read from memory.
 */
#include "iptel/servers/crontab.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "iptel/servers/crontab_menu.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

TEST(crontab, lines_are_normalised_or_refused) {
    Cron_Schedule schedule;
    // The minutes are valid, but 58 is no hour, so the line fails in its second field.
    ASSERT_EQ(schedule.Analyze(" 1,2,3,5\t58-59,0 "), cron_invalid_value);
    ASSERT_EQ(schedule.Analyze(" 5,1,2,3,58-59\t0,23  * 12 0   run  it"), cron_line);
    EXPECT_EQ(schedule.line, "1-3,5,58-59 0,23 * 12 0 run  it");
    EXPECT_EQ(schedule.Analyze("0 0 * * * /KRV3bin/oneshot/kzpl/pcscopy auto"), cron_bare_copy_line);

    // Every case stands in the minutes, range 0 to 59. "1,*" gives -20 here because
    // Get_Numeric_List_End refuses the star before Analyze_List sees it; the direct call further
    // down gets the misplaced star.
    const struct {
        const char *minutes;
        int code;
    } cases[] = {{"60", -1},   {"00000000001", -1}, {"9999999999", -1}, {"5-3", -3}, {"1-2-3", -4},
                 {"1,-2", -4}, {"1,,2", -5},        {"1-,2", -5},       {"1,", -7},  {"1-", -7},
                 {"x", -20},   {"1,*", -20},        {"*,1", -30},       {"*/5", -30}};
    for (const auto &[minutes, code] : cases)
        EXPECT_EQ(schedule.Analyze(std::string(minutes) + " * * * * run"), code) << minutes;
    EXPECT_FALSE(schedule.understood);
    EXPECT_EQ(schedule.Analyze("1 2 3"), cron_missing_field);
    cron_field field;
    EXPECT_EQ(Analyze_List("1,*", 0, 59, field), cron_misplaced_star);
    EXPECT_EQ(Analyze_List("*5", 0, 59, field), cron_misplaced_value);
}

TEST(crontab, the_twin_gets_the_same_file) {
    temporary_root root;
    std::filesystem::create_directories(root.path("/usr/bin"));
    for (const std::string program : {"crontab", "scp", "ssh"}) {
        // Each script appends its name and arguments to one file, which therefore also shows the
        // order of the calls.
        root.write("/usr/bin/" + program, "#!/bin/sh\necho " + program + " \"$@\" >>calls\n");
        std::filesystem::permissions(root.path("/usr/bin/" + program), std::filesystem::perms::owner_all);
    }
    // The refused name starts no program, so the expected calls below begin with the one for
    // "anna".
    EXPECT_FALSE(RestartCron("/x", "-r", true));
    EXPECT_TRUE(RestartCron("/x", "anna", true));
    EXPECT_EQ(root.read("calls"), "crontab anna " + root.path("/x") + "\nscp " + root.path("/x") +
                                      " twincpu:/x\nssh twincpu /usr/bin/crontab /x\n");
}

TEST(crontab, the_menu_creates_changes_and_deletes_lines) {
    // The '?' only repeats the prompt. The lines for first, second and third are accepted, 61 is
    // refused, and the comment and the PATH line are skipped. In the view, D deletes third and M
    // changes second: hour 24 is refused, so all six parts are asked again and "4,5" is accepted.
    // The input then ends, which closes the view and the menu.
    std::string typed =
        "?C\n1 1 * * * first\n# none\n61 * * * * bad\n1 1 * * * echo $PATH\n2 2 * * * second\n3 3 * * * "
        "third\n\n"
        "V\nD\nM\n\n24\n\n\n\n\n\n4,5\n\n\n\nchanged\n";
    std::FILE *input = fmemopen(typed.data(), typed.size(), "r");
    Cron_List list;
    list.lines.push_back({.line = "# kept"});
    std::string shown;
    const std::string errors = printed_by(
        [&] { shown = printed_by([&] {
                  cron_dialogue{input, stdout, stderr}.Manage_Schedule(list);
              }); },
        stderr);
    std::fclose(input);
    EXPECT_EQ(list.text(), "2 4-5 * * * changed\n1 1 * * * first\n# kept\n");
    EXPECT_EQ(errors, "Invalid value\nInvalid value\n");
    EXPECT_NE(shown.find("\tDay/Week  : * \n\tCommand   : third \n\n\t\tN(ext) D(elete) M(odify) E(nd) "),
              shown.npos);
    EXPECT_NE(shown.find("\tHours     : (2) : "), shown.npos);
}

}  // namespace
