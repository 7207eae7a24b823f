/*
 * Reads three files of fixed length at start-up and spreads their bytes over the hotel's shared
 * data. init_hot opens each through read_hotel_file, which reports failures, and picks fields by
 * byte offset. Whether DONHOT.dat can be opened decides if there is a hotel record at all; the
 * number ranges and flat rates are filled from their records in either case.
 */
#include "features/hotel.h"

#include <algorithm>
#include <cerrno>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "base/whole_record.h"
#include "check/node_descriptor.h"
#include "check/system_variables.h"

namespace {

constexpr std::uint8_t no_port = 255;

// A file that does not give all of the record is reported.
file_outcome read_hotel_file(const char *name, reported_table file, fixed_record &record) {
    errno = 0;  // stays so for a file that is merely too short
    const file_outcome outcome = open_read(name, record);
    if (const int error = errno; outcome != file_done)
        report_file_error(file, error,
                          outcome == file_not_opened ? file_operation::open : file_operation::read);
    return outcome;
}

BTYRQ_abpqmcdu_TA1D number_at(const fixed_record &file, int offset) {
    BTYRQ_abpqmcdu_TA1D number;
    for (std::uint8_t &digit : number.digits) digit = file.get<std::uint8_t>(offset++);
    return number;
}

// Needs donhotel to be allocated. Bits count from the lowest: a byte 50 of 0x40 sets moc_ghot, bit
// 6, and clears appel_chb, bit 7.
void take_hotel(const fixed_record &file) {
    constexpr int other_ports[] = {44, 62, 69, 70, 71};
    const auto byte = [&](int offset) { return file.get<std::uint8_t>(offset); };
    const auto bit = [&](int offset, int number) { return (byte(offset) >> number & 1) != 0; };
    moc_ghot = bit(50, 6);
    appel_chb = bit(50, 7);
    *donhotel = {
        .text = file.text(0, 40),
        .v24_ordi = byte(45),
        .v_secours = byte(46),
        .justchord = bit(48, 0),
        .justadord = bit(48, 1),
        .etachord = bit(49, 3),
        .arrdepord = bit(50, 3),
        .jusopord = bit(50, 5),
        .mesmevord = bit(51, 6),
        .mesrevord = bit(51, 7),
        .messuitord = bit(52, 0),
        .longjustord = bit(52, 1),
        .all_tickets = bit(52, 3),
        .Nb_Ch_Cli = byte(92),
        .bufsizord = byte(94),
        .ack_time = byte(104),
        .room_codes_reserved = bit(48, 7),
        .other_ports = {},
        .number = number_at(file, 72),
        .voice_mail = number_at(file, 96),
        .prefix_filter_mode = byte(53),
        .marks_rooms = bit(49, 4),
        .other_kind_of_number = bit(93, 3),
    };
    // The order of the offsets fixes the index of a port: byte 62 lands at second_wakeup_port and
    // byte 71 at third_wakeup_port.
    std::transform(std::begin(other_ports), std::end(other_ports), donhotel->other_ports.begin(), byte);
    const auto is_none = [](std::uint8_t port) { return port == no_port; };
    if (isSystemNT() && !std::all_of(donhotel->other_ports.begin(), donhotel->other_ports.end(), is_none)) {
        sgnalinc_WinNT_error("DONHOT.dat", "", "V24 on Hotel not allowed");
        donhotel->other_ports.fill(no_port);
    }
}

}  // namespace

void init_hot() {
    fixed_record hotel(148), ranges(160), rates(64);
    // A file that opens but is too short still creates the record and the shared locks, though
    // take_hotel is then left out. Only a file that cannot be opened leaves donhotel as it was.
    if (const file_outcome outcome = read_hotel_file("DONHOT.dat", "DONHOT.dat", hotel);
        outcome != file_not_opened) {
        donhotel = newtel<hotel_data>();
        if (donhotel == nullptr) return report_no_memory(-1);
        if (outcome == file_done) take_hotel(hotel);
        occupLang = {};
        u_mutexInit(&string_mutex);
        u_mutexInit(&audit_en_cours);
        u_semInit(&cds_en_cours, 1);
        cds_suivant = 1;
    }
    read_hotel_file("TRCHHOT.dat", "TRCHHOT.dat", ranges);
    // A range takes 16 bytes, its lowest number first: range 3 has it at byte 48 and the highest
    // at 56.
    for (int i = 0; i < 10; ++i) tab_sda_cli[i] = {number_at(ranges, 16 * i), number_at(ranges, 16 * i + 8)};
    read_hotel_file("FORFHOT.dat", "FORFHOT.dat", rates);
    for (int i = 0; i < 8; ++i)
        tab_forfait[i] = {rates.get<float>(8 * i), (rates.get<std::uint8_t>(8 * i + 4) & 1) != 0};
}
