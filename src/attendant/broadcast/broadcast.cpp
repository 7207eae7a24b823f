// In the order of a call: the object is taken, its slots are mapped to the circuit, parties are chosen and
// called, the owner is connected to them, and tones tell who comes and goes.
#include "attendant/broadcast/broadcast.h"

#include <algorithm>
#include <utility>

#include "base/byte.h"
#include "base/call_server.h"
#include "base/is_one_of.h"
#include "check/system_options.h"
#include "features/group_calls.h"

// Contexts 1, 2 and add-on call four parties at a time; for the others the limit is as large as
// the table of slots.
int get_nb_max_members_in_call_pack(CallContext context) {
    constexpr int small_pack = 4;
    return is_one_of(context, {1, 2, add_on_context}) ? small_pack : max_parties;
}

int get_new_add_on_circuit(int owner, CallContext context, int size, SizeChoice choice,
                           const BoardList *boards) {
    constexpr int option_ordinary_circuits_only = 295;
    // Add-on calls try a circuit of their own kind first, unless the option is set, and fall back
    // to an ordinary one when that yields -1.
    if (context == add_on_context && systemOption[option_ordinary_circuits_only] == 0)
        if (const int circuit = get_new_circuit(owner, add_on_conference, size, choice, boards);
            circuit != -1)
            return circuit;
    return get_new_circuit(owner, ordinary_conference, size, choice, boards);
}

// Taking and ending.

Broadcast::Broadcast(int object) : object_(static_cast<std::int16_t>(object)) { renew_members(); }

void Broadcast::renew_members() {
    for (int slot = 0; slot < max_parties; ++slot) members_[slot] = Member(this, slot);
}

// Puts back the slots, identity, deferred action and tone state of the call before. The owner and
// the identity card therefore have to be given after this, or they are lost. circuit_ is set
// before the two init calls because both take the number of slots from it.
void Broadcast::take(int circuit) {
    renew_members();
    identity_ = {};
    reset_action();
    active_ = broadcast_taken;
    audio_ = owner_muted;
    bip_ = bip_none;
    remote_.object = -1;
    remote_.pending_call = false;
    circuit_ = static_cast<std::int16_t>(circuit);
    init_entries();
    init_members();
}

void Broadcast::end() {
    if (active_ == broadcast_idle) return;
    // With a virtual broadcast the parties are left to the other node, so only the link to it is
    // ended; otherwise each party is cleared here, while the circuit is still held.
    if (remote_.is_virtual) {
        remote_.end();
    } else {
        remote_.node = -1;
        for (Member &party : slots()) party.clear();
    }
    if (circuit_ != -1) {
        get_circuit(circuit_).clean_members();
        send_cnx_circuit(members_[0].port, no_tone);
        dispose_circuit(circuit_);
        bip_dispose();
    }
    // An owner of -1 is what first_free_object() looks for: from here on the object can be taken
    // again.
    owner_ = circuit_ = remote_.object = -1;
    context_ = 0;
    active_ = broadcast_idle;
}

// Each party keeps its own copy of the owner, so all 30 are written, even those behind the
// circuit.
void Broadcast::init_owner(int owner) {
    owner_ = owner;
    for (Member &party : members_) party.data.owner = owner;
}

// The slots.

void Broadcast::init_entries() {
    if (circuit_ == -1) return;
    for (Member &party : slots()) party.port = get_circuit(circuit_).equipment(party.index());
}

void Broadcast::init_members() {
    members_[0].used(false);
    // With a circuit of 8, slots 7 to 29 are closed here and slot 0 above, which leaves 1 to 6 for
    // parties.
    for (int slot = nb_max_members() - 1; slot < max_parties; ++slot) members_[slot].used(false);
}

void Broadcast::mapping(const mapping_entries &chosen) {
    init_entries(chosen);
    init_members(chosen);
}

void Broadcast::init_entries(const mapping_entries &chosen) {
    if (circuit_ == -1) return;
    int slot = 0;
    // The first pass places the chosen entries, the second the rest, both in rising order. With
    // entries 1 and 3 chosen of 6, slots 0 to 5 get entries 1, 3, 0, 2, 4, 5.
    for (const bool wanted : {true, false})
        for (int entry = 0; entry < nb_max_members(); ++entry)
            if (chosen[entry] == wanted) members_[slot++].port = get_circuit(circuit_).equipment(entry);
}

void Broadcast::init_members(const mapping_entries &chosen) {
    members_[0].used(false);
    if (circuit_ == -1) return;
    int mapped = 0;
    for (int entry = 0; entry < nb_max_members(); ++entry) mapped += chosen[entry];
    // As many slots stay as entries were chosen, slot 0 among them: 3 chosen entries leave slots 1
    // and 2 for parties. Nothing is opened here, so a slot closed earlier remains closed.
    for (Member &party : slots().subspan(mapped)) party.used(false);
}

int Broadcast::nb_max_members() const { return circuit_ == -1 ? max_parties : get_circuit(circuit_).size; }

int Broadcast::nb_members(MemberState state) const {
    return static_cast<int>(
        std::ranges::count_if(slots(), [state](const Member &party) { return party.state() == state; }));
}

int Broadcast::nb_members_connected() const {
    // A party has one state at a time, so the sum counts nobody twice.
    int parties = 0;
    for (const MemberState state :
         {member_connected, member_aside, member_private, member_held, member_hears_tone})
        parties += nb_members(state);
    return parties;
}

int Broadcast::nb_disconnected_members(CallStatus status) const {
    return static_cast<int>(std::ranges::count_if(slots(), [status](const Member &party) {
        return party.state() == member_released && party.status == status;
    }));
}

int Broadcast::get_free_member() const {
    for (const Member &party : slots())
        if (party.selectable()) return party.index();
    return -1;
}

void Broadcast::update_member_identity(int slot, int equipment) const {
    if (circuit_ != -1) get_circuit(circuit_).member(slot, equipment);
}

// Choosing and calling parties.

call_result Broadcast::select_member(std::int16_t *slot, const DataCall &data) {
    *slot = static_cast<std::int16_t>(get_free_member());
    // The slot found is handed back even when the party then refuses the data.
    return *slot == -1 ? call_refused : select_member(*slot, data);
}

call_result Broadcast::select_member(int slot) {
    Member &party = members_[slot];
    // No new data is given: the party is selected again with what it already holds.
    return party.state() == member_released ? party.state(member_selected) : call_refused;
}

void Broadcast::member_selectable(int slot, bool by_key) {
    if (members_.contains(slot)) members_[slot].selectable_by_key(by_key);
}

bool Broadcast::member_selectable(int slot) const {
    return members_.contains(slot) && members_[slot].selectable_by_key();
}

void Broadcast::load_list(const DiffusionList &list, ListOrder order) {
    for (int place = 0; list.entries.contains(place) && place < nb_max_members(); ++place) {
        const auto &[length, number] = list.entries[place];
        if (length == 0) continue;
        // Owner and context are copied into the data of each party, so both must be set before a
        // list is loaded.
        const DataCall data{.owner = owner_, .context = context_, .number = depact(number, length)};
        std::int16_t slot;
        if (order == into_free_slots)
            select_member(&slot, data);
        else if (order == into_own_slots || (order == first_number_only && place == 0))
            select_member(place + 1, data);
    }
}

call_result Broadcast::call() {
    // While the other node has not answered, the call is only noted; remote_action() makes it
    // later. It counts as accepted if at least one party is selected.
    if (remote_.awaits_answer()) {
        remote_.pending_call = true;
        return done_if(nb_members(member_selected) > 0);
    }
    const int pack = get_nb_max_members_in_call_pack(context_);
    int called = 0;
    for (Member &party : slots())
        if (called < pack && party.call() == call_done) ++called;
    if (called == 0) return call_refused;
    active_ = broadcast_in_progress;
    // The timer runs only if the pack was filled and somebody is left. With 6 selected and a pack
    // of 4, two remain and it starts; the next call() reaches just those two and starts none.
    if (called == pack && nb_members(member_selected) > 0)
        MON_Start_A_Time_Out(event_call_pack, 0, 0, get_call_pack_timeout());
    return call_done;
}

call_result Broadcast::call(int slot) {
    if (!remote_.awaits_answer()) return members_[slot].call();
    // Just the wish to call is kept, not the slot: remote_action() then calls the selected parties
    // as a pack.
    remote_.pending_call = true;
    return call_done;
}

call_result Broadcast::call(const DiffusionList &list) {
    load_list(list, into_free_slots);
    return call();
}

call_result Broadcast::aside_member(int slot) {
    Member &party = members_[slot];
    return party.state() == member_connected ? party.state(member_aside) : call_refused;
}

call_result Broadcast::for_all_members(const auto &operation) {
    bool accepted = false;
    // The operation stands before the comparison and |= does not cut short, so every slot is
    // served even after one has accepted.
    for (Member &party : slots()) accepted |= operation(party) == call_done;
    return done_if(accepted);
}

call_result Broadcast::connect_members() {
    return for_all_members([](Member &party) { return party.retrieve(); });
}

call_result Broadcast::hold_members() {
    return for_all_members([](Member &party) { return party.hold(); });
}

void Broadcast::refresh_members() {
    if (remote_.serves_other_node()) return;
    for (const Member &party : slots())
        if (party.state() != member_connected) party.refresh();
}

// What the owner is connected to.

call_result Broadcast::connect_owner(DiffCnxOrder order, VirtualDiffAction elsewhere, owner_audio audio) {
    if (remote_.is_virtual) {
        // The owner is linked to the other node before the order goes there.
        talk_with_remote();
        send_virtual_cnx(remote_.node, remote_.object, elsewhere, no_tone);
    } else {
        send_cnx_master(owner_, members_[0].port, order);
    }
    audio_ = audio;
    return call_done;
}

call_result Broadcast::cnx_tone(aux_ton tone) {
    if (remote_.is_virtual) {
        talk_with_remote();
        send_virtual_cnx(remote_.node, remote_.object, virtual_tone, tone);
    } else {
        send_cnx_master(owner_, tone);
        send_cnx_circuit(members_[0].port, tone);
    }
    // Muting is the same path with no_tone, and must not be recorded as hearing a tone.
    audio_ = tone == no_tone ? owner_muted : owner_hears_tone;
    return call_done;
}

call_result Broadcast::diff_tone(aux_ton tone) {
    // The parties come first: if none takes the tone, the owner's connection and audio_ stay
    // untouched.
    if (for_all_members([tone](Member &party) { return party.tone(tone); }) == call_refused)
        return call_refused;
    send_cnx_master(owner_, tone);
    audio_ = owner_hears_tone;
    return call_done;
}

call_result Broadcast::free_owner() const {
    if (owner_ == -1 || remote_.serves_other_node()) return call_refused;
    send_cnx_master(owner_, members_[0].port, connect_nothing);
    return call_done;
}

void Broadcast::delay(bool on) const {
    if (!remote_.is_virtual)
        send_cnx_circuit(members_[0].port, -1, on ? connect_delay_on : connect_delay_off);
}

call_result Broadcast::act(owner_action action, DeferredOption when, aux_ton tone) {
    reset_action();
    // An announcement may do without a circuit, because perform() then gives the tone to each
    // party by itself.
    if (action != action_announce && circuit_ == -1 && !remote_.is_virtual) return call_refused;
    if (when == at_once && !remote_.awaits_answer()) return perform(action, tone);
    if (remote_.serves_other_node()) return call_refused;
    // An immediate action that meets an unanswered copy is kept until the copy is known. call_done
    // then means stored, not performed.
    deferred_ = {action, when == at_once ? when_copy_is_known : when, tone};
    return call_done;
}

call_result Broadcast::perform(owner_action action, aux_ton tone) {
    switch (action) {
        case action_talk:
            return cnx_talk();
        case action_speak:
            return cnx_speak();
        case action_hear:
            return cnx_hear();
        case action_mute:
            return cnx_mute();
        case action_announce:
            return circuit_ == -1 && !remote_.is_virtual ? diff_tone(tone) : cnx_tone(tone);
        default:
            return call_refused;
    }
}

call_result Broadcast::announce() {
    const auto [action, when, tone] = deferred_;
    if (action != action_announce || when != when_replayed || tone == no_tone) return call_refused;
    // The replay uses up the stored announcement, since act() clears it first; a second replay
    // without a new one is refused.
    return announce(tone, at_once);
}

bool Broadcast::audio_trigger() const {
    switch (deferred_.when) {
        case when_one_answers:
            return nb_members_connected() > 0;
        case when_none_is_calling:
            return nb_members_connected() > 0 && nb_members(member_calling) == 0;
        case when_copy_is_known:
            return remote_.object != -1;
        // at_once and when_replayed never come due here; the latter is left to announce().
        default:
            return false;
    }
}

owner_action Broadcast::audio_action() {
    // A refused action stays deferred and can be tried again at the next occasion.
    if (!audio_trigger() || perform(deferred_.action, deferred_.tone) == call_refused) return no_action;
    return std::exchange(deferred_, {}).action;
}

// The intrusion tone.

int Broadcast::bip_entry() const { return circuit_ == -1 ? -1 : slots().back().port; }

void Broadcast::bip_action(BipProvidingState state) {
    // Once the copy is known, the state goes to it and is not kept here. Before that it falls
    // through and is stored in bip_, from where remote_action() sends it.
    if (remote_.is_virtual && remote_.object != -1) {
        send_virtual_bip(remote_.node, remote_.object, virtual_bip, state);
        return;
    }
    bip_ = state;
    if (circuit_ == -1) return;
    // bip_in_out falls to the last branch and is silent for now; its tone comes from
    // in_out_bip_connection() when somebody joins or leaves.
    if (state == bip_conference || state == bip_both)
        conf_bip_connection();
    else if (state == bip_of_preemption)
        send_cnx_circuit(bip_entry(), -1, connect_preemption_bip);
    else
        send_cnx_circuit(bip_entry(), no_tone);
}

void Broadcast::bip_dispose() const {
    if (circuit_ != -1 && bip_ != bip_none) send_cnx_circuit(bip_entry(), no_tone);
}

void Broadcast::in_out_bip_connection() const {
    if (circuit_ != -1 && (bip_ == bip_in_out || bip_ == bip_both))
        send_cnx_circuit(bip_entry(), -1, connect_in_out_bip);
}

void Broadcast::conf_bip_connection() const {
    if (circuit_ != -1 && (bip_ == bip_conference || bip_ == bip_both))
        send_cnx_circuit(bip_entry(), -1, connect_conference_bip);
}

// The copy on another node.

void Broadcast::remote_action() {
    // Needs the object of the copy to be set already, as the tone state and the action that waited
    // for the copy both depend on it.
    bip_action(bip_);
    // The flag is cleared before the call, so that call() can set it anew if it still has to wait.
    if (std::exchange(remote_.pending_call, false)) call();
    audio_action();
}

call_result Broadcast::vg_info_action(int value) const {
    if (remote_.node == -1 || remote_.object == -1) return call_refused;
    send_virtual_vg_info(remote_.node, remote_.object, virtual_guide_info, value);
    return call_done;
}

void Broadcast::send_to_copy(VirtualDiffAction action, int value) const {
    send_virtual_action(remote_.node, remote_.object, action, byte(value));
}
