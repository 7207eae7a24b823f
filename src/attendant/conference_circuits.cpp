#include "attendant/conference_circuits.h"

#include <algorithm>

#include "base/is_one_of.h"
#include "check/system_options.h"
#include "hardware/audio/conference_dsp.h"
#include "terminals/pseudo_station.h"

namespace {

constexpr int parties_on_dsp = 30;

// The circuit that an entry of tabeqt belongs to.
Circuit *circuit_at(int entry) {
    const int neqt = tabeqt[entry];
    terminaison *terminal = neqt == -1 ? nullptr : tabneph[neqt];
    if (terminal == nullptr || !is_one_of(terminal->typterm, {dsp_conference, board_conference}))
        return nullptr;
    return static_cast<Circuit *>(terminal);
}

void delete_modular_conference_circuit(const Circuit &circuit) {
    const auto &list = table_conference_circuit[circuit.size];
    const auto place = std::find(list.begin(), list.end(), circuit.number);
    if (place == list.end()) return;
    pt_ocupconfn[circuit.number] = true;
    *place = -1;
}

// Calls `visit` with the entry at which each circuit of a media gateway's signal processor begins.
void for_each_circuit(int first_entry, int count, int size, const auto &visit) {
    if (circuit_at(first_entry) == nullptr) return;
    if (size < 1) size = systemOption[option_conference_size];
    for (int i = 0; i < count; ++i) visit(first_entry + i * size);
}

void free_conference_circuit(int entry, Circuit &circuit) {
    reset_diff_terms(entry + 1, entry + circuit.size - 1);
    circuit.neqt = -1;
    delete_modular_conference_circuit(circuit);
}

bool busy_conference_circuit(const Circuit &circuit) {
    return pt_eqtconfn[circuit.number] >= 1 || pt_ocupconfn[circuit.number];
}

}  // namespace

bool ini_pt_confn() {
    const int circuits = currMaxConferenceCircuits;
    if (pt_tabconfn.contains(1)) return true;
    if (circuits < 1 || !pt_tabconfn.allocate(1, circuits) || !pt_ocupconfn.allocate(1, circuits) ||
        !pt_conf_urg.allocate(1, circuits) || !pt_eqtconfn.allocate(1, circuits)) {
        pt_tabconfn = {};
        return false;
    }
    for (Circuit &circuit : pt_tabconfn) circuit.neqt = -1;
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
    circuit.etat = out_of_service;
    circuit.size = static_cast<std::int16_t>(size);
    circuit.mapping = mapping;
    circuit.yrd_server = -1;
    if (!circuit.nitcf.allocate(0, size - 1) || !circuit.neq_mme.allocate(0, size - 1)) return false;
    std::fill(circuit.neq_mme.begin(), circuit.neq_mme.end(), -1);
    return true;
}

void set_modular_conference_circuit(const Circuit &circuit) {
    const auto &list = table_conference_circuit[circuit.size];
    const auto place = std::find(list.begin(), list.end(), -1);
    if (place == list.end()) return;
    pt_ocupconfn[circuit.number] = false;
    *place = circuit.number;
}

bool modular_possible(int modular) {
    short circuits, size;
    if (!get_circuit_modular(modular, &circuits, &size)) return false;
    const auto &list = table_conference_circuit[size];
    return std::count(list.begin(), list.end(), -1) >= circuits;
}

void free_conference_circuits_on_dsp(int first_entry) {
    if (const Circuit *first = circuit_at(first_entry))
        free_conference_circuits_on_dsp_MG(first_entry, parties_on_dsp / first->size, first->size);
}

void free_conference_circuits_on_dsp_MG(int first_entry, int count, int size) {
    for_each_circuit(first_entry, count, size, [](int entry) {
        if (Circuit *circuit = circuit_at(entry)) free_conference_circuit(entry, *circuit);
    });
}

int check_busy_conference_circuits_on_dsp(int first_entry) {
    const Circuit *first = circuit_at(first_entry);
    if (first == nullptr) return 0;
    return check_busy_conference_circuits_on_dsp_MG(first_entry, parties_on_dsp / first->size, first->size);
}

int check_busy_conference_circuits_on_dsp_MG(int first_entry, int count, int size) {
    int busy = 0;
    for_each_circuit(first_entry, count, size, [&busy](int entry) {
        const Circuit *circuit = circuit_at(entry);
        busy += circuit != nullptr && busy_conference_circuit(*circuit);
    });
    return busy;
}
