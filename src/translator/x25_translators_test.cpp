/*
 * Runs the three translators through entering, looking up, changing and deleting numbers, and
 * checks the answers by their state and numbers. Each test makes its own translator on the
 * fixture's semaphore and then works on what its earlier steps entered, so the order of the steps
 * matters. The rows also touch the limits: more than 15 digits for a pair, 30 for an ISDN address,
 * and indexes just outside 0 to 255 for a physical one.
 */
#include "translator/x25_translators.h"

#include <gtest/gtest.h>

namespace {

// Room for 30 digits, the longest ISDN address, and the terminator up to which the string is
// built.
std::string text(const c_Tsl_Number &number) {
    char text[31];
    number.Copy_Number(text);
    return text;
}

c_Xnc_Status becomes(const char *internal) {
    c_Xnc_Status status;
    status.internal = internal;
    return status;
}

c_Xnc_Addr_Status stands_for(int index, bool main) {
    c_Xnc_Addr_Status status;
    status.index = static_cast<std::int16_t>(index);
    status.main = main;
    return status;
}

class x25_translators : public testing::Test {
  protected:
    // Made afresh for each test, so the semaphore that the first test leaves taken does not lock
    // the others.
    semaphore changes;
};

}  // namespace

TEST_F(x25_translators, pair_external_and_internal_numbers) {
    c_Xnc_Translator did(changes);
    // The rows run in order on one translator: "124" is refused only because the first row has
    // given 77 to "123".
    const struct {
        const char *external, *internal;
        int state;
    } rows[] = {
        {"123", "77", tsl_created},
        {"123", "78", tsl_found},
        {"124", "77", tsl_answer_refused},
        {"1234", "775", tsl_created},  // both begin with known ones
        {"1", "7", tsl_created},       // both begin known ones
        {"125", "1234567890123456", tsl_answer_refused},
        {"1234567890123456", "79", tsl_refused},
        {"", "79", tsl_empty_number},
        {"26", "", tsl_answer_refused},
    };
    for (const auto &row : rows)
        EXPECT_EQ(row.state, did.Create_Number(row.external, becomes(row.internal)).state)
            << row.external << ' ' << row.internal;
    // "1235" itself is unknown. Of the known numbers that it begins with, the longest counts:
    // "123", not "1".
    EXPECT_EQ("77", text(did.To_Internal("1235").internal));
    EXPECT_EQ(tsl_not_found, did.To_Internal("1235", 1).state);
    EXPECT_EQ("1234", text(did.To_External("775", 1).external));
    c_Xnc_Status by_digits;
    // Digit 1 finds "1". No known number goes on with 9, so the answer to the 1 is kept.
    for (const e_Digit_Enum digit : {digit_1, digit_9}) by_digits = did.Digit_To_Internal(by_digits, digit);
    EXPECT_EQ("7", text(by_digits.internal));
    by_digits.Reset();
    EXPECT_EQ("", text(by_digits.internal) + text(by_digits.external));

    // 775 belongs to "1234".
    EXPECT_EQ(tsl_answer_refused, did.Modify_Number("123", becomes("775")).state);
    EXPECT_EQ(tsl_modified, did.Modify_Number("123", becomes("80")).state);
    EXPECT_EQ("123", text(did.To_External("80", 1).external));
    // The change has also taken 77 off the internal side.
    EXPECT_EQ(tsl_not_found, did.To_External("77", 1).state);
    // A change needs the whole number; beginning with "123" is not enough.
    EXPECT_EQ(tsl_not_found, did.Modify_Number("1239", becomes("81")).state);

    for (const char *external : {"123", "1234", "1"})
        EXPECT_EQ(tsl_deleted, did.Delete_Number(external).state);
    int nodes, results;
    did.Occupation(&nodes, &results);
    // Only the two roots, external and internal, are still in use.
    EXPECT_EQ(digit_tree::most_nodes - 2, static_cast<std::uint32_t>(nodes));
    EXPECT_EQ(150000, results);

    // With the semaphore taken, a change is answered at once instead of waiting.
    changes.take();
    EXPECT_EQ(tsl_locked, did.Create_Number("5", becomes("6")).state);
}

TEST_F(x25_translators, let_isdn_numbers_share_an_internal_address) {
    c_Xnc_Isdn_Translator isdn(changes);
    EXPECT_EQ(tsl_created, isdn.Create_Number("123456789012345678901234567890", becomes("77")).state);
    // A translator for both ways would refuse this, as 77 is paired already.
    EXPECT_EQ(tsl_created, isdn.Create_Number("2", becomes("77")).state);
    EXPECT_EQ(tsl_modified, isdn.Modify_Number("2", becomes("78")).state);
    EXPECT_EQ("78", text(isdn.To_Internal("2", 1).internal));
    EXPECT_EQ(tsl_deleted, isdn.Delete_Number("2").state);
}

TEST_F(x25_translators, give_each_physical_address_one_main_address) {
    c_Xnc_Addr_Translator addresses(changes);
    // No address may begin another here: "1234" is answered with the known "123", and "12" is
    // refused because "123" and "124" begin with it.
    const struct {
        const char *address;
        int index;
        bool main;
        int state;
    } rows[] = {
        {"123", 5, true, tsl_created},       {"124", 5, true, tsl_answer_refused},
        {"124", 5, false, tsl_created},      {"1234", 6, false, tsl_found},
        {"12", 6, false, tsl_refused},       {"9", 256, true, tsl_answer_refused},
        {"9", -1, true, tsl_answer_refused}, {"125", 7, true, tsl_created},
    };
    for (const auto &row : rows)
        EXPECT_EQ(row.state, addresses.Create_Number(row.address, stands_for(row.index, row.main)).state)
            << row.address;
    EXPECT_EQ("123", text(addresses.To_External(5).address));
    // Index 6 has no address yet; -1 and 256 lie outside the table.
    for (const int index : {-1, 6, 256}) EXPECT_EQ(tsl_not_found, addresses.To_External(index).state);
    EXPECT_EQ(5, addresses.To_Internal("124", 1).index);

    // "125" is the main address of 7.
    EXPECT_EQ(tsl_answer_refused, addresses.Modify_Number("124", stands_for(7, true)).state);
    EXPECT_EQ(0U, addresses.To_External(5).ref);
    // The index is checked before the address is looked up: 300 is refused although "999" is
    // unknown, while 30 gets as far as the search.
    EXPECT_EQ(tsl_answer_refused, addresses.Modify_Number("999", stands_for(300, false)).state);
    EXPECT_EQ(tsl_not_found, addresses.Modify_Number("999", stands_for(30, true)).state);
    EXPECT_EQ(tsl_modified, addresses.Modify_Number("124", stands_for(6, false)).state);
    EXPECT_EQ("123", text(addresses.To_External(5).address));
    // The main address moves along with the index: 5 loses it and 8 gains it.
    EXPECT_EQ(tsl_modified, addresses.Modify_Number("123", stands_for(8, true)).state);
    EXPECT_EQ(tsl_not_found, addresses.To_External(5).state);
    EXPECT_EQ("123", text(addresses.To_External(8).address));
    EXPECT_EQ(tsl_deleted, addresses.Delete_Number("123").state);
    EXPECT_EQ(tsl_not_found, addresses.To_External(8).state);
}
