/*
 * Ties the keys of ATM.cfg to the fields of atm_resources in one table, which setting the
 * defaults, printing and loading all walk. To load, the text is read whole and parse() takes it
 * word by word from an atm_scanner, handing each complete entry to apply(), which writes the value
 * straight into its field. Nothing is collected first, so entries ahead of a syntax error stay in
 * force. Fields that the file does not name keep what they had, so the defaults have to be set
 * before loading.
 */
#include "datanet/atm_files/atm_resources.h"

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <variant>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/text_file.h"
#include "datanet/atm_files/atm_scanner.h"

namespace {

// Holds a typed pointer to the field, so that one table can serve four widths. The alternative in
// use follows from the type of the field whose address is given, and need not be stated in the
// table.
struct parameter {
    const char *key;
    std::variant<bool *, std::uint8_t *, std::uint16_t *, std::int32_t *> value;
    int full, minimal;  // the defaults

    // The position in the variant: 0 for bool, 1 for an 8-bit, 2 for a 16-bit and 3 for a 32-bit
    // field. Reordering the alternatives would change the messages and break boolean().
    int type() const { return static_cast<int>(value.index()); }  // as messages number it
    bool boolean() const { return type() == 0; }
    int get() const {
        return std::visit([](auto *v) { return static_cast<int>(*v); }, value);
    }
    void set(std::int64_t number) const {
        // Dereferencing the pointer yields a reference type, which has to be stripped before the
        // cast can name the field's own type. For a bool, any number but 0 becomes true.
        std::visit([number](auto *v) { *v = static_cast<std::remove_reference_t<decltype(*v)>>(number); },
                   value);
    }
};

t_atm_resources &r = atm_resources;
// The first number is the full default, the second the minimal one. They differ only for the
// CFG_MAX_ATM sizes, which the minimal configuration cuts to one PORT and none of the rest. The
// order of the rows is also the order of the lines that atmResText() writes.
const parameter parameters[] = {
    {"DFN25.Control_HEC", &r.DFN25.Control_HEC, 1, 1},
    {"DFN25.Discard_OAM", &r.DFN25.Discard_OAM, 1, 1},
    {"DFN34.Reject_Idle_unassign", &r.DFN34.Reject_Idle_unassign, 0, 0},
    {"DFN25.LocalSwitching", &r.DFN25.LocalSwitching, 1, 1},
    {"System.Send_CALL_PROCEEDING", &r.System.Send_CALL_PROCEEDING, 1, 1},
    {"System.Use_Brenmoss_Simulator", &r.System.Use_Brenmoss_Simulator, 0, 0},
    {"SSCOP.PeekCellRate", &r.SSCOP.PeekCellRate, 3000, 3000},
    {"SSCOP.Q.2110_Timer_Poll", &r.SSCOP.Q_2110_Timer_Poll, 75, 75},
    {"SSCOP.Q.SAAL_Timer_Poll", &r.SSCOP.Q_SAAL_Timer_Poll, 75, 75},
    {"SSCOP.Max_CC", &r.SSCOP.Max_CC, 4, 4},
    {"SSCOP.Timer_CC", &r.SSCOP.Timer_CC, 100, 100},
    {"SSCOP.Timer_Keepalive", &r.SSCOP.Timer_Keepalive, 200, 200},
    {"SSCOP.Timer_No_Response", &r.SSCOP.Timer_No_Response, 700, 700},
    {"SSCOP.Timer_Idle", &r.SSCOP.Timer_Idle, 1500, 1500},
    {"SSCOP.Max_PD", &r.SSCOP.Max_PD, 25, 25},
    {"SSCOP.J", &r.SSCOP.J, 4096, 4096},
    {"SSCOP.K", &r.SSCOP.K, 4096, 4096},
    {"NullSSCS.PeekCellRate", &r.NullSSCS.PeekCellRate, 3000, 3000},
    {"PingSSCS.PeekCellRate", &r.PingSSCS.PeekCellRate, 3000, 3000},
    {"PingSSCS.Timer_Poll", &r.PingSSCS.Timer_Poll, 75, 75},
    {"CFG_MAX_ATM.PORT", &r.CFG_MAX_ATM.PORT, 50, 1},
    {"CFG_MAX_ATM.PORT_E1", &r.CFG_MAX_ATM.PORT_E1, 50, 0},
    {"CFG_MAX_ATM.INTERN_CNX", &r.CFG_MAX_ATM.INTERN_CNX, 50, 0},
    {"CFG_MAX_ATM.PERM_CNX", &r.CFG_MAX_ATM.PERM_CNX, 50, 0},
    {"CFG_MAX_ATM.SWITCH_CNX", &r.CFG_MAX_ATM.SWITCH_CNX, 200, 0},
    {"CFG_MAX_ATM.PERM_TRAFF", &r.CFG_MAX_ATM.PERM_TRAFF, 25, 0},
    {"CFG_MAX_ATM.BROADCAST_CF", &r.CFG_MAX_ATM.BROADCAST_CF, 40, 0},
    {"CFG_MAX_ATM.UNI_ADR_REG", &r.CFG_MAX_ATM.UNI_ADR_REG, 150, 0},
    {"CFG_MAX_ATM.PNNI_ADR", &r.CFG_MAX_ATM.PNNI_ADR, 10, 0},
    {"CFG_MAX_ATM.API_SAP", &r.CFG_MAX_ATM.API_SAP, 50, 0},
    {"CFG_MAX_ATM.LANE_ELAN", &r.CFG_MAX_ATM.LANE_ELAN, 10, 0},
    {"CFG_MAX_ATM.LANE_FILTER", &r.CFG_MAX_ATM.LANE_FILTER, 100, 0},
    {"CFG_MAX_ATM.LANE_LEC", &r.CFG_MAX_ATM.LANE_LEC, 110, 0},
    {"CFG_MAX_ATM.LANE_MAC", &r.CFG_MAX_ATM.LANE_MAC, 100, 0},
    {"CFG_MAX_ATM.UNI_NET_ADR_REG", &r.CFG_MAX_ATM.UNI_NET_ADR_REG, 20, 0},
};

// Sets the parameter that an entry names, when there is one of the entry's type.
void apply(const std::string &key, bool boolean, bool number, std::int64_t value, int line) {
    for (const parameter &p : parameters) {
        if (key != p.key) continue;
        // Entries marked (String) or (Range) arrive with both flags false and so fit no parameter.
        // The message gives the type of the parameter, not of the entry: SSCOP.Max_CC (Boolean) =
        // True is reported with type=1, as the field has 8 bits.
        if (p.boolean() ? boolean : number)
            p.set(value);
        else
            std::fprintf(stderr, "Incompatible type=%d for key=%s at line=%d\n", p.type(), key.c_str(), line);
        return;
    }
    // An unknown key is only reported; parse() goes on with the next entry.
    std::fprintf(stderr, "Parse error with key=%s at line=%d\n", key.c_str(), line);
}

// What an entry with this marker gives its key; `end` for a word that is no marker.
constexpr atm_token value_after(atm_token marker) {
    switch (marker) {
        case atm_token::boolean_type:
            return atm_token::boolean;
        case atm_token::string_type:
            return atm_token::text;
        // A range begins with an integer just as a value does; parse() deals with what may follow
        // it.
        case atm_token::value_type:
        case atm_token::range_type:
            return atm_token::integer;
        default:
            return atm_token::end;
    }
}

// The entries: key (Boolean) = True, key (Value) = 1, key (String) = text, key (Range) = 1 [.. 2], with
// nothing between them. No parameter is a text or a range; such an entry is passed over like any of the wrong
// type. False at the first entry that is wrongly written; `line` is then that of its last sound word, behind
// which something is missing.
bool parse(atm_scanner &file, int &line) {
    // Notes the line before moving on, since the scanner passes line ends on its way to the next
    // word and would then give the line of that one.
    const auto next = [&] {
        line = file.line();
        return file.next();
    };
    while (file.token() != atm_token::end) {
        line = file.line();
        if (file.token() != atm_token::key) return false;
        // Has to be a copy, because text() refers to a string that the scanner overwrites with the
        // next key or text.
        const std::string key = file.text();
        const atm_token marker = next(), wanted = value_after(marker);
        // The tests run from left to right and stop at the first mismatch, so no word behind the
        // wrong one is read and `line` stays at the last sound one.
        if (wanted == atm_token::end || next() != atm_token::assignment || next() != wanted) return false;
        // The scanner holds a single word, so the number and its line must be taken before looking
        // ahead for "..".
        const std::int64_t number = file.number();
        int line_of_value = file.line();
        next();
        // The upper limit is read only to get past it. Otherwise ".." would stand where the loop
        // expects the next key, and a well-formed range would end the file.
        if (marker == atm_token::range_type && file.token() == atm_token::range) {
            if (next() != atm_token::integer) return false;
            line_of_value = file.line();
            next();
        }
        apply(key, marker == atm_token::boolean_type, marker == atm_token::value_type, number, line_of_value);
    }
    return true;
}

}  // namespace

void atmResInitDefault(atm_configuration configuration) {
    for (const parameter &p : parameters) p.set(configuration == atm_full ? p.full : p.minimal);
}

std::string atmResText() {
    std::string text = "## ATM configuration parameters generated by initrem\n";
    // The longest line has 64 characters: 40 for the padded key, 12 for the marker and "=", 11 for
    // a negative number of ten digits, and the line end.
    char line[80];
    for (const parameter &p : parameters) {
        if (p.boolean())
            std::snprintf(line, sizeof line, "%-40s(Boolean) = %s\n", p.key, p.get() != 0 ? "True" : "False");
        else
            std::snprintf(line, sizeof line, "%-40s(Value)   = %d\n", p.key, p.get());
        text += line;
    }
    return text;
}

int atmResLoad(atm_configuration configuration, const std::string &path) {
    const std::optional<std::string> content = read_text_file(path);
    // Only ENOENT counts as missing. A file that exists but cannot be read must not be replaced by
    // one with the present values.
    if (!content && errno == ENOENT) {
        // The file has just been written from the values in force, so there is nothing to read
        // back.
        if (create_file(path, atmResText()) == 0) return 0;
        std::fprintf(stderr, "Can't create resource file %s\n", path.c_str());
        return -1;
    }
    // Stands behind the creation, so that the full configuration gets its file too, and ahead of
    // the check of the content, so that an unreadable file does not matter to it.
    if (configuration != atm_minimal) return 0;
    if (!content) {
        report_file_error("ATM.cfg", errno, file_operation::open);
        return -1;
    }
    atm_scanner scanner(*content);
    int line = 0;
    if (parse(scanner, line)) return 0;
    std::fprintf(stderr, "Parse Error line %d: parse error\n", line);
    return -1;
}
