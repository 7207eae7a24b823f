// The radio conference servers of this node: finding them, pairing them with conference circuits, and what
// they tell others. Servers and circuits go by their number; -1 stands for none.
#pragma once

#include <cstdint>

#include "attendant/radio/radio_server.h"
#include "base/incident_codes.h"

// Servers 0 to currMaxYrdServers - 1, null where there is none. Empty until a step has loaded them.
inline remanent_table<YRDServer *> table_yrd_server;

inline YRDServer *get_yrd_server(int server) { return record_at(table_yrd_server, server); }

int get_yrd_server_index(const BTYRQ_abpqmcdu_TA1D &number);

// An operational server holds one circuit of exactly its size and kind; each of the two names the other.
YRDServer *get_yrd_server_without_conference_circuit(int size, hvk_dsp_modular_conf_type kind);
void link_yrd_server_with_conference_circuit(YRDServer *server, Circuit *circuit);
int link_conference_circuit_with_one_yrd_server(int circuit);  // answers the server that it has then
int link_yrd_server_with_one_conference_circuit(int server);   // answers the circuit that it has found
void unlink_conference_circuit_from_yrd_server(int circuit);

// Incidents, with the numbers as their text: "3100", and with a subscriber "4021/3100".
void yrd_send_warning(incident_code code, const BTYRQ_abpqmcdu_TA1D &server);
void yrd_send_warning(incident_code code, const BTYRQ_numunpack_TA1D &subscriber,
                      const BTYRQ_abpqmcdu_TA1D &server);

// Asked by the running exchange.
inline bool serveur_yrd_valide(int server) { return get_yrd_server(server) != nullptr; }
bool serveur_disponible(int server);  // in service, with its radio
int get_free_yrd_server_index();

// The node, this one or another, that has the server or the station with a number.
int get_yrd_server_node(const BTYRQ_abpqmcdu_TA1D &number);
int get_yrd_user_node(const BTYRQ_abpqmcdu_TA1D &number);

// No circuit is kept waiting for a server: one that wants a circuit chooses among the free ones.
inline int get_conference_circuit_without_yrd_server(int, hvk_dsp_modular_conf_type) { return -1; }

void unlink_yrd_server_from_conference_circuit(int server);
inline int get_yrd_server_id_linked_with_conference_circuit(int circuit) {
    return get_circuit(circuit).yrd_server;
}
inline bool conference_circuit_linked_with_one_yrd_server(int circuit) {
    return conference_circuit_used_by_yrd_server(circuit);
}

// The main CPU tells the standby one that a subscriber has registered or left: when that is ready, or by
// force.
inline bool redundancy_tel_ready;
void send_yrd_user_connection_to_stand_by(bool registered, int server, int subscriber, bool force);
inline void yrd_send_warning_to_stand_by(bool registered, int server, int subscriber) {
    send_yrd_user_connection_to_stand_by(registered, server, subscriber, false);
}

// To the station with this number, on this node or another; nothing for any other number.
void send_activity_to_yrd_user(const BTYRQ_abpqmcdu_TA1D &server, const BTYRQ_numunpack_TA1D &user,
                               std::uint8_t activity);
