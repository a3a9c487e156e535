#include "data/collections/CollectionMaterial.h"

#include "core/log/Logger.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/parameters/GameParameters.h"
#include "records/team/items/ItemSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

void CollectionMaterial::ConvertItemType() {
    constexpr std::string_view crafted = "_craft";
    itemType_ = plainType_ = ItemType::None;
    if (!EnumUtil<ItemType>::TryParse(matId, true, itemType_)) {
        Logger::Error(*matId + " is Not Exist ItemType!!!! CollectionTable Error!");
    }
    if (!matId->ends_with(crafted)) return;
    const std::string_view plain = std::string_view(*matId).substr(0, matId.size() - crafted.size());
    EnumUtil<ItemType>::TryParse(plain, true, plainType_);
}

bool CollectionMaterial::checkItemType(ItemType itemType) const {
    return DoCheckItemType(itemType_, itemType) || DoCheckItemType(plainType_, itemType);
}

bool CollectionMaterial::DoCheckItemType(ItemType wanted, ItemType itemType) {
    const auto* const items = Data::ItemTable();
    const ItemData* const row = items && wanted != ItemType::None ? items->Get(wanted) : nullptr;
    if (!row || itemType == wanted) return row != nullptr;
    return !Data::LoadedTable<GameParameters>().collectionCheckExactItemType && row->IsSubgrade(itemType);
}

bool CollectionMaterial::CheckItem(const ItemSchema& item, const CollectionData& collection) const {
    const ItemData* const row = item.data();
    if (!row || !checkItemType(ItemType{item.type})) return false;
    if (item.noImprint() || item.equiped() || item.GetFlag(ItemFlag::Locked, false)) return false;
    if (IPeriodItemUtil::hasPeriod(item)) return false;
    return row->grade >= collection.limitGrade && item.tier >= collection.limitTier &&
           item.optionSlotGrade >= static_cast<int32_t>(collection.limitSocket) &&
           item.strengthen >= collection.limitStrengthen;
}

void CollectionMaterial::sync(ISynchronizer& s) {
    s.sync("matId", matId);
    s.sync("count", count);
    s.sync("imprintCost", imprintCost);
}

} // namespace game
