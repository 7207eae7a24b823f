/*
 * Fills the table of data terminal groups and the reception's channels from the database.
 * initgtna() first puts the entries, the mark of the reception's group and channels 1 to 11 back
 * to their defaults, then takes the rows of TABGTNA one by one. TABGACC is read only when one of
 * those rows has marked a group.
 */
#include "attendant/attendant_lines.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "base/text.h"
#include "check/row_loop.h"
#include "schema/groups.h"

namespace {

constexpr int reception_channels = 11;
constexpr std::size_t name_length = 16, number_length = 8;

// Writes over the beginning of a text of fixed length.
void overwrite(std::string &field, std::size_t length, const std::string &text) {
    // What lies behind a shorter text stays: "one" over 16 blanks gives "one" and 13 blanks.
    field.resize(length, ' ');
    field.replace(0, text.size(), text);
}

void reset_lines() {
    for (attendant_line &line : tab_gtna.entries) {
        line.gtna_state = free_line;
        overwrite(line.gtna_text, name_length, "    ");
    }
    tab_gtna.gacc_gtna = -1;
    tab_gtna.gacc_gtna_mcdu.assign(number_length, ' ');
    for (int channel = 1; channel <= reception_channels; ++channel) tab_gtna.gtna_channels[channel] = {-1, 1};
}

void load_line(const tabgtna_table &row) {
    // An entry outside 0 to 15 is reported and passed over, its mark for reception included.
    if (!tab_gtna.entries.contains(row.gtna_id)) return report_inconsistent("TABGTNA", row.gtna_id);
    attendant_line &line = tab_gtna.entries[row.gtna_id];
    line.gtna_state = no_line;
    overwrite(line.gtna_text, name_length, sup_blank(row.annu));
    // Each marked row replaces the mark before it, so the last one read serves reception.
    if (row.gacc == 0) return;
    tab_gtna.gacc_gtna = row.gtna_id;
    tab_gtna.gacc_gtna_mcdu = sup_blank(row.gtna_mcdu);
    tab_gtna.gacc_gtna_mcdu.resize(number_length, ' ');
}

void load_channels() {
    tabgacc_table row;
    int loaded = 0;
    const int rows = load_rows(row, "TABGACC", [&] {
        if (!tab_gtna.gtna_channels.contains(row.voie_id)) return report_inconsistent("TABGACC", row.voie_id);
        tab_gtna.gtna_channels[row.voie_id] = {row.nlg_tn, byte(row.tip_voie)};
        ++loaded;
    });
    if (rows < 0) return;
    for (int channel = 1; channel <= reception_channels; ++channel) {
        // n_tna counts from 0: channel 11 goes to n_tna[10].
        n_tna[channel - 1].nlg_tn = tab_gtna.gtna_channels[channel].nlg_tn;
        n_tna[channel - 1].tip_voie = tab_gtna.gtna_channels[channel].tip_voie;
    }
    if (loaded != reception_channels) report_inconsistent("TABGACC", loaded);
}

}  // namespace

void initgtna() {
    reset_lines();
    tabgtna_table row;
    load_rows(row, "TABGTNA", [&] { load_line(row); });
    if (tab_gtna.gacc_gtna != -1) load_channels();
}
