/*
 * Plays a film from a file and shows the stand-by picture while there is none to see. Play sets
 * the source, has the player prepare it and starts loadAndPlay, which waits for the player, swaps
 * the pictures, and swaps them back when the player is no longer ready. LoadFromAssetBundle is a
 * separate way to give the player a clip, which Play does not use.
 */
#include "client/widgets/video/VideoClip.h"

#include "client/app/log/MYLOG.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "client/ui/helpers/EngineHelper.h"

namespace game {

AUTHORED(Video, Component)
AUTHORED(VideoClip, Component, optional(videoPlayer), optional(movieClip), optional(standBy), assetBundle,
         filePathFormat)

void VideoClip::onCreate() {
    if (!videoPlayer) videoPlayer = object()->get<VideoPlayer>();
    StandBy(true);
}
void VideoClip::StandBy(bool on) {
    EngineHelper::setActive(standBy, on);
    // Switched against each other, so that the film's picture is off while the stand-by is on.
    EngineHelper::setActive(movieClip, !on);
}

void VideoClip::Play(const RaceType& raceType) {
    if (!movieClip || !videoPlayer) return;
    StandBy(true);
    videoPlayer->stop();
    LoadFromLocalFile(format(filePathFormat, raceType));
    videoPlayer->prepare();
    // The routine of an earlier Play has to end first, or both would wait for the same player and
    // switch the pictures.
    work_.stop();
    work_ = start(loadAndPlay());
}
void VideoClip::LoadFromLocalFile(const std::string& filePath) {
    // Takes away a clip that LoadFromAssetBundle may have set, so that only the file is left as
    // the source.
    videoPlayer->clip = nullptr;
    videoPlayer->source = filePath;
    MYLOG::Log("VideoClip", ">> LOAD VIDEO CLIP : custom filePath={0}", filePath);
}
// The path is taken by value, because the routine can go on after its caller's string is gone.
Routine VideoClip::LoadFromAssetBundle(std::string filePath) {
    MYLOG::Log("VideoClip", ">> LOAD VIDEO CLIP : assetBundle={0}, filePath={1}", assetBundle, filePath);
    const auto* const module = AssetBundleModule::Instance.get();
    IAssetBundleManager* const bundles = module ? module->GetBundleMgr() : nullptr;
    if (!bundles) {
        MYLOG::Error("VideoClip", "AssetBundle Manger is NULL!");
        co_return;
    }
    const Ref<VideoAsset> clip = co_await bundles->LoadAssetAsync<VideoAsset>(assetBundle, filePath);
    videoPlayer->clip = clip;
}

// Looks twice a second whether the player is ready. If it never is, the stand-by picture simply
// stays.
Routine VideoClip::loadAndPlay() {
    while (!videoPlayer->isReady()) co_await seconds(0.5);
    // The texture is fetched once the player is ready, and the stand-by goes only after play, so
    // that no picture without a film shows in between.
    movieClip->texture = videoPlayer->texture();
    videoPlayer->play();
    StandBy(false);
    MYLOG::Log("VideoClip", ">> PLAY VIDEO CLIP : assetBundle={0}, filePath={1}", assetBundle,
               videoPlayer->source);
    co_await until([this] { return !videoPlayer->isReady(); }); // no more of it can be read
    StandBy(true);
}

} // namespace game
