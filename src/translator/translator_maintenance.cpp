// What the management of a running exchange asks of a translator, beside the entering and looking up of
// numbers.
#include <algorithm>

#include "translator/change_lock.h"
#include "translator/number_classes.h"
#include "translator/translator.h"

// The common plan, root 0, is asked first and the second, root 1, only when that finds nothing;
// `root` keeps the plan that answered, because the node must be cancelled there.
int c_Tsl_Translator::Delete_Number_All_Rfr(const c_Tsl_Number &number) {
    const change_lock lock(changes_);
    if (!lock) return tsl_locked;
    int root = 0;
    c_Tsl_Number_Status present = tree_.Tsl_Number(number, root);
    if (present.state != tsl_found) present = tree_.Tsl_Number(number, root = 1);
    if (present.state != tsl_found) return present.state;
    // A lookup also finds a stored number that the given one begins with: with 43 stored, 431 is
    // found with 2 digits used. Without this test, deleting 431 would remove 43.
    if (present.digits != number.Get_Length()) return tsl_not_found;
    // Read while the result still exists, since cancelling the node needs to be told whether the
    // number let further digits follow.
    const c_Tsl_Global_Status removed = results_.Get_Rfr(result_id(present), for_calls);
    const bool prefix =
        removed.apl == common_plan && takes_further_digits(removed) && removed.type != tsl_route;
    results_.Rfr_Unset_Flag(result_id(present));
    const int state = tree_.Cancel(number, prefix, root).state;
    if (state != tsl_deleted) return state;
    // The node is gone by now, so a result that cannot be deleted means that tree and results
    // disagreed.
    return results_.Delete_All_Rfr(result_id(present)) ? tsl_deleted : tsl_inconsistent;
}

// Only an exact match in the tree counts; a longer number gives 0. Each use yields 0 or 1, shifted
// to its bit: a station with a data answer gives 1 | 1 << 1 = 3.
int c_Tsl_Translator::Tsl_All_Number(const c_Tsl_Number &number) const {
    const c_Tsl_Number_Status present = tree_.Tsl_Number(number);
    if (present.state != tsl_found || present.digits != number.Get_Length()) return 0;
    const auto answers = [&](tsl_use use) {
        return results_.Get_Rfr(result_id(present), use).apl != no_application;
    };
    return answers(for_calls) | answers(for_data) << 1 | answers(for_x25) << 2;
}

// Neither falls back on the common plan nor follows equivalents. With 43 stored as a data answer,
// 431 is found, but with `complete` it is not, as nothing may follow 43.
c_Tsl_Tsl_Status c_Tsl_Translator::Tsl_X25_Exc_Number(const c_Tsl_Number &number, int complete) const {
    c_Tsl_Tsl_Status status;
    status = tree_.Tsl_Number(number, 1);
    answer(status, for_x25);
    const bool may_go_on = (takes_further_digits(status) && status.type != tsl_entity) ||
                           (status.type == tsl_x25 && status.subtype == 4);
    if (complete && status.digits != number.Get_Length() && !may_go_on) status.state = tsl_not_found;
    return status;
}

// The mark belongs to the result that `ref` names, so a status got by dialling further digits
// marks the stored number they begin with.
int c_Tsl_Translator::Set_Flag(const c_Tsl_Number_Status &status) {
    const change_lock lock(changes_);
    if (!lock) return tsl_locked;
    return results_.Rfr_Set_Flag(result_id(status)) ? tsl_created : tsl_not_found;
}

int c_Tsl_Translator::Unset_Flag(const c_Tsl_Number_Status &status) {
    const change_lock lock(changes_);
    if (!lock) return tsl_locked;
    return results_.Rfr_Unset_Flag(result_id(status)) ? tsl_deleted : tsl_not_found;
}

namespace {

// Whether an answer leads to another node.
struct remote_node {
    bool exists = false;
    int network = 0, node = 0;
};
// For an external station the network is taken to be `own_network` and the node is the low byte of
// `aux5`. A VPN answer counts only when it begins elsewhere.
remote_node remote_node_of(const c_Tsl_Global_Status &answer, int own_network) {
    if (answer.type == tsl_network && answer.ext3 == remote_external_station)
        return {true, own_network, answer.aux5 & 0xFF};
    if (answer.type == tsl_network) return {true, answer.subtype, answer.info};
    if (answer.type == tsl_vpn && answer.subtype == vpn_begins_elsewhere)
        return {true, answer.aux3, answer.aux4};
    return {};
}

bool is_kept_service(int subtype) {
    constexpr int kept[] = {1,
                            service_voice_mail,
                            service_voice_mail_station,
                            6,
                            service_equivalent,
                            service_mail_access,
                            service_mail_record,
                            28};
    return std::ranges::find(kept, subtype) != std::end(kept);
}

}  // namespace

// Each number is judged by one answer: that for calls, failing that the one for data, then X.25.
// `a` also serves as the own network of external stations, so with `audit_one_node` these are
// matched by node alone.
void c_Tsl_Rfr::Rfr_Audit_Flag(audit_mode mode, int a, int b, bool c) {
    c_Tsl_Global_Status ch, dc, x25;
    for (int id = 0; (id = Get_Number(id, &ch, &dc, &x25, false)) > 0;) {
        const c_Tsl_Global_Status &for_others = dc.apl != no_application ? dc : x25;
        const c_Tsl_Global_Status &answer = ch.apl != no_application ? ch : for_others;
        const remote_node remote = remote_node_of(answer, a);
        bool marked = remote.exists && (mode == audit_all_nodes || mode == audit_network_removal ||
                                        (mode == audit_one_node && remote.network == a && remote.node == b));
        // These rules replace the verdict above: a VPN that begins elsewhere was marked as remote,
        // but stays marked only if `c` is set.
        if (mode == audit_network_removal) {
            constexpr int with_prefixes[] = {tsl_prefix, 4,  tsl_network_prefix,     tsl_vpn,
                                             tsl_entity, 17, tsl_open_network_prefix};
            if (std::ranges::find(with_prefixes, answer.type) != std::end(with_prefixes)) marked = c;
            if (answer.type == tsl_service)
                marked = !is_kept_service(answer.subtype) && (c || answer.subtype == service_linked_template);
            // A direct route is no remote node to the test above, so it is matched here, against
            // `a` and `b`.
            if (answer.type == tsl_direct_route) marked = answer.subtype == a && answer.info == b;
        }
        if (marked) Rfr_Set_Flag(id);
    }
}

// Clears marks set one by one with `Set_Flag` as well, since both kinds are the same mark.
void c_Tsl_Rfr::Rfr_Audit_Unflag() {
    for (int id = 1; id <= results_.last(); ++id) Rfr_Unset_Flag(id);
}
