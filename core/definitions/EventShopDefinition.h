#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "core/generic/Enum.h"

// The rules of the event shops.
namespace game::EventShopDefinition {

GAME_ENUM(ShopType, None, ManagerProduct, MonsterReward)

constexpr int32_t REFRESH_COUNT_MAX = 3;
constexpr int32_t ITEM_BUYABLE_COUNT = 3;
constexpr int32_t ITEM_LIST_MAX = 30;
constexpr int32_t ITEM_PICK_MAX = 10;
constexpr int32_t STORE_DESTROY_TIME = 3600; // seconds
constexpr const char* DAILY_RESET_TIME_NAME = "event_shop_daily_reset_time";
constexpr int32_t DAILY_RESET_TIME_HOURS = 0;

// The crystals that the next refresh costs after so many. The largest int32 when there is no further one.
constexpr int32_t GetCalcRefreshCrystalCost(int32_t count) {
    const bool possible = count >= 0 && count < REFRESH_COUNT_MAX;
    return possible ? count * 100 : std::numeric_limits<int32_t>::max();
}

// One of the goods of a shop.
struct Item {
    std::string storeId; // its store entry
    int32_t buyableCount = ITEM_BUYABLE_COUNT;

    bool IsValid() const { return !storeId.empty(); }
    bool Usable() const { return buyableCount > 0; }
    bool HaveBought() const { return buyableCount < ITEM_BUYABLE_COUNT; }

    // "storeId=potion, buyableCount=3"
    std::string ToString() const;
};

} // namespace game::EventShopDefinition
