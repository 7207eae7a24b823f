/*
 * Registers sets that are reached by an outside number and loads how they are worked.
 * ini_remote_extension completes the ral_remote record of a station and hands the station to
 * trait_remote_extension, which enters it in remote_sets_tab and brings it into service.
 * ini_remote_extension_param translates the codes of the twelve keys into remote_key_tab. The
 * queries by equipment number share station_of_class, which checks the number and the class before
 * other fields are read.
 */
#include "terminals/stations/remote_extension.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/general_data.h"
#include "check/row_loop.h"
#include "check/system_variables.h"
#include "schema/stations.h"
#include "terminals/ralpost.h"
#include "terminals/service_state.h"
#include "terminals/station.h"
#include "terminals/station_id.h"

namespace {

bool insert(station_register &stations, int nulog, incident_code incident) {
    if (stations.insert(nulog)) return true;
    // station_of traps on a missing station, so the report of a full register needs a number that
    // has one.
    sgnalinc(4, incident, station_of(nulog).neqt, -1, -1);
    return false;
}

const poste_tel *station_of_class(int neqt, station_class wanted) {
    // The last number looked up is currMaxEqt - 2: with a currMaxEqt of 100, 98 is looked up and
    // 99 gives null.
    const poste_tel *station = neqt < currMaxEqt - 1 ? station_on(neqt) : nullptr;
    return has_class(station, wanted) ? station : nullptr;
}

}  // namespace

std::uint8_t convert_remote_extension_key_function(int code) {
    constexpr std::uint8_t functions[][2] = {{24, 13}, {25, 12},  {30, 24}, {33, 23}, {34, 11}, {35, 28},
                                             {36, 27}, {37, 90},  {38, 25}, {39, 40}, {40, 31}, {43, 35},
                                             {44, 37}, {45, 109}, {59, 59}, {60, 60}};
    // The table is applied once, not as a chain: 39 gives 40, and that 40 is not translated again
    // although it is itself a code. 26 is not listed and gives 0.
    const auto *known =
        std::find_if(std::begin(functions), std::end(functions), [code](auto &f) { return f[0] == code; });
    return known == std::end(functions) ? std::uint8_t{0} : (*known)[1];
}

void trait_remote_extension(int nulog) {
    poste_tel *station = ptdopost[nulog];
    // The horserv bit also guards the count: once it is cleared, a second call for the same set
    // returns here and nb_present is not raised twice. If the register is full, the set stays as
    // it was.
    if (!insert_remote_extension(nulog) || (station->etat & horserv) == 0) return;
    station->etat &= byte(~horserv);
    ++mnt_alr[ALR_SET].nb_present;
}

bool insert_remote_extension(int nulog) {
    return insert(remote_sets_tab, nulog, incident_remote_extensions_full);
}
bool insert_remote_ghost_Z(int nulog) {
    return insert(remote_ghost_Z_tab, nulog, incident_remote_ghosts_full);
}

bool is_a_remote_extension(int neqt) {
    const poste_tel *station = station_of_class(neqt, digital_station);
    return station != nullptr && isRemoteExtension(station->zd.typterm);
}

bool is_a_remote_extension_with_display(int neqt) {
    return is_a_remote_extension(neqt) && station_of_class(neqt, digital_station)->zd.Prio_Present;
}

bool is_a_remote_ext_ghost_Z(int neqt) {
    const poste_tel *station = station_of_class(neqt, analog_station);
    return station != nullptr && station->zd.ghost_z && station->zd.ghost_z_feat == ghost_of_remote_extension;
}

void ini_remote_extension() {
    remote_extension_table row;
    load_rows(
        row, "REMOTE_EXTENSION",
        [&] {
            const int nulog = station_id(row.poste_id);
            const poste_tel *station = find_station(nulog);
            if (station == nullptr || station->zd.pt_rall == nullptr) return;
            ral_remote *remote = station->zd.pt_rall->pt_ral_remote;
            if (remote == nullptr) return;
            remote->number = ToNumunpack(row.remote_ext_number);
            remote->switched_off = false;
            remote->remote_ext_de = byte(row.remote_ext_de);
            remote->country = byte(row.country == 0 ? country : row.country);
            // This comes last, so that the number and the country are in place before the set goes
            // into service.
            trait_remote_extension(nulog);
        },
        [&] { sgnalinc_longjmp("REMOTE_EXTENSION", "poste_id", row.poste_id); });
}

void ini_remote_extension_param() {
    remote_extension_param_table row;
    load_rows(
        row, {"REMOTE_EXT_PARAM", exactly, 1},
        [&] {
            const cql_smallint *functions[] = {
                &row.key_1_function, &row.key_2_function,  &row.key_3_function,  &row.key_4_function,
                &row.key_5_function, &row.key_6_function,  &row.key_7_function,  &row.key_8_function,
                &row.key_9_function, &row.key_10_function, &row.key_11_function, &row.key_12_function};
            // Keys count from 1 and the array from 0, so key 12 reads functions[11].
            for (int key = 1; key <= 12; ++key)
                remote_key_tab[key] = convert_remote_extension_key_function(*functions[key - 1]);
            // Only the two lowest bits of cli_format are kept, so 6 becomes 2.
            remote_sys_mnt = {conv_char_en_mcdu(row.escape_sequence), byte(row.cli_format & 3),
                              low_bit(row.redirect_num_ie)};
        },
        [&] { sgnalinc_longjmp("REMOTE_EXT_PARAM", "key_1_function", row.key_1_function); });
}
