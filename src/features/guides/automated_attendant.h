// The automated attendant (OAI) answers calls from outside with voice guides and lets the caller choose by
// his keys. Its menus are trees of leaves; a leaf has an action for each of four keys and one for no key at
// all.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <vector>

#include "base/digits.h"
#include "base/remanent_table.h"

constexpr int menu_leaves = 128;
constexpr std::uint8_t go_to_leaf = 12;  // the type of the action that leads on

// What the type does not use is 0 or empty.
struct typeaction {
    std::uint8_t type;
    std::uint8_t leaf;
    BTYRQ_abpqmcdu_TA1D mcdu;
};

struct menu_leaf {
    struct key_action {
        std::uint8_t key;  // see conv_touche
        typeaction action;
    };
    std::uint8_t lea_type;
    std::int32_t aux_ton;
    std::int16_t time, diff_nb;
    typeaction time_out;
    bounded_array<key_action, 1, 4> keys;
};
inline remanent_table<menu_leaf> ptab_feuille_OAI;                      // leaves 1 to 128
inline remanent_table<std::uint8_t> ptab_affect_feuille_OA;             // the first leaf of the trees 1 to 64
inline remanent_table<std::array<std::int16_t, 11>> ptab_cpt_stat_OAI;  // counters, by leaf

// A key as its digit code, 1 to 16, from its character or that code in decimal. "-" is 0, no key.
constexpr std::uint8_t bad_menu_key = 99;
std::uint8_t conv_touche(const char *text);

// The leaves from which a caller can follow six links without coming to a leaf twice, but for those that the
// walk from a lower leaf has come to: only the top of a menu is named.
std::vector<int> too_deep_menus();

struct night_and_day {
    std::uint8_t night, day;
};

// Guides by the caller's right, 0 to 15, then by the state of the installation and by the party called.
inline remanent_table<bounded_array<bounded_array<std::uint8_t, 0, 1>, 0, 1>> ptab_affect_feuille_AAGM;
// Guides at the answer, from 0 on: two for the internal directory, then six presentations.
inline remanent_table<night_and_day> ptab_affect_pre_decroche;
// By access profile, 1 to 8, and right.
inline remanent_table<bounded_array<night_and_day, 0, 31>> ptab_affect_arbre_OA;

// The rights of callers and of those called, 0 to 31.
struct called_right {
    std::bitset<8> rights;
    std::uint8_t presentation_guide, directory_guide;
};
inline remanent_table<std::bitset<8>> ptab_attribut_OAI;
inline remanent_table<called_right> ptab_categorie_droit_OAI;

struct automated_attendant_data {
    std::bitset<8> flags;
    std::array<std::uint8_t, 21> settings;       // as OAIGLOBAL.dat has them behind the flags
    bounded_array<std::int16_t, 1, 8> entities;  // by access profile

    enum flag { Ok_free_att = 1, Ok_busy_att = 2 };
};
inline automated_attendant_data *pDonneeGlobaleOAI;

// Step: reads OAIGLOBAL.dat and fills pDonneeGlobaleOAI.
void inioaiglob();
// Step: reads OAILEAVE, fills ptab_feuille_OAI and reports the menus that are too deep.
void inioaileave();
// Step: reads OAIAAGM and fills ptab_affect_feuille_AAGM.
void ini_oai_guide_aagm();
// Step: reads the first row of OAIPREDEC and fills ptab_affect_pre_decroche and two flags. Needs inioaiglob.
void ini_oai_guide_pre_decroche();
// Step: reads OAIATTRIB and fills ptab_attribut_OAI.
void ini_oai_calling_attrib();
// Step: reads OAITREE and fills ptab_affect_feuille_OA.
void initoaitree();
// Step: reads OAIRIGHT and fills ptab_categorie_droit_OAI.
void ini_oai_called_rights();
// Step: reads OAIACCESS and fills ptab_affect_arbre_OA and the profiles' entities. Needs inioaiglob and the
// entities.
void inioaiaccess();
// Step: allocates ptab_cpt_stat_OAI.
void initoaistat();
