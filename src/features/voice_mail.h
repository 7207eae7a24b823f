// The voice mail of the exchange: how it is reached, and the templates of its boxes. The servers that
// stations name are in attendant/voice_mail_servers.h.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "attendant/voice_mail_servers.h"
#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

// Where the ports of an Octel voice mail are: the values of octel_voice_mail_type.
enum octel_ports : std::uint8_t {
    octel_on_analog_lines = 1,
    octel_on_boards = 2,
    octel_on_cpu_board = 3,
    octel_unknown = 255
};

enum : std::uint8_t { owu_none, owu_here, owu_elsewhere };
inline std::uint8_t owu_status;  // where its portal runs
inline std::uint8_t ktxa_minor_version_W148;
inline int nb_octel_volrin;  // ports on analog lines

// How the voice mail is reached. There is no record until it is loaded.
struct voice_mail_record {
    std::uint8_t type;  // voice_mail_kind
    std::uint8_t state;
    string16 name;

    // From DONVOLR.dat, for call handling.
    std::array<std::int32_t, 2> settings;
    std::array<std::uint8_t, 3> options;
    std::int16_t parameter;
    std::bitset<4> flags;

    std::array<std::int32_t, 2> virtual_accesses;  // equipment numbers
    std::int16_t access_count;
    bounded_array<std::int32_t, 0, 63> accesses;  // its ports: equipment numbers, -1 none
    bounded_array<std::uint8_t, 0, 63> access_kind, access_state;
    std::bitset<64> busy_accesses;
};
inline voice_mail_record *sym_dwm = nullptr;
constexpr std::uint8_t voice_mail_access = 63;  // the typterm of an access
// Values of access_kind and access_state.
constexpr std::uint8_t outside_access = 5, built_in_access = 6, access_out_of_service = 3;

// Makes the access on a terminal of a voice-mail board, once the voice mail is loaded.
void create_octel_acces(int neqt);

// What a new box is given.
struct voice_mail_template {
    struct option {
        std::uint8_t opt_typ = 2;
        BTYRQ_numunpack_TA1D opt_num;
    };
    BTYRQ_abpqmcdu_TA1D vm_box;
    BTYRQ_abpqmcdu_TA1D vm_mcdu;  // the number of its voice mail
    BTYRQ_abpqmcdu_TA1D vmb_passwd;
    std::int16_t tmpl_ref_subnetwork = 0, tmpl_ref_node = 0;
    bounded_array<option, 0, 16> options;
};
inline bounded_array<voice_mail_template *, 0, 126> zenabolt_tmpl;  // null: no such template

// Whether crystal 0 has a CPU board that carries a voice-mail board, and where.
bool typeVoiceMail_Is_W124IV(int *coupler);

// Step: reads DONVOLR.dat and OCTEL, fills sym_dwm and makes its ports; for a server on the IP network it
// keeps owu.cfg up to date. Needs the boards.
void inivolrin();

// Step: reads TABMEVO and fills tab_mevo. Needs the numbering plan.
void initabmevo();

// Step: reads VMTMPLD and VMTMPLO and fills zenabolt_tmpl. Needs the numbering plan.
void ini_vmtmpl();
