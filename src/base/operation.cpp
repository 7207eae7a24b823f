/*
 * Runs a command through its steps and writes the trace of the chosen classes. run goes from
 * preparation to execution and then to finishing or undoing. trace asks the one tracer of the
 * process, which reads the flags when it is first needed, and drops the line if the class is not
 * chosen. The first line written moves the former logs on, and later lines are appended.
 */
#include "base/operation.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <ctime>
#include <sstream>

#include "base/host_path.h"
#include "base/regular_file.h"

namespace {

constexpr std::size_t longest_flags = 1 << 16;
constexpr char flags_file[] = "/tmpd/operation.flags";
constexpr char log_file[] = "/tmpd/operation.log";
constexpr std::time_t flags_live = 7 * 24 * 3600;
constexpr int kept_logs = 10;

void keep_former_logs(const std::string &log) {
    // From the oldest down, so that .9 replaces .10 before .8 takes the name .9; counting up would
    // carry one log over all the others. Where a log does not exist yet, rename fails and that is
    // ignored.
    for (int i = kept_logs; i > 1; --i)
        std::rename((log + '.' + std::to_string(i - 1)).c_str(), (log + '.' + std::to_string(i)).c_str());
    std::rename(log.c_str(), (log + ".1").c_str());
}

}  // namespace

bool operation::run() {
    // A failed preparation is not undone, so preExecute has to leave nothing behind when it
    // returns false.
    if (!preExecute()) return false;
    if (execute()) {
        postExecute();
        return true;
    }
    unExecute();
    return false;
}

void operation::trace(const char *class_name, const char *format, ...) const {
    operationtracer &tracer = operationtracer::getInstance();
    if (!tracer.isTraced(class_name)) return;
    char text[1024];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    char address[32];
    std::snprintf(address, sizeof address, "$$ this=%p ", static_cast<const void *>(this));
    tracer.write(std::string(address) + class_name + "::" + text);
}

operationtracer::operationtracer() {
    const std::string path = host_path(flags_file);
    const int descriptor = open_regular_file(AT_FDCWD, path, O_RDONLY);
    if (descriptor < 0) return;
    struct stat flags {};
    std::string names(longest_flags, '\0');
    const ssize_t length = fstat(descriptor, &flags) == 0 ? read(descriptor, names.data(), names.size()) : -1;
    close(descriptor);
    if (length < 0 || std::time(nullptr) - flags.st_mtime >= flags_live) return;
    std::istringstream file(names.substr(0, length));
    for (std::string name; file >> name;) classes_.push_back(name);
    // Reached only with a flags file that was read and is less than a week old: without names it
    // chooses every class, whereas a missing file chooses none.
    all_ = classes_.empty();
}

operationtracer &operationtracer::getInstance() {
    static operationtracer tracer;
    return tracer;
}

bool operationtracer::isTraced(const std::string &class_name) const {
    return all_ || std::find(classes_.begin(), classes_.end(), class_name) != classes_.end();
}

void operationtracer::write(const std::string &line) {
    const std::string log = host_path(log_file);
    int flags = O_WRONLY | O_APPEND;
    if (!log_begun_) {
        keep_former_logs(log);
        // The former log has just been renamed, so the name should be free; O_EXCL refuses a file
        // that is there all the same.
        flags |= O_CREAT | O_EXCL;
        log_begun_ = true;
    }
    // Opened for each line: the monitor of open files counts what a command leaves open.
    const int file = open_regular_file(AT_FDCWD, log, flags, 0644);
    if (file < 0) return;
    if (::write(file, line.data(), line.size()) < 0) {
        // A trace that cannot be written must not disturb the command.
    }
    close(file);
}

void print::printFailed() { std::printf("failed "); }
void print::printError(int code) { std::printf("(error=%d)\n", code); }
