// Lists the files that phones may take, from the names in their directories and the header of each file, and
// then answers which of them a set lacks. add_files finds those of one language or class; phone_file_list
// keeps a generic file from serving a model that has its own; the two lists and the steps that fill them
// follow.
#include "terminals/phones/phone_files.h"

#include <algorithm>
#include <bit>
#include <cctype>
#include <charconv>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <set>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "check/general_data.h"
#include "terminals/phones/phone_classes.h"
#include "terminals/ralpost.h"
#include "terminals/station_parts.h"
#include "texts/display_texts.h"
#include "texts/languages.h"

namespace {

constexpr const char *download_directory = "/KRV3bin/downbin", *client_directory = "/KRV3ext/client/bin";

// The last part of a file's name; the letter by which a generic file names the model.
struct phone_model {
    const char *name;
    char letter;
    typterm type;
};
// The place of a row is its bit in downloadable_file::models and its column in the dumps: A is bit
// 0, Z 1, B 2, C 3 and D 4. Another order would change what 0b11110 in add_files and
// first_localised_model select. The row of type 0 serves the lists only, as file_for refuses set
// 0.
constexpr phone_model phone_models[] = {
    {"J315", 'A', 147}, {"J305", 'Z', 0}, {"J325", 'B', 149}, {"J335", 'C', 151}, {"J365", 'D', 153}};
constexpr const char *generic_model = "J3x5";
constexpr std::string_view custom_prefix = "cust-";

// What the exchange reads of a file.
struct file_header {
    bool readable;
    std::string version, models;
};
// A field may be shorter than its space: c_str() ends the copied text at the first zero byte. The
// texts are cut out even after a failed read, so the caller must look at readable first.
file_header read_header(const std::string &path) {
    constexpr std::size_t size = 256, version_at = 27, version_length = 7, models_at = 112,
                          models_length = 16;
    fixed_record header(size);
    const bool readable = read_file(path, header) >= 0;
    const auto text = [&](std::size_t at, std::size_t length) {
        return std::string(std::string(header.bytes().substr(at, length)).c_str());
    };
    return {readable, text(version_at, version_length), text(models_at, models_length)};
}

// The names are read once, on construction; later look-ups search the set, not the disk. A
// directory that cannot be opened gives an empty set, and an error midway keeps the names found
// until then.
struct file_directory {
    file_directory(const char *path, file_origin origin) : path(path), origin(origin) {
        std::error_code error;
        std::filesystem::directory_iterator entry(host_path(path), error), end;
        for (; !error && entry != end; entry.increment(error)) names.insert(entry->path().filename());
    }
    std::string path;
    file_origin origin;
    std::set<std::string> names;
};

// The first directory that has the file; null when none has.
const file_directory *directory_with(const std::string &name,
                                     std::initializer_list<const file_directory *> directories) {
    for (const file_directory *directory : directories)
        if (directory->names.contains(name)) return directory;
    return nullptr;
}

// Looks for the files whose names begin with `stem`: one for each model, and the generic one. The first
// directory that has one hides those of the others.
void add_files(phone_file_list &list, const std::string &stem, int user,
               std::initializer_list<const file_directory *> directories, std::size_t first_model,
               bool generic_names_models) {
    // The first directory that holds the name decides: if its file cannot be read, nothing is
    // listed and the next directory is not tried. The user must be below 32, since bitset::set
    // throws beyond that.
    const auto add = [&](const char *model, std::bitset<5> models, bool generic) {
        const std::string name = stem + '-' + model;
        const file_directory *place = directory_with(name, directories);
        if (place == nullptr) return;
        const file_header header = read_header(place->path + '/' + name);
        if (!header.readable) return;
        // The letters in the header replace the models passed in, bit by bit: "AD" gives 0b10001.
        // Where the header is not asked, a generic file keeps 0b11110, which is all but A.
        for (std::size_t i = 0; generic && generic_names_models && i < models.size(); ++i)
            models[i] = header.models.find(phone_models[i].letter) != std::string::npos;
        list.add({name, t_file_version(header.version), std::bitset<32>().set(user), models, generic,
                  place->origin});
    };
    for (std::size_t i = first_model; i < std::size(phone_models); ++i)
        add(phone_models[i].name, std::bitset<5>().set(i), false);
    add(generic_model, 0b11110, true);
}

// A station keeps only the beginning of a name.
constexpr std::size_t kept_of_local_name = 13, kept_of_custom_name = 23;

// The versions must be equal, so an older file on the exchange also counts as one that the set
// lacks. A held text that is no version reads as 0.0.0 and thus equals a file without a valid
// version.
bool has_file(const phone_file &held, const downloadable_file &file, std::size_t kept) {
    return held.name == std::string_view(file.name).substr(0, kept) &&
           t_file_version(held.version.c_str()) == file.version;
}

// ".|.|X|X|." for a file of the models B and C.
std::string models_text(const downloadable_file &file) {
    std::string text = ".|.|.|.|.";
    for (std::size_t i = 0; i < file.models.size(); ++i)
        if (file.models[i]) text[2 * i] = 'X';
    return text;
}

}  // namespace

t_file_version::t_file_version(const std::string &text) {
    constexpr std::array highest = {9, 99, 99};
    std::array<int, 3> numbers;
    const char *at = text.c_str(), *end = at + text.size();
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        if (i > 0 && (at == end || *at++ != '.')) return;
        const auto [rest, error] = std::from_chars(at, end, numbers[i]);
        // The error is tested first because a failed conversion leaves numbers[i] unset. The test
        // for negative numbers is needed because from_chars accepts a minus sign.
        if (error != std::errc() || numbers[i] < 0 || numbers[i] > highest[i]) return;
        at = rest;
    }
    if (at != end) return;
    text_ = text;
    numbers_ = numbers;
}

// In "cust-J335-4.1.0" the first dash stands before a letter, so the search goes on from there and
// returns "4.1.0", a pointer into name. After a dash at the very end it meets the closing zero
// byte, which is no digit, and the next strchr gives null.
const char *get_version_str(const char *name) {
    for (const char *dash = name; (dash = std::strchr(dash, '-')) != nullptr;)
        if (std::isdigit(static_cast<unsigned char>(*++dash))) return dash;
    return nullptr;
}

// A known name is merged before the test for room, so even a full list takes new users and higher
// versions. The merge keeps the models and the origin of the first entry.
void phone_file_list::add(downloadable_file file) {
    const auto known = std::find_if(files_.begin(), files_.end(), [&](const downloadable_file &listed) {
        return listed.name == file.name && (shared_ || listed.users == file.users);
    });
    if (known != files_.end()) {
        known->users |= file.users;
        if (file.version > known->version) known->version = file.version;
        return;
    }
    // This comes before the loop so that a file left out takes no models from a generic one.
    if (files_.size() == most_) return;
    // A generic file serves a model only where there is none of its own.
    for (downloadable_file &listed : files_) {
        if (listed.generic == file.generic || (listed.users & file.users).none()) continue;
        // The two branches make the result the same in either order of arrival. If "eng-J335" is
        // listed, "eng-J3x5" comes with 0b11110, loses bit 3 and keeps 0b10110: Z, B and D.
        if (file.generic) {
            file.models &= ~listed.models;
        } else {
            listed.models &= ~file.models;
            break;
        }
    }
    files_.push_back(std::move(file));
}

// The result points into files_, so it must not be kept over a later add or clear. The range of
// user is tested here because the bitset's operator[] does not check it.
const downloadable_file *phone_file_list::file_for(int user, typterm set) const {
    const auto *model = std::find_if(std::begin(phone_models), std::end(phone_models),
                                     [set](const phone_model &known) { return known.type == set; });
    if (user < 0 || user >= phone_classes || set == 0 || model == std::end(phone_models)) return nullptr;
    const auto file = std::find_if(files_.begin(), files_.end(), [&](const downloadable_file &listed) {
        return listed.users[user] && listed.models[model - phone_models];
    });
    return file == files_.end() ? nullptr : &*file;
}

const downloadable_file *phone_file_list::file_exist(std::string_view name) const {
    const auto file = std::find_if(files_.begin(), files_.end(),
                                   [name](const auto &listed) { return listed.name == name; });
    return file == files_.end() ? nullptr : &*file;
}

const downloadable_file *QevLocalFiles::HasNewLocalFile(const zdpost_tel *station) const {
    const ralpost_qev *phone = phone_part(station);
    const downloadable_file *file =
        phone == nullptr ? nullptr : file_for(Lang_to_DispLang(station->langue), station->typterm_set);
    return file == nullptr || has_file(phone->localisation, *file, kept_of_local_name) ? nullptr : file;
}

// The name is cut to the length that has_file compares, so that the file counts as held at the
// next question.
void QevLocalFiles::setFileInfoInTerm(const downloadable_file &file, zdpost_tel *station) {
    if (ralpost_qev *phone = phone_part(station))
        phone->localisation = {file.name.substr(0, kept_of_local_name), file.version.text()};
}

bool QevLocalFiles::GetLocalFileUpdatedInfo(zdpost_tel *station) const {
    const downloadable_file *file = HasNewLocalFile(station);
    if (file != nullptr) setFileInfoInTerm(*file, station);
    return file != nullptr;
}

void QevLocalFiles::dump() const {
    constexpr const char *frame = "|-----------------------------------------------------|";
    for (const char *line : {frame, "|---------------- LOCALIZATION FILES -----------------|", frame,
                             "|  Lang ID  | file root name  |  model  |   version   |", frame,
                             "|                             |A|Z|B|C|D|             |", frame})
        std::puts(line);
    // Entries are not shared in this list, so users has a single bit and its position is the
    // language: 0b10 prints 1.
    for (const downloadable_file &file : files())
        std::printf("|    %d      |%13s    |%9s| %9s   |\n", std::countr_zero(file.users.to_ulong()),
                    file.name.c_str(), models_text(file).c_str(), file.version.text().c_str());
    std::puts(frame);
}

const downloadable_file *QevCustomFiles::HasNewCustomFile(const zdpost_tel *station) const {
    const ralpost_qev *phone = phone_part(station);
    if (phone == nullptr || !p_qev_phone_cos.contains(phone->PhoneCosId)) return nullptr;
    const std::string_view customisation = p_qev_phone_cos[phone->PhoneCosId].MelodyFile;
    const downloadable_file *file =
        customisation.empty() ? nullptr : file_for(phone->PhoneCosId, station->typterm_set);
    const phone_file &held = phone->customisation;
    // The held name is also compared with the present customisation of the class, which may have
    // changed since the list was filled. A beginning is enough, because a held name may have been
    // cut short.
    const bool has_it = file != nullptr && customisation.starts_with(getRootName(held.name)) &&
                        has_file(held, *file, kept_of_custom_name);
    return has_it ? nullptr : file;
}

void QevCustomFiles::setFileInfoInTerm(const downloadable_file &file, zdpost_tel *station) {
    if (ralpost_qev *phone = phone_part(station)) phone->customisation = {file.name, file.version.text()};
}

// The first five characters go without a look at what they are. Without a "-J", find gives npos
// and the result is limited to 23 characters; a name no longer than the prefix gives an empty
// text.
std::string QevCustomFiles::getRootName(std::string_view name) {
    name.remove_prefix(std::min(name.size(), custom_prefix.size()));
    return std::string(name.substr(0, std::min(name.find("-J"), kept_of_custom_name)));
}

void QevCustomFiles::dump() const {
    constexpr const char *frame = "|----------------------------------------------------------|";
    for (const char *line : {frame, "|--------------------- CUSTOMIZATION FILES ----------------|", frame,
                             "| Cos ID |     file name        |  model  |   version      |",
                             "|  bits  |                      |         |                |", frame,
                             "|                               |A|Z|B|C|D|                |", frame})
        std::puts(line);
    for (const downloadable_file &file : files())
        std::printf("| 0x%04lx |%22s|%9s|    %9s   |\n", file.users.to_ulong(), file.name.c_str(),
                    models_text(file).c_str(), file.version.text().c_str());
    std::puts(frame);
}

// File names use the first three characters of the language: "eng-GB" gives "eng". Starting at row
// 2 leaves out files named for A or Z, though a generic file still serves Z. Languages are added
// upwards, so those at the end lose their files when the 16 entries are used up.
void set_Local_Files_List() {
    constexpr std::size_t first_localised_model = 2;
    const file_directory downloads(download_directory, file_origin::download_directory);
    qev_local_files.clear();
    for (int language = 0; language <= displang_ISO2.highest(); ++language)
        add_files(qev_local_files, std::string(displang_ISO2[language].substr(0, 3)), language, {&downloads},
                  first_localised_model, false);
}

// A file in the client directory hides one of the same name among the downloads, even one of a
// higher version. Classes with the same MelodyFile build the same names and so share entries.
void set_Custom_Files_List() {
    const file_directory of_client(client_directory, file_origin::client_directory),
        downloads(download_directory, file_origin::download_directory);
    qev_custom_files.clear();
    for (int cos = 0; cos < phone_classes; ++cos)
        if (p_qev_phone_cos.contains(cos))
            add_files(qev_custom_files, std::string(custom_prefix) + p_qev_phone_cos[cos].MelodyFile.c_str(),
                      cos, {&of_client, &downloads}, 0, true);
}

// Both tables hold views, so the language texts must outlive them. They are filled first because
// set_Local_Files_List builds its file names from displang_ISO2.
void ini_ISO_displang() {
    for (int i = 0; i <= displang.highest(); ++i) {
        const language &of_display = language_of(displang[i]);
        displang_ISO[i] = of_display.iso;
        displang_ISO2[i] = of_display.iso_3;
    }
    set_Local_Files_List();
}
