// What a row says of its number, and the reverse; then the statements on the two tables.
#include "translator/plan/tabtrad.h"

#include <string>
#include <string_view>
#include <vector>

#include "check/maxima.h"
#include "schema/numbering.h"
#include "translator/answer_kinds.h"
#include "translator/number_classes.h"

namespace {

// Entries that the tables of prefixes leave out.
bool is_unused_prefix(int group, int entry) {
    return (group == ext_prefx_group && (entry == 14 || entry == 15)) ||
           (group == poste_prefx_group && entry == 38);
}

// Null for what no row can designate.
const answer_kind *kind_of_row(int type, std::uint16_t subtype, std::uint16_t info) {
    // The columns are signed and these parameters are not: an info of -219 arrives as 65317, so it
    // is compared as a large value and not as a negative one.
    if (type == tsl_prefix && is_unused_prefix(subtype, info)) return nullptr;
    const answer_kind *kind = kind_of_answer(type, subtype);
    if (kind == nullptr || kind->has(answer_kind::answers_only)) return nullptr;
    // Compared with the whole of `entry`, so that having just some of its bits is not enough.
    const bool names_entry = (kind->fields & answer_kind::entry) == answer_kind::entry;
    return names_entry && !is_below(kind->infos, info) ? nullptr : kind;
}

// Of these there is one kind only, whatever the column says.
bool has_subtypes(int type) { return type != tsl_called_filter && type != tsl_entity && type != 17; }

// Two ranges of 250 stations behind the configured ones stand for members of groups: in the plan such a
// number has its place in the range, and ext7 says which one.
constexpr int pseudo_stations = 250;
// With 100 stations, 10 customers and 5 members the first range begins at 198 and the second at
// 448.
int first_pseudo_station(int range) {
    return currMaxStation + currMaxCustomer + currMaxMember + 83 + (range - 1) * pseudo_stations;
}

}  // namespace

c_Tsl_Cql_Status::c_Tsl_Cql_Status(const translator_table &row)
    : domain(row.domain),
      apl(row.apl),
      type(row.type),
      subtype(row.subtype),
      info(row.info),
      ext1(row.ext1),
      ext2(row.ext2),
      ext3(row.ext3),
      ext4(row.ext4),
      ext5(row.ext5),
      ext7(row.ext7),
      ext8(row.ext8),
      ext9(row.ext9),
      ext10(row.ext10),
      ext11(row.ext11) {
    // copy() writes no terminator; the last character stays zero from the initializer of ext6. A
    // longer text is cut to 10 characters.
    std::string_view(row.ext6.c_str()).copy(ext6, sizeof ext6 - 1);
}

// Refusals come before the first assignment, so `status` is unchanged when the answer is false.
// When it is true, fields that the kind does not use keep their former value; a caller that reads
// them must pass a fresh status.
bool c_Tsl_Cql_Status::CVT_CQLVar_To_Status(c_Tsl_Global_Status &status) const {
    const answer_kind *kind = kind_of_row(type, subtype, info);
    if (apl < common_plan || apl >= no_application || kind == nullptr) return false;
    status.domain = byte(domain);
    status.apl = byte(apl);
    status.type = byte(type);
    status.subtype = has_subtypes(type) ? subtype : 0;
    status.ext2 = ext2;
    status.ext3 = byte(ext3);
    status.ext4 = ext4;
    status.aux5 = ext5;

    using enum answer_kind::field;
    if (kind->has(with_info | info_byte | dropped_info)) status.info = info;
    if (kind->has(with_aux1)) status.aux1 = ext1;
    if (kind->has(aux2_byte)) status.aux2 = ext2;
    // A VPN has the two columns the other way round. With ext1 34 and ext7 56, a route gets aux3
    // 56 and aux4 34, a VPN aux3 34 and aux4 56. CVT_Status_To_CQLVar has to make the same
    // exchange.
    if (kind->has(with_aux3)) status.aux3 = byte(type == tsl_vpn ? ext1 : ext7);
    if (kind->has(with_aux4 | aux4_byte)) status.aux4 = type == tsl_vpn ? ext7 : ext1;
    if (kind->has(with_target)) status.target = ext6;

    // Needs the info set above, which is the place in the range: place 249 of range 2 becomes
    // station 448 + 249 = 697 with the maxima of the example above.
    if (type == tsl_local && subtype == local_station && (ext7 == 1 || ext7 == 2))
        status.info += first_pseudo_station(ext7);
    // A number of networked call distribution keeps its length, whatever it is.
    const bool has_open_length = type == tsl_network_prefix || (type == tsl_network && ext3 != remote_ccdn);
    // ext1 is the length of the number here, and any_length makes the type an open one. The
    // reverse writes tsl_network_prefix for that type.
    if (has_open_length && ext1 == any_length) status.type = tsl_open_network_prefix;
    return true;
}

// Begins with a reset and fills only the columns of the kind, because Get_Synonym compares whole
// rows and a leftover value would hide a match. When the answer is false, the row may be partly
// filled.
bool c_Tsl_Cql_Status::CVT_Status_To_CQLVar(const c_Tsl_Global_Status &status) {
    Reset();
    domain = status.domain;
    apl = status.apl;
    type = status.type == tsl_open_network_prefix ? byte(tsl_network_prefix) : status.type;
    if (has_subtypes(type)) subtype = static_cast<std::int16_t>(status.subtype);
    ext2 = status.ext2;
    ext3 = status.ext3;
    ext4 = status.ext4;
    ext5 = static_cast<std::int16_t>(status.aux5);
    // Asks with the info of the answer, as the column is not filled yet and may stay 0 for this
    // kind.
    const answer_kind *kind = kind_of_row(type, subtype, status.info);
    if (apl >= no_application || kind == nullptr) return false;

    using enum answer_kind::field;
    if (kind->has(with_info | info_byte | dropped_info)) info = status.info;
    if (kind->has(with_aux1)) ext1 = static_cast<std::int16_t>(status.aux1);
    if (kind->has(aux2_byte)) ext2 = static_cast<std::int16_t>(status.aux2);
    if (kind->has(with_aux3)) (type == tsl_vpn ? ext1 : ext7) = status.aux3;
    if (kind->has(with_aux4 | aux4_byte))
        (type == tsl_vpn ? ext7 : ext1) = static_cast<std::int16_t>(status.aux4);
    if (kind->has(with_target)) {
        // ext6 needs one character for the terminator, so a target of 10 digits fits and one of 11
        // is refused.
        if (status.target.Get_Length() >= static_cast<int>(sizeof ext6)) return false;
        status.target.Copy_Number(ext6);
    }

    // Undoes the shift of the pseudo stations. Station 697 gives place 499 in range 1, which is
    // too high, and place 249 in range 2, so the row gets info 249 and ext7 2. The ranges do not
    // overlap, so at most one of them matches.
    for (const int range : {1, 2}) {
        const int place = status.info - first_pseudo_station(range);
        if (type != tsl_local || subtype != local_station || place < 0 || place >= pseudo_stations) continue;
        info = static_cast<std::int16_t>(place);
        ext7 = static_cast<std::int16_t>(range);
    }
    // Comes last to replace the length that aux4 may have put there; without any_length the row
    // would not be read back as open.
    if (status.type == tsl_open_network_prefix) ext1 = any_length;
    return true;
}

namespace {

// A statement that failed is not committed, and its own code is handed on.
int committed(int code, bool commit) { return code == sql_done && commit ? Commit_Transaction() : code; }

struct column_value {
    const char *column;
    sql_value value;
};

// The columns of a row in the order of the mask's bits.
std::vector<column_value> columns_of(const char *number, const c_Tsl_Cql_Status &row) {
    // The position is the bit in tabtrad_column: number is third and has 0x4, info is sixth and
    // has 0x20. A column moved here without its bit would make updates change the wrong one.
    return {{"domain", row.domain},   {"apl", row.apl},   {"number", number}, {"type", row.type},
            {"subtype", row.subtype}, {"info", row.info}, {"ext1", row.ext1}, {"ext2", row.ext2},
            {"ext3", row.ext3},       {"ext4", row.ext4}, {"ext5", row.ext5}, {"ext6", row.ext6},
            {"ext7", row.ext7},       {"ext8", row.ext8}, {"ext9", row.ext9}, {"ext10", row.ext10},
            {"ext11", row.ext11}};
}

int update(const char *table, const std::vector<column_value> &columns, unsigned mask, const char *where,
           sql_values conditions) {
    std::string assignments;
    std::vector<sql_value> values;
    for (std::size_t i = 0; i < columns.size(); ++i) {
        // Mask 0x24 picks the positions 2 and 5 and gives "number = ?, info = ?".
        if (!(mask >> i & 1)) continue;
        assignments += std::string(assignments.empty() ? "" : ", ") + columns[i].column + " = ?";
        values.push_back(columns[i].value);
    }
    // An empty mask would give a SET without columns, so no statement is sent and that counts as
    // success.
    if (assignments.empty()) return sql_done;
    // Values are bound in the order of the question marks, and those of WHERE stand behind those
    // of SET.
    for (std::size_t i = 0; i < conditions.size(); ++i) values.push_back(conditions[i]);
    const std::string statement = std::string("UPDATE ") + table + " SET " + assignments + " WHERE " + where;
    const int code = sql1(statement.c_str(), values);
    return code == sql_no_row ? int{sql_done} : code;
}

// Leaves `number` as it is when no row meets the condition.
int find_last_suffix(const char *where, sql_values values, std::string &number) {
    const std::string declaration =
        std::string("DECLARE TBTRDCUR CURSOR FOR SELECT number FROM TABSUFF WHERE ") + where;
    if (const int code = sql1(declaration.c_str(), values)) return code;
    if (const int code = sql1("OPEN TBTRDCUR")) return code;
    // Eight characters of a number and the terminator.
    char fetched[9];
    while (sql2("FETCH TBTRDCUR INTO", {fetched}) == sql_done) number = fetched;
    return sql1("CLOSE TBTRDCUR");
}

}  // namespace

int Insert_Into_TABTRAD(const char *number, const c_Tsl_Cql_Status &row, bool commit) {
    // Columns, question marks and values must agree in number and order; there are 17 of each.
    const int code = sql1(
        "INSERT INTO TABTRAD (number, domain, apl, type, subtype, info, ext1, ext2, ext3, ext4, ext5, "
        "ext6, ext7, ext8, ext9, ext10, ext11) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        {number, row.domain, row.apl, row.type, row.subtype, row.info, row.ext1, row.ext2, row.ext3, row.ext4,
         row.ext5, row.ext6, row.ext7, row.ext8, row.ext9, row.ext10, row.ext11});
    return committed(code, commit);
}

// Leaves the remaining columns at their defaults and does not commit; that is up to the caller.
int Insert_Into_TABTRAD(const char *number, int apl, int type, int subtype, int info) {
    c_Tsl_Cql_Status row;
    row.apl = static_cast<std::int16_t>(apl);
    row.type = static_cast<std::int16_t>(type);
    row.subtype = static_cast<std::int16_t>(subtype);
    row.info = static_cast<std::int16_t>(info);
    return Insert_Into_TABTRAD(number, row, false);
}

int Delete_From_TABTRAD(const char *where, bool commit, sql_values values) {
    // Unlike an update, a deletion that meets no row answers sql_no_row, and then nothing is
    // committed.
    return committed(sql1((std::string("DELETE FROM TABTRAD WHERE ") + where).c_str(), values), commit);
}

int Insert_Into_TABSUFF(const char *number, int apl, int type, int subtype, bool commit) {
    return committed(sql1("INSERT INTO TABSUFF (number, apl, type, subtype) VALUES (?, ?, ?, ?)",
                          {number, apl, type, subtype}),
                     commit);
}

int Delete_From_TABSUFF(const char *where, bool commit, sql_values values) {
    return committed(sql1((std::string("DELETE FROM TABSUFF WHERE ") + where).c_str(), values), commit);
}

int Update_Into_TABTRAD(const char *where, const char *number, const c_Tsl_Cql_Status &row, unsigned mask,
                        sql_values values) {
    return update("TABTRAD", columns_of(number, row), mask, where, values);
}

int Update_Into_TABSUFF(const char *where, std::string &number, int apl, int type, int subtype, unsigned mask,
                        sql_values values) {
    c_Tsl_Cql_Status row;
    row.apl = static_cast<std::int16_t>(apl);
    row.type = static_cast<std::int16_t>(type);
    row.subtype = static_cast<std::int16_t>(subtype);
    constexpr unsigned columns = tabtrad_apl | tabtrad_number | tabtrad_type | tabtrad_subtype;
    // Has to read the number before the update, which may change the very column that the
    // condition tests: after subtype 5 has become 6, "subtype = 5" finds nothing.
    if (!(mask & tabtrad_number))
        if (const int code = find_last_suffix(where, values, number)) return code;
    // Bits for columns other than these four are dropped.
    return update("TABSUFF", columns_of(number.c_str(), row), mask & columns, where, values);
}

int Get_Synonym(std::string &number, const c_Tsl_Cql_Status &row) {
    std::string statement = "SELECT number INTO FROM TABTRAD WHERE number <> ?";
    // The number is the first value because its question mark, the one after "<>", comes first;
    // the loop then adds a condition and a value for each other column.
    std::vector<sql_value> values{number};
    for (const auto &[column, value] : columns_of("", row)) {
        if (std::string_view(column) == "number") continue;
        statement += std::string(" AND ") + column + " = ?";
        values.push_back(value);
    }
    char synonym[9] = "";
    const int code = sql2(statement.c_str(), {synonym}, values);
    number = synonym;
    // No other number and more than one are both regular outcomes. `synonym` starts empty, which
    // is the answer when there is none.
    return code == sql_no_row || code == sql_several_rows ? int{sql_done} : code;
}

// Connection 3 gets the name "M3".
int Connect_To_Server(int connection) { return sqlConnect(".", ("M" + std::to_string(connection)).c_str()); }

int Disconnect_From_Server() {
    // Its code is ignored; the caller gets that of the disconnection.
    Rollback_Transaction();
    return sqlDisconnect();
}

int Commit_Transaction() { return sql1("COMMIT WORK"); }
int Rollback_Transaction() { return sql1("ROLLBACK WORK"); }
