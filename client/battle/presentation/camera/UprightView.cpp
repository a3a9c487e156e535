#include "client/battle/presentation/camera/UprightView.h"

#include <utility>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UprightView, Component, uprightConfig, uprightAddPos)

void UprightView::place() {
    const bool isUpright = Screen::height() > Screen::width();
    if (isUpright == isUpright_) return;
    isUpright_ = isUpright;
    auto& camera = object()->need<BattleCamera>();
    std::swap(camera.victoryAddPos, uprightAddPos);
    uprightConfig = camera.changeDefaultView(uprightConfig);
}

} // namespace game
