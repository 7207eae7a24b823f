// What data points name by a number: their profiles, their closed user groups and the rights of applications.
// A key outside its table is a fault of its row unless a comment says more.
#pragma once

#include <array>
#include <cstdint>

#include "base/records.h"
#include "datanet/keyed_rows.h"
#include "features/groups/closed_user_groups.h"
#include "schema/x25.h"

// Reads the 89 packet-level profiles of TABX25PROF; one without a packet size, or with too high a number, is
// reported and does not count.
inline keyed_rows<tabx25prof_table> tab_profile;
void init_x25profil();

// Reads the 8 layer-2 profiles of TABL2PROF into as_lapB_prof_tab; one without a throughput is reported and
// does not count.
void ini_x25l2prof();

struct cug_membership {
    typGfuAbs group;
    gfu_restriction barred{true, true};
};
struct s_cug_point_profile {
    bool Incoming_Access, Outgoing_Access;
    std::uint8_t Preferential_CUG;  // 0 none
    std::uint8_t count;             // of the groups that exist
    std::array<cug_membership, 32> groups;
};
inline bounded_array<s_cug_point_profile, 0, 127> a_cug_point_profile;

// Fills the groups of a profile from its row.
void gfuBDversREM(s_cug_point_profile &profile, const x25cug_table &row);

// A group's value with its type marked in the two highest bits; 99 for a type that there is not.
constexpr std::uint16_t Compute_GFU(int value, int type) {
    constexpr int marks[] = {0, 0x8000, 0x4000};
    return static_cast<std::uint16_t>(type >= 0 && type <= 2 ? value | marks[type] : 99);
}

// Reads X25CUG into a_cug_point_profile.
void inix25cug();

// A gateway translates internal groups into those of the outside network.
struct cug_pair {
    std::int16_t internal = -1, external = -1;  // both -1 when it is not used
};
struct s_cug_gate_profile {
    bool Output_Format;
    std::uint8_t Outgoing_Access;
    std::uint8_t count;  // of the pairs that are used
    std::array<cug_pair, 4> pairs;
};
inline bounded_array<s_cug_gate_profile, 0, 7> a_cug_gate_profile;

// Reads X25GAT into a_cug_gate_profile; too high a number is reported as an inconsistency.
void inix25gat();

// Reads X25APP into the rights of the applications; a number outside is reported as an inconsistency.
inline bounded_array<std::uint8_t, 0, 69> b_autorise_appli;
void inix25app();
