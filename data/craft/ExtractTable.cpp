/*
 * Reads what taking things apart costs and gives, and gathers which kinds occur in the table. The
 * id is free text whose meaning depends on extractType, so an item type is derived from it just
 * for items and costumes.
 */
#include "data/craft/ExtractTable.h"

#include <set>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "data/csv/CSVCells.h"
#include "data/csv/MisreadCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool ExtractData::cells(CSVCells& c) {
    c(id);
    if (id.empty()) return false;
    c(extractType);
    c(disabled);
    c(priceGold);
    c.multi(materials, CraftMaterial::MaxCount);
    // extractType has to be read before this point. When writing, itemType is left alone, since it
    // has no column of its own.
    if (c.reading() && (extractType == ExtractType::Item || extractType == ExtractType::Costume)) {
        if (!EnumUtil<ItemType>::TryParse(id, true, itemType) && MisreadCells::areTold)
            Logger::Error(format("[ExtractTable] {0} is no item", id));
    }
    return true;
}

void ExtractData::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.syncenum("job", extractType);
    s.sync("disabled", disabled);
    s.sync("priceGold", priceGold);
    s.sync("materials", materials);
    s.syncenum("itemType", itemType);
}

void ExtractTable::OnPostLoadData(bool) {
    std::set<ExtractType> types;
    // The set drops duplicates and sorts by enum value, which gives GetCategories its ascending
    // order.
    for (const ExtractData* row : GetAll()) types.insert(row->extractType);
    types_.assign(types.begin(), types.end());
}

} // namespace game
