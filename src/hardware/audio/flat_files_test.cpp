#include "hardware/audio/flat_files.h"

#include <gtest/gtest.h>

#include "base/fixed_file.h"
#include "support/printed.h"
#include "support/temporary_root.h"

TEST(flat_files, line_parameters_keep_the_bits_that_count) {
    temporary_root root;
    fixed_record file(200);
    file.put<std::uint8_t>(3, 1);
    file.put<std::int32_t>(4, 0x1F);
    file.put<std::int32_t>(8, 0x101);  // the first of ssi_1_config
    file.put<std::int32_t>(92, 77);    // the last of sli_config
    file.put<std::int16_t>(96, 9);     // parameter 57 of the R970 family
    file.put<std::int16_t>(198, 2);    // its parameter 24
    root.write("CPLCONF.dat", std::string(file.bytes()));

    ini_migR950();
    EXPECT_EQ(ssi_config, 0xF8);
    EXPECT_EQ(ssi_1_config[0], 1);
    EXPECT_EQ(sli_config[1], 77);

    ini_R970();
    EXPECT_EQ(pt_R970->parameters[57], 9);
    EXPECT_EQ(pt_R970->parameters[24], 2);
    EXPECT_EQ(pt_R970->class_61.slots[47].neqt, -1);
}

TEST(flat_files, a_short_file_leaves_tone_detection_as_it_was) {
    temporary_root root;
    fixed_record file(70);
    file.put<std::int16_t>(0, 65);
    file.put<std::int16_t>(68, -4096);
    root.write("DTOPAR.dat", std::string(file.bytes()));
    inidtopar();
    EXPECT_EQ(dton_config.settings[0], 65);
    EXPECT_EQ(dton_config.groups[3][4], -4096);

    root.write("DTOPAR.dat", std::string(68, '\0'));
    EXPECT_EQ(printed_by(inidtopar), "ERROR 251 : FILE DTOPAR.dat errno=0 read\n");
    EXPECT_EQ(dton_config.settings[0], 65);
}
