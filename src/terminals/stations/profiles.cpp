/*
 * Loads three independent tables row by row; a row that fails its checks is reported and not
 * stored. Private call profiles and function key numbers go into static tables, the latter reached
 * through function_keys_of. The pairs of main set and assistant set are written into the stations
 * themselves, so those must exist first.
 */
#include "terminals/stations/profiles.h"

#include <algorithm>
#include <array>
#include <string>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "check/row_loop.h"
#include "schema/access_rights.h"
#include "schema/keys.h"
#include "schema/stations.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

void ini_privcallprof() {
    constexpr int charging_modes = 4, kinds_of_call = 5, categories = 32;
    // An id without a valid row keeps the defaults, which ask for both the PIN and the code.
    std::fill(privCallProfiles.begin(), privCallProfiles.end(), private_call_profile{});
    privateCallProfile_table row;
    load_rows(row, "PRVCLPRF", [&] {
        const auto below = [](int value, int limit) { return value >= 0 && value < limit; };
        // pttcat is shifted by one because -1 is valid: -1 is tested as 0 and 31 as 32, both below
        // 33, while 32 fails.
        if (!privCallProfiles.contains(row.id) || !below(row.tax_type, charging_modes) ||
            !below(row.call_type, kinds_of_call) || !below(row.pttcat + 1, categories + 1))
            return report_inconsistent("PRVCLPRF", row.id);
        privCallProfiles[row.id] = {
            row.use_pin != 0, row.use_code != 0, byte(row.tax_type), byte(row.call_type), row.pttcat,
            row.res1,         row.res2};
    });
}

function_key_numbers *function_keys_of(typterm type) {
    // There is one static element per type code, so a returned pointer stays valid for the whole
    // run.
    static std::array<function_key_numbers, terminal_type_by_code.size()> numbers;
    return has_flag(type, has_function_keys) ? &numbers[type] : nullptr;
}

void inifuncprof() {
    funcprof_table row;
    load_rows(row, "FUNCPROF", [&] {
        const int type = row.set_type;
        // The range is tested before the cast, since function_keys_of uses the type as an index.
        function_key_numbers *numbers =
            type < 0 || type > 255 ? nullptr : function_keys_of(static_cast<typterm>(type));
        const BTYRQ_abpqmcdu_TA1D number = conv_char_en_mcdu(row.mcdu);
        if (numbers == nullptr || !isKeyFuncOk(row.key_func) || number.empty())
            return sgnalinc_data_inconsistent("FUNCPROF", "str_MCDU", type, {{"Function", row.key_func}});
        (*numbers)[row.key_func] = number;
    });
}

namespace {

// A number as people write it, in groups.
BTYRQ_numunpack_TA1D without_blanks(std::string text) {
    // For example, 12 34 5 becomes 12345 before the conversion.
    std::erase(text, ' ');
    return ToNumunpack(text.c_str());
}

}  // namespace

void ini_zenabolt() {
    zena_lnk_table row;
    load_rows(row, "ZENA_LNK", [&] {
        std::int16_t main_nulog = -1, assistant_nulog = -1;
        poste_tel *main = find_station(row.main_set, &main_nulog);
        poste_tel *assistant = find_station(row.assist, &assistant_nulog);
        if (main == nullptr || assistant == nullptr) return report_inconsistent("ZENA_LNK", main_nulog);
        // The link is allocated before either station is touched, so a lack of memory leaves both
        // as they were.
        zenabolt_link *link = newtel<zenabolt_link>();
        if (link == nullptr) return report_no_memory("ZENA_LNK", main_nulog);
        *link = {conv_char_en_mcdu(row.vmb_tmpl), without_blanks(row.mobile.c_str()),
                 without_blanks(row.contact.c_str())};
        main->zd.role = main_set;
        main->zd.role_partner = assistant_nulog;
        main->zd.pt_role_link = link;
        assistant->zd.role = assistant_set;
        assistant->zd.role_partner = main_nulog;
    });
}
