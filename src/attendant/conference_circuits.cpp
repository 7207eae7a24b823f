/*
 * Keeps the conference circuits in tables indexed from 1: the circuit itself, whether it is taken
 * and who owns it. ini_pt_confn() allocates them, find_free_conference_circuit() picks a record
 * and init_conference_circuit() prepares it for its parties. From then on take() and dispose()
 * move it between owners, and equipment numbers lead back to it through their terminal record.
 */
#include "attendant/conference_circuits.h"

#include <algorithm>

#include "attendant/group_call_messages.h"
#include "base/call_server.h"
#include "base/is_one_of.h"
#include "hardware/coupler.h"

int Circuit::equipment(int entry) const {
    const physical_address at = tabadrphy[neqt];
    const coupleur_rout &board = varcpl_rout[at.crystal][at.coupler];
    // The entries are consecutive places of tabeqt, counted from the circuit's own terminal; a
    // sub-address selects the other base of the board.
    return tabeqt[(at.sub_address != 0 ? board.ind_eqt_sub : board.ind_eqt_cpl) + at.terminal + entry];
}

bool Circuit::busy() const { return pt_ocupconfn[number] || yrd_server != -1; }

void Circuit::busy(bool taken) {
    pt_ocupconfn[number] = taken;
    conference_circuit_warning();
}

int Circuit::owner() const { return pt_eqtconfn[number]; }

void Circuit::owner(int equipment) {
    // Entry 0 and pt_eqtconfn both name the owner, so they are changed together.
    member(0, equipment);
    pt_eqtconfn[number] = equipment;
}

void Circuit::take(int equipment) {
    busy(true);
    owner(equipment);
    init();
}

void Circuit::dispose() {
    busy(false);
    // Empties entry 0 as well; the other entries are left to clean_members().
    owner(-1);
}

void Circuit::init() const {
    for (int entry = 0; entry < size; ++entry) cx_tona(equipment(entry), no_tone);
}

void Circuit::member(int entry, int equipment) {
    if (neq_mme.contains(entry)) neq_mme[entry] = equipment;
}

void Circuit::clean_members() { std::fill(neq_mme.begin(), neq_mme.end(), -1); }

Circuit *conference_circuit_of(int neqt) {
    terminaison *terminal = record_at(tabneph, neqt);
    // The terminal type is what tells that the record is a Circuit, so it is checked before the
    // cast.
    if (terminal == nullptr || !is_one_of(terminal->typterm, {dsp_conference, board_conference}))
        return nullptr;
    return static_cast<Circuit *>(terminal);
}

int conference_circuit_number(int neqt) {
    const Circuit *circuit = conference_circuit_of(neqt);
    return circuit == nullptr ? 0 : circuit->number;
}

bool ini_pt_confn() {
    const int circuits = currMaxConferenceCircuits;
    if (pt_tabconfn.contains(1)) return true;
    if (circuits < 1 || !pt_tabconfn.allocate(1, circuits) || !pt_ocupconfn.allocate(1, circuits) ||
        !pt_conf_urg.allocate(1, circuits) || !pt_eqtconfn.allocate(1, circuits)) {
        // Emptying this table makes a later call try again, since the test above looks only here.
        pt_tabconfn = {};
        return false;
    }
    for (Circuit &circuit : pt_tabconfn) circuit.neqt = circuit.yrd_server = -1;
    // All count as taken at first, so none can be had before it is configured.
    std::fill(pt_ocupconfn.begin(), pt_ocupconfn.end(), true);
    std::fill(pt_conf_urg.begin(), pt_conf_urg.end(), true);
    std::fill(pt_eqtconfn.begin(), pt_eqtconfn.end(), -1);
    return true;
}

Circuit *find_free_conference_circuit() {
    const auto circuit = std::find_if(pt_tabconfn.begin(), pt_tabconfn.end(),
                                      [](const Circuit &circuit) { return circuit.neqt == -1; });
    if (circuit == pt_tabconfn.end()) return nullptr;
    circuit->number = static_cast<std::int16_t>(circuit - pt_tabconfn.begin() + 1);
    return circuit;
}

bool init_conference_circuit(Circuit &circuit, int size, hvk_dsp_modular_conf_type mapping) {
    constexpr std::uint8_t out_of_service = 1;  // until the board answers
    circuit.typterm = dsp_conference;
    // Sets bit 0, which in_serv() tests, so free() stays false.
    circuit.etat = out_of_service;
    circuit.size = static_cast<std::int16_t>(size);
    circuit.mapping = mapping;
    circuit.yrd_server = -1;
    if (!circuit.nitcf.allocate(0, size - 1) || !circuit.neq_mme.allocate(0, size - 1)) return false;
    std::fill(circuit.neq_mme.begin(), circuit.neq_mme.end(), -1);
    return true;
}
