/*
 * Turns the results of the file functions into outcome codes, leaving errno for the caller.
 */
#include "base/whole_record.h"

#include <cerrno>

#include "base/is_one_of.h"

file_outcome open_read(const std::string &path, fixed_record &record) {
    const int held = read_file(path, record);
    if (held < 0) return is_one_of(errno, {EIO, EISDIR}) ? file_short_read : file_not_opened;
    // A longer file also fills the record and counts as done; only a shorter one is a short read.
    return static_cast<std::size_t>(held) == record.size() ? file_done : file_short_read;
}

file_outcome open_write(const std::string &path, std::string_view bytes, bool exclusive) {
    errno = exclusive ? create_file(path, bytes) : replace_file(path, bytes);
    if (errno == 0) return file_done;
    return is_one_of(errno, {ENOSPC, EDQUOT, EFBIG, EIO}) ? file_short_write : file_not_opened;
}
