#pragma once

#include <string>

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/WorldProxy.h"
#include "client/modes/BattleMenu.h"
#include "client/net/session/CurrentBattle.h"
#include "client/widgets/popups/WarpFieldPopUp.h"

namespace game {

// For who loses the connection while he waits for a battle: back in his field he finds the window open, and
// asks for his place again.
//
//     listen(GameClient::connectionLost, [this] {
//         if (inQueue_) waitAgain<ArenaWindow>([](ArenaWindow& window) { window.EnterArenaQueue(); });
//     });
template <class Window, class Ask>
void waitAgain(Ask asks, const std::string& fieldId = {}) {
    UnifiedSceneManager::postLoadCallback = [=] {
        if (WorldProxy::instance() && BattleMenu::Open<Window>(fieldId))
            asks(*WindowManager::get<Window>(false));
    };
}

// For who gets into the line for a battle, which he would leave with his field. It ends the quest that his
// hero follows, as the battle itself would, and any way that leads elsewhere, also through a portal to which
// he has just come.
inline void stayFor(BattleType battle) {
    QuestManager::instance().DeactiveQuestWhenBattleContents(battle);
    const HeroBehaviour* const way = HeroController::getBehaviour();
    const std::string goal = way ? way->alertAutoWarpToField() : "";
    HeroController* const hero = HeroController::current();
    if (hero && !goal.empty() && goal != CurrentBattle::getFieldId()) hero->StopMoveHero();
    WarpFieldPopUp* const warp = IBattleUI::instance ? IBattleUI::instance->warpFieldPopUp() : nullptr;
    if (warp && warp->isActive()) warp->cancel();
}

} // namespace game
