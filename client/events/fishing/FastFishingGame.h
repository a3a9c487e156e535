#pragma once

#include "client/events/fishing/FishingGameBase.h"

namespace game {

// Fishing that begins as soon as it is shown.
class FastFishingGame : public FishingGameBase {
public:
    void OnPatchCompleted() override { Show(false); }
    COMPONENT

protected:
    void open() override {
        SoundPlayBGM();
        cast(2);
    }
};

} // namespace game
