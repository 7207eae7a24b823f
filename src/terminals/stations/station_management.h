// Stations as the management handles them while the exchange runs: which of them go together, what one takes
// over from another, and what it refuses.
#pragma once

#include <bitset>
#include <span>
#include <string>

#include "terminals/ip_phone.h"
#include "terminals/station.h"

// The home page of an IP phone, as the management and as call handling count it; -1 for a code that is none.
inline constexpr int QevHomePageTable[] = {0, 2, 3, 6, 1};
constexpr int MAOtoCH_QevHomePage(int code) {
    return code >= 0 && code < static_cast<int>(std::size(QevHomePageTable)) ? QevHomePageTable[code] : -1;
}
constexpr int CHtoMAO_QevHomePage(int code) {
    for (int managed = 0; MAOtoCH_QevHomePage(managed) != -1; ++managed)
        if (MAOtoCH_QevHomePage(managed) == code) return managed;
    return -1;
}

bool COSAppliCompatibleWithACDPhoneSet(int application_class);  // agents can log on with a key of the set

constexpr bool setWith_tab_ipp(const zdpost_tel *zd) { return zd->ip_flag; }
constexpr bool setWith_rall_ipp(const zdpost_tel *zd) {
    return zd->ip_flag || isACDAgentType(static_cast<typ_ACDTyp>(zd->typ_acd)) ||
           isSIPExtension(zd->typterm_set);
}
constexpr bool isSetWithFictiveAddress(const zdpost_tel *zd) {
    return zd->ip_flag || isPCMultimedia(zd->typterm_mao) || zd->typterm_mao == ip_terminal_141 ||
           isSIPExtension(zd->typterm_mao);
}

// An IP phone may serve as the set of a J356 console on the network. False for a number that is none of a
// local set, but an empty one is no mistake.
bool updateAssociatedJ356_IPAttendant(const BTYRQ_abpqmcdu_TA1D &console, const char *set);
BTYRQ_abpqmcdu_TA1D getJ356_IPAttendant(int nulog);  // the console of a set, empty when there is none
inline bool isSetAssociatedJ356_IP(int nulog) { return !getJ356_IPAttendant(nulog).empty(); }

// Asked by the running exchange.
bool releaseAssociatedJ356_IPAttendant(const char *set);  // it serves no console any more
int getNumOpeAssociated(int nulog);  // the console's number among the attendants, -1 none
// The console that speaks through this IP phone no longer uses it. Nothing for a set that serves none.
void releaseJ356_IPAttendant(int nulog);

// How a station is reached over SIP.
enum sip_station : std::uint8_t {
    no_sip_station = 0,
    sip_external_station = 2,
    sip_extension,
    sip_gap_handset
};
sip_station stationSIP_type(const char *number);
sip_station stationSIP_type(typterm type);

// A network address made of a directory number, for sets that have none: aa:bb:00:00:12:34.
std::string get_Psuedo_Ethernet_Address(const std::string &number);

// How a station is handled and what its set is follow from the type by which it is managed.
void update_term_fields(zdpost_tel *zd);

// What a second set takes over from a user's main set. The attributes that it got are marked.
using tbMarkAttribut = std::bitset<160>;
void copyRightFromMainSet(zdpost_tel *set, const zdpost_tel *main, tbMarkAttribut *marks = nullptr);
void copyRoleFromMainSet(zdpost_tel *set, const zdpost_tel *main);
void copyServiceParametersFromMainSet(zdpost_tel *set, const zdpost_tel *main,
                                      tbMarkAttribut *marks = nullptr);
void copyAcdParametersFromMainSet(zdpost_tel *set, const zdpost_tel *main);
void copyVMParametersFromMainSet(zdpost_tel *set, const zdpost_tel *main, tbMarkAttribut *marks = nullptr);
bool copyMultiLineParametersFromMainSet(zdpost_tel *set,
                                        const zdpost_tel *main);  // false: no extension record

// Of the local station that has a number; false for any other number.
bool IsAAMenuSet(const char *number);                   // stands for a menu of the automated attendant
bool IsSetTitularofVM(const char *number, int server);  // has no role, and its box on that server

// Why a change is refused; 0 when it is not.
enum station_refusal {
    accepted = 0,
    wrong_operation = 24,
    set_type_refused = 77,
    phone_type_refused = 295,
    function_refused_on_phone = 604,
    box_does_not_fit_role = 1059,
    key_refused_for_role = 2560,
    role_cannot_change = 4058,
    role_needs_fixed_phone = 4302,
    adapter_refused_on_phone = 4304,
};
int existFunctionForbiddenOnQev(const zdpost_tel *zd);
int isQevTypeSetToBeModified(const zdpost_tel *before, const zdpost_tel *after);
int ConsistencyRoleBoxType(const zdpost_tel *zd);

// A change that concerns the role of a station: of its keys, by the kinds that the management gives them, or
// of the station itself.
struct role_change {
    enum { modify = 5, show, create, remove } operation;
    const zdpost_tel &wanted;
    const zdpost_tel *existing;  // null for a new station
    std::span<const std::uint8_t> kinds_of_keys;
    bool of_keys;
};
int isRoleToBeManaged(const role_change &change);
