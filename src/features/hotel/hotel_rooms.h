// The rooms, suites and guests of the hotel. All are stations, known by their logical number: a room has a
// set, a guest is a number that rides on the set of his room, and a suite is a main room with secondary
// rooms, whose guests hang on the main room. A station that does not exist is none of these.
#pragma once

#include <cstdint>
#include <vector>

#include "base/digits.h"

constexpr int no_hotel_station = -1100;

// The guests of a chain from its first on, each once: up to its end, a station that does not exist, or the
// link that comes back.
std::vector<int> guest_chain(int first);

int client_du_main(int room);  // the first guest of the room or its suite, -1 none

// Asked by the running exchange.
std::vector<int> suite_chain(int first);  // of a suite's rooms
inline std::vector<int> guests_of(int room) { return guest_chain(client_du_main(room)); }
std::vector<int> rooms_of_suite(int room);  // from the main room on

bool p_suit_je_suis_main(int nulog);
bool p_suit_je_suis_main_secondaire(int nulog);  // a secondary room that is the main one of a smaller suite
bool p_suit_main_libre(int nulog);               // a main room without guest
bool is_a_suite_term(int nulog);                 // a room of a suite
bool chbr_avec_unseulclient(int room);           // has one guest
bool plusduncli(int room);                       // has more
bool propre_guest(int room, int guest);          // the guest is where those of the room are, if it has any
bool slave_S0(int room);                         // a further room of the suite is on an S0 bus
bool client_S0(int guest);                       // is charged for such a room

void previent_copain(int main);  // has the sets of the further rooms redraw their screen

// Whether a suite may be changed so.
enum suite_answer {
    suite_accepted = 0,
    same_room = 1,
    unfit_main_room = 2,
    room_is_taken = 3,
    secondary_room_already = 4,
    no_such_room = 5,
    suite_too_deep = 6,
    is_main_room = 7,
    room_without_equipment = 8,
    unfit_set = 9,
    of_another_suite = 10,
};
suite_answer t_add_main_suite(int nulog);
suite_answer t_supp_main_suite(int nulog);
suite_answer t_add_suite(int main, int slave);
suite_answer t_supp_suite(int main, int slave);

// What the hotel's mode decides. The first two answer the station that stands for this one, a room for its
// guest or the only guest for his room: on displays, and on the bill.
int take_other_room(int nulog);
int take_other_room_fact(int nulog);
bool aff_guest();                  // displays show the guest
bool affi_room(bool linked_only);  // ... the room
bool mcdu_linked(int nulog);       // has the partner that the mode asks for

// Numbers for guests: inside the ranges that can be dialled from outside, or not.
enum guest_number_kind : std::uint8_t { did_number, internal_number };
long number_value(const BTYRQ_abpqmcdu_TA1D &number);  // 0 unless it has only decimal digits
bool client_sda(int nulog);
// The free one that has been out of use longest, or no_hotel_station. It is of the other kind only when there
// is none of the wanted one and the hotel allows that; `given` tells.
int cherche_mcdu(guest_number_kind wanted, guest_number_kind *given);

float forfaits(int guest);  // the flat rates of his stay
bool forfaitok(int guest);  // he is checked in, and a handset has its price

void set_room_to_be_done(int room);    // marks it for cleaning, where the hotel does so
bool client_droit_rvsunre(int nulog);  // may forward on no answer

// The station that the hotel's own number leads to, or one of these.
constexpr int hotel_number_leads_nowhere = -1, hotel_number_on_other_node = -2,
              hotel_number_is_voice_mail = -3;
int rend_nlrenv();
// The station that answers when this number is a hunt group or a port of the voice mail, else -1.
int recher_element_group();

// The most urgent message_state among the guests of a room: of their voice mail, and of their faxes.
int giv_room_box_state(int room);
int giv_post_room_c(int room);
