#pragma once

#include <cstdint>
#include <vector>

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Graphic.h"

namespace game {

// Tells that the next wave of a dungeon comes.
class BattleWavePopup : public TimedPopUp {
public:
    Ref<Image> num;
    std::vector<Ref<Texture>> numTex; // from 1

    // Tells nothing when the dungeon has a single wave.
    void ShowWave(int32_t area, int32_t totalWaveNum);
    COMPONENT
};

} // namespace game
