// What the signal processors of HVK boards do. A board has six of them. Each runs one program at most, over a
// range of the board's positions that get equipment numbers and time slots for it.
//
// There are HVK boards, HVK2 boards, and virtual ones that stand for the processors of a media gateway's
// board. The first two are laid out by their configuration, a virtual one by the board that it stands for.
#pragma once

#include "attendant/conference_circuits.h"
#include "hardware/coupler.h"

enum dsp_program : std::uint8_t {
    dsp_conferences = 0,      // CFN
    dsp_tone_detection = 2,   // DTO_R2
    dsp_voice_guides = 3,     // VG
    dsp_voice_detection = 4,  // VAD
};

constexpr int undivided_conference = 6;  // as `modular`: one circuit with all parties

// Lays out an HVK or HVK2 board, with its conference programs, cut as get_circuit_modular says, only when
// they are asked for. Programs created before a failure stay.
bool init_hvk_dsp_prg(int rack, int board, int config, creation_error &error, bool withConference = false,
                      int modular = undivided_conference, hvk_dsp_modular_conf_type typconf = 0);

// Lays out a virtual board; a failure leaves it without programs.
bool mem_create_hvk_prg(int rack, int board, bool withConference, creation_error &error);

// Adds one of the three conference programs to a board, cut as get_circuit_modular says.
bool init_hvk_dsp_conf_modular(int rack, int board, int num_conf, int modular,
                               hvk_dsp_modular_conf_type typconf, creation_error &error);

// Whether the conference program of that number has the conferences of a media gateway's board.
bool Media_Gateway_CFN(int rack, int board, int num_conf);

// Ends the programs of a board, whatever they are doing.
void delete_current_configuration(int rack, int board);

// Reports why the row of a board could not be carried out. `asked` is what the row asked for.
void report_dsp_error(const creation_error &error, int rack, int board, int asked);

// Step: reads HVKPRG and lays out the programs of the HVK boards (zdhvk_cpl). Needs the boards.
void inihvkprg();

// Asked by the running exchange.

// The number of a conference program's first circuit, 0 when it has none.
int first_conference_circuit_on_dsp(int rack, int board, int num_conf);

// What keeps the programs of an HVK board from ending. These, like the functions that end programs, trap for
// any other board.
bool HVK_Dsp_Active_Conf(int rack, int board, int dsp);  // a conference runs on the processor
bool HVK_Active_Conf(int rack, int board);               // on any of them
bool no_submsg_on_cpl(int rack, int board);              // it stores no voice guide

// Ends the programs of a board, unless a conference runs there or a voice guide is stored there.
bool mem_delete_hvk_prg(int rack, int board, creation_error &error);

// Ends the conference program of one processor, unless a conference runs there. Any other program stays.
bool delete_Prg_CFN(int rack, int board, int dsp, creation_error &error);

// The conference numbers that a configuration keeps for conference programs, a bit for each.
int get_dsp_conf_mapping(int hvk_config);
int get_dsp_conf_mapping_hvk2(int hvk2_config);
