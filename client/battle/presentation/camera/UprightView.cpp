/*
 * Swaps victoryAddPos and hands over the view config, keeping whatever changeDefaultView returns
 * for the next change, so the flag need not be read.
 */
#include "client/battle/presentation/camera/UprightView.h"

#include <utility>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UprightView, Component, uprightConfig, uprightAddPos)

void UprightView::change(bool) {
    auto& camera = object()->need<BattleCamera>();
    std::swap(camera.victoryAddPos, uprightAddPos);
    uprightConfig = camera.changeDefaultView(uprightConfig);
}

} // namespace game
