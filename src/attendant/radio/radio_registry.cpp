/*
 * Pairs radio conference servers with conference circuits, resolves numbers to servers and nodes,
 * and sends out warnings, registrations and activity. A pairing can start from the circuit or from
 * the server; both ways end in link_yrd_server_with_conference_circuit, and both ways of parting
 * end in unlink_conference_circuit_from_yrd_server, so the two sides are changed together. Numbers
 * are first translated and then matched against number classes, which tell this node from another.
 * The servers are found through table_yrd_server, which the lookups here share.
 */
#include "attendant/radio/radio_registry.h"

#include "base/call_server.h"
#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/system_variables.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace {

constexpr int warning_severity = 4;

constexpr number_class server_here{{tsl_local, {local_conference_server}}};
constexpr number_class server_elsewhere{{tsl_network, {remote_conference_server}}};
constexpr number_class station_elsewhere{{tsl_network, {remote_station}}};

c_Tsl_Tsl_Status translated(const c_Tsl_Number &number) { return Tsl->Tsl_CH_Number(number, 1, 0); }

int node_of(const c_Tsl_Number &number, const number_class &here, const number_class &elsewhere) {
    const c_Tsl_Tsl_Status status = translated(number);
    if (here(status)) return site_noeud;
    return elsewhere(status) ? status.info : -1;
}

// Takes null as well, so callers can pass a table entry or a lookup result without testing it
// first.
bool wants_circuit(const YRDServer *server) {
    return server != nullptr && server->circuit_yrd() == -1 && server->operational();
}

}  // namespace

bool serveur_disponible(int server) {
    // The validity test must stay in front, as the state is read through the pointer.
    return serveur_yrd_valide(server) &&
           is_one_of(get_yrd_server(server)->get_state(),
                     {yrd_in_service, yrd_without_detection, yrd_without_recording});
}

int get_free_yrd_server_index() {
    // The bound comes from the table itself, so a table that is still empty gives -1 just like a
    // full one.
    for (int server = 0; table_yrd_server.contains(server); ++server)
        if (table_yrd_server[server] == nullptr) return server;
    return -1;
}

int get_yrd_server_index(const BTYRQ_abpqmcdu_TA1D &number) {
    // Stays -1 unless the number belongs to a server of this node, in which case the class fills
    // in its index.
    std::int16_t server = -1;
    server_here(translated(number), &server);
    return server;
}

int get_yrd_server_node(const BTYRQ_abpqmcdu_TA1D &number) {
    return node_of(number, server_here, server_elsewhere);
}

int get_yrd_user_node(const BTYRQ_abpqmcdu_TA1D &number) {
    return node_of(number, mcdu_CH_local, station_elsewhere);
}

YRDServer *get_yrd_server_without_conference_circuit(int size, hvk_dsp_modular_conf_type kind) {
    // Takes the first server that fits, in table order. Both size and kind must be equal; a larger
    // circuit does not do.
    for (YRDServer *server : table_yrd_server)
        if (wants_circuit(server) && server->circuit_size() == size && server->circuit_mapping() == kind)
            return server;
    return nullptr;
}

void link_yrd_server_with_conference_circuit(YRDServer *server, Circuit *circuit) {
    // The server is asked first, and the circuit names it only after call_done. A refusal
    // therefore leaves the circuit's own entry untouched.
    if (server->circuit_yrd(circuit->number) == call_done)
        circuit->yrd_server = static_cast<std::int16_t>(server->object());
}

int link_conference_circuit_with_one_yrd_server(int number) {
    Circuit &circuit = get_circuit(number);
    // A circuit that already has a server keeps it. The answer is read back from the circuit, so
    // it is -1 when no server fits or the link was refused.
    if (circuit.yrd_server == -1)
        if (YRDServer *server = get_yrd_server_without_conference_circuit(circuit.size, circuit.mapping))
            link_yrd_server_with_conference_circuit(server, &circuit);
    return circuit.yrd_server;
}

int link_yrd_server_with_one_conference_circuit(int number) {
    YRDServer *server = get_yrd_server(number);
    // A server that is unknown, not operational or already paired gives -1 without a search for
    // circuits.
    if (!wants_circuit(server)) return -1;
    const int circuit =
        get_conference_circuit(server->circuit_size(), server->circuit_mapping(), this_size_only, nullptr);
    if (circuit != -1) link_yrd_server_with_conference_circuit(server, &get_circuit(circuit));
    return circuit;
}

void unlink_conference_circuit_from_yrd_server(int number) {
    Circuit &circuit = get_circuit(number);
    // The server is released first, since the circuit's entry is the way to find it and is
    // overwritten next.
    if (YRDServer *server = get_yrd_server(circuit.yrd_server)) server->circuit_yrd(-1);
    circuit.yrd_server = -1;
}

void unlink_yrd_server_from_conference_circuit(int number) {
    const YRDServer *server = get_yrd_server(number);
    // Goes through the circuit, so that both entries are cleared in the one place that does it.
    if (server != nullptr && server->circuit_yrd() != -1)
        unlink_conference_circuit_from_yrd_server(server->circuit_yrd());
}

void yrd_send_warning(incident_code code, const BTYRQ_abpqmcdu_TA1D &server) {
    sendinci(warning_severity, code, text_of(server).c_str());
}

void yrd_send_warning(incident_code code, const BTYRQ_numunpack_TA1D &subscriber,
                      const BTYRQ_abpqmcdu_TA1D &server) {
    sendinci(warning_severity, code, (text_of(subscriber) + "/" + text_of(server)).c_str());
}

void send_yrd_user_connection_to_stand_by(bool registered, int server, int subscriber, bool force) {
    // force replaces only the readiness of the standby; a CPU that is not the main one sends
    // nothing even then.
    if (role_cpu != role_main || !(redundancy_tel_ready || force)) return;
    // Byte positions in the message. The data begin at subject, so the length counts from there: 8
    // bytes in front plus 30 of data make 38, and the subscriber's two bytes at 36 are the last.
    enum offset {
        addressee = 0,
        length = 4,
        subject = 8,
        flags = 32,
        server_number = 34,
        subscriber_number = 36
    };
    constexpr int data_length = 30, radio_registration = 93;
    fixed_record message(subject + data_length);
    message.put<std::int32_t>(addressee, currMaxEqt - 1);
    message.put<std::int16_t>(length, data_length);
    message.put<std::uint8_t>(subject, radio_registration);
    message.put<std::uint8_t>(flags, registered);
    message.put<std::int16_t>(server_number, static_cast<std::int16_t>(server));
    message.put<std::int16_t>(subscriber_number, static_cast<std::int16_t>(subscriber));
    SendCpuSec(0, message.bytes());
}

void send_activity_to_yrd_user(const BTYRQ_abpqmcdu_TA1D &server, const BTYRQ_numunpack_TA1D &user,
                               std::uint8_t activity) {
    const c_Tsl_Tsl_Status status = translated(user);
    // For a station elsewhere status.info is the node to send to; for a local one, below, it is
    // the station's number. The same field must not be read before the class is known.
    if (station_elsewhere(status)) send_activity_to_remote_yrd_user(status.info, server, user, activity);
    const poste_tel *station = mcdu_CH_local(status) ? find_station(status.info) : nullptr;
    // A station without equipment has nowhere to receive the activity, so it is passed over
    // silently.
    if (station != nullptr && station->neqt != -1) send_activity_to_yrd_user(server, station->neqt, activity);
}
