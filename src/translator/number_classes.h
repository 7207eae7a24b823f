// What directory numbers designate. The loaders ask it of the numbers that their tables hold.
//
// A class of numbers is asked like a function, which gives the index of the thing that the number designates:
//
//     std::int16_t attendant;
//     if (mcdu_ope(row.numan, &attendant)) ...
//
// A number that the numbering plan does not know is in no class. Where an answer is false, what it gives is
// left as it was, unless a comment says more. What has a default may be left out.
#pragma once

#include <cstdint>
#include <initializer_list>

#include "base/byte.h"
#include "translator/tsl_status.h"

// Found in the common plan.
inline bool number_Com_Apl(const c_Tsl_Tsl_Status &status) {
    return status.state == tsl_found && status.apl == common_plan;
}
// ... as something of this node.
inline bool number_CH_Data(const c_Tsl_Tsl_Status &status) {
    return number_Com_Apl(status) && status.type == tsl_local;
}
// ... as a number of another node, or its prefix.
inline bool number_Network(const c_Tsl_Tsl_Status &status) {
    return number_Com_Apl(status) && (status.type == tsl_network || status.type == tsl_network_prefix ||
                                      status.type == tsl_open_network_prefix);
}

// Subtypes of numbers of this node, beside those that the translation itself knows.
enum local_kind : std::uint8_t {
    local_automated_attendant = 0,
    local_second_station = 2,
    local_attendant = 3,
    local_hunt_group = 4,
    local_attendant_group = 7,
    local_pilot = 13,
    local_resource_group = 14,
    local_processing_group = 15,
    local_conference_server = 16,
    local_statistics_pilot = 17,
    local_ccdn = 18,           // a number of networked call distribution
    local_without_index = 19,  // its `info` says nothing
};

// Subtypes of feature prefixes: the table that has their entry.
enum prefix_group : std::uint8_t {
    ext_prefx_group,
    gene_prefx_group,
    local_prefx_group,
    poste_prefx_group,
    mtba_prefx_group
};

// As the group of a number of another node: the number is the prefix of all its hunt groups.
constexpr int all_remote_groups = 255;

// Subtypes of data numbers.
enum data_kind : std::uint8_t { data_terminal, data_application, data_group, data_remote_maintenance = 6 };

// Subtypes of services. 5, 18, 19 and 28 occur in some classes and have no name.
enum service_kind : std::uint8_t {
    service_general_call = 2,
    service_voice_mail = 3,
    service_voice_mail_station = 4,
    service_logical_attendant = 7,
    service_logical_attendant_group = 8,
    service_entity = 12,
    service_entity_mail_box = 20,
    service_linked_template = 22,
    service_linked_voice_mail = 23,
    service_mail_access = 25,
    service_mail_record = 26,
};

// What a number of another node designates there: its `ext3`.
enum remote_kind : std::uint8_t {
    remote_station = 0,
    remote_voice_mail = 1,
    remote_pilot = 3,
    remote_hunt_group = 4,
    remote_statistics_pilot = 5,
    remote_conference_server = 7,
    remote_ccdn = 8,
    remote_external_station = 9,
    remote_second_station = 10,
    remote_sip_extension = 12,
};

// The numbers of one type that are of certain kinds. The kind is the subtype, but for numbers of another node
// what they designate there.
struct kinds_of_number {
    std::uint8_t type;
    std::uint32_t kinds = 0xFFFFFFFF;  // bit n: kind n; all of them: any kind whatever

    constexpr kinds_of_number(int type) : type(byte(type)) {}
    constexpr kinds_of_number(int type, std::initializer_list<int> list) : kinds_of_number(type) {
        kinds = 0;
        for (const int kind : list) kinds |= 1U << kind;
    }
    bool contains(const c_Tsl_Global_Status &answer) const {
        const unsigned kind = (answer.type == tsl_network ? answer.ext3 : answer.subtype) & 0xFF;
        return answer.type == type && (kinds + 1 == 0 || (kind < 32 && has_bit(kinds, kind)));
    }
};

class number_class {
  public:
    // any_state: the answer need not be a number found in the common plan. Such a class is asked of answers
    // that are known to be found, or of numbers that are not complete.
    enum needed_state : bool { any_state, found };

    constexpr number_class(kinds_of_number these) : number_class(found, these, these) {}
    constexpr number_class(kinds_of_number these, kinds_of_number those)
        : number_class(found, these, those) {}
    constexpr number_class(needed_state state, kinds_of_number these) : number_class(state, these, these) {}
    constexpr number_class(needed_state state, kinds_of_number these, kinds_of_number those)
        : needed_(state), first_(these), second_(those) {}

    bool operator()(const c_Tsl_Tsl_Status &status, std::int16_t *index = nullptr) const {
        if (needed_ == found && !number_Com_Apl(status)) return false;
        if (!first_.contains(status) && !second_.contains(status)) return false;
        if (index != nullptr) *index = status.info;
        return true;
    }
    bool operator()(const char *number, std::int16_t *index = nullptr) const;

  private:
    needed_state needed_;
    kinds_of_number first_, second_;
};

// Things of this node.
inline constexpr number_class mcdu_loc_station{{tsl_local, {local_station, local_second_station}}};
inline constexpr number_class mcdu_CH_local{{tsl_local, {local_station}}};
inline constexpr number_class mcdu_auto_att{{tsl_local, {local_automated_attendant}}};
inline constexpr number_class mcdu_ope{{tsl_local, {local_attendant}}};
inline constexpr number_class mcdu_att_grp{{tsl_local, {local_attendant_group}}};
inline constexpr number_class mcdu_pilot{{tsl_local, {local_pilot}}};
inline constexpr number_class mcdu_rg{{tsl_local, {local_resource_group}}};
inline constexpr number_class mcdu_pg{{tsl_local, {local_processing_group}}};
inline constexpr number_class mcdu_pilotstat{{tsl_local, {local_statistics_pilot}}};
inline constexpr number_class mcdu_cledfil{tsl_called_filter};

// Services.
inline constexpr number_class mcdu_opegen{{tsl_service, {service_general_call}}};
inline constexpr number_class mcdu_rsvp{{tsl_service, {service_voice_mail_station}}};
inline constexpr number_class mcdu_att_grp_log{{tsl_service, {service_logical_attendant_group}}};
inline constexpr number_class mcdu_ent{{tsl_service, {service_entity}}};
inline constexpr number_class mcdu_entity_vmail_box{{tsl_service, {service_entity_mail_box}}};
inline constexpr number_class mcdu_ezw_voice_mail{{tsl_service, {service_mail_access}}};

// Data numbers.
inline constexpr number_class mcdu_DC_local{{tsl_data, {data_terminal}}};
inline constexpr number_class mcdu_datappl{{tsl_data, {data_application}}};
inline constexpr number_class mcdu_data_grp{{tsl_data, {data_group}}};
inline constexpr number_class mcdu_intmenu{tsl_data};

// Numbers of another node, which is the index.
inline constexpr number_class mcdu_network{tsl_network};

// Voice-mail access and record prefixes, of this node or of another.
inline constexpr number_class mcdu_EZW_Voice_Mail_Access_Pfx{{tsl_service, {service_mail_access}},
                                                             {tsl_network, {remote_voice_mail}}};
inline constexpr number_class mcdu_EZW_Voice_Mail_Record_Pfx{{tsl_service, {service_mail_record}},
                                                             {tsl_network, {remote_station}}};

// Whether a number designates nothing of its own: it is unknown, reached only through an equivalent number,
// or a prefix with more digits behind it.
bool mcdu_inex(const char *number);

// A station of this node, also one of the voice mail. The translation is always given.
bool mcdu_station(const char *number, std::int16_t *station, c_Tsl_Tsl_Status *status);

// Stations and attendants' consoles; for a console `station` is the console's own.
bool mcdu_loc_station_ope(const char *number, std::int16_t *station);
bool mcdu_domain_loc_station_ope(const char *number, std::int16_t *station, std::int16_t *domain);

// An attendant's logical number. The console's index is given even when there is no such console.
bool mcdu_ope_log(const char *number, std::int16_t *console);

// A hunt group of another node: 255 is the prefix of all its groups.
bool mcdu_pbx_net(const char *number, std::int16_t *group = nullptr);

// A station of this node, or any number of another node, for which `station` is -1. Node and network are
// this node's when the answer is false.
bool mcdu_network_loc_station(const char *number, std::int16_t *station, std::int16_t *node,
                              std::int16_t *network);
bool mcdu_domain_network_loc_station(const char *number, std::int16_t *station, std::int16_t *node,
                                     std::int16_t *network, std::int16_t *domain);

// Why a number cannot take the calls of another one at night.
enum night_overflow_refusal {
    night_overflow_accepted = 0,
    night_overflow_wrong_number = 75,
    night_overflow_multi_line = 1190,
    night_overflow_sip = 1191,
    night_overflow_role = 1192,
    night_overflow_acd = 1193,
};
night_overflow_refusal mcduNightOverflow(const char *number, std::int16_t *station);  // -1 for no station
bool mcdu_night_overflow(const char *number, std::int16_t *station);

// Voice mail: a group with a voice-mail port, a service, or any number of another node. The node is -1 for
// one of another network.
bool mcdu_voice_mail_local_or_network(const char *number, std::int16_t *node);

// A station of another node.
bool mcdu_net_station(const char *number, bool *of_network, std::int16_t *network, std::int16_t *node);

// The station that a translation designates; null when it is none of this node, or has no record.
struct poste_tel;
const poste_tel *designated_station(const c_Tsl_Tsl_Status &status);

// Asked by the running exchange.

bool mcdu_data_inex(const char *number);  // as mcdu_inex, but a prefix alone is enough
bool mcdu_domain_loc_station(const char *number, std::int16_t *station, std::int16_t *domain);

// Hunt groups, without (pbx) or with distribution of their calls (acd). The group is given for either.
bool mcdu_pbx(const char *number, std::int16_t *group = nullptr);
bool mcdu_acd(const char *number, std::int16_t *group = nullptr);
bool cancel_fwd(const char *number, std::int16_t *group = nullptr);  // with that option of its reception
bool Is_mcdu_pbx_net(const char *number);                            // one of another node, not the prefix

// A conference server of this node; `server` is -1 for any other number.
bool mcdu_mtba_conf_server(const char *number, std::int16_t *server, std::int16_t *node,
                           std::int16_t *network);

// Whether other nodes may route calls to the number; `for_entities` asks for entities in place of the general
// attendants' call.
bool mcdu_network_achemin(const char *number, bool for_entities);

bool mcdu_acd_overflow(const char *number);  // may take what a call-distribution group cannot answer
bool mcdu_asso_station(const char *number);  // may be associated with a station
bool mcdu_voice_mail(const char *number);    // of whatever node

bool mcdu_nbab(const char *number, std::int16_t *entry);  // an abbreviated number or area, for calls or data
bool mcdu_eDXO_achemin(const char *number);               // begins with the prefix of remote maintenance
void mcdu_trad_domain(const char *number, std::int16_t *domain);  // 0 when it has none

bool mcdu_station_network(const char *number, c_Tsl_Tsl_Status *status);  // a station of another node

// Kinds of SIP and DECT stations, of this node or of another.
bool mcdu_ExternStation(const char *number, std::int16_t *network = nullptr, std::int16_t *node = nullptr);
bool mcdu_SIPExtension(const char *number, std::int16_t *network = nullptr, std::int16_t *node = nullptr);
bool mcdu_GapzornStation(const char *number, std::int16_t *network = nullptr, std::int16_t *node = nullptr);
bool mcdu_SIP_Station(const char *number);
// ... of another node only
bool mcdu_net_SIPExtension(const char *number, std::int16_t *network, std::int16_t *node);
bool mcdu_net_ExternStation(const char *number, std::int16_t *network, std::int16_t *node);
bool mcdu_net_SIP_Dictionnary_Station(const char *number, std::int16_t *network, std::int16_t *node);
// What the SIP dictionary may hold. Network and node are this node's when the answer is false.
bool mcdu_SIP_Dictionnary_Station(const char *number, std::int16_t *network, std::int16_t *node);
bool mcdu_SIP_Dictionnary(const char *number);

// Single prefixes and services.
bool is_garde_manu(const char *number);
bool is_forward(const char *number);
bool is_zena_vm_svc(const c_Tsl_Number &number);
bool is_zena_template(const char *number, std::int16_t *index);  // -1 for any other number

bool local_trkgrp(int group);  // a trunk group of this node
