/*
 * Holds the file class to exact bytes: what it writes is compared with a file spelled out below.
 * The same bytes with small changes then show which damage is noticed and which is let pass. The
 * last test replaces the memo and looks whether audio and checksum survive.
 */
#include "texts/wav_file.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/temporary_root.h"

namespace {

using namespace std::string_literals;

// 73 bytes, with chunks at 12, 38, 50 and 62; 0x41 is 73 - 8. The three audio bytes add up to 1 +
// 2 + 255 = 258, stored as 2 1, and a padding zero follows them.
const std::string three_bytes =
    "RIFF\x41\0\0\0WAVEfmt \x12\0\0\0\7\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0\0\0"
    "data\3\0\0\0\1\2\xff\0"
    "crc \4\0\0\0\2\1\0\0"
    "memo\3\0\0\0hi\0"s;

TEST(wav_file, is_written_with_sizes_checksum_and_memo) {
    temporary_root root;
    Wavfile file;
    EXPECT_FALSE(file.create("a", 1));
    EXPECT_FALSE(std::filesystem::exists("a"));
    ASSERT_TRUE(file.create("a", wav_mu_law) && file.add_data("\1\2") && file.add_data("\xff") &&
                file.close("hi"));
    EXPECT_EQ(root.read("a"), three_bytes);

    // An odd size, and longer than the 64 KiB that are read at once.
    const std::string audio(100'001, '\xff');
    ASSERT_TRUE(file.create("b", wav_four_bits) && file.add_data(audio) && file.close() && file.open("b"));
    EXPECT_FALSE(file.add_data("x"));
    EXPECT_TRUE(file.checkFileConsistency());
    EXPECT_EQ(file.info()->checksum, 255 * audio.size());
    EXPECT_EQ(file.read_memo(13), "Generated on");
    char start[2];
    ASSERT_TRUE(file.rewind_to_data_start() && file.get_data(start, 2));
    EXPECT_EQ(start[0], '\xff');
}

TEST(wav_file, damage_makes_it_inconsistent) {
    temporary_root root;
    // The size that would lead back is 0xfffffff8: added to 20 in 32 bits it gives 12, the same
    // chunk again. A memo of 4 bytes would end at 74, past the file, but the checksum stands
    // before it and is still found.
    const struct {
        const char *what;
        std::size_t offset;
        std::string bytes;
        bool consistent, has_info;
    } cases[] = {
        {"extra size", 36, "\5", true, true},
        {"audio", 46, "\2", false, true},
        {"size of the file", 4, "\x42", false, false},
        {"channels", 22, "\2", false, false},
        {"format tag", 20, "\x64", false, false},
        {"a size that would lead back", 16, "\xf8\xff\xff\xff", false, false},
        {"audio beyond the end", 42, "\x40", false, false},
        {"memo beyond the end", 66, "\4", true, true},
        {"no checksum", 50, "x", false, false},
    };
    for (const auto &each : cases) {
        root.write("a", std::string(three_bytes).replace(each.offset, each.bytes.size(), each.bytes));
        Wavfile file;
        ASSERT_TRUE(file.open("a"));
        EXPECT_EQ(file.checkFileConsistency(), each.consistent) << each.what;
        EXPECT_EQ(file.info().has_value(), each.has_info) << each.what;
    }
    Wavfile silent;
    ASSERT_TRUE(silent.create("a", wav_a_law) && silent.close() && silent.open("a"));
    EXPECT_FALSE(silent.checkFileConsistency());
    EXPECT_FALSE(silent.open("."));
}

TEST(wav_file, a_new_memo_leaves_the_other_chunks_whole) {
    temporary_root root;
    const std::string head = three_bytes.substr(0, 50), crc = three_bytes.substr(50, 12);
    // The header states 65, which fits only the first of the three files (73, 74 and 62 bytes);
    // update_memo writes the right size. In the second the checksum has to move behind the longer
    // memo.
    for (const std::string &chunks : {crc + "memo\3\0\0\0hi\0"s, "memo\3\0\0\0hi\0\0"s + crc, crc}) {
        root.write("a", head + chunks);
        Wavfile file;
        ASSERT_TRUE(file.open("a") && file.update_memo("ab\r\nc\r\nd"));
        EXPECT_EQ(file.read_memo(200), "ab c\r\nd");
        EXPECT_TRUE(file.checkFileConsistency());

        std::uint32_t sum = 0;
        ASSERT_TRUE(file.update_crc(5));
        EXPECT_FALSE(file.verify_crc(sum));
        EXPECT_EQ(sum, 258u);
    }
}

}  // namespace
