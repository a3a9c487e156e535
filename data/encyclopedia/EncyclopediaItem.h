#pragma once

#include <vector>

#include "data/encyclopedia/IEncyclopediaTable.h"
#include "data/framework/CachedData.h"
#include "data/items/ItemType.h"

namespace game {

class CSVLineReader;
class ISynchronizer;
class ItemData;

class EncyclopediaItem : public IEncyclopediaData {
public:
    ItemType itemId = ItemType::None;

    const ItemData* data() const; // its row, or null

    // Adds the items of the next cells, up to an empty one. Those that are disabled or have no row stay out.
    static void ReadItems(CSVLineReader& reader, std::vector<EncyclopediaItem>& items);
    void sync(ISynchronizer& s);

private:
    CachedData<ItemType, ItemData> data_;
};

} // namespace game
