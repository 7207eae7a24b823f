// Files that the factory installs to replace a country's built-in defaults,
// /KRV3bin/fab/KIND_SYMBOL.EXTENSION.
//
// Each line is a record of tags and their values, in any order; most tags have a short form of one letter:
//
//   CAT 3 KEY 1 NIGHT 1 DAY 1 RV1 0 RV2 0      access types of a category (ACC); AREA instead of KEY in PUB
//   CAT 3 KEY 1 AV 2                           AV gives all four
//   KEY 4 CAT 1 0 1                            a right (TEL): its position, then its value for each class
//   BUILD=text                                 a line for the file of builds
//   // a comment
//
// "----" is passed over, and so are words that are no tags. A line that does not begin with a tag, or lacks a
// value that its record needs, gives none.
#pragma once

#include <array>
#include <functional>
#include <string>

enum class factory_kind { ACC, EXT, GEN, LOC, RIT, SET, SUF, PUB };

// The name of a country's factory file of one kind; empty for a country without a symbol.
std::string factory_file_name(int country, factory_kind kind);

struct category_record {
    int category = -1;
    int entry = -1;  // the access type or the area
    int night = 0, day = 0, reserve_1 = 0, reserve_2 = 0;
};

struct right_record {
    int position = -1;
    std::array<int, 256> values{};  // by class of service
};

// Hand over each record of the country's file. False when there is none with anything in it; then the
// built-in defaults hold. `builds` is the file that receives the lines of builds, if they are wanted.
bool read_category_file(int country, factory_kind kind,
                        const std::function<void(const category_record &)> &take,
                        const char *builds = nullptr);
bool read_right_file(int country, factory_kind kind, const std::function<void(const right_record &)> &take,
                     const char *builds = nullptr);
