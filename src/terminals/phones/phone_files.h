// Files that IP phones take from the exchange: the texts of a display language, and the customisation of a
// class of service. The check lists what lies in their directories; a set then gets the file for its model.
#pragma once

#include <bitset>
#include <string>
#include <vector>

#include "base/remanent_table.h"
#include "terminals/ip_phone.h"
#include "terminals/station.h"

// "4.08.09"; a text that is no version is 0.0.0.
struct t_file_version {
    std::string text;
    int order = 0;
};
t_file_version file_version(const std::string &text);

struct downloadable_file {
    std::string name;
    t_file_version version;
    std::bitset<32> users;  // display languages or phone classes
    std::bitset<5> models;  // that take it
    bool generic = false;   // for the models that have no file of their own
};

class phone_file_list {
  public:
    explicit phone_file_list(std::size_t most) : most_(most) {}
    void clear() { files_.clear(); }

    // A file that is listed already serves the new users too. One that does not fit any more is left out.
    void add(downloadable_file file);

    // Null when there is none for this user and set.
    const downloadable_file *file_for(int user, typterm set) const;
    // ... or when the set has it.
    const downloadable_file *new_file_for(int user, typterm set, const phone_file &held) const;

    const std::vector<downloadable_file> &files() const { return files_; }

  private:
    std::size_t most_;
    std::vector<downloadable_file> files_;
};
inline phone_file_list qev_local_files(16), qev_custom_files(65);

// The ISO names of the display languages, as in languages.h.
inline bounded_array<std::string_view, 0, 7> displang_ISO, displang_ISO2;

void set_Local_Files_List();   // needs displang_ISO2
void set_Custom_Files_List();  // needs the phone classes

// Step: fills displang_ISO and displang_ISO2 from displang, then calls set_Local_Files_List.
void ini_ISO_displang();
