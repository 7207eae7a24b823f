// The texts that stations with a display exchange. A text is a chain of buffers of one pool; a station holds
// the heads of its chains, and the unused buffers form the free chain.
#pragma once

#include <bitset>
#include <cstdint>
#include <vector>

#include "base/remanent_table.h"
#include "base/text.h"

constexpr int text_buffers = 451;
constexpr std::int16_t end_of_chain = -1;

struct text_buffer {
    std::int16_t next;
    base_string<133> text;
};
inline remanent_table<text_buffer> pt_iuu_rnis;
inline std::int16_t tete_suu_libre = end_of_chain;  // the free chain

void init_rep_suu();                 // makes the pool, all free; a lack of memory is reported
void lib_string_buffer(int buffer);  // frees one; its text stays

// Asked by the running exchange.

// A chain as far as it is sound, each buffer once.
enum chain_status { chain_whole, chain_has_bad_link, chain_has_loop };
struct string_chain {
    std::vector<std::int16_t> buffers;
    chain_status status = chain_whole;
    std::int16_t end = end_of_chain;  // the link behind the last of them
};
string_chain record_string_chain_and_status(int head);

// Buffers of any number of chains.
using buffer_set = std::bitset<text_buffers>;
int record_string_chain(buffer_set &recorded, int head);  // adds a chain and answers its length
inline bool is_in_the_chainage(const buffer_set &recorded, int buffer) {
    return buffer >= 0 && buffer < text_buffers && recorded[buffer];
}

// Cuts a chain behind its sound part. False when it is whole and not empty.
bool deplombe_chainage(std::int16_t &head);

// Frees the buffers of a chain that are not free yet, and answers how many. The head becomes empty.
int lib_string_chain_and_status(std::int16_t &head, chain_status &status);
int lib_string_chain(std::int16_t &head);

bool neqt_is_using_buffers(int neqt);  // the set shows a text
// Adds the buffers that stations hold, and frees the texts that their sets no longer show.
void record_busy_string_chain(buffer_set &recorded);
int make_string_buffers_free();  // frees the buffers that no chain holds, and answers how many

// What a station may do with texts.
bool acces_text_mail(int nulog);  // read them
bool acces_depot_suu(int nulog,
                     bool anyCategory = false);  // have one left; `anyCategory`: whatever its class
bool acces_emet_suu(int nulog);                  // send them
bool acces_data_rnis(int nulog);                 // as a terminal on an S0 bus
bool acces_repertoire(int nulog);                // look through its repertory of them
