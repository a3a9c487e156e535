#pragma once

#include <cstdint>
#include <vector>

#include "core/time/DateTimeOffset.h"
#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterInfo;

// A stone that characters collect. Completing it draws a level.
class BrekStoneData : public IData<int32_t> {
public:
    int32_t id = 0;
    std::vector<SkillBuffUnit> buffs; // by level
    // It gives them between these moments. None sets no limit.
    DateTimeOffset eventStartTime;
    DateTimeOffset eventEndTime;

    bool IsInEventTime(const DateTimeOffset& now) const;

    int32_t GetId() const override { return id; }
    void sync(ISynchronizer& s) override;
};

class BrekStoneTable : public DataTable<BrekStoneData, int32_t> {
public:
    // Adds a stone's buff of the level, or of the nearest one that it has.
    void ApplyStaticBuff(MonsterInfo& info, int32_t id, int32_t level, const DateTimeOffset& now) const;
};

} // namespace game
