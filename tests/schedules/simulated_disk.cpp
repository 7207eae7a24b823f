/*
 * Holds files in memory and, if the power may fail, also what of them would survive. Each write or
 * cut changes the bytes at once and waits in the file's unsynced list until sync() applies it to
 * the synced content. Changes of names are kept as snapshots of the whole directory, the oldest
 * being the one known to be on disk. lose_power() picks a snapshot and some of the waiting
 * changes, and starts again from there.
 */
#include "simulated_disk.h"

#include <algorithm>
#include <cstring>
#include <set>

namespace {

void put(std::string &content, std::size_t place, std::string_view bytes) {
    // Writing behind the end fills the gap with zeros.
    if (content.size() < place + bytes.size()) content.resize(place + bytes.size());
    std::memcpy(content.data() + place, bytes.data(), bytes.size());
}

void apply(const disk_change &change, std::string &content) {
    if (change.is_cut)
        content.resize(change.place);
    else
        put(content, change.place, change.bytes);
}

}  // namespace

directory_of_files simulated_disk::copy(const directory_of_files &files) {
    directory_of_files copy;
    for (const auto &[name, file] : files) copy[name] = std::make_shared<disk_file>(*file);
    return copy;
}

void simulated_disk::begin_with(const directory_of_files &files, bool may_lose_power) {
    may_lose_power_ = false;
    files_.clear();
    by_number_.clear();
    for (const auto &[name, former] : files) {
        const auto file = make();
        // The assignment copies the former number too, so the new one is put back. Locks of
        // earlier processes must not survive either.
        const int number = file->number;
        *file = *former;
        file->number = number;
        file->locked_by = -1;
        files_[name] = file;
    }
    may_lose_power_ = may_lose_power;
    // After the flag is set, since otherwise no synced content and no first snapshot would be
    // made.
    sync_all();
}

std::shared_ptr<disk_file> simulated_disk::find(const std::string &name) const {
    const auto found = files_.find(name);
    return found == files_.end() ? nullptr : found->second;
}

const char *simulated_disk::name_of(const disk_file *file) const {
    for (const auto &[name, known] : files_)
        if (known.get() == file) return name.c_str();
    return "(without a name)";
}

std::size_t simulated_disk::pages() const {
    std::size_t pages = 0;
    // Rounded up: one byte takes a page, an empty file none.
    for (const auto &[name, file] : files_) pages += (file->bytes.size() + disk_page - 1) / disk_page;
    return pages;
}

std::shared_ptr<disk_file> simulated_disk::make() {
    auto file = std::make_shared<disk_file>();
    // The lowest number that no living file has is used again. A file without a name keeps its
    // number while somebody still holds it.
    std::size_t place = 0;
    while (place < by_number_.size() && !by_number_[place].expired()) ++place;
    if (place == by_number_.size()) by_number_.emplace_back();
    by_number_[place] = file;
    file->number = directory_number + 1 + static_cast<int>(place);
    return file;
}

void simulated_disk::note_names(const disk_file *changed) {
    if (may_lose_power_) unsynced_names_.push_back({files_, changed});
}

void simulated_disk::give_name(const std::string &name, const std::shared_ptr<disk_file> &file) {
    // A file that had this name before loses it, but lives on for those who hold it.
    if (auto &former = files_[name]) --former->links;
    files_[name] = file;
    ++file->links;
    note_names(file.get());
}

void simulated_disk::remove_name(const std::string &name) {
    const auto found = files_.find(name);
    if (found == files_.end()) return;
    const auto file = found->second;
    --file->links;
    files_.erase(found);
    note_names(file.get());
}

void simulated_disk::rename(const std::string &from, const std::string &to) {
    const auto file = files_.at(from);
    // No snapshot is taken between erasing and naming, so after a power failure the file has its
    // old name or its new one, never neither.
    files_.erase(from);
    --file->links;
    give_name(to, file);
}

void simulated_disk::write(disk_file &file, std::size_t place, std::string_view bytes) {
    put(file.bytes, place, bytes);
    if (may_lose_power_) file.unsynced.push_back({place, std::string(bytes)});
}

void simulated_disk::cut(disk_file &file, std::size_t length) {
    file.bytes.resize(length);
    if (may_lose_power_) file.unsynced.push_back({length, "", true});
}

void simulated_disk::sync(disk_file &file) {
    if (!may_lose_power_) return;
    for (const disk_change &change : file.unsynced) apply(change, file.synced);
    file.unsynced.clear();
    const auto last = std::find_if(unsynced_names_.rbegin(), unsynced_names_.rend(),
                                   [&file](const names &names) { return names.changed == &file; });
    // Syncing a file also settles its last change of name and all before it. After changes to A, B
    // and C, sync(B) leaves the snapshots of B and C.
    if (last != unsynced_names_.rend()) unsynced_names_.erase(unsynced_names_.begin(), last.base() - 1);
}

void simulated_disk::sync_names() {
    unsynced_names_.clear();
    // One snapshot must remain for lose_power() to choose from.
    note_names(nullptr);
}

void simulated_disk::sync_all() {
    sync_names();
    if (!may_lose_power_) return;
    for (const auto &[name, file] : files_) {
        file->unsynced.clear();
        file->synced = file->bytes;
    }
}

// Needs a disk begun with may_lose_power, or there is no snapshot to draw.
void simulated_disk::lose_power(random_source &random) {
    files_ =
        directory_of_files(unsynced_names_[random.below(static_cast<int>(unsynced_names_.size()))].files);
    for (const auto &[name, file] : files_) {
        // A page has everything up to some moment. What was written behind a cut is nowhere without that.
        std::set<std::size_t> lost_pages;
        // With 1, every waiting change of this file is lost; with 4, about one in four.
        const int rarity = 1 + random.below(4);
        for (const disk_change &change : file->unsynced) {
            const std::size_t page = change.place / disk_page;
            const bool is_lost = random.one_in(rarity);
            if (change.is_cut && is_lost) break;
            // Later writes that start in this page are lost as well. If writes go to pages 0, 1
            // and 0 and the first is lost, so is the third, but the second may stay.
            if (is_lost) lost_pages.insert(page);
            if (change.is_cut || !lost_pages.contains(page)) apply(change, file->synced);
        }
        file->bytes = file->synced;
        file->links = 1;
        file->locked_by = -1;
    }
    // What survived is the new base, and a second failure cannot bring back anything older.
    sync_all();
}
