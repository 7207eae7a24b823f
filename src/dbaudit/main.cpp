// dbaudit: loads a management database as the exchange does at start-up and prints
// whatever the exchange stumbles over.
//
//   dbaudit [TRACE] [NOCNULOG] [fct=<loader>]
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "base/crash_guard.h"
#include "base/host_path.h"
#include "base/large_pages.h"
#include "base/remanent_table.h"
#include "check/row_guard.h"
#include "check/switches.h"
#include "dbaudit/walker.h"
#include "runtime/start_up.h"

namespace {

void read_environment() {
    longJumpKernel::allowingJump = access(host_path("/tmpd/initrem.nojmp").c_str(), F_OK) != 0;
    longJumpKernel::jumpTrace = std::getenv("INITREM_JUMP_TRACE") != nullptr;
    initona_trace = std::getenv("INITREM_INITONA") != nullptr;
}

// Other words are ignored.
void read_word(std::string_view word) {
    constexpr std::string_view function_word = "fct=";
    if (word == "TRACE") {
        trace = true;
    } else if (word == "NOCNULOG") {
        check_nulog = false;
    } else if (word.starts_with(function_word) && word.size() > function_word.size()) {
        constexpr std::size_t longest_name = 39;
        word.remove_prefix(function_word.size());
        trace_fct = true;
        fct_name = word.substr(0, word.find_first_of(" \t\n\v\f\r")).substr(0, longest_name);
    }
}

}  // namespace

int main(int argc, char **argv) {
    start_up(argv[0]);
    if (getuid() == 0) {
        std::fputs("dbaudit called from root...Permission denied", stdout);
        return 1;
    }
    if (!works_on_one_host()) return 1;
    read_environment();
    std::fputs("Data base checking in progress ...\n/", stdout);
    for (int i = 1; i < argc; ++i) read_word(argv[i]);

    prepare_large_pages();
    install_fault_handlers();
    parcours_init(function_list());

    // A report that did not reach its reader must not pass for a clean database.
    if (std::fflush(stdout) != 0 || std::ferror(stdout) != 0) {
        std::perror("dbaudit: standard output");
        return 1;
    }
}
