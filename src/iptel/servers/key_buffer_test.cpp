#include "iptel/servers/key_buffer.h"

#include <gtest/gtest.h>

#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

using namespace std::string_literals;

TEST(key_buffer, keys_are_found_in_a_whole_file) {
    temporary_root root;
    root.write("file", std::string(70'000, '#') + "IP_CPU1=10.1.2.3 PORT=1234567890123\nEMPTY=");
    BTbuffer buffer;
    EXPECT_FALSE(buffer.LoadFile("missing"));
    ASSERT_TRUE(buffer.LoadFile("file"));
    std::string value;
    int number = 0;
    EXPECT_TRUE(buffer.GetKey("IP_CPU1=", value, 20));
    EXPECT_EQ(value, "10.1.2.3");
    EXPECT_TRUE(buffer.GetKey("IP_CPU1=", value, 20, 0, 70'010));
    EXPECT_EQ(value, "10");
    EXPECT_FALSE(buffer.GetKey("IP_CPU1=", value, 20, 70'001));
    EXPECT_TRUE(buffer.GetKey("PORT=", number));
    EXPECT_EQ(number, 123456789);
    EXPECT_TRUE(buffer.GetKey("EMPTY=", value, 20));
    EXPECT_EQ(value, "");
}

TEST(key_buffer, messages_are_built_and_walked) {
    temporary_root root;
    root.write("one", "\xab");
    root.write("two", "\xcd");
    BTbuffer buffer;
    EXPECT_FALSE(buffer.CreateMsg('!', 2));
    ASSERT_TRUE(buffer.CreateMsg('!', 16) && buffer.PutTLV(2, "N=7"));
    EXPECT_EQ(buffer.bytes(), "!\0\6\2\0\3N=7"s);
    EXPECT_FALSE(buffer.PutTLF(3, "missing", "two"));
    EXPECT_FALSE(buffer.PutTLV(3, std::string(65'524, 'x')));
    ASSERT_TRUE(buffer.PutTLF('1', "one", "two") && buffer.PutTLV(4, ""));
    EXPECT_EQ(printed_by([&] { buffer.PrintMsg(); }),
              "\n|21|000e|\n|02|0003|N=7\n|31|0002|abcd\n|04|0000|\ncomplete=1\n\n");

    int number = 0;
    EXPECT_TRUE(buffer.GetKeyInTLV(2, "N=", number));
    EXPECT_EQ(number, 7);  // without the tag that follows
    EXPECT_EQ(buffer.GetStrTLV('1', 2), "abcd");
    EXPECT_FALSE(buffer.GetTLV('1', 1));
    EXPECT_EQ(buffer.GetTLV(4, 0), "");

    buffer.StrCat("0\0\x09\5\0\6cut"s);
    EXPECT_FALSE(buffer.GetTLV(5, 9));
    buffer.DeleteFirstMsg();
    EXPECT_EQ(buffer.GetMsgType(), '0');
    EXPECT_FALSE(buffer.MsgComplete() || buffer.GetTLV(5, 9));
    buffer.GetNextMsg();
    EXPECT_TRUE(buffer.IsEmpty());
}

}  // namespace
