/*
 * Reads lines that hold a battle type and then its banned items, and answers whether an item is
 * banned by finding the row of the battle and searching its list.
 */
#include "data/items/BannedItemTable.h"

#include <algorithm>

#include "data/csv/CSVLineReader.h"
#include "sync/ISynchronizer.h"

namespace game {

bool BannedItemData::IsBanned(ItemType itemType) const {
    return std::ranges::find(itemTypes, itemType) != itemTypes.end();
}

bool BannedItemData::Set(CSVLineReader& reader) {
    constexpr std::size_t mostCells = 200;
    type = reader.ParseEnum(BattleType::None);
    if (type == BattleType::None) return false;
    while (itemTypes.size() < mostCells) {
        const ItemType itemType = reader.ParseEnum(ItemType::None);
        // The first cell that gives None ends the list, so nothing after a gap is read.
        if (itemType == ItemType::None) break;
        itemTypes.push_back(itemType);
    }
    return true;
}

void BannedItemData::sync(ISynchronizer& s) {
    s.syncenum("type", type);
    s.syncenum("itemTypes", itemTypes);
}

bool BannedItemTable::IsBanned(BattleType battleType, ItemType itemType) const {
    const BannedItemData* const banned = Get(battleType);
    // A battle type without a row bans nothing.
    return banned && banned->IsBanned(itemType);
}

} // namespace game
