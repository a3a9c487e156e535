#pragma once

#include <cstdint>

#include "data/field/BattleType.h"
#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"

namespace game {

class ItemSchemaBase;
class MersenneTwister;

// What the death of its wearer does to equipment in one kind of battle: the chance that it is damaged, and
// the least and most durability that it then loses.
class BreakItemData : public SyncObjectData<BattleType> {
public:
    BattleType id = BattleType::None;
    float byPlayerProb = 0;
    int32_t byPlayerDamageMin = 0;
    int32_t byPlayerDamageMax = 0;
    float byMonsterProb = 0;
    int32_t byMonsterDamageMin = 0;
    int32_t byMonsterDamageMax = 0;

    // The item does not matter.
    float CalcProb(bool killedByPlayer, const ItemSchemaBase& equip) const;
    // One draw.
    int32_t CalcDamage(MersenneTwister& random, bool isPlayer, const ItemSchemaBase& equip) const;

    BattleType GetId() const override { return id; }
    void SetId(BattleType value) override { id = value; }
    bool isValid() const override { return id != BattleType::None; }
    void sync(ISynchronizer& s) override;
};

// How equipment wears out when its wearer is killed.
class BreakItemTable : public DataTable<BreakItemData, BattleType> {
public:
    // Whether an item has durability left to lose.
    static bool IsBreakable(const ItemSchemaBase& item);

    // Draws whether an item is damaged now, and gives the chance and the damage. A battle type without a row
    // leaves only the bonus to the chance, and a damage of 1. Nothing is drawn for what is not breakable.
    bool Check(MersenneTwister& random, BattleType battleType, bool isPlayer, const ItemSchemaBase& equip,
               float bonusProb, float& prob, int32_t& damage) const;

    // Damages an item, which breaks at the maximum durability that ItemUpgradeTable sets.
    static void BreakItem(ItemSchemaBase& equip, int32_t durabilityDamage);
};

} // namespace game
