// A copy of a whole directory: every file, link and sub-directory with owner, rights and times.
//
// It is made in two steps, so that whoever writes to the directory has to be kept out of it during the first
// only. Until the second is done the copy is called NAME.unfinished, and is locked. What a killed process has
// left under such a name, with other digits in it, goes when the next copy begins.
#pragma once

#include <map>
#include <string>
#include <vector>

// What a copy lacks, by the paths in the directory.
struct copy_gaps {
    std::map<std::string, int> unreadable;   // with the cause, as errno has it
    std::vector<std::string> former_copies;  // directories named like this copy, with other digits: left out
};

class directory_copy {
  public:
    // Makes the directory. It is_open() unless that failed, or something of that name is there; errno says
    // why.
    explicit directory_copy(const std::string &name);
    // Removes the copy unless it is finished.
    ~directory_copy();
    directory_copy(const directory_copy &) = delete;
    directory_copy &operator=(const directory_copy &) = delete;
    bool is_open() const { return copy_ >= 0; }

    // Copies all that can be read from an open directory. False with the cause in errno when something cannot
    // be written, and when an interrupt was noted.
    bool take(int directory, copy_gaps &gaps);

    // Waits until all is on the disk and gives the copy its name, with `suffix` behind it. False with errno.
    bool finish(const std::string &suffix = "");

  private:
    const std::string name_, unfinished_;
    int copy_ = -1;
};

// Whether the place is the open directory itself or one below it, by whatever path, link or mount it is
// named.
bool directory_contains(int directory, const std::string &place);
