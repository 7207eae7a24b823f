/*
 * Stores the entries of a discriminator as paths of digits and finds the one that fits a dialled
 * number. Branches carry a node when positive, a result when negative and nothing when zero,
 * together with the pauses after the digit. One walk serves whole numbers and dialling in
 * progress, and can step back to a wildcard that it passed. Creating checks before it takes nodes;
 * deleting works recursively because nodes do not know their parents.
 */
#include "translator/discriminator/discriminator_tree.h"

#include <algorithm>

#include "base/byte.h"

namespace {

constexpr e_Digit_Enum wildcard = digit_G;
constexpr e_Digit_Enum end_of_dialling = digit_F;

// Digit codes index the branches of a node, so this test must come before a number is followed. An
// empty number fails too.
bool has_dial_digits_only(const c_Discr_Number &number) {
    for (int i = 0; i < number.Get_Length(); ++i)
        if (number.Get_Digit(i) == digit_end || number.Get_Digit(i) > digit_G) return false;
    return number.Get_Length() > 0;
}

// "12G4" and "12F" are entries; "G12", "12G", "F" and "1F2" are not. As a wildcard is never last,
// its branch leads to a node and never to a result. The first test also keeps an empty number from
// being read at index -1.
bool is_entry(const c_Discr_Number &number) {
    const int last = number.Get_Length() - 1;
    if (!has_dial_digits_only(number) || number.Get_Digit(0) == end_of_dialling) return false;
    if (number.Get_Digit(0) == wildcard || number.Get_Digit(last) == wildcard) return false;
    for (int i = 0; i < last; ++i)
        if (number.Get_Digit(i) == end_of_dialling) return false;
    return true;
}

}  // namespace

c_Discr_Number::c_Discr_Number(const char *text) {
    // Pauses before the first digit have no digit to belong to and are skipped. "12TT3" gives the
    // digits 1, 2, 3 with 0, 2 and 0 pauses.
    const auto is_pause = [](char character) { return character == 'T' || character == 'P'; };
    while (is_pause(*text)) ++text;
    while (*text != 0 && length_ < longest) {
        add(Cvt_Char_To_Digit_Type(*text++));
        // The count stops at 255 instead of wrapping to zero.
        for (; is_pause(*text); ++text) pauses_[length_ - 1] += pauses_[length_ - 1] < 255;
    }
}

void c_Discr_Number::add(e_Digit_Enum digit) {
    if (length_ < longest) digits_[length_++] = digit;
}

discriminator_tree::discriminator_tree(int roots, int longest_entry)
    : roots_(std::max(roots, 1)), longest_entry_(longest_entry) {
    // The roots are added first and so get the numbers from 1 on, which root_node() relies on.
    // Zero remains free to mean no branch.
    for (int i = 0; i < roots_; ++i) nodes_.add({});
}

// Follows named digits first and remembers the wildcards beside them. With "1234" and "1G35", the
// number "1235" goes through "123", finds no 5, returns to the wildcard after "1" with two digits
// used, and ends in "1G35".
discriminator_tree::match discriminator_tree::walk(int from, const c_Discr_Number &number, bool wildcards,
                                                   bool more_may_come) const {
    if (!has_dial_digits_only(number)) return {.state = discr_syntax_error};

    // Where the walk stands: a node, the digits that led there, and the shorter entry passed last.
    struct place {
        int node = 0;
        int digits = 0;
        branch shorter{};
        int shorter_digits = 0;
    };
    place here{from};
    // The places remembered lie at increasing digit counts, and stepping back removes the last, so
    // one for each digit is enough.
    std::array<place, c_Discr_Number::longest> passed_wildcards;
    int passed = 0;
    int pauses = 0;
    while (here.digits < number.Get_Length()) {
        const node &at = nodes_[here.node];
        if (at[digit_end].is_result()) {
            here.shorter = at[digit_end];
            here.shorter_digits = here.digits;
        }
        const e_Digit_Enum digit = number.Get_Digit(here.digits++);
        branch next = at[digit];
        const branch any_digit = wildcards ? at[wildcard] : branch{};
        if (next.to == 0) {
            // The end of dialling is no digit that a wildcard could stand for, so the walk gives
            // up at once, without trying a shorter entry.
            if (more_may_come && digit == end_of_dialling) return {};
            // A dialled 'G' is already on the wildcard branch and must not try it twice.
            next = any_digit;
        } else if (any_digit.is_node() && digit != wildcard) {
            passed_wildcards[passed++] = {any_digit.to, here.digits, here.shorter, here.shorter_digits};
        }
        if (next.is_result()) return {discr_found, -next.to, next.pauses, here.digits};
        if (next.is_node()) {
            here.node = next.to;
            pauses = next.pauses;
        } else if (passed > 0 && here.shorter_digits < passed_wildcards[passed - 1].digits) {
            here = passed_wildcards[--passed];
        } else if (here.shorter.is_result()) {
            return {discr_found, -here.shorter.to, here.shorter.pauses, here.shorter_digits};
        } else {
            return {};
        }
    }
    // The digits ended in a node. If no more can come, only an entry that ends exactly here
    // counts, not a shorter one passed earlier.
    if (more_may_come) return {discr_partial, 0, pauses, here.digits};
    const branch own = nodes_[here.node][digit_end];
    return own.is_result() ? match{discr_found, -own.to, own.pauses, here.digits} : match{};
}

discriminator_tree::match discriminator_tree::find(const c_Discr_Number &number, bool wildcards,
                                                   int root) const {
    return walk(root_node(root), number, wildcards, false);
}

discriminator_tree::match discriminator_tree::find_dialled(const c_Discr_Number &number, bool wildcards,
                                                           int root) const {
    return walk(root_node(root), number, wildcards, true);
}

discr_state discriminator_tree::Create(const c_Discr_Number &number, int result, bool overwrite, int root) {
    if (number.Get_Length() > longest_entry_) return discr_invalid_digit;
    if (result < 1 || result > most_results || number.last_pause() > most_pauses) return discr_out_of_range;
    if (!is_entry(number)) return discr_syntax_error;
    const branch entry_end{static_cast<std::int16_t>(-result), byte(number.last_pause())};
    const int last = number.Get_Length() - 1;
    int here = root_node(root);
    for (int i = 0; i <= last; ++i) {
        const e_Digit_Enum digit = number.Get_Digit(i);
        const auto pauses = byte(number.Get_Pause(i));
        const branch next = nodes_[here][digit];
        // A branch used by both entries can hold only one count of pauses: after "12T", "123" is a
        // syntax error but "12T3" fits. An entry that ends where longer ones go on keeps its
        // pauses with its own result instead.
        const bool shared = next.is_result() || (next.is_node() && i < last);
        if (shared && next.pauses != pauses) return discr_syntax_error;
        const bool begins_or_is_begun = i == last ? next.is_node() : next.is_result();
        if (begins_or_is_begun && !overwrite) return discr_already_defined;
        if (i == last) {
            // The result goes into the end digit of an existing node, or straight into the branch.
            // If that place is taken, the entry exists already, and overwrite does not replace it.
            branch &end = next.is_node() ? nodes_[next.to][digit_end] : nodes_[here][digit];
            if (end.to != 0) return discr_already_defined;
            end = entry_end;
            return discr_created;
        }
        if (next.is_node()) {
            here = next.to;
            continue;
        }
        // "1234" under an empty root needs three nodes at i = 0. Nothing has been changed yet, so
        // a refusal leaves the tree as it was.
        if (nodes_.free() < last - i) return discr_no_nodes;
        const int taken = nodes_.add({next});  // a shorter entry goes on ending here
        nodes_[here][digit] = {static_cast<std::int16_t>(taken), pauses};
        here = taken;
    }
    return discr_syntax_error;
}

discr_state discriminator_tree::Delete(const c_Discr_Number &number, bool prefix, int root) {
    return has_dial_digits_only(number) ? remove(root_node(root), number, 0, prefix) : discr_syntax_error;
}

// Removes the rest of the number below one node, then tidies on the way back. The references stay
// usable meanwhile because nothing is added to the pool.
discr_state discriminator_tree::remove(int from, const c_Discr_Number &number, int place, bool prefix) {
    branch &next = nodes_[from][number.Get_Digit(place)];
    const bool last = place == number.Get_Length() - 1;
    if (next.to == 0) return discr_not_found;
    if (next.is_result()) {
        if (!last) return discr_invalid_digit;
        next = {};
        return discr_deleted;
    }
    if (last) {
        branch &own = nodes_[next.to][digit_end];
        if (!prefix || own.to == 0) return discr_not_found;
        own = {};
        return discr_deleted;
    }
    const discr_state state = remove(next.to, number, place + 1, prefix);
    if (state != discr_deleted) return state;
    // A node that leads nowhere any more is given back; the entry that ended there ends in its parent.
    const node &emptied = nodes_[next.to];
    if (std::all_of(emptied.begin() + 1, emptied.end(), [](branch branch) { return branch.to == 0; })) {
        // Saved before the release. After deleting "123" beside "12", the result and pauses of
        // "12" move into the branch that led to this node.
        const branch left = emptied[digit_end];
        nodes_.release(next.to);
        next = left;
    }
    return state;
}
