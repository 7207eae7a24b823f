/*
 * Answers questions about the memory cards of a board from the state bits and free pages that are
 * kept for each slot. A new object has the no-card bit set in every slot, and the searches count a
 * slot only if that bit is clear and the RAM bit is set. The search for the best slot builds on
 * the one for a single slot, which also rules out write protection.
 */
#include "hardware/audio/voice_guide_memory.h"

#include <algorithm>
#include <cinttypes>

#include "base/table_numbers.h"
#include "base/trace.h"

namespace {
constexpr int slots[] = {0, 1, 2, 3, 4};
}

hvk_vg::hvk_vg() {
    for (auto &header : card_header) header.fill(255);
    std::fill(vg_map.begin(), vg_map.end(), 255);
    std::fill(card_state.begin(), card_state.end(), 1 << no_card);
}

bool hvk_vg::has_messages() const {
    for (int message = msg_state.lowest(); message <= msg_state.highest(); ++message)
        if (is_msg_in_config(message)) return true;
    return false;
}

bool hvk_vg::no_ramcard_on_coupler() const {
    return std::ranges::none_of(slots, [&](int slot) { return holds_ram_card(slot); });
}

bool hvk_vg::write_protected_ramcard_on_coupler() const {
    return std::ranges::any_of(slots,
                               [&](int slot) { return holds_ram_card(slot) && is_write_protected(slot); });
}

bool hvk_vg::enough_space_on_coupler(int size) const {
    return std::ranges::any_of(slots,
                               [&](int slot) { return holds_ram_card(slot) && card_free[slot] >= size; });
}

bool hvk_vg::find_free_dynamic_memory(int slot, std::uint16_t *free) const {
    const bool writable = holds_ram_card(slot) && !is_write_protected(slot);
    *free = writable ? card_free[slot] : 0;
    return writable;
}

bool hvk_vg::find_bigest_writable_memory(std::uint16_t *free, std::uint16_t *slot) const {
    *free = 0;
    bool found = false;
    for (const int candidate : slots) {
        std::uint16_t space;
        // The call sets space even when it answers false. Equal space passes the test, so a later
        // slot replaces an earlier one, and a full writable card still counts as found. Without
        // any, *slot stays as it was.
        if (!find_free_dynamic_memory(candidate, &space) || space < *free) continue;
        *free = space;
        *slot = candidate;
        found = true;
    }
    return found;
}

bool ini_pt_vg_hvk(hvk_vg *&memory, creation_error &error) {
    if (memory != nullptr) return true;
    memory = newtel<hvk_vg>();
    Trace("pt_vg= 0x%" PRIxPTR "  sizeof(hvk_vg)=%zu", reinterpret_cast<std::uintptr_t>(memory),
          sizeof(hvk_vg));
    Trace("NB_MAX_VG_CARD=%zu, MAX_NB_VG_MSG=%d", std::size(slots), decltype(hvk_vg::msg_state)::highest());
    // no_memory answers false, so a failed allocation both fills error and becomes the result.
    return memory != nullptr || error.no_memory(table_number("HVKPRG"));
}
