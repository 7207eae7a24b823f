/*
 * Tells whether a trunk carries a call of networked distribution and whether that call waits in
 * its queue, and keeps a dated file of trunks whose state does not fit. The questions build on
 * each other: ACD_SetCCDnCaller() finds the record, the validity test adds the entry it names, and
 * the list test adds the in_list flag and writes down faults.
 */
#include "acd/ccdn_trunks.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <ctime>
#include <string>

#include "acd/ccdn.h"
#include "base/host_path.h"
#include "check/system_options.h"
#include "trunks/trunk.h"

namespace {

constexpr int option_call_list_file = 228;

std::string date_line() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    char line[80];
    // strftime() returns the length without the final zero, or 0 if the line did not fit, which
    // gives an empty string.
    return {line, std::strftime(line, sizeof line, "%a %b %e %H:%M:%S %Z %Y\n", &local)};
}

void write_fault(int neqt, const std::string &fault) {
    append_to_call_list_file(formatted("ACD_IsValidCCDnTrunkAndIsInCCDnList : CCDnTrunk %d ", neqt) + fault);
}

}  // namespace

ccdn_caller *ACD_SetCCDnCaller(int neqt) {
    // The parts are tested before zd is read, since a trunk may lack that data.
    const joncteur *trunk = trunk_on(neqt);
    return trunk != nullptr && (trunk->parts & has_trunk_data) != 0 ? trunk->zd.pt_ccdn : nullptr;
}

bool ACD_IsCallerCCDn(int neqt) {
    const ccdn_caller *caller = ACD_SetCCDnCaller(neqt);
    return caller != nullptr && caller->is_ccdn_call;
}

bool ACD_IsValidCCDnTrunk(int neqt) {
    const ccdn_caller *caller = ACD_SetCCDnCaller(neqt);
    return caller != nullptr && ACD_IsValidCCDn(caller->ccdn);
}

bool ACD_IsValidCCDnTrunkAndIsInCCDnList(int neqt) {
    if (!ACD_IsValidCCDnTrunk(neqt)) {
        const terminaison *zone = record_at(tabneph, neqt);
        write_fault(neqt,
                    zone == nullptr ? "is not valid\n" : formatted("is not valid : %d\n", zone->typterm));
        return false;
    }
    const ccdn_caller &caller = *ACD_SetCCDnCaller(neqt);
    // A call out of the list that still names a successor is a contradiction worth writing down;
    // with NextNeqt at -1 the answer is a plain false.
    if (!caller.in_list && caller.NextNeqt != -1)
        write_fault(neqt,
                    formatted("is not in CCDnlist, CCDn = %s\nNextNeqt = %d\n",
                              conv_mcdu_en_char(pt_tab_ccdn[caller.ccdn]->numan).c_str(), caller.NextNeqt));
    return caller.in_list;
}

void ACD_CCDnSuppressCallInCCDnList(int neqt) {
    if (ccdn_caller *caller = ACD_SetCCDnCaller(neqt)) caller->in_list = false;
}

// Everybody may write to /tmp: the name may be a link of either kind, or a pipe that nobody reads.
void append_to_call_list_file(std::string_view text) {
    if (systemOption[option_call_list_file] != 1) return;
    // O_NOFOLLOW makes the opening fail on a symbolic link, and O_NONBLOCK makes it fail on a pipe
    // without a reader instead of waiting for one.
    const int file = open(host_path("/tmp/File_CallInCCDnList.dat").c_str(),
                          O_WRONLY | O_APPEND | O_CREAT | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC, 0644);
    if (file == -1) return;
    struct stat status;
    // A hard link passes O_NOFOLLOW, but shows as a link count above 1.
    if (fstat(file, &status) == 0 && S_ISREG(status.st_mode) && status.st_nlink == 1) {
        const std::string lines = date_line() += text;
        [[maybe_unused]] const ssize_t written = write(file, lines.data(), lines.size());
    }
    close(file);
}
