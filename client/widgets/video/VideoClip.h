#pragma once

#include <string>

#include "core/values/RaceType.h"
#include "engine/device/VideoPlayer.h"
#include "engine/ui/Graphic.h"

namespace game {

// Marks the picture on which a film is seen.
class Video : public Component {
public:
    COMPONENT
};

// A short film about a class. Until it can be played, a picture stands in its place.
class VideoClip : public Component {
public:
    Ref<VideoPlayer> videoPlayer; // none for that of the same object
    Ref<RawImage> movieClip;
    Ref<SceneObject> standBy;
    std::string assetBundle = "video";                // for LoadFromAssetBundle
    std::string filePathFormat = "cab_video/{0}.mp4"; // where the files are, by the name of the class

    void Play(const RaceType& raceType); // in place of the one before
    void StandBy(bool on);
    // What the player prepares next: a file, as Play has it, or a film of the bundle.
    void LoadFromLocalFile(const std::string& filePath);
    Routine LoadFromAssetBundle(std::string filePath);

    void onCreate() override;
    COMPONENT

private:
    Routine loadAndPlay();

    Running work_;
};

} // namespace game
