/*
 * Fills the global tables of packet and layer-2 profiles, closed user groups, gateway groups and
 * application rights. Each loader gives load_rows one action that stores a row and, for reports,
 * another that names the row by its key. The two profile loaders go through load_profiles, which
 * also compares the number of good rows with the expected one; the other loaders take as many rows
 * as there are.
 */
#include "datanet/x25/x25_profiles.h"

#include <algorithm>
#include <cstring>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "trunks/x25_area.h"

namespace {

// Loads a table that needs so many good rows; `load` answers whether a row is one.
void load_profiles(cql_table &row, reported_table table, int expected, row_action load, row_action name_row) {
    // The count is compared only when load_rows gave no negative answer. A wrong count is
    // reported, but the rows that were stored stay in use.
    int profiles = 0;
    if (load_rows(
            row, table, [&] { profiles += load(); }, name_row) >= 0 &&
        profiles != expected)
        sgnalinc_data_inconsistent(table, "invalid number of inst.", profiles, {{"expected", expected}});
}

// The form that the packet handler reads: the fields from bit 0 on.
std::uint32_t packed(const x25l2prof_table &row) {
    // The widths add up to 32, and their order fixes each place: wdw_siz starts at bit 4 + 2 + 1 =
    // 7, so a value of 7 adds 0x380 to the word.
    const struct {
        int value, bits;
    } fields[] = {{row.thruput, 4},   {row.lapb_mod, 2}, {row.mod_128, 1}, {row.wdw_siz, 4},
                  {row.frame_siz, 9}, {row.N2, 3},       {row.T1, 3},      {row.T3, 6}};
    std::uint32_t word = 0;
    int place = 0;
    for (const auto &[value, bits] : fields) {
        // The mask keeps a value that is too wide out of its neighbour's bits. The cast comes
        // before the shift because T3 reaches up to bit 31.
        word |= static_cast<std::uint32_t>(value & ((1 << bits) - 1)) << place;
        place += bits;
    }
    return word;
}

template <class Number>
Number column_at(const cql_table &row, std::size_t column) {
    // Number has to be the type that the column is stored in, as its size alone decides how many
    // bytes are copied. memcpy works at an offset of any alignment.
    Number value;
    std::memcpy(&value, row.row_bytes() + row.definition().columns[column].offset, sizeof value);
    return value;
}

void load_gateway(const x25gat_table &row) {
    const int number = row.CUG_Gate_Profile_Id;
    if (number > a_cug_gate_profile.highest()) {
        sgnalinc_data_inconsistent("X25GAT", "GAT profile id", number);
        Trace("PB X25gat profile id out of range 0<%d<%d !!!", number, a_cug_gate_profile.highest() + 1);
        return;
    }
    s_cug_gate_profile &profile = a_cug_gate_profile[number];
    profile = {row.Output_Format == 1,
               byte(row.Outgoing_Access),
               0,
               {{{row.InCUG_1, row.ExtCUG_1},
                 {row.InCUG_2, row.ExtCUG_2},
                 {row.InCUG_3, row.ExtCUG_3},
                 {row.InCUG_4, row.ExtCUG_4}}}};
    // A pair counts only when both sides are given: 5 with -1 goes back to -1 with -1. The count
    // starts from the 0 assigned above, so reading a row again does not add to it.
    for (cug_pair &pair : profile.pairs) {
        if (pair.internal == -1 || pair.external == -1)
            pair = {};
        else
            ++profile.count;
    }
}

}  // namespace

void init_x25profil() {
    constexpr int profiles = 89;
    // The room for the numbers 0 to 88 has to exist before a row can be kept.
    if (!tab_profile.allocate(0, profiles - 1)) return report_no_memory("ABX25PROF");
    tabx25prof_table row;
    load_profiles(
        row, "ABX25PROF", profiles,
        [&] {
            const bool is_good = row.packet_size != 0 && row.nuprof < profiles;
            if (is_good)
                tab_profile.keep(row.nuprof, row);
            else
                sgnalinc_data_inconsistent("ABX25PROF", "nuprof", row.nuprof,
                                           {{"packet_size", row.packet_size}});
            return is_good;
        },
        [&] { sgnalinc_longjmp("ABX25PROF", "X25 profile", row.nuprof); });
}

void ini_x25l2prof() {
    x25l2prof_table row;
    load_profiles(
        row, "TABL2PROF", as_lapB_prof_tab.highest() + 1,
        [&] {
            // A row without a throughput leaves the entry's earlier value alone.
            if (row.thruput != 0)
                as_lapB_prof_tab[row.prof_id] = packed(row);
            else
                sgnalinc_data_inconsistent("TABL2PROF", "prof_id", row.prof_id, {{"thruput", 0}});
            return row.thruput != 0;
        },
        [&] { sgnalinc_longjmp("TABL2PROF", "X25 l2pr", row.prof_id); });
}

// Each group has three columns in a row: its type, its number and its restriction.
void gfuBDversREM(s_cug_point_profile &profile, const x25cug_table &row) {
    // Just type_1 is looked up by name. The rest is reached in steps of three, so type_5 lies 12
    // columns further on and fills groups[4]. The schema has to keep these 96 columns in this
    // order.
    std::size_t column = row.definition().find("type_1");
    profile.count = 0;
    for (cug_membership &member : profile.groups) {
        // Cleared first, so that a group of type gfu_none keeps no earlier membership and is
        // barred both ways.
        member = {};
        if (const int type = column_at<std::int16_t>(row, column); type != gfu_none) {
            member = {{byte(type), column_at<std::int32_t>(row, column + 1)},
                      gfuRESTversBOOL(column_at<std::int16_t>(row, column + 2))};
            ++profile.count;
        }
        column += 3;
    }
}

void inix25cug() {
    x25cug_table row;
    load_rows(
        row, "X25CUG",
        [&] {
            s_cug_point_profile &profile = a_cug_point_profile[row.CUG_Profile_Id];
            profile.Incoming_Access = low_bit(row.Incoming_Access);
            profile.Outgoing_Access = low_bit(row.Outgoing_Access);
            // A negative value becomes 0, for none; the low six bits of -1 would otherwise give
            // 63.
            profile.Preferential_CUG = low_bits(std::max<int>(row.Preferential_CUG, 0), 6);
            gfuBDversREM(profile, row);
        },
        [&] { sgnalinc_longjmp("X25CUG", "X25cug id", row.CUG_Profile_Id); });
}

void inix25gat() {
    x25gat_table row;
    load_rows(
        row, "X25GAT", [&] { load_gateway(row); },
        [&] { sgnalinc_longjmp("X25GAT", "X25 gat", row.CUG_Gate_Profile_Id); });
}

void inix25app() {
    constexpr std::uint8_t usual_right = 2;
    // The usual right goes in before the rows, so an application without a row has 2.
    std::ranges::fill(b_autorise_appli, usual_right);
    x25app_table row;
    load_rows(
        row, "X25APP",
        [&] {
            if (!b_autorise_appli.contains(row.app_id)) return report_inconsistent("X25APP", row.app_id);
            b_autorise_appli[row.app_id] = byte(row.app_right);
        },
        [&] { sgnalinc_longjmp("X25APP", "X25 appli", row.app_id); });
}
