/*
 * The search works in layers: get_new_circuit calls get_conference_circuit, which walks the sizes,
 * and get_required_conference_circuit looks through one size, first on the crystals of the board
 * list in their order and then anywhere. Nothing is reserved on the way down; only get_new_circuit
 * marks its find as taken. The counts go through the same lists of table_conference_circuit, where
 * -1 is an empty place. The last two functions leave the lists aside and look at the boards and
 * their equipments.
 */
#include "attendant/conferences/circuit_choice.h"

#include <algorithm>

#include "hardware/coupler.h"

namespace {

// first_circuit uses a size as an index without a test of its own, so
// get_required_conference_circuit turns away sizes outside this range before calling it.
constexpr int smallest_circuit = 4, largest_circuit = 30;

// The first listed circuit of a size that passes the test, -1 when none does.
int first_circuit(int size, const auto &test) {
    for (const int number : table_conference_circuit[size])
        if (number != -1 && test(get_circuit(number))) return number;
    return -1;
}

int count_circuits(int size, const auto &test) {
    if (!table_conference_circuit.contains(size)) return 0;
    const auto &list = table_conference_circuit[size];
    return static_cast<int>(std::count_if(
        list.begin(), list.end(), [&](int number) { return number != -1 && test(get_circuit(number)); }));
}

}  // namespace

int BoardList::add(tBoardPlace place) {
    if (length_ < places_.highest()) places_[++length_] = place;
    return length_;
}

bool BoardList::contains(int crystal) const {
    // Only the places up to the length count. Those behind it are zeroed and would pass for
    // crystal 0.
    return std::any_of(places_.begin(), places_.begin() + length_,
                       [crystal](tBoardPlace place) { return place.crystal == crystal; });
}

int get_required_conference_circuit(int size, hvk_dsp_modular_conf_type kind, const BoardList *boards) {
    if (size < smallest_circuit || size > largest_circuit) return -1;
    const auto fits = [kind](const Circuit &circuit) { return circuit.mapping == kind && circuit.free(); };
    // The order of the places outweighs the order of the list: with crystals 7 and 2 wanted, a
    // circuit on crystal 2 wins over an earlier listed one on crystal 1.
    for (int position = 1; boards != nullptr && position <= boards->length(); ++position) {
        const int crystal = boards->get(position).crystal;
        const int number = first_circuit(
            size, [&](const Circuit &circuit) { return fits(circuit) && circuit.crystal() == crystal; });
        if (number != -1) return number;
    }
    // An exhaustive list that is empty therefore finds nothing at all.
    return boards != nullptr && boards->exhaustive() ? -1 : first_circuit(size, fits);
}

int get_conference_circuit(int size, hvk_dsp_modular_conf_type kind, SizeChoice choice,
                           const BoardList *boards) {
    if (choice == this_size_only) return get_required_conference_circuit(size, kind, boards);
    const bool down = choice == this_size_or_smaller;
    if (!down && choice != this_size_or_larger) return -1;
    // A size outside the range may start the walk and finds nothing until it enters: 32 going down
    // passes 32 and 31 and first looks at 30, 2 going up first looks at 4.
    for (; down ? size >= smallest_circuit : size <= largest_circuit; size += down ? -1 : 1)
        if (const int number = get_required_conference_circuit(size, kind, boards); number != -1)
            return number;
    return -1;
}

int get_new_circuit(int owner, hvk_dsp_modular_conf_type kind, int size, SizeChoice choice,
                    const BoardList *boards) {
    const int number = get_conference_circuit(size, kind, choice, boards);
    if (number != -1) get_circuit(number).take(owner);
    return number;
}

int nb_circuit_free(int size, hvk_dsp_modular_conf_type kind) {
    return count_circuits(
        size, [kind](const Circuit &circuit) { return circuit.mapping == kind && circuit.free(); });
}

int nb_circuit_max(int size, hvk_dsp_modular_conf_type kind) {
    return count_circuits(size, [kind](const Circuit &circuit) { return circuit.mapping == kind; });
}

int nb_circuit_global(int size) {
    return count_circuits(size, [](const Circuit &) { return true; });
}

bool DspConferencePresent(int crystal, int coupler, int dsp) {
    const zdhvk_cpl *board = varcpl[crystal][coupler].pt_hvk;
    if (board == nullptr || board->dsps[dsp].first_eqt == -1) return false;
    // first_eqt counts from the board's own first entry in tabeqt, so both are added to reach the
    // equipment.
    const int neqt = tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + board->dsps[dsp].first_eqt];
    const terminaison *terminal = record_at(tabneph, neqt);
    return terminal != nullptr && terminal->typterm == dsp_conference;
}

int nb_conference_circuit_on_board(int crystal, int coupler) {
    constexpr int dsps = 5;
    int present = 0;
    for (int dsp = 0; dsp < dsps; ++dsp) present += DspConferencePresent(crystal, coupler, dsp);
    return present;
}
