/*
 * Moves part of a stack between bag and warehouse: isPossible asks whether the source holds enough
 * and the target has room, and settle, which checks no room itself, takes from the source before
 * it adds to the target.
 */
#include "state/bag/Storing.h"

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "state/TeamInfo.h"

namespace game {

bool Storing::isPossible(const TeamInfo& team) const {
    const ItemData* const data = Data::GetItemData(type);
    if (!data || count < 1) return false;
    // One place is asked for whatever the count, as the number ends up in a single stack.
    if (takesOut) return team.warehouse.hasMaterial(type, count) && team.hasEmptyInventory(*data, 1);
    return type != wrappingPaper && team.inventory.hasMaterial(type, count) &&
           team.hasEmptyWarehouse(*data, 1);
}

void Storing::settle(TeamInfo& team) const {
    if (takesOut) {
        team.warehouse.removeMaterial(type, count);
        team.inventory.addMaterial(type, count);
    } else {
        team.inventory.removeMaterial(type, count);
        team.warehouse.addMaterial(type, count);
    }
}

} // namespace game
