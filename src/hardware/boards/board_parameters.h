// The parameters that are downloaded to a board: values of one byte, of the board itself or of its type.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "hardware/board_config.h"
#include "hardware/board_types.h"

inline remanent_table<bounded_array<std::uint8_t *, 0, last_coupler>> ParamInitDyn;  // null: it has none
void fill_empty_ParamInitDyn();

inline bool IsCplDyn(t_cmip_board type) { return type_of_board(type).parameters != 0; }
constexpr int most_dynamic_parameters = 300;
inline int MaxDynParam(t_cmip_board type) {
    constexpr int usual = 150;
    return IsCplDyn(type) ? type_of_board(type).parameters : usual;
}

// The rows of CPLDEF and CPLDYN, each table read once when it is first asked for.
class board_parameter_rows {
  public:
    board_parameter_rows();
    ~board_parameter_rows();

    // The parameters of a type of board; when it has none all are 255. False when some are missing or too
    // many.
    bool RechInCplDef(t_cmip_board type, std::span<std::uint8_t> values, creation_error &error);
    // The parameters of one board. False unless it has them all.
    bool RechInCplDyn(int crystal, int coupler, std::span<std::uint8_t> values, creation_error &error);

  private:
    struct grouped_rows;
    std::unique_ptr<grouped_rows> of_types_, of_boards_;
};

// Stores the parameters of a position; false, with a code, when it does not exist or memory is exhausted.
bool MajParamInitDyn(int crystal, int coupler, std::span<const std::uint8_t> values, creation_error &error);

// Asked by the running exchange.

// The position has no parameters any more.
void UnParamInitDynVide(int crystal, int coupler);

// Boards of these types cannot take over each other's parameters.
bool IsCpldynDifferent(t_cmip_board from, t_cmip_board to);

// Terminals that have something on them.
int get_used_eqpt_count(int crystal, int coupler);
struct equipped_terminals {
    int jq_used = 0, jq_total = 0, z_used = 0, z_total = 0;
};
equipped_terminals get_migrated_JQZ_user_count();
