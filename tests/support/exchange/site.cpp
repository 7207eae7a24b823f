#include "support/exchange/site.h"
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include "schema/numbering.h"

#include "base/host_path.h"
#include "support/exchange/whole_exchange.h"

namespace fs = std::filesystem;

namespace {

int share_of(int size, int most, int least) {
    return std::max(static_cast<int>(long{most} * size / largest_exchange), std::min(least, most));
}

}  // namespace

site::site(int size)
    : consoles(share_of(size, 250, 3)),
      data_terminals(share_of(size, 1000, 4)),
      entities(share_of(size, 1000, 3)),
      hunt_groups(share_of(size, first_reception_group, 2)),
      trunk_groups(share_of(size, 2000, 8)),
      other_nodes(share_of(size, 98, 2)),
      ip_domains(share_of(size, 1000, 3)),
      size_(size) {
    constexpr std::pair<station_kind, int> in_the_largest[] = {
        {digital_sets, 3300},  {analog_sets, 1300},   {older_ip_sets, 1000}, {ip_sets, 2000},
        {sip_extensions, 500}, {sip_devices, 300},    {handsets, 1000},      {remote_extensions, 200},
        {isdn_sets, 200},      {reception_sets, 200}, {hotel_rooms, 600},    {hotel_guests, 400},
        {operator_sets, 1000}, {supervisors, 150},    {agents, 4850}};
    int first = 0;
    for (const auto &[kind, most] : in_the_largest) {
        stations[kind] = {first, share(most, kind == digital_sets ? 2 * members_of_a_hunt_group : 2)};
        first = stations[kind].end();
    }
}

int site::share(int most, int least) const { return share_of(size_, most, least); }

int site::hunt_group_of(int nulog) const {
    if (const int member = nulog - stations[reception_sets].first;
        member >= 0 && member < stations[reception_sets].count)
        return first_reception_group + member / members_of_a_hunt_group;
    const int group = nulog / members_of_a_hunt_group;
    return group < hunt_groups ? group : -1;
}

void site::expect(int answer, const std::string &what) {
    if (answer == 0) return;
    if (sound_) std::fprintf(stderr, "%s is refused: %d\n", what.c_str(), answer);
    sound_ = false;
}

void site::run(const char *statement, sql_values values) { expect(sql1(statement, values), statement); }

void site::plan(const std::string &number, int type, int subtype, int info) {
    row<translator_table>([&](auto &row) {
        row.number = number;
        row.type = type;
        row.subtype = subtype;
        row.info = info;
    });
}

void site::write(const std::string &path, std::string_view content) {
    const fs::path file = fs::absolute(host_path(path));
    std::error_code ignored;
    fs::create_directories(file.parent_path(), ignored);
    expect(!(std::ofstream(file, std::ios::binary) << content << std::flush), path);
}

void site::write_program(const std::string &path, std::string_view script) {
    write(path, "#!/bin/sh\n" + std::string(script));
    std::error_code error;
    fs::permissions(host_path(path), fs::perms{0755}, error);
    expect(error.value(), path);
}

void site::patch(const std::string &path, int offset, std::string_view bytes) {
    std::fstream file(host_path(path), std::ios::binary | std::ios::in | std::ios::out);
    expect(!(file.seekp(offset) << bytes << std::flush), path);
}
