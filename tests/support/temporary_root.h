// A host of its own for one test: an empty directory that stands for "/" (KRV3_ROOT), removed at the end.
// The working directory becomes its database directory, and the umask is 022 meanwhile.
#pragma once

#include <sys/types.h>

#include <string>

class temporary_root {
  public:
    temporary_root();
    ~temporary_root();
    temporary_root(const temporary_root &) = delete;
    temporary_root &operator=(const temporary_root &) = delete;

    // The host path of an absolute path inside this root.
    std::string path(const std::string &absolute) const { return root_ + absolute; }

    // Writes a file, given by an absolute path inside the root or by a bare name in the working directory.
    void write(const std::string &name, const std::string &content) const;
    std::string read(const std::string &name) const;

  private:
    std::string host_path(const std::string &name) const;
    std::string root_, former_directory_;
    mode_t former_umask_;
};
