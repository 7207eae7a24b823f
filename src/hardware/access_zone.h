// The zone of a digital access that is no bus: what tabneph has under the access's own equipment number. Its
// board makes it, and the loaders of the trunks complete it.
#pragma once

#include <array>
#include <cstdint>
#include <variant>

#include "base/digits.h"
#include "base/records.h"
#include "hardware/equipment.h"

// The typterm of a zone.
enum acces_zone_class : std::uint8_t {
    acces_terminal = 64,
    acces_of_dpnss = 65,
    acces_of_small_dpnss = 71,
    acces_of_cas = 132,  // each channel signals for itself
};

// What a row of ACCES says of any access, a bus included.
struct access_options {
    bool network_mode = false;  // the exchange is the network's side
    bool tieline = false, typ_acces_s0 = false, spare_1 = false, spare_2 = false, isdn_datim_upd = false;

    // The access of a hybrid link that this is, or that it signals for.
    std::uint8_t hybrid_access = 0, hybrid_node = 0;
};

// What only one kind of access has, with the values that it starts with. The boards are given them as they
// are: those without a name are listed in the order in which a board takes them.

struct pra_access {
    std::int16_t associated_link = -1;
    bool compresses = false;  // on a board that compresses speech
};

struct pra7_access {  // of a board that signals for others
    std::array<std::uint8_t, 4> settings{0, 255, 255, 255};
};

struct isdn_access {  // basic and primary channels mixed
    std::int16_t rate = 64, frame_size = 1600;
    std::array<bool, 3> flags{false, true, true};
    std::array<std::uint8_t, 5> settings{6, 3, 4, 10, 15};
};

struct signalling_access {  // virtual, or a single channel
    std::int16_t associated_link = -1;
    std::int32_t associated_neqt = -1;
    std::array<std::int16_t, 8> timers{100, 260, 260, 10, 5, 50, 20, 150};
    std::array<std::int16_t, 3> sizes{128, 4, 1};
    BTYRQ_numunpack_TA1D number;
    std::array<std::uint8_t, 6> settings{1, 0, 60, 60, 120, 1};

    // A single channel can be backed up.
    bool has_backup = false;
    std::array<bool, 4> backup_flags{false, true, false, true};
};

struct atm_access {
    std::array<std::uint8_t, 20> address{};
    std::uint8_t address_length = 0;  // 0: it has none
    std::uint8_t sig_prot = 0, vp = 1;
    std::int16_t vc = 32;
    std::uint8_t filling = 0;
    std::array<std::uint8_t, 2> settings{1, 0};
};

struct t1_line {  // an access of a CPL_DPT1 board; the names are those of ACCES
    std::uint8_t mult_frame_typ = 1, line_length = 0, port_class = 0;
    bool pulses_encod = true, b_channel_rate = true;
    std::int16_t retrans_timer = 100, id_check_timer = 100, polling_timer = 1000, max_frame = 260;
    std::uint8_t retrans_number = 3, window_size = 7, window_size_sapiP = 7;
};

// Of the first access of a board with four, whose third and fourth lead to other boards.
struct pra_parameters {
    std::array<std::int32_t, 11> sizes{4, 9, 8, 64, 64, 64, 16, 16, 16, 16, 10};
    std::array<std::uint8_t, 5> counts{3, 10, 100, 4, 25};
    std::array<std::int16_t, 7> timers{4000, 2000, 10000, 6000, 20000, 3064, 3060};
};

// Which half of another board's access carries this one.
struct pra_routing {
    std::array<std::uint8_t, 4> bytes{};
    bool routed = false;
};

struct acces_zone : terminaison, access_options {
    t_date acc_date{};            // when it was made
    std::int16_t acc_itspyd = 0;  // in tab_it_spyd
    bool acc_in_use = false;
    bool primary = false;     // of a data board
    std::uint8_t set_up = 0;  // `short_four` of the board
    bool crc4 = false, mu_law = false;
    std::int16_t lap = -1;             // X.25 link, -1 none
    std::int16_t sip_group_entry = 0;  // in tab_LAP_SIP
    pra_routing routing;
    std::variant<std::monostate, pra_access, pra7_access, isdn_access, signalling_access, atm_access, t1_line,
                 pra_parameters>
        acc_variant;
};

acces_zone *access_zone_on(int neqt);  // null when the equipment number has none, or is none
