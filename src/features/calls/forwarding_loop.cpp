#include "features/calls/forwarding_loop.h"

#include <algorithm>
#include <cstdint>
#include <optional>
#include <vector>

#include "attendant/hunt_groups.h"
#include "attendant/voice_mail_servers.h"
#include "base/call_server.h"
#include "features/hotel.h"
#include "features/hotel/hotel_rooms.h"
#include "terminals/keys/key_search.h"
#include "terminals/ralpost.h"
#include "trunks/class_of_service.h"

namespace {

// An element is a station, by its logical number, or behind those a hunt group.
constexpr int first_group = INT16_MAX + 1;

// What a walk knows of an element. The marks of earlier walks are told by their number, so none is cleared.
struct visit_mark {
    std::uint64_t walk;
    bool on_road;
    bool done[2];  // walked to its end, by first and second line
};
bounded_array<visit_mark, 0, first_group + hunt_groups - 1> marks;
std::uint64_t walks;

constexpr bool sends_calls_on(int key_function) { return key_function == 3 || key_function == 4; }
constexpr bool leaves_room_for_default(int renvoi) { return renvoi == 2 || renvoi == not_forwarded; }

bool has_second_line(const poste_tel &station) {
    return station.zd.postmultil && station.typterm != analog_station && station.zd.pt_rall != nullptr;
}

// A class forwards at once, or in the other ways while the station is in a call.
bool default_applies(const poste_tel &station) {
    if (!tacexp.contains(station.zd.catexploit)) return false;
    const int renvoi = tacexp[station.zd.catexploit].typ_rv_def;
    return renvoi == forwarded_at_once || (forwards_to_number(renvoi) && dcom_number(station.neqt) != -1);
}

// The element of this exchange that a translation designates. False when the road ends there.
bool pas_bourv_fill_suiv(int *element, const c_Tsl_Tsl_Status &status) {
    if (appel_poste_local(status) || appel_poste_client(status) ||
        (appel_poste_rsvp(status) && numero_traduit(status))) {
        *element = status.info;
        return fpt_post(status.info) != nullptr;
    }
    *element = first_group + status.info;
    return appel_groupe_pbx(status) && p_tagpbx.contains(status.info);
}

// One walk, depth first.
class loop_walk {
  public:
    explicit loop_walk(bool by_default) : by_default_(by_default) {}

    bool has_passed(int element) const { return marks.contains(element) && marks[element].walk == number_; }

    // False when a road from this destination runs into a loop. The test is asked of a station with two
    // lines.
    template <class Test>
    bool new_pas_bourv(const c_Tsl_Tsl_Status &status, Test reaches_second_line) {
        int element;
        if (!pas_bourv_fill_suiv(&element, status)) return true;
        const poste_tel *station = element < first_group ? ptdopost[element] : nullptr;
        const bool second =
            station != nullptr && has_second_line(*station) && reaches_second_line(station->zd);
        visit_mark &mark = marks[element];
        if (mark.walk != number_) mark = {number_, false, {}};
        if (mark.on_road) return false;
        if (mark.done[second]) return true;
        if (++entered_ > most_elements) return false;

        mark.on_road = true;
        const bool clear = station != nullptr ? is_clear_behind(element, *station, second)
                                              : is_clear_behind_group(element - first_group);
        mark.on_road = false;
        mark.done[second] = true;
        return clear;
    }

  private:
    static constexpr int most_elements = 500;  // with the one that the walk is for; so deep it may go

    bool is_clear(const BTYRQ_abpqmcdu_TA1D &number) {
        const c_Tsl_Tsl_Status status = destination_of(number);
        return new_pas_bourv(
            status, [&](const zdpost_tel &zd) { return appel_poste_local(status) && !(number == zd.numan); });
    }

    bool is_clear_behind(int nulog, const poste_tel &station, bool second) {
        const zdpost_tel &zd = station.zd;
        int renvoi = second ? zd.pt_rall->renvoi_sec : zd.renvoi;
        const BTYRQ_abpqmcdu_TA1D *number = second ? &zd.pt_rall->numdest_sec : &zd.numdest;
        std::optional<default_forwarding> forwarding;
        if (by_default_ && leaves_room_for_default(renvoi) && default_applies(station)) {
            forwarding = maj_renvoi_par_defaut(nulog);
            if (!forwarding) return true;
            renvoi = forwarding->renvoi;
            number = &forwarding->number;
        }
        return (!forwards_to_number(renvoi) || is_clear(*number)) &&
               (!zd.postmultil || !patron(nulog) || is_clear_behind_keys(*zd.pt_rall)) &&
               ((zd.valdeb & overflows_to_associate) == 0 || is_clear(zd.numass));
    }

    bool is_clear_behind_keys(const ralpost &set) {
        for (int key = set.typtou.lowest(); key <= set.typtou.highest(); ++key) {
            const typ_keyinfo &info = set.infotou[key];
            if (set.typtou[key] == function_key && sends_calls_on(info.genrtou) && info.tou_acti &&
                !is_clear(info.mcdutou()))
                return false;
        }
        return true;
    }

    bool is_clear_behind_group(int group) {
        if (p_tagpbx[group].debor && !is_clear(p_tagpbx[group].mcdudeb)) return false;
        const tm_accueil *reception = reception_of(group);
        return reception == nullptr || ((!reception->has_mcdurvg || is_clear(reception->mcdurvg)) &&
                                        (!reception->has_mcdudis || is_clear(reception->mcdudis)));
    }

    const std::uint64_t number_ = ++walks;
    const bool by_default_;
    int entered_ = 1;
};

// Who rides on the set of a station of the hotel.
std::vector<int> guests_at(int nulog, const poste_tel &station) {
    if (!moc_ghot || station.zd.fonct_pos != hotel_station) return {};
    if (station.zd.func_moc != hotel_guest) return guests_of(nulog);
    return station.neqt == -1 ? guest_chain(nulog) : guests_of(nulo_physf(nulog));
}

}  // namespace

// Where a road leads does not depend on who sends his calls there, so one walk answers for all guests.
bool pas_bourv(int kind, int index, const c_Tsl_Tsl_Status &status, int line, bool by_default) {
    loop_walk walk(by_default);
    if (!walk.new_pas_bourv(status, [line](const zdpost_tel &) { return line == secondary_line; }))
        return false;
    if (kind != station_element) return !walk.has_passed(first_group + index);
    if (walk.has_passed(untagged(index))) return false;
    const poste_tel *station = fpt_post(index);
    return station == nullptr || std::ranges::none_of(guests_at(index, *station),
                                                      [&](int guest) { return walk.has_passed(guest); });
}

bool mevo_ok(int nulog, BTYRQ_abpqmcdu_TA1D *number) { return retourne_mcdu_mevo(nulog, number); }

std::optional<default_forwarding> maj_renvoi_par_defaut(int nulog) {
    zdpost_tel &zd = ptdopost[nulog]->zd;
    const operating_class &rights = tacexp[zd.catexploit];
    const auto destination = static_cast<default_destination>(rights.dest_rv_def);
    if (destination == to_associate || destination == to_secretary) {
        const BTYRQ_abpqmcdu_TA1D &number = destination == to_associate ? zd.numass : zd.num_secretaire;
        if (!(number == zd.numan)) return {{destination, number, rights.typ_rv_def, to_ordinary_number}};
    } else if (BTYRQ_abpqmcdu_TA1D number; destination == to_own_voice_mail && mevo_ok(nulog, &number)) {
        return {{destination, number, rights.typ_rv_def, to_voice_mail}};
    }
    zd.renvoi_defaut = no_default_forwarding;
    return std::nullopt;
}

bool pas_deb_assoc_valide(int nulog) {
    const zdpost_tel &zd = ptdopost[nulog]->zd;
    return (zd.valdeb & associate_defined) == 0 || !(zd.numass == zd.numan);
}
