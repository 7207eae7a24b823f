// Passive call servers: stand-ins in remote IP domains, which take over when the exchange is out of reach and
// are sent the database by a schedule. A server is known by its slot in tab_ScsAddress.
#pragma once

#include <bitset>
#include <cstdint>
#include <ctime>
#include <string_view>
#include <vector>

#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "iptel/ip_domains.h"

enum scs_update_type : std::uint8_t { update_never, update_weekly, update_daily };
enum scs_state : std::uint8_t { scs_active, scs_inactive, scs_unknown };
constexpr int reset_at_fixed_time = 1;  // as reset type

struct t_ScsAddress {
    t_IP_Address address, netmask;
    base_string<47> name;
    std::uint8_t type = 0, role = 0;

    // When it gets the database. Hours and minutes are -1 when not given; day 7 is Sunday, like 0.
    bool default_update = true;
    std::uint8_t update_type = update_never, update_day = 0;
    std::int16_t update_hour = 0, update_minute = 0;

    bool default_reset = true;
    std::uint8_t reset_type = 0;
    std::int16_t reset_hour = -1, reset_minute = -1, reset_timeout = 30;

    scs_state state = scs_unknown;
    std::bitset<spare_ip_domain + 1> domains;  // whose backup address it is

    bool add_ipdomain(int domain);  // false when it has it already

    // Seconds from a local time to its next update; 0 or less in the ten seconds after one. False when it has
    // no schedule.
    bool setUpdateRemainingTime(const std::tm &now, std::int32_t *seconds) const;

    // Asked by the running exchange.
    bool remove_ipdomain(int domain);  // false when it has not
};

constexpr int max_passive_servers = 240;
inline remanent_table<t_ScsAddress *> tab_ScsAddress;  // null: free

// With SCSWorking (check/node_descriptor.h), the slot of this node; else -1.
inline int scs_MyIndex = -1, scs_ListIndex;
inline std::uint32_t cs_main_cpu_addr, cs_stdby_cpu_addr;  // of the exchange, in network order
inline std::int16_t SCSDatabaseValidity;
inline bool scscopy_trace;

int get_firstFreeIndexScs();  // -1 when none is free
bool isScsAddressRecorded(const t_IP_Address &address, int *index = nullptr);

// Stores a copy, without its domains. False, and index -1, for an address that is recorded or without room.
bool addNewScsAddress(const t_ScsAddress &server, int *index);

// "7:05", or an empty text, which gives -1 and -1.
bool isAShortTime(std::string_view text, std::int16_t *hour, std::int16_t *minute);

// A server, and the seconds that were left to its update when the record was made.
struct t_ScsRec {
    t_IP_Address address;
    std::int32_t seconds = 0;

    // Asked by the running exchange.
    // The update is at most five minutes away, or has been missed since. False for a server that is gone.
    bool isTimeToUpdate() const;
};

// Such records, the nearest update first.
class t_tab_ScsRec {
  public:
    // Of all servers with an address and a schedule, as seen `offset` seconds from now.
    void buildTabScsRec(int offset);
    bool add(const t_IP_Address &address, std::int32_t seconds);  // false when full
    int getIndexForInsert(std::int32_t seconds) const;            // behind its equals; -1 when full
    const t_ScsRec *get_ScsRec(int place) const;                  // null beyond the last
    void erase() { records_.clear(); }

  private:
    std::vector<t_ScsRec> records_;
};

// The local time `offset` seconds from now.
std::tm local_time_in(int offset);

// Asked by the running exchange.
int get_numberOfScs();
bool deleteScsAddress(const t_IP_Address &address);

// False for a slot that is free or none.
bool isScsActive(int index);
bool isCSanActiveSCS();
bool scs_secure_dom(int index);      // a secured domain has it as its backup
bool isScsInActive_Star(int index);  // inactive, and such a backup

// What the management may set: 0, or its code for the refusal.
constexpr int bad_update_parameters = 4381, bad_reset_parameters = 4382;
int checkUpdateDay(int type, int day);
int checkUpdateTime(int type, std::string_view time);
int checkUpdateParameters(int type, int day, std::string_view time);
int checkResetTime(int type, std::string_view time);
