/*
 * Gives terminals the state they have before the first call. inihorserv goes through tabneph by
 * equipment number and then through the S0 stations by logical number, and both passes end in
 * ini_state_hs. There a terminal keeps part of its state, goes into service at once or is set out
 * of service, and only a station that ends up out of service can have its calls diverted.
 */
#include "terminals/stations/first_state.h"

#include "base/byte.h"
#include "check/maxima.h"
#include "features/calls/destination.h"
#include "features/calls/diversion.h"
#include "terminals/pseudo_station.h"
#include "terminals/service_state.h"
#include "terminals/station.h"

namespace {

// A handset or remote extension keeps what its registration says.
bool registers_itself(const terminaison *terminal, const zdpost_tel &zd) {
    return terminal->typterm == digital_station && terminal->neqt >= 0 && terminal->neqt <= currMaxEqt - 2 &&
           zd.typterm_mao != ip_terminal_141 &&
           (zd.typterm == dect_set || isGAP(zd.typterm) || isRemoteExtension(zd.typterm));
}

bool always_in_service(const terminaison *terminal, const zdpost_tel &zd) {
    return isPCMultimedia(zd.typterm_mao) || zd.typterm_mao == ip_terminal_141 ||
           (terminal->typterm == analog_station && zd.ghost_z) || zd.typterm_set == z_modem ||
           zd.typterm_set == z_afu;
}

// Not the stations that the exchange lends to IP phones while they register.
bool lets_calls_overflow(const poste_tel &station) {
    // The number is counted from the highest managed station, and the block of
    // registered_terminals numbers from first_registered_terminal on is left out. With a start of
    // 10 and 5 terminals, 10 to 14 are excluded.
    const int internal = nulog_of(station) - highest_managed_station();
    return station.typterm == digital_station && station.neqt >= 0 && station.neqt <= max_nb_eqt() &&
           (internal < first_registered_terminal ||
            internal >= first_registered_terminal + registered_terminals);
}

}  // namespace

void ini_state_hs(terminaison *terminal) {
    if (terminal == nullptr) return;
    const poste_tel *station = as_station(terminal);
    const zdpost_tel *zd = station != nullptr ? &station->zd : nullptr;
    if (zd != nullptr && registers_itself(terminal, *zd))
        terminal->etat &= 1;
    else
        terminal->etat = zd != nullptr && always_in_service(terminal, *zd) ? 0 : out_of_service;
    terminal->sous_etat &= byte(~state_details);
    if (station != nullptr && terminal->etat == out_of_service && lets_calls_overflow(*station))
        set_divert_if_oos(nulog_of(*station));
}

void ini_term_horserv(int neqt) {
    if (neqt != -1) ini_state_hs(tabneph[neqt]);
}

void ini_pos_horserv(int nulog) {
    if (nulog != -1) ini_state_hs(ptdopost[nulog]);
}

// The last thing before calls: what has no equipment number is a user of an S0 bus.
void inihorserv() {
    for (int neqt = 0; neqt <= max_nb_eqt(); ++neqt) ini_term_horserv(neqt);
    // Users of one bus share its equipment number, so tabneph cannot lead to each of them.
    for (int nulog = 0; nulog <= currMaxUser; ++nulog)
        if (has_class(find_station(nulog), s0_station)) ini_pos_horserv(nulog);
}
