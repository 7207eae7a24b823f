// Encryption boxes: which box protects the signalling of which address, and what that asks of racks and
// boards. Addresses are dotted IPv4 texts. The position of a board is crystal x 100 + coupler; one without an
// IP board has nothing to change.
#pragma once

#include <cstdint>
#include <string>

#include "base/network_address.h"
#include "base/remanent_table.h"

constexpr int no_position = -1;
constexpr int crystal_of_position(int position) { return position / 100; }
constexpr int coupler_of_position(int position) { return position % 100; }

// What a row of CRYPADDR protects.
enum protected_type : int {
    protected_cpu = 0,
    protected_host = 5,
    gateway_behind_box = 6,
    main_board_with_module = 7,  // these two are their own box
    other_board_with_module = 8,
};
enum board_security : std::uint8_t { not_secured, secured_by_box, secured_by_module };

struct crypt_address {
    t_IP_Address address{};  // not set: the entry is free
    t_IP_Address box{};
    std::int16_t position = no_position;
};
constexpr int no_crypt_entry = 240;
inline bounded_array<crypt_address, 0, no_crypt_entry - 1> tab_crypt_address;
inline t_IP_Address cryptboxCS_IP, cryptboxCSRD_IP;  // the boxes of this call server and of its twin

// The first such entry, or no_crypt_entry.
int find_crypt_address(const t_IP_Address &address);
int first_free_crypt_address();

// Enters or changes the box of an address; without a box frees its entry. A full table takes no new address.
void updateTabCrypt(const std::string &address, const std::string &box, int position);

// Gives a board its box; `notify` tells the board.
void updateCryptbox_IP(int crystal, int coupler, const std::string &box, bool notify);

// Gives an address its box wherever that is kept: in the table, on the board at the position, on the voice
// portal, and for this call server on its IP links. Nothing for a protected_host.
void setCryptbox_IP(int position, int type, const std::string &address, const std::string &box, bool notify);

void setMGSecEtherpar(int position, int type);  // the board_security that a protected_type means
bool isOWUAddress(const std::string &address);  // that of the voice portal's board

// Asked by the running exchange.
void updateTabCrypt(const std::string &address, int position);  // moves an entry that is there
int getPositionIndex(int position);
void deleteTabCrypt(int position);
std::string getCryptbox_IP(const std::string &address);  // empty without a box
bool isMGSec(int position);

int getMGUsersTermNumber(int rack);  // in all racks of its media gateway; 0 for another rack
bool isCryptBoxRequired(int rack);

// The box also protects, at another position, a rack that needs one.
bool getSecurityModuleLock(const std::string &box, int position);

// The type of the first real rack that a box protects; no_rack_type when there is none.
int getSecuredRackType(const std::string &box);

// A box protects either media gateways or other racks: whether this rack, or one of this type, may join.
bool checkSecuredRackType(const std::string &box, int position);
bool checkSecuredRackType_by_rcktyp(const std::string &box, int rack_type);

// Whether a board of the rack's media gateway has a box, and which.
bool isMGSecured(int rack, std::string &box);
