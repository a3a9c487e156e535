#pragma once

#include "core/json/JsonMembers.h"
#include "data/framework/CachedData.h"
#include "records/team/pets/IRebuyable.h"

namespace game {

class VehicleData;

// A mount, which tires when it is ridden.
class VehicleSchemaBase : public IRebuyable {
public:
    float fatigue = 0; // up to maxFatigue
    int32_t grade = 0;
    int64_t lastUpdateTick = 0; // in ticks
    JSON_MEMBERS(Id, teamId, type, fatigue, grade, lastUpdateTick, periodEndTime, level, exp, flag)

    using IRebuyable::IRebuyable;

    // The row of its type, or null. It is looked up once: only CopyFrom changes the type after that.
    const VehicleData* data() const;
    bool IsRebuyable() const override;
    float maxFatigue() const;

    // Takes over everything but the ids of the vehicle and its owner.
    void CopyFrom(const VehicleSchemaBase& other) { copyAllButIds(other, *this); }
    std::string ToString() const;

    static DbTable dbTable();

protected:
    void doSync(ISynchronizer& s) override;

private:
    CachedData<std::string, VehicleData> data_;
};

} // namespace game
