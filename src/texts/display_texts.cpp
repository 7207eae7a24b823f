/*
 * Looks up display texts by message type, index and language, and maps usage languages and
 * countries to display languages. A language block is one run of bytes holding fixed-width
 * records; the position of each type's array in it is worked out at compile time from the list of
 * runs, and get_string_base then reads straight from that offset.
 */
#include "texts/display_texts.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <utility>

#include "check/countries.h"
#include "check/general_data.h"

namespace {

constexpr int last_type = 640;
constexpr struct {
    int first, last;
} without_texts[] = {{39, 39}, {48, 48}, {55, 55}, {68, 69}, {113, 125}, {130, 149}, {176, 179}, {217, 220}};

constexpr bool has_texts(int type) {
    return type >= 0 && type <= last_type &&
           std::none_of(std::begin(without_texts), std::end(without_texts),
                        [type](const auto &gap) { return type >= gap.first && type <= gap.last; });
}

// The message types in the order in which their arrays follow each other in a block.
constexpr struct {
    // The order matters, not the numbers: 221 to 228 stand between 79 and 80. Type 0 takes 9 * 22
    // = 198 bytes, so type 1 starts at 198.
    int first, last, count, width;
} type_runs[] = {
    {0, 0, 9, 22},      {1, 1, 11, 14},     {2, 2, 130, 22},     {3, 13, 25, 14},    {14, 14, 31, 16},
    {15, 15, 217, 8},   {16, 77, 23, 20},   {78, 78, 13, 22},    {79, 79, 4, 8},     {221, 221, 14, 22},
    {222, 226, 15, 14}, {227, 227, 17, 14}, {228, 228, 14, 18},  {80, 80, 16, 10},   {81, 111, 33, 26},
    {112, 112, 258, 8}, {113, 174, 33, 26}, {175, 175, 59, 26},  {180, 180, 6, 18},  {181, 214, 17, 22},
    {215, 215, 34, 8},  {216, 216, 2, 12},  {229, 229, 109, 42}, {230, 638, 27, 36}, {639, 639, 148, 36},
    {640, 640, 17, 22},
};

struct text_array {
    int count = 0, width = 0, offset = 0;
    constexpr std::size_t end() const { return offset + count * width; }
};
constexpr auto arrays = [] {
    std::array<text_array, last_type + 1> by_type;
    int offset = 0;
    for (const auto &run : type_runs)
        for (int type = run.first; type <= run.last; ++type) {
            // A type without texts takes no space and keeps a count of 0.
            if (!has_texts(type)) continue;
            by_type[type] = {run.count, run.width, offset};
            offset += run.count * run.width;
        }
    return by_type;
}();
// Type 640 comes last, so its end must be the size of the block; a wrong count or width stops the
// build.
static_assert(arrays[last_type].end() == sizeof(language_block));

template <class Numbers>
int first_index_of(int number, const Numbers &numbers) {
    // The first match wins; 0 means either the first entry or none found.
    const auto found = std::find(numbers.begin(), numbers.end(), number);
    return found == numbers.end() ? 0 : static_cast<int>(found - numbers.begin());
}

}  // namespace

string40 get_string_base(int type, int index, int language) {
    if (!has_texts(type)) __CHECK__();
    const text_array &array = arrays[type];
    if (index < 0 || index >= array.count) return "?";

    const char *record =
        lang[lang.contains(language) ? language : 0].data() + array.offset + index * array.width;
    constexpr int header_size = 2;
    // The length has 14 bits, low byte first; the top two bits of the second byte are masked off.
    // Bytes 0x2C 0x01 give 300, which a width of 22 then cuts to 20.
    const int length = static_cast<unsigned char>(record[0]) | (record[1] & 0x3F) << 8;
    return std::string_view(record + header_size, std::min(length, array.width - header_size));
}

display_context &get_context(int message_type, int variant) {
    static std::map<std::pair<int, int>, display_context> contexts;
    if (message_type < 0) trap();
    // Creates the context on first request; references stay valid as the map grows.
    return contexts[{message_type, variant}];
}

int Lang_to_DispLang(int usage_language) {
    // Usage languages count from 1, rows from 0.
    const int row = usage_language - 1;
    return usaglang.contains(row) ? usaglang[row].display_language : -1;
}

int Langout_to_DispLang() { return first_index_of(langout, displang); }

int Lang_of_Country(int country) { return first_index_of(row_of_country(country).own_language, displang); }
