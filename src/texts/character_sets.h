// The character sets of the displays. Accented letters, symbols and Greek letters have another code in each;
// a plain text names them by escapes:
//
//   \a'e     a letter with one of the accents ' ` ^ " ~ * / _ ,
//   \LBETA   a character by its name of four letters
//   \H82     a character by its hexadecimal code in set_jq_qev
//   \x05     the byte of the last digit
//   \n       a new line; \* and \? give nothing
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

enum character_set {
    set_ascii,   // the base letter without its accent
    set_jq_qev,  // digital and IP sets
    set_vt,      // terminals
    set_latin1,
    set_second_display,
    set_unused,
    character_set_count
};

// From the codes 5 to 31 and 128 to 255 of one set to those of another.
struct t_transcod_table {
    std::array<std::uint8_t, 155> codes{};  // for 128 to 255, then for 5 to 31

    // Where a code stands in `codes`; -1 for one that is the same in every set.
    static constexpr int position_of(std::uint8_t code) {
        if (code >= 128) return code - 128;
        return code >= 5 && code < 32 ? code + 123 : -1;
    }
    constexpr std::uint8_t translate(std::uint8_t code) const {
        return position_of(code) < 0 ? code : codes[position_of(code)];
    }
};
extern const t_transcod_table kst_jq_qev_to_ascii, kst_jq_qev_to_latin1, kst_jq_qev_to_vt;

// A row for each special character, with its code in each set. Row 0 stands for all that is unknown.
class t_keyset_table {
  public:
    using row_codes = std::array<std::uint8_t, character_set_count>;
    using all_rows = std::array<row_codes, 124>;

    constexpr explicit t_keyset_table(const all_rows &rows) : rows_(rows) {}
    // Asked by the running exchange.
    void init();  // back to the built-in codes

    // Replaces the character that stands in for a row: in set_ascii, and in each set that has only a
    // printable ASCII code for it.
    void change_default_char(int row, std::uint8_t character);

    // A row or a set that does not exist reads as the first.
    std::uint8_t code(int row, int set) const;

    static int give_accent_index(char accent);   // 0 to 8; -1 for what is no accent
    static int index(char accent, char letter);  // the row of an accented letter, 0 when there is none
    static int index_of_specif_char(std::string_view name);  // the row of a name, 0 when there is none
    std::uint8_t accentuate_char(char accent, char letter, int set) const;  // 0 when there is none
    std::uint8_t specif_char(std::string_view name, int set) const;

    // Codes that `from` does not have become the blank. False, and the table as it was, for a set that does
    // not exist and from set_ascii.
    bool load_transcod(t_transcod_table &table, int from, int to) const;

  private:
    all_rows rows_;
};
extern t_keyset_table tab_keyset;

// Asked by the running exchange.

// A code of set_jq_qev in set_ascii, set_vt or set_latin1; unchanged for any other set.
std::uint8_t translate_specif_code(std::uint8_t code, int set);

// Moves only the Nordic letters, the c with cedilla and the beta from set_jq_qev to set_vt.
std::uint8_t tabcode_from_jq_to_vt(int code);

// A text with its escapes replaced by the codes of a set, "?" for one that means nothing. Without the new
// line at its end, and cut to 128 characters.
std::string str_common_filter(std::string_view text, int set);
int str_filter_length(std::string_view text);
