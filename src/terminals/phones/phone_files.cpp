#include "terminals/phones/phone_files.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <set>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "check/general_data.h"
#include "terminals/phones/phone_classes.h"
#include "texts/languages.h"

namespace {

constexpr const char *download_directory = "/KRV3bin/downbin", *client_directory = "/KRV3ext/client/bin";

// The last part of a file's name; the letter by which a generic file names the model.
struct phone_model {
    const char *name;
    char letter;
    typterm type;
};
constexpr phone_model phone_models[] = {
    {"J315", 'A', 147}, {"J305", 'Z', 0}, {"J325", 'B', 149}, {"J335", 'C', 151}, {"J365", 'D', 153}};
constexpr const char *generic_model = "J3x5";

// What the exchange reads of a file.
struct file_header {
    bool readable;
    std::string version, models;
};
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

struct file_directory {
    explicit file_directory(const char *path) : path(path) {
        std::error_code error;
        std::filesystem::directory_iterator entry(host_path(path), error), end;
        for (; !error && entry != end; entry.increment(error)) names.insert(entry->path().filename());
    }
    std::string path;
    std::set<std::string> names;
};

// Looks for the files whose names begin with `stem`: one for each model, and the generic one. The first
// directory that has one hides those of the others.
void add_files(phone_file_list &list, const std::string &stem, int user,
               std::initializer_list<const file_directory *> directories, std::size_t first_model,
               bool generic_names_models) {
    const auto add = [&](const char *model, std::bitset<5> models, bool generic) {
        const std::string name = stem + '-' + model;
        const auto *place = std::find_if(directories.begin(), directories.end(),
                                         [&](const file_directory *d) { return d->names.contains(name); });
        if (place == directories.end()) return;
        const file_header header = read_header((*place)->path + '/' + name);
        if (!header.readable) return;
        for (std::size_t i = 0; generic && generic_names_models && i < models.size(); ++i)
            models[i] = header.models.find(phone_models[i].letter) != std::string::npos;
        list.add({name, file_version(header.version), std::bitset<32>().set(user), models, generic});
    };
    for (std::size_t i = first_model; i < std::size(phone_models); ++i)
        add(phone_models[i].name, std::bitset<5>().set(i), false);
    add(generic_model, 0b11110, true);
}

}  // namespace

t_file_version file_version(const std::string &text) {
    int numbers[3];
    const char *at = text.c_str(), *end = at + text.size();
    for (int &number : numbers) {
        const auto [rest, error] = std::from_chars(at, end, number);
        if (error != std::errc() || number < 0 || number > (&number == numbers ? 9 : 99)) return {};
        at = rest;
        if (&number != &numbers[2] && (at == end || *at++ != '.')) return {};
    }
    return at == end ? t_file_version{text, numbers[0] * 10000 + numbers[1] * 100 + numbers[2]}
                     : t_file_version{};
}

void phone_file_list::add(downloadable_file file) {
    const auto known = std::find_if(files_.begin(), files_.end(), [&](const downloadable_file &listed) {
        return listed.name == file.name;
    });
    if (known != files_.end()) {
        known->users |= file.users;
        if (file.version.order > known->version.order) known->version = file.version;
        return;
    }
    if (files_.size() == most_) return;
    // A generic file serves a model only where there is none of its own.
    for (downloadable_file &listed : files_) {
        if (listed.generic == file.generic || (listed.users & file.users).none()) continue;
        if (file.generic) {
            file.models &= ~listed.models;
        } else {
            listed.models &= ~file.models;
            break;
        }
    }
    files_.push_back(std::move(file));
}

const downloadable_file *phone_file_list::file_for(int user, typterm set) const {
    const auto *model = std::find_if(std::begin(phone_models), std::end(phone_models),
                                     [set](const phone_model &known) { return known.type == set; });
    if (user < 0 || user >= phone_classes || set == 0 || model == std::end(phone_models)) return nullptr;
    const auto file = std::find_if(files_.begin(), files_.end(), [&](const downloadable_file &listed) {
        return listed.users[user] && listed.models[model - phone_models];
    });
    return file == files_.end() ? nullptr : &*file;
}

const downloadable_file *phone_file_list::new_file_for(int user, typterm set, const phone_file &held) const {
    const downloadable_file *file = file_for(user, set);
    const bool same = file != nullptr && held.name == file->name &&
                      file_version(held.version.c_str()).order == file->version.order;
    return same ? nullptr : file;
}

void set_Local_Files_List() {
    constexpr std::size_t first_localised_model = 2;
    const file_directory downloads(download_directory);
    qev_local_files.clear();
    for (int language = 0; language <= displang_ISO2.highest(); ++language)
        add_files(qev_local_files, std::string(displang_ISO2[language].substr(0, 3)), language, {&downloads},
                  first_localised_model, false);
}

void set_Custom_Files_List() {
    const file_directory of_client(client_directory), downloads(download_directory);
    qev_custom_files.clear();
    for (int cos = 0; cos < phone_classes; ++cos)
        if (p_qev_phone_cos.contains(cos) && !p_qev_phone_cos[cos].MelodyFile.empty())
            add_files(qev_custom_files, std::string("cust-") + p_qev_phone_cos[cos].MelodyFile.c_str(), cos,
                      {&of_client, &downloads}, 0, true);
}

void ini_ISO_displang() {
    for (int i = 0; i <= displang.highest(); ++i) {
        const language &of_display = language_of(displang[i]);
        displang_ISO[i] = of_display.iso;
        displang_ISO2[i] = of_display.iso_3;
    }
    set_Local_Files_List();
}
