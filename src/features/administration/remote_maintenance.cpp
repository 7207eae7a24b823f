/*
 * Fills the record behind eDXO_data from three tables: general settings, logins numbered by their
 * place in the table, and alarms numbered by level. ini_dxo must allocate the record first, since
 * the three readers write through a reference to it.
 */
#include "features/administration/remote_maintenance.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/system.h"

namespace {

void ini_dxoapp(remote_maintenance &dxo) {
    dxoapp_table row;
    const auto load = [&] {
        dxo.call_number = conv_char_en_mcdu(row.call_number);
        dxo.nb_login = row.nb_login;
        dxo.login_delay = row.login_delay;
        dxo.incident_delay = row.incident_delay;
    };
    load_rows(row, loaded_table::with_info("DXOAPP", -1), load);
}

void ini_dxolog(remote_maintenance &dxo) {
    dxolog_table row;
    int login = 0;
    const auto load = [&] {
        // The count runs on past the tenth row, so row 11 fails the test and is dropped.
        if (dxo.logins.contains(++login))
            dxo.logins[login] = {row.name, row.passwd, byte(row.action), byte(row.callback_type),
                                 ToNumunpack(row.callback_nr)};
    };
    load_rows(row, loaded_table::with_info("DXOLOG", -1), load);
}

void ini_dxoact(remote_maintenance &dxo) {
    dxoact_table row;
    const auto load = [&] {
        // The row names its own level; one outside 0 to 3 is dropped, and a repeated level
        // replaces the earlier row.
        if (dxo.alarms.contains(row.level))
            dxo.alarms[row.level] = {byte(row.action), ToNumunpack(row.alarm_nr)};
    };
    load_rows(row, loaded_table::with_info("DXOACT", -1), load);
}

}  // namespace

void ini_dxo() {
    eDXO_data = newtel<remote_maintenance>();
    if (eDXO_data == nullptr) return report_no_memory("DXOAPP");
    ini_dxoapp(*eDXO_data);
    ini_dxolog(*eDXO_data);
    ini_dxoact(*eDXO_data);
}
