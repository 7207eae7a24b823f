#include "check/config_file.h"

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstdio>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/kernel.h"
#include "base/regular_file.h"

namespace {

constexpr std::size_t width = 8;
constexpr int parameters = 40;

struct default_value {
    int small_host, other_host;
};
constexpr default_value defaults[] = {
    {800, 7000},   // 1: stations
    {100, 512},    // not read
    {100, 1000},   // data terminals
    {50, 1000},    // customers
    {400, 500},    // 5: real trunks
    {20, 14},      // not read
    {20, 0},       // not read
    {2, 100},      // nodes
    {700, 2977},   //
    {6, 6},        // 10: crystals
    {200, 500},    // half-communication contexts
    {4, 4},        // attendant channels
    {100, 1000},   // tables of the public translator
    {100, 1000},   // tables of the satellite translator
    {200, 1000},   // 15: references in the public translator
    {200, 1000},   // references in the satellite translator
    {2000, 4000},  // abbreviated numbers
    {250, 250},    // DECT handsets
    {1500, 1500},  // supervisable directory numbers
    {16, 16},      // 20: sub-networks
    {300, 300},    // network sets
    {400, 400},    // route lists
    {0, 0},        // not read
    {0, 0},        // destination-analysis areas
    {0, 0},        // 25: charge scales
    {150, 150},    // supervisable trunks and trunk groups
    {0, 0},        // network supervision entries
    {100, 100},    // PIN codes
    {1200, 1200},  // CSTA buffer pools
    {1200, 1200},  // 30: CSTA pilot buffers
    {500, 500},    // CSTA service buffers
    {1200, 1200},  // CSTA routing buffers
    {1500, 1500},  // CSTA call references
    {50, 100},     // X.25 abbreviated commands
    {500, 500},    // 35: called-number filters
    {2000, 2000},  // account codes
};

std::string field_of(int value) {
    std::string digits = std::to_string(value);
    return std::string(width - std::min(width, digits.size()), '0') + digits;
}

}  // namespace

int getDefaultParValue(int n) {
    constexpr int small_memory = 30;
    static const bool small_host = getMemSize() <= small_memory;
    if (n < 1 || n > static_cast<int>(std::size(defaults))) return 0;
    return small_host ? defaults[n - 1].small_host : defaults[n - 1].other_host;
}

int cfgFile::cfgOpen() {
    constexpr std::size_t largest = 64 * 1024;
    fixed_record record(largest);
    const int size = read_file(path_, record);
    content_.assign(record.bytes().substr(0, std::max(size, 0)));
    return size < 0 ? -1 : 0;
}

int cfgFile::createFile() {
    std::string content;
    for (int n = 1; n <= parameters; ++n) content += field_of(getDefaultParValue(n));
    content += '\n';
    errno = create_file(path_, content);
    return errno == 0 || errno == EEXIST ? cfgOpen() : -1;
}

bool cfgFile::holds(int n) const { return n >= 1 && content_.size() >= n * width; }

int cfgFile::readParam(int n) const {
    if (holds(n)) {
        const char *first = content_.data() + (n - 1) * width, *last = first + width;
        int value;
        if (std::all_of(first, last, [](char c) { return c >= '0' && c <= '9'; }) &&
            std::from_chars(first, last, value).ec == std::errc())
            return value;
    }
    return getDefaultParValue(n);
}

int cfgFile::writeParam(int n, int value) {
    if (n < 1 || value < 0 || field_of(value).size() > width || cfgOpen() != 0) return -1;
    const int whole_fields = static_cast<int>(content_.size() / width), first = std::min(n, whole_fields + 1);
    std::string fields;
    for (int missing = first; missing < n; ++missing) fields += field_of(getDefaultParValue(missing));
    fields += field_of(value);
    if (n > whole_fields) fields += '\n';
    const int file = open_regular_file(AT_FDCWD, host_path(path_), O_WRONLY);
    if (file < 0) return -1;
    const bool written =
        pwrite(file, fields.data(), fields.size(), (first - 1) * width) == std::ssize(fields) &&
        fsync(file) == 0;
    close(file);
    return written ? cfgOpen() : -1;
}
