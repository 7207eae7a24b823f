// The chain: building, searches, calls on slots, counters and fields. An operation finds the interface first
// and works on its access. Last come the records that are kept for the next access.
#include "trunks/access_chain.h"

#include <algorithm>
#include <array>
#include <utility>

#include "base/byte.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/switches.h"
#include "hardware/rack.h"

namespace {

using access_state = c_interface::access_state;

// A field of the access that an IT or an address designates.
template <class Key, class Field, class Owner>
Field field_of(const c_interface &chain, const Key &key, Field Owner::*field,
               std::type_identity_t<Field> none) {
    // `none` takes no part in deducing the types, so callers can pass -1 or a braced slot_counts
    // and have it converted to the type of the field.
    const c_interface *found = chain.find(key);
    return found == nullptr ? none : found->access.*field;
}

template <class Field, class Owner>
bool read_field(const c_interface &chain, int it, Field Owner::*field, Field &value) {
    // `value` keeps what it had when no interface holds the IT, so callers must look at the
    // result.
    const c_interface *found = chain.find(it);
    if (found != nullptr) value = found->access.*field;
    return found != nullptr;
}

template <class Key, class Field, class Owner, class Value>
bool write_field(c_interface &chain, const Key &key, Field Owner::*field, const Value &value) {
    // The value has a type of its own, so an int can be given for a narrower field; the cast then
    // narrows it.
    c_interface *found = chain.find(key);
    if (found != nullptr) found->access.*field = static_cast<Field>(value);
    return found != nullptr;
}

// An IT that is not on the chain reads as a slot without trunk or direction.
const struct_ocupjonc &slot_of(const c_interface &chain, int it) {
    // Static, because a reference to it is returned. Slots are counted from the start of their
    // interface: IT 35 of one that begins at 30 is slot 5.
    static constexpr struct_ocupjonc no_slot;
    const c_interface *found = chain.find(it);
    return found == nullptr ? no_slot : found->access.slots[it - found->first_it];
}

bool suits(const struct_ocupjonc &slot, slot_wish wish) {
    // A both-way slot suits either direction, but only when the wish accepts it. A slot without
    // direction suits no wish.
    return slot.direction == (wish.outgoing ? outgoing_only : incoming_only) ||
           (wish.accepts_both_way && slot.direction == both_way);
}

std::int16_t &of_direction(slot_counts &counts, bool outgoing) {
    return outgoing ? counts.outgoing : counts.incoming;
}

void count_down(std::int16_t &counter) {
    // Stops at 0, so a release without a counted call cannot make a counter negative.
    if (counter > 0) --counter;
}

slot_answer take(c_interface &chain, int it, slot_use use, bool outgoing, bool priority) {
    // Marks the slot busy and counts the call. A slot that is busy already is left alone and
    // counted nowhere. An IT off the chain gets the same answer as a call beyond the reservation.
    c_interface *holder = chain.find(it);
    struct_ocupjonc *slot = holder == nullptr ? nullptr : holder->d_ocup(it);
    if (slot == nullptr) return slot_beyond_reservation;
    if (slot->busy) return slot_unchanged;
    slot->busy = true;
    slot->use = use;
    slot->outgoing = outgoing;
    slot->with_priority = priority;

    access_state &access = holder->access;
    if (priority) ++access.priority_calls;
    if (slot->transparent) ++access.transparent_calls;
    // Compares the count before this call. With 2 outgoing slots reserved, the second call sees 1
    // and is within them; the third sees 2, raises the count to 3 and is counted under `mixed` as
    // well.
    if (of_direction(access.calls, outgoing)++ < of_direction(access.reserved, outgoing))
        return outgoing ? slot_outgoing : slot_incoming;
    ++access.calls.mixed;
    return slot_beyond_reservation;
}

// The reverse of take. It reads the flags that take left in the slot, so they must not be cleared
// before.
slot_answer count_release(access_state &access, const struct_ocupjonc &slot) {
    if (slot.with_priority) count_down(access.priority_calls);
    if (slot.transparent) count_down(access.transparent_calls);
    std::int16_t &calls = of_direction(access.calls, slot.outgoing);
    // Judged before counting down: with 3 outgoing calls and 2 reserved, the first release gives
    // back a `mixed` one and the next does not. Which of the calls ends makes no difference.
    const bool beyond = calls > of_direction(access.reserved, slot.outgoing);
    count_down(calls);
    if (!beyond) return slot.outgoing ? slot_outgoing : slot_incoming;
    count_down(access.calls.mixed);
    return slot_beyond_reservation;
}

void move_excess_to_both_way(slot_counts &in_use, const slot_counts &maxima) {
    // With a maximum of 2 outgoing and 5 in use, 2 stay outgoing and 3 are added to `mixed`.
    for (const auto direction : {&slot_counts::outgoing, &slot_counts::incoming}) {
        if (in_use.*direction <= maxima.*direction) continue;
        in_use.mixed = static_cast<std::int16_t>(in_use.mixed + in_use.*direction - maxima.*direction);
        in_use.*direction = maxima.*direction;
    }
}

void add_vpn_resources(slot_resources &sum, const access_state &access) {
    if (access.out_of_service) return;
    sum.total += access.reserved.total();
    sum.priority += access.priority_calls;
}

void link_behind(c_interface &before, c_interface &added) {
    added.previous = &before;
    // `before.next` is still the old neighbour here, so it must be read before the last line
    // overwrites it.
    added.next = before.next;
    if (added.next != nullptr) added.next->previous = &added;
    before.next = &added;
}

// Those behind `gone` move up one range each.
void unlink(c_interface &gone) {
    // With ranges 0-29, 30-59, 60-89 and 90-119, taking out the second gives 30-59 to the third
    // and 60-89 to the fourth, so no gap is left. `gone` needs a predecessor and therefore cannot
    // be the head.
    int first = gone.first_it, last = gone.last_it;
    for (c_interface *behind = gone.next; behind != nullptr; behind = behind->next) {
        std::swap(first, behind->first_it);
        std::swap(last, behind->last_it);
    }
    gone.previous->next = gone.next;
    if (gone.next != nullptr) gone.next->previous = gone.previous;
    gone.next = gone.previous = nullptr;
}

constexpr int spare_places = 32;
// Kind 0 marks a free place, so a table can only be kept under another kind.
struct spare_slots {
    int kind = 0;
    slot_table slots;
};
std::array<spare_slots, spare_places> ptz_lib_ocupjonc;
// Null marks a free place.
std::array<c_interface *, spare_places> ptz_lib_class;

}  // namespace

c_interface *c_interface::find(int it) {
    // Starts at this interface and looks only forward; the whole chain is searched when it is
    // called on the head. Null when nobody holds the IT.
    c_interface *found = this;
    while (found != nullptr && !found->holds(it)) found = found->next;
    return found;
}

c_interface *c_interface::find(const access_address &address) {
    c_interface *found = this;
    while (found != nullptr && found->access.address != address) found = found->next;
    return found;
}

const c_interface &c_interface::holder_or_last(int it) const {
    // Unlike find, this has a result for an IT that nobody holds: the last interface.
    const c_interface *found = this;
    while (!found->holds(it) && found->next != nullptr) found = found->next;
    return *found;
}

void c_interface::init(bool new_chain, int first, int last, const slot_table &slots,
                       const access_identity &identity) {
    // 0 means this interface itself, without a search; another IT must lie in a range that is on
    // the chain already.
    c_interface *chosen = first == 0 ? this : find(first);
    if (chosen == nullptr) {
        Trace("**> on ne fait rien !!!! ");
        return;
    }
    chosen->first_it = first;
    chosen->last_it = last;
    // `slots` and `identity` are read after this, so neither may refer to the access that is being
    // cleared.
    chosen->access = {};
    static_cast<access_identity &>(chosen->access) = identity;
    chosen->access.slots = slots;
    chosen->access.slots.reset();
    // Drops whatever followed; the interfaces that were behind are not touched themselves.
    if (new_chain) chosen->next = nullptr;
}

// Gives the range of `count` ITs from `first` to an interface and tells whether `spare` was used
// for it. An empty head of the same size that does not begin before `first` takes the range
// itself, and `spare` is then left alone.
bool c_interface::create_new_interface(int first, c_interface *spare, int count) {
    c_interface *made = this;
    const bool head_serves = first <= first_it && is_empty() && slot_count() == count;
    if (first > first_it) {
        c_interface *before = this;
        // Stops before the gap that takes `first`, or at the end: with 0-29 and 60-89 on the
        // chain, 30 goes behind the head, because 29 is below it and 60 above.
        while (before->next != nullptr && !(before->last_it < first && before->next->first_it > first))
            before = before->next;
        *spare = {};
        link_behind(*before, *spare);
        made = spare;
    } else if (!head_serves) {
        *spare = *this;
        // The new range comes first, but the head has to stay the head. Its contents therefore
        // move to `spare` behind it, and the emptied head takes the range.
        link_behind(*this, *spare);
        access = {};
    }
    made->first_it = first;
    made->last_it = first + count - 1;
    return !head_serves;
}

// Looks for the first IT of a free range of `count`. `needs_interface` becomes false when the
// empty head is large enough to serve by itself.
int c_interface::rech_ind_ocupj_libre(int count, bool &needs_interface) {
    needs_interface = !is_empty() || slot_count() < count;
    if (!needs_interface) {
        // Moves the head to the start with its size unchanged: 30-59 becomes 0-29. The end goes
        // first, as it needs the old start.
        last_it -= first_it;
        first_it = 0;
        return 0;
    }
    // The range fits in front of the head.
    if (first_it >= count) return 0;
    const c_interface *before = this;
    // Passes gaps that are too small. Between 0-29 and 60-89 there are 60 - 1 - 29 = 30 free ITs,
    // so 30 fit and the answer is 30; 31 would go behind the last interface.
    while (before->next != nullptr && before->next->first_it - 1 - before->last_it < count)
        before = before->next;
    return before->last_it + 1;
}

// Takes the access that holds `it` off the chain and closes the gap. `spare` in the result is the
// interface that became free, if there is one, and `last_it` the new end of the chain. An unknown
// IT removes nothing.
c_interface::removal c_interface::del_interface(int it) {
    removal done;
    c_interface *gone = find(it);
    // Read now, because the ranges move when the interface is unlinked.
    if (gone != nullptr) done.removed_last_it = gone->last_it;
    if (gone == this && next == nullptr) {
        // A copy, since init clears the access before it puts the table back.
        const slot_table slots = access.slots;
        init(false, first_it, last_it, slots, {});
    } else if (gone == this) {  // the head lies inside its group and stays
        // Only the accesses change places, not ranges or links. The head goes on with the access
        // of its neighbour, and the neighbour leaves with the one to be removed.
        std::swap(access, next->access);
        done.spare = next;
    } else if (gone != nullptr) {
        Trace("**> pas le premier");
        done.spare = gone;
    }
    if (done.spare != nullptr) unlink(*done.spare);
    for (const c_interface *left = this; left != nullptr; left = left->next) done.last_it = left->last_it;
    return done;
}

struct_ocupjonc *c_interface::d_ocup(int it) {
    c_interface *found = find(it);
    // Goes through make to get a slot that can be written; slot_of is the way to read one.
    return found == nullptr ? nullptr : found->access.slots.make(it - found->first_it);
}

c_interface *c_interface::rech_interface(int it, int &first, int &last) {
    // Takes the first interface that ends at or behind `it`, so an IT in a gap gives the one after
    // it: with 0-29 and 60-89, 45 gives the second. When there is none, `first` and `last` keep
    // the range of the last interface.
    for (c_interface *found = this; found != nullptr; found = found->next) {
        first = found->first_it;
        last = found->last_it;
        if (it <= last) return found;
    }
    return nullptr;
}

int c_interface::rech_ref_interface(const access_address &address) const {
    const c_interface *found = find(address);
    return found == nullptr ? -1 : found->first_it;
}

int c_interface::rech_interface_addres_from_numacces(int number, access_address &address) const {
    for (const c_interface *found = this; found != nullptr; found = found->next) {
        // `address` is written only when the number is found.
        if (found->access.number != number) continue;
        address = found->access.address;
        return found->first_it;
    }
    return -1;
}

int c_interface::rech_neqt_ptdemi(const access_address &address, int channel) const {
    constexpr int signalling_channel = 16, last_channel = 31;
    const c_interface *found = find(address);
    if (found == nullptr || channel < 1 || channel == signalling_channel || channel > last_channel) return -1;
    // Channel 16 has no slot, so those above it move down by one more: channel 15 is slot 14 and
    // channel 17 is slot 15.
    const int index = channel - (channel < signalling_channel ? 1 : 2);
    return index < found->slot_count() ? found->access.slots[index].neqt_ptdemi : -1;
}

// One step of a hunt from interface to interface. An IT behind this range is passed on to the
// interfaces that follow, which set `first` and `last` anew. Null means that this interface is
// used up, or that nothing follows.
c_interface *c_interface::rech_acces_index(int it, int current, hunt_bounds &bounds) {
    bounds.first = first_it;
    bounds.last = last_it;
    // Only the head sets this. Later calls on other interfaces read it, so the same `bounds` has
    // to be carried on from the head.
    if (previous == nullptr) bounds.chain_end = last_it;
    if (it > last_it) return next == nullptr ? nullptr : next->rech_interface(it, bounds.first, bounds.last);
    bounds.next_boundary = next == nullptr ? bounds.chain_end : next->last_it;
    if (current != last_it) return this;
    // `current` has reached the end of the range that `it` lies in; 0 tells the caller that there
    // is no further boundary.
    if (holds(it)) bounds.next_boundary = 0;
    return nullptr;
}

int c_interface::first_nulog(int it) const {
    const c_interface *found = find(it);
    // The null test stands in the loop condition, so an unknown IT falls through to -1 just like
    // an access without trunks.
    for (int index = 0; found != nullptr && index < found->slot_count(); ++index)
        if (found->access.slots[index].has_trunk()) return found->access.slots[index].nulog;
    return -1;
}

int c_interface::nbr_acces(int it, int count) const {
    // Adds the interfaces that come before the one with `it`; when nobody holds it, the whole
    // chain is added.
    for (const c_interface *passed = this; passed != nullptr && !passed->holds(it); passed = passed->next)
        ++count;
    return count;
}

// Lists the accesses that have a crystal, and each crystal once. Crystals 3, hybrid and 3 give
// three accesses, with 3, 0 and 3, but only crystal 3.
c_interface::crystal_list c_interface::l_list_crist() const {
    constexpr std::size_t most_accesses = 32;
    crystal_list list;
    for (const c_interface *each = this; each != nullptr; each = each->next) {
        if (each->l_cristal() == access_address::none) continue;
        // A chain with more accesses than the list takes leaves a stack trace and a shortened
        // list.
        if (list.accesses.size() == most_accesses) {
            dump_stack(0);
            break;
        }
        const bool hybrid = each->l_cristal() == num_crystal_hybrid;
        list.accesses.push_back({hybrid ? 0 : each->l_cristal(), each->last_it});
        if (!hybrid && std::ssize(list.crystals) < currMaxNbCrist &&
            std::ranges::count(list.crystals, each->l_cristal()) == 0)
            list.crystals.push_back(each->l_cristal());
    }
    // With hybrid accesses only, crystal 0 stands for them, so that the list of crystals is not
    // empty.
    if (list.crystals.empty() && !list.accesses.empty()) list.crystals.push_back(0);
    return list;
}

slot_answer c_interface::state_T_64(int it, bool outgoing, bool priority) {
    return take(*this, it, slot_at_64, outgoing, priority);
}

slot_answer c_interface::state_T_n64(int it, bool outgoing, bool priority) {
    return take(*this, it, slot_at_n64, outgoing, priority);
}

slot_answer c_interface::state_False(int it) {
    c_interface *holder = find(it);
    struct_ocupjonc *slot = holder == nullptr ? nullptr : holder->d_ocup(it);
    if (slot == nullptr) return slot_beyond_reservation;
    // The release is counted first, because it depends on the flags that the next lines clear. A
    // slot that was free is cleared as well, but nothing is counted.
    const slot_answer answer = slot->busy ? count_release(holder->access, *slot) : slot_unchanged;
    slot->busy = slot->outgoing = slot->with_priority = false;
    slot->use = slot_unused;
    slot->call = -1;
    holder->access.reserved_state = false;
    return answer;
}

// An IT off the chain is not free either, because it reads as a slot without trunk.
bool c_interface::libre_64(int it) const { return qual_64(it) && !slot_of(*this, it).busy; }
bool c_interface::libre_64(int it, slot_wish wish) const {
    return libre_64(it) && suits(slot_of(*this, it), wish);
}
bool c_interface::libre_transp(int it) const { return transparent(it) && !slot_of(*this, it).busy; }
bool c_interface::libre_transp(int it, slot_wish wish) const {
    return transparent(it, wish) && !slot_of(*this, it).busy;
}

bool c_interface::transparent(int it) const {
    const struct_ocupjonc &slot = slot_of(*this, it);
    return slot.has_trunk() && slot.transparent;
}

bool c_interface::transparent(int it, slot_wish wish) const {
    const struct_ocupjonc &slot = slot_of(*this, it);
    // Asks for a direction where the form without a wish asks for a trunk.
    return suits(slot, wish) && slot.transparent;
}

// Not simply the opposite of transparent(): a slot without trunk is neither.
bool c_interface::qual_64(int it) const {
    const struct_ocupjonc &slot = slot_of(*this, it);
    return slot.has_trunk() && !slot.transparent;
}

bool c_interface::qual_64(int it, slot_wish wish) const {
    const struct_ocupjonc &slot = slot_of(*this, it);
    return suits(slot, wish) && !slot.transparent;
}

bool c_interface::en_depart(int it) const {
    const struct_ocupjonc &slot = slot_of(*this, it);
    // take sets the flag and state_False clears it, so after a release the slot no longer counts
    // as outgoing.
    return slot.has_trunk() && slot.outgoing;
}

bool c_interface::is_compression(int it) const {
    if (find(it) == nullptr) return false;
    const struct_ocupjonc &slot = slot_of(*this, it);
    const bool at_n64 = slot.use == slot_at_n64, for_data = slot.use == slot_for_data;
    // Every use but these two counts, so a slot with a trunk that is at 64 or unused gives true as
    // well.
    const bool compressed = slot.has_trunk() && !at_n64 && !for_data;
    moni_trace(">>> is_compression()  occ_n64= %d ", at_n64);
    moni_trace(">>> is_compression()  occ_data= %d ", for_data);
    moni_trace(">>> is_compression()  Result= %d ", compressed);
    return compressed;
}

int c_interface::read_prio(int it) const {
    // Stands for an IT that is not on the chain.
    constexpr int no_priority = 63;
    return find(it) == nullptr ? no_priority : slot_of(*this, it).priority;
}

bool c_interface::write_prio(int it, int priority) {
    struct_ocupjonc *slot = d_ocup(it);
    if (slot != nullptr) slot->priority = byte(priority);
    return slot != nullptr;
}

bool c_interface::led(const access_address &address) const {
    const c_interface *found = find(address);
    // One busy slot with a trunk is enough; an unknown address gives false.
    for (int index = 0; found != nullptr && index < found->slot_count(); ++index)
        if (found->access.slots[index].has_trunk() && found->access.slots[index].busy) return true;
    return false;
}

// Counts a slot twice, by direction alone and by direction within its quality: a transparent
// outgoing one raises `reserved.outgoing` and `maxima.q0.outgoing`.
void c_interface::count_reservation(const struct_ocupjonc &slot) {
    // Relies on the order of the enumerators: a direction behind incoming_only is not counted at
    // all, and what is left besides the two one-way directions counts as mixed.
    if (!slot.is_counted() || slot.direction > incoming_only) return;
    auto direction = &slot_counts::mixed;
    if (slot.direction == outgoing_only) direction = &slot_counts::outgoing;
    if (slot.direction == incoming_only) direction = &slot_counts::incoming;
    ++(access.reserved.*direction);
    // Named, because g++ 12 applies ".*" to a copy of what a conditional expression gives.
    slot_counts &of_quality = slot.transparent ? access.maxima.q0 : access.maxima.q1;
    ++(of_quality.*direction);
}

bool c_interface::maj_nb_it_reserv(int it) {
    c_interface *found = find(it);
    if (found == nullptr) return false;
    // Counting starts from zero, so this can be repeated after each change of the slots. The calls
    // and the VPN maxima are not touched.
    found->access.reserved = {};
    found->access.maxima = {};
    for (int index = 0; index < found->slot_count(); ++index)
        found->count_reservation(found->access.slots[index]);
    return true;
}

bool c_interface::init_cpt_occup(int it, int value) {
    const auto count = static_cast<std::int16_t>(value);
    // The same value goes into the last IT taken and into all three call counters.
    return write_field(*this, it, &access_state::last_it_taken, value) &&
           write_field(*this, it, &access_state::calls, slot_counts{count, count, count});
}

bool c_interface::lect_dep_mix_arr_reserv(int it, slot_counts &counts) const {
    return read_field(*this, it, &access_state::reserved, counts);
}
bool c_interface::ecr_dep_mix_arr_reserv(int it, const slot_counts &counts) {
    return write_field(*this, it, &access_state::reserved, counts);
}
bool c_interface::lect_dep_mix_arr_max_q0_q1(int it, slots_by_quality &maxima) const {
    return read_field(*this, it, &access_state::maxima, maxima);
}
bool c_interface::ecr_dep_mix_arr_max_q0_q1(int it, const slots_by_quality &maxima) {
    return write_field(*this, it, &access_state::maxima, maxima);
}
bool c_interface::lect_dep_mix_arr_vpn_q0_q1(int it, slots_by_quality &maxima) const {
    return read_field(*this, it, &access_state::vpn_maxima, maxima);
}
bool c_interface::ecr_dep_mix_arr_vpn_q0_q1(int it, const slots_by_quality &maxima) {
    return write_field(*this, it, &access_state::vpn_maxima, maxima);
}

int c_interface::lect_nbr_dep(int it) const {
    // Only the field that is returned needs the -1; it tells an unknown IT from an access without
    // calls.
    return field_of(*this, it, &access_state::calls, {.outgoing = -1}).outgoing;
}
int c_interface::lect_nbr_arr(int it) const {
    return field_of(*this, it, &access_state::calls, {.incoming = -1}).incoming;
}
int c_interface::lect_nbr_mixt(int it) const {
    return field_of(*this, it, &access_state::calls, {.mixed = -1}).mixed;
}
int c_interface::lect_nbr_jonc(int it) const { return field_of(*this, it, &access_state::trunks, -1); }
bool c_interface::inc_nbr_jonc(int it) {
    // For an unknown IT the count reads as -1, but the write then finds no interface either, so
    // nothing is stored and the result is false.
    return write_field(*this, it, &access_state::trunks, lect_nbr_jonc(it) + 1);
}
bool c_interface::dec_nbr_jonc(int it) {
    return write_field(*this, it, &access_state::trunks, lect_nbr_jonc(it) - 1);
}
int c_interface::lect_dernier_it_pris(int it) const {
    return field_of(*this, it, &access_state::last_it_taken, 0);
}
bool c_interface::ecr_dernier_it_pris(int it) {
    // Keeps the IT as counted along the chain, not the slot within the interface.
    return write_field(*this, it, &access_state::last_it_taken, it);
}

slot_resources c_interface::lect_ressource_vpn_occ() const {
    // Adds up from this interface on, so the total of the chain needs a call on the head. Accesses
    // out of service add nothing.
    slot_resources sum;
    for (const c_interface *each = this; each != nullptr; each = each->next)
        add_vpn_resources(sum, each->access);
    return sum;
}

slot_resources c_interface::lect_ressource_vpn_occ_par_carte(int crystal, int coupler) const {
    slot_resources sum;
    for (const c_interface *each = this; each != nullptr; each = each->next)
        if (each->l_cristal() == crystal && each->l_coupleur() == coupler)
            add_vpn_resources(sum, each->access);
    return sum;
}

slot_resources c_interface::lect_ressource() const {
    slot_resources sum;
    for (const c_interface *each = this; each != nullptr; each = each->next) {
        const access_state &state = each->access;
        sum.q0 = state.maxima.q0.total();
        sum.total += state.reserved.total();
        // An access out of service counts as fully taken: with 30 slots reserved, 10 of them
        // transparent, 10 go to `transparent` and 20 to `used`.
        if (state.out_of_service) {
            sum.transparent += sum.q0;
            sum.used += state.reserved.total() - sum.q0;
        } else {
            sum.transparent += state.transparent_calls;
            sum.used += state.calls.total() - state.transparent_calls;
            sum.priority += state.priority_calls;
        }
    }
    return sum;
}

slot_summary c_interface::read_counters(int it, const access_address &address) const {
    // -1 means that the access is searched by its address; otherwise the address is ignored. An
    // access that is not found gives an empty summary.
    const c_interface *found = it == -1 ? find(address) : find(it);
    if (found == nullptr) return {};
    slot_summary summary{found->access.maxima, {}, found->access.priority_calls};
    // Use is counted from the slots themselves, not taken from `calls`, because those counters do
    // not separate the qualities.
    for (int index = 0; index < found->slot_count(); ++index)
        if (const struct_ocupjonc &slot = found->access.slots[index]; slot.is_counted() && slot.busy)
            ++of_direction(slot.transparent ? summary.in_use.q0 : summary.in_use.q1, slot.outgoing);
    // The slots only tell outgoing from incoming, so what exceeds a direction's maximum is taken
    // to be on both-way slots.
    move_excess_to_both_way(summary.in_use.q0, summary.maxima.q0);
    move_excess_to_both_way(summary.in_use.q1, summary.maxima.q1);
    return summary;
}

int c_interface::monlap(int it) const { return field_of(*this, it, &access_state::lap, -1); }
bool c_interface::e_monlap(const access_address &address, int lap) {
    return write_field(*this, address, &access_state::lap, lap);
}
int c_interface::l_monlap_hybrid(const access_address &address) const {
    // The same field that monlap reads by IT, here found by address.
    return field_of(*this, address, &access_state::lap, -1);
}
int c_interface::lect_eqt_fant(int it) const { return field_of(*this, it, &access_state::neqt_fant, -1); }
bool c_interface::e_eqt_fant(const access_address &address, int neqt) {
    return write_field(*this, address, &access_state::neqt_fant, neqt);
}
int c_interface::l_acces_number(int it) const {
    // An unknown IT reads like an access that has no number.
    return field_of(*this, it, &access_state::number, access_identity::no_number);
}
bool c_interface::e_acces_number(const access_address &address, int number) {
    return write_field(*this, address, &access_state::number, number);
}
bool c_interface::l_isdn_node_num(int it, BTYRQ_numunpack_TA1D &number) const {
    return read_field(*this, it, &access_state::isdn_node_num, number);
}
bool c_interface::e_isdn_node_num(const access_address &address, const BTYRQ_numunpack_TA1D &number) {
    return write_field(*this, address, &access_state::isdn_node_num, number);
}
bool c_interface::l_activite_x25_dyn(int it) const {
    // False stands for inactive and for an unknown IT alike.
    return field_of(*this, it, &access_state::activite_x25_dyn, false);
}
bool c_interface::e_activite_x25_dyn(int it, bool active) {
    return write_field(*this, it, &access_state::activite_x25_dyn, active);
}
int c_interface::l_ind_absad(int it) const { return field_of(*this, it, &access_state::ind_absad, -1); }
bool c_interface::e_ind_absad(int it, int index) {
    return write_field(*this, it, &access_state::ind_absad, index);
}
bool c_interface::lect_mode_reseau(int it) const {
    return field_of(*this, it, &access_state::mode_reseau, false);
}
bool c_interface::ecr_mode_reseau(int it, bool network_side) {
    return write_field(*this, it, &access_state::mode_reseau, network_side);
}
bool c_interface::ecr_choix_canal(int it, bool choice) {
    return write_field(*this, it, &access_state::choix_canal, choice);
}
bool c_interface::ecr_pas_circuit(int it, bool out_of_service) {
    // The flag changes the sums: the VPN totals leave the access out, while lect_ressource counts
    // its reserved slots as taken.
    return write_field(*this, it, &access_state::out_of_service, out_of_service);
}

void init_new_ocupjonc() { ptz_lib_ocupjonc = {}; }

bool liberation_ocupjonc(const slot_table &slots, int kind) {
    // Looks for a free place. When there is none, the table is not kept and the caller learns it
    // from the result.
    const auto place = std::ranges::find(ptz_lib_ocupjonc, 0, &spare_slots::kind);
    if (place == ptz_lib_ocupjonc.end()) return false;
    *place = {kind, slots};
    return true;
}

slot_table new_ocupjonc(int kind) {
    // Only a table kept under the same kind fits. Taking it resets the place to kind 0 and so
    // frees it; without one the caller gets an empty table.
    const auto place = std::ranges::find(ptz_lib_ocupjonc, kind, &spare_slots::kind);
    return place == ptz_lib_ocupjonc.end() ? slot_table{} : std::exchange(*place, {}).slots;
}

void init_new_acces() { ptz_lib_class = {}; }

bool liberation_acces(c_interface *spare) {
    // The pointer is kept as it is, so the interface must stay alive until new_acces hands it out
    // again.
    const auto place = std::ranges::find(ptz_lib_class, nullptr);
    if (place == ptz_lib_class.end()) return false;
    *place = spare;
    return true;
}

c_interface *new_acces() {
    // By reference, so that the exchange empties the place itself and the same interface is not
    // handed out twice.
    for (c_interface *&spare : ptz_lib_class)
        if (spare != nullptr) return std::exchange(spare, nullptr);
    return nullptr;
}
