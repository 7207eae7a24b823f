// From the top: what follows the text of each incident, the line that is printed, and the functions that the
// loaders call.
#include "base/incidents.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "base/fixed_file.h"
#include "base/text.h"

namespace {

// What follows an incident's text.
enum class form {
    // Also the shape that both forms of sgnalinc assume for a code without a row in the table,
    // with an empty text before it.
    numbers,    // the three numbers
    table,      // the name of table info2, and info3
    file,       // the name of file info1, the system error info2 and the operation info3
    text,       // the text of the payload
    download,   // the payload of a phone file's error
    exception,  // the payload of a fault
    // Composed by report_row. Handed to sgnalinc directly, such a code prints its numbers or bytes
    // without its text.
    row         // table, key and details
};

struct incident {
    incident_code code;
    form shape;
    // Printed directly before what follows, so that a space or "=" at its end belongs to it. The
    // texts of rows have neither, because report_row goes on with ", Table ".
    const char *text;
};

// An incident that is not listed prints its three numbers, or the first twelve bytes of its payload.
constexpr incident incidents[] = {
    {incident_file, form::file, "FILE "},
    {incident_no_dpnss_prefix, form::text, "DPNSS Prefix Missing. "},
    {incident_w148_wrong_crystal, form::numbers, "W148 coupler registred in a wrong crystal appli="},
    {incident_w148_wrong_type, form::numbers, "Wrong type of W148 coupler appli="},
    {incident_phone_file, form::download, "KTXA Dow: file "},
    {incident_unreadable, form::table, "ERROR READING "},
    {incident_inconsistent, form::table, "DATA INCONSISTENCY "},
    {incident_no_memory, form::table, "MEMORY ALLOCATION FAILURE "},
    {incident_translator_inconsistent, form::numbers, "TRANSLATOR INCONSISTENCY "},
    {incident_no_resource, form::numbers, "NO MORE RESSOURCE AVAILABLE "},
    {incident_internal_error, form::numbers, "INTERNAL ERROR "},
    {incident_translator_problem, form::text, "TRANSLATOR PROBLEM for mcdu "},
    {incident_exception, form::exception, "EXCEPTION "},
    {incident_not_on_pc, form::row, "NT INCOMPATIBILITY"},
    {incident_configuration, form::numbers, "CONFIGURATION INCONSISTENCY (use cfgUpdate) "},
    {incident_not_enough_accesses, form::text, "Not enough access "},
    {incident_row_inconsistent, form::row, "DATA INCONSISTENCY"},
    {incident_row_exception, form::row, "INSTANCE EXCEPTION"},
    {incident_row_no_memory, form::row, "LACK OF MEMORY"},
};

// Indexed by file_operation, so the order must follow that enum. Its last value, start, has no
// text here and is printed as "info3=6".
constexpr const char *file_operations[] = {"open", "read", "write", "line too long", "seek", "unlink"};

// Returns null for a code that is not listed. Both forms of sgnalinc then fall back to bare
// numbers, while report_row reads the text at once and so needs its codes to stay listed.
const incident *find_incident(incident_code code) {
    const auto found =
        std::find_if(std::begin(incidents), std::end(incidents), [&](auto &i) { return i.code == code; });
    return found == std::end(incidents) ? nullptr : found;
}

// The line leaves in one piece, so that a fault while it is composed leaves no half line. Texts of rows stand
// in it.
void print_incident(incident_code code, const std::string &text) {
    // The newline is added after printable, which turns one inside the text into \x0a; a line
    // break in a row's text therefore cannot start a second line.
    std::fputs((formatted("ERROR %d : ", code) + printable(text) + "\n").c_str(), stdout);
}

std::string printInfo(const incident_detail &detail) {
    const std::string name = detail.name;
    // Tested before the value is cut to 16 bits: -1 means that there is no value, whereas 65535 is
    // printed as "=-1".
    if (detail.value == -1) return name.empty() ? "" : name + " ";
    // The cast keeps the low 16 bits: 70000 is printed as 70000 - 65536 = 4464.
    return name + (name.empty() ? "" : "=") + formatted("%d ", static_cast<short>(detail.value));
}

// Counts the lines of report_row alone; incidents that go through sgnalinc leave it unchanged.
unsigned rows_reported = 0;

void report_row(incident_code code, reported_table table, const std::string &key, const incident_value &value,
                incident_details details) {
    std::string line = find_incident(code)->text + (", Table " + AffNomTable(table.number)) + ", ";
    // Empty only when it comes from sgnalinc_longjmp, as the other callers put "cause" in its
    // place; the value then stands alone.
    if (!key.empty()) line += key + "=";
    line += std::string(value.c_str()) + " ";
    for (const incident_detail &detail : details) line += printInfo(detail);
    print_incident(code, line);
    ++rows_reported;
}

// The key must not be null, since its first character is read.
std::string key_or_cause(const char *key) { return *key == '\0' ? "cause" : key; }

// Payload fields are little-endian but for the program counter, which is printed byte by byte.
int number_at(const t_infos_inc &infos, int offset) {
    const unsigned char *byte = infos.bytes + offset;
    // The highest byte is made unsigned before it moves to bits 24 to 31, where a value of 128 or
    // more would not fit an int. Bytes 11, 0, 0, 0 give 11; four bytes of 255 give -1.
    return static_cast<int>(byte[0] | byte[1] << 8 | byte[2] << 16 | static_cast<unsigned>(byte[3]) << 24);
}

std::string text_at(const t_infos_inc &infos, int offset, int length) {
    const char *text = reinterpret_cast<const char *>(infos.bytes) + offset;
    // A text that fills its field has no zero behind it; strnlen then stops at the field's length.
    return std::string(text, strnlen(text, length));
}

}  // namespace

// A number in nameless_tables gets no name even if numbered_tables has one. The substitute has at
// least two digits and ends with a space: 276 gives "No 276 ", -1 gives "No -01 ".
std::string AffNomTable(int table) {
    const bool nameless = std::ranges::count(nameless_tables, table) > 0;
    const auto found = std::ranges::find(numbered_tables, table, &numbered_table::number);
    if (nameless || found == std::end(numbered_tables)) return formatted("No %2.2d ", table);
    return std::string(found->name);
}

unsigned reported_rows() { return rows_reported; }

// The bytes are zero beforehand and the last is never written, so that the text always ends within
// the payload. Of 70 digits, 63 are kept.
t_infos_inc::t_infos_inc(const char *text) { std::memcpy(bytes, text, strnlen(text, sizeof bytes - 1)); }

void sgnalinc(int, incident_code code, int info1, int info2, int info3) {
    const incident *known = find_incident(code);
    const std::string text = known ? known->text : "";
    switch (known ? known->shape : form::numbers) {
        case form::file: {
            // Callers may pass a number outside the table: -1 is printed as "info3=-1" instead of
            // being used as an index.
            const bool named = info3 >= 0 && info3 < static_cast<int>(std::size(file_operations));
            return print_incident(code, text + AffNomTable(info1) + formatted(" errno=%d ", info2) +
                                            (named ? file_operations[info3] : formatted("info3=%d", info3)));
        }
        // The table's number is expected in info2; info1 is not printed.
        case form::table:
            return print_incident(code, text + AffNomTable(info2) + formatted(" info3=%d", info3));
        case form::numbers:
            return print_incident(code, text + formatted("%d %d %d", info1, info2, info3));
        default:  // its text goes with a payload
            return print_incident(code, formatted("%d %d %d", info1, info2, info3));
    }
}

void sgnalinc(int, incident_code code, const t_infos_inc &infos) {
    const incident *known = find_incident(code);
    const std::string text = known ? known->text : "";
    const unsigned char *byte = infos.bytes;
    switch (known ? known->shape : form::numbers) {
        case form::text:
            return print_incident(code, text + text_at(infos, 0, sizeof infos.bytes));
        case form::exception:
            // The function's name has bytes 0 to 27, the program counter 28 to 31, and the number
            // printed first starts at 52. Counter bytes 01 00 00 ab appear as 0x010000ab.
            return print_incident(code, text + formatted("%d, function %s, PC = 0x%02x%02x%02x%02x",
                                                         number_at(infos, 52), text_at(infos, 0, 28).c_str(),
                                                         byte[28], byte[29], byte[30], byte[31]));
        case form::download:
            // Texts of up to four characters start at 0 and 7, single numbers are bytes 4 and 5,
            // and errno starts at 24. Short texts are padded, "AB" to "AB" and two spaces.
            return print_incident(code, text + formatted("%-4s ope %d, format error %d errno %d (%-4s)",
                                                         text_at(infos, 0, 4).c_str(), byte[4], byte[5],
                                                         number_at(infos, 24), text_at(infos, 7, 4).c_str()));
        default: {
            std::string bytes;
            // Each byte is printed as a signed decimal, 255 as -1 and a character as its code: the
            // text "12" gives 49 50 and ten zeros.
            for (int i = 0; i < 12; ++i)
                bytes += formatted(i == 0 ? "%d" : " %d", static_cast<signed char>(byte[i]));
            return print_incident(code, bytes);
        }
    }
}

void report_unreadable(reported_table table, int info) {
    sgnalinc(2, incident_unreadable, 0, table.number, info);
}

void report_inconsistent(reported_table table, int info) {
    sgnalinc(2, incident_inconsistent, 0, table.number, info);
}

void report_no_memory(reported_table table, int info) {
    sgnalinc(2, incident_no_memory, 0, table.number, info);
}

void report_file_error(reported_table file, int error, file_operation operation) {
    // The number goes into info1, where form::file looks for it, unlike the three table reports
    // above.
    sgnalinc(2, incident_file, file.number, error, static_cast<int>(operation));
}

void sgnalinc_trad(incident_code code, const char *text) { sgnalinc(2, code, t_infos_inc(text)); }

void sendinci(int severity, incident_code code, const char *text) {
    // Any other code is dropped without a line.
    if (code == incident_dect_insertion) sgnalinc(severity, code, t_infos_inc(text));
}

void sgnalinc_data_inconsistent(reported_table table, const char *key, const incident_value &value,
                                incident_details details) {
    report_row(incident_row_inconsistent, table, key_or_cause(key), value, details);
}

void sgnalinc_data_inconsistent(reported_table table, const char *text, int value1, int value2, int value3) {
    // value1 becomes the key's value and is printed even when it is -1. The other two become
    // details without a name, which printInfo leaves out at -1: 5, 2, 3 ends the line with "5 2 3
    // ".
    sgnalinc_data_inconsistent(table, text, value1, {{"", value2}, {"", value3}});
}

void sgnalinc_longjmp(reported_table table, const char *key, const incident_value &value,
                      incident_details details) {
    report_row(incident_row_exception, table, key, value, details);
}

void sgnalinc_newtel(reported_table table, const char *key, const incident_value &value,
                     incident_details details) {
    report_row(incident_row_no_memory, table, key_or_cause(key), value, details);
}

// There is no table to name, so that -1 makes the line say "Table No -01 ".
void sgnalinc_newtel_function(const char *function) { sgnalinc_newtel(-1, "function", function); }

void sgnalinc_newtel_pointer(const char *name) { sgnalinc_newtel(-1, "pointer", name); }

void sgnalinc_WinNT_error(reported_table table, const char *key, const incident_value &value,
                          incident_details details) {
    report_row(incident_not_on_pc, table, key_or_cause(key), value, details);
}

void sgnalinc_error_mao(short code, const char *table, short value1, short value2, short value3,
                        short value4) {
    // The name takes bytes 0 to 18 and is cut there; the five 32-bit numbers take bytes 40 to 59.
    // Both fit into the 64 bytes without touching.
    constexpr std::size_t longest_name = 19, numbers_at = 40;
    fixed_record payload(sizeof(t_infos_inc::bytes));
    std::string_view(table).copy(payload.data(), longest_name);
    payload.put<std::int32_t>(numbers_at, {code, value1, value2, value3, value4});
    t_infos_inc infos;
    std::copy(payload.bytes().begin(), payload.bytes().end(), infos.bytes);
    sgnalinc(2, incident_management_error, infos);
}
