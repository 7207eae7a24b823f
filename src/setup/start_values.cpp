/*
 * Gives global variables and tables their values at start, one small function per group. Most
 * functions only assign constants and do not depend on each other. Those that run up to
 * currMaxUser, currMaxNbCrist or currMaxEqt, or copy currMaxDemiCom, need maxInit to have run
 * before. Failures are reported as incidents, and the start goes on.
 */
#include "setup/start_values.h"

#include "check/system_variables.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

#include "attendant/attendant_lines.h"
#include "attendant/conference_circuits.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "base/trace.h"
#include "check/dimensions.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/system_options.h"
#include "hardware/boards/signalling_counters.h"
#include "hardware/equipment_numbers.h"
#include "iptel/sip_mode.h"
#include "terminals/stations.h"
#include "texts/display_texts.h"
#include "trunks/network/network_nodes.h"

namespace {

template <class Table, class Value>
void fill(Table &table, Value value) {
    std::fill(table.begin(), table.end(), value);
}

template <class Table>
void count_up(Table &table, int first) {
    std::iota(table.begin(), table.end(), first);
}

// A key that is missing leaves the value as it was. A text that is no number sets it to 0, as atoi
// does, and the cast narrows to the type of the variable.
void set_from_bootinfo(const char *key, auto &value) {
    if (const auto text = Search_bootinfo(key))
        value = static_cast<std::remove_reference_t<decltype(value)>>(std::atoi(text->c_str()));
}

}  // namespace

void init_cpu_uq1() {
    role_cpu = 0;
    num_lien_cpu_locale = 255;
    other_cpus = {};
    // The type is saved across the reset because the boot information may not hold it; the old one
    // then stays valid.
    const std::uint8_t machine_type = data_for_monitel.machine_type;
    data_for_monitel = {};
    data_for_monitel.machine_type = machine_type;
    set_from_bootinfo("machine_type", data_for_monitel.machine_type);
    set_from_bootinfo("machine_subtype", cpu_subtype);
}

void ini_line() { line_settings = {}; }

// Each table gets consecutive numbers from its first one on: chifmfq23 holds 35, 36, 37 and so
// forth.
void ini_aux_tona() {
    count_up(chifmfq23, 35);
    count_up(chifr_r2, 121);
    count_up(ton_r2av, 121);
    count_up(ton_r2ar, 111);
    count_up(ton_cgct, 194);
}

void ini_tabdio() {
    tabdio = {{19, 18, 17, 16, 28, 15, 14, 13, 12, 8, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, 42, 43,
               44, 45, 46, 47, 48, 49, 50, 51, 10, 0, 1,  2,  3,  6,  7,  20, 21, 24, 25, 26, 27}};
}

void ini_tab_pi() {
    constexpr int message_type = 107, first_text = 4;
    // Entry i takes text 4 + i, so the first entry has text 4.
    for (int i = 0; i <= tab_pi.highest(); ++i) tab_pi[i] = get_string_base(message_type, first_text + i, 0);
}

void ini_fil_op() {}
void ini_remajq() {}

void ini_volrin() {
    tabtmpsym = {{-60, -60, -60, -60, -60, -60, 0}};
    sizeeis = {{3, -1, -1, -1, 2, -1, 6, 1, 4, 1, 1, 3, 1, 1, 2, 1, 2, -1, 0}};
}

void ini_rema_octel_hi() {
    vp_crystal = octel_voice_mail_type = 255;
    nb_vp_qeb_declared = 0;
    voice_mail_boards = {};
}

void ini_clock_synchro() {
    clock_synchro = {};
    fill(current_dom_sync, -1);
}

// The limit is included, as currMaxUser is a highest number and not a count.
void ini_nulog() {
    for (int nulog = 0; nulog <= currMaxUser; ++nulog) ptdopost[nulog] = nullptr;
}

void initabit() { fill(pttabit, -2); }
void initenf() { fill(vter_enfi, -1); }
void inider_chk() { fill(pt_der_chk, false); }
void ini_hr() { hr_latin = 1; }

void inifilat() { fill(tabfilat, queue_step()); }

void ini_conf() {
    pt_tabconfn = {};
    pt_ocupconfn = pt_conf_urg = {};
    pt_eqtconfn = {};
}

void ini_data() {
    // Only the first eight entries of each group become -1; any behind them are left alone.
    for (auto &group : pt_gtna) std::fill_n(group.begin(), 8, -1);
    tab_gtna = {};
    zonapp_data = 1;
    in_ech = {{"TI05", "TI06", "TI07", "TI08", "TI09", "TI10", "TI11", "TI12", "TTI2", "TTI3"}};
    out_ech = {{"TO05", "TO06", "TO07", "TO08", "TO09", "TO10", "TO11", "TO12", "TTO2", "TTO3"}};
}

// Reserves one equipment number and hangs a phantom terminal on it. If no number is free,
// neqt_phant_visio stays negative and tabneph is not touched.
void inivisio() {
    neqt_phant_visio = find_neqt_free(0, currMaxEqt - 2);
    if (neqt_phant_visio < 0) {
        sgnalinc_newtel(-1, "function", "inivisio", {{"neqt_phant_visio"}});
        return sgnalinc(2, incident_no_resource, 0, 0, -1);
    }
    terminaison *terminal = newtel<terminaison>();
    // When memory is lacking, neqt_phant_visio already has its number, but tabneph gets no
    // terminal for it.
    if (terminal == nullptr) return sgnalinc_newtel_pointer("pt.sym");
    terminal->typterm = phantom_terminal;
    terminal->neqt = neqt_phant_visio;
    // Entered last, when type and number are set. The table keeps the pointer, so the terminal
    // must not be freed here.
    tabneph[neqt_phant_visio] = terminal;
}

namespace {

// Where the cyclic tests stand, by crystal, and their periods behind.
void start_cyclic_tests() {
    // One array holds two blocks: the state of crystal n is at n, its period at last_crystal + 1 +
    // n. With 249 as last crystal, the periods end at 499, just before the single entries 500 to
    // 502 set below.
    constexpr int board_periods = last_crystal + 1, audio_positions = 8;
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal) {
        TstCyclCoupl[crystal] = 0;
        TstCyclCoupl[board_periods + crystal] = crystal == 0 ? 3 : 10;
        // The first eight entries are not for crystals, so crystal 3 is at 11.
        TstCyclVG[audio_positions + crystal] = 0;
    }
    TstCyclVG[0] = TstCyclEmR2 = 0;
    TstCyclCoupl[500] = 30;
    TstCyclCoupl[501] = 5;
    TstCyclCoupl[502] = 1;
    TstCyclAux[0] = 0;
    TstCyclAux[9] = 180;
    TstCyclAux[10] = 30;
    TstCyclAux[11] = 10;
}

}  // namespace

void ini_var_rema() {
    fill(tabadrphy, physical_address{255, 255, 0, 255});
    apelopsda = appel_chb = 1;
    ryareset = manacc = 0;
    // Fields not named here are reset to their defaults. The number of contexts is copied, so a
    // later change of currMaxDemiCom would not reach it.
    call_settings = {.nb_demi_com = currMaxDemiCom};
    fill(relainuit, -2);
    fill(relaiposte, -2);
    // The thresholds are copied from the system options, which must be loaded by now.
    mnt_alr[ALR_TRUNK] = {0, 0, systemOption[option_trunk_alarm_threshold]};
    mnt_alr[ALR_SET] = {0, 0, systemOption[option_set_alarm_threshold]};
    std::ranges::fill(sig_counter, bounded_array<signalling_counters, 0, last_coupler>{});
    start_cyclic_tests();

    management_flags = {};
    MAO_trace = 0;
    nb_lupd = 0;
    // A mutex that cannot be set up is only reported; the remaining values are still set.
    if (const int result = u_mutexInit(&accessControl); result < 0)
        sgnalinc(2, incident_internal_error, 0, 14, result);
    for (tSemMaoAudit &lock : Tbl_Access) lock.init();

    ip_settings = {};
    activeGRINDU = false;
    activeQEVSIP = set_qevsip();
    set_domain_name();
}
