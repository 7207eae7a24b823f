// Who serves and supervises the reception groups, the keys by which they do, and the state of a voice mail on
// the keys of its supervisors. A `group` is the index of a reception record, but for rechordpbx.
#pragma once

#include <cstdint>

#include "terminals/services/supervision.h"

constexpr int any_reception_group = -1;

// Asked by the running exchange.

bool popre(int nulog, int group);  // is one of its agents
// In how many of the groups meant the station is an agent, and of how many the supervisor.
int agentpre(int nulog, int group);
int respopre(int nulog, int group);
bool poste_superv(int nulog);  // supervises any
// An agent of `group` that does not supervise `other`, unless that is the same.
bool touccagt(int nulog, int group, int other);

// Looks for a key of call distribution on a set that can have it. `key` is -1 when there is none, and `match`
// says that it is the key of `group`: a supervisor has one for each of his groups.
void rectouc_jq(int nulog, int function, int group, std::int16_t *key, bool *match = nullptr);

// Looks for a station among the members of a hunt group, from the one after the start of hunting on. Answers
// the member at which the search ended, -1 for one of another node or an empty group, and its position.
int rechordpbx(int hunt_group, int *position, int nulog);

// Shows the state of a station's voice mail to all who supervise it; not for stations of the hotel.
void su_Mevo_secours(int nulog);
void chtousup_Mevo_secours(int nulog, int supervisor);  // to a station of this node
void UpdateSupervisorRemote(int nulog, int index);      // to an entry of supervisor_remote

bool superviseur_distant_Secours(const supervisor &who, int *index);                    // is such an entry
int give_Voice_state_Secours(int nulog);                                                // a message_state
int rech_touche_super_Mevo_Secours(int supervisor, const BTYRQ_abpqmcdu_TA1D &number);  // his key, 0 none
