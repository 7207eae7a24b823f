// The text files of the exchange and of its host, read whole. The paths are the exchange's own.
#pragma once

#include <optional>
#include <sstream>
#include <string>

// Nothing when the file cannot be read to its end, or is far too long to be one of them (EFBIG); errno is
// then ENOENT only for one that is not there.
std::optional<std::string> read_text_file(const std::string &path);

// For a reader to whom a file that cannot be read is as good as an empty one.
std::istringstream text_or_empty(const std::string &path);
