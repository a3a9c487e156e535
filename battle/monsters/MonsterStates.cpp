/*
 * Passes questions and changes about states on to the unit's state manager, and brings the unit up
 * to date when states come or go. After each such change the time scale is worked out first, then
 * whether attacks and skills are blocked, then the parameters. The events fire after that, so
 * listeners find the new values. Buffs from item sets are counted apart in buffCount and only join
 * the manager's figures in hasState.
 */
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/StateManager.h"
#include "battle/world/BattleWorld.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSetBuffTable.h"
#include "records/units/MonsterInfo.h"

// What states do to their unit. The state manager has them.
namespace game {

bool Monster::canAddState(MonsterStateType type) const {
    return stateManager->canAddState(type);
}

bool Monster::hasBadState() const {
    return stateManager->hasBadState();
}

// Set buffs are not among the manager's states, so their count goes on top: if the manager leaves
// buff at 2 and buffCount is 3, the caller gets 5.
void Monster::hasState(uint8_t& buff, uint8_t& debuff, bool& flagHolder) const {
    stateManager->hasState(buff, debuff, flagHolder);
    buff += buffCount;
}

// Counts from zero, so repeated calls do not add up. Without the table or without items the count
// stays 0.
void Monster::EquipInfoBuffCheck() {
    buffCount = 0;
    const ItemSetBuffTable* const sets = Data::GetTable<ItemSetBuffTable>();
    if (!sets || !info_->items) return;
    for (const ItemSetBuffData* const row : sets->FindSetBuff(chrData(), *info_->items).rows()) {
        if (row) ++buffCount;
    }
}

MonsterState* Monster::getItemSkillState(int32_t buffType) const {
    return stateManager->getItemSkillState(buffType);
}

bool Monster::addSkillState(const AbnormalStateInfo& info) {
    return stateManager->addSkillState(info);
}

uint64_t Monster::addItemSkillState(uint64_t uid, const ItemSkillData& data, float keepTime) {
    return stateManager->addItemSkillState(uid, data, keepTime);
}

bool Monster::addLegacyState(uint64_t stateUid, MonsterStateType type, bool isGood,
                             const List<SkillBuffUnit>& units, float keepTime,
                             std::shared_ptr<MonsterShield> shield) {
    if (!stateManager->addLegacyState(stateUid, type, isGood, units, keepTime, shield)) return false;
    // Listeners hear only of a state that the manager accepted. They get the shield as a plain
    // pointer, which gives them no share in its ownership.
    events().fireAddLegacyState(*this, stateUid, type, isGood, units, keepTime, shield.get());
    return true;
}

void Monster::removeState(const RaceType& raceType, int32_t skillType) {
    stateManager->removeStates(raceType, skillType);
}

void Monster::removeLegacyState(MonsterStateType type) {
    stateManager->removeLegacyStates(type);
}

void Monster::removeStates(std::span<const uint64_t> uids) {
    stateManager->removeStates(uids);
}

void Monster::removeStateByCaster(uint64_t casterUid) {
    stateManager->removeStateByCaster(casterUid);
}

void Monster::foreachState(const std::function<void(MonsterState& state)>& action) const {
    stateManager->foreachState(action);
}

void Monster::removeGoodBufs() {
    stateManager->removeGoodBufs();
}

void Monster::removeBadBufs() {
    stateManager->removeBadBufs();
}

void Monster::removeAbnormal(float reduceRate) {
    stateManager->removeAbnormal(reduceRate);
}

void Monster::reduceDebuffTime(float reduceRate) {
    stateManager->reduceDebuffTime(reduceRate);
}

void Monster::updateBuffDebuffEvent(MonsterStateEventType eventType, Monster* invoker) {
    stateManager->updateEvent(eventType, invoker);
}

// --- What the state manager tells ---

void Monster::onStateAdded(MonsterState& state) {
    updateTimeScale();
    invalidateSkillChecker();
    refreshParameter();
    events().onMonsterStateAdd(*this, state);
    // Only the new state is asked here. If it stops either attacks or skills, whatever the unit is
    // doing with them is broken off.
    if (!state.stopAttack() && !state.stopSkill()) return;
    unselectSkill();
    skillMgr->StopAll();
    stopOperateAction();
}

void Monster::onStateRemoved(const std::vector<std::shared_ptr<MonsterState>>& removed) {
    const bool lived = !IsDead(); // a deadly hit ends states too, before the death that it brings
    updateTimeScale();
    invalidateSkillChecker();
    refreshParameter();
    // The maximum may have fallen with the lost state: 1100 HP under a new maximum of 1000 become
    // 1000. An immortal unit keeps at least 1.
    if (lived && curHp_ > maxHp_) setCurHp(immortal ? std::max(maxHp_, 1.0f) : maxHp_);
    if (curMp_ > maxMp_) setCurMp(maxMp_);
    events().onMonsterStateRemove(*this, removed);
    if (lived) dieWithoutHp();
}

void Monster::invalidateSkillChecker() {
    const auto& states = getAllState();
    // Asks all states again instead of clearing a flag, because a second state may still block.
    // With no states left, both flags become false.
    stopAttack_ = std::ranges::any_of(states, [](const auto& state) { return state->stopAttack(); });
    stopSkill_ = std::ranges::any_of(states, [](const auto& state) { return state->stopSkill(); });
}

} // namespace game
