// Opening, locking and looking for news; reading; writing; replacing, copying and mending the file.
#include "sql/journal.h"

#include <fcntl.h>
#include <sys/file.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <thread>

#include "base/crash_guard.h"
#include "sql/checksum.h"

namespace {

// A replacement and a copy are both built under this name and renamed when they are complete, so
// that no half-made file stands under a name that is read.
constexpr const char *new_journal_name = "SBDICTOP.new";
constexpr const char *dictionary_file = "SBDICTOPM.dat";
// Sixteen blocks of 4096 bytes are 64 KiB, the most that one read or write of the journal moves.
constexpr std::size_t blocks_at_once = 16;

// An inode number is unique only within its device, so both are compared. A stat that is all zero
// stands for no file.
bool is_same_file(const struct stat &one, const struct stat &other) {
    return one.st_ino == other.st_ino && one.st_dev == other.st_dev;
}

}  // namespace

// These are the bytes on the disk. New blocks come value-initialized from the vector, so the
// unused end of content is zero, and the checksum covers it too.
struct journal::block {
    std::uint64_t checksum;
    std::uint16_t used, last;
    std::uint32_t seal;
    char content[4080];

    // Mixes the former checksum in first, then takes everything behind the checksum field: 4088
    // bytes in 511 steps of 8. As `last` and `seal` are among them, both must be set before this
    // is called.
    std::uint64_t checksum_after(std::uint64_t former) const {
        std::uint64_t sum = former ^ 0x9E3779B97F4A7C15;
        const char *bytes = reinterpret_cast<const char *>(this);
        for (std::size_t i = sizeof checksum; i < sizeof *this; i += sizeof sum)
            sum = checksum_step(sum, bytes + i);
        return sum;
    }

    bool follows(std::uint64_t former) const { return checksum == checksum_after(former); }

    // The lowest bit is set because 0 means that there is no seal: a sum of 6 becomes 7.
    std::uint32_t due_seal() const {
        running_checksum sum;
        sum.add(content, sizeof content);
        return static_cast<std::uint32_t>(sum.value()) | 1;
    }
    // Needs nothing from the block before, so it can still be told behind a bad block, where the
    // chain of checksums is broken.
    bool is_sealed() const { return last == 1 && seal != 0 && seal == due_seal(); }
};

// Both are defined here, where `block` is complete, as the vector of blocks needs it to be.
journal::journal() = default;
journal::~journal() = default;

void journal::open(int directory) {
    static_assert(sizeof(block) == 4096);
    // The lock belongs to the open descriptor. The holder therefore begins again with the same
    // one: closing it would give the lock up.
    if (is_locked_) return take(std::move(file_));
    host_file file(directory, journal_name, O_RDONLY);
    // A missing file is an empty journal, any other failure is not. This is settled before take(),
    // which may change errno and takes a file that is not open for sound.
    const bool known = file.is_open() || errno == ENOENT;
    take(std::move(file));
    if (!known) state_ = unreadable;
}

// Forgets all that was read or written, and begins with `file` at position 0. The assignment swaps
// descriptors, so the former one goes away with the parameter.
void journal::take(host_file file) {
    file_ = std::move(file);
    done_ = written_ = read_end_ = {};
    synced_ = 0;
    blocks_.clear();  // an abandoned commit leaves some
    write_error_ = 0;
    looked_at_ = {};
    state_ = !file_.is_open() || fstat(file_.descriptor(), &looked_at_) == 0 ? sound : unreadable;
}

// Each round opens whatever has the name now, locks it without waiting, and then checks that the
// name still means it. False leaves the cause in errno, which lock() needs.
bool journal::try_to_lock(int directory, purpose purpose) {
    for (;;) {
        host_file file(directory, journal_name, purpose == to_write ? O_RDWR : O_RDONLY);
        if (!file.is_open() && errno == ENOENT) {
            const bool made = host_file::make_first(directory, journal_name, dictionary_file).is_open();
            // The directory is synced so that the new name outlasts a power failure. EEXIST means
            // that another process was quicker; its file is opened in the next round.
            if (made ? fsync(directory) == 0 : errno == EEXIST) continue;
        }
        // `named` stays zero when the name has gone meanwhile. It then matches no file, and the
        // loop begins again.
        struct stat opened, named = {};
        if (!file.is_open() ||
            flock(file.descriptor(), (purpose == to_write ? LOCK_EX : LOCK_SH) | LOCK_NB) != 0 ||
            fstat(file.descriptor(), &opened) != 0 ||
            (fstatat(directory, journal_name, &named, AT_SYMLINK_NOFOLLOW) != 0 && errno != ENOENT))
            return false;
        if (!is_same_file(opened, named)) continue;  // its last holder has replaced it
        // The one that is closed here gives its number back, and a later one may get it.
        if (!is_same_file(opened, looked_at_)) looked_at_ = {};
        // done_ still describes what was read before. look() compares it with this file, and
        // answers `replaced` where looked_at_ has just been cleared.
        file_ = std::move(file);
        return is_locked_ = true;
    }
}

bool journal::lock(int directory, int milliseconds, purpose purpose) {
    using clock = std::chrono::steady_clock;
    unlock();  // a fault may have kept this process from it
    const auto end = clock::now() + std::chrono::milliseconds(milliseconds);
    while (!try_to_lock(directory, purpose)) {
        // Only EWOULDBLOCK is worth another try. The time is looked at after a try, so that 0
        // milliseconds still gives one.
        if (errno != EWOULDBLOCK || clock::now() >= end) return false;
        if (interrupt_noted()) {
            errno = EINTR;
            return false;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

void journal::unlock() {
    // The descriptor stays open, so that the journal can be read on without the lock.
    if (std::exchange(is_locked_, false)) flock(file_.descriptor(), LOCK_UN);
    former_ = {};
}

// When the name cannot be looked at for another reason than its absence, the file counts as in
// place.
bool journal::is_in_place(int directory) const {
    struct stat named;
    return fstatat(directory, journal_name, &named, AT_SYMLINK_NOFOLLOW) == 0
               ? is_same_file(named, looked_at_)
               : errno != ENOENT;
}

bool journal::is_as_read() const {
    return file_.size() == static_cast<ssize_t>(done_.position) && has(done_);
}

// File times move in ticks, so that a file may have the size and the time of another's commit: what was read
// is compared with what is there.
journal::news journal::look(int directory) {
    if (state_ == unreadable) return replaced;  // the error may have passed
    struct stat now;
    if (fstatat(directory, journal_name, &now, AT_SYMLINK_NOFOLLOW) != 0)
        return file_.is_open() || errno != ENOENT ? replaced : same;
    if (!file_.is_open() || !is_same_file(now, looked_at_)) return replaced;

    const bool touched = now.st_size != looked_at_.st_size ||
                         now.st_mtim.tv_sec != looked_at_.st_mtim.tv_sec ||
                         now.st_mtim.tv_nsec != looked_at_.st_mtim.tv_nsec;
    // A damaged journal is not read on, so only a change of its size or time can make it worth
    // opening again.
    if (state_ == damaged) return touched ? replaced : same;
    if (!has(done_)) return replaced;  // the disk has refused the last transaction after all
    looked_at_ = now;
    if (static_cast<std::uint64_t>(now.st_size) <= done_.position) return same;
    // What a killed writer has left at the end is read once.
    std::vector<block> next;
    // Leftovers keep the file longer than done_, so its length alone is no news. It is news when
    // size or time has moved, when the block before read_end_ is another, or when a block that
    // continues the chain now stands at read_end_.
    const bool goes_on = touched || !has(read_end_) ||
                         (read_blocks(read_end_.position, 1, next) && next[0].follows(read_end_.checksum));
    return goes_on ? longer : same;
}

// Whether the last block that was read is still there.
bool journal::has(const place &end) const {
    // One checksum stands for the whole chain before it. For a position of 8192 it is read at
    // 4096; position 0 has no block to compare.
    std::uint64_t last = 0;
    return end.position == 0 ||
           (file_.read(end.position - sizeof(block), &last, sizeof last) > 0 && last == end.checksum);
}

// False at the end of the file, and for an error.
bool journal::read_blocks(std::uint64_t from, std::size_t most, std::vector<block> &blocks) {
    blocks.resize(most);
    const ssize_t bytes = file_.read(from, blocks.data(), most * sizeof(block));
    if (bytes < 0) state_ = unreadable;
    // Only whole blocks count: 10000 bytes give two, and the rest is left for a later read.
    blocks.resize(std::max<ssize_t>(bytes, 0) / sizeof(block));
    return !blocks.empty();
}

// `behind_bad` is set only where a bad block is the reason for false.
bool journal::read_whole(std::string &transaction, std::uint64_t &behind_bad) {
    // Follows the chain from done_, which moves only when a last block is reached. After false,
    // `transaction` may hold pieces that must not be used.
    transaction.clear();
    place next = done_;
    std::vector<block> blocks;
    // One block first: most transactions are no longer.
    for (std::size_t wanted = 1; read_blocks(next.position, wanted, blocks); wanted = blocks_at_once)
        for (const block &read : blocks) {
            // Set before the block is checked, so that it stays in front of a bad one, and look()
            // can see when a good one takes its place.
            read_end_ = next;
            next.position += sizeof read;
            if (!read.follows(next.checksum) || read.used > sizeof read.content) {
                behind_bad = next.position;
                return false;
            }
            next.checksum = read.checksum;
            transaction.append(read.content, read.used);
            if (read.last) {
                before_last_ = done_;
                done_ = written_ = read_end_ = next;
                return true;
            }
        }
    // The blocks ran out before a last one. behind_bad stays as it was, so read() takes this for
    // the end and not for damage.
    read_end_ = next;
    return false;
}

bool journal::has_seal_from(std::uint64_t position) {
    // Data at 9000 is read from 8192, where its block begins. The maximum keeps the position from
    // going back when next_data() answers the size of a shorter file.
    for (std::vector<block> blocks;; position += blocks.size() * sizeof(block)) {
        // There is no seal in a hole, which may be of any size.
        position = std::max(position, file_.next_data(position) / sizeof(block) * sizeof(block));
        if (!read_blocks(position, blocks_at_once, blocks)) return false;
        if (std::any_of(blocks.begin(), blocks.end(), [](const block &read) { return read.is_sealed(); }))
            return true;
    }
}

bool journal::read(std::string &transaction) {
    if (!file_.is_open() || state_ != sound) return false;
    std::uint64_t behind_bad = 0;
    if (read_whole(transaction, behind_bad)) return true;
    if (behind_bad == 0 || !has_seal_from(behind_bad)) return false;
    // A writer may have overtaken this reader, and have written over the bad block.
    behind_bad = 0;
    if (read_whole(transaction, behind_bad)) return true;
    // done_ stays behind the last whole transaction, which is where cut_damage() cuts.
    if (behind_bad != 0) state_ = damaged;
    return false;
}

// Steps back by one transaction only, and so must follow the read() that gave it. cut_damage()
// then removes that transaction too.
void journal::reject() {
    done_ = written_ = before_last_;
    state_ = damaged;
}

void journal::begin() {
    blocks_.clear();
    written_ = done_;
    write_error_ = 0;
}

// Fills blocks of 4080 bytes: a transaction of 10000 bytes takes 4080, 4080 and 1840.
void journal::write(const void *piece, std::size_t length) {
    for (const char *next = static_cast<const char *>(piece); length > 0;) {
        if (blocks_.empty() || blocks_.back().used == sizeof blocks_.back().content) {
            // Full blocks go to the file only when more bytes follow. The last block is thus still
            // here for commit(), which must mark it before its checksum is taken.
            if (blocks_.size() == blocks_at_once) write_blocks(blocks_at_once);
            blocks_.emplace_back();
        }
        block &last = blocks_.back();
        const std::size_t part = std::min(length, sizeof last.content - last.used);
        std::memcpy(last.content + last.used, next, part);
        last.used += static_cast<std::uint16_t>(part);
        next += part;
        length -= part;
    }
}

// Continues the chain from written_. After an error the position still moves, but nothing more is
// written and the first cause is kept for commit().
void journal::write_blocks(std::size_t count) {
    for (std::size_t i = 0; i < count; ++i)
        written_.checksum = blocks_[i].checksum = blocks_[i].checksum_after(written_.checksum);
    const std::size_t length = count * sizeof(block);
    if (write_error_ == 0 && !file_.write(written_.position, blocks_.data(), length)) write_error_ = errno;
    written_.position += length;
    blocks_.erase(blocks_.begin(), blocks_.begin() + static_cast<std::ptrdiff_t>(count));
}

bool journal::commit(bool sync) {
    const auto wait_for_disk = [this] {
        if (write_error_ == 0 && !file_.sync()) write_error_ = errno;
    };
    if (blocks_.empty()) return true;
    blocks_.back().last = 1;
    if (sync) {
        // A power failure may keep any of the blocks that were under way: the seal must not be among them.
        blocks_.back().seal = blocks_.back().due_seal();
        write_blocks(blocks_.size() - 1);
        // Earlier commits that did not wait are behind synced_ too, and are waited for here. A
        // single block after a synced commit needs no first wait.
        if (written_.position != synced_) wait_for_disk();
    }
    write_blocks(blocks_.size());
    if (sync) wait_for_disk();
    if (write_error_ == 0) {
        done_ = read_end_ = written_;
        if (sync) synced_ = done_.position;
        return true;
    }
    file_.cut(done_.position);  // what was written may look whole to the next reader
    written_ = done_;
    // Comes last, since the cut may change errno, and clears the error for the next transaction.
    errno = std::exchange(write_error_, 0);
    return false;
}

bool journal::replace(int directory, const std::function<bool()> &write) {
    host_file file = host_file::make(directory, new_journal_name, journal_name, {});
    if (!file.is_open() || flock(file.descriptor(), LOCK_EX | LOCK_NB) != 0) return false;
    // The old file keeps its name until the rename, so its descriptor, and with it the lock, must
    // stay open until then.
    former_ = std::exchange(file_, {});
    take(std::move(file));
    if ((write && !write()) || renameat(directory, new_journal_name, directory, journal_name) != 0) {
        take(std::exchange(former_, {}));
        discard_new(directory);  // the disk may be full
        return false;
    }
    former_ = {};
    return fsync(directory) == 0;
}

void journal::discard_new(int directory) { unlinkat(directory, new_journal_name, 0); }

std::string journal::keep_copy(int directory) const {
    constexpr int most_copies = 1000;
    std::string name;
    // Tries .1 first and goes on while the name is taken: with .1 there and .2 free, the answer
    // ends in .2.
    for (int number = 1; name.empty() || !is_absent(directory, name); ++number) {
        if (number > most_copies) return "";
        name = std::string(journal_name) + '.' + std::to_string(number);
    }
    // The journal is given among `others`, so that the copy gets its owner but no rights for
    // strangers.
    const host_file copy = host_file::make(directory, new_journal_name, "", {journal_name});
    if (!copy.is_open()) return "";
    std::vector<char> stretch(blocks_at_once * sizeof(block));
    std::size_t position = 0;
    ssize_t length;
    while ((length = file_.read(position, stretch.data(), stretch.size())) > 0 &&
           copy.write(position, stretch.data(), length))
        position += length;
    // A length of 0 means that the end was reached. It is negative after a failed read, and
    // positive after a failed write. The copy is synced before it gets its name.
    if (length == 0 && copy.sync() && renameat(directory, new_journal_name, directory, name.c_str()) == 0 &&
        fsync(directory) == 0)
        return name;
    discard_new(directory);  // the disk may be full
    return "";
}

void journal::cut_leftovers() {
    // Behind damage there may be commits that keep_copy() should still save, so only a sound
    // journal is cut here.
    if (state_ != sound || file_.size() <= static_cast<ssize_t>(done_.position)) return;
    file_.cut(done_.position);
    read_end_ = done_;
}

bool journal::cut_damage() {
    // The cut must be on the disk before the journal counts as sound and is written on.
    if (!file_.cut(done_.position) || !file_.sync()) return false;
    state_ = sound;
    return true;
}
