// Whole numbers, then digit by digit, then changes. Lookups go through the tree of digits to a result; an
// equivalent number is replaced by its target and looked up again.
#include "translator/translator.h"

#include "base/byte.h"
#include "translator/change_lock.h"

namespace {

// Ends a ring of equivalent numbers, such as one that leads back to itself, both in
// follow_equivalents() and digit by digit in next_digit().
constexpr int most_retranslations = 11;

bool is_equivalent(const c_Tsl_Global_Status &answer) {
    return answer.type == tsl_service && answer.subtype == service_equivalent;
}

// Longer numbers may be stored behind such a number, and it in front of them.
bool may_begin_others(const c_Tsl_Global_Status &answer) {
    return takes_further_digits(answer) || (answer.apl == second_plan && is_equivalent(answer));
}

// `first`, then the digits of `second` from the given one on; cut at 30 digits.
c_Tsl_Number joined(const c_Tsl_CH_Number &first, const c_Tsl_Number &second, int from) {
    c_Tsl_Number number(first);
    // Each digit is written at the current length and so appended: 77 and 1234 from 2 on give
    // 7734.
    for (int i = from; i < second.Get_Length(); ++i)
        number.Set_Digit(number.Get_Length(), second.Get_Digit(i));
    return number;
}

// A network prefix tells how long the numbers behind it are.
void await_whole_number(c_Tsl_Tsl_Status &status) {
    // aux4 is the length of the whole, prefix included. With aux4 at 5, three digits wait for
    // more, five are found, and a sixth takes the answer away.
    if (status.digits < status.aux4) {
        status.state = tsl_partial;
    } else if (status.digits == status.aux4) {
        status.state = tsl_found;
    } else {
        status.state = tsl_not_found;
        status.apl = no_application;
        status.type = 0;
    }
}

}  // namespace

// Puts what a found number designates beside the outcome.
void c_Tsl_Translator::answer(c_Tsl_Tsl_Status &status, tsl_use use) const {
    if (status.state != tsl_found) return;
    results_.Get_Rfr(result_id(status), use, status);
    // The number may exist for another use alone; for this one it then counts as not found.
    if (status.apl == no_application) status.state = tsl_not_found;
}

c_Tsl_Tsl_Status c_Tsl_Translator::translate(const c_Tsl_Number &number, bool complete, tsl_use use,
                                             int root) const {
    c_Tsl_Tsl_Status status;
    status = tree_.Tsl_Number(number, root);
    // A root other than 0 is tried first; what is not found there is looked up under root 0.
    if (root != 0 && status.state != tsl_found) status = tree_.Tsl_Number(number, 0);
    answer(status, use);
    // An equivalent number with nothing behind it also leaves here, as itself and with its target
    // not followed.
    if (status.state != tsl_found || status.digits == number.Get_Length()) return status;
    if (is_equivalent(status)) follow_equivalents(status, number, use);
    // follow_equivalents() counts digits back to the number as dialled, so this comparison holds
    // whether or not a target was put in.
    if (complete && status.digits != number.Get_Length() && !takes_further_digits(status))
        status.state = tsl_not_found;
    return status;
}

// The target takes the place of the digits that were used, and the whole is looked up again.
void c_Tsl_Translator::follow_equivalents(c_Tsl_Tsl_Status &status, const c_Tsl_Number &number,
                                          tsl_use use) const {
    const int length = number.Get_Length();
    c_Tsl_Number translated = number;
    // How many digits lie behind the part already used. For 1234 with 12 standing for 77, two are
    // unused and 7734 is looked up; if that uses three digits, one is left and digits becomes 3.
    int unused = length - status.digits;
    for (std::uint8_t count = 1; count <= most_retranslations && unused > 0; ++count) {
        translated = joined(status.target, translated, translated.Get_Length() - unused);
        // After joined(), which still needs the target, and before the new lookup, so that nothing
        // of the last answer stays in it.
        status.Reset();
        status = tree_.Tsl_Number(translated);
        answer(status, use);
        unused = translated.Get_Length() - status.digits;
        // The target may be longer than what it replaced and be used only in part, so the
        // difference can fall below 0.
        status.digits = byte(std::max(length - unused, 0));
        status.retranslated = retranslation_done;
        status.count = count;
        if (status.state != tsl_found || !is_equivalent(status)) return;
    }
}

c_Tsl_Tsl_Status c_Tsl_Translator::Tsl_CH_Number(const c_Tsl_Number &number, int complete, int sip) const {
    c_Tsl_Tsl_Status status = translate(number, complete, for_calls, 0);
    if (sip) Sip_Dynamic_Update(status);
    return status;
}

c_Tsl_Tsl_Status c_Tsl_Translator::Tsl_DC_Number(const c_Tsl_Number &number, int complete) const {
    return translate(number, complete, for_data, 0);
}

c_Tsl_Tsl_Status c_Tsl_Translator::Tsl_X25_Number(const c_Tsl_Number &number, int complete) const {
    c_Tsl_Tsl_Status status = translate(number, complete, for_x25, 1);
    // Callers see one plan, whichever root the answer came from.
    if (status.state == tsl_found) status.apl = common_plan;
    return status;
}

// The digits of the target take the place of those dialled, and the next one follows them.
c_Tsl_Tsl_Status c_Tsl_Translator::through_target(const c_Tsl_Tsl_Status &equivalent, e_Digit_Enum digit,
                                                  tsl_use use, int root) const {
    c_Tsl_Tsl_Status status;
    // Marks the target as already put in, so that next_digit() walks its digits instead of coming
    // back here at once. The count goes along, so a chain of targets stays limited.
    status.retranslated = retranslation_done;
    status.count = equivalent.count;
    const int length = equivalent.target.Get_Length();
    for (int i = 0; i < length; ++i) {
        status = next_digit(status, equivalent.target.Get_Digit(i), use, root);
        // A target that leads to another equivalent is partial too; its next digit then comes back
        // to this method through next_digit().
        if (status.state == tsl_partial) continue;
        // The target, or its beginning, is a whole number: what follows does not change its answer.
        if (i != length - 1 && !takes_further_digits(status)) status.state = tsl_not_found;
        if (status.ref > digit_tree::first_reference &&
            results_.Get_Rfr(result_id(status), use).apl == no_application)
            status.state = tsl_inconsistent;  // it is there, but not for this use
        status.digits = byte(length + 1);
        return status;
    }
    // The whole target only began a number, so the dialled digit continues from there.
    return next_digit(status, digit, use, root);
}

c_Tsl_Tsl_Status c_Tsl_Translator::next_digit(const c_Tsl_Tsl_Status &previous, e_Digit_Enum digit,
                                              tsl_use use, int root) const {
    c_Tsl_Tsl_Status status;
    // Behind a network prefix the digits are only counted; the tree is not asked, and the value of
    // the digit plays no part.
    if (previous.state == tsl_partial && previous.type == tsl_network_prefix &&
        previous.apl != no_application) {
        status = previous;
        ++status.digits;
        await_whole_number(status);
        return status;
    }
    // The equivalent was reported as partial, and its target comes in only now, with the next
    // digit.
    if (previous.retranslated == retranslation_pending) return through_target(previous, digit, use, root);

    status = tree_.Tsl_Digit(previous.ref, digit, root);
    status.retranslated = previous.retranslated;
    status.count = previous.count;
    if (status.state == tsl_partial) {
        status.digits = previous.digits + 1;
        if (status.def_ref == 0) return status;
        const int id = static_cast<int>(status.def_ref - digit_tree::first_reference);
        // An entity is reported while longer numbers are still possible. It is looked up for the
        // use asked, but its answer for calls is given.
        const c_Tsl_Global_Status so_far = results_.Get_Rfr(id, use);
        if (so_far.apl == common_plan && so_far.type == tsl_entity) status = results_.Get_Rfr(id, for_calls);
        return status;
    }
    if (status.state != tsl_found) return status;

    status.digits = previous.digits + 1;
    answer(status, use);
    // Prefixes and equivalents are followed here for the common plan alone; an answer missing for
    // this use also leaves, as not found.
    if (status.apl != common_plan) return status;
    if (status.type == tsl_network_prefix) await_whole_number(status);
    if (is_equivalent(status)) {
        // The first equivalent raises the count from 0 to 1 and waits as partial for the next
        // digit. With the count at 11 a further one ends as not found.
        const bool endless =
            previous.retranslated != no_retranslation && previous.count >= most_retranslations;
        status.state = endless ? tsl_not_found : tsl_partial;
        status.retranslated = endless ? retranslation_done : retranslation_pending;
        status.count += !endless;
    }
    return status;
}

c_Tsl_Tsl_Status c_Tsl_Translator::Tsl_CH_Digit(const c_Tsl_Tsl_Status &previous, e_Digit_Enum digit,
                                                int sip) const {
    c_Tsl_Tsl_Status status = next_digit(previous, digit, for_calls, 0);
    if (sip) Sip_Dynamic_Update(status);
    return status;
}

c_Tsl_Tsl_Status c_Tsl_Translator::Tsl_DC_Digit(const c_Tsl_Tsl_Status &previous, e_Digit_Enum digit) const {
    return next_digit(previous, digit, for_data, 0);
}

c_Tsl_Tsl_Status c_Tsl_Translator::Tsl_X25_Digit(const c_Tsl_Tsl_Status &previous, e_Digit_Enum digit,
                                                 int root) const {
    return next_digit(previous, digit, for_x25, root);
}

tsl_state c_Tsl_Translator::insert(const c_Tsl_Number &number, const c_Tsl_Global_Status &answer,
                                   bool overwrite, int root) {
    // The result comes first, since the tree needs its id. 0 means that none was made, because all
    // are taken or because the answer is refused.
    const int id = results_.Create(answer);
    if (id == 0) return results_.free_results() == 0 ? tsl_no_room : tsl_answer_refused;
    const tsl_state state = tree_.Create(number, digit_tree::first_reference + id, overwrite, root);
    if (state == tsl_created) return state;
    // Without an entry in the tree nothing leads to this result, so it is given back.
    results_.Delete_All_Rfr(id);
    return state == tsl_no_room ? tsl_no_room : tsl_refused;
}

c_Tsl_Tsl_Status c_Tsl_Translator::Create_Number(const c_Tsl_Number &number,
                                                 const c_Tsl_Global_Status &answer) {
    c_Tsl_Tsl_Status status(answer);
    status.number = number;
    // Held until the return; when it cannot be had, nothing has been changed.
    const change_lock lock(changes_);
    if (!lock) {
        status.state = tsl_locked;
        return status;
    }
    // The second plan has its own root, so the same digits may exist in both.
    const int root = answer.apl == second_plan ? 1 : 0;
    const c_Tsl_Number_Status present = tree_.Tsl_Number(number, root);
    status = present;
    if (present.state == tsl_not_found) {
        status.state = insert(number, status, may_begin_others(status), root);
    } else if (present.state == tsl_found && present.digits < number.Get_Length()) {
        // A shorter number hides this one, unless it is a prefix.
        status.state = may_begin_others(results_.Get_Rfr(result_id(present), for_calls))
                           ? insert(number, status, true, root)
                           : tsl_refused;
    } else if (present.state == tsl_found) {
        // Another answer may still join it, for a use that it does not serve yet.
        const auto use = static_cast<tsl_use>(status.type);
        // The type of the answer is read as the use that it serves. A number known for calls can
        // so take a second answer, for data, under the same id.
        const int id = result_id(present);
        const bool joins = answer.apl == common_plan &&
                           (use == for_calls || use == for_data || use == for_x25) &&
                           results_.Get_Rfr(id, use).apl == no_application;
        if (joins)
            status.state = results_.Modify(id, status) ? tsl_created : tsl_answer_refused;
        else
            status.state = tsl_already_present;
    }
    return status;
}

c_Tsl_Tsl_Status c_Tsl_Translator::Modify_Number(const c_Tsl_Number &number,
                                                 const c_Tsl_Global_Status &answer) {
    c_Tsl_Tsl_Status status;
    const change_lock lock(changes_);
    if (!lock) {
        status.state = tsl_locked;
        return status;
    }
    status = tree_.Tsl_Number(number, answer.apl == second_plan ? 1 : 0);
    if (status.state != tsl_found) return status;
    c_Tsl_Global_Status stored = answer;
    stored.number = number;
    status.state = results_.Modify(result_id(status), stored) ? tsl_modified : tsl_inconsistent;
    if (status.state == tsl_modified) status = stored;
    return status;
}

c_Tsl_Tsl_Status c_Tsl_Translator::remove(const c_Tsl_Number &number, tsl_use use, int root) {
    c_Tsl_Tsl_Status status;
    const change_lock lock(changes_);
    if (!lock) {
        status.state = tsl_locked;
        return status;
    }
    status = tree_.Tsl_Number(number, root);
    if (status.state != tsl_found) return status;
    const int id = result_id(status);
    const c_Tsl_Global_Status removed = results_.Get_Rfr(id, use);
    // A shorter number that was found on the way must not be removed in place of this one, and one
    // without an answer for this use has nothing to remove.
    if (status.digits != number.Get_Length() || removed.apl == no_application) {
        status.state = tsl_not_found;
        return status;
    }
    const bool others = results_.has_other_answers(id, use);
    // The entry in the tree serves all uses, so it goes with the last answer. If it cannot be
    // cancelled, the result is kept, since the tree still leads to it.
    if (!others) status = tree_.Cancel(number, may_begin_others(removed), root);
    if (others || status.state == tsl_deleted)
        status.state = results_.Delete_Rfr(id, use) ? tsl_deleted : tsl_inconsistent;
    return status;
}

c_Tsl_Tsl_Status c_Tsl_Translator::Delete_CH(const c_Tsl_Number &number) {
    return remove(number, for_calls, 0);
}
c_Tsl_Tsl_Status c_Tsl_Translator::Delete_DC(const c_Tsl_Number &number) {
    return remove(number, for_data, 0);
}
c_Tsl_Tsl_Status c_Tsl_Translator::Delete_X25(const c_Tsl_Number &number, int root) {
    return remove(number, for_x25, root);
}
