#pragma once

#include "engine/device/VideoPlayer.h"

namespace game {

// Plays the game's videos in step with time, over and over. Another thread reads them, a picture ahead.
class WindowVideos : public VideoReader {
public:
    void prepare(VideoPlayer& player) override;
};

} // namespace game
