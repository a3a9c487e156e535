#pragma once

#include <cstdint>
#include <string>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "data/csv/CSVTableData.h"
#include "data/framework/DataTable.h"
#include "data/items/ItemKindType.h"
#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"

namespace game {

class ItemData;

// A recipe that makes a number of items of one kind and level into a reward, if it succeeds.
class ItemCombineData : public CSVTableData, public IData<std::string> {
public:
    // Which materials it takes, by whether they can be traded.
    GAME_NESTED_ENUM(TradeFilterType, All, Tradable, NotTradable)

    std::string id;
    Text rewardId;              // a RewardTable row
    float probability = 0;      // of success, from 0 to 1
    float probabilityBoost = 0; // the same with the boost item
    TexturePath icon;
    RewardType priceType = RewardType::None;
    int32_t price = 0;
    ItemKindType itemKind = ItemKindType::None;
    int32_t itemLevel = 0;
    int32_t materialNum = 0;
    TradeFilterType tradable = TradeFilterType::All;

    // An event's bonus rate raises the chance without the boost item by that share of it. It may be above 1.
    float CalcSuccessProb(bool useBoost, float bonusRate) const;
    bool IsValidMaterial(const ItemData& itemData) const;

    std::string GetId() const override { return id; }
    void SetId(std::string value) override { id = std::move(value); }
    bool cells(CSVCells& c) override;
    void sync(ISynchronizer& s) override;
};

class ItemCombineTable : public DataTable<ItemCombineData, std::string> {
public:
    static constexpr ItemType BoostItemType = ItemType{7816}; // Pray_MoreTime_1
};

} // namespace game
