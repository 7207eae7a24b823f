// The tables of the simulated database: one of wide rows, three to a block of the journal, and narrow ones.
#pragma once

#include <cstdint>
#include <string>

#include "model.h"
#include "sql/store.h"

constexpr const char *table_names[tables] = {"WIDE", "NARROW", "SPARE"};
extern const std::array<table_definition, tables> definitions;

// A row of the table, every byte of which follows from key and value.
std::string make_row(int table, int key, int value);
const std::uint8_t *bytes(const std::string &row);
int key_of(int table, const std::uint8_t *row);

// Fails (`fault` says why) when a row is torn or a key stands twice.
table_state contents(int table, const table_rows &found, std::string &fault);
// The same of a whole data file.
table_state contents_of_file(int table, const std::string &bytes);
