// Keys by which the directory finds a name from its sound, made for French spelling.
#pragma once

#include <string>
#include <string_view>

// The sound of a name in capital letters. Other characters than those of names are kept.
std::string phonetic_key(std::string_view name);

// What PHONEB holds beside a surname; its case doesn't matter.
struct name_keys {
    std::string Phonem;  // the first six characters of the sound
    std::string Pre_Ph;  // the first three characters of the sound
};
name_keys directory_name_keys(std::string_view surname);
