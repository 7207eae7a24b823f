/*
 * Puts a file in memory behind the descriptor of a stream while some work runs, then reads it
 * back. The descriptor is replaced rather than the FILE, so programs that the work starts write
 * there too, and the destructor puts the former one back however the work ends.
 */
#include "support/printed.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <unistd.h>

#include <stdexcept>

namespace {

// Leads a stream into a file in memory for as long as it lives.
class diversion {
  public:
    explicit diversion(std::FILE *stream)
        : stream_(stream),
          former_(fcntl(fileno(stream), F_DUPFD_CLOEXEC, 0)),
          file_(memfd_create("printed", MFD_CLOEXEC)) {
        // What was buffered earlier must reach the former output, not the file.
        std::fflush(stream_);
        if (former_ < 0 || file_ < 0 || dup2(file_, fileno(stream_)) < 0)
            throw std::runtime_error("the output cannot be captured");
    }
    ~diversion() {
        std::fflush(stream_);
        dup2(former_, fileno(stream_));
        close(former_);
        close(file_);
    }
    diversion(const diversion &) = delete;
    diversion &operator=(const diversion &) = delete;

    std::string text() const {
        std::fflush(stream_);
        std::string text;
        char block[4096];
        // pread leaves the file offset alone, which the writers share.
        for (ssize_t length; (length = pread(file_, block, sizeof block, text.size())) > 0;)
            text.append(block, length);
        return text;
    }

  private:
    std::FILE *stream_;
    int former_, file_;
};

std::string capture(const std::function<void()> &work, std::FILE *stream) {
    const diversion diverted(stream);
    work();
    return diverted.text();
}

}  // namespace

std::string printed_by(const std::function<void()> &work, std::FILE *stream) {
    // Only a failure new to this work is repeated, once the stream is back in place.
    const bool had_failed = testing::Test::HasFailure();
    std::string text = capture(work, stream);
    // The message of an expectation that failed inside the work was captured with the rest.
    if (!had_failed && testing::Test::HasFailure()) std::fputs(text.c_str(), stream);
    return text;
}
