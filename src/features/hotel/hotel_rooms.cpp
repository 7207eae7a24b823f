// Rooms, suites and guests are stations that are chained to each other. Everything here walks such a chain or
// looks at the roles along it; what the hotel's mode decides is in one table.
#include "features/hotel/hotel_rooms.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <cstdint>

#include "attendant/attendants.h"
#include "attendant/hunt_groups.h"
#include "base/call_events.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/option_names.h"
#include "features/calls/destination.h"
#include "features/hotel.h"
#include "translator/translators.h"
#include "trunks/class_of_service.h"

namespace {

constexpr int nobody = -1;

// Who stands for a call in each mode of the hotel.
struct mode_rules {
    int mode;
    bool room_shown, guest_shown, room_billed, guest_billed;
};
// clang-format off
constexpr mode_rules hotel_modes[] = {
    //   shown: room, guest   billed: room, guest
    { 1,        true, false,          true, false},
    { 2,       false,  true,         false,  true},
    { 3,        true, false,         false,  true},
    {11,        true, false,          true, false},
    {12,       false,  true,         false,  true},
    {13,        true, false,         false,  true},
};
// clang-format on
constexpr int first_linked_mode = 10;  // from here on, rooms and guests' numbers come in fixed pairs

// A mode that is not in the table gives all four flags false, so that stand_in leaves every number
// as it is.
mode_rules rules() {
    const auto found = std::ranges::find(hotel_modes, hotel_mode(), &mode_rules::mode);
    return found != std::end(hotel_modes) ? *found : mode_rules{};
}

// Lists the stations from `first` on, itself included, until a link leads to no station or to one
// already listed. The second test ends a chain that closes on itself: 10, 12, 15 and back to 10
// gives those three. The station test stands first because it keeps a link of -1 from being used
// as an index.
std::vector<int> chain(int first, std::int16_t zdpost_tel::*link) {
    std::vector<int> stations;
    std::bitset<INT16_MAX + 1> listed;
    for (int nulog = untagged(first); fpt_post(nulog) != nullptr && !listed[nulog];
         nulog = ptdopost[nulog]->zd.*link) {
        stations.push_back(nulog);
        listed.set(nulog);
    }
    return stations;
}

// Numbers of the same station, each with or without its tag.
bool is_same_station(int one, int other) {
    // Compares the stations and not the numbers, as a tag makes two numbers of one station differ.
    // Two numbers without a station do not count as the same.
    return fpt_post(one) != nullptr && fpt_post(one) == fpt_post(other);
}

bool has_role(int nulog, int typ_suit) {
    return fpt_post(nulog) != nullptr && ptdopost[nulog]->zd.typ_suit == typ_suit;
}
bool has_kind(int nulog, int func_moc) {
    return fpt_post(nulog) != nullptr && ptdopost[nulog]->zd.func_moc == func_moc;
}
bool of_hotel(int nulog) {
    return fpt_post(nulog) != nullptr && ptdopost[nulog]->zd.fonct_pos == hotel_station;
}
bool is_lodged_guest(int nulog) { return has_kind(nulog, hotel_guest) && ptdopost[nulog]->neqt != -1; }

// `encadenado` has two meanings: in a secondary room it leads to the main room, in any other room
// to the first guest. The role has to be tested before the field is followed.
int main_of(int room) { return has_role(room, secondary_room) ? ptdopost[room]->zd.encadenado : room; }

std::vector<int> further_rooms(int room) {
    std::vector<int> rooms = suite_chain(room);
    if (!rooms.empty()) rooms.erase(rooms.begin());
    return rooms;
}

// Judged at the main room, which holds the guests for the whole suite. It is 0 when that room is
// no hotel station or its func_moc is 0.
std::size_t guest_count(int room) {
    return of_hotel(main_of(room)) && !has_kind(main_of(room), 0) ? guests_of(room).size() : 0;
}

// Swaps a guest for his room or a room for its guest, as the two flags allow. A room gives way
// only when it has exactly one guest; with none or several there is no single guest to name, and
// it stands for itself.
int stand_in(int nulog, bool room_for_guest, bool guest_for_room) {
    if (!moc_ghot) return nulog;
    if (room_for_guest && is_lodged_guest(nulog)) return nulo_physf(nulog);
    if (guest_for_room && has_kind(nulog, hotel_room) && chbr_avec_unseulclient(nulog))
        return client_du_main(nulog);
    return nulog;
}

c_Tsl_Tsl_Status hotel_destination() {
    return donhotel != nullptr ? Tsl->Tsl_CH_Number(donhotel->number, 1, 0) : c_Tsl_Tsl_Status();
}

int nulog_at(const att_console *console) {
    const poste_tel *station = console != nullptr ? station_on(console->neqt) : nullptr;
    return station != nullptr ? nulog_of(*station) : hotel_number_leads_nowhere;
}

// The lowest state value wins, and no_message is both the starting value and the answer for a room
// without guests.
int most_urgent_state(int room, int counter) {
    std::uint8_t state = no_message;
    for (const int guest : guests_of(room))
        state = std::min(state, ptdopost[guest]->zd.msg_counters[counter].state);
    return state;
}

}  // namespace

std::vector<int> guest_chain(int first) { return chain(first, &zdpost_tel::encadenado); }
std::vector<int> suite_chain(int first) { return chain(first, &zdpost_tel::suiv_suit); }
std::vector<int> rooms_of_suite(int room) { return suite_chain(main_of(room)); }

// Goes through the main room, so each room of a suite gives the same guest. The result is -1 for
// an empty room as well as for a number without a station.
int client_du_main(int room) {
    const poste_tel *main = fpt_post(main_of(room));
    return main != nullptr ? main->zd.encadenado : nobody;
}

bool p_suit_je_suis_main(int nulog) { return has_role(nulog, main_room); }

// A secondary room whose chb_main_second names itself is the head of a smaller suite within the
// larger one.
bool p_suit_je_suis_main_secondaire(int nulog) {
    return has_role(nulog, secondary_room) && is_same_station(ptdopost[nulog]->zd.chb_main_second, nulog);
}

bool p_suit_main_libre(int nulog) { return p_suit_je_suis_main(nulog) && client_du_main(nulog) == nobody; }

bool is_a_suite_term(int nulog) {
    return of_hotel(nulog) && has_kind(nulog, hotel_room) &&
           (has_role(nulog, main_room) || has_role(nulog, secondary_room));
}

bool chbr_avec_unseulclient(int room) { return guest_count(room) == 1; }
bool plusduncli(int room) { return guest_count(room) > 1; }

bool propre_guest(int room, int guest) {
    if (!moc_ghot || !has_kind(room, hotel_room) || !is_lodged_guest(guest)) return false;
    const poste_tel *first = fpt_post(client_du_main(room));
    // An empty room accepts any lodged guest. A taken one accepts those who share the equipment of
    // its first guest.
    return first == nullptr || first->neqt == ptdopost[guest]->neqt;
}

bool slave_S0(int room) {
    // The stations can be used without a null test, since chain lists only numbers that have one.
    return std::ranges::any_of(further_rooms(room),
                               [](int other) { return has_class(ptdopost[other], s0_station); });
}

bool client_S0(int guest) {
    // The guest must occupy the main room of a suite that has an S0 station among its further
    // rooms, and without a rate for S0 nobody qualifies.
    return moc_ghot && of_hotel(guest) && is_lodged_guest(guest) && ptdopost[guest]->zd.chbr_occ &&
           tab_forfait[s0_rate].amount != 0 && p_suit_je_suis_main(nulo_physf(guest)) &&
           slave_S0(nulo_physf(guest));
}

void previent_copain(int main) {
    if (!p_suit_je_suis_main(main)) return;
    // The main room itself gets no event. Rooms without equipment and S0 stations are passed over.
    for (const int room : further_rooms(main))
        if (const poste_tel *set = ptdopost[room]; set->neqt != -1 && set->typterm != s0_station)
            sendlevt(set->neqt, event_display, redraw_idle_screen);
}

// Like the three functions below, this only gives a verdict and changes no station. The first test
// that fails decides the answer.
suite_answer t_add_main_suite(int nulog) {
    Trace("t_add_main_suite nulog=%d\n", nulog);
    const poste_tel *room = fpt_post(nulog);
    if (room == nullptr || has_role(nulog, secondary_room)) return unfit_main_room;
    if (room->neqt == -1) return room_without_equipment;
    return moves_with_its_user(room->zd.typterm) || room->typterm == s0_station ? unfit_set : suite_accepted;
}

suite_answer t_supp_main_suite(int nulog) {
    Trace("t_supp_main_suite nulog=%d\n", nulog);
    return p_suit_je_suis_main(nulog) ? suite_accepted : unfit_main_room;
}

suite_answer t_add_suite(int main, int slave) {
    Trace("t_add_suite main=%d slave=%d\n", main, slave);
    // Has to come first, since the later tests read the station of `slave` directly.
    if (fpt_post(slave) == nullptr) return no_such_room;
    if (has_role(slave, secondary_room)) return secondary_room_already;
    if (is_same_station(main, slave)) return same_room;
    // A secondary room has been turned away above, so here the link can only mean a guest.
    if (ptdopost[slave]->zd.encadenado != nobody) return room_is_taken;
    // A main room may join together with its own suite, unless one of its further rooms already
    // belongs to a smaller suite; that would nest the suites too deep.
    const auto in_smaller_suite = [](int room) { return ptdopost[room]->zd.chb_main_second != nobody; };
    return p_suit_je_suis_main(slave) && std::ranges::any_of(further_rooms(slave), in_smaller_suite)
               ? suite_too_deep
               : suite_accepted;
}

suite_answer t_supp_suite(int main, int slave) {
    Trace("t_supp_suite main=%d slave=%d\n", main, slave);
    if (fpt_post(slave) == nullptr) return no_such_room;
    // Tested before the link below is read, because in a main room it leads to a guest and not to
    // a main room.
    if (p_suit_je_suis_main(slave)) return is_main_room;
    if (is_same_station(main, slave)) return same_room;
    if (!is_same_station(ptdopost[slave]->zd.encadenado, main)) return of_another_suite;
    // `main` is known to have a station by now, since is_same_station is false for a number
    // without one.
    return ptdopost[main]->zd.suite_holder != nobody ? room_is_taken : suite_accepted;
}

// What is shown and what is billed can differ. In mode 3, with guest 300 alone in room 200,
// take_other_room turns 300 into 200, while take_other_room_fact keeps 300 and turns 200 into 300.
int take_other_room(int nulog) { return stand_in(nulog, rules().room_shown, rules().guest_shown); }
int take_other_room_fact(int nulog) { return stand_in(nulog, rules().room_billed, rules().guest_billed); }
bool aff_guest() { return moc_ghot && rules().guest_shown; }

bool affi_room(bool linked_only) {
    // With linked_only, mode 1 gives false and mode 11 true, though both show the room.
    return rules().room_shown && (!linked_only || hotel_mode() >= first_linked_mode);
}

// Without a hotel, or in a mode below 10, every number passes. In the linked modes a number needs
// a partner.
bool mcdu_linked(int nulog) {
    return !moc_ghot || hotel_mode() < first_linked_mode ||
           (fpt_post(nulog) != nullptr && ptdopost[nulog]->zd.hotstat_partner != nobody);
}

// The digit code digit_0 stands for zero, hence the remainder: 4, digit_0, 2 builds up as 4, 40,
// 402. An empty number gives 0, and so does one with a code above digit_0. Leading zeros are lost.
long number_value(const BTYRQ_abpqmcdu_TA1D &number) {
    long value = 0;
    for (int i = 0; i < number.length(); ++i) {
        if (number.digits[i] > digit_0) return 0;
        value = value * 10 + number.digits[i] % digit_0;
    }
    return value;
}

bool client_sda(int nulog) {
    const long value = fpt_post(nulog) != nullptr ? number_value(ptdopost[nulog]->zd.numan) : 0;
    return std::ranges::any_of(tab_sda_cli, [value](const number_range &range) {
        const long lowest = number_value(range.lowest);
        // A lowest number of 0 marks an unused range. It also means that a station without a
        // usable number, whose value is 0, lies in no range.
        return lowest != 0 && value >= lowest && value <= number_value(range.highest);
    });
}

// Looks for a free guest number. One of the wanted kind that was never used is taken at once;
// otherwise the one unused for longest wins, and on equal dates the lower number. The other kind
// is given only if the hotel allows it. `given` names the other kind even when that attempt yields
// no_hotel_station, so callers should look at the result first.
int cherche_mcdu(guest_number_kind wanted, guest_number_kind *given) {
    const auto last_use = [](int nulog) { return ptdopost[nulog]->zd.dath_dep; };
    std::array<int, 2> oldest{no_hotel_station, no_hotel_station};  // of each kind
    *given = wanted;
    for (int nulog = 0; nulog <= currMaxStation + currMaxCustomer; ++nulog) {
        if (!has_kind(nulog, hotel_guest) || ptdopost[nulog]->zd.chbr_occ || !mcdu_linked(nulog)) continue;
        const guest_number_kind kind = client_sda(nulog) ? did_number : internal_number;
        if (kind == wanted && last_use(nulog) < 1) return nulog;
        // Both kinds are tracked in the one pass, with the kind as index, so that falling back
        // needs no second search.
        if (oldest[kind] == no_hotel_station || last_use(nulog) < last_use(oldest[kind]))
            oldest[kind] = nulog;
    }
    if (oldest[wanted] != no_hotel_station) return oldest[wanted];
    *given = wanted == did_number ? internal_number : did_number;
    return donhotel != nullptr && donhotel->other_kind_of_number ? oldest[*given] : no_hotel_station;
}

float forfaits(int guest) {
    const poste_tel *station = fpt_post(guest);
    if (station == nullptr) return 0;
    const zdpost_tel &zd = station->zd;
    // The room rate is charged once, and only to a guest with equipment; the others count by day.
    // A room rate of 50 and a voice mail rate of 2 for 3 days make 56.
    return (station->neqt != -1 ? tab_forfait[room_rate].amount : 0) +
           tab_forfait[voice_mail_rate].amount * zd.nb_v_mail_days +
           tab_forfait[ddi_rate].amount * zd.nb_ddi_days + tab_forfait[dect_rate].amount * zd.nb_dect_days +
           tab_forfait[s0_rate].amount * zd.nb_s0_days;
}

bool forfaitok(int guest) {
    return fpt_post(guest) != nullptr && ptdopost[guest]->zd.chbr_occ && tab_forfait[dect_rate].amount != 0;
}

void set_room_to_be_done(int room) {
    constexpr std::uint8_t to_be_done = 2;
    if (donhotel == nullptr || !donhotel->marks_rooms || donhotel->etachord || fpt_post(room) == nullptr)
        return;
    // Only states 1 and 3 change, both to 2; a room in any other state keeps it.
    if (std::uint8_t &state = ptdopost[room]->zd.etat_chbr; is_one_of(state, {1, 3})) state = to_be_done;
}

bool client_droit_rvsunre(int nulog) {
    return fpt_post(nulog) != nullptr &&
           tacexp[ptdopost[nulog]->zd.catexploit].exges_pos[exges_pos_forward_on_no_answer];
}

// Answers with a station number or one of the hotel_number_ values, which callers must tell apart
// before using the result as a station.
int rend_nlrenv() {
    const c_Tsl_Tsl_Status status = hotel_destination();
    if (!numero_traduit(status)) return hotel_number_leads_nowhere;
    if (appel_operatrice_generale(status)) {
        // A call to the attendants in general names no console, so the first one that exists
        // stands for them.
        const auto first =
            std::ranges::find_if(tabopc, [](const att_console *console) { return console != nullptr; });
        return nulog_at(first != tabopc.end() ? *first : nullptr);
    }
    if (appel_poste_local(status)) return status.info;
    if (appel_operatrice_particuliere(status)) return nulog_at(record_at(tabopc, status.info));
    if (appel_poste_rsvp(status) || (appel_groupe_pbx(status) && gpe_RSVP(status.info)))
        return hotel_number_is_voice_mail;
    return number_Network(status) ? hotel_number_on_other_node : hotel_number_leads_nowhere;
}

int recher_element_group() {
    const c_Tsl_Tsl_Status status = hotel_destination();
    if (numero_traduit(status) && appel_poste_rsvp(status)) return status.info;
    if (!appel_groupe_pbx(status) || !p_tagpbx.contains(status.info)) return nobody;
    const typgpbx &group = p_tagpbx[status.info];
    for (int step = 0; step < group.nb_members; ++step) {
        // Positions run from 1, and the search starts at the head and wraps round: with 4 members
        // and head 3 it visits 3, 4, 1, 2. A head of 0 starts at the last member. An empty group
        // never gets here, so the remainder is not taken by zero.
        const int position = (group.head + group.nb_members - 1 + step) % group.nb_members + 1;
        if (group.is_active(position) && !group.members[position].net_member)
            return group.members[position].station;
    }
    return nobody;
}

int giv_room_box_state(int room) { return most_urgent_state(room, voice_mail_counter); }
int giv_post_room_c(int room) { return most_urgent_state(room, fax_counter); }
