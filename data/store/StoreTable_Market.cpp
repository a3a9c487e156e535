/*
 * Maps store entries to the products that platform stores sell for them, and back. Each row ties
 * one store id to a platform, a subtype, a product name and a price. OnPostLoadData gathers the
 * rows of a store id in one StoreMarketDataUnit, keyed by the text of ConvertToMarketType, and
 * indexes them by product name as well. Both dictionaries lead to rows that the table owns, so
 * they are rebuilt with each load.
 */
#include "data/store/StoreTable_Market.h"

#include "data/csv/CSVCells.h"
#include "sync/ISynchronizer.h"

namespace game {

bool StoreData_Market::cells(CSVCells& c) {
    c(id);
    // With id 0 the rest of the row is left unread.
    if (id == 0) return false;
    c(platform);
    c(subtype);
    c(storeid);
    c(iapid);
    c(price);
    return true;
}

void StoreData_Market::sync(ISynchronizer& s) {
    s.sync("id", id);
    s.syncenum("platform", platform);
    s.sync("subtype", subtype);
    s.sync("storeid", storeid);
    s.sync("iapid", iapid);
    s.sync("price", price);
}

std::string StoreMarketDataUnit::ConvertToMarketType(Platform platform, std::string_view subtype) {
    // Writing and lookup both build their key here, so a change keeps them in step. A platform
    // without a name gives an empty key, or "_kr" with the subtype "kr".
    std::string key(getDefaultKey(platform));
    if (!subtype.empty()) key.append("_").append(subtype);
    return key;
}

std::string_view StoreMarketDataUnit::getDefaultKey(Platform platform) {
    switch (platform) {
        case Platform::Android:
            return MarketDefaultKey_Android;
        case Platform::iOS:
            return MarketDefaultKey_Ios;
        case Platform::OneStore:
            return MarketDefaultKey_Onestore;
        case Platform::GalaxyStore:
            return MarketDefaultKey_GalaxyStore;
        case Platform::Huawei:
            return MarketDefaultKey_Huawei;
        case Platform::Standalone:
            return MarketDefaultKey_Standalone;
        default:
            return {};
    }
}

void StoreMarketDataUnit::setData(const StoreData_Market& row) {
    storeId = row.storeid;
    // Keeps the row's address, not a copy: the row has to outlive this unit.
    storeDatasByMarketType[ConvertToMarketType(row.platform, row.subtype.get())] = &row;
}

const StoreData_Market* StoreMarketDataUnit::find(Platform platform, std::string_view subtype) const {
    const auto* const row = storeDatasByMarketType.find(ConvertToMarketType(platform, subtype));
    // The dictionary gives a pointer to its stored pointer, hence the second dereference.
    return row ? *row : nullptr;
}

Text StoreMarketDataUnit::getMarketItemId(Platform platform, std::string_view subtype) const {
    const StoreData_Market* const row = find(platform, subtype);
    return row ? row->iapid : Text();
}

int32_t StoreMarketDataUnit::getMarketPrice(Platform platform, std::string_view subtype) const {
    const StoreData_Market* const row = find(platform, subtype);
    return row ? row->price : 0;
}

const StoreMarketDataUnit* StoreTable_Market::findById(std::string_view storeId) const {
    return marketDataUnitDic_ByStoreId_.find(storeId);
}

const StoreData_Market* StoreTable_Market::findByMarketId(std::string_view iapid) const {
    const auto* const row = marketUnitDic_ByMarketId_.find(iapid);
    return row ? *row : nullptr;
}

void StoreTable_Market::OnPostLoadData(bool loadFromTable) {
    marketDataUnitDic_ByStoreId_.clear();
    marketUnitDic_ByMarketId_.clear();
    for (const StoreData_Market* row : GetAll()) {
        // The first row of a store id creates its unit, and rows for other markets join it there.
        marketDataUnitDic_ByStoreId_[row->storeid].setData(*row);
        // Rows without a product name can be found by store id only. Of several rows with the same
        // name the first stays, whereas setData lets the last one win.
        if (!row->iapid.empty() && !marketUnitDic_ByMarketId_.contains(row->iapid.get())) {
            marketUnitDic_ByMarketId_[row->iapid.get()] = row;
        }
    }
    DataTable::OnPostLoadData(loadFromTable);
}

} // namespace game
