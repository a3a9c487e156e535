#pragma once

#include <cstdint>
#include <istream>
#include <memory>
#include <streambuf>

namespace game {

// A part of a file, as if it were a file of its own. Only for reading.
class FileSegmentStream : public std::istream {
public:
    FileSegmentStream(std::unique_ptr<std::istream> stream, int64_t basePosition, int64_t length);

private:
    class Buffer : public std::streambuf {
    public:
        Buffer(std::unique_ptr<std::istream> stream, int64_t basePosition, int64_t length);

    private:
        int_type underflow() override;
        std::streamsize xsgetn(char* bytes, std::streamsize count) override;
        pos_type seekoff(off_type offset, std::ios_base::seekdir origin, std::ios_base::openmode) override;
        pos_type seekpos(pos_type position, std::ios_base::openmode mode) override;

        const std::unique_ptr<std::istream> stream_;
        const int64_t basePosition_, length_;
        int64_t position_ = 0; // in the part: of the next byte to read from the file
        char next_ = 0;        // read, but not taken yet
    };

    Buffer buffer_;
};

} // namespace game
