#include "sql/journal.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <vector>

namespace {

constexpr const char *journal_name = "SBDICTOP.SOS";
constexpr const char *new_journal_name = "SBDICTOP.new";

struct block {
    std::uint64_t checksum;
    std::uint16_t used, last;
    std::uint32_t zero;
    char content[4080];

    std::uint64_t checksum_after(std::uint64_t former) const {
        std::uint64_t sum = former ^ 0x9E3779B97F4A7C15;
        const char *bytes = reinterpret_cast<const char *>(this);
        for (std::size_t i = sizeof checksum; i < sizeof *this; i += sizeof sum) {
            std::uint64_t word;
            std::memcpy(&word, bytes + i, sizeof word);
            sum = (sum ^ word) * 0xD6E8FEB86659FD93;
            sum ^= sum >> 32;
        }
        return sum;
    }
};
static_assert(sizeof(block) == 4096);

}  // namespace

void journal::open(int directory) {
    host_file file(directory, journal_name, O_RDWR);
    if (!file.is_open()) file = host_file(directory, journal_name, O_RDONLY);
    file_ = std::move(file);
    position_ = checksum_ = 0;
}

bool journal::replaced(int directory) const {
    struct stat status;
    if (!file_.is_open()) return faccessat(directory, journal_name, F_OK, 0) == 0;
    // One that became shorter has lost a commit that the disk refused after all.
    return fstat(file_.descriptor(), &status) != 0 || status.st_nlink == 0 ||
           static_cast<std::uint64_t>(status.st_size) < position_;
}

bool journal::read(std::string &transaction) {
    transaction.clear();
    const std::uint64_t size = file_.is_open() ? file_.size() : 0;
    std::uint64_t position = position_, checksum = checksum_;
    std::vector<block> blocks;
    while (position + sizeof(block) <= size) {
        // One block first: most transactions are no longer.
        blocks.resize(
            std::min<std::uint64_t>(position == position_ ? 1 : 64, (size - position) / sizeof(block)));
        blocks.resize(file_.read(position, blocks.data(), blocks.size() * sizeof(block)) / sizeof(block));
        if (blocks.empty()) return false;
        for (const block &next : blocks) {
            checksum = next.checksum_after(checksum);
            if (checksum != next.checksum || next.used > sizeof next.content) return false;
            transaction.append(next.content, next.used);
            position += sizeof next;
            if (next.last) {
                position_ = position;
                checksum_ = checksum;
                return true;
            }
        }
    }
    return false;
}

bool journal::write(const std::string &transaction, bool sync) {
    std::uint64_t position = position_, checksum = checksum_;
    std::vector<block> blocks;
    for (std::size_t done = 0; done < transaction.size();) {
        const std::size_t left =
            (transaction.size() - done + sizeof(block::content) - 1) / sizeof(block::content);
        blocks.assign(std::min<std::size_t>(left, 64), {});
        for (block &next : blocks) {
            next.used = static_cast<std::uint16_t>(transaction.copy(next.content, sizeof next.content, done));
            done += next.used;
            next.last = done == transaction.size();
            checksum = next.checksum = next.checksum_after(checksum);
        }
        if (!file_.write(position, blocks.data(), blocks.size() * sizeof(block))) break;
        position += blocks.size() * sizeof(block);
        if (!blocks.back().last) continue;
        if (sync && !file_.sync()) break;
        position_ = position;
        checksum_ = checksum;
        return true;
    }
    // What was written may look whole to the next reader.
    if (file_.is_open()) (void)!ftruncate(file_.descriptor(), static_cast<off_t>(position_));
    return false;
}

bool journal::replace(int directory) {
    host_file file(directory, new_journal_name, O_RDWR | O_CREAT | O_TRUNC);
    if (!file.is_open() || renameat(directory, new_journal_name, directory, journal_name) != 0) return false;
    file_ = std::move(file);
    position_ = checksum_ = 0;
    return fsync(directory) == 0;
}
