// Which answers are valid and what is kept of them; then how a result holds the answers for the three uses,
// and how results are made, changed, removed and walked.
#include "translator/tsl_results.h"

#include "check/maxima.h"
#include "translator/answer_kinds.h"

namespace {

using enum answer_kind::field;

constexpr int last_subtype = 255;  // but for suffixes

// The number has other answers, or none, for the other uses.
bool is_for_one_use(std::uint8_t type) { return type == tsl_local || type == tsl_data || type == tsl_x25; }

bool is_equivalent(const c_Tsl_Global_Status &answer) {
    return answer.apl < no_application && answer.type == tsl_service && answer.subtype == service_equivalent;
}

// Checks info, aux4 and subtype against the bounds that the kind of answer carries, with an extra
// rule for equipment. store calls it before it writes anything into a result.
bool is_valid(const c_Tsl_Global_Status &answer, const answer_kind &kind) {
    // Info is compared without a sign, so -1 counts as 65535 and not as an index below every
    // bound. A kind with info_byte is judged by the low byte alone: 0x105 is checked as 5.
    const int index = kind.has(info_byte) ? answer.info & 0xFF : static_cast<std::uint16_t>(answer.info);
    if (!is_below(kind.infos, index) || !is_below(kind.aux4s, answer.aux4)) return false;
    if (answer.subtype > last_subtype && answer.type != tsl_suffix) return false;
    // The second plan has numbers in networks of its own.
    const bool in_own_network = answer.apl == second_plan && kind.has(network_marks);
    if (!is_below(kind.subtypes, answer.subtype) && !in_own_network) return false;
    return answer.type != tsl_equipment || (answer.aux1 <= 32726 && (answer.aux2 & 0xFF) != 0xFF);
}

// The answer as it will be given: what its kind does not use is left out.
c_Tsl_Global_Status kept(const c_Tsl_Global_Status &answer, int fields) {
    // Starts from the defaults, so a field whose flag is absent does not carry over what the
    // caller had in it. The five fields copied first are kept for every kind.
    c_Tsl_Global_Status kept;
    kept.domain = answer.domain;
    kept.apl = answer.apl;
    kept.type = answer.type;
    kept.subtype = answer.subtype;
    kept.number = answer.number;
    if (fields & with_info) kept.info = answer.info;
    if (fields & info_byte) kept.info = answer.info & 0xFF;
    if (fields & with_aux1) kept.aux1 = answer.aux1;
    if (fields & aux2_byte) kept.aux2 = answer.aux2 & 0xFF;
    if (fields & with_aux3) kept.aux3 = answer.aux3;
    if (fields & with_aux4) kept.aux4 = answer.aux4;
    if (fields & aux4_byte) kept.aux4 = answer.aux4 & 0xFF;
    if (fields & with_aux5) kept.aux5 = answer.aux5;
    if (fields & aux5_byte) kept.aux5 = answer.aux5 & 0xFF;
    if (fields & with_ext3) kept.ext3 = answer.ext3 & 0x0F;
    if (fields & network_marks) {
        kept.ext2 = answer.ext2 & 1;
        kept.ext4 = answer.ext4;
    }
    if (fields & with_target) kept.target = answer.target;
    return kept;
}

}  // namespace

// A route out of the exchange, a service and the like are the answer for every use.
bool c_Tsl_Rfr::serves(const c_Tsl_Global_Status &answer, tsl_use use) {
    switch (answer.type) {
        case tsl_suffix:
        case tsl_equipment:
        case tsl_network:
        case tsl_network_prefix:
        case tsl_service:
        case tsl_route:
        case tsl_called_filter:
        case tsl_entity:
        case 17:
        case tsl_open_network_prefix:
            // For data these kinds count in the common plan only, for X.25 in the second plan too.
            // Get_Rfr does not ask about calls here, because it gives them ch directly.
            return use == for_x25 || answer.apl == common_plan;
        case 4:
            return use == for_data && answer.apl == common_plan;
        default:
            return false;
    }
}

// Builds a full status from the short side answer. Domain and number are stored in ch only, so ch
// must carry them even when the number has no call-handling answer. Without a side answer apl
// stays at no_application, which tells the caller that there is nothing for this use.
c_Tsl_Global_Status c_Tsl_Rfr::beside(const result &of, tsl_use use) {
    const side_answer &side = use == for_data ? of.dc : of.x25;
    c_Tsl_Global_Status answer;
    answer.domain = of.ch.domain;
    answer.number = of.ch.number;
    answer.type = 0;
    if (side.exists()) {
        answer.apl = common_plan;
        answer.type = use;
        answer.subtype = static_cast<std::uint16_t>(side.subtype);
        answer.info = side.info;
    }
    return answer;
}

// Writes the answer into the result, or returns false with the result untouched: each refusal
// comes before the first assignment to it.
bool c_Tsl_Rfr::store(const c_Tsl_Global_Status &answer, result &where) {
    if (answer.domain == 255 || answer.apl >= no_application) return false;
    if (answer.number.Get_Length() > 10 || answer.target.Get_Length() > 10) return false;

    c_Tsl_Global_Status stored;
    if (answer.apl == second_plan && is_for_one_use(answer.type)) {
        // Of these the second plan knows no more than that the number is there.
        stored = kept(answer, nothing_more);
        // The subtype given by the caller is not checked on this path, since it is replaced here.
        stored.type = tsl_suffix;
        stored.subtype = 0;
    } else {
        const answer_kind *kind = kind_of_answer(answer.type, answer.subtype);
        if (kind == nullptr || kind->has(rows_only) || !is_valid(answer, *kind)) return false;
        stored = kept(answer, kind->fields);
    }

    if (answer.apl == second_plan || !is_for_one_use(answer.type)) {
        // Two ways of saying the same are brought to one form: a tsl_network_prefix with aux4 255
        // becomes tsl_open_network_prefix, and an answer that arrives with the open type gets aux4
        // 255 whatever it said.
        if (stored.type == tsl_network_prefix && stored.aux4 == any_length)
            stored.type = tsl_open_network_prefix;
        if (stored.type == tsl_open_network_prefix) stored.aux4 = any_length;
        where.ch = stored;
        where.dc = where.x25 = {};
        where.alone = true;
        return true;
    }
    // A sole answer cannot be joined by a local, data or X.25 one. The other way round is allowed:
    // a sole answer replaces all that stood side by side.
    if (where.alone) return false;
    const side_answer side{stored.info, static_cast<std::int8_t>(stored.subtype)};
    if (answer.type == tsl_local) where.ch = stored;
    if (answer.type == tsl_data) where.dc = side;
    if (answer.type == tsl_x25) where.x25 = side;
    where.ch.domain = stored.domain;
    where.ch.number = stored.number;
    return true;
}

int c_Tsl_Rfr::Create(const c_Tsl_Global_Status &answer) {
    result created;
    // A data or X.25 answer does not set the type or apl of ch, which then reads as a suffix with
    // no_application. Delete_Rfr leaves ch in the same state when the call-handling answer goes.
    created.ch.type = tsl_suffix;
    if (!store(answer, created)) return 0;
    abbreviated_.clear();
    return results_.add(created);
}

bool c_Tsl_Rfr::Modify(int id, const c_Tsl_Global_Status &answer) {
    if (!results_.holds(id)) return false;
    // Works on a copy, so a refused answer leaves the stored result as it was, and an accepted one
    // keeps its mark.
    result changed = results_[id];
    // What stands for another number is not turned into anything else, and nothing into it.
    if (is_equivalent(changed.ch) != is_equivalent(answer) || !store(answer, changed)) return false;
    results_[id] = changed;
    abbreviated_.clear();
    return true;
}

bool c_Tsl_Rfr::has_other_answers(int id, tsl_use use) const {
    const result &of = results_[id];
    if (of.alone) return false;
    return (use != for_calls && of.ch.apl != no_application) || (use != for_data && of.dc.exists()) ||
           (use != for_x25 && of.x25.exists());
}

// When no other use has an answer, the whole result goes; for a sole answer that happens whichever
// use is named.
bool c_Tsl_Rfr::Delete_Rfr(int id, tsl_use use) {
    if (!has_other_answers(id, use)) return Delete_All_Rfr(id);
    result &of = results_[id];
    if (use == for_data) of.dc = {};
    if (use == for_x25) of.x25 = {};
    if (use == for_calls) {
        // Domain and number must outlast the call-handling answer, because beside takes them from
        // ch for the data and X.25 answers that remain.
        of.ch = kept(of.ch, nothing_more);
        of.ch.subtype = 0;
        of.ch.apl = no_application;
        of.ch.type = tsl_suffix;
        abbreviated_.clear();
    }
    return true;
}

bool c_Tsl_Rfr::Delete_All_Rfr(int id) {
    abbreviated_.clear();
    return results_.release(id);
}

int c_Tsl_Rfr::Get_Number(int id, c_Tsl_Global_Status *ch, c_Tsl_Global_Status *dc, c_Tsl_Global_Status *x25,
                          bool marked_only) const {
    *ch = *dc = *x25 = {};
    // The id is raised before it is used, so 0 starts the walk at 1 and the id returned last
    // continues it. Released ids are passed over.
    while (++id <= results_.last()) {
        const result &of = results_[id];
        if (!results_.holds(id) || (marked_only && !of.marked)) continue;
        *ch = of.ch;
        *dc = beside(of, for_data);
        *x25 = beside(of, for_x25);
        return id;
    }
    return -1;
}

const c_Tsl_CH_Number *c_Tsl_Rfr::abbreviated_number(int entry) const {
    // An empty table is out of date and is built again here; Create, Modify and the deletions that
    // touch ch empty it.
    if (abbreviated_.empty()) {
        abbreviated_.resize(currMaxAbbrev + 1);
        // Goes from the highest id down, so the lowest writes last and wins. With entry 4 in
        // results 4 and 7, the 7 is written first and then replaced by 4.
        for (int id = results_.last(); id > 0; --id) {
            const result &of = results_[id];
            if (!of.alone && of.ch.apl == common_plan && of.ch.subtype == local_abbreviated_number)
                abbreviated_[of.ch.info] = id;
        }
    }
    // 0 can stand for no result because ids begin at 1.
    if (entry < 0 || entry >= static_cast<int>(abbreviated_.size()) || abbreviated_[entry] == 0)
        return nullptr;
    return &results_[abbreviated_[entry]].ch.number;
}

// The inner = assigns and yields true, so the return value tells only whether the id is in use.
bool c_Tsl_Rfr::Rfr_Set_Flag(int id) { return results_.holds(id) && (results_[id].marked = true); }

bool c_Tsl_Rfr::Rfr_Unset_Flag(int id) {
    if (!results_.holds(id)) return false;
    results_[id].marked = false;
    return true;
}
