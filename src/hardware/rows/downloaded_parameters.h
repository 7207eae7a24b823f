// The parameters that are downloaded to a board, as the database has them: those of its type (CPLDEF), and
// its own where they differ (CPLDYN). A parameter is a byte.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

// Asked by the running exchange.

// What the functions below answer, besides the codes of the database.
enum parameters_read {
    parameters_done = 0,
    no_such_parameter = 1,
    parameters_lost = 183,  // neither table could be read
    defaults_lost = 184,
    without_parameters = 185  // such a board has none
};

// ReadDefParam reads CPLDEF, ReadDynParam CPLDYN. They fill all values, or none: with 255 for a type without
// defaults, with 0 for a board without its own, which answers 100.
int ReadDefParam(int board_type, std::span<std::uint8_t> values);
int ReadDynParam(int rack, int board, std::span<std::uint8_t> values);

// All parameters of the board at the position; 0 when they cannot be had.
int ReadParam(int rack, int board, std::vector<std::uint8_t> &values);
// All parameters of a board of this type that is going to stand at the position.
int ReadParamInitDyn(int rack, int board, int board_type, bool defaults_only,
                     std::vector<std::uint8_t> &values);
int ReadOneParam(int rack, int board, int index, int &value);
