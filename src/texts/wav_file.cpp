// The bytes of voice files: first how a chunk is written, then the file as a whole from its creation to its
// memo, and last the checks. All positions come from a walk over the chunks, `locate`.
#include "texts/wav_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>

#include "base/crash_guard.h"
#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/text.h"

namespace {

// data_size_at holds for files made by create: 12 bytes of header, 8 + 18 of format chunk and 4
// letters give 42.
constexpr std::size_t chunk_head = 8, riff_size_at = 4, first_chunk_at = 12, data_size_at = 42;
constexpr std::size_t kept_size = 64 * 1024;  // of an opened file
constexpr std::size_t format_size = 18, extra_size_at = 16, crc_size = 4, replaced_memo_size = 128;

std::string number_bytes(std::uint64_t number) {
    fixed_record record(sizeof(std::uint32_t));
    record.put<std::uint32_t>(0, static_cast<std::uint32_t>(number));
    return std::string(record.bytes());
}

std::string chunk_bytes(std::string_view identifier, std::string_view data) {
    return std::string(identifier).append(number_bytes(data.size())).append(data);
}

std::string memo_bytes(std::string_view text) { return chunk_bytes("memo", std::string(text) + '\0'); }

constexpr bool is_known_format(int tag) { return is_g711(tag) || tag == wav_four_bits; }

// Also the pattern that checkFileFormat compares with. Four bits a sample give 8000 * 4 / 8 = 4000
// bytes a second, eight give 8000. The last two bytes, the extra size, stay zero.
fixed_record format_data(int tag) {
    constexpr std::uint16_t channels = 1, block_size = 1;
    constexpr std::uint32_t sample_rate = 8000;
    const std::uint16_t bits = is_g711(tag) ? 8 : 4;
    fixed_record format(format_size);
    format.put<std::uint16_t>(0, {static_cast<std::uint16_t>(tag), channels});
    format.put<std::uint32_t>(4, {sample_rate, sample_rate * bits / 8});
    format.put<std::uint16_t>(12, {block_size, bits});
    return format;
}

// In blocks of a fixed size whose sum fits 16 bits, which compilers turn into vector code.
std::uint32_t sum_of(std::string_view bytes) {
    // 256 * 255 = 65280 still fits 16 bits; a block of 512 could overflow the partial sum.
    constexpr std::size_t block = 256;
    std::uint32_t sum = 0;
    for (; bytes.size() >= block; bytes.remove_prefix(block)) {
        std::uint16_t part = 0;
        for (std::size_t i = 0; i < block; ++i) part += static_cast<unsigned char>(bytes[i]);
        sum += part;
    }
    for (unsigned char each : bytes) sum += each;
    return sum;
}

std::string dated_memo() {
    const std::time_t now = std::time(nullptr);
    char date[32] = "";
    ctime_r(&now, date);
    return formatted("Generated on QV620 JQ XJ2 Set %s\n", date);
}

}  // namespace

// A file of ordinary length is read at once.
bool Wavfile::read_at(std::uint64_t offset, char *bytes, std::size_t size) {
    const auto read = [&](char *to, std::size_t wanted) {
        return pread(file_, to, wanted, static_cast<off_t>(offset));
    };
    // What is larger than the buffer or passes size_ goes straight to the file, and fails when
    // that gives fewer bytes.
    if (size > kept_size || offset + size > size_) return read(bytes, size) == static_cast<ssize_t>(size);
    if (offset < kept_at_ || offset + size > kept_at_ + kept_) {
        if (!bytes_) bytes_ = std::make_unique_for_overwrite<char[]>(kept_size);
        // The buffer starts at the offset asked for, so a walk forward can find the next chunk
        // heads in it. A failed read counts as no bytes, and the next call tries again.
        kept_at_ = offset;
        kept_ = static_cast<std::size_t>(std::max<ssize_t>(read(bytes_.get(), kept_size), 0));
    }
    if (size > kept_) return false;
    std::copy_n(bytes_.get() + (offset - kept_at_), size, bytes);
    return true;
}

bool Wavfile::write_at(std::uint64_t offset, std::string_view bytes) {
    // Dropped before the write, since even a failed one may have changed part of the file.
    kept_ = 0;
    if (pwrite(file_, bytes.data(), bytes.size(), static_cast<off_t>(offset)) != std::ssize(bytes))
        return false;
    size_ = std::max(size_, offset + bytes.size());
    return true;
}

void Wavfile::release() {
    if (file_ >= 0) ::close(file_);
    file_ = -1;
    writing_ = false;
    size_ = position_ = 0;
    kept_ = 0;
    audio_size_ = audio_sum_ = 0;
}

bool Wavfile::create(const std::string &path, int format_tag) {
    // Provisional, as is the data size of 0: close puts in the real sizes.
    constexpr int riff_size_at_creation = 40;
    release();
    if (memory_is_doubtful()) return false;
    const std::string place = host_path(path);
    file_ = ::open(place.c_str(), O_RDWR | O_CREAT | O_TRUNC | O_NOFOLLOW | O_CLOEXEC, 0666);
    if (file_ < 0) return false;
    writing_ = true;
    const std::string header = "RIFF" + number_bytes(riff_size_at_creation) + "WAVE" +
                               chunk_bytes("fmt ", format_data(format_tag).bytes()) + chunk_bytes("data", "");
    if (is_known_format(format_tag) && write_at(0, header)) return true;
    release();
    unlink(place.c_str());
    return false;
}

bool Wavfile::add_data(std::string_view audio) {
    // Size and sum take in only audio whose write succeeded, as close stores both in the file.
    if (!writing_ || !write_at(size_, audio)) return false;
    audio_size_ += static_cast<std::uint32_t>(audio.size());
    audio_sum_ += sum_of(audio);
    return true;
}

// The padding byte belongs to no chunk's size: 3 bytes of audio end at 49, and the next chunk
// begins at 50.
bool Wavfile::bourrage() { return size_ % 2 == 0 || write_at(size_, std::string(1, '\0')); }
bool Wavfile::update_data_length() { return write_at(data_size_at, number_bytes(audio_size_)); }
bool Wavfile::update_file_length() { return write_at(riff_size_at, number_bytes(size_ - chunk_head)); }
bool Wavfile::create_memo(std::string_view text) { return bourrage() && write_at(size_, memo_bytes(text)); }
bool Wavfile::create_crc(std::uint32_t value) {
    return bourrage() && write_at(size_, chunk_bytes("crc ", number_bytes(value)));
}

bool Wavfile::close(const char *memo) {
    // The file length comes last because checksum and memo still enlarge the file: one of 73 bytes
    // in the end states 65. A file that was opened is just released.
    if (writing_ && !(update_data_length() && create_crc(audio_sum_) &&
                      create_memo(memo != nullptr ? memo : dated_memo()) && update_file_length()))
        return false;
    release();
    return true;
}

bool Wavfile::open(const std::string &path) {
    release();
    path_ = path;
    file_ = ::open(host_path(path).c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
    // Only a regular file gives some bytes and then its end: most are known by that, without being asked.
    size_ = kept_size;
    // size_ is provisionally 64 KiB so that read_at fills its buffer. Fewer bytes are the whole
    // file, so 73 bytes read make size_ 73; an empty file, or one of 65536 bytes and more, goes on
    // to fstat.
    if (char first; file_ >= 0 && read_at(0, &first, 1) && kept_ < kept_size) {
        size_ = kept_;
        return true;
    }
    struct stat status;
    if (file_ < 0 || fstat(file_, &status) != 0 || !S_ISREG(status.st_mode)) {
        release();
        return false;
    }
    size_ = static_cast<std::uint64_t>(status.st_size);
    return true;
}

// leaves_file is only ever set to true, so the caller has to clear it first. Fewer than 8 bytes
// left at the end do not count as damage.
std::optional<Wavfile::chunk> Wavfile::locate(std::string_view identifier, bool *leaves_file) {
    fixed_record head(chunk_head);
    for (std::uint64_t at = first_chunk_at; at + chunk_head <= size_;) {
        const bool read = read_at(at, head.data(), chunk_head);
        const chunk found{at + chunk_head, head.get<std::uint32_t>(4)};
        // The sum has 64 bits and cannot wrap: a size of 0xfffffff8 leads far beyond the file, not
        // back to an earlier chunk.
        if (!read || found.data + found.size > size_) {
            if (leaves_file != nullptr) *leaves_file = true;
            break;
        }
        if (head.bytes().substr(0, 4) == identifier) return found;
        // An odd size is followed by a padding byte. Behind a last chunk without one, the position
        // is one past size_, which ends the walk.
        at = found.data + found.size + found.size % 2;
    }
    return std::nullopt;
}

void Wavfile::firstChunk() { position_ = first_chunk_at; }

std::optional<std::uint32_t> Wavfile::findChunk(std::string_view identifier) {
    const auto found = locate(identifier);
    if (!found) return std::nullopt;
    position_ = found->data;
    return found->size;
}

bool Wavfile::rewind_to_data_start() { return findChunk("data").has_value(); }
std::uint32_t Wavfile::get_data_length() { return findChunk("data").value_or(0); }

// Only the end of the file is checked, not that of the chunk: callers must ask for no more than
// findChunk gave. A failed read leaves the position where it was.
bool Wavfile::get_data(char *buffer, std::size_t size) {
    if (!opened() || !read_at(position_, buffer, size)) return false;
    position_ += size;
    return true;
}

std::optional<std::uint32_t> Wavfile::read_crc() {
    fixed_record value(crc_size);
    if (findChunk("crc ").value_or(0) < crc_size || !get_data(value.data(), crc_size)) return std::nullopt;
    return value.get<std::uint32_t>(0);
}

bool Wavfile::update_crc(std::uint32_t value) {
    return findChunk("crc ").value_or(0) >= crc_size && write_at(position_, number_bytes(value));
}

std::optional<std::uint32_t> Wavfile::compute_crc() {
    const auto audio = locate("data");
    if (!audio) return std::nullopt;
    // As large as read_at's own buffer, so the pieces still go through it; 100001 bytes take 65536
    // and 34465.
    char buffer[64 * 1024];
    std::uint32_t sum = 0;
    for (std::uint64_t done = 0; done < audio->size; done += sizeof buffer) {
        const std::size_t size = std::min<std::uint64_t>(audio->size - done, sizeof buffer);
        if (!read_at(audio->data + done, buffer, size)) return std::nullopt;
        sum += sum_of({buffer, size});
    }
    return sum;
}

bool Wavfile::verify_crc(std::uint32_t &computed) {
    const auto stored = read_crc(), sum = compute_crc();
    if (!stored || !sum) return false;
    // Set even when the sums differ, so a caller can pass it on to update_crc.
    computed = *sum;
    return computed == *stored;
}

std::optional<std::string> Wavfile::read_memo(std::size_t room) {
    const auto size = findChunk("memo");
    if (!size || room == 0) return std::nullopt;
    std::string stored(std::min<std::size_t>(*size, room - 1), '\0'), text;
    if (!get_data(stored.data(), stored.size())) return std::nullopt;
    // c_str() ends the text at its first zero, which drops the filling that update_memo adds.
    const std::string_view rest = stored.c_str();
    // In steps of two, "ab\r\nc\r\nd" splits into ab, CR LF, c CR and LF d, so only the first line
    // end becomes a blank.
    for (std::size_t at = 0; at < rest.size(); at += 2) {
        const std::string_view pair = rest.substr(at, 2);
        text += pair == "\r\n" ? " " : pair;
    }
    return text;
}

bool Wavfile::update_memo(std::string_view text) {
    if (!read_crc()) return false;
    std::string bytes(size_, '\0');
    if (!read_at(0, bytes.data(), bytes.size())) return false;
    bool leaves_file = false;
    if (const auto old = locate("memo", &leaves_file)) {
        std::string memo(text.substr(0, replaced_memo_size - 1));
        // Filled with zeros to 128 bytes, so the chunk is even and a later memo takes the same
        // room.
        memo.resize(replaced_memo_size);
        // Takes the old padding along. Where the old memo ends the file without any, replace stops
        // at the end of the string.
        bytes.replace(old->data - chunk_head, chunk_head + old->size + old->size % 2,
                      chunk_bytes("memo", memo));
    } else if (leaves_file) {
        // A memo appended behind a damaged chunk would never be found, as locate stops there.
        return false;
    } else {
        bytes.append(bytes.size() % 2, '\0').append(memo_bytes(text));
    }
    bytes.replace(riff_size_at, 4, number_bytes(bytes.size() - chunk_head));
    // The descriptor, size_ and the buffer still belong to the old content, so the file is opened
    // again.
    return replace_file(path_, bytes) == 0 && open(std::string(path_));
}

bool Wavfile::checkHeaderConsistency() {
    fixed_record header(first_chunk_at);
    return opened() && read_at(0, header.data(), header.size()) && header.bytes().starts_with("RIFF") &&
           header.bytes().ends_with("WAVE") && header.get<std::uint32_t>(riff_size_at) == size_ - chunk_head;
}

bool Wavfile::checkFileFormat(int &format_tag) {
    fixed_record format(format_size);
    if (findChunk("fmt ") != format_size || !get_data(format.data(), format_size)) return false;
    format_tag = format.get<std::uint16_t>(0);
    format.put<std::uint16_t>(extra_size_at, 0);  // may be anything
    return is_known_format(format_tag) && format.bytes() == format_data(format_tag).bytes();
}

// Moves the reading position: whoever wants the audio next has to go back with
// rewind_to_data_start.
std::optional<wav_info> Wavfile::info() {
    int format_tag = 0;
    if (!checkHeaderConsistency() || !checkFileFormat(format_tag)) return std::nullopt;
    const auto data_size = findChunk("data");
    const auto checksum = data_size ? read_crc() : std::nullopt;
    if (!checksum) return std::nullopt;
    return wav_info{static_cast<std::uint32_t>(size_), *data_size, *checksum, format_tag};
}

bool Wavfile::checkFileConsistency(wav_info *of) {
    const auto stated = info();
    // Without audio the computed and the stored sum are both 0 and would agree, so a silent file
    // needs its own condition.
    if (!stated || stated->data_size == 0 || compute_crc() != stated->checksum) return false;
    if (of != nullptr) *of = *stated;
    return true;
}
