/*
 * Copies what is sold into a listing's own columns and later builds it again as a row for its new
 * owner. The itemUid tells the two kinds apart: SetItem takes it from the item, SetMaterial clears
 * it, and GetBelong chooses by it.
 */
#include "records/exchange/ExchangeSchema.h"

#include <algorithm>

#include "records/base/DbTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

int32_t ExchangeSchema::unitPrice() const {
    // A count of 0 or less is taken as 1, which prevents a division by zero. A price of 100 for 3
    // units gives 33.
    return price / std::max(count, 1);
}

// Each property copied here needs its counterpart in GetItem, or the buyer's item would lose it.
// The slot grade is kept under another name, optionSlotNum.
void ExchangeSchema::SetItem(const ItemSchema& item) {
    itemType = item.type;
    itemUid = item.Id;
    strengthen = item.strengthen;
    tier = item.tier;
    option0 = item.option0;
    option1 = item.option1;
    option2 = item.option2;
    option3 = item.option3;
    optionSlotNum = item.optionSlotGrade;
    durabilityDamaged = item.durabilityDamaged;
}

void ExchangeSchema::SetMaterial(int32_t materialType, int32_t materialCount) {
    count = materialCount;
    // Marks the listing as a material for GetBelong. Item properties such as tier keep their
    // former values, which GetMaterial doesn't read.
    itemUid = 0;
    itemType = materialType;
}

std::shared_ptr<ItemSchema> ExchangeSchema::GetItem(uint64_t buyerId) const {
    auto item = std::make_shared<ItemSchema>(itemUid, buyerId);
    item->type = itemType;
    item->strengthen = strengthen;
    item->tier = tier;
    item->option0 = option0;
    item->option1 = option1;
    item->option2 = option2;
    item->option3 = option3;
    item->optionSlotGrade = optionSlotNum;
    item->durabilityDamaged = durabilityDamaged;
    return item;
}

std::shared_ptr<MaterialSchema> ExchangeSchema::GetMaterial(uint64_t buyerId) const {
    return std::make_shared<MaterialSchema>(buyerId, itemType, count);
}

std::shared_ptr<IBelongItem> ExchangeSchema::GetBelong(uint64_t ownerId) const {
    if (itemUid != 0) return GetItem(ownerId);
    return GetMaterial(ownerId);
}

DbTable ExchangeSchema::dbTable() {
    DbTable table = TeamUniqueElementSchemaBase::dbTable();
    // Added to the indexes of the base table, which stay in place.
    table.indexes.push_back({.Indexes = {"soldTime"}});
    return table;
}

void ExchangeSchema::doSync(ISynchronizer& s) {
    s.sync("state", state);
    s.sync("price", price);
    s.sync("saleStartTime", saleStartTime);
    s.sync("saleEndTime", saleEndTime);
    s.sync("itemUid", itemUid);
    s.sync("itemType", itemType);
    s.sync("tier", tier);
    s.sync("strengthen", strengthen);
    s.sync("option0", option0);
    s.sync("option1", option1);
    s.sync("option2", option2);
    s.sync("option3", option3);
    s.sync("optionSlotNum", optionSlotNum);
    s.sync("grade", grade);
    s.sync("count", count);
    s.sync("durabilityDamaged", durabilityDamaged);
}

} // namespace game
