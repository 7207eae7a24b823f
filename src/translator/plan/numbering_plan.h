// What the loading of the numbering plan leaves beside the translators: the numbers of certain prefixes and
// services, for loaders that need the number of a thing and not the thing of a number. An entry is empty when
// the plan has none.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"
#include "check/dimensions.h"

template <int entries>
using number_table = bounded_array<BTYRQ_abpqmcdu_TA1D, 0, entries - 1>;

inline number_table<18> tab_ext_prefx;  // feature prefixes, by their entry
inline number_table<3> tab_gene_prefx;
inline number_table<44> tab_local_prefx;
inline number_table<45> tab_poste_prefx;
inline number_table<10> tab_mtba_prefx;

inline number_table<first_link> ta_prifa;                    // prefixes that lead out of the exchange
inline number_table<32> ta_abvarea;                          // areas of abbreviated numbers
inline number_table<29> tab_services;                        // by kind of service
inline number_table<max_consoles> tab_att_pref;              // attendants
inline number_table<max_attendant_groups> tab_att_grp_pref;  // attendant groups
inline number_table<3> tab_zenabolt_svc;                     // the linked voice mail
inline number_table<17> tab_suffix;                          // codes dialled during a call
inline BTYRQ_abpqmcdu_TA1D opgemcdu;                         // the attendants' general number
inline remanent_table<BTYRQ_abpqmcdu_TA1D> Direct_Number;    // direct network prefixes, by network

// Prefixes of virtual private networks that begin here.
struct local_vpn {
    BTYRQ_abpqmcdu_TA1D number;
    std::uint8_t info;
    bool defined = false;   // it has a number
    std::int32_t neqt = 0;  // of the call that uses it, -1 none
};
inline bounded_array<local_vpn, 0, 64> Local_VPN_Table;  // the last is never filled

// Gateways to those that begin elsewhere; the running exchange fills them.
struct gateway_vpn {
    BTYRQ_abpqmcdu_TA1D number;
};
inline remanent_table<gateway_vpn> tab_gwip_vpn;

// Step: reads TABTRAD and fills the translator Tsl and the tables of prefixes and services above. Needs the
// empty translators.
void initradc();

// Step: reads TABSUFF and fills Tsl_Suf and tab_suffix. Needs the empty translators.
void initradsuf();
