#include "runtime/start_up.h"

#include <fcntl.h>
#include <unistd.h>

#include <csignal>

#include "runtime/krv_sigsegv.h"
#include "runtime/patch_loader.h"
#include "runtime/process_kind.h"

void occupy_closed_streams() {
    int lowest_free;
    do lowest_free = open("/dev/null", O_RDONLY);
    while (lowest_free >= 0 && lowest_free <= STDERR_FILENO);
    if (lowest_free >= 0) close(lowest_free);
}

void start_up(const char *program_path) {
    occupy_closed_streams();
    std::signal(SIGCHLD, SIG_DFL);  // where it is ignored, nobody learns how a program has ended
    if (this_process == process_kind::multi)
        krv_sigsegv_multiDeclared_constructor();
    else
        krv_sigsegv_monoDeclared_constructor();
    __init_patch(program_path);
}
