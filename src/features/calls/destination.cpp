/*
 * Answers what a dialled number leads to, and how stations and hunt groups are related.
 * destination_of asks the translator, and the predicates then sort its answer by type, subtype and
 * state; for a station or group, the info field is the index with which the record is looked up.
 * Answers about lines compare the number with the station's own, and those about voice mail groups
 * look at the member where hunting starts. The functions keep no state of their own, but read the
 * tables of the running exchange, so an answer holds only as long as those do not change.
 */
#include "features/calls/destination.h"

#include "attendant/hunt_groups.h"
#include "base/is_one_of.h"
#include "check/general_data.h"
#include "terminals/keys/key_search.h"
#include "terminals/ralpost.h"
#include "translator/translators.h"
#include "trunks/trunk_groups.h"

namespace {

bool is_remote(const c_Tsl_Tsl_Status &status) {
    return is_one_of(status.type, {tsl_network, tsl_network_prefix, tsl_open_network_prefix});
}

bool of_own_network(const c_Tsl_Tsl_Status &status) { return status.subtype == site_reseau; }

// Null for a free position and for a member on another node.
const poste_tel *member_at(const typgpbx &group, int position) {
    // The position is checked before it is used as an index. A member on another node is refused
    // because its station index, looked up here, could hit an unrelated local station.
    if (!group.members.contains(position) || group.members[position].net_member) return nullptr;
    return fpt_post(group.members[position].station);
}

// A station without record and one whose group has no record both give no_hunt_group. Two such
// stations compare as equal, so a caller that compares groups must rule this value out first.
int hunt_group_of(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    return station != nullptr && p_tagpbx.contains(station->zd.hunt_group) ? station->zd.hunt_group
                                                                           : no_hunt_group;
}

int line_of(bool second) { return second ? secondary_line : first_line; }

}  // namespace

c_Tsl_Tsl_Status destination_of(const c_Tsl_Number &number) { return Tsl->Tsl_CH_Number(number, 0, 0); }

bool appel_priorite_explicite(const c_Tsl_Tsl_Status &status) {
    // This class is declared without any_state, so it tests for a found number itself.
    constexpr number_class local_feature{{tsl_prefix, {2}}};
    constexpr int explicit_priority = 39;
    return local_feature(status) && status.info == explicit_priority;
}

bool appel_mevo(const c_Tsl_Tsl_Status &status) {
    // The found test has to stand in front: the service classes here accept any state, so a partly
    // dialled voice mail number would otherwise pass.
    return numero_traduit(status) && (appel_volrin(status) || is_network_type(remote_voice_mail, status) ||
                                      appel_messagerie_externe(status) || appel_poste_rsvp(status) ||
                                      (appel_groupe_pbx(status) && gpe_RSVP(status.info)));
}

bool appel_pcmm(const c_Tsl_Tsl_Status &status, std::int16_t *nulog) {
    constexpr typterm pc_phone = 140;
    // *nulog is read only after the class has matched and written it. It stays written when the
    // station then proves not to be such a PC.
    const poste_tel *station = appel_poste_local(status, nulog) ? fpt_post(*nulog) : nullptr;
    return station != nullptr && station->zd.ip_flag && station->zd.typterm_mao == pc_phone;
}

bool prefix_with_network_id(const c_Tsl_Tsl_Status &status) {
    return numero_traduit(status) && (is_remote(status) || status.type == tsl_route);
}

bool call_own_subnetwork(const c_Tsl_Tsl_Status &status) {
    return prefix_with_network_id(status) && of_own_network(status);
}

// Not the opposite of call_own_subnetwork: it does not ask whether the number was found, and a
// tsl_route number answers false here whatever its subtype.
bool appel_autre_sous_reseau(const c_Tsl_Tsl_Status &status) {
    return is_remote(status) && !of_own_network(status);
}

bool appel_network_member(const c_Tsl_Tsl_Status &status) {
    if (status.type != tsl_network && status.type != tsl_network_prefix) return false;
    if (of_own_network(status)) return true;
    // Outside the own network, info is the index of a trunk group. Subtype 3 with info 9 thus
    // counts only if group 9 exists and is of typjo_network.
    const donfais *group = record_at(faisceaux, status.info);
    return group != nullptr && group->typjo == typjo_network;
}

bool is_network_type(int category, const c_Tsl_Tsl_Status &status) {
    return numero_traduit(status) && appel_network_member(status) && status.ext3 == category;
}

bool second_lines(const BTYRQ_abpqmcdu_TA1D &number, int nulog) {
    const poste_tel *station = fpt_post(nulog);
    return station != nullptr && station->zd.postmultil && !(number == station->zd.numan);
}

int ligne_secondaire(const BTYRQ_abpqmcdu_TA1D &number) {
    // Left unset unless the number reaches a local station; the && keeps second_lines from reading
    // it otherwise. With own number 2001, 2001 gives 0 and 3001 gives 2.
    std::int16_t nulog;
    return line_of(appel_poste_local(destination_of(number), &nulog) && second_lines(number, nulog));
}

// The station is the caller's choice and is not compared with where the number leads: for a
// multi-line station, any found number but its own gives the second line.
int typrenv_sec(const BTYRQ_abpqmcdu_TA1D &number, int nulog) {
    return line_of(numero_traduit(destination_of(number)) && second_lines(number, nulog));
}

int typrenv_sec(int nulog, int key) {
    if (!is_pt_rall_ok(nulog)) return first_line;
    const remanent_table<typ_keyinfo> &keys = ptdopost[nulog]->zd.pt_rall->infotou;
    return line_of(key >= 1 && key < keys.highest() && second_lines(keys[key].mcdutou(), nulog));
}

bool des_loc_pbx(const BTYRQ_abpqmcdu_TA1D &number, c_Tsl_Tsl_Status *status) {
    *status = destination_of(number);
    return numero_traduit(*status) &&
           (appel_poste_local(*status) || appel_poste_rsvp(*status) || appel_groupe_pbx(*status));
}

bool destinataire_loc_pbx(const BTYRQ_abpqmcdu_TA1D &number, c_Tsl_Tsl_Status *status, std::uint8_t *line) {
    // des_loc_pbx must run first, as it fills *status for the tests that follow, also when it
    // answers false.
    const bool local = des_loc_pbx(number, status) || appel_poste_client(*status);
    *line = appel_poste_local(*status) && second_lines(number, status->info) ? secondary_line : first_line;
    return local;
}

bool gpe_network(int group) {
    return p_tagpbx.contains(group) && p_tagpbx[group].pbx_type == network_hunt_group;
}

// Only the member at the head counts: a group of station 2 and port 1 that starts at 2 is not one
// of the voice mail. A free head position answers false.
bool gpe_RSVP(int group) {
    return p_tagpbx.contains(group) && !gpe_network(group) &&
           has_class(member_at(p_tagpbx[group], p_tagpbx[group].head), voice_mail_port);
}

bool groupement_s0(int group) {
    if (!p_tagpbx.contains(group)) return false;
    for (int position = 1; position <= p_tagpbx[group].nb_members; ++position)
        if (has_class(member_at(p_tagpbx[group], position), s0_station)) return true;
    return false;
}

int rsvp_nugroup(const BTYRQ_abpqmcdu_TA1D &number) {
    std::int16_t group;
    // group is written only on a match. An int16 cannot hold 65535, so no_hunt_group is never
    // mistaken for a group.
    return appel_groupe_pbx(destination_of(number), &group) && gpe_RSVP(group) ? group : no_hunt_group;
}

bool is_pbx_overflow(int from, int to) {
    if (!p_tagpbx.contains(from) || !p_tagpbx.contains(to)) return false;
    // A road longer than the table runs in a circle.
    for (int group = from, steps = 0; steps <= p_tagpbx.highest(); ++steps) {
        if (!p_tagpbx[group].debor || p_tagpbx[group].mcdudeb.empty()) return false;
        group = rsvp_nugroup(p_tagpbx[group].mcdudeb);
        // Coming back to the start ends the search before `to` is compared, so a group does not
        // overflow to itself. A circle that leaves the start out, as 1, 2, 3, 2, is ended by the
        // step count instead.
        if (group == no_hunt_group || group == from) return false;
        if (group == to) return true;
    }
    return false;
}

// A guest's record carries the equipment number of the room, and station_on finds the room by it.
// An index without station or owner comes back unchanged.
int nulo_physf(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    const poste_tel *owner = station != nullptr ? station_on(station->neqt) : nullptr;
    return owner != nullptr ? nulog_of(*owner) : nulog;
}

bool has_analog_port(int neqt) {
    const poste_tel *set = station_on(neqt);
    return has_class(set, digital_station) && set->zd.companion && set->zd.companion_has_port;
}

bool meme_vps(int port, int other, bool overflow) {
    const int group = hunt_group_of(port), other_group = hunt_group_of(other);
    if (!has_class(fpt_post(port), voice_mail_port) || group == no_hunt_group) return false;
    // Overflow runs one way, so both directions are tried. Where 1 leads to 2, 2 to 3 and 3 back
    // to 2, group 3 never reaches 1, but 1 reaches 3.
    return group == other_group ||
           (overflow && (is_pbx_overflow(group, other_group) || is_pbx_overflow(other_group, group)));
}

bool is_transp_vsi(int neqt) {
    const poste_tel *station = station_on(neqt);
    return has_class(station, analog_station) && station->zd.transp_vsi && !station->zd.transp_suspended;
}

bool nulog_is_transp_vsi(int nulog) {
    const poste_tel *station = fpt_post(nulog);
    return has_class(station, analog_station) && station->zd.transp_vsi;
}

// Groupless lines are ruled out first, since two of them would share the value no_hunt_group. A
// suspended line still counts.
bool meme_vsi(int one, int other) {
    return nulog_is_transp_vsi(one) && nulog_is_transp_vsi(other) && hunt_group_of(one) != no_hunt_group &&
           hunt_group_of(one) == hunt_group_of(other);
}

bool patron(int nulog) {
    return is_pt_rall_ok(nulog) && ptdopost[nulog]->zd.postmultil &&
           check_nb_of_type(*ptdopost[nulog]->zd.pt_rall, secretary_key) != 0;
}
