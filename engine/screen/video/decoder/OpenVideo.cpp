// The module that reads videos.

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <stdexcept>
#include <utility>

#include "engine/screen/video/VideoDecoder.h"

namespace game {
namespace {

// A number of pixels, not a shape: 1088 x 1920 passes as well.
constexpr int64_t mostPixels = 1920 * 1088;
constexpr std::size_t largestBlock = 64 << 20; // of memory: a damaged file may ask for any

template <auto release>
struct Release {
    template <class T>
    void operator()(T* released) const {
        // The libraries' functions want the address of a pointer, which they set to null; here
        // that is only the parameter.
        release(&released);
    }
};
template <class T, auto release>
using Held = std::unique_ptr<T, Release<release>>;

void check(bool isGood, const char* otherwise) {
    if (!isGood) throw std::runtime_error(otherwise);
}

// A file in memory as the libraries read it.
class Reader {
public:
    explicit Reader(VideoDecoder::File file) : file_(std::move(file)) {
        constexpr int size = 32 << 10;
        auto* const buffer = static_cast<uint8_t*>(av_malloc(size));
        // The context keeps this address for its calls, so a Reader must not move once it is made.
        context_.reset(avio_alloc_context(buffer, size, 0, this, &read, nullptr, &seek));
        check(context_ != nullptr, "No memory");
    }
    AVIOContext* context() const { return context_.get(); }

private:
    static void free(AVIOContext** context) {
        // The buffer is taken from the context because the library may have replaced the first
        // one; freeing the context does not free it.
        av_freep(&(*context)->buffer);
        avio_context_free(context);
    }
    static int read(void* self, uint8_t* to, int size) {
        auto& from = *static_cast<Reader*>(self);
        // place_ is never beyond the size, so the difference cannot wrap round.
        const std::size_t count = std::min(from.file_->size() - from.place_, static_cast<std::size_t>(size));
        // The library wants this code for the end, not a count of 0.
        if (count == 0) return AVERROR_EOF;
        std::memcpy(to, from.file_->data() + from.place_, count);
        from.place_ += count;
        return static_cast<int>(count);
    }
    static int64_t seek(void* self, int64_t offset, int whence) {
        auto& from = *static_cast<Reader*>(self);
        const auto size = static_cast<int64_t>(from.file_->size());
        // A question for the size, which must not move the place.
        if (whence & AVSEEK_SIZE) return size;
        // The end itself is allowed: the next read then reports it.
        if (whence != SEEK_SET || offset < 0 || offset > size) return AVERROR(EINVAL);
        from.place_ = static_cast<std::size_t>(offset);
        return offset;
    }

    const VideoDecoder::File file_;
    std::size_t place_ = 0;
    Held<AVIOContext, &free> context_;
};

class Decoder : public VideoDecoder {
public:
    explicit Decoder(const File& file) : reader_(file) {
        AVFormatContext* format = avformat_alloc_context();
        check(format && packet_ && frame_, "No memory");
        format->pb = reader_.context();
        const int opened = avformat_open_input(&format, nullptr, av_find_input_format("mp4"), nullptr);
        check(opened == 0, "It is no MP4 file");
        // Held only from here on, because a failed opening has already freed the format itself.
        format_.reset(format);

        avformat_find_stream_info(format, nullptr); // some kinds have their size only in the pictures
        const AVCodec* codec = nullptr;
        stream_ = av_find_best_stream(format, AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0);
        check(stream_ >= 0, "It has no pictures of a known kind");
        const AVStream& stream = *format->streams[stream_];
        width_ = stream.codecpar->width;
        height_ = stream.codecpar->height;
        // Multiplied in 64 bits, as a damaged file may name sizes whose product does not fit into
        // 32.
        check(width_ > 0 && height_ > 0 && int64_t{width_} * height_ <= mostPixels,
              "Its pictures are too large");
        unit_ = av_q2d(stream.time_base);

        codec_.reset(avcodec_alloc_context3(codec));
        check(codec_ != nullptr, "No memory");
        // The check above saw only what the file says of its pictures; this limit holds for the
        // sizes that the codec finds in them.
        codec_->max_pixels = mostPixels;
        const bool isReady = avcodec_parameters_to_context(codec_.get(), stream.codecpar) >= 0 &&
                             avcodec_open2(codec_.get(), codec, nullptr) == 0;
        check(isReady, "Its pictures cannot be read");
    }
    ~Decoder() override { sws_freeContext(scaler_); }

    int32_t width() const override { return width_; }
    int32_t height() const override { return height_; }

    double draw(double time, uint8_t* pixels) override {
        double begin = end_;
        do {
            next();
            // The duration counts in units of the stream: 512 of 1/12800 second are 0.04 seconds.
            // end_ is not set back when the file begins again, so the times keep growing like the
            // caller's clock.
            begin = std::exchange(end_, end_ + std::max(unit_ * frame_->pkt_duration, shortest));
        } while (end_ <= time);
        // Gives the same scaler back while sizes and format stay the same, and otherwise frees it
        // and makes another.
        scaler_ = sws_getCachedContext(scaler_, frame_->width, frame_->height,
                                       static_cast<AVPixelFormat>(frame_->format), width_, height_,
                                       AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
        check(scaler_ != nullptr, "Its pictures cannot be shown");
        // The scaler writes up to 64 bytes at once, also beyond the end of a row. So rows are made that wide.
        const int row = 4 * width_, wide = (row + 63) / 64 * 64;
        drawn_.resize(static_cast<std::size_t>(height_) * wide + 64);
        uint8_t* const to = drawn_.data();
        sws_scale(scaler_, frame_->data, frame_->linesize, 0, frame_->height, &to, &wide);
        // The rows are turned upside down and lose their padding: of 3 rows, the first goes to the
        // place of the last.
        for (std::ptrdiff_t y = 0; y < height_; ++y)
            std::memcpy(pixels + (height_ - 1 - y) * row, to + y * wide, static_cast<std::size_t>(row));
        return begin;
    }

private:
    // Without it, pictures with a duration of 0 would keep draw() in its loop for ever.
    static constexpr double shortest = 0.01; // seconds: any time is reached after some pictures

    // Damaged ones are left out.
    void next() {
        bool isAgain = false;
        // Pictures may need several packets, so the codec is fed until it gives one. At the end of
        // the file it is first emptied of what it holds, and only then does the file begin again.
        while (avcodec_receive_frame(codec_.get(), frame_.get()) != 0) {
            if (!isAtEnd_) {
                feed();
                continue;
            }
            // Passes the first time and throws the second: a whole round without a picture would
            // otherwise repeat for ever.
            check(!std::exchange(isAgain, true), "It has no pictures that can be read");
            check(av_seek_frame(format_.get(), stream_, 0, AVSEEK_FLAG_BACKWARD) >= 0,
                  "It cannot begin again");
            // After its end the codec takes no packets until it is flushed.
            avcodec_flush_buffers(codec_.get());
            isAtEnd_ = false;
        }
    }
    void feed() {
        // An error in reading counts as the end too.
        isAtEnd_ = av_read_frame(format_.get(), packet_.get()) < 0;
        if (isAtEnd_ || packet_->stream_index == stream_) {
            // A null packet asks for the pictures still held back. The result is not needed: a
            // packet that is refused gives no picture, and next() feeds another.
            avcodec_send_packet(codec_.get(), isAtEnd_ ? nullptr : packet_.get());
        }
        // Needed for packets of other streams too, since each read fills the packet anew.
        av_packet_unref(packet_.get());
    }

    // Declared before the format, so it is destroyed after it: the format uses its context until
    // it is closed.
    Reader reader_;
    Held<AVFormatContext, &avformat_close_input> format_;
    Held<AVCodecContext, &avcodec_free_context> codec_;
    Held<AVPacket, &av_packet_free> packet_{av_packet_alloc()};
    Held<AVFrame, &av_frame_free> frame_{av_frame_alloc()};
    SwsContext* scaler_ = nullptr;
    std::vector<uint8_t> drawn_; // the picture, row by row
    int32_t stream_ = 0, width_ = 0, height_ = 0;
    double unit_ = 0; // seconds
    double end_ = 0;  // of the present picture
    bool isAtEnd_ = false;
};

} // namespace

VideoDecoder* openVideo(const VideoDecoder::File& file) {
    // Both settings hold for the libraries as a whole, not for one decoder; repeating them changes
    // nothing.
    av_log_set_level(AV_LOG_QUIET);
    av_max_alloc(largestBlock);
    // The caller owns it and deletes it through the virtual destructor.
    return new Decoder(file);
}

} // namespace game
