#include "features/calls/forwarding_loop.h"

#include <algorithm>
#include <utility>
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

struct pas_bourv_elem {
    element_kind kind;
    int index;
};

// What a walk knows of an element. The marks of earlier walks are told by their number, so none is cleared.
struct visit_mark {
    std::uint64_t walk;
    bool on_road;
    bool done[2];  // walked to its end, by first and second line
};
bounded_array<visit_mark, 0, INT16_MAX> station_marks;
bounded_array<visit_mark, 0, hunt_groups - 1> group_marks;
std::uint64_t walks;

constexpr bool sends_calls_on(int key_function) { return key_function == 3 || key_function == 4; }
constexpr bool leaves_room_for_default(int renvoi) { return renvoi == 2 || renvoi == not_forwarded; }

bool has_second_line(const poste_tel &station) {
    return station.zd.postmultil && station.typterm != analog_station && station.zd.pt_rall != nullptr;
}

// Its forwarding is its one link.
bool only_forwards(const zdpost_tel &zd) {
    return forwards_to_number(zd.renvoi) && !zd.postmultil && (zd.valdeb & overflows_to_associate) == 0;
}

// A class forwards at once, or in the other ways while the station is in a call.
bool default_applies(const poste_tel &station) {
    if (!tacexp.contains(station.zd.catexploit)) return false;
    const int renvoi = tacexp[station.zd.catexploit].typ_rv_def;
    return renvoi == forwarded_at_once || (forwards_to_number(renvoi) && dcom_number(station.neqt) != -1);
}

// The element of this exchange that a translation designates. False when the road ends there.
inline bool pas_bourv_fill_suiv(pas_bourv_elem *element, const c_Tsl_Tsl_Status &status) {
    if (appel_poste_local(status) || appel_poste_client(status) ||
        (appel_poste_rsvp(status) && numero_traduit(status))) {
        *element = {station_element, status.info};
        return fpt_post(status.info) != nullptr;
    }
    *element = {hunt_group_element, status.info};
    return appel_groupe_pbx(status) && p_tagpbx.contains(status.info);
}

// One walk, depth first. Most roads never fork, so nothing is stacked before one does.
class loop_walk {
  public:
    loop_walk(pas_bourv_elem start, bool by_default) : by_default_(by_default) {
        if (start.kind == station_element ? station_marks.contains(start.index)
                                          : group_marks.contains(start.index))
            mark_of(start).on_road = true;
    }

    // False when a road from this destination runs into a loop.
    bool new_pas_bourv(const c_Tsl_Tsl_Status &status, int line) {
        if (!enter(status, [line](const zdpost_tel &) { return line == secondary_line; })) return false;
        while (next_link_ || back_to_fork()) {
            const BTYRQ_abpqmcdu_TA1D number = *std::exchange(next_link_, std::nullopt);
            const c_Tsl_Tsl_Status next = destination_of(number);
            const auto is_second = [&](const zdpost_tel &zd) {
                return appel_poste_local(next) && !(number == zd.numan);
            };
            if (!enter(next, is_second)) return false;
        }
        return true;
    }

  private:
    static constexpr int most_elements = 500;

    // An element behind a fork. The walk leaves it when it goes back to one of the first `links_before`.
    struct stop {
        visit_mark *mark;
        bool second;
        std::size_t links_before;
    };

    visit_mark &mark_of(pas_bourv_elem element) const {
        visit_mark &mark =
            element.kind == station_element ? station_marks[element.index] : group_marks[element.index];
        if (mark.walk != number_) mark = {number_, false, {}};
        return mark;
    }

    // Puts an element on the road and adds its links. False when that closes a loop.
    template <class Test>
    bool enter(const c_Tsl_Tsl_Status &status, Test reaches_second_line) {
        pas_bourv_elem element;
        if (!pas_bourv_fill_suiv(&element, status)) return true;
        const poste_tel *station = element.kind == station_element ? ptdopost[element.index] : nullptr;
        const bool second =
            station != nullptr && has_second_line(*station) && reaches_second_line(station->zd);
        visit_mark &mark = mark_of(element);
        if (mark.on_road) return false;
        if (mark.done[second]) return true;
        if (++entered_ > most_elements) return false;

        mark.on_road = true;
        if (!later_links_.empty()) road_.push_back({&mark, second, later_links_.size()});
        if (station == nullptr)
            add_links_of_group(element.index);
        else if (!second && !by_default_ && only_forwards(station->zd))
            next_link_ = station->zd.numdest;
        else
            add_links_of_station(element.index, *station, second);
        return true;
    }

    // At the end of a road: leaves the elements behind the last fork and takes its next link, if there is
    // any.
    bool back_to_fork() {
        if (later_links_.empty()) return false;
        for (; !road_.empty() && road_.back().links_before == later_links_.size(); road_.pop_back()) {
            road_.back().mark->on_road = false;
            road_.back().mark->done[road_.back().second] = true;
        }
        next_link_ = later_links_.back();
        later_links_.pop_back();
        return true;
    }

    // The link that is added last is followed first.
    void add_link(const BTYRQ_abpqmcdu_TA1D &number) {
        if (next_link_) later_links_.push_back(*next_link_);
        next_link_ = number;
    }

    void add_links_of_station(int nulog, const poste_tel &station, bool second) {
        const zdpost_tel &zd = station.zd;
        int renvoi = second ? zd.pt_rall->renvoi_sec : zd.renvoi;
        BTYRQ_abpqmcdu_TA1D number = second ? zd.pt_rall->numdest_sec : zd.numdest;
        if (by_default_ && leaves_room_for_default(renvoi) && default_applies(station)) {
            const std::optional<default_forwarding> forwarding = maj_renvoi_par_defaut(nulog);
            if (!forwarding) return;
            renvoi = forwarding->renvoi;
            number = forwarding->number;
        }
        if ((zd.valdeb & overflows_to_associate) != 0) add_link(zd.numass);
        if (patron(nulog)) add_links_of_keys(*zd.pt_rall);
        if (forwards_to_number(renvoi)) add_link(number);
    }

    void add_links_of_group(int group) {
        if (const tm_accueil *reception = reception_of(group)) {
            if (reception->has_mcdudis) add_link(reception->mcdudis);
            if (reception->has_mcdurvg) add_link(reception->mcdurvg);
        }
        if (p_tagpbx[group].debor) add_link(p_tagpbx[group].mcdudeb);
    }

    void add_links_of_keys(const ralpost &set) {
        for (int key = set.typtou.highest(); key >= set.typtou.lowest(); --key) {
            const typ_keyinfo &info = set.infotou[key];
            if (set.typtou[key] == function_key && sends_calls_on(info.genrtou) && info.tou_acti)
                add_link(info.mcdutou());
        }
    }

    const std::uint64_t number_ = ++walks;
    const bool by_default_;
    int entered_ = 1;
    std::optional<BTYRQ_abpqmcdu_TA1D> next_link_;
    std::vector<BTYRQ_abpqmcdu_TA1D> later_links_;  // of the forks that were passed
    std::vector<stop> road_;                        // from the first of those on
};

// The first of the guests that a station of the hotel stands for.
int first_guest_behind(int nulog, const poste_tel &station) {
    if (station.zd.func_moc != hotel_guest) return client_du_main(nulog);
    return station.neqt == -1 ? nulog : client_du_main(nulo_physf(nulog));
}

}  // namespace

bool pas_bourv(int kind, int index, const c_Tsl_Tsl_Status &status, int line, bool by_default) {
    const element_kind start = kind == station_element ? station_element : hunt_group_element;
    const auto is_clear_from = [&](int first) {
        return loop_walk({start, first}, by_default).new_pas_bourv(status, line);
    };
    const poste_tel *station = start == station_element ? fpt_post(index) : nullptr;
    if (!moc_ghot || station == nullptr || station->zd.fonct_pos != hotel_station)
        return is_clear_from(index);
    return std::ranges::all_of(guest_chain(first_guest_behind(index, *station)), is_clear_from);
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
