// Broadcast lists: group calls that the owner drives from the keys of his set, each party on a key.
#pragma once

#include <array>
#include <cstdint>
#include <span>

#include "attendant/broadcast/broadcast.h"

// What a key shows.
class IconKey {
  public:
    using segments = std::array<std::uint8_t, 2>;

    // Asked by the running exchange.
    void init(const segments &icon) { icon_ = icon; }
    void clear() { *this = {}; }
    bool idem(const segments &icon) const { return icon == icon_; }
    int state() const;  // as the set's application names it

  private:
    segments icon_{3, 0};
};

using KeyList = std::span<const std::int16_t>;

// Which key stands for which slot, and what the keys show. -1 stands for none. A key outside 0 to 127 traps
// when it is bound or shown, and has no slot when it is asked for.
class BroadcastErgonomics {
  public:
    static constexpr std::uint8_t blank_soft_key = 255;
    using soft_key_list = bounded_array<std::uint8_t, 0, 14>;
    soft_key_list soft_keys = all_entries<soft_key_list>(blank_soft_key);

    // Asked by the running exchange.
    void reset_key_configuration();
    void load_key_configuration(KeyList keys);  // for the slots from 1 on
    void reset_member_key(int slot);
    int key_number(int slot) const { return member_keys_.contains(slot) ? member_keys_[slot] : -1; }
    int slot_of(int key) const { return key_members_.contains(key) ? key_members_[key] : -1; }

    void clear_sfks();  // all but the first
    void clear_icons() { icons_ = {}; }
    void display_icon_sfkpc(int key, const IconKey::segments &icon);  // tells the set of a change only
    int icon_state(int key) const { return icons_[key].state(); }

  protected:
    static constexpr int last_key = 127;

  private:
    using by_slot = bounded_array<std::int16_t, 0, max_parties - 1>;
    using by_key = bounded_array<std::int16_t, 0, last_key>;
    by_slot member_keys_ = all_entries<by_slot>(std::int16_t{-1});
    by_key key_members_ = all_entries<by_key>(std::int16_t{-1});
    bounded_array<IconKey, 0, last_key> icons_{};
};

// What is asked of a key without slot is refused.
class Diffusion : public BroadcastErgonomics, public Broadcast {
  public:
    explicit Diffusion(int object = 0) : Broadcast(object) {}

    // Asked by the running exchange.

    // Gives an owner a free object with a circuit: of this node, else of the one that has most. When neither
    // is to be had, the spare object of table_diffusion, which has no circuit.
    static Diffusion *take_for(int owner, CallContext context, int size, SizeChoice choice,
                               const BoardList *boards = nullptr);

    call_result loadlist(int list, ListOrder order);  // of table_diffusion_list; refused when there is none
    void load_key_config(KeyList keys);
    void display_key_configuration();  // the slots that have a key and take a party become selectable by it
    bool key_valid(int key) const { return member_selectable(slot_of(key)); }
    int nb_keys() const;
    call_result disable_unchoiced_keys();  // those of free slots; refused when there is none

    call_result member_add(int key, const DataCall &data);
    call_result member_insert(int key);
    call_result member_suppress(int key);
    call_result member_select(int key);  // a released party again

    // Of a key without slot: no number, unavailable, 0.
    BTYRQ_numunpack_TA1D member_number(int key) const;
    MemberState member_state(int key) const;
    CallStatus member_status(int key) const;

    // While the call is in progress the owner may hold all parties, or all but one; reprise ends either.
    call_result hold();
    call_result aparte(int key);
    call_result reprise();
    call_result talk_to_member(int key);
    call_result keep_member_waiting(int key);

  private:
    void begin(int owner, CallContext context, int circuit);
    bool ask_other_node();
};

// Objects 0 to currMaxDiffusionObjects, of which the last is the spare. Empty until a step has made them.
inline remanent_table<Diffusion *> table_diffusion;

// Asked by the running exchange.

// These three answer null when there is none, and never the spare.
Diffusion *get_object_diffusion(int object);
Diffusion *get_diffusion(int owner, CallContext context);
inline Diffusion *find_free_diffusion_object() { return first_free_object(table_diffusion); }

DiffusionList *get_diffusion_list(int group, int position);  // null: the group has no list there
