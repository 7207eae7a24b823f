/*
 * Copies settings for the boards from flat files into global variables. Each step reads its file
 * into a record of fixed size and takes the values from fixed offsets, so the order of the copying
 * is the layout of the file. CPLCONF.dat serves two steps: the R950 settings end before offset 96,
 * where the R970 parameters begin. When a file can't be used, the settings that it would fill keep
 * their values.
 */
#include "hardware/audio/flat_files.h"

#include <algorithm>
#include <span>

#include "base/byte.h"
#include "base/fixed_file.h"
#include "base/incidents.h"
#include "check/data_file.h"

namespace {

// Both callers give up only on extent::none, so a short CPLCONF.dat is still used, while the other
// files must be whole.
extent read_line_parameters(fixed_record &file) {
    return read_data_file("CPLCONF.dat", table_number("CPLCONF.dat"), file);
}
constexpr int line_parameters_size = 200;

void ini_migR970() {
    constexpr int first_offset = 96;
    // Where the file's values go, in their order.
    constexpr std::uint8_t places[] = {57, 58, 59, 60, 61, 62, 63, 65, 66, 31, 32, 33, 34, 35, 37, 38, 39, 40,
                                       43, 44, 45, 46, 47, 49, 50, 51, 52, 53, 55, 56, 25, 27, 0,  2,  3,  4,
                                       5,  6,  7,  8,  9,  10, 11, 14, 17, 18, 19, 20, 21, 22, 23, 24};
    fixed_record file(line_parameters_size);
    if (read_line_parameters(file) == extent::none) return;
    int offset = first_offset;
    // One byte is taken from every second offset: 96 goes to place 57, 98 to 58 and 110 to 65. The
    // 52 values end at offset 198, inside the record of 200. Places not listed, such as 1 and 64,
    // are not written.
    for (const int place : places) {
        pt_R970->parameters[place] = file.get<std::uint8_t>(offset);
        offset += 2;
    }
}

}  // namespace

void ini_R970() {
    pt_R970 = newtel<r970_family>();
    if (pt_R970 == nullptr) return sgnalinc_newtel_pointer("pt_R970");
    ini_migR970();
    // Runs even when the file is missing, because ini_migR970 then returns only from itself.
    // Without it the slots would not be marked free.
    for (r970_slots *list : {&pt_R970->class_23, &pt_R970->class_61})
        std::fill(list->slots.begin(), list->slots.end(), r970_slot{-1, 0});
}

void ini_migR950() {
    fixed_record file(line_parameters_size);
    if (read_line_parameters(file) == extent::none) return;
    // This assignment clears the lower half, so it must come before the switches are added. A 3 at
    // offset 4 and switches 1, 0, 1, 1 give 0x3D.
    ssi_config = byte(file.get<std::uint8_t>(4) << 4);
    for (int i = 0; i < 4; ++i) ssi_config |= (file.get<std::uint8_t>(i) & 1) << i;

    // The others are 32-bit numbers of which a byte counts.
    int offset = 8;
    // Advances the shared offset, so the calls below must stay in the order of the file:
    // tif_config is at 72, min_dial_dur at 84 and the last of sli_config at 92.
    const auto take = [&](std::uint8_t &value) {
        value = file.get<std::uint8_t>(offset);
        offset += 4;
    };
    std::ranges::for_each(ssi_1_config, take);
    take(tif_config);
    std::ranges::for_each(tif_1_config, take);
    take(min_dial_dur);
    std::ranges::for_each(sli_config, take);
}

void iniaudiopar() {
    fixed_record file(126);
    if (read_data_file("AUDIOPAR.dat", table_number("AUDIOPAR.dat"), file) != extent::whole) return;
    // The spans refer to the global arrays themselves, so writing through them fills the settings.
    // The lengths add up to the 126 bytes of the record, and a changed array size would shift
    // everything after it.
    const std::span<std::uint8_t> in_order[] = {handsfree_class1_box,
                                                handsfree_class2_box,
                                                handsfree_class3_box,
                                                handsfree_class4_box,
                                                loudspeaker_class1_box,
                                                loudspeaker_class2_box,
                                                loudspeaker_class3_box,
                                                loudspeaker_class4_box,
                                                audio_class1_box,
                                                audio_class2_box,
                                                audio_class3_box,
                                                audio_class4_box,
                                                audio_paths,
                                                audio_paths_Zcoupler,
                                                side_tone_num,
                                                audio_paths_recep,
                                                side_tone_anal};
    int offset = 0;
    for (const std::span<std::uint8_t> values : in_order)
        for (std::uint8_t &value : values) value = file.get<std::uint8_t>(offset++);
}

void inianaboard() {
    // The array sets the record size, so the two can't drift apart.
    fixed_record file(anal_config.size());
    if (read_data_file("ANABOARD.dat", table_number("ANABOARD.dat"), file) != extent::whole) return;
    for (std::size_t i = 0; i < anal_config.size(); ++i) anal_config[i] = file.get<std::uint8_t>(i);
}

void inidtopar() {
    fixed_record file(70);
    if (read_data_file("DTOPAR.dat", table_number("DTOPAR.dat"), file) != extent::whole) return;
    int offset = 0;
    const auto take = [&](std::int16_t &value) {
        value = file.get<std::int16_t>(offset);
        offset += 2;
    };
    std::ranges::for_each(dton_config.settings, take);
    // The 15 settings take 30 bytes, so the groups start at offset 30 and follow each other every
    // 10 bytes, up to the 70 of the record.
    for (auto &group : dton_config.groups) std::ranges::for_each(group, take);
}
