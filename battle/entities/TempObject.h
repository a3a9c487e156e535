#pragma once

#include <unordered_set>

#include "battle/entities/Entity.h"

namespace game {

enum class ItemType : int32_t;

// Stands for an item in the field for a limited time: ItemTempObjectTable has what it looks like and does.
class TempObject : public Entity {
public:
    explicit TempObject(BattleWorld& world); // to be filled by sync
    TempObject(BattleWorld& world, const Vector3& pos, ItemType type, float liveTime);

    ItemType getTargetType() const { return targetType_; }
    // True for a character's first time.
    bool Enter(uint64_t teamId) { return enteredTeams_.insert(teamId).second; }

    EntityType entityType() const override { return EntityType::TempObject; }
    uint64_t getUid() const override { return uid_; }
    void update(float deltaTimeOri, int64_t now) override;
    bool shouldDespawn() const override { return Entity::shouldDespawn() || isOver_; }
    void sync(ISynchronizer& s) override;

private:
    uint64_t uid_ = 0;
    float remainTime_ = 0; // seconds
    bool isOver_ = false;
    ItemType targetType_{};
    std::unordered_set<uint64_t> enteredTeams_; // only where the object was made
};

} // namespace game
