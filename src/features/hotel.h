// The hotel that the exchange serves: its data, from files of the exchange, and the link to its computer.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "base/digits.h"
#include "base/kernel.h"
#include "base/remanent_table.h"
#include "base/text.h"

inline bool moc_ghot;  // there is one

struct hotel_data {
    base_string<40> text;  // with which the file begins

    // The link to the hotel's computer, from the database. Serial ports are 255 where there is none.
    std::uint8_t v24_ordi, v_secours;
    bool justchord, justadord, etachord, arrdepord, jusopord, mesmevord, mesrevord, messuitord, longjustord;
    bool all_tickets;
    std::uint8_t Nb_Ch_Cli;  // digits of a room's number
    std::uint8_t bufsizord, ack_time;

    bool room_codes_reserved;  // the secret codes of the hotel's stations are given to no guest
    std::array<std::uint8_t, 5> other_ports;  // serial ports of printers and of the wake-up service
    BTYRQ_abpqmcdu_TA1D number;               // where calls to rooms overflow to
    BTYRQ_abpqmcdu_TA1D voice_mail;
    std::uint8_t prefix_filter_mode;
    bool marks_rooms;           // for cleaning, unless `etachord` is set: the two bits are one mode
    bool other_kind_of_number;  // a guest may get a number of the kind that he did not ask for
};
constexpr int second_wakeup_port = 1, third_wakeup_port = 4;  // among the other_ports
inline hotel_data *donhotel;                                  // null: no hotel is configured

// Numbers for guests who can be dialled from outside, and flat rates.
struct number_range {
    BTYRQ_abpqmcdu_TA1D lowest, highest;
};
inline std::array<number_range, 10> tab_sda_cli;
enum flat_rate { room_rate, voice_mail_rate, ddi_rate, dect_rate, s0_rate };  // but for the room, of a day
struct flat_charge {
    float amount;
    bool flag;  // call handling gives it its meaning
};
inline std::array<flat_charge, 8> tab_forfait;

// What the hotel's work shares while the exchange runs.
inline std::array<std::int16_t, 4> occupLang;
inline semaphore string_mutex, audit_en_cours, cds_en_cours;
inline std::int16_t cds_suivant;

// The hotels of a chain, linked over IP.
struct hotel_link {
    std::uint8_t geInterfaceConfiguration;
    std::string gaLinfParameter;
    std::int32_t gsNumberOfSlave;
    std::uint32_t gsExtAppIPAddr, gsMasterIPAddr;
    BTYRQ_abpqmcdu_TA1D Pfx_Filter;
    // Who has called in; nobody at start-up.
    bool gsIsExtAppConnected = false, gsIsConnectedToMaster = false;
    std::int32_t gsNumberOfConnectedSlave = 0;
};
inline hotel_link hotel_computer;

constexpr int hotel_groups = 30;
struct hotel_group_list {
    bounded_array<string8, 1, hotel_groups> names;
    std::uint32_t mask;  // bit g - 1 for group g; all of them once their table is read
};
inline hotel_group_list *tabgroup;

// Step: reads DONHOT.dat, TRCHHOT.dat and FORFHOT.dat and fills donhotel, tab_sda_cli and tab_forfait.
void init_hot();
