// The extension record of a station: what it has when it is more than a plain analog set. Its keys, the
// devices that hang on it, its sound, and the parts that only some families have. Parts are null until the
// set gets them; a record owns its parts and goes with its station.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/digits.h"
#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "hardware/equipment.h"
#include "terminals/divert_save.h"
#include "terminals/key_record.h"

// The devices behind a digital set, by their place in tab_jq_typ from the set's own entry on.
enum typ_device : std::uint8_t {
    device_set = 0,
    device_v24,
    device_data_2,
    device_data_3,
    device_aom_1,  // add-on modules: `type` is the module's, `neqt` its first key
    device_aom_2,
    device_aom_3,
    device_extra_keyboard,
    device_mac_pc,  // `type` 1: a MAC
    device_z_port,
    device_s0_port,
};
constexpr std::int32_t no_device = -1;
constexpr std::int32_t device_of_operator_set = -2;  // taken over from the set at which an agent logs on

constexpr std::uint8_t device_present = 1;  // in `flags` of a jq_device: it has answered
constexpr std::uint8_t not_configured = 15;
using device_addresses = bounded_array<std::uint8_t, device_v24, device_s0_port>;

// An add-on module of a set that is on no JQ link.
struct add_on_module {
    std::uint8_t first_key = 255;  // 255: no module
    std::uint8_t module_type = 0;
};

// A number and name of a directory that a set keeps.
struct stored_number {
    std::int16_t nbdig;
    BTYRQ_numpack_TA1D numero;
};

struct ral_names {  // small-display sets
    bounded_array<string14, 1, 32> lines;
    bounded_array<string14, 1, 50> names;
    std::int32_t minitel = -1;  // equipment number of the minitel behind the set
};

struct ral_repertory {  // attendants' sets
    bounded_array<stored_number, 1, 12> numbers;
    bounded_array<string16, 1, 12> short_list_names;
    bounded_array<string16, 1, 60> names;
    base_string<51> logo;
    bounded_array<base_string<259>, 0, 3> private_messages;
    bool twelve_hour_clock = true, automatic_record = false;
    std::uint8_t screen = 0;  // what the console shows
};

struct ral_remote {  // stations whose set is a number outside
    BTYRQ_numunpack_TA1D number;
    std::uint8_t country, remote_ext_de;
    bool switched_off;  // by its user
};

struct ral_ip {                 // sets on the IP network
    std::int16_t identity = 0;  // its entry in tab_wkp_ip, 0 none
    t_IP_Address address;
    std::uint16_t ip_domain = 0;
    std::uint8_t type_of_service = 16, voice_codec = 0, loc_volume = 0;
    bool volume_sys = false, ipsoftphone_emul = false;
    bool ip_phone = false;  // neither an IP-DECT handset nor a SIP extension
    bool no_reset_for_update = false;
    DataDivertSave divert_save;
};

// The numbers last dialled on a set: cordless/redial.h.
template <int most_entries, int name_length>
struct redial_list {
    struct entry {
        std::int16_t length;
        BTYRQ_numpack_TA1D numero;
        base_string<name_length> name;
    };
    std::uint8_t cells;  // of them in use
    bounded_array<entry, 1, most_entries> entries;
};
using ral_redial = redial_list<8, 63>;

struct screen_memory {
    bounded_array<base_string<40>, 0, 1> lines;
};

struct ralpost_cordless;  // handsets
struct ralpost_qev;       // IP phones of the QEV families
struct cei_key;           // emergency numbers

// Soft keys: two tables of states, as many as the type of set has.
struct soft_keys {
    std::uint8_t sfk_kind;  // their layout
    remanent_table<std::uint8_t> sfk_tab1, sfk_tab2;
};

// A feature that the user reaches by a key, by an entry of the set's repertory, or both.
struct extension_feature {
    std::uint8_t tou, rep;
    bool act;
};
enum expartou : std::uint8_t {
    feature_forwarding,
    feature_second_forwarding,
    feature_group_exit,
    feature_exdondis,
    feature_chained_forwarding,
    feature_secret,
    feature_camp_on,
    feature_exfutur2,
    feature_voice_mail,
};

// In `ralbit`: the set is one of the third generation.
constexpr int third_generation_bit = 0;

struct ralpost {
    // Keys: both tables run from 1 to the last key of the set and its modules, or are empty.
    remanent_table<std::uint8_t> typtou;  // key_type
    remanent_table<typ_keyinfo> infotou;
    std::uint8_t keys_in_use;  // when an agent's set has fewer than these tables; 0: all
    remanent_table<cei_key> *pt_keycei;
    soft_keys *pt_softkey;
    bool pt_sfkpc;                      // an application on a PC drives the soft keys
    BTYRQ_abpqmcdu_TA1D mcdu_keyowner;  // station that has a key to this one
    std::int16_t key_keyowner;          // and that key, 255 none

    // Devices.
    bounded_array<jq_device, 1, 10> *pt_subdev;  // by typ_device, for a set without entries in tab_jq_typ
    bounded_array<add_on_module, 4, 10> aom;
    std::int32_t neqt_data;  // data terminal on the set, -1 none
    bool data_released;      // by call handling
    // By typ_device, the slot of the link that a device has been given since it answered.
    device_addresses device_address = all_entries<device_addresses>(not_configured);
    std::uint8_t saved_mac_pc_type;  // while an agent works at the set
    std::uint8_t s0_port_options;
    bool with_handset;

    // Sound and display.
    std::uint8_t nivaudio, num_son, niv_son, contrast;
    std::uint8_t hands_free_level, loudspeaker_level;
    bool gap_display;  // the set has a display
    bool type_upgrade;
    std::uint8_t screen_kind;  // 2 for digital, IP and SIP sets
    screen_memory *pt_mem_ecran;
    bool shows_text;  // a text message is on the display

    // Features.
    bounded_array<extension_feature, feature_forwarding, feature_voice_mail> ext_info;
    bounded_array<BTYRQ_abpqmcdu_TA1D, 1, 10> *pt_interph;  // numbers called without dialling
    std::bitset<32> ralbit;
    bool finterph, filtselect, debmulti_nrep, debmulti_occ;
    BTYRQ_abpqmcdu_TA1D tandem;  // the set that rings with this one
    bool tandem_pr, tandem_occ_part, tandem_son_occ, tandem_supv_spec;
    BTYRQ_abpqmcdu_TA1D numdest_sec;  // where the second line is forwarded to
    std::uint8_t renvoi_sec, typdest_sec;

    // What the set of a reception group's supervisor shows: an alarm, or how long the queues are.
    std::uint8_t reception_state;

    csta_chain csta_buffers;

    // Parts of families.
    ral_names *pt_ral_names;
    ral_repertory *pt_ral_rep;
    ral_ip *pt_ral_ip;
    ralpost_cordless *pt_ral_cordless;
    ral_remote *pt_ral_remote;
    ralpost_qev *pt_ral_qev;
    ral_redial *pt_ral_redial;
};
