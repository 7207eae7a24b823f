/*
 * Gathers the versions of the node from small text files of the installation. A release is packed
 * into one number, the major part in the high byte, and an identity is the delivery text with the
 * patches appended after dots. Values that the files do not give fall back to defaults; only the
 * step for the version name reports a file that it cannot read.
 */
#include "check/versions.h"

#include <cerrno>
#include <charconv>
#include <cstdlib>
#include <optional>
#include <sstream>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/text_file.h"

namespace {

constexpr const char *version_file = "/KRV3data/mao/version.txt";

std::string first_line(const char *path) {
    std::istringstream file = text_or_empty(path);
    std::string line;
    std::getline(file, line);
    return line;
}

// Takes a number from 1 to 255 off the text.
bool take_number(std::string_view &text, std::uint8_t &number) {
    unsigned value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // Without a leading digit, or on overflow, both the text and the number stay as they were.
    if (error != std::errc()) return false;
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    number = byte(value);
    return number != 0;
}

// No value means that no line starts with the key; an empty text means that the key stands alone.
std::optional<std::string> delivery_identity() {
    constexpr std::string_view key = "DELIVERY";
    constexpr std::size_t longest = 32;
    std::istringstream file = text_or_empty("/KRV3bin/descript/deliv_id");
    // The one character after the key is skipped, whatever it is: "DELIVERY=A1" gives "A1".
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(key))
            return line.size() <= key.size() ? "" : line.substr(key.size() + 1, longest);
    return std::nullopt;
}

std::int16_t release() {
    // Used when no line gives a number: 6 << 8 | 0 = 1536, release 6.0.
    std::uint8_t major = 6, minor = 0;
    std::istringstream file = text_or_empty(version_file);
    for (std::string line; std::getline(file, line);)
        if (check_version(line, major, minor)) break;
    return static_cast<std::int16_t>(major << 8 | minor);
}

}  // namespace

// "R12.3" gives 12 and 3; "R12.3a" is refused because text is left over.
bool check_version(const std::string &line, std::uint8_t &major, std::uint8_t &minor) {
    std::string_view rest = line;
    if (!rest.starts_with('R')) return false;
    rest.remove_prefix(1);
    if (!take_number(rest, major) || !rest.starts_with('.')) return false;
    rest.remove_prefix(1);
    return take_number(rest, minor) && rest.empty();
}

void set_server_version() {
    const std::optional<std::string> delivery = delivery_identity();
    std::string identity = delivery.value_or("Unknown");
    const std::string patch = first_line("/KRV3bin/descript/patch_id");
    // Base 0 also reads octal and hexadecimal. A patch that counts as 0 adds nothing, nor does one
    // without a delivery. Delivery "A1", patch "2" and dynamic patch "5" give "A1.2.5".
    if (delivery && std::strtol(patch.c_str(), nullptr, 0) != 0) identity += '.' + patch;
    const std::string dynamic_patch = first_line("/KRV3bin/descript/dyn_id");
    if (!dynamic_patch.empty()) identity += '.' + dynamic_patch;
    cs_version = {release(), identity};
    prs_version = {1 << 8, ""};
}

void ini_version() { Software_Version = 31; }

void read_software_version() {
    constexpr std::size_t longest = 15;
    // Tried first because first_line cannot tell a missing file from an empty one. On failure the
    // name keeps its former value.
    if (!read_text_file(version_file)) return report_file_error("version.txt", errno, file_operation::open);
    Software_Version_Name = first_line(version_file).substr(0, longest);
}

void ini_prs_data() { set_server_version(); }
