// How a combatant follows its unit.
#include <algorithm>

#include "battle/actions/MoveByPadAction.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "core/math/PlaneGeometry.h"

namespace game {

void Combatant::onFrame() {
    const Monster* const monster = monster_;
    if (!character() || !monster) return;
    character()->update();
    if (!isDead_) follow(*monster);
}

void Combatant::follow(const Monster& monster) {
    const bool paused = worldProxy_->simul().isPaused();
    const float step = monster.getTimeScale() * BattleTime::deltaTime();
    if (!paused) {
        if (monster.getMoveDir() >= 0) {
            processMoveDir(step);
        } else if (!monster.isMovingToTarget()) {
            updateIdle();
        } else if (processMove(step)) {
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
    if (character()) character()->setMoving(moving);
}

// --- Where it is ---

void Combatant::place(const Vector3& pos) {
    object()->setPosition(StayOnGround::on(pos));
}
void Combatant::setPos(const Vector3& pos) {
    pos_ = stopPos_ = pos;
    place(pos);
}
void Combatant::stop(const Vector3& pos) {
    stopPos_ = pos;
    setAniMoving(moving());
}
void Combatant::setRot(float angle) {
    lookPos(pos_ + MathHelper::RotateVector(Vector3::forward, angle));
}
void Combatant::lookPos(const Vector3& pos) {
    const Vector3 way(pos.x - pos_.x, 0, pos.z - pos_.z);
    if (way == Vector3::zero || !character()) return;
    character()->look(way);
    lastDir_ = way;
}

// --- Its own way ---

bool Combatant::processMove(float step) {
    Monster& monster = *monster_;
    if (step == 0 || !monster.canMove()) return false;
    const NavPath& path = monster.getPath();
    int32_t pathIdx = monster.getPathIdx();
    float remain = 0;
    if (monster.isTargetInDist(monster.getPos(), monster.getMoveTarget(), monster.getMoveToDist(), remain)) {
        return true;
    }
    const float way = std::min(std::max(remain, 0.0f), monster.getMoveSpeed() * step);
    Vector3 to = path.move(way, pos_, pathIdx, monster.world);
    const Vector3 delta = to - pos_;
    if (delta.sqrMagnitude() > 0.01f * way * way) { // short frames have short steps
        isStuck_ = false;
        turnTo(delta);
    } else {
        if (monster.isPlayer() && !std::exchange(isStuck_, true)) monster.stopMove(monster.getPos());
        if (MathHelper::CalcDist2DSq(to, monster.getPos()) > 1) to = monster.getPos();
    }
    place(Vector3::Lerp(pos_, to, 0.2f));
    pos_ = to;
    return path.isArrived(pathIdx);
}

void Combatant::processMoveDir(float step) {
    const Monster& monster = *monster_;
    if (step == 0 || !monster.canMove()) return;
    const Vector3 dir = MathHelper::DirIdxToDir(monster.getMoveDir());
    Vector3 to = MoveByPadAction::move(monster.getMoveSpeed() * step, pos_, dir, monster.world);
    turnTo(dir);
    if ((to - monster.getPos()).sqrMagnitude() > 1) {
        to = Vector3::Lerp(to, monster.getPos(), monster.getMoveSpeed() * BattleTime::deltaTime() * 2);
    }
    place(Vector3::Lerp(pos_, to, 0.6f));
    pos_ = to;
}

void Combatant::updateIdle() {
    if (moving()) return;
    if ((stopPos_ - pos_).sqrMagnitude() >= 1e-10f) {
        pos_ = Vector3::Lerp(pos_, stopPos_, 10 * BattleTime::deltaTime());
        if ((stopPos_ - pos_).sqrMagnitude() < 0.001f) pos_ = stopPos_;
        place(pos_);
    }
    UpdateFacing();
}

// --- Where it looks ---

void Combatant::turnTo(const Vector3& direction) {
    lastDir_ = direction;
    const Quaternion to = Quaternion::LookRotation({direction.x, 0, direction.z});
    character()->setRotation(Quaternion::Slerp(character()->getRotation(), to, BattleTime::share(0.2f)));
}

void Combatant::UpdateFacing() {
    if (lastDir_ == Vector3::zero) return;
    const Quaternion to = Quaternion::LookRotation({lastDir_.x, 0, lastDir_.z});
    const Quaternion now = character()->getRotation();
    const float angle = Quaternion::Angle(to, now);
    if (angle > 0) {
        character()->setRotation(angle < 30 ? to : Quaternion::Slerp(now, to, BattleTime::share(0.3f)));
    }
}

// --- Where skills bring it ---

void Combatant::warp(MonsterWarpType warpType, const Vector3& targetPos, float height, float duration,
                     float) {
    if (isDead_ || warpType == MonsterWarpType::None) return;
    const bool backwards = warpType == MonsterWarpType::Push || warpType == MonsterWarpType::BackDash;
    const Vector3 way(targetPos.x - pos_.x, 0, targetPos.z - pos_.z);
    startForLife(processWarp(targetPos, warpType == MonsterWarpType::Push ? height : 0, duration,
                             backwards ? way * -1 : way));
}

Routine Combatant::processWarp(Vector3 to, float height, float duration, Vector3 lookDir) {
    const Vector3 from = pos_;
    for (float time = 0; time < duration; time += BattleTime::deltaTime()) {
        const float t = time / duration;
        setPos(Vector3::Lerp(from, to, t));
        object()->setPosition(StayOnGround::on(pos_, 4 * height * t * (1 - t)));
        if (lookDir.sqrMagnitude() > 0.1f) lookPos(pos_ + lookDir);
        co_await nextFrame();
    }
    setPos(to);
}

} // namespace game
