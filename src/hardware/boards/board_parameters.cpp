/*
 * Reads the one-byte parameters of boards from CPLDEF, by type, and from CPLDYN, by position,
 * stores them per position in ParamInitDyn, and counts the terminals in use. A
 * board_parameter_rows object loads a table at the first request for it and answers later requests
 * from memory, so rows inserted afterwards are not seen by that object. MajParamInitDyn allocates
 * the block of a position and UnParamInitDynVide frees it. The counts at the end rest on varcpl,
 * varcpl_rout and tabneph and have nothing to do with the parameters.
 */
#include "hardware/boards/board_parameters.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

#include "base/byte.h"
#include "base/table_numbers.h"
#include "check/row_loop.h"
#include "hardware/board_types.h"
#include "hardware/coupler.h"
#include "schema/boards.h"

// The rows of one table, grouped by an int key. An unreadable table is remembered too: it is not
// tried again during the life of the object.
struct board_parameter_rows::grouped_rows {
    struct parameter {
        std::int16_t idx, val;
    };
    bool readable;
    std::unordered_map<int, std::vector<parameter>> rows;

    // `key` reads the fields of `row`, which read_rows fills anew for each row. Both are used
    // during construction and not kept, so a caller may pass locals.
    template <class Table, class Key>
    explicit grouped_rows(Table &row, Key key) {
        int last_key = -1;
        std::vector<parameter> *group = nullptr;  // the rows of a board mostly follow each other
        readable = read_rows(row, [&] {
                       // The pointer survives the insertion of other keys, since an unordered_map
                       // does not move its elements when it grows. The null test covers the first
                       // row, whose key could be equal to the initial -1.
                       if (group == nullptr || key() != last_key) group = &rows[last_key = key()];
                       group->push_back({row.idx, row.val});
                   }) >= 0;
    }

    // How many of the values there are. A row for a parameter that does not exist counts as none.
    int find(int key, std::span<std::uint8_t> values) const {
        const auto group = rows.find(key);
        if (group == rows.end()) return 0;
        // Values are written while they are counted, so an incomplete set has already overwritten
        // part of `values` when the caller learns of it.
        return static_cast<int>(std::ranges::count_if(group->second, [&](const parameter &row) {
            if (row.idx < 0 || row.idx >= static_cast<int>(values.size())) return false;
            values[row.idx] = byte(row.val);
            return true;
        }));
    }
};

// Defined here because unique_ptr needs the complete grouped_rows to delete it, and the header
// just declares it.
board_parameter_rows::board_parameter_rows() = default;
board_parameter_rows::~board_parameter_rows() = default;

bool board_parameter_rows::RechInCplDef(t_cmip_board type, std::span<std::uint8_t> values,
                                        creation_error &error) {
    constexpr int table = table_number("CPLDEF");
    cpl_def_table row;
    if (of_types_ == nullptr)
        of_types_ = std::make_unique<grouped_rows>(row, [&] { return int{row.typ_cpl}; });
    if (!of_types_->readable) return error.set(incident_unreadable, table);
    const int found = of_types_->find(type, values);
    constexpr std::uint8_t not_set = 255;
    if (found == 0) std::ranges::fill(values, not_set);
    // With 150 values wanted, 0 or 150 rows are accepted and 149 are inconsistent.
    return found == 0 || found == static_cast<int>(values.size()) || error.set(incident_inconsistent, table);
}

bool board_parameter_rows::RechInCplDyn(int crystal, int coupler, std::span<std::uint8_t> values,
                                        creation_error &error) {
    constexpr int table = table_number("CPLDYN");
    // Rack in the upper half and board in the lower: rack 1, board 4 gives 65540, while rack 4,
    // board 1 gives 262145.
    const auto place = [](int rack, int board) { return rack << 16 | (board & 0xFFFF); };
    cpl_dyn_table row;
    if (of_boards_ == nullptr)
        of_boards_ = std::make_unique<grouped_rows>(row, [&] { return place(row.rack, row.board); });
    if (!of_boards_->readable) return error.set(incident_unreadable, table);
    // Unlike a type, a board without rows is an error here: 0 differs from the size wanted.
    return of_boards_->find(place(crystal, coupler), values) == static_cast<int>(values.size()) ||
           error.set(incident_inconsistent, table);
}

void fill_empty_ParamInitDyn() {
    for (auto &crystal : ParamInitDyn) std::ranges::fill(crystal, nullptr);
}

bool MajParamInitDyn(int crystal, int coupler, std::span<const std::uint8_t> values, creation_error &error) {
    if (!OK_index_varcpl(crystal, coupler)) return error.set(incident_inconsistent, 0);
    std::uint8_t *&block = ParamInitDyn[crystal][coupler];
    // A block that is already there is used again. A new one is sized by the type in varcpl_rout,
    // so that type must be entered first.
    if (block == nullptr) block = newtel<std::uint8_t>(MaxDynParam(varcpl_rout[crystal][coupler].cpl_type));
    if (block == nullptr) return error.no_memory();
    // Surplus values are cut off at the size for the type; a shorter span leaves the rest of the
    // block as it was.
    std::ranges::copy(values.first(std::min<std::size_t>(
                          values.size(), MaxDynParam(varcpl_rout[crystal][coupler].cpl_type))),
                      block);
    return true;
}

void UnParamInitDynVide(int crystal, int coupler) {
    freetel(ParamInitDyn[crystal][coupler]);
    // Null makes the next MajParamInitDyn allocate a new block instead of writing into the freed
    // one.
    ParamInitDyn[crystal][coupler] = nullptr;
}

bool IsCpldynDifferent(t_cmip_board from, t_cmip_board to) {
    // The order in a pair counts: 139 to 120 is listed, 120 to 139 is not.
    constexpr std::pair<t_cmip_board, t_cmip_board> changes[] = {
        {2, 120},   {3, 120},   {3, 121},   {3, 122},   {120, 2},   {121, 2},  {121, 3},
        {139, 120}, {139, 121}, {139, 122}, {152, 120}, {152, 121}, {152, 122}};
    return std::ranges::count(changes, std::pair(from, to)) != 0;
}

namespace {

// A terminal is free when its equipment number leads to the shared record term_resu. On couplers
// other than cpl_z and CPL_JQ no terminal is reported free.
bool is_free_AdrPhys(int crystal, int coupler, int terminal) {
    if (!is_one_of(varcpl_rout[crystal][coupler].type_cpl, {cpl_z, CPL_JQ})) return false;
    return record_at(tabneph, TradAdrPhysNeqt(crystal, coupler, 0, terminal)) == &term_resu;
}

int count_used(int crystal, int coupler, std::span<const int> terminals) {
    return static_cast<int>(std::ranges::count_if(
        terminals, [&](int terminal) { return !is_free_AdrPhys(crystal, coupler, terminal); }));
}

}  // namespace

int get_used_eqpt_count(int crystal, int coupler) {
    const cpl_param *board = varcpl[crystal][coupler].pt_param;
    int used = 0;
    // A position without pt_param counts 0, and so does a last_term of -1.
    for (int terminal = 0; board != nullptr && terminal <= board->last_term; ++terminal)
        used += !is_free_AdrPhys(crystal, coupler, terminal);
    return used;
}

equipped_terminals get_migrated_JQZ_user_count() {
    // A mixed board has its lines among the first terminals and its sets behind them.
    constexpr int lines[] = {0, 1, 4, 5, 8, 9, 12, 13};
    constexpr int sets[] = {16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31};
    equipped_terminals sum;
    for (int crystal = 0; crystal <= varcpl_rout.highest(); ++crystal) {
        for (int coupler = 0; coupler <= last_coupler; ++coupler) {
            const t_cmip_board type = varcpl_rout[crystal][coupler].cpl_type;
            if (counts_as_migrated_sets(type)) {
                sum.jq_used += get_used_eqpt_count(crystal, coupler);
                sum.jq_total += type_of_board(type).last_term + 1;
            } else if (counts_as_migrated_lines(type)) {
                sum.z_used += get_used_eqpt_count(crystal, coupler);
                sum.z_total += type_of_board(type).last_term + 1;
            } else if (type == jq_zp_board) {
                sum.z_used += count_used(crystal, coupler, lines);
                sum.z_total += std::size(lines);
                sum.jq_used += count_used(crystal, coupler, sets);
                sum.jq_total += std::size(sets);
            }
        }
    }
    return sum;
}
