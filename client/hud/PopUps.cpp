#include "client/hud/PopUps.h"

#include <algorithm>

#include "client/field/loading/LoadingUI.h"
#include "client/hud/MainUI.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/popups/NewsLane.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PopUps, Component)

// The player looks at something else.
static bool isPlayerBusy() {
    MainUI* const ui = MainUI::instance;
    const WindowManager* const windows = WindowManager::instance();
    if (!ui || !windows || !ui->isMainWndOpened()) return true;
    const MainMenuWindow& menu = *ui->mainMenuWindow();
    const PopUps& popUps = *ui->popups;
    const HudPartBase* const others[] = {&menu.mainMenu,         &menu.battleMenu,
                                         &popUps.quest,          &popUps.readyStart,
                                         &popUps.warpFieldPopUp, &popUps.beginnerTutorialPopUp};
    return std::ranges::any_of(others, &HudPartBase::isActive) || windows->root->getOpened(&menu) ||
           ui->dialog()->isPlaying() || ui->isDeathShown() || TutorialMgr::isShowTutorial() ||
           Attention::isAsked() || Toast::isShown() || Scenes::find<LoadingUI>();
}

void PopUps::onCreate() {
    NewsLane::isPlayerBusy = isPlayerBusy;
}

} // namespace game
