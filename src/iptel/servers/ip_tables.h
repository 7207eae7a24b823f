// The small tables of the IP side: the call server's own options, the servers around it, and addresses that
// other subjects use.
#pragma once

#include <cstdint>

#include "base/network_address.h"
#include "base/remanent_table.h"

// Step: leaves in data_for_monitel one route that signals over an IP link, that of the hybrid crystal.
void ini_rema_rout_iplink();

// What a voice call over IP bears.
struct ip_quality_profile {
    std::uint8_t loss_rate;
    std::int16_t jitter, delay;
};
inline bounded_array<ip_quality_profile, 2, 4> ip_profile;

// Step: reads QUALIP and fills ip_profile.
void ini_qualip();

// Step: reads NBABIP and gives those entries of tchifabr their address that are called over IP.
void ini_nbabip();

// Step: in an exchange with X.25, reads VIPACC and fills ktxfIPDesc. Rows beyond its size are left out.
void ini_vipacc();

struct ip_system_options {
    std::int16_t prefered_cpu_role;  // cpu_of_address
    std::int16_t ipticket, daystorage;
    bool ethernetOutput;
};
inline ip_system_options ip;

// Step: reads TABIP and fills ip.
void ini_ip();

inline bounded_array<t_IP_Address, 0, 239> Recording_IP_Logger;

// Step: reads RIPLOG and fills Recording_IP_Logger.
void ini_riplog();

struct taju_gateway {
    t_IP_Address address;
    std::int16_t keepalive_period = 15, keepalive_timeout = 5;
};
inline taju_gateway Taju_Param;

// Step: reads TAJUGW and fills Taju_Param.
void ini_tajugw();

struct call_admission_server {
    t_IP_Address main, standby;
    std::uint16_t port = 2573;
};
inline call_admission_server cac_server;

// Step: reads CACSERVE and fills cac_server.
void inicacserver();
