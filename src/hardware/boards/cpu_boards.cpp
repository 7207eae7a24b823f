/*
 * Creates what a CPU board carries besides its own parts: the UVRA, a voice mail board and further
 * phantoms. create_cpu_companions chooses by type and configuration, and needs the parts and the
 * range of the board to be in varcpl and varcpl_rout already. A companion gets an equipment
 * number, a terminal record in tabneph and a physical address, in that order. For voice mail,
 * numbers go into tabeqt first, and create_accesses_of then makes the terminals behind them.
 */
#include "hardware/boards/cpu_boards.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "check/node_descriptor.h"
#include "check/system_variables.h"
#include "features/voice_mail.h"
#include "hardware/board_types.h"
#include "hardware/boards/board_creation.h"
#include "hardware/boards/it_channels.h"
#include "hardware/coupler.h"
#include "hardware/equipment_numbers.h"
#include "hardware/equipment_ranges.h"
#include "terminals/service_state.h"

namespace {

// Voice mail on the CPU board: its phantom is terminal 0, its accesses follow.
struct voice_mail_board {
    int kind, accesses;
    const time_slot_plan &time_slots;
    octel_ports octel_type;  // the voice mail that it makes, unless that is known
    const char *zone, *index;
};
constexpr voice_mail_board w124{68, 4, it_cpu_links, octel_on_cpu_board, "pt.sym_W124IV", "i_W124"};
// Differs from w124 in its time slots alone.
constexpr voice_mail_board w124_on_132{68,      4, it_cpu_links_132, octel_on_cpu_board, "pt.sym_W124IV",
                                       "i_W124"};
// octel_unknown means that this board does not settle the type of voice mail.
constexpr voice_mail_board embedded{81, 8, it_cpu_links_132, octel_unknown, "pt.sym_Embeded", "i_Embeded"};

// A phantom out of service, -1 when there is none to be had.
int new_phantom(int kind, int coupler, creation_error &error) {
    const int neqt = cpu_phantom_neqt(kind, coupler);
    if (neqt < 0) {
        error.no_neqt();
        return -1;
    }
    terminaison *phantom = new_terminal(phantom_terminal);
    if (phantom == nullptr) {
        // The number was reserved before the memory was asked for, so it has to go back.
        release_neqt(neqt);
        error.no_memory();
        return -1;
    }
    ini_state_fant_hs(phantom);
    enter_terminal(neqt, *phantom);
    return neqt;
}

void release_phantom(int neqt) {
    // The record is fetched while the number still belongs to it, and freed after the number is
    // given up.
    terminaison *phantom = tabneph[neqt];
    release_neqt(neqt);
    freetel(phantom);
}

bool create_uvra_board(int crystal, int coupler, creation_error &error) {
    const int neqt = new_phantom(uvra_board, coupler, error);
    if (neqt < 0) return false;
    coupleur_rout &place = varcpl_rout[crystal][coupler];
    place.cpl_spare = uvra_board;
    // The UVRA shares the position of the CPU board, so its phantom has a field of its own beside
    // neqt_fantome and is addressed with 1 where the other phantoms here use 0.
    place.neqt_fantome_sub = neqt;
    varcpl[crystal][coupler].present_ext = true;
    fill_adrphy(neqt, crystal, coupler, 1, coupler_terminal);
    // Only the UVRA at this one coupler of crystal 0 is made known in data_for_monitel.
    if (crystal == 0 && coupler == num_lien_cpu_locale) data_for_monitel.neqt_uvra = neqt;
    UVRA_pres = true;
    return true;
}

// Reads the equipment numbers from tabeqt, so they must have been entered for terminals 1 to
// `accesses`. Without sym_dwm it does nothing.
void create_accesses_of(int crystal, int coupler, const voice_mail_board &voice_mail) {
    if (sym_dwm == nullptr) return;
    const int range = varcpl_rout[crystal][coupler].ind_eqt_cpl;
    for (int i = 1; i <= voice_mail.accesses; ++i) {
        terminaison *access = newtel<terminaison>();
        if (access == nullptr)
            return sgnalinc_newtel("HARDCONF", "pointer", voice_mail.zone, {{voice_mail.index, i}});
        access->typterm = voice_mail_access;
        access->etat = out_of_service;
        // Terminals count from 1 and accesses from 0: terminal 1 is access 0, because terminal 0
        // is the phantom.
        access->nulog = i - 1;
        enter_terminal(tabeqt[range + i], *access);
        // Read after enter_terminal has put the record under its number.
        sym_dwm->accesses[i - 1] = access->neqt;
    }
    // A type that is already known is not replaced.
    if (octel_voice_mail_type == octel_unknown) octel_voice_mail_type = voice_mail.octel_type;
    sym_dwm->access_count = static_cast<std::int16_t>(voice_mail.accesses);
}

bool create_voice_mail_board(int crystal, int coupler, const voice_mail_board &voice_mail,
                             creation_error &error) {
    coupleur_rout &place = varcpl_rout[crystal][coupler];
    cpl_param &parameters = *varcpl[crystal][coupler].pt_param;
    // The board had no equipment of its own, so a range is sought for the accesses and the
    // phantom: 5 entries for W124, 9 for the embedded one.
    if (place.ind_eqt_cpl < 0) {
        place.ind_eqt_cpl = find_tabeqt_nb(voice_mail.accesses + 1);
        if (place.ind_eqt_cpl < 0) return error.no_range();
        parameters.first_term = 0;
        parameters.last_term = static_cast<std::int16_t>(voice_mail.accesses);
    }
    const int phantom = new_phantom(voice_mail.kind, coupler, error);
    if (phantom < 0) return false;
    tabeqt[place.ind_eqt_cpl] = phantom;
    fill_adrphy(phantom, crystal, coupler, 0, 0);
    parameters.clip_mode = 1;
    for (int terminal = 1; terminal <= voice_mail.accesses; ++terminal) {
        const int neqt = find_terminal_neqt();
        if (neqt < 0) {
            tabeqt[place.ind_eqt_cpl] = -1;
            release_phantom(phantom);
            return error.no_neqt();
        }
        tabeqt[place.ind_eqt_cpl + terminal] = neqt;
        fill_adrphy(neqt, crystal, coupler, 0, terminal);
    }
    fill_it(crystal, coupler, voice_mail.time_slots, voice_mail.accesses);
    // Comes last because it needs the numbers that the loop put into tabeqt.
    create_accesses_of(crystal, coupler, voice_mail);
    return true;
}

bool create_phant_253(int crystal, int coupler, creation_error &error) {
    // Directly behind the embedded voice mail, which takes terminals 0 to 8. The range of the
    // board must be known, as it is the base of the index.
    constexpr int terminal = 9, no_cpu = -1;
    const int neqt = new_phantom(no_cpu, coupler, error);
    if (neqt < 0) return false;
    tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + terminal] = neqt;
    fill_adrphy(neqt, crystal, coupler, 0, terminal);
    return true;
}

}  // namespace

bool create_cpu_companions(const board_config &board, creation_error &error) {
    const int crystal = board.crystal, coupler = board.coupler;
    const t_cmip_board type = static_cast<t_cmip_board>(board.cpl_type);
    if (cpu_type_3_or_5(type) || cpu_type_6(type)) {
        if (board.bool_one && !create_uvra_board(crystal, coupler, error)) return false;
        // Type 6 has the same voice mail board on another plan of time slots.
        if (board.vmu && may_carry_w124(type) &&
            !create_voice_mail_board(crystal, coupler, cpu_type_6(type) ? w124_on_132 : w124, error))
            return false;
    }
    // The remaining companions are for type 6 and above, so a type 6 board may pass through both
    // halves.
    if (!cpu_type_6_or_more(type)) return true;

    // The exchange does without this one.
    creation_error ignored;
    // A failure goes into `ignored`, which keeps the caller's error free for steps that do count.
    if (data_for_monitel.embedded_voice_mail) create_voice_mail_board(crystal, coupler, embedded, ignored);
    fill_it(crystal, coupler, it_aux_cpu9);
    if (cpu_type_6(type)) {
        varcpl[crystal][coupler].pt_param->vg_language = byte(board.vg_lang[0]);
        fill_it(crystal, coupler, it_one_126);
    }
    return create_phant_253(crystal, coupler, error);
}

// Makes the access terminals without reserving numbers; the board must have been created before.
void create_W124IV_acces(int crystal, int coupler) { create_accesses_of(crystal, coupler, w124); }
void create_Embeded_acces(int crystal, int coupler) { create_accesses_of(crystal, coupler, embedded); }
