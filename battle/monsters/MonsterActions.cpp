/*
 * Starts, stops and queries the actions of a unit, and settles in updateActions which of them run
 * in a frame. setMoveDir only records a direction, which updateActions later turns into a walk.
 * stopAll is the common reset, used before following, in a revival and at death. A revival has two
 * halves: reviveStart places the unit and starts the action, and doRevive clears what death left
 * behind and restores HP and MP.
 */
#include "battle/actions/MoveByPadAction.h"
#include "battle/actions/MoveToTargetAction.h"
#include "battle/actions/OperateAction.h"
#include "battle/actions/RetreatAction.h"
#include "battle/actions/ReviveAction.h"
#include "battle/actions/SkillAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/commands/Cmd.h"
#include "battle/entities/IMonsterProxy.h"
#include "battle/monsters/IBrain.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/StateManager.h"
#include "battle/world/BattleWorld.h"
#include "data/framework/Data.h"
#include "data/pets/VehicleTable.h"

// What a unit is doing: its seven actions, and which of them come first.
namespace game {

namespace {
constexpr float reviveTime = 1.5f;
}

bool Monster::isReviving() const {
    return reviveAction->IsActive();
}

bool Monster::isHarvesting() const {
    return operateAction->IsActive();
}

bool Monster::isInBattle() const {
    return skillAction->IsActive();
}

bool Monster::isMovingByPad() const {
    return moveByPadAction->IsActive();
}

bool Monster::isMovingToTarget() const {
    return moveToTargetAction->isMoving();
}

bool Monster::isMoving() const {
    return isMovingDesired() || isMovingToTarget() || isMovingByPad();
}

// Looks at neither death nor walking. isIdle adds the check for death and, with includeMoving,
// counts a walking unit as busy too.
bool Monster::canUseSkill() const {
    return !isReviving() && !retreatAction->IsActive() && !warpAction->IsActive() && !isInBattle() &&
           !isHarvesting();
}

bool Monster::isIdle(bool includeMoving) const {
    if (IsDead() || !canUseSkill()) return false;
    return !includeMoving || (!isMovingByPad() && !moveToTargetAction->IsActive());
}

int8_t Monster::getMoveDir() const {
    return isMovingByPad() ? moveByPadAction->getMoveDir() : int8_t{-1};
}

const SkillTarget& Monster::getMoveTarget() const {
    return moveToTargetAction->getTarget();
}
const NavPath& Monster::getPath() const {
    return moveToTargetAction->getPath();
}
int32_t Monster::getPathIdx() const {
    return moveToTargetAction->getPathIdx();
}
float Monster::getMoveToDist() const {
    return moveToTargetAction->getMoveToDist();
}
float Monster::getRemainDist() const {
    return moveToTargetAction->getRemainDist();
}

float Monster::getOperateActionRate() const {
    return isHarvesting() ? operateAction->GetCompletionRate() : 0;
}
// The type is compared only while the action runs, so a finished operation matches no type.
bool Monster::IsOperating(OperateType type) const {
    return isHarvesting() && operateAction->GetOperationType() == type;
}
void Monster::operate(OperateType operateType, uint64_t target, float duration, int32_t questId,
                      int32_t taskIdx) {
    if (!IsDead()) operateAction->start(operateType, target, duration, questId, taskIdx);
}
void Monster::stopOperateAction() {
    operateAction->stop();
}

void Monster::unselectSkill() {
    skillAction->stop();
}

// An empty id dismounts. Asking for the current mount changes nothing and raises no event.
// Otherwise vehicle is set first, so that listeners already see the new one.
void Monster::rideOn(const Text& vehicleId) {
    const VehicleData* const next = vehicleId.empty() ? nullptr : Data::VehicleTable()->Get(vehicleId.get());
    if (next == vehicle) return;
    vehicle = next;
    refreshParameter();
    events().fireMonsterRide(*this, vehicleId);
}

// Only records the wish; updateActions starts or stops the walk when it next runs. Any call, even
// with -1 for no direction, ends party following.
void Monster::setMoveDir(int8_t dirIdx) {
    dirIdxDesired_ = IsDead() ? int8_t{-1} : dirIdx;
    if (brain_) brain_->stopPartyFollow();
}

void Monster::setPartyFollow(Monster* target) {
    if (!brain_) return;
    // stopAll also ends party following, so it has to run before the new target is set, or it
    // would undo it.
    if (target) stopAll();
    brain_->setPartyFollow(target);
}

void Monster::stopAll() {
    unselectSkill();
    skillMgr->StopAll();
    warpAction->stop(); // before it tells where it stands
    stopMove(getPos());
    stopOperateAction();
    retreatAction->stop();
    if (brain_) brain_->stopPartyFollow();
    cmds_.clear();
}

// --- Revival ---

void Monster::reviveStart(float hpRate, float mpRate, const Vector3& revivePos, float angle, bool server) {
    setPos(revivePos);
    setRot(angle);
    if (const auto proxy = getProxy<IMonsterProxy>()) proxy->onMonsterReviveStart();
    reviveAction->start(hpRate, mpRate, reviveTime, server);
}

void Monster::reviveEndOnClient() {
    reviveAction->stop();
}

void Monster::doRevive(float hpRate, float mpRate) {
    if (const auto listener = onRevive) listener(); // which may replace itself
    isServerDead = false;
    if (!isDynamicSpawn()) spawnKeepDuration_ = -1; // that was for its body
    stopAll();
    skillMgr->deactivatePassiveSkills(); // death has taken their states, which only a new run gives back
    removeAllDotDmg();
    // Has to come before the passives start, or it could sweep away states they have just given.
    stateManager->removeAllAbnormalState(RemoveStateReason::Revive);
    setCurHp(maxHp_ * hpRate); // skills only find the living
    startStaticPassives();
    // Death has also taken what those of his pet give him. Clients are told.
    Monster* const pet = world.isServer ? world.findMyPet(getUid()) : nullptr;
    if (pet && !pet->IsDead()) pet->startStaticPassives();
    refreshParameter();
    // Set again because refreshParameter may have changed the maximum: with hpRate 0.3, a maximum
    // going from 1000 to 1200 turns 300 HP into 360.
    setCurHp(maxHp_ * hpRate);
    setCurMp(maxMp_ * mpRate);
    // A rate that leaves less than 1 HP keeps the unit dead, and the flag then stops dead() from
    // running again.
    didDead_ = IsDead();
    if (const auto proxy = getProxy<IMonsterProxy>()) proxy->onMonsterReviveEnd();
}

// --- A frame, and what ends one action for another ---

// The first one that is busy keeps those after it from running. Walking goes on beside all but a revival.
bool Monster::updateActions(float step) {
    if (reviveAction->Update(step)) return true;
    // The chain ends at the first action that returns true, so a warp waits while an operation
    // runs, and a skill waits for all three before it.
    const bool busy = operateAction->Update(step) || warpAction->Update(step) ||
                      retreatAction->Update(step) || skillAction->Update(step);
    // Steering outranks a walk to a target and ends it. start is called again in each frame the
    // wish lasts, which passes on a changed direction.
    if (canMove() && isMovingDesired()) {
        moveByPadAction->start(dirIdxDesired_);
        moveToTargetAction->stop();
    } else {
        moveByPadAction->stop();
    }
    if (moveByPadAction->Update(step)) return true;
    return moveToTargetAction->Update(step) || busy;
}

void Monster::retreat(const Vector3& tarPos) {
    if (IsDead()) return;
    operateAction->stop();
    skillAction->stop();
    moveByPadAction->stop();
    retreatAction->start(tarPos);
}

// Ends the walk: the use comes first.
void Monster::startSkill(Skill& skill, const SkillTarget& target, int32_t skillRunId) {
    const auto held = skill.shared_from_this(); // who hears of that end may make the skills anew
    moveToTargetAction->stop();
    // Those who hear of the end of the walk may have killed the unit, so death is checked only
    // now.
    if (IsDead()) return;
    skillAction->start(skill, target, skillRunId);
}

} // namespace game
