#include "terminals/stations/set_parts.h"

#include "base/remanent_memory.h"
#include "check/general_data.h"
#include "check/system_options.h"
#include "terminals/cordless/handset.h"
#include "terminals/ip_phone.h"
#include "terminals/set_traits.h"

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
    constexpr int austria = 1;
    const set_traits &set = traits_of(type);
    record->nivaudio = set.audio_level;
    record->niv_son = set.ring_level;
    record->num_son = 0;
    record->contrast = 8;
    record->loudspeaker_level = country == austria ? 4 : 2;
    record->hands_free_level = 4;
}
