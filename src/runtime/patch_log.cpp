#include "runtime/patch_log.h"

#include <unistd.h>

#include <cstdarg>
#include <cstdio>
#include <ctime>

#include "base/call_server.h"
#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/regular_file.h"

namespace {

constexpr int event_group = 106, event_group_key = 2, event_message_kind = 6;

bool traced = false;
port_address event_destination;

std::string log_path() { return patch_directory + "patcher.log"; }

[[gnu::format(printf, 2, 0)]] void log_line(bool is_error, const char *format, va_list arguments) {
    char text[1024];
    std::vsnprintf(text, sizeof text, format, arguments);
    if (is_error) std::fputs(text, stderr);

    const int file = open_regular_file(AT_FDCWD, host_path(log_path()), O_WRONLY | O_APPEND | O_CREAT, 0644);
    if (file < 0) {
        std::perror(("error opening " + log_path()).c_str());
        return;
    }
    char now[32];
    const std::time_t seconds = std::time(nullptr);
    dprintf(file, "patcher %.24s - %s(%d) - %s", ctime_r(&seconds, now), patched_program.c_str(), getpid(),
            text);
    close(file);
}

void krv_Kernel_Send(const fixed_record &message) {
    const int status = ipcSend({.body = message.bytes()}, ipc_default_source, event_destination);
    if (status < 0)
        std::fprintf(stderr, "patcher : krv_Kernel_Send (%d): bad ipcSend, status=%d\n", event_message_kind,
                     status);
}

}  // namespace

void look_at_trace_switch() {
    traced = access(host_path(patch_directory + patched_program + ".dotrace").c_str(), R_OK) == 0;
}

void log_progress(const char *format, ...) {
    if (!traced) return;
    va_list arguments;
    va_start(arguments, format);
    log_line(false, format, arguments);
    va_end(arguments);
}

void log_error(const char *format, ...) {
    va_list arguments;
    va_start(arguments, format);
    log_line(true, format, arguments);
    va_end(arguments);
}

void rotate_patch_log() {
    const std::string log = host_path(log_path()), first = log + ".1", second = log + ".2";
    if (access(log.c_str(), F_OK) != 0) return;
    unlink(second.c_str());
    std::rename(first.c_str(), second.c_str());
    std::rename(log.c_str(), first.c_str());
}

void prepare_event_destination() {
    const auto succeeds = [](const char *call, int status) {
        if (status < 0) log_error("Group_Initialize (%d): bad %s, status=%d\n", event_group, call, status);
        return status >= 0;
    };
    port_address group;
    if (succeeds("grpAllocate", grpAllocate(event_group, &group, event_group_key)) &&
        succeeds("ipcTarget", ipcTarget(&event_destination, group, 0)))
        succeeds("uiSite", uiSite());
}

void send_patch_event(patch_event event) {
    constexpr std::uint16_t size = 40, header_size = 12;
    constexpr std::size_t event_at = 22, name_at = 24;
    fixed_record message(size);
    message.put<std::uint16_t>(2, size);
    message.put<std::uint8_t>(4, {event_message_kind, 98, 255, 255, 255, 255, 5});
    message.put<std::uint16_t>(header_size, {size - header_size, event_message_kind, 9, 0, 2});
    message.put<std::uint16_t>(event_at, {static_cast<std::uint16_t>(event), 0, 0xFFFF, 0xFFFF, 0xFFFF});
    (patched_program + '\0').copy(message.data() + name_at, size - name_at);
    krv_Kernel_Send(message);
}
