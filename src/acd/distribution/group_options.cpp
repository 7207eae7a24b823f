/*
 * Answers management's questions from the tables of groups and operators. A remote group leads to
 * one node, a resource group to the nodes of its remote groups, and the test for a node reached
 * twice goes from a processing group through its waiting rooms to the other remote groups there.
 * The key for new objects is kept in the common record, where reading it does not advance it.
 */
#include "acd/distribution/group_options.h"

#include <algorithm>

#include "acd/agent_data.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/call_server.h"
#include "base/trace.h"

namespace {

ccd_common &common_record() {
    if (pt_tab_ccdcom == nullptr) trap();
    return *pt_tab_ccdcom;
}

}  // namespace

bool ACD_HeadsetPg(int pg) { return ACD_TypeProcGroup(pg, pg_agents) && pt_tab_pg[pg]->agents.forcasque; }
bool ACD_CCOPg(int pg) { return ACD_TypeProcGroup(pg, pg_agents) && pt_tab_pg[pg]->agents.cco; }

int NodeReachableByRemPg(int pg) {
    const typ_pg *group = record_at(pt_tab_pg, pg);
    // Only the box at floatHead decides. A missing group, anchor or box gives -1.
    const RemBox *box = group != nullptr && group->remote_anchor ? group->remote_anchor->floatHead : nullptr;
    const int node = box == nullptr ? -1 : box->node;
    Trace("Node reached by remote PG %d is %d\n", pg, node);
    return node;
}

bool IsNodeReachableByWR(int node, int rg, int except_pg) {
    const auto &directions = resource_group(rg).pg_dir_list;
    // -1 is ruled out first, because a remote group that reaches nothing also answers -1 and would
    // match.
    const bool reached =
        node != -1 && std::any_of(directions.begin(), directions.end(), [=](const DirBox &to) {
            return to.key != except_pg && ACD_TypeProcGroup(to.key, pg_remote) &&
                   NodeReachableByRemPg(to.key) == node;
        });
    Trace("Is node %d reached by WR %d (except PG %d) ? => %s\n", node, rg, except_pg,
          reached ? "True" : "False");
    return reached;
}

bool IsNodeReachableTwice(int node, int pg) {
    // The group itself is excepted, as it stands among the directions of each room it serves and
    // would otherwise be found as its own double.
    for (const DirBox &from : processing_group(pg).rg_dir_list)
        if (is_waiting_room(from.key) && IsNodeReachableByWR(node, from.key, pg)) return true;
    return false;
}

bool IsPresGuideDef(int nulog, int mes_gpres, std::int16_t *guide) {
    *guide = -1;
    if (mes_gpres == -1) return false;
    // The first other operator with the same message decides. If his guide is -1 the search still
    // ends, and the answer is false.
    for (const int other : corresp_table) {
        const typ_spe_ag *agent = other == nulog ? nullptr : find_agent_data(other);
        if (agent == nullptr || agent->mes_gpres != mes_gpres) continue;
        *guide = agent->vgf_gpres;
        break;
    }
    return *guide != -1;
}

bool UserIsIdleMao(int nulog) { return ACD_IsLogged(nulog) && dcom_number(ptdopost[nulog]->neqt) == -1; }

std::int32_t GetUniqueKey() {
    // The sum is formed unsigned because signed overflow is undefined: after 2147483647 comes
    // -2147483648.
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(common_record().last_key_id) + 1);
}
void SetUniqueKey(std::int32_t key) { common_record().last_key_id = key; }

bool CheckGhostFeatVaduse(const zdpost_tel &zd) {
    constexpr int ghost_without_detection = 5;
    return zd.ghost_z && zd.ghost_z_feat != ghost_without_detection && zd.vad_use;
}
