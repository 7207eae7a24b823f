#include "sql/journal.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>

namespace {

constexpr const char *journal_name = "SBDICTOP.SOS";
constexpr const char *new_journal_name = "SBDICTOP.new";
constexpr std::size_t blocks_at_once = 16;

}  // namespace

struct journal::block {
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

journal::journal() = default;
journal::~journal() = default;

bool journal::open(int directory) {
    static_assert(sizeof(block) == 4096);
    host_file file(directory, journal_name, O_RDWR);
    if (!file.is_open()) file = host_file(directory, journal_name, O_RDONLY);
    const bool opened = file.is_open() || errno == ENOENT;
    take(std::move(file));
    return opened;
}

void journal::take(host_file file) {
    file_ = std::move(file);
    done_ = written_ = {};
    blocks_.clear();  // an abandoned commit leaves some
    refused_ = false;
    looked_at_ = {};
    if (file_.is_open()) fstat(file_.descriptor(), &looked_at_);
}

journal::news journal::look(int directory) {
    struct stat now;
    if (fstatat(directory, journal_name, &now, 0) != 0) return file_.is_open() ? replaced : same;
    if (!file_.is_open() || now.st_ino != looked_at_.st_ino || now.st_dev != looked_at_.st_dev)
        return replaced;
    const auto size = static_cast<std::uint64_t>(now.st_size);
    const bool touched =
        now.st_mtim.tv_sec != looked_at_.st_mtim.tv_sec || now.st_mtim.tv_nsec != looked_at_.st_mtim.tv_nsec;
    if (touched && done_.position > 0) {
        // The last transaction is gone when the disk refused it after all.
        std::uint64_t last = 0;
        file_.read(done_.position - sizeof(block), &last, sizeof last);
        if (last != done_.checksum) return replaced;
    }
    looked_at_ = now;
    return size > done_.position ? longer : same;
}

bool journal::read(std::string &transaction) {
    transaction.clear();
    const std::uint64_t size = file_.is_open() ? file_.size() : 0;
    place next = done_;
    std::vector<block> blocks;
    while (next.position + sizeof(block) <= size) {
        // One block first: most transactions are no longer.
        const std::size_t wanted = next.position == done_.position ? 1 : blocks_at_once;
        blocks.resize(std::min<std::uint64_t>(wanted, (size - next.position) / sizeof(block)));
        blocks.resize(file_.read(next.position, blocks.data(), blocks.size() * sizeof(block)) /
                      sizeof(block));
        if (blocks.empty()) return false;
        for (const block &read : blocks) {
            next.checksum = read.checksum_after(next.checksum);
            next.position += sizeof read;
            if (next.checksum != read.checksum || read.used > sizeof read.content) return false;
            transaction.append(read.content, read.used);
            if (read.last) {
                done_ = written_ = next;
                return true;
            }
        }
    }
    return false;
}

void journal::write(const void *piece, std::size_t length) {
    for (const char *next = static_cast<const char *>(piece); length > 0;) {
        if (blocks_.empty() || blocks_.back().used == sizeof blocks_.back().content) {
            if (blocks_.size() == blocks_at_once) write_blocks(false);
            blocks_.emplace_back();
        }
        block &last = blocks_.back();
        const std::size_t part = std::min(length, sizeof last.content - last.used);
        std::memcpy(last.content + last.used, next, part);
        last.used += static_cast<std::uint16_t>(part);
        next += part;
        length -= part;
    }
}

void journal::write_blocks(bool last) {
    blocks_.back().last = last;
    for (block &written : blocks_)
        written_.checksum = written.checksum = written.checksum_after(written_.checksum);
    const std::size_t length = blocks_.size() * sizeof(block);
    refused_ = refused_ || !file_.write(written_.position, blocks_.data(), length);
    written_.position += length;
    blocks_.clear();
}

bool journal::commit(bool sync) {
    if (!blocks_.empty()) write_blocks(true);
    if (refused_ || (sync && !file_.sync())) {
        // What was written may look whole to the next reader.
        if (file_.is_open()) (void)!ftruncate(file_.descriptor(), static_cast<off_t>(done_.position));
        written_ = done_;
        refused_ = false;
        return false;
    }
    done_ = written_;
    return true;
}

bool journal::replace(int directory) {
    host_file file(directory, new_journal_name, O_RDWR | O_CREAT | O_TRUNC);
    if (!file.is_open() || renameat(directory, new_journal_name, directory, journal_name) != 0) return false;
    take(std::move(file));
    return fsync(directory) == 0;
}
