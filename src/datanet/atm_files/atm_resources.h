// The tuning of the ATM layer and the sizes of its pools, from the text file ATM.cfg:
//
//   SSCOP.Timer_CC        (Value)   = 100      # a comment
//   DFN25.LocalSwitching  (Boolean) = True
#pragma once

#include <cstdint>
#include <string>

struct t_atm_resources {
    struct {
        bool Control_HEC, Discard_OAM, LocalSwitching;
    } DFN25;
    struct {
        bool Reject_Idle_unassign;
    } DFN34;
    struct {
        bool Send_CALL_PROCEEDING, Use_Brenmoss_Simulator;
    } System;
    struct {
        std::int32_t PeekCellRate;
        std::uint16_t Q_2110_Timer_Poll, Q_SAAL_Timer_Poll, Timer_CC, Timer_Keepalive, Timer_No_Response,
            Timer_Idle, J, K;
        std::uint8_t Max_PD, Max_CC;
    } SSCOP;
    struct {
        std::int32_t PeekCellRate;
        std::uint16_t Timer_Poll;
    } PingSSCS;
    struct {
        std::int32_t PeekCellRate;
    } NullSSCS;
    struct {
        std::uint16_t PORT, INTERN_CNX, PERM_CNX, SWITCH_CNX, PERM_TRAFF, BROADCAST_CF, UNI_ADR_REG, PNNI_ADR,
            API_SAP, LANE_ELAN, LANE_FILTER, LANE_LEC, LANE_MAC, PORT_E1, UNI_NET_ADR_REG;
    } CFG_MAX_ATM;
};
inline t_atm_resources atm_resources;

enum atm_configuration { atm_full = -1, atm_minimal = 0 };

void atmResInitDefault(atm_configuration configuration);

// Reads the minimal configuration from the file; the full one is only written. A file that is missing is made
// from the present values. -1 after a syntax error, what stood before it being applied, and when the file
// cannot be made; both are reported on standard error, as is every entry that is passed over. -1 as well,
// with an incident, when the minimal one cannot be read.
int atmResLoad(atm_configuration configuration, const std::string &path);

// The present values as such a file.
std::string atmResText();
