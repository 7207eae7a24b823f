// The IP side of the stations, and the quality categories of IP traffic.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

// Step: reads TAB_IPP and fills the ral_ip of the stations and tab_wkp_ip. Needs the stations and their
// equipment.
void ini_ipphone();

// Moves the identity of each IP phone at which an agent works to that agent.
void UpdateIpCCDOperator();

// Fields have the names of their columns in QOSCAT.
struct ip_qos_category {
    std::uint8_t used_8021q = 0, prio_8021q = 5, diff_dscp = 46;
    std::int16_t v_id = 0;
    std::uint8_t udp_lost = 7, udp_lost_reinit = 7, udp_keep_alive = 15;
    std::uint8_t sip_diffserv = 40, sip_lost = 7, sip_keep_alive = 3;
};
inline remanent_table<ip_qos_category> pt_IPQoS;

// Step: reads QOSCAT and fills the sixteen categories of pt_IPQoS.
void ini_qoscat();
