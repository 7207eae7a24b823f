/*
 * Copies the bytes of DONGES.dat and DONGES2.dat to fixed places in global variables. inivarges
 * loads all fields first and then checks and corrects them, so its later steps must stay behind
 * load_fields. A short DONGES.dat is loaded all the same, whereas inivargext takes nothing from a
 * DONGES2.dat that is not whole. Both use maxima as limits or sizes, which must be computed
 * before.
 */
#include "check/general_data.h"

#include <algorithm>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "check/countries.h"
#include "check/data_file.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"

namespace {

constexpr int general_data = table_number("DONGES.dat");

// Bit 0 is the lowest: a byte of 0x80 gives true for bit 7 only.
bool flag(const fixed_record &file, int byte, int bit) {
    return (file.get<std::uint8_t>(byte) >> bit & 1) != 0;
}

template <std::size_t count>
void copy(const fixed_record &file, int byte, std::array<std::uint8_t, count> &field) {
    for (std::size_t i = 0; i < count; ++i) field[i] = file.get<std::uint8_t>(byte + i);
}

// general_data.def, which declares the variables in the header, expands here to their assignments,
// so a field is described in one place.
void load_fields(const fixed_record &file) {
#define FLAG(byte, bit, name) name = flag(file, byte, bit);
#define NUMBER(byte, type, name) name = file.get<type>(byte);
#define DIGITS(byte, capacity, name) copy(file, byte, name.digits);
#define BYTES(byte, count, name) copy(file, byte, name);
#include "check/general_data.def"

    constexpr int addresses_at = 168, address_size = 32, usage_at = 826, usage_size = 6, display_at = 880;
    system_ars = {flag(file, 1, 7), flag(file, 2, 0), flag(file, 2, 1)};
    for (int i = 0; i <= adrpabxs.highest(); ++i) {
        copy(file, addresses_at + address_size * i, adrpabxs[i].number.digits);
        adrpabxs[i].present = true;
    }
    const auto word = [&file](int first, int n) { return file.get<std::int16_t>(first + 2 * n); };
    // Nine rows of 6 bytes from 826 on end at 880, where the display languages begin.
    for (int i = 0; i <= usaglang.highest(); ++i) {
        const int row = usage_at + usage_size * i;
        usaglang[i] = {word(row, 0), word(row, 1), word(row, 2)};
    }
    for (int i = 0; i <= displang.highest(); ++i) displang[i] = word(display_at, i);

    // Where the four texts start, and last the clock's word. A text may fill all but the last byte
    // before the next start, 30 bytes for the first; c_str() cuts it at its first zero byte.
    constexpr int texts[] = {900, 931, 972, 993, 1020};
    for (int i = 0; i < 4; ++i)
        client_info.texts[i] =
            std::string(file.bytes().substr(texts[i], texts[i + 1] - texts[i] - 1)).c_str();
    client_info.twelve_hour_clock = file.get<std::int16_t>(texts[4]) != 0;
}

// Only reports: numbers out of range stay as they were read.
void check_place_in_network() {
    constexpr int nodes = 100;
    if (site_noeud < 0 || site_noeud >= nodes)
        sgnalinc_data_inconsistent("DONGES.dat", "Node Number", site_noeud, nodes, -1);
    if (site_reseau < 0 || site_reseau >= currMaxNetwork)
        sgnalinc_data_inconsistent("DONGES.dat", "Network Number", site_reseau, currMaxNetwork, -1);
}

// A PC has no lines for the wake-up printer and the information centre.
void refuse_v24_lines() {
    // This value stands for no line, so a refused line is reported and then removed.
    constexpr std::uint8_t none = 0xFF;
    const auto refuse = [](const char *what) { sgnalinc_WinNT_error("DONGES.dat", "", what); };
    if (v24_rev != none) {
        refuse("V24-Wake-Up not allowed");
        v24_rev = none;
    }
    if (type_mc == 1 || type_mc == 2) {
        refuse("Info_Center_Protocol not allowed");
        type_mc = 0;
    }
    if (v24_ms != none) {
        refuse("V24_Info_Center not allowed");
        v24_ms = none;
    }
}

template <class Number>
void set_if_zero(Number &value, int otherwise) {
    if (value == 0) value = static_cast<Number>(otherwise);
}

}  // namespace

void inivarges() {
    fixed_record file(1172);
    read_data_file("DONGES.dat", general_data, file);  // what it does not hold stays zero
    load_fields(file);
    if (SCSWorking) broadcast_on = false;

    check_place_in_network();
    if (isSystemNT()) refuse_v24_lines();
    if (Presence_X25) {
        site_noeud_x25 = site_noeud;
        site_reseau_x25 = site_reseau;
    }
    // The display language must stay below currMaxDispLang: with a maximum of 4, 3 is kept and 4
    // becomes 0.
    for (usage_language &usage : usaglang)
        if (usage.display_language >= currMaxDispLang) usage.display_language = 0;

    // Zero counts as not set, which also covers bytes that a short file lacks.
    set_if_zero(syst_opt_direct_seizure_trunk_digits, 3);
    set_if_zero(syst_opt_byte_24, 20);
    set_if_zero(syst_opt_byte_25, 180);
    set_if_zero(syst_opt_byte_26, 16);
    date_mise_a_jour_par_isdn = false;
    Dest_Node = Dest_Net = Orig_Node = Orig_Net = -1;
    uci_accessible = 1;
    incident_uci = acc_d2 = acc_conv_d2 = 0;
    pn_affaib = country == sweden ? 0 : 16;
    mask440Hz = 4;
    jq_buffer_size = 127;
}

void inivargext() {
    // Where the priorities of the file go, from its byte 55 on: the row, the place in it, and how many.
    constexpr struct {
        int row, first, count;
    } priorities[] = {{0, 0, 2},  {0, 2, 2},  {1, 0, 2},  {2, 2, 2},  {2, 4, 2},  {3, 0, 2},  {3, 2, 2},
                      {4, 2, 2},  {5, 0, 2},  {6, 4, 2},  {7, 0, 2},  {8, 0, 2},  {9, 0, 2},  {9, 2, 2},
                      {9, 4, 2},  {10, 0, 2}, {11, 0, 1}, {12, 0, 1}, {13, 0, 2}, {14, 0, 2}, {15, 0, 2},
                      {16, 0, 1}, {17, 0, 2}, {17, 2, 2}, {17, 4, 2}, {18, 0, 2}, {18, 2, 2}, {18, 4, 2}};

    // Rows 0 to 18 are needed in any case; the rest grows by four for each entity. Allocated
    // before the file is read, the table exists even when the file is missing or short.
    if (!tb_prio_pcot.allocate(0, 4 * currMaxEntity + 19))
        return sgnalinc_newtel("DONGES.dat", "pointer", "tb_prio_pcot");
    fixed_record file(112);
    if (read_data_file("DONGES2.dat", general_data, file) != extent::whole) return;

    biskey_int = file.get<std::uint8_t>(0) != 0;
    // Thirteen words of 4 bytes, from byte 1 to byte 52.
    for (std::size_t i = 0; i < compat_teleservice.size(); ++i)
        compat_teleservice[i] = file.get<std::uint32_t>(1 + 4 * i);
    // Places that the list above does not name keep -1, and so do the rows of the entities.
    for (auto &row : tb_prio_pcot) std::fill(row.begin(), row.end(), -1);
    int byte = 55;
    // For {0, 0, 2}, byte 55 goes to place 1 and byte 56 to place 0. The counts add up to 53, so
    // the last byte read is 107 of 112. The order of the list is the order of the file.
    for (const auto &[row, first, count] : priorities) {
        // Pairs stand in the file the other way round.
        for (int i = count - 1; i >= 0; --i) tb_prio_pcot[row][first + i] = file.get<std::int8_t>(byte++);
    }
}
