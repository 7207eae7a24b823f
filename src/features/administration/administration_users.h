// Who may manage the exchange: the users with their right in each domain of the management, the stations from
// which it is managed, and the lists of users that a station serves.
//
// Users, stations and lists are found by their index, -1 for none; an index outside its table traps. A list
// is otherwise named by its identifier. For an identifier that no list has, questions answer false, 0 or -1
// and changes do nothing.
//
// An audit compares these tables with the database: it marks everything, clears the mark of what it finds in
// the database, and what is still marked has gone from there.
#pragma once

#include <bitset>
#include <cstdint>
#include <string>
#include <string_view>

#include "base/remanent_table.h"
#include "base/text.h"

using management_identity = base_string<20>;

// Users.
enum e_Domain_Mngt_Right : std::uint8_t { no_management_right = 0, highest_management_right = 3 };
using management_rights = bounded_array<e_Domain_Mngt_Right, 0, 254>;  // by domain

struct cAccessUserMngtRecord {
    management_identity identity;
    management_rights rights{};
    std::uint8_t validity = 0;
    bool audit = false;

    static cAccessUserMngtRecord *createRemanent();  // null without memory
    static void deleteRemanent(cAccessUserMngtRecord *record);
};
inline bounded_array<cAccessUserMngtRecord *, 0, 254> access_user_tb;  // null: free

int findUser(std::string_view identity);
int findFreeIdxUser();
// Makes a user without identity in the first free slot. False when there is none (`user` is -1) or no memory.
bool allocAccessUserMngt(int *user);
void desallocAccessUserMngt(int user);
void desallocAccessUserTable();
void initMemoryDefaultUser(int user);

// By default a user has every right in domain 0 and none elsewhere.
void initDefaultRightUser(int user);
int initDefaultRightUser(management_rights &rights);  // answers the highest domain
constexpr bool isRightUserDatabase(e_Domain_Mngt_Right right) { return right != no_management_right; }

// Stations.
struct management_station {
    management_identity identity;  // empty: the entry is free
    base_string<20> password;
    std::int16_t list = 1;  // identifier of its users
};
inline bounded_array<management_station, 0, 31> access_station_tb;

void initMemoryDefaultStation(int station);  // free, and of list 0
void initMemoryStationTable();
int findStation(std::string_view identity);
int findFreeIdxStation();

// Lists.
struct management_user_list {
    struct entry {
        management_identity username;  // empty: none; "*" in the first entry: every user
        bool audit = false;
    };
    std::int16_t id = 0;  // 1 to 8; 0: the list is free
    std::uint8_t type = 0;
    bounded_array<entry, 0, 254> users;
};
inline bounded_array<management_user_list, 0, 7> access_list_user_tb;

// By index.
void initMemoryDefaultListUser(int list);
void initMemoryListUserTable();
int findIdxListUser(int id);
int findFreeListUser();
int createListUser(int id);  // the first free list takes the identifier

enum user_insertion { user_inserted = 0, no_such_user_list = 2228, user_list_full = 2230 };
// By identifier. The name takes the first entry that is empty or "*".
user_insertion insertUserInList(int id, std::string_view name);

// Step: reads ACUSER, URIGHT, STATION and LISTUSER and fills the three tables above.
void ini_access_mngt();

// Asked by the running exchange.
void ToUpper(char *text);
bool existRightUserMemory(int user, int domain);
void initAuditUser();
void unsetAuditUser(int user);
bool isSetAuditUser(int user);

// The marks of the rights are the auditor's: by user, bit d for domain d. Only rights that are given are
// marked.
using BTYRQ_t_bitmap_user_right_PTA1D = bounded_array<std::bitset<256>, 0, 254>;
void initAuditRightUser(BTYRQ_t_bitmap_user_right_PTA1D &marks);
void unsetAuditRightUser(BTYRQ_t_bitmap_user_right_PTA1D &marks, std::string_view identity, int domain);
bool isSetAuditRightUser(const BTYRQ_t_bitmap_user_right_PTA1D &marks, std::string_view identity, int domain);

// Lists by index, and behind these by identifier.
bool isEmptyList(int list);
void rebuildListUser(int list, int position);  // the entries behind the position move up

int getNetwListUser(int id);     // its type
bool isDefaultListUser(int id);  // it holds every user
bool firstUserList(int id);      // its first entry is still empty
int countUserInList(int id);
int findIdxUserInList(int id, std::string_view name);
bool getUserInList(int id, int position, std::string *name);  // false for an empty entry
bool getFirstUserInList(int id, std::string *name);

// The list closes up, unless the entry is marked: positions must not move under an audit.
void releaseUserInList(int id, std::string_view name);
void releaseUserAllList(std::string_view name);
void cleanTheList(int id);  // frees it when it is empty
void cleanAllList();

// The marks of the lists are the auditor's, bit i - 1 for identifier i; their entries carry their own.
using BTYRQ_t_bitmap_list_user_PTA1D = std::bitset<8>;
void initAuditListUser(BTYRQ_t_bitmap_list_user_PTA1D &marks);
// Clears the mark of the list and, unless the name is empty, that of the user in it.
void unsetAuditListUser(BTYRQ_t_bitmap_list_user_PTA1D &marks, int id, std::string_view name);
bool isSetAuditListUser(const BTYRQ_t_bitmap_list_user_PTA1D &marks, int id);
bool isSetAuditUserInList(int id, int position);
