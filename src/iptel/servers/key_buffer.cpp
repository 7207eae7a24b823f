#include "iptel/servers/key_buffer.h"

#include <sys/stat.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "base/byte.h"
#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/text.h"
#include "base/text_file.h"

namespace {

constexpr std::size_t head_size = 3, longest_message = 65535;

std::string hexadecimal(std::string_view bytes) {
    std::string text;
    for (unsigned char each : bytes) text += formatted("%02x", each);
    return text;
}

constexpr bool holds_text(int message_type, int tag) {
    return message_type == '!' ? tag == 2 : (message_type == ' ' || message_type == '0') && tag == 1;
}

}  // namespace

std::size_t GetLength(const char *bytes) { return byte(bytes[0]) << 8 | byte(bytes[1]); }

void SetLength(char *bytes, std::size_t length) {
    bytes[0] = static_cast<char>(length >> 8);
    bytes[1] = static_cast<char>(length);
}

std::optional<std::size_t> GetFileLength(const std::string &path) {
    struct stat status;
    if (stat(host_path(path).c_str(), &status) != 0 || !S_ISREG(status.st_mode)) return std::nullopt;
    return status.st_size;
}

std::optional<std::string> GetFileContent(const std::string &path) {
    return GetFileLength(path) ? read_text_file(path) : std::nullopt;
}

std::string GetIPAddress(const std::uint8_t (&bytes)[4]) {
    return formatted("%d.%d.%d.%d", bytes[0], bytes[1], bytes[2], bytes[3]);
}

bool BTbuffer::LoadFile(const std::string &path) {
    const auto content = GetFileContent(path);
    if (content) bytes_ += *content;
    return content.has_value();
}

bool BTbuffer::WriteFile(const std::string &path) const {
    return replace_file(path, bytes_) == 0 && !IsEmpty();
}

bool BTbuffer::GetIndex(std::string_view text, std::size_t from, std::size_t to) {
    const std::size_t found = std::string_view(bytes_).substr(0, to).find(text, from);
    if (found == bytes_.npos) return false;
    position_ = found;
    return true;
}

bool BTbuffer::GetKey(std::string_view key, std::string &value, std::size_t room, std::size_t from,
                      std::size_t to) {
    constexpr std::string_view value_ends(" \n\0", 3);
    if (room == 0 || !GetIndex(key, from, to)) return false;
    position_ += key.size();
    const std::string_view rest = std::string_view(bytes_).substr(0, to).substr(position_, room - 1);
    value = rest.substr(0, rest.find_first_of(value_ends));
    return true;
}

bool BTbuffer::GetKey(std::string_view key, int &number, std::size_t from, std::size_t to) {
    constexpr std::size_t room = 10;
    std::string digits;
    if (!GetKey(key, digits, room, from, to)) return false;
    number = std::atoi(digits.c_str());
    return true;
}

bool BTbuffer::GetKeyInTLV(int tag, std::string_view key, int &number) {
    std::size_t length;
    return GetIndexTLV(tag, length) && GetKey(key, number, position_, position_ + length);
}

bool BTbuffer::CreateMsg(int type, std::size_t expected_size) {
    Reset();
    if (expected_size < head_size) return false;
    bytes_.assign(head_size, '\0');
    SetMsgType(type);
    return true;
}

int BTbuffer::GetMsgType() const { return IsEmpty() ? 0 : byte(bytes_[0]); }
std::size_t BTbuffer::GetMsgLength() const { return bytes_.size() < head_size ? 0 : GetLength(&bytes_[1]); }
bool BTbuffer::MsgComplete() const { return bytes_.size() >= head_size + GetMsgLength(); }

void BTbuffer::SetMsgType(int type) {
    if (!IsEmpty()) bytes_[0] = static_cast<char>(type);
}

void BTbuffer::SetMsgLength() {
    if (bytes_.size() >= head_size && bytes_.size() <= longest_message)
        SetLength(&bytes_[1], bytes_.size() - head_size);
}

bool BTbuffer::PutTLV(int tag, std::string_view value) {
    if (bytes_.size() < head_size || bytes_.size() + head_size + value.size() > longest_message) return false;
    char head[head_size] = {static_cast<char>(tag)};
    SetLength(head + 1, value.size());
    bytes_.append(head, head_size).append(value);
    SetMsgLength();
    return true;
}

bool BTbuffer::PutTLF(int tag, const std::string &path, const std::string &second_path) {
    return GetFileLength(path).value_or(to_the_end) <= longest_message &&
           PutTLV(tag, GetFileContent(path).value_or("") + GetFileContent(second_path).value_or(""));
}

std::vector<BTbuffer::element> BTbuffer::elements() const {
    std::vector<element> found;
    const std::string_view message = std::string_view(bytes_).substr(0, head_size + GetMsgLength());
    for (std::size_t at = head_size; at + head_size <= message.size();) {
        const std::size_t length = GetLength(&message[at + 1]);
        if (at + head_size + length > message.size()) break;
        found.push_back({byte(message[at]), message.substr(at + head_size, length)});
        at += head_size + length;
    }
    return found;
}

bool BTbuffer::GetIndexTLV(int tag, std::size_t &length) {
    for (const element &each : elements()) {
        if (each.tag != tag) continue;
        position_ = each.value.data() - bytes_.data();
        length = each.value.size();
        return true;
    }
    return false;
}

std::optional<std::string> BTbuffer::GetTLV(int tag, std::size_t room) {
    std::size_t length;
    if (!GetIndexTLV(tag, length) || length > room) return std::nullopt;
    return bytes_.substr(position_, length);
}

std::optional<std::string> BTbuffer::GetStrTLV(int tag, std::size_t room) {
    const auto value = GetTLV(tag, room);
    if (!value) return std::nullopt;
    return hexadecimal(*value);
}

void BTbuffer::DeleteFirstMsg() {
    bytes_.erase(0, head_size + GetMsgLength());
    position_ = 0;
}

void BTbuffer::PrintMsg() const {
    if (IsEmpty()) {
        std::printf("\nNo message\n\n");
        return;
    }
    std::printf("\n|%02x|%04zx|\n", GetMsgType(), GetMsgLength());
    for (const auto &[tag, value] : elements()) {
        const std::string shown = holds_text(GetMsgType(), tag) ? std::string(value) : hexadecimal(value);
        std::printf("|%02x|%04zx|", tag, value.size());
        std::fwrite(shown.data(), 1, shown.size(), stdout);
        std::putchar('\n');
    }
    std::printf("complete=%d\n\n", MsgComplete());
}
