/*
 * Runs cfgFile and the para_mao functions on real files below a temporary_root, which every test
 * creates first. The config_file tests compare what readParam returns with the bytes that
 * createFile and writeParam leave in config.mao. The hardware_parameters tests do the same for
 * read_para_mao and write_para_mao, where lines that are no parameters must survive an update.
 */
#include <gtest/gtest.h>

#include <climits>

#include "check/config_file.h"
#include "check/hardware_parameters.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

const std::string config_mao = "/KRV3data/mao/config.mao";

TEST(config_file, a_new_file_holds_the_defaults) {
    temporary_root root;
    cfgFile file;
    EXPECT_EQ(file.cfgOpen(), -1);
    // Reading works even after a failed cfgOpen: the defaults answer.
    EXPECT_EQ(file.readParam(20), 16);
    ASSERT_EQ(file.createFile(), 0);
    const std::string content = root.read(config_mao);
    // 40 fields of 8 bytes and the newline make 321.
    EXPECT_EQ(content.size(), 321u);
    // Parameter 20 starts at byte 19 * 8 = 152, so these 16 bytes are the defaults of 20 and 21:
    // 16 and 300.
    EXPECT_EQ(content.substr(19 * 8, 16), "0000001600000300");
    EXPECT_EQ(content.back(), '\n');
    EXPECT_EQ(cfgFile().createFile(), 0);  // by another process in the meantime
    EXPECT_EQ(root.read(config_mao), content);
}

TEST(config_file, parameters) {
    temporary_root root;
    // 18 fields of zeros put 777 into parameter 19, and the file ends there without a newline.
    root.write(config_mao, std::string(18 * 8, '0') + "00000777");
    cfgFile file;
    ASSERT_EQ(file.cfgOpen(), 0);
    EXPECT_EQ(file.readParam(19), 777);
    EXPECT_EQ(file.readParam(20), 16);  // not in the file
    EXPECT_EQ(file.readParam(99), 0);

    // Nine digits do not fit a field of eight; the refusal must leave the file's size alone.
    EXPECT_EQ(file.writeParam(2, 123456789), -1);
    EXPECT_EQ(file.writeParam(2, -1), -1);
    EXPECT_EQ(root.read(config_mao).size(), 19 * 8u);
    EXPECT_EQ(file.writeParam(22, 5), 0);
    // Writing 22 into a file that ends at 19 fills 20 and 21 with their defaults.
    EXPECT_EQ(root.read(config_mao).substr(18 * 8), "00000777000000160000030000000005\n");

    // Two fields of eight, "      7x" and "-0000001"; neither counts as a number.
    root.write(config_mao, "      7x-0000001");
    cfgFile damaged;
    ASSERT_EQ(damaged.cfgOpen(), 0);
    EXPECT_EQ(damaged.readParam(1), getDefaultParValue(1));
    EXPECT_EQ(damaged.readParam(2), getDefaultParValue(2));
}

TEST(config_file, writing_changes_one_parameter) {
    temporary_root root;
    cfgFile first, second;
    EXPECT_EQ(first.writeParam(2, 5), -1);
    EXPECT_EQ(root.read(config_mao), "") << "there was no file";

    ASSERT_EQ(first.createFile(), 0);
    std::string content = root.read(config_mao);
    EXPECT_EQ(second.writeParam(2, 5), 0);  // which has not read the file
    EXPECT_EQ(first.writeParam(4, 12345678), 0);
    // The value that second wrote is seen by first, because writeParam reads the file again.
    EXPECT_EQ(first.readParam(2), 5);
    content.replace(8, 8, "00000005").replace(24, 8, "12345678");
    EXPECT_EQ(root.read(config_mao), content);

    EXPECT_EQ(first.writeParam(43, 7), 0);
    // The newline after byte 320 gives way to 41 and 42, whose default is 0, then 43 and a new
    // newline.
    EXPECT_EQ(root.read(config_mao), content.substr(0, 320) + "000000000000000000000007\n");
}

TEST(hardware_parameters, lines) {
    temporary_root root;
    hardware_parameters parameters;
    read_para_mao(parameters, "/KRV3data/mao/hardware.mao");
    EXPECT_EQ(parameters[3], absent);

    root.write(
        "/KRV3data/mao/hardware.mao",
        "# PARA_MAO 1 1\nPARA_MAO 3 7\nPARA_MAO\t3  8 more\nPARA_MAOX 4 4\nPARA_MAO 25 7\nPARA_MAO 0 7\n"
        "PARA_MAO 5 x\nPARA_MAO 6 -2147483648\nPARA_MAO 24 1");
    read_para_mao(parameters, "/KRV3data/mao/hardware.mao");
    // Of the two lines for 3 the later one counts, though words follow its value. The numbers 0
    // and 25 are out of range, and the last line needs no newline.
    for (int n = 1; n <= 24; ++n)
        EXPECT_EQ(parameters[n], n == 3 ? 8 : n == 6 ? INT_MIN : n == 24 ? 1 : absent) << n;
}

TEST(hardware_parameters, updating_keeps_other_lines) {
    temporary_root root;
    const std::string path = "/KRV3data/mao/para_mao.tmp";
    hardware_parameters parameters;
    read_para_mao(parameters, path);
    parameters[2] = 500;
    write_para_mao(parameters, path);
    const std::string all = root.read(path);
    EXPECT_TRUE(all.starts_with("PARA_MAO 1\t-1\nPARA_MAO 2\t500\nPARA_MAO 3\t-1\n")) << all;
    EXPECT_EQ(std::count(all.begin(), all.end(), '\n'), 24);

    root.write(path, "a comment\nPARA_MAO  1  -1 kept\nPARA_MAO 2 4\nPARA_MAO 99 4\n");
    write_para_mao(parameters, path);
    // The line for 1 already has the right value and keeps its odd blanks and last word; only the
    // line for 2 is written anew.
    EXPECT_EQ(root.read(path), "a comment\nPARA_MAO  1  -1 kept\nPARA_MAO 2\t500\nPARA_MAO 99 4\n");

    const std::string printed = printed_by([&] { write_para_mao(parameters, "/no/such/file"); });
    EXPECT_EQ(printed, "Error opening file /no/such/file\n");
}

}  // namespace
