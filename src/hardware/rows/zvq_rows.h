// The rows of the virtual boards that a ZVQ board brings along.
#pragma once

#include "schema/boards.h"

// Asked by the running exchange.

enum class row_change { update = 5, insert = 7, remove = 8 };

// Writes or removes the row of one virtual board, or changes those of all that the ZVQ board has. What is
// common to both boards is taken over. 10 when the model does not know the virtual boards.
int ZVQ_update_cql_virtual(int type, int crystal, int coupler, const hardconf_table &zvq, row_change change);
int ZVQ_update_cql_all_virtuals(const hardconf_table &zvq, row_change change);

// Where the virtual board of this type stands, `nowhere` when the database has none.
int ZVQ_get_virtual_position_from_database(int crystal, int coupler, int type);
