// Builds all boards of the KRV3 racks from their rows in HARDCONF, and checks each of them.
#include "hardware/boards/ini_hardconf.h"

#include <array>
#include <cstdio>
#include <cstdlib>
#include <unordered_map>
#include <vector>

#include "base/call_server.h"
#include "base/incidents.h"
#include "base/text_file.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "hardware/audio/conference_dsp.h"
#include "hardware/audio/dsp_programs.h"
#include "hardware/board_types.h"
#include "hardware/boards/board_creation.h"
#include "hardware/boards/board_parameters.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/coupler.h"
#include "hardware/dect/dect_system.h"
#include "hardware/equipment_numbers.h"
#include "hardware/fictive/fictive_couplers.h"
#include "hardware/gateways/mg_rules.h"
#include "hardware/rack.h"
#include "hardware/rows/board_rows.h"
#include "hardware/rows/ip_board_addresses.h"
#include "hardware/virtual_couplers.h"
#include "schema/accesses.h"
#include "schema/boards.h"
#include "schema/trunks.h"
#include "trunks/physical_gunners.h"

namespace {

// The CPU board that the exchange really runs on, no_board when it does not say.
t_cmip_board get_real_cpu_type() {
    return static_cast<t_cmip_board>(
        value_of(data_for_monitel.cpu_generation, {{{6}, cpu6_board}, {{7}, cpu7_board}}, no_board));
}

// True where the board that the exchange runs on is to be built instead of the configured one: a 3
// or 5 gives way to a 6 or later, and 6 and 7 give way to each other. A step down from 6 or 7 to 3
// or 5 is not taken over.
bool change_CPU_type(t_cmip_board configured, t_cmip_board real) {
    return (cpu_type_3_or_5(configured) && cpu_type_6_or_more(real)) ||
           (cpu_type_6(configured) && cpu_type_7(real)) || (cpu_type_7(configured) && cpu_type_6(real));
}

// The types of the accesses of the boards that may have several, read once when the first such board asks.
class configured_accesses {
  public:
    // Rows with positions outside 0 to wanted - 1 are passed over. With four accesses wanted and
    // three rows found, the three types are kept, the fourth stays at its default and the table is
    // reported.
    acces_types of(int crystal, int coupler, t_cmip_board type) {
        constexpr int table = table_number("ACCES");
        acces_types types{};
        const int wanted = has_chosen_access_types(type) ? type_of_board(type).accesses : 0;
        if (wanted == 0) return types;
        if (!read_) read();
        if (!readable_) {
            report_unreadable(table);
            return types;
        }
        int found = 0;
        for (const access &row : rows_[place(crystal, coupler)]) {
            if (row.position < 0 || row.position >= wanted) continue;
            types[row.position] = row.type;
            if (++found == wanted) return types;
        }
        report_unreadable(table, 1);
        return types;
    }

  private:
    struct access {
        int position;
        t_acces_type type;
    };
    // Packs both numbers into one key: crystal 2, coupler 3 gives 131075. The mask keeps a
    // negative coupler from setting the bits of the crystal.
    static int place(int crystal, int coupler) { return crystal << 16 | (coupler & 0xFFFF); }
    void read() {
        acces_table row;
        // Set before the reading, so that a failed read is not tried again; later boards that need
        // the table report it as unreadable instead.
        read_ = true;
        readable_ = read_rows(row, [&] {
                        rows_[place(row.crystal, row.coupler)].push_back(
                            {row.position, static_cast<t_acces_type>(int{row.typ_acces})});
                    }) >= 0;
    }

    bool read_ = false, readable_ = false;
    std::unordered_map<int, std::vector<access>> rows_;
};

void mark_hybrid_positions() {
    const auto mark = [](int coupler) {
        if (tab_cpl_hyb.contains(coupler)) tab_cpl_hyb[coupler] = true;
    };
    tab_cpl_hyb = {};
    hybridbus_table bus;
    read_rows(bus, [&] { mark(bus.hybridcpl_id); });
    // The fictive access of a group holds the coupler above its last two digits: 10305 gives
    // (10305 - 10000) / 100 = 3. Numbers that tab_cpl_hyb does not have are ignored.
    constexpr int first_fictive_access = 10000, accesses_of_coupler = 100;
    trunkgrp_table group;
    read_rows(group, [&] {
        if (group.x25used != 0) mark((group.acc_fict - first_fictive_access) / accesses_of_coupler);
    });
}

// The coupler that stands for the exchange's own functions.
void cre_neqt_fonc() {
    constexpr int crystal = 0, coupler = last_coupler;
    terminaison *zone = newtel<terminaison>();
    cpl_param *parameters = newtel<cpl_param>();
    // Both records are obtained before anything is entered, so that a failure leaves the position
    // as the emptying left it.
    if (zone == nullptr || parameters == nullptr) return sgnalinc_newtel("HARDCONF", "pointer", "ptfantome");
    const int neqt = functional_coupler_neqt();
    zone->typterm = phantom_terminal;
    enter_terminal(neqt, *zone);
    fill_adrphy(neqt, crystal, coupler, 0, coupler_terminal);
    parameters->par_by_def = true;
    coupleur_rout &place = varcpl_rout[crystal][coupler];
    place.type_cpl = cpl_cpu;
    place.cpl_type = functional_cpu_board;
    place.neqt_fantome = neqt;
    varcpl[crystal][coupler].present = true;
    varcpl[crystal][coupler].pt_param = parameters;
}

void empty_equipment_model() {
    if (Presence_X25) fill_empty_physical_gunner();
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal) {
        for (int coupler = 0; coupler <= last_coupler; ++coupler) fill_empty_krv3_board(crystal, coupler);
        dect_cpl_param[crystal] = {};
    }
    fill_empty_cpl_sync();
    constexpr int driver_couplers = 1000, driver_boards = 996;
    if (InitRemCpl(driver_couplers, driver_boards) != 0)
        sgnalinc_newtel("HARDCONF", "function", "InitRemCpl");
    std::fill(it1_local.begin(), it1_local.end(), no_time_slot);
    tab_dect_rcn = {};
    fill_empty_ParamInitDyn();
    // Has to follow the loop above, which also empties the last position of crystal 0, the one
    // filled here.
    cre_neqt_fonc();
    SPB_board_pres = UVRA_pres = UQ2_pres = false;
    mark_hybrid_positions();
}

// Builds the boards row by row. The private methods that load and check read the current row from
// row_, so they make sense only while load is running. The count of boards and the paging flags
// gather over the whole table, so the other public methods are to be called after load.
class board_loader {
  public:
    bool load() {
        return load_rows(
                   row_, "HARDCONF", [this] { load_row(); }, [this] { report_fault_of_row(); }) >= 0;
    }
    void check_number_of_qeb3() const {
        // The count is of uvra_board rows, including those that is_allowed turns down. Eight pass;
        // more bring one incident at the end, and no board is undone.
        constexpr int most = 8;
        if (qeb3_boards_ > most)
            sgnalinc_data_inconsistent("HARDCONF", "function", "TooManyQEB3", {{"rack"}, {"coupler"}});
    }
    void load_virtual_hvk_prg() const;

  private:
    void report_fault_of_row() const {
        sgnalinc_longjmp("HARDCONF", "address",
                         std::to_string(row_.crystal) + '-' + std::to_string(row_.cpl_nb));
    }
    void refuse(const char *key, const char *what) const {
        sgnalinc_data_inconsistent("HARDCONF", key, what, {{"rack", row_.crystal}, {"coupler", row_.cpl_nb}});
    }
    void refuse(const char *what) const { refuse("", what); }
    void refuse_with_code(const char *function, const creation_error &error) const {
        if (error.code != no_incident) sgnalinc(2, error.code, 0, error.info, -1);
        refuse("function", function);
    }

    void load_row();
    bool is_allowed() const;
    void check_row(const board_config &board);
    void set_addresses() const;
    void load_parameters();

    hardconf_table row_;
    configured_accesses accesses_;
    board_parameter_rows parameters_;
    const t_cmip_board real_cpu_ = get_real_cpu_type();
    const bool on_microkernel_ = std::getenv("PC_KERNEL") != nullptr;
    int qeb3_boards_ = 0;
    bool qmf48_present_ = false;
    // Stored in the negative, so that a position without a row counts as having paging. The flags
    // are kept because load_virtual_hvk_prg needs them after the last row has gone.
    bounded_array<bounded_array<bool, 0, last_coupler>, 0, last_crystal> without_paging_{};
};

bool board_loader::is_allowed() const {
    const t_cmip_board type = row_.cpl_type;
    // On an NT system a board must be compatible with it. Elsewhere isBoardMandatoryNT rules a
    // board out, except that with PC_KERNEL set, to whatever value, the board is built after a
    // printed warning.
    if (isSystemNT() ? isBoardCompatibleNT(type) : !isBoardMandatoryNT(type)) return true;
    if (!isSystemNT() && on_microkernel_) {
        std::printf("WARNING -> Board (%d-%d) type %d not allowed\n", int{row_.crystal}, int{row_.cpl_nb},
                    type);
        return true;
    }
    sgnalinc_WinNT_error("HARDCONF", "", "Board not allowed",
                         {{"rack", row_.crystal}, {"coupler", row_.cpl_nb}});
    return false;
}

// What does not fit is reported; the board is built all the same.
void board_loader::check_row(const board_config &board) {
    const t_cmip_board type = row_.cpl_type;
    const rack_entry &rack = rack_table[row_.crystal];

    // A peldu_board is judged by the position rules of a peldu3_board. Racks for which isRackMG is
    // false are not checked.
    if (isRackMG(rack.rack_type) &&
        !MgBoardRules::isRightPosition(rack.rack_type, rack.mg_rack_role,
                                       type == peldu_board ? peldu3_board : type, row_.cpl_nb))
        refuse("Bad position");
    if (is_korvu_board(type) && !OK_daughter_board(type, row_.clock_mode))
        refuse("Bad Type of daughter board");
    if ((is_WFS_board(type) || is_WFT_board(type)) &&
        !(check_max_compr_conf_n_modularity(row_.conf_n_nb, board.compress_nb, board.nb_ubac, row_.clock_mode,
                                            type) &&
          check_conf_N_on_PJ3_QX3(type, row_.clock_mode, board.nb_ubac, row_.conf_n_nb)))
        refuse("Bad N-Conf config.");
    if (is_dovram_board(type)) {
        if (row_.crystal != 0) refuse("DOVRAM not on main rack");
        if (row_.short_two == nowhere) refuse("Bad remote node number");
    }
    if (type == qmf48_board) {
        if (qmf48_present_) refuse("QMF48_present");
        qmf48_present_ = true;
    }
    if (sync_board_without_acces(type)) {
        // A call server needs a priority from first_own_priority up. Otherwise a rack of type
        // gateway_by_itself must stay below that, though no_clock_source is accepted there; other
        // racks are not checked.
        const bool is_own = row_.sync_prio >= first_own_priority;
        if (Call_Server()) {
            if (!is_own) refuse("Synch. prior. < 200");
        } else if (rack.rack_type == gateway_by_itself && is_own && row_.sync_prio < no_clock_source) {
            refuse("Synch. prior. > 199");
        }
    }
}

void board_loader::set_addresses() const {
    // The system options tell the kind of address, the host table the address.
    if (!was_read_whole("SYSOPT") || !read_text_file("/etc/hosts")) return;
    // 0 means success, and the commit makes the new rows lasting. A failure is reported, and the
    // rollback below drops what the open transaction holds.
    if (SetCPUEthernetParams(row_.crystal, row_.cpl_nb) == 0) return commit_new_rows("ETHERPAR");
    sgnalinc_data_inconsistent("ETHERPAR", "function", "SetCPUEthernetParams",
                               {{"rack", row_.crystal}, {"coupler", row_.cpl_nb}});
    sql1("ROLLBACK WORK;");
}

void board_loader::load_parameters() {
    const t_cmip_board type = row_.cpl_type;
    if (!IsCplDyn(type) || is_ZVQ_board(type)) return;
    std::array<std::uint8_t, most_dynamic_parameters> buffer{};
    // The span covers exactly the parameters of this type; their number must not exceed
    // most_dynamic_parameters.
    const std::span values = std::span(buffer).first(MaxDynParam(type));
    const bool of_type = row_.par_by_def != 0;
    creation_error error;
    // With par_by_def set, the values come from RechInCplDef alone. Otherwise the board's own
    // values are tried first and those of its type step in without a report; the incident then
    // appears only when both fail, and it names RechInCplDyn.
    if ((of_type || !parameters_.RechInCplDyn(row_.crystal, row_.cpl_nb, values, error)) &&
        !parameters_.RechInCplDef(type, values, error)) {
        sgnalinc(2, error.code, 0, error.info, of_type ? -2 : -1);
        sgnalinc_data_inconsistent("HARDCONF", "function", of_type ? "RechInCplDef" : "RechInCplDyn",
                                   {{"cpl_type", type}, {"n_params", MaxDynParam(type)}});
        return;
    }
    if (MajParamInitDyn(row_.crystal, row_.cpl_nb, values, error)) return;
    sgnalinc(2, error.code, 0, row_.crystal, row_.cpl_nb);
    refuse("function", "MajParamInitDyn");
}

void board_loader::load_row() {
    qeb3_boards_ += row_.cpl_type == uvra_board;
    if (!is_allowed()) return;
    board_config board = configuration_of(row_);
    // A row that makes no coupler needs no place in the model.
    const bool needs_place = makes_coupler(row_.cpl_type);
    // check_row indexes rack_table with the crystal, so a row that makes no coupler is checked
    // only if its crystal is in that table.
    if (needs_place || rack_table.contains(row_.crystal)) check_row(board);

    board.acces = accesses_.of(row_.crystal, row_.cpl_nb, row_.cpl_type);
    if (needs_place && row_.mg_zone_paging == 0) without_paging_[row_.crystal][row_.cpl_nb] = true;
    // The swap comes after the checks and the access types, which go by the configured type, as
    // load_parameters does later. A board configured as a 6 on an exchange that runs on a 7 is
    // thus built as cpu7_board.
    if (change_CPU_type(row_.cpl_type, real_cpu_)) board.cpl_type = real_cpu_;
    creation_error error;
    if (!create_krv3_board(board, error))
        refuse_with_code("create_krv3_board", error);
    else if (row_.crystal == hybrid_crystal && is_KORVUA_board(row_.cpl_type))
        set_addresses();
    load_parameters();
}

// Runs after the whole table, when the rows have set the types and paging flags of their
// positions. A failure at one position is reported and the loop goes on to the next.
void board_loader::load_virtual_hvk_prg() const {
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal) {
        if (!isRackMG(rack_table[crystal].rack_type)) continue;
        for (int coupler = 0; coupler <= last_coupler; ++coupler) {
            creation_error error;
            if (!is_VIRTUAL_HVK_board(varcpl_rout[crystal][coupler].cpl_type) ||
                mem_create_hvk_prg(crystal, coupler, !without_paging_[crystal][coupler], error))
                continue;
            // For these three codes the incident carries the crystal and the coupler; for others
            // it carries 0 and the info of the error.
            const bool names_place = is_one_of(
                error.code, {incident_unknown_dsp_layout, incident_dsp_taken, incident_unfit_dsp_board});
            sgnalinc(2, error.code, names_place ? crystal : 0, names_place ? coupler : error.info, -1);
            sgnalinc_data_inconsistent("HARDCONF", "function", "load_virtual_hvk_prg",
                                       {{"rack", crystal}, {"coupler", coupler}});
        }
    }
}

// The voice mail's crystal has its board in one place.
void check_voice_mail_rack() {
    constexpr int crystal = voice_mail_crystal, coupler = 1;
    // An empty rack is passed over; otherwise position 1 must hold an owu_board.
    if (!rack_table[crystal].empty && varcpl_rout[crystal][coupler].cpl_type != owu_board)
        sgnalinc_data_inconsistent("RACK", "", "Bad OWU rack", {{"rack", crystal}, {"coupler", coupler}});
}

// The switching network gets memory in proportion to the calls that there can be.
void allocate_connections() {
    const auto size = [](int count) { return static_cast<std::uint16_t>(count); };
    // With currMaxDemiCom at 1000 and 100 from AjustInfodescNb, descriptors is 80 and the sizes
    // are 1500, 500 and 80 * 30 + 1000 = 3400. Each must stay within 65535, since size cuts it to
    // 16 bits.
    const int descriptors = AjustInfodescNb() * 8 / 10;
    if (InitRemCnx(size(currMaxDemiCom * 15 / 10), size(currMaxDemiCom / 2),
                   size(descriptors * 30 + currMaxDemiCom), 2000) != 0)
        sgnalinc_newtel("HARDCONF", "function", "InitRemCnx");
}

}  // namespace

void ini_hardconf() {
    empty_equipment_model();
    board_loader boards;
    // When load_rows gives a negative result the step ends here: neither the later checks nor the
    // connection memory follow.
    if (!boards.load()) return;
    boards.check_number_of_qeb3();
    ini_zvq_fictive();
    boards.load_virtual_hvk_prg();
    check_voice_mail_rack();
    allocate_connections();
}
