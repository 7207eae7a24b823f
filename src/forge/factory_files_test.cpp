/*
 * These tests write factory files beneath a temporary root, read them back through the two readers
 * and compare what comes out. Category records are turned into one line of text, so that a single
 * comparison covers their order, their values and the absence of others. Messages are captured
 * with `printed_by`, as a line or file that is passed over shows only there or in a missing
 * record.
 */
#include "forge/factory_files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sstream>

#include "base/host_path.h"
#include "check/countries.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

TEST(factory_files, are_named_by_kind_and_country) {
    // The extension goes with the kind, not with the country: `acc` here, `tel` for SUF below.
    EXPECT_EQ(factory_file_name(algeria, factory_kind::ACC), "/KRV3bin/fab/ACC_DZ.acc");
    EXPECT_EQ(factory_file_name(france, factory_kind::SUF), "/KRV3bin/fab/SUF_FR.tel");
    EXPECT_EQ(factory_file_name(out_of_use_20, factory_kind::ACC), "");
}

// Each record becomes `category:entry=night,day,reserve_1,reserve_2` and a space. "no file" stands
// for a reader that answered false, which an empty string could not be told from.
std::string categories(factory_kind kind, const char *builds = nullptr) {
    std::ostringstream records;
    const bool read = read_category_file(
        france, kind,
        [&records](const category_record &record) {
            records << record.category << ':' << record.entry << '=' << record.night << ',' << record.day
                    << ',' << record.reserve_1 << ',' << record.reserve_2 << ' ';
        },
        builds);
    return read ? records.str() : "no file";
}

TEST(factory_files, give_the_complete_records_of_categories) {
    const temporary_root root;
    EXPECT_EQ(categories(factory_kind::ACC), "no file");
    root.write("/KRV3bin/fab/ACC_FR.acc", "");
    EXPECT_EQ(categories(factory_kind::ACC), "no file");
    root.write("/KRV3bin/fab/ACC_FR.acc",
               "// CAT 9 KEY 9 AV 9\n"
               "CAT 3 KEY 1 AV 2\r\n"
               "CAT 3 KEY 1 NIGHT 2\n"  // incomplete
               "\tC 4 ---- K 1002 unknown N -1 D 0 R +1 S 5 // the rest\f"
               "CAT 99999999999 KEY 1 AV 2\n"  // no such number
               "CAT 5 KEY 1 AV 1" +
                   std::string(2100, ' ') +
                   "CAT 6\n"  // too long
                   "KEY 7 CAT 6 AV 1 NIGHT 0");
    // The line with CAT 5 is missing as a whole, although its record stands before the 2100
    // blanks. In the last line, which has no line end, AV 1 sets all four values and the later
    // NIGHT 0 changes the first: 0,1,1,1.
    EXPECT_EQ(categories(factory_kind::ACC), "3:1=2,2,2,2 4:1002=-1,0,1,5 6:7=0,1,1,1 ");
    root.write("/KRV3bin/fab/PUB_FR.pub", "CAT 0 AREA 3 AV 1\nCAT 0 KEY 4 AV 1\n");
    EXPECT_EQ(categories(factory_kind::PUB), "0:3=1,1,1,1 ");
}

TEST(factory_files, that_cannot_be_read_are_named_and_leave_the_defaults) {
    const temporary_root root;
    // A directory of that name is there but cannot be read as a file, which is told, unlike a
    // missing file.
    std::filesystem::create_directories(host_path("/KRV3bin/fab/ACC_FR.acc"));
    EXPECT_EQ(printed_by([] { EXPECT_EQ(categories(factory_kind::ACC), "no file"); }),
              "CV_DATA can not open input file /KRV3bin/fab/ACC_FR.acc\n");
}

TEST(factory_files, say_which_lines_are_none_and_keep_those_of_builds) {
    const temporary_root root;
    // The first line holds a complete record, but behind a word that is no tag, and so gives
    // nothing. The BUILD line counts as an error only while no file for builds is given.
    root.write("/KRV3bin/fab/ACC_FR.acc", " \tsomething CAT 3 KEY 1 AV 2\nBUILD=J2 603\nCAT 3 KEY 1 AV 2\n");
    std::string printed = printed_by([&] { EXPECT_EQ(categories(factory_kind::ACC), "3:1=2,2,2,2 "); });
    EXPECT_EQ(printed, "error no tag in : something CAT 3 KEY 1 AV 2\nerror no tag in : BUILD=J2 603\n");
    printed = printed_by([&] {
        EXPECT_EQ(categories(factory_kind::ACC, "builds"), "3:1=2,2,2,2 ");
        EXPECT_EQ(categories(factory_kind::ACC, "builds"), "3:1=2,2,2,2 ");
    });
    EXPECT_EQ(
        printed,
        "error no tag in : something CAT 3 KEY 1 AV 2\nSPEC output file builds exists and will be replaced\n"
        "error no tag in : something CAT 3 KEY 1 AV 2\n");
    // One line after two readings: the second replaces the file and does not append to it.
    EXPECT_EQ(root.read("builds"), "BUILD=J2 603\n");
}

TEST(factory_files, give_a_right_with_its_value_for_each_class) {
    const temporary_root root;
    std::string whole_list = "KEY 5 CAT";
    for (int i = 0; i < 256; ++i) whole_list += " 1";
    // Only the first and last lines give records: the second has no position and the third no
    // values. In the last, the 256 values fill the array, so KEY is read as a tag again and its 9
    // takes the place of the 5.
    root.write("/KRV3bin/fab/RIT_FR.tel", "KEY 4 CAT 1 2 3\nCAT 1 2 3\nKEY 6\n" + whole_list + " KEY 9\n");
    std::vector<right_record> records;
    EXPECT_TRUE(read_right_file(france, factory_kind::RIT,
                                [&](const right_record &each) { records.push_back(each); }));
    ASSERT_EQ(records.size(), 2u);
    EXPECT_EQ(records[0].position, 4);
    EXPECT_EQ(records[0].values[0] * 100 + records[0].values[1] * 10 + records[0].values[2], 123);
    EXPECT_EQ(records[0].values[3], 0);
    EXPECT_EQ(records[1].position, 9);  // a whole list ends by itself
    EXPECT_EQ(records[1].values[255], 1);
}

}  // namespace
