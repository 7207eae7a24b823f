// The codes and pools come first, then the placement of one board: what all families share, then the rules of
// each family, and at the end the loader.
#include "hardware/racks/older_racks.h"

#include <algorithm>

#include "attendant/conferences/dsp_circuits.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "hardware/audio/flat_files.h"
#include "hardware/board_types.h"
#include "hardware/carried_racks.h"
#include "hardware/coupler.h"
#include "hardware/equipment_numbers.h"
#include "hardware/rack_types.h"
#include "schema/boards.h"
#include "trunks/trunk_groups.h"

namespace {

std::int16_t word(int value) { return static_cast<std::int16_t>(value); }

// Codes of boards, each family's own.
constexpr int unknown_code = 0, board_with_daughters = 16, conference_daughter = 25;
// Those with auxiliary circuits are named after the class (typterm) that the circuits have.
constexpr int k651_queued_circuits = 3, k651_class_23 = 20;
// Codes of daughter boards, which share carried_board with the codes of whole boards but are
// compared only among daughters.
constexpr int daughter_class_25 = 3, daughter_class_61 = 17, daughter_class_62 = 18;
constexpr int r970_class_23 = 7, r970_class_61 = 8, r950_class_91 = 34, y390_class_97 = 11;

// The auxiliary circuits of one class that a rack can have.
struct circuit_pool {
    // typterm is the class given to each new terminal. The member that used points to counts the
    // circuits in one carried rack and also yields the number of the next one.
    std::uint8_t typterm;
    int size;
    std::uint8_t carried_rack::*used;
};
// Class 25 has two pools with counters of their own, so circuits of daughter boards do not use up
// those of whole boards, and the numbers of both begin at 0.
constexpr circuit_pool pool_23{23, 25, &carried_rack::used_23}, pool_25{25, 25, &carried_rack::used_25},
    pool_25_of_daughters{25, 33, &carried_rack::used_25_of_daughters}, pool_61{61, 8, &carried_rack::used_61},
    pool_62{62, 16, &carried_rack::used_62}, pool_91{91, 40, &carried_rack::used_91};

// The limits of a family whose circuits follow each other.
struct packed_rack {
    int positions, circuits;
};
constexpr packed_rack r950_rack{52, 256}, y390_rack{24, 248};

// A board that is not made for the family gets unknown_code. It can still take its position, and
// most families then equip none of its circuits.
int code_of(const older_board &board, board_home family) {
    const t_cmip_board type = word(board.type);
    return is_made_for(type, family) ? type_of_board(type).code : unknown_code;
}
// The same type of board has two codes in this family: 4 becomes 5 as soon as the first daughter
// is set. The other three daughters do not matter for this.
int k651_code(const older_board &board) {
    constexpr int without_daughter = 4, with_daughter = 5;
    const int code = code_of(board, board_home::k651_rack);
    return code == without_daughter && board.daughters[0] != 0 ? with_daughter : code;
}
std::uint8_t daughter_code(int type) {
    // Daughter types without a code count as an empty place, so they need no room and equip
    // nothing.
    return byte(value_of(byte(type),
                         {{{2}, daughter_class_61},
                          {{3}, daughter_class_62},
                          {{4}, conference_daughter},
                          {{1, 5}, daughter_class_25}},
                         carried_board::none));
}

// One board while it enters its rack.
class placement {
  public:
    placement(const older_board &board, creation_error &error) : board_(board), error_(error) {}
    bool enter();

  private:
    bool misfit() { return error_.set(incident_inconsistent, table_number("USCONFIG")); }
    bool find_container();
    bool enter_k651();
    bool enter_r970();
    bool enter_packed(const packed_rack &family, int code);

    bool k651_admits(int code) const;
    bool has_gap() const;
    bool has_room_for_daughters(const carried_board &entry) const;
    bool is_free(int first, int last) const;
    void move_boards_behind(int first);

    // These equip one circuit. Slots are shared by all racks of a family.
    bool equip(int circuit, terminaison *terminal = nullptr);
    bool equip(int circuit, const circuit_pool &pool);
    template <class Slots>
    bool equip_in_slot(int circuit, std::uint8_t typterm, Slots &shared);
    bool equip_r970(int code, int circuit);
    bool equip_packed(int code, int circuit);
    bool equip_k651(int code, int circuit);
    bool equip_queued_circuit(int circuit);
    bool equip_daughters(const carried_board &entry);
    bool equip_conference(int first);

    // Both are references, so the board and the error must outlive the placement.
    const older_board &board_;
    creation_error &error_;
    // Valid only after find_container has succeeded; enter fills the kind, the rack and the range
    // from them before any rule of a family runs.
    int crystal_ = nowhere, coupler_ = nowhere, kind_ = 0;
    carried_rack *rack_ = nullptr;
    int range_ = 0;  // of the container, in tabeqt
};

bool placement::find_container() {
    // Without a container the rack's number leads to the coupler that carries it. Otherwise the
    // board names the coupler itself, and its rack is then the crystal; that coupler must carry a
    // rack.
    if (board_.container == nowhere) return find_mig_board(board_.rack, crystal_, coupler_);
    crystal_ = board_.rack;
    coupler_ = board_.container;
    return OK_index_varcpl(crystal_, coupler_) && varcpl[crystal_][coupler_].pt_rack != nullptr;
}

bool placement::enter() {
    // Position and number of circuits serve as an index and a length later on, so negative ones
    // are refused here for all families. The upper limits differ and are tested by each family.
    if (!find_container() || board_.position < 0 || board_.nb_cct < 0) return misfit();
    const coupleur_rout &container = varcpl_rout[crystal_][coupler_];
    kind_ = container.type_cpl;
    range_ = container.ind_eqt_sub;
    rack_ = varcpl[crystal_][coupler_].pt_rack;
    switch (kind_) {
        case cpl_r950:
            return enter_packed(r950_rack, code_of(board_, board_home::r950_rack));
        case cpl_y390:
            return enter_packed(y390_rack, code_of(board_, board_home::y390_rack));
        case cpl_r970:
            return enter_r970();
        // The families k651 and k7080 share this way; the line configuration of the rack tells
        // them apart there.
        default:
            return enter_k651();
    }
}

bool placement::is_free(int first, int last) const {
    // Both ends belong to the range. A board without circuits has last = first - 1 and finds its
    // range free.
    for (int circuit = first; circuit <= last; ++circuit)
        if (tabeqt[range_ + circuit] != -1) return false;
    return true;
}

bool placement::equip(int circuit, terminaison *terminal) {
    // The equipment number is entered both ways: tabeqt leads from the circuit to it and
    // fill_adrphy from it back to the place. move_boards_behind must later keep the two in step.
    const int neqt = find_terminal_neqt();
    if (neqt < 0) return error_.no_neqt();
    tabeqt[range_ + circuit] = neqt;
    fill_adrphy(neqt, crystal_, coupler_, second_range, circuit);
    if (terminal != nullptr) enter_terminal(neqt, *terminal);
    return true;
}

bool placement::equip(int circuit, const circuit_pool &pool) {
    std::uint8_t &used = rack_->*pool.used;
    // A full pool is no error: the circuit stays without equipment and the board is still
    // accepted. Callers that must know whether a circuit was added have to compare the counter.
    if (used == pool.size) return true;
    terminaison *terminal = new_terminal(pool.typterm);
    if (terminal == nullptr) return error_.no_memory(-1);
    if (!equip(circuit, terminal)) return false;
    // The counter moves only after the circuit is equipped, so a failure uses up no number. A pool
    // of 8 gives the numbers 0 to 7.
    terminal->nulog = used++;
    return true;
}

template <class Slots>
bool placement::equip_in_slot(int circuit, std::uint8_t typterm, Slots &shared) {
    // A slot with neqt -1 is free. As with a full pool, finding none leaves the circuit unequipped
    // without an error.
    const auto slot = std::ranges::find_if(shared.slots, [](const auto &slot) { return slot.neqt == -1; });
    if (slot == shared.slots.end()) return true;
    terminaison *terminal = new_terminal(typterm);
    if (terminal == nullptr) return error_.no_memory(-1);
    // The number is the index of the slot, not a count as in the pools, because the slots serve
    // all racks of the family.
    terminal->nulog = static_cast<std::int32_t>(slot - shared.slots.begin());
    if (!equip(circuit, terminal)) return false;
    // The slot is taken only now, once the circuit has its equipment; a failure before this leaves
    // it free for the next board.
    slot->neqt = terminal->neqt;
    if (kind_ == cpl_y390) slot->state = 1;
    shared.flags = {0, 1};
    return true;
}

// Racks of the families k651 and k7080: the management says where the circuits of a board begin.

// Racks that are not long have wide positions, then one that is shared with the narrow ones behind it.
constexpr int last_wide_position = 6, shared_position = 7;
constexpr int narrow_positions[] = {8, 9, 10, 11};
// Positions of a long rack.
constexpr bool takes_any_partner(int position) { return is_one_of(position, {0, 1, 2, 3, 8, 9, 10, 11}); }

// Boards that bring auxiliary circuits leave four places free behind their first four, in most positions.
bool placement::has_gap() const {
    // Racks of k651 and mixed ones leave the gap up to position 7, long ones at every position,
    // the others up to position 6.
    if (kind_ == cpl_k651 || is_mixed_k7080_us_type(rack_->us_type))
        return board_.position <= shared_position;
    return is_long_k7080_us_type(rack_->us_type) || board_.position <= last_wide_position;
}

bool placement::k651_admits(int code) const {
    const int position = board_.position, us_type = rack_->us_type;
    const auto is_empty = [&](int other) { return rack_->boards[other].code == carried_board::none; };
    // Positions stand in pairs, which boards for terminals and for the network do not share.
    const int partner = position ^ 1, other = rack_->boards[partner].code;
    const bool suits_partner = !(k651_k7080_net_board(other) && k651_k7080_term_board(code)) &&
                               !(k651_k7080_term_board(other) && k651_k7080_net_board(code));
    if (is_k651_us_type(us_type) || is_mixed_k7080_us_type(us_type)) {
        // Position 7 and the narrow positions 8 to 11 exclude each other, whichever is filled
        // first. Position 6 is free of conditions, and the pairs below it count only in mixed
        // racks.
        if (position == shared_position) return std::ranges::all_of(narrow_positions, is_empty);
        if (position > shared_position) return is_empty(shared_position);
        return position == last_wide_position || is_k651_us_type(us_type) || suits_partner;
    }
    // In short racks only 6 and 7 exclude each other, whatever the boards are.
    if (is_short_k7080_us_type(us_type))
        return !is_one_of(position, {last_wide_position, shared_position}) || is_empty(partner);
    // A long rack checks the pairs 4 and 5, 6 and 7, 12 and 13, except for auxiliary boards. Any
    // other configuration admits no board at all.
    return is_long_k7080_us_type(us_type) &&
           (takes_any_partner(position) || k651_k7080_aux_board(code) || suits_partner);
}

constexpr int circuits_between_daughters = 4, conference_circuits = 8;

bool placement::has_room_for_daughters(const carried_board &entry) const {
    int needed = 0, last = 0;
    for (int i = 0; i < static_cast<int>(entry.daughters.size()); ++i) {
        if (entry.daughters[i] == carried_board::none) continue;
        const bool conference = entry.daughters[i] == conference_daughter;
        needed += conference ? conference_circuits : circuits_between_daughters;
        // The sum alone is not enough, because a daughter's place fixes where it begins. A
        // conference daughter in the second place needs 8 circuits but reaches offset 4 + 7 = 11,
        // so a board of 8 circuits is refused.
        last = std::max(last, i * circuits_between_daughters + (conference ? conference_circuits - 1 : 0));
    }
    return needed <= entry.circuits && entry.first + last <= entry.last;
}

bool placement::enter_k651() {
    constexpr int positions = 14, gap = 4;
    const int code = k651_code(board_);
    const bool with_gap = is_one_of(code, {k651_queued_circuits, k651_class_23}) && has_gap();
    // The gap belongs to the range that must be free. A board of 8 circuits from 16 on has last =
    // 16 + 8 - 1 + 4 = 27.
    const int first = board_.neq_deb, last = first + board_.nb_cct - 1 + (with_gap ? gap : 0);
    const bool wide = kind_ == cpl_k7080 && rack_->us_type == wide_k7080_us_type;
    const int circuits = wide ? coupler_terminal : circuits_of_k651_rack;
    // The order of the tests matters: k651_admits uses the position as an index, and is_free reads
    // tabeqt, so the limits must hold before either is called.
    if (board_.position >= positions || first < 0 || last >= circuits || !k651_admits(code) ||
        !is_free(first, last))
        return misfit();

    carried_board entry = {.code = byte(code),
                           .first = word(first),
                           .last = word(last),
                           .circuits = word(board_.nb_cct),
                           .created = true};
    if (code == board_with_daughters) {
        std::ranges::transform(board_.daughters, entry.daughters.begin(), daughter_code);
        // Nothing has been written to the rack yet, so a board whose daughters do not fit leaves
        // no trace.
        if (!has_room_for_daughters(entry)) return misfit();
    }
    rack_->boards[board_.position] = entry;
    if (code == board_with_daughters) return equip_daughters(entry);
    for (int i = 0; i < board_.nb_cct; ++i)
        if (!equip_k651(code, first + i + (with_gap && i >= gap ? gap : 0))) return false;
    return true;
}

// Calls that wait for a trunk are held on such a circuit. Each new one begins their queues anew.
bool placement::equip_queued_circuit(int circuit) {
    // equip also succeeds when the pool is full, so only the counter shows whether a circuit was
    // added. The queues are created anew just in that case.
    const int before = rack_->used_25;
    if (!equip(circuit, pool_25)) return false;
    if (rack_->used_25 == before) return true;
    create_trunk_group_queues();
    if (QueueDTO.Prio == nullptr) sgnalinc_newtel("HARDCONF", "pointer", "QueueDTO.Prio");
    if (QueueDTO.NonPrio == nullptr) sgnalinc_newtel("HARDCONF", "pointer", "QueueDTO.NonPrio");
    return true;
}

bool placement::equip_k651(int code, int circuit) {
    if (code == k651_queued_circuits) return equip_queued_circuit(circuit);
    if (code == k651_class_23) return equip(circuit, pool_23);
    // Circuits of an unknown board get no equipment, yet the board counts as entered.
    return code == unknown_code || equip(circuit);
}

bool placement::equip_daughters(const carried_board &entry) {
    // Moves on by 4 for empty places too, so that daughter i begins at first + 4 * i, as
    // has_room_for_daughters assumes.
    int circuit = entry.first;
    for (std::size_t i = 0; i < entry.daughters.size(); ++i) {
        bool done = true;
        switch (entry.daughters[i]) {
            case daughter_class_61:
                done = equip(circuit, pool_61);
                break;
            case daughter_class_25:
                done = equip(circuit, pool_25_of_daughters);
                break;
            case daughter_class_62:
                done = equip(circuit, pool_62);
                break;
            case conference_daughter:  // takes the next daughter's place too
                done = equip_conference(circuit);
                ++i;
                circuit += circuits_between_daughters;
                break;
        }
        if (!done) return false;
        circuit += circuits_between_daughters;
    }
    return true;
}

bool placement::equip_conference(int first) {
    // The conference circuits must be set up before a free one can be looked for. If all are
    // taken, the daughter stays without equipment and the board is still accepted.
    if (!ini_pt_confn()) return error_.no_memory(-1);
    Circuit *circuit = find_free_conference_circuit();
    if (circuit == nullptr) return true;
    if (!init_conference_circuit(*circuit, conference_circuits, 0)) return error_.no_memory(-1);
    circuit->typterm = board_conference;
    // All eight places lead to the same conference circuit, but each has an equipment number of
    // its own.
    for (int i = 0; i < conference_circuits; ++i)
        if (!equip(first + i, circuit)) return false;
    // Set after the loop, so that the circuit carries the number of its first place whatever the
    // loop left there.
    circuit->neqt = tabeqt[range_ + first];
    set_modular_conference_circuit(*circuit);
    return true;
}

// Racks of the family R970.

bool placement::enter_r970() {
    constexpr int positions = 24;
    const int code = code_of(board_, board_home::r970_rack), first = board_.neq_deb,
              last = first + board_.nb_cct - 1;
    // The limits come before is_free, which reads tabeqt across the whole range. Unlike in k651
    // racks, neighbouring boards do not matter.
    if (board_.position >= positions || first < 0 || last >= circuits_of_older_rack || !is_free(first, last))
        return misfit();
    rack_->boards[board_.position] = {.code = byte(code),
                                      .first = word(first),
                                      .last = word(last),
                                      .circuits = word(board_.nb_cct),
                                      .created = true};
    for (int circuit = first; circuit <= last; ++circuit)
        if (!equip_r970(code, circuit)) return false;
    return true;
}

bool placement::equip_r970(int code, int circuit) {
    constexpr std::uint8_t class_23 = 23, class_61 = 61;
    // Ordinary circuits do not need the shared slots, so pt_R970 is required only for the two
    // auxiliary classes.
    if (!is_one_of(code, {r970_class_23, r970_class_61})) return code == unknown_code || equip(circuit);
    if (pt_R970 == nullptr) return error_.no_memory(-1);
    return code == r970_class_23 ? equip_in_slot(circuit, class_23, pt_R970->class_23)
                                 : equip_in_slot(circuit, class_61, pt_R970->class_61);
}

// Racks of the families R950 and Y390: their circuits follow each other without gaps, in the order of the
// boards, so that a board moves those behind it.

bool placement::enter_packed(const packed_rack &family, int code) {
    if (board_.position >= family.positions) return misfit();
    // neq_deb is not used here: the board begins behind all circuits of lower positions. With 8
    // circuits at position 0 and 16 at position 2, a board of 4 at position 1 gets first = 8 and
    // total = 28.
    int first = 0, total = board_.nb_cct;
    for (int position = 0; position < family.positions; ++position) {
        const int circuits = rack_->boards[position].circuits;
        total += circuits;
        if (position < board_.position) first += circuits;
    }
    if (total > family.circuits) return kind_ == cpl_y390 ? error_.no_neqt() : misfit();
    // Must come after the check of the total, since the move overwrites the highest places, and
    // before the board is entered and equipped, since it clears the board's range.
    move_boards_behind(first);
    rack_->boards[board_.position] = {.code = byte(code),
                                      .first = word(first),
                                      .last = word(first + board_.nb_cct - 1),
                                      .circuits = word(board_.nb_cct),
                                      .created = true};
    for (int circuit = first; circuit < first + board_.nb_cct; ++circuit)
        if (!equip_packed(code, circuit)) return false;
    return true;
}

bool placement::equip_packed(int code, int circuit) {
    constexpr std::uint8_t class_97 = 97;
    // In the R950 family an unknown board is equipped like an ordinary one, whereas the Y390
    // family leaves its circuits empty.
    if (kind_ == cpl_r950) return code == r950_class_91 ? equip(circuit, pool_91) : equip(circuit);
    if (code == y390_class_97) return equip_in_slot(circuit, class_97, *pt_Y390);
    return code == unknown_code || equip(circuit);
}

void placement::move_boards_behind(int first) {
    const int distance = board_.nb_cct;
    // Runs from the top down so that each place is read before it is overwritten. With first = 8
    // and distance = 4, place 12 takes over from 8 last of all.
    for (int circuit = circuits_of_older_rack - 1; circuit >= first + distance; --circuit) {
        const int neqt = tabeqt[range_ + circuit] = tabeqt[range_ + circuit - distance];
        // The equipment keeps its number and only its place changes, so the way back from the
        // number must be corrected too.
        if (neqt != -1) tabadrphy[neqt].terminal = byte(circuit);
    }
    for (int circuit = first; circuit < first + distance; ++circuit) tabeqt[range_ + circuit] = -1;
    for (int position = board_.position + 1; position <= rack_->boards.highest(); ++position) {
        carried_board &moved = rack_->boards[position];
        // Positions without a board have no range to shift. The others move by the same distance
        // as their circuits.
        if (!moved.created) continue;
        moved.first = word(moved.first + distance);
        moved.last = word(moved.last + distance);
    }
}

}  // namespace

// Returns false when the board could not be entered; error then holds the reason for the caller to
// report.
bool create_older_board(const older_board &board, creation_error &error) {
    return placement(board, error).enter();
}

void ini_usconfig() {
    constexpr int table = table_number("USCONFIG"), doubtful_board = 461;
    usconfig_table row;
    load_rows(
        row, "USCONFIG",
        [&] {
            creation_error error;
            // Such a board is only reported here and is entered like any other afterwards.
            if (tY390RackNb(row.rack) && row.board_type == doubtful_board)
                report_inconsistent(table, row.board_type);
            if (create_older_board({row.rack,
                                    row.position,
                                    row.neq_deb,
                                    row.nb_cct,
                                    row.board_type,
                                    {row.board_typ1, row.board_typ2, row.board_typ3, row.board_typ4}},
                                   error))
                return;
            // A board that does not fit is reported twice, with the reason and the rack and then
            // with its position, and loading is not stopped here.
            sgnalinc(2, error.code, 0, error.info, row.rack);
            report_inconsistent(table, row.position);
        },
        [&] {
            sgnalinc_longjmp("USCONFIG", "rack", row.rack, {{"position", row.position}});
        });
}
