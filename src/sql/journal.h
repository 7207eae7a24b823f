// The redo journal SBDICTOP.SOS: every committed transaction since the data files were last brought up to
// date.
//
// The file is a row of blocks of 4096 bytes:
//
//   checksum (8)   bytes used (2)   1 in the last block of a transaction, else 0 (2)   0 (4)   4080 bytes
//
// A transaction begins on a new block. The checksum covers the block and the checksum before it, so that what
// a killed process left behind the last whole transaction never joins a later one. An empty file takes the
// place of a journal that is no longer needed: whoever still has the old one open sees that the name is
// another's.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "sql/host_file.h"

class journal {
  public:
    journal();
    ~journal();

    // Opens the journal of a directory at its beginning. Without a file it is empty and cannot be written;
    // one that is there and cannot be read answers false.
    bool open(int directory);

    // What others did to the journal since it was opened or read to its end: nothing, wrote to it, or put
    // another in its place.
    enum news { same, longer, replaced };
    news look(int directory);

    // The next transaction that a process has committed; false when there is none yet.
    bool read(std::string &transaction);

    // Writes the next transaction piece by piece, when read() has come to the end. It counts when commit()
    // has answered true; otherwise nothing was committed.
    void write(const void *piece, std::size_t length);
    bool commit(bool sync);
    bool sync() const { return file_.sync(); }

    // Puts an empty journal in the place of this one, lastingly, and opens it.
    bool replace(int directory);

    bool is_open() const { return file_.is_open(); }
    // Bytes of the transactions read or committed so far.
    std::uint64_t position() const { return done_.position; }

  private:
    struct block;
    struct place {
        std::uint64_t position = 0, checksum = 0;
    };
    void take(host_file file);
    void write_blocks(bool last);

    host_file file_;
    struct stat looked_at_ = {};
    place done_, written_;
    std::vector<block> blocks_;  // not written yet
    bool refused_ = false;
};
