#pragma once

#include "data/field/FieldData.h"
#include "data/quests/ContentType.h"

namespace game {

// The castle that guilds fight for.
class CastleBattleData : public FieldData {
public:
    bool IsAvailable = false;
    float duration = 10800; // of a battle, in seconds. Does not travel.

    std::vector<const NpcPointData*> towers() const;
    std::vector<const NpcPointData*> startAreas() const;
    std::vector<const NpcPointData*> gates() const;
    // The place of an uid in towers(), or -1.
    int32_t GetTowerIdx(uint64_t towerId) const;

    bool isVehicleRidable() const override { return false; }
    bool defaultMinimapEnabled() const override { return false; }
    bool petAvailable() const override { return false; }
    // A tower is nobody's friend.
    Relation getRelation(const Monster& m1, const Monster& m2) const override;
    ContentType GetContentType() const override { return ContentType::Battle_Castle; }
    void sync(ISynchronizer& s) override;
};

} // namespace game
