#include "battle/states/StateManager.h"

#include "core/generic/Exception.h"

// Units have no states yet.
namespace game {

bool StateManager::checkState(MonsterStateType) const {
    return false;
}
MonsterState* StateManager::getState(MonsterStateType) const {
    return nullptr;
}
MonsterState* StateManager::getItemSkillState(int32_t) const {
    return nullptr;
}

void StateManager::removeState(MonsterStateType) {}
void StateManager::removeStates(const RaceType&, int32_t) {}
void StateManager::removeStates(std::span<const uint64_t>) {}
void StateManager::removeStateByCaster(uint64_t) {}
void StateManager::removeAllAbnormalState(RemoveStateReason) {}
void StateManager::removeAllShields() {}
void StateManager::updateTime(float) {}
void StateManager::updateEvent(MonsterStateEventType, Monster*) {}

void StateManager::sync(ISynchronizer&) {
    throw NotImplementedException();
}

} // namespace game
