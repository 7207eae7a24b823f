/*
 * Keeps the state of an agent's call and the pilot or ccdn number it is handled for, either in the
 * agent's own fields or in his table of keys. The functions that accept keys 0 and -1 use the
 * fields for them; other keys go through call_on, which hands out the entry of the key, or null
 * after a trace. The typed setter stores nothing itself: it sorts by type and passes on to the
 * pilot setter, the ccdn setter or the one that clears.
 */
#include "acd/agents/line_numbers.h"

#include "acd/agents/agent_states.h"
#include "base/trace.h"
#include "check/switches.h"

namespace {

// The call on a key. Null, with the complaint of `operation`, when the agent has no such key.
key_call *call_on(int nulog, int key, const char *operation, const char *gap = " ") {
    typ_spe_ag &agent = agent_data(nulog);
    // The key is checked before the table is indexed, since the table may be absent or shorter
    // than the key.
    if (ACD_AgHasMultilineKey(&ptdopost[nulog]->zd, key)) return &agent.multikeys[key];
    moni_trace("%s (AgLogNum %d,%sKey %d) : ERROR", operation, nulog, gap, key);
    ACD_ErrorInDatasForMEA();
    return nullptr;
}
constexpr const char *wide_gap = "  ";

// Gives -1 both for a refused key and for a number of the other type, so a key that serves a pilot
// reads as having no ccdn number.
int number_of_type(const key_call *call, typed_ACDLogNum::number_type type) {
    return call != nullptr && call->number.type() == type ? call->number.number() : -1;
}

}  // namespace

bool ACD_AgHasMultilineKey(const zdpost_tel *zd) {
    return zd->pt_acd != nullptr && zd->pt_acd->multikeys.contains(1);
}

// The limit is the count in use, not the size of the table: with 88 entries and a count of 68, key
// 69 is refused.
bool ACD_AgHasMultilineKey(const zdpost_tel *zd, int key) {
    return ACD_AgHasMultilineKey(zd) && key >= 1 && key <= zd->pt_acd->multikeys.count;
}

void ACD_Resize_Multikeys(zdpost_tel *zd, int count) {
    if (zd->pt_acd != nullptr && zd->pt_acd->multikeys.contains(count)) zd->pt_acd->multikeys.count = count;
}

typ_AgCallingState ACD_GetCallingState(int nulog, int key) {
    if (is_single_line(key)) return agent_data(nulog).calling_state;
    const key_call *call = call_on(nulog, key, "ACD_GetCallingState", wide_gap);
    return call == nullptr ? calling_unavailable : call->calling_state;
}

int ACD_GetAgPilLogNum(int nulog, int key) {
    if (is_single_line(key)) return agent_data(nulog).pil_lognum;
    return number_of_type(call_on(nulog, key, "ACD_GetAgPilLogNum", wide_gap), typed_ACDLogNum::pilot);
}

int ACD_GetAgCCDnLogNum(int nulog, int key) {
    if (is_single_line(key)) return agent_data(nulog).ccdn_lognum;
    return number_of_type(call_on(nulog, key, "ACD_GetAgCCDnLogNum"), typed_ACDLogNum::ccdn);
}

typed_ACDLogNum ACD_GetAgTypedLogNum(int nulog, int key) {
    const key_call *call = call_on(nulog, key, "ACD_GetAgTypedLogNum");
    return call == nullptr ? typed_ACDLogNum{} : call->number;
}

void ACD_SetCallingState(int nulog, typ_AgCallingState state, int key) {
    if (is_single_line(key))
        ACD_SetCallingState(nulog, state);
    else if (key_call *call = call_on(nulog, key, "ACD_SetCallingState", wide_gap))
        call->calling_state = state;
}

// Assigning an empty entry resets state and number together. There is no branch for a single line,
// so keys 0 and -1 end in the trace of call_on.
void ACD_InitCallingState(int nulog, int key) {
    if (key_call *call = call_on(nulog, key, "ACD_InitCallingState", wide_gap)) *call = {};
}

// The fields for a single line are separate, so setting the pilot leaves the ccdn number as it
// was. A key has one typed number, and the pilot replaces whatever it held.
void ACD_SetAgPilLogNum(int nulog, int pilot, int key) {
    if (is_single_line(key))
        agent_data(nulog).pil_lognum = static_cast<std::int16_t>(pilot);
    else if (key_call *call = call_on(nulog, key, "ACD_SetAgPilLogNum"))
        call->number = typed_ACDLogNum::of(typed_ACDLogNum::pilot, pilot);
}

void ACD_SetAgCCDnLogNum(int nulog, int entry, int key) {
    if (is_single_line(key))
        agent_data(nulog).ccdn_lognum = static_cast<std::int16_t>(entry);
    else if (key_call *call = call_on(nulog, key, "ACD_SetAgCCDnLogNum"))
        call->number = typed_ACDLogNum::of(typed_ACDLogNum::ccdn, entry);
}

void ACD_InitAgTypedLogNum(int nulog, int key) {
    if (is_single_line(key))
        agent_data(nulog).pil_lognum = agent_data(nulog).ccdn_lognum = -1;
    else if (key_call *call = call_on(nulog, key, "ACD_InitAgTypedLogNum"))
        call->number = {};
}

void ACD_SetAgTypedLogNum(int nulog, typed_ACDLogNum number, int key) {
    if (number.type() == typed_ACDLogNum::pilot)
        ACD_SetAgPilLogNum(nulog, number.number(), key);
    else if (number.type() == typed_ACDLogNum::ccdn)
        ACD_SetAgCCDnLogNum(nulog, number.number(), key);
    else
        ACD_InitAgTypedLogNum(nulog, key);
}

// Needed because the two single-line fields do not exclude each other; key -1 selects them. A
// number of neither type clears nothing.
void ACD_InitOtherAgACDLogNum(int nulog, typed_ACDLogNum number) {
    if (number.type() == typed_ACDLogNum::pilot) ACD_SetAgCCDnLogNum(nulog, -1, -1);
    if (number.type() == typed_ACDLogNum::ccdn) ACD_SetAgPilLogNum(nulog, -1, -1);
}

void ACD_ErrorInDatasForMEA() { dump_stack(); }
