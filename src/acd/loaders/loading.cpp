/*
 * Both functions finish what a loader has begun: one takes a dialog context for its object, the
 * other books an agent already in his group's chain.
 */
#include "acd/loaders/loading.h"

#include "acd/agent_data.h"
#include "base/call_events.h"
#include "translator/call_distribution_numbers.h"

DialogContext *take_source_context(context_kind kind, int owner, const BTYRQ_abpqmcdu_TA1D &own,
                                   const BTYRQ_abpqmcdu_TA1D &called) {
    DialogContext *context = ptCtxManager->MAO_GetFreeSrcCtx();
    if (context == nullptr) return nullptr;
    context->ownerIndex = static_cast<std::int16_t>(owner);
    context->kind = kind;
    std::int16_t node = -1;
    // An empty number skips the lookup; the context is still returned, but undeclared.
    if (!called.empty() && mcdu_RemotePilot(conv_mcdu_en_char(called).c_str(), &node))
        context->Declare(own, called);
    return context;
}

void note_chained(int nulog, typ_pg &group, int position) {
    incr_ubyte(&group.presence);
    agent_data(nulog).aff_position = static_cast<std::int16_t>(position);
}
