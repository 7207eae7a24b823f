// Signal processors with their programs and conferences, tones, and the boards that face a TAJU gateway.
#include "schema/audio.h"
#include "hardware/board_types.h"
#include "support/exchange/racks.h"

namespace {

void add_conference_boards(site &s) {
    for (int board = 0; board < s.share(8, 1); ++board) {
        const place at = add_board(s, hvk_board_type);
        s.rows<mod_conf_table>(3, [&](auto &row, int dsp) {
            row.rack = at.crystal;
            row.board = at.coupler;
            row.dsp = dsp;
        });
    }
}

// Voice guides, conferences, and the detection of tones and of voice, on boards of both generations.
void add_programmed_boards(site &s) {
    constexpr int second_generation = 142;
    constexpr struct {
        int board, layout;
    } boards[] = {
        {hvk_board_type, 8}, {second_generation, 37}, {hvk_board_type, 15}, {second_generation, 47}};
    s.rows<hvk_prg_table>(s.share(std::size(boards)), [&](auto &row, int n) {
        const place at = add_board(s, boards[n].board);
        row.rack = at.crystal;
        row.board = at.coupler;
        row.config = boards[n].layout;
    });
}

// The numbers behind the tones are those of the voice guides.
void add_tones(site &s) {
    s.rows<tona_table>(s.share(256), [](auto &row, int n) {
        row.n_tona = row.n_suiv = 1 + n;
        row.n_it = n % 32;
        row.teta = 50;
    });
}

void add_taju(site &s) {
    constexpr int facing_board = 58;
    s.rows<taju_cpl_table>(s.share(8, 1), [&](auto &row, int n) {
        const place at = add_board(s, facing_board);
        row.taju_rack = at.crystal;
        row.taju_board = at.coupler;
        row.CorrCplTAJU = n;
    });
    const place at = add_board(s, analog_board);
    for (const int channel : {1, 2})
        s.run("UPDATE TAJU_CHN SET chn_rack = ?, chn_board = ?, chn_term = ? WHERE chn_nb = ?",
              {at.crystal, at.coupler, channel, channel});
}

}  // namespace

void add_audio(site &s) {
    add_conference_boards(s);
    add_programmed_boards(s);
    add_tones(s);
    add_taju(s);
}
