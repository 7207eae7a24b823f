// Finds the voice files of each sub-message by their names, checks them and sends new ones to the twin CPU.
// Only this file knows how such a file is called.
#include "texts/voice_directory.h"

#include <dirent.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <optional>

#include "base/crash_guard.h"
#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/krv_signal.h"
#include "base/process.h"
#include "base/settings.h"
#include "check/row_guard.h"

namespace {

// Without "." and ".."; nothing when the directory cannot be opened.
std::optional<std::vector<std::string>> entries_of(const std::string &directory) {
    // An empty directory gives an empty list, which callers can tell from one that cannot be
    // opened.
    DIR *stream = opendir(host_path(directory).c_str());
    if (stream == nullptr) return std::nullopt;
    // All names are copied before anyone acts on them, so delete_entries does not remove files
    // while the directory is still being read.
    std::vector<std::string> names;
    while (const dirent *entry = readdir(stream))
        if (const std::string_view name = entry->d_name; name != "." && name != "..")
            names.emplace_back(name);
    closedir(stream);
    return names;
}

bool is_valid_in(const std::string &directory, const std::string &name, int *id) {
    // "12_name^" is valid in the database but not among the new files. `id` is set even when the
    // suffix then makes the name invalid.
    voice_name_kind kind;
    return parse_number(name, id, &kind) && (kind == plain_name || directory != new_voice_files_directory);
}

// A name that ends with a new line is left out: without its suffix it would stand for another file.
sm_result list_voice_files(const std::string &directory, smMap &map) {
    auto entries = entries_of(directory);
    if (!entries) return sm_no_directory;
    // Adds to what the map already holds. The names keep their "^", which
    // get_list_of_files_in_database needs.
    for (std::string &name : *entries)
        if (int id; is_valid_in(directory, name, &id) && !name.ends_with('\n'))
            map[id].push_back(std::move(name));
    return sm_done;
}

// 0, unopened_file or inconsistent_file.
int fault_of(const std::string &path, wav_info *info = nullptr) {
    // Yields one fault at most: a file that cannot be opened is not checked further, and `info` is
    // then left as it was.
    Wavfile file;
    if (!file.open(path)) return unopened_file;
    return file.checkFileConsistency(info) ? 0 : inconsistent_file;
}

bool is_playable(const std::string &path) {
    wav_info info;
    // Stricter than fault_of: a consistent file of another format is not playable. The format is
    // looked at only after the check has succeeded.
    return fault_of(path, &info) == 0 && is_g711(info.format_tag);
}

// Then the recording is lost with the plain name.
bool is_link_to_plain(const std::string &current, const std::string &plain) {
    // With an error code nothing is thrown; what cannot be read, such as a link to a missing file,
    // counts as no link to the plain one. A second hard link does not count either, since it keeps
    // the recording when the plain name goes.
    std::error_code unreadable;
    return std::filesystem::is_symlink(host_path(current), unreadable) &&
           std::filesystem::equivalent(host_path(current), host_path(plain), unreadable);
}

// Never filled up again: once about a second has been spent, a lock that is taken makes
// change_alone give up at once.
int milliseconds_to_wait = 1000;  // for all recordings together: a stopped check may have the lock for good

// Two checks may run at once, and one must not delete the recording that the other has just given the plain
// name. So each has the directory's lock from its last look at a recording until it has deleted or renamed
// it. False when `change` is, or when somebody keeps the lock. Where there are no locks, it goes without.
template <class Change>
bool change_alone(Change change) {
    // The lock hangs on this open stream; closing it at the end of the function also releases the
    // lock.
    const std::unique_ptr<DIR, int (*)(DIR *)> directory(opendir(host_path(voice_database_directory).c_str()),
                                                         closedir);
    if (!directory) return false;
    // LOCK_NB makes the wait ours, so it can end. Only a lock held by somebody else keeps the loop
    // going; with any other error `change` runs without a lock.
    while (flock(dirfd(directory.get()), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        if (milliseconds_to_wait == 0 || interrupt_noted() != 0) return false;
        --milliseconds_to_wait;
        usleep(1000);
    }
    // Runs before the stream is closed, hence still under the lock.
    return change();
}

// Of a file's faults only the first is logged.
bool log_fault(Log *log, const std::string &name, Log::step step, int faults) {
    // Nothing to log counts as success, so false means only that a record could not be written.
    if (log == nullptr || faults == 0) return true;
    // The later tests overrule the earlier ones: faults 1 + 4 are logged as several_current, 4
    // alone as inconsistent.
    Log::error first = Log::inconsistent;
    if ((faults & unopened_file) != 0) first = Log::not_opened;
    if ((faults & several_current_files) != 0) first = Log::several_current;
    return log->write(name, step, first);
}

template <class Doomed>
sm_result delete_entries(const std::string &directory, Doomed doomed) {
    const auto entries = entries_of(directory);
    if (!entries) return sm_no_directory;
    // The results of the deletions are not passed on; sm_done tells only that the directory could
    // be read.
    for (const std::string &name : *entries)
        if (doomed(name)) delete_file(absolute_path(directory, name));
    return sm_done;
}

}  // namespace

bool parse_number(std::string_view name, int *id, voice_name_kind *kind) {
    // The new line goes first, or the "^" in front of it would not be found at the end.
    if (name.ends_with('\n')) name.remove_suffix(1);
    const bool suffixed = name.ends_with(current_file_suffix);
    if (suffixed) name.remove_suffix(1);
    // The length of the leading number. "12_name" gives 2, and name[2] must be the underscore with
    // something behind it. An empty name, "12" and "12_" end here.
    const std::size_t digits = name.find_first_not_of("0123456789");
    if (digits == 0 || digits == name.npos || name[digits] != '_' || digits + 1 == name.size()) return false;
    // So an id has one spelling only: "0_a" is valid, "012_a" is not.
    if (name[0] == '0' && digits > 1) return false;
    // Also refuses "/" and ".", so a valid name cannot lead out of its directory, and a second
    // "^", as only one was removed.
    if (name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") != name.npos) return false;
    int number = 0;
    // The error code catches numbers too large for an int, the comparison those above the last id.
    // `id` and `kind` are written only after all tests.
    if (std::from_chars(name.data(), name.data() + digits, number).ec != std::errc() ||
        number > last_submessage)
        return false;
    *id = number;
    *kind = suffixed ? name_with_suffix : plain_name;
    return true;
}

fnode &flist::insert(fnode node) {
    // upper_bound finds the place behind equal names and keeps the order that the next insertion
    // relies on.
    const auto place = std::ranges::upper_bound(nodes_, node.name, {}, &fnode::name);
    return *nodes_.insert(place, std::move(node));
}

fnode *flist::find(std::string_view name) {
    // Gives the first of several entries with the same name.
    const auto found = std::ranges::find(nodes_, name, &fnode::name);
    return found == nodes_.end() ? nullptr : &*found;
}

Log::~Log() {
    if (file_ != nullptr) std::fclose(file_);
}

bool Log::open(const std::string &path) {
    // A log can be opened again; the earlier file is closed first.
    if (file_ != nullptr) std::fclose(file_);
    // Needed because "x" makes fopen refuse a file that exists. The "e" keeps started programs
    // from inheriting the open log.
    delete_file(path);
    file_ = std::fopen(host_path(path).c_str(), "wxe");
    path_ = file_ != nullptr ? path : "";
    return file_ != nullptr;
}

bool Log::write(const std::string &file_name, step in, error what, int a, int b) {
    // 2 bytes of id and 16 of name make 18, where four numbers of 2 bytes follow, to 26 in all. At
    // most 15 characters are copied, which leaves byte 17 for the closing zero.
    constexpr std::size_t record_size = 26, name_at = 2, longest_name = 15, numbers_at = 18;
    if (file_ == nullptr) return false;
    fixed_record record(record_size);
    // atoi stops at the underscore: "12_name" gives 12, and "name" goes to bytes 2 to 5.
    record.put<std::int16_t>(0, static_cast<std::int16_t>(std::atoi(file_name.c_str())));
    skip_prefix(file_name).copy(record.data() + name_at, longest_name);
    record.put<std::int16_t>(numbers_at, {static_cast<std::int16_t>(in), static_cast<std::int16_t>(what),
                                          static_cast<std::int16_t>(a), static_cast<std::int16_t>(b)});
    // Flushed after each record, so a failure to write shows in this call and earlier records are
    // not left in the buffer.
    return std::fwrite(record.data(), record.size(), 1, file_) == 1 && std::fflush(file_) == 0;
}

int convert_to_cmis_error(int result) {
    // sm_not_copied and sm_not_logged have no entry of their own in this table.
    return value_of(result, {{{sm_no_memory}, 2203}, {{sm_no_directory}, 2204}}, 10);
}

sm_result smMngr::get_list_of_db_submsg_id(smMap &map) {
    return list_voice_files(voice_database_directory, map);
}

sm_result smMngr::get_list_of_new_submsg_id(smMap &map) {
    return list_voice_files(new_voice_files_directory, map);
}

sm_result smMngr::get_list_of_files_in_database(flist &files, const std::vector<std::string> *names) const {
    // Declared out here because `names` may point into it until the end.
    smMap found;
    if (names == nullptr) {
        if (const sm_result listing = get_list_of_db_submsg_id(found); listing != sm_done) return listing;
        // An id without files gets an empty list here, and the result is sm_done with nothing
        // added.
        names = &found[id];
    }
    const auto has_suffix = [](const std::string &name) { return name.ends_with(current_file_suffix); };
    const bool several = std::ranges::count_if(*names, has_suffix) > 1;
    for (const std::string &stored : *names) {
        const std::string name = strip_suffix(stored);
        // The plain name of a pair gets no entry; its partner with the "^" makes the one for both.
        if (!has_suffix(stored) && std::ranges::count(*names, name + current_file_suffix) != 0) {
            const std::string plain = absolute_path(voice_database_directory, name);
            const std::string current = plain + current_file_suffix;
            // Looked at again under the lock, since another check may have changed the pair after
            // the listing. If the current file is a link to the plain one or cannot be played, the
            // plain one may hold the only good recording and stays. The outcome does not change
            // the list.
            change_alone([&] {
                return !is_link_to_plain(current, plain) && is_playable(current) && delete_file(plain) == 0;
            });
            continue;
        }
        // `files` may already hold the name, for instance from the new files; that entry is then
        // completed, not doubled.
        fnode *node = files.find(name);
        if (node == nullptr) node = &files.insert({.name = name});
        node->in_database = true;
        node->current = has_suffix(stored);
        // Each of the current files gets the fault: with "12_a^", "12_b^" and "12_c" it is a and
        // b, not c.
        if (node->current && several) node->check_faults |= several_current_files;
    }
    return sm_done;
}

sm_result smMngr::get_list_of_new_files(flist &files) const {
    smMap found;
    const sm_result listing = get_list_of_new_submsg_id(found);
    // After a failed listing `found` is empty, so nothing is inserted. Names already in `files`
    // are not looked for and would stand there twice.
    for (const std::string &name : found[id]) files.insert({.name = name});
    return listing;
}

sm_result smMngr::db_sanity_check(flist &files, int *status, Log *log,
                                  const std::vector<std::string> *names) const {
    files.clear();
    *status = 0;
    if (const sm_result listing = get_list_of_files_in_database(files, names); listing != sm_done)
        return listing;
    for (fnode &file : files) {
        report_interrupt();
        // The entry's name is without the "^", which must be put back to reach the stored file.
        const std::string_view suffix = file.current ? current_file_suffix : "";
        // Added with |= because the listing may have set several_current_files already.
        file.check_faults |= fault_of(absolute_path(voice_database_directory, file.name, suffix), &file.info);
        *status |= file.check_faults;
        // Ends the check at once; the files behind this one are then not examined.
        if (!log_fault(log, file.name, Log::database_check, file.check_faults)) return sm_not_logged;
    }
    // Means that the check ran through, not that the files are good: that is in `status`.
    return sm_done;
}

sm_result smMngr::db_check_file_to_transfer(const std::string &directory, const std::string &name,
                                            flist &files, int *status, Log *log) {
    // A new file with the name of a stored one shares its entry, which then has both in_database
    // and among_new_files set.
    fnode *file = files.find(name);
    if (file == nullptr) file = &files.insert({.name = name});
    file->among_new_files = true;
    // Taken without `info`, as the entry's info describes the stored file.
    const int fault = fault_of(absolute_path(directory, name));
    file->transfer_faults |= fault;
    *status |= fault;
    return log_fault(log, name, Log::transfer_check, fault) ? sm_done : sm_not_logged;
}

sm_result smMngr::db_file_transfer_check(flist &files, int *status, Log *log) const {
    // A list of its own, since the check inserts into `files`, which would invalidate a walk over
    // it. `status` is only added to, so the caller has to set it to 0 before.
    flist delivered;
    sm_result result = get_list_of_new_files(delivered);
    // After the first failure the remaining files are passed over and that result is returned.
    for (const fnode &file : delivered)
        if (result == sm_done)
            result = db_check_file_to_transfer(new_voice_files_directory, file.name, files, status, log);
    return result;
}

sm_result smMngr::delete_all_files_in_directory(const std::string &directory) {
    return delete_entries(directory, [](const std::string &) { return true; });
}

sm_result smMngr::delete_all_files_with_an_invalid_name(const std::string &directory) {
    // Only filled because is_valid_in asks for it.
    int id;
    return delete_entries(directory,
                          [&](const std::string &name) { return !is_valid_in(directory, name, &id); });
}

sm_result smMngr::copy_new_files_on_standby_cpu() {
    const auto entries = entries_of(new_voice_files_directory);
    if (!entries) return sm_no_directory;
    // Stops at the first file for which the copy program does not start; those sent before stay on
    // the twin.
    for (const std::string &name : *entries)
        if (const sm_result result = copy_on_standby_cpu(new_voice_files_directory, name); result != sm_done)
            return result;
    return sm_done;
}

sm_result smMngr::copy_on_standby_cpu(const std::string &directory, const std::string &name) {
    int id;
    voice_name_kind kind;
    // Such a name is skipped and counts as done, so it does not end the loop in
    // copy_new_files_on_standby_cpu.
    if (!parse_number(name, &id, &kind) || kind != plain_name || name.ends_with('\n')) return sm_done;
    // While SIGCHLD is ignored, the system discards ended children and their status cannot be
    // collected.
    krv_signal(SIGCHLD, krv_default, true);
    const std::string program = remote_copy_program.value(), path = absolute_path(directory, name);
    // The source is a path of this host, but the target after "host:" is the exchange's own path,
    // without host_path.
    if (run_program(program, {strip_path(program), host_path(path), host_of_twin_cpu.value() + ':' + path}) !=
        program_not_started)
        return sm_done;
    // errno still has to be that of the failed start, so nothing may come in between.
    report_file_error(reported_table(0), errno, file_operation::start);
    return sm_not_copied;
}

std::string absolute_path(std::string_view directory, std::string_view name, std::string_view suffix) {
    // No separator is added: the directory has to bring its closing "/".
    return std::string(directory).append(name).append(suffix);
}

int delete_file(const std::string &path) {
    // Nothing is touched then, and the caller gets an error number like that of a failed deletion.
    if (memory_is_doubtful()) return ECANCELED;
    const std::string place = host_path(path);
    if (unlink(place.c_str()) == 0) return 0;
    // Only a file gets the mode: a directory would be locked by it, and a link would pass it on.
    struct stat status;
    // lstat looks at a link itself, not at its target, so a link is never taken for a regular file
    // here.
    if (lstat(place.c_str(), &status) == 0 && S_ISREG(status.st_mode))
        chmod(place.c_str(), S_IRUSR | S_IWUSR);
    // The error is that of the second attempt; for a file that is not there it is ENOENT.
    return unlink(place.c_str()) == 0 ? 0 : errno;
}

bool rename_file(const std::string &from, const std::string &to) {
    // rename replaces an existing target in one step, so the name is never without a file in
    // between.
    return !memory_is_doubtful() && std::rename(host_path(from).c_str(), host_path(to).c_str()) == 0;
}

bool remove_current_mark(const std::string &name) {
    const std::string plain = absolute_path(voice_database_directory, name);
    const std::string current = plain + current_file_suffix;
    // If the marked file is a link to the plain one, renaming it would replace the recording by a
    // link to itself; so only the link is deleted. Otherwise the marked file takes the place of
    // the plain one. False also when the lock was not obtained.
    return change_alone([&] {
        return is_link_to_plain(current, plain) ? delete_file(current) == 0 : rename_file(current, plain);
    });
}

// Follows links: one whose target is missing counts as not existing.
bool file_exist(const std::string &path) { return access(host_path(path).c_str(), F_OK) == 0; }

// "12_my_name" gives "my_name". Without an underscore npos + 1 is 0 and the whole name comes back.
std::string skip_prefix(std::string_view name) { return std::string(name.substr(name.find('_') + 1)); }

std::string strip_suffix(std::string_view name) {
    // Without a "^" find gives npos, and substr then takes the whole name.
    return std::string(name.substr(0, name.find(current_file_suffix)));
}

// "/KRV3ext/vg/pc/12_name^" gives "12_name"; a path without "/" is taken from its beginning, as
// npos + 1 is 0.
std::string strip_path(std::string_view path) { return strip_suffix(path.substr(path.rfind('/') + 1)); }
