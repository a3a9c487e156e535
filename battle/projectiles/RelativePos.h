#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "data/combat/IRelativePos.h"

namespace game {

class BattleWorld;
class ISynchronizer;
class Monster;
struct MonsterLink;

// A place that follows a unit, or a fixed one. Where the unit was last it stays when the unit has left the
// world. While the world still lacks the unit, the place is as if the unit stood at the origin.
class RelativePos : public IRelativePos {
public:
    Text firePos;            // "center" counts from the middle of the body, all else from the feet
    Vector3 fireOffset;      // x right, y up, z forward of the unit; the place itself without one
    uint64_t monsterUid = 0; // 0 for none

    explicit RelativePos(const BattleWorld& world, const Vector3& pos = {})
        : fireOffset(pos), world_(&world) {}
    // The unit may be null.
    RelativePos(const BattleWorld& world, Monster* monster, const Vector3& offset);
    RelativePos(const BattleWorld& world, Monster* monster, Text firePos, const Vector3& offset);

    Monster* monster() const;   // null when there is none, or none any longer
    Vector3 getBasePos() const; // without the offset
    float getRot() const;       // of the unit, in degrees
    Vector3 getPosition() const override;

    void addOffset(const Vector3& offset) { fireOffset += offset; }
    void makeAbsolute() override;

    // One that may be absent. Reading makes a new one for that world, or takes it away.
    static void sync(std::shared_ptr<RelativePos>& relPos, ISynchronizer& s, const BattleWorld& world);

private:
    bool hasLost() const; // the unit that it followed

    const BattleWorld* world_;
    mutable std::shared_ptr<MonsterLink> link_;
};

} // namespace game
