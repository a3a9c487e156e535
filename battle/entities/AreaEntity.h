#pragma once

#include "battle/entities/Entity.h"

namespace game {

class RectBoundCollider;
struct Vector2;

// A rectangle of the grid that means something in battle. Only its outline blocks, and only when it is made
// so. Its place is that of the rectangle: the entity's own position stays at the origin.
class AreaEntity : public Entity {
public:
    // Whether the position's cell belongs to it.
    bool isInArea(const Vector3& pos) const;
    // Where it is seen: in its middle, unless somebody has placed the entity itself.
    Vector3 place() const;

    uint64_t getUid() const override { return uid_; }
    EntitySyncRange syncRange() const override { return EntitySyncRange::Global; }
    std::shared_ptr<const IDynamicCollider> collider() const override;
    void sync(ISynchronizer& s) override;

protected:
    explicit AreaEntity(BattleWorld& world);
    AreaEntity(BattleWorld& world, const Vector3& center, const Vector2& size, bool collision);

private:
    uint64_t uid_ = 0;
    std::shared_ptr<RectBoundCollider> area_;
    bool collision_ = false;
};

// Where players begin.
class StartArea : public AreaEntity {
public:
    explicit StartArea(BattleWorld& world) : AreaEntity(world) {} // to be filled by sync
    StartArea(int32_t level, BattleWorld& world, const Vector3& center, const Vector2& size, float angle,
              bool collision);

    EntityType entityType() const override { return EntityType::StartArea; }
};

// Where a flag has to be brought.
class FlagGoalArea : public AreaEntity {
public:
    explicit FlagGoalArea(BattleWorld& world) : AreaEntity(world) {} // to be filled by sync
    FlagGoalArea(int32_t level, BattleWorld& world, const Vector3& center, const Vector2& size, float angle,
                 bool collision);

    EntityType entityType() const override { return EntityType::FlagGoalArea; }
};

} // namespace game
