// Reads ATM_ICL.cfg; crystal_links.cpp sets its links up.
#include <cerrno>
#include <cstdarg>
#include <cstdio>
#include <span>

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/text_file.h"
#include "check/dimensions.h"
#include "datanet/atm/port_setup.h"
#include "datanet/atm_files/crystal_links.h"
#include "hardware/equipment.h"

namespace {

constexpr std::string_view keywords[] = {"INTa",     "INT2a",        "KX2a", "INTb", "INT2b",
                                         "INT2c",    "KX2b",         "CR",   "CPL",  "Port_E1",
                                         "Port_SDH", "ATM_Backbone", "VP",   "VC"};

// No board below has type 0, so it cannot be taken for a real one.
constexpr int any_type = 0;
struct int_board {
    std::string_view name;
    int type;
    int E1_ports;   // of a main board
    int main_type;  // that a remote board works with
};
// E1_ports is also the number of channels that each side must name.
constexpr int_board main_boards[] = {
    {"INTa", 7, 4, any_type}, {"INT2a", 40, 4, any_type}, {"KX2a", 55, 1, any_type}};
constexpr int_board remote_boards[] = {
    {"INTb", 8, 0, 7}, {"INT2b", 41, 0, 40}, {"INT2c", 42, 0, any_type}, {"KX2b", 56, 0, 55}};

// One link while it is read. Every function answers false at a fault that ends the file.
class link_reader {
  public:
    explicit link_reader(atm_keyword_scanner &file) : file_(file) {}

    // The parts are read in the order of the file, and `&&` stops at the first fault. The main
    // board must come first, since the E1 ports, channels and remote board of the link are
    // measured against it. A lost link is read to its end and answers true, so the file goes on
    // without it.
    bool read_and_set_up() {
        t_half_link &main = link_.main, &remote = link_.remote;
        const bool complete = read_main_board() && read_E1(main) && read_sdh(main) &&
                              file_.take("ATM_Backbone") && read_sdh(remote) && read_E1(remote) &&
                              read_remote_board();
        if (complete && !is_lost_) iniAtmIclLink(link_);
        // A refused link has already had its own message.
        if (!complete && !is_refused_) file_.report_syntax_error();
        return complete;
    }

  private:
    // The format is argument 2 because the hidden `this` counts as the first.
    [[gnu::format(printf, 2, 3)]] void report(const char *format, ...) const {
        std::va_list values;
        va_start(values, format);
        std::vfprintf(stderr, format, values);
        va_end(values);
        std::fprintf(stderr, " at line %d\n", file_.line());
    }
    bool refuse() {
        is_refused_ = true;
        return false;
    }

    // The limit itself is out of range. A bad number is reported but answers true, because the
    // syntax is sound; read_place then marks the link as lost.
    bool read_number(std::string_view keyword, const char *shown, int limit, int &number) {
        std::int64_t value = 0;
        if (!file_.take_assignment(keyword, value)) return false;
        number = static_cast<int>(value);
        if (number < 0 || number >= limit) report("Bad %s value = %d", shown, number);
        return true;
    }

    bool read_place(board_of_link &place) {
        if (!read_number("CR", "CRystal", last_crystal + 1, place.crystal) ||
            !read_number("CPL", "CPL", last_coupler + 1, place.coupler))
            return false;
        // `|=` keeps the mark from an earlier place.
        is_lost_ |= !OK_index_varcpl(place.crystal, place.coupler);
        return true;
    }

    // Taking the name moves the scanner on, so the place is read next. Null means that no name
    // fitted or that the place was wrongly written.
    const int_board *read_board(std::span<const int_board> boards, t_half_link &half) {
        for (const int_board &board : boards)
            if (file_.take(board.name)) {
                half.int_type = board.type;
                return read_place(half.int_board) ? &board : nullptr;
            }
        return nullptr;
    }

    bool read_main_board() {
        main_board_ = read_board(main_boards, link_.main);
        return main_board_ != nullptr;
    }

    bool read_remote_board() {
        const int_board *board = read_board(remote_boards, link_.remote);
        if (board == nullptr) return false;
        // INT2b, for one, needs a main board of type 40, so after INTa, type 7, it is refused;
        // INT2c goes with each of them.
        if (is_one_of(board->main_type, {any_type, main_board_->type})) return true;
        report("Incompatible INTb type=%d (INTa type=%d)", board->type, main_board_->type);
        return refuse();
    }

    bool read_E1(t_half_link &half) {
        constexpr int E1_ports = 8;
        atm_range ports;
        if (!file_.take("Port_E1") || !file_.take_range(ports) || !read_place(half.E1_board)) return false;
        half.first_E1 = static_cast<int>(ports.low);
        half.last_E1 = static_cast<int>(ports.high);
        // A negative first port alone loses just this link, while a last port of 8 or more also
        // ends the file.
        if (ports.low < 0 || ports.high >= E1_ports) {
            report("Out of range E1 port range %d .. %d", half.first_E1, half.last_E1);
            is_lost_ = true;
        }
        if (ports.high >= E1_ports) return refuse();
        // With INTa, 0 .. 3 has width 3 and so four ports, which fits; 0 .. 4 has five and is
        // refused.
        if (ports.width() + 1 == main_board_->E1_ports) return true;
        report("Number of Port_E1=%d incompatible with INT board type=%d",
               static_cast<int>(ports.width() + 1), main_board_->type);
        return refuse();
    }

    bool read_sdh(t_half_link &half) {
        if (!file_.take("Port_SDH") || !read_place(half.sdh_board) || !file_.take_channels(half.vp, half.vc))
            return false;
        const bool has_circuits = half.vc.low != not_given;
        // An open range is completed on the remote side alone, as the main side has been read by
        // then. With VC=40..43 on the main side, a remote "VC=32.." becomes 32..35.
        if (&half == &link_.remote) {
            if (half.vp.high == not_given) half.vp.high = half.vp.low + link_.main.vp.width();
            if (has_circuits && half.vc.high == not_given) half.vc.high = half.vc.low + link_.main.vc.width();
        }
        const auto count = [](const atm_range &range) {
            // Cut to int first, so that the product of two counts fits into 64 bits.
            return std::int64_t{static_cast<int>(range.width() + 1)};
        };
        // VP=0 with VC=32..35 makes 1 * 4 channels; VP=4..7 without circuits makes 4 * 1.
        const std::int64_t channels = count(half.vp) * (has_circuits ? count(half.vc) : 1);
        if (channels == main_board_->E1_ports) return true;
        report("Number of VCs=%d not compatible with number of Port_E1=%d", static_cast<int>(channels),
               main_board_->E1_ports);
        return refuse();
    }

    // Shared by successive readers, so each goes on where the last one stopped.
    atm_keyword_scanner &file_;
    t_Ilink link_;
    const int_board *main_board_ = nullptr;
    bool is_lost_ = false;     // it names what there cannot be
    bool is_refused_ = false;  // its parts do not fit, which has been reported
};

}  // namespace

int atmIclLoad(const std::string &path) {
    const std::optional<std::string> content = read_text_file(path);
    if (!content) {
        // A missing file is not reported, as a system need not have links; the answer is -1 all
        // the same.
        if (errno != ENOENT) report_file_error("ATM_ICL.cfg", errno, file_operation::open);
        return -1;
    }
    for (atm_keyword_scanner file(*content, keywords); !file.at_end();)
        if (!link_reader(file).read_and_set_up()) return -1;
    return 0;
}

void ini_atm_ilink() {
    atmIclLoad("ATM_ICL.cfg");
    // Runs whatever the load answered, even without a file.
    open_connections_over_links();
}
