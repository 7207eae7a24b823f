// The files of the voice sub-messages on disk: those that the exchange plays, and new ones that the
// management has delivered.
//
// A file is called "12_name": the id without leading zeros, then small letters, digits and underscores. In
// the database a "^" behind the name marks the file that is current. All paths here are the exchange's own
// (host_path is applied inside); directories end with "/".
#pragma once

#include <cstdio>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "texts/voice_files.h"
#include "texts/wav_file.h"

inline constexpr char voice_database_directory[] = "/KRV3ext/vg/krv/";
inline constexpr char new_voice_files_directory[] = "/KRV3ext/vg/pc/";
inline constexpr char current_file_suffix[] = "^";

enum voice_name_kind { name_with_suffix = 1, plain_name = 2 };
// False for an invalid name; a new line may end it.
bool parse_number(std::string_view name, int *id, voice_name_kind *kind);

// What can be wrong with a file, as bits.
enum voice_file_fault : int { several_current_files = 1, unopened_file = 2, inconsistent_file = 4 };

struct fnode {
    std::string name;      // without the suffix
    bool current = false;  // stored with the suffix
    bool in_database = false, among_new_files = false;
    int check_faults = 0, transfer_faults = 0;  // voice_file_fault, of the stored file and of the new one
    wav_info info{};                            // of a stored file that is consistent
};

// Files in the order of their names. An insertion invalidates what points into the list.
class flist {
  public:
    fnode &insert(fnode node);           // behind those of the same name
    fnode *find(std::string_view name);  // null when there is none
    void clear() { nodes_.clear(); }

    std::size_t size() const { return nodes_.size(); }
    auto begin() { return nodes_.begin(); }
    auto end() { return nodes_.end(); }

  private:
    std::vector<fnode> nodes_;
};

// The names of files, by id.
using smMap = std::map<int, std::vector<std::string>>;

// A file of faults, 26 bytes each: the id, 16 bytes for the name behind the underscore and its closing zero,
// the step, the error, and twice -1. Numbers have 16 bits.
class Log {
  public:
    enum step { database_check, transfer_check };
    enum error { several_current, not_opened, inconsistent };

    Log() = default;
    Log(const Log &) = delete;
    Log &operator=(const Log &) = delete;
    ~Log();

    bool open(const std::string &path);  // in place of a file of that name
    bool write(const std::string &file_name, step in, error what, int a = -1, int b = -1);
    const std::string &path() const { return path_; }

  private:
    std::string path_;
    std::FILE *file_ = nullptr;
};

enum sm_result : int {
    sm_done = 0,
    sm_no_memory = -1,
    sm_no_directory = -2,
    sm_not_copied = -3,
    sm_not_logged = -4
};

// Works on the files of one sub-message, `id`. Checks add the faults that they find to `status`, and to the
// log if there is one.
class smMngr {
  public:
    int id = 0;

    static sm_result get_list_of_db_submsg_id(smMap &map);  // all files of the database

    // A file that is there with and without the suffix gives one entry; the plain one is deleted if the other
    // can be played and is no link to it. Whoever walks over all ids gives the `names` that he has of one:
    // the directory is read once.
    sm_result get_list_of_files_in_database(flist &files,
                                            const std::vector<std::string> *names = nullptr) const;

    // Lists the id's files in the database anew, begins `status` at 0, and checks each.
    sm_result db_sanity_check(flist &files, int *status, Log *log = nullptr,
                              const std::vector<std::string> *names = nullptr) const;

    // Asked by the running exchange.

    static sm_result get_list_of_new_submsg_id(smMap &map);  // all new files
    sm_result get_list_of_new_files(flist &files) const;

    // Check all the id's new files, or one; each gets an entry in `files` unless it has one.
    sm_result db_file_transfer_check(flist &files, int *status, Log *log = nullptr) const;
    static sm_result db_check_file_to_transfer(const std::string &directory, const std::string &name,
                                               flist &files, int *status, Log *log = nullptr);

    static sm_result delete_all_files_in_directory(const std::string &directory);
    // Among the new files a name with the suffix is invalid too.
    static sm_result delete_all_files_with_an_invalid_name(const std::string &directory);

    // Copy to the same path on the twin CPU, only files with a valid plain name. A copy program that cannot
    // be started is reported; how one ends is not looked at.
    static sm_result copy_new_files_on_standby_cpu();
    static sm_result copy_on_standby_cpu(const std::string &directory, const std::string &name);
};

std::string absolute_path(std::string_view directory, std::string_view name, std::string_view suffix = "");
int delete_file(const std::string &path);  // 0 or the system's error number
bool rename_file(const std::string &from, const std::string &to);
bool remove_current_mark(const std::string &name);  // of a file in the database; `name` is without it
std::string skip_prefix(std::string_view name);     // what follows the first underscore
std::string strip_suffix(std::string_view name);    // what stands before the first "^"

// Asked by the running exchange.
int convert_to_cmis_error(int result);  // the management's code for an sm_result
bool file_exist(const std::string &path);
std::string strip_path(std::string_view path);  // the last component, without suffix
