#pragma once

#include "battle/entities/Entity.h"

namespace game {

class NpcPointData;

// An NPC of the field. Every world makes its own ones, so they are never sent.
class Npc : public Entity {
public:
    explicit Npc(BattleWorld& world); // to be filled by sync
    Npc(BattleWorld& world, const NpcPointData& point);

    // Null for one that was read and that the field lacks.
    const NpcPointData* npcPointData() const { return point_; }

    EntityType entityType() const override { return EntityType::Npc; }
    uint64_t getUid() const override { return uid_; }
    EntitySyncRange syncRange() const override { return EntitySyncRange::None; }
    void sync(ISynchronizer& s) override;

private:
    uint64_t uid_ = 0;
    const NpcPointData* point_ = nullptr;
};

} // namespace game
