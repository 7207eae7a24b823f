/*
 * Reads a board's parameters from the database, preferring the board's own over those of its type.
 * The readers of whole sets go through read_parameters, which tries CPLDYN and then CPLDEF, both
 * by way of read_all and its one cursor. A set is taken whole or not at all, while ReadOneParam
 * chooses for a single index. So a board with only index 5 of its own gets that value from
 * ReadOneParam, but the type's value from ReadParam.
 */
#include "hardware/rows/downloaded_parameters.h"

#include <algorithm>

#include "base/byte.h"
#include "hardware/board_types.h"
#include "hardware/coupler.h"
#include "hardware/equipment.h"
#include "hardware/rows/board_rows.h"
#include "hardware/rows/zvq_rows.h"
#include "hardware/virtual_couplers.h"

namespace {

// It is also a value that a byte can hold, so a reader cannot tell it from a stored 255.
constexpr std::uint8_t no_default = 255;
// For a type without parameters this is the length of the zeroed result and the limit for a valid
// index.
constexpr int parameters_of_most_boards = 150;

// The values of one board or type by their indexes. Answers 100 when one of them is missing.
int read_all(const char *declaration, sql_values key, std::span<std::uint8_t> values) {
    std::vector<bool> found(values.size());
    std::int16_t index, value;
    int code = sql1(declaration, key);
    if (code == 0) code = sql1("OPEN PARAMCUR;");
    // The loop cannot end with 0: it leaves 100 after the last row and a negative code on an
    // error. Rows with an index out of range are skipped.
    while (code == 0 && (code = sql2("FETCH PARAMCUR INTO;", {index, value})) == 0)
        if (index >= 0 && index < static_cast<int>(values.size())) {
            found[index] = true;
            values[index] = byte(value);
        }
    // Done after an error too, as the board's set and the type's are read one after the other
    // under the same cursor name.
    sql1("CLOSE PARAMCUR;");
    sql1("RELEASE PARAMCUR;");
    if (code != sql_no_row) return code;
    // With 150 values and 149 different indexes found this answers 100. The values are then partly
    // filled, so the callers overwrite them.
    return std::ranges::count(found, false) == 0 ? 0 : sql_no_row;
}

int read_parameters(int rack, int board, int type, bool defaults_only, std::vector<std::uint8_t> &values) {
    const int count = type_of_board(static_cast<t_cmip_board>(type)).parameters;
    values.assign(count == 0 ? parameters_of_most_boards : count, 0);
    if (count == 0) return without_parameters;
    // An incomplete set and a database error both lead on to the type's defaults.
    if (!defaults_only && ReadDynParam(rack, board, values) == 0) return parameters_done;
    if (ReadDefParam(type, values) == 0) return parameters_done;
    // Reached only on a database error, since ReadDefParam answers 0 for missing defaults. The
    // values are 0 by then.
    return defaults_only ? defaults_lost : parameters_lost;
}

// A board without a parameter block in memory counts as having its own, so CPLDYN is tried.
bool has_defaults_only(int rack, int board) {
    const cpl_param *parameters = varcpl[rack][board].pt_param;
    return parameters != nullptr && parameters->par_by_def;
}

}  // namespace

int ReadDefParam(int board_type, std::span<std::uint8_t> values) {
    const int code = read_all("DECLARE PARAMCUR CURSOR FOR SELECT idx, val FROM CPLDEF WHERE typ_cpl = ?;",
                              {board_type}, values);
    if (code == 0) return 0;
    // One gap is enough to replace the whole set by 255, even the defaults that were found.
    std::ranges::fill(values, code == sql_no_row ? no_default : 0);
    return code == sql_no_row ? 0 : code;
}

int ReadDynParam(int rack, int board, std::span<std::uint8_t> values) {
    const int code =
        read_all("DECLARE PARAMCUR CURSOR FOR SELECT idx, val FROM CPLDYN WHERE rack = ? AND board = ?;",
                 {rack, board}, values);
    if (code != 0) std::ranges::fill(values, 0);
    return code;
}

int ReadParam(int rack, int board, std::vector<std::uint8_t> &values) {
    return read_parameters(rack, board, varcpl_rout[rack][board].cpl_type, has_defaults_only(rack, board),
                           values);
}

int ReadParamInitDyn(int rack, int board, int board_type, bool defaults_only,
                     std::vector<std::uint8_t> &values) {
    // What a ZVQ board downloads belongs to its analog lines, which are a virtual board.
    const t_cmip_board lines = ZVQ_board_fictive_type(static_cast<t_cmip_board>(board_type), cpl_z);
    if (lines != no_board) {
        // The virtual board's position and type replace those of the ZVQ board in the read. When
        // the database has no such virtual board, the ZVQ board's own are used below.
        const int position = ZVQ_get_virtual_position_from_database(rack, board, lines);
        if (position != nowhere) return read_parameters(rack, position, lines, defaults_only, values);
    }
    return read_parameters(rack, board, board_type, defaults_only, values);
}

int ReadOneParam(int rack, int board, int index, int &value) {
    const int type = varcpl_rout[rack][board].cpl_type;
    const int count = type_of_board(static_cast<t_cmip_board>(type)).parameters;
    value = 0;
    // Checked before the type's lack of parameters: for such a type index 149 answers
    // without_parameters and 150 no_such_parameter.
    if (index < 0 || index >= (count == 0 ? parameters_of_most_boards : count)) return no_such_parameter;
    if (count == 0) return without_parameters;
    std::int16_t stored = 0;
    if (!has_defaults_only(rack, board) &&
        sql2("SELECT val INTO FROM CPLDYN WHERE rack = ? AND board = ? AND idx = ?;", {stored},
             {rack, board, index}) == 0) {
        value = stored;
        return parameters_done;
    }
    // Reached also when CPLDYN has no row for the index or cannot be read. Only an error here is
    // reported; a missing default gives 255 and counts as done.
    const int code =
        sql2("SELECT val INTO FROM CPLDEF WHERE typ_cpl = ? AND idx = ?;", {stored}, {type, index});
    if (code < 0) return parameters_lost;
    value = code == 0 ? stored : no_default;
    return parameters_done;
}
