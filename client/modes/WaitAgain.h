#pragma once

#include <string>

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/WorldProxy.h"
#include "client/modes/BattleMenu.h"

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

// For who gets into the line for a battle: it ends the quest that his hero follows, as the battle itself
// would. That might lead him to another field, and so out of the line.
inline void stayFor(BattleType battle) {
    QuestManager::instance().DeactiveQuestWhenBattleContents(battle);
}

} // namespace game
