/*
 * Shows the picture of a wave's number for a while: wave 2 takes numTex[1], and a number without a
 * picture shows nothing.
 */
#include "client/widgets/popups/BattleWavePopup.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleWavePopup, TimedPopUp, num, numTex)

void BattleWavePopup::ShowWave(int32_t area, int32_t totalWaveNum) {
    if (area < 1 || totalWaveNum < 2 || area > std::ssize(numTex)) return;
    GUIHelper::setTexture(num, numTex[area - 1]);
    ShowForAWhile();
}

} // namespace game
