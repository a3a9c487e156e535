#include "client/widgets/popups/BattleWavePopup.h"

#include "client/hud/MainUI.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/containers/ContainerExtention.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleWavePopup, PopUpBase, closeDelay, num, numTex)

void BattleWavePopup::ShowWave(int32_t area, int32_t totalWaveNum) {
    if (area < 1 || totalWaveNum < 2 || area > std::ssize(numTex)) return;
    GUIHelper::setTexture(num, numTex[area - 1]);
    DoShow();
    Close(closeDelay);
}

// Not over other windows.
void BattleWavePopup::onFrame() {
    const MainMenuWindow* const menu = MainUI::instance ? MainUI::instance->mainMenuWindow() : nullptr;
    if (!menu || !menu->isActive()) DoClose();
    PopUpBase::onFrame();
}

} // namespace game
