// A buffer of bytes with two uses: a configuration file in which KEY=value is looked for, and the messages of
// the encryption boxes.
//
//   message: type (1 byte), length of what follows (2), elements
//   element: tag (1), length of the value (2), value
//
// Lengths have their high byte first. A message has at most 65,535 bytes; the buffer has no limit and may
// hold several. Paths are the exchange's own (host_path is applied inside). Nothing here reports: failures
// are results.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class BTbuffer {
  public:
    static constexpr std::size_t to_the_end = std::string::npos;

    const std::string &bytes() const { return bytes_; }
    std::size_t position() const { return position_; }  // of what the last search found
    bool IsEmpty() const { return bytes_.empty(); }
    void Reset() { *this = {}; }
    void SetDataLength(std::size_t length) { bytes_.resize(length); }

    bool LoadFile(const std::string &path);  // appends the whole file
    void StrCat(std::string_view text) { bytes_ += text; }
    void PutKey(std::string_view key, std::string_view value) { bytes_.append(key).append(value); }

    // Searches the bytes from `from` up to, but without, `to`.
    bool GetIndex(std::string_view text, std::size_t from = 0, std::size_t to = to_the_end);

    // Asked by the running exchange.
    bool WriteFile(const std::string &path) const;  // false for an empty buffer too

    // What follows a key up to a blank, a new line or a zero: at most `room` - 1 characters, or a number of
    // at most nine.
    bool GetKey(std::string_view key, std::string &value, std::size_t room, std::size_t from = 0,
                std::size_t to = to_the_end);
    bool GetKey(std::string_view key, int &number, std::size_t from = 0, std::size_t to = to_the_end);
    bool GetKeyInTLV(int tag, std::string_view key, int &number);  // within the value of an element

    // Empties the buffer and begins a message; false when the size expected has no room for its head.
    bool CreateMsg(int type, std::size_t expected_size);

    // The head of the first message; 0 where the buffer does not reach.
    int GetMsgType() const;
    std::size_t GetMsgLength() const;
    void SetMsgType(int type);
    void SetMsgLength();  // to all that the buffer holds
    bool MsgComplete() const;

    // Append an element. False, and nothing appended, without a message and when it would grow too long.
    bool PutTLV(int tag, std::string_view value);
    // Its value is a file, which must exist, followed by a second one if that does.
    bool PutTLF(int tag, const std::string &path, const std::string &second_path = "");

    // The first element with a tag in the first message. GetTLV and GetStrTLV refuse a value of more than
    // `room` bytes; the latter gives two hexadecimal digits for each.
    bool GetIndexTLV(int tag, std::size_t &length);
    std::optional<std::string> GetTLV(int tag, std::size_t room);
    std::optional<std::string> GetStrTLV(int tag, std::size_t room);

    void DeleteFirstMsg();
    void GetNextMsg() { DeleteFirstMsg(); }
    void PrintMsg() const;  // on standard output

  private:
    struct element {
        int tag;
        std::string_view value;
    };
    std::vector<element> elements() const;  // those that lie wholly in the first message

    std::string bytes_;
    std::size_t position_ = 0;
};

std::optional<std::size_t> GetFileLength(const std::string &path);   // of a regular file
std::optional<std::string> GetFileContent(const std::string &path);  // all of such a file

// Asked by the running exchange.
std::size_t GetLength(const char *bytes);
void SetLength(char *bytes, std::size_t length);
std::string GetIPAddress(const std::uint8_t (&bytes)[4]);  // dotted
