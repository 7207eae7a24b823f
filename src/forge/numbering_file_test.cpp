/*
 * Writes small plans for one country under a temporary root and compares the records handed over,
 * joined into one string, with the expected text. It first tells a missing or empty file from one
 * without records, then goes through single lines and separators, and ends with the limit on line
 * length.
 */
#include "forge/numbering_file.h"

#include <gtest/gtest.h>

#include "support/temporary_root.h"

namespace {

constexpr int france = 5;

// Each record becomes "number=type,subtype,info " with a blank after it; "no file" stands for a
// false result, which an empty string could not show.
std::string records() {
    std::string text;
    const bool read = read_numbering_file(france, [&text](const numbering_record &each) {
        text += each.number + '=' + std::to_string(each.type) + ',' + std::to_string(each.subtype) + ',' +
                std::to_string(each.info) + ' ';
    });
    return read ? text : "no file";
}

TEST(numbering_file, gives_the_complete_numbers_of_the_common_plan) {
    const temporary_root root;
    EXPECT_EQ(records(), "no file");
    const std::string path = "/KRV3bin/fab/NP_FR_00.np";
    root.write(path, "");
    EXPECT_EQ(records(), "no file");
    root.write(path, "// nothing here\n");
    EXPECT_EQ(records(), "");

    const struct {
        const char *line, *record;
    } cases[] = {
        {"N 5890 T 8 S 0 I 1", "5890=8,0,1 "},
        {"INFO 1 STYP 0 TYPE 8 NUMB 5890\r", "5890=8,0,1 "},
        {"N 5890 T 8 I 1", ""},
        {"T 8 S 0 I 1", ""},
        {"N 5890 T 8 S 0 A 1", ""},
        {"N 123456789 T 2 S 3", "12345678=2,3,0 "},
        {"N 1 T 2 S 3 // I 7", "1=2,3,0 "},
        {"N 1 word T 2 XT06 T S 3 XT01 9", "1=2,3,0 "},
        {"XTRA N 1 XT12 T 2 S 3", "1=2,3,0 "},
        {"N 1 T 2 S 3 I x", "1=2,3,0 "},
        {"N 1 T 2 S 3 I 65537", ""},
        {"N 1 T 8 S 256\nN 2 T 8 S 0 I 256\nN 3 T 8 S 255 I 255", "3=8,255,255 "},
        {"N 1 T 2 S 3\fN 2 T 2 S 4\n\nN 3 T 2 S 5", "1=2,3,0 2=2,4,0 3=2,5,0 "},
    };
    for (const auto &each : cases) {
        root.write(path, each.line);
        EXPECT_EQ(records(), each.record) << each.line;
    }
    // The 11 characters and 245 blanks make 256, one more than a line may have, so only the second
    // line counts.
    root.write(path, "N 1 T 2 S 3" + std::string(245, ' ') + "\nN 2 T 2 S 3");
    EXPECT_EQ(records(), "2=2,3,0 ");
}

}  // namespace
