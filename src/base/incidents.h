// Incidents: what the exchange reports. Each prints one line on standard output that begins "ERROR %d : ".
#pragma once

#include <concepts>
#include <initializer_list>
#include <string>

#include "base/incident_codes.h"
#include "base/table_numbers.h"

// The name under which a table or file is reported; "No %2.2d " for a number without a name.
std::string AffNomTable(int table);

// Details of a line: " name=value"; a value of -1 prints the name alone, an empty name the value alone.
// Values are printed as 16-bit numbers.
struct incident_detail {
    const char *name = "";
    int value = -1;
};
using incident_details = std::initializer_list<incident_detail>;

// The key's value: a text or a 16-bit number, or a column of a table.
class incident_value {
  public:
    incident_value(const std::string &text) : text_(text) {}
    template <std::convertible_to<const char *> Text>
    incident_value(const Text &text) : text_(static_cast<const char *>(text)) {}
    template <std::convertible_to<int> Number>
    incident_value(const Number &number)
        : text_(std::to_string(static_cast<short>(static_cast<int>(number)))) {}
    const char *c_str() const { return text_.c_str(); }

  private:
    std::string text_;
};

// An incident with three numbers; the code chooses the text. The severity is not printed.
void sgnalinc(int severity, incident_code code, int info1, int info2, int info3);

// The three incidents that name a table and one number, `info`, whose meaning is the loader's own.
void report_unreadable(reported_table table, int info = 0);  // the table cannot be opened or read
void report_inconsistent(reported_table table, int info);    // a row, or the number of rows, is wrong
void report_no_memory(reported_table table, int info = -1);  // there is no room for what the table holds

// A file on which `operation` failed; `error` is errno, or 0 when the system reported none.
enum class file_operation { open, read, write, long_line, seek, unlink, start };
void report_file_error(reported_table file, int error, file_operation operation);

// The payload of an incident that carries more than numbers: 64 bytes, a text from the first on.
struct t_infos_inc {
    unsigned char bytes[64] = {};
    t_infos_inc() = default;
    explicit t_infos_inc(const char *text);  // at most 63 characters
};
void sgnalinc(int severity, incident_code code, const t_infos_inc &infos);
void sgnalinc_trad(incident_code code, const char *text);
void sendinci(int severity, incident_code code, const char *text);  // prints incident_dect_insertion alone

// "Table NAME, key=value " and the details. An empty key prints "cause", except for sgnalinc_longjmp.
void sgnalinc_data_inconsistent(reported_table table, const char *key, const incident_value &value,
                                incident_details details = {});
// A text and up to three numbers; the last two are left out when -1.
void sgnalinc_data_inconsistent(reported_table table, const char *text, int value1, int value2, int value3);
// A row or object whose loading faulted.
void sgnalinc_longjmp(reported_table table, const char *key, const incident_value &value,
                      incident_details details = {});
// An allocation that failed.
void sgnalinc_newtel(reported_table table, const char *key, const incident_value &value,
                     incident_details details = {});
void sgnalinc_newtel_function(const char *function);
void sgnalinc_newtel_pointer(const char *name);
// What an exchange on a PC cannot do.
void sgnalinc_WinNT_error(reported_table table, const char *key, const incident_value &value,
                          incident_details details = {});

unsigned reported_rows();  // how often one of these has named a row or object

// Asked by the running exchange.
// An error of the management in a table, with its code and four values.
void sgnalinc_error_mao(short code, const char *table, short value1, short value2, short value3,
                        short value4);
