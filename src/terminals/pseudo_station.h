// Stations that the exchange has of itself, without a row of the management: substitutes, the members of
// broadcasts, the subscribers that stand for the ports of media gateways.
//
// Their logical numbers lie above those of the managed stations.
#pragma once

#include "terminals/station.h"

// Logical numbers above the highest managed one.
constexpr int first_substitute = 1, substitute_stations = 32;
constexpr int first_registered_terminal = 33, registered_terminals = 50;
constexpr int first_pseudo_member = 83;   // minitel stations too
constexpr int gateway_subscribers = 250;  // of each kind

int highest_managed_station();

// A range of logical numbers, given out from the lowest one on. A number is free while it has no station: who
// takes one enters its station before taking the next.
class station_numbers {
  public:
    void init(int first, int count);
    int take();               // -1: none is free
    void release(int nulog);  // nothing for a number of another range
    bool contains(int nulog) const { return nulog >= first_ && nulog <= last_; }

  private:
    int first_ = 0, last_ = -1;
    int lowest_free_ = 0;  // none below
};
inline station_numbers table_free_nulog_members, table_free_nulog_z_modem, table_free_nulog_z_afu;

void ini_table_nulog_z_modem();
void ini_table_nulog_z_afu();

// Creates a station under a logical number: an analog one for analog_set, a digital set for any other. False
// when memory is exhausted; the slot is empty then.
bool ok_ini_zone_poste(int nulog, typterm type);

// The members of broadcasts, one on each equipment number.
void init_profil(zdpost_tel *zd);
bool init_diff_term(int neqt);
void reset_diff_term(int neqt);
void reset_diff_terms(int first, int last);  // by their entries in tabeqt

// Subscribers behind a media gateway: a Z modem, or an analog port. Creating one fails when memory is
// exhausted.
constexpr typterm z_modem = 143, z_afu = 144;
bool ini_fictive_term(int neqt, int nulog, const char *number, typterm kind);

// Tell the subscriber of its gateway's main board, and the board of the subscriber.
bool updateFictiveWithAssociatedEWFS(typterm kind, int nulog, int crystal, int coupler);
bool updateAssociatedEWFSWithFictive(typterm kind, int nulog, int crystal, int coupler);

// Step: fills table_free_nulog_members with the logical numbers of the pseudo members. Needs the maxima.
void ini_diff_member();

// Asked by the running exchange.

// Gives up a station with its extension record. Its equipment number stays reserved for its position.
void free_ptdopost(int nulog);
void delete_fictive_term(int nulog);
bool create_fictive_mcdu(int nulog, const char *number);  // false: the numbering plan refuses the number
bool delete_fictive_mcdu(int nulog);
// A whole subscriber behind a gateway, on a terminal of the hybrid crystal: false for a terminal that is
// taken. Beyond the last terminal of the board there is nothing to do.
bool createFictifSubcri(typterm kind, int coupler, int position, int nulog, const char *number);
