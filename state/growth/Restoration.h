#pragma once

#include <cstdint>
#include <utility>

#include "data/items/ItemType.h"

namespace game {

class ItemSchema;
class ItemSchemaBase;

// Worn equipment is made whole again, at the price of stones or of other equipment of its kind.
namespace Restoration {

// The durability that it lacks. Of a broken item all, and less does not mend it.
int32_t lacks(const ItemSchemaBase& item);
// The stones that mend it, or the second kind of them; None for none.
std::pair<ItemType, int32_t> CalcRestoreStoneCount(const ItemSchemaBase& item, bool sub);
// Whether it can be used up for that item. Both are in one bag.
bool isMaterial(const ItemSchema& material, const ItemSchema& item);
void mend(ItemSchemaBase& item, int32_t durability);

} // namespace Restoration

} // namespace game
