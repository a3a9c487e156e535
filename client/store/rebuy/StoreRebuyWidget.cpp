/*
 * Offers one store entry on two buttons, each with its own price label, and starts the purchase
 * from the button tapped. The click handlers keep a reference to storeData, so it has to outlive
 * them.
 */
#include "client/store/rebuy/StoreRebuyWidget.h"

#include "client/store/rules/Purchase.h"
#include "client/store/rules/StoreHelper.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(StoreRebuyWidget, IStoreRebuy, storeName, Btn_Confirm, Btn_Confirm2, price, price2)

void StoreRebuyWidget::Set(const StoreData& storeData) {
    StoreHelper::SetTitle(storeName, storeData);
    StoreHelper::SetBuyConfirmButtonAndPrices({price, Btn_Confirm}, {price2, Btn_Confirm2}, {}, storeData, 1);
    onClick(Btn_Confirm, [&storeData] { DoBuy(nullptr, {storeData}); });
    onClick(Btn_Confirm2, [&storeData] { DoBuy(nullptr, {storeData, 1, 1}); });
}

} // namespace game
