#include "base/incidents.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

#include "base/text.h"

namespace {

// What follows an incident's text.
enum class form {
    numbers,    // the three numbers
    table,      // the name of table info2, and info3
    file,       // the name of file info1, the system error info2 and the operation info3
    text,       // the text of the payload
    download,   // the payload of a phone file's error
    exception,  // the payload of a fault
    row         // table, key and details
};

struct incident {
    short code;
    form shape;
    const char *text;
};

// An incident that is not listed prints its three numbers, or the first twelve bytes of its payload.
constexpr incident incidents[] = {
    {251, form::file, "FILE "},
    {1006, form::text, "DPNSS Prefix Missing. "},
    {1280, form::numbers, "W148 coupler registred in a wrong crystal appli="},
    {1281, form::numbers, "Wrong type of W148 coupler appli="},
    {1411, form::download, "KTXA Dow: file "},
    {2651, form::table, "ERROR READING "},
    {2656, form::table, "DATA INCONSISTENCY "},
    {2657, form::table, "MEMORY ALLOCATION FAILURE "},
    {2659, form::numbers, "TRANSLATOR INCONSISTENCY "},
    {2660, form::numbers, "NO MORE RESSOURCE AVAILABLE "},
    {2663, form::numbers, "INTERNAL ERROR "},
    {2671, form::text, "TRANSLATOR PROBLEM for mcdu "},
    {2675, form::exception, "EXCEPTION "},
    {2699, form::row, "NT INCOMPATIBILITY"},
    {2710, form::numbers, "CONFIGURATION INCONSISTENCY (use cfgUpdate) "},
    {2885, form::text, "Not enough access "},
    {4351, form::row, "DATA INCONSISTENCY"},
    {4352, form::row, "INSTANCE EXCEPTION"},
    {4353, form::row, "LACK OF MEMORY"},
};
constexpr int data_inconsistent = 4351, instance_exception = 4352, lack_of_memory = 4353,
              nt_incompatibility = 2699, dect_insertion = 1361;

constexpr const char *file_operations[] = {"open", "read", "write", "line too long", "seek", "unlink"};

const incident *find_incident(int code) {
    const auto found =
        std::find_if(std::begin(incidents), std::end(incidents), [&](auto &i) { return i.code == code; });
    return found == std::end(incidents) ? nullptr : found;
}

// The line leaves in one piece, so that a fault while it is composed leaves no half line.
void print_incident(int code, const std::string &text) {
    std::fputs((formatted("ERROR %d : ", code) + text + "\n").c_str(), stdout);
}

std::string printInfo(const incident_detail &detail) {
    const std::string name = detail.name;
    if (detail.value == -1) return name.empty() ? "" : name + " ";
    return name + (name.empty() ? "" : "=") + formatted("%d ", static_cast<short>(detail.value));
}

void report_row(int code, reported_table table, const std::string &key, const incident_value &value,
                incident_details details) {
    std::string line = find_incident(code)->text + (", Table " + AffNomTable(table.number)) + ", ";
    if (!key.empty()) line += key + "=";
    line += std::string(value.c_str()) + " ";
    for (const incident_detail &detail : details) line += printInfo(detail);
    print_incident(code, line);
}

std::string key_or_cause(const char *key) { return *key == '\0' ? "cause" : key; }

// Payload fields are little-endian but for the program counter, which is printed byte by byte.
int number_at(const t_infos_inc &infos, int offset) {
    const unsigned char *byte = infos.bytes + offset;
    return static_cast<int>(byte[0] | byte[1] << 8 | byte[2] << 16 | static_cast<unsigned>(byte[3]) << 24);
}

std::string text_at(const t_infos_inc &infos, int offset, int length) {
    const char *text = reinterpret_cast<const char *>(infos.bytes) + offset;
    return std::string(text, strnlen(text, length));
}

}  // namespace

std::string AffNomTable(int table) {
    const bool nameless = std::ranges::count(nameless_tables, table) > 0;
    const auto found = std::ranges::find(numbered_tables, table, &numbered_table::number);
    if (nameless || found == std::end(numbered_tables)) return formatted("No %2.2d ", table);
    return std::string(found->name);
}

t_infos_inc::t_infos_inc(const char *text) { std::memcpy(bytes, text, strnlen(text, sizeof bytes - 1)); }

void sgnalinc(int, int code, int info1, int info2, int info3) {
    const incident *known = find_incident(code);
    const std::string text = known ? known->text : "";
    switch (known ? known->shape : form::numbers) {
        case form::file: {
            const bool named = info3 >= 0 && info3 < static_cast<int>(std::size(file_operations));
            return print_incident(code, text + AffNomTable(info1) + formatted(" errno=%d ", info2) +
                                            (named ? file_operations[info3] : formatted("info3=%d", info3)));
        }
        case form::table:
            return print_incident(code, text + AffNomTable(info2) + formatted(" info3=%d", info3));
        case form::numbers:
            return print_incident(code, text + formatted("%d %d %d", info1, info2, info3));
        default:  // its text goes with a payload
            return print_incident(code, formatted("%d %d %d", info1, info2, info3));
    }
}

void sgnalinc(int, int code, const t_infos_inc &infos) {
    const incident *known = find_incident(code);
    const std::string text = known ? known->text : "";
    const unsigned char *byte = infos.bytes;
    switch (known ? known->shape : form::numbers) {
        case form::text:
            return print_incident(code, text + text_at(infos, 0, sizeof infos.bytes));
        case form::exception:
            return print_incident(code, text + formatted("%d, function %s, PC = 0x%02x%02x%02x%02x",
                                                         number_at(infos, 52), text_at(infos, 0, 28).c_str(),
                                                         byte[28], byte[29], byte[30], byte[31]));
        case form::download:
            return print_incident(code, text + formatted("%-4s ope %d, format error %d errno %d (%-4s)",
                                                         text_at(infos, 0, 4).c_str(), byte[4], byte[5],
                                                         number_at(infos, 24), text_at(infos, 7, 4).c_str()));
        default: {
            std::string bytes;
            for (int i = 0; i < 12; ++i)
                bytes += formatted(i == 0 ? "%d" : " %d", static_cast<signed char>(byte[i]));
            return print_incident(code, bytes);
        }
    }
}

void sgnalinc_trad(int code, const char *text) { sgnalinc(2, code, t_infos_inc(text)); }

void sendinci(int severity, int code, const char *text) {
    if (code == dect_insertion) sgnalinc(severity, code, t_infos_inc(text));
}

void sgnalinc_data_inconsistent(reported_table table, const char *key, const incident_value &value,
                                incident_details details) {
    report_row(data_inconsistent, table, key_or_cause(key), value, details);
}

void sgnalinc_data_inconsistent(reported_table table, const char *text, int value1, int value2, int value3) {
    sgnalinc_data_inconsistent(table, text, value1, {{"", value2}, {"", value3}});
}

void sgnalinc_longjmp(reported_table table, const char *key, const incident_value &value,
                      incident_details details) {
    report_row(instance_exception, table, key, value, details);
}

void sgnalinc_newtel(reported_table table, const char *key, const incident_value &value,
                     incident_details details) {
    report_row(lack_of_memory, table, key_or_cause(key), value, details);
}

void sgnalinc_newtel_function(const char *function) { sgnalinc_newtel(-1, "function", function); }

void sgnalinc_newtel_pointer(const char *name) { sgnalinc_newtel(-1, "pointer", name); }

void sgnalinc_WinNT_error(reported_table table, const char *key, const incident_value &value,
                          incident_details details) {
    report_row(nt_incompatibility, table, key_or_cause(key), value, details);
}
