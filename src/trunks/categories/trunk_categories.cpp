#include "trunks/categories/trunk_categories.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/row_loop.h"
#include "schema/trunk_categories.h"

namespace {

// What a field keeps of its column.
enum class kept { whole, low_byte, low_bit, whether_one, nothing };

struct parameter {
    cql_smallint tabcatjr_table::*column;
    std::int16_t trunk_category::*field;
    kept part;
};
using parameters = std::initializer_list<parameter>;

// clang-format off
#define PARAMETER(name, part) {&tabcatjr_table::name, &trunk_category::name, kept::part}
#define WORD(name) PARAMETER(name, whole)
#define BYTE(name) PARAMETER(name, low_byte)
#define LOW_BIT(name) PARAMETER(name, low_bit)
#define FLAG(name) PARAMETER(name, whether_one)
#define CLEARED(name) PARAMETER(name, nothing)

constexpr parameters of_every_type = {BYTE(typjonc), BYTE(signalling_type), BYTE(catcnx), BYTE(droit_ctq),
                                      LOW_BIT(gardemusicale), WORD(tempdebnr), WORD(tempdebatt)};

constexpr struct layout {
    std::initializer_list<int> trunk_types;
    parameters own;
    bool has_authorised_digits = false;
} layouts[] = {
    {{0, 1, 2, 3, 14, 26},
     {FLAG(masq_ib), FLAG(emi_defaut), FLAG(masqracc), FLAG(att_redec), FLAG(num_q23), FLAG(att_repde),
      FLAG(dtecte), FLAG(cnx_te), FLAG(env_dec), FLAG(charged_answer), BYTE(ExchangeType), BYTE(d_numdp),
      BYTE(line_signalling), BYTE(parol2_4fils), BYTE(og_release_meth), BYTE(ic_release_meth),
      BYTE(og_seizure_ack), BYTE(ic_seizure_ack), BYTE(ic_end_of_sel), BYTE(DigitMake), BYTE(DigitBreak),
      BYTE(line_length), BYTE(nbc_arr), BYTE(nbc_util), BYTE(apelopsda), BYTE(short_pulse_dur),
      BYTE(long_pulse_dur), WORD(temp_emidef), WORD(tintchi_em), WORD(tdecjonc), WORD(tw_seizure_ack),
      WORD(tatt_repon), WORD(tatt_lib), WORD(tatt_chif), WORD(tinter_em), WORD(durminprise),
      WORD(duree_prise), WORD(duree_lib), WORD(tdispolis), WORD(durmaxprise), WORD(tempo_lib),
      WORD(tempo_rac)},
     true},
    {{4, 5, 6, 8, 13, 16, 17, 18, 23, 24, 36, 39},
     {FLAG(rec_num), FLAG(env_dec), FLAG(dec_imp), FLAG(dtecte), FLAG(emi_defaut), FLAG(masqracc),
      FLAG(conf_rac), FLAG(cnx_te), FLAG(cnx_to), FLAG(cnx_ra), FLAG(arrq23), FLAG(send_verylong),
      FLAG(masq_ib), FLAG(att_repde), FLAG(att_redec), FLAG(emi_finsl), FLAG(env_lib), FLAG(env_ra),
      FLAG(xy_collision), LOW_BIT(dbl_pulse_rel), BYTE(d_numdp), BYTE(InOutLevel), BYTE(TrunkType),
      BYTE(parol2_4fils), BYTE(tronron), BYTE(og_seizure_ack), BYTE(ic_seizure_ack), BYTE(DigitMake),
      BYTE(DigitBreak), BYTE(SignalMake), BYTE(SignalBreak), BYTE(line_length), BYTE(ExchangeType),
      BYTE(short_pulse_dur), WORD(tw_seizure_ack), WORD(td_seizure_ack), WORD(tinter_em), WORD(tempo_dis),
      WORD(tinter_rec), WORD(tatt_repia), WORD(t_digit), WORD(durmaxlib)}},
    {{7, 38},
     {FLAG(env_lib), FLAG(env_ra), WORD(tdispolis), BYTE(duree_prise), BYTE(duree_lib), BYTE(durminprise),
      BYTE(durmaxprise), BYTE(durminlib), BYTE(durmaxlib), BYTE(line_length), BYTE(parol2_4fils),
      BYTE(tronron)}},
    {{9, 10, 11},
     {FLAG(emi_defaut), FLAG(envoira), FLAG(envindispo), FLAG(intrus_busy), FLAG(intrus_racc),
      FLAG(rec_film), FLAG(att_rep_de), FLAG(dtecte), FLAG(cnx_te), FLAG(charged_answer), FLAG(env_dec),
      BYTE(d_numdp), BYTE(ExchangeType), BYTE(line_length), BYTE(line_signalling), BYTE(parol2_4fils),
      BYTE(og_release_meth), BYTE(ic_release_meth), BYTE(og_seizure_ack), BYTE(ic_seizure_ack),
      BYTE(numengtr2), BYTE(nbc_arr), BYTE(nbc_util), BYTE(apelopsda), BYTE(short_pulse_dur),
      BYTE(long_pulse_dur), WORD(temporato), WORD(temp_emidef), WORD(tpressda), WORD(tempo_rac),
      WORD(tw_seizure_ack), WORD(tempo_lib), WORD(tattrepde), WORD(durminprise), WORD(att_ssrm),
      WORD(duree_prise), WORD(duree_lib), WORD(durmaxlib), WORD(tempo_dis), WORD(tdecjonc),
      WORD(tatt_repon), WORD(att_rep), WORD(tdispolis), WORD(durminlib)}},
    {{15, 19, 20, 25, 28, 32},
     {WORD(tempo_t303), WORD(tempo_t304), WORD(tempo_t310), WORD(tempo_t313), WORD(tempo_t305),
      WORD(tempo_t308), WORD(tempo_t309), WORD(tempo_t302), WORD(tempo_t306), WORD(tempo_t314),
      WORD(tempo_t381), WORD(tempo_t383), WORD(tempo_t384), WORD(tempo_t386), WORD(tempo_t388),
      WORD(tempo_t389), WORD(tempo_t390), WORD(tempo_t392), WORD(tempo_t397), WORD(tempo_t317),
      WORD(tempo_t301), WORD(tempo_t316), WORD(tempo_t322), WORD(tempo_t399)}},
    {{21, 22},
     {FLAG(xy_collision), WORD(att_rep), WORD(att_ssrm), WORD(t_intermess), WORD(tempo_canal)}},
    {{27},
     {FLAG(emi_defaut), BYTE(line_length), WORD(tempo_dis), WORD(tinter_rec), WORD(DigitMake),
      WORD(DigitBreak), WORD(tinter_em), WORD(tatt_chif), WORD(temp_emidef), WORD(t_idle_timer),
      WORD(tatt_repon)}},
    {{29},
     {FLAG(rec_num), WORD(tempo_dis), WORD(tw_seizure_ack), WORD(t_digit), WORD(tinter_em),
      WORD(tatt_repia), WORD(tatt_repon), WORD(tattrepde), WORD(tempo_t303), WORD(tinter_rec),
      WORD(td_seizure_ack), WORD(tempo_lib), WORD(tempo_t304), WORD(tintchi_em), WORD(tatt_lib)}},
    {{30, 31, 33},
     {BYTE(numengtr2), BYTE(d_numdp), BYTE(ExchangeType), BYTE(line_length), BYTE(apelopsda),
      BYTE(TrunkType), BYTE(add_chif), BYTE(nbc_arr), BYTE(nbc_util), FLAG(emi_defaut), FLAG(envoira),
      FLAG(rec_film), FLAG(cnx_te), WORD(durmaxprise), WORD(temp_emidef), WORD(tdispolis), WORD(tempo_lib),
      WORD(tatt_repon), WORD(DigitMake), WORD(DigitBreak), WORD(SignalMake), WORD(SignalBreak)}},
    {{34},
     {BYTE(parol2_4fils), BYTE(line_length)}},
    {{37},
     {BYTE(parol2_4fils), BYTE(line_length), LOW_BIT(multi_channel), LOW_BIT(ptt_dtmf), LOW_BIT(arrq23),
      CLEARED(og_seizure_ack), CLEARED(ic_seizure_ack), WORD(tatt_repia)}},
    {{40},
     {}},
};
// clang-format on

int part_of(int value, kept part) {
    switch (part) {
        case kept::whole:
            return value;
        case kept::low_byte:
            return byte(value);
        case kept::low_bit:
            return value & 1;
        case kept::whether_one:
            return value == 1;
        case kept::nothing:
            break;
    }
    return 0;
}

void take(trunk_category &category, const tabcatjr_table &row, parameters taken) {
    for (const auto &[column, field, part] : taken)
        category.*field = static_cast<std::int16_t>(part_of(row.*column, part));
}

void load_category(const tabcatjr_table &row) {
    if (!tabcatjr.contains(row.catjr_id)) return report_inconsistent("TABCATJR", row.catjr_id);
    trunk_category &category = tabcatjr[row.catjr_id];
    take(category, row, of_every_type);
    const auto found = std::ranges::find_if(
        layouts, [&](const layout &each) { return is_one_of(row.typjonc, each.trunk_types); });
    if (found == std::end(layouts)) return report_inconsistent("TABCATJR", row.typjonc);
    take(category, row, found->own);
    // The column has digit 0 in its highest bit.
    for (std::size_t digit = 0; found->has_authorised_digits && digit < category.chif_autor.size(); ++digit)
        category.chif_autor[digit] = has_bit(row.chif_autor, 31 - digit);
}

}  // namespace

void inicatjr() {
    tabcatjr_table row;
    const int rows = load_rows(row, "TABCATJR", [&] { load_category(row); });
    if (rows >= 0 && rows != std::ssize(tabcatjr.items)) report_inconsistent("TABCATJR", rows);
}
