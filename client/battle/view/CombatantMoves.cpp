// How a combatant follows its unit.
#include <algorithm>

#include "battle/actions/MoveByPadAction.h"
#include "battle/actions/WarpAction.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "client/app/log/MYLOG.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/Vehicle.h"
#include "client/battle/view/WorldProxy.h"
#include "core/math/EaseValue.h"
#include "core/math/PlaneGeometry.h"
#include "core/random/MersenneTwister.h"

namespace game {

// The order matters: follow moves and turns the object or its mount, and only then is the body set
// on the seat. The other way round the rider would trail a frame behind. The dead are no longer
// moved, but still get their place.
void Combatant::onFrame() {
    Monster* const monster = monster_;
    if (!character() || !monster) return;
    character()->update();
    if (sheepEff_) sheepEff_->update();
    if (!isDead_) follow(*monster);
    UpdatePositionOnVehicle();
}

void Combatant::follow(Monster& monster) {
    const bool paused = worldProxy_->simul().isPaused() || BattleTime::Paused();
    const float step = monster.getTimeScale() * BattleTime::deltaTime();
    if (!paused) {
        // A direction goes before a target, and with neither the unit counts as idle. processMove
        // returns true on arrival, and the walking animation is then cut at once.
        if (monster.getMoveDir() >= 0) {
            processMoveDir(monster, step);
        } else if (!monster.isMovingToTarget()) {
            updateIdle(monster);
        } else if (processMove(monster, step)) {
            character()->StopSequence("move", false, EffectSpawner::Stop::Immeidiate);
        }
    }
    setAniMoving(moving() && !paused);
}

bool Combatant::moving() const {
    const Monster* const monster = monster_;
    return monster && (monster->getMoveDir() >= 0 || monster->isMovingToTarget()) && monster->canMove();
}
void Combatant::setAniMoving(bool moving) {
    if (vehicle_) vehicle_->setMoving(moving);
    // A rider sits still while its mount does the walking.
    if (character()) character()->setMoving(moving && !vehicle_);
    if (sheepEff_) sheepEff_->setMoving(moving);
}

// --- Where it is ---

void Combatant::place(const Vector3& pos) {
    object()->setPosition(StayOnGround::on(pos));
}
void Combatant::fly(const Vector3& pos) {
    // Both positions go along, so that updateIdle finds no gap after the flight and does not pull
    // the object back. The height is passed on as measured from groundHeight.
    pos_ = stopPos_ = pos;
    object()->setPosition(StayOnGround::on(pos, pos.y - StayOnGround::groundHeight));
}
// Puts it there at once, and ends a leap that is under way.
void Combatant::setPos(const Vector3& pos) {
    // warping_ is emptied and not just stopped, because warp and updateIdle read it to learn
    // whether a leap goes on. The leaps themselves end with this call.
    std::exchange(warping_, {}).stop();
    pos_ = stopPos_ = pos;
    place(pos);
}
void Combatant::stop(const Vector3& pos) {
    if (monster_ && !monster_->warpAction->IsActive()) warping_.stop(); // its unit has landed, or was held
    // The object does not jump there: updateIdle lets it glide to stopPos_ over the next frames.
    stopPos_ = pos;
    setAniMoving(moving());
}
void Combatant::setRot(float angle) {
    lookPos(object()->position() + MathHelper::RotateVector(Vector3::forward, angle));
}
void Combatant::lookAsUnit() {
    const Monster* const monster = monster_;
    setRot(monster ? monster->getRot() : 0);
}
void Combatant::lookPos(const Vector3& pos) {
    const Vector3 at = object()->position(), way(pos.x - at.x, 0, pos.z - at.z);
    // Height is ignored, and a point at its own place gives no direction, so nothing changes. The
    // body turns at once; a mount comes round later, when UpdateFacing reads lastDir_.
    if (way == Vector3::zero || !character()) return;
    character()->look(way);
    lastDir_ = way;
}

// Puts the character on its mount's back, or on its own feet without one.
void Combatant::UpdatePositionOnVehicle() {
    SceneObject& body = *character()->model;
    const SceneObject* const seat = vehicle_ ? vehicle_->linkBone() : nullptr;
    if (!seat) return body.setLocalPosition({});
    const Quaternion rotation = vehicle_->getLinkRotation();
    const SceneObject* const hips = character()->findBone("Bip01");
    body.setRotation(rotation);
    // Puts the hips, not the feet, on the seat. With no rotation, a seat at (3, 2, 0) and hips at
    // (0, 1, 0), the body stands at (3, 1, 0), plus the mount's linkPos.
    body.setPosition(seat->position() - (hips ? rotation * hips->localPosition() : Vector3::zero) +
                     vehicle_->linkPos());
}

// --- Its own way ---

bool Combatant::processMove(Monster& monster, float step) {
    if (step == 0 || !monster.canMove()) return false;
    const NavPath& path = monster.getPath();
    int32_t pathIdx = monster.getPathIdx();
    float remain = 0;
    // Close enough already counts as arrived. Otherwise remain holds what is left of the way.
    if (monster.isTargetInDist(monster.getPos(), monster.getMoveTarget(), monster.getMoveToDist(), remain)) {
        return true;
    }
    // The step ends where the way does: a speed of 5 in 0.02 seconds gives 0.1, but with 0.04 left
    // just 0.04 is walked.
    const float way = std::min(std::max(remain, 0.0f), monster.getMoveSpeed() * step);
    Vector3 to = path.move(way, pos_, pathIdx, monster.world);
    const Vector3 delta = to - pos_;
    // The lengths are squared, so 0.01 stands for a tenth of the step. With a way of 0.1, a move
    // of 0.01 or less counts as stuck.
    if (delta.sqrMagnitude() > 0.01f * way * way) { // short frames have short steps
        isStuck_ = false;
        turnTo(delta);
    } else {
        getStuck(monster);
        // A stuck object goes straight to its unit once they are more than 1 apart on the ground.
        if (MathHelper::CalcDist2DSq(to, monster.getPos()) > 1) to = monster.getPos();
    }
    // The object is drawn a fifth into the step, while pos_ takes all of it. Going from 0 to 0.1
    // it shows at 0.02, in an equal next step at 0.12, so it keeps an even pace behind pos_.
    place(Vector3::Lerp(pos_, to, 0.2f));
    pos_ = to;
    stopPos_ = monster.getPos(); // an order without a way ends its walk, and nobody tells of that
    return path.isArrived(pathIdx);
}

// Players who run against a wall stop there, the hero on the server too.
void Combatant::getStuck(Monster& monster) {
    // isStuck_ lets the order to stop go out once; the next step that gets through clears it.
    // Units that are no players keep trying.
    if (!monster.isPlayer() || std::exchange(isStuck_, true)) return;
    SkillUseHandler* const handler =
        isUser() && IBattleUI::instance ? IBattleUI::instance->skillUseHandler() : nullptr;
    if (handler) {
        handler->stopMove(monster);
    } else {
        monster.stopMove(monster.getPos());
    }
}

void Combatant::processMoveDir(const Monster& monster, float step) {
    if (step == 0 || !monster.canMove()) return;
    const Vector3 dir = MathHelper::DirIdxToDir(monster.getMoveDir());
    Vector3 to = MoveByPadAction::move(monster.getMoveSpeed() * step, pos_, dir, monster.world);
    turnTo(dir);
    // Small differences from the unit are left alone. Beyond 1 a part of the gap is closed each
    // frame: a speed of 5 in 0.02 seconds gives 5 * 0.02 * 2 = 0.2 of it.
    if ((to - monster.getPos()).sqrMagnitude() > 1) {
        to = Vector3::Lerp(to, monster.getPos(), monster.getMoveSpeed() * BattleTime::deltaTime() * 2);
        MYLOG::Log("Move", "Fixed Move");
    }
    place(Vector3::Lerp(pos_, to, 0.6f));
    pos_ = to;
}

void Combatant::updateIdle(const Monster& monster) {
    if (moving()) return;
    if (vehicle_) {
        // The time counts only while the unit idles without a break. After each idle animation the
        // next pause is drawn anew between 8 and 15, so that mounts do not move in step.
        idleTime_ = monster.isIdle(true) ? idleTime_ + BattleTime::deltaTime() : 0;
        if (idleTime_ > nextIdleTime_) {
            vehicle_->PlayIdle();
            idleTime_ = 0;
            nextIdleTime_ = MersenneTwister::instance.Next(8.0f, 15.0f);
        }
    }
    // The unit is leaping but no routine shows it here, so the object glides to where the leap
    // ends.
    if (monster.warpAction->IsActive() && !warping_) stopPos_ = monster.warpAction->targetPos();
    if ((stopPos_ - pos_).sqrMagnitude() >= 1e-10f) {
        // Closes a share of the gap each frame: in 0.02 seconds that is 0.2, so a gap of 1 becomes
        // 0.8, then 0.64. Such steps never quite arrive, hence the jump to the end at a squared
        // distance below 0.001.
        pos_ = Vector3::Lerp(pos_, stopPos_, 10 * BattleTime::deltaTime());
        if ((stopPos_ - pos_).sqrMagnitude() < 0.001f) pos_ = stopPos_;
        place(pos_);
    }
    UpdateFacing();
}

// --- Where it looks ---

Quaternion Combatant::facing() const {
    // With a mount it is the mount that turns. The rider takes its rotation from the seat in
    // UpdatePositionOnVehicle.
    return vehicle_ ? vehicle_->getRotation() : character()->getRotation();
}
void Combatant::face(const Quaternion& rotation) {
    if (vehicle_) {
        vehicle_->setRotation(rotation);
    } else {
        character()->setRotation(rotation);
    }
}

void Combatant::turnTo(const Vector3& direction) {
    // Kept so that UpdateFacing can finish the turn when the unit halts before it has come round.
    lastDir_ = direction;
    const Quaternion to = Quaternion::LookRotation({direction.x, 0, direction.z});
    const Quaternion next = Quaternion::Slerp(facing(), to, BattleTime::share(0.2f));
    face(next);
    if (sheepEff_) sheepEff_->setRotation(next);
}

void Combatant::UpdateFacing() {
    if (lastDir_ == Vector3::zero) return;
    const Quaternion to = Quaternion::LookRotation({lastDir_.x, 0, lastDir_.z}), now = facing();
    const float angle = Quaternion::Angle(to, now);
    if (angle == 0) return;
    // The last 30 degrees are done in one go, since shares of the rest would never end. A wider
    // turn, say of 90, first takes shares until it is below that.
    face(angle < 30 ? to : Quaternion::Lerp(now, to, BattleTime::share(vehicle_ ? 0.5f : 0.3f)));
}

// --- Where skills bring it ---

void Combatant::warp(MonsterWarpType warpType, const Vector3& targetPos, float height, float duration,
                     float speed) {
    if (isDead_) return;
    // Moves the unit at once in the middle of another leap, which then goes on from there.
    if (duration <= 0 && warping_ && monster_ && monster_->warpAction->IsActive()) {
        // setPos would end the leap, so the positions are set without it. processDash reckons from
        // pos_ and therefore goes on from here.
        pos_ = stopPos_ = targetPos;
        return place(targetPos);
    }
    const Vector3 at = object()->position(), way(targetPos.x - at.x, 0, targetPos.z - at.z);
    const auto begin = [this](Routine move) { // the newest one counts
        // Two routines at once would both write pos_ and drag the object to and fro.
        warping_.stop();
        warping_ = startForLife(std::move(move));
    };
    switch (warpType) {
        case MonsterWarpType::Push: // it keeps its eyes on whoever did that
            begin(processPush(targetPos, height, duration, way * -1));
            break;
        case MonsterWarpType::Pull:
            begin(processPull(targetPos, duration, height));
            break;
        case MonsterWarpType::BackDash:
            begin(processDash(targetPos, duration, way * -1, speed));
            break;
        case MonsterWarpType::Teleport:
        case MonsterWarpType::Dash:
            begin(processDash(targetPos, duration, way, speed));
            break;
        case MonsterWarpType::None:
            break;
    }
}

static Vector3 between(const Vector3& from, const Vector3& to, float part, float height) {
    const Vector3 at = Vector3::Lerp(from, to, part);
    return {at.x, height, at.z};
}

Routine Combatant::processPush(Vector3 dest, float height, float duration, Vector3 lookDir) {
    const Vector3 from = object()->position();
    for (float elapsed = 0; elapsed < duration; elapsed += BattleTime::deltaTime()) {
        const float t = elapsed / duration;
        // The height follows a parabola that is 0 at both ends and reaches height halfway. With a
        // height of 2, a quarter of the time gives 4 * 2 * 0.25 * 0.75 = 1.5.
        fly(between(from, dest, t, 4 * height * t * (1 - t) + StayOnGround::groundHeight));
        if (lookDir.sqrMagnitude() > 0.1f && character()) character()->look(lookDir);
        co_await nextFrame();
    }
    // The last frame seldom falls exactly on the end, so the object is put there. With a duration
    // of 0 the loop, and its division, is skipped and this is the whole move.
    setPos(dest);
}

Routine Combatant::processPull(Vector3 dest, float duration, float height) {
    const Vector3 from = object()->position();
    if (character()) character()->StopSequence("", false, EffectSpawner::Stop::Immeidiate);
    for (float elapsed = 0; elapsed < duration; elapsed += BattleTime::deltaTime()) {
        // Eased, so that the pull starts and ends gently; the same value drives the way and the
        // height.
        const float e = EaseValue::GetEaseVal(elapsed / duration, EaseValue::Method::EaseInOut);
        const float above = MathHelper::Lerp(height, StayOnGround::groundHeight, std::abs(e - 0.5f));
        fly(between(from, dest, e, above));
        co_await nextFrame();
    }
    setPos(dest);
}

// Moves the unit to a place, where it is at the end of the time also if the speed is too low for the way.
Routine Combatant::processDash(Vector3 dest, float duration, Vector3 lookDir, float speed) {
    for (float elapsed = 0; elapsed < duration; elapsed += BattleTime::deltaTime()) {
        // MoveTowards does not overshoot, so a fast unit waits at dest for the rest of the time. A
        // slow one falls short: a speed of 10 for 0.5 seconds covers 5 of a way of 8, and setPos
        // adds the last 3.
        pos_ = stopPos_ = Vector3::MoveTowards(pos_, dest, speed * BattleTime::deltaTime());
        place(pos_);
        if (lookDir.sqrMagnitude() > 0.1f && character()) character()->look(lookDir);
        co_await nextFrame();
    }
    setPos(dest);
}

} // namespace game
