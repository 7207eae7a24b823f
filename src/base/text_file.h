// Text files, read whole. The path is the exchange's own (host_path is applied inside).
#pragma once

#include <optional>
#include <string>

// Nothing when the file cannot be read to its end; errno is then ENOENT only for one that is not there.
std::optional<std::string> read_text_file(const std::string &path);
