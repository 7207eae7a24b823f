// Checksums against damage, not against forgers. One changed word always changes the sum.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <string_view>

// The sum after the eight bytes at `word`.
inline std::uint64_t checksum_step(std::uint64_t sum, const void *word) {
    std::uint64_t value;
    std::memcpy(&value, word, sizeof value);
    sum = (sum ^ value) * 0xD6E8FEB86659FD93;
    return sum ^ sum >> 32;
}

// The sum of bytes that come in pieces of any length. Four words are summed side by side, as fast as the
// memory gives them.
class running_checksum {
  public:
    void add(const void *piece, std::size_t length) {
        const char *next = static_cast<const char *>(piece), *const end = next + length;
        while (next != end) {
            const std::size_t waiting = length_ % stripe, left = end - next;
            const std::size_t taken =
                waiting == 0 && left >= stripe ? left - left % stripe : std::min(left, stripe - waiting);
            if (taken >= stripe) {
                add_stripes(next, taken);
            } else {
                std::memcpy(unfinished_ + waiting, next, taken);
                if (waiting + taken == stripe) add_stripes(unfinished_, stripe);
            }
            next += taken;
            length_ += taken;
        }
    }
    void add(std::string_view text) { add(text.data(), text.size()); }

    std::uint64_t value() const {
        running_checksum whole = *this;
        constexpr char padding[stripe] = {};
        whole.add(padding, stripe - length_ % stripe);
        std::uint64_t sum = length_;
        for (const std::uint64_t &lane : whole.lanes_) sum = checksum_step(sum, &lane);
        return sum;
    }

  private:
    static constexpr std::size_t stripe = 32;

    void add_stripes(const char *bytes, std::size_t length) {
        auto [a, b, c, d] = lanes_;
        for (const char *end = bytes + length; bytes != end; bytes += stripe) {
            a = checksum_step(a, bytes);
            b = checksum_step(b, bytes + 8);
            c = checksum_step(c, bytes + 16);
            d = checksum_step(d, bytes + 24);
        }
        lanes_ = {a, b, c, d};
    }

    std::array<std::uint64_t, 4> lanes_ = {1, 2, 3, 4};
    char unfinished_[stripe] = {};
    std::uint64_t length_ = 0;
};
