// The languages that the exchange knows, by their number in its data. Texts, voice guides and files for the
// sets are named after them.
#pragma once

#include <string_view>

struct language {
    std::string_view name;   // of its files
    std::string_view iso;    // language and country
    std::string_view iso_3;  // language and country, the language in three letters
};

// clang-format off
inline constexpr language languages[] = {
    {"GEA", "\?\?-\?\?", "\?\?\?-\?\?"},
    {"FR0", "fr-FR", "fra-FR"},
    {"EN0", "en-GB", "eng-GB"},
    {"DE0", "de-DE", "deu-DE"},
    {"ES0", "es-ES", "esl-ES"},
    {"PT0", "pt-PT", "por-PT"},
    {"NL1", "nl-BE", "dut-BE"},
    {"DA0", "da-DK", "dan-DK"},
    {"IT0", "it-IT", "ita-IT"},
    {"DE1", "de-AT", "deu-AT"},
    {"SV0", "sv-SE", "sve-SE"},
    {"NO0", "no-NO", "nor-NO"},
    {"FR1", "fr-CH", "fra-CH"},
    {"CS0", "cs-CZ", "ces-CZ"},
    {"PL0", "pl-PL", "pol-PL"},
    {"HU0", "hu-HU", "hun-HU"},
    {"FI0", "fi-FI", "fin-FI"},
    {"PT1", "pt-BR", "por-BR"},
    {"NL0", "nl-NL", "dut-NL"},
    {"RU0", "ru-RU", "rus-RU"},
    {"RO0", "ro-RO", "ron-RO"},
    {"SK0", "sk-SK", "slk-SK"},
    {"GEA", "en-GB", "eng-GB"},
    {"ES1", "ca-ES", "cat-ES"},
    {"AS0", "en-AU", "eng-AU"},
    {"EE0", "et-EE", "est-EE"},
    {"LT0", "lt-LT", "lit-LT"},
    {"LV0", "lv-LV", "lav-LV"},
    {"HR0", "hr-HR", "\?\?\?-HR"},
    {"SI0", "sl-SI", "slv-SI"},
    {"GR0", "el-GR", "ell-GR"},
    {"TR0", "tr-TR", "tur-TR"},
    {"YU0", "sr-CS", "scr-CS"},
    {"DE2", "de-CH", "deu-CH"},
    {"IT1", "it-CH", "ita-CH"},
    {"REF", "\?\?-\?\?", "\?\?\?-\?\?"},
    {"US0", "en-US", "eng-US"},
    {"FR2", "fr-CA", "fra-CA"},
    {"AR0", "ar-AR", "ara-AR"},
    {"AR1", "\?\?-\?\?", "ara-\?\?"},
    {"BG0", "\?\?-\?\?", "bul-BG"},
    {"CA0", "zh-CN", "chi-\?\?"},
    {"KR0", "ko-KR", "kor-KR"},
    {"EG0", "\?\?-\?\?", "ara-EG"},
    {"EG1", "\?\?-\?\?", "ara-EG"},
    {"EN3", "\?\?-\?\?", "eng-EN"},
    {"IL0", "he-IL", "heb-IL"},
    {"IE0", "\?\?-\?\?", "gae-IE"},
    {"IS0", "\?\?-\?\?", "ice-IS"},
    {"JP0", "ja-JP", "jpn-JP"},
    {"MY0", "\?\?-\?\?", "may-MY"},
    {"MY1", "\?\?-\?\?", "may-MY"},
    {"CN0", "zh-CN", "chi-\?\?"},
    {"CN1", "zh-TW", "chi-\?\?"},
    {"ES2", "\?\?-\?\?", "esl-ES"},
    {"VN0", "\?\?-\?\?", "vie-VN"},
    {"XX0", "\?\?-\?\?", "\?\?\?-\?\?"},
    {"ES3", "es-VL", "es-VL"},
    {"XX2", "\?\?-\?\?", "\?\?\?-\?\?"},
    {"XX3", "\?\?-\?\?", "\?\?\?-\?\?"},
    {"XX4", "\?\?-\?\?", "\?\?\?-\?\?"},
};
// clang-format on

// The language with this number; the first of `languages` for a number that is none.
constexpr const language &language_of(int number) {
    return languages[number >= 0 && number < static_cast<int>(std::size(languages)) ? number : 0];
}
