// What a number leads to: a station, a hunt group, an attendant, the voice mail, another node.
//
// A question takes the answer of the translator, and gives the index of what it designates:
//
//     if (std::int16_t nulog; appel_poste_local(status, &nulog)) ...
//     if (std::int16_t group; appel_groupe_pbx(destination_of(zd.numass), &group)) ...
//     if (appel_entite(status)) ...
//
// "Found" means: in the common numbering plan. A station or group that has no record answers false to every
// question about itself.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "translator/tsl_status.h"

inline bool numero_traduit(const c_Tsl_Tsl_Status &status) { return number_Com_Apl(status); }  // found

// What the numbering plan says of a number for a call.
c_Tsl_Tsl_Status destination_of(const c_Tsl_Number &number);

// Destinations, as classes of numbers. Those of any state are asked of answers that are known to be found.
inline constexpr number_class appel_poste_local{{tsl_local, {local_station}}};
inline constexpr number_class appel_poste_client{{tsl_local, {local_second_station}}};
inline constexpr number_class appel_groupe_pbx{{tsl_local, {local_hunt_group}}};
inline constexpr number_class appel_operatrice_particuliere{
    number_class::any_state, {tsl_local, {local_attendant}}, {tsl_service, {service_logical_attendant}}};
inline constexpr number_class appel_groupe_operatrices{number_class::any_state,
                                                       {tsl_local, {local_attendant_group}},
                                                       {tsl_service, {service_logical_attendant_group}}};
inline constexpr number_class appel_automated_attendant{number_class::any_state,
                                                        {tsl_local, {local_automated_attendant}}};
inline constexpr number_class appel_poste_rsvp{number_class::any_state,
                                               {tsl_service, {service_voice_mail_station}}};
inline constexpr number_class appel_operatrice_generale{number_class::any_state,
                                                        {tsl_service, {service_general_call}}};
inline constexpr number_class appel_entite{number_class::any_state, {tsl_service, {service_entity}}};
inline constexpr number_class appel_volrin{number_class::any_state, {tsl_service, {service_voice_mail}}};
inline constexpr number_class appel_messagerie_externe{
    number_class::any_state, {tsl_service, {service_mail_access, service_mail_record}}};

bool appel_mevo(const c_Tsl_Tsl_Status &status);  // the voice mail, in whatever way

// A number of the own network, or of one behind a trunk group of the private network.
bool appel_network_member(const c_Tsl_Tsl_Status &status);
bool is_network_type(int category, const c_Tsl_Tsl_Status &status);  // ... found, and of this remote_kind

// The two lines of a multi-line station: every number but its own reaches the second.
constexpr std::uint8_t first_line = 0, secondary_line = 2;
bool second_lines(const BTYRQ_abpqmcdu_TA1D &number, int nulog);
int ligne_secondaire(const BTYRQ_abpqmcdu_TA1D &number);  // of the local station that it reaches

// Hunt groups.
bool gpe_network(int group);  // its members are on several nodes
bool gpe_RSVP(int group);     // hunting starts at a port of the voice mail

// Stations.
constexpr int voice_mail_counter = 1, fax_counter = 2;  // of their msg_counters
inline poste_tel *fpt_post(int nulog) { return find_station(nulog); }
inline poste_tel *point_post(int nulog) { return find_station(nulog); }
// A handset or a remote extension.
constexpr bool moves_with_its_user(typterm type) {
    return type == dect_set || type == gap_set || isRemoteExtension(type);
}
inline int nulog_of(const poste_tel &station) { return static_cast<std::int16_t>(station.nulog); }
// The station that owns the equipment of this one, as a room does that of its guests; else the same.
int nulo_physf(int nulog);
bool patron(int nulog);  // a multi-line station with a key to a secretary

// Asked by the running exchange.

bool appel_priorite_explicite(const c_Tsl_Tsl_Status &status);  // the prefix that asks for priority
// A station whose set is a multimedia PC. `nulog` is written for every local station.
bool appel_pcmm(const c_Tsl_Tsl_Status &status, std::int16_t *nulog);

// The private network.
bool prefix_with_network_id(const c_Tsl_Tsl_Status &status);  // found, and names a network
bool call_own_subnetwork(const c_Tsl_Tsl_Status &status);
bool appel_autre_sous_reseau(const c_Tsl_Tsl_Status &status);

// The line of a station that is reached.
int typrenv_sec(const BTYRQ_abpqmcdu_TA1D &number, int nulog);  // by a found number
int typrenv_sec(int nulog, int key);                            // by a key before the last one

// A local station, a station of the voice mail or a hunt group; `status` gets the translation in any case.
bool des_loc_pbx(const BTYRQ_abpqmcdu_TA1D &number, c_Tsl_Tsl_Status *status);
// ... or a customer's station; with the line that is reached.
bool destinataire_loc_pbx(const BTYRQ_abpqmcdu_TA1D &number, c_Tsl_Tsl_Status *status, std::uint8_t *line);

// Hunt groups.
constexpr int no_hunt_group = 0xFFFF;
bool groupement_s0(int group);                        // a member is a station on an S0 bus
int rsvp_nugroup(const BTYRQ_abpqmcdu_TA1D &number);  // the group of the voice mail with this number
// Whether the calls of one group overflow to the other, through any number of groups of the voice mail.
bool is_pbx_overflow(int from, int to);

// Stations.
bool has_analog_port(int neqt);  // an IP set whose companion is on a real analog line
// A port of the voice mail and a station of its hunt group; with `overflow`, or of a group linked with it.
bool meme_vps(int port, int other, bool overflow = false);
bool is_transp_vsi(int neqt);         // a transparent analog line, and treated as one
bool nulog_is_transp_vsi(int nulog);  // ... however it is treated
bool meme_vsi(int one, int other);    // two of them in one hunt group
