#include "texts/display_texts.h"

#include <algorithm>
#include <iterator>

#include "check/general_data.h"

namespace {

constexpr int last_type = 640;
constexpr struct {
    int first, last;
} without_texts[] = {{39, 39}, {48, 48}, {55, 55}, {68, 69}, {113, 125}, {130, 149}, {176, 179}, {217, 220}};

bool has_texts(int type) {
    return type >= 0 && type <= last_type &&
           std::none_of(std::begin(without_texts), std::end(without_texts),
                        [type](const auto &gap) { return type >= gap.first && type <= gap.last; });
}

// Where the texts of a type stand in the block of a language. Those of the types that are not listed cannot
// be found there: they are empty.
struct text_array {
    int type, count, width, offset;
};
constexpr text_array arrays[] = {
    {0, 9, 22, 0},        {1, 11, 14, 198},     {2, 130, 22, 352},      {15, 217, 8, 7558},
    {79, 4, 8, 35800},    {80, 16, 10, 37680},  {180, 6, 18, 92918},    {216, 2, 12, 106014},
    {221, 14, 22, 35832}, {228, 14, 18, 37428}, {229, 109, 42, 106038}, {640, 17, 22, 513492},
};

template <class Numbers>
int first_index_of(int number, const Numbers &numbers) {
    const auto found = std::find(numbers.begin(), numbers.end(), number);
    return found == numbers.end() ? 0 : static_cast<int>(found - numbers.begin());
}

}  // namespace

string40 get_string_base(int type, int index, int language) {
    if (!has_texts(type)) __CHECK__();
    const auto array = std::find_if(std::begin(arrays), std::end(arrays),
                                    [type](const text_array &each) { return each.type == type; });
    if (array == std::end(arrays)) return "";
    if (index < 0 || index >= array->count) return "?";

    const char *record =
        lang[lang.contains(language) ? language : 0].data() + array->offset + index * array->width;
    constexpr int header_size = 2;
    const int length = static_cast<unsigned char>(record[0]) | (record[1] & 0x3F) << 8;
    return std::string_view(record + header_size, std::min(length, array->width - header_size));
}

int Lang_to_DispLang(int usage_language) {
    const int row = usage_language - 1;
    return usaglang.contains(row) ? usaglang[row].display_language : -1;
}

int Langout_to_DispLang() { return first_index_of(langout, displang); }

int Lang_of_Country(int country) {
    constexpr int languages[] = {0, 9, 6, 7, 2, 1, 3, 8, 5, 15, 14, 13, 13, 11, 10};
    const bool known = country >= 0 && country < static_cast<int>(std::size(languages));
    return first_index_of(known ? languages[country] : 0, displang);
}
