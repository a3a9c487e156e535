#include "client/modes/ObserverManager.h"

#include <utility>

namespace game {

void ObserverManager::SetObserverData(BattleSimulation& simul, BattleType type, TeamIds red, TeamIds blue) {
    IsObserver = true;
    battleType = type;
    redTeam = std::move(red);
    blueTeam = std::move(blue);
    if (dungeonUI) dungeonUI->init(simul);
}

void ObserverManager::Clear() {
    IsObserver = false;
    battleType = BattleType::None;
    redTeam.clear();
    blueTeam.clear();
    if (dungeonUI) dungeonUI->object()->destroy();
    dungeonUI = nullptr;
}

} // namespace game
