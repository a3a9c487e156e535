#include "client/modes/ObserverManager.h"

#include <utility>

#include "client/battle/presentation/camera/BattleCamera.h"

namespace game {

void ObserverManager::SetObserverData(BattleSimulation& simul, BattleType type, TeamIds red, TeamIds blue) {
    IsObserver = true;
    battleType = type;
    redTeam = std::move(red);
    blueTeam = std::move(blue);
    if (dungeonUI) dungeonUI->init(simul);
}

void ObserverManager::Clear() {
    IsObserver = IsObserverCamera = false;
    battleType = BattleType::None;
    redTeam.clear();
    blueTeam.clear();
    if (dungeonUI) dungeonUI->object()->destroy();
    dungeonUI = nullptr;
}

void ObserverManager::FreeMoveCamera(bool active) {
    IsObserverCamera = active;
    BattleCamera* const camera = BattleCamera::instance();
    if (active && camera) camera->SetMainTarget(nullptr);
}

void ObserverManager::OnClickMinimapFocus(const Vector3& pos) {
    if (!IsObserver) return;
    FreeMoveCamera(true);
    if (BattleCamera* const camera = BattleCamera::instance()) camera->setTargetPos(pos);
}

} // namespace game
