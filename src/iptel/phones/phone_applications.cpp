/*
 * Fills the application table of the IP phones from the configuration rows. ini_resappacc has to
 * run first, because it allocates the tables and declares the applications; the two other steps
 * then place those applications by class of service, with a priority. Internal and external
 * applications share qev_app and are told apart by the way their key is built.
 */
#include "iptel/phones/phone_applications.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/ip_phones.h"
#include "terminals/phones/phone_apps.h"

namespace {

bool declare(const string6 &key, bool internal) {
    return qev_app.insert_app(t_qev_mao_appli_data{key, internal}) >= 0;
}

bool ini_qev_int_app() {
    // Internal applications are numbered from 1, and the first refusal stops the loop.
    for (int number = 1; number <= internal_applications; ++number)
        if (!declare(BUILD_INT_APP_ID(number), true)) return false;
    return true;
}

}  // namespace

void ini_resappacc() {
    if (!qev_app.allocate()) return sgnalinc_newtel("RESAPPACC", "pointer", "qev_app");
    if (!qev_app_sfk.allocate()) return sgnalinc_newtel("RESAPPACC", "pointer", "qev_app_sfk");
    // If an internal application is refused, RESAPPACC is not read at all.
    if (!ini_qev_int_app()) return;
    resappacc_table row;
    load_rows(
        row, "RESAPPACC", [&] { return declare(BUILD_EXT_APP_ID(row.appli_id), false); },
        [&] { sgnalinc_longjmp("RESAPPACC", "", row.appli_id); });
}

void ini_cosappli() {
    cosappli_table row;
    load_rows(
        row, "COSAPPLI",
        [&] {
            return qev_app.set_app_key_position(BUILD_EXT_APP_ID(row.appli_id), byte(row.appli_cos_id),
                                                byte(row.priority));
        },
        [&] { sgnalinc_longjmp("COSAPPLI", row.appli_id, row.appli_cos_id); });
}

void ini_cosintapp() {
    cosintapp_table row;
    // The count expected is one row for each pair of class and internal application.
    load_rows(
        row, {"COSINTAPP", exactly, phone_classes * internal_applications},
        [&] {
            return qev_app.set_app_key_position(BUILD_INT_APP_ID(row.int_appli_id), byte(row.appli_cos_id),
                                                byte(row.priority));
        },
        [&] { sgnalinc_longjmp("COSINTAPP", BUILD_INT_APP_ID(row.int_appli_id).c_str(), row.appli_cos_id); });
}
