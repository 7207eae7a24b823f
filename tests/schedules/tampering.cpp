#include "tampering.h"

#include <algorithm>

#include "simulated_host.h"
#include "tables.h"

namespace {

std::string file_of(int table) { return cvt_table_name_into_cql_file_name(table_names[table]) + ".dat"; }

// Somebody works slowly: the file gets a time that no other change has.
std::int64_t a_moment_later() { return host.now += 10'000'000; }

}  // namespace

bool tampering::does(const task &one) {
    if (one.what == action::damage_file)
        damage_file(one.table, one.key);
    else if (one.what == action::put_file_back)
        put_file_back(one.table);
    else if (one.what == action::restore_file)
        restore_file(one.table);
    else
        return false;
    return true;
}

void tampering::damage_file(int table, int how) {
    const auto found = host.disk.find(file_of(table));
    if (files_.contains(table) || !found) return;
    ++deeds_;
    damaged_file &one = files_[table];
    one.former = host.disk.make();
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
    if (known->second.present == host.disk.find(file_of(table))) {
        known->second.former->changed = a_moment_later();
        host.disk.give_name(file_of(table), known->second.former);
        ++deeds_;
    }
    files_.erase(known);
}

void tampering::restore_file(int table) {
    const auto old = old_files_.find(file_of(table));
    if (old == old_files_.end()) return;
    const auto file = host.disk.make();
    file->bytes = old->second->bytes;
    file->modified = old->second->modified;
    file->changed = a_moment_later();
    host.disk.give_name(file_of(table), file);
    truth.restore(table, old_state_[table]);
}

void tampering::put_all_back() {
    while (!files_.empty()) put_file_back(files_.begin()->first);
}

bool tampering::is_any_damaged() const {
    return std::any_of(files_.begin(), files_.end(), [](const auto &damaged) {
        return damaged.second.present == host.disk.find(file_of(damaged.first));
    });
}
