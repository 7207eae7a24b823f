/*
 * Fills the tables for R2 signalling: the categories, a work area for each real trunk, the
 * automatic digits and the R2 numbers. The steps stand by themselves except the two for
 * tab_auto_r2. There ini_auto_r2 must run first, because iniautdigit overwrites its values from a
 * file, and when that file is missing or short they remain in force. The steps that read the
 * database go row by row through load_rows and report a row that does not fit.
 */
#include "trunks/signalling/r2.h"

#include <cerrno>
#include <cstdio>

#include "base/byte.h"
#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/text.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/switches.h"
#include "schema/trunk_categories.h"
#include "translator/tables/r2_numbers.h"

namespace {

void load_category(const tabcatr2_table &row) {
    if (!ptengtr2.contains(row.catr2_id)) return report_inconsistent("TABCATR2", row.catr2_id);
    r2_category &category = ptengtr2[row.catr2_id];
    category.codeb = low_bit(row.codeb);
    // These two texts have one character for each of the 15 signals, with signal 1 at index 0: the
    // fifteenth character of group_b_state ends up at index 14.
    category.group_2_routing = conv_char_en_tab_gr_2_rout(row.group_2_routing);
    category.group_b_state = conv_char_en_tab_gr_b_state(row.group_b_state);
    category.pabx_call_nb = conv_char_en_pabx_call_nb(row.pabx_call_nb);
    // The column has the first signal in its highest bit.
    for (std::size_t i = 0; i < category.tabidentif.size(); ++i)
        category.tabidentif[i] = has_bit(row.tabidentif, 31 - i);

    // From here to the timers the fields have 16 bits in r2_category and take the column as it
    // stands. A new field has to be added both there and here, since only this assignment ties it
    // to its column.
    category.film_occu = row.film_occu;
    category.film_inac = row.film_inac;
    category.film_wrong = row.film_wrong;
    category.film_enco = row.film_enco;
    category.a1_d_chifsuivant = row.a1_d_chifsuivant;
    category.a3_d_codeb = row.a3_d_codeb;
    category.a4_d_b4 = row.a4_d_b4;
    category.a4_d_pulse = row.a4_d_pulse;
    category.a5_d_demcategddr = row.a5_d_demcategddr;
    category.a5_d_identif = row.a5_d_identif;
    category.a1_d_chifsuivddr = row.a1_d_chifsuivddr;
    category.a6_d_pasenconv = row.a6_d_pasenconv;
    category.b1_d_expart = row.b1_d_expart;
    category.b2_d_abindispoc = row.b2_d_abindispoc;
    category.b3_d_busy = row.b3_d_busy;
    category.b4_d_encom = row.b4_d_encom;
    category.b5_d_nnu = row.b5_d_nnu;
    category.b6_d_libtax = row.b6_d_libtax;
    category.b7_d_libntax = row.b7_d_libntax;
    category.b8_d_dergt = row.b8_d_dergt;
    category.b5_toll_free = row.b5_toll_free;
    category.b8_collect_call = row.b8_collect_call;
    category.c1_req_a_digit = row.c1_req_a_digit;
    category.c3_group_b = row.c3_group_b;
    category.c4_congestion = row.c4_congestion;
    category.ka_caller_categ = row.ka_caller_categ;
    category.dem_d_refus = row.dem_d_refus;
    category.fin_d_ident = row.fin_d_ident;
    category.i15_end_b_dial = row.i15_end_b_dial;
    category.abo_d_sprio = row.abo_d_sprio;
    category.ope_d_ratri = row.ope_d_ratri;
    category.com_d_data = row.com_d_data;
    category.kd_toll_call = row.kd_toll_call;
    category.kd_local_voice = row.kd_local_voice;
    category.kd_local_data = row.kd_local_data;
    category.tavdetgr1 = row.tavdetgr1;
    category.tempchi = row.tempchi;
    category.tattgr2 = row.tattgr2;
    category.tempimpr2 = row.tempimpr2;
    category.tempech = row.tempech;
    category.temp_asser = row.temp_asser;
    category.tavnonemis = row.tavnonemis;
    category.tpimpmax = row.tpimpmax;
    category.tbl_froutine = row.tbl_froutine;
    category.tbl_fpriority = row.tbl_fpriority;
    category.tbl_fprotected = row.tbl_fprotected;

    category.sign_engt = byte(row.sign_engt);
    category.ic_caller_id = byte(row.ic_caller_id);
    category.first_signal = byte(row.first_signal);
    category.nbc_idpart = byte(row.nbc_idpart);
    category.dem_refusee = byte(row.dem_refusee);
    category.fin_identif = byte(row.fin_identif);
    category.i_end_b_dial = byte(row.i_end_b_dial);
    category.chif_suivant = byte(row.chif_suivant);
    category.chif_n_1 = byte(row.chif_n_1);
    category.adres_compl = byte(row.adres_compl);
    category.encombrement = byte(row.encombrement);
    category.dem_categ_dr = byte(row.dem_categ_dr);
    category.passage_conv = byte(row.passage_conv);
    category.chif_n_2 = byte(row.chif_n_2);
    category.chif_n_3 = byte(row.chif_n_3);
    category.premier_chif = byte(row.premier_chif);
    category.dernier_chif = byte(row.dernier_chif);
    category.ident_compl = byte(row.ident_compl);
    category.ident_parti = byte(row.ident_parti);
    category.a_next_a_digit = byte(row.a_next_a_digit);
    category.a_wrong_number = byte(row.a_wrong_number);
    category.c_req_a_digit = byte(row.c_req_a_digit);
    category.c_first_b_digit = byte(row.c_first_b_digit);
    category.c_group_b = byte(row.c_group_b);
    category.c_congestion = byte(row.c_congestion);
    category.c_next_b_digit = byte(row.c_next_b_digit);
    category.c_last_b_digit = byte(row.c_last_b_digit);
    category.tbl_nroutine = byte(row.tbl_nroutine);
    category.tbl_npriority = byte(row.tbl_npriority);
    category.tbl_nprotected = byte(row.tbl_nprotected);
}

}  // namespace

void inicatr2() {
    constexpr int categories = 6;
    if (!ptengtr2.allocate(1, categories)) return report_no_memory("TABCATR2");
    tabcatr2_table row;
    const int rows = load_rows(row, "TABCATR2", [&] { load_category(row); });
    // A negative number of rows means that the reading failed; only a finished reading is compared
    // with the 6 categories expected.
    if (rows >= 0 && rows != categories) report_inconsistent("TABCATR2", rows);
}

void ini_pt_r2() {
    // Both bounds belong to the table, so a trunk number equal to currMaxRealTrunk has an area
    // too. That maximum must be set before this step.
    if (!pt_r2.allocate(0, currMaxRealTrunk)) return sgnalinc_newtel_pointer("pt_r2");
    if (trace) std::printf("pt_r2.init - size = %zu * %d\n", sizeof(r2_work_area), currMaxRealTrunk);
}

void ini_auto_r2() {
    for (automatic_digit &digit : tab_auto_r2) {
        // The flag is 1 in all countries but Belgium, where it is 0, and the ten switches for the
        // following digit start with the same value.
        digit.flag = country != belgium;
        digit.next.fill(digit.flag);
    }
}

void iniautdigit() {
    // Ten entries of 11 bytes, a flag and its ten following switches, make 110.
    constexpr int file_size = 110;
    fixed_record file(file_size);
    const int size = read_file("AUTDIG.dat", file);
    if (size < 0) return report_file_error("AUTDIG.dat", errno, file_operation::open);
    // A short file sets no errno, so 0 is reported. Both checks come before the first write, so
    // that tab_auto_r2 is not left half replaced.
    if (size < file_size) return report_file_error("AUTDIG.dat", 0, file_operation::read);
    for (std::size_t offset = 0; automatic_digit & digit : tab_auto_r2) {
        // The offset runs on through both loops: entry 3 has its flag at 33 and its next[7] at 33
        // + 1 + 7 = 41.
        digit.flag = file.get<std::uint8_t>(offset++);
        for (std::uint8_t &next : digit.next) next = file.get<std::uint8_t>(offset++);
    }
}

void init_r2signal() {
    // The numbers are cleared first, so that those of an earlier run do not stay beside the new
    // ones.
    clear_num_r2signal();
    tabsigr2_table row;
    load_rows(row, "TABSIGR2", [&] {
        const int answer = insert_num_r2signal(sup_blank(row.call_number).c_str(), byte(row.type_of_call),
                                               byte(row.release_method), row.release_timer);
        // A refused number is reported with the answer as its code, and the rows after it are
        // still read.
        if (answer != r2_done) report_inconsistent("TABSIGR2", answer);
    });
}
