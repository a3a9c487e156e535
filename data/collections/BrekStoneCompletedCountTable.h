#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterInfo;

// A buff for completing many stones.
class BrekStoneCompletedCountData : public IData<int32_t> {
public:
    int32_t id = 0;
    int32_t abilityLevel = 0; // from which on stones count
    int32_t reqCount = 0;
    SkillBuffUnit buff;

    int32_t GetId() const override { return id; }
    void sync(ISynchronizer& s) override;
};

// `counts` are the numbers of completed stones by their level.
class BrekStoneCompletedCountTable : public DataTable<BrekStoneCompletedCountData, int32_t> {
public:
    // Stones of that level or higher.
    static int32_t CalcTotalCompleted(int32_t level, std::span<const int32_t> counts);
    void ApplyStaticBuff(MonsterInfo& info, std::span<const int32_t> counts) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::map<int32_t, std::vector<const BrekStoneCompletedCountData*>> datasByAbilityLevel_; // by reqCount
};

} // namespace game
