#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "core/settings/Platform.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"

namespace game {

// A store entry as a platform's own store sells it, for real money.
class StoreData_Market : public CSVTableData, public IData<int32_t> {
public:
    int32_t id = 0;
    Platform platform = Platform::None;
    Text subtype;        // of the platform's store, where it has several
    std::string storeid; // a row of StoreTable
    Text iapid;          // the product's name there
    int32_t price = 0;

    int32_t GetId() const override { return id; }
    void SetId(int32_t value) override { id = value; }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

// What all platform stores have of one store entry.
class StoreMarketDataUnit {
public:
    static constexpr std::string_view MarketDefaultKey_Android = "android";
    static constexpr std::string_view MarketDefaultKey_Ios = "ios";
    static constexpr std::string_view MarketDefaultKey_Onestore = "onestore";
    static constexpr std::string_view MarketDefaultKey_GalaxyStore = "galaxy";
    static constexpr std::string_view MarketDefaultKey_Huawei = "huawei";
    static constexpr std::string_view MarketDefaultKey_Standalone = "standlone";

    std::string storeId;
    Dictionary<std::string, const StoreData_Market*> storeDatasByMarketType;

    // "android", or "android_kr" with a subtype. Platforms without a store of their own have no name.
    static std::string ConvertToMarketType(Platform platform, std::string_view subtype);
    static std::string_view getDefaultKey(Platform platform);

    // Takes the place of an earlier row of the same store.
    void setData(const StoreData_Market& row);

    // Absent, and 0, where it is not sold.
    Text getMarketItemId(Platform platform, std::string_view subtype) const;
    int32_t getMarketPrice(Platform platform, std::string_view subtype) const;

private:
    const StoreData_Market* find(Platform platform, std::string_view subtype) const;
};

class StoreTable_Market : public DataTable<StoreData_Market, int32_t> {
public:
    // Null for an entry that no platform sells.
    const StoreMarketDataUnit* findById(std::string_view storeId) const;
    bool isIap(std::string_view storeId) const { return findById(storeId) != nullptr; }
    // By the product's name in a platform's store, or null.
    const StoreData_Market* findByMarketId(std::string_view iapid) const;

    void OnPostLoadData(bool loadFromTable) override;

private:
    Dictionary<std::string, StoreMarketDataUnit> marketDataUnitDic_ByStoreId_;
    Dictionary<std::string, const StoreData_Market*> marketUnitDic_ByMarketId_;
};

} // namespace game
