/*
 * Reads a small binary settings file, completes it and hands it to s_syst_x25. The changes are
 * made in a local record, and the copy at the end is the one write to the global, so an early
 * return leaves it alone.
 */
#include "datanet/x25/x25_system.h"

#include <algorithm>
#include <cerrno>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "trunks/x25_area.h"

void ini_x25sys() {
    constexpr int older_size = 8, word_at = 4;
    constexpr std::uint32_t values = 0x3FF << 8, are_given = 1 << 27, both_eight = 8 << 8 | 8 << 13;

    fixed_record file(s_syst_x25.bytes.size());
    const int held = read_file("X25SYS.dat", file);
    if (held < 0) return report_file_error("X25SYS.dat", errno, file_operation::open);
    if (held < older_size) return report_file_error("X25SYS.dat", 0, file_operation::read);
    if (held < static_cast<int>(file.size())) {
        // Written to disk before the word at byte 4 is changed, so the two eights reach memory but
        // not the file.
        file.put<std::uint8_t>(older_size, {0xC8, 0x3C, 0x1E, 0x00});
        if (const int error = replace_file("X25SYS.dat", file.bytes()); error != 0)
            return report_file_error(
                "X25SYS.dat", error,
                is_one_of(error, {EACCES, EROFS}) ? file_operation::open : file_operation::write);
    }
    // Both values and bit 27 have to be 0 for the defaults to go in; one value other than 0 leaves
    // the word as it is.
    if (const auto word = file.get<std::uint32_t>(word_at); (word & (values | are_given)) == 0)
        file.put<std::uint32_t>(word_at, word | both_eight | are_given);
    std::ranges::copy(file.bytes(), s_syst_x25.bytes.begin());
}
