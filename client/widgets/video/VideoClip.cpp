#include "client/widgets/video/VideoClip.h"

#include "client/app/log/MYLOG.h"
#include "client/ui/helpers/EngineHelper.h"

namespace game {

AUTHORED(VideoClip, Component, optional(videoPlayer), optional(movieClip), optional(standBy), filePathFormat)

void VideoClip::onCreate() {
    if (!videoPlayer) videoPlayer = object()->get<VideoPlayer>();
    StandBy(true);
}
void VideoClip::StandBy(bool on) {
    EngineHelper::setActive(standBy, on);
    EngineHelper::setActive(movieClip, !on);
}

void VideoClip::Play(const RaceType& raceType) {
    if (!movieClip || !videoPlayer) return;
    StandBy(true);
    videoPlayer->stop();
    videoPlayer->source = format(filePathFormat, raceType);
    MYLOG::Log("VideoClip", ">> LOAD VIDEO CLIP : custom filePath={0}", videoPlayer->source);
    videoPlayer->prepare();
    work_.stop();
    work_ = start(loadAndPlay());
}
Routine VideoClip::loadAndPlay() {
    while (!videoPlayer->isReady()) co_await seconds(0.5);
    movieClip->texture = videoPlayer->texture();
    videoPlayer->play();
    StandBy(false);
    MYLOG::Log("VideoClip", ">> PLAY VIDEO CLIP : filePath={0}", videoPlayer->source);
    co_await until([this] { return !videoPlayer->isReady(); }); // no more of it can be read
    StandBy(true);
}

} // namespace game
