// A record that is a file of its own, with the outcome as the management's codes. fixed_file.h does the work
// and says more; errno tells why a file could not be had.
#pragma once

#include <string>
#include <string_view>

#include "base/fixed_file.h"

enum file_outcome { file_done = 0, file_not_opened = 880, file_short_read = 881, file_short_write = 882 };

// Fills the whole record from the start of the file.
file_outcome open_read(const std::string &path, fixed_record &record);

// Asked by the running exchange.
// Makes these bytes the file; `exclusive` refuses one that is there. After a failure the file is as it was.
file_outcome open_write(const std::string &path, std::string_view bytes, bool exclusive);
