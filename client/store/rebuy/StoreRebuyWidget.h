#pragma once

#include "client/store/results/StoreResultWindow.h"
#include "client/widgets/labels/PriceWidget.h"

namespace game {

// Sells an entry of the store once more, for either of its prices.
class StoreRebuyWidget : public IStoreRebuy {
public:
    Ref<Label> storeName;
    Ref<Button> Btn_Confirm, Btn_Confirm2;
    Ref<PriceWidget> price, price2;

    void Set(const StoreData& storeData) override;
    COMPONENT
};

} // namespace game
