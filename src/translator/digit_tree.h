// A tree of dialled digits: the result that belongs to a number, or to the longest number that it begins
// with.
//
// Each root is a numbering space of its own. A number of n digits needs at most n - 1 nodes, less those that
// it shares; the last digit holds the result, until a longer number needs a node there.
#pragma once

#include <array>
#include <cstdint>

#include "base/byte.h"
#include "base/remanent_table.h"
#include "translator/tsl_status.h"

class digit_tree {
  public:
    static constexpr std::uint32_t most_nodes = 200000;
    // A result's reference is its number in the pool of results (1 .. 150000) plus this.
    static constexpr std::uint32_t first_reference = most_nodes;
    static constexpr std::uint32_t last_reference = 350000;

    // A tree without nodes traps when it is used.
    constexpr digit_tree() = default;
    digit_tree(int roots, int longest_number, int nodes = most_nodes);
    digit_tree(const digit_tree &) = delete;
    digit_tree &operator=(const digit_tree &) = delete;
    ~digit_tree() { freetel(nodes_.begin()); }

    // An empty tree of so many nodes, the roots among them. False when memory is exhausted.
    bool allocate(int roots, int longest_number, int nodes);
    void clear();

    // found, with the digits of the stored number; not found, also for the mere beginning of longer numbers;
    // empty number.
    c_Tsl_Number_Status Tsl_Number(const c_Tsl_Number &number, int root = 0) const;

    // One digit more. `position` is the `ref` of the answer to the digit before, 0 to begin.
    c_Tsl_Number_Status Tsl_Digit(std::uint32_t position, e_Digit_Enum digit, int root = 0) const;

    // created, already present, empty number, refused (too long), no room, inconsistent (a bad reference).
    // Only with `overwrite` may the number begin another one, or another begin it. What is refused changes
    // nothing.
    tsl_state Create(const c_Tsl_Number &number, std::uint32_t reference, bool overwrite, int root = 0);

    // deleted, not found, refused (a shorter number is in the way), empty number. Only with `prefix` is a
    // number found that begins longer ones; they stay.
    c_Tsl_Number_Status Cancel(const c_Tsl_Number &number, bool prefix, int root);

    int free_nodes() const { return free_nodes_; }
    bool has_nodes() const { return nodes_.contains(0); }  // false: memory was exhausted

  private:
    // By digit code: nothing, a node, or a result. The end digit has the result of the number that ends here
    // while longer ones go on.
    struct node {
        std::array<std::uint32_t, digit_G + 1> next{};
        std::uint32_t parent = 0;  // of a released node: the one released before it

        std::uint32_t own() const { return next[digit_end]; }
    };

    static bool is_result(std::uint32_t value) { return value > first_reference; }
    // No other code has a place in a node.
    static bool is_dial_digit(e_Digit_Enum digit) { return digit > digit_end && digit <= digit_G; }

    std::uint32_t root_node(int root) const { return root >= 0 && root < roots_ ? root : 0; }
    std::uint32_t take_node(std::uint32_t parent);
    void release_node(std::uint32_t released);

    remanent_table<node> nodes_;
    std::uint32_t unused_ = 0;  // from here on no node has been taken yet
    std::uint32_t free_ = 0;    // the last released node; a root is never free
    int free_nodes_ = 0;
    int roots_ = 0;
    int longest_number_ = 0;
};

// Here because every loader asks it of every number.
inline c_Tsl_Number_Status digit_tree::Tsl_Number(const c_Tsl_Number &number, int root) const {
    const int length = number.Get_Length();
    if (length == 0) return {.state = tsl_empty_number};

    const node *const nodes = nodes_.begin();  // links lead to nodes, so only the root is tested
    const node *here = &nodes_[root_node(root)];
    std::uint32_t best = 0;
    std::uint8_t best_length = 0;
    for (std::uint8_t i = 0; i < length; ++i) {
        if (here->own() != 0) {
            best = here->own();
            best_length = i;
        }
        const e_Digit_Enum digit = number.Get_Digit(i);
        const std::uint32_t next = is_dial_digit(digit) ? here->next[digit] : 0;
        const std::uint8_t used = i + 1;
        if (is_result(next)) return {.ref = next, .digits = used, .state = tsl_found};
        if (next == 0) {
            if (best != 0) return {.ref = best, .digits = best_length, .state = tsl_found};
            return {.digits = used, .state = tsl_not_found};
        }
        here = nodes + next;
    }
    const std::uint8_t state = here->own() != 0 ? tsl_found : tsl_not_found;
    return {.ref = here->own(), .digits = byte(length), .state = state};
}
