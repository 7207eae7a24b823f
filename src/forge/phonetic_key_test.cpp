/*
 * Checks the two kinds of key by tables of example names: the sound of a whole name, and the two
 * cuts of it that the directory keeps. EXPECT_EQ lets the loop go on after a mismatch, and the
 * name streamed behind it tells which row failed.
 */
#include "forge/phonetic_key.h"

#include <gtest/gtest.h>

namespace {

TEST(phonetic_key, is_the_sound_of_the_whole_name) {
    const struct {
        const char *name, *sound;
    } cases[] = {
        {"BEAUMONT", "BOMO."},
        {"GAGNON", "GANYO."},
        {"DE LA FONTAINE", "DELAFO.TE.N"},
        {"RENAULT", "RENO"},
        {"NGUYEN", "E.NGUIYI."},
        {"N'GUYEN", "E.NGUIYI."},
        {"L'HERMITE", "LERMIT"},
        {"LA SALLE", "LASAL"},
        {"DE LORME", "D LORM"},  // joined only to LA or another letter
        {"DE LA", "DELA"},
        {"KLAUS 2", "KLO 2"},
        {"", ""},
    };
    for (const auto &each : cases) EXPECT_EQ(phonetic_key(each.name), each.sound) << each.name;
}

// The cut counts characters of the sound, dots included: DE LA FONTAINE sounds DELAFO.TE.N and is
// cut to DELAFO and DEL. A shorter sound stays as it is, without padding, as RENO does.
TEST(phonetic_key, is_cut_for_the_directory) {
    const struct {
        const char *name, *key, *prefix;
    } cases[] = {
        {"MARTIN", "MARTI.", "MAR"},
        {"DUPONT", "DUPO.", "DUP"},
        {"DURAND", "DURA.", "DUR"},
        {"LE GALL", "LEGAL", "LEG"},
        {"LEGALL", "LEGAL", "LEG"},
        {"BEAUMONT", "BOMO.", "BOM"},
        {"RENAULT", "RENO", "REN"},
        {"MOREAU", "MORO", "MOR"},
        {"CHRISTOPHE", "KRISTO", "KRI"},
        {"de la Fontaine", "DELAFO", "DEL"},
        {"GAGNON", "GANYO.", "GAN"},
        {"LEFEBVRE", "LEFEVR", "LEF"},
        {"Francois", "FRA.KW", "FRA"},
        {"NGUYEN", "E.NGUI", "E.N"},
        {"SMITH", "MIT", "MIT"},
        {"GARCIA", "GARSYA", "GAR"},
        {"", "", ""},
    };
    for (const auto &each : cases) {
        const name_keys keys = directory_name_keys(each.name);
        EXPECT_EQ(keys.Phonem, each.key) << each.name;
        EXPECT_EQ(keys.Pre_Ph, each.prefix) << each.name;
    }
}

}  // namespace
