// A group call on one conference circuit: an owner, who controls it, and up to 30 slots for parties, each on
// an entry of the circuit. Slot 0 is the owner's entry and the last one gives the intrusion tone (bip).
// Broadcast lists, radio conferences and joined conferences are built on it.
//
// A broadcast acts only by messages (group_call_messages.h). The objects are made once, for their feature's
// table; a call takes one, and `end` gives it back. A slot outside 0 to 29 traps.
#pragma once

#include <bitset>
#include <cstdint>
#include <new>
#include <span>

#include "attendant/broadcast/party.h"
#include "attendant/broadcast/remote_context.h"
#include "attendant/conferences/circuit_choice.h"
#include "base/records.h"
#include "base/remanent_table.h"
#include "base/text.h"

struct DiffusionList;

constexpr int max_parties = 30;

// Makes object `number` of a feature's table in remanent memory; null when that is exhausted.
template <class Feature>
Feature *new_group_call(int number) {
    Feature *place = newtel<Feature>();
    return place == nullptr ? nullptr : new (place) Feature(number);
}

// What is shown of a broadcast to those that it calls.
struct IdentityCard {
    BTYRQ_abpqmcdu_TA1D number;
    string16 name;
    base_string<63> second_name;
    std::uint8_t implicit_prio = 0, cat_robinet = 0;
    tPt_Gfu closed_user_group;

    void gfu(const t_Gfu &group) { closed_user_group = group; }
};

// Which slots the numbers of a list take.
enum ListOrder : std::uint8_t { into_free_slots, into_own_slots, first_number_only };

// When an audio action of the owner is to happen.
enum DeferredOption : std::uint8_t {
    at_once,
    when_one_answers,
    when_none_is_calling,  // and one has answered
    when_replayed,         // by announce()
    when_copy_is_known,
};
enum owner_action : std::uint8_t {
    no_action,
    action_talk,
    action_speak,
    action_hear,
    action_mute,
    action_announce
};
enum owner_audio : std::uint8_t { owner_muted, owner_hears, owner_speaks, owner_talks, owner_hears_tone };

enum broadcast_activity : std::uint8_t {
    broadcast_idle,
    broadcast_taken,
    broadcast_in_progress,
    broadcast_party_aside,
    broadcast_held,
};

using mapping_entries = std::bitset<max_parties>;  // entries of a circuit

class Broadcast {
  public:
    explicit Broadcast(int object = 0);
    Broadcast(const Broadcast &) = delete;  // its parties point to it

    int object() const { return object_; }
    void init_owner(int owner);
    void init_entries();                               // each slot gets the entry of its place
    void init_entries(const mapping_entries &chosen);  // the chosen ones come first

    int nb_max_members() const;  // the size of the circuit; 30 without one

    // Asked by the running exchange.

    // Begins a call on a circuit that has been taken (-1: none), with all slots anew.
    void take(int circuit);
    // Releases the parties and the circuit, or the copy on another node. Nothing while it is idle.
    void end();

    int owner() const { return owner_; }  // -1: the object is free
    int circuit() const { return circuit_; }
    CallContext context() const { return context_; }
    broadcast_activity active() const { return active_; }
    owner_audio audio_state() const { return audio_; }
    const IdentityCard &identity() const { return identity_; }
    void init_object(int object) { object_ = static_cast<std::int16_t>(object); }
    void load_identity_card(const IdentityCard &card) { identity_ = card; }

    // The slots.
    Member &member(int slot) { return members_[slot]; }
    const Member &member(int slot) const { return members_[slot]; }
    void init_members();  // the first, the last and those behind the circuit take no parties

    // The chosen entries go to the first slots; only those of them behind slot 0 take parties.
    void mapping(const mapping_entries &chosen);
    void init_members(const mapping_entries &chosen);  // the second half of that

    int nb_members(MemberState state) const;
    int nb_members_connected() const;  // in whatever way
    int nb_members_potential() const { return nb_max_members() - nb_members(member_unavailable); }
    int nb_disconnected_members(CallStatus status) const;
    int get_free_member() const;  // -1 none

    // Choosing and calling parties.
    call_result select_member(int slot, const DataCall &data) { return members_[slot].select(data); }
    call_result select_member(std::int16_t *slot, const DataCall &data);  // the first free one, or -1
    call_result select_member(int slot);                                  // a released party again
    void member_selectable(int slot, bool by_key);                        // ignores a slot that there is not
    bool member_selectable(int slot) const;
    void load_list(const DiffusionList &list, ListOrder order);  // leaves out whom no slot takes
    call_result call();                                          // the next pack of the selected parties
    call_result call(int slot);
    call_result call(const DiffusionList &list);

    call_result announce_member(int slot, aux_ton tone) { return members_[slot].tone(tone); }
    call_result connect_member(int slot) { return members_[slot].retrieve(); }
    call_result aside_member(int slot);
    call_result put_member_in_waiting_state(int slot) { return members_[slot].wait(); }
    call_result talk_with_member_aside(int slot) { return members_[slot].talk_aside(); }
    call_result connect_duplex_member(int slot) { return members_[slot].connect_duplex(); }
    call_result connect_half_duplex_member(int slot) { return members_[slot].connect_half_duplex(); }
    call_result kill_member(int slot) { return members_[slot].kill(); }
    call_result hold_member(int slot) { return members_[slot].hold(); }
    call_result disconnect_member(int slot) { return members_[slot].clear(); }
    call_result connect_members();  // these two are refused when no party accepts
    call_result hold_members();
    void refresh_members();  // tells the owner of every party that is not simply connected

    // Who is on an entry of the circuit. Nothing without a circuit, or outside it.
    void update_member_identity(int slot, int equipment) const;
    void del_one_member(int slot) const { update_member_identity(slot, -1); }

    // What the owner is connected to, now.
    call_result cnx_talk() { return connect_owner(connect_talk, virtual_talk, owner_talks); }
    call_result cnx_speak() { return connect_owner(connect_speak, virtual_speak, owner_speaks); }
    call_result cnx_hear() { return connect_owner(connect_hear, virtual_hear, owner_hears); }
    call_result cnx_tone(aux_ton tone);
    call_result cnx_mute() { return cnx_tone(no_tone); }
    call_result diff_tone(aux_ton tone);  // to each connected party by itself; refused when there is none
    call_result free_owner() const;
    void delay(bool on) const;

    // The same, now or later; each forgets what was deferred before, even when it is refused. The first four
    // need a circuit, here or elsewhere. Only the owner's own node can defer.
    call_result talk(DeferredOption when) { return act(action_talk, when); }
    call_result speak(DeferredOption when) { return act(action_speak, when); }
    call_result hear(DeferredOption when) { return act(action_hear, when); }
    call_result mute(DeferredOption when) { return act(action_mute, when); }
    call_result announce(aux_ton tone, DeferredOption when) { return act(action_announce, when, tone); }
    call_result announce();       // the one that waits to be replayed
    bool audio_trigger() const;   // the time of the deferred action has come
    owner_action audio_action();  // performs it then, and answers it; else no_action
    void reset_action() { deferred_ = {}; }

    // The intrusion tone.
    int bip_entry() const;  // -1 without a circuit
    void bip_action(BipProvidingState state);
    void bip_dispose() const;
    void in_out_bip_connection() const;  // a party joins or leaves
    void conf_bip_connection() const;

    // The copy on another node.
    RemoteContext &remote_context() { return remote_; }
    const RemoteContext &remote_context() const { return remote_; }
    void remote_object(int object) { remote_.object = static_cast<std::int16_t>(object); }
    void remote_node(int node) { remote_.node = static_cast<std::int16_t>(node); }
    void virtuel(bool is_virtual) { remote_.is_virtual = is_virtual; }
    void remote_action();  // it has answered: what waited for that happens now
    void talk_with_remote() const { remote_.cnx(owner_); }
    call_result vg_info_action(int value) const;  // tells it of a voice guide; refused while none is known

  protected:
    std::span<Member> slots() { return {members_.begin(), static_cast<std::size_t>(nb_max_members())}; }
    std::span<const Member> slots() const {
        return {members_.begin(), static_cast<std::size_t>(nb_max_members())};
    }
    void send_to_copy(VirtualDiffAction action, int value) const;

    bounded_array<Member, 0, max_parties - 1> members_{};
    broadcast_activity active_ = broadcast_idle;
    std::int32_t owner_ = -1;
    CallContext context_ = 0;
    std::int16_t circuit_ = -1;
    IdentityCard identity_;
    RemoteContext remote_;

  private:
    struct deferred_action {
        owner_action action = no_action;
        DeferredOption when = at_once;
        aux_ton tone = no_tone;
    };

    void renew_members();
    call_result for_all_members(const auto &operation);
    call_result connect_owner(DiffCnxOrder order, VirtualDiffAction elsewhere, owner_audio audio);
    call_result act(owner_action action, DeferredOption when, aux_ton tone = no_tone);
    call_result perform(owner_action action, aux_ton tone);

    std::int16_t object_;
    deferred_action deferred_;
    owner_audio audio_ = owner_muted;
    BipProvidingState bip_ = bip_none;
};

// Asked by the running exchange.

// Parties are called in packs, the next after a time-out.
int get_nb_max_members_in_call_pack(CallContext context);
constexpr int get_call_pack_timeout() { return 3; }

constexpr bool need_a_circuit(CallContext) { return true; }  // no feature does without

// Takes a circuit for a new broadcast; -1 when there is none.
int get_new_add_on_circuit(int owner, CallContext context, int size, SizeChoice choice,
                           const BoardList *boards);

// A feature's table has its objects and, behind them, a spare one that calls get when no other is to be had.
// These are the objects without the spare.
template <class Feature>
std::span<Feature *const> usable_objects(const remanent_table<Feature *> &table) {
    return {table.begin(), static_cast<std::size_t>(std::max(table.highest(), 0))};
}

// The first of them without owner, null when all are taken.
template <class Feature>
Feature *first_free_object(const remanent_table<Feature *> &table) {
    for (Feature *object : usable_objects(table))
        if (object != nullptr && object->owner() == -1) return object;
    return nullptr;
}
