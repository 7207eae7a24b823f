/*
 * Translates X.25 numbers through digit trees that hold references; a reference less
 * digit_tree::first_reference is the id of a record in a pool. One translator keeps pairs of
 * external and internal numbers, found from the external side and, with both_ways_, from the
 * internal side too. The other keeps addresses, and for each index the main address that leads
 * back. Changes take the change lock, look up what is there and then keep tree and pool in step.
 * Callers translate a whole number, or go on digit by digit by handing back the last status.
 */
#include "translator/x25_translators.h"

#include "base/byte.h"
#include "translator/change_lock.h"

namespace {

// Meaningful only for a number that was found: in a partial answer ref is a place in the tree and
// not a result.
int result_id(const c_Tsl_Number_Status &found) {
    return static_cast<int>(found.ref - digit_tree::first_reference);
}

// Nothing is in the way of a number when at most a shorter one is known.
bool is_new(const c_Tsl_Number_Status &present, const c_Tsl_Number &number) {
    // With 123 known, 1234 is new, because the look-up is found after 3 of its 4 digits. 123
    // itself is not new, as all its digits are used.
    return present.state == tsl_not_found ||
           (present.state == tsl_found && present.digits < number.Get_Length());
}

c_Tsl_Number_Status outcome(int state) { return {.state = byte(state)}; }

}  // namespace

void c_Xnc_Translator::add_pair(c_Xnc_Status &status) const {
    if (status.state != tsl_found) return;
    const number_pair &found = pairs_[result_id(status)];
    status.internal = found.internal;
    status.external = found.external;
}

c_Xnc_Status c_Xnc_Translator::translate(const c_Tsl_Number &number, bool exact, side from) const {
    c_Xnc_Status status(tree_.Tsl_Number(number, from));
    add_pair(status);
    // A look-up can be found at a shorter number. With exact set, 12345 that ends at 123 has used
    // 3 of 5 digits and is turned into tsl_not_found. The other fields stay filled, so the state
    // must be read first.
    if (exact && status.digits != number.Get_Length()) status.state = tsl_not_found;
    return status;
}

c_Xnc_Status c_Xnc_Translator::next_digit(const c_Xnc_Status &status, e_Digit_Enum digit, side from) const {
    c_Xnc_Status next(tree_.Tsl_Digit(status.ref, digit, from));
    // The tree is given only the place reached so far, so the count of digits has to be carried on
    // here.
    next.digits = status.digits + 1;
    add_pair(next);
    return next;
}

// The last argument is the side that the number comes from, and so the opposite of the side in the
// method's name.
c_Xnc_Status c_Xnc_Translator::To_Internal(const c_Tsl_Number &number, int exact) const {
    return translate(number, exact, external);
}
// Finds pairs only with both_ways_ set, since otherwise no internal number is entered in the tree.
c_Xnc_Status c_Xnc_Translator::To_External(const c_Tsl_Number &number, int exact) const {
    return translate(number, exact, internal);
}
c_Xnc_Status c_Xnc_Translator::Digit_To_Internal(const c_Xnc_Status &status, e_Digit_Enum digit) const {
    return next_digit(status, digit, external);
}
c_Xnc_Status c_Xnc_Translator::Digit_To_External(const c_Xnc_Status &status, e_Digit_Enum digit) const {
    return next_digit(status, digit, internal);
}

// Enters the number as the external one of a pair; of the status only the internal number is read.
c_Xnc_Status c_Xnc_Translator::Create_Number(const c_Tsl_Number &number, const c_Xnc_Status &status) {
    const change_lock lock(changes_);
    if (!lock) return outcome(tsl_locked);
    const auto outside = tree_.Tsl_Number(number, external);
    if (!is_new(outside, number) ||
        (both_ways_ && !is_new(tree_.Tsl_Number(status.internal, internal), status.internal)))
        return outcome(outside.state != tsl_not_found ? int{outside.state} : tsl_answer_refused);

    if (status.internal.Get_Length() > longest_number_) return outcome(tsl_answer_refused);
    // The pair is stored first because its id makes the reference that goes into the tree. Each
    // failure after this point has to release it again.
    const int id = pairs_.add({status.internal, number});
    if (id == 0) return outcome(tsl_no_room);
    c_Xnc_Status created;
    created.ref = digit_tree::first_reference + id;
    created.state = tree_.Create(number, created.ref, true, external);
    if (created.state != tsl_created) {
        pairs_.release(id);
        return outcome(created.state == tsl_no_room ? tsl_no_room : tsl_refused);
    }
    // Both numbers lead to the same reference, so one pair serves both directions. Without
    // both_ways_ the state is still tsl_created from the external entry, and the test below lets
    // it through.
    if (both_ways_) created.state = tree_.Create(status.internal, created.ref, true, internal);
    if (created.state != tsl_created) {
        pairs_.release(id);
        // The external number is already in the tree and must come out again, or it would lead to
        // a released pair.
        tree_.Cancel(number, true, external);
        return outcome(created.state == tsl_no_room ? tsl_no_room : tsl_answer_refused);
    }
    return created;
}

c_Xnc_Status c_Xnc_Translator::Modify_Number(const c_Tsl_Number &number, const c_Xnc_Status &status) {
    const change_lock lock(changes_);
    if (!lock) return outcome(tsl_locked);
    c_Xnc_Status modified = translate(number, true, external);
    if (modified.state != tsl_found) return modified;
    if (status.internal.Get_Length() > longest_number_) return outcome(tsl_answer_refused);
    if (both_ways_) {
        // The new internal number is entered before the old one is removed, so a refusal leaves
        // the pair as it was. Until the end of the method modified.internal is still the old
        // number, which the Cancel below needs.
        if (tree_.Create(status.internal, modified.ref, true, internal) != tsl_created)
            return outcome(tsl_answer_refused);
        if (tree_.Cancel(modified.internal, true, internal).state != tsl_deleted) {
            // The old number could not be removed, so the new one is taken out again and the pair
            // is left unchanged.
            tree_.Cancel(status.internal, true, internal);
            return outcome(tsl_inconsistent);
        }
    }
    // The reference stays the same, so the external entry in the tree needs no change.
    pairs_[result_id(modified)].internal = modified.internal = status.internal;
    modified.state = tsl_modified;
    return modified;
}

c_Xnc_Status c_Xnc_Translator::Delete_Number(const c_Tsl_Number &number) {
    const change_lock lock(changes_);
    if (!lock) return outcome(tsl_locked);
    // Read before anything is removed, because the internal number and the id of the pair are
    // needed after the external entry is gone.
    const c_Xnc_Status present = translate(number, true, external);
    if (present.state != tsl_found) return outcome(present.state);
    c_Xnc_Status deleted(tree_.Cancel(number, true, external));
    if (deleted.state != tsl_deleted) return deleted;
    if (both_ways_ && tree_.Cancel(present.internal, true, internal).state != tsl_deleted)
        deleted.state = tsl_inconsistent;
    pairs_.release(result_id(present));
    return deleted;
}

void c_Xnc_Addr_Translator::add_address(c_Xnc_Addr_Status &status) const {
    if (status.state != tsl_found) return;
    const physical_address &found = addresses_[result_id(status)];
    status.index = found.index;
    status.main = found.main;
    status.address = found.address;
}

c_Xnc_Addr_Status c_Xnc_Addr_Translator::To_Internal(const c_Tsl_Number &number, int exact) const {
    c_Xnc_Addr_Status status(tree_.Tsl_Number(number));
    add_address(status);
    if (exact && status.digits != number.Get_Length()) status.state = tsl_not_found;
    return status;
}

c_Xnc_Addr_Status c_Xnc_Addr_Translator::Digit_To_Internal(const c_Xnc_Addr_Status &status,
                                                           e_Digit_Enum digit) const {
    c_Xnc_Addr_Status next(tree_.Tsl_Digit(status.ref, digit));
    next.digits = status.digits + 1;
    add_address(next);
    return next;
}

c_Xnc_Addr_Status c_Xnc_Addr_Translator::To_External(int index) const {
    c_Xnc_Addr_Status status;
    if (!is_index(index) || main_addresses_[index] == 0) return status;
    // add_address works from ref and state, so both are set as if a look-up had found the main
    // address. The reference is cleared again before the status is returned.
    status.ref = digit_tree::first_reference + main_addresses_[index];
    status.state = tsl_found;
    add_address(status);
    status.ref = 0;
    return status;
}

c_Xnc_Addr_Status c_Xnc_Addr_Translator::Create_Number(const c_Tsl_Number &number,
                                                       const c_Xnc_Addr_Status &status) {
    const change_lock lock(changes_);
    if (!lock) return outcome(tsl_locked);
    const auto present = tree_.Tsl_Number(number);
    // Stricter than for pairs: a shorter address on the way is refused too, so no address is the
    // beginning of another.
    if (present.state != tsl_not_found) return outcome(present.state);
    const bool main = status.main != 0;
    // An index has at most one main address, and 0 in main_addresses_ means that it has none.
    if (main && (!is_index(status.index) || main_addresses_[status.index] != 0))
        return outcome(tsl_answer_refused);
    const int id = addresses_.add({status.index, status.main, number});
    if (id == 0) return outcome(tsl_no_room);
    const tsl_state state = tree_.Create(number, digit_tree::first_reference + id, false);
    if (state != tsl_created) {
        addresses_.release(id);
        return outcome(state == tsl_no_room ? tsl_no_room : tsl_refused);
    }
    // Set only when the tree has taken the number, so the failure above has nothing to undo here.
    if (main) main_addresses_[status.index] = id;
    return outcome(tsl_created);
}

c_Xnc_Addr_Status c_Xnc_Addr_Translator::Modify_Number(const c_Tsl_Number &number,
                                                       const c_Xnc_Addr_Status &status) {
    const change_lock lock(changes_);
    if (!lock) return outcome(tsl_locked);
    c_Xnc_Addr_Status modified = To_Internal(number, true);
    const int id = modified.ref != 0 ? result_id(modified) : 0;
    // Checked before the reference to the entry is formed, and before the state of the look-up: a
    // bad index gives tsl_answer_refused even for an unknown number.
    if (!is_index(status.index)) return outcome(tsl_answer_refused);
    int &main = main_addresses_[status.index];
    // Its own id is let through, so a main address can be modified and stay the main one.
    if (status.main != 0 && main != 0 && main != id) return outcome(tsl_answer_refused);
    if (modified.state != tsl_found) return modified;

    // The old entry is cleared before the new one is set, as both may be the same. If address 4
    // stays the main one of index 7, that entry goes from 4 to 0 and back to 4; in the other order
    // it would end as 0.
    if (modified.main != 0) main_addresses_[modified.index] = 0;
    if (status.main != 0) main = id;
    addresses_[id].index = modified.index = status.index;
    addresses_[id].main = modified.main = status.main;
    modified.state = tsl_modified;
    return modified;
}

c_Xnc_Addr_Status c_Xnc_Addr_Translator::Delete_Number(const c_Tsl_Number &number) {
    const change_lock lock(changes_);
    if (!lock) return outcome(tsl_locked);
    const c_Xnc_Addr_Status present = To_Internal(number, true);
    if (present.state != tsl_found) return outcome(present.state);
    const auto deleted = tree_.Cancel(number, false, 0);
    // Pool and main address are given up only once the tree has let the number go, so a failed
    // Cancel leaves the address whole.
    if (deleted.state == tsl_deleted) {
        addresses_.release(result_id(present));
        if (present.main != 0) main_addresses_[present.index] = 0;
    }
    return outcome(deleted.state);
}
