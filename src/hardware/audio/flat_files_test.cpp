/*
 * Writes small binary files into a temporary root, runs the loader of each and compares the global
 * tables that it fills. Values are chosen to tell where they came from: single ones at known
 * offsets, or bytes equal to their own position. One loader runs twice, to show what a failed read
 * leaves of the first result.
 */
#include "hardware/audio/flat_files.h"

#include <gtest/gtest.h>

#include <span>

#include "base/fixed_file.h"
#include "support/printed.h"
#include "support/temporary_root.h"

TEST(flat_files, line_parameters_keep_the_bits_that_count) {
    temporary_root root;
    fixed_record file(200);
    file.put<std::uint8_t>(3, 1);
    file.put<std::int32_t>(4, 0x1F);
    // Only the low byte is kept: 0x101 is 256 + 1, and 1 is expected below.
    file.put<std::int32_t>(8, 0x101);  // the first of ssi_1_config
    file.put<std::int32_t>(92, 77);    // the last of sli_config
    // This value begins right behind the 32-bit one at 92. The file does not follow the parameter
    // numbers: 57 is here, 24 at the end.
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

    // Two bytes short, so the value at 68 is missing. Zeros would make a partial load visible:
    // settings[0] would turn from 65 to 0.
    root.write("DTOPAR.dat", std::string(68, '\0'));
    EXPECT_EQ(printed_by(inidtopar), "ERROR 251 : FILE DTOPAR.dat errno=0 read\n");
    EXPECT_EQ(dton_config.settings[0], 65);
}

TEST(flat_files, sound_is_read_value_by_value) {
    temporary_root root;
    std::string bytes;
    // Each byte holds its own offset, up to 125, so a loaded value names the place it was read
    // from.
    for (int value = 0; value < 126; ++value) bytes += static_cast<char>(value);
    root.write("AUDIOPAR.dat", bytes);
    root.write("ANABOARD.dat", bytes.substr(0, 18));
    iniaudiopar();
    inianaboard();
    // The number is the offset of the first value. The steps between them give the sizes, 7 bytes
    // for a handsfree or loudspeaker box and 10 for an audio_class box. anal_config starts again
    // at 0 because it comes from ANABOARD.dat.
    const std::pair<std::span<const std::uint8_t>, int> places[] = {{handsfree_class1_box, 0},
                                                                    {handsfree_class2_box, 7},
                                                                    {handsfree_class3_box, 14},
                                                                    {handsfree_class4_box, 21},
                                                                    {loudspeaker_class1_box, 28},
                                                                    {loudspeaker_class2_box, 35},
                                                                    {loudspeaker_class3_box, 42},
                                                                    {loudspeaker_class4_box, 49},
                                                                    {audio_class1_box, 56},
                                                                    {audio_class2_box, 66},
                                                                    {audio_class3_box, 76},
                                                                    {audio_class4_box, 86},
                                                                    {audio_paths, 96},
                                                                    {audio_paths_Zcoupler, 100},
                                                                    {side_tone_num, 106},
                                                                    {audio_paths_recep, 112},
                                                                    {side_tone_anal, 119},
                                                                    {anal_config, 0}};
    for (const auto &[values, first] : places) {
        EXPECT_EQ(values.front(), first);
        EXPECT_EQ(values.back(), first + static_cast<int>(values.size()) - 1);
    }
}
