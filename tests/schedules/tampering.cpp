/*
 * Changes files on the simulated disk directly, past fails(), so that its deeds cost no step and
 * meet no trouble. Each deed also keeps `truth` in line with the rows the engine may now find.
 * Files are compared by identity: a different disk_file under the same name means that somebody
 * has replaced it. The count of deeds lets renew() tell what happened before a commit looked and
 * what came after.
 */
#include "tampering.h"

#include <algorithm>

#include "simulated_host.h"
#include "sql/journal.h"
#include "tables.h"

namespace {

std::string file_of(int table) { return cvt_table_name_into_cql_file_name(table_names[table]) + ".dat"; }

// Somebody works slowly: the file gets a time that no other change has.
std::int64_t a_moment_later() { return host.now += 10'000'000; }

// A file of its own, so that later writes to the one on the disk leave the saved one as it was.
// put() sets `changed`.
std::shared_ptr<disk_file> copy_of(const disk_file &saved) {
    const auto file = host.disk.make();
    file->bytes = saved.bytes;
    file->modified = saved.modified;
    return file;
}

bool is_writing() {
    const auto journal = host.disk.find(journal_name);
    return journal && journal->locked_by >= 0;
}

}  // namespace

bool tampering::does(const task &one) {
    if (one.what == action::damage_file)
        damage_file(one.table, one.key);
    else if (one.what == action::put_file_back)
        put_file_back(one.table);
    else if (one.what == action::restore_file)
        restore_file(one.table);
    else if (one.what == action::put_other_file)
        put_other_file(one.table);
    else
        return false;
    return true;
}

// `how` = 7 cuts, since 7 % 3 is 1: a file of 1000 bytes keeps 500. A remainder of 2 flips the
// lowest bit of the last byte; an empty file then gets only a new time. A table already damaged is
// left alone, so that `former` remains the undamaged file.
void tampering::damage_file(int table, int how) {
    const auto found = host.disk.find(file_of(table));
    if (files_.contains(table) || !found) return;
    ++deeds_;
    ++touches_;
    claimed_.erase(table);
    damaged_file &one = files_[table];
    one.deed = deeds_;
    // Only when the table was neither restored nor possibly absent is the file surely one the
    // journal knows. Otherwise putting it back must be told to `truth` like a foreign file.
    const bool is_of_journal = !truth.restored().contains(table) && !truth.may_have(table, nullptr);
    one.since = is_of_journal ? not_renewed : perhaps_renewed;
    one.former = host.disk.make();
    // The assignment copies the whole struct, so the number given by make() is kept aside; the
    // copy has no name and no lock yet.
    const int number = one.former->number;
    *one.former = *found;
    one.former->number = number;
    one.former->links = 0;
    one.former->locked_by = -1;
    if (how % 3 == 0) return host.disk.remove_name(file_of(table));
    one.present = found;
    found->modified = found->changed = a_moment_later();
    if (how % 3 == 1)
        host.disk.cut(*found, found->bytes.size() / 2);
    else if (!found->bytes.empty())
        host.disk.write(*found, found->bytes.size() - 1, std::string(1, found->bytes.back() ^ 1));
}

void tampering::put_file_back(int table) {
    const auto known = files_.find(table);
    if (known == files_.end()) return;
    // A copy, because the entry is erased before its last use.
    const damaged_file one = known->second;
    files_.erase(known);
    // Another file there means that the table was made anew, and the old one must not cover it.
    // For a removed file both sides are null as long as none has appeared.
    if (one.present != host.disk.find(file_of(table))) return;
    put(table, one.former);
    ++deeds_;
    if (one.since != not_renewed) differ_from_journal(table, one.since == renewed);
}

// Counts as a touch but not as a deed. The rows come from the saved state, not from the file.
void tampering::restore_file(int table) {
    const auto old = old_files_.find(file_of(table));
    if (old == old_files_.end()) return;
    put(table, copy_of(*old->second));
    truth.restore(table, old_state_[table]);
}

void tampering::put_other_file(int table) {
    // Taken out of the map, so this happens once for each table.
    const auto other = other_files_.extract(file_of(table));
    if (!other) return;  // he has put it there already
    ++deeds_;
    files_.erase(table);
    put(table, copy_of(*other.mapped()));
    differ_from_journal(table, true);
}

// `modified` keeps its old value; only `changed` shows that something happened. The claim ends
// here, since this replacement is his own and find_lost() must not report it.
void tampering::put(int table, const std::shared_ptr<disk_file> &file) {
    ++touches_;
    file->changed = a_moment_later();
    host.disk.give_name(file_of(table), file);
    claimed_.erase(table);
}

// The file has rows that the journal knows nothing of. A checkpoint may overlook it.
void tampering::differ_from_journal(int table, bool is_certain) {
    const table_state rows = contents_of_file(table, host.disk.find(file_of(table))->bytes);
    // Asked before restore(), so that the answers concern the state without these rows. The rows
    // become fresh only if they are certain, were not possible before, and no writer (for a table
    // that may be dropped) or checkpoint (for the others) is at work.
    const bool may_be_dropped = truth.may_have(table, nullptr), is_as_before = truth.may_have(table, rows);
    truth.restore(table, rows);
    if (is_certain && !is_as_before && !(may_be_dropped ? is_writing() : host.replaces_files))
        fresh_[table] = rows;
}

// What was damaged before its table was made anew is of no use to anybody.
void tampering::put_all_back() {
    // The loop below ends because put_file_back() erases its entry even when it leaves the file
    // alone.
    std::erase_if(files_, [](const auto &damaged) { return damaged.second.since == renewed; });
    while (!files_.empty()) put_file_back(files_.begin()->first);
}

bool tampering::is_any_damaged() const {
    return std::any_of(files_.begin(), files_.end(), [](const auto &damaged) {
        return damaged.second.since != renewed &&
               damaged.second.present == host.disk.find(file_of(damaged.first));
    });
}

bool tampering::has_removed(int table) const {
    const auto damaged = files_.find(table);
    return damaged != files_.end() && !damaged->second.present && !host.disk.find(file_of(table));
}

// `deeds` is the count when the commit looked. For how = renewed and deeds = 4, damage from deed 3
// becomes `renewed`, but from deed 5 only `perhaps_renewed`. The maximum never lets `since` fall
// back.
void tampering::renew(int table, renewal how, int deeds) {
    const auto found = host.disk.find(file_of(table));
    if (deeds_ > deeds && found && !files_.contains(table))
        truth.restore(table, contents_of_file(table, found->bytes));
    if (const auto damaged = files_.find(table); damaged != files_.end())
        damaged->second.since =
            std::max(damaged->second.since, damaged->second.deed > deeds ? perhaps_renewed : how);
    claimed_.erase(table);
}

// Holding the pointer keeps the claimed file alive, so no later file can have its address and pass
// for it.
void tampering::claim(int table, const table_state &rows) {
    claimed_[table] = {host.disk.find(file_of(table)), rows};
}

std::map<int, table_state> tampering::claims() const {
    std::map<int, table_state> claims;
    for (const auto &[table, claimed] : claimed_) claims[table] = claimed.rows;
    return claims;
}

// Notices a replaced or removed file, not one written in place. Of several, the one with the
// lowest table number is told.
const char *tampering::find_lost() const {
    for (const auto &[table, claimed] : claimed_)
        if (claimed.file != host.disk.find(file_of(table))) return table_names[table];
    return nullptr;
}
