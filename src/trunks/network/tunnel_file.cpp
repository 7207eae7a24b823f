#include "trunks/network/tunnel_file.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <sstream>

#include "base/fixed_file.h"
#include "base/text_file.h"

namespace {

constexpr char separators[] = " \t\r";

bool is_comment(const std::string &line) {
    const std::size_t first = line.find_first_not_of(separators);
    return first == std::string::npos || line[first] == '#';
}

std::optional<std::vector<std::string>> open_for(const char *operation, const std::string &path) {
    auto lines = read_lines(path);
    if (!lines) std::printf("# %s pb fopen r -%s- #\n", operation, path.c_str());
    return lines;
}

// Takes the fields of a line one after the other.
class field_reader {
  public:
    explicit field_reader(std::string_view line) : line_(line) {}

    field_reader &operator>>(std::int32_t &number) {
        if (next()) std::from_chars(field_.data(), field_.data() + field_.size(), number);
        return *this;
    }
    template <int capacity>
    field_reader &operator>>(base_string<capacity> &text) {
        if (next()) text = field_;
        return *this;
    }

  private:
    bool next() { return cut_line(line_, ++place_, field_); }

    std::string_view line_;
    std::string field_;
    int place_ = 0;
};

// A short text gets a second tab, so that the columns stay aligned.
std::string column(std::string_view text) {
    constexpr std::size_t tab_width = 8;
    return std::string(text) + (text.size() < tab_width ? "\t\t" : "\t");
}

std::string line_of(int number, const logicalChannel &channel) {
    std::string line = formatted("%d\t%d\t%d\t", number, channel.network, channel.node) +
                       column(channel.ip_address) + column(channel.second_address) +
                       column(channel.x25_address);
    for (const int parameter : channel.parameters) line += formatted("%d\t", parameter);
    line.back() = '\n';
    return line;
}

}  // namespace

std::optional<std::vector<std::string>> read_lines(const std::string &path) {
    const std::optional<std::string> text = read_text_file(path);
    if (!text) return std::nullopt;
    std::istringstream file(*text);
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);) lines.push_back(line);
    return lines;
}

bool cut_line(std::string_view line, int k, std::string &field) {
    for (std::size_t end = 0; k > 0; --k) {
        const std::size_t first = line.find_first_not_of(separators, end);
        if (first == std::string_view::npos) break;
        end = std::min(line.find_first_of(separators, first), line.size());
        if (k > 1) continue;
        field = line.substr(first, end - first);
        return true;
    }
    return false;
}

bool readTunConfig(const std::string &path, localTunCfg &local) {
    local = {};
    auto lines = open_for("readTunConfig", path);
    if (!lines) return false;
    std::erase_if(*lines, is_comment);
    if (lines->empty()) return false;
    field_reader(lines->front()) >> local.network >> local.node >> local.ip_address >> local.x25_address;
    return true;
}

bool readLCNTable(const std::string &path, logical_channels &channels) {
    std::ranges::fill(channels, logicalChannel{});
    auto lines = open_for("readLCNTable", path);
    if (!lines) return false;
    std::erase_if(*lines, is_comment);
    for (std::size_t i = 1; i < lines->size() && i <= std::size(channels.items); ++i) {
        field_reader fields((*lines)[i]);
        std::int32_t number = -1;
        fields >> number;
        if (!channels.contains(number)) continue;
        logicalChannel &channel = channels[number];
        fields >> channel.network >> channel.node >> channel.ip_address >> channel.second_address >>
            channel.x25_address;
        for (std::int32_t &parameter : channel.parameters) fields >> parameter;
    }
    return true;
}

bool saveTunConfig(const std::string &old_path, const std::string &new_path, const localTunCfg &local,
                   const logical_channels &channels) {
    const auto old_lines = open_for("saveTunConfig", old_path);
    if (!old_lines) return false;
    enum { before_local_end, before_channels, behind_channels, places };
    std::string comments[places];
    for (int place = before_local_end; const std::string &line : *old_lines) {
        if (is_comment(line))
            comments[place] += line + '\n';
        else if (place != behind_channels)
            ++place;
    }

    std::string text = comments[before_local_end] + formatted("%d\t%d\t", local.network, local.node) +
                       column(local.ip_address) + local.x25_address.c_str() + '\n' +
                       comments[before_channels];
    for (int number = 0; number <= channels.highest(); ++number) text += line_of(number, channels[number]);
    if (replace_file(new_path, text + comments[behind_channels]) == 0) return true;
    std::printf("# saveTunConfig pb fopen w -%s- #\n", new_path.c_str());
    return false;
}
