// Callback requests and waiting messages. Each station, trunk group or hunt group that has any owns a zone of
// entries: first the zones and their free chain, then the entries, then what is told to the sets and to the
// other side.
#include "features/calls/callbacks.h"

#include <algorithm>
#include <utility>

#include "attendant/hunt_groups.h"
#include "base/call_events.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/system_variables.h"
#include "features/calls/destination.h"
#include "features/calls/message_box.h"
#include "features/hotel/hotel_rooms.h"
#include "trunks/trunk_groups.h"

namespace {

// The kinds that count as the holder's own request. Callbacks owed to others and messages are left
// out, so they do not keep a station from asking for a callback itself.
constexpr bool asked_by_holder(int kind) {
    return is_one_of(
        kind, {callback_asked, callback_on_trunk_group, callback_on_hunt_group, network_callback_asked});
}

// An entry made by number has 0 in `nuloarap`; without the test of `by_number` it would pass for a
// request of station 0.
bool of_station(const callback_entry &entry) { return entry.zroccup && !entry.by_number; }
bool of_number(const callback_entry &entry, const BTYRQ_abpqmcdu_TA1D &number) {
    return entry.zroccup && entry.by_number && entry.number == number;
}

// The callers pass the zone that a station or group refers to, so finding it free is reported as
// an incident besides being answered.
bool is_in_use(int zone) {
    if (!ptzrappel[zone].in_use) sgnalinc(3, incident_callback_zone_unused, 0, zone, idx_raplib);
    return ptzrappel[zone].in_use;
}

// A station that does not exist gives 0, which find_entry takes as no zone, so its callers need no
// test of their own.
int zone_of(int nulog) { return fpt_post(nulog) != nullptr ? ptdopost[nulog]->zd.callback_index : 0; }

// Puts a zone at the head of the free chain. A zone that is already free is left alone, since
// entering it twice would make the chain run in a circle. Unless the zone is shared, clearing the
// index that referred to it is up to the caller.
void give_back(int zone) {
    callback_zone &record = ptzrappel[zone];
    if (!record.in_use) return;
    // Several stations refer to a shared zone. Those left with its index would later read the
    // entries of whoever gets the zone next.
    if (record.shared)
        for (int nulog = 0; nulog <= currMaxUser; ++nulog)
            if (zone_of(nulog) == zone) ptdopost[nulog]->zd.callback_index = 0;
    record.in_use = false;
    // The old head becomes the successor: with 7 as the head, giving back 3 makes 3 the head and
    // lets it lead to 7.
    record.next_free = std::exchange(idx_raplib, static_cast<std::int16_t>(zone));
}

// The first entry that passes a test; 0 when there is none, or no such zone.
template <class Test>
int find_entry(int zone, Test test) {
    if (!ptzrappel.contains(zone)) return 0;
    auto &entries = ptzrappel[zone].entries;
    for (int entry = entries.lowest(); entry <= entries.highest(); ++entry)
        if (test(entries[entry])) return entry;
    return 0;
}

int nulog_on(int neqt) { return station_on(neqt) != nullptr ? nulog_of(*station_on(neqt)) : -1; }

void enter(int zone, const callback_entry &request) {
    // The search covers all entries but the last and falls back on that one without testing it.
    // The caller must therefore have made sure of room, with rap_pos or zrlib, or the last entry
    // is overwritten.
    callback_zone &record = ptzrappel[zone];
    *std::find_if(record.entries.begin(), record.entries.end() - 1,
                  [](auto &entry) { return !entry.zroccup; }) = request;
    if (request.is_message()) record.lampmess = true;
}

// The station for which a message can be left now; it has a zone with room.
poste_tel *with_room_for_message(int nulog) {
    poste_tel *station = fpt_post(nulog);
    // Passing true leaves out the limit on the station's own requests. A station without a zone is
    // given one here, so an entry should follow, or an empty zone stays allotted.
    return station != nullptr && rap_pos(true, &station->zd.callback_index) ? station : nullptr;
}

// Erases the messages that pass a test; answers their station when there were any.
template <class Test>
const poste_tel *erase_messages(int nulog, Test test) {
    bool erased = false;
    const auto wanted = [&](const callback_entry &entry) { return entry.is_message() && test(entry); };
    // Each turn erases the first match until none is left. The zone is kept meanwhile, even when
    // it becomes empty; zero_rap then updates `lampmess` and gives the zone back if nothing
    // remains.
    while (const int entry = find_entry(zone_of(nulog), wanted)) {
        ptzrappel[zone_of(nulog)].entries[entry].zroccup = false;
        erased = true;
    }
    zero_rap(nulog);
    return erased ? ptdopost[nulog] : nullptr;
}

// A digital set looks at its messages itself; an analog one has only its lamp, which follows `analog_too`.
bool tell_lamp(const poste_tel &station, int value, bool analog_too) {
    // A station without an equipment cannot be sent an event. The result says whether one was
    // sent, which memomssa needs for its second event.
    const bool told = station.neqt != -1 && (station.typterm == digital_station ||
                                             (station.typterm == analog_station && analog_too));
    if (told) sendlevt(station.neqt, event_lamp, value);
    return told;
}

std::vector<int> other_rooms_of_suite(int nulog) {
    std::vector<int> rooms = is_a_suite_term(nulog) ? rooms_of_suite(nulog) : std::vector<int>();
    // The room itself is taken out because the callers want only the others. Outside a suite the
    // list is empty and their loops do nothing.
    std::erase(rooms, untagged(nulog));
    return rooms;
}

// Erases what the other side of a request holds of one of the requester's stations.
void erase_other_side(const callback_entry &entry, int requester, bool in_suite_too) {
    // What this number means depends on the kind: a station, a trunk group or a hunt group.
    // Between stations the two sides hold opposite kinds, so for callback_asked here the other
    // station is searched for callback_owed. Messages and network callbacks fall to the default
    // and erase nothing.
    const int side = entry.nuloarap;
    switch (entry.cod_rappel) {
        case callback_asked:
        case callback_owed:
            if (poste_tel *station = fpt_post(side))
                effrap(&station->zd.callback_index,
                       entry.cod_rappel == callback_asked ? callback_owed : callback_asked, requester,
                       in_suite_too ? station->neqt : -1);
            break;
        case callback_on_trunk_group:
            // A request that names a trunk group which does not exist is treated as a fault, not
            // skipped.
            if (record_at(faisceaux, side) == nullptr) __CHECK__();
            efrapfais(&faisceaux[side]->first_rasfo, requester);
            break;
        case callback_on_hunt_group:
            effrap(&p_tagpbx[side].callback_index, callback_on_hunt_group, requester, -1);
            break;
        default:
            break;
    }
}

template <class Field>
void free_waiting_zone(std::int16_t *link, Field busy_forwarding_zone::*field, int value) {
    // `link` is the place that refers to the current zone: first the caller's head, then the
    // `next` of the zone before. Removing the first zone and a later one is thus the same
    // assignment. The count of steps ends the walk even if the chain runs in a circle. One zone at
    // most is freed.
    for (int steps = 0; *link != 0 && steps < busy_forwarding_zones; ++steps) {
        busy_forwarding_zone &zone = ptzrasfo[*link];
        if (zone.*field == value) {
            // The successor has to go into the link before the zone is cleared, as clearing wipes
            // `next`. In a chain 4, 9 where 9 matches, 4 becomes the last zone, and 9 goes to the
            // head of the free chain.
            const std::int16_t freed = std::exchange(*link, zone.next);
            zone = {};
            zone.next = std::exchange(idx_rasfolib, freed);
            return;
        }
        link = &zone.next;
    }
}

}  // namespace

// Makes sure that a zone can take a request, and allots one when `*zone` is 0. An existing zone
// needs a free entry and, when `anotherRequest` is false and un_rappel is set, must hold no
// request made by its owner. On failure `*zone` is unchanged.
bool rap_pos(bool anotherRequest, std::int16_t *zone) {
    if (*zone != 0) return (anotherRequest || !un_rappel || zrokdeur(*zone)) && zrlib(*zone);
    if (!okzrapp()) return false;
    *zone = std::exchange(idx_raplib, ptzrappel[idx_raplib].next_free);
    // Clearing also wipes `next_free`, so the head of the free chain must have moved on before
    // this.
    ptzrappel[*zone] = {};
    ptzrappel[*zone].in_use = true;
    return true;
}

// False as well for a zone that is not in use, so false does not prove that the holder has asked
// for something.
bool zrokdeur(int zone) {
    return is_in_use(zone) && find_entry(zone, [](auto &entry) {
                                  return entry.zroccup && asked_by_holder(entry.cod_rappel);
                              }) == 0;
}

bool zrlib(int zone) {
    return is_in_use(zone) && find_entry(zone, [](auto &entry) { return !entry.zroccup; }) != 0;
}

bool aucunrap(int zone) {
    // Zone 0 also counts as empty, because find_entry answers 0 for it.
    return find_entry(zone, [](auto &entry) { return entry.zroccup; }) == 0;
}

bool okzrapp() {
    if (!ptzrappel.contains(idx_raplib)) return false;
    // A head that is in use means that the free chain is damaged. It is reported and the head is
    // looked for again; if no free zone ends a chain, idx_raplib is unchanged, and the last test
    // then answers false.
    if (ptzrappel[idx_raplib].in_use) {
        sgnalinc(3, incident_callback_zone_unused, 1, idx_raplib, ptzrappel[idx_raplib].next_free);
        search_idx_raplib();
    }
    return !ptzrappel[idx_raplib].in_use;
}

void search_idx_raplib() {
    // For each zone, and for the end of the chain, the highest free zone that leads to it.
    std::vector<std::int16_t> before(callback_zones + 1);
    // Zones are visited in rising order, so where several lead to the same one the highest is
    // kept.
    for (int zone = ptzrappel.lowest(); zone <= ptzrappel.highest(); ++zone)
        if (const callback_zone &record = ptzrappel[zone];
            !record.in_use && (record.next_free == 0 || ptzrappel.contains(record.next_free)))
            before[record.next_free] = static_cast<std::int16_t>(zone);
    // Walks from the end of the chain back to its head, and the last zone reached stays in
    // idx_raplib. If 5 leads to 8 and 8 to 0, before[0] is 8 and before[8] is 5, so the head
    // becomes 8 and then 5. A zone has one successor, so none is met twice and the walk ends.
    for (std::int16_t zone = before[0]; zone != 0; zone = before[zone]) idx_raplib = zone;
}

void delete_rapmes(std::int16_t *zone, int entry) {
    if (!ptzrappel.contains(*zone)) return;  // went with the message in a suite whose rooms share it
    ptzrappel[*zone].entries[entry].zroccup = false;
    // The owner's index is set to 0 before the zone goes back to the free chain, so it does not
    // keep referring to a zone that may be allotted again.
    if (aucunrap(*zone)) give_back(std::exchange(*zone, 0));
}

// To be called after messages have been erased directly in the entries: it recomputes `lampmess`,
// which enter can only raise, and gives back a zone that has become empty.
void zero_rap(int nulog) {
    const int zone = zone_of(nulog);
    if (!ptzrappel.contains(zone)) return;
    ptzrappel[zone].lampmess = find_entry(zone, [](auto &entry) { return entry.is_message(); }) != 0;
    if (aucunrap(zone)) give_back(std::exchange(ptdopost[nulog]->zd.callback_index, 0));
}

// Neither form checks for room or for a duplicate; memomssa and memomssa_nulog do both before they
// come here.
void krv3_memorap(int zone, typ_rap kind, int nuloarap, int nutoarap) {
    enter(zone, {true, kind, false, nuloarap, static_cast<std::int16_t>(nutoarap), {}});
}

void krv3_memorap(int zone, typ_rap kind, const BTYRQ_abpqmcdu_TA1D &number) {
    enter(zone, {true, kind, true, 0, 0, number});
}

bool exi_rappel(int nulog, int requester, typ_rap kind) {
    return find_entry(zone_of(nulog), [&](const callback_entry &entry) {
               // `nuloarap` has 32 bits because some kinds keep an equipment in it; here it is cut
               // to the 16 bits of a logical number before the comparison.
               const int asker = static_cast<std::int16_t>(entry.nuloarap);
               return of_station(entry) && entry.cod_rappel == kind &&
                      (asker == untagged(requester) || meme_vps(asker, requester));
           }) != 0;
}

bool exis_rappel(int nulog, const BTYRQ_abpqmcdu_TA1D &number, typ_rap kind) {
    return find_entry(zone_of(nulog),
                      [&](auto &entry) { return of_number(entry, number) && entry.cod_rappel == kind; }) != 0;
}

bool memomssa(int requester, int nulog, typ_rap kind, int nutoarap) {
    if (has_class(fpt_post(nulog), s0_station)) return false;
    // A message of the same kind from the same requester counts as left: no second entry is used
    // and the lamp is not told again.
    if (exi_rappel(nulog, requester, kind)) return true;
    const poste_tel *station = with_room_for_message(nulog);
    if (station == nullptr) return false;
    krv3_memorap(station->zd.callback_index, kind, requester, nutoarap);
    // The entry is made in either role, but only the main CPU sends events. An analog set is told
    // for the first message alone, so nbr_mess has to be asked after the entry is made. The second
    // event goes to `link_z_cp`, and only if the first was sent.
    if (role_cpu == role_main &&
        tell_lamp(*station, message_lamp_on, nbr_mess(nulog) == 1 && !station->zd.postclass) &&
        has_analog_port(station->neqt))
        sendlevt(station->zd.link_z_cp, event_lamp, message_lamp_on);
    return true;
}

bool memomssa_nulog(int nulog, const BTYRQ_abpqmcdu_TA1D &number, typ_rap kind) {
    if (has_class(fpt_post(nulog), s0_station)) return false;
    if (exis_rappel(nulog, number, kind)) return true;
    const poste_tel *station = with_room_for_message(nulog);
    if (station == nullptr) return false;
    krv3_memorap(station->zd.callback_index, kind, number);
    // A digital set whose type has lists_messages is sent nothing. An analog one is told when this
    // is its only message.
    if (station->typterm == analog_station || !has_flag(station->zd.typterm, lists_messages))
        tell_lamp(*station, message_lamp_on, nbr_mess(nulog) == 1);
    return true;
}

bool memomssa(int neqt, const BTYRQ_abpqmcdu_TA1D &number, typ_rap kind) {
    return memomssa_nulog(nulog_on(neqt), number, kind);
}

bool ef_mssag(int nulog, int requester) {
    const poste_tel *station = erase_messages(nulog, [&](const callback_entry &entry) {
        const int asker = static_cast<std::int16_t>(entry.nuloarap);
        return of_station(entry) && (asker == untagged(requester) || meme_vps(asker, requester, true) ||
                                     meme_vsi(asker, requester));
    });
    if (station != nullptr && role_cpu == role_main)
        tell_lamp(*station, message_lamp_off,
                  nbr_mess(nulog) == 0 && giv_box_state(station->neqt, nulog) != new_messages_wait);
    return station != nullptr;
}

bool ef_mssag_nulog(int nulog, const BTYRQ_abpqmcdu_TA1D &number) {
    constexpr std::uint8_t keeps_its_messages = 4;  // the `etat` of a requester
    const poste_tel *station = erase_messages(nulog, [&](const callback_entry &entry) {
        // The same caller may be held by number or as a station. A station's messages are
        // therefore erased too when its `numan` is this number, unless its `etat` is 4.
        const poste_tel *asker = of_station(entry) ? fpt_post(entry.nuloarap) : nullptr;
        return of_number(entry, number) ||
               (asker != nullptr && asker->zd.numan == number && asker->etat != keeps_its_messages);
    });
    if (station != nullptr) tell_lamp(*station, message_lamp_off, nbr_mess(nulog) == 0);
    return station != nullptr;
}

bool ef_mssag(int neqt, const BTYRQ_abpqmcdu_TA1D &number) { return ef_mssag_nulog(nulog_on(neqt), number); }

void suit_ef_messag(int neqt, int requester) {
    // The room of `neqt` itself is left out; its own entry is up to the caller, as in effrap.
    for (const int room : other_rooms_of_suite(nulog_on(neqt))) ef_mssag(room, requester);
}

void suit_ef_messag(int neqt, const BTYRQ_abpqmcdu_TA1D &number) {
    suit_ef_messag_nulog(nulog_on(neqt), number);
}

void suit_ef_messag_nulog(int nulog, const BTYRQ_abpqmcdu_TA1D &number) {
    for (const int room : other_rooms_of_suite(nulog)) ef_mssag_nulog(room, number);
}

// True when no message other than a voice_message waits, which includes a station without
// messages. Stations that are neither analog nor digital answer true without a look at their zone.
bool mess_rap_voc(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    if (!has_class(station, analog_station) && !has_class(station, digital_station)) return true;
    return find_entry(zone_of(nulog), [](auto &entry) {
               return entry.is_message() && entry.cod_rappel != voice_message;
           }) == 0;
}

void effrap(std::int16_t *zone, typ_rap kind, int requester, int neqt) {
    // Voice messages left by a voice mail port are not erased by this path.
    if (kind == voice_message && has_class(fpt_post(requester), voice_mail_port)) return;
    const int entry = find_entry(*zone, [&](const callback_entry &held) {
        return of_station(held) && held.cod_rappel == kind && untagged(held.nuloarap) == untagged(requester);
    });
    if (entry == 0) return;
    // The other rooms come first, while the entry is still there. If they share this zone it may
    // be given back meanwhile, with `*zone` set to 0, and delete_rapmes then has nothing to do.
    suit_ef_messag(neqt, requester);
    delete_rapmes(zone, entry);
}

void effrap(std::int16_t *zone, typ_rap kind, const BTYRQ_abpqmcdu_TA1D &number, int neqt) {
    const int entry =
        find_entry(*zone, [&](auto &held) { return of_number(held, number) && held.cod_rappel == kind; });
    if (entry == 0) return;
    suit_ef_messag(neqt, number);
    delete_rapmes(zone, entry);
}

// Erases the requests and messages of stations in a zone, together with their other sides, and
// then gives back the whole zone. Entries made by number have no other side to look for and simply
// go with it.
void wipe_rappel(std::int16_t *zone, int requester, int other) {
    // The number is kept because erasing the other sides may reach back and change `*zone`. If the
    // zone has been given back by then, give_back does nothing.
    const int wiped = *zone;
    if (!ptzrappel.contains(wiped)) return;
    for (callback_entry &entry : ptzrappel[wiped].entries) {
        if (!of_station(entry)) continue;
        // Freed before the other side is erased, so that a search of this zone started from there
        // does not find the entry again.
        entry.zroccup = false;
        // For these two kinds `nuloarap` holds an equipment, which is sent the cancellation.
        if (entry.cod_rappel == network_callback_asked || entry.cod_rappel == network_callback_owed)
            sendlevt(entry.nuloarap, event_cancel_network_callback, 0);
        erase_other_side(entry, requester, true);
        // `other` is a second number under which the other side may know the requester, -1 for
        // none. The rooms of a suite are left out here, as the call above has dealt with them.
        if (other != -1) erase_other_side(entry, other, false);
    }
    give_back(wiped);
    *zone = 0;
}

// A logical number is compared without its tag, whereas efrapfais_term and efrapfais_jct compare
// the equipment and the trunk as given. If nothing matches, the chain stays as it is.
void efrapfais(std::int16_t *head, int nulog) {
    free_waiting_zone(head, &busy_forwarding_zone::nulog, untagged(nulog));
}
void efrapfais_term(std::int16_t *head, int neqt) {
    free_waiting_zone(head, &busy_forwarding_zone::neqt, neqt);
}
void efrapfais_jct(std::int16_t *head, int trunk) {
    free_waiting_zone(head, &busy_forwarding_zone::trunk, trunk);
}
