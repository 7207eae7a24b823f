// The lock that keeps writers apart. It lasts as long as its holder, however he ends.
//
// It lies on the file SBDICTOP.lock, which only those can open who may write in the directory: nobody else
// can stop the writers. The first writer makes it.
//
// Programs of former versions lock the directory itself, which anybody can do who may read it. A writer
// therefore takes that lock as well, and waits for its holder if he may be such a program. Whoever may not
// write is passed over.
#pragma once

#include "sql/host_file.h"

inline constexpr const char *lock_name = "SBDICTOP.lock";

class write_lock {
  public:
    // Waits for so long. False with errno: EWOULDBLOCK when another process still has the lock, EINTR when an
    // interrupt was noted meanwhile, and otherwise the reason why this process can never have it.
    bool take(int directory, int milliseconds);
    void release(int directory);

  private:
    bool try_to_take(int directory);
    host_file file_;  // open while the lock is held: a forked process must not share it
};
