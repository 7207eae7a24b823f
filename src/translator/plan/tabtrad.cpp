#include "translator/plan/tabtrad.h"

#include <string>
#include <string_view>
#include <vector>

#include "check/maxima.h"
#include "schema/numbering.h"
#include "translator/number_classes.h"

namespace {

constexpr std::uint16_t any_subtype = 65535;

struct known_kind {
    std::uint8_t type;
    std::uint16_t first_subtype, last_subtype;
    int infos = 65536;  // info stays below
};

constexpr known_kind known_kinds[] = {
    {tsl_local, 0, 7},
    {tsl_local, 13, 19},
    {tsl_prefix, 0, 0, 18},
    {tsl_prefix, 1, 1, 3},
    {tsl_prefix, 2, 2, 44},
    {tsl_prefix, 3, 3, 45},
    {tsl_prefix, 4, 4, 10},
    {tsl_suffix, 0, 14},
    {tsl_suffix, 16, 16},
    {tsl_data, 0, 4},
    {tsl_data, 6, 6},
    {4, 0, 0, 2},
    {tsl_equipment, 0, any_subtype},
    {tsl_network, 0, any_subtype},
    {tsl_network_prefix, 0, any_subtype},
    {tsl_service, 0, 0, 2},
    {tsl_service, 1, 14},
    {tsl_service, 16, 26},
    {tsl_service, 28, 28},
    {tsl_route, 0, 13},
    {tsl_x25, 0, 3},
    {tsl_vpn, 0, 5},
    {tsl_direct_route, 0, any_subtype},
    {tsl_called_filter, 0, any_subtype},
    {tsl_entity, 0, any_subtype},
    {17, 0, any_subtype},
};

// Entries that the tables of prefixes leave out.
bool is_unused_prefix(int group, int entry) {
    return (group == ext_prefx_group && (entry == 14 || entry == 15)) ||
           (group == poste_prefx_group && entry == 38);
}

bool is_known(int type, int subtype, int info) {
    if (type == tsl_prefix && is_unused_prefix(subtype, info)) return false;
    for (const known_kind &kind : known_kinds)
        if (type == kind.type && static_cast<std::uint16_t>(subtype) >= kind.first_subtype &&
            static_cast<std::uint16_t>(subtype) <= kind.last_subtype)
            return static_cast<std::uint16_t>(info) < kind.infos;
    return false;
}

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
    exchange(subtype, status.subtype);
    exchange(info, status.info);
    exchange(ext3, status.ext3);
    exchange(ext5, status.aux5);
    if (type == tsl_open_network_prefix && !to_status) type = tsl_network_prefix;
    if (apl < common_plan || apl >= no_application || !is_known(type, subtype, info)) return 0;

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
            exchange(ext1, status.aux3);
            exchange(ext7, status.aux4);
            break;
        case tsl_service:
            if (subtype == service_equivalent && to_status) status.target = ext6;
            if (subtype == service_equivalent && !to_status) {
                if (status.target.Get_Length() > 10) return 0;
                status.target.Copy_Number(ext6);
            }
            exchange(ext1, status.aux4);
            break;
        case tsl_route:
            exchange(ext7, status.aux3);
            exchange(ext1, status.aux4);
            break;
        case tsl_network:
        case tsl_network_prefix:
            exchange(ext1, status.aux4);
            // A number of networked call distribution keeps its length, whatever it is.
            if (to_status && ext1 == any_length && !(type == tsl_network && ext3 == remote_ccdn))
                status.type = tsl_open_network_prefix;
            if (status.type == tsl_open_network_prefix) ext1 = any_length;
            break;
        case tsl_direct_route:
            exchange(ext1, status.aux4);
            break;
        case tsl_called_filter:
        case tsl_entity:
        case 17:
            status.subtype = 0;  // there is one kind only, whatever the column says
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
