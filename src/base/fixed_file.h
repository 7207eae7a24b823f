// Files and records whose every byte has its place: fields at stated offsets, numbers little-endian.
#pragma once

#include <bit>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/crash_guard.h"

// The bytes of one such record. A field that does not lie wholly inside traps.
class fixed_record {
  public:
    explicit fixed_record(std::size_t size, unsigned char fill = 0) : bytes_(size, static_cast<char>(fill)) {}

    // record.get<std::int16_t>(820)
    template <class Number>
    Number get(std::size_t offset) const {
        const char *field = place(offset, sizeof(Number));
        std::uint64_t bits = 0;
        for (std::size_t i = 0; i < sizeof(Number); ++i)
            bits |= std::uint64_t{static_cast<unsigned char>(field[i])} << (8 * i);
        return std::bit_cast<Number>(static_cast<image_of<Number>>(bits));
    }

    // record.put<std::int16_t>(12, 100)
    template <class Number>
    void put(std::size_t offset, std::type_identity_t<Number> value) {
        char *field = const_cast<char *>(place(offset, sizeof(Number)));
        const std::uint64_t bits = std::bit_cast<image_of<Number>>(value);
        for (std::size_t i = 0; i < sizeof(Number); ++i) field[i] = static_cast<char>(bits >> (8 * i));
    }

    // Consecutive fields of one width.
    template <class Number>
    void put(std::size_t offset, std::initializer_list<Number> values) {
        for (Number value : values) {
            put<Number>(offset, value);
            offset += sizeof(Number);
        }
    }

    // A text behind its 16-bit header, whose bits 0-13 are the length. One too long for its capacity is cut,
    // in the record as well as in what is read from it.
    std::string text(std::size_t offset, std::size_t capacity) const;
    void put_text(std::size_t offset, std::size_t capacity, std::string_view text);

    std::string_view bytes() const { return bytes_; }
    char *data() { return bytes_.data(); }
    std::size_t size() const { return bytes_.size(); }

  private:
    template <class Number>
    using image_of = std::conditional_t<
        sizeof(Number) == 1, std::uint8_t,
        std::conditional_t<sizeof(Number) == 2, std::uint16_t,
                           std::conditional_t<sizeof(Number) == 4, std::uint32_t, std::uint64_t>>>;

    const char *place(std::size_t offset, std::size_t size) const {
        if (offset > bytes_.size() || size > bytes_.size() - offset) trap();
        return bytes_.data() + offset;
    }

    std::string bytes_;
};

// The file functions below take the exchange's own paths (host_path is applied inside).

// Fills the record from the start of the file; bytes that the file does not hold stay as they are. Returns
// how many it held, or -1 with errno. It never waits: a pipe or a terminal in the file's place fails with
// ESPIPE.
int read_file(const std::string &path, fixed_record &record);

// A file is written beside its place and gets its name when it is whole and on the disk; no link is followed.
// Both answer 0 or the system's error number.

// Makes a new file. EEXIST leaves the file that is there untouched. It takes the owner and permissions of
// `model` when that is a file, and is the caller's otherwise. One of the database gives other users no
// rights.
int create_file(const std::string &path, std::string_view bytes, const char *model = nullptr);

// Gives the file new content, all or nothing. It keeps its owner and permissions.
int replace_file(const std::string &path, std::string_view bytes);
