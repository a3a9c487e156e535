/*
 * Runs one coroutine for each prepared player: it opens the video in the background, then has one
 * picture drawn ahead, waits until that picture's time has come and puts it into the texture. The
 * clock is read on the coroutine's side, and the other thread gets the time as a plain number. An
 * exception from opening or drawing ends the coroutine with a warning.
 */
#include "engine/screen/video/WindowVideos.h"

#include <algorithm>
#include <filesystem>

#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/tools/FileSystemDataProvider.h"
#include "engine/loop/Background.h"
#include "engine/screen/video/VideoDecoder.h"

namespace game {

namespace {

// How far a video is, in seconds.
class VideoClock {
public:
    explicit VideoClock(Ref<const VideoPlayer> player) : player_(std::move(player)) {}

    double now() {
        constexpr double longest = 0.25; // after a longer pause it goes on from where it was
        const double time = FrameLoop::realTime(), passed = std::min(time - last_, longest);
        // Moves on while the video stands still too, so that a pause is not added afterwards.
        // After a frame of 2 seconds the video is only 0.25 further.
        last_ = time;
        if (player_->isPlaying() && player_->running()) time_ += passed;
        return time_;
    }

private:
    const Ref<const VideoPlayer> player_;
    double time_ = 0, last_ = FrameLoop::realTime();
};

using Decoder = std::shared_ptr<VideoDecoder>;

Decoder open(const std::string& source, const VideoDecoder::File& clip) {
    // A clip wins over the source, which is then not read.
    if (clip) return VideoDecoder::open(clip);
    const std::filesystem::path path = source;
    auto bytes =
        FileSystemDataProvider::loadBinary(path.parent_path().string(), path.filename().string(), false);
    if (bytes.empty()) throw InvalidOperationException("There is no such file");
    return VideoDecoder::open(std::make_shared<const std::vector<uint8_t>>(std::move(bytes)));
}

struct Shot {
    Picture picture;
    double begin = 0;
};
Shot draw(const Decoder& decoder, double time) {
    Picture picture(decoder->width(), decoder->height());
    const double begin = decoder->draw(time, picture.bytes().data());
    return {std::move(picture), begin};
}

Routine show(Ref<VideoPlayer> player) {
    Texture texture;
    try {
        const VideoDecoder::File clip = player->clip ? player->clip->file() : nullptr;
        const auto decoder = co_await inBackground(&open, player->source, clip);
        for (VideoClock clock(player.get());;) {
            // The next drawing starts only after this one has been awaited, which keeps the
            // decoder to one thread at a time. Passing the present time lets it leave out pictures
            // that are already over.
            Shot next = co_await inBackground(&draw, decoder, clock.now());
            while (clock.now() < next.begin) co_await nextFrame();
            texture.setPicture(std::move(next.picture));
            // Comes after the picture is set, so the player does not get an empty texture.
            if (!player->isReady()) player->setTexture(&texture);
        }
    } catch (const std::exception& e) {
        Logger::Warning(format("The video {0} cannot be played: {1}", player->source, e.what()));
    }
}

} // namespace

void WindowVideos::prepare(VideoPlayer& player) {
    player.read(show(&player));
}

} // namespace game
