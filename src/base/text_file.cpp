/*
 * Reads a whole text file by trying ever larger buffers until one is not filled.
 */
#include "base/text_file.h"

#include <cerrno>

#include "base/fixed_file.h"

std::optional<std::string> read_text_file(const std::string &path) {
    constexpr std::size_t usual = 16 << 10, large = 256 << 10,
                          most = 4 << 20;  // bytes; a device may have no end
    for (const std::size_t room : {usual, large, most}) {
        fixed_record file(room);
        const int held = read_file(path, file);
        if (held < 0) return std::nullopt;
        // A full buffer may hide a rest, so only a shorter read proves the end; exactly 4 MiB thus
        // fails too.
        if (static_cast<std::size_t>(held) < room) return std::string(file.bytes().substr(0, held));
    }
    errno = EFBIG;
    return std::nullopt;
}

std::istringstream text_or_empty(const std::string &path) {
    return std::istringstream(read_text_file(path).value_or(""));
}
