// The identities and the park that takes them in come first, then the loaders, in the order of their steps.
#include "hardware/dect/dect_system.h"

#include <algorithm>
#include <bit>
#include <cstdio>
#include <cstring>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/switches.h"
#include "hardware/board_types.h"
#include "hardware/equipment.h"
#include "hardware/rack.h"
#include "schema/dect.h"

namespace {

// Limits both the nb_pari of OXQ_SYS and the number of rows in PARI.
constexpr int max_pari_oxq = 8;

// Location areas halve with every area type.
int divided(int size, int area_type) { return area_type < 0 || area_type > 8 ? 0 : size >> area_type; }

// A negative `rows` is a failed load and no count, so it is not reported here. Exactly one row is
// expected.
void report_instances(reported_table table, int rows) {
    if (rows >= 0 && rows != 1) sgnalinc_data_inconsistent(table, "bad number of inst.", rows);
}

}  // namespace

// An identity has 31 bits: ten octal digits of three bits, then the highest bit of an eleventh
// digit. "00000000014" gives 1 from the first ten digits, and the 4 adds a set bit at the end: 1 *
// 2 + 1 = 3. A shorter text is filled up with zeros on the right, and the two lower bits of the
// eleventh digit are ignored.
t_pari cvt_pari_octal_to_long(const char *text) {
    constexpr int digits = 10;
    const std::size_t length = std::strlen(text);
    t_pari pari = 0;
    for (int i = 0; i < digits; ++i)
        pari = pari << 3 | (i < static_cast<int>(length) ? (text[i] - '0') & 7 : 0);
    return pari << 1 | (length > digits ? text[digits] >> 2 & 1 : 0);
}

std::string cvt_pari_long_to_octal(t_pari pari) {
    // Fills the whole text with the last digit, which can only be 0 or 4, and the loop then
    // overwrites the first ten from right to left. For 3 the last digit is 4 and the remaining
    // value 1 becomes the tenth digit, which gives "00000000014" again.
    std::string text(11, static_cast<char>('0' + 4 * (pari & 1)));
    pari >>= 1;
    for (int i = 9; i >= 0; --i) {
        text[i] = static_cast<char>('0' + (pari & 7));
        pari >>= 3;
    }
    return text;
}

bool IsOxqPari(t_pari pari) {
    // 0 marks an unused place in the table. Without the first test, an empty identity would match
    // any such place.
    return pari != 0 && std::ranges::any_of(oxq_gen_param.paris.items,
                                            [pari](const oxq_pari &known) { return known.pari == pari; });
}

bool IsOkwPari(t_pari pari) { return pari != 0 && okw_gen_param.pari == pari; }

// The park is described by the lowest identity and the number of leading bits that all identities
// share. Both kinds of identities enter into it, so OKW_SYS and PARI must have been loaded before.
void construct_subscription_park() {
    constexpr int pari_bits = 31;
    t_pari lowest = 0, highest = 0;
    const auto take = [&](t_pari pari) {
        // Unused places hold 0 and would otherwise be taken for the lowest identity.
        if (pari == 0) return;
        lowest = lowest == 0 ? pari : std::min(lowest, pari);
        highest = std::max(highest, pari);
    };
    for (const oxq_pari &known : oxq_gen_param.paris) take(known.pari);
    take(okw_gen_param.pari);
    oxq_gen_param.park = lowest;
    // The highest bit in which the lowest and the highest differ ends the common part, and
    // whatever lies between the two shares that part. 8 and 11 differ by 8 ^ 11 = 3, two bits
    // wide, so 31 - 2 = 29 bits are shared. A single identity gives all 31, and none gives length
    // 0.
    oxq_gen_param.park_length = lowest == 0 ? 0 : byte(pari_bits - std::bit_width(lowest ^ highest));
}

// Later steps read dect_gen_param: ini_oxq_sys takes the security level from it, ini_carrier
// station_base and ini_echo echo_cancel. This step therefore has to run before them.
void ini_tab_dect() {
    constexpr int table = table_number("TAB_DECT");
    DECT_table row;
    const int rows = load_rows(row, loaded_table::with_info(table, 3000), [&] {
        // Only reported: the row is still used. The offset tells the causes apart: 1000 for a
        // wrong instance, 2000 for a wrong number of rows, so two rows give 2002.
        if (row.DECT_instance != 1) report_inconsistent(table, row.DECT_instance + 1000);
        dect_gen_param = {
            .radio_base = byte(row.radio_base),
            .station_base = byte(row.station_base),
            .max_nb_resub = byte(row.max_nb_resub),
            .routing_tone = byte(row.routing_tone),
            .pli_reseau = byte(row.pli_reseau),
            .echo_cancel = byte(row.echo_cancel),
            .channel_in_part_rel = byte(row.channel_in_part_rel),
            .shell_garbage_thresh = byte(row.shell_garbage_thresh),
            .ac_system = {},
            .security_max_level = byte(row.security_max_level),
            .ppp_level = byte(row.ppp_level),
            .tmp_shell_verif = row.tmp_shell_verif,
            .pli_campus = byte(row.pli_campus),
            .default_shell = conv_char_en_mcdu(row.default_shell),
            .flg_master_node = row.flg_master_node != 0,
            .prolonged_preamble = low_bit(row.prolonged_preamble),
            .vorp_home_pref = byte(row.vorp_home_pref),
            .ip_base_type = byte(row.ip_base_type),
        };
        // Copies exactly four characters into a field that the assignment above has cleared. No
        // terminator is added.
        std::copy_n(row.ac_system.c_str(), 4, dect_gen_param.ac_system.begin());
    });
    if (rows >= 0 && rows != 1) report_inconsistent(table, rows + 2000);
}

void ini_okw_sys() {
    OKW_sys_table row;
    const int rows = load_rows(row, loaded_table::with_info("OKW_SYS", 4000), [&] {
        if (row.OKW_instance != 1)
            sgnalinc_data_inconsistent("OKW_SYS", "bad OKW_instance", row.OKW_instance);
        // construct_subscription_park reads this identity when PARI is loaded, so this step has to
        // come before ini_pari.
        okw_gen_param.pari = cvt_pari_octal_to_long(row.pari_value);
        okw_gen_param.default_handover = low_bit(row.flg_default_HO_param);
        // Shift and size say the same in two ways: area type 3 gives a shift of 5 and a size of
        // 256 >> 3 = 32, which is 1 << 5. Outside 0 to 8 the size is 0.
        okw_gen_param.localisation_shift = byte(8 - row.area_type);
        okw_gen_param.area_size = static_cast<std::uint16_t>(divided(256, row.area_type));
        okw_gen_param.bs_busy_trigger = byte(row.bs_busy_trigger);
    });
    report_instances("OKW_SYS", rows);
}

void ini_oxq_sys() {
    constexpr std::uint8_t external_handover = 4, always = 2;
    OXQ_sys_table row;
    const int rows = load_rows(row, "OXQ_SYS", [&] {
        const int instance = row.OXQ_instance;
        if (instance != 1) sgnalinc_data_inconsistent("OXQ_SYS", "bad OXQ_instance", instance);
        int nb_pari = row.nb_pari;
        // A negative or too large number is replaced by the maximum, and the row stays in use.
        if (nb_pari < 0 || nb_pari > max_pari_oxq) {
            nb_pari = max_pari_oxq;
            sgnalinc_data_inconsistent("OXQ_SYS", "OXQ_instance", instance,
                                       {{"bad nb_pari", nb_pari}, {"MAX_PARI_OXQ", max_pari_oxq}});
        }
        int synchronising = row.dect_cryst_sync;
        // Without handover between racks there is no rack to synchronise on. With it, a rack
        // number outside the exchange is reported and rack 0 takes its place.
        if (row.intercryst_hand == 0) {
            synchronising = no_crystal;
        } else if (row.intercryst_hand == 1 && (synchronising < 0 || synchronising > currMaxNbCrist)) {
            sgnalinc_data_inconsistent("OXQ_SYS", "OXQ_instance", instance,
                                       {{"r_dect_cryst_sync", synchronising}});
            synchronising = 0;
        }
        const int level = dect_gen_param.security_max_level;
        // The last byte depends on the security level: level 1 adds 8 to the basic 194, level 2
        // adds 4 more, and other levels keep 194.
        oxq_gen_param.capabilities = {252, 0, 121, 16, byte(value_of(level, {{{1}, 202}, {{2}, 206}}, 194))};
        // The result is 2, or 6 when external handover is allowed.
        oxq_gen_param.handover_capabilities = always | (row.ext_ho != 0 ? external_handover : 0);
        oxq_gen_param.intercryst_hand = row.intercryst_hand != 0;
        oxq_gen_param.dect_cryst_sync = byte(synchronising);
        oxq_gen_param.ext_ho = byte(row.ext_ho);
        oxq_gen_param.bs_busy_trigger = byte(row.bs_busy_trigger);
        oxq_gen_param.nb_pari = byte(nb_pari);
    });
    report_instances("OXQ_SYS", rows);
}

// The two kinds of base stations must not send the same identity.
static void check_okw_identity() {
    OKW_sys_table row;
    // Reads the table a second time so that the incident can quote the text of the row. It
    // compares with the identities in oxq_gen_param, so these must be loaded by then.
    read_rows(row, [&] {
        if (IsOxqPari(cvt_pari_octal_to_long(row.pari_value)))
            sgnalinc_data_inconsistent("OKW_SYS", "bad pari_value", row.pari_value.c_str(),
                                       {{"OKW_instance", row.OKW_instance}});
    });
}

void ini_pari() {
    // Places without a row keep identity 0, which IsOxqPari and construct_subscription_park pass
    // over. Their handover setting is true.
    std::fill(oxq_gen_param.paris.begin(), oxq_gen_param.paris.end(),
              oxq_pari{.pari = 0, .default_handover = true});
    pari_table row;
    const int rows = load_rows(row, loaded_table::with_info("PARI", 4000), [&] {
        if (!oxq_gen_param.paris.contains(row.pari_number))
            return sgnalinc_data_inconsistent("PARI", "bad r_pari_number", row.pari_number);
        const t_pari pari = cvt_pari_octal_to_long(row.octal_value);
        // Looks before the row is stored, or the identity would be found in its own place. A
        // duplicate is reported and then stored all the same.
        if (IsOxqPari(pari))
            sgnalinc_data_inconsistent("PARI", "bad r_octal_value", row.octal_value.c_str(),
                                       {{"r_pari_number", row.pari_number}});
        // As for OKW, but from a base of 64: area type 2 gives a size of 16 and a shift of 4.
        oxq_gen_param.paris[row.pari_number] = {
            .pari = pari,
            .default_handover = low_bit(row.flg_default_HO_param),
            .area_size = byte(divided(64, row.area_type)),
            .localisation_shift = byte(6 - row.area_type),
        };
    });
    // After a failed load the identities may be incomplete, so the check and the park are left
    // out.
    if (rows < 0) return;
    check_okw_identity();
    construct_subscription_park();
    // Two separate limits: the fixed maximum of eight, and the number announced in OXQ_SYS, which
    // needs ini_oxq_sys to have run. Nine rows can break both and give two incidents.
    if (rows > max_pari_oxq)
        sgnalinc_data_inconsistent("PARI", "invalid nb_pari", rows, {{"MAX_PARI_OXQ", max_pari_oxq}});
    if (rows > oxq_gen_param.nb_pari)
        sgnalinc_data_inconsistent("PARI", "invalid nb_pari", rows,
                                   {{"oxq_gen_param.nb_pari", oxq_gen_param.nb_pari}});
}

// Asks the database itself and not dect_gen_param. It gives -1 when the query fails, which
// ini_carrier treats like a type without restrictions.
int station_base_type() {
    std::int16_t type = -1;
    return sql2("SELECT station_base INTO FROM TAB_DECT;", {type}) == 0 ? type : -1;
}

void ini_carrier() {
    constexpr int oxq = 0, okw = 1, carriers = 10, first_extended = 8;
    // Some types of base stations have only the first carriers.
    const int usable = value_of(station_base_type(), {{{1}, first_extended}, {{5}, 5}}, carriers);
    // Carriers start as unused and only rows can set them. `usable` is 8 for type 1, 5 for type 5
    // and 10 for the others, so type 5 can have carriers 0 to 4 only.
    oxq_gen_param.carriers = okw_gen_param.carriers = {};
    int oxq_rows = 0, okw_rows = 0, okw_used = 0;
    carrier_table row;
    const int rows = load_rows(row, loaded_table::with_info("CARRIER", 6000), [&] {
        // Rows of another type are passed over and enter neither of the two counts.
        if (row.type != oxq && row.type != okw) return;
        ++(row.type == oxq ? oxq_rows : okw_rows);
        // With a station_base other than 0, carriers 8 and 9 do not add to the count that is
        // checked for hopping at the end.
        if (row.type == okw && row.used == 1 &&
            (dect_gen_param.station_base == 0 || row.carrier < first_extended))
            ++okw_used;
        used_carriers &used = row.type == oxq ? oxq_gen_param.carriers : okw_gen_param.carriers;
        if (!used.contains(row.carrier))
            return sgnalinc_data_inconsistent("CARRIER", "invalid r_carrier", row.carrier,
                                              {{row.type == oxq ? "oxq_gen_param" : "okw_gen_param"}});
        // A carrier at or above `usable` stays unused without an incident, even if its row says
        // that it is used.
        if (row.used == 1 && row.carrier < usable) used[row.carrier] = true;
    });
    if (rows < 0) return;
    // Each kind needs a row for all ten carriers, the unused ones included.
    if (oxq_rows != carriers)
        sgnalinc_data_inconsistent("CARRIER", "invalid nb_carrier_oxq", oxq_rows,
                                   {{"MAX_NB_CARRIER", carriers}});
    if (okw_rows != carriers)
        sgnalinc_data_inconsistent("CARRIER", "invalid nb_carrier_okw", okw_rows,
                                   {{"MAX_NB_CARRIER", carriers}});
    if (is_one_of(okw_used, {3, 6, 7, 9}))  // so many carriers cannot be hopped over
        sgnalinc_data_inconsistent("CARRIER", "invalid nb_carrier_okw_used", okw_used, {{"bad frequencies"}});
}

void ini_echo() {
    constexpr int table = table_number("ECHO");
    // with_ec covers two bits at once. A row with nlp and ec set but not ael gives 16 + 1 + 12 =
    // 29.
    constexpr int with_nlp = 1 << 0, with_ael = 1 << 1, with_ec = 3 << 2, always = 1 << 4;
    std::fill(dect_echo_cancel.begin(), dect_echo_cancel.end(), echo_canceller{});
    echo_table row;
    const int rows = load_rows(row, loaded_table::with_info(table, 3000), [&] {
        if (!dect_echo_cancel.contains(row.echo_cancel_type))
            return report_inconsistent(table, row.echo_cancel_type + 1000);
        // The values of the rows are kept in dect_echo_cancel_bdd in any case. They reach
        // dect_echo_cancel, cleared above, only when the system's echo_cancel is 0, which
        // ini_tab_dect must have loaded.
        dect_echo_cancel_bdd[row.echo_cancel_type] = {
            byte(always | (row.nlp == 1 ? with_nlp : 0) | (row.ael == 1 ? with_ael : 0) |
                 (row.ec == 1 ? with_ec : 0)),
            byte(row.nl_proc_thres)};
        if (dect_gen_param.echo_cancel != 0) return;
        // The whole table is copied again after each row, so with the trace on every row prints
        // all types, those not yet loaded included.
        dect_echo_cancel = dect_echo_cancel_bdd;
        for (short type = 0; trace && type <= dect_echo_cancel.highest(); ++type) {
            std::printf("--- echo_cancel[%hd].control_flags = %hd\n", type,
                        short{dect_echo_cancel[type].control_flags});
            std::printf("--- echo_cancel[%hd].nl_proc_thres = %hd\n", type,
                        short{dect_echo_cancel[type].nl_proc_thres});
        }
    });
    // One row is expected for each of four types.
    if (rows >= 0 && rows != 4) report_inconsistent(table, rows + 2000);
}

void ini_campus() {
    std::fill(tabcampus.begin(), tabcampus.end(), campus_node{});
    // Incremented before use, so the first row goes to place 1 and place 0 stays empty. This is
    // why at most highest() rows fit.
    int last = 0;
    campus_dect row;
    load_rows(
        row, {"CAMPUS", at_most, tabcampus.highest()},
        [&] {
            tabcampus[++last] = {row.node, byte(row.elastic), byte(row.paging)};
        },
        [&] { sgnalinc_longjmp("CAMPUS", "Campus DECT", row.node); });
}

void ini_ho_param() {
    constexpr int table = table_number("HO_PARAM");
    dect_ho_param = {};
    ho_param_table row;
    const int rows = load_rows(row, loaded_table::with_info(table, 3000), [&] {
        // Only family 0 is taken. A row of another family is reported as 1000 plus its number and
        // changes nothing.
        if (row.ho_param_dect_family != 0) return report_inconsistent(table, row.ho_param_dect_family + 1000);
        // The values are assigned by position, so their order must follow the order of the fields
        // in the structure.
        dect_ho_param = {
            byte(row.CRC_n_consec_errors),  byte(row.id_n_consec_errors), byte(row.id_consec_errors),
            byte(row.sync_A_CRC_PP_consec), byte(row.X_CRC_PP_consec),    byte(row.slidng_col_PP_consec),
            byte(row.sync_A_CRC_FP_consec), byte(row.X_CRC_FP_consec),    byte(row.slidng_col_FP_consec),
            row.no_locking_abs_thres,       row.no_ho_abs_thres,          row.no_prev_ho_abs_thres,
            row.ctx_handover_thres,         byte(row.diff_inter_l_thres), byte(row.diff_inter_h_thres),
            byte(row.diff_ext_l_thres),     byte(row.diff_ext_h_thres),   byte(row.equivalence_bandwith)};
    });
    if (rows >= 0 && rows != 1) report_inconsistent(table, rows + 2000);
}

void ini_audiodect_paths() {
    constexpr int highest_gain = 12;
    std::fill(audio_paths_dect.begin(), audio_paths_dect.end(), dect_gains{});
    audio_dect_table row;
    load_rows(row, loaded_table::with_info("AUDIODECT", 3000), [&] {
        const int family = row.dect_family;
        if (!audio_paths_dect.contains(family))
            return sgnalinc_data_inconsistent("AUDIODECT", "r_dect_family", family);
        // Each gain is paired with its column name, so that the incident can name the one at
        // fault.
        const incident_detail gains[] = {{"r_send_gain_digital", row.send_gain_digital},
                                         {"r_rec_gain_digital", row.rec_gain_digital},
                                         {"r_send_gain_analog", row.send_gain_analog},
                                         {"r_rec_gain_analog", row.rec_gain_analog}};
        // Gains from -12 to 12 are allowed, both ends included. The first one outside ends the
        // check and drops the whole row, and the family keeps the cleared gains.
        for (const incident_detail &gain : gains)
            if (gain.value < -highest_gain || gain.value > highest_gain)
                return sgnalinc_data_inconsistent("AUDIODECT", "r_dect_family", family, {gain});
        audio_paths_dect[family] = {
            static_cast<std::int8_t>(row.send_gain_digital), static_cast<std::int8_t>(row.rec_gain_digital),
            static_cast<std::int8_t>(row.send_gain_analog), static_cast<std::int8_t>(row.rec_gain_analog)};
    });
}

bool is_rack_free_of_dect_boards(int crystal) {
    // A position counts when it has a radio coupler number, unless its board is of the type
    // without radio. IsThisPariUsedByARack relies on this for identities below 8.
    for (int coupler = 0; coupler <= last_board_position; ++coupler)
        if (dect_cpl_param[crystal][coupler].radio_cpl_nb != nowhere &&
            varcpl_rout[crystal][coupler].cpl_type != dect_board_without_radio)
            return false;
    return true;
}

bool is_place_for_new_dect_board_in_system() {
    // Each coupler in use counts as four base stations, however many it really has. With 249 in
    // use the sum is 996 and one more is allowed; with 250 it is 1000 and the answer is false.
    constexpr int base_stations_each = 4, room = 1000;
    int base_stations = 0;
    for (const auto &couplers : tab_dect_rcn)
        for (const radio_coupler &coupler : couplers) base_stations += coupler.used ? base_stations_each : 0;
    return base_stations < room;
}
