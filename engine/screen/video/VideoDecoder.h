#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace game {

// Draws the pictures of an MP4 file, one after the other, and after the last one the first again. It has no
// sound. Any thread may use it, one at a time.
//
// It is in a module beside the program, which comes with the first video: the libraries behind it would take
// a tenth of a second of each start.
class VideoDecoder {
public:
    using File = std::shared_ptr<const std::vector<uint8_t>>;

    // Throws for what has no pictures, and for larger ones than 1920 x 1088.
    static std::shared_ptr<VideoDecoder> open(const File& file);
    virtual ~VideoDecoder() = default;

    virtual int32_t width() const = 0;
    virtual int32_t height() const = 0;
    // Draws the next picture that is not over yet at that time, in seconds since the first one began, and
    // gives the time when it begins. It fills the pixels of a Picture of that size. Throws when no picture is
    // left that can be read.
    virtual double draw(double time, uint8_t* pixels) = 0;
};

// What the module gives. It owns nothing of the program.
using OpenVideo = VideoDecoder*(const VideoDecoder::File& file);
extern "C" OpenVideo openVideo;

} // namespace game
