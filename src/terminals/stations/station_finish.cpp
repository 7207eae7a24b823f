// What a station gets beside the columns of its row. First the two records that the loader of a row asks for:
// the extension record, and the minitel behind a set. Then, for finish_stations, what needs all the stations,
// in the order in which it is done: phones that register by themselves, pickup groups, substitutes, agents at
// their sets, hotel rooms, users of S0 buses.
#include "terminals/stations/station_finish.h"

#include <algorithm>
#include <unordered_map>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "check/maxima.h"
#include "features/hotel.h"
#include "hardware/dect/dect_system.h"
#include "hardware/fictive/fictive_addresses.h"
#include "hardware/fictive/fictive_couplers.h"
#include "hardware/jq_positions.h"
#include "hardware/rows/board_rows.h"
#include "hardware/virtual_couplers.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "terminals/services/hotel_links.h"
#include "terminals/set_access.h"
#include "terminals/stations/s0_users.h"
#include "terminals/stations/set_parts.h"

void initral(int nulog, bool filtselect, bool debmulti_nrep, bool debmulti_occ, bool type_upgrade) {
    zdpost_tel &zd = station_of(nulog).zd;
    zd.pt_rall = newtel<ralpost>();
    if (zd.pt_rall == nullptr) return sgnalinc_newtel("POSTE", "pointer", "ralong", {{"nulog", nulog}});
    const bool ip_like = zd.ip_flag || isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd)) ||
                         (zd.typterm_set == gap_handset_behind_ip && dect_gen_param.ip_base_type != 0);
    if (!Init_pt_rall(zd.pt_rall, zd.typterm, zd.typterm_set, {}, ip_like, false))
        return sgnalinc_newtel("POSTE", "function", "Init_pt_rall", {{"nulog", nulog}});
    zd.pt_rall->filtselect = filtselect;
    zd.pt_rall->debmulti_nrep = debmulti_nrep;
    zd.pt_rall->debmulti_occ = debmulti_occ;
    zd.pt_rall->type_upgrade = type_upgrade;
}

int init_he_minitel_data(const poste_table &set, int neqt_set, int nulog) {
    poste_tel *minitel = newtel<poste_tel>();
    if (minitel == nullptr) {
        sgnalinc_newtel("POSTE", "station", set.numan, {{"function"}, {"Alloc_he_minitel"}});
        return -1;
    }
    const int neqt = find_terminal_neqt();
    if (neqt == -1) {
        sgnalinc_newtel("POSTE", "station", set.numan, {{"function"}, {"find_neqt_free"}});
        sgnalinc(2, incident_no_resource, 0, 0, table_number("POSTE"));
        return -1;
    }
    minitel->typterm = analog_station;
    minitel->parts = has_station_data;
    minitel->neqt = neqt;
    minitel->nulog = tagged_station(nulog);

    zdpost_tel &zd = minitel->zd;
    fill_def_station(&zd);
    init_donpost(&zd, set.numan);
    Init_zdpost_tel(&zd);
    zd.typterm = 12;
    zd.name = "HE MINITEL";
    zd.is_minitel = true;
    zd.minitel_set = neqt_set;
    zd.numass = zd.num_secretaire = zd.numan;
    zd.ctconx = byte(set.cnx_he_min);
    zd.catptt = byte(set.ptt_he_min);
    zd.codsecre = conv_char_en_4digit(set.codsecre);
    zd.posblo = low_bit(set.posblo);
    zd.n_standard = set.n_standard;
    ptdopost[nulog] = minitel;
    tabneph[neqt] = minitel;
    if (neqt_set != -1) {
        tabadrphy[neqt] = tabadrphy[neqt_set];
        it1_local[neqt] = byte(get_itb1_jq(tabadrphy[neqt].terminal));
    }
    return neqt;
}

namespace {

poste_tel *owner_of_equipment(int neqt) {
    terminaison *zone = record_at(tabneph, neqt);
    return zone == nullptr || zone == &term_resu ? nullptr : find_station(zone->nulog);
}

bool is_operator(const poste_tel *station) {
    return station != nullptr && isACDAgentType(static_cast<typ_ACDTyp>(station->zd.typ_acd));
}

template <class Action>
void for_each_operator(Action action) {
    for (int nulog = 0; nulog <= currMaxUser; ++nulog)
        if (is_operator(ptdopost[nulog])) action(nulog, ptdopost[nulog]);
}

// The number that its fictive address has, or a new one; -1 when there is none.
int equipment_of_registered_terminal(int terminal) {
    int neqt = tab_eqt_term_reg[terminal], crystal, coupler, phantom;
    bool first_hybrid, created;
    while (neqt == -1 && findCrystalCouplerIPPhone(crystal, coupler, first_hybrid) == 0) {
        // A board that the sets have filled is only marked full by the search that finds it so.
        const bool board_exists = existeCouplerJQfictive(crystal, coupler);
        findNEQTonCrystalCouplerIPPhone(crystal, coupler, neqt, created, phantom);
        if (!board_exists) break;
    }
    return neqt;
}

// IP phones that register by themselves.
void initerm_reg() {
    const bool equipped = presenceCrystalHybridIPPhone();
    for (int terminal = 0; terminal < registered_terminals; ++terminal) {
        const int nulog = highest_managed_station() + first_registered_terminal + terminal;
        if (!ok_ini_zone_poste(nulog, xj2_3g_set))
            return sgnalinc_newtel("TABRAL", "function", "ok_ini_zone_poste", {{"nulog", nulog}});
        poste_tel *station = ptdopost[nulog];
        station->zd.ip_flag = true;
        initral(nulog, true, false, false, false);
        if (station->zd.pt_rall != nullptr && !iniralqev(station->zd.pt_rall, ip_qev_color_set))
            sgnalinc_newtel("POSTE", "function", "Rallonge QEV", {{"nulog", nulog}});
        if (!equipped) continue;
        if (const int neqt = equipment_of_registered_terminal(terminal); neqt != -1)
            enter_terminal(neqt, *station);
        else
            sgnalinc_data_inconsistent("POSTE", "function", "initerm_reg", {{"nulog", nulog}});
    }
}

// The stations of a pickup group form a ring: the first, then the others from the last to the second. A
// hotel guest, who has no set, is in none.
void ini_pickup() {
    std::unordered_map<int, poste_tel *> first_of_group;
    for (int nulog = 0; nulog <= highest_managed_station(); ++nulog) {
        poste_tel *station = ptdopost[nulog];
        if (station == nullptr || station->zd.pickup_id == -1 || station->zd.func_moc == hotel_guest)
            continue;
        const auto [group, is_first] = first_of_group.try_emplace(station->zd.pickup_id, station);
        if (is_first) {
            station->zd.pickup_next = nulog;
        } else {
            station->zd.pickup_next = group->second->zd.pickup_next;
            group->second->zd.pickup_next = nulog;
        }
    }
}

void inisubstires() {
    for (int substitute = 0; substitute < substitute_stations; ++substitute) {
        const int nulog = highest_managed_station() + first_substitute + substitute;
        if (!ok_ini_zone_poste(nulog, 77))
            return sgnalinc_newtel("POSTE", "function", "inisubstires", {{"nulog", nulog}});
        initral(nulog, true, false, false, false);
    }
}

// Agents at work take the analog port of the IP set at which they are.
void ACD_Operator_ZW492_Init() {
    for_each_operator([](int nulog, poste_tel *agent) {
        poste_tel *set = agent->zd.nulog_logag == -1 ? nullptr : find_station(agent->zd.nulog_logag);
        if (agent->neqt != -1 || set == nullptr || !set->zd.companion || set->zd.nulog_logag != nulog) return;
        agent->zd.companion = true;
        agent->zd.companion_has_port = set->zd.companion_has_port;
        agent->zd.link_z_cp = set->zd.link_z_cp;
        agent->neqt = set->neqt;
        set->neqt = -1;
        if (agent->neqt != -1) tabneph[agent->neqt] = agent;

        // His devices have a position now.
        const int first = find_ind_tab_jq_typ(agent->neqt);
        const ralpost *record = agent->zd.pt_rall;
        if (first != -1 && record != nullptr && record->pt_subdev != nullptr)
            std::copy(record->pt_subdev->begin(), record->pt_subdev->end(), &tab_jq_typ[first + device_v24]);
    });
}

// The devices of a set at which an agent works are those that the set has by itself.
void ACD_SubdeviceOperatorInit(poste_tel *agent, const poste_tel *set) {
    if (set == nullptr || set->zd.typterm != xj2_set || set->zd.pt_rall == nullptr ||
        set->zd.pt_rall->pt_subdev == nullptr)
        return;
    const int first = find_ind_tab_jq_typ(agent->neqt);
    if (first == -1) return;
    const auto &own = *set->zd.pt_rall->pt_subdev;
    const auto device = [first](int number) -> std::int32_t & { return tab_jq_typ[first + number].neqt; };

    for (const typ_device data : {device_v24, device_data_2, device_data_3})
        if (device(data) != no_device) device(data) = own[data].neqt;
    if (device(device_extra_keyboard) != no_device) device(device_extra_keyboard) = device(device_set);
    if (std::int32_t &computer = device(device_mac_pc); computer != no_device) {
        computer = own[device_mac_pc].neqt;
        if (computer != no_device && computer != device_of_operator_set) {  // the "set" may be an agent too
            tabneph[computer] = agent;
            tabadrphy[computer] = tabadrphy[agent->neqt];
        }
    }
    device(device_z_port) = own[device_z_port].neqt;
    if (device(device_s0_port) == device_of_operator_set) device(device_s0_port) = own[device_s0_port].neqt;
}

}  // namespace

int getZJQNeqph(int jq_entry) {
    const poste_tel *set = owner_of_equipment(tab_jq_typ[jq_entry].neqt);
    if (!is_operator(set)) return tab_jq_typ[jq_entry + device_z_port].neqt;
    const poste_tel *operator_set = find_station(set->zd.nulog_logag);
    const bool has_devices = operator_set != nullptr && operator_set->zd.pt_rall != nullptr &&
                             operator_set->zd.pt_rall->pt_subdev != nullptr;
    return has_devices ? (*operator_set->zd.pt_rall->pt_subdev)[device_z_port].neqt : no_device;
}

void finish_stations() {
    initerm_reg();
    ini_pickup();
    inisubstires();
    ACD_Operator_ZW492_Init();
    for_each_operator([](int, poste_tel *agent) {
        if (agent->neqt != -1) ACD_SubdeviceOperatorInit(agent, find_station(agent->zd.nulog_logag));
    });
    if (moc_ghot) {
        ini_chb_client();
        inithotstat();
    }
    update_s0_nulog_def();
}
