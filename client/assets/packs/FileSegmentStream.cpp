/*
 * Presents a byte range of another stream as a stream of its own, through a buffer that holds at
 * most one byte. Single reads fetch that byte in underflow, while block reads go straight to the
 * inner stream. The inner stream must stand at basePosition_ + position_ between calls, so nothing
 * else may move it.
 */
#include "client/assets/packs/FileSegmentStream.h"

#include <algorithm>

namespace game {

FileSegmentStream::FileSegmentStream(std::unique_ptr<std::istream> stream, int64_t basePosition,
                                     int64_t length)
    : std::istream(nullptr), buffer_(std::move(stream), basePosition, length) {
    // The buffer is a member and does not exist yet when the base is built, so the base starts
    // with null. Setting it here also clears the bad state which that null caused.
    rdbuf(&buffer_);
}

FileSegmentStream::Buffer::Buffer(std::unique_ptr<std::istream> stream, int64_t basePosition, int64_t length)
    : stream_(std::move(stream)), basePosition_(basePosition), length_(length) {
    stream_->seekg(basePosition_);
}

std::streambuf::int_type FileSegmentStream::Buffer::underflow() {
    if (gptr() < egptr()) return traits_type::to_int_type(next_);
    if (position_ >= length_ || !stream_->get(next_)) return traits_type::eof();
    ++position_;
    setg(&next_, &next_, &next_ + 1);
    return traits_type::to_int_type(next_);
}

std::streamsize FileSegmentStream::Buffer::xsgetn(char* bytes, std::streamsize count) {
    std::streamsize taken = 0;
    if (count > 0 && gptr() < egptr()) {
        // This byte was counted in position_ when underflow fetched it, so it is handed out first
        // and not counted again.
        bytes[taken++] = next_;
        gbump(1);
    }
    stream_->read(bytes + taken, std::min<int64_t>(count - taken, std::max<int64_t>(length_ - position_, 0)));
    position_ += stream_->gcount();
    return taken + stream_->gcount();
}

std::streambuf::pos_type FileSegmentStream::Buffer::seekoff(off_type offset, std::ios_base::seekdir origin,
                                                            std::ios_base::openmode) {
    // An untaken byte puts position_ one ahead of the reader: at position_ 10 with a byte waiting,
    // the reader stands at 9.
    if (origin == std::ios_base::cur) offset += position_ - (egptr() - gptr());
    if (origin == std::ios_base::end) offset += length_;
    // After a read that hit the end, the fail bit would make seekg refuse.
    stream_->clear();
    if (offset < 0 || !stream_->seekg(basePosition_ + offset)) return pos_type(off_type(-1));
    setg(nullptr, nullptr, nullptr);
    position_ = offset;
    return position_;
}

std::streambuf::pos_type FileSegmentStream::Buffer::seekpos(pos_type to, std::ios_base::openmode mode) {
    return seekoff(to, std::ios_base::beg, mode);
}

} // namespace game
