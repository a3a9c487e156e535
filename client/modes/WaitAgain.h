#pragma once

#include <functional>
#include <string>

#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/modes/BattleMenu.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/IMainUI.h"
#include "client/widgets/popups/WarpFieldPopUp.h"

namespace game {

// Does it once the player is in a field or a battle again after a lost connection, also if he loses the next
// one while he loads. Nothing is done if he comes to the title or to his characters before.
void doWhenBack(std::function<void()> action);
bool isAnythingDoneWhenBack(); // whether an earlier lost connection has left such an action

// Call it when the connection is lost while the player waits for a battle. When he is back in his field, this
// opens the window again and calls `asks`, which asks for his place.
//
//     listen(GameClient::connectionLost, [this] {
//         if (inQueue_) waitAgain<ArenaWindow>([](ArenaWindow& window) { window.EnterArenaQueue(); });
//     });
template <class Window, class Ask>
void waitAgain(Ask asks, const std::string& fieldId = {}) {
    doWhenBack([=] {
        const bool isCalled = !CurrentBattle::isInField(); // the server may have done so meanwhile
        if (!isCalled && BattleMenu::Open<Window>(fieldId)) asks(*WindowManager::get<Window>(false));
    });
}

// Call it when the window in which the player waits for a battle has closed without his leaving the line, as
// others close it. Tells him that he waits no longer, unless he is on his way to the battle.
inline void tellOutOfLine() {
    const bool isOnHisWay = IMainUI::instance && IMainUI::instance->isClearing();
    if (!isOnHisWay) Toast::ShowMsg(hint("line.left"));
}

// Call it when the player joins the line for a battle. He would lose his place if he left his field. So this
// ends the quest that his hero follows, as the battle itself would, and any way to another field, also
// through a portal that he has just reached.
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
