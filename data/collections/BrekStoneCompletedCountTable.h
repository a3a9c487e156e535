#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterInfo;

// A buff for completing many stones.
class BrekStoneCompletedCountData : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0;
    bool disabled = false;    // such rows are left out
    int32_t abilityLevel = 0; // from which on stones count
    int32_t reqCount = 0;
    SkillBuffUnit buff;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

// `counts` are the numbers of completed stones by their level.
class BrekStoneCompletedCountTable : public DataTable<BrekStoneCompletedCountData, int32_t> {
public:
    using Milestones = std::vector<const BrekStoneCompletedCountData*>;

    int32_t AbilityLevelCount() const { return static_cast<int32_t>(datasByAbilityLevel_.size()); }
    // What the level brings, by the stones that it asks for; null when the level has none.
    const Milestones* GetDatasByAbilityLevel(int32_t level) const;

    // Stones of that level or higher.
    static int32_t CalcTotalCompleted(int32_t level, std::span<const int32_t> counts);
    void ApplyStaticBuff(MonsterInfo& info, std::span<const int32_t> counts) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::map<int32_t, Milestones> datasByAbilityLevel_;
};

} // namespace game
