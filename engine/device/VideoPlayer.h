#pragma once

#include <string>

#include "engine/assets/Texture.h"
#include "engine/assets/VideoAsset.h"
#include "engine/device/Kit.h"
#include "engine/loop/Task.h"
#include "engine/objects/Component.h"

namespace game {

// A video whose pictures appear in a texture. What reads it is the kit VideoReader.
class VideoPlayer : public Component {
public:
    std::string source;   // a data file (FileSystemDataProvider), by its folder: "cab_video/Hunter.mp4"
    Ref<VideoAsset> clip; // played in place of that; may be none

    // Begins to read the source. A file that is missing or cannot be read never gets ready.
    void prepare();
    bool isReady() const { return texture_ != nullptr; }
    Texture* texture() const { return texture_; } // none until it is ready
    void play();
    void stop();
    bool isPlaying() const { return playing_; }

    // --- For the kit ---
    // Its work on the source, which ends with the next one.
    void read(Routine work);
    // None when the video is gone.
    void setTexture(Texture* texture) { texture_ = texture; }
    COMPONENT

private:
    Running reading_;
    Ref<Texture> texture_;
    bool playing_ = false;
};

// Reads videos. Without it none gets ready.
class VideoReader : public Kit<VideoReader> {
public:
    virtual void prepare(VideoPlayer&) {}
};

} // namespace game
