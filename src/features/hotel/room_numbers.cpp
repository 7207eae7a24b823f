/*
 * Converts between the whole numbers and character codes of the exchange and the short,
 * blank-filled forms used at the hotel. On the way out a prefix is stripped and the last digits
 * are kept; on the way in the prefix is put back unless the text already reaches a station. Both
 * directions leave numbers whole when the filter mode is `prefix_is_kept`. Texts pass through
 * tables, one of which is derived by inverting another.
 */
#include "features/hotel/room_numbers.h"

#include <algorithm>

#include "base/byte.h"
#include "base/text.h"
#include "features/calls/destination.h"
#include "features/hotel.h"
#include "texts/character_sets.h"

namespace {

constexpr std::size_t number_width = 8;

std::string translated(std::string text, const t_transcod_table &table) {
    for (char &character : text) character = static_cast<char>(table.translate(byte(character)));
    return text;
}

// Where two codes of the sets give one letter, the lower one is that letter itself.
t_transcod_table inverse_of(const t_transcod_table &table) {
    t_transcod_table inverse;
    const auto enter = [&](int from, int to) {
        // Codes without a position in the table are skipped.
        if (const int position = t_transcod_table::position_of(byte(from)); position >= 0)
            inverse.codes[position] = byte(to);
    };
    for (int code = 0; code <= UINT8_MAX; ++code) enter(code, code);
    // Runs downwards so that the lowest code is entered last and wins. The pass before has given
    // every position itself as default, which stays where no code leads to the letter.
    for (int code = UINT8_MAX; code >= 0; --code) enter(table.translate(byte(code)), code);
    return inverse;
}

}  // namespace

void Suppress_Pfx_Filter(BTYRQ_abpqmcdu_TA1D *number, const BTYRQ_abpqmcdu_TA1D &filter) {
    if (donhotel != nullptr && donhotel->prefix_filter_mode == prefix_is_kept) return;
    const std::string whole = text_of(*number), prefix = text_of(filter);
    if (whole.starts_with(prefix)) *number = conv_char_en_mcdu(whole.c_str() + prefix.size());
}

int room_number_length() { return donhotel != nullptr ? donhotel->Nb_Ch_Cli : int{number_width}; }

std::string conv_8Dig_5Dig_h(BTYRQ_abpqmcdu_TA1D number, bool filter) {
    if (filter) Suppress_Pfx_Filter(&number, hotel_computer.Pfx_Filter);
    // With a room length of 4, 39123 starts at 5 - 4 = 1 and gives 9123; a shorter number starts
    // at 0.
    std::string text = text_of(number).substr(std::max(number.length() - room_number_length(), 0));
    text.resize(number_width, ' ');
    return text;
}

std::string Trait_Pfx_Filter(std::string_view typed, const BTYRQ_abpqmcdu_TA1D &filter, int mode, bool keep,
                             bool enable) {
    // In a text of blanks alone nothing is found, and the limit then removes just its whole
    // length.
    typed.remove_prefix(std::min(typed.find_first_not_of(' '), typed.size()));
    const std::string text = sup_blank(std::string(typed.substr(0, number_width)).c_str());
    if (filter.empty() || mode == prefix_is_kept || !enable || keep) return text;
    const c_Tsl_Tsl_Status status = destination_of(text.c_str());
    // The station must use up all digits: with station 2001, 20011 still gets the prefix.
    if ((appel_poste_local(status) || appel_poste_client(status)) && status.digits == text.size())
        return text;
    const std::string whole = text_of(filter) + text;
    return whole.size() <= number_width ? whole : text;
}

std::string hot_jq_to_latin(std::string text) { return translated(std::move(text), kst_jq_qev_to_latin1); }

std::string hot_latin_to_jq(std::string text) {
    static const t_transcod_table kst_latin1_to_jq_qev = inverse_of(kst_jq_qev_to_latin1);
    return translated(std::move(text), kst_latin1_to_jq_qev);
}

std::string hot_jq_to_ascii_str(std::string text) {
    constexpr char small_phi = 3;  // the only letter below the codes of the table
    std::ranges::replace(text, small_phi, 'f');
    return translated(std::move(text), kst_jq_qev_to_ascii);
}
