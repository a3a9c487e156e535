#pragma once

#include "data/field/FieldData.h"
#include "data/quests/ContentType.h"

namespace game {

// Where everybody fights alone, until one is left.
class ShowDownFieldData : public FieldData {
public:
    std::vector<const NpcPointData*> startAreas() const;
    std::vector<const NpcPointData*> dropBoxSpawnPoints() const;
    std::vector<const NpcPointData*> StormSpawnAreas() const;
    // One of the storm areas by chance, or null.
    const NpcPointData* GetStormPosition() const;

    bool isVehicleRidable() const override { return false; }
    Relation getRelation(const Monster& m1, const Monster& m2) const override {
        return getRelationByTeam(m1, m2);
    }
};

class ShowDownSingleData : public ShowDownFieldData {
public:
    ContentType GetContentType() const override { return ContentType::Battle_ShowDownSingle; }
};

class ShowDownSingleBountyData : public ShowDownFieldData {
public:
    ContentType GetContentType() const override { return ContentType::Battle_ShowDownSingleBounty; }
};

} // namespace game
