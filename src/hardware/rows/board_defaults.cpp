// First the default values, one list for each table, then the functions that insert a row with them, then
// those that delete.
#include "hardware/rows/board_defaults.h"

#include <algorithm>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/system_options.h"
#include "hardware/board_config.h"
#include "hardware/board_types.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/dect/dect_base_stations.h"
#include "hardware/equipment.h"
#include "hardware/rows/board_rows.h"

namespace {

// Holds either a number or a text. A text that is not null takes precedence, and the number is
// then ignored.
struct column_default {
    const char *column;
    int number;
    const char *text = nullptr;  // of a column that holds one
};
using defaults = std::span<const column_default>;

struct column_value {
    const char *column;
    sql_value value;
};

// Inserts a row of what is its own and what all new ones have; columns that are named in neither are 0.
int insert(const char *table, std::initializer_list<column_value> own, defaults common) {
    // Names, placeholders and values grow together in add, so that the nth question mark belongs
    // to the nth value. For DFNACC the text begins "INSERT INTO DFNACC (crystal, coupler,
    // scr_sig_atm".
    std::string columns, places;
    std::vector<sql_value> values;
    const auto add = [&](const char *column, const sql_value &value) {
        columns += (columns.empty() ? "" : ", ") + std::string(column);
        places += places.empty() ? "?" : ", ?";
        values.push_back(value);
    };
    // A column may stand in one of the two lists but not in both, since SQL refuses an INSERT that
    // names a column twice. Keep this in mind when a default is added or moved.
    for (const column_value &column : own) add(column.column, column.value);
    for (const column_default &column : common) {
        if (column.text != nullptr)
            add(column.column, column.text);
        else
            add(column.column, column.number);
    }
    // Placeholders can stand for values only, so the names of the table and columns go into the
    // text itself. They are literals of this file.
    const std::string statement =
        std::string("INSERT INTO ") + table + " (" + columns + ") VALUES (" + places + ");";
    return sql1(statement.c_str(), values);
}

// Holds for accesses of all kinds. Columns that depend on the kind of access, such as the number
// of channels or the framing, are worked out in insert_acces and must stay out of this list.
constexpr column_default new_access[] = {
    {"sync_prio", no_clock_source},
    {"t0bus_id", -1},
    {"numfais", -1},
    {"nb_sig_bit", 1},
    {"max_frame", 260},
    {"retrans_number", 3},
    {"window_size", 7},
    {"window_size_sapiP", 7},
    {"acces_id", 255},
    {"id_check_timer", 100},
    {"polling_timer", 1000},
    {"b_channel_rate", 1},
};

constexpr column_default new_virtual_access[] = {
    {"virtual_type", 2},       {"compression_type", 1},   {"volume_sys", 1},      {"max_voice_jitter", 60},
    {"min_fax_jitter", 60},    {"max_fax_jitter", 120},   {"mux", 100},           {"information_size", 260},
    {"sscop_uu", 260},         {"connect_cmd_timer", 10}, {"request_timer", 5},   {"no_answer_timer", 50},
    {"no_info_timer", 20},     {"idle_timer", 150},       {"max_pdu_control", 4}, {"max_pdu_data", 128},
    {"n_s_n_r_field_size", 1}, {"dlci_or_cr", 255},       {"cir_or_co", 255},     {"eir_or_te", 255},
    {"tc_or_ts", 255},         {"bit_rate", 1},
};

constexpr column_default new_fixed_access[] = {
    {"acc_rate", 64},          {"maxi_info_field_size", 1600}, {"full_stat_poll_count", 6},
    {"error_thresh_count", 3}, {"monit_events_count", 4},      {"link_integ_verif_tim", 10},
    {"polling_verif_tim", 15},
};

// The hardware address is the one text among these defaults. The IP addresses are missing because
// their form depends on the IP version, which insert_etherpar finds out.
constexpr column_default new_ethernet_interface[] = {
    {"gatekeeper_number", -1}, {"mac_address", 0, "00:00:00:00:00:00"},
    {"base_udp_port", 32000},  {"lst164gk_number", -1},
    {"autonegociation", 1},
};

// a_rack_address is not here, as insert_intact supplies it: the far rack for boards linked over
// IP, nowhere for the others.
constexpr column_default new_rack_link[] = {
    {"a_support_type", 2},
    {"b_support_type", 3},
    {"a_board_address", nowhere},
    {"compression_type", 1},
    {"volume", 8},
    {"max_voice_jitter", 60},
    {"min_fax_jitter", 60},
    {"max_fax_jitter", 120},
    {"mux", 100},
    {"information_size", 260},
    {"sscop_uu", 260},
    {"connect_cmd_timer", 10},
    {"request_timer", 5},
    {"no_answer_timer", 50},
    {"no_info_timer", 20},
    {"idle_timer", 150},
    {"max_pdu_control", 4},
    {"max_pdu_data", 128},
    {"n_s_n_r_field_size", 1},
    {"back_up_timer", 100},
    {"dlci", 16},
    {"cir", 48},
    {"eir", 64},
    {"tc", 10},
    {"cr", 255},
    {"co", 255},
    {"te", 255},
    {"ts", 255},
    {"isdn_rate", 1},
};

constexpr column_default new_atm_access[] = {
    {"scr_sig_atm", 9},        {"scr_sig_faisc", 4},      {"scr_voice", 8},           {"pcr_sig_atm", 64},
    {"pcr_sig_faisc", 64},     {"pcr_sig_hybr", 64},      {"nb_comm_vcc", 3},         {"mbs_sig_atm", 16},
    {"mbs_sig_faisc", 16},     {"mbs_sig_hybr", 16},      {"mbs_voice", 16},          {"transit_delay", 10},
    {"cell_delay", 10},        {"ilmi_poll_timer", 100},  {"max_pdu_control", 4},     {"max_pdu_data", 25},
    {"connect_cmd_tim", 4000}, {"request_timer", 2000},   {"no_answer_timer", 10000}, {"no_info_timer", 6000},
    {"idle_timer", 20000},     {"information_siz", 3060}, {"sscop_uu", 3064},         {"etab_sig", 1},
};

constexpr column_default new_atm_port[] = {{"max_vpc", 255}, {"max_vcc", 16777215}, {"media_type", 5}};

// These rows come on top of those in ATMPORT and exist for E1_board alone. The access behind each
// port starts as nowhere.
constexpr column_default new_atm_port_on_E1[] = {
    {"access_rack", nowhere}, {"access_board", nowhere}, {"access_nb", nowhere}, {"reserved2", 32}};

constexpr column_default new_signalling_backup[] = {
    {"backup_crystal", nowhere},  {"backup_cpl", nowhere}, {"backup_term", nowhere},  {"call_attempts", 3},
    {"delay_between_calls", 120}, {"delay_tftp_req", 60},  {"delay_resurection", 60}, {"first_retrans", 10},
    {"retransmission", 10},       {"keep_alive", 5},       {"upd_lost", 15},          {"nb_waited_digits", 4},
};

// These are digits as they stand in the access_types of a board type, where type_of_access reads
// them.
constexpr int primary_access = 1, basic_access = 2;

// Each character of access_types is the kind of the access in that position, and the last one
// holds for all positions behind it. With "12", position 0 gives 1, and positions 1 and 5 both
// give 2.
int type_of_access(int position, int board_type, int T1_mode) {
    constexpr int common_channel = 1;
    // The mode of this board is a setting and not a property of its type, so it is looked at
    // before the table.
    if (board_type == gateway_t1_board && T1_mode == common_channel) return acces_ccs;
    const std::string_view types = type_of_board(static_cast<t_cmip_board>(board_type)).access_types;
    // The empty case has to be caught first, because size() - 1 would wrap around to a huge index.
    return types.empty() ? 0 : types[std::min<std::size_t>(position, types.size() - 1)] - '0';
}

}  // namespace

// insert_intact relies on this answer to choose between entering the address of a far rack and
// calling set_numfais.
bool is_linked_over_ip(int type) {
    return is_KORVUB_board(type) || is_other_ip_link_board(type) || is_WFS_board(type);
}

// Inserts the accesses from `first` up to but not including `last`. It stops at the first failure
// and returns its code, without removing the rows that it has already inserted.
int insert_acces(int crystal, int coupler, int count, int type, const hardconf_table &board) {
    int first = 0, last = count;
    // For these types `count` is the position of the one access to add, not a number of accesses:
    // 5 inserts position 5 and nothing else.
    if (gets_accesses_one_by_one(type)) {
        first = count;
        last = count + 1;
    } else if (OK_index_varcpl(crystal, coupler)) {
        // A larger board of the same kind keeps the accesses of the one that it replaces.
        const int replaced = varcpl_rout[crystal][coupler].cpl_type;
        Trace("Old cpl type =%d", replaced);
        // This reads the old type from varcpl_rout, so the new type must not have been entered
        // there yet. If the old board had 2 accesses and the new one has 8, positions 2 to 7 are
        // inserted. If the old one had as many or more, nothing is.
        if (is_mg_bra_board(replaced)) first = compute_nb_acces(replaced, own_ethernet);
    }
    Trace("cpl_type = %d  MIN = %d  MAX = %d", type, first, last);

    // What an access changes here holds for those behind it as well.
    int network_side = type == dfn_access_board ? 1 : 0, retransmission = 10, tie_line = 0, line_option = 0,
        framing = 1, line_length = 3, encoding = 0;
    // One mark for each channel. The mask is changed only for the two kinds with 23 channels; a
    // basic access keeps it and lowers just the number of channels.
    const char *used_channels = "01111111111111110111111111111111";
    for (int position = first; position < last; ++position) {
        const int access = type_of_access(position, type, board.T1_mode);
        // Set anew for each access, unlike the variables before the loop, so a basic access does
        // not leave its 2 to the next one.
        int channels = 30;
        if (access == basic_access) {
            line_option = 1;
            channels = 2;
        } else if (access == acces_ccs || access == acces_cas) {
            used_channels = "01111111111111111111111100";
            retransmission = 100;
            // Also takes back the network side that dfn_access_board starts with, and the tie line
            // that a primary access in an earlier position may have set.
            network_side = tie_line = line_length = 0;
            // The inner choice gives the value for both: 1 with acces_ccs, 0 with acces_cas.
            framing = encoding = access == acces_ccs ? 1 : 0;
            channels = 23;
        }
        // Once set, this stays for the following positions too, until one with 23 channels clears
        // it.
        if (access == primary_access) tie_line = 1;
        Trace("a_acces_type = %d", access);
        const int code = insert("ACCES",
                                {{"crystal", crystal},
                                 {"coupler", coupler},
                                 {"position", position},
                                 {"mode_reseau", network_side},
                                 {"typ_acces", access},
                                 {"nb_b_used", channels},
                                 {"b_used_comp", used_channels},
                                 {"retrans_timer", retransmission},
                                 {"tieline", tie_line},
                                 {"spare_1", line_option},
                                 {"mult_frame_typ", framing},
                                 {"line_length", line_length},
                                 {"pulses_encod", encoding}},
                                new_access);
        // The first failing row ends the loop, so the caller gets the code of that row and not of
        // a later one.
        if (code != 0) return code;
    }
    return 0;
}

// Positions begin where the board type says, not at 0: with a first position of 2 and a count of 3
// the rows are 2, 3 and 4. A type without virtual accesses needs no row, which counts as success.
int insert_virtacc(int crystal, int coupler, int count, int type) {
    const auto &accesses = type_of_board(static_cast<t_cmip_board>(type)).virtual_accesses;
    if (accesses.count == 0) return 0;
    const int first = accesses.first;
    // This type always gets the full number from its description, whatever the caller asked for.
    if (type == rxv16_board) count = accesses.count;
    for (int position = first; position < first + count; ++position)
        if (const int code =
                insert("VIRTACC", {{"crystal", crystal}, {"coupler", coupler}, {"position", position}},
                       new_virtual_access))
            return code;
    return 0;
}

int insert_tfixacc(int crystal, int coupler, int type) {
    const int position = type_of_board(static_cast<t_cmip_board>(type)).fixed_access;
    // Position 0 is a valid one, so only a negative number means that the type has no fixed
    // access.
    if (position < 0) return 0;
    return insert("TFIXACC", {{"crystal", crystal}, {"coupler", coupler}, {"position", position}},
                  new_fixed_access);
}

bool board_uses_ipv6(int crystal, int coupler) {
    constexpr int as_the_system = 0, ipv4 = 1;
    const int version = get_IP_version(crystal, coupler);
    // A board without a version of its own follows the option of the system. Of the other versions
    // only ipv4 answers false, so any further value counts as IPv6.
    return version == as_the_system ? systemOption[option_ipv6] != 0 : version != ipv4;
}

int insert_etherpar(int crystal, int coupler) {
    // Address, mask and gateway all start as the unset address of the same IP version, so that the
    // three columns of a row agree in their form.
    const char *address = board_uses_ipv6(crystal, coupler) ? unset_ipv6_address : unset_ipv4_address;
    return insert("ETHERPAR",
                  {{"crystal", crystal},
                   {"coupler", coupler},
                   {"board_IP_addr", address},
                   {"netmask_IP", address},
                   {"g_way_IP_addr", address}},
                  new_ethernet_interface);
}

int insert_crypaddr(int crystal, int coupler) {
    constexpr int media_gateway = 2;
    // There is no row for this crystal, and that is a success. delete_crypaddr makes the same
    // test, and the two have to stay alike.
    if (crystal == crystal_without_encryption) return 0;
    return insert("CRYPADDR",
                  {{"type", media_gateway},
                   {"csipad", unset_ipv4_address},
                   {"position", encryption_position(crystal, coupler)}},
                  {});
}

// Writes `a_rack` only for boards linked over IP; for the others the caller's variable keeps what
// it had. For those, set_numfais has to succeed first, or its code is returned and no row is
// inserted.
int insert_intact(int crystal, int coupler, int type, std::int16_t &a_rack) {
    constexpr int used_by_link = -4;
    int far_rack = nowhere;
    if (is_linked_over_ip(type))
        far_rack = a_rack = static_cast<std::int16_t>(get_a_rack_address(crystal));
    else if (const int code = set_numfais(crystal, coupler, 0, used_by_link))
        return code;
    return insert("INTACT", {{"crystal", crystal}, {"coupler", coupler}, {"a_rack_address", far_rack}},
                  new_rack_link);
}

int insert_dfnacc(int crystal, int coupler) {
    return insert("DFNACC", {{"crystal", crystal}, {"coupler", coupler}}, new_atm_access);
}

int insert_dfn_ports(int crystal, int coupler, int type, bool ports_up) {
    constexpr int E1_ports = 8;
    const bool narrow = has_narrow_atm_ports(type);
    // Only a narrow board whose ports are not up gets version 0; a board without narrow ports gets
    // 1 whatever `ports_up` says. The one value fills all four version columns of the row.
    const int version = narrow && !ports_up ? 0 : 1;
    for (int port = 0; port < max_port_dfn(type); ++port)
        if (const int code = insert("ATMPORT",
                                    {{"no_act", crystal},
                                     {"no_card", coupler},
                                     {"no_port", port},
                                     {"side_type", type == E3_board ? 2 : 1},
                                     {"band_width", atm_band_width(type)},
                                     {"ilmi_no_version", version},
                                     {"add_reg_no_version", version},
                                     {"signal_no_version", version},
                                     {"synchro_type", type == E3_board ? 1 : 0},
                                     {"transmission_type", narrow ? 0 : 3},
                                     {"uni_version", version}},
                                    new_atm_port))
            return code;
    // The type is part of the loop condition, so for other boards the loop ends before its first
    // round. The eight rows do not depend on max_port_dfn.
    for (int port = 0; type == E1_board && port < E1_ports; ++port)
        if (const int code =
                insert("ATMPORTE1", {{"no_act", crystal}, {"no_card", coupler}, {"no_port", port}},
                       new_atm_port_on_E1))
            return code;
    return 0;
}

int insert_default_signaling_backup(int crystal, int coupler) {
    // The column is spelled coupleur in this table, and delete_signaling_backup has to use the
    // same spelling.
    return insert("SIGLBCK", {{"crystal", crystal}, {"coupleur", coupler}}, new_signalling_backup);
}

int create_DB_all_RFP(int crystal, int coupler) {
    // Gives every base station that the coupler can have a row from the start, with nothing but
    // its key. The first failure ends the loop and is returned.
    for (int base_station = 0; base_station < rfps_per_coupler; ++base_station)
        if (const int code =
                insert("RFP", {{"crystal", crystal}, {"cpl_nb", coupler}, {"rfp_num", base_station}}, {}))
            return code;
    return 0;
}

// Removes the accesses in all positions of the board at once. The code of sql1 is passed on
// unchanged, so the caller also learns when there was no row to delete.
int delete_acces(int crystal, int coupler) {
    return sql1("DELETE FROM ACCES WHERE crystal = ? AND coupler = ?;", {crystal, coupler});
}
int delete_virtacc(int crystal, int coupler) {
    return sql1("DELETE FROM VIRTACC WHERE crystal = ? AND coupler = ?;", {crystal, coupler});
}
int delete_tfixacc(int crystal, int coupler) {
    return sql1("DELETE FROM TFIXACC WHERE crystal = ? AND coupler = ?;", {crystal, coupler});
}
int delete_etherpar(int crystal, int coupler) {
    return sql1("DELETE FROM ETHERPAR WHERE crystal = ? AND coupler = ?;", {crystal, coupler});
}
int delete_crypaddr(int crystal, int coupler) {
    // Matches insert_crypaddr, which makes no row for this crystal. Without the test the deletion
    // would look for a position that was never entered.
    if (crystal == crystal_without_encryption) return 0;
    return sql1("DELETE FROM CRYPADDR WHERE position = ?;", {encryption_position(crystal, coupler)});
}
int delete_atmacc(int crystal, int coupler) {
    return sql1("DELETE FROM ATMACC WHERE crystal = ? AND coupler = ?;", {crystal, coupler});
}
int delete_intact(int crystal, int coupler) {
    return sql1("DELETE FROM INTACT WHERE crystal = ? AND coupler = ?;", {crystal, coupler});
}
int delete_dfnacc(int crystal, int coupler) {
    return sql1("DELETE FROM DFNACC WHERE crystal = ? AND coupler = ?;", {crystal, coupler});
}
int delete_dfn_ports(int crystal, int coupler) {
    // The ports go first, and the E1 rows are reached only when that gave 0. Any other code is
    // returned at once and leaves ATMPORTE1 untouched.
    const int code = sql1("DELETE FROM ATMPORT WHERE no_act = ? AND no_card = ?;", {crystal, coupler});
    if (code != 0) return code;
    return sql1("DELETE FROM ATMPORTE1 WHERE no_act = ? AND no_card = ?;", {crystal, coupler});
}
int delete_signaling_backup(int crystal, int coupler) {
    const int code = sql1("DELETE FROM SIGLBCK WHERE crystal = ? AND coupleur = ?;", {crystal, coupler});
    // A board need not have a backup, so finding no row counts as success here. Other codes still
    // reach the caller.
    return code == sql_no_row ? 0 : code;
}
int delete_DB_all_RFP(int crystal, int coupler) {
    // One statement clears what create_DB_all_RFP inserts row by row, however many base stations
    // there are.
    return sql1("DELETE FROM RFP WHERE crystal = ? AND cpl_nb = ?;", {crystal, coupler});
}
int DeleteCplDyn(int rack, int board) {
    const int code = sql1("DELETE FROM CPLDYN WHERE rack = ? AND board = ?;", {rack, board});
    // As with the signalling backup, a missing row is no failure, so this can be called for a
    // board that has none in CPLDYN.
    return code == sql_no_row ? 0 : code;
}
