// The entries of a numbering discriminator: which one a dialled number belongs to.
//
// In an entry 'G' stands for any digit that no other entry names at its place, and 'F', at the end, for the
// end of dialling. A digit may be followed by pauses. Of several entries that fit, the one that names more
// digits is found; where it leads to nothing after all, the wildcard passed last is tried.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "translator/numbered_pool.h"

// The codes of everything that a discriminator answers.
enum discr_state : std::uint8_t {
    discr_not_found = 0,
    discr_syntax_error = 1,   // or an empty number
    discr_invalid_digit = 2,  // or a number that is too long, or hidden by a shorter one
    discr_result_refused = 3,
    discr_already_defined = 4,
    discr_partial = 5,  // more digits needed
    discr_pause = 6,    // a pause is to be observed, then more digits are needed
    discr_found = 7,
    discr_created = 8,
    discr_deleted = 9,
    discr_modified = 10,
    discr_no_nodes = 11,
    discr_no_results = 12,
    discr_locked = 13,
    discr_out_of_range = 16,  // the number of a result, or of pauses
};

// A number with pauses. In a text every 'T' or 'P' is a pause after the digit before it.
class c_Discr_Number {
  public:
    static constexpr int longest = 30;

    c_Discr_Number() = default;
    c_Discr_Number(const char *text);

    void Reset() { *this = {}; }
    int Get_Length() const { return length_; }
    e_Digit_Enum Get_Digit(int index) const { return index < longest ? digits_[index] : digit_end; }
    int Get_Pause(int index) const { return index < longest ? pauses_[index] : 0; }
    int last_pause() const { return length_ > 0 ? pauses_[length_ - 1] : 0; }

    // Writes the dial characters, without the pauses, and a closing zero: `text` has room for longest + 1.
    void Copy_Number(char *text) const {
        for (int i = 0; i < length_; ++i) *text++ = Cvt_Digit_Type_To_Char(digits_[i]);
        *text = 0;
    }

    void add(e_Digit_Enum digit);  // ignored when the number is full

  private:
    int length_ = 0;
    std::array<e_Digit_Enum, longest> digits_{};
    std::array<std::uint8_t, longest> pauses_{};
};

class discriminator_tree {
  public:
    static constexpr int most_nodes = 20000, most_results = 10000, most_pauses = 4;

    // Each root is a set of entries of its own. They count from 0, and one that is not there stands for 0.
    explicit discriminator_tree(int roots = 1, int longest_entry = c_Discr_Number::longest);

    struct match {
        discr_state state = discr_not_found;
        int result = 0;
        int pauses = 0;  // after the entry's last digit; partial: after the last one dialled
        int digits = 0;  // used
    };

    // created, syntax error, invalid digit (too long), out of range, already defined, no nodes. Two entries
    // that share a digit share its pauses. Only with `overwrite` may the entry begin another one, or another
    // begin it.
    discr_state Create(const c_Discr_Number &number, int result, bool overwrite, int root = 0);

    // Asked by the running exchange.

    // found, not found (also when the number only begins entries), syntax error. The pauses of the number do
    // not count.
    match find(const c_Discr_Number &number, bool wildcards, int root = 0) const;

    // Like `find`, for digits to which more may come: partial instead of not found when entries go on. An end
    // of dialling that no entry names is not found.
    match find_dialled(const c_Discr_Number &number, bool wildcards, int root = 0) const;

    // deleted, not found, syntax error, or invalid digit when a shorter entry is in the way. Only with
    // `prefix` is an entry found that begins longer ones; they stay.
    discr_state Delete(const c_Discr_Number &number, bool prefix, int root = 0);

    int free_nodes() const { return nodes_.free(); }

  private:
    struct branch {
        std::int16_t to = 0;  // a node; minus a result; nothing
        std::uint8_t pauses = 0;
        bool is_node() const { return to > 0; }
        bool is_result() const { return to < 0; }
    };
    // By digit code. The end digit has the result of the entry that ends here while longer ones go on.
    using node = std::array<branch, digit_G + 1>;

    int root_node(int root) const { return root >= 0 && root < roots_ ? root + 1 : 1; }
    match walk(int from, const c_Discr_Number &number, bool wildcards, bool more_may_come) const;
    discr_state remove(int from, const c_Discr_Number &number, int place, bool prefix);

    numbered_pool<node> nodes_{most_nodes};  // the first are the roots
    int roots_;
    int longest_entry_;
};
