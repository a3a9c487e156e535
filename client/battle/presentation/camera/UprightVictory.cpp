/*
 * Exchanges two camera offsets whenever the screen turns between upright and wide; a square one
 * counts as wide.
 */
#include "client/battle/presentation/camera/UprightVictory.h"

#include <utility>

#include "client/battle/presentation/camera/BattleCamera.h"
#include "engine/device/Screen.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UprightVictory, Component, uprightAddPos)

void UprightVictory::place() {
    const bool isUpright = Screen::height() > Screen::width();
    if (isUpright == isUpright_) return;
    isUpright_ = isUpright;
    // uprightAddPos keeps the offset not in use, so the next turn brings it back.
    std::swap(object()->need<BattleCamera>().victoryAddPos, uprightAddPos);
}

} // namespace game
