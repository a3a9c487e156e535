/*
 * Turns an offset from a unit into a place in the world, even while the unit is missing. monster
 * finds the unit's link when it is first needed and keeps it; base position and rotation come from
 * the living unit, or from the last values in the link.
 */
#include "battle/projectiles/RelativePos.h"

#include "battle/monsters/Monster.h"
#include "battle/monsters/MonsterLink.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "sync/ISynchronizer.h"

namespace game {

RelativePos::RelativePos(const BattleWorld& world, Monster* monster, const Vector3& offset)
    : RelativePos(world, monster, {}, offset) {}

RelativePos::RelativePos(const BattleWorld& world, Monster* monster, Text firePos, const Vector3& offset)
    : firePos(std::move(firePos)),
      fireOffset(offset),
      monsterUid(monster ? monster->getUid() : 0),
      world_(&world),
      link_(monster ? monster->getLink() : nullptr) {}

Monster* RelativePos::monster() const {
    // After reading only the uid is known, so the search happens here, and is repeated in each
    // call until the world has the unit.
    if (!link_ && monsterUid != 0) link_ = world_->findMonsterLink(monsterUid);
    return link_ ? link_->monster : nullptr;
}

bool RelativePos::hasLost() const {
    // A unit that was not found yet has no link and does not count as lost.
    return link_ && !link_->monster;
}

Vector3 RelativePos::getBasePos() const {
    const bool center = firePos == "center";
    if (const Monster* const unit = monster()) return center ? unit->getCenterPos() : unit->getPos();
    // Together with a rotation of 0 this makes the offset itself the position, which fixed places
    // rely on.
    if (!link_) return {};
    return center ? link_->lastCenter : link_->lastPos;
}

float RelativePos::getRot() const {
    const Monster* const unit = monster();
    return unit ? unit->getRot() : link_ ? link_->lastRot : 0;
}

Vector3 RelativePos::getPosition() const {
    return getBasePos() + MathHelper::RotateVector(fireOffset, getRot());
}

void RelativePos::makeAbsolute() {
    // Has to come first: once the link is gone, getPosition would no longer include the unit's
    // place and rotation.
    fireOffset = getPosition();
    firePos = {};
    monsterUid = 0;
    link_ = nullptr;
}

void RelativePos::sync(std::shared_ptr<RelativePos>& relPos, ISynchronizer& s, const BattleWorld& world) {
    bool present = relPos != nullptr;
    s.sync("relpos", present);
    // Reading puts a new object in place instead of changing the old one, so others that share the
    // old one keep it as it was.
    if (s.reading()) relPos = present ? std::make_shared<RelativePos>(world) : nullptr;
    if (!present) return;
    const auto fields = [&s](RelativePos& pos) {
        s.sync("uid", pos.monsterUid);
        s.sync("startPos.fireOffset", pos.fireOffset);
        s.sync("startPos.firePos", pos.firePos);
    };
    if (relPos->hasLost()) {
        // The reader cannot find that unit.
        RelativePos fixed = *relPos;
        // Done on a copy, so that writing leaves the live object with its link.
        fixed.makeAbsolute();
        fields(fixed);
    } else {
        fields(*relPos);
    }
}

} // namespace game
