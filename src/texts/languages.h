// The languages that the exchange knows, by their number in its data. Texts, voice guides and files for the
// sets are named after them.
#pragma once

#include <string_view>

// One row of `languages`. The rows are filled by position, so the order of the members is the
// order of the values; two strings that change places would still compile. The views point to
// literals and stay valid for the whole run.
struct language {
    // Not unique: "GEA" names rows 0 and 22.
    std::string_view name;   // of its files
    std::string_view iso;    // language and country
    std::string_view iso_3;  // language and country, the language in three letters
    // None of them is the row number, and none leads back to one row: rows 0 and 2 both have 24,
    // 71 and 5.
    int Aff, gui, hot;       // its numbers in the lists of displays, of voice guides and of the hotel
    // Two separate sets of codes that must not be mixed: "NL" is Dutch (row 18) as a short code
    // but Flemish (row 6) as a vhe_code.
    std::string_view short_code, vhe_code;
    // They may differ: row 57 is "Spanish (Valencia)" in the one and "Valenciano" in the other.
    std::string_view MUL, intit;  // its two names in English
};

// clang-format off
inline constexpr language languages[] = {
    {"GEA", "\?\?-\?\?", "\?\?\?-\?\?", 24, 71, 5, "GEA", "ND", "Generic English", "Quorvan English"},
    {"FR0", "fr-FR", "fra-FR", 23, 70, 4, "F", "FR", "French", "French"},
    {"EN0", "en-GB", "eng-GB", 24, 71, 5, "GB", "EN", "English", "English"},
    {"DE0", "de-DE", "deu-DE", 25, 72, 6, "D", "DE", "German", "German"},
    {"ES0", "es-ES", "esl-ES", 26, 73, 7, "SP", "ES", "Spanish", "Spanish"},
    {"PT0", "pt-PT", "por-PT", 27, 74, 12, "P", "PT", "Portuguese", "Portuguese"},
    {"NL1", "nl-BE", "dut-BE", 28, 75, 9, "B", "NL", "Flemish", "Flemish"},
    {"DA0", "da-DK", "dan-DK", 45, 95, 10, "DK", "DA", "Danish", "Danish"},
    {"IT0", "it-IT", "ita-IT", 46, 96, 11, "I", "IT", "Italian", "Italian"},
    {"DE1", "de-AT", "deu-AT", 47, 97, 8, "AUT", "AT", "German (Austria)", "German (Austria)"},
    {"SV0", "sv-SE", "sve-SE", 59, 117, 20, "S", "SE", "Swedish", "Swedish"},
    {"NO0", "no-NO", "nor-NO", 54, 116, 14, "N", "NO", "Norvegian", "Norwegian"},
    {"FR1", "fr-CH", "fra-CH", 53, 118, 13, "CH", "FS", "French (Swiss)", "French (Swiss)"},
    {"CS0", "cs-CZ", "ces-CZ", 55, 119, 15, "TCH", "CZ", "Czech", "Czech"},
    {"PL0", "pl-PL", "pol-PL", 56, 120, 16, "PL", "PL", "Polish", "Polish"},
    {"HU0", "hu-HU", "hun-HU", 57, 121, 17, "H", "HU", "Hungarian", "Hungarian"},
    {"FI0", "fi-FI", "fin-FI", 58, 122, 18, "SF", "FI", "Finnish", "Finnish"},
    {"PT1", "pt-BR", "por-BR", 64, 123, 19, "BR", "BR", "Portuguese (Brazil)", "Portuguese (Brazil)"},
    {"NL0", "nl-NL", "dut-NL", 60, 124, 21, "NL", "HO", "Dutch", "Dutch"},
    {"RU0", "ru-RU", "rus-RU", 61, 125, 22, "SU", "RU", "Russian", "Russian"},
    {"RO0", "ro-RO", "ron-RO", 62, 126, 23, "RO", "RO", "Romanian", "Rumanian"},
    {"SK0", "sk-SK", "slk-SK", 63, 127, 24, "SLO", "SK", "Slovak", "Slovak"},
    {"GEA", "en-GB", "eng-GB", 65, 128, 25, "GEA", "GE", "Generic English", "Generic English"},
    {"ES1", "ca-ES", "cat-ES", 66, 150, 26, "CAT", "CL", "Catalan", "Catalan"},
    {"AS0", "en-AU", "eng-AU", 67, 151, 27, "AS", "AU", "English (Australia)", "English (Australia)"},
    {"EE0", "et-EE", "est-EE", 68, 152, 28, "EE", "EE", "Estonian", "Estonian"},
    {"LT0", "lt-LT", "lit-LT", 69, 153, 29, "LT", "LT", "Lithuanian", "Lithuanina"},
    {"LV0", "lv-LV", "lav-LV", 70, 154, 30, "LV", "LV", "Latvian", "Latvian"},
    {"HR0", "hr-HR", "\?\?\?-HR", 71, 155, 31, "HR", "HR", "Croat", "Croat"},
    {"SI0", "sl-SI", "slv-SI", 72, 156, 32, "SI", "SI", "Slovene", "Slovene"},
    {"GR0", "el-GR", "ell-GR", 73, 157, 33, "GR", "GR", "Greek", "Greek"},
    {"TR0", "tr-TR", "tur-TR", 83, 158, 34, "TR", "TR", "Turkish", "Turkish"},
    {"YU0", "sr-CS", "scr-CS", 84, 159, 35, "YU", "YG", "Yugoslavian", "Yugoslav"},
    {"DE2", "de-CH", "deu-CH", 86, 172, 36, "DE2", "GS", "German (Swiss)", "German (Swiss)"},
    {"IT1", "it-CH", "ita-CH", 87, 173, 37, "IT1", "IS", "Italian (Swiss)", "Italian (Swiss)"},
    {"REF", "\?\?-\?\?", "\?\?\?-\?\?", 88, 174, 38, "REF", "RF", "Reference", "Reference"},
    {"US0", "en-US", "eng-US", 89, 175, 39, "US0", "US",
     "English (United States)", "English (United States)"},
    {"FR2", "fr-CA", "fra-CA", 90, 176, 40, "FR2", "CF", "French (Canada)", "French (Canada)"},
    {"AR0", "ar-AR", "ara-AR", 91, 177, 41, "AR0", "AR", "Arabic (Male voice)", "Arabic (Male voice)"},
    {"AR1", "\?\?-\?\?", "ara-\?\?", 98, 182, 42, "AR1", "AF",
     "Arabic (Feminine voice)", "Arabic (Feminine voice)"},
    {"BG0", "\?\?-\?\?", "bul-BG", 99, 183, 43, "BG0", "BG", "Bulgarian", "Bulgarian"},
    {"CA0", "zh-CN", "chi-\?\?", 100, 184, 44, "CA0", "CS", "Cantonese", "Cantonese"},
    {"KR0", "ko-KR", "kor-KR", 101, 185, 45, "KR0", "KR", "Korean", "Korean"},
    {"EG0", "\?\?-\?\?", "ara-EG", 102, 186, 46, "EG0", "EG",
     "Egyptian (Male voice)", "Egyptian (Male voice)"},
    {"EG1", "\?\?-\?\?", "ara-EG", 103, 187, 47, "EG1", "EF",
     "Egyptian (Feminine voice)", "Egyptian (Feminine voice)"},
    {"EN3", "\?\?-\?\?", "eng-EN", 104, 188, 48, "EN3", "EA", "English (Africa)", "English (Africa)"},
    {"IL0", "he-IL", "heb-IL", 105, 189, 49, "IL0", "HE", "Hebrew", "Hebrew"},
    {"IE0", "\?\?-\?\?", "gae-IE", 106, 190, 50, "IE0", "IR", "Irish", "Irish"},
    {"IS0", "\?\?-\?\?", "ice-IS", 107, 191, 51, "IS0", "IL", "Icelandic", "Icelandic"},
    {"JP0", "ja-JP", "jpn-JP", 108, 192, 52, "JP0", "JP", "Japanese", "Japanese"},
    {"MY0", "\?\?-\?\?", "may-MY", 109, 193, 53, "MY0", "MY", "Malay", "Malay"},
    {"MY1", "\?\?-\?\?", "may-MY", 110, 194, 54, "MY1", "BM", "Bahasa Malay", "Bahasa Malay"},
    {"CN0", "zh-CN", "chi-\?\?", 111, 195, 55, "CN0", "CN", "Mandarin (China)", "Mandarin (China)"},
    {"CN1", "zh-TW", "chi-\?\?", 112, 196, 56, "CN1", "TW", "Mandarin (Taiwan)", "Mandarin (Taiwan)"},
    {"ES2", "\?\?-\?\?", "esl-ES", 113, 197, 57, "ES2", "SA", "Spanish (America)", "Spanish (America)"},
    {"VN0", "\?\?-\?\?", "vie-VN", 114, 198, 58, "VN0", "VN", "Vietnamese", "Vietnamese"},
    {"XX0", "\?\?-\?\?", "\?\?\?-\?\?", 115, 199, 59, "XX0", "X0", "Reserved 0", "Reserved 0"},
    {"ES3", "es-VL", "es-VL", 116, 200, 60, "ES3", "CA", "Spanish (Valencia)", "Valenciano"},
    {"XX2", "\?\?-\?\?", "\?\?\?-\?\?", 117, 201, 61, "XX2", "X2", "Reserved 2", "Reserved 2"},
    {"XX3", "\?\?-\?\?", "\?\?\?-\?\?", 118, 202, 62, "XX3", "X3", "Reserved 3", "Reserved 3"},
    {"XX4", "\?\?-\?\?", "\?\?\?-\?\?", 119, 203, 63, "XX4", "X4", "Reserved 4", "Reserved 4"},
};
// clang-format on

// The language with this number; the first of `languages` for a number that is none.
constexpr const language &language_of(int number) {
    // The size is cast so that both comparisons are between signed numbers. With 61 rows, 0 to 60
    // are taken as they are, while -1 and 61 give row 0. The reference is to the table itself and
    // stays valid.
    return languages[number >= 0 && number < static_cast<int>(std::size(languages)) ? number : 0];
}

// The columns of a language; a number that is none reads as language 0.
constexpr std::string_view uti_get_lang_name(int number) { return language_of(number).name; }
// A caller cannot tell from the result that a number was unknown: 99 gives 24, as do rows 0 and 2.
constexpr int uti_get_lang_Aff(int number) { return language_of(number).Aff; }
constexpr int uti_get_lang_gui(int number) { return language_of(number).gui; }
// Not the row number: row 57 gives 60.
constexpr int uti_get_lang_hot(int number) { return language_of(number).hot; }
// uti_comp_str_from_app leads back to the same number for every row from 1 on; row 0 gives "GEA",
// which leads to 22.
constexpr std::string_view uti_comp_str_from_idx(int number) { return language_of(number).short_code; }
// Do not search for this result with uti_comp_str_from_app: row 6 gives "NL", which is the short
// code of row 18.
constexpr std::string_view uti_comp_str_from_idx_vhe(int number) { return language_of(number).vhe_code; }
constexpr std::string_view uti_get_lang_MUL(int number) { return language_of(number).MUL; }
constexpr std::string_view uti_get_lang_intit(int number) { return language_of(number).intit; }

// Counts row 0 too, so the highest valid number is one less. A row added at the end is counted by
// itself; one put in between would renumber all those behind it.
constexpr int uti_get_lang_size() { return static_cast<int>(std::size(languages)); }

// The first language whose files have this name; -1 when there is none.
constexpr int uti_get_lang_idx_from_str(std::string_view name) {
    // Goes upwards, so of two rows with the same name the lower wins: "GEA" gives 0 and never 22.
    // The comparison is exact, capitals included.
    for (int number = 0; number < uti_get_lang_size(); ++number)
        if (languages[number].name == name) return number;
    // Test for it before asking for a column: there -1 would read as language 0.
    return -1;
}

// The first language from 1 on with this short code; 0 when there is none.
constexpr int uti_comp_str_from_app(std::string_view short_code) {
    // Row 0 is passed over, so that "GEA" gives 22 and 0 stays free to mean that nothing was
    // found.
    for (int number = 1; number < uti_get_lang_size(); ++number)
        if (languages[number].short_code == short_code) return number;
    // Unlike the -1 of uti_get_lang_idx_from_str this is a valid row: a caller that goes on
    // without a test gets the columns of language 0.
    return 0;
}
