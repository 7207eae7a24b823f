#include "translator/plan/tabtrad.h"

#include <string>
#include <string_view>
#include <vector>

#include "check/maxima.h"
#include "schema/numbering.h"
#include "translator/number_classes.h"

namespace {

constexpr std::uint16_t any_subtype = 65535;

// The columns that say something of a kind of number, beside those that all have.
enum used_column : std::uint8_t {
    no_more = 0,
    with_info = 1 << 0,
    ext1_is_aux4 = 1 << 1,
    ext7_is_aux3 = 1 << 2,
};

struct known_kind {
    std::uint8_t type;
    std::uint16_t first_subtype, last_subtype;
    int columns = with_info;
    int infos = 65536;  // info stays below
};

constexpr known_kind known_kinds[] = {
    {tsl_local, 0, 7},
    {tsl_local, 13, 18},
    {tsl_local, local_without_index, local_without_index, no_more},
    {tsl_prefix, 0, 0, with_info, 18},
    {tsl_prefix, 1, 1, with_info, 3},
    {tsl_prefix, 2, 2, with_info, 44},
    {tsl_prefix, 3, 3, with_info, 45},
    {tsl_prefix, 4, 4, with_info, 10},
    {tsl_suffix, 0, 14, no_more},
    {tsl_suffix, 16, 16, no_more},
    {tsl_data, 0, 4},
    {tsl_data, 6, 6, no_more},
    {4, 0, 0, with_info, 2},
    {tsl_equipment, 0, any_subtype},
    {tsl_network, 0, any_subtype, with_info | ext1_is_aux4},
    {tsl_network_prefix, 0, any_subtype, with_info | ext1_is_aux4},
    {tsl_service, 0, 0, with_info, 2},
    {tsl_service, 1, 3, no_more},
    {tsl_service, 4, 5},
    {tsl_service, 6, 6, no_more},
    {tsl_service, 7, 8},
    {tsl_service, 9, 9, no_more},
    {tsl_service, 10, 12},
    {tsl_service, 13, 14, no_more},
    {tsl_service, 16, 17, no_more},
    {tsl_service, 18, 18, with_info | ext1_is_aux4},
    {tsl_service, 19, 20},
    {tsl_service, 21, 21, no_more},
    {tsl_service, 22, 26},
    {tsl_service, 28, 28, no_more},
    {tsl_route, 0, 4, with_info | ext1_is_aux4},
    {tsl_route, 5, 6, with_info | ext1_is_aux4 | ext7_is_aux3},
    {tsl_route, 7, 10},
    {tsl_route, 11, 12, with_info | ext7_is_aux3},
    {tsl_route, 13, 13, with_info | ext1_is_aux4},
    {tsl_x25, 0, 3},
    {tsl_vpn, 0, 2, no_more},
    {tsl_vpn, 3, 5},
    {tsl_direct_route, 0, any_subtype, with_info | ext1_is_aux4},
    {tsl_called_filter, 0, any_subtype},
    {tsl_entity, 0, any_subtype},
    {17, 0, any_subtype, no_more},
};

// Entries that the tables of prefixes leave out.
bool is_unused_prefix(int group, int entry) {
    return (group == ext_prefx_group && (entry == 14 || entry == 15)) ||
           (group == poste_prefx_group && entry == 38);
}

// Null for what no number can designate.
const known_kind *kind_of(int type, std::uint16_t subtype, std::uint16_t info) {
    if (type == tsl_prefix && is_unused_prefix(subtype, info)) return nullptr;
    for (const known_kind &kind : known_kinds)
        if (type == kind.type && subtype >= kind.first_subtype && subtype <= kind.last_subtype)
            return info < kind.infos ? &kind : nullptr;
    return nullptr;
}

// Of these there is one kind only, whatever the column says.
bool has_subtypes(int type) { return type != tsl_called_filter && type != tsl_entity && type != 17; }

// Two ranges of 250 stations behind the configured ones stand for members of groups: in the plan such a
// number has its place in the range, and ext7 says which one.
constexpr int pseudo_stations = 250;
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
    std::string_view(row.ext6.c_str()).copy(ext6, sizeof ext6 - 1);
}

int c_Tsl_Cql_Status::CVT_Status_To_CQLVar(c_Tsl_Global_Status &status, int to_status) {
    const auto exchange = [to_status]<class Field>(std::int16_t &column, Field &field) {
        if (to_status)
            field = static_cast<Field>(column);
        else
            column = static_cast<std::int16_t>(field);
    };
    if (to_status) {
        status.ext2 = ext2;
        status.ext4 = ext4;
    } else {
        Reset();
        ext2 = status.ext2;
        ext4 = status.ext4;
    }
    exchange(domain, status.domain);
    exchange(apl, status.apl);
    exchange(type, status.type);
    if (has_subtypes(type))
        exchange(subtype, status.subtype);
    else if (to_status)
        status.subtype = 0;
    exchange(ext3, status.ext3);
    exchange(ext5, status.aux5);
    if (type == tsl_open_network_prefix && !to_status) type = tsl_network_prefix;
    const known_kind *kind = kind_of(type, subtype, to_status ? info : status.info);
    if (apl < common_plan || apl >= no_application || kind == nullptr) return 0;
    if (kind->columns & with_info) exchange(info, status.info);
    if (kind->columns & ext1_is_aux4) exchange(ext1, status.aux4);
    if (kind->columns & ext7_is_aux3) exchange(ext7, status.aux3);

    switch (type) {
        case tsl_local:
            if (subtype != local_station) break;
            if (to_status && (ext7 == 1 || ext7 == 2)) status.info += first_pseudo_station(ext7);
            for (const int range : {1, 2}) {
                const int place = info - first_pseudo_station(range);
                if (to_status || place < 0 || place >= pseudo_stations) continue;
                info = static_cast<std::int16_t>(place);
                ext7 = static_cast<std::int16_t>(range);
                break;
            }
            break;
        case tsl_equipment:
            exchange(ext1, status.aux1);
            exchange(ext2, status.aux2);
            break;
        case tsl_vpn:
            if (subtype != vpn_begins_here && subtype != vpn_begins_elsewhere) break;
            exchange(ext1, status.aux3);
            exchange(ext7, status.aux4);
            break;
        case tsl_service:
            if (subtype == service_equivalent && to_status) status.target = ext6;
            if (subtype == service_equivalent && !to_status) {
                if (status.target.Get_Length() > 10) return 0;
                status.target.Copy_Number(ext6);
            }
            break;
        case tsl_network:
        case tsl_network_prefix:
            // A number of networked call distribution keeps its length, whatever it is.
            if (to_status && ext1 == any_length && !(type == tsl_network && ext3 == remote_ccdn))
                status.type = tsl_open_network_prefix;
            if (status.type == tsl_open_network_prefix) ext1 = any_length;
            break;
    }
    return 1;
}

namespace {

int committed(int code, bool commit) { return code == sql_done && commit ? Commit_Transaction() : code; }

struct column_value {
    const char *column;
    sql_value value;
};

// The columns of a row in the order of the mask's bits.
std::vector<column_value> columns_of(const char *number, const c_Tsl_Cql_Status &row) {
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
        if (!(mask >> i & 1)) continue;
        assignments += std::string(assignments.empty() ? "" : ", ") + columns[i].column + " = ?";
        values.push_back(columns[i].value);
    }
    if (assignments.empty()) return sql_done;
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
    char fetched[9];
    while (sql2("FETCH TBTRDCUR INTO", {fetched}) == sql_done) number = fetched;
    return sql1("CLOSE TBTRDCUR");
}

}  // namespace

int Insert_Into_TABTRAD(const char *number, const c_Tsl_Cql_Status &row, bool commit) {
    const int code = sql1(
        "INSERT INTO TABTRAD (number, domain, apl, type, subtype, info, ext1, ext2, ext3, ext4, ext5, "
        "ext6, ext7, ext8, ext9, ext10, ext11) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        {number, row.domain, row.apl, row.type, row.subtype, row.info, row.ext1, row.ext2, row.ext3, row.ext4,
         row.ext5, row.ext6, row.ext7, row.ext8, row.ext9, row.ext10, row.ext11});
    return committed(code, commit);
}

int Insert_Into_TABTRAD(const char *number, int apl, int type, int subtype, int info) {
    c_Tsl_Cql_Status row;
    row.apl = static_cast<std::int16_t>(apl);
    row.type = static_cast<std::int16_t>(type);
    row.subtype = static_cast<std::int16_t>(subtype);
    row.info = static_cast<std::int16_t>(info);
    return Insert_Into_TABTRAD(number, row, false);
}

int Delete_From_TABTRAD(const char *where, bool commit, sql_values values) {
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
    if (!(mask & tabtrad_number))
        if (const int code = find_last_suffix(where, values, number)) return code;
    return update("TABSUFF", columns_of(number.c_str(), row), mask & columns, where, values);
}

int Get_Synonym(std::string &number, const c_Tsl_Cql_Status &row) {
    std::string statement = "SELECT number INTO FROM TABTRAD WHERE number <> ?";
    std::vector<sql_value> values{number};
    for (const auto &[column, value] : columns_of("", row)) {
        if (std::string_view(column) == "number") continue;
        statement += std::string(" AND ") + column + " = ?";
        values.push_back(value);
    }
    char synonym[9] = "";
    const int code = sql2(statement.c_str(), {synonym}, values);
    number = synonym;
    return code == sql_no_row || code == sql_several_rows ? int{sql_done} : code;
}

int Connect_To_Server(int connection) { return sqlConnect(".", ("M" + std::to_string(connection)).c_str()); }

int Disconnect_From_Server() {
    Rollback_Transaction();
    return sqlDisconnect();
}

int Commit_Transaction() { return sql1("COMMIT WORK"); }
int Rollback_Transaction() { return sql1("ROLLBACK WORK"); }
