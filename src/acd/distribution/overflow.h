// Whether a processing group may close, or an agent withdraw, without stranding waiting calls; and the
// requests that make stranded calls overflow. Groups must exist. While no secondary rule is in force no
// direction is in use: every test passes and nothing is requested of a processing group.
#pragma once

// Asked by the running exchange.

// A secondary direction under the rule in force: it is in that rule; it is open.
bool ACD_DirRgPgExist(int sec_dir);
bool ACD_DirRgPgOpen(int sec_dir);

// Despite its name: true when the resource group has NO open direction beside that to `pg`.
bool ACD_IsOpen_direc_Exists(int pg, int rg);
bool ACD_IsWaitQueueEmpty(int rg);
bool ACD_AtLeastOneRemotePGOpen(int rg);

// The group may close: it is not the last way out for the calls of a waiting queue.
bool ACD_Test_Close_Pg(int pg);
// And no call of a waiting room has agents in this group alone.
bool ACD_PgCloseTest_ACR(int pg);

// Looks for the calls, in the waiting rooms that a group serves, that name the agent and that nobody can
// take. With `hide` he counts as unavailable meanwhile. Either each is told to overflow, or the first makes
// the answer false.
bool ACD_CallOverflowRequest_or_PgCloseTest_ACR(int agent, int pg, bool request_overflow, bool hide);
inline void ACD_CallOverflowRequest_ACR(int agent, int pg, bool hide) {
    ACD_CallOverflowRequest_or_PgCloseTest_ACR(agent, pg, true, hide);
}
inline bool ACD_AgWithdrawalTest_ACR(int agent, int pg) {
    return ACD_CallOverflowRequest_or_PgCloseTest_ACR(agent, pg, false, true);
}

// Directions have closed: all calls that nobody can take are told to overflow, in one waiting room or in all
// that a group serves.
void ACD_Close_RG_PG_CallOverflowRequest_ACR(int rg);
void ACD_Close_PG_RG_CallOverflowRequest_ACR(int pg);
