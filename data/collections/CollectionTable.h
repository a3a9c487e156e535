#pragma once

#include <cstdint>
#include <vector>

#include "core/generic/Enum.h"
#include "core/time/DateTimeOffset.h"
#include "data/framework/DataTable.h"
#include "data/locks/ILockableData.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterInfo;

GAME_ENUM(CollectionType, Item, Costume, Pet, Vehicle, Monster, Item2, Period, Event)

// What characters collect for lasting buffs.
class CollectionData : public IData<int32_t>, public ILockableData {
public:
    int32_t id = 0;
    CollectionType type = CollectionType::Item;
    std::vector<SkillBuffUnit> buffs;
    // It gives them between these moments of this device's clock. None sets no limit.
    DateTimeOffset eventStartTime;
    DateTimeOffset eventEndTime;

    bool IsInEventTime(const DateTimeOffset& now) const;

    int32_t GetId() const override { return id; }
    void sync(ISynchronizer& s) override;
};

class CollectionTable : public DataTable<CollectionData, int32_t> {
public:
    // Adds the buffs of a complete collection, if it is open. The value is not used.
    void ApplyStaticBuff(MonsterInfo& info, int32_t id, int32_t value, const DateTimeOffset& now) const;
};

} // namespace game
