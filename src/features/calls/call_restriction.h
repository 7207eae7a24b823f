// Restriction of outgoing calls ("robinet"): in an emergency the operator, or an alarm system, raises an
// alert level, the posture, and only stations of at least that category may still call out.
#pragma once

#include <cstdint>

#include "base/records.h"
#include "base/remanent_table.h"

enum restriction_nature : std::uint8_t { restriction_off = 0, alarms_may_restrict = 2 };

struct call_restriction {
    std::uint8_t nature;  // restriction_nature
    t_date date;          // since when; its year is the full one
    std::uint8_t posture;
    std::uint8_t expediteur;  // 1: an alarm
};
inline call_restriction robinet;                               // in force
inline call_restriction robinet_gestion;                       // as the operator has entered it
inline bounded_array<call_restriction, 1, 10> robinet_alarme;  // the last alarm of each level

bool inf_sup_strict_date(const t_date &earlier, const t_date &later);

// Chooses what is in force: the operator's entry or, where that admits it, the highest alarm above its
// posture that came after it. True when an admitted choice has raised the posture.
bool ini_robinet_posture();

// Step: reads ROBINET, fills the three records above, and reports a restriction that begins in the future.
void inirobinet();

// Asked by the running exchange.
int nature_du_robinet();
int posture_du_robinet();  // 0 while the restriction is off

// Whether a station of a category may call, and whether two may talk: one of them must reach the posture.
bool autorisation_robinet_un_ref(int category);
bool autorisation_robinet_ref(int category1, int category2);

// Whether the restriction concerns a trunk group, which must exist, or a type of line: they lead outside.
bool faisceau_avec_exterieur_ref(int trunk_group);
constexpr bool categ_exterieur_ref(int /* line_type */) { return true; }

bool egalite_date(const t_date &a, const t_date &b);
