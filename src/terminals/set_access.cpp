/*
 * Reads and writes the parts of a station that depend on its kind of set. The writers for the
 * repertory choose the storage, either the station itself or one of the optional records behind
 * pt_rall. The device lookups lead from an equipment number through the board to tab_jq_typ, where
 * the devices of a set follow its own entry, or to the set's record when it has no entry there.
 */
#include "terminals/set_access.h"

#include "check/option_names.h"
#include "hardware/jq_positions.h"
#include "terminals/handset.h"
#include "terminals/ip_phone.h"
#include "terminals/set_traits.h"
#include "translator/number_classes.h"

namespace {

template <class Entry>
void store_number(Entry &entry, BTYRQ_numpack_TA1D &packed, const char *number) {
    // Blanks are removed before packing, and the number of digits is kept beside the packed form.
    entry.nbdig = static_cast<std::int16_t>(compact(sup_blank(number).c_str(), packed));
}

}  // namespace

void set_rep_type(int nulog, int entry, std::uint8_t type) {
    station_of(nulog).zd.repertory[entry].tab_typrep = type;
}

void set_rep_number(int nulog, int entry, const char *number, bool in_ral) {
    zdpost_tel &zd = station_of(nulog).zd;
    if (in_ral) {
        // An attendant's directory is optional, so a set without one traps instead of losing the
        // number silently.
        if (zd.pt_rall == nullptr || zd.pt_rall->pt_ral_rep == nullptr) trap();
        stored_number &stored = zd.pt_rall->pt_ral_rep->numbers[entry];
        store_number(stored, stored.numero, number);
    } else {
        repertory_entry &stored = zd.repertory[entry];
        store_number(stored, stored.tab_numrep, number);
    }
}

// Picks the place for the name by kind of set, testing the equipment first and then the type. A
// set that has no matching record drops the name without a message.
void set_rep_mnemo(int nulog, int entry, const char *name, bool second) {
    poste_tel &station = station_of(nulog);
    zdpost_tel &zd = station.zd;
    const typterm type = zd.typterm;
    const std::string text = sup_blank(name);
    const ralpost *record = zd.pt_rall;
    if (is_a_vorp(station.neqt)) {
        // The record and its cordless part must exist here; the handset memory may be missing, and
        // the name is then dropped.
        if (vorp_memory *handset = record->pt_ral_cordless->vorp_mem) handset->repertory_names[entry] = text;
    } else if (isJQ_XJ1(type) || isJQ_XJ2(type) || isGAP(type) || isRemoteExtension(type) ||
               type == dfs_set || type == dect_set || type == y390_set_with_screen) {
        zd.repertory[entry].tab_mnemorep = text;
    } else if (record == nullptr) {
        // The kinds above keep names in the station itself or have been handled; all the branches
        // below reach into the record.
        return;
    } else if (isJQ_HE(type) && record->pt_ral_names != nullptr) {
        record->pt_ral_names->names[entry] = text;
    } else if (isJQ_YDLorDWM(type) && record->pt_ral_rep != nullptr) {
        if (second)
            record->pt_ral_rep->short_list_names[entry] = text;
        else
            record->pt_ral_rep->names[entry] = text;
    } else if (isQEVStationWithLabelDir(type) && record->pt_ral_qev != nullptr &&
               record->pt_ral_qev->directory_labels.highest() > 0) {
        // Unlike the other branches, this one converts the text before storing it. The test on
        // highest() keeps sets without label entries out.
        record->pt_ral_qev->directory_labels[entry] = translate_jq_qev_string_into_utf8(text.c_str());
    }
}

int get_mnemo_size(int nulog, typterm type) {
    constexpr int small_handset = 14;
    const poste_tel *station = find_station(nulog);
    // The equipment decides before the type: a vorp handset has 14 characters whatever type is
    // passed. An unknown station falls back to the width of the type.
    return station != nullptr && is_a_vorp(station->neqt) ? small_handset : traits_of(type).label_width;
}

jq_device &sub_device(ralpost *record, int jq_entry, typ_device device) {
    // The device value is an offset from the set's own entry in tab_jq_typ.
    if (jq_entry != -1) return tab_jq_typ[jq_entry + device];
    if (record == nullptr || record->pt_subdev == nullptr) trap();
    return (*record->pt_subdev)[device];
}

int find_ind_tab_jq_typ(int neqt) {
    const terminaison *zone = neqt == -1 ? nullptr : record_at(tabneph, neqt);
    if (zone == nullptr) return -1;
    const poste_tel *station = zone == &term_resu ? nullptr : find_station(zone->nulog);
    // Cordless sets and remote extensions have no entry in tab_jq_typ to look for.
    if (station != nullptr &&
        (isCordlessStation(station->zd.typterm_set) || isRemoteExtension(station->zd.typterm)))
        return -1;
    const physical_address at = tabadrphy[neqt];
    // The address is checked against the bounds of both dimensions before it indexes varcpl_rout.
    if (!varcpl_rout.contains(at.crystal) || !bounded_array<coupleur_rout, 0, 28>::contains(at.coupler))
        return -1;
    const coupleur_rout &coupler = varcpl_rout[at.crystal][at.coupler];
    if (coupler.type_cpl != CPL_JQ) return -1;
    // The board's first equipment index plus the terminal position gives the equipment of the
    // link, whose entry is the one wanted.
    const int link = tabeqt[coupler.ind_eqt_cpl + at.terminal];
    return link == -1 ? -1 : find_tabjq_typ(link);
}

bool StationWithTermData(const zdpost_tel *zd) {
    return zd->pt_rall != nullptr && zd->pt_rall->neqt_data != no_device;
}

int get_nb_boss_sec_key(int nulog, std::int16_t *called) {
    const poste_tel *station = find_station(nulog);
    if (station == nullptr || station->zd.pt_rall == nullptr) return -1;
    const ralpost &record = *station->zd.pt_rall;
    const typ_keyinfo *found = nullptr;
    for (int key = record.typtou.lowest(); key <= record.typtou.highest(); ++key) {
        const typ_keyinfo &info = record.infotou[key];
        if (record.typtou[key] != function_key || (info.genrtou != boss_key && info.genrtou != secretary_key))
            continue;
        // The second match settles the answer, and `called` is left untouched.
        if (found != nullptr) return 2;
        found = &info;
    }
    if (found == nullptr) return 0;
    // The key holds the packed number, which is turned into text and looked up; this is the one
    // path that passes on `called`.
    return mcdu_loc_station(conv_mcdu_en_char(found->mcdutou()).c_str(), called) ? 1 : -1;
}

bool get_inditspyd(const coupleur_rout &board, int position, std::int32_t *access) {
    *access = tabeqt[board.ind_eqt_cpl + position];
    // On a board of digital sets the position leads to the set, so the value is replaced by the
    // equipment of its S0 port. That may be negative as well, hence the test comes last. `access`
    // is written even when the result is false.
    if (*access >= 0 && board.type_cpl == CPL_JQ)
        *access = tab_jq_typ[find_tabjq_typ(*access) + device_s0_port].neqt;
    return *access >= 0;
}

bool valmuto_Z_nulog(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr && station->typterm == analog_station && station->zd.ghost_z && valmuto7() != 0;
}
