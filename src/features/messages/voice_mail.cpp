// Makes the ports of the exchange's voice mail. DONVOLR.dat says of which kind it is; by that the ports are
// virtual, on analog lines that OCTEL names, or on all terminals of the voice-mail boards.
#include "features/voice_mail.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "base/incidents.h"
#include "check/data_file.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/system_variables.h"
#include "features/feature_terminal.h"
#include "features/messages/mail_server_file.h"
#include "hardware/boards/cpu_boards.h"
#include "hardware/coupler.h"
#include "hardware/coupler_kinds.h"
#include "hardware/equipment_ranges.h"
#include "schema/voice_mail.h"

namespace {

// `most_ports` also bounds the port numbers that index the accesses and the channel table.
constexpr int most_ports = 64, most_analog_ports = 16;

// DONVOLR.dat.
namespace at {
// Byte offsets in a record of 88 bytes. `configured` and `settings` share offset 0: the first byte
// of the first setting also tells whether there is a voice mail. The name takes bytes 14 to 29,
// the server 36 to 85.
constexpr int configured = 0, settings = 0, options = 8, parameter = 12, name = 14, ports = 32, flags = 34,
              type = 35, server = 36, end = 88;
}
constexpr int name_capacity = 16, server_capacity = 50;

// Copies the record into the shared data and marks all ports as not yet made. The port count is
// taken as it stands; `limit_ports` bounds it later, on the paths that need it.
void take_file(const fixed_record &file, voice_mail_record &mail) {
    const int type = file.get<std::uint8_t>(at::type);
    const std::bitset<3> flags = file.get<std::uint8_t>(at::flags);
    // A first byte of 0 makes the type unconfigured, while the flags and access kinds below still
    // go by the type in the file.
    mail.type = file.get<std::uint8_t>(at::configured) != 0 ? type : int{voice_mail_unconfigured};
    mail.name = file.text(at::name, name_capacity);
    mail.settings = {file.get<std::int32_t>(at::settings), file.get<std::int32_t>(at::settings + 4)};
    for (std::size_t i = 0; i < mail.options.size(); ++i)
        mail.options[i] = file.get<std::uint8_t>(at::options + i);
    mail.parameter = file.get<std::int16_t>(at::parameter);
    // The bits change places: bit 1 goes to flag 0, bit 0 to flag 2 for a built-in voice mail
    // only, and bit 2 to flag 3. A byte of 5 on a built-in one thus sets flags 2 and 3.
    mail.flags[0] = flags[1];
    mail.flags[2] = flags[0] && type == voice_mail_built_in;
    mail.flags[3] = flags[2];
    mail.access_count = file.get<std::int16_t>(at::ports);
    // -1 means that the port has no terminal; `create_octel_acces` looks for it to find the next
    // port.
    std::ranges::fill(mail.accesses, -1);
    std::ranges::fill(mail.access_kind, type == voice_mail_built_in ? built_in_access : outside_access);
    std::ranges::fill(mail.access_state, access_out_of_service);
}

void limit_ports(int most) {
    // Only ever lowers the count: 80 becomes 64, 8 stays 8. The cast gives `std::min` two
    // arguments of one type.
    sym_dwm->access_count = std::min(sym_dwm->access_count, static_cast<std::int16_t>(most));
}

// False, and reported, without memory.
bool create_terminal(int neqt, std::uint8_t typterm, int port) {
    if (create_feature_terminal(neqt, typterm, port, 0)) return true;
    report_no_memory(-1);
    return false;
}

// A terminal on no board: its equipment number, or -1, which is reported.
int create_virtual_terminal(std::uint8_t typterm, int port = 0) {
    const int neqt = find_terminal_neqt();
    // Only the lack of an equipment number is reported here; `create_terminal` reports its own
    // failure.
    if (neqt < 0) sgnalinc(2, incident_no_resource, 0, 0, -1);
    if (neqt < 0 || !create_terminal(neqt, typterm, port)) return -1;
    fill_adrphy(neqt, nowhere, nowhere, 0, nowhere);
    return neqt;
}

void fill_it_volrin() {
    // Sixteen values are given and the language fills the rest with 0, so ports from 16 on get 0.
    constexpr std::uint8_t channels[most_ports] = {8,  12, 16, 20, 24, 28, 32, 36,
                                                   40, 44, 48, 52, 56, 60, 68, 72};
    for (int port = 0; port < sym_dwm->access_count; ++port)
        it1_local[sym_dwm->accesses[port]] = channels[port];
}

void create_built_in_ports() {
    // Comes first, since the count bounds the indexes into the accesses here and into the channels
    // in `fill_it_volrin`.
    limit_ports(most_ports);
    for (int port = 0; port < sym_dwm->access_count; ++port) {
        sym_dwm->accesses[port] = create_virtual_terminal(voice_mail_access, port);
        // Leaving here also skips `fill_it_volrin`, which would use -1 as an index.
        if (sym_dwm->accesses[port] < 0) return;
    }
    fill_it_volrin();
}

// False, and reported, when there is no such port or no memory.
bool ini_acces_octel(int neqt, int port) {
    // Ports count from 0, so 63 is the last one accepted and 64 is reported.
    if (port >= most_ports) {
        sgnalinc_trad(incident_not_enough_accesses, "Reboot after deletion of board");
        return false;
    }
    if (!create_terminal(neqt, voice_mail_access, port)) return false;
    // Noted only once the terminal exists, so a failed port keeps its -1.
    sym_dwm->accesses[port] = neqt;
    return true;
}

struct placed_board {
    int crystal, coupler, kind;
};

// The order, by crystal and then by coupler, settles the port numbers that `init_acces_octelhi`
// hands out.
template <class Test>
std::vector<placed_board> boards_whose_kind(Test test) {
    std::vector<placed_board> boards;
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal)
        for (int coupler = 0; coupler <= last_board_position; ++coupler)
            if (const int kind = varcpl_rout[crystal][coupler].type_cpl; test(kind))
                boards.push_back({crystal, coupler, kind});
    return boards;
}

void report_mixed_boards() { sgnalinc(2, incident_w148_wrong_type, 0, -1, -1); }

// The boards of one voice mail are of one kind, but for these pairs. Its rows may mix the second pair too.
int board_family(int kind) { return value_of(kind, {{{78, 79}, 78}}, kind); }
// Kind 38 counts as 37 here, whereas `board_family` leaves it 38; 79 still gives 78 through the
// default.
int row_family(int kind) { return value_of(kind, {{{37, 38}, 37}}, board_family(kind)); }

// A port on every terminal of every voice-mail board.
void init_acces_octelhi() {
    const std::vector<placed_board> boards = boards_whose_kind(has_voice_mail_ports);
    int ports = 0;
    for (const auto &[crystal, coupler, kind] : boards) {
        // Each board is compared with the first one found. A board of another family ends the step
        // before the count and the type are set; ports made until then remain.
        if (board_family(kind) != board_family(boards.front().kind)) return report_mixed_boards();
        const cpl_param *board = varcpl[crystal][coupler].pt_param;
        for (int terminal = 0; board != nullptr && terminal <= board->last_term; ++terminal) {
            const int neqt = equipment_in_range(crystal, coupler, 0, terminal);
            // A terminal without equipment is passed over and uses up no port number, so the ports
            // stay consecutive.
            if (neqt >= 0 && !ini_acces_octel(neqt, ports++)) return;
        }
    }
    // Without any port, the count and the types stay as they were.
    if (ports == 0) return;
    // The number of terminals found replaces the count from the file.
    sym_dwm->access_count = static_cast<std::int16_t>(ports);
    octel_voice_mail_type = octel_on_boards;
    if (sym_dwm->type == voice_mail_unconfigured) sym_dwm->type = voice_mail_octel;
}

// The rows of OCTEL say where the ports are. The first that names a fitting board decides for all: on analog
// lines each row is a port; voice-mail boards get theirs afterwards.
class octel_rows {
  public:
    // False when the step ends here.
    bool load() {
        // The counter doubles as the number of the next port, so it must start at 0.
        nb_octel_volrin = 0;
        const auto name_row = [&] {
            sgnalinc_longjmp("OCTEL", "rack", row_.rack,
                             {{"board", row_.board}, {"terminal", row_.terminator}});
        };
        const auto load_row = [&] {
            // Further rows are accepted but make nothing. The first analog row may have lowered
            // the count: with 20 in the file, rows after the sixteenth port are passed over.
            if (nb_octel_volrin >= sym_dwm->access_count) return true;  // all ports are there
            failed_ = !take_row();
            return !failed_;
        };
        // Either a negative answer from `load_rows` or a refused row ends the step.
        return load_rows(row_, "OCTEL", load_row, name_row) >= 0 && !failed_;
    }

  private:
    bool take_row() {
        const int kind = varcpl_rout[row_.rack][row_.board].type_cpl;
        // A row on any other board is passed over and does not settle the family.
        if (kind != cpl_z && !is_voice_mail_kind(kind)) return true;
        // Done once, by the first fitting row. The limit for analog lines is set before this row
        // gets its port.
        if (!family_) {
            family_ = row_family(kind);
            octel_voice_mail_type = kind == cpl_z ? octel_on_analog_lines : octel_on_boards;
            if (kind == cpl_z) limit_ports(most_analog_ports);
        }
        if (row_family(kind) != *family_) {
            report_mixed_boards();
            return false;
        }
        // On a voice-mail board -1 is chosen on purpose: the row has settled the type, and
        // `init_acces_octelhi` makes the ports.
        const int neqt = kind == cpl_z ? equipment_in_range(row_.rack, row_.board, 0, row_.terminator) : -1;
        if (neqt < 0) return true;
        if (!ini_acces_octel(neqt, nb_octel_volrin)) return false;
        // Raised only after success, so the counter equals the number of ports made.
        ++nb_octel_volrin;
        return true;
    }

    octel_table row_;
    // Empty until a fitting row is met.
    std::optional<int> family_;
    bool failed_ = false;
};

void create_server_ports() {
    // These boards only decide whether there is something to do or report; `init_acces_octelhi`
    // makes its own choice with `has_voice_mail_ports`.
    const std::vector<placed_board> boards = boards_whose_kind([](int kind) { return kind == cpl_owu; });
    int coupler;
    // `coupler` has a value only when the call answers true, so it is used in this branch alone.
    if (data_for_monitel.rtsig && typeVoiceMail_Is_W124IV(&coupler)) {
        create_Embeded_acces(0, coupler);
        if (!boards.empty()) sgnalinc(2, incident_w148_wrong_type, 0, boards[0].crystal, boards[0].coupler);
    } else if (!boards.empty()) {
        init_acces_octelhi();
    }
}

void create_outside_ports() {
    // A suitable processor board wins over the configured type and over the rows of OCTEL.
    if (int coupler; typeVoiceMail_Is_W124IV(&coupler)) return create_W124IV_acces(0, coupler);
    // This type without such a board gets no ports.
    if (sym_dwm->type == voice_mail_w124iv) return;
    // Must precede `load`, which compares its port counter with the count.
    limit_ports(most_ports);
    // Also reached when no row named a fitting board, as the type is then not set to analog lines
    // by the rows.
    if (octel_rows().load() && octel_voice_mail_type != octel_on_analog_lines) init_acces_octelhi();
}

}  // namespace

// Looks on crystal 0 only and takes the first processor board whose equipment entry is in use.
// `*coupler` is written only when the answer is true.
bool typeVoiceMail_Is_W124IV(int *coupler) {
    for (int position = 0; position <= last_board_position; ++position) {
        const coupleur_rout &place = varcpl_rout[0][position];
        // The index is tested before it is used in `tabeqt`, as it may be negative.
        if (place.type_cpl != cpl_cpu || place.ind_eqt_cpl < 0 || tabeqt[place.ind_eqt_cpl] < 0) continue;
        *coupler = position;
        return true;
    }
    return false;
}

void create_octel_acces(int neqt) {
    if (sym_dwm == nullptr) return;
    // Takes the lowest port without a terminal; when there is none, the result is the size of the
    // array.
    const int port = static_cast<int>(std::ranges::find(sym_dwm->accesses, -1) - sym_dwm->accesses.begin());
    const bool has_port = port < most_ports;
    // The terminal is made even when all ports are taken, but then with type 0 and port 0.
    if (!create_feature_terminal(neqt, has_port ? voice_mail_access : 0, has_port ? port : 0, 0))
        return sgnalinc_newtel("HARDCONF", "pointer", "pt.sym_octel");
    if (has_port) {
        sym_dwm->accesses[port] = neqt;
        sym_dwm->access_kind[port] = outside_access;
        sym_dwm->access_state[port] = access_out_of_service;
    }
    // The first terminal made while the type is unknown drops the count from the file. With 8 in
    // the file, the count is 1 after this call and 2 after the next.
    if (octel_voice_mail_type == octel_unknown) {
        sym_dwm->access_count = 0;
        octel_voice_mail_type = octel_on_boards;
    }
    if (octel_voice_mail_type == octel_on_boards) ++sym_dwm->access_count;
}

void inivolrin() {
    ktxa_minor_version_W148 = 0;
    fixed_record file(at::end);
    // Anything but a whole record ends the step before `sym_dwm` is set.
    if (read_data_file("DONVOLR.dat", "DONVOLR.dat", file) != extent::whole) return;
    sym_dwm = newtel<voice_mail_record>();
    if (sym_dwm == nullptr) return sgnalinc_newtel("DONVOLR.dat", "pointer", "sym_dwm");
    // Must come before any terminal is made, since the helpers read the count and store the ports
    // in this record.
    take_file(file, *sym_dwm);
    if (isSystemNT() && !isMevoCompatibleNT(sym_dwm->type))
        sgnalinc_WinNT_error("TABMEVO", "", "This Mevo is not allowed on NT", {{"mevo", sym_dwm->type}});

    for (std::int32_t &neqt : sym_dwm->virtual_accesses) {
        // Stored through the reference, so a failure leaves -1 in the record, and the ports are
        // not made either.
        neqt = create_virtual_terminal(phantom_terminal);
        if (neqt < 0) return;
    }
    // Boards already known to carry the ports settle a type that the file left open, before the
    // branches below test it.
    if (sym_dwm->type == voice_mail_unconfigured && octel_voice_mail_type == octel_on_boards)
        sym_dwm->type = voice_mail_octel;

    // Any type but the two named here takes the last branch, an unconfigured one included.
    if (sym_dwm->type == voice_mail_built_in) {
        create_built_in_ports();
    } else if (sym_dwm->type == voice_mail_embedded) {
        create_server_ports();
        update_mail_server_file(sup_blank(file.text(at::server, server_capacity).c_str()));
    } else {
        create_outside_ports();
    }
}
