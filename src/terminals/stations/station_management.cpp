// Phones that serve as the set of a console, stations over SIP, and how a station is handled by its type;
// then what a second set takes over from the main one, and why the management refuses a change of type, box
// or role.
#include "terminals/stations/station_management.h"

#include <algorithm>

#include "attendant/attendants.h"
#include "attendant/voice_mail_servers.h"
#include "base/is_one_of.h"
#include "hardware/dect/dect_system.h"
#include "terminals/managed_types.h"
#include "terminals/phones/phone_apps.h"
#include "terminals/ralpost.h"
#include "terminals/station_parts.h"
#include "translator/number_classes.h"

bool COSAppliCompatibleWithACDPhoneSet(int application_class) {
    return qev_app.get_key_position(BUILD_INT_APP_ID(log_on_application), application_class) > 0;
}

namespace {

// Kinds of keys.
bool suits_unattended_set(int kind) {
    return is_one_of(kind, {17, 18, 29, 50, 57, 58, 71, 72, 73, 105, 138, 146, 147});
}
bool outlasts_unattended_role(int kind) { return (kind >= 20 && kind <= 24) || kind == 108; }

}  // namespace

bool updateAssociatedJ356_IPAttendant(const BTYRQ_abpqmcdu_TA1D &console, const char *set) {
    if (*set == '\0') return true;
    std::int16_t nulog = -1;
    ralpost_qev *phone = phone_part(find_station(set, &nulog));
    if (phone == nullptr) return false;
    phone->associated_console = console;
    return true;
}

bool releaseAssociatedJ356_IPAttendant(const char *set) { return updateAssociatedJ356_IPAttendant({}, set); }

BTYRQ_abpqmcdu_TA1D getJ356_IPAttendant(int nulog) {
    const ralpost_qev *phone = phone_part(find_station(nulog));
    return phone == nullptr ? BTYRQ_abpqmcdu_TA1D{} : phone->associated_console;
}

int getNumOpeAssociated(int nulog) {
    std::int16_t console = -1;
    const BTYRQ_abpqmcdu_TA1D number = getJ356_IPAttendant(nulog);
    return !number.empty() && mcdu_ope(conv_mcdu_en_char(number).c_str(), &console) ? console : -1;
}

void releaseJ356_IPAttendant(int nulog) {
    if (att_console *console = record_at(tabopc, getNumOpeAssociated(nulog))) console->association_state = 0;
}

sip_station stationSIP_type(const char *number) {
    if (mcdu_SIPExtension(number)) return sip_extension;
    if (mcdu_ExternStation(number)) return sip_external_station;
    return dect_gen_param.ip_base_type != 0 && mcdu_GapzornStation(number) ? sip_gap_handset : no_sip_station;
}

sip_station stationSIP_type(typterm type) {
    if (isSIPExtension(type)) return sip_extension;
    if (isExternStation(type)) return sip_external_station;
    return dect_gen_param.ip_base_type != 0 && type == gap_handset_behind_ip ? sip_gap_handset
                                                                             : no_sip_station;
}

std::string get_Psuedo_Ethernet_Address(const std::string &number) {
    constexpr std::size_t digits = 8;
    std::string address = "aa:bb";
    const std::string padded = std::string(digits - std::min(number.size(), digits), '0') + number;
    for (std::size_t i = 0; i < padded.size(); ++i) {
        if (i % 2 == 0) address += ':';
        address += padded[i];
    }
    return address;
}

void update_term_fields(zdpost_tel *zd) {
    const managed_type type = managed_type_of(zd->typterm_mao);
    zd->ip_flag = type.by == connection::network;
    zd->companion = type.by == connection::companion;
    // Here a phone counts as it is handled, another set without a line as its model, and any other as
    // managed.
    const bool without_line =
        zd->ip_flag || zd->companion || isPCMultimedia(type.managed) || type.managed == ip_terminal_141;
    zd->typterm = type.managed;
    if (without_line) zd->typterm = type.model;
    if (isQEVStation(type.managed)) zd->typterm = type.handled;
    zd->typterm_set = isQEV_C_Color(type.managed) ? type.model : zd->typterm;
}

namespace {

void mark(tbMarkAttribut *marks, std::initializer_list<int> attributes) {
    if (marks == nullptr) return;
    for (const int attribute : attributes) marks->set(attribute);
}

}  // namespace

void copyRightFromMainSet(zdpost_tel *set, const zdpost_tel *main, tbMarkAttribut *marks) {
    set->centfrai = main->centfrai;
    set->cattax = main->cattax;
    set->catptt = main->catptt;
    set->catexploit = main->catexploit;
    set->ctconx = main->ctconx;
    set->code_required = main->code_required;
    set->aff_ident_ext = main->aff_ident_ext;
    set->mask_number = main->mask_number;
    set->t_teleservice = main->t_teleservice;
    set->fonct_pos = main->fonct_pos;
    set->catcnxdata = main->catcnxdata;
    set->n_standard = main->n_standard;
    set->caller_cat = main->caller_cat;
    set->typ_acd = main->typ_acd;
    set->qoscat = main->qoscat;
    mark(marks, {20, 21, 22, 23, 24, 34, 35, 36, 46, 50, 59, 82, 90, 116});
}

void copyRoleFromMainSet(zdpost_tel *set, const zdpost_tel *main) {
    constexpr std::uint8_t profile = 3;
    if (main->role != profile) set->role = main->role;
}

void copyServiceParametersFromMainSet(zdpost_tel *set, const zdpost_tel *main, tbMarkAttribut *marks) {
    set->numadec = main->numadec;
    set->langue = main->langue;
    set->codsecre = main->codsecre;
    mark(marks, {13, 17, 18, 81, 93});
}

void copyAcdParametersFromMainSet(zdpost_tel *set, const zdpost_tel *main) { set->typ_acd = main->typ_acd; }

void copyVMParametersFromMainSet(zdpost_tel *set, const zdpost_tel *main, tbMarkAttribut *marks) {
    set->env_codsec = main->env_codsec;
    set->tituvolr = main->tituvolr;
    mark(marks, {30, 56});
    if (!tab_mevo.contains(main->tituvolr)) return;
    set->VM_COS = main->VM_COS;
    set->VM_Box_Type = main->VM_Box_Type;
    constexpr struct { int type, attribute; } boxes[] = {{0, 64}, {1, 79}, {5, 109}, {6, 138}};
    for (const auto &box : boxes)
        if (tab_mevo[main->tituvolr].type == box.type) mark(marks, {box.attribute});
}

bool copyMultiLineParametersFromMainSet(zdpost_tel *set, const zdpost_tel *main) {
    set->a_prliaut = main->a_prliaut;
    set->d_prliaut = main->d_prliaut;
    set->d_prliaut_MLA = main->d_prliaut_MLA;
    set->p_superv_dec = main->p_superv_dec;
    if (main->pt_rall == nullptr) return false;
    if (set->pt_rall != nullptr) {
        set->pt_rall->filtselect = main->pt_rall->filtselect;
        set->pt_rall->debmulti_nrep = main->pt_rall->debmulti_nrep;
        set->pt_rall->debmulti_occ = main->pt_rall->debmulti_occ;
    }
    return true;
}

int existFunctionForbiddenOnQev(const zdpost_tel *zd) {
    if (zd->typ_acd == acd_voice_server || zd->teleacteur) return function_refused_on_phone;
    return zd->with_uta ? adapter_refused_on_phone : accepted;
}

int isQevTypeSetToBeModified(const zdpost_tel *before, const zdpost_tel *after) {
    if (isConvTypSetQev(before->typterm_mao) && isConvTypSetQev(after->typterm_mao))
        return existFunctionForbiddenOnQev(before);
    return isQEVStation(before->typterm_mao) ? phone_type_refused : set_type_refused;
}

namespace {

// Roles of stations that only the management knows.
enum : std::uint8_t {
    no_role = 0,
    assistant_role = 1,
    main_role = 2,
    unattended_role = 4,
    watching_role = 5,
    last_role = 6
};

const zdpost_tel *local_station_data(const char *number) {
    std::int16_t nulog = -1;
    const poste_tel *station = find_station(number, &nulog);
    return station == nullptr ? nullptr : &station->zd;
}

int refusal_of_role(const zdpost_tel &wanted) {
    if (wanted.role == assistant_role || wanted.role == main_role) return role_cannot_change;
    const bool needs_phone = wanted.role == watching_role || wanted.role == last_role;
    return needs_phone && !is_fixed_IP_QEV(wanted.typterm_mao) ? role_needs_fixed_phone : accepted;
}

template <class Test>
int refusal_of_keys(std::span<const std::uint8_t> kinds, Test may_have) {
    constexpr std::uint8_t end = 255;
    for (const std::uint8_t kind : kinds) {
        if (kind == end) break;
        if (!may_have(kind)) return key_refused_for_role;
    }
    return accepted;
}

}  // namespace

bool IsAAMenuSet(const char *number) {
    constexpr int menu_box = 3;
    const zdpost_tel *zd = local_station_data(number);
    return zd != nullptr && zd->role == unattended_role && zd->VM_Box_Type == menu_box;
}

bool IsSetTitularofVM(const char *number, int server) {
    const zdpost_tel *zd = local_station_data(number);
    return zd != nullptr && zd->role == no_role && zd->tituvolr == server;
}

int ConsistencyRoleBoxType(const zdpost_tel *zd) {
    constexpr int menu_server = 6, other_server = 1, box_of_assistants = 31;
    const int server = tab_mevo.contains(zd->tituvolr) ? tab_mevo[zd->tituvolr].type : -1;
    const int box = zd->VM_Box_Type, role = zd->role;
    const bool menu = box >= 2 && box <= 4;
    bool fits = true;
    if (server == menu_server)
        fits = menu                       ? role == unattended_role
               : box == box_of_assistants ? role == assistant_role
                                          : role != assistant_role && role != unattended_role;
    else if (server == other_server)
        fits = role != assistant_role || box == box_of_assistants;
    return fits ? accepted : box_does_not_fit_role;
}

int isRoleToBeManaged(const role_change &change) {
    const int role = change.wanted.role;
    const int before = change.existing == nullptr ? -1 : change.existing->role;
    if (change.of_keys && role != unattended_role) return accepted;
    const bool is_paired = before == assistant_role || before == main_role;
    switch (change.operation) {
        case role_change::show:
            return accepted;
        case role_change::create:
            if (change.of_keys) return accepted;
            return role == unattended_role ? key_refused_for_role : refusal_of_role(change.wanted);
        case role_change::remove:
            if (change.of_keys) return accepted;
            return before == unattended_role ? key_refused_for_role
                   : is_paired               ? role_cannot_change
                                             : accepted;
        case role_change::modify:
            if (change.of_keys) return refusal_of_keys(change.kinds_of_keys, suits_unattended_set);
            if (change.existing == nullptr) return accepted;
            if (before == unattended_role || role == unattended_role)
                return refusal_of_keys(change.kinds_of_keys, outlasts_unattended_role);
            if (before == role) return accepted;
            return is_paired ? role_cannot_change : refusal_of_role(change.wanted);
    }
    return wrong_operation;
}
