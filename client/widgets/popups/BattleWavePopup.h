#pragma once

#include <cstdint>
#include <vector>

#include "client/widgets/popups/PopUpBase.h"
#include "engine/ui/Graphic.h"

namespace game {

// Tells that the next wave of a dungeon comes.
class BattleWavePopup : public PopUpBase {
public:
    float closeDelay = 5; // seconds
    Ref<Image> num;
    std::vector<Ref<Texture>> numTex; // from 1

    // Nothing for the only one.
    void ShowWave(int32_t area, int32_t totalWaveNum);

    void onFrame() override;
    COMPONENT
};

} // namespace game
