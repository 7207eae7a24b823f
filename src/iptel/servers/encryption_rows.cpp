/*
 * Answers questions about encryption from the database, keeping no copy, so a call sees the tables
 * as they stand. Most functions hand a statement and its values to counts_any, which turns the
 * count, a failed statement or a quote into one bool. getCryptBoxType and secureByItself also read
 * a column, and isThereAnotherSecuredScs walks a cursor.
 */
#include "iptel/servers/encryption_rows.h"

#include "base/trace.h"
#include "hardware/board_types.h"
#include "iptel/cs_addresses.h"
#include "iptel/servers/encryption_boxes.h"
#include "iptel/servers/server_rows.h"
#include "sql/quotes.h"
#include "sql/sql.h"

namespace {

bool is_null(std::string address) { return isNullAddress(address); }

// A quote in a value means false before the database is asked. The status is tested before the
// count, so a failed statement reads as no row.
bool counts_any(const char *statement, sql_values values) {
    for (std::size_t i = 0; i < values.size(); ++i)
        if (any_has_quote(values[i].characters)) return false;
    std::int32_t rows = 0;
    return sql1(statement, values, &rows) == sql_done && rows > 0;
}

// Takes rows of SCSADDR whatever their Type and stops at the first address that isSecuredAddress
// finds in CRYPADDR.
bool finds_secured_server_but(const std::string &address) {
    if (sql1("DECLARE SCSADDR_CUR CURSOR FOR SELECT IPAddress FROM SCSADDR WHERE IPAddress <> ?;",
             {address}) != sql_done)
        return false;
    bool secured = false;
    if (sql1("OPEN SCSADDR_CUR;") == sql_done)
        for (char other[48]; !secured && sql2("FETCH SCSADDR_CUR INTO;", {other}) == sql_done;)
            secured = isSecuredAddress(other);
    // Runs also after a failed OPEN or an early stop, because the next call declares the same
    // cursor name again.
    sql1("RELEASE SCSADDR_CUR;");
    return secured;
}

bool traced(const char *question, bool answer) {
    Trace("%s ? %s", question, answer ? "Yes" : "No");
    return answer;
}

}  // namespace

bool getCryptBoxType(std::int16_t *type, const std::string &box) {
    return !is_null(box) && !any_has_quote(box) &&
           sql2("SELECT type INTO FROM CRYPBOX WHERE boxipad = ?;", {*type}, {box}) == sql_done;
}

// An application can name the box in either of two columns, hence `box` twice. CRYPAPPL is asked
// when CRYPADDR gives no hit.
bool isCryptBoxUsed(const std::string &box) {
    return !is_null(box) &&
           (counts_any("SELECT COUNT(*) FROM CRYPADDR WHERE boxipad = ?;", {box}) ||
            counts_any("SELECT COUNT(*) FROM CRYPAPPL WHERE boxipad1 = ? OR boxipad2 = ?;", {box, box}));
}

bool doCryptBoxExist(const std::string &box) {
    return !is_null(box) && counts_any("SELECT COUNT(*) FROM CRYPBOX WHERE boxipad = ?;", {box});
}

bool isBTCS(const std::string &box) {
    constexpr int box_of_call_server = 1;
    return counts_any("SELECT COUNT(*) FROM CRYPBOX WHERE boxipad = ? AND type = ?;",
                      {box, box_of_call_server});
}

// An address may have several rows: with one of type 5 and one of type 0, both this and
// doHostExist say true.
bool doAddressExist(const std::string &address) {
    return counts_any("SELECT COUNT(*) FROM CRYPADDR WHERE type <> ? AND csipad = ?;",
                      {int{protected_host}, address});
}

bool doHostExist(const std::string &address) {
    return counts_any("SELECT COUNT(*) FROM CRYPADDR WHERE type = ? AND csipad = ?;",
                      {int{protected_host}, address});
}

bool doLinkExist(const std::string &ipad1, const std::string &boxipad1, const std::string &ipad2,
                 const std::string &boxipad2) {
    return counts_any(
        "SELECT COUNT(*) FROM CRYPAPPL WHERE ipad1 = ? AND boxipad1 = ? AND ipad2 = ? AND boxipad2 = ?;",
        {ipad1, boxipad1, ipad2, boxipad2});
}

bool isCPUAddress(const std::string &address) {
    return counts_any("SELECT COUNT(*) FROM CRYPADDR WHERE csipad = ? AND (type = 0 OR type = 1);",
                      {address});
}

bool isSecuredAddress(const std::string &address) {
    return counts_any("SELECT COUNT(*) FROM CRYPADDR WHERE csipad = ?;", {address});
}

// Rows without a position are passed over, so that a call server's row does not hide the one of
// its board. Position 203 becomes crystal 2, coupler 3, where HARDCONF must hold a peldu3_board.
bool secureByItself(const std::string &address) {
    if (is_null(address) || any_has_quote(address)) return false;
    // Still no_position after the query means that no row was found.
    std::int16_t position = no_position;
    sql2("SELECT position INTO FROM CRYPADDR WHERE csipad = ? AND position <> ?;", {position},
         {address, no_position});
    return position != no_position &&
           counts_any("SELECT COUNT(*) FROM HARDCONF WHERE crystal = ? AND cpl_nb = ? AND cpl_type = ?;",
                      {crystal_of_position(position), coupler_of_position(position), peldu3_board});
}

bool isScsAddress(const std::string &address) {
    return traced("isScsAddress", counts_any("SELECT COUNT(*) FROM SCSADDR WHERE IPAddress = ? AND Type = ?;",
                                             {address, int{passive_server_row}}));
}

bool isThereAnotherSecuredScs(const std::string &address) {
    return traced("isThereAnotherSecuredScs", !any_has_quote(address) && finds_secured_server_but(address));
}
