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
inline constexpr setting default_secret_code{"KRV3_SECRET_CODE", "0000"};  // of a station, four digits
inline constexpr setting boot_information_file{"KRV3_BOOT_INFORMATION", "/etc/bootinfo"};

// The entries of the host table that give a new IP board its addresses. Without a name the host's own counts.
inline constexpr setting host_of_ip_boards{"KRV3_HOST_NAME", ""};
inline constexpr setting host_of_subnet_mask{"KRV3_SUBNET_MASK_HOST", "subnetmask"};
inline constexpr setting host_of_default_router{"KRV3_DEFAULT_ROUTER_HOST", "defaultrouter"};

// Set to anything when the call server's CPU boards are of the seventh generation.
inline constexpr setting call_server_cpu7{"CONFIG_CPU7", ""};

// The keys of the columns that are stored scrambled: any text, and digits.
inline constexpr setting scrambler_byte_key{"KRV3_SCRAMBLER_BYTES", "q7Zd"};
inline constexpr setting scrambler_digit_key{"KRV3_SCRAMBLER_DIGITS", "58203917460275"};
