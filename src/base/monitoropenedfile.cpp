/*
 * Counts the open descriptors of the process by asking for the flags of each number from 0 to 255,
 * and keeps the count between calls. When the count has grown, the rollback runs and a second
 * count decides between WARNING and ERROR.
 */
#include "base/monitoropenedfile.h"

#include <fcntl.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>

namespace {

constexpr int highest_descriptor = 255;

int count_open_files() {
    const bool named = std::getenv("MONITOROPENEDFILE_DEBUG") != nullptr;
    int count = 0;
    for (int file = 0; file <= highest_descriptor; ++file) {
        if (fcntl(file, F_GETFD) < 0) continue;
        ++count;
        if (!named) continue;
        char name[256];
        const ssize_t length = readlink(("/proc/self/fd/" + std::to_string(file)).c_str(), name, sizeof name);
        std::printf("MOF_DEBUG > %d %.*s\n", file, length < 0 ? 0 : static_cast<int>(length), name);
    }
    return count;
}

}  // namespace

void monitoropenedfile::monitor(bool final) {
    if (former_ >= 0 && !every_call_ && !final) return;
    int now = count_open_files();
    if (former_ >= 0 && now > former_) {
        rollback_();
        const int left = count_open_files();
        std::printf("OPENED FILE MONITORING %s%d files were open, then %d, after a rollback %d\n",
                    left > former_ ? "ERROR\a\n" : "WARNING\a\n", former_, now, left);
        // What the rollback left open becomes the new level, so the same files are not reported
        // again.
        now = left;
    }
    former_ = now;
}
