/*
 * Keeps track of which encryption box protects which address, and answers from that whether
 * boards, racks and gateways are secured. setCryptbox_IP spreads a box to the board's data, to the
 * variables of the two call servers and to tab_crypt_address, which must agree with each other.
 * The table is searched by address, by position or for a free entry; an entry without an address
 * is free. The questions about racks go from a box through the positions in the table to the
 * racks, while those about a gateway go through its racks to their boards.
 */
#include "iptel/servers/encryption_boxes.h"

#include <algorithm>
#include <vector>

#include "base/byte.h"
#include "base/call_events.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"
#include "iptel/cs_addresses.h"
#include "iptel/domains/coupler_descriptors.h"

namespace {

constexpr int voice_portal_crystal = 18;

zdip_cpl *ip_board(int crystal, int coupler) {
    return OK_index_varcpl(crystal, coupler) ? varcpl[crystal][coupler].pt_ip : nullptr;
}

zdip_cpl *ip_board_at(int position) {
    return position < 0 ? nullptr : ip_board(crystal_of_position(position), coupler_of_position(position));
}

template <class Matches>
int first_entry(Matches matches) {
    // Without a match this is the number of entries. The callers compare it with no_crypt_entry,
    // so that constant must be equal to the size of the table.
    return static_cast<int>(std::ranges::find_if(tab_crypt_address, matches) - tab_crypt_address.begin());
}

bool is_gateway_rack(int rack) { return rack_in_memory(rack) && isRackMG(rack_table[rack].rack_type); }

std::vector<int> racks_of_gateway(int rack) {
    // Room for three racks, so getMGRacks must not write more; its result is used as the number it
    // has written.
    int racks[3];
    if (!is_gateway_rack(rack)) return {};
    std::vector<int> found(racks, racks + getMGRacks(rack, racks));
    std::erase_if(found, [](int each) { return !rack_in_memory(each); });
    return found;
}

// In the order of the table.
std::vector<int> racks_behind(const std::string &box_text, int except_position = no_position) {
    const t_IP_Address box = ipv4_address(box_text.c_str());
    std::vector<int> racks;
    for (const crypt_address &entry : tab_crypt_address) {
        // A box that is not set matches nothing. Entries with a negative position belong to no
        // rack, and `except_position` leaves out the board that is being asked about. A rack with
        // two boards behind the box appears twice in the result.
        if (!box.is_set() || entry.box != box || entry.position < 0 || entry.position == except_position)
            continue;
        const int rack = crystal_of_position(entry.position);
        if (rack_in_memory(rack) && !rack_table[rack].empty) racks.push_back(rack);
    }
    return racks;
}

// A box with no rack behind it accepts any type. Otherwise only one thing is compared: both are
// gateway racks, or neither is.
bool goes_with_racks_of(const std::string &box, int rack_type) {
    const int protected_already = getSecuredRackType(box);
    return protected_already == no_rack_type ||
           isRackMG(byte(protected_already)) == isRackMG(byte(rack_type));
}

}  // namespace

int find_crypt_address(const t_IP_Address &address) {
    return first_entry(
        [&](const crypt_address &entry) { return address.is_set() && entry.address == address; });
}

int first_free_crypt_address() {
    return first_entry([](const crypt_address &entry) { return !entry.address.is_set(); });
}

int getPositionIndex(int position) {
    // A cleared entry still holds some position, so the address has to show that it is in use.
    return first_entry(
        [=](const crypt_address &entry) { return entry.address.is_set() && entry.position == position; });
}

void updateTabCrypt(const std::string &address, const std::string &box, int position) {
    Trace("updateTabCrypt MG='%s' BT='%s' pos=%d", address.c_str(), box.c_str(), position);
    // An empty or malformed address changes nothing. Callers rely on this when they want to update
    // a board without touching the table.
    if (!isIPv4address(address.c_str(), false)) return;
    const crypt_address entry{ipv4_address(address.c_str()), ipv4_address(box.c_str()),
                              static_cast<std::int16_t>(position)};
    int index = find_crypt_address(entry.address);
    if (index == no_crypt_entry) index = first_free_crypt_address();
    // An address that is already known keeps its entry, so it is never listed twice. A box that is
    // not set clears the entry. When the table is full, a new address is not recorded.
    if (index != no_crypt_entry) tab_crypt_address[index] = entry.box.is_set() ? entry : crypt_address{};
}

void updateTabCrypt(const std::string &address, int position) {
    Trace("updateTabCrypt MG='%s' pos=%d", address.c_str(), position);
    const int index = find_crypt_address(ipv4_address(address.c_str()));
    if (index != no_crypt_entry) tab_crypt_address[index].position = static_cast<std::int16_t>(position);
}

void deleteTabCrypt(int position) {
    Trace("deleteTabCrypt pos=%d", position);
    const int index = getPositionIndex(position);
    // Several entries may have no_position, such as those of the two call servers, so it cannot
    // tell which one to delete.
    if (position != no_position && index != no_crypt_entry) tab_crypt_address[index] = {};
}

std::string getCryptbox_IP(const std::string &address) {
    const int index = find_crypt_address(ipv4_address(address.c_str()));
    return index == no_crypt_entry ? "" : dotted(tab_crypt_address[index].box);
}

void updateCryptbox_IP(int crystal, int coupler, const std::string &box, bool notify) {
    constexpr int management_event = 22, box_has_changed = 22;
    zdip_cpl *board = ip_board(crystal, coupler);
    if (board == nullptr) return;
    board->encryption_box = ipv4_address(box.c_str());
    const int neqt = varcpl_rout[crystal][coupler].neqt_fantome;
    // No event goes out when the board has no equipment number, which is what -1 stands for here.
    if (notify && neqt != -1) send_evt(neqt, management_event, box_has_changed, 0);
}

void setCryptbox_IP(int position, int type, const std::string &address, const std::string &box, bool notify) {
    if (type == protected_host) return;
    const int crystal = crystal_of_position(position);
    if (position >= 0) updateCryptbox_IP(crystal, coupler_of_position(position), box, notify);
    // The address may be that of the board in the voice portal's crystal, which then gets the box
    // too. The first test avoids a second update, and a second event, when the position already
    // lies in that crystal.
    if (crystal != voice_portal_crystal && isOWUAddress(address))
        updateCryptbox_IP(voice_portal_crystal, 0, box, notify);
    if (isCSAddress(address)) {
        cryptboxCS_IP = ipv4_address(box.c_str());
        // The call server's box also goes to the cpl_korvua boards of the hybrid crystal, from
        // coupler 1 on. They get no event, even when `notify` is set. The rack is tested before
        // the first board is read.
        for (int coupler = 1; coupler <= last_board_position && rack_in_memory(hybrid_crystal); ++coupler)
            if (varcpl_rout[hybrid_crystal][coupler].type_cpl == cpl_korvua)
                updateCryptbox_IP(hybrid_crystal, coupler, box, false);
    } else if (isCSRDAddress(address)) {
        cryptboxCSRD_IP = ipv4_address(box.c_str());
    }
    // Runs for every type but protected_host, also when no board stands at the position, so an
    // address can be listed without a board.
    updateTabCrypt(address, box, position);
}

void setMGSecEtherpar(int position, int type) {
    if (zdip_cpl *board = ip_board_at(position))
        board->security_mode =
            byte(value_of(type, {{{gateway_behind_box}, secured_by_box},
                                 {{main_board_with_module, other_board_with_module}, secured_by_module}}));
}

bool isMGSec(int position) {
    const zdip_cpl *board = ip_board_at(position);
    return board != nullptr && board->security_mode != not_secured;
}

bool isOWUAddress(const std::string &address) {
    if (!CrystalOWU(voice_portal_crystal) || varcpl_rout[voice_portal_crystal][0].type_cpl != cpl_wfs)
        return false;
    const zdip_cpl *board = ip_board(voice_portal_crystal, 0);
    // The addresses are compared as text, so only the form that `dotted` writes matches; leading
    // zeros would make them differ.
    return board != nullptr && !address.empty() && address == dotted(board->address);
}

// Adds up the cpl_z and CPL_JQ boards in all racks of the gateway to which the rack belongs. A
// rack that is not part of a gateway has none and gives 0.
int getMGUsersTermNumber(int rack) {
    int users = 0;
    for (int member : racks_of_gateway(rack))
        for (const coupleur_rout &board : varcpl_rout[member])
            if (is_one_of(board.type_cpl, {cpl_z, CPL_JQ})) users += getMGBoardTermNumber(board.cpl_type);
    return users;
}

bool isCryptBoxRequired(int rack) {
    constexpr int most_users_without_box = 32;
    if (!rack_in_memory(rack) || isVirtualCrystal(rack)) return false;
    // The limit itself is still allowed: 32 users need no box, 33 do. The users are counted over
    // the whole gateway, but the boards that always need a box are looked for in this rack only.
    return getMGUsersTermNumber(rack) > most_users_without_box ||
           std::ranges::any_of(varcpl_rout[rack], [](const coupleur_rout &board) {
               return is_KORVUA_board(board.cpl_type) || is_KORVUB_board(board.cpl_type);
           });
}

// True when another board behind the same box stands in a rack that cannot do without one. The
// board at `position` itself does not count.
bool getSecurityModuleLock(const std::string &box, int position) {
    return position != no_position && std::ranges::any_of(racks_behind(box, position), isCryptBoxRequired);
}

int getSecuredRackType(const std::string &box) {
    // The first rack in the order of the table that is not virtual decides; those after it are not
    // looked at.
    for (int rack : racks_behind(box))
        if (!isVirtualCrystal(rack)) return rack_table[rack].rack_type;
    return no_rack_type;
}

// Any position other than no_position must belong to an existing rack, since its number is used as
// an index unchecked.
bool checkSecuredRackType(const std::string &box, int position) {
    return position == no_position ||
           goes_with_racks_of(box, rack_table[crystal_of_position(position)].rack_type);
}

bool checkSecuredRackType_by_rcktyp(const std::string &box, int rack_type) {
    constexpr int type_that_goes_with_all = 100;
    // Types up to 0 and the type 100 are accepted before anything is compared, whatever racks the
    // box already has.
    return rack_type <= 0 || rack_type == type_that_goes_with_all || goes_with_racks_of(box, rack_type);
}

// The first board with a box decides for the whole gateway. `box` is written only when the answer
// is true and otherwise keeps what the caller had in it.
bool isMGSecured(int rack, std::string &box) {
    for (int member : racks_of_gateway(rack))
        for (const coupleur &board : varcpl[member])
            if (board.pt_ip != nullptr && board.pt_ip->encryption_box.is_set()) {
                box = dotted(board.pt_ip->encryption_box);
                return true;
            }
    return false;
}
