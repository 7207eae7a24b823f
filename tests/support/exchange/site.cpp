/*
 * Scales an exchange to the wanted size and puts its rows, settings and files in place. The
 * constructor fixes all counts and gives each kind of station a consecutive range of numbers,
 * which the hunt groups are then worked out from. Rows go through insert, which first removes a
 * row of the new database that has the same key. Results are passed to expect, which remembers
 * that something failed but lets the work go on.
 */
#include "support/exchange/site.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "base/host_path.h"
#include "check/dimensions.h"
#include "check/row_loop.h"
#include "schema/allocate_table.h"
#include "schema/numbering.h"
#include "sql/column_value.h"
#include "support/exchange/whole_exchange.h"
#include "translator/tsl_status.h"

namespace fs = std::filesystem;

namespace {

int share_of(int size, int most, int least) {
    // Multiplying before dividing keeps small sizes from being rounded away, and the result is
    // rounded down. Half the largest size turns 250 into 125. The minimum is itself capped by
    // `most`, so it can't push a table past its limit.
    return std::max(static_cast<int>(long{most} * size / largest_exchange), std::min(least, most));
}

// The keys of a table's rows. None for a table without a unique key, where no row is in the way.
std::set<std::string> keys_of(const std::string &name) {
    std::set<std::string> keys;
    const std::unique_ptr<cql_table> row = allocate_table(name, name);
    if (std::ranges::any_of(row->definition().columns, [](const auto &each) { return each.marks & unique; }))
        read_rows(*row, [&] { keys.insert(row->key_text()); });
    return keys;
}

// A key of two columns gives "WHERE a = ? AND b = ?", with the values in the same order. Without a
// unique column there would be no WHERE and all rows would go. insert avoids that by calling this
// only when keys_of found keys.
int delete_row_with_key_of(const cql_table &row) {
    std::string statement = "DELETE FROM " + row.table_name();
    std::vector<sql_value> values;
    for (const column_definition &column : row.definition().columns) {
        if (!(column.marks & unique)) continue;
        statement += (values.empty() ? " WHERE " : " AND ") + column.column_name + " = ?";
        values.push_back(column_value(column, row.row_bytes()));
    }
    return sql1(statement.c_str(), values);
}

// The 32 reception groups share 260 positions: the first has 40, thirteen have 10, the others 5.
int reception_group_of(int position) {
    if (position < 40) return 0;
    // Position 40 gives group 1 and 169 gives 13. From there 170 gives 14, and the last, 259,
    // gives 31.
    return position < 170 ? position / 10 - 3 : position / 5 - 20;
}

}  // namespace

site::site(int size)
    : consoles(share_of(size, 250, 3)),
      data_terminals(share_of(size, 1000, 4)),
      entities(share_of(size, 4001, 3)),
      hunt_groups(share_of(size, first_reception_group, 2)),
      trunk_groups(share_of(size, first_link, 32)),
      other_nodes(share_of(size, last_node - 1, 5)),
      networks(share_of(size, 256, 2)),
      ip_domains(share_of(size, 1000, 3)),
      size_(size) {
    constexpr std::pair<station_kind, int> in_the_largest[] = {
        {digital_sets, 2000},  {analog_sets, 600},     {older_ip_sets, 400}, {ip_sets, 1200},
        {sip_extensions, 300}, {sip_devices, 200},     {handsets, 5000},     {remote_extensions, 150},
        {ghost_lines, 100},    {isdn_sets, 519},       {older_sets, 81},     {sets_with_port, 40},
        {reception_sets, 260}, {hotel_rooms, 300},     {hotel_guests, 200},  {operator_sets, 600},
        {voice_servers, 50},   {team_supervisors, 40}, {agents, 4960}};
    int first = 0;
    for (const auto &[kind, most] : in_the_largest) {
        // Digital sets come first and so have the lowest numbers, from which hunt groups are
        // filled. Their minimum is enough for two whole groups, the least number of groups there
        // is.
        stations[kind] = {first, share(most, kind == digital_sets ? 2 * members_of_a_hunt_group : 2)};
        first = stations[kind].end();
    }
}

int site::share(int most, int least) const { return share_of(size_, most, least); }

int site::hunt_group_of(int nulog) const {
    // Reception sets are tested first, since their groups are numbered and sized differently from
    // the ordinary ones, which are found by dividing the station number.
    if (const int member = nulog - stations[reception_sets].first;
        member >= 0 && member < stations[reception_sets].count)
        return first_reception_group + reception_group_of(member);
    const int group = nulog / members_of_a_hunt_group;
    return group < hunt_groups ? group : -1;
}

bool site::is_future_agent(int nulog) const {
    // True for the last member of a reception group, provided that it has at least two. Reception
    // position 174 qualifies: 173 is in the same group and 175 in the next.
    const int group = hunt_group_of(nulog);
    return group >= first_reception_group && hunt_group_of(nulog - 1) == group &&
           hunt_group_of(nulog + 1) != group;
}

void site::expect(int answer, const std::string &what) {
    if (answer == 0) return;
    // Only the first refusal is printed, and later ones stay silent.
    if (sound_) std::fprintf(stderr, "%s is refused: %d\n", what.c_str(), answer);
    sound_ = false;
}

void site::run(const char *statement, sql_values values) { expect(sql1(statement, values), statement); }

void site::insert(cql_table &row) {
    const auto [factory, is_first] = factory_keys_.try_emplace(row.table_name());
    // Keys are read just once, before the first insertion here into that table, so they are those
    // of rows that were there already.
    if (is_first) factory->second = keys_of(row.table_name());
    // Erasing the key as it is used means that a second row with the same key does not delete the
    // first one made here.
    if (!factory->second.empty() && factory->second.erase(row.key_text()) != 0)
        expect(delete_row_with_key_of(row), row.table_name());
    expect(row.insert_row(), row.table_name());
}

int site::rows_of(const char *table) {
    std::int32_t rows = 0;
    // The name is put into the text because SQL allows no placeholder for a table.
    expect(sql1(formatted("SELECT COUNT(*) FROM %s", table).c_str(), {}, &rows), table);
    return rows;
}

void site::plan(const std::string &number, int type, int subtype, int info) {
    row<translator_table>([&](auto &row) {
        row.number = number;
        row.type = type;
        row.subtype = subtype;
        row.info = info;
    });
}

void site::plan_remote(const std::string &number, int node, int kind, int index) {
    row<translator_table>([&](auto &row) {
        row.number = number;
        row.type = tsl_network;
        row.info = node;
        row.ext3 = kind;
        row.ext5 = index;
    });
}

void site::set_dimension(config_parameter parameter, int value) {
    cfgFile config;
    // If the file can't be opened, no write is tried.
    expect(config.createFile() != 0 || config.writeParam(parameter, value) != 0, "config.mao");
}

void site::set_option(int option, int value) {
    run("UPDATE SYSOPT SET value = ? WHERE instance = ?", {value, option});
}

void site::write(const std::string &path, std::string_view content) {
    const fs::path file = fs::absolute(host_path(path));
    // A directory that can't be made shows up as a failure to open the file below, which is
    // reported.
    std::error_code ignored;
    fs::create_directories(file.parent_path(), ignored);
    // Flushing before the test brings out write errors that would otherwise be lost when the
    // stream closes.
    expect(!(std::ofstream(file, std::ios::binary) << content << std::flush), path);
}

void site::write_program(const std::string &path, std::string_view script) {
    write(path, "#!/bin/sh\n" + std::string(script));
    std::error_code error;
    // The file must have been written first, since permissions can only be set on one that exists.
    fs::permissions(host_path(path), fs::perms{0755}, error);
    expect(error.value(), path);
}

void site::patch(const std::string &path, int offset, std::string_view bytes) {
    // Opening for both reading and writing keeps the rest of the content and requires the file to
    // exist. A failed opening makes the chain below fail too.
    std::fstream file(host_path(path), std::ios::binary | std::ios::in | std::ios::out);
    expect(!(file.seekp(offset) << bytes << std::flush), path);
}
