/*
 * Drives a skill's projectile from its preparation to its hits, and turns its state into bytes and
 * back. init stores the target and the start; Fire settles the end, direction and duration;
 * advance counts the time and lets the kind's doAdvance do the rest, with move and placeAt as
 * common steps. Progress follows duration_, so acceleration changes currentSpd_ without making the
 * flight shorter. Hits go back to the skill through onProjectileHit.
 */
#include "battle/projectiles/Projectile.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/projectiles/RelativePos.h"
#include "battle/skills/Skill.h"
#include "battle/world/BattleWorld.h"
#include "core/log/Logger.h"
#include "core/math/MathHelper.h"
#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "sync/SynchronizerMem.h"

namespace game {

// The two shared pointers at the end keep the skill and its row alive, which the plain references
// cannot do. The shooter is only referenced, so it has to outlive the projectile.
Projectile::Projectile(const ProjectileData& data, Monster& shooter, Skill& skill,
                       const SkillProjectileFireData& firedata)
    : data_(&data),
      shooter_(shooter),
      skill_(skill),
      firedata_(firedata),
      heldSkill_(skill.weak_from_this().lock()),
      heldRow_(skill.holdData()) {}

Projectile::~Projectile() = default;

// --- What it is ---

BattleWorld& Projectile::world() const {
    return shooter_.world;
}

Text Projectile::getFirePos() const {
    const auto& points = firedata_.firePos;
    if (points.empty()) return {};
    // Timings beyond the list start over: with 3 points, timing 4 uses the one at index 1. The
    // check above also keeps the remainder from dividing by zero.
    return points[timingNum_ % points.size()];
}

Vector3 Projectile::getFireOffset() const {
    return firedata_.GetFireOffset(timingNum_)->ToVector3();
}

const Maybe<Vec3>& Projectile::getAttachRot() const {
    return firedata_.attachRot;
}

const MovePath& Projectile::getMovePath() const {
    return data_->movePath;
}

// --- Before the flight ---

void Projectile::init(const SkillTarget& target, int32_t skillRunId, int32_t timingNum, float fireAngle) {
    target_ = target;
    fireAngle_ = fireAngle;
    skillRunId_ = skillRunId;
    timingNum_ = timingNum;
    startPos_ = initStart();
    fired_ = false;
}

std::shared_ptr<RelativePos> Projectile::initStart() {
    return std::make_shared<RelativePos>(world(), &shooter_, getFirePos(), getFireOffset());
}

std::shared_ptr<RelativePos> Projectile::initTarget() {
    std::shared_ptr<RelativePos> pos;
    float ground = 0;
    if (Monster* const unit = target_.hasMonster() ? target_.getMonster(world()) : nullptr) {
        pos = unit->hitEffectPos();
    } else {
        // Also reached when the target names a unit that the world no longer has; the place stored
        // in the target then has to do.
        pos = std::make_shared<RelativePos>(world(), target_.getPos(world()));
        if (!target_.hasMonster()) ground = world().getGroundHeight();
    }
    if (data_->onGround) pos->fireOffset.y = ground + data_->_groundDistance;
    return pos;
}

Vector3 Projectile::initMoveDir() const {
    return shooter_.getDirection();
}

void Projectile::Fire() {
    moveT_ = 0;
    currentSpd_ = data_->_speed;
    if (target_.IsNone()) return;
    targetPos_ = initTarget();
    moveDir_ = initMoveDir();
    if (!startPos_) startPos_ = initStart();
    // makeAbsolute pins an end where it is now, so that it stops following its unit. This comes
    // before the duration, which is measured between the two ends.
    if (!data_->startRelative) startPos_->makeAbsolute();
    if (!data_->targetRelative) targetPos_->makeAbsolute();
    // Without speed the duration is 0, which move takes as arrival in the first step.
    duration_ = currentSpd_ > 0
                    ? data_->movePath.CalcDuration(getTargetPosition(), getStartPosition(), currentSpd_)
                    : 0;
    currentPos_ = startPos_->getPosition();
    fired_ = true;
    // Comes last, so that a kind can overrule the speed, angle and duration set above.
    doFire();
}

// --- The flight ---

Vector3 Projectile::onGround(Vector3 pos) const {
    pos.y = world().getGroundHeight() + data_->_groundDistance;
    return pos;
}

Vector3 Projectile::getStartPosition() const {
    const Vector3 pos = startPos_ ? startPos_->getPosition() : currentPos_;
    return data_->onGround ? onGround(pos) : pos;
}

Vector3 Projectile::getTargetPosition() const {
    const Vector3 pos = targetPos_ ? targetPos_->getPosition() : currentPos_;
    return data_->onGround ? onGround(pos) : pos;
}

Vector3 Projectile::getPathPos(float t) const {
    if (!startPos_ || !targetPos_) return currentPos_;
    const Vector3 pos = MovePath::getPos(data_->movePath, *startPos_, *targetPos_, t, fireAngle_);
    // Only a direct path is pressed to the ground along its whole length; other paths keep the
    // height that they have between their ends.
    const bool flat = data_->onGround && data_->movePath.moveType == MovePath::MoveType::Direct;
    return flat ? onGround(pos) : pos;
}

void Projectile::advance(float deltaTime) {
    if (!fired_) return;
    // Counted before doAdvance, so that kinds which go by elapsed time already see this frame.
    elapsedTicks_ += GameTime::secToTicks(deltaTime);
    doAdvance(deltaTime);
    if (!world().isServer) return;
    // Only the server ends a flight for its distance from the shooter. A kind whose isDone does
    // not look at done, such as the lasting areas, goes on regardless.
    if (MathHelper::IsFarFrom(shooter_.getPos(), currentPos_, world().fieldData.sectionSize())) done = true;
}

bool Projectile::move(float deltaTime) {
    currentSpd_ += data_->_accel * deltaTime;
    // With a duration of 2 seconds and progress at 0.25, a frame of 0.5 seconds leads to 0.5.
    const float t = duration_ > 0 ? moveT_ + deltaTime / duration_ : 1;
    moveT_ = t < 1 ? std::max(t, 0.0f) : 1;
    const Vector3 pos = getPathPos(moveT_);
    // Needs the old currentPos_, so it has to come before placeAt.
    moveDir_ = (pos - currentPos_).GetNormalized();
    placeAt(pos);
    return arrived();
}

void Projectile::placeAt(const Vector3& pos) {
    currentPos_ = pos;
    if (data_->dash) shooter_.setPos(pos);
}

float Projectile::straightDuration() const {
    return currentSpd_ > 0 ? Vector3::Distance(getTargetPosition(), getStartPosition()) / currentSpd_ : 0;
}

std::shared_ptr<RelativePos> Projectile::targetAt(float dist, Vector3& dir) {
    constexpr float samePlace = 0.1f; // squared
    const Vector3 start = shooter_.hitEffectPos()->getPosition();
    // Named with its class on purpose: kinds call targetAt from their own initTarget, and a
    // virtual call would come back here without end.
    dir = Projectile::initTarget()->getPosition() - start;
    dir.y = 0;
    // The limit is a squared length, so targets closer than about 0.32 on the ground count as
    // being at the same place.
    if (dir.sqrMagnitude() < samePlace) dir = shooter_.getDirection();
    dir.Normalize();
    return std::make_shared<RelativePos>(world(), start + dir * dist);
}

// --- Hits ---

void Projectile::hitTarget() {
    skill_.onProjectileHit(shooter_, target_, *this);
}

void Projectile::hit(Monster& unit) {
    skill_.onProjectileHit(shooter_, unit, *this);
}

void Projectile::hit(const Monsters& units) {
    for (Monster* const unit : units) hit(*unit);
}

int32_t Projectile::maxTargets() const {
    return skill_.getData().GetMaxTargetNum();
}

std::function<bool(Monster&)> Projectile::validTarget() const {
    // The function refers to this projectile and must not be kept longer than it lives.
    return [this](Monster& unit) { return skill_.isValidTarget(unit); };
}

void Projectile::findEnemies(const Vector3& pos, float range, Monsters& units, Monster* firstAdd) const {
    world().monsterList().getEnemyListInRange(shooter_, validTarget(), pos, range, units, maxTargets(),
                                              firstAdd);
}

bool Projectile::between(const Vector3& a, const Vector3& b, const Vector3& check, const Vector3& dir,
                         float width) {
    const Vector3 fromA{check.x - a.x, 0, check.z - a.z};
    const Vector3 fromB{check.x - b.x, 0, check.z - b.z};
    // A point is passed when it lies ahead of one end and not of the other. For a step from x = 0
    // to x = 4 along x, a point at 3 gives 3 and -1 and counts; one at 5 gives 5 and 1 and does
    // not.
    if ((Vector3::Dot(fromA, dir) > 0) == (Vector3::Dot(fromB, dir) > 0)) return false;
    const Vector3 line = dir.GetNormalized();
    // Taking away the part along the line leaves the distance to its side, so the strip reaches
    // width to both sides. Heights are ignored, which needs a flat dir.
    return (fromA - line * Vector3::Dot(fromA, line)).magnitude() <= width;
}

bool Projectile::betweenAngle(float a, float b, const Vector3& shootDir, const Vector3& pos,
                              const Vector3& target) {
    const float angle = MathHelper::CalcAngle2D(shootDir, target - pos);
    // The bounds may come in either order. As the larger one is left out, ranges of 10 to 20 and
    // 20 to 30 count a target at 20 just once.
    return std::min(a, b) <= angle && angle < std::max(a, b);
}

// --- As bytes ---

void Projectile::sync(ISynchronizer& s) {
    // Write and Read both run this sequence, so a change to it has to reach both sides. The fired
    // flag and both ends are part of it, which lets a projectile that was read advance without
    // init or Fire.
    s.sync(" _skillRunId", skillRunId_);
    s.sync(" _timingNum", timingNum_);
    s.sync(" _target", target_);
    s.sync("_fireAngle", fireAngle_);
    s.sync("_moveDir", moveDir_);
    s.sync("_elapsedTicks", elapsedTicks_);
    s.sync("_fired", fired_);
    s.sync("_moveT", moveT_);
    s.sync("_currentPos", currentPos_);
    s.sync("_currentRot", currentRot_);
    s.sync("_currentSpd", currentSpd_);
    s.sync("_duration", duration_);
    s.sync("done", done);
    RelativePos::sync(startPos_, s, world());
    RelativePos::sync(targetPos_, s, world());
}

std::vector<uint8_t> Projectile::Write() {
    SynchronizerMem s(4096);
    sync(s);
    return s.getBuffer();
}

bool Projectile::Read(std::span<const uint8_t> buf) {
    try {
        SynchronizerMem s(buf);
        sync(s);
        return true;
    } catch (const std::exception& e) {
        // Fields visited before the failure keep what was read, so after false the state may be a
        // mixture of old and new.
        Logger::Exception(e);
        return false;
    }
}

} // namespace game
