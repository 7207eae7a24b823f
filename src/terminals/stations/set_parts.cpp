/*
 * Puts a freshly allocated extension record into its start state and hangs on it the parts that
 * the set's family uses. Init_pt_rall wipes the record, sets markers and sound levels, then
 * branches on the kind of set; the ini functions allocate a part and fill in its start values. A
 * failed allocation travels up as false and ends the work there, while parts already made stay
 * attached to the record.
 */
#include "terminals/stations/set_parts.h"

#include "base/remanent_memory.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "check/system_options.h"
#include "terminals/handset.h"
#include "terminals/ip_phone.h"
#include "terminals/set_traits.h"
#include "terminals/station.h"

namespace {

template <class Part>
bool make(Part *&part) {
    part = newtel<Part>();
    return part != nullptr;
}

}  // namespace

bool iniralhe(ralpost *record) { return make(record->pt_ral_names); }
bool iniralydl(ralpost *record) { return make(record->pt_ral_rep); }
bool iniralremote_extension(ralpost *record) { return make(record->pt_ral_remote); }
bool iniral_redialinfo(ralpost *record) { return make(record->pt_ral_redial); }

bool iniralqev(ralpost *record, typterm model) {
    record->pt_ral_qev = ralpost_qev::createRemanent(model);
    return record->pt_ral_qev != nullptr;
}

bool iniralipp(ralpost *record) {
    if (!make(record->pt_ral_ip)) return false;
    record->pt_ral_ip->address.Init(systemOption[option_ipv6]);
    return true;
}

bool iniralcordless(ralpost *record, const BTYRQ_abpqmcdu_TA1D &number) {
    if (!make(record->pt_ral_cordless)) return false;
    record->pt_ral_cordless->visited_number = number;
    return true;
}

// A type without screen memory counts as success, so callers need not test for it first. With 2
// lines of width 20, the first two entries of lines each become twenty '$' characters;
// screen_lines must not exceed the room in lines.
bool ini_mem_ecran(ralpost *record, typterm type) {
    if (!has_screen_memory(type)) return true;
    record->gap_display = true;
    if (!make(record->pt_mem_ecran)) return false;
    const set_traits &set = traits_of(type);
    for (int line = 0; line < set.screen_lines; ++line)
        record->pt_mem_ecran->lines[line] = std::string(set.screen_width, '$');
    return true;
}

void Init_pt_rall_niveaux(ralpost *record, typterm type) {
    const set_traits &set = traits_of(type);
    record->nivaudio = set.audio_level;
    record->niv_son = set.ring_level;
    record->num_son = 0;
    record->contrast = 8;
    record->loudspeaker_level = country == austria ? 4 : 2;
    record->hands_free_level = 4;
}

namespace {

bool init_jq_parts(ralpost *record, typterm type, typterm model, const BTYRQ_abpqmcdu_TA1D &number,
                   bool ip_like, bool attendant) {
    record->screen_kind = 2;
    if (!ini_mem_ecran(record, type)) return false;
    if (isQEVStation(type) && !iniralqev(record, model)) return false;

    bool made = true;
    // At most one branch runs, and the tests on type alone come before those on model, so a set
    // that matches an earlier family gets no cordless or remote part.
    if (isJQ_HE(type)) {
        made = iniralhe(record);
    } else if (isJQ_YDLorDWM(type) || isJQ_DWM_IP(type) || (attendant && isQEVJ365AttendantSet(type))) {
        made = iniralydl(record);
    } else if (isMobileStation(model)) {
        // Replaces the true that ini_mem_ecran may have set, so this has to stay after that call.
        record->gap_display = !isGAP(type);
        record->with_handset = true;
        made = iniralcordless(record, number);
    } else if (isRemoteExtension(model)) {
        made = iniralremote_extension(record);
    } else if (Station_JQ_behind_WKP(model)) {
        made = iniralcordless(record, number);
    }
    if (!made || (ip_like && !iniralipp(record))) return false;
    if (jq_set_with_redial_list(model) && !iniral_redialinfo(record)) return false;
    record->pt_subdev = newtel<bounded_array<jq_device, 1, 10>>();
    if (record->pt_subdev == nullptr) return false;
    // An unused slot must read no_device, because ACD_SubdeviceOperatorInit compares with it
    // before it uses a number as equipment.
    for (jq_device &device : *record->pt_subdev) device.neqt = no_device;
    return true;
}

}  // namespace

bool Init_pt_rall(ralpost *record, typterm type, typterm model, const BTYRQ_abpqmcdu_TA1D &number,
                  bool ip_like, bool attendant) {
    *record = {};
    // The reset just above returns all fields to their defaults, pointers included, so other start
    // values can only be set from here on.
    record->key_keyowner = 255;
    record->neqt_data = no_device;
    record->numdest_sec = number;
    record->renvoi_sec = record->typdest_sec = not_forwarded;
    Init_pt_rall_niveaux(record, type);

    if (Station_JQ(type)) return init_jq_parts(record, type, model, number, ip_like, attendant);
    if (type == dfs_set) {
        record->gap_display = record->with_handset = true;
        return true;
    }
    if (Station_Y390(type)) {
        record->with_handset = true;
        return ini_mem_ecran(record, type);
    }
    if (!isSIPExtension(type)) return true;
    record->screen_kind = 2;
    return iniralqev(record, model) && ini_mem_ecran(record, type) && iniralipp(record);
}
