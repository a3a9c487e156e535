#pragma once

#include <cstdint>
#include <vector>

#include "core/generic/Enum.h"
#include "core/time/DateTimeOffset.h"
#include "data/collections/CollectionMaterial.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"
#include "data/items/options/OptionSlotNum.h"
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
    // What an item must have at least to be given to it.
    GradeType limitGrade = GradeType::None;
    int32_t limitTier = 0;
    OptionSlotNum limitSocket = OptionSlotNum::Num1;
    int32_t limitStrengthen = 0;
    std::vector<SkillBuffUnit> buffs;
    std::vector<CollectionMaterial> materials;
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
