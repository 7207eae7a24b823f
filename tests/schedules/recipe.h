// What each of several processes does, one task after the other. A seed chooses it from a mix.
#pragma once

#include <cstdint>
#include <cstdio>
#include <string>
#include <string_view>
#include <vector>

#include "simulated_host.h"

enum class action : char {
    insert = 'i',
    insert_some = 'm',
    insert_many = 'M',
    update = 'u',
    erase = 'e',
    empty = 'z',
    commit = 'C',
    roll_back = 'R',
    read = 'r',
    disconnect = 'd',
    restart = 's',  // another process goes on
    drop = 'D',
    create = 'N',
    recover = 'F',  // these are the repairs
    salvage = 'S',
    make_index = 'I',
    renew_dictionary = 'Y',
    damage_file = 'X',  // these are somebody's who knows nothing of the engine
    put_file_back = 'B',
    restore_file = 'O',    // from a copy that was made before all
    put_other_file = 'P',  // with rows that the table has never had
};

struct task {
    action what;
    int table = 0, key = 0, value = 0;
    trouble due = trouble::none;
    bool is_left_out = false;
};
std::string text(const task &one);
int inserted_rows(action what);

struct mix {
    const char *name;
    std::string_view actions;        // of a transaction, each as often as it is there
    int readers;                     // processes that mostly read
    std::string_view troubles = "";  // letters of recipe.cpp, each as often as it is there,
    int troubled_in = 0;             // for one task in so many
    int checkpoint_at = 0;           // bytes of journal; 0: only at disconnection
    bool has_database = true;        // to begin with
    bool has_room = true;            // for new data files
};
extern const std::vector<mix> mixes;

using recipe = std::vector<std::vector<task>>;
recipe make_recipe(const mix &mix, std::uint64_t seed);
void tell(const recipe &recipe, std::FILE *to);

// What is left of a recipe, in one word: for each task '-' when it is left out, '!' when trouble is due.
std::string remainder_of(const recipe &recipe);
void leave_out(recipe &recipe, std::string_view remainder);
