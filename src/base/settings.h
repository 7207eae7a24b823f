// What an installation may change: passwords, keys and names that the programs would otherwise carry inside.
#pragma once

#include <string>

struct setting {
    const char *environment;  // the variable that overrides the factory value
    const char *factory;

    std::string value() const;
};

inline constexpr setting database_authorisation{"KRV3_DATABASE_AUTHORISATION", "C856473371"};
inline constexpr setting check_authorisation{"KRV3_CHECK_AUTHORISATION", "T414195556"};
inline constexpr setting default_hotel_key{"KRV3_HOTEL_KEY", "KQDM"};
inline constexpr setting default_secret_code{"KRV3_SECRET_CODE", "0000"};        // of a station, four digits
inline constexpr setting default_bluetooth_code{"KRV3_BLUETOOTH_CODE", "0000"};  // by which a set pairs
// Salts the administration password of the IP phones; its first 16 bytes count.
inline constexpr setting administration_salt{"KRV3_ADMINISTRATION_SALT", "k3Vq8Zr1Tm6Xw0Hd"};
inline constexpr setting boot_information_file{"KRV3_BOOT_INFORMATION", "/etc/bootinfo"};

// Names in the host table (base/host_table.h): this CPU, which without a name has the host's own, its twin in
// a duplicated exchange, and the local end of the IP tunnel to other nodes.
inline constexpr setting host_of_this_cpu{"KRV3_HOST_NAME", ""};
inline constexpr setting host_of_twin_cpu{"KRV3_TWIN_HOST", "twincpu"};
inline constexpr setting host_of_tunnel_end{"KRV3_TUNNEL_END_HOST", "tunnelend"};

// The names in the host table that give a new IP board its subnet mask and its router.
inline constexpr setting host_of_subnet_mask{"KRV3_SUBNET_MASK_HOST", "subnetmask"};
inline constexpr setting host_of_default_router{"KRV3_DEFAULT_ROUTER_HOST", "defaultrouter"};

// Programs of the host, for run_program. Their paths are absolute, so that they lie below KRV3_ROOT.
inline constexpr setting crontab_program{"KRV3_CRONTAB", "/usr/bin/crontab"};
inline constexpr setting remote_copy_program{"KRV3_REMOTE_COPY", "/usr/bin/scp"};
inline constexpr setting remote_shell_program{"KRV3_REMOTE_SHELL", "/usr/bin/ssh"};
inline constexpr setting probe_program{"KRV3_PROBE", "/usr/bin/ping"};  // asks whether a host answers

// On the voice-mail server of the IP network: the account that brings it files, and who owns them there.
inline constexpr setting mail_server_account{"KRV3_MAIL_SERVER_ACCOUNT", "zevinu"};
inline constexpr setting mail_server_file_owner{"KRV3_MAIL_SERVER_OWNER", "kzpl"};

// Set to anything when the call server's CPU boards are of the seventh generation.
inline constexpr setting call_server_cpu7{"CONFIG_CPU7", ""};

// The keys of the columns that are stored scrambled: any text, and digits.
inline constexpr setting scrambler_byte_key{"KRV3_SCRAMBLER_BYTES", "q7Zd"};
inline constexpr setting scrambler_digit_key{"KRV3_SCRAMBLER_DIGITS", "58203917460275"};
