// The WAV files of voice guides: one channel, 8000 samples a second, with a checksum and a memo.
//
//   "RIFF", size of the rest, "WAVE", then chunks. A chunk is four letters, a 32-bit size and its data,
//   padded to an even length unless it is the last. Numbers are little-endian.
//     "fmt "  18 bytes: format tag, channels, sample rate, bytes a second, block size, bits a sample, 0
//     "data"  the audio
//     "crc "  the 32-bit sum of the audio bytes
//     "memo"  a text and its closing zero
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

enum wav_format : int { wav_a_law = 6, wav_mu_law = 7, wav_four_bits = 100 };
constexpr bool is_g711(int format_tag) { return format_tag == wav_a_law || format_tag == wav_mu_law; }

struct wav_info {
    std::uint32_t file_size, data_size, checksum;
    int format_tag;
};

// One file at a time, either being written or opened. What belongs to the other mode fails. Paths are the
// exchange's own (host_path is applied inside).
class Wavfile {
  public:
    Wavfile() = default;
    Wavfile(const Wavfile &) = delete;
    Wavfile &operator=(const Wavfile &) = delete;
    ~Wavfile() { release(); }

    bool open(const std::string &path);  // a regular file, for reading and update

    // The reading position, from which get_data reads exactly so many bytes. findChunk leaves it at the data
    // of the first such chunk and gives their size; it finds none that leaves the file.
    std::optional<std::uint32_t> findChunk(std::string_view identifier);
    bool get_data(char *buffer, std::size_t size);

    std::optional<std::uint32_t> read_crc();     // as stored
    std::optional<std::uint32_t> compute_crc();  // as the audio has it

    bool checkHeaderConsistency();          // a WAV file of the size that it states
    bool checkFileFormat(int &format_tag);  // one of the three formats
    // Both, and audio with the stored checksum; whatever stands behind that does not count. With a yes, `of`
    // gets the file's information.
    bool checkFileConsistency(wav_info *of = nullptr);

    // Of a file whose header and format are right and that has audio and a checksum. They are not compared.
    std::optional<wav_info> info();

    // Asked by the running exchange.

    // Begins a file without audio. False, and no file, for an unknown format or a failed write.
    bool create(const std::string &path, int format_tag);
    bool add_data(std::string_view audio);

    // A file that is being written first gets its sizes, its checksum and its memo, by default the date.
    // False when that fails: the file stays open.
    bool close(const char *memo = nullptr);

    void firstChunk();  // the reading position
    bool rewind_to_data_start();
    std::uint32_t get_data_length();  // 0 without audio

    bool verify_crc(std::uint32_t &computed);
    bool update_crc(std::uint32_t value);

    // At most `room` - 1 characters; a line end (CR LF) at an even offset becomes a blank.
    std::optional<std::string> read_memo(std::size_t room);
    // Only in a file with a checksum. A memo that replaces another is cut to 127 characters. The file is
    // replaced as a whole, or stays as it was.
    bool update_memo(std::string_view text);

    // These append a chunk; update_file_length then makes the header agree with the file.
    bool create_crc(std::uint32_t value);
    bool create_memo(std::string_view text);
    bool update_file_length();

  private:
    struct chunk {
        std::uint64_t data;  // where its data begin
        std::uint32_t size;
    };
    // Walks to the first chunk of that name. `leaves_file` tells that the walk ended at a damaged one.
    std::optional<chunk> locate(std::string_view identifier, bool *leaves_file = nullptr);
    bool opened() const { return file_ >= 0 && !writing_; }
    bool read_at(std::uint64_t offset, char *bytes, std::size_t size);
    bool write_at(std::uint64_t offset, std::string_view bytes);
    bool bourrage();  // pads the file to an even size
    bool update_data_length();
    void release();

    std::string path_;
    int file_ = -1;
    bool writing_ = false;
    std::uint64_t size_ = 0, position_ = 0;
    std::uint32_t audio_size_ = 0, audio_sum_ = 0;  // of what was written

    // What was last read, with what follows on it in the file: chunks are looked at one by one, and some of
    // them many times.
    std::unique_ptr<char[]> bytes_;
    std::uint64_t kept_at_ = 0;
    std::size_t kept_ = 0;
};
