#pragma once

#include <cstdint>

#include "data/items/GradeType.h"
#include "records/team/items/MaterialSchema.h"
#include "state/bag/Inventory.h"

namespace game {

class ItemData;

// Which equipment can be made better, and how: the client offers what the server allows.
namespace Improvement {

// The option slot grade that no item exceeds.
constexpr int32_t MaxSlotGrade = 3;

// The tickets that it takes to find out what an item is; 0 when there is nothing to find out.
int32_t identifyCost(const ItemSchema& item, bool highclass);
bool canReidentify(const ItemSchema& item);
bool canAddSlot(const ItemSchema& item);
int32_t slotPrice(const ItemSchema& item); // of the next one, in gold

bool canRegrade(const ItemSchema& item);
// The same thing in that grade, null when there is none.
const ItemData* variantOf(const ItemSchema& item, GradeType grade);
// Puts the new items in the place of those with these ids, and spends the materials: for client and server.
void replace(Inventory& bag, const List<uint64_t>& ids, const List<std::shared_ptr<MaterialSchema>>& spent,
             const List<std::shared_ptr<ItemSchema>>& now);

} // namespace Improvement

} // namespace game
