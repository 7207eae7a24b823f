// The files that attendants' consoles take from the exchange: "ktxa_ext.dwd" lists them, and each must be
// there.
//
//     2
//     console=GUID+SERV+FAIS 1.02
//     extras=JONC+RDV 1.00
//
// The first line is their number. A file has a name, the entries of the console that it serves, and a
// version.
#pragma once

#include <bitset>
#include <cstdint>
#include <string>

#include "base/remanent_table.h"
#include "base/text.h"

// What a console downloads.
struct download_entry {
    const char *name;
    bool mandatory;
};
inline constexpr bounded_array<download_entry, 0, 5> tab_entry_mode_guide{
    {{"GUID", true}, {"SERV", true}, {"FAIS", true}, {"JONC", true}, {"RDV", false}, {"MESS", false}}};

struct download_list {
    using line_numbers = bounded_array<std::int16_t, 0, 5>;
    base_string<19> date;  // of the list in universal time: "126/41 08:05:00" is 11 February 2026
    line_numbers lines = all_entries<line_numbers>(std::int16_t{-1});  // by entry: its file from 0, -1 none
};
inline download_list download_extension;

// The links to the voice mails of other nodes, by node.
constexpr std::uint8_t link_state_unknown = 255;
inline bounded_array<std::uint8_t, 0, 100> mevo_node_etat_liaison, mevo_node_wakeup;
inline std::bitset<101> mevo_state_node;

// Step: resets the links above and creates tab_ktxa_call_id; reads ktxa_ext.dwd, fills download_extension,
// and reports what is wrong with the list and with the files that it names.
void init_ktxa();

// Asked by the running exchange.

// The second word of the first line of /KRV3bin/descript/deliv_id; empty, and reported, without that file.
std::string get_delivery_version_name();
