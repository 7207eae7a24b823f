/*
 * Keeps dialled numbers as paths of digits through a fixed table of nodes. A link in a node is
 * zero, the index of another node, or a result reference, told apart by value because references
 * lie above the highest node index. Creating a number moves a shorter number's result into a new
 * node, and cancelling moves it back, so a node stays only while longer numbers need it. The
 * parent link serves the climb back to a shorter number and, in released nodes, the chain of free
 * ones.
 */
#include "translator/digit_tree.h"

#include <algorithm>

#include "base/byte.h"

digit_tree::digit_tree(int roots, int longest_number, int nodes) { allocate(roots, longest_number, nodes); }

bool digit_tree::allocate(int roots, int longest_number, int nodes) {
    roots_ = std::max(roots, 1);
    longest_number_ = longest_number;
    // With nothing counted as used, clear() resets node 0 alone; the other nodes are taken as the
    // table delivers them.
    unused_ = 0;
    if (!nodes_.allocate(0, nodes - 1)) return false;
    clear();
    return true;
}

void digit_tree::clear() {
    // Nodes from unused_ on were never taken, so only those below it are reset.
    for (int index = 0; index < std::max<int>(unused_, 1); ++index) nodes_[index] = {};
    unused_ = roots_;
    free_ = 0;
    free_nodes_ = nodes_.highest() + 1 - roots_;
}

c_Tsl_Number_Status digit_tree::Tsl_Digit(std::uint32_t position, e_Digit_Enum digit, int root) const {
    if (!is_dial_digit(digit)) return {.ref = position, .state = tsl_refused};
    const auto roots = static_cast<std::uint32_t>(roots_);
    // A position that is a root, or no node in use, starts at the root: 0 does, and so does the
    // reference of a result already found.
    std::uint32_t here = position >= roots && position < unused_ ? position : root_node(root);
    const std::uint32_t next = nodes_[here].next[digit];
    if (is_result(next)) return {.ref = next, .digits = 1, .state = tsl_found};
    if (next != 0) return {.ref = next, .digits = 1, .state = tsl_partial, .def_ref = nodes_[next].own()};

    while (nodes_[here].own() == 0 && here >= roots) here = nodes_[here].parent;
    const std::uint8_t state = nodes_[here].own() != 0 ? tsl_found : tsl_not_found;
    return {.ref = nodes_[here].own(), .state = state};
}

tsl_state digit_tree::Create(const c_Tsl_Number &number, std::uint32_t reference, bool overwrite, int root) {
    const int length = number.Get_Length();
    if (length == 0) return tsl_empty_number;
    if (length > longest_number_) return tsl_refused;
    if (reference <= first_reference || reference > last_reference) return tsl_inconsistent;
    for (int i = 0; i < length; ++i)
        if (!is_dial_digit(number.Get_Digit(i))) return tsl_refused;

    node *const nodes = nodes_.begin();  // links lead to nodes, so only the root is tested
    node *here = &nodes_[root_node(root)];
    for (int i = 0; i < length; ++i) {
        const e_Digit_Enum digit = number.Get_Digit(i);
        const std::uint32_t next = here->next[digit];
        const bool last = i == length - 1;
        if (last && next == 0) {
            here->next[digit] = reference;
            return tsl_created;
        }
        if (last) {
            // The same number is refused even with overwrite; only a place where longer numbers
            // pass and none ends can still take a result.
            if (is_result(next) || nodes[next].own() != 0 || !overwrite) return tsl_already_present;
            nodes[next].next[digit_end] = reference;
            return tsl_created;
        }
        if (next != 0 && !is_result(next)) {
            here = nodes + next;
            continue;
        }
        if (next != 0 && !overwrite) return tsl_already_present;
        // From here on every digit but the last needs a node; counted before the first is taken, so that
        // there is nothing to undo.
        if (free_nodes_ < length - 1 - i) return tsl_no_room;
        const std::uint32_t taken = take_node(static_cast<std::uint32_t>(here - nodes));
        // Either zero or the result of a shorter number. With "12" stored, creating "123" moves
        // the result of "12" here, and the link for '2' now leads to this node.
        nodes[taken].next[digit_end] = next;
        here->next[digit] = taken;
        here = nodes + taken;
    }
    return tsl_inconsistent;
}

c_Tsl_Number_Status digit_tree::Cancel(const c_Tsl_Number &number, bool prefix, int root) {
    const int length = number.Get_Length();
    if (length == 0) return {.state = tsl_empty_number};
    const c_Tsl_Number_Status removed{.digits = byte(length), .state = tsl_deleted};

    std::uint32_t here = root_node(root);
    for (int i = 0; i < length; ++i) {
        if (!is_dial_digit(number.Get_Digit(i))) return {};
        const std::uint32_t next = nodes_[here].next[number.Get_Digit(i)];
        if (next == 0) return {};
        if (i == length - 1) {
            if (is_result(next)) break;
            if (!prefix || nodes_[next].own() == 0) return {};
            nodes_[next].next[digit_end] = 0;
            return removed;
        }
        if (is_result(next)) return {.ref = next, .digits = byte(i), .state = tsl_refused};
        here = next;
    }

    // A node that leads nowhere any more is given back, and the number that ended there ends in its parent.
    std::uint32_t left = 0;
    // Cancelling "123" beside "12" empties the node after "12", so the result of "12" goes back
    // into the link for '2' one node up. The climb stops at a node with another link, or at the
    // root, which is never released.
    for (int i = length - 1; i >= 0; --i) {
        node &at = nodes_[here];
        at.next[number.Get_Digit(i)] = left;
        if (i == 0 || std::any_of(at.next.begin() + 1, at.next.end(), [](auto next) { return next != 0; }))
            break;
        left = at.own();
        // Read before the release, which overwrites the parent with the chain of free nodes.
        const std::uint32_t parent = at.parent;
        release_node(here);
        here = parent;
    }
    return removed;
}

std::uint32_t digit_tree::take_node(std::uint32_t parent) {
    // Released nodes are used first. Zero ends their chain, since node 0 is a root and never
    // released. The caller has made sure that a node is free.
    std::uint32_t taken = free_;
    if (taken != 0)
        free_ = nodes_[taken].parent;
    else
        taken = unused_++;
    nodes_[taken].parent = parent;
    --free_nodes_;
    return taken;
}

void digit_tree::release_node(std::uint32_t released) {
    // Emptied here because take_node() sets only the parent and relies on the links being zero.
    nodes_[released] = {.next = {}, .parent = free_};
    free_ = released;
    ++free_nodes_;
}
