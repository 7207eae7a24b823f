// Networked distribution (CCDn): numbers that several nodes serve together, of this node and of others. The
// trunks that bring their calls are in ccdn_trunks.h.
#pragma once

#include <cstdint>

#include "acd/wait_queue.h"
#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"

// The names are those of the columns of CCDN.
struct typ_ccdn {
    string16 name;
    BTYRQ_abpqmcdu_TA1D numan;  // directory number
    std::int16_t node = 0;      // that owns the entry
    std::uint8_t type_appli = 0;
    WaitQueue queue{WaitQueue::usual_capacity, linked_for_ccdn};  // the calls that wait for it on this node

    // Overflow of calls that wait too long, and of those that ring too long.
    BTYRQ_abpqmcdu_TA1D of_addr, ringovadd;
    std::int16_t of_timout = 0, ringovtimout = 0;

    std::uint8_t catcon = 0, catexpl = 0, catext = 0, cattax = 0;
    std::uint8_t transdigitnb = 0, language = 0, public_rerout = 0;
    std::int16_t transac_timer = 0, pause_time = 0, twrapup = 0;
    std::int16_t centfrais = 0, entity_nb = 0, hold_on_gn = 0, inter_guide = 0, reroute_request = 0;
    bool local_calls = false, external_routing_point = false;  // both from `local_call_auth`
    bool transf_sup = false, wait_answer = false, taxfsda = false;
};
inline bounded_array<typ_ccdn *, 0, 1499> pt_tab_ccdn;  // null: no such entry

// Step: reads CCDN and fills pt_tab_ccdn. Needs the numbering plan and the abbreviated numbers.
void initCcdn();
// Reports an entry to which its number does not lead.
void ACD_CCDnCheckTranslation(int entry);

// False for null, and for a number that names no entry.
inline bool ACD_CCDnIsLocal(const typ_ccdn *record, int node) {
    return record != nullptr && record->node == node;
}
bool ACD_CCDnIsLocal(const typ_ccdn *record);
inline bool ACD_CCDnIsLocal(int entry) { return ACD_CCDnIsLocal(record_at(pt_tab_ccdn, entry)); }

bool ACD_IsAgentCCDn(int nulog);  // assigned to a group of networked distribution

// Asked by the running exchange.

// The first entry with this number, -1 when there is none.
int ACD_CCDnGetLogNum(const char *number, std::int16_t *node = nullptr);
int GetNumberOfCCDnOnNode(int type_appli, int node);

// False for null, and for a number that names no entry.
inline bool ACD_IsValidCCDn(int entry) { return record_at(pt_tab_ccdn, entry) != nullptr; }
inline bool ACD_CCDnIsRemote(const typ_ccdn *record) { return record != nullptr && !ACD_CCDnIsLocal(record); }
inline bool ACD_CCDnIsRemote(int entry) { return ACD_CCDnIsRemote(record_at(pt_tab_ccdn, entry)); }
inline bool ACD_IsLocalCCDn(int entry) { return ACD_CCDnIsLocal(entry); }
