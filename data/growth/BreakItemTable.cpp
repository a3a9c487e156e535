/*
 * Decides whether equipment is damaged when its wearer is killed, and applies that damage. Check
 * only draws and reports through its output parameters; the item changes when BreakItem is called
 * with the damage. Both take the durability rules from ItemUpgradeTable, which must be loaded
 * first.
 */
#include "data/growth/BreakItemTable.h"

#include "core/random/MersenneTwister.h"
#include "data/framework/Data.h"
#include "data/growth/ItemUpgradeTable.h"
#include "records/team/items/ItemSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

void BreakItemData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("byPlayerProb", byPlayerProb);
    s.sync("byPlayerDamageMin", byPlayerDamageMin);
    s.sync("byPlayerDamageMax", byPlayerDamageMax);
    s.sync("byMonsterProb", byMonsterProb);
    s.sync("byMonsterDamageMin", byMonsterDamageMin);
    s.sync("byMonsterDamageMax", byMonsterDamageMax);
}

float BreakItemData::CalcProb(bool killedByPlayer, const ItemSchemaBase& /*equip*/) const {
    return killedByPlayer ? byPlayerProb : byMonsterProb;
}

int32_t BreakItemData::CalcDamage(MersenneTwister& random, bool isPlayer,
                                  const ItemSchemaBase& /*equip*/) const {
    // The added 1 makes the maximum itself a possible result: limits of 2 and 5 give 2, 3, 4 or 5.
    return isPlayer ? random.Next(byPlayerDamageMin, byPlayerDamageMax + 1)
                    : random.Next(byMonsterDamageMin, byMonsterDamageMax + 1);
}

bool BreakItemTable::IsBreakable(const ItemSchemaBase& item) {
    return Data::LoadedTable<ItemUpgradeTable>().HasDurability(&item) && !item.broken();
}

bool BreakItemTable::Check(MersenneTwister& random, BattleType battleType, bool isPlayer,
                           const ItemSchemaBase& equip, float bonusProb, float& prob, int32_t& damage) const {
    // Set before the early return, so that the caller reads zeros for an item that is not
    // breakable.
    prob = 0;
    damage = 0;
    if (!IsBreakable(equip)) return false;
    const BreakItemData* const row = Get(battleType);
    prob = (row ? row->CalcProb(isPlayer, equip) : 0) + bonusProb;
    // The damage is drawn before the chance and even if the item is then spared. Swapping the two
    // would change the results for a given seed.
    damage = row ? row->CalcDamage(random, isPlayer, equip) : 1;
    const float draw = random.NextFloat(); // can be exactly 0
    // Without the first test a draw of exactly 0 would pass a chance of 0.
    return prob > 0 && draw <= prob;
}

void BreakItemTable::BreakItem(ItemSchemaBase& equip, int32_t durabilityDamage) {
    const int32_t maxDurability = Data::LoadedTable<ItemUpgradeTable>().maxDurability;
    equip.durabilityDamaged += durabilityDamage;
    if (equip.durabilityDamaged < maxDurability) return;
    // Damage stops at the maximum: with a maximum of 100, 95 damaged and 10 more make 100, not
    // 105, and the item is flagged as broken.
    equip.durabilityDamaged = maxDurability;
    equip.SetFlag(ItemFlag::Broken);
}

} // namespace game
