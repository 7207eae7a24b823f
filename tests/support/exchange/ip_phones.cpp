// The identities and settings of IP sets, their applications, and the files that they fetch.
#include "schema/ip_phones.h"

#include "schema/stations.h"
#include "support/exchange/sets.h"
#include "terminals/phones/phone_apps.h"

namespace {

// The address of a set at which an agent works stands in the agent's row.
void add_phone(site &s, station_kind kind, int n, const installed_set &set) {
    const int nulog = s.stations[kind].nulog(n);
    const bool logged_on = n < s.logged_on_agents();
    const bool has_address = kind == agents ? logged_on : kind != operator_sets || !logged_on;
    if (isIP_Station(set.type) || isSIPExtension(set.type))
        s.row<ipphone_table>([&](auto &row) {
            row.nulog = nulog;
            if (has_address && !isSIPExtension(set.type))
                row.mac_station_add = formatted("02:00:00:00:%02x:%02x", nulog / 256, nulog % 256);
        });
    if (set.type == gap_handset_behind_ip && s.has_ip_base_stations())
        s.row<ipphone_table>([&](auto &row) {
            row.nulog = nulog;
            row.IP_Address = formatted("10.9.0.%d", 1 + n % 250);  // of its base
        });
    if (isQEVStation(set.type))
        s.row<qev_param_table>([&](auto &row) {
            row.nulog = nulog;
            row.AppliCosId = row.PhoneCosId = n % phone_classes;
            row.DefHomePage = n % 5;
        });
    if (isSIPExtension(set.type))
        s.row<grindu_param_table>([&](auto &row) {
            row.nulog = nulog;
            row.PhoneCosId = n % phone_classes;
        });
}

// Each class offers them all, behind the exchange's own.
void add_applications(site &s) {
    const int count = s.share(most_applications - internal_applications);
    const auto id = [](int n) { return formatted("A%03d", n); };
    s.rows<resappacc_table>(count, [&](auto &row, int n) {
        row.appli_id = id(n);
        row.appli_name = "Menu of the day";
    });
    s.rows<cosappli_table>(phone_classes * count, [&](auto &row, int n) {
        row.appli_cos_id = n / count;
        row.appli_id = id(n % count);
        row.priority = internal_applications + 1 + n % count;
    });
}

// The texts of two languages, and the melodies of two classes: for all models, and for one by itself.
void add_files(site &s) {
    constexpr int version_at = 27, models_at = 112;
    std::string file(256, '\0');
    file.replace(version_at, 7, "4.20.10");
    file.replace(models_at, 4, "ABCD");
    s.run("UPDATE COSPHONE SET MelodyFile = 'house' WHERE PhoneCosId = 1 OR PhoneCosId = 2");
    for (const char *model : {"J3x5", "J335"}) {
        for (const char *language : {"fra", "eng"})
            s.write(formatted("/KRV3bin/downbin/%s-%s", language, model), file);
        s.write(formatted("/KRV3ext/client/bin/cust-house-%s", model), file);
    }
}

}  // namespace

void add_ip_phones(site &s) {
    for_each_set(s, [&](station_kind kind, int n, const installed_set &set) { add_phone(s, kind, n, set); });
    add_applications(s);
    add_files(s);
}
