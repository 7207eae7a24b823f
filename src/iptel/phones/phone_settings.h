// What all IP phones of the exchange are given: sound levels, the administration password, the languages that
// go together; and the steps that load the settings of each phone and its classes of service.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"
#include "base/text.h"

// Step: reads QEV_PARAM and fills the ralpost_qev of the stations and the audio settings of the consoles.
// Needs the stations, the consoles and qev_app.
void ini_ralqev();
// Step: reads GRINDU_PARAM and gives the SIP extensions their class of service.
void ini_ralgrindu();
// Step: reads COSPHONE and fills p_qev_phone_cos.
void ini_phonecosqev();
// Step: reads GRINDUCOS and fills p_grindu_phone_cos.
void ini_grinduphonecos();
// Step: lists the customisation files in qev_custom_files. Needs p_qev_phone_cos.
void ini_custom_data();

// In decibels: the loudness of each level, then how loud a set sends and how loud it hears itself.
using handset_levels = bounded_array<std::int8_t, 1, 12>;
inline handset_levels QEV_RLR_hdset_mode;
inline bounded_array<std::int8_t, 1, 10> QEV_RLR_hdsfree_mode;
inline std::int8_t QEV_SLR_for_analogic_call, QEV_SLR_for_numeric_call;
inline std::int8_t QEV_IP_STMR_handset_call, QEV_IP_STMR_headset_call;
inline std::int8_t QEV_JQ_STMR_handset_ana_call, QEV_JQ_STMR_handset_num_call;
inline std::int8_t QEV_JQ_STMR_headset_ana_call, QEV_JQ_STMR_headset_num_call;
inline std::int16_t QEV_feedbacktone_level;

// Step: reads AUDIOQEV1 and AUDIOQEV2 and fills those. A level that does not exist ends the first table.
void ini_audioqev();

inline std::int16_t qev_telbox_timeout;  // in seconds

// Step: takes qev_telbox_timeout from the timers.
void ini_tempo_qev();

// Secret.
struct QevPassword {
    std::array<std::int32_t, 4> words;
    std::uint8_t length;  // in bytes; 0: there is no password
};
inline QevPassword QEV_password_a, QEV_password_bcd;  // of the models A, and of the others
inline base_string<16> QEV_mmi_salt;
inline std::int16_t arp_spoofing_timer;

// Step: reads IPLUMEN and the setting administration_salt, and fills those.
void ini_iplumen();

// For each display language, the types of language that a kind of set shows with it.
using displang_compatibility = bounded_array<std::bitset<8>, 0, 7>;
inline displang_compatibility kosu_displang_compatibility, qev_a_displang_compatibility,
    qev_bcd_displang_compatibility, ope_qdw_displang_compatibility;

// Step: reads LANGCOMP and fills those.
void ini_langcomp();

// What a running exchange is sending to many phones at once. The check only makes room.
struct t_core_diffus {
    enum diffusion_type { internal = 1, presence = 2 };
    virtual diffusion_type get_diff_type() const = 0;
    virtual const char *get_diff_msg() const = 0;  // null when it carries none
};
struct t_qev_int_diffus final : t_core_diffus {
    diffusion_type get_diff_type() const override { return internal; }
    const char *get_diff_msg() const override { return nullptr; }
};
struct t_qev_prs_diffus final : t_core_diffus {
    std::array<char, 668> message{};

    diffusion_type get_diff_type() const override { return presence; }
    const char *get_diff_msg() const override { return message.data(); }
};
struct c_qev_diffus {
    std::array<t_qev_prs_diffus, 8> presence;
    std::array<t_qev_int_diffus, 240> internal;
};
inline c_qev_diffus *qev_diff;

// Step: makes qev_diff. Reads no table.
void ini_qev_diff();
