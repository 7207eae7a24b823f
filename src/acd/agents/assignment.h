// An operator is attached to the processing groups that he may serve, each at a position, and assigned to the
// one that he serves.
#pragma once

#include "acd/agents/agent_states.h"
#include "acd/processing_groups.h"

// Null for a group that has none, and for a number that is no group.
inline AffAgAnchor *ACD_AffList(int pg) {
    typ_pg *group = record_at(pt_tab_pg, pg);
    return group == nullptr || !group->agents.anchor ? nullptr : &*group->agents.anchor;
}

inline std::int16_t &ACD_AffPg(int nulog) { return agent_data(nulog).aff_pg; }

// Asked by the running exchange.

// Null for a number that is no group of agents.
inline AttachList *ACD_AttList(int pg) { return record_at(tab_attach, pg); }

inline std::int16_t &ACD_AffPosition(int nulog) { return agent_data(nulog).aff_position; }
inline std::int16_t &ACD_PrefPg(int nulog) { return agent_data(nulog).pref_pg; }
inline bool ACD_IsPrefAttach(int nulog) { return ACD_PrefPg(nulog) != -1; }
inline bool ACD_AgPgChoice(int nulog) { return agent_data(nulog).pg_choice; }
inline bool IsAttachedInOnePg(int nulog) { return agent_data(nulog).att_pg_bitmap.any(); }

// Assigns an operator and shows him if he is available. In a group that does not search by position he comes
// last, unless `keep_position` is set. When the chain refuses him he stays unassigned.
acd_result ACD_InsertInAffList(int nulog, int pg, int position, bool keep_position);
// Hides him and takes him out of his group.
acd_result ACD_SuppressFromAffList(int nulog);

// Both give the assigned agents their new positions, as ACD_UpdateAgPosition does.
acd_result ACD_InsertInAttList(int nulog, int pg, int position);
acd_result ACD_SuppressFromAttList(int nulog, int pg);
void ACD_UpdateAgPosition(int pg);

// -1 when he is not attached to such a group.
int ACD_AttPos(int pg, int nulog);
inline int AttPosition(int nulog, int pg) { return ACD_AttPos(pg, nulog); }

int ACD_SearchType(int pg);  // a search_type
// The supervisor at a place from 0, -1 when there is none.
int SupLogNum(int pg, int place);
