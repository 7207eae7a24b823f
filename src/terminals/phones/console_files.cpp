// Checks the files that consoles take from the exchange. The list names them, with the entries of the
// console's menu that each serves. extension_list checks its form, then line by line the entries and the
// file, then whether an entry is missing; the texts of the console come last. Everything wrong is one
// incident, of which `report` fills the bytes.
#include "terminals/phones/console_files.h"

#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstring>
#include <ctime>
#include <sstream>
#include <vector>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/incidents.h"
#include "base/text.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "hardware/fictive/call_identifiers.h"
#include "texts/languages.h"

namespace {

const std::string directory = "/KRV3data/mao/", list_name = "ktxa_ext.dwd", extension = ".dwd";
constexpr std::size_t longest_name = 9, longest_entry = 5;
constexpr int most_entries = 6;

enum operation { open_file, read_file, check_format };
enum format_error {
    right = 0,
    wrong_count = 11,
    wrong_format = 12,
    too_many_entries = 13,
    long_entry = 14,
    long_name = 15,
    no_version = 16,
    repeated_entry = 17,
    missing_entry = 18,
};

// Name and text are cut to four bytes and copied without a terminator:
// "/KRV3bin/descript/deliv_id" is reported as "deli". In a path without a slash, npos + 1 wraps to
// 0 and the whole path is taken as the name.
void report(const std::string &path, operation operation, format_error error, int system_error,
            const std::string &text = "NULL") {
    constexpr int file_at = 0, operation_at = 4, format_error_at = 5, text_at = 7, errno_at = 24, width = 4;
    t_infos_inc infos;
    const std::string file = path.substr(path.rfind('/') + 1);
    std::memcpy(infos.bytes + file_at, file.c_str(), strnlen(file.c_str(), width));
    infos.bytes[operation_at] = operation;
    infos.bytes[format_error_at] = error;
    std::memcpy(infos.bytes + text_at, text.c_str(), strnlen(text.c_str(), width));
    infos.bytes[errno_at] = static_cast<unsigned char>(system_error);
    sgnalinc(3, incident_phone_file, infos);
}
void report_format(format_error error, const std::string &text = "NULL") {
    report(list_name, check_format, error, 0, text);
}

// False for a file that cannot be read, which is reported by its name.
bool read_text(const std::string &path, const std::string &name, std::string &text) {
    constexpr std::size_t longest_list = 64 << 10;  // of the other files only the start is looked at
    fixed_record start(longest_list);
    // The :: is needed, since the enumerator read_file hides the function in this namespace.
    const int held = ::read_file(path, start);
    if (held < 0) {
        // Kept at once, because access below may change errno.
        const int error = errno;
        report(name, access(host_path(path).c_str(), R_OK) == 0 ? read_file : open_file, right, error);
        return false;
    }
    text = start.bytes().substr(0, held);
    return true;
}
bool read_text(const std::string &path, std::string &text) { return read_text(path, path, text); }

// Skips spaces only and ignores what follows the digits, so "1.02" gives 1. Blank text, a leading
// letter and a number too big for an int give false.
bool starts_with_number(const std::string &text, int *number) {
    const std::size_t first = text.find_first_not_of(' ');
    if (first == std::string::npos) return false;
    return std::from_chars(text.data() + first, text.data() + text.size(), *number).ec == std::errc();
}

// A list that is not there is reported when it is opened.
void info_date_extension(const std::string &path) {
    struct stat file;
    std::tm time;
    // tm_year counts from 1900 and tm_yday from 0. If the time cannot be had, the date stays as
    // init_ktxa reset it.
    if (stat(host_path(path).c_str(), &file) == 0 && gmtime_r(&file.st_mtime, &time) != nullptr)
        download_extension.date = formatted("%d/%d %.2d:%.2d:%.2d", time.tm_year, time.tm_yday, time.tm_hour,
                                            time.tm_min, time.tm_sec);
}

// Good for one check, since line_ and count_ are not reset. The results go to download_extension,
// whose lines must be -1 beforehand: take_entry treats 0 and above as taken.
class extension_list {
  public:
    // False when the check ends here.
    bool check(const std::string &text) {
        int files = 0;
        if (!starts_with_number(text, &files)) {
            report_format(wrong_count);
            return false;
        }
        const auto names = std::count(text.begin(), text.end(), '=');
        // One newline belongs to the first line, so a list of 2 files needs 3, including one at
        // its very end. A list without any = is refused here even if its number is 0.
        if (names == 0 || std::count(text.begin(), text.end(), '\n') - 1 != files) {
            report_format(wrong_format);
            return false;
        }
        if (names != files) {
            report_format(wrong_count);
            return false;
        }

        std::istringstream lines(text);
        std::string line;
        std::getline(lines, line);
        // A bad line ends the reading, but not the check of the texts. check_entries is then
        // skipped, since entries of the unread lines would look missing.
        for (; line_ < files && std::getline(lines, line); ++line_)
            if (!check_line(line)) return true;
        check_entries();
        return true;
    }

  private:
    // False when the lines after it are not worth reading.
    bool check_line(const std::string &line) {
        const std::size_t version = line.find(' ');
        if (version == std::string::npos) {
            report_format(no_version);
            return false;
        }
        // In "console=GUID+SERV+FAIS 1.02" the = is at 7 and the space at 22, so the name is
        // "console" and the entries lie between. Without an = before the space, the name runs up
        // to the space and no entry is left.
        const std::size_t name_end = std::min(line.find('='), version);
        const std::string name = line.substr(0, name_end);
        if (name.size() > longest_name) report(name, check_format, long_name, 0);
        std::istringstream entries(line.substr(name_end, version - name_end));
        entries.ignore();
        for (std::string entry; std::getline(entries, entry, '+');)
            if (!take_entry(entry)) return false;
        check_file(name);
        return true;
    }

    // False only for an entry that is already taken, whose first file stays. Long or unknown names
    // are still counted, so seven names of whatever kind are too many for check_entries.
    bool take_entry(const std::string &name) {
        if (name.size() > longest_entry) report_format(long_entry, name);
        ++count_;
        for (int entry = 0; entry < most_entries; ++entry) {
            if (name != tab_entry_mode_guide[entry].name) continue;
            if (download_extension.lines[entry] >= 0) {
                report_format(repeated_entry, name);
                return false;
            }
            download_extension.lines[entry] = static_cast<std::int16_t>(line_);
        }
        return true;
    }

    // A name with a slash is reported as not found without being opened, since files are taken
    // from the directory itself. read_text reports its own failures, so only an empty file is left
    // to report here.
    void check_file(const std::string &name) {
        const bool plain = name.find('/') == std::string::npos;
        std::string content;
        if (!plain)
            report(name, open_file, right, ENOENT);
        else if (read_text(directory + name + extension, name, content) && content.empty())
            report(name + extension, read_file, right, 0);
    }

    // Gives at most one incident: too many names come before a missing entry, and of the missing
    // ones only the first is named.
    void check_entries() {
        if (count_ > most_entries) return report_format(too_many_entries, formatted("max%d", most_entries));
        for (int entry = 0; entry < most_entries; ++entry)
            if (tab_entry_mode_guide[entry].mandatory && download_extension.lines[entry] < 0)
                return report_format(missing_entry, tab_entry_mode_guide[entry].name);
    }

    int line_ = 0;   // of the files
    int count_ = 0;  // entries named
};

// The texts of the console, in every display language but the last.
void check_texts() {
    for (int i = 0; i < currMaxDispLang - 1; ++i) {
        const std::string path = formatted("/KRV3data/str/%s_STU", language_of(displang[i]).name.data());
        // The first missing file ends the check, so strings.dwd is looked at only when the files
        // of these languages exist.
        if (access(host_path(path).c_str(), F_OK) != 0) return report(path, open_file, right, errno);
    }
    const std::string path = directory + "strings.dwd";
    std::string text;
    int version;
    if (read_text(path, text) && !starts_with_number(text, &version)) report(path, read_file, right, 0);
}

void init_mevo_state_node() {
    std::ranges::fill(mevo_node_etat_liaison, link_state_unknown);
    mevo_node_wakeup = {};
    mevo_state_node.reset();
}

void init_tab_call_id() {
    tab_ktxa_call_id = newtel<c_ktxa_call_id>();
    if (tab_ktxa_call_id == nullptr) sgnalinc_newtel_pointer("tab_ktxa_call_id");
}

}  // namespace

// The text is cut at the first newline before the words are read; otherwise a first line of one
// word would take its second from the next line. With one word the name stays empty.
std::string get_delivery_version_name() {
    std::string text, key, name;
    if (read_text("/KRV3bin/descript/deliv_id", text))
        std::istringstream(text.substr(0, text.find('\n'))) >> key >> name;
    return name;
}

void init_ktxa() {
    init_mevo_state_node();
    // Must precede the date and the check, because it resets the date and sets the lines to -1.
    download_extension = {};
    init_tab_call_id();
    info_date_extension(directory + list_name);
    std::string text;
    // The texts are left unchecked if the list cannot be read or its count or form is wrong, which
    // has been reported by then.
    if (read_text(directory + list_name, text) && extension_list().check(text)) check_texts();
}
