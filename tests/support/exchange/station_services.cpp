// What stations do with each other: supervision, intercom, alarms, assistants, and personal numbers.
#include "schema/keys.h"
#include "schema/stations.h"
#include "support/exchange/sets.h"
#include "terminals/keys/cei_keys.h"
#include "terminals/ralpost.h"
#include "terminals/services/alarm_stations.h"
#include "terminals/services/supervision.h"

namespace {

// The first set has all the supervisors that one can have, the other digital sets three, the rest one. The
// first supervisor sits at another node, the second is a radio server while there are any, and the third is
// the set before, itself supervised.
void add_supervisors(site &s, int n) {
    // The station number n also serves as an index among the digital sets. This works because they
    // have the first logical numbers.
    const station_range &sets = s.stations[digital_sets];
    int count = n < sets.count ? 3 : 1;
    // Supervisor nth of set 0 is at first set 1 + nth. The limit of sets.count - 1 keeps that from
    // going round to set 0 itself: of 10 sets, 9 at most.
    if (n == 0) count = std::min(supervisors_of_one, sets.count - 1);
    s.rows<tabsuperv_table>(count, [&](auto &row, int nth) {
        row.mcdu_vised = number(station_numbers, n);
        row.num_tab_vised = 1 + n;
        row.mcdu_visor = sets.number(n + 1 + nth);
        row.num_tab_viseur = -1;
        row.key_id = 1 + nth;
        if (nth == 0) row.mcdu_visor = s.far_station(n);
        if (nth == 1 && n < s.share(30)) row.mcdu_visor = number(radio_server_numbers, n);
        if (nth != 2 || n == 0) return;
        // The set before has its own entry as a supervised set under num_tab_vised n, and
        // num_tab_viseur points there: for set 5 this is set 4 with entry 5. Set 0 has no set
        // before it and has returned above.
        row.mcdu_visor = sets.number(n - 1);
        row.num_tab_viseur = n;
    });
}

// Trunk groups and trunks in turn.
void add_supervision_of_trunks(site &s) {
    const station_range &sets = s.stations[digital_sets];
    const int watched = s.share(1000);
    s.set_dimension(config_supervised_trunks, watched);
    // Row group n stands for trunk group or trunk n / 2: 6 is group 3, 7 is trunk 3. Sets n and n
    // + 1 watch it. The first may have more watchers, but not more than there are sets, or a set
    // would appear twice.
    for (int n = 0; n < watched; ++n)
        s.rows<tabsupf_table>(n == 0 ? std::min(supervisors_of_one, sets.count) : 2, [&](auto &row, int nth) {
            row.supfj_id = 1 + n;
            row.typ_vise = n % 2 == 0 ? supervised_trunk_group : supervised_trunk;
            row.n_vise = n / 2;
            row.n_viseur = sets.nulog(n + nth);
        });
}

void add_lists_of_sets(site &s) {
    const station_range &sets = s.stations[digital_sets];
    s.rows<interph_table>(sets.count, [&](auto &row, int n) {
        row.poste_id = sets.nulog(n);
        row.mcdu1 = sets.number(n + 1);
        row.mcdu10 = sets.number(n + 10);
    });
    s.rows<ralbit_table>(sets.count, [&](auto &row, int n) {
        row.nulog = sets.nulog(n);
        row.bit = n % 4;
    });
    const station_range &desks = s.stations[operator_sets];
    s.rows<ralbit_table>(desks.count, [&](auto &row, int n) {
        row.nulog = desks.nulog(n);
        row.bit = third_generation_bit;
    });
    // The rows of a set follow each other: the quotient gives the set, the remainder plus 1 the
    // key.
    s.rows<tabcei_table>(s.share(256) * cei_entries, [&](auto &row, int n) {
        row.numlog = sets.nulog(n / cei_entries);
        row.no_touche = 1 + n % cei_entries;
        row.numan = outside_number(n);
        row.nom_cei = "Fire";
    });
}

void add_profiles(site &s) {
    constexpr int functions = 8;
    for (const int type :
         {12,  73,  74,  75,  76,  77,  78,  112, 115, 121, 122, 123, 124, 125, 127, 128, 129,
          130, 134, 135, 136, 137, 138, 145, 147, 148, 149, 150, 151, 152, 154, 155, 156, 159})
        s.rows<funcprof_table>(s.share(functions, 1), [&](auto &row, int n) {
            row.set_type = type;
            row.key_func = 1 + n;
            row.mcdu = s.stations[digital_sets].number(n);
        });
    const station_range &sets = s.stations[ip_sets];
    // An even set has the odd one behind it as its assistant. Halving rounds down, so the last of
    // an odd number stays out: of 5 sets, 0 goes with 1 and 2 with 3.
    s.rows<zena_lnk_table>(sets.count / 2, [&](auto &row, int n) {
        row.main_set = sets.number(2 * n);
        row.assist = sets.number(2 * n + 1);
        row.vmb_tmpl = number(mail_template_numbers, n % s.share(127));
        row.mobile = formatted("06 13 %06d", n);
    });
}

// They have six digits, and come in no order.
void add_personal_numbers(site &s) {
    constexpr int length_at = 1103;
    // This byte has to agree with the six digits that the format of pin gives below.
    s.patch("DONGES.dat", length_at, "\6");
    s.rows<pin_table>(s.share(16'000), [&](auto &row, int n) {
        row.mcdu = number(station_numbers, n);
        // 7919 shares no factor with 1,000,000, so no two n below a million get the same digits:
        // 127 gives 1,005,713 and thus 005713.
        row.pin = formatted("%06d", n * 7919 % 1'000'000);
    });
}

}  // namespace

void add_station_services(site &s) {
    for (int n = 0; n < s.all_stations(); ++n) add_supervisors(s, n);
    add_supervision_of_trunks(s);
    add_lists_of_sets(s);
    add_profiles(s);
    add_personal_numbers(s);
    s.rows<tabalarm_table>(s.share(alarms), [&](auto &row, int n) {
        row.alarm_id = 1 + n;
        row.alarm_mcdu = n == 1 ? number(console_numbers, 0) : s.stations[analog_sets].number(n);
    });
}
