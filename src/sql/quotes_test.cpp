/*
 * Checks quotes that are doubled under several size limits, among them 2, where only half a quote
 * would fit behind the l, and then undoubled.
 */
#include "sql/quotes.h"

#include <gtest/gtest.h>

namespace {

TEST(quotes, are_doubled_whole_or_not_at_all) {
    const struct {
        std::size_t size;
        const char *quoted;
    } cuts[] = {{std::string::npos, "l''eau"}, {4, "l''e"}, {3, "l''"}, {2, "l"}, {0, ""}};
    for (const auto &cut : cuts) EXPECT_EQ(conv_quotes("l'eau", cut.size), cut.quoted);
    EXPECT_EQ(Un_double_quotes("a''b'c'''"), "a'b'c''");
}

}  // namespace
