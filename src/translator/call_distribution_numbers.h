// What directory numbers are for call distribution: those who answer, where calls may be sent, and the
// numbers of networked distribution (CCDn). Further classes of that kind are in number_classes.h.
//
// "Final" numbers are meant where abbreviated ones are followed to the number that is called in the end.
#pragma once

#include "translator/number_classes.h"

// Where the calls of a processing group may go, by their final numbers. The index is -1 for what has none.
bool mcdu_PgRerouting(const char *number, std::int16_t *index, bool *own_network);  // another node or a route
bool mcdu_ARSPrefix(const char *number);  // a prefix of route selection

// A pilot of another node of this network, by its final number. `node` is -1 when it is no such pilot.
bool mcdu_RemotePilot(const char *number, std::int16_t *node);

// A number of networked distribution: of whatever node, of this node (mcdu_LocalCCDn), or of another node of
// this network (mcdu_RemoteCCDn). What is given is -1 when the answer is false. Texts are followed to the
// final number.
bool mcdu_ccdnRoutage(const c_Tsl_Tsl_Status &status, std::int16_t *entry);  // `entry` is left
bool mcdu_LocalCCDn(const c_Tsl_Tsl_Status &status, std::int16_t *entry = nullptr);
bool mcdu_RemoteCCDn(const c_Tsl_Tsl_Status &status, std::int16_t *node = nullptr,
                     std::int16_t *entry = nullptr);
bool mcdu_RemoteCCDn(const char *number, std::int16_t *node = nullptr, std::int16_t *entry = nullptr);

bool mcdu_equivalent(const char *number1, const char *number2);  // the same final number

// The column `local_call_auth` of these numbers: local calls authorised (lca), external routing point (erp).
// A value that cannot be is complained of on standard output and taken as 0.
int get_lca_BDHba12884(int value);
int get_erp_BDHba12884(int value);

// Asked by the running exchange.

// Stations by what they do in call distribution.
bool mcdu_agent(const char *number, std::int16_t *station = nullptr);
bool mcdu_supervisor(const char *number, std::int16_t *station = nullptr);
bool mcdu_operator(const char *number, std::int16_t *station = nullptr);  // agent or supervisor
bool mcdu_proACD(const char *number, std::int16_t *station = nullptr);
bool mcdu_ivr(const char *number, std::int16_t *station = nullptr);

// May be the private number of an operator: its own, or that of a station outside distribution.
bool mcdu_privateOpNumber(int owner, const char *number, std::int16_t *station);

// Processing groups: with agents, with agents of networked distribution, attached to a supervisor's station.
bool mcdu_pg_agent(const char *number, std::int16_t *group = nullptr);
bool mcdu_pg_ccdn(const char *number, std::int16_t *group = nullptr);
bool PG_superv(const char *number, int supervisor, std::int16_t *group);

// A station with a voice mail, or any station of another node, for which `station` is -1.
bool mcdu_voicemail(const char *number, std::int16_t *station);

// Where the calls of a processing group may go, as above.
bool mcdu_Pgforwarding(const char *number, std::int16_t *index);     // something of this node
bool mcdu_acdv2forwarding(const char *number, std::int16_t *index);  // that, another node or a route
bool mcdu_ccdnForwarding(const char *number, std::int16_t *index);   // these and groups of CCDn

// Where a call filtered by its number may go: the final number, for calls or for data.
bool mcdu_cledfil_overflow(const char *number, std::int16_t *index);
bool mcdu_clerfil_routing(const char *number, std::int16_t *index);

bool mcdu_RealRemotePilot(const char *number, std::int16_t *node);  // takes the number as it is
bool mcdu_network_operator(const char *number);  // begins with a number of another node of this network

// The text is taken as it is, and found in the table of the numbers of networked distribution too.
bool mcdu_ccdnRoutage(const char *number, std::int16_t *entry);
bool mcdu_LocalCCDn(const char *number, std::int16_t *entry = nullptr);
bool mcdu_CCDn(const char *number);

bool mcdu_renvoi_nuit(int station);  // takes the general ringing of the night
int create_BDHba12884(int lca, int erp);
