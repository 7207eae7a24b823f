// Both log-on and log-off first save what the link of the set has, then put onto the link what the other one
// has. Behind these stages stand their ends, the data terminal and the computer. What an operator takes over
// of the set without a device follows, and the port to the statistics.
#include "acd/agents/log_on.h"

#include <optional>

#include "acd/processing_groups.h"
#include "acd/rules/afe_messages.h"
#include "base/byte.h"
#include "base/call_events.h"
#include "base/call_server.h"
#include "base/is_one_of.h"
#include "check/switches.h"
#include "check/system_variables.h"
#include "datanet/data_terminals.h"
#include "hardware/jq_positions.h"
#include "terminals/ralpost.h"
#include "terminals/service_state.h"
#include "terminals/station.h"

namespace {

// Entry 0 of a link's line in tab_jq is its first row in tab_jq_typ, and entries 1 to 8 are the
// slots, hence the "1 + slot" wherever a slot is used.
constexpr int slots_of_a_link = 8, no_slot = 255;
constexpr typ_device modules[] = {device_aom_1, device_aom_2, device_aom_3};

// One of the two stations, which has a list of devices.
struct party {
    poste_tel &station;
    ralpost &record;

    // This is the station's own list in its record, not the link; handover::row gives the link's
    // side. The list must exist, which handover_between checks before it makes a party.
    jq_device &device(int row) const { return (*record.pt_subdev)[row]; }
    bool has(int row) const { return device(row).neqt != no_device; }
    std::uint8_t &address(int row) const { return record.device_address[row]; }
    data_device *data_terminal() const { return record_at(ptdata, station.zd.index_data); }
    void note_data_terminal(int neqt) const {
        record.neqt_data = neqt;
        record.data_released = false;
    }
};

// The two stations and the link between them.
struct handover {
    // Made only by handover_between, so its users may rely on both records, both device lists and
    // a valid link. It holds references, so writes through it change the stations themselves.
    party agent, set;
    int neqt, link;

    int first_row() const { return tab_jq[link][0]; }
    // With a first row of 22, the device numbered 3 stands in row 25.
    jq_device &row(int device) const { return tab_jq_typ[first_row() + device]; }

    // Must come after the rows have been saved, since it wipes flags, type and equipment number.
    // The stage that follows counts on the cleared flags: a device that it does not mark stays
    // absent.
    void clear_rows() const {
        for (int device = device_v24; device <= device_mac_pc; ++device) row(device) = {0, 0, no_device};
    }
    void set_present(int device, bool present) const {
        std::uint8_t &flags = row(device).flags;
        flags = byte(present ? flags | device_present : flags & ~device_present);
    }
    // The operator's device answers where the set's did.
    void take_address(int device) const {
        agent.address(device) = set.address(device);
        // An address that is not configured is still copied, but the device then counts as absent.
        set_present(device, set.address(device) != not_configured);
    }
    // Lets the slot at which the set's data terminal answered lead to a device.
    void point_data_slot(typ_device device) const {
        // The bound keeps a set without a usable address from writing past the link's slots. For
        // slot 2, entry 3 of the link is changed.
        if (const int slot = set.address(device_v24); slot < slots_of_a_link)
            tab_jq[link][1 + slot] = first_row() + device;
    }
    void pass_s0_port(const party &from, const party &to) const {
        // Equipment number 0 is refused here as well as the negative ones, unlike the comparisons
        // with no_device elsewhere.
        if (row(device_s0_port).neqt <= 0) return;
        to.record.s0_port_options = from.record.s0_port_options;
        to.address(device_s0_port) = from.address(device_s0_port);
    }
};

// Prefers the agent's equipment number and falls back on that of the set, so the same link is
// found whichever of the two has it. Gives nothing when there is no link, or when either station
// lacks a record or a device list, and the callers then leave everything as it is.
std::optional<handover> handover_between(int agent_nulog, int set_nulog) {
    poste_tel &agent = station_of(agent_nulog), &set = station_of(set_nulog);
    const int neqt = agent.neqt != -1 ? agent.neqt : set.neqt;
    const int link = getTabEqt(neqt);
    for (const ralpost *record : {agent.zd.pt_rall, set.zd.pt_rall})
        if (link == -1 || record == nullptr || record->pt_subdev == nullptr) return std::nullopt;
    return handover{{agent, *agent.zd.pt_rall}, {set, *set.zd.pt_rall}, neqt, link};
}

bool takes_devices(int nulog) { return is_one_of(station_of(nulog).zd.typterm, {xj2_set, jq_qev_c_set}); }

// Leaves the terminal's reference to the set alone; release_data_equipment clears that too.
void detach(data_device &terminal) {
    terminal.neqt = -1;
    terminal.typterm = data_without_equipment;
}

// Takes the data terminal of `owner` off an equipment number, which stays reserved.
void release_data_equipment(int neqt, const party &owner) {
    terminaison *zone = tabneph[neqt];
    // Already reserved, so there is no terminal to detach, and the owner's record stays untouched.
    if (zone == &term_resu) return;
    // The zone may belong to something other than a data terminal, and the cast below is valid
    // only when this part is present.
    if (zone != nullptr && (zone->parts & has_terminal_data) != 0) {
        auto &terminal = static_cast<data_device &>(*zone);
        detach(terminal);
        terminal.zd.set_neqt = -1;
        terminal.zd.subdevice_address = no_slot;
    }
    owner.note_data_terminal(no_device);
    tabneph[neqt] = &term_resu;
}

// Puts the data terminal of `owner` on the link's equipment number for it.
void attach_data_terminal(const handover &at, const party &owner) {
    // The caller must have made sure that the owner has a data terminal and that the link's row
    // has an equipment number, as neither is checked here.
    constexpr int event_data_terminal_attached = 4124;
    const int neqt = at.row(device_v24).neqt;
    data_device &terminal = *owner.data_terminal();
    tabneph[neqt] = &terminal;
    // The terminal shares the physical address of the set. It has to be copied before the next
    // line reads the terminal position from it.
    tabadrphy[neqt] = tabadrphy[at.neqt];
    it1_local[neqt] = byte(get_itb2_jq(tabadrphy[neqt].terminal));
    init_state_in_serv(neqt);
    // A processor that is not the main one marks the terminal with horserv, and only the main one
    // sends the event at the end.
    if (role_cpu != role_main) terminal.etat |= horserv;
    terminal.typterm = data_on_set;
    terminal.neqt = neqt;
    terminal.zd.set_neqt = at.neqt;
    // Searches the link's slots, so point_data_slot must have led one to device_v24 before;
    // otherwise 255 would be stored.
    terminal.zd.subdevice_address = byte(getSubdevAdr(at.neqt, device_v24));
    owner.note_data_terminal(neqt);
    if (role_cpu == role_main) send_evt(neqt, event_data_terminal_attached, 0, 0);
}

bool port_step_failed(const char *step, int status) {
    if (status < 0) moni_trace("ACD_InitAFEPort: %s : %d", step, status);
    return status < 0;
}

}  // namespace

void GetAdrPhy(int neqt, int *crystal, int *coupler, int *terminal) {
    const physical_address at = neqt == -1 ? physical_address{nowhere, nowhere, 0, nowhere} : tabadrphy[neqt];
    *crystal = at.crystal;
    *coupler = at.coupler;
    *terminal = at.terminal;
}

// Crystal, coupler and terminal are checked before they serve as indexes. On a board of type
// CPL_JQ the link is found by position: with ind_eqt_cpl 20 and terminal 3 it is tabeqt[23].
int getTabEqt(int neqt) {
    int crystal = 0, coupler = 0, terminal = 0;
    GetAdrPhy(neqt, &crystal, &coupler, &terminal);
    if (!varcpl_rout.contains(crystal) || coupler > last_coupler || terminal >= coupler_terminal) return -1;
    const coupleur_rout &board = varcpl_rout[crystal][coupler];
    return board.type_cpl == CPL_JQ ? tabeqt[board.ind_eqt_cpl + terminal] : -1;
}

int getTabJqTypInd(int neqt) {
    const int link = getTabEqt(neqt);
    return link == -1 ? -1 : tab_jq[link][0];
}

// Compares row numbers: with a first row of 22, device 3 is found in the first slot that holds 25.
int getSubdevAdr(int neqt, int device) {
    if (const int link = getTabEqt(neqt); link != -1)
        for (int slot = 0; slot < slots_of_a_link; ++slot)
            if (tab_jq[link][1 + slot] == tab_jq[link][0] + device) return slot;
    return no_slot;
}

// The order matters: the second stage reads the set's devices from the record that the first one
// has just filled, and the first one clears the link.
void Log_On_subdevice(int agent, int set) {
    if (!takes_devices(agent)) return;
    SavePostSubdeviceInfo(agent, set);
    SetOperatorSubdeviceInfo(agent, set);
}

void SavePostSubdeviceInfo(int agent, int set) {
    const auto at = handover_between(agent, set);
    if (!at) return;
    for (int device = device_v24; device <= device_s0_port; ++device)
        at->set.device(device) = at->row(device);
    // The type of the computer has a field of its own, from which SetPostSubdeviceInfo restores it
    // at log-off.
    at->set.record.saved_mac_pc_type = at->row(device_mac_pc).type;
    at->clear_rows();
}

void SetOperatorSubdeviceInfo(int agent_nulog, int set_nulog) {
    const auto at = handover_between(agent_nulog, set_nulog);
    if (!at) return;
    const party &agent = at->agent, &set = at->set;

    // Both must have a data terminal. The equipment number is then that of the set; the operator's
    // entry only tells that he has one.
    const bool with_data = agent.has(device_v24) && set.has(device_v24);
    at->row(device_v24).neqt = with_data ? set.device(device_v24).neqt : no_device;
    if (with_data) at->set_present(device_v24, set.address(device_v24) != not_configured);
    // Has to precede Log_On_EqtData, which looks up the slot of device_v24. Without a shared
    // terminal the slot leads to the set itself.
    at->point_data_slot(with_data ? device_v24 : device_set);

    for (const typ_device module : modules) {
        const jq_device &own = agent.device(module), &there = set.device(module);
        at->row(module).type = own.type;
        at->row(module).neqt = own.neqt;
        // The row always shows the operator's module, but address and presence are taken over only
        // when the set has the same one. If he has 10 keys at equipment 48 and the set 40 keys
        // there, the row says 10 keys and stays absent.
        if (own.neqt != there.neqt || own.type != there.type) continue;
        agent.record.aom[module] = set.record.aom[module];
        at->take_address(module);
    }

    // The number of the set's keyboard goes onto the link even when the operator has none; only
    // the address needs both.
    at->row(device_extra_keyboard).neqt = set.device(device_extra_keyboard).neqt;
    if (agent.has(device_extra_keyboard) && set.has(device_extra_keyboard))
        at->take_address(device_extra_keyboard);

    at->row(device_mac_pc).neqt = agent.has(device_mac_pc) ? set.device(device_mac_pc).neqt : no_device;
    if (agent.has(device_mac_pc)) {
        at->row(device_mac_pc).type = set.device(device_mac_pc).type;
        at->take_address(device_mac_pc);
    }

    if (at->row(device_z_port).neqt != no_device) at->take_address(device_z_port);
    at->pass_s0_port(set, agent);

    // Last, because both ends read the data terminal and computer rows written above to decide who
    // gets the equipment.
    Log_On_EqtData(agent_nulog, set_nulog);
    Log_On_MacPc(agent_nulog, set_nulog);
}

void Log_Off_Subdevice(int set, int agent) {
    // Here the type of the set decides, where log-on asks for that of the operator.
    if (!takes_devices(set)) return;
    SaveOperatorSubdeviceInfo(set, agent);
    SetPostSubdeviceInfo(set, agent);
}

void SaveOperatorSubdeviceInfo(int set, int agent) {
    const auto at = handover_between(agent, set);
    if (!at) return;
    // Only the modules and the type of the computer go back into his record. His data terminal
    // entry is left alone, and Log_Off_EqtData still asks for it.
    for (const typ_device module : modules) at->agent.device(module) = at->row(module);
    at->agent.device(device_mac_pc).type = at->row(device_mac_pc).type;
    at->clear_rows();
}

void SetPostSubdeviceInfo(int set_nulog, int agent_nulog) {
    const auto at = handover_between(agent_nulog, set_nulog);
    if (!at) return;
    const party &set = at->set;
    for (const typ_device device : {device_v24, device_aom_1, device_aom_2, device_aom_3,
                                    device_extra_keyboard, device_mac_pc, device_z_port}) {
        at->row(device).neqt = set.device(device).neqt;
        // Presence is worked out anew from the set's record, since the save stage has cleared the
        // flags.
        at->set_present(device, set.has(device) && set.address(device) != not_configured);
    }
    for (const typ_device module : modules) at->row(module).type = set.device(module).type;
    at->row(device_mac_pc).type = set.record.saved_mac_pc_type;
    at->pass_s0_port(at->agent, set);

    Log_Off_EqtData(set_nulog, agent_nulog);
    Log_Off_MacPc(set_nulog);
}

void Log_On_EqtData(int agent, int set) {
    const auto at = handover_between(agent, set);
    if (!at) return;
    data_device *own = at->agent.data_terminal();
    // A set without a data terminal offers no equipment number, so the operator's own terminal is
    // left without equipment.
    if (!at->set.has(device_v24)) {
        if (own == nullptr) return;
        detach(*own);
        return at->agent.note_data_terminal(no_device);
    }
    release_data_equipment(at->set.device(device_v24).neqt, at->set);
    // The set's terminal is already released, so its equipment number stays reserved while the
    // operator is there.
    if (at->row(device_v24).neqt == no_device || own == nullptr) return at->point_data_slot(device_set);
    attach_data_terminal(*at, at->agent);
}

void Log_Off_EqtData(int set, int agent) {
    const auto at = handover_between(agent, set);
    if (!at || at->row(device_v24).neqt == no_device) return;
    // The operator's terminal must leave the number before that of the set is attached to it, or
    // it would keep believing that it stands there.
    if (at->agent.has(device_v24)) release_data_equipment(at->row(device_v24).neqt, at->agent);
    data_device *own = at->set.data_terminal();
    at->point_data_slot(own == nullptr ? device_set : device_v24);
    if (own == nullptr) return;
    attach_data_terminal(*at, at->set);
    // Comes after attach_data_terminal, which initialises the state of the equipment first.
    if (at->set.address(device_v24) == not_configured) own->etat |= out_of_service;
}

void Log_On_MacPc(int agent, int set) {
    const auto at = handover_between(agent, set);
    if (!at || !at->set.has(device_mac_pc)) return;
    // A reference to the table entry, so the assignments below change who stands on the computer's
    // equipment number.
    terminaison *&zone = tabneph[at->set.device(device_mac_pc).neqt];
    if (at->row(device_mac_pc).neqt != no_device)
        zone = &at->agent.station;
    else
        zone = &term_resu;
}

// Works from the set's own equipment number, so the set must have it back, and its station must
// already stand on it in tabneph. That entry is copied to the computer's number.
void Log_Off_MacPc(int set) {
    const int first = getTabJqTypInd(station_of(set).neqt);
    if (first == -1) return;
    if (const int computer = tab_jq_typ[first + device_mac_pc].neqt; computer != no_device)
        tabneph[computer] = tabneph[station_of(set).neqt];
}

void ACD_Init_Pt_Term(int agent, int set) {
    poste_tel &to = station_of(agent);
    const poste_tel &from = station_of(set);
    to.etat = from.etat;
    // Only the bits of state_details come from the set. Were that mask 0x0F, 0xA3 of the agent and
    // 0x5C of the set would give 0xAC.
    to.sous_etat = byte((to.sous_etat & ~state_details) | (from.sous_etat & state_details));
    to.zd.typterm_set = from.zd.typterm_set;
    to.zd.ip_flag = from.zd.ip_flag;
}

void ACD_Init_Pt_Rall_Audio(int agent, int set) {
    ralpost *to = station_of(agent).zd.pt_rall;
    const ralpost *from = station_of(set).zd.pt_rall;
    // The check is on the set that gives the sound, not on the operator; without either record
    // nothing is copied.
    if (!has_operator_audio(station_of(set)) || to == nullptr || from == nullptr) return;
    to->nivaudio = from->nivaudio;
    to->num_son = from->num_son;
    to->niv_son = from->niv_son;
    to->contrast = from->contrast;
    to->hands_free_level = from->hands_free_level;
    to->loudspeaker_level = from->loudspeaker_level;
}

bool has_operator_audio(const poste_tel &set) {
    return set.typterm == digital_station && is_one_of(set.zd.typterm, {kkwe_set, xj2_set, jq_qev_c_set});
}

void SetOperatorForSpePgEntry(int nulog, int pg) {
    if (!processing_group(pg).agents.ann_renv) return;
    zdpost_tel &zd = station_of(nulog).zd;
    zd.renvoi = zd.typdest = not_forwarded;
    // Without a forwarding the destination is the station's own number, here and for the second
    // one below.
    zd.numdest = zd.numan;
    zd.dondist = false;
    ralpost *record = zd.pt_rall;
    // The first forwarding is already cancelled by now; the second one and the feature flags live
    // in the record and need it.
    if (record == nullptr) return;
    record->renvoi_sec = record->typdest_sec = not_forwarded;
    record->numdest_sec = zd.numan;
    for (const expartou feature :
         {feature_forwarding, feature_second_forwarding, feature_exdondis, feature_chained_forwarding})
        record->ext_info[feature].act = false;
}

bool ACD_InitAFEPort() {
    constexpr int this_task = -1, static_group = 2, afe_key = 512, to_one_member = 1;
    // A failed portCreate leaves a negative value in myPortLi, so the next call tries again. Once
    // made, the port is kept, even if a later step fails.
    if (myPortLi < 0) {
        port_address port;
        myPortLi = portCreate(this_task, &port);
        if (port_step_failed("portCreate", myPortLi)) return false;
    }
    port_address group, target;
    // The group must be allocated first, since ipcTarget builds the target from it; a failure of
    // the first step skips the second.
    if (port_step_failed("grpAllocate", grpAllocate(static_group, &group, afe_key)) ||
        port_step_failed("ipcTarget", ipcTarget(&target, group, to_one_member)))
        return false;
    // Assigned only after every step has succeeded, so a failure leaves the former address in
    // place. The invoke numbers start again from 0 with it.
    afePort = target;
    afe_invoke_id = 0;
    return true;
}
