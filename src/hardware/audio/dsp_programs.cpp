// First the tables: which processors each family of boards has, at which positions, and what each
// configuration runs on them. Then how a program starts and ends, and on top of that the layouts of whole
// boards.
#include "hardware/audio/dsp_programs.h"

#include <algorithm>
#include <array>
#include <span>
#include <string_view>

#include "attendant/conferences/dsp_circuits.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "hardware/audio/conference_dsp.h"
#include "hardware/audio/voice_guide_memory.h"
#include "hardware/board_types.h"
#include "hardware/boards/it_channels.h"
#include "hardware/equipment_numbers.h"
#include "hardware/equipment_ranges.h"
#include "hardware/rack.h"
#include "schema/boards.h"
#include "terminals/pseudo_station.h"
#include "trunks/digital_access.h"

namespace {

constexpr int hvkprg = table_number("HVKPRG");
constexpr int dsps = 6;

// Each processor has a letter: C conferences, D tone detection, V voice guides, A voice detection.
struct dsp_layout {
    int config;
    // The place of a letter in the text is the number of its processor; a point leaves that
    // processor without a program.
    std::string_view programs;
};

// Thirty parties, and behind them two positions for their signalling.
struct conference_place {
    int dsp;
    time_slot_plan positions;
};
constexpr int parties_on_dsp = 30;
// The four runs of time slots make 15 + 15 + 1 + 1 = 32 positions, counted from `first`. For (32,
// 1) these are positions 32 to 63: the first thirty are the parties' and 62 and 63 the
// signalling's.
constexpr time_slot_plan conference_positions(int first, std::uint8_t line) {
    const auto slot = [line](int number) { return byte(line + number); };
    return {first, {{slot(4), 15, 4}, {slot(68), 15, 4}, {line, 1}, {slot(64), 1}}};
}

// What is fixed for one family of boards. `detection` is indexed by processor, but `conferences`
// by the number of the conference program, which is another matter: number 0 is on processor 0 of
// an HVK board, on 2 of an HVK2 board and on 3 of a virtual one.
struct hvk_family {
    std::span<const dsp_layout> layouts;
    std::array<time_slot_plan, dsps> detection;  // of tones or voice, by processor
    int voice_dsp;                               // the one that can play voice guides
    time_slot_plan voice_guides;
    std::array<conference_place, 3> conferences;  // by number
};

constexpr dsp_layout hvk_layouts[] = {
    {1, "CCC"},    {4, "DDDDD"},  {5, "CCD.D"},  {6, "CDDDD"},  {8, "V.D.D"},  {9, "V.C"},
    {10, "AAAAA"}, {11, "CCA.A"}, {12, "CAAAA"}, {13, "V.A.A"}, {14, "AAADD"}, {15, "CAADD"},
};
// The voice guides have 40 time slots and so take the positions 0 to 39, which reaches into the 32
// to 63 of the conferences on processor 1. They also use time slot 5, where the detection of
// processor 1 begins. Each layout with a V therefore needs a point behind it, as the three in the
// table have.
constexpr hvk_family hvk = {
    .layouts = hvk_layouts,
    .detection =
        {{{64, {{4, 9, 4}}}, {73, {{5, 9, 4}}}, {82, {{6, 9, 4}}}, {91, {{69, 9, 4}}}, {100, {{70, 9, 4}}}}},
    .voice_dsp = 0,
    .voice_guides = {0, {{4, 15, 4}, {68, 5, 4}, {85, 1}, {9, 14, 4}, {69, 4, 4}, {5, 1}}},
    .conferences = {{{0, conference_positions(0, 0)},
                     {1, conference_positions(32, 1)},
                     {2, conference_positions(64, 2)}}},
};

constexpr dsp_layout hvk2_layouts[] = {
    {32, ".VDDDD"}, {33, ".VAAAA"}, {34, ".VDDAA"}, {35, ".VCDDD"}, {36, ".VCAAA"}, {37, ".VCDDA"},
    {38, ".VCDAA"}, {39, ".VCCDD"}, {40, ".VCCAA"}, {41, ".VCCDA"}, {47, "..CCCD"}, {48, "..CCCA"},
};
constexpr hvk_family hvk2 = {
    .layouts = hvk2_layouts,
    .detection =
        {{{}, {}, {64, {{134, 15, 4}}}, {79, {{135, 15, 4}}}, {94, {{199, 15, 4}}}, {109, {{198, 15, 4}}}}},
    .voice_dsp = 1,
    .voice_guides = it_vg_hvk2,
    .conferences = {{{2, conference_positions(128, 2)},
                     {3, conference_positions(160, 3)},
                     {4, conference_positions(192, 1)}}},
};

// The first conference program has the conferences of the media gateway's board, and its time slots
// backwards.
constexpr hvk_family virtual_hvk = {
    .layouts = {},
    .detection = {{{}, {}, {64, {{6, 15, 4}, {70, 15, 4}}}}},
    .voice_dsp = 0,
    .voice_guides = {0, {{4, 15, 4}, {68, 1}}},
    .conferences = {{{3, {96, {{127, 15, -4}, {63, 15, -4}, {3, 1}, {67, 1}}}},
                     {1, conference_positions(32, 1)},
                     {2, conference_positions(64, 2)}}},
};
constexpr int gateway_conferences = 0, ordinary_conferences = 1;  // numbers of its conference programs
// Both are read from the family's table or follow it, and have to agree with it: the processor is
// 3 here, and end_program knows the gateway's conferences by it.
constexpr int gateway_dsp = virtual_hvk.conferences[gateway_conferences].dsp, virtual_detection_dsp = 2;

// Names a board by its rack and number and looks everything up in the global tables at each call.
// What part() and equipment() return are references into these tables, so even a const hvk_board
// can be used to change them. Only is_hvk checks the two numbers; part() traps when the board has
// no HVK part.
struct hvk_board {
    int rack, board;

    t_cmip_board type() const { return varcpl_rout[rack][board].cpl_type; }
    bool is_virtual() const { return is_VIRTUAL_HVK_board(type()); }
    bool is_hvk() const {
        return OK_index_varcpl(rack, board) && varcpl_rout[rack][board].type_cpl == cpl_hvk;
    }
    zdhvk_cpl &part() const {
        if (varcpl[rack][board].pt_hvk == nullptr) trap();
        return *varcpl[rack][board].pt_hvk;
    }
    int entry(int position) const { return varcpl_rout[rack][board].ind_eqt_cpl + position; }  // in tabeqt
    int &equipment(int position) const { return tabeqt[entry(position)]; }
    // A virtual board lacks those between its voice guides and its first conference.
    bool has_positions(int first, int last) const {
        // This refuses 16 to 31 and all above 127. The voice guides at 0 to 15 and the conferences
        // at 96 to 127 fit, while those of an HVK2 layout, which start at 128, do not.
        return !is_virtual() || last <= 15 || (first >= 32 && last <= 127);
    }
};

// A virtual board that the management lays out like a real one counts as an HVK2 board.
const hvk_family &real_family(const hvk_board &board) { return board.type() == hvk_board_type ? hvk : hvk2; }

// Conference programs of a virtual board always have its own places.
const hvk_family &conference_family(const hvk_board &board) {
    return board.is_virtual() ? virtual_hvk : real_family(board);
}

bool runs_nothing(const hvk_board &board) {
    return std::ranges::all_of(board.part().dsps,
                               [](const hvk_dsp &dsp) { return dsp.program == hvk_dsp::no_program; });
}

// The board of a media gateway that a virtual board stands for, and its conferences.
struct gateway_board {
    t_cmip_board type = no_board;
    int daughter_board = 0;
    int conferences = 0, parties = 0;
    hvk_dsp_modular_conf_type conference_type = 0;
};

// Follows the virtual board's own association to a board in the same rack. Without one the
// defaults stay: no_board, and neither conferences nor parties. The size of the conferences is the
// board's own for the types that isPeldu3BoardType accepts, and the system's option for the
// others.
gateway_board gateway_of(const hvk_board &board) {
    gateway_board gateway;
    const zdmg_cpl *own = varcpl[board.rack][board.board].pt_assoc;
    if (own == nullptr || own->associated_coupler > last_coupler) return gateway;
    gateway.type = varcpl_rout[board.rack][own->associated_coupler].cpl_type;
    const coupleur &coupler = varcpl[board.rack][own->associated_coupler];
    // The code of the daughter board is kept in the clock_mode of the link.
    if (coupler.pt_link != nullptr) gateway.daughter_board = coupler.pt_link->clock_mode;
    if (const zdmg_cpl *part = coupler.pt_assoc) {
        gateway.conferences = part->conference_number;
        gateway.parties =
            isPeldu3BoardType(gateway.type) ? part->conference_size : systemOption[option_conference_size];
        gateway.conference_type = part->conference_type;
    }
    return gateway;
}

// Gives a program its processor and positions.
bool start(const hvk_board &board, int dsp, dsp_program program, const time_slot_plan &positions,
           creation_error &error) {
    const int first = positions.first_terminal, last = positions.last_terminal();
    // The first test catches a plan that ends before it begins, the second the positions that a
    // virtual board lacks. Nothing has been written at this point, so a refusal leaves the
    // processor as it was.
    if (last < first || !board.has_positions(first, last)) return error.set(incident_unfit_dsp_board, hvkprg);
    // Recorded before any equipment number is taken, so that after a later failure
    // delete_current_configuration finds the program and its positions and can give them back.
    board.part().dsps[dsp] = {program, static_cast<std::int16_t>(first), static_cast<std::int16_t>(last)};
    return true;
}

bool start_detection(const hvk_board &board, const hvk_family &family, int dsp, dsp_program program,
                     creation_error &error) {
    const time_slot_plan &positions = family.detection[dsp];
    if (!start(board, dsp, program, positions, error) ||
        !ini_neqt_aux(board.rack, board.board, positions.first_terminal, positions.last_terminal(),
                      auxiliary_circuit, error))
        return false;
    fill_it(board.rack, board.board, positions);
    return true;
}

bool start_voice_guides(const hvk_board &board, const hvk_family &family, creation_error &error) {
    const int last = family.voice_guides.last_terminal();
    if (!start(board, family.voice_dsp, dsp_voice_guides, family.voice_guides, error)) return false;
    zdhvk_cpl &part = board.part();
    // The first channel is fixed at 0 here and in the call of ini_neqt_aux, and only the last
    // comes from the plan, so the voice guides of each family have to begin at position 0.
    part.vg_first_eqt = 0;
    part.vg_last_eqt = static_cast<std::int16_t>(last);
    if (!ini_pt_vg_hvk(part.pt_vg, error) ||
        !ini_neqt_aux(board.rack, board.board, 0, last, voice_guide_channel, error))
        return false;
    fill_it(board.rack, board.board, family.voice_guides);
    return true;
}

// Gives a position an equipment number, -1 when there is none.
int equip(const hvk_board &board, int position) {
    const int neqt = find_terminal_neqt();
    if (neqt == -1) return -1;
    // The position leads to the number, and fill_adrphy is given the place for that same number,
    // so the two belong together. The caller still has to see to the record that tabneph holds
    // under the number.
    board.equipment(position) = neqt;
    fill_adrphy(neqt, board.rack, board.board, 0, position);
    return neqt;
}

// Creates a conference circuit from a position on. Without a free one nothing is created, and that is no
// error.
bool create_circuit(const hvk_board &board, int first, int size, hvk_dsp_modular_conf_type kind,
                    bool own_members, creation_error &error) {
    Circuit *circuit = find_free_conference_circuit();
    if (circuit == nullptr) return true;
    if (!init_conference_circuit(*circuit, size, kind)) return error.no_memory(hvkprg);
    for (int position = first; position < first + size; ++position) {
        const int neqt = equip(board, position);
        if (neqt == -1) return error.no_neqt();
        // The circuit is known by the number of its first position. With own members the further
        // positions get terminals of their own from init_diff_term; otherwise all of them lead to
        // the one circuit. Four parties from position 32 on thus give either one circuit entry and
        // three terminals, or four entries for the same circuit.
        if (position == first) circuit->neqt = neqt;
        if (position == first || !own_members)
            tabneph[neqt] = circuit;
        else if (!init_diff_term(neqt))
            return error.set(incident_no_resource, 4);
    }
    set_modular_conference_circuit(*circuit);
    return true;
}

// How many circuits of how many parties a conference program has.
struct cut {
    short circuits, parties;
};
// The gateway's own program takes its numbers from the gateway's board and ignores `modular`: no
// conferences but a size of 8 gives one circuit of eight, and neither gives one of thirty. The
// other programs look `modular` up among the cuts, unless the gateway's board is one that
// isPeldu3BoardType accepts; then they stay undivided.
cut cut_of(const hvk_board &board, int number, int modular) {
    constexpr cut undivided = {1, parties_on_dsp};
    const gateway_board gateway = gateway_of(board);
    if (Media_Gateway_CFN(board.rack, board.board, number)) {
        if (gateway.conferences == 0 && gateway.parties == 0) return undivided;
        return {static_cast<short>(std::max(gateway.conferences, 1)), static_cast<short>(gateway.parties)};
    }
    cut cut = undivided;
    // A number outside the table leaves both values alone, so the cut stays one circuit of thirty.
    if (!isPeldu3BoardType(gateway.type)) get_circuit_modular(modular, &cut.circuits, &cut.parties);
    return cut;
}

bool start_conferences(const hvk_board &board, const hvk_family &family, int number, int modular,
                       hvk_dsp_modular_conf_type mapping, creation_error &error) {
    const auto &[dsp, positions] = family.conferences[number];
    const int first = positions.first_terminal;
    // Asked before start(), so that a bad value leaves the processor without a program.
    if (!modular_possible(modular)) return error.set(incident_bad_modular_conference, modular);
    if (!start(board, dsp, dsp_conferences, positions, error)) return false;
    if (!ini_pt_confn()) return error.no_memory(-1);

    const bool own_members = mapping != 0;
    // A gateway's board gives the number of its conferences as `modular`; a single one is for adding parties.
    const bool add_on =
        mapping == ordinary_conference && modular == 1 && isRackMG(rack_table[board.rack].rack_type);
    const hvk_dsp_modular_conf_type kind = add_on ? add_on_conference : mapping;
    const cut cut = cut_of(board, number, modular);
    // Circuits stand one behind the other and must end within the thirty places. Six of five
    // parties from position 32 on begin at 32, 37, 42, 47, 52 and 57. Four of eight would need 32
    // places, so only three are made. A size of zero makes none.
    for (int n = 0; n < cut.circuits && cut.parties > 0 && (n + 1) * cut.parties <= parties_on_dsp; ++n)
        if (!create_circuit(board, first + n * cut.parties, cut.parties, kind, own_members, error))
            return false;

    // Still -1 when create_circuit found no free circuit, and then the signalling has nothing to
    // belong to. Otherwise the two positions behind the parties, 30 and 31 for a program that
    // starts at 0, get equipment numbers of their own that lead to the record of the first
    // circuit.
    if (board.equipment(first) != -1) {
        for (int position = first + parties_on_dsp; position <= positions.last_terminal(); ++position) {
            const int neqt = equip(board, position);
            if (neqt == -1) return error.no_neqt();
            tabneph[neqt] = tabneph[board.equipment(first)];
        }
    }
    fill_it(board.rack, board.board, positions);
    return true;
}

// Picks the programs by the type of the gateway's board instead of a layout. They can run side by
// side because their places are apart: voice guides at 0 to 15 on processor 0, ordinary
// conferences at 32 to 63 on 1, tone detection at 64 to 93 on 2 and the gateway's conferences at
// 96 to 127 on 3. After a failure the caller has to end those already started.
bool start_virtual_programs(const hvk_board &board, bool with_conference, creation_error &error) {
    constexpr int without_voice_guides = 16;  // a daughter board
    const gateway_board gateway = gateway_of(board);
    const bool wfs = is_WFS_board(gateway.type), main_board = wfs || is_WFT_board(gateway.type);
    // Only the voice guides are left out for this daughter board; the board still counts as a main
    // board, so its conferences are started below.
    if (gateway.type == wft3_board && gateway.daughter_board == without_voice_guides)
        Trace("No voice guide because daughter board TELUKS  ");
    else if (main_board && !start_voice_guides(board, virtual_hvk, error))
        return false;
    if (wfs && with_conference &&
        !start_conferences(board, virtual_hvk, ordinary_conferences, undivided_conference,
                           ordinary_conference, error))
        return false;
    if ((wfs || detects_tones_without_wfs(gateway.type)) &&
        !start_detection(board, virtual_hvk, virtual_detection_dsp, dsp_tone_detection, error))
        return false;
    if (!main_board || gateway.conferences == 0) return true;
    const bool chosen = isPeldu3BoardType(gateway.type);
    // For a chosen board `modular` carries the number of conferences and is no index of a cut.
    // cut_of does not use it for this program, but start_conferences does: 1 with an ordinary type
    // makes an add-on conference.
    return start_conferences(board, virtual_hvk, gateway_conferences,
                             chosen ? gateway.conferences : undivided_conference,
                             chosen ? gateway.conference_type : ordinary_conference, error);
}

void end_program(const hvk_board &board, int dsp) {
    zdhvk_cpl &part = board.part();
    const auto [program, first, last] = part.dsps[dsp];
    if (program == dsp_voice_guides) {
        part.vg_first_eqt = part.vg_last_eqt = -1;
        freetel(part.pt_vg);
        part.pt_vg = nullptr;
    }
    if (program == dsp_conferences) {
        if (board.is_virtual() && dsp == gateway_dsp) {
            // The numbers are read anew from the gateway's board, so they fit the circuits only
            // while that board's conference number and size are the same as at the start of the
            // program.
            const cut cut = cut_of(board, gateway_conferences, undivided_conference);
            free_conference_circuits_on_dsp_MG(board.entry(first), cut.circuits, cut.parties);
        } else {
            free_conference_circuits_on_dsp(board.entry(first));
        }
    }
    // The circuits are found through the entry of the first position, so they are freed above,
    // before the positions themselves are given back.
    release_it(board.entry(first), board.entry(last));
    release_resu(board.entry(first), board.entry(last), true);
    part.dsps[dsp] = {};
}

const dsp_layout *find_layout(const hvk_family &family, int config) {
    const auto layout = std::ranges::find(family.layouts, config, &dsp_layout::config);
    return layout == family.layouts.end() ? nullptr : &*layout;
}

// Any program but one of conferences.
bool start_program(const hvk_board &board, const hvk_family &family, int dsp, char program,
                   creation_error &error) {
    switch (program) {
        case 'D':
            return start_detection(board, family, dsp, dsp_tone_detection, error);
        case 'A':
            return start_detection(board, family, dsp, dsp_voice_detection, error);
        case 'V':
            return start_voice_guides(board, family, error);
        // A point comes here, and so does a C when conferences are not wanted. The processor stays
        // empty, which is no failure, and init_hvk_dsp_conf_modular can fill it later.
        default:
            return true;
    }
}

// Sets bit n for conference program n, and gives 0 for an unknown configuration. The number is the
// distance from the processor of program 0, which holds where the programs are on consecutive
// processors. Configuration 9 of HVK, "V.C", gives 4; 39 of HVK2, ".VCCDD", has them on 2 and 3,
// thus the numbers 0 and 1, and gives 3.
int conference_mapping(const hvk_family &family, int config) {
    int numbers = 0;
    if (const dsp_layout *layout = find_layout(family, config))
        for (std::size_t dsp = 0; dsp < layout->programs.size(); ++dsp)
            if (layout->programs[dsp] == 'C') numbers |= 1 << (dsp - family.conferences[0].dsp);
    return numbers;
}

}  // namespace

int get_dsp_conf_mapping(int config) { return conference_mapping(hvk, config); }
int get_dsp_conf_mapping_hvk2(int config) { return conference_mapping(hvk2, config); }

bool init_hvk_dsp_prg(int rack, int coupler, int config, creation_error &error, bool with_conference,
                      int modular, hvk_dsp_modular_conf_type typconf) {
    Trace("init_hvk_dsp_prg - board=%d - config=%d ", coupler, config);
    const hvk_board board{rack, coupler};
    if (!board.is_hvk()) return error.set(incident_unfit_dsp_board, hvkprg);
    if (!runs_nothing(board)) return error.set(incident_dsp_taken, hvkprg);
    const hvk_family &family = real_family(board);
    // There is one constant for each family, so comparing addresses tells them apart. Only the
    // HVK2 family has its configuration noted in the board.
    if (&family == &hvk2) board.part().hvk_config = static_cast<std::int16_t>(config);
    const dsp_layout *layout = find_layout(family, config);
    if (layout == nullptr) return error.set(incident_unknown_dsp_layout, hvkprg);

    for (int dsp = 0; dsp < std::ssize(layout->programs); ++dsp) {
        const char program = layout->programs[dsp];
        // `modular` and `typconf` count for conferences alone. Their program number is again the
        // distance from the first: processor 3 of an HVK2 board has number 1.
        const bool started =
            program == 'C' && with_conference
                ? start_conferences(board, family, dsp - family.conferences[0].dsp, modular, typconf, error)
                : start_program(board, family, dsp, program, error);
        if (!started) return false;
    }
    return true;
}

bool init_hvk_dsp_conf_modular(int rack, int coupler, int num_conf, int modular,
                               hvk_dsp_modular_conf_type typconf, creation_error &error) {
    const hvk_board board{rack, coupler};
    if (!board.is_hvk()) return error.set(incident_unfit_dsp_board, table_number("MODCONF"));
    const hvk_family &family = conference_family(board);
    if (num_conf < 0 || num_conf >= static_cast<int>(family.conferences.size()))
        return error.set(incident_unfit_dsp_board, hvkprg);

    const auto &[dsp, positions] = family.conferences[num_conf];
    // A processor without a program is not enough, since its positions can be in use from another
    // one. On an HVK board with voice guides on processor 0, positions 32 to 39 are theirs, so
    // conferences at 32 to 63 are refused although processor 1 runs nothing.
    bool taken = board.part().dsps[dsp].program != hvk_dsp::no_program;
    for (int position = positions.first_terminal; position <= positions.last_terminal(); ++position)
        taken = taken || board.equipment(position) != -1;
    if (taken) return error.set(incident_dsp_taken, hvkprg);
    return start_conferences(board, family, num_conf, modular, typconf, error);
}

bool mem_create_hvk_prg(int rack, int coupler, bool with_conference, creation_error &error) {
    const hvk_board board{rack, coupler};
    if (!board.is_hvk()) return error.set(incident_unfit_dsp_board, hvkprg);
    if (!runs_nothing(board)) return error.set(incident_dsp_taken, hvkprg);
    if (start_virtual_programs(board, with_conference, error)) return true;
    // Takes back the programs that did start. Because the board ran nothing at the beginning, this
    // cannot end an older one.
    delete_current_configuration(rack, coupler);
    return false;
}

bool Media_Gateway_CFN(int rack, int coupler, int num_conf) {
    return hvk_board{rack, coupler}.is_virtual() && num_conf == gateway_conferences;
}

int first_conference_circuit_on_dsp(int rack, int coupler, int num_conf) {
    const hvk_board board{rack, coupler};
    const auto &conferences = conference_family(board).conferences;
    if (!board.is_hvk() || num_conf < 0 || num_conf >= std::ssize(conferences)) return 0;
    const terminaison *first =
        record_at(tabneph, board.equipment(conferences[num_conf].positions.first_terminal));
    // The position may belong to another program: position 0 of an HVK board is also the first of
    // its voice guides. The type therefore has to be checked before the cast, and 0 stands for no
    // circuit.
    return first != nullptr && first->typterm == dsp_conference ? static_cast<const Circuit *>(first)->number
                                                                : 0;
}

bool HVK_Dsp_Active_Conf(int rack, int coupler, int dsp) {
    const hvk_board board{rack, coupler};
    const hvk_dsp &processor = board.part().dsps[dsp];
    // The program is checked first, since the first position leads to conference circuits only
    // when the processor runs conferences.
    return processor.program == dsp_conferences &&
           check_busy_conference_circuits_on_dsp(board.entry(processor.first_eqt)) != 0;
}

bool HVK_Active_Conf(int rack, int coupler) {
    for (int dsp = 0; dsp < dsps; ++dsp)
        if (HVK_Dsp_Active_Conf(rack, coupler, dsp)) return true;
    return false;
}

bool no_submsg_on_cpl(int rack, int coupler) {
    const hvk_vg *voice_guides = hvk_board{rack, coupler}.part().pt_vg;
    return voice_guides == nullptr || !voice_guides->has_messages();
}

// Ends the programs without asking whether a conference is busy or messages are stored, so a
// caller to whom that matters has to ask beforehand, as mem_delete_hvk_prg does.
void delete_current_configuration(int rack, int coupler) {
    const hvk_board board{rack, coupler};
    for (int dsp = 0; dsp < dsps; ++dsp)
        if (board.part().dsps[dsp].program != hvk_dsp::no_program) end_program(board, dsp);
}

bool mem_delete_hvk_prg(int rack, int coupler, creation_error &error) {
    // Both questions come before the first program is ended, so a refusal changes nothing on the
    // board.
    if (HVK_Active_Conf(rack, coupler)) return error.set(incident_dsp_busy, table_number("HARDCONF"));
    if (!no_submsg_on_cpl(rack, coupler))
        return error.set(incident_dsp_has_messages, table_number("HARDCONF"));
    delete_current_configuration(rack, coupler);
    return true;
}

bool delete_Prg_CFN(int rack, int coupler, int dsp, creation_error &error) {
    const hvk_board board{rack, coupler};
    if (HVK_Dsp_Active_Conf(rack, coupler, dsp))
        return error.set(incident_dsp_busy, table_number("HARDCONF"));
    // A processor that runs something else, or nothing, is left alone, and that counts as success.
    if (board.part().dsps[dsp].program == dsp_conferences) end_program(board, dsp);
    return true;
}

void report_dsp_error(const creation_error &error, int rack, int board, int asked) {
    // The last argument tells what was asked for when that is to blame: the configuration of
    // HVKPRG or the cut of MODCONF. For a processor that is taken or unfit the place says enough,
    // hence -1. Other errors are not about the place, so error.info takes the board's argument and
    // the rack is 0.
    if (is_one_of(error.code, {incident_unknown_dsp_layout, incident_bad_modular_conference}))
        return sgnalinc(2, error.code, rack, board, asked);
    if (is_one_of(error.code, {incident_dsp_taken, incident_unfit_dsp_board}))
        return sgnalinc(2, error.code, rack, board, -1);
    sgnalinc(2, error.code, 0, error.info, -1);
}

void inihvkprg() {
    Trace("mao_hvkprg::inihvkprg");
    hvk_prg_table row;
    load_rows(row, "HVKPRG", [&] {
        // Made anew for each row, so a report cannot carry what an earlier row left.
        creation_error error;
        if (!init_hvk_dsp_prg(row.rack, row.board, row.config, error))
            report_dsp_error(error, row.rack, row.board, row.config);
    });
}
