// Whether the signalling is encrypted, with which parameters, and the steps that load that.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"
#include "iptel/sip/sdp_contexts.h"

enum encryption_mode : std::uint8_t { signalling_in_clear = 0, signalling_protected = 16 };
inline encryption_mode crypt_mode;
inline std::array<std::uint8_t, 48> crypt_seed;  // secret

void ini_crypt_mode();   // protected, with a new seed, when "PROTECT" stands anywhere in lanpbx.cfg
void init_crypt_seed();  // from the kernel, without waiting

// Fields have the names of their columns in CRYPGEN.
struct encryption_parameters {
    std::uint8_t tos = 0, soft_phone_secured = 0, tls_authent_SRTP = 0, tls_authent_mode = 1;
    std::int16_t timer_out_sp_sig = 0, timer_out_sp_voix = 0, timer_polling_config = 0,
                 timer_polling_lanpbx = 0;
    std::int32_t port_polling_config = 0, port_incident = 0, port_start_srtp = 0, port_start_fax = 0;
};
inline encryption_parameters crypt_param;

// The keys of calls to other nodes. Only a running exchange fills them.
struct network_encryption_key {
    std::uint8_t state = 0;
    sdp_media media;
    std::array<std::int32_t, 2> references{-1, -1};
};
inline bounded_array<network_encryption_key, 1, 2000> tab_network_encryption_keys;
inline std::int16_t tab_network_encryption_keys_last_index;

// The queues between the SIP motor and call handling, which a running exchange fills.
struct sip_motor_queue {
    std::array<std::uint8_t, 4> head;
};
inline sip_motor_queue tab_SipMotor_to_CH, tab_CH_to_SipMotor;

// Step: reads lanpbx.cfg and CRYPGEN and fills all of the above. Corrects a row that goes without the TLS
// authentication of SRTP, unless the system options allow that.
void ini_crypgen();

// Step: gives this call server and its twin a row in CRYPADDR if they have none, then reads the table and
// fills what encryption_boxes.h keeps. Needs the boards and their addresses.
void ini_crypaddr();
