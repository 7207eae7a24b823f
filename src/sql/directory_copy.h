// A copy of a whole directory.
#pragma once

#include <string>

// Copies every file, link and sub-directory of the open directory `from`, with owner, rights and times, into
// the new directory `to`. It gets that name when all is on the disk; until then it is called
// `to`.unfinished, and whatever an earlier try has left under that name is removed. False with the cause in
// errno, and without a copy, when `to` is there already, when anything cannot be read or written, and when an
// interrupt was noted.
bool copy_directory(int from, const std::string &to);
