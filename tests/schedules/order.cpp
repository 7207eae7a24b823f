/*
 * Plays a recipe on a simulated host and reports the first reason to stop, if there was one.
 * make_beginnings() has to run once before, because play() starts from the directories and the
 * first_state that it leaves behind. play() derives all its settings from the schedule number,
 * sets up host, truth and somebody anew, runs the clients against each other, and then lets
 * check_end() compare what each of them sees. The text in host.stop_reason ends the checks and
 * becomes the outcome's fault.
 */
#include "order.h"

#include <sys/time.h>

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <memory>
#include <vector>

#include "client.h"
#include "sql/store.h"
#include "tables.h"

namespace {

constexpr std::int64_t some_day = 1'000'000'000'000'000'000;

// A directory without a database; with all in the data files; in the journal; there with many deleted rows.
enum beginning { empty_directory, in_files, in_journal, with_deleted_rows, beginnings };
// The entry for empty_directory is never filled and so stays empty.
directory_of_files directories[beginnings], other_files;
// One is enough for all beginnings, since they differ in files but not in visible rows. The last
// table stays null: only the first two are filled.
database_state first_state;

void fill(int table, beginning where) {
    constexpr int deleted_rows = 1100;
    const auto insert = [table](int key, int value) {
        store_insert(table_names[table], bytes(make_row(table, key, value)));
    };
    store_create_table(definitions[table]);
    // The keys 5000 to 6099 come and go before the commit. first_state does not mention them, so a
    // reader who finds one contradicts the model.
    if (where == with_deleted_rows && table == 1) {
        for (int i = 0; i < deleted_rows; ++i) insert(5000 + i, 0);
        for (int i = 0; i < deleted_rows; ++i) store_erase(table_names[table], i);
    }
    auto rows = std::make_shared<table_rows_by_key>();
    for (int key = 1; key < 4; ++key) {
        insert(key, key);
        (*rows)[key] = key;
    }
    first_state[table] = rows;
}

// An endless loop without calls ends by a signal, after processor time that only such a loop can use.
void expect_an_end() {
    // The first member is the interval: zero lets the timer fire once. Each call replaces the
    // former timer, so every play has its full two minutes.
    const itimerval two_minutes = {{}, {120, 0}};
    setitimer(ITIMER_VIRTUAL, &two_minutes, nullptr);
}

using client_list = std::vector<std::unique_ptr<client>>;

// What takes room on a nearly full disk, and serves nobody; empty when there is nothing.
std::string find_useless_file() {
    for (const auto &[name, file] : host.disk.files())
        if (name.ends_with(".new")) return name + " of a killed process is there at the end";
    for (int table = 0; table < tables; ++table)
        if (const std::string name = cvt_table_name_into_cql_file_name(table_names[table]) + ".dat";
            host.disk.find(name) && !truth.now().front()[table])
            return name + " of a dropped table is there at the end";
    return "";
}

// When all have come to their ends: what is seen by those still connected, by a new process, and after each
// of them has written once more.
void check_end(client_list &clients) {
    // Runs the clients one at a time, and none after a stop reason is set, so that the first fault
    // is the one reported.
    const auto each = [&clients](const auto &act) {
        for (const auto &one : clients)
            if (host.stop_reason.empty()) host.run_alone(*one, [&] { act(*one); });
    };
    // This comes before the readings, which are to find the files back in their places.
    somebody.put_all_back();
    host.has_room_for_tables = true;  // from here on the disk has the room that it tells
    each([](client &one) { one.read_all(" at the end"); });
    // The new client stays in the list, so it also takes part in the writing, reading and
    // disconnecting below.
    clients.push_back(std::make_unique<client>(static_cast<int>(clients.size()) + 1, std::vector<task>(), 0));
    if (host.stop_reason.empty())
        host.run_alone(*clients.back(), [&] {
            clients.back()->read_put_files(somebody.claims());
            clients.back()->read_all(" in a new process");
        });
    host.now += 10'000'000;
    each([](client &one) { one.write_once(); });
    each([](client &one) { one.read_all(" after the last commits"); });
    each([](client &one) {
        one.disconnect();
        one.read_all(" after disconnecting");
    });
    // Only on a disk that was told to be nearly full, and where nobody has tampered with files,
    // does a leftover file count as a fault.
    if (host.stop_reason.empty() && host.told_pages > 0 && somebody.deeds() == 0)
        host.stop_reason = find_useless_file();
    if (host.stop_reason.empty() && somebody.find_lost())
        host.stop_reason = "the file that somebody has put there is gone at the end";
}

}  // namespace

void make_beginnings() {
    expect_an_end();
    host.begin_with({}, false);
    host.now = some_day;
    client other(1, {}, 0);
    host.run_alone(other, [] {
        store_connect(true);
        for (int table = 0; table < tables; ++table) {
            store_create_table(definitions[table]);
            store_insert(table_names[table], bytes(make_row(table, 4000, table)));
        }
        if (store_commit() != 0 || store_disconnect() != 0) std::abort();
    });
    // The copy is made before the client's files are closed, and shares no file with the running
    // disk.
    other_files = simulated_disk::copy(host.disk.files());
    host.close_all_of(other);
    for (const beginning where : {in_files, in_journal, with_deleted_rows}) {
        host.begin_with({}, false);
        host.now = some_day;
        client only(1, {}, 0);
        host.run_alone(only, [where] {
            store_connect(true);
            for (int table = 0; table < 2; ++table) fill(table, where);
            if (store_commit() != 0) std::abort();
            // The other two beginnings are copied while the client is still connected, which
            // leaves the committed rows in the journal.
            if (where == in_files) store_disconnect();
        });
        directories[where] = simulated_disk::copy(host.disk.files());
        host.close_all_of(only);
    }
}

outcome play(const mix &mix, const recipe &recipe, std::uint64_t schedule, std::FILE *trace) {
    random_source random{schedule};
    somebody = tampering(directories[in_files], first_state, other_files);
    // With a database this gives 1 to 3, any beginning but the empty directory. Only a mix with
    // the letter 'p' pays for the records that a power failure needs.
    host.begin_with(directories[mix.has_database ? 1 + random.below(beginnings - 1) : empty_directory],
                    mix.troubles.find('p') != std::string_view::npos);
    host.trace = trace;
    host.after_power_failure = [] { truth.lose_power(); };
    host.now = some_day + 1'000'000'000;
    constexpr std::int64_t ticks[] = {1, 1'000'000, 4'000'000, 10'000'000};
    host.tick = ticks[random.below(4)];
    // A step takes 1000, 2000 and so on up to 32000, or no time at all. With the finest tick it
    // always takes some.
    host.step_time = host.tick > 1 && random.one_in(2) ? 0 : 1000 << random.below(6);
    host.has_unnamed_files = !random.one_in(4);
    host.has_room_for_tables = mix.has_room;
    database::few_rows = mix.has_room && random.one_in(2) ? 1000 : 1;
    // The inner draw gives a bound between 1 and 256, so the spare pages are mostly few. The files
    // must be there already, because pages() counts them.
    host.told_pages = mix.has_room ? 0 : host.disk.pages() + random.below(1 << random.below(9));
    truth = database_model(mix.has_database ? first_state : database_state());

    client_list clients;
    std::vector<process *> processes;
    for (const auto &tasks : recipe) {
        const int number = static_cast<int>(clients.size()) + 1;
        clients.push_back(std::make_unique<client>(number, tasks, mix.checkpoint_at));
        // Clients are numbered from 1 and the readers come first. With one reader, client 1 may
        // write in three schedules of four, and the others always.
        clients.back()->may_write = number > mix.readers || !random.one_in(4);
        clients.back()->defers_sync = random.one_in(4);
        processes.push_back(clients.back().get());
    }
    expect_an_end();
    host.run(processes, random.next());
    // Taken before check_end(), whose own calls would otherwise blur the comparison between
    // schedules.
    const long calls = host.steps;
    if (host.stop_reason.empty()) check_end(clients);
    host.trace = nullptr;
    // Also after a fault, so that the next play finds nothing open from this one.
    for (const auto &one : clients) host.close_all_of(*one);
    return {host.stop_reason, calls};
}
