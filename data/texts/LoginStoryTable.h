#pragma once

#include "core/assets/AssetPath.h"
#include "data/texts/NumberedText.h"

namespace game {

// A card with a piece of the story, for players who wait for a download.
class LoginStoryData : public NumberedText {
public:
    ResourcePath templatePath;
    SoundPath voicefile;
    float voiceStartTime = 0; // seconds after which the voice begins

    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class LoginStoryTable : public LocalTable<LoginStoryData, int32_t> {};

} // namespace game
