/*
 * Answers which entry of a numbering discriminator a number belongs to, and lets entries be
 * created, modified and deleted. The tree finds only the number of a result; the data behind it
 * lies in a pool beside the tree, and the two are changed together under a lock. Dialling digit by
 * digit carries the digits so far in the status, which the caller hands back each time. At
 * loading, the discriminators must exist before their entries are read.
 */
#include "translator/discriminator/numbering_discriminator.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "base/text.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "check/row_loop.h"
#include "schema/numbering.h"
#include "translator/change_lock.h"
#include "translator/tsl_status.h"

namespace {

c_Discr_Status outcome(discr_state state) {
    c_Discr_Status status;
    status.state = state;
    return status;
}

// The length is limited to 30, except for the special value any_length.
bool is_valid(const c_Discr_RefStatus &result) {
    return result.area >= 0 && result.route <= 32000 && result.scheduler <= 127 &&
           (result.dgtnbr <= 30 || result.dgtnbr == any_length);
}

// Null when the id lies outside the table or its place is empty; the callers then answer with a
// default status.
const c_Numbering_Discriminator *discriminator(int id) {
    return DiscrNum.contains(id) ? DiscrNum[id].get() : nullptr;
}

}  // namespace

c_Discr_Status c_Numbering_Discriminator::answer(const discriminator_tree::match &match) const {
    c_Discr_Status status;
    // Only a found match has the number of a result. The copy comes first, because the fields set
    // below belong to this answer.
    if (match.state == discr_found) static_cast<c_Discr_RefStatus &>(status) = results_[match.result];
    status.state = match.state;
    status.digits = byte(match.digits);
    status.pauses = byte(match.pauses);
    status.pause = match.state == discr_found && !several_pauses_ && match.pauses != 0;
    return status;
}

c_Discr_Status c_Numbering_Discriminator::Tsl_Number(const c_Discr_Number &number, int exact,
                                                     bool wildcards) const {
    c_Discr_Status status = answer(tree_.find(number, wildcards));
    // The tree is content when an entry fits the beginning: "12" is found for "1234" with two
    // digits used. An exact question turns that into not found.
    if (exact && status.state == discr_found && status.digits < number.Get_Length())
        status.state = discr_not_found;
    return status;
}

c_Discr_Status c_Numbering_Discriminator::Tsl_Digit(e_Digit_Enum digit, const c_Discr_Status &status,
                                                    bool wildcards) const {
    if (digit == digit_end || digit == digit_invalid) {
        // The earlier status goes back with its digits unchanged, so dialling can continue from it
        // after the bad digit.
        c_Discr_Status refused = status;
        refused.state = discr_invalid_digit;
        return refused;
    }
    // The walk starts again from the first digit each time, since a later digit may send it back
    // to a wildcard.
    c_Discr_Number dialled = status.dialled;
    dialled.add(digit);
    c_Discr_Status next = answer(tree_.find_dialled(dialled, wildcards));
    if (next.state == discr_partial) {
        // Asks whether the number would be complete if dialling ended now. With "12F" and "123",
        // the digits "12" give the result of "12F", still marked partial because a 3 may follow.
        c_Discr_Number ended = dialled;
        ended.add(digit_F);
        const c_Discr_Status whole = answer(tree_.find_dialled(ended, wildcards));
        if (whole.state == discr_found) {
            next = whole;
            next.state = discr_partial;
            next.end_of_dialling = true;
        } else if (!several_pauses_ && next.pauses != 0) {
            // Where single pauses are the rule, a pause after this digit is reported as a state of
            // its own, unless an end of dialling already gave a result.
            next.state = discr_pause;
        }
    }
    // Without the trial end of dialling, so that the next digit follows the real ones.
    next.dialled = dialled;
    return next;
}

c_Discr_Status c_Numbering_Discriminator::Create_Nbr(const c_Discr_Number &number,
                                                     const c_Discr_RefStatus &result) {
    for (int i = 0; i < number.Get_Length(); ++i)
        if (number.Get_Pause(i) > (several_pauses_ ? discriminator_tree::most_pauses : 1))
            return outcome(discr_syntax_error);
    const change_lock lock(changes_);
    if (!lock) return outcome(discr_locked);
    if (!is_valid(result)) return outcome(discr_result_refused);
    c_Discr_RefStatus stored = result;
    stored.pauses = byte(number.last_pause());
    // The tree stores the number of the result, so the result needs its place first; it is given
    // back if the tree refuses the entry.
    const int id = results_.add(stored);
    if (id == 0) return outcome(discr_no_results);
    const discr_state state = tree_.Create(number, id, true);
    if (state != discr_created) results_.release(id);
    return outcome(state);
}

c_Discr_Status c_Numbering_Discriminator::Modify_Nbr(const c_Discr_Number &number,
                                                     const c_Discr_RefStatus &result) {
    const change_lock lock(changes_);
    if (!lock) return outcome(discr_locked);
    // Without wildcards a 'G' in the number means the 'G' of the entry itself. The length is
    // compared because a shorter entry may answer, and that one must not be changed.
    const auto present = tree_.find(number, false);
    if (present.state != discr_found || present.digits != number.Get_Length())
        return outcome(discr_not_found);
    if (!is_valid(result)) return outcome(discr_result_refused);
    results_[present.result] = result;
    // The copy has replaced the pauses, which belong to the entry and not to the new result.
    results_[present.result].pauses = byte(present.pauses);
    return outcome(discr_modified);
}

c_Discr_Status c_Numbering_Discriminator::Delete_Nbr(const c_Discr_Number &number) {
    const change_lock lock(changes_);
    if (!lock) return outcome(discr_locked);
    // Deleting from the tree does not tell which result the entry had, so it is looked up first
    // and released only after the tree has let go of it.
    const auto present = tree_.find(number, false);
    if (present.state != discr_found || present.digits != number.Get_Length())
        return outcome(discr_not_found);
    const discr_state state = tree_.Delete(number, true);
    if (state == discr_deleted) results_.release(present.result);
    return outcome(state);
}

void c_Numbering_Discriminator::Reset() {
    // Tree and results are replaced together, because branches hold numbers from the old pool.
    tree_ = discriminator_tree();
    results_ = numbered_pool<c_Discr_RefStatus>(most_results);
    several_pauses_ = false;
}

c_Discr_Status discrPtt(int id, e_Digit_Enum digit, const c_Discr_Status &status) {
    const c_Numbering_Discriminator *named = discriminator(id);
    return named != nullptr ? named->Tsl_Digit(digit, status, true) : c_Discr_Status{};
}

c_Discr_Status discrPttNumber(int id, const char *number) {
    const c_Numbering_Discriminator *named = discriminator(id);
    return named != nullptr ? named->Tsl_Number(number, false, true) : c_Discr_Status{};
}

void ini_remDiscriminator() {
    // The discriminators are removed before the semaphore they were given is set up again.
    for (auto &discriminator : DiscrNum) discriminator.reset();
    u_semInit(&Discr_Sem, 1);
}

static void ini_discrname() {
    discrname_table row;
    load_rows(
        row, "DISCRNAME",
        [&] {
            if (!DiscrNum.contains(row.id)) return;
            // A repeated id replaces the discriminator before it. When memory is exhausted the
            // place stays empty, which the loading of entries tests for.
            DiscrNum[row.id].reset(new (std::nothrow) c_Numbering_Discriminator(Discr_Sem, country == italy));
            if (DiscrNum[row.id] == nullptr) report_no_memory("DISCRNAME", row.id);
        },
        [&] { sgnalinc_longjmp("DISCRNAME", "id", row.id); });
}

void ini_discr() {
    // First, since each entry is put into a discriminator that this creates.
    ini_discrname();
    discr_table row;
    load_rows(
        row, "DISCR",
        [&] {
            constexpr int out_of_range = -100;
            // Tested on the row's own values, before the conversions below narrow them. The area
            // has an upper limit here that is_valid() does not set.
            const bool valid = row.area >= 0 && row.area <= 64 && row.route <= 32000 && row.scheduler >= -1 &&
                               row.scheduler <= 127 && row.dgtnbr >= 0 &&
                               (row.dgtnbr <= 30 || row.dgtnbr == any_length);
            // An id with an empty place is reported by itself; an id outside the table or a bad
            // value is reported as out_of_range. After both tests the discriminator exists.
            if (DiscrNum.contains(row.id) && DiscrNum[row.id] == nullptr)
                return report_unreadable("DISCR", row.id);
            if (!DiscrNum.contains(row.id) || !valid) return report_unreadable("DISCR", out_of_range);
            c_Discr_RefStatus result;
            result.area = static_cast<std::int8_t>(row.area);
            result.route = row.route;
            result.scheduler = row.scheduler;
            result.dgtnbr = byte(row.dgtnbr);
            DiscrNum[row.id]->Create_Nbr(sup_blank(row.number).c_str(), result);
        },
        [&] { sgnalinc_longjmp("DISCR", "id", row.id); });
}
