/*
 * Steers one unit frame by frame: onFrame advances the behaviours, looks for an enemy, then picks
 * a skill for the unit and after it for its pet. The unit's skill waits in useSkillBehaviour_
 * until a later updateBehaviour runs it, while a pet's goes to the handler at once. The behaviour
 * given to Behave is static: all controllers run the same one, each with its own unit, and a call
 * on one changes it for all. SetBalanceMonsterController must come first, as a frame does nothing
 * without unit, world and handler.
 */
#include "client/tools/balance/BalanceMonsterController.h"

#include <utility>

#include "battle/monsters/IAggro.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "engine/objects/SceneObject.h"
#include "messages/battle/Movement.h"
#include "messages/pets/Vehicles.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

using Status = HeroBehaviour::Status;

// --- Its life ---

void BalanceMonsterController::SetBalanceMonsterController(Monster& unit, WorldProxy& worldProxy,
                                                           std::shared_ptr<SkillUseHandler> useHandler) {
    hero_ = &unit;
    worldProxy_ = &worldProxy;
    useHandler_ = std::move(useHandler);
    mainTargetCircle_ = BattleResourcePool::allocTargetCircle("target");
    if (mainTargetCircle_) mainTargetCircle_->setActive(false);
}

// Without hero_ the next frames return at once. The shared behaviour is left alone, as it belongs
// to all controllers.
void BalanceMonsterController::clear() {
    hero_ = nullptr;
    worldProxy_ = nullptr;
    useHandler_ = nullptr;
    autoAttack = false;
    BattleResourcePool::poolResource(mainTargetCircle_);
}

void BalanceMonsterController::onFrame() {
    Monster* const unit = hero_;
    if (!unit || !worldProxy_ || !useHandler_ || !Session::getTeamInfo()) return;
    const float deltaTime = BattleTime::deltaTime();
    // The delay is set to 0.1 anew, so any overshoot is lost: with frames of 0.04 seconds an
    // update comes at every third one, 0.12 seconds apart.
    if ((behaviourUpdateDelay_ -= deltaTime) <= 0) {
        behaviourUpdateDelay_ = 0.1f;
        updateBehaviour(*unit);
    }
    QuestManager::instance().Tick();
    rideOnLongWays(*unit, deltaTime);
    findTarget(*unit);
    const bool attackSkill = wantsToAttack();
    chooseSkill(*unit, unit->mainTarget(), attackSkill);
    Monster* const pet = pet_;
    if (!pet) return;
    pet->SetMainTarget(attackSkill ? unit->mainTarget() : nullptr);
    chooseSkill(*pet, unit->mainTarget(), attackSkill);
}

// --- What all of them do ---

void BalanceMonsterController::Behave(std::shared_ptr<HeroBehaviour> newBehaviour) {
    // Stopping the last behaviour needs the handler, so without one the call changes nothing and
    // the new behaviour is dropped.
    if (!useHandler_) return;
    useSkillBehaviour_.Clear();
    const auto last = std::exchange(behaviour_, std::move(newBehaviour));
    hasBegun_ = false;
    // Runs with the new behaviour already in place. One that is replaced here gets stop but not
    // onFinished.
    if (last) last->stop(hero_, *useHandler_);
    behaviourUpdateDelay_ = 0.3f;
}

void BalanceMonsterController::updateBehaviour(Monster& unit) {
    if (!updateShared(unit) || !useHandler_ || !useSkillBehaviour_.IsActive()) return;
    if (useSkillBehaviour_.update(unit, *useHandler_) == Status::Processing) return;
    useSkillBehaviour_.stop(&unit, *useHandler_);
    useSkillBehaviour_.Clear();
}

// False while the unit is not free to begin.
bool BalanceMonsterController::updateShared(Monster& unit) {
    // This copy keeps the behaviour alive when its own update calls Behave.
    const auto now = behaviour_;
    if (!now) return true;
    // Idleness is asked for only until one unit has begun; hasBegun_ then holds for all.
    if (!hasBegun_ && !now->checkIdle(unit)) return false;
    hasBegun_ = true;
    const Status result = now->update(unit, *useHandler_);
    // If update put another in its place, Behave has already stopped this one; going on would stop
    // it twice and erase the new one.
    if (result == Status::Processing || now != behaviour_) return true;
    now->stop(&unit, *useHandler_);
    // Emptied before onFinished, so that a behaviour begun from there is kept.
    behaviour_ = nullptr;
    if (now->onFinished) now->onFinished(result == Status::Completed);
    return true;
}

// --- Its fight ---

void BalanceMonsterController::findTarget(Monster& monster) {
    constexpr float everywhere = 1000;
    // A target is kept as long as there is one. The search does not depend on wantsToAttack.
    if (monster.mainTarget() || monster.isMovingDesired()) return;
    Monster* const enemy = monster.world.monsterList().getNearestEnemy(monster, everywhere, {});
    if (!enemy) return;
    stopMove(monster);
    monster.aggro().AddAggro(monster, enemy, AggroType::Search);
}

bool BalanceMonsterController::wantsToAttack() const {
    const HeroController* const hero = HeroController::current();
    return autoAttack || (behaviour_ && behaviour_->autoAttack()) ||
           (hero && hero->AutoAction == HeroController::AutoActionType::Battle);
}

// Where the player has no hero who could be told to leave active skills alone, all units use theirs.
void BalanceMonsterController::chooseSkill(Monster& monster, Monster* mainTarget, bool attackSkill) {
    if (!monster.isIdle(true) || monster.isMovingDesired()) return;
    if (attackSkill && (!mainTarget || hasSelectedSkill(monster) || !monster.isEnemy(mainTarget))) return;
    const HeroController* const hero = HeroController::current();
    int32_t skillType = 0;
    SkillTarget on;
    if ((!hero || hero->AutoActiveSkill) &&
        monster.getAvailableActiveSkill(mainTarget, attackSkill, skillType, on, nullptr)) {
        SelectSkill(monster, skillType, on);
    }
    // An active skill may have been picked just above; the default attack is for when none was.
    if (hasSelectedSkill(monster)) return;
    Skill* const attack = monster.getDefaultSkill(monster.ComboNum());
    if (!attack || !monster.canUseSkill() || !monster.canSelectSkill(*attack)) return;
    on = attack->updateSkillTarget(monster, mainTarget);
    if (!on.IsNone()) SelectSkill(monster, attack->getSkillType(), on);
}

void BalanceMonsterController::SelectSkill(Monster& monster, int32_t skillType, const SkillTarget& target) {
    const Skill* const skill = monster.findSkill(skillType);
    if (!skill || !useHandler_) return;
    const int32_t runId = skillRunId_.Alloc(monster.world.isServer);
    if (monster.isPet()) {
        useHandler_->useSkill(monster, runId, skillType, target);
    } else {
        useSkillBehaviour_.Set(runId, *skill, target);
    }
}
// Both the unit and its pet are asked about here, so a pet also counts as busy while the unit's
// own skill is active.
bool BalanceMonsterController::hasSelectedSkill(const Monster& monster) const {
    return monster.hasSelectedSkill() || useSkillBehaviour_.IsActive();
}

// --- Its ways ---

void BalanceMonsterController::stopMove(Monster& monster) {
    if (useHandler_) useHandler_->stopMove(monster);
}

void BalanceMonsterController::moveTo(const std::string& fieldId, const Vector3& worldPos, float dist) {
    // Only this controller's flag falls; the way itself is given to the player's hero, and without
    // one nothing moves.
    autoAttack = false;
    if (HeroController* const hero = HeroController::current())
        hero->Behave(std::make_shared<MoveToBehaviour>(fieldId, worldPos, dist, false));
}

void BalanceMonsterController::rideOnLongWays(Monster& unit, float deltaTime) {
    if (!unit.isMovingToTarget() || unit.mainTarget()) {
        movingElapsed_ = 0;
        return;
    }
    // Counted also while riding is not allowed, so the ride can begin at once when it becomes
    // allowed.
    movingElapsed_ += deltaTime;
    const bool mayRide = !behaviour_ || behaviour_->canRideVehicle();
    if (!mayRide || unit.isRiding() || unit.IsDead()) return;
    if (Session::getTeamInfo()->team.selectedVehicleId == 0) return;
    if (movingElapsed_ >= Data::BattleParameter()->autoVehicleTime) rideVehicle(unit);
}

void BalanceMonsterController::rideVehicle(Monster& unit) {
    // Set back before the field is asked: where riding is forbidden, the next try comes after the
    // full time and not at the next frame.
    movingElapsed_ = 0;
    if (!worldProxy_->fieldData().isVehicleRidable()) return;
    const auto vehicle = Session::getTeamInfo()->getSelectedVehicle();
    NetMsg::RideVehicle request;
    request.vehicleId = Session::getTeamInfo()->team.selectedVehicleId;
    NetMsgExtension::Request(request);
    unit.rideOn(vehicle ? vehicle->type : Text());
}

void BalanceMonsterController::moveDir(const Vector3& inputDir, float deltaTime) {
    constexpr float MinMoveDirInterval = 0.25f; // seconds between two directions that count
    Monster* const unit = hero_;
    const int8_t idx = MathHelper::DirToDirIdx(inputDir);
    moveDirElapsed_ += deltaTime;
    // -1, the resting stick, counts at once, but another direction must wait. A turn 0.1 seconds
    // after the last change is ignored; as moveDirIdx_ stays, the same turn counts once more than
    // 0.25 seconds have passed.
    if (!unit || idx == moveDirIdx_ || (idx != -1 && moveDirElapsed_ <= MinMoveDirInterval)) return;
    autoAttack = false;
    // A push takes over from the shared behaviour and the quest; letting go leaves both alone.
    if (idx != -1) {
        Behave(nullptr);
        QuestManager::instance().DeactivateQuest();
    }
    NetMsg::MoveState request;
    request.monsterUid = unit->getUid();
    request.dirIdx = idx;
    request.pos = Vec3{unit->getPos().x, unit->getPos().y, unit->getPos().z};
    request.riding = unit->isRiding();
    NetMsgExtension::Request(std::move(request));
    unit->setMoveDir(idx);
    moveDirElapsed_ = 0;
    moveDirIdx_ = idx;
}

} // namespace game
