/*
 * Works out which serial ports this host has, gives them their device paths, and ties them to data
 * terminals or data applications. ini_v24_port reads the whole configuration first; for a port
 * that is present it then cuts out the record, stores the path and lets attach resolve the number.
 * The port number alone decides the kind of board, through the ranges that the constants begin.
 */
#include "datanet/data/v24_ports.h"

#include <cerrno>
#include <string>

#include "attendant/attendant_lines.h"
#include "base/fixed_file.h"
#include "base/incidents.h"
#include "check/node_descriptor.h"
#include "datanet/data/keyed_tables.h"
#include "datanet/data_terminals.h"
#include "hardware/boards/board_creation.h"
#include "translator/number_classes.h"

namespace {

constexpr int record_size = 132, upper_case_at = 0, attached_at = 1, terminal_at = 2, application_at = 121;

// The first port of each kind. Those of the CPU come before them all.
constexpr int first_on_serial_board = 4, first_on_uq2 = 15, first_on_uvra = 42, first_remote = 45;

bool is_present(int port) {
    if (port >= first_remote) return true;
    if (isSystemNT()) return false;
    // From 42 on either board will do: port 30 needs UQ2_pres, port 43 is there with UQ2_pres or
    // UVRA_pres.
    if (port >= first_on_uq2) return UQ2_pres || (port >= first_on_uvra && UVRA_pres);
    return port < first_on_serial_board || SPB_board_pres;
}

std::string device_of(int port) {
    constexpr int of_remote_board = 32;
    // Remote ports come 32 to a board, and both numbers start at 1: port 77 is remote 32, which
    // gives /dev/rv24/b2/tty1.
    if (const int remote = port - first_remote; remote >= 0)
        return formatted("/dev/rv24/b%d/tty%d", remote / of_remote_board + 1, remote % of_remote_board + 1);
    if (port >= first_on_uq2) return formatted("/dev/uq2tty%02d", port - first_on_uq2 + 1);
    if (port >= first_on_serial_board) return formatted("/dev/ttyqlm%02da", port - first_on_serial_board + 1);
    return formatted("/dev/ttyS%d", port);
}

// The data terminal or application of a port, which learns of it; -1 for none.
std::int16_t attach(int port, std::string_view record) {
    constexpr std::size_t longest_number = 10;
    // The copy gives the text the end that c_str needs, which a piece of a record lacks.
    const auto number_at = [&](int place) { return std::string(record.substr(place, longest_number)); };
    const bool is_attached = record[attached_at] != 0,
               serves_application = port >= first_on_uq2 && port < first_remote;
    std::int16_t found = -1;
    // Ports 15 to 44 serve applications when byte 1 is zero, the others terminals when it is not.
    // The other two pairings leave -1.
    if (is_attached && !serves_application && mcdu_DC_local(number_at(terminal_at).c_str(), &found)) {
        if (data_device *terminal = record_at(ptdata, found))
            terminal->zd.v24_port = static_cast<std::int16_t>(port);
    } else if (!is_attached && serves_application &&
               mcdu_datappl(number_at(application_at).c_str(), &found)) {
        if (pttabdatappli.contains(found)) pttabdatappli[found].connection_id = 0;
    }
    return found;
}

}  // namespace

void ini_v24_port() {
    tab_cpu_qlm_com = {};
    fixed_record file((tab_cpu_qlm_com.highest() + 1) * record_size);
    const int held = read_file("V24_CONFIG.dat", file);
    if (held < 0) return report_file_error("V24_CONFIG.dat", errno, file_operation::open);
    // A short file would leave ports without a record, so it is refused before a port is filled.
    if (held < static_cast<int>(file.size()))
        return report_file_error("V24_CONFIG.dat", 0, file_operation::read);

    for (int port = 0; tab_cpu_qlm_com.contains(port); ++port) {
        if (!is_present(port)) continue;
        const std::string_view record = file.bytes().substr(port * record_size, record_size);
        std::string device = device_of(port);
        set_v24_path(device, record[upper_case_at] != 0);
        tab_cpu_qlm_com[port] = device;
        tab_gtna.gtna_channels[port].nlg_tn = attach(port, record);
    }
}
