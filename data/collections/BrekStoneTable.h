#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "core/generic/Enum.h"
#include "data/collections/CollectionPeriod.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MersenneTwister;
class MonsterInfo;

GAME_ENUM(BrekStoneTabType, Normal, Boss)

// What a stone gives at one of its levels.
class BrekStoneBuff : public SkillBuffUnit {
public:
    float probability = 0; // among the levels, of any sum

    void sync(ISynchronizer& s);
};

// A stone that characters collect. Completing it draws a level.
class BrekStoneData : public CSVTableData, public IData<int32_t>, public CollectionPeriod {
public:
    static constexpr int32_t BrekStoneIdStart = 1'000'000; // below all their ids
    static bool IsBrekStone(int32_t id);

    int32_t id = 0;
    bool disabled = false; // such rows are left out
    BrekStoneTabType tab = BrekStoneTabType::Normal;
    ItemType materialType = ItemType::None; // it takes one
    int32_t price = 0;                      // gold
    std::vector<BrekStoneBuff> buffs;       // by level, all of one ability

    // A level that is at least minValue.
    int32_t GetRandomAbilityIdx(MersenneTwister& random, int32_t minValue) const;
    // Of the level, or of the nearest one that it has; null without levels.
    const BrekStoneBuff* GetBuff(int32_t level) const;
    bool IsInEventTime(const DateTimeOffset& now) const;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;
};

class BrekStoneTable : public DataTable<BrekStoneData, int32_t> {
public:
    // Null for a tab without stones.
    const std::vector<const BrekStoneData*>* get(BrekStoneTabType tab) const;
    // All that stones give, each once.
    const std::vector<MonsterAbilityType>& GetUsingAbilityList() const { return usingAbilities_; }

    // Adds a stone's buff of the level, or of the nearest one that it has.
    void ApplyStaticBuff(MonsterInfo& info, int32_t id, int32_t level, const DateTimeOffset& now) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    std::map<BrekStoneTabType, std::vector<const BrekStoneData*>> datasByType_;
    std::vector<MonsterAbilityType> usingAbilities_;
};

} // namespace game
