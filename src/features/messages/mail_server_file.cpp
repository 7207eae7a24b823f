#include "features/messages/mail_server_file.h"

#include <unistd.h>

#include <cerrno>
#include <map>
#include <sstream>
#include <utility>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/host_table.h"
#include "base/process.h"
#include "base/settings.h"
#include "base/text.h"
#include "base/text_file.h"
#include "base/trace.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "datanet/host_addresses.h"
#include "features/voice_mail.h"
#include "hardware/coupler.h"

namespace {

const std::string path = "/KRV3data/mao/owu.cfg";
const std::string arrived = path + ".sent";  // the lines that the server has; others while that is unknown

std::map<std::string, std::string> values_in_file() {
    std::map<std::string, std::string> values;
    std::istringstream file = text_or_empty(path);
    for (std::string line; std::getline(file, line);)
        if (const std::size_t sign = line.find('='); sign != line.npos)
            values[line.substr(0, sign)] = line.substr(sign + 1);
    return values;
}

// A loopback address would lead another host to itself.
bool is_real(const std::string &address) { return !address.empty() && !address.starts_with("127."); }

// An exchange's host table gives "localhost" the CPU's address. Where that is a loopback address, the CPU's
// own name counts if it has a better one.
std::string address_to_announce(const std::string &of_localhost) {
    const std::string own = address_of_this_cpu();
    return !is_real(of_localhost) && is_real(own) ? own : of_localhost;
}

// The board that stands for the server, where there is one.
void keep_with_board(const std::string &server) {
    constexpr int voice_mail_crystal = 18, ipv4 = 4;
    zdip_cpl *board = varcpl.contains(voice_mail_crystal) ? varcpl[voice_mail_crystal][0].pt_ip : nullptr;
    if (board == nullptr) return;
    board->address.Init(ipv4);
    board->address.assign_str(server.c_str());
}

bool succeeds(const setting &program, std::vector<std::string> arguments,
              std::chrono::seconds limit = std::chrono::seconds(10)) {
    arguments.insert(arguments.begin(), program.value());
    return run_program(program.value(), arguments,
                       {.time_limit = limit, .purpose = "to bring owu.cfg to the voice-mail server"}) == 0;
}

void send_file(const std::string &server, const std::string &text) {
    constexpr std::chrono::seconds patience_with_probe{3};  // every check asks a server that is down
    const std::string login = mail_server_account.value() + "@" + server;
    if (isIPv4address(server.c_str(), false) &&
        succeeds(probe_program, {"-c", "1", "-i", "2", server}, patience_with_probe) &&
        succeeds(remote_copy_program, {host_path(path), login + ":" + path}) &&
        succeeds(remote_shell_program, {login, "chown", mail_server_file_owner.value() + ":tel", path, "&&",
                                        "chmod", "644", path})) {
        replace_file(arrived, text);
        unlink(host_path(path + ".unsent").c_str());  // an earlier version's sign that it had not arrived
    }
}

}  // namespace

void update_mail_server_file(const std::string &server_name) {
    if (server_name.empty()) return;
    std::string loopback, server;
    GetIPAddressFromName("localhost", loopback);
    std::string local = address_to_announce(loopback);
    if (local.empty() || GetIPAddressFromName(server_name, server) != 0) return;
    for (const std::string &text : {local, server_name, server}) Trace("%s", text.c_str());
    owu_status = server == local || !is_real(server) ? owu_here : owu_elsewhere;
    if (SCSWorking || !was_read_whole("SCSADDR")) return;  // a passive call server keeps the exchange's file

    std::string twin = address_of_twin_cpu();
    const bool has_twin = data_for_monitel.duplicated_cpu || !was_read_whole("HARDCONF");
    const bool needs_file = !is_real(local) || (has_twin && !is_real(twin));
    if (needs_file && !read_text_file(path) && errno != ENOENT) return;

    // What the host table cannot tell stays as the file has it; in one from the twin CPU, the two are the
    // other way round. To a server on this host a loopback address is right, and the file's may be outdated.
    std::map<std::string, std::string> in_file = values_in_file();
    const auto kept = [&](const char *name) { return sup_blank(in_file[name].c_str()); };
    std::string own = kept("callserver1"), other = kept("callserver2");
    if ((is_real(own) && own == twin) || (is_real(other) && other == local)) std::swap(own, other);
    if (!is_real(local) && is_real(server) && is_real(own) && own != twin) local = own;
    if (!is_real(twin)) twin = has_twin && is_real(other) && other != local ? other : "";
    if (server == local) owu_status = owu_here;
    if (!is_real(server) && kept("owu") == local) server = local;
    if (in_file["owu"] != server) keep_with_board(server);

    const std::pair<const char *, std::string> wanted[] = {
        {"callserver1", local}, {"callserver2", twin}, {"owu", server}};
    std::string text;
    bool is_right = true;
    for (const auto &[name, value] : wanted) {
        is_right = is_right && in_file[name] == value;
        if (!value.empty()) text.append(name).append("=").append(value).append("\n");
    }
    // Where the disk has no room to note what has arrived, every check would send the file again.
    const bool is_sent = owu_status == owu_elsewhere && is_real(local) &&
                         (!is_right || read_text_file(arrived) != text) &&
                         replace_file(arrived, "unknown\n") == 0;
    if (!is_right && replace_file(path, text) != 0) return;
    if (is_sent) send_file(server, text);
}
