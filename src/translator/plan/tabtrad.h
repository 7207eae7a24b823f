// The rows of the numbering plan (TABTRAD) and of the suffixes (TABSUFF): what they say, and statements on
// them.
#pragma once

#include <cstdint>
#include <string>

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

    // What the row says of its number, and the reverse. False when that is nothing that a number can
    // designate.
    bool CVT_CQLVar_To_Status(c_Tsl_Global_Status &status) const;
    bool CVT_Status_To_CQLVar(const c_Tsl_Global_Status &status);
};

// All answer the code of the database. With `commit`, a statement that succeeded is committed, and the code
// is that of the commit. A condition is constant text with a "?" for each of its values.
int Insert_Into_TABTRAD(const char *number, const c_Tsl_Cql_Status &row, bool commit);
int Insert_Into_TABTRAD(const char *number, int apl, int type, int subtype, int info);
int Delete_From_TABTRAD(const char *where, bool commit, sql_values values = {});
int Commit_Transaction();

// Asked by the running exchange.

int Insert_Into_TABSUFF(const char *number, int apl, int type, int subtype, bool commit);
int Delete_From_TABSUFF(const char *where, bool commit, sql_values values = {});

// Changes the columns of the mask in every row that meets the condition; 0 also when none does.
enum tabtrad_column : unsigned {
    tabtrad_domain = 0x1,
    tabtrad_apl = 0x2,
    tabtrad_number = 0x4,
    tabtrad_type = 0x8,
    tabtrad_subtype = 0x10,
    tabtrad_info = 0x20,
    tabtrad_ext1 = 0x40,  // ext2 to ext11 have the bits after it
};
int Update_Into_TABTRAD(const char *where, const char *number, const c_Tsl_Cql_Status &row, unsigned mask,
                        sql_values values = {});
// When the mask leaves the number out, `number` receives that of the last row changed.
int Update_Into_TABSUFF(const char *where, std::string &number, int apl, int type, int subtype, unsigned mask,
                        sql_values values = {});

// Replaces a number by another one that designates just the same; empties it when there is none.
int Get_Synonym(std::string &number, const c_Tsl_Cql_Status &row);

int Connect_To_Server(int connection);
int Disconnect_From_Server();  // rolls back what is open
int Rollback_Transaction();
