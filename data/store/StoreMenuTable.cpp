/*
 * Sorts menus into shops by the numeric ranges of StoreMenuCategory and syncs the rows that
 * describe them. The place of a new enum value therefore decides its kind, whatever its name says.
 */
#include "data/store/StoreMenuTable.h"

#include "data/store/StoreData.h"
#include "sync/ISynchronizer.h"

namespace game {

bool StoreMenuData::isValid() const {
    return StoreData::IsAbleMenu(id);
}

void StoreMenuData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("order", order);
    s.sync("listType", listType);
}

bool StoreMenuCategoryUtil::IsCollectorShop(StoreMenuCategory menu) {
    return menu >= StoreMenuCategory::CollectorShopBegin && menu <= StoreMenuCategory::CollectorShopEnd;
}

bool StoreMenuCategoryUtil::IsNpcShop(StoreMenuCategory menu) {
    // The range runs from 13 to 111 and includes names such as CollectorShop_Xmas2023, which
    // IsCollectorShop, starting at 2000, does not match.
    return menu >= StoreMenuCategory::NpcShopBegin && menu <= StoreMenuCategory::NpcShop99;
}

bool StoreMenuCategoryUtil::IsAcquireableGlobal(StoreMenuCategory menu) {
    return !IsCollectorShop(menu) && !IsNpcShop(menu) && menu != StoreMenuCategory::PetWindowSummon &&
           menu != StoreMenuCategory::VehicleWindowSummon;
}

} // namespace game
