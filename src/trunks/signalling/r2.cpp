#include "trunks/signalling/r2.h"

#include <cerrno>
#include <cstdio>

#include "base/byte.h"
#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/text.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/switches.h"
#include "schema/trunk_categories.h"
#include "translator/tables/r2_numbers.h"

namespace {

template <class Field>
struct column_of_category {
    cql_smallint tabcatr2_table::*column;
    Field r2_category::*field;
};

#define SAME(name) \
    { &tabcatr2_table::name, &r2_category::name }

constexpr column_of_category<std::uint8_t> bytes[] = {
    SAME(sign_engt),      SAME(ic_caller_id),   SAME(first_signal),    SAME(nbc_idpart),
    SAME(dem_refusee),    SAME(fin_identif),    SAME(i_end_b_dial),    SAME(chif_suivant),
    SAME(chif_n_1),       SAME(adres_compl),    SAME(encombrement),    SAME(dem_categ_dr),
    SAME(passage_conv),   SAME(chif_n_2),       SAME(chif_n_3),        SAME(premier_chif),
    SAME(dernier_chif),   SAME(ident_compl),    SAME(ident_parti),     SAME(a_next_a_digit),
    SAME(a_wrong_number), SAME(c_req_a_digit),  SAME(c_first_b_digit), SAME(c_group_b),
    SAME(c_congestion),   SAME(c_next_b_digit), SAME(c_last_b_digit),  SAME(tbl_nroutine),
    SAME(tbl_npriority),  SAME(tbl_nprotected),
};

constexpr column_of_category<std::int16_t> numbers[] = {
    SAME(film_occu),        SAME(film_inac),       SAME(film_wrong),       SAME(film_enco),
    SAME(a1_d_chifsuivant), SAME(a3_d_codeb),      SAME(a4_d_b4),          SAME(a4_d_pulse),
    SAME(a5_d_demcategddr), SAME(a5_d_identif),    SAME(a1_d_chifsuivddr), SAME(a6_d_pasenconv),
    SAME(b1_d_expart),      SAME(b2_d_abindispoc), SAME(b3_d_busy),        SAME(b4_d_encom),
    SAME(b5_d_nnu),         SAME(b6_d_libtax),     SAME(b7_d_libntax),     SAME(b8_d_dergt),
    SAME(b5_toll_free),     SAME(b8_collect_call), SAME(c1_req_a_digit),   SAME(c3_group_b),
    SAME(c4_congestion),    SAME(ka_caller_categ), SAME(dem_d_refus),      SAME(fin_d_ident),
    SAME(i15_end_b_dial),   SAME(abo_d_sprio),     SAME(ope_d_ratri),      SAME(com_d_data),
    SAME(kd_toll_call),     SAME(kd_local_voice),  SAME(kd_local_data),    SAME(tavdetgr1),
    SAME(tempchi),          SAME(tattgr2),         SAME(tempimpr2),        SAME(tempech),
    SAME(temp_asser),       SAME(tavnonemis),      SAME(tpimpmax),         SAME(tbl_froutine),
    SAME(tbl_fpriority),    SAME(tbl_fprotected),
};

#undef SAME

void load_category(const tabcatr2_table &row) {
    if (!ptengtr2.contains(row.catr2_id)) return report_inconsistent("TABCATR2", row.catr2_id);
    r2_category &category = ptengtr2[row.catr2_id];
    for (const auto &[column, field] : bytes) category.*field = byte(row.*column);
    for (const auto &[column, field] : numbers) category.*field = row.*column;
    category.codeb = low_bit(row.codeb);
    category.group_2_routing = conv_char_en_tab_gr_2_rout(row.group_2_routing);
    category.group_b_state = conv_char_en_tab_gr_b_state(row.group_b_state);
    category.pabx_call_nb = conv_char_en_pabx_call_nb(row.pabx_call_nb);
    // The column has the first signal in its highest bit.
    for (std::size_t i = 0; i < category.tabidentif.size(); ++i)
        category.tabidentif[i] = has_bit(row.tabidentif, 31 - i);
}

}  // namespace

void inicatr2() {
    constexpr int categories = 6;
    if (!ptengtr2.allocate(1, categories)) return report_no_memory("TABCATR2");
    tabcatr2_table row;
    const int rows = load_rows(row, "TABCATR2", [&] { load_category(row); });
    if (rows >= 0 && rows != categories) report_inconsistent("TABCATR2", rows);
}

void ini_pt_r2() {
    if (!pt_r2.allocate(0, currMaxRealTrunk)) return sgnalinc_newtel_pointer("pt_r2");
    if (trace) std::printf("pt_r2.init - size = %zu * %d\n", sizeof(r2_work_area), currMaxRealTrunk);
}

void ini_auto_r2() {
    constexpr int country_without_automatic_digits = 2;
    for (automatic_digit &digit : tab_auto_r2) {
        digit.flag = country != country_without_automatic_digits;
        digit.next.fill(digit.flag);
    }
}

void iniautdigit() {
    constexpr int file_size = 110;
    fixed_record file(file_size);
    const int size = read_file("AUTDIG.dat", file);
    if (size < 0) return report_file_error("AUTDIG.dat", errno, file_operation::open);
    if (size < file_size) return report_file_error("AUTDIG.dat", 0, file_operation::read);
    for (std::size_t offset = 0; automatic_digit & digit : tab_auto_r2) {
        digit.flag = file.get<std::uint8_t>(offset++);
        for (std::uint8_t &next : digit.next) next = file.get<std::uint8_t>(offset++);
    }
}

void init_r2signal() {
    clear_num_r2signal();
    tabsigr2_table row;
    load_rows(row, "TABSIGR2", [&] {
        const int answer = insert_num_r2signal(sup_blank(row.call_number).c_str(), byte(row.type_of_call),
                                               byte(row.release_method), row.release_timer);
        if (answer != r2_done) report_inconsistent("TABSIGR2", answer);
    });
}
