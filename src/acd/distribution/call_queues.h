// The calls that wait in a resource group, in the order in which they are served: those with priority, then
// the others. A call is the equipment number of its caller, in a virtual group a virtual trunk; -1 is none.
#pragma once

#include <vector>

// Asked by the running exchange.

// A trunk, or the spare resource group, whose call is being distributed. Any number.
bool CallerACDV2(int neqt);
bool ACD_CallProceedingByRemote(int neqt);  // and another node is handling it

// From 1; 0 when the call does not wait there. The second looks in the group that the caller's record names.
int ACD_GetPositionNeqt(int rg, int call);
int ACD_GetPositionNeqt(int neqt);

enum queue_status { queue_walked = 0, no_such_queue = 2, queue_empty = 7 };

// Of any number. The call is -1 unless one is found; in a type of group without queues the first answers
// queue_empty and the second no_such_queue. Behind a call that does not wait there comes the first.
queue_status ACD_GetHeadCall(int rg, int *call);
queue_status ACD_GetNextCall(int rg, int call, int *next);
std::vector<int> waiting_calls(int rg);  // all of them

// The same for a group of a known type: waiting queue, waiting room, and the virtual ones. An empty group
// leaves `call` as it is.
queue_status ACD_WQGetHeadCall(int rg, int *call);
queue_status ACD_WQGetNextCall(int rg, int call, int *next);
queue_status ACD_VWQGetHeadCall(int rg, int *call);
queue_status ACD_VWQGetNextCall(int rg, int call, int *next);
inline constexpr auto &ACD_WRGetHeadCall = ACD_WQGetHeadCall;
inline constexpr auto &ACD_WRGetNextCall = ACD_WQGetNextCall;
inline constexpr auto &ACD_VWRGetHeadCall = ACD_VWQGetHeadCall;
inline constexpr auto &ACD_VWRGetNextCall = ACD_VWQGetNextCall;

// The first call behind `after` (-1: from the head) that an agent may take away from what it hears.
int ACD_GetFirstInterruptible(int rg, int after = -1);

// What a waiting call hears. Any number.
bool ACD_CallOnGuideSync(int neqt);
bool ACD_CallOnNotCutAddress(int neqt);
bool ACD_CallOnNotCutGuide(int neqt);
// Whether its guide may be cut: by its own step or that of the pilot's rule, from the first repetition on by
// that step's waiting-time descriptor, which `by_descriptor` then tells. True where nothing says no.
bool ACD_ParkGuideAutCut(bool *by_descriptor, int neqt);
