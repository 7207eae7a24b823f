// The configuration of the tunnel that carries X.25 over IP, a text file:
//
//   # A line that is empty or begins with '#', behind blanks and tabs, is a comment.
//   network  node  IP-address  X.25-address                                          the local end, first
//   channel  network  node  IP-address  second-address  X.25-address  six numbers    up to 32 of these
//
// Blanks and tabs separate the fields. A text is cut to its field; a field that is missing keeps its default.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/remanent_table.h"
#include "base/text.h"

constexpr char tunnel_file_path[] = "/etc/TunParams.mao";
constexpr char unused_address[] = "UNUSED";

struct localTunCfg {
    std::int32_t network = -1, node = -1;
    base_string<16> ip_address{"0.0.0.0"};
    base_string<8> x25_address{"xxxxxxxx"};
};

struct logicalChannel {
    std::int32_t network = -1, node = -1;
    base_string<16> ip_address{"0.0.0.0"}, second_address{unused_address}, x25_address{unused_address};
    std::array<std::int32_t, 6> parameters{10, 90, 120, 0, 1, 0};  // the tunnel's own
};
using logical_channels = bounded_array<logicalChannel, 0, 31>;  // by their number

// The lines of one of the exchange's text files, without their ends; nothing when it cannot be read.
std::optional<std::vector<std::string>> read_lines(const std::string &path);

// Asked by the running exchange.

// Field `k` of a line, from 1. False when the line has fewer, and `field` is left.
bool cut_line(std::string_view line, int k, std::string &field);

// These give what the file does not say its defaults. They answer false, and say so on standard output, when
// the file cannot be read; readTunConfig also answers false when it has no local line. A channel whose number
// is none is passed over.
bool readTunConfig(const std::string &path, localTunCfg &local);
bool readLCNTable(const std::string &path, logical_channels &channels);

// Writes the local end and all channels, with the comments of the old file. The new file, which may be the
// old one, is replaced only whole. False, said on standard output, when one of the two cannot be used.
bool saveTunConfig(const std::string &old_path, const std::string &new_path, const localTunCfg &local,
                   const logical_channels &channels);
