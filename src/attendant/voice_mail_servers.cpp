// What is known of a type of server stands in a table. Behind it come finding a server, questions about a
// number, the server of this node and of the hotel, and who still uses one.
#include "attendant/voice_mail_servers.h"

#include <algorithm>

#include "attendant/entities.h"
#include "attendant/hunt_groups.h"
#include "base/byte.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_states.h"
#include "features/hotel.h"
#include "features/voice_mail.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace {

enum trait : unsigned {
    in_release = 1,
    managed_directly = 2,  // it also keeps the messages of stations
    managed_over_network = 4,
};

// The index is the type itself, so the order is fixed, and a new type needs a wider bound and a
// line at its own place. Type 4 has no traits and is refused like a type outside the table.
constexpr bounded_array<unsigned, 0, 7> traits_by_type{{
    in_release | managed_directly | managed_over_network,  // voice_mail_built_in
    in_release | managed_directly | managed_over_network,  // voice_mail_octel
    in_release, in_release, 0,
    in_release | managed_directly,                         // voice_mail_w124iv
    in_release | managed_directly | managed_over_network,  // voice_mail_embedded
    in_release,                                            // voice_mail_ezw
}};

// A type outside 0 to 7 has no traits. That covers the -1 that type_of() gives for a missing
// server, so callers need not test for it first.
bool has(int type, trait wanted) {
    return traits_by_type.contains(type) && (traits_by_type[type] & wanted) != 0;
}

// An entry exists once it has a number. An index outside the table, such as the 255 that stations
// store for none, counts as not defined.
bool defined(int server) { return tab_mevo.contains(server) && !tab_mevo[server].number.empty(); }
int type_of(int server) { return defined(server) ? tab_mevo[server].type : -1; }
std::string number_of(int server) { return conv_mcdu_en_char(tab_mevo[server].number); }
int server_with(const char *number) { return index_mevo(conv_char_en_mcdu(number)); }

// -1 when none passes the test.
int first_server(const auto &test) {
    // The search runs upwards from 0, so of several matches the lowest index wins.
    for (int server = 0; tab_mevo.contains(server); ++server)
        if (test(server)) return server;
    return -1;
}

std::uint8_t as_stored(int server) { return server == -1 ? no_voice_mail : byte(server); }

}  // namespace

// Unused entries have an empty number too. Without the test for an empty one, the search would
// return the first unused entry as if it were a server.
int index_mevo(const BTYRQ_abpqmcdu_TA1D &number) {
    return number.empty() ? -1 : first_server([&](int server) { return tab_mevo[server].number == number; });
}

int voice_mail_type(const char *number) { return type_of(server_with(number)); }

int voice_mail_network_number(const char *number) {
    const int server = server_with(number);
    return server == -1 ? -1 : tab_mevo[server].network_number;
}

int first_free_tabmevo_id() {
    return as_stored(first_server([](int server) { return !defined(server); }));
}

// The index stays as it was for a number that the numbering plan does not know as a voice mail,
// even if the table has an entry for it. An empty number passes and stores none.
bool fill_index_mevo(const char *number, std::uint8_t *index) {
    if (*number != '\0' && !mcdu_voice_mail(number)) return false;
    *index = as_stored(server_with(number));
    return *number == '\0' || *index != no_voice_mail;
}

// Unlike retourne_mcdu_mevo(), this leaves an outdated index in the station and just answers -1.
int rend_mcdu_mevo_mao(int station) {
    const poste_tel *of = find_station(station);
    return of != nullptr && defined(of->zd.tituvolr) ? of->zd.tituvolr : -1;
}

bool retourne_mcdu_mevo(int station, BTYRQ_abpqmcdu_TA1D *number) {
    poste_tel *of = find_station(station);
    if (of == nullptr || !tab_mevo.contains(of->zd.tituvolr)) return false;
    // The index lies in the table but its entry is unused. It is cleared because
    // first_free_tabmevo_id() may hand the same index to a new server, which the station would
    // then have without being given it.
    if (!defined(of->zd.tituvolr)) {
        of->zd.tituvolr = no_voice_mail;
        return false;
    }
    *number = tab_mevo[of->zd.tituvolr].number;
    return true;
}

bool StationHasVoiceMail(int server) { return has(type_of(server), managed_directly); }
bool IsSubscriberVoiceMailInRelease(int server) { return has(type_of(server), in_release); }
bool IsVoiceMailTypeInRelease(int type) { return has(type, in_release); }

bool Is_Network_Managable_Voice_Mail(const char *number) {
    return has(voice_mail_type(number), managed_over_network);
}
bool Is_Direct_Managable_Voice_Mail(const char *number) {
    return has(voice_mail_type(number), managed_directly);
}
bool Is_W124IV_Voice_Mail(const char *number) { return voice_mail_type(number) == voice_mail_w124iv; }
bool Is_Embedded_Voice_Mail(const char *number) { return voice_mail_type(number) == voice_mail_embedded; }
bool Is_eZW_Voice_Mail(const char *number) { return voice_mail_type(number) == voice_mail_ezw; }

bool Is_Octel_Voice_Mail(const char *number, std::int16_t *server) {
    const bool octel = voice_mail_type(number) == voice_mail_octel;
    *server = static_cast<std::int16_t>(octel ? server_with(number) : -1);
    return octel;
}

bool local_voice_mail(const char *number) {
    // Without an initial value, node may be compared only after the plan has said yes; the &&
    // keeps that order.
    std::int16_t node;
    return mcdu_voice_mail_local_or_network(number, &node) && node == site_noeud;
}

bool local_voice_mail(int server) { return defined(server) && local_voice_mail(number_of(server).c_str()); }

bool Is_Voice_Mail_Local_OCTEL(const char *number) {
    std::int16_t server;
    // number_of() is reached only with a valid index. The comparison refuses a number whose text
    // changes when it is turned into digits and back.
    return Is_Octel_Voice_Mail(number, &server) && number_of(server) == number && local_voice_mail(number);
}

bool Is_Voice_Mail_Local_Embedded(const char *number) {
    return Is_Embedded_Voice_Mail(number) && local_voice_mail(number);
}

bool IsVoiceMailForZenabolt(const char *number) {
    return Is_Voice_Mail_Local_OCTEL(number) || Is_Voice_Mail_Local_Embedded(number);
}

bool exist_local_voice_mail_server(std::int16_t *server) {
    const int found = first_server([](int one) { return StationHasVoiceMail(one) && local_voice_mail(one); });
    if (server != nullptr) *server = as_stored(found);
    return found != -1;
}

bool ExistVMLocalEmbedded(std::int16_t *server, std::string *number) {
    // Just the first local server that keeps messages is looked at. With an Octel one at index 1
    // and an embedded one at 6, both local, the answer is false and *server is 1. Here server must
    // not be null.
    const bool embedded = exist_local_voice_mail_server(server) && type_of(*server) == voice_mail_embedded;
    *number = embedded ? number_of(*server) : "";
    return embedded;
}

int index_Mevo_Hotel(std::string *number) {
    if (donhotel == nullptr || donhotel->voice_mail.empty()) return -1;
    *number = conv_mcdu_en_char(donhotel->voice_mail);
    const bool managed = mcdu_voice_mail(number->c_str()) && Is_Direct_Managable_Voice_Mail(number->c_str());
    return managed ? index_mevo(donhotel->voice_mail) : -1;
}

int find_vmail_for_Hotel(std::string *number, std::int16_t *node) {
    number->clear();
    *node = -1;
    // A separate string keeps *number empty when the server cannot be managed. If the plan refuses
    // at the end, *number is already filled although the answer is -1.
    std::string hotels;
    const int server = index_Mevo_Hotel(&hotels);
    if (server == -1) return -1;
    *number = hotels;
    return mcdu_voice_mail_local_or_network(number->c_str(), node) ? server : -1;
}

// Stations, entities and groups keep their index to the emptied entry; a station's is cleared when
// retourne_mcdu_mevo() next reads it.
void empty_index_mevo(const BTYRQ_abpqmcdu_TA1D &number) {
    if (const int server = index_mevo(number); server != -1) tab_mevo[server] = {};
}

void update_tab_mevo(int index) {
    if (!tab_mevo.contains(index)) return;
    voice_mail_server &server = tab_mevo[index];
    const std::string number = number_of(index);
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(server.number, 1, 0);
    const auto place = [](int network, int node) { return static_cast<std::int16_t>(network * 256 + node); };

    // These values for an unknown place stay when the plan does not resolve the number over its
    // whole length.
    server.state = voice_mail_out_of_reach;
    server.location = -1;
    if (!mcdu_voice_mail(number.c_str()) || status.digits != number.size()) return;
    if (number_Network(status)) {
        server.location = place(status.subtype, status.info);
        const bool node_serves =
            state_node.contains(status.info) && state_node[status.info] == node_in_service;
        if (status.subtype == site_reseau && !node_serves) server.state = 0;
    } else {
        server.location = place(site_reseau, site_noeud);
        // Only types 0, 1 and 6 take the state of sym_dwm. The others, and these too while sym_dwm
        // is null, remain out of reach.
        if (has(server.type, managed_over_network) && sym_dwm != nullptr) server.state = sym_dwm->state;
    }
}

bool are_there_the_vmail_titulars(int server) {
    // The range runs up to the sum of both maxima, itself included; a number without a station
    // gives null and is passed over.
    for (int nulog = 0; nulog <= currMaxStation + currMaxCustomer; ++nulog)
        if (const poste_tel *station = find_station(nulog);
            station != nullptr && station->zd.tituvolr == server)
            return true;
    return false;
}

bool are_there_entity_titulars(int server) {
    return std::any_of(tb_entite.begin(), tb_entite.end(), [server](const entity_record *entity) {
        return entity != nullptr && entity->vmail_id == server;
    });
}

bool are_there_pbx_titulars(int server) {
    // An undefined group may still hold an index, so defined() is asked first.
    return std::any_of(p_tagpbx.begin(), p_tagpbx.end(), [server](const typgpbx &group) {
        return group.defined() && group.vm_index == server;
    });
}

bool are_there_template_titulars(int server) {
    // Templates name a server by its number, not by its index. Without the test for a defined
    // server, a template with an empty number would match an unused entry.
    return defined(server) &&
           std::any_of(zenabolt_tmpl.begin(), zenabolt_tmpl.end(), [server](const auto *pattern) {
               return pattern != nullptr && pattern->vm_mcdu == tab_mevo[server].number;
           });
}

int are_there_vm_titulars(const char *number) {
    // Bit 0: stations, bit 1: entities, bit 2: hunt groups.
    constexpr int codes[] = {0, 1094, 1095, 1097, 1096, 1099, 1098, 1086};
    constexpr int only_templates = 1088;
    const int server = server_with(number);
    if (server == -1) return 0;
    // The three bits make an index into codes: stations and hunt groups give 1 + 4 = 5, hence
    // 1099. Templates have no bit and count only when the other three find nobody.
    const int users = are_there_the_vmail_titulars(server) | are_there_entity_titulars(server) << 1 |
                      are_there_pbx_titulars(server) << 2;
    return users == 0 && are_there_template_titulars(server) ? only_templates : codes[users];
}
