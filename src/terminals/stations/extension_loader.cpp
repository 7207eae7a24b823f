/*
 * Fills the ralpost of digital sets from three tables and then settles what depends on several of
 * them. iniextension runs its phases in a fixed order: option bits, key tables and default keys,
 * the rows of TABRAL, the programmed keys, and last the passes over the stations. load_extension
 * first completes the features in the record and only then marks the entries that serve them.
 * headset_users carries station numbers from TABRAL to the loading of the keys, and those still in
 * it afterwards are reported.
 */
#include "terminals/stations/extension_loader.h"

#include <algorithm>

#include "acd/agents/operator_keys.h"
#include "attendant/hunt_groups.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "schema/keys.h"
#include "terminals/cordless/dect.h"
#include "terminals/keys/default_keys.h"
#include "terminals/keys/key_loader.h"
#include "terminals/keys/key_search.h"
#include "terminals/keys/keys.h"
#include "terminals/pseudo_station.h"
#include "terminals/set_access.h"
#include "terminals/set_traits.h"
#include "terminals/stations/subscriber_image.h"
#include "translator/plan/numbering_plan.h"

namespace {

constexpr std::uint8_t feature_entry = 1, unnamed_entry = 255;  // types of repertory entries

void ini_ralbit() {
    ralbit_table row;
    load_rows(
        row, "RALBIT",
        [&] {
            const int nulog = row.nulog, bit = row.bit, option = MAOtoCHralpostbit(bit);
            // A number must pass this test before the last branch is reached, because station_of
            // traps on a missing station and pt_rall is dereferenced there.
            if (!is_pt_rall_ok(nulog))
                sgnalinc_data_inconsistent("RALBIT", "nulog", nulog, {{"mao_bit", bit}});
            else if (option == -1)
                sgnalinc_data_inconsistent("RALBIT", "nulog", nulog, {{"invalid mao_bit", bit}});
            else
                station_of(nulog).zd.pt_rall->ralbit.set(option);
        },
        [&] { sgnalinc_longjmp("RALBIT", "nulog", row.nulog); });
}

// Marks the entry of the repertory that serves a feature. False when the feature has none. A hotel guest has
// no repertory; the entries that his set would have are named in his row all the same, for features that are
// off.
bool mark_reptype(int nulog, int entry, int active) {
    const zdpost_tel &zd = station_of(nulog).zd;
    const int entries =
        active < 1 && zd.func_moc == hotel_guest ? MaxTouRepert(zd.typterm) : zd.repertory.highest();
    // Entry 0 means that the feature has none; the maximum with 0 lets it through without a report
    // even if the bound of the repertory is negative. With 10 entries, 10 passes and 11 is
    // reported.
    if (entry > std::max(entries, 0)) {
        sgnalinc_data_inconsistent("TABRAL", "function", "mark_reptype",
                                   {{"nulog", nulog}, {"invalid ext_info", entry}});
        return false;
    }
    // A feature that is off leaves the repertory untouched, yet a valid entry still returns true.
    if (entry >= 1 && active >= 1) set_rep_type(nulog, entry, feature_entry);
    return entry >= 1;
}

// The agents of a reception group have its functions in the first entries of their repertory, if they have
// one.
void write_agent_entry(int nulog, int entry, std::uint8_t type) {
    constexpr int call_distribution = 13;
    if (!station_of(nulog).zd.repertory.contains(entry)) return;
    set_rep_type(nulog, entry, type);
    // The number is the call distribution prefix followed by the entry as one digit: with a prefix
    // of 52, entry 3 gets 523. This works up to entry 9; the callers here pass 1 to 4.
    const std::string prefix = conv_mcdu_en_char(tab_local_prefx[call_distribution]);
    set_rep_number(nulog, entry, (prefix + static_cast<char>('0' + entry)).c_str(), false);
    set_rep_mnemo(nulog, entry, "", false);  // its name is a display text, of which there are none here
}

void set_agent_entries(int nulog, const tm_accueil &reception) {
    enum { group_exit_entry = 1, type_entry, responsible_entry, last_entry };
    const extension_feature &exit = station_of(nulog).zd.pt_rall->ext_info[feature_group_exit];
    // load_extension has already put entry 1 or 0 into this feature. With 0 the answer is false,
    // and the first entry gets type 0.
    const bool leaves = mark_reptype(nulog, exit.rep, exit.act);
    write_agent_entry(nulog, group_exit_entry, leaves ? feature_entry : 0);

    // Indexed from type_entry on: entry 2 needs a nonzero nbtypap, entry 3 a supervisor while
    // superv(nulog) is false, and entry 4 has no condition.
    const bool given[] = {reception.nbtypap != 0, reception.supervisor != -1 && !superv(nulog), true};
    for (int entry = type_entry; entry <= last_entry; ++entry)
        if (given[entry - type_entry]) write_agent_entry(nulog, entry, unnamed_entry);
}

void load_extension(const tabral_table &row, headset_users &headsets) {
    const int nulog = row.poste_id;
    const poste_tel *station = ptdopost[nulog];
    if (!DigitalStation(station)) return;
    const zdpost_tel &zd = station->zd;
    ralpost *record = zd.pt_rall;
    if (record == nullptr) return sgnalinc_data_inconsistent("TABRAL", "nulog", nulog);

    record->finterph = row.finterph == 1;
    record->nivaudio = byte(row.nivaudio);
    record->contrast = byte(row.contrast);
    record->num_son = byte(row.num_son);
    record->niv_son = byte(row.niv_son);
    constexpr int loudest = 3, usual = 2;
    // A level above the loudest becomes the usual one, not the loudest: 5 turns into 2, while 3
    // stays. Station_JQ types keep what the row says.
    if (!Station_JQ(zd.typterm) && record->niv_son > loudest) record->niv_son = usual;

    // In the order in which their entries are marked in the repertory.
    const struct {
        expartou feature;
        int key, entry, active;
    } features[] = {
        {feature_forwarding, row.exrenvoi_tou, row.exrenvoi_rep, row.exrenvoi_act},
        {feature_group_exit, row.exsorgro_tou, row.exsorgro_rep, row.exsorgro_act},
        {feature_exdondis, row.exdondis_tou, row.exdondis_rep, row.exdondis_act},
        {feature_chained_forwarding, row.excadena_tou, row.excadena_rep, row.excadena_act},
        {feature_secret, row.exsecret_tou, row.exsecret_rep, row.exsecret_act},
        {feature_voice_mail, row.exvolrin_tou, row.exvolrin_rep, row.exvolrin_act},
        {feature_second_forwarding, row.exrv_sec_tou, row.exrv_sec_rep, row.exrv_sec_act},
        {feature_camp_on, row.excampon_tou, row.excampon_rep, row.excampon_act},
        {feature_exfutur2, row.exfutur2_tou, row.exfutur2_rep, row.exfutur2_act},
    };
    for (const auto &[feature, key, entry, active] : features)
        record->ext_info[feature] = {byte(key), byte(entry), active != 0};
    const tm_accueil *reception = reception_of(zd.hunt_group);
    if (reception != nullptr) {
        // In a reception group the row's columns for group exit are overridden: no key, and entry
        // 1 switched on while pres_pbx is unset, otherwise entry 0 switched off. This must happen
        // before set_agent_entries reads the feature back.
        const bool leaves = !zd.pres_pbx;
        record->ext_info[feature_group_exit] = {0, leaves, leaves};
    }
    record->numdest_sec = conv_char_en_numdest(row.numdest_sec);
    record->renvoi_sec = byte(row.renvoi_sec);
    record->typdest_sec = byte(row.typdest_sec);

    if (reception != nullptr)
        set_agent_entries(nulog, *reception);
    else
        for (const auto &column : features) mark_reptype(nulog, column.entry, column.active);
    if (get_acd_supervisions(nulog) >= 1) {
        constexpr int supervisors_entry = 4;
        write_agent_entry(nulog, supervisors_entry, unnamed_entry);
    }
    if (row.exfutur1_act != 0 && !headsets.insert(nulog))
        sgnalinc_data_inconsistent("TABRAL", "nulog", nulog, {{"CasqueActif->Insert"}});
}

// A multi-line set may forward its second line outside.
bool pas_de_renvoi_ext(const zdpost_tel &zd) {
    constexpr std::uint8_t outside = 97;
    // An outside destination of the first forwarding settles it; one of the second counts only on
    // a set for which multiligne_avec_second holds.
    if (zd.typdest == outside) return false;
    return zd.pt_rall->typdest_sec != outside || !multiligne_avec_second(zd);
}

// The line key of a secretary belongs to the boss key of the same number, here or at another node.
void link_boss_lines(ralpost &record) {
    const int last = record.infotou.highest();
    for (int key = 1; key <= last; ++key) {
        if (!is_programmed(record, key, boss_line_key)) continue;
        typ_keyinfo &line = record.infotou[key];
        // A boss key on the same set is preferred and passes its own index on; only without one is
        // the number of the line looked up among the remote bosses.
        const int boss = find_key(
            record, boss_key, [&](const typ_keyinfo &info) { return same_number(info, line); }, last);
        line.remote_boss_index =
            boss != -1 ? record.infotou[boss].remote_boss_index : Find_Remote_Boss_Sec_Idx(line.mcdutou());
    }
}

void finish_multi_line_sets() {
    for (int nulog = 0; nulog <= highest_managed_station(); ++nulog) {
        poste_tel *station = find_station(nulog);
        if (!DigitalStation(station) || station->zd.func_moc == hotel_guest || !station->zd.postmultil)
            continue;
        zdpost_tel &zd = station->zd;
        if (zd.pt_rall == nullptr) continue;
        // This test reads typdest_sec, which the mmcdu_unique branch below may reset, so it has to
        // come first. When it holds, numeenr and its length are cleared together.
        if (pas_de_renvoi_ext(zd)) {
            zd.numeenr = {};
            zd.lg_numeenr = 0;
        }
        link_boss_lines(*zd.pt_rall);
        if (mmcdu_unique(*zd.pt_rall)) {
            zd.pt_rall->numdest_sec = zd.numan;
            zd.pt_rall->renvoi_sec = zd.pt_rall->typdest_sec = not_forwarded;
        }
    }
}

}  // namespace

void iniextension() {
    std::fill(boss_sec_remote.begin(), boss_sec_remote.end(), remote_boss_key{});
    ini_ralbit();
    ini_all_ralkey();
    create_all_default_GAP_keys();

    headset_users headsets;
    if (!headsets.create(currMaxUser)) sgnalinc_newtel("TABRAL", "pointer", "CasqueActif");
    tabral_table row;
    const int extensions = load_rows(
        row, "TABRAL", [&] { load_extension(row, headsets); },
        [&] { sgnalinc_longjmp("TABRAL", "nulog", row.poste_id); });
    // A negative count or a failure in the programmed keys ends the step here. The passes below
    // run only after the keys are loaded, since link_boss_lines compares the keys of a set with
    // each other.
    if (extensions < 0 || !load_programmed_keys(headsets)) return;
    headsets.for_each([](int nulog) {
        sgnalinc_data_inconsistent("TABRAL", "nulog", nulog, {{"Not Recorded in KEYBOARD"}});
    });
    finish_multi_line_sets();
    for (int nulog = 0; nulog <= currMaxUser; ++nulog)
        if (poste_tel *station = find_station(nulog);
            station != nullptr && station->typterm == digital_station)
            take_operator_keys(nulog);
}
