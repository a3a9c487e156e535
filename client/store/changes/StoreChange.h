#pragma once

#include "client/store/StoreLockManager.h"
#include "client/store/rules/StoreHelper.h"
#include "client/ui/windows/Window.h"

namespace game {

// Whether the player may buy a change of his character for that price. Tells him why not.
inline bool mayBuyChange(const StoreData& entry, int32_t priceIdx) {
    const StorePriceInfo& price = entry.GetPrice(priceIdx);
    const BuyItemResultType lacking = StoreHelper::check(price, 1);
    if (lacking != BuyItemResultType::Ok) {
        StoreHelper::onError(lacking, &price);
        return false;
    }
    const bool isClosed = StoreLockManager::isLock(entry.id) || StoreLockManager::isDisable(entry.id);
    if (isClosed) MessageWindow::ShowOk("storelock.locked");
    return !isClosed;
}

} // namespace game
