#pragma once

#include <cstdint>

#include "data/framework/DataTable.h"
#include "data/framework/SyncObjectData.h"
#include "data/store/StoreMenuCategory.h"

namespace game {

// How the store shows one of its menus.
class StoreMenuData : public SyncObjectData<StoreMenuCategory> {
public:
    StoreMenuCategory id = StoreMenuCategory::None;
    int32_t order = 0;    // among the tabs
    int32_t listType = 0; // the layout of its list; menus without a row have layout 0

    StoreMenuCategory GetId() const override { return id; }
    void SetId(StoreMenuCategory value) override { id = value; }
    bool isValid() const override;
    void sync(ISynchronizer& s) override;
};

class StoreMenuTable : public DataTable<StoreMenuData, StoreMenuCategory> {};

namespace StoreMenuCategoryUtil {

bool IsCollectorShop(StoreMenuCategory menu);
// Also true for the shops of events, which NPCs keep.
bool IsNpcShop(StoreMenuCategory menu);
// Whether players are told of this menu when they look for where to get something.
bool IsAcquireableGlobal(StoreMenuCategory menu);

} // namespace StoreMenuCategoryUtil
} // namespace game
