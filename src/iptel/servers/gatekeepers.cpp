/*
 * Loads gatekeepers, their public numbers and the LDAP directories from the database into global
 * tables. Each step passes load_rows a row buffer, a limit on rows, a lambda that stores one row
 * and one that reports a failure with the row's key. ini_lst164gk must run before ini_nue164gk,
 * which fills the lists that the first creates.
 */
#include "iptel/servers/gatekeepers.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "iptel/cs_addresses.h"
#include "schema/ip.h"

void ini_lst164gk() {
    p_list_e164 = {};
    lst164gk_table row;
    load_rows(
        row, {"LST164GK", at_most, 32},
        [&] {
            e164_list *&list = p_list_e164[row.lst164gkId];
            list = newtel<e164_list>();
            if (list == nullptr)
                sgnalinc_newtel("LST164GK", "pointer", "p_list_e164", {{"lst164gkId", row.lst164gkId}});
            // False ends the load: without memory for this list there is no point in trying the
            // next.
            return list != nullptr;
        },
        [&] { sgnalinc_longjmp("LST164GK", "lst164gkId", row.lst164gkId); });
}

void ini_nue164gk() {
    nue164gk_table row;
    // 320 is 32 lists of 10 numbers.
    load_rows(
        row, {"NUE164GK", at_most, 320},
        [&] {
            e164_list *list = p_list_e164[row.lst164gkId];
            // A number whose list was not declared stops here, since there is nowhere to put it.
            if (list == nullptr) trap();
            // Numbers fill a list from the front in the order of the rows; the eleventh for one
            // list finds no place, is reported and ends the load.
            const auto place = std::ranges::find_if(*list, &BTYRQ_isdnmcdu_TA1D::empty);
            if (place == list->end()) {
                sgnalinc_data_inconsistent("NUE164GK", "isdn_number", row.isdn_number,
                                           {{"lst164gkId", row.lst164gkId}});
                return false;
            }
            *place = conv_char_en_isdnmcdu(row.isdn_number);
            return true;
        },
        [&] {
            sgnalinc_longjmp("NUE164GK", "isdn_number", row.isdn_number, {{"lst164gkId", row.lst164gkId}});
        });
}

// The limit of 255 rows matches the indexes 0 to 254.
void ini_gatekeeper() {
    GK_parameters = {};
    gatekeeper_table row;
    load_rows(
        row, {"GATEKEEPER", at_most, 255},
        [&] {
            GK_parameters[row.Gatekeeper_Id] = {address_as_written(row.gatekeeper_IP_addr),
                                                address_as_written(row.alt_gk_IP_addr),
                                                sup_blank(row.gatekeeper_name), byte(row.gatekeeper_is_WECC)};
        },
        [&] { sgnalinc_longjmp("GATEKEEPER", "Gatekeeper", row.Gatekeeper_Id); });
}

void ini_ldapdir() {
    tb_ldapdir = {};
    ldapdir_table row;
    load_rows(
        row, {"LDAPDIR", at_most, 5},
        [&] {
            ldap_directory *&directory = tb_ldapdir[row.dir_id];
            // A reference to the slot, so a failed allocation leaves null there, which readers
            // take as no directory.
            directory = newtel<ldap_directory>();
            if (directory == nullptr) {
                sgnalinc_newtel("LDAPDIR", "LDAP Directories", row.dir_id);
                return false;
            }
            *directory = {.name = sup_blank(row.name),
                          .user_dn = sup_blank(row.user_dn),
                          .port_nr = row.port_nr,
                          .passwd = sup_blank(row.passwd),
                          .root_entry = sup_blank(row.root_entry),
                          .ext_search_str = sup_blank(row.ext_search_str)};
            // Gives the port signed and unsigned: -1 also shows as 4294967295. The password is
            // kept out of the trace.
            Trace("ldapdir : port_nr = %d, %u", directory->port_nr,
                  static_cast<unsigned>(directory->port_nr));
            return true;
        },
        [&] { sgnalinc_longjmp("LDAPDIR", "LDAP Directories", row.dir_id); });
}
