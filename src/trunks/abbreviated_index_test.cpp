/*
 * Checks the index on a table of eight entries: sorting, inserting, removing, the longest match
 * and the change of a number. The helpers keep the two sides apart, as one writes only the table
 * and another changes only the index, so the test itself has to make them agree. Its steps build
 * on each other.
 */
#include "trunks/abbreviated_index.h"
#include "base/byte.h"

#include <gtest/gtest.h>

#include <string>

namespace {

class sorted_abbreviated_entries : public testing::Test {
  protected:
    static constexpr int capacity = 8;
    void SetUp() override {
        tchifabr.allocate(0, capacity - 1);
        tchifabr_sort.allocate(capacity);
    }
    static void store(int entry, const char *number) {
        tchifabr[entry].length = byte(compact(number, tchifabr[entry].numero));
    }
    static std::string order() {
        std::string numbers;
        for (int i = 0; i < tchifabr_sort.count; ++i) {
            // Read through the index, so the string shows its order and not that of the table.
            const abbreviated_number &entry = tchifabr[tchifabr_sort.entries[i]];
            numbers += NumpackToChar(entry.numero, entry.length) + " ";
        }
        return numbers;
    }
    static bool change(bool (*how)(const BTYRQ_numpack_TA1D &, int, int), int entry, const char *number) {
        BTYRQ_numpack_TA1D packed;
        const int length = compact(number, packed);
        return how(packed, length, entry);
    }
};

}  // namespace

TEST_F(sorted_abbreviated_entries, are_ordered_by_length_and_dial_characters) {
    const char *numbers[] = {"123", "45", "1234", "120", "12*", "12#", "0123456789012345678901234567"};
    // Seven of eight places: one insertion fits and the next finds the index full.
    for (int i = 0; i < 7; ++i) store(i, numbers[i]);
    Initialyze_Sorted_Abv_Entry();
    Run_Abv_Shell_Sort();
    // By character code '#' comes before '*', and both before the digits.
    EXPECT_EQ("45 12# 12* 120 123 1234 0123456789012345678901234567 ", order());

    store(7, "120");
    EXPECT_TRUE(change(Create_Sorted_Abv_Entry, 7, "120"));
    EXPECT_FALSE(change(Create_Sorted_Abv_Entry, 0, "120"));  // full
    // Entries 3 and 7 both have "120". Only 3 goes, so the second attempt fails while 7 keeps the
    // number in the order.
    EXPECT_TRUE(change(Delete_Sorted_Abv_Entry, 3, "120"));   // and not its equal
    EXPECT_FALSE(change(Delete_Sorted_Abv_Entry, 3, "120"));
    EXPECT_EQ("45 12# 12* 120 123 1234 0123456789012345678901234567 ", order());

    const auto longest = [](const char *dialled) {
        // These stay when nothing matches, hence -1+0 for "12".
        std::int16_t entry = -1, rest = 0;
        const BTYRQ_numunpack_TA1D number = ToNumunpack(dialled);
        Get_Sorted_Abv_Entry(number, static_cast<short>(number.length()), &entry, &rest);
        return std::to_string(entry) + "+" + std::to_string(rest);
    };
    EXPECT_EQ("2+1", longest("12345"));
    EXPECT_EQ("1+2", longest("4500"));
    EXPECT_EQ("-1+0", longest("12"));

    tchifabr[4].mcdu_disa = tchifabr[5].mcdu_disa = conv_char_en_mcdu("3100");
    // Entries 4 and 5 share 3100; the lower one is returned.
    EXPECT_EQ(4, get_idx_abr_with_numan(conv_char_en_mcdu("3100")));
    EXPECT_EQ(-1, get_idx_abr_with_numan(conv_char_en_mcdu("310")));

    const abbreviated_number old = tchifabr[1];
    BTYRQ_numpack_TA1D changed;
    ASSERT_EQ(5, compact("45000", changed));
    // Comes before the table is written, since the old place is found through the old number
    // there.
    EXPECT_TRUE(Modify_Sorted_Abv_Entry(old.numero, old.length, changed, 5, 1));
    store(1, "45000");
    EXPECT_EQ("12# 12* 120 123 1234 45000 0123456789012345678901234567 ", order());
}
