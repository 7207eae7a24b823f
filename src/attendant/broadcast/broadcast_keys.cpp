// The keys of the owner's set and their icons, then the broadcast that he controls with them: taking it, its
// keys, and what he does with one party or with all. A broadcast on a circuit of another node sends its copy
// there the order.
#include "attendant/broadcast/broadcast_keys.h"

#include <algorithm>
#include <string>

#include "attendant/conferences/circuit_localization.h"
#include "base/call_server.h"
#include "features/group_calls.h"

namespace {

constexpr int no_party = 255;  // in a frame that is meant for all

std::string bytes_of(const IconKey::segments &icon) { return {icon.begin(), icon.end()}; }

}  // namespace

int IconKey::state() const { return translate_segment_into_icon_sfkpc(bytes_of(icon_)); }

// Both tables are emptied together, as they hold the same pairs read from either side.
void BroadcastErgonomics::reset_key_configuration() {
    std::fill(member_keys_.begin(), member_keys_.end(), -1);
    std::fill(key_members_.begin(), key_members_.end(), -1);
}

// The place in the list gives the slot: keys 5, 9 and 11 become slots 1, 2 and 3, and slot 0 gets
// no key. The old pairs go first, so a key that is not in the new list has no slot.
void BroadcastErgonomics::load_key_configuration(KeyList keys) {
    reset_key_configuration();
    std::int16_t slot = 0;
    for (const std::int16_t key : keys) {
        member_keys_[++slot] = key;
        key_members_[key] = slot;
    }
}

// A slot without key, or outside the table, gives -1 and nothing is touched; otherwise the pair is
// removed from both tables.
void BroadcastErgonomics::reset_member_key(int slot) {
    if (const int key = key_number(slot); key != -1) key_members_[key] = member_keys_[slot] = -1;
}

void BroadcastErgonomics::clear_sfks() { std::fill(soft_keys.begin() + 1, soft_keys.end(), blank_soft_key); }

// The icon is stored when it is sent, so the same icon asked again sends nothing. A new key counts
// as showing {3, 0}, so that icon is not sent to it either.
void BroadcastErgonomics::display_icon_sfkpc(int key, const IconKey::segments &icon) {
    if (icons_[key].idem(icon)) return;
    icons_[key].init(icon);
    set_icon_sfkpc(key, bytes_of(icon));
}

// Looks for a free object first, then for a circuit here if the context needs one, then for
// another node. When no object is free, or neither node gives a circuit, the spare is begun with
// circuit -1.
Diffusion *Diffusion::take_for(int owner, CallContext context, int size, SizeChoice choice,
                               const BoardList *boards) {
    Diffusion *object = find_free_diffusion_object();
    int circuit = -1;
    // Cleared here and not in begin, which runs after ask_other_node and would wipe the node just
    // asked.
    if (object != nullptr) object->remote_ = {};
    if (object != nullptr && need_a_circuit(context)) {
        circuit = get_new_add_on_circuit(owner, context, size, choice, boards);
        if (circuit == -1 && !object->ask_other_node()) object = nullptr;
    }
    if (object == nullptr) object = table_diffusion[table_diffusion.highest()];
    object->begin(owner, context, circuit);
    return object;
}

// With no node to ask, remote_.get is not called and the answer is false, which sends take_for to
// the spare.
bool Diffusion::ask_other_node() {
    remote_.is_virtual = true;
    remote_.set(object(), circuit_localization == nullptr ? -1 : circuit_localization->get_node());
    return remote_.node != -1 && remote_.get() == call_done;
}

// The cast limits the reset to keys, icons and soft keys; remote_, in the other base, keeps what
// ask_other_node has set.
void Diffusion::begin(int owner, CallContext context, int circuit) {
    static_cast<BroadcastErgonomics &>(*this) = {};
    take(circuit);
    init_owner(owner);
    context_ = context;
}

call_result Diffusion::loadlist(int number, ListOrder order) {
    const DiffusionList *list = record_at(table_diffusion_list, number);
    if (list != nullptr) load_list(*list, order);
    return done_if(list != nullptr);
}

void Diffusion::load_key_config(KeyList keys) {
    load_key_configuration(keys);
    display_key_configuration();
}

void Diffusion::display_key_configuration() {
    // The copy that serves another node skips this: the owner and his keys are not here.
    if (remote_.serves_other_node()) return;
    for (Member &party : slots())
        party.selectable_by_key(key_number(party.index()) != -1 && party.state() != member_unavailable);
}

int Diffusion::nb_keys() const {
    int keys = 0;
    for (int key = 0; key <= last_key; ++key) keys += key_valid(key);
    return keys;
}

call_result Diffusion::disable_unchoiced_keys() {
    // Read before the loop clears parties, so the answer tells whether a slot was free on entry.
    const bool any = get_free_member() != -1;
    for (Member &party : slots()) {
        if (!party.selectable()) continue;
        party.selectable_by_key(false);
        party.clear();
    }
    return done_if(any);
}

call_result Diffusion::member_add(int key, const DataCall &data) {
    return slot_of(key) == -1 ? call_refused : select_member(slot_of(key), data);
}

call_result Diffusion::member_insert(int key) {
    if (slot_of(key) == -1) return call_refused;
    talk(at_once);
    return connect_member(slot_of(key));
}

call_result Diffusion::member_suppress(int key) {
    return slot_of(key) == -1 ? call_refused : disconnect_member(slot_of(key));
}

call_result Diffusion::member_select(int key) {
    return slot_of(key) == -1 ? call_refused : select_member(slot_of(key));
}

BTYRQ_numunpack_TA1D Diffusion::member_number(int key) const {
    return slot_of(key) == -1 ? BTYRQ_numunpack_TA1D{} : member(slot_of(key)).data.number;
}

MemberState Diffusion::member_state(int key) const {
    return slot_of(key) == -1 ? member_unavailable : member(slot_of(key)).state();
}

CallStatus Diffusion::member_status(int key) const {
    return slot_of(key) == -1 ? 0 : member(slot_of(key)).status;
}

// The state changes before the orders go out. With the circuit on another node, one frame holds
// the parties there, and only the owner is freed from here.
call_result Diffusion::hold() {
    if (active_ != broadcast_in_progress) return call_refused;
    active_ = broadcast_held;
    if (remote_.is_virtual) {
        send_to_copy(virtual_hold, no_party);
        free_owner();
    } else {
        delay(true);
        hold_members();
        free_owner();
        bip_dispose();
    }
    return call_done;
}

call_result Diffusion::aparte(int key) {
    const int slot = slot_of(key);
    if (active_ != broadcast_in_progress || slot == -1) return call_refused;
    if (remote_.is_virtual) {
        send_to_copy(virtual_put_aside, slot);
    } else {
        // The party goes aside first: Member::hold accepts connected parties only, so hold_members
        // then passes this one over.
        aside_member(slot);
        hold_members();
        talk(at_once);
    }
    active_ = broadcast_party_aside;
    return call_done;
}

call_result Diffusion::reprise() {
    if (active_ != broadcast_party_aside && active_ != broadcast_held) return call_refused;
    if (remote_.is_virtual) {
        send_to_copy(virtual_take_back, no_party);
        talk_with_remote();
    } else {
        // Held parties come back by an order, the party aside by a change of state alone, see
        // Member::retrieve.
        delay(false);
        connect_members();
    }
    refresh_members();
    active_ = broadcast_in_progress;
    // Deferred, so the owner is not connected while a party is still being called.
    talk(when_none_is_calling);
    return call_done;
}

call_result Diffusion::talk_to_member(int key) {
    const int slot = slot_of(key);
    if (slot == -1) return call_refused;
    if (!remote_.is_virtual) return talk_with_member_aside(slot);
    send_to_copy(virtual_talk_aside, slot);
    return call_done;
}

call_result Diffusion::keep_member_waiting(int key) {
    const int slot = slot_of(key);
    if (slot == -1) return call_refused;
    if (!remote_.is_virtual) {
        talk(at_once);
        return put_member_in_waiting_state(slot);
    }
    talk_with_remote();
    send_to_copy(virtual_keep_waiting, slot);
    return call_done;
}

// The spare is the highest entry, so the comparison must stay strict: with objects 0 to 2, object
// 2 gives null.
Diffusion *get_object_diffusion(int object) {
    return object < table_diffusion.highest() ? record_at(table_diffusion, object) : nullptr;
}

Diffusion *get_diffusion(int owner, CallContext context) {
    for (Diffusion *object : usable_objects(table_diffusion))
        if (object != nullptr && object->owner() == owner && object->context() == context) return object;
    return nullptr;
}

DiffusionList *get_diffusion_list(int group, int position) {
    return record_at(table_diffusion_list, table_diffusion_group[group][position]);
}
