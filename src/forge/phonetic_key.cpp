// A name passes four lists of rules, one after the other, which turn its French spelling into sounds. At each
// letter the first rule that fits replaces what it covers.
#include "forge/phonetic_key.h"

#include <algorithm>
#include <cctype>
#include <span>

namespace {

// The first rule that fits at a place of the text writes its sound and moves on; where none fits, the
// character is copied. Of the characters after the place, the context says one after the other:
//
//   A       itself (any character that means nothing else here)
//   a       a letter or the point: the point marks the vowel before it as nasal or open
//   c v     a consonant, a vowel; Y is a vowel
//   _       the end of a word: a blank or the end of the text
//   $       the end of the text
//   [_c-HN] any of these, but not H and N
struct rule {
    std::string_view at;  // "^": only at the start of the text
    std::string_view context;
    std::string_view sound;
    int length;  // characters that the sound stands for
};

// Spelling to sound.
constexpr rule phonetic_pass1[] = {
    // clang-format off
    {"^N", "'", "E.N", 2},
    {"^N", "c", "E.N", 1},
    {" ", "N'", " E.N", 3},
    {" ", "Nc", " E.N", 2},
    {"'", "", "", 1},
    {"A", "E[c-N]", "E", 2},
    {"A", "IL_", "AY", 3},
    {"A", "ILL", "AY", 4},
    {"B", "EN_", "BE.N", 3},
    {"B", "OISc", "BWA", 4},
    {"C", "_", "K", 1},
    {"C", "[a-CEHIYZ]", "K", 1},
    {"C", "Cv", "CH", 2},
    {"C", "H[_LR]", "K", 2},
    {"C", "H[a-LR]", "CH", 2},
    {"C", "Z", "CH", 2},
    {"D", "ES[c-HS]", "DE", 3},
    {"D", "ESH", "DE", 4},
    {"E", "IL_", "E.Y", 3},
    {"E", "ILL", "E.Y", 4},
    {"E", "UIL_", "EUY", 4},
    {"E", "UILL", "EUY", 5},
    {"G", "E[_AEIOUY{}]", "J", 2},
    {"G", "Ec", "JE", 2},
    {"G", "[IY{}]", "J", 1},
    {"G", "ROS[c-S]", "GRO", 4},
    {"G", "U[AEIOU]", "G", 2},
    {"G", "UY[_c]", "GI", 3},
    {"G", "UYv", "GUIY", 3},
    {"H", "a", "", 1},
    {"I", "[AIOUY]", "Y", 1},
    {"I", "E_", "I", 2},
    {"I", "E[a-S]", "Y", 1},
    {"I", "ES_", "I", 3},
    {"I", "ESa", "YE", 2},
    {"I", "LL[AIOUY]", "IY", 3},
    {"I", "LLE_", "IL", 4},
    {"I", "LLEa", "IY", 3},
    {"I", "S_", "I", 2},
    {"M", "ONT[c-R]", "MO.", 4},
    {"N", "H", "N'", 2},
    {"O", "E[a-ILTU]", "EU", 2},
    {"O", "EIL_", "EUY", 4},
    {"O", "EILL", "EUY", 5},
    {"O", "ET", "EU", 2},
    {"O", "EU", "EU", 3},
    {"O", "UIL_", "OUY", 4},
    {"O", "UILL", "OUY", 5},
    {"P", "H", "F", 2},
    {"Q", "_", "K", 1},
    {"Q", "[a-U]", "K", 1},
    {"Q", "U", "K", 2},
    {"S", "CH", "CH", 3},
    {"S", "[HZ]", "CH", 2},
    {"W", "", "V", 1},
    {"Y", "[_c-NS]", "I", 1},
    {"Y", "E_", "I", 2},
    {"Y", "ES_", "I", 3},
    {"Y", "S", "I", 1},
    {"Z", "a", "S", 1},
    {"{", "_", "E.", 1},
    {"{", "a", "E", 1},
    // clang-format on
};

// Nasal and compound vowels.
constexpr rule phonetic_pass2[] = {
    // clang-format off
    {"^O", "Yv", "OY", 2},
    {"A", "AI", "AE.", 3},
    {"A", "[EO]N_", "A.", 3},
    {"A", "I_", "E.", 2},
    {"A", "IE_", "E.", 3},
    {"A", "IES_", "E.", 4},
    {"A", "IM_", "I.", 3},
    {"A", "IN[_c-HN]", "I.", 3},
    {"A", "M[c-M]", "A.", 2},
    {"A", "N[_c-HN]", "A.", 2},
    {"A", "U_", "O", 2},
    {"A", "U[a-X]", "O", 2},
    {"A", "UX_", "O", 3},
    {"A", "UXa", "OX", 3},
    {"E", "AN_", "A.", 3},
    {"E", "AN[a-N]", "A.", 3},
    {"E", "ANN", "AN", 4},
    {"E", "AU_", "O", 3},
    {"E", "AU[a-X]", "O", 3},
    {"E", "AUX_", "O", 4},
    {"E", "AUXa", "OX", 4},
    {"E", "I_", "E.", 2},
    {"E", "IN[_c-HN]", "I.", 3},
    {"E", "LL", "E.", 2},
    {"E", "M[c-M]", "A.", 2},
    {"E", "MM", "E.", 2},
    {"E", "N_", "I.", 2},
    {"E", "N[c-HNT]", "A.", 2},
    {"E", "NN", "E.", 2},
    {"E", "NT_", "A.", 3},
    {"E", "NT[a-S]", "A.", 2},
    {"E", "NTS_", "A.", 4},
    {"E", "RE_", "E.R", 3},
    {"E", "Sc", "E.", 1},
    {"E", "T[_TZ]", "E.", 2},
    {"E", "X", "E.X", 2},
    {"E", "Y_", "E.", 2},
    {"E", "Y[a-AEIOU]", "E.", 2},
    {"E", "Z_", "E.Q", 2},
    {"I", "M[c-M]", "I.", 2},
    {"I", "N[_c-HN]", "I.", 2},
    {"O", "E_", "WE.", 2},
    {"O", "E[a-INTUW]", "WE.", 2},
    {"O", "EN[_c-HN]", "WI.", 3},
    {"O", "IN[_c-HN]", "WI.", 3},
    {"O", "M[_c-M]", "O.", 2},
    {"O", "N[_c-HN]", "O.", 2},
    {"O", "T_", "O", 2},
    {"O", "Yv", "WAY", 2},
    {"Y", "N[_c-HN]", "I.", 2},
    {"Y", "N['AEHIOUY]", "IN", 2},
    {"}", "_", "E.", 1},
    {"}", "[a-S]", "E.", 1},
    {"}", "S_", "E.Q", 2},
    // clang-format on
};

// Particles join the name; consonants.
constexpr rule phonetic_pass3[] = {
    // clang-format off
    {"^D", "E [_a-L]", "DE", 3},
    {"^D", "E LA [_a]", "DELA", 6},
    {"^D", "E LAa", "DELA", 5},
    {"^D", "E LA$", "DELA", 5},
    {"^D", "ES ", "DE", 4},
    {"^D", "U ", "DU", 3},
    {"^L", "A ", "LA", 3},
    {"^L", "E ", "LE", 3},
    {"A", "A", "", 1},
    {"A", "Ic", "E.", 2},
    {"B", "[c-LRW]", "", 1},
    {"C", "[a-H]", "S", 1},
    {"D", "[c-DRTW]", "", 1},
    {"D", "Da", "D", 2},
    {"D", "T_", "TT", 2},
    {"E", "Ic", "E.", 2},
    {"E", "UN[_c-N]", "I.", 3},
    {"E", "UX_", "EU", 3},
    {"F", "F", "", 1},
    {"G", "[GJ]", "", 1},
    {"G", "Nv", "NY", 2},
    {"G", "Nc", "NYE", 2},
    {"J", "E[AEOY]", "J", 2},
    {"K", "K", "", 1},
    {"K", "S", "X", 2},
    {"L", "DS_", "", 3},
    {"L", "L", "", 1},
    {"M", "M", "", 1},
    {"N", "Na", "N", 2},
    {"O", "O", "", 1},
    {"P", "[c-LRW]", "", 1},
    {"R", "R", "", 1},
    {"S", "[c-KPSTW]", "", 1},
    {"S", "Sa", "S", 2},
    {"S", "T[IY]", "ST", 2},
    {"T", "[BCFGJKLMNPQVX]", "", 1},
    {"T", "D_", "TT", 2},
    {"T", "Ta", "T", 2},
    {"T", "YO.[_S]", "SYO.", 4},
    {"U", "N[_c-N]", "I.", 2},
    {"V", "[BFV]", "", 1},
    {"V", "[CDGHJKMNPQSTXZ]", "F", 1},
    {"X", "S", "X", 2},
    {"Y", "Y", "", 1},
    // clang-format on
};

// Silent endings.
constexpr rule phonetic_pass4[] = {
    // clang-format off
    {"'", "", "", 1},
    {".", "G_", ".G", 2},
    {"A", ".S_", "A.S", 3},
    {"C", "H_", "CH", 2},
    {"D", "_", "", 1},
    {"G", "_", "", 1},
    {"H", "_", "", 1},
    {"E", "_", "", 1},
    {"E", "._", "E", 2},
    {"E", ".Q", "E.S", 3},
    {"E", ".RK_", "E.R", 4},
    {"E", "E_", "E", 2},
    {"E", "R_", "E", 2},
    {"E", "RK_", "E.R", 3},
    {"E", "RS_", "E", 3},
    {"E", "S_", "", 2},
    {"L", "[DTX]_", "", 2},
    {"N", "G_", "NG", 2},
    {"O", "[AO]", "W", 1},
    {"O", "I_", "WA", 2},
    {"O", "I._", "WI.", 3},
    {"O", "I[a-ENX.]", "WA", 2},
    {"O", "IE", "WA", 2},
    {"O", "IN_", "WI.", 3},
    {"O", "INa", "WAN", 3},
    {"O", "IX_", "WA", 3},
    {"O", "IXa", "WAX", 3},
    {"O", "U[AEIOU]", "W", 2},
    {"O", "U[PX]_", "OU", 3},
    {"O", "UY", "OU", 2},
    {"S", "_", "", 1},
    {"S", "K_", "", 2},
    {"T", "_", "", 1},
    {"T", "[DT]", "T", 2},
    {"T", "S_", "", 2},
    {"T", "Sa", "S", 2},
    {"T", "Z_", "S", 2},
    {"V", "_", "F", 1},
    {"Z", "_", "S", 1},
    {"\\", "", "S", 1},
    // clang-format on
};

constexpr char end_of_text = '\0';

bool is_one(char character, char of) {
    constexpr std::string_view vowels = "AEIOUY";
    const bool letter = character >= 'A' && character <= 'Z';
    switch (of) {
        case 'a':
            return letter || character == '.';
        case 'c':
            return letter && vowels.find(character) == std::string_view::npos;
        case 'v':
            return vowels.find(character) != std::string_view::npos;
        case '_':
            return character == ' ' || character == end_of_text;
        case '$':
            return character == end_of_text;
        default:
            return character == of;
    }
}

bool is_in_set(char character, std::string_view set) {
    const std::size_t except = std::min(set.find('-'), set.size());
    bool inside = false;
    for (std::size_t i = 0; i < set.size(); ++i)
        if (i != except && is_one(character, set[i])) inside = i < except;
    return inside;
}

bool fits(std::string_view context, std::string_view text) {
    for (; !context.empty(); text.remove_prefix(text.empty() ? 0 : 1)) {
        const char character = text.empty() ? end_of_text : text[0];
        const std::size_t length = context[0] == '[' ? context.find(']') + 1 : 1;
        if (!(length == 1 ? is_one(character, context[0])
                          : is_in_set(character, context.substr(1, length - 2))))
            return false;
        context.remove_prefix(length);
    }
    return true;
}

std::string rewrite(std::span<const rule> rules, std::string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size();) {
        const rule *found = nullptr;
        for (const rule &each : rules)
            if (each.at.back() == text[i] && (each.at.size() == 1 || i == 0) &&
                fits(each.context, text.substr(i + 1))) {
                found = &each;
                break;
            }
        result += found != nullptr ? found->sound : text.substr(i, 1);
        i += found != nullptr ? found->length : 1;
    }
    return result;
}

}  // namespace

std::string phonetic_key(std::string_view name) {
    std::string text(name);
    for (const std::span<const rule> pass :
         {std::span<const rule>(phonetic_pass1), std::span<const rule>(phonetic_pass2),
          std::span<const rule>(phonetic_pass3), std::span<const rule>(phonetic_pass4)})
        text = rewrite(pass, text);
    return text;
}

name_keys directory_name_keys(std::string_view surname) {
    std::string name(surname);
    for (char &c : name) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
    const std::string key = phonetic_key(name).substr(0, 6);
    return {key, key.substr(0, 3)};
}
