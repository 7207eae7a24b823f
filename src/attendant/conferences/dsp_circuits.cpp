/*
 * A signal processor's circuits are found through tabeqt, at even steps from its first entry,
 * while the usable ones are also listed by size in table_conference_circuit, with -1 in free
 * places. Freeing and counting go the same way: find the circuit at the first entry, work out the
 * cut from its size or from what a gateway says, then step through the entries. Each circuit that
 * is freed also leaves its list through delete_modular_conference_circuit, which keeps the list,
 * pt_ocupconfn and the link to a radio conference in step.
 */
#include "attendant/conferences/dsp_circuits.h"

#include <algorithm>

#include "attendant/radio/radio_registry.h"
#include "base/trace.h"
#include "check/system_options.h"
#include "hardware/audio/conference_dsp.h"
#include "hardware/coupler.h"
#include "terminals/pseudo_station.h"

namespace {

constexpr int parties_on_dsp = 30;

// The circuit that an entry of tabeqt belongs to.
Circuit *circuit_at(int entry) { return conference_circuit_of(tabeqt[entry]); }

// How a signal processor is cut: so many circuits, each so many entries of tabeqt behind the one before.
struct dsp_cut {
    int count, step;
};

dsp_cut cut_like(const Circuit &circuit) { return {get_nb_circuits_on_dsp(circuit.size), circuit.size}; }

dsp_cut cut_of_gateway(int count, int size) {
    // A size below 1 means that the board names none, and the system option fills in.
    return {count, size < 1 ? systemOption[option_conference_size] : size};
}

// The main boards of some media gateways say themselves how their conferences are cut.
dsp_cut cut_of(const Circuit &first) {
    constexpr int usual_main_board = 15;
    const physical_address at = tabadrphy[first.neqt];
    const zdmg_cpl *own = varcpl[at.crystal][at.coupler].pt_assoc;
    // A coupler without associated data is taken to belong to the main board at the usual place.
    const int coupler = own != nullptr ? own->associated_coupler : usual_main_board;
    // The range is tested first because the coupler may come from the associated data and is an
    // index into varcpl_rout.
    if (coupler > last_coupler || !isPeldu3BoardType(varcpl_rout[at.crystal][coupler].cpl_type))
        return cut_like(first);
    const zdmg_cpl *board = varcpl[at.crystal][coupler].pt_assoc;
    return board == nullptr ? cut_like(first)
                            : cut_of_gateway(board->conference_number, board->conference_size);
}

template <class Entry>
void give_back(remanent_table<Entry> &table, const char *name) {
    // An emptied table has no beginning, so giving it back twice does nothing the second time.
    if (table.begin() == nullptr) return;
    Trace("Adresse de %s = %8x", name,
          static_cast<unsigned>(reinterpret_cast<std::uintptr_t>(table.begin())));
    freetel(table.begin());
    table = {};
}

void free_conference_circuit(int entry, Circuit &circuit) {
    // The first equipment is the circuit's own. Only those behind it can bear other terminals:
    // entries 1 to 6 for a circuit of 7 at entry 0.
    reset_diff_terms(entry + 1, entry + circuit.size - 1);
    circuit.neqt = -1;
    give_back(circuit.nitcf, "nitcf");
    give_back(circuit.neq_mme, "neq_mme");
    delete_modular_conference_circuit(circuit);
}

// The first circuit of a signal processor, null when it has none.
const Circuit *first_circuit(const char *caller, int first_entry) {
    Trace("%s - first equipment dsp = %d", caller, tabeqt[first_entry]);
    return circuit_at(first_entry);
}

constexpr char freeing[] = "free_conference_circuits_on_dsp";

// The cut is handed in ready made, since the first round already frees the circuit that it was
// taken from.
void free_circuits(int first_entry, dsp_cut cut) {
    Trace("%s - modular: %d x %d", freeing, cut.count, cut.step);
    for (int i = 0; i < cut.count; ++i) {
        const int entry = first_entry + i * cut.step;
        // An entry without a circuit is skipped and the later ones are still freed, unlike in
        // count_busy_circuits, which ends at the first gap.
        if (Circuit *circuit = circuit_at(entry)) free_conference_circuit(entry, *circuit);
    }
    // Once for the whole processor, after the last circuit has gone.
    conference_circuit_warning();
}

int count_busy_circuits(const char *caller, int first_entry, dsp_cut cut) {
    Trace("%s - modular: %d x %d", caller, cut.count, cut.step);
    int busy = 0;
    for (int i = 0; i < cut.count; ++i) {
        const int neqt = tabeqt[first_entry + i * cut.step];
        if (neqt == -1) break;
        busy += busy_conference_circuit(neqt);
    }
    return busy;
}

}  // namespace

bool busy_conference_circuit(int neqt) {
    const Circuit *circuit = conference_circuit_of(neqt);
    if (circuit == nullptr) return false;
    const YRDServer *server = get_yrd_server(circuit->yrd_server);
    // The flag is also set for a circuit that was taken off its list, so such a one counts as busy
    // without an owner.
    return circuit->owner() >= 1 || pt_ocupconfn[circuit->number] ||
           (server != nullptr && server->operational());
}

void set_modular_conference_circuit(const Circuit &circuit) {
    const auto &list = table_conference_circuit[circuit.size];
    const auto place = std::find(list.begin(), list.end(), -1);
    // The list is full: the flag is left as it was and no radio conference is offered the circuit.
    if (place == list.end()) return;
    pt_ocupconfn[circuit.number] = false;
    link_conference_circuit_with_one_yrd_server(circuit.number);
    *place = circuit.number;
}

void delete_modular_conference_circuit(const Circuit &circuit) {
    const auto &list = table_conference_circuit[circuit.size];
    const auto place = std::find(list.begin(), list.end(), circuit.number);
    // A circuit that is not listed keeps its flag and its link, so a second call changes nothing.
    if (place == list.end()) return;
    pt_ocupconfn[circuit.number] = true;
    *place = -1;
    // The number is kept before the link is cut, as it is still needed to find the radio
    // conference another circuit. By then this one is off its list.
    const int server = circuit.yrd_server;
    unlink_conference_circuit_from_yrd_server(circuit.number);
    link_yrd_server_with_one_conference_circuit(server);
}

// What is left over stays unused: 30 / 7 gives 4 circuits and 2 parties without one. The test for
// sizes below 1 also keeps the division from meeting 0.
int get_nb_circuits_on_dsp(int size) { return size < 1 ? 0 : parties_on_dsp / size; }

int get_nb_free_modular(int size) {
    const auto &list = table_conference_circuit[size];
    Trace("MAX Circuits: %d", static_cast<int>(list.end() - list.begin()));
    const int places = static_cast<int>(std::count(list.begin(), list.end(), -1));
    Trace("NB Free: %d", places);
    return places;
}

bool modular_possible(int modular) {
    short circuits, size;
    // The size is used as an index only after get_circuit_modular has answered true and so filled
    // it in.
    return get_circuit_modular(modular, &circuits, &size) && get_nb_free_modular(size) >= circuits;
}

void free_conference_circuits_on_dsp(int first_entry) {
    if (const Circuit *first = first_circuit(freeing, first_entry))
        free_circuits(first_entry, cut_like(*first));
}

void free_conference_circuits_on_dsp_MG(int first_entry, int count, int size) {
    // The circuit found here only shows that the processor has any; its own size does not matter,
    // as the cut comes from the board.
    if (first_circuit(freeing, first_entry) != nullptr && count != 0)
        free_circuits(first_entry, cut_of_gateway(count, size));
}

int check_busy_conference_circuits_on_dsp(int first_entry) {
    const Circuit *first = first_circuit(__func__, first_entry);
    return first == nullptr || first->neqt == -1 ? 0
                                                 : count_busy_circuits(__func__, first_entry, cut_of(*first));
}

int check_busy_conference_circuits_on_dsp_MG(int first_entry, int count, int size) {
    if (first_circuit(__func__, first_entry) == nullptr || count == 0) return 0;
    return count_busy_circuits(__func__, first_entry, cut_of_gateway(count, size));
}

// Add-on circuits are reported as ordinary ones. Without a circuit both results are left as they
// were.
bool get_current_dsp_mapping(int first_entry, short *modular, short *kind) {
    const Circuit *circuit = circuit_at(first_entry);
    if (circuit == nullptr) return false;
    *modular = static_cast<short>(get_dsp_modular(circuit->size));
    *kind = circuit->mapping == add_on_conference ? ordinary_conference : circuit->mapping;
    return true;
}
