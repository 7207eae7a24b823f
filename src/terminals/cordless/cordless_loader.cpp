/*
 * Reads the rows of CORDLESS and copies each into the cordless part of the station that its
 * poste_id names. inicordless empties the registers, then load_rows hands the rows one by one to
 * load_handset, which turns texts into identities, numbers and keys. When the fields are filled,
 * the handset goes through trait_handset_for_initrem, which decides whether it is in service, and
 * gets its own memory. The stations and their radio records must exist beforehand, since none is
 * made here.
 */
#include "terminals/cordless/cordless_loader.h"

#include <charconv>
#include <cstdlib>
#include <string_view>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/row_loop.h"
#include "schema/dect.h"
#include "terminals/cordless/dect.h"
#include "terminals/cordless/handset_memory.h"
#include "terminals/handset.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "terminals/station_id.h"

namespace {

// An identity is stored as the decimal numbers of its first bytes.
t_ipui identity(const char *text, int bytes) {
    t_ipui ipui;
    char *end = nullptr;
    for (int i = 0; i < bytes; ++i) {
        // strtol skips the blank before a number, so "16 7 8" gives the bytes 16, 7 and 8, one in
        // each round.
        ipui.bytes[i] = byte(static_cast<int>(std::strtol(text, &end, 10)));
        // Nothing more to read: strtol leaves end at text, and has answered 0 for this byte.
        if (end == text) break;
        text = end;
    }
    return ipui;
}

// A key is stored as two hexadecimal digits for each byte. Bytes that the text lacks are 0.
template <std::size_t size>
void take_key(std::array<std::uint8_t, size> &key, std::string_view text) {
    key = {};
    // An odd last digit is read alone, as the low half: "01A" gives 0x01 and 0x0A. A pair that
    // does not begin with a hexadecimal digit leaves its byte 0.
    for (std::size_t i = 0; i < size && 2 * i < text.size(); ++i) {
        const std::string_view pair = text.substr(2 * i, 2);
        std::from_chars(pair.data(), pair.data() + pair.size(), key[i], 16);
    }
}

// The maker is not read from the row but follows from reference and model. A gap_set has
// older_maker for both families of references, and a reference of neither family gives 0.
std::uint8_t maker_of(int terminal_reference, typterm model) {
    const bool own = is_own_makers_reference(terminal_reference);
    if (!own && !is_9d24_reference(terminal_reference)) return 0;
    if (model == gap_handset_behind_ip) return own ? own_maker : other_maker;
    return model == gap_set ? older_maker : 0;
}

void set_shell_UTF8_DisplayName(zdpost_tel &zd) {
    zd.utf8_name = translate_jq_qev_string_into_utf8(zd.name.c_str());
    zd.name_language = 0;
}

// Overwrites install_pli, so it must come after the row's own value has been copied.
void make_shell(zdpost_tel &zd, ralpost_cordless &handset) {
    constexpr std::uint8_t every_area = 255;
    constexpr t_date never = {0, 0, 1, 1, 1, 1, 100};
    handset.install_pli = every_area;
    handset.shell_reg_time = handset.registered ? kbxdate() : never;
    set_shell_UTF8_DisplayName(zd);
}

void load_handset(const cordless_table &row) {
    const int nulog = station_id(row.poste_id);
    poste_tel &station = station_of(nulog);
    // A row whose station is no radio set is passed over without a report.
    if (!is_a_radio_needy(station.neqt)) return;
    zdpost_tel &zd = station.zd;
    if (zd.pt_rall == nullptr || zd.pt_rall->pt_ral_cordless == nullptr)
        return sgnalinc_data_inconsistent("CORDLESS", "nulog", row.poste_id);

    constexpr int bytes_of_type_n = 5, all_bytes = 8;
    ralpost_cordless &handset = *zd.pt_rall->pt_ral_cordless;
    handset.registered = row.registered != 0;
    handset.handset_categ = byte(row.handset_categ);
    handset.ipui_n = identity(row.ipui_n, bytes_of_type_n);
    handset.ipui = identity(row.ipui, all_bytes);
    handset.expiry_dd = row.expiry_dd;
    handset.expiry_mm = row.expiry_mm;
    handset.expiry_yy = row.expiry_yy;
    handset.deb_pag_failure = byte(row.deb_pag_failure);
    handset.dest_deb_pag = conv_char_en_mcdu(row.dest_deb_pag);
    handset.ctm_autho = row.ctm_autho != 0;
    handset.shell = byte(row.shell);
    handset.cicd = byte(row.cicd);
    const BTYRQ_abpqmcdu_TA1D visited = conv_char_en_mcdu(row.visited_number);
    // Without a visited number the handset keeps the station's own, which must be known by now.
    handset.visited_number = visited.empty() ? zd.numan : visited;
    handset.gap_with_display = byte(row.gap_with_display);
    handset.display_used = byte(row.display_used);
    if (is_a_gap_with_display(station.neqt)) zd.pt_rall->gap_display = true;
    handset.security = byte(row.security);
    take_key(handset.uak, row.uak.c_str());
    take_key(handset.ro_ks, row.ro_ks.c_str());
    take_key(handset.ro_ks_p, row.ro_ks_p.c_str());
    take_key(handset.ro_rs, row.ro_rs.c_str());
    handset.terminal_reference = byte(row.terminal_reference);
    handset.software_reference = byte(row.software_reference);
    handset.software_release = byte(row.software_release);
    handset.partial_rel_status = byte(row.partial_rel_status);
    handset.campus_mode = byte(row.campus_mode);
    handset.orphan_mode = byte(row.orphan_mode);
    handset.install_pli = byte(row.install_pli);
    if (handset.shell != 0) make_shell(zd, handset);

    // Needs the category, identities, expiry date, registered and shell from above, as it enters
    // the handset in the registers by them.
    trait_handset_for_initrem(&station);
    handset.manufacturer_code = maker_of(handset.terminal_reference, zd.typterm_set);
    // A failure is only reported: the handset stays in the registers.
    if (!DectAllocHandsetMem(nulog)) sgnalinc_newtel("CORDLESS", "pointer", "cordless_poste_id");
}

}  // namespace

void inicordless() {
    // Leaves dect_handset as it is: ini_tab_dect_handset empties that one.
    ini_dect_registrations();
    cordless_table row;
    load_rows(
        row, "CORDLESS", [&] { load_handset(row); },
        [&] { sgnalinc_longjmp("CORDLESS", "nulog", row.poste_id); });
}
