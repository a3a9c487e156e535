#pragma once

#include <cstdint>

namespace game {

class ItemSchemaBase;

// How equipment wears out when its wearer is killed.
class BreakItemTable {
public:
    // Damages an item, which breaks at the maximum durability that ItemUpgradeTable sets.
    static void BreakItem(ItemSchemaBase& equip, int32_t durabilityDamage);
};

} // namespace game
