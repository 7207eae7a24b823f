// A station of the exchange: a telephone set, an attendant's position, a data terminal, a guest of a hotel
// room. ptdopost has it under its logical number, tabneph under its equipment number.
//
// A record and the parts that it points to are remanent memory: they are made once, by the loader that
// creates the station, and kept. Putting another record into a slot of ptdopost or tabneph deletes none.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/digits.h"
#include "base/network_address.h"
#include "base/records.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "check/dimensions.h"
#include "hardware/equipment.h"
#include "terminals/stations.h"
#include "terminals/type.h"

struct private_numbers;
struct ralpost;
struct typ_spe_ag;
struct zenabolt_link;
struct DiffusionList;

// The `typterm` of a station's header: its class. That of the station data is its terminal type.
enum station_class : std::uint8_t {
    analog_station = 12,
    digital_station = 13,  // cordless, IP and SIP sets too
    attendant_position = 14,
    voice_mail_port = 30,
    s0_station = 67,
    external_station = 142,
};

constexpr std::uint16_t has_station_data = 1;  // in `parts` of the header

constexpr std::int32_t tagged_station(int nulog) {
    return nulog + (static_cast<int>(number_tag::station) << 16);
}

// What a station does in call distribution.
enum typ_ACDTyp : std::uint8_t { acd_none, acd_professional, acd_agent, acd_supervisor, acd_voice_server };
constexpr bool isNoACDType(typ_ACDTyp role) { return role == acd_none; }
constexpr bool isACDAgentType(typ_ACDTyp role) { return role == acd_agent || role == acd_supervisor; }
constexpr bool isProACDType(typ_ACDTyp role) { return role == acd_professional || role == acd_voice_server; }

// Where calls of a station go: `renvoi` says when, `typdest` to what.
constexpr std::uint8_t forwarded_at_once = 0, not_forwarded = 4, no_default_forwarding = 6;
constexpr bool forwards_to_number(int renvoi) { return renvoi == 0 || renvoi == 1 || renvoi == 3; }

// The bits of `valdeb`.
constexpr std::uint8_t overflows_to_associate = 1, associate_defined = 2;

// What a station is to the hotel: its `func_moc`.
constexpr std::uint8_t hotel_room = 1, hotel_guest = 3;    // a guest has no equipment of its own
constexpr std::uint8_t hotel_station = 1;                  // its `fonct_pos`
constexpr std::uint8_t secondary_room = 0, main_room = 1;  // its `typ_suit`; any other: in no suite

constexpr std::uint8_t no_voice_mail = 255, no_trunk_group = 255;

struct message_counter {
    std::uint8_t new_messages, state, old_messages;
};
enum message_state : std::uint8_t { new_messages_wait, old_messages_remain, no_message = 6 };

// The set's own repertory: its entries by number.
struct repertory_entry {
    std::uint8_t tab_typrep;  // 255: empty
    std::int16_t nbdig;
    BTYRQ_numpack_TA1D tab_numrep;
    string6 tab_mnemorep;
};

// The user of an S0 bus.
struct ral_usg_s0 {
    bool ut_sad;
    std::int32_t neqt_fant;  // phantom equipment of the bus
};

struct sip_device {
    t_IP_Address address;
    std::int16_t ext_gw;  // gateway, -1 none
    bool secure;
};

// The board of a media gateway behind which a fictive subscriber stands.
struct media_gateway_link {
    std::uint8_t crystal, coupler, terminal;
};

// An analog line without a set.
struct ghost_line {
    std::int16_t state;
};
// The kinds of ghost station that have one.
constexpr bool has_ghost_line(int ghost_z_feat) { return ghost_z_feat >= 4 && ghost_z_feat <= 7; }

// How a station's calls are recorded over IP. All bits are set in what is not in use.
enum t_recordingType : std::uint8_t { ip_recording = 1, no_recording = 255 };
struct recording_data {
    t_recordingType type;
    std::uint8_t logger;     // in Recording_IP_Logger
    std::uint8_t beep_slot;  // time slot of the tone that warns of the recording
    std::uint16_t port1, port2, beep_presence, beep_silence;
};

struct zdpost_tel {
    // Numbers and names.
    BTYRQ_abpqmcdu_TA1D numan;  // directory number
    string16 name;
    base_string<63> utf8_name;
    std::uint8_t name_language;  // of utf8_name: get_UTF8_language
    std::uint8_t title;          // in the phone book, with its four fields
    bounded_array<std::uint8_t, 1, 4> phone_book_fields;
    BTYRQ_abpqmcdu_TA1D numass, dect_associe, num_secretaire, rsi_ass;
    BTYRQ_abpqmcdu_TA1D mcdupbx;   // of a hotel guest's station
    BTYRQ_abpqmcdu_TA1D mcdu_enr;  // recorded under this number
    std::int32_t bipmcdu;          // paging number
    std::int32_t codsecre;         // secret code

    // Terminal type: as managed, as handled, and the model that the set really is.
    ::typterm typterm_mao, typterm, typterm_set;
    std::uint8_t analogtyp, cliptyp, cpc_timer, typ_of_keyb, int_keyb, EK_pres, typ_of_QW492;

    // Categories and rights.
    std::int16_t n_standard;  // entity
    std::uint8_t numadec, catexploit, catptt, cattax, ctconx, qoscat, catcnxdata, catptt_renvext, caller_cat;
    std::uint8_t cat_robinet, droit_robinet, implicit_prio, explicit_prio, t_teleservice, stap;
    std::uint8_t PIN_control;
    std::int16_t PIN_group, prio_appel, centfrai;
    t_Gfu gfu;
    std::uint8_t langue;  // 1 to 9
    bool resintemp, d_prliaut, a_prliaut, d_prliaut_MLA, dondist, posblo, env_codsec, assqdw, vip, multiocc;
    bool mask_number, potentiometer, aff_ident_ext, code_sec_mes, teleacteur, videophone, dr_tax, camp_on;
    bool appel_urgent;                          // an emergency station
    bool code_required, code_required_outside;  // both from `droit_cs`
    bool conforme_ident;
    bool pres_pbx, cmf_Y390, transp_vsi, with_uta, routing_flag, emul_paging, z_ivr, TAPI_prem_serv, vad_use;
    bool Prio_Present, Pri_Line_Prio, Sec_Line_Prio, sip_tls, droit_ctq;
    bool transp_suspended;  // a transparent line (`transp_vsi`) that call handling treats as a plain one
    std::uint8_t valdeb;
    // The keys that call handling takes for the prefix keys of kinds 0 and 4; 0 none.
    std::uint8_t default_key_of_kind_0;
    std::int16_t default_key_of_kind_4;
    bool postmultil;           // multi-line set
    bool renvoi_nuit;          // takes the general ringing of the night
    std::int16_t night_relay;  // by which it rings, -1 none
    bool alarm_lamp_1, alarm_lamp_2, postclass, p_superv_dec;

    // Groups. -1 where the station is in none.
    std::int16_t hunt_group, pickup_id, conference_group, announce_group;
    bool reception_agent;                    // assigned to a reception group while it has no equipment
    bool acd_statistics;                     // counts in the statistics of its reception group
    bool acd_excluded;                       // may not become an agent of a reception group
    std::uint8_t agent_state;                // in its reception group
    std::int16_t nuope;                      // of an attendant's position: its console in tabopc
    std::int32_t pickup_next;                // the stations of a pickup group form a ring
    std::bitset<max_consoles> *pt_ope_bits;  // consoles that have a key to the station
    std::int16_t n_supmcdu, n_supmevo;       // supervisors of the station, and of its voice mail

    // Forwarding and recording.
    BTYRQ_abpqmcdu_TA1D numdest;
    std::uint8_t typdest, renvoi;
    BTYRQ_numpack_TA1D numeenr;
    std::int16_t lg_numeenr, nuaffco, nuaffmemo;
    std::uint8_t nufaisrech;
    std::uint8_t renvoi_defaut;  // no_default_forwarding once that of its class has proved unusable
    recording_data csta_recording;
    std::int32_t neqt_local_recording;  // 0 while no call is recorded on this node

    // Messages.
    std::uint8_t msg_class_nb, msg_class_cur;
    std::uint8_t tituvolr;  // voice-mail server
    bool server_keeps_messages;
    std::int16_t VM_Box_Type, VM_COS, nb_v_mail_days, text_msg_number;
    bounded_array<message_counter, 1, 5> msg_counters;  // 1 voice mail, 2 fax
    std::int16_t callback_index;                        // its zone in ptzrappel, 0 none

    // Texts and unanswered calls. Call handling sets the flags. Chains are -1 while they are empty.
    std::int16_t idx_dsp_str, idx_diff_suu, idx_excuse;      // in pt_iuu_rnis: shown, broadcast, absence text
    std::int16_t first_text_message, first_unanswered_call;  // in pt_rep_rnis and pt_rep_interne
    std::uint8_t display_state;
    bool mail_enabled, mail_on_set, mail_sender, display_barred, local_repertory, consults_at_once;
    bool set_counts_messages;  // the set itself shows the state of msg_counters 5

    // Hotel. Stations are linked by their logical number, -1 ends the chain.
    std::uint8_t fonct_pos, func_moc, plazas_moc, typ_chbr, etat_chbr, ngrhot, typ_suit;
    bool chbr_occ, gesacomp;
    std::uint8_t dath_arr[6];  // years since 1900, month, day, hour, minute, second
    std::int32_t dath_dep;
    float acom_tot;
    std::int16_t encadenado;  // from a room to its guests
    std::int16_t suiv_suit, chb_main_second, hotstat_partner;
    std::int16_t suite_holder;  // of a main room: while there is one, no room leaves the suite
    std::int16_t nb_ddi_days, nb_dect_days, nb_s0_days;

    // Call distribution.
    std::uint8_t typ_acd;  // typ_ACDTyp
    std::int16_t no_agent;
    std::int16_t nulog_assag,
        nulog_logag;     // assistant; set at which an agent logs on, or that serves the agent
    typ_spe_ag *pt_acd;  // null for who takes no part in call distribution
    bool uses_headset,
        single_line_only;  // call handling sets them; the second bars an agent from several lines

    // Analog lines that another device emulates.
    bool ghost_z;
    std::uint8_t ghost_z_feat;
    ghost_line *pt_ghost;

    // An IP set and the analog station that stands for its analog port are companions. `link_z_cp` of the set
    // is the port's equipment number or else the companion's logical number; that of the companion is the
    // set's equipment number.
    bool companion, companion_has_port;
    std::int32_t link_z_cp;
    bool ip_flag;  // reached through an equipment number that stands for no position

    // Other roles.
    std::uint8_t role;          // 1 assistant, 2 main set of a pair, 4 no calls at night, 5 supervises
    std::int16_t role_partner;  // -1 none
    zenabolt_link *pt_role_link;
    BTYRQ_abpqmcdu_TA1D prof_set_mcdu;  // the station's profile, none when both are empty
    std::uint8_t prof_key_func;
    std::uint8_t yrd_act_mode, yrd_service_type;  // push-to-talk
    std::int16_t yrd_user_list;
    DiffusionList *pt_profilinfo;           // numbers that it may talk to
    std::int16_t index_data;                // data terminal, -1 none
    std::uint8_t modem_pool, modem_member;  // of the analog side of a modem, both from 1
    bool is_minitel;                        // it stands behind a small-display set
    std::int32_t minitel_set;               // the equipment number of that set, -1 none
    bool has_x25_point;                     // an S0 station that is a data point too
    std::uint8_t reserve_12;
    std::int16_t reserve_13;

    // Parts, null when the station has none.
    ralpost *pt_rall;
    remanent_table<repertory_entry> repertory;
    ral_usg_s0 *pt_ralusgs0;
    sip_device *pt_sip_device;
    media_gateway_link *pt_zmg_link;
    private_numbers *pt_private_numbers;
};

struct poste_tel : terminaison {
    zdpost_tel zd;
};

// The station that a terminal is; null for none, and for a terminal of another class.
poste_tel *as_station(terminaison *terminal);
// The station on an equipment number, or with a directory number, of which `nulog` gets the logical one. Null
// when there is none. By logical number: find_station and station_of.
inline poste_tel *station_on(int neqt) { return as_station(record_at(tabneph, neqt)); }
poste_tel *find_station(const char *number, std::int16_t *nulog);

// A station of this class; false for null.
inline bool has_class(const poste_tel *station, station_class wanted) {
    return station != nullptr && station->typterm == wanted;
}

inline int nb_posurg;  // emergency stations

// The start of a station's data. A new station gets fill_def_station, which is what a station has that no row
// describes, init_donpost, which needs its number, and Init_zdpost_tel last: it counts the emergency
// stations.
void fill_def_station(zdpost_tel *zd);
void init_donpost(zdpost_tel *zd, const char *number);
void Init_zdpost_tel(zdpost_tel *zd);
void initCstaRecording(zdpost_tel *zd);

bool is_pt_rall_ok(int nulog);  // a station with an extension record
