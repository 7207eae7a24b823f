// What a translator answers: how the translation went, and what the number designates.
#pragma once

#include <cstdint>

#include "translator/digit_number.h"

// The `state` of every answer.
enum tsl_state : std::uint8_t {
    tsl_not_found = 0,  // or not complete, or designates nothing for this use
    tsl_already_present = 1,
    tsl_empty_number = 2,
    tsl_refused = 3,         // a shorter number hides it, or it is too long
    tsl_answer_refused = 4,  // what it should designate is not valid
    tsl_locked = 5,          // the semaphore was not obtained
    tsl_no_room = 7,
    tsl_inconsistent = 8,
    tsl_created = 9,
    tsl_modified = 10,
    tsl_deleted = 11,
    tsl_partial = 12,  // more digits are needed
    tsl_found = 13,
};

// The `apl` of an answer.
enum tsl_application : std::uint8_t { common_plan = 0, second_plan = 1, no_application = 2 };

// The `type` of an answer: what kind of thing the number designates. `subtype` and `info` say which. Of the
// kinds 4 and 17 no more is known here than that they exist.
enum tsl_type : std::uint8_t {
    tsl_local = 0,      // a station, attendant, group, abbreviated number ...: `info` is its index
    tsl_prefix = 1,     // a feature prefix: subtype the prefix table, info the entry
    tsl_suffix = 2,     // a code dialled during a call
    tsl_data = 3,       // a data terminal, application or group
    tsl_equipment = 5,  // a place in a rack: subtype the rack, info the board
    tsl_network = 6,    // a number of another node: subtype its network, info its node, ext3 what it is there
    tsl_network_prefix = 7,  // more digits follow: aux4 is the length of the whole number
    tsl_service = 8,
    tsl_route = 9,  // leads out of the exchange
    tsl_x25 = 10,
    tsl_vpn = 11,
    tsl_direct_route = 14,
    tsl_called_filter = 15,  // of call distribution
    tsl_entity = 16,
    tsl_open_network_prefix = 32,  // a network prefix whose numbers have no fixed length
};

// Some subtypes that the translation itself knows.
enum : std::uint16_t {
    local_station = 1,             // of tsl_local
    local_abbreviated_number = 5,  // of tsl_local
    local_abbreviated_area = 6,    // of tsl_local
    data_abbreviated_number = 3,   // of tsl_data
    data_abbreviated_area = 4,     // of tsl_data
    service_equivalent = 14,       // of tsl_service: stands for the number `target`
    vpn_begins_here = 3,           // of tsl_vpn
    vpn_begins_elsewhere = 4,      // of tsl_vpn
    route_open_prefix = 13,        // of tsl_route: more digits follow
};

// As the length of the numbers behind a prefix or a discriminator's entry: they may have any.
constexpr int any_length = 255;

struct c_Tsl_Number_Status {
    std::uint32_t ref = 0;      // found: the result's reference; partial: the place reached in the tree
    std::uint8_t digits = 0;    // digits of the dialled number that were used
    std::uint8_t state = 0;     // tsl_state
    std::uint32_t def_ref = 0;  // partial: the result of the digits so far, when they are a number too

    void Reset() {
        ref = 0;
        digits = 0;
        state = 0;
    }
};

// What a number designates: the columns of its row in the numbering plan.
struct c_Tsl_Global_Status {
    std::uint8_t ext4 : 1 = 0;
    std::uint8_t ext2 : 3 = 0;
    std::uint8_t ext3 = 0;
    std::uint8_t domain = 0;
    std::uint8_t apl = no_application;
    std::uint8_t type = 1;
    std::uint8_t aux3 = 0;
    std::uint16_t subtype = 0;
    std::int16_t info = 0;
    std::uint16_t aux1 = 0;
    std::uint16_t aux2 = 0;
    std::uint16_t aux4 = 0;
    std::uint16_t aux5 = 0;
    c_Tsl_CH_Number number;  // itself
    c_Tsl_CH_Number target;  // of an equivalent number
};

// Whether an answer was reached through an equivalent number, or will be with the next digit.
enum retranslation : std::uint8_t { no_retranslation, retranslation_done, retranslation_pending };

struct c_Tsl_Tsl_Status : c_Tsl_Number_Status, c_Tsl_Global_Status {
    std::uint8_t retranslated = no_retranslation;
    std::uint8_t count = 0;  // of equivalent numbers gone through

    c_Tsl_Tsl_Status() = default;
    c_Tsl_Tsl_Status(const c_Tsl_Global_Status &answer) : c_Tsl_Global_Status(answer) {}
    c_Tsl_Tsl_Status(const c_Tsl_Tsl_Status &) = default;
    c_Tsl_Tsl_Status &operator=(const c_Tsl_Tsl_Status &) = default;
    c_Tsl_Tsl_Status &operator=(const c_Tsl_Number_Status &outcome) {
        static_cast<c_Tsl_Number_Status &>(*this) = outcome;
        return *this;
    }
    c_Tsl_Tsl_Status &operator=(const c_Tsl_Global_Status &answer) {
        static_cast<c_Tsl_Global_Status &>(*this) = answer;
        return *this;
    }

    // No application and no numbers; domain, type, subtype, info and the aux fields keep their values.
    void Reset() {
        c_Tsl_Number_Status::Reset();
        retranslated = no_retranslation;
        count = 0;
        apl = no_application;
        ext2 = 0;
        ext3 = 0;
        ext4 = 0;
        number.Reset();
        target.Reset();
    }
};

// Further digits may follow such a number: a prefix of another network, of an entity, of a route.
inline bool takes_further_digits(const c_Tsl_Global_Status &answer) {
    return answer.type == tsl_network_prefix || answer.type == tsl_open_network_prefix ||
           answer.type == tsl_entity || (answer.type == tsl_route && answer.subtype == route_open_prefix);
}
