// What the boards' firmware is told about lines, sound and tones: flat files of the database, written with it
// and chosen by its country.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"

// Lines of the R950 family (CPLCONF.dat).
inline std::uint8_t ssi_config;  // four switches, and a value in the upper half
inline std::array<std::uint8_t, 16> ssi_1_config;
inline std::uint8_t tif_config;
inline std::array<std::uint8_t, 2> tif_1_config;
inline std::uint8_t min_dial_dur;
inline std::array<std::uint8_t, 2> sli_config;

// The R970 family: its line parameters (CPLCONF.dat), and the terminals that its boards register.
struct r970_slot {
    std::int32_t neqt;  // -1: free
    std::uint8_t state;
};
struct r970_slots {
    bounded_array<r970_slot, 0, 47> slots;
    std::array<std::uint8_t, 2> flags;
};
struct r970_family {
    std::array<std::uint8_t, 68> parameters;
    r970_slots class_23, class_61;  // by the class of the terminals
};
inline r970_family *pt_R970 = nullptr;

// Sound of the sets and the analog boards (AUDIOPAR.dat): gain ladders of seven steps, and levels.
inline std::array<std::uint8_t, 7> handsfree_class1_box, handsfree_class2_box, handsfree_class3_box,
    handsfree_class4_box;
inline std::array<std::uint8_t, 7> loudspeaker_class1_box, loudspeaker_class2_box, loudspeaker_class3_box,
    loudspeaker_class4_box;
inline std::array<std::uint8_t, 10> audio_class1_box, audio_class2_box, audio_class3_box, audio_class4_box;
inline std::array<std::uint8_t, 4> audio_paths;
inline std::array<std::uint8_t, 6> audio_paths_Zcoupler, side_tone_num;
inline std::array<std::uint8_t, 7> audio_paths_recep, side_tone_anal;

inline std::array<std::uint8_t, 18> anal_config;  // analog boards (ANABOARD.dat)

// Detection of tones (DTOPAR.dat).
struct tone_detection {
    std::array<std::int16_t, 15> settings;
    std::array<std::array<std::int16_t, 5>, 4> groups;
};
inline tone_detection dton_config;

// Step: allocates pt_R970 with free slots and fills its parameters from CPLCONF.dat.
void ini_R970();
// Step: reads CPLCONF.dat and fills the line settings of the R950 family, ssi_config to sli_config.
void ini_migR950();
// Step: reads AUDIOPAR.dat and fills the gain ladders, audio paths and side tones.
void iniaudiopar();
// Step: reads ANABOARD.dat and fills anal_config.
void inianaboard();
// Step: reads DTOPAR.dat and fills dton_config.
void inidtopar();
