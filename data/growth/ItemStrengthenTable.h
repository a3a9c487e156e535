#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "data/csv/CSVTableDataMultiLine.h"
#include "data/framework/DataTable.h"
#include "data/items/GradeType.h"

namespace game {

class ItemData;
class ItemSchemaBase;
enum class ItemType : int32_t;

// What it takes to strengthen equipment of one grade, level by level.
class ItemStrengthenData : public CSVTableDataMultiLine, public IData<GradeType> {
public:
    // One attempt. Chances are from 0 to 1; those of damage, a lower level and destruction are for a failure,
    // and other ones hold for an item that a guard stone protects.
    class UpgradeData {
    public:
        float successRate = 0;
        float damageProb = 0;
        float downProb = 0;
        float destroyProb = 0;
        float damageProbOnGuard = 0;
        float downProbOnGuard = 0;
        float destroyProbOnGuard = 0;
        int32_t strengthenCost = 0;

        float GetDamageProb(bool guarded) const { return guarded ? damageProbOnGuard : damageProb; }
        float GetDownProb(bool guarded) const { return guarded ? downProbOnGuard : downProb; }
        float GetDestroyProb(bool guarded) const { return guarded ? destroyProbOnGuard : destroyProb; }
        // Whether a guard stone changes anything.
        bool IsGuardItemAvailable() const;

        void sync(ISynchronizer& s);
    };

    GradeType grade = GradeType::None;
    // By the level that a success leads to; absent where the table has none.
    std::vector<Maybe<UpgradeData>> upgradeDatas;

    // Levels outside the list take the attempt at that end. Null for a gap.
    const UpgradeData* GetUpgradeData(int32_t strengthen) const;

    GradeType GetId() const override { return grade; }
    void SetId(GradeType value) override { grade = value; }
    bool Set(CSVLineReader& reader) override;
    void Add(CSVLineReader& reader) override;
    void Write(CSVWriter&) const override {} // has no CSV form to write
    void sync(ISynchronizer& s) override;

private:
    void addLevel(CSVLineReader& reader);
};

// How items are strengthened, by their ability grade. All questions are about the level that a success leads
// to.
class ItemStrengthenTable : public DataTable<ItemStrengthenData, GradeType> {
public:
    // The highest strengthen level of an item; the lowest is 0.
    static constexpr int32_t MaxStrengthen = 20;

    // Null beyond the highest level, and for a grade or level without one.
    const ItemStrengthenData::UpgradeData* GetUpgradeData(int32_t targetStrengthen,
                                                          const ItemData& itemData) const;
    int32_t GetStrengthenCost(int32_t targetStrengthen, const ItemData& itemData) const;

    // The chance of success with that stone, from 0 to 1. A guard stone and an event may add a share of it:
    // 0.5 makes it half as high again.
    float CalcStrengthenSuccessProb(int32_t targetStrengthen, ItemType stoneType, const ItemData& itemData,
                                    float guardStoneBonusRate, float bonusRate) const;

    // Whether a failure can harm an item without a guard stone, and the id of the text that asks whether to
    // risk it.
    bool HasVulnerabilityProb(int32_t targetStrengthen, const ItemData& mainItemData) const;
    std::string_view getStrengthenMessageType(int32_t targetStrengthen, const ItemData& mainItemData) const;

    // The same for all items.
    static float GetStrengthenExpRate(const ItemSchemaBase& /*item*/) { return 1; }

private:
    const ItemStrengthenData::UpgradeData* upgradeOf(int32_t targetStrengthen,
                                                     const ItemData& itemData) const;
};

} // namespace game
