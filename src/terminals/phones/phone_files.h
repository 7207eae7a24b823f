// Files that IP phones take from the exchange: the texts of a display language, and the customisation of a
// class of service. The check lists what lies in their directories; a set then gets the file for its model.
#pragma once

#include <array>
#include <bitset>
#include <compare>
#include <string>
#include <vector>

#include "base/remanent_table.h"
#include "terminals/ip_phone.h"
#include "terminals/station.h"

// "4.08.09". Versions compare by their numbers, whatever their texts.
class t_file_version {
  public:
    t_file_version() = default;
    explicit t_file_version(const std::string &text);  // a text that is no version gives 0.0.0 without text

    const std::string &text() const { return text_; }
    const std::array<int, 3> &numbers() const { return numbers_; }  // major, minor, patch

    bool operator==(const t_file_version &other) const { return numbers_ == other.numbers_; }
    auto operator<=>(const t_file_version &other) const { return numbers_ <=> other.numbers_; }

  private:
    std::string text_;
    std::array<int, 3> numbers_{};
};

enum class file_origin : std::uint8_t { unknown, client_directory, download_directory };

struct downloadable_file {
    std::string name;
    t_file_version version;
    std::bitset<32> users;  // its display language, or its phone classes
    std::bitset<5> models;  // that take it
    bool generic = false;   // for the models that have no file of their own
    file_origin origin = file_origin::unknown;
};

class phone_file_list {
  public:
    void clear() { files_.clear(); }

    // A file that is listed already gets the higher version. One that does not fit any more is left out.
    void add(downloadable_file file);

    // Asked by the running exchange.

    // The file for a language or class and a set; null when there is none.
    const downloadable_file *file_for(int user, typterm set) const;
    // The file of that name; null when there is none.
    const downloadable_file *file_exist(std::string_view name) const;
    const std::vector<downloadable_file> &files() const { return files_; }

  protected:
    // With `shared`, the users of one name share an entry; otherwise each has its own.
    phone_file_list(std::size_t most, bool shared) : most_(most), shared_(shared) {}

  private:
    std::size_t most_;
    bool shared_;
    std::vector<downloadable_file> files_;
};

// The texts of the display languages.
struct QevLocalFiles : phone_file_list {
    QevLocalFiles() : phone_file_list(16, false) {}

    // Asked by the running exchange.

    // The file that the station should have and has not; null when there is none.
    const downloadable_file *HasNewLocalFile(const zdpost_tel *station) const;
    // Notes in the station, if it has an IP-phone part, that its set has the file.
    static void setFileInfoInTerm(const downloadable_file &file, zdpost_tel *station);
    // Notes the station's new file in it; false when there is none.
    bool GetLocalFileUpdatedInfo(zdpost_tel *station) const;
    void dump() const;
};
inline QevLocalFiles qev_local_files;

// The customisations of the phone classes.
struct QevCustomFiles : phone_file_list {
    QevCustomFiles() : phone_file_list(65, true) {}

    // Asked by the running exchange.

    // The file that the station should have and has not; null when there is none.
    const downloadable_file *HasNewCustomFile(const zdpost_tel *station) const;
    // Notes in the station, if it has an IP-phone part, that its set has the file.
    static void setFileInfoInTerm(const downloadable_file &file, zdpost_tel *station);
    // The customisation that a file is named after: "bells" of "cust-bells-J335".
    static std::string getRootName(std::string_view name);
    void dump() const;
};
inline QevCustomFiles qev_custom_files;

// The ISO names of the display languages, as in languages.h.
inline bounded_array<std::string_view, 0, 7> displang_ISO, displang_ISO2;

void set_Local_Files_List();   // needs displang_ISO2
void set_Custom_Files_List();  // needs the phone classes

// Step: fills displang_ISO and displang_ISO2 from displang, then calls set_Local_Files_List.
void ini_ISO_displang();

// Asked by the running exchange.

// The version in a file's name: what follows its first "-" before a digit. Null when there is none.
const char *get_version_str(const char *name);
