// The H.323 gatekeepers, the public numbers that belong to them, and the LDAP directories.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"

using e164_list = std::array<BTYRQ_isdnmcdu_TA1D, 10>;  // an empty number is a free place
inline bounded_array<e164_list *, 0, 31> p_list_e164;   // null: not declared

struct gatekeeper_parameters {
    t_IP_Address address, alternate;
    string32 name;
    std::uint8_t is_WECC = 0;
};
inline bounded_array<gatekeeper_parameters, 0, 254> GK_parameters;

struct ldap_directory {
    base_string<163> name, user_dn;
    std::int32_t port_nr;
    base_string<43> passwd;  // secret
    base_string<259> root_entry, ext_search_str;
};
inline bounded_array<ldap_directory *, 1, 5> tb_ldapdir;  // null: none

// Step: reads LST164GK and declares the lists of p_list_e164.
void ini_lst164gk();
// Step: reads NUE164GK and fills those lists. A number too many ends the table.
void ini_nue164gk();
// Step: reads GATEKEEPER and fills GK_parameters.
void ini_gatekeeper();
// Step: reads LDAPDIR and fills tb_ldapdir.
void ini_ldapdir();
