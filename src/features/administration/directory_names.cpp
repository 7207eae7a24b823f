/*
 * For each row of PHONEB that is let through, a plain name and a UTF-8 name are built and written
 * into a record that already exists. Index_abr chooses the way: 0 or more is an abbreviated
 * number, -2 a data terminal, and -1 an attendant or a station, found through the numbering plan.
 * A missing record is reported and the load goes on. An attendant's name also goes to the station
 * where the console stands, and that of a main tandem set to its partner.
 */
#include "features/administration/directory_names.h"

#include "attendant/attendants.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "datanet/data_terminals.h"
#include "schema/stations.h"
#include "terminals/handset.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "trunks/abbreviated_numbers.h"

namespace {

// What a row names when its Index_abr is no abbreviated number.
constexpr int names_a_station = -1, names_a_data_terminal = -2;

// As much of a UTF-8 text as a display name holds, in whole characters.
std::string cut_to_display(std::string text) {
    // Byte 63 is the first to go. While it continues a character (binary 10xxxxxx) the cut moves
    // back, so a two-byte character at 62 and 63 leaves 62 bytes.
    std::size_t size = 63;
    if (text.size() <= size) return text;
    while (size > 0 && (text[size] & 0xC0) == 0x80) --size;
    text.resize(size);
    return text;
}

// Keeps a reference to the row, which is overwritten by the next one, so an entry must not outlive
// its row.
class phone_book_entry {
  public:
    explicit phone_book_entry(const phoneb_table &row) : row_(row) {}

    void enter() {
        const std::string name = sup_blank(row_.S_Name), first_name = sup_blank(row_.F_Name);
        const std::string utf8_name = sup_blank(row_.UTF8_S_Name),
                          utf8_first_name = sup_blank(row_.UTF8_F_Name);
        // The two Annu names do not count here: a row with nothing else changes nothing.
        if (name.empty() && first_name.empty() && utf8_name.empty() && utf8_first_name.empty()) return;
        shown_ = cut_to_display(buildDisplayNameUTF8(utf8_name.c_str(), utf8_first_name.c_str(),
                                                     sup_blank(row_.S_Name_Annu).c_str(),
                                                     sup_blank(row_.F_Name_Annu).c_str()));
        // Leaves before plain_ is built, so an abbreviated number gets the UTF-8 name alone,
        // without the fallback below.
        if (row_.Index_abr >= 0) return name_abbreviated_number();

        plain_ = first_name.empty() ? name : name + " " + first_name;
        if (shown_.empty()) shown_ = plain_;
        // Starts at -1 so that an index set by mcdu_ope_log counts even when it answers false.
        // Only if it is still negative is the number looked up as a station's.
        std::int16_t index = -1;
        if (row_.Index_abr == names_a_data_terminal) {
            if (mcdu_DC_local(row_.Mcdu, &index)) name_data_terminal(index);
        } else if (row_.Index_abr == names_a_station) {
            if (mcdu_ope_log(row_.Mcdu, &index) || index >= 0)
                name_attendant(index);
            else if (mcdu_loc_station(row_.Mcdu, &index))
                name_own_station(index);
        }
    }

  private:
    void report_no_record(int nulog) const {
        sgnalinc_data_inconsistent("PHONEB", "station", row_.Mcdu,
                                   {{"nulog", nulog}, {"i_Index_abr", row_.Index_abr}});
    }

    void name_abbreviated_number() const {
        if (row_.Index_abr >= currMaxAbbrev) return report_no_record(-1);
        abbreviated_number &number = tchifabr[row_.Index_abr];
        number.name = shown_;
        number.name_language = byte(get_UTF8_language(shown_.c_str()));
    }

    void name_data_terminal(int terminal) const {
        if (ptdata[terminal] == nullptr) return report_no_record(terminal);
        ptdata[terminal]->zd.name = plain_;
    }

    void name_station(int nulog) const {
        station_of(nulog).zd.name = plain_;
        set_UTF8_Display_Mem(nulog, shown_);
    }

    void name_attendant(int index) const {
        att_console *console = record_at(tabopc, index);
        if (console == nullptr)
            return sgnalinc_data_inconsistent("PHONEB", "station", row_.Mcdu,
                                              {{"invalid nuope", index}, {"tabop []"}});
        // Set before the station is looked for: the console keeps its name even if no station is
        // found and that is reported.
        console->name = plain_;
        const terminaison *equipment = record_at(tabneph, console->neqt);
        // The cast makes the number signed, so that 0xFFFF becomes -1.
        const int nulog = equipment == nullptr ? -1 : static_cast<std::int16_t>(equipment->nulog);
        poste_tel *station = find_station(nulog);
        if (station == nullptr) return report_no_record(nulog);
        name_station(nulog);
        station->zd.title = byte(row_.Titre);
        station->zd.phone_book_fields = {
            {byte(row_.Field1), byte(row_.Field2), byte(row_.Field3), byte(row_.Field4)}};
    }

    // Neither a station's further numbers nor the second set of a tandem have a name of their own.
    void name_own_station(int nulog) const {
        // The plan also leads here from a further number; only the row with the station's own
        // number may name it.
        if (station_of(nulog).zd.numan != conv_char_en_mcdu(row_.Mcdu)) return;
        std::string tandem;
        const bool in_tandem = get_mcdu_tandem(nulog, &tandem);
        if (in_tandem && !main_tandem(nulog)) return;
        name_station(nulog);
        std::int16_t partner;
        // The partner's own row has no effect, as it returns above, so the order of the two rows
        // does not matter.
        if (in_tandem && mcdu_loc_station(tandem.c_str(), &partner)) name_station(partner);
    }

    const phoneb_table &row_;
    std::string plain_, shown_;
};

}  // namespace

void set_UTF8_Display_Mem(int nulog, const std::string &name) {
    if (is_shell(nulog)) return;
    zdpost_tel &zd = station_of(nulog).zd;
    zd.name_language = byte(get_UTF8_language(name.c_str()));
    // Cut after the conversion, because it can lengthen the text: é is one byte in Latin-1 and two
    // in UTF-8.
    zd.utf8_name =
        cut_to_display(zd.name_language == 0 ? translate_latin_string_into_utf8(name.c_str()) : name);
}

// The check must come first, since it guards the access through pt_rall.
bool tandem_mcdu(int nulog) { return is_pt_rall_ok(nulog) && !station_of(nulog).zd.pt_rall->tandem.empty(); }
bool main_tandem(int nulog) { return is_pt_rall_ok(nulog) && station_of(nulog).zd.pt_rall->tandem_pr; }

// Leaves the number untouched when it answers false.
bool get_mcdu_tandem(int nulog, std::string *number) {
    if (!tandem_mcdu(nulog)) return false;
    *number = conv_mcdu_en_char(station_of(nulog).zd.pt_rall->tandem);
    return true;
}

void inidonan() {
    phoneb_table row;
    load_rows(
        row, "PHONEB",
        [&] {
            // A Name_Index other than 0 excludes a row, unless it is for a data terminal.
            if (row.Name_Index == 0 || row.Index_abr == names_a_data_terminal) phone_book_entry(row).enter();
        },
        [&] {
            sgnalinc_longjmp("PHONEB", "i_Index_abr", row.Index_abr,
                             {{"i_Titre", row.Titre}, {sup_blank(row.S_Name).c_str()}});
        });
}
