#pragma once

#include <cstdint>

#include "core/assets/AssetPath.h"
#include "core/effects/EffectPath.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

// The buff that the use of an item starts.
class ItemSkillData : public CSVTableData, public IData<int32_t> {
public:
    EffectPath effPath; // no cell has it: it follows from the id
    int32_t id = 0;
    int32_t buffType = 0; // a BuffItemSlotType: the buff takes the place of the one of that kind
    Text seq;
    TexturePath icon;
    float cooltime = 0; // seconds
    float duration = 0;
    bool saveToDB = false; // the buff outlives its holder's death
    bool removeOnPkDeath = false;
    Text pkKillReward;
    List<SkillBuffUnit> buffs;

    // What the buff does. A row says how much it heals in all, the buff heals so much a second.
    List<SkillBuffUnit> getBuffs() const;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemSkillTable : public DataTable<ItemSkillData, int32_t> {
public:
    // Which of two rows gives more, as a number below, at or above 0: by the first ability that both change,
    // else by their ids. Missing rows come first. Rows that share different abilities may form a ring, so
    // don't give this to std::sort.
    int32_t Compare(int32_t x, int32_t y) const;
    // Finds the first ability that both change.
    static bool FindSameBuf(const ItemSkillData& xData, const ItemSkillData& yData, SkillBuffUnit& xBuf,
                            SkillBuffUnit& yBuf);
};

} // namespace game
