#include "engine/device/VideoPlayer.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(VideoPlayer, Component, source)

void VideoPlayer::prepare() {
    reading_.stop();
    texture_ = nullptr;
    playing_ = false;
    VideoReader::get().prepare(*this);
}
void VideoPlayer::read(Routine work) {
    reading_ = startForLife(std::move(work));
}
void VideoPlayer::play() {
    playing_ = isReady();
}
void VideoPlayer::stop() {
    playing_ = false;
}

} // namespace game
