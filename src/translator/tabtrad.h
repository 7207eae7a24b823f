// The rows of the numbering plan (TABTRAD) and of the suffixes (TABSUFF): what they say, and statements on
// them.
#pragma once

#include <cstdint>

#include "sql/sql.h"
#include "translator/tsl_status.h"

struct translator_table;

// One row of TABTRAD but for its number.
struct c_Tsl_Cql_Status {
    std::int16_t domain = 0;
    std::int16_t apl = no_application;
    std::int16_t type = 0;
    std::int16_t subtype = 0;
    std::int16_t info = 0;
    std::int16_t ext1 = 0, ext2 = 0, ext3 = 0, ext4 = 0, ext5 = 0;
    char ext6[11] = {};
    std::int16_t ext7 = 0, ext8 = 0, ext9 = 0, ext10 = 0, ext11 = 0;

    c_Tsl_Cql_Status() = default;
    explicit c_Tsl_Cql_Status(const translator_table &row);
    void Reset() { *this = {}; }

    // Converts this row into what the number designates (`to_status` 1), or the reverse (0). 0 when that is
    // nothing that a number can designate.
    int CVT_Status_To_CQLVar(c_Tsl_Global_Status &status, int to_status);
};

// All answer the code of the database; with `commit`, that of the commit when the statement itself succeeded.
// A condition is constant text with a "?" for each value.
int Insert_Into_TABTRAD(const char *number, const c_Tsl_Cql_Status &row, bool commit);
int Insert_Into_TABTRAD(const char *number, int apl, int type, int subtype, int info);
int Delete_From_TABTRAD(const char *where, bool commit, sql_values values = {});
