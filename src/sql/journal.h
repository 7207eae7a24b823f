// The redo journal SBDICTOP.SOS: every committed transaction since the data files were last brought up to
// date. What a transaction holds is in journal_changes.h.
//
// The file is a row of blocks of 4096 bytes:
//
//   checksum (8)   bytes used (2)   1 in the last block of a transaction, else 0 (2)   seal (4)   4080 bytes
//
// A transaction begins on a new block. The checksum covers the block and the checksum before it, so that what
// a killed process left behind the last whole transaction never joins a later one.
//
// A bad block is the torn end of the journal, or damage. The seal tells them apart: it is a checksum of its
// block alone, and only the last block of a commit that waits for the disk has one (else 0). Everything
// before it was on the disk by then, so that a sealed block behind a bad one proves damage.
//
// An empty file takes the place of a journal that is no longer needed: whoever still has the old one open
// sees that the name is another's.
//
// The file is also the lock that keeps writers apart. The lock lasts as long as its holder, however he ends.
// Only the holder replaces the file, and he has locked the new one before it gets its name.
#pragma once

#include <sys/stat.h>

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "sql/host_file.h"

constexpr const char *journal_name = "SBDICTOP.SOS";

class journal {
  public:
    journal();
    ~journal();

    // Opens the journal of a directory at its beginning. Without a file it is empty.
    void open(int directory);

    // What changes the journal is for the holder of its lock, who has looked at it since. Whoever may only
    // read can still keep the writers out, as several may do at once. The first one makes the file.
    //
    // Waits for so long. False with errno: EWOULDBLOCK when another process still has the lock, EINTR when an
    // interrupt was noted meanwhile, and otherwise the reason why this process can never have it.
    enum purpose { to_write, to_keep_writers_out };
    bool lock(int directory, int milliseconds, purpose purpose = to_write);
    void unlock();

    // False when somebody has removed the locked file, or put another in its place.
    bool is_in_place(int directory) const;
    // False when somebody has written to the locked file, as who copies a saved one over it. A transaction
    // behind that would look like damage.
    bool is_as_read() const;

    // Only a sound journal is read on and written. Of a damaged one the transactions before the damage are
    // known; of an unreadable one nothing can be relied on.
    enum condition { sound, damaged, unreadable };
    condition state() const { return state_; }

    // What others did to the journal since it was opened or read to its end: nothing, wrote to it, or changed
    // it so that it must be opened anew.
    enum news { same, longer, replaced };
    news look(int directory);

    // The next transaction that a process has committed; false when there is none yet, or none to be had.
    bool read(std::string &transaction);
    // Declares the transaction that read() has just given to be damage.
    void reject();

    // Writes the next transaction piece by piece, when read() has come to the end. It counts when commit()
    // has answered true; otherwise nothing was committed, and errno says why. begin() forgets the pieces of a
    // transaction that a fault has cut short.
    void begin();
    void write(const void *piece, std::size_t length);
    bool commit(bool sync);
    bool sync() const { return file_.sync(); }

    // Puts another journal in the place of this one, lastingly, and opens it. It is empty, or has what
    // `write` commits to it, and is then the journal of whoever asks it. After a failure this one has its
    // place still, and is open at its beginning.
    bool replace(int directory, const std::function<bool()> &write = {});
    // Removes what a killed process has left of one, or of a copy. For the holder of the lock.
    static void discard_new(int directory);

    // Copies the whole file, lastingly, to the first free name of SBDICTOP.SOS.1, .2 and so on. Answers that
    // name; empty when it cannot be done.
    std::string keep_copy(int directory) const;
    // Removes the damage and all behind it, so that the journal is sound.
    bool cut_damage();
    // Removes what killed writers have left behind the last whole transaction.
    void cut_leftovers();

    // Bytes of the transactions read or committed so far.
    std::uint64_t position() const { return done_.position; }
    // Of all of them: tells a journal from another one of that length.
    std::uint64_t checksum() const { return done_.checksum; }

  private:
    struct block;
    struct place {
        std::uint64_t position = 0, checksum = 0;
    };
    void take(host_file file);
    bool try_to_lock(int directory, purpose purpose);
    bool has(const place &end) const;
    bool read_blocks(std::uint64_t from, std::size_t most, std::vector<block> &blocks);
    bool read_whole(std::string &transaction, std::uint64_t &behind_bad);
    bool has_seal_from(std::uint64_t position);
    void write_blocks(std::size_t count);

    host_file file_;    // opened anew for each lock: a forked process must not share it
    host_file former_;  // keeps the lock while another is made in its place
    bool is_locked_ = false;
    condition state_ = sound;
    struct stat looked_at_ = {};
    place done_, before_last_, written_;
    place read_end_;             // behind the last sound block, which may be a killed writer's
    std::vector<block> blocks_;  // not written yet
    std::uint64_t synced_ = 0;   // so far this process has waited for the disk
    int write_error_ = 0;        // the first of the transaction that is being written
};
