// The redo journal SBDICTOP.SOS: every committed transaction since the data files were last brought up to
// date.
//
// The file is a row of blocks of 4096 bytes:
//
//   checksum (8)   bytes used (2)   1 in the last block of a transaction, else 0 (2)   0 (4)   4080 bytes
//
// A transaction begins on a new block. The checksum covers the block and the checksum before it, so that what
// a killed process left behind the last whole transaction never joins a later one. An empty file takes the
// place of a journal that is no longer needed: whoever still has the old one open sees that it has lost its
// name.
#pragma once

#include <cstdint>
#include <string>

#include "sql/host_file.h"

class journal {
  public:
    // Opens the journal of a directory at its beginning. Without a file it is empty and cannot be written.
    void open(int directory);

    // Whether another journal has taken the place of this one since it was opened.
    bool replaced(int directory) const;

    // The next transaction that a process has committed; false when there is none yet.
    bool read(std::string &transaction);

    // Commits a transaction; to be called when read() has come to the end. When it fails, nothing was
    // committed.
    bool write(const std::string &transaction, bool sync);
    bool sync() const { return file_.sync(); }

    // Puts an empty journal in the place of this one, lastingly, and opens it.
    bool replace(int directory);

    bool is_open() const { return file_.is_open(); }
    // Bytes read or written so far.
    std::uint64_t position() const { return position_; }

  private:
    host_file file_;
    std::uint64_t position_ = 0, checksum_ = 0;
};
