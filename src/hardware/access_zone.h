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

struct isdn_access {  // basic and primary channels mixed; the names are those of TFIXACC
    BTYRQ_numunpack_TA1D acc_ident;
    std::int16_t acc_rate = 64, maxi_info_field_size = 1600;
    bool acc_type = false, first_support_type = true, signal_protoc_type = true;
    std::uint8_t full_stat_poll_count = 6, error_thresh_count = 3, monit_events_count = 4;
    std::uint8_t link_integ_verif_tim = 10, polling_verif_tim = 15;
};

// What carries a virtual access: a circuit of frame relay, or a time slot of another board.
struct frame_relay_circuit {
    std::int16_t dlci = 0, cir = 0, eir = 0;
    std::uint8_t tc = 0;
};
struct carrying_slot {
    std::uint8_t cr = 0, co = 0, te = 0, ts = 0;
};

struct signalling_access {  // virtual, or a single channel; the names are those of VIRTACC and INTACT
    std::int16_t associated_link = -1;
    std::int32_t associated_neqt = -1;
    bool volume_sys = false;
    std::uint8_t loc_volume = 1;
    std::int16_t release_timer = 0, protec_timer = 0;  // the first is `back_up_timer` too
    std::int16_t mux = 100, information_size = 260, sscop_uu = 260, connect_cmd_timer = 10, request_timer = 5;
    std::int16_t no_answer_timer = 50, no_info_timer = 20, idle_timer = 150, max_pdu_data = 128;
    std::uint8_t max_pdu_control = 4, n_s_n_r_field_size = 1;
    std::uint8_t min_voice_jitter = 0, max_voice_jitter = 60, min_fax_jitter = 60, max_fax_jitter = 120;
    std::uint8_t rate = 1;

    bool on_frame_relay = false, on_atm = false;
    BTYRQ_numunpack_TA1D number;  // that is called over ISDN
    frame_relay_circuit circuit;
    carrying_slot slot;

    // A single channel can be backed up. The flags tell the supports of its two sides.
    bool has_backup = false;
    std::array<bool, 4> backup_flags{false, true, false, true};
};

struct atm_access {  // the names are those of ATMACC
    std::array<std::uint8_t, 20> address{};
    std::uint8_t address_length = 0;  // 0: it has none
    std::uint8_t sig_prot = 0, vp = 1;
    std::int32_t vc = 32;
    std::uint8_t filling = 0, acc_type = 0, pcm_number = 0, ts_used = 1;
    std::int16_t cdvt = 0;
};

struct t1_line {  // an access of a CPL_DPT1 board; the names are those of ACCES
    std::uint8_t mult_frame_typ = 1, line_length = 0, port_class = 0;
    bool pulses_encod = true, b_channel_rate = true;
    std::int16_t retrans_timer = 100, id_check_timer = 100, polling_timer = 1000, max_frame = 260;
    std::uint8_t retrans_number = 3, window_size = 7, window_size_sapiP = 7;
};

// Of the first access of a board with four, whose third and fourth lead to other boards. The names are those
// of DFNACC.
struct pra_parameters {
    std::array<std::uint8_t, 20> atm_adress{};
    std::int32_t scr_sig_atm = 9, scr_sig_faisc = 4, scr_voice = 8;
    std::int32_t pcr_sig_atm = 64, pcr_sig_faisc = 64, pcr_sig_hybr = 64;
    std::int32_t mbs_sig_atm = 16, mbs_sig_faisc = 16, mbs_sig_hybr = 16, mbs_voice = 16, cell_delay = 10;
    std::uint8_t nb_comm_vcc = 3, transit_delay = 10, ilmi_poll_timer = 100, max_pdu_control = 4,
                 max_pdu_data = 25;
    std::int16_t connect_cmd_tim = 4000, request_timer = 2000, no_answer_timer = 10000, no_info_timer = 6000;
    std::int16_t idle_timer = 20000, information_siz = 3060, sscop_uu = 3064;
    bool role = false, re_nego_debit = false, nego_ilmi = false, etab_sig = true;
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
