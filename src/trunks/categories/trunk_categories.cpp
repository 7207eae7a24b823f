/*
 * Loads the trunk categories from TABCATJR, copying from each row the columns that its type of
 * trunk uses. load_category checks the number, takes the columns common to the types, then looks
 * the type up in columns_of_types and calls the function found there. The functions differ in
 * which columns they take and also in how: as a flag, as a low byte or whole. Entries are written
 * in place without being cleared, so a field outside the type's columns keeps what it held.
 */
#include "trunks/categories/trunk_categories.h"

#include <initializer_list>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/row_loop.h"
#include "schema/trunk_categories.h"

namespace {

// A category has the columns of its type of trunk. The functions are named after the first type that has
// them.

void take_columns_of_0(trunk_category &category, const tabcatjr_table &row) {
    // The flags are true for exactly 1; another value, even an odd one such as 3, reads as false.
    category.masq_ib = row.masq_ib == 1;
    category.emi_defaut = row.emi_defaut == 1;
    category.masqracc = row.masqracc == 1;
    category.att_redec = row.att_redec == 1;
    category.num_q23 = row.num_q23 == 1;
    category.att_repde = row.att_repde == 1;
    category.dtecte = row.dtecte == 1;
    category.cnx_te = row.cnx_te == 1;
    category.env_dec = row.env_dec == 1;
    category.charged_answer = row.charged_answer == 1;
    // From here to long_pulse_dur only the low eight bits are kept: 259 is stored as 3.
    category.ExchangeType = byte(row.ExchangeType);
    category.d_numdp = byte(row.d_numdp);
    category.line_signalling = byte(row.line_signalling);
    category.parol2_4fils = byte(row.parol2_4fils);
    category.og_release_meth = byte(row.og_release_meth);
    category.ic_release_meth = byte(row.ic_release_meth);
    category.og_seizure_ack = byte(row.og_seizure_ack);
    category.ic_seizure_ack = byte(row.ic_seizure_ack);
    category.ic_end_of_sel = byte(row.ic_end_of_sel);
    // These two are bytes here and in take_columns_of_4, but whole in the functions of 27 and 30:
    // 300 gives 44 here and 300 there.
    category.DigitMake = byte(row.DigitMake);
    category.DigitBreak = byte(row.DigitBreak);
    category.line_length = byte(row.line_length);
    category.nbc_arr = byte(row.nbc_arr);
    category.nbc_util = byte(row.nbc_util);
    category.apelopsda = byte(row.apelopsda);
    category.short_pulse_dur = byte(row.short_pulse_dur);
    category.long_pulse_dur = byte(row.long_pulse_dur);
    // The remaining numbers are taken whole. The digits after them run against the bits: digit 0
    // is bit 31 of the column and digit 9 is bit 22.
    category.temp_emidef = row.temp_emidef;
    category.tintchi_em = row.tintchi_em;
    category.tdecjonc = row.tdecjonc;
    category.tw_seizure_ack = row.tw_seizure_ack;
    category.tatt_repon = row.tatt_repon;
    category.tatt_lib = row.tatt_lib;
    category.tatt_chif = row.tatt_chif;
    category.tinter_em = row.tinter_em;
    category.durminprise = row.durminprise;
    category.duree_prise = row.duree_prise;
    category.duree_lib = row.duree_lib;
    category.tdispolis = row.tdispolis;
    category.durmaxprise = row.durmaxprise;
    category.tempo_lib = row.tempo_lib;
    category.tempo_rac = row.tempo_rac;
    // The column has digit 0 in its highest bit.
    for (std::size_t digit = 0; digit < category.chif_autor.size(); ++digit)
        category.chif_autor[digit] = has_bit(row.chif_autor, 31 - digit);
}

void take_columns_of_4(trunk_category &category, const tabcatjr_table &row) {
    // Many columns are shared with type 0, but the lists are separate: a column added to one
    // function does not reach the types of another.
    category.rec_num = row.rec_num == 1;
    category.env_dec = row.env_dec == 1;
    category.dec_imp = row.dec_imp == 1;
    category.dtecte = row.dtecte == 1;
    category.emi_defaut = row.emi_defaut == 1;
    category.masqracc = row.masqracc == 1;
    category.conf_rac = row.conf_rac == 1;
    category.cnx_te = row.cnx_te == 1;
    category.cnx_to = row.cnx_to == 1;
    category.cnx_ra = row.cnx_ra == 1;
    category.arrq23 = row.arrq23 == 1;
    category.send_verylong = row.send_verylong == 1;
    category.masq_ib = row.masq_ib == 1;
    category.att_repde = row.att_repde == 1;
    category.att_redec = row.att_redec == 1;
    category.emi_finsl = row.emi_finsl == 1;
    category.env_lib = row.env_lib == 1;
    category.env_ra = row.env_ra == 1;
    category.xy_collision = row.xy_collision == 1;
    // Only the lowest bit counts here, so 3 sets this flag, where the comparisons above would
    // refuse it.
    category.dbl_pulse_rel = low_bit(row.dbl_pulse_rel);
    category.d_numdp = byte(row.d_numdp);
    category.InOutLevel = byte(row.InOutLevel);
    category.TrunkType = byte(row.TrunkType);
    category.parol2_4fils = byte(row.parol2_4fils);
    category.tronron = byte(row.tronron);
    category.og_seizure_ack = byte(row.og_seizure_ack);
    category.ic_seizure_ack = byte(row.ic_seizure_ack);
    category.DigitMake = byte(row.DigitMake);
    category.DigitBreak = byte(row.DigitBreak);
    // Signal times are bytes like the digit times beside them; take_columns_of_30 takes the four
    // whole.
    category.SignalMake = byte(row.SignalMake);
    category.SignalBreak = byte(row.SignalBreak);
    category.line_length = byte(row.line_length);
    category.ExchangeType = byte(row.ExchangeType);
    category.short_pulse_dur = byte(row.short_pulse_dur);
    // From here on the values are whole, durmaxlib included, which take_columns_of_7 cuts to a
    // byte.
    category.tw_seizure_ack = row.tw_seizure_ack;
    category.td_seizure_ack = row.td_seizure_ack;
    category.tinter_em = row.tinter_em;
    category.tempo_dis = row.tempo_dis;
    category.tinter_rec = row.tinter_rec;
    category.tatt_repia = row.tatt_repia;
    category.t_digit = row.t_digit;
    category.durmaxlib = row.durmaxlib;
}

void take_columns_of_7(trunk_category &category, const tabcatjr_table &row) {
    category.env_lib = row.env_lib == 1;
    category.env_ra = row.env_ra == 1;
    // The one value that this function takes whole.
    category.tdispolis = row.tdispolis;
    // The six durations are cut to their low byte, although the fields have room for more: a
    // duration of 300 becomes 44. Types 0 and 9 take those that they use whole.
    category.duree_prise = byte(row.duree_prise);
    category.duree_lib = byte(row.duree_lib);
    category.durminprise = byte(row.durminprise);
    category.durmaxprise = byte(row.durmaxprise);
    category.durminlib = byte(row.durminlib);
    category.durmaxlib = byte(row.durmaxlib);
    category.line_length = byte(row.line_length);
    category.parol2_4fils = byte(row.parol2_4fils);
    category.tronron = byte(row.tronron);
}

void take_columns_of_9(trunk_category &category, const tabcatjr_table &row) {
    category.emi_defaut = row.emi_defaut == 1;
    category.envoira = row.envoira == 1;
    category.envindispo = row.envindispo == 1;
    category.intrus_busy = row.intrus_busy == 1;
    category.intrus_racc = row.intrus_racc == 1;
    category.rec_film = row.rec_film == 1;
    // Four fields have nearly the same name. This flag is not att_repde, the flag of types 0 and
    // 4, nor att_rep and tattrepde, the numbers taken further down.
    category.att_rep_de = row.att_rep_de == 1;
    category.dtecte = row.dtecte == 1;
    category.cnx_te = row.cnx_te == 1;
    category.charged_answer = row.charged_answer == 1;
    category.env_dec = row.env_dec == 1;
    // Low bytes as far as long_pulse_dur, whole values after it.
    category.d_numdp = byte(row.d_numdp);
    category.ExchangeType = byte(row.ExchangeType);
    category.line_length = byte(row.line_length);
    category.line_signalling = byte(row.line_signalling);
    category.parol2_4fils = byte(row.parol2_4fils);
    category.og_release_meth = byte(row.og_release_meth);
    category.ic_release_meth = byte(row.ic_release_meth);
    category.og_seizure_ack = byte(row.og_seizure_ack);
    category.ic_seizure_ack = byte(row.ic_seizure_ack);
    category.numengtr2 = byte(row.numengtr2);
    category.nbc_arr = byte(row.nbc_arr);
    category.nbc_util = byte(row.nbc_util);
    category.apelopsda = byte(row.apelopsda);
    category.short_pulse_dur = byte(row.short_pulse_dur);
    category.long_pulse_dur = byte(row.long_pulse_dur);
    category.temporato = row.temporato;
    category.temp_emidef = row.temp_emidef;
    category.tpressda = row.tpressda;
    category.tempo_rac = row.tempo_rac;
    category.tw_seizure_ack = row.tw_seizure_ack;
    category.tempo_lib = row.tempo_lib;
    category.tattrepde = row.tattrepde;
    // Whole here, as are the other durations below, unlike in take_columns_of_7.
    category.durminprise = row.durminprise;
    category.att_ssrm = row.att_ssrm;
    category.duree_prise = row.duree_prise;
    category.duree_lib = row.duree_lib;
    category.durmaxlib = row.durmaxlib;
    category.tempo_dis = row.tempo_dis;
    category.tdecjonc = row.tdecjonc;
    category.tatt_repon = row.tatt_repon;
    category.att_rep = row.att_rep;
    category.tdispolis = row.tdispolis;
    category.durminlib = row.durminlib;
}

void take_columns_of_15(trunk_category &category, const tabcatjr_table &row) {
    // Nothing is narrowed or tested in this function: the 24 columns are copied whole. Of these,
    // take_columns_of_29 also takes tempo_t303 and tempo_t304.
    category.tempo_t303 = row.tempo_t303;
    category.tempo_t304 = row.tempo_t304;
    category.tempo_t310 = row.tempo_t310;
    category.tempo_t313 = row.tempo_t313;
    category.tempo_t305 = row.tempo_t305;
    category.tempo_t308 = row.tempo_t308;
    category.tempo_t309 = row.tempo_t309;
    category.tempo_t302 = row.tempo_t302;
    category.tempo_t306 = row.tempo_t306;
    category.tempo_t314 = row.tempo_t314;
    category.tempo_t381 = row.tempo_t381;
    category.tempo_t383 = row.tempo_t383;
    category.tempo_t384 = row.tempo_t384;
    category.tempo_t386 = row.tempo_t386;
    category.tempo_t388 = row.tempo_t388;
    category.tempo_t389 = row.tempo_t389;
    category.tempo_t390 = row.tempo_t390;
    category.tempo_t392 = row.tempo_t392;
    category.tempo_t397 = row.tempo_t397;
    category.tempo_t317 = row.tempo_t317;
    category.tempo_t301 = row.tempo_t301;
    category.tempo_t316 = row.tempo_t316;
    category.tempo_t322 = row.tempo_t322;
    category.tempo_t399 = row.tempo_t399;
}

void take_columns_of_21(trunk_category &category, const tabcatjr_table &row) {
    // The only flag of these types; the four numbers after it are whole.
    category.xy_collision = row.xy_collision == 1;
    category.att_rep = row.att_rep;
    category.att_ssrm = row.att_ssrm;
    category.t_intermess = row.t_intermess;
    category.tempo_canal = row.tempo_canal;
}

void take_columns_of_27(trunk_category &category, const tabcatjr_table &row) {
    category.emi_defaut = row.emi_defaut == 1;
    category.line_length = byte(row.line_length);
    category.tempo_dis = row.tempo_dis;
    category.tinter_rec = row.tinter_rec;
    // Whole, not a byte as for types 0 and 4, so code reading DigitMake and DigitBreak cannot
    // assume values below 256.
    category.DigitMake = row.DigitMake;
    category.DigitBreak = row.DigitBreak;
    category.tinter_em = row.tinter_em;
    category.tatt_chif = row.tatt_chif;
    category.temp_emidef = row.temp_emidef;
    category.t_idle_timer = row.t_idle_timer;
    category.tatt_repon = row.tatt_repon;
}

void take_columns_of_29(trunk_category &category, const tabcatjr_table &row) {
    // One flag, then 14 whole numbers; no column of this type is cut to a byte.
    category.rec_num = row.rec_num == 1;
    category.tempo_dis = row.tempo_dis;
    category.tw_seizure_ack = row.tw_seizure_ack;
    category.t_digit = row.t_digit;
    category.tinter_em = row.tinter_em;
    category.tatt_repia = row.tatt_repia;
    category.tatt_repon = row.tatt_repon;
    category.tattrepde = row.tattrepde;
    category.tempo_t303 = row.tempo_t303;
    category.tinter_rec = row.tinter_rec;
    category.td_seizure_ack = row.td_seizure_ack;
    category.tempo_lib = row.tempo_lib;
    category.tempo_t304 = row.tempo_t304;
    category.tintchi_em = row.tintchi_em;
    category.tatt_lib = row.tatt_lib;
}

void take_columns_of_30(trunk_category &category, const tabcatjr_table &row) {
    // The first nine columns are cut to their low byte, the flags follow, and the rest is whole.
    category.numengtr2 = byte(row.numengtr2);
    category.d_numdp = byte(row.d_numdp);
    category.ExchangeType = byte(row.ExchangeType);
    category.line_length = byte(row.line_length);
    category.apelopsda = byte(row.apelopsda);
    category.TrunkType = byte(row.TrunkType);
    category.add_chif = byte(row.add_chif);
    category.nbc_arr = byte(row.nbc_arr);
    category.nbc_util = byte(row.nbc_util);
    category.emi_defaut = row.emi_defaut == 1;
    category.envoira = row.envoira == 1;
    category.rec_film = row.rec_film == 1;
    category.cnx_te = row.cnx_te == 1;
    category.durmaxprise = row.durmaxprise;
    category.temp_emidef = row.temp_emidef;
    category.tdispolis = row.tdispolis;
    category.tempo_lib = row.tempo_lib;
    category.tatt_repon = row.tatt_repon;
    // The digit and signal times are whole here, while take_columns_of_4 cuts them to bytes: 259
    // stays 259 here and becomes 3 there.
    category.DigitMake = row.DigitMake;
    category.DigitBreak = row.DigitBreak;
    category.SignalMake = row.SignalMake;
    category.SignalBreak = row.SignalBreak;
}

void take_columns_of_34(trunk_category &category, const tabcatjr_table &row) {
    // Also the start of take_columns_of_37, so a column added here reaches type 37 as well.
    category.parol2_4fils = byte(row.parol2_4fils);
    category.line_length = byte(row.line_length);
}

void take_columns_of_37(trunk_category &category, const tabcatjr_table &row) {
    take_columns_of_34(category, row);
    // The three flags follow the lowest bit, not a comparison with 1. The column arrq23 with 3 is
    // therefore true here and false in take_columns_of_4.
    category.multi_channel = low_bit(row.multi_channel);
    category.ptt_dtmf = low_bit(row.ptt_dtmf);
    category.arrq23 = low_bit(row.arrq23);
    // Set to 0 whatever the row holds. As the entry is not cleared beforehand, skipping the two
    // would leave the values of an earlier load.
    category.og_seizure_ack = 0;
    category.ic_seizure_ack = 0;
    category.tatt_repia = row.tatt_repia;
}

// Type 40 exists but has only the common columns; without an entry of its own it would be reported
// as unknown.
void take_nothing(trunk_category &, const tabcatjr_table &) {}

// Each type stands in one list only, as the search stops at the first match. A type in no list,
// such as 12 or 35, is unknown. A new type needs an entry here and, unless it shares the columns
// of another, a function.
constexpr struct {
    std::initializer_list<int> types;
    void (*take)(trunk_category &category, const tabcatjr_table &row);
} columns_of_types[] = {
    {{0, 1, 2, 3, 14, 26}, take_columns_of_0},
    {{4, 5, 6, 8, 13, 16, 17, 18, 23, 24, 36, 39}, take_columns_of_4},
    {{7, 38}, take_columns_of_7},
    {{9, 10, 11}, take_columns_of_9},
    {{15, 19, 20, 25, 28, 32}, take_columns_of_15},
    {{21, 22}, take_columns_of_21},
    {{27}, take_columns_of_27},
    {{29}, take_columns_of_29},
    {{30, 31, 33}, take_columns_of_30},
    {{34}, take_columns_of_34},
    {{37}, take_columns_of_37},
    {{40}, take_nothing},
};

// False for a type of trunk that there is not.
bool take_columns_of_type(trunk_category &category, const tabcatjr_table &row) {
    // The type is compared as the row has it, not as the byte stored in the category: 259 is
    // stored as 3 but is not taken for type 3.
    for (const auto &[types, take] : columns_of_types)
        if (is_one_of(row.typjonc, types)) {
            take(category, row);
            return true;
        }
    return false;
}

void load_category(const tabcatjr_table &row) {
    // The number is checked before it serves as an index; a row outside the table is reported and
    // changes nothing.
    if (!tabcatjr.contains(row.catjr_id)) return report_inconsistent("TABCATJR", row.catjr_id);
    trunk_category &category = tabcatjr[row.catjr_id];
    // The common columns are taken before the type is looked up, so a category of unknown type
    // still has them, along with the low byte of its type.
    category.typjonc = byte(row.typjonc);
    category.signalling_type = byte(row.signalling_type);
    category.catcnx = byte(row.catcnx);
    category.droit_ctq = byte(row.droit_ctq);
    // Decided by the lowest bit, so 259 sets it.
    category.gardemusicale = low_bit(row.gardemusicale);
    category.tempdebnr = row.tempdebnr;
    category.tempdebatt = row.tempdebatt;
    // The report carries the type as read, not the number of the category.
    if (!take_columns_of_type(category, row)) report_inconsistent("TABCATJR", row.typjonc);
}

}  // namespace

void inicatjr() {
    tabcatjr_table row;
    const int rows = load_rows(row, "TABCATJR", [&] { load_category(row); });
    // The table should bring as many rows as there are categories; another count is reported, with
    // the rows already loaded left in place. A negative count means that the reading failed, and
    // the comparison is then skipped.
    if (rows >= 0 && rows != std::ssize(tabcatjr.items)) report_inconsistent("TABCATJR", rows);
}
