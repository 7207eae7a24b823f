// IP domains: what the equipment of one area of the network has in common. Every number has a record; one
// that no row fills keeps the defaults.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"

// Where the SIP sets of a domain turn when it is cut off.
struct cSIP_SurviParam {
    t_IP_Address dns_address;
    base_string<50> domain_name, auth_realm, proxy_address;
    std::uint16_t proxy_port = 5060;
    std::uint8_t transport_mode = 0;

    static cSIP_SurviParam *createRemanent() { return newtel<cSIP_SurviParam>(); }  // null without memory
    static void deleteRemanent(cSIP_SurviParam *record) { freetel(record); }
};

// Fields have the names of their columns in IPDOMAIN.
struct t_ip_domain {
    std::uint8_t type = 2;
    std::uint8_t country = 0;     // 0: that of the system
    std::uint8_t time_zone = 0;   // slot in managed_timezone_tab
    bool secured = false;         // only a running exchange sets it
    std::uint16_t facility2 = 0;  // the options, see domains/domain_options.h
    std::int16_t facility3 = 0;
    std::uint8_t IntraD_VCA = 0, ExtraD_VCA = 0, fax_TranspIntra = 0, fax_TranspExtra = 0;
    std::uint8_t WB_Allowed_Intra_Dom = 0, WB_Allowed_Inter_Dom = 0;
    std::uint8_t qoscat = 0, qos_ip_record = 0;

    // Call admission.
    std::int16_t Dom_maxVConnex = -1;      // connections at a time, -1 any number
    std::int16_t Tandem_Primary_Dom = -1;  // the domain that its connections also pass, -1 none
    std::int16_t Tandem_CAC_Factor = -1;   // what each of them counts there

    base_string<30> contact_number;
    BTYRQ_isdnmcdu_TA1D calling_number, sup_calling_number;
    std::int16_t trunkgrp_id = -1;

    // When it is cut off.
    t_IP_Address backup_ip_addr;
    bool backup_unreadable = false;                // the column holds a text that is no address
    cSIP_SurviParam *pt_SIP_SurviParam = nullptr;  // null unless it is in survivability mode
};

// The record behind the last domain is a spare one, which has voice services and is not counted.
constexpr int last_ip_domain = 999, spare_ip_domain = 1000;
inline bounded_array<t_ip_domain, 0, spare_ip_domain> dom_ip_tab;

inline void initDefaultIpdomain(int domain) { dom_ip_tab[domain] = {}; }
inline int get_domain_type(int domain) { return dom_ip_tab[domain].type; }

// A domain word: the number in bits 0 to 13, the kind of the domain above them.
struct tip_domain {
    std::uint16_t word = 0;

    static constexpr tip_domain of(int kind, int number) {
        return {static_cast<std::uint16_t>(kind << 14 | (number & 0x3FFF))};
    }
    constexpr int number() const { return word & 0x3FFF; }
    constexpr int kind() const { return word >> 14; }
    bool operator==(const tip_domain &) const = default;
};
constexpr tip_domain no_ip_domain{0x3FFF}, default_ip_domain{0x4000};
