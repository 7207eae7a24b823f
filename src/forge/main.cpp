// dbforge creates the management database of the exchange, repairs it, and shows what is in it.
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <string>

#include "base/host_path.h"
#include "base/regular_file.h"
#include "forge/command_line.h"
#include "forge/crash_report.h"
#include "forge/operations.h"
#include "runtime/start_up.h"

namespace {

// What an interrupted upgrade leaves behind.
void clear_upgrade_leftovers() {
    operationcomposite clean_up(false);
    clean_up.add(std::make_shared<droptable>(std::make_shared<blindprint>(), "UP"));
    clean_up.add(std::make_shared<deletefile>("UPM.dat"));
    clean_up.add(std::make_shared<deletefile>("UPM.idx"));
    clean_up.run();
}

// One dbforge at a time on this host, whoever runs it. The lock ends with the process.
bool take_single_instance_lock() {
    const std::string file = host_path("/tmpd/.dbforge_lock");
    // Not created anew: hosts refuse that for another user's file in a directory that all share.
    int lock = open_regular_file(AT_FDCWD, file, O_WRONLY);
    if (lock < 0 && errno == ENOENT) {
        const mode_t masked = umask(0);  // everybody may take it
        lock = open_regular_file(AT_FDCWD, file, O_WRONLY | O_CREAT, 0666);
        umask(masked);
    }
    if (lock < 0 && errno == EROFS) return true;  // a disk that has failed: what is left is to save the data
    if (lock < 0) {
        std::printf("Can't create lock (%d)\n", errno);
        return false;
    }
    if (lockf(lock, F_TLOCK, 0) != 0) {
        std::printf("dbforge already running\n");
        return false;
    }
    return true;
}

}  // namespace

int main(int argc, char **argv) {
    start_up(argv[0]);
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // results and errors in their order, also in one log
    set_sqlhandler();
    clear_upgrade_leftovers();
    const int status = take_single_instance_lock() ? dispatch_command_line(argc, argv) : 1;
    if (std::fflush(stdout) != 0 || std::ferror(stdout) != 0)
        std::fputs("The output could not be written whole: the disk may be full.\n", stderr);
    return status;
}
