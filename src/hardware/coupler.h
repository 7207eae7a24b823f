// Couplers: what the equipment model knows of a board beyond the routing of calls. A board has the parts that
// its kind calls for; the pointers to the others are null. Parts live until the process ends.
#pragma once

#include <array>
#include <cstdint>

#include "base/digits.h"
#include "base/network_address.h"
#include "base/text.h"
#include "hardware/board_config.h"
#include "hardware/board_types.h"
#include "hardware/carried_racks.h"
#include "hardware/equipment.h"

class hvk_vg;
class RxveSupportTsMngt;
struct atm_board;

// The board at the other end of a link.
struct board_link {
    bool associated = false;
    std::uint8_t crystal = nowhere, coupler = nowhere;
    std::uint8_t state = 0;  // 3 once set up
    bool volume_sys = false;
    std::uint8_t loc_volume = 0;
    std::uint8_t remote_node = 0;
};

constexpr int last_analog_guide = 108, last_cpu_guide = 110;  // terminals

// The parameters of every board that is no container, DECT coupler or HVK board.
struct cpl_param {
    // Terminals; -1 where there is none.
    std::int16_t first_term = -1, last_term = -1;
    std::int16_t aux1_first = -1, aux1_last = -1, aux2_first = -1, aux2_last = -1;
    auxiliary_table *aux1_tab = nullptr, *aux2_tab = nullptr;
    std::int16_t vg_first = -1, vg_last = -1;  // of the voice guides
    hvk_vg *vg_tab = nullptr;                  // the guides themselves
    std::uint8_t vg_language = 0;
    std::uint8_t country = 0, tones = 0, ivr_proto = 0;
    acces_types acces_type{};
    std::uint8_t clip_signal = 0;  // how the calling line is detected
    std::int16_t clip_mode = 0;    // how the calling line is shown
    bool par_by_def = false, send_dyn_msg = false, netw_record = false;
    bool full = false;  // a fictive board without a free terminal
    board_link link, second_link;
};

struct dect_part {
    std::int16_t first_term = -1, last_term = -1;  // radio terminals
};

// A board of signal processors.
struct hvk_dsp {
    static constexpr std::uint8_t no_program = 255;
    std::uint8_t program = no_program;
    std::int16_t first_eqt = -1, last_eqt = -1;
};
struct zdhvk_cpl {
    std::uint8_t country = 0, tones = 0;
    std::int16_t vg_first_eqt = -1, vg_last_eqt = -1;
    hvk_vg *pt_vg = nullptr;
    std::array<std::uint8_t, 4> vg_languages{};
    bounded_array<hvk_dsp, 0, 5> dsps{};
    std::int16_t hvk_config = 0;
    static constexpr std::uint8_t no_index = 255;
    // By instance, of a virtual board.
    bounded_array<std::uint8_t, 1, 4> vg_index{{no_index, no_index, no_index, no_index}};
};

// Level 2 of the signalling of digital accesses.
struct acces_part {
    std::int16_t t200, t201, t203, n201;
    std::uint8_t n200, ks_s0t0, ks_t2, kp_s0t0, kp_t2;
    bool tbl_pramute, tbl_sigSS7, tbl_sigT2onPRA7, bool_one;
    std::uint8_t tbl_itsig;  // time slot
};

// Links over the network.
struct link_part {
    bool use_data_comp = false, mutual_aid = false;
    std::uint8_t clock_mode = 0;  // daughter board
    std::int16_t compressors = 0;
    std::uint8_t ethernet_used = 0;
    std::uint8_t asso_cryst = 0, asso_cpl = 0;
    RxveSupportTsMngt *time_slots = nullptr;
};

struct zdip_cpl {
    std::int32_t neqt = -1;    // the board's own
    zdip_cpl *next = nullptr;  // in the table of MAC addresses
    bool in_mac_table = false, mac_present = false;
    t_MAC_Address mac{};
    t_IP_Address address, mask, gateway, encryption_box;
    std::uint16_t base_port = 32000;
    std::int16_t auto_negotiation = 0;
    std::uint8_t security_mode = 0, qos_category = 0;
    std::int16_t domain = 0;
    bool embedded_interface = false, gatekeeper_interworking = false;
    std::int32_t gatekeeper = -1, e164_list = -1;
    base_string<69> gateway_name;
};

// Only a running exchange makes a signalling backup active.
enum signalling_backup : std::uint8_t { no_backup = 0, backup_ready = 1, backup_active = 3 };

// Boards of media gateways, and those that belong to them.
struct zdmg_cpl {
    std::uint8_t associated_coupler = nowhere;
    std::uint8_t bra_virtual_cpl = nowhere, jq_virtual_cpl = nowhere,
                 z_virtual_cpl = nowhere;  // of a ZVQ board
    std::int16_t conference_number = 0;
    std::uint8_t conference_size = 0, conference_type = 0;
    bool afu_daughter = false, eMG_rescue = false, eRMA = false;
    bool clip_suspended = true;             // a board of analog trunks does not yet detect the calling line
    std::int16_t z_modem = -1, z_afu = -1;  // subscribers that stand for its modem and its analog port

    // Where the signalling goes when the network is down.
    BTYRQ_numunpack_TA1D backup_number{};
    bool backup_numbered = false;
    std::uint8_t backup_crystal = 0, backup_cpl = 0, backup_term = 0;
    std::uint8_t call_attempts = 0, nb_waited_digits = 0;
    std::int16_t delay_between_calls = 0, delay_tftp_req = 0, delay_resurection = 0;
    std::uint8_t backup_type = 0, first_retrans = 0, retransmission = 0, keep_alive = 0, upd_lost = 0;
    signalling_backup backup_state = no_backup;
};

struct coupleur {
    bool present;
    bool present_ext;  // its companion board is there too
    cpl_param *pt_param;
    carried_rack *pt_rack;  // of a container
    dect_part *pt_dect;
    zdhvk_cpl *pt_hvk;
    acces_part *pt_acces;
    link_part *pt_link;
    zdip_cpl *pt_ip;
    zdmg_cpl *pt_assoc;
    atm_board *pt_atm;
};
inline remanent_table<bounded_array<coupleur, 0, last_coupler>> varcpl;  // [crystal][coupler]

// Makes a position empty. What the board took stays taken.
void fill_empty_krv3_board(int crystal, int coupler);

// The two steps in which a board is entered: its place with its own equipment number, then its parts, its
// range of equipment and its auxiliary circuits. After a failure of the first the position is empty.
bool ini_varcpl_rout(int crystal, int coupler, int cpl_type, int kind, creation_error &error);
bool ini_varcpl(const board_config &board, int kind, creation_error &error);

// The highest terminal that is equipped on boards of these kinds; -1 for a rack that does not exist.
int getIND_END_TERM_BRA(int crystal, t_cmip_board type);
int getIND_END_TERM_JQ(t_cmip_board type);
int getIND_END_TERM_Z(t_cmip_board type);

// Puts auxiliary circuits on terminals of the main range.
bool ini_neqt_aux(int crystal, int coupler, int first, int last, std::uint8_t typterm, creation_error &error);
constexpr std::uint8_t auxiliary_circuit = 79, voice_guide_channel = 80;  // their typterm

// Equips the terminals that a k7080 container needs for itself and sets up its lines.
bool ini_k651_channels(int crystal, int coupler, int us_type, creation_error &error);

// A terminal that only holds its number, like term_resu, but of a class of its own. Null without memory.
terminaison *new_terminal(std::uint8_t typterm);

// The virtual HVK board that belongs to a board of the same crystal, `nowhere` when there is none.
int search_associated_hvk(int crystal, int coupler);

// Service states.
void ini_state_fant_hs(terminaison *terminal);  // out of service
void ini_state_cpl_es(terminaison *terminal);   // in service

// Boards in a special mode: a PRA7 board signals outside its first access, a mute PRA2 board not at all.
bool ispra7board(int crystal, int coupler);
bool ispra2muteboard(int crystal, int coupler);

// Asked by the running exchange.

// The types of accesses that a board has: only boards whose accesses can be chosen have others than 0.
acces_types create_cpl_acces(int cpl_type, t_acces_type type);

// Puts the terminal of an equipment number out of service.
void ini_term_fant_horserv(int neqt);
