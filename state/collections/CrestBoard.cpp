/*
 * Pays for new crests and then writes them into the slots from 0 upwards, in the order of the
 * list. Without a table or a price it takes no material, but still sets the crests.
 */
#include "state/collections/CrestBoard.h"

#include "data/collections/CrestTable.h"
#include "data/framework/Data.h"
#include "state/TeamInfo.h"

namespace game {

void CrestBoard::place(TeamInfo& team, int32_t lockedCount, const std::vector<int32_t>& crestBuffIds) {
    const CrestTable* const board = Data::CrestTable();
    const CrestPrice* const price = team.GetCrestPrice(lockedCount);
    if (board && price)
        team.inventory.takeMaterial(static_cast<int32_t>(board->materialItemType), price->materialCount);
    int32_t slot = 0;
    for (const int32_t crest : crestBuffIds) team.collection.SetCrestBuff(slot++, crest);
}

} // namespace game
