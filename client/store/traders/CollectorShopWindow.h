#pragma once

#include "client/store/traders/ShopWindow.h"
#include "client/widgets/labels/PriceWidget.h"

namespace game {

// Somebody who gives things for what players have found, one at a time.
class CollectorShopWindow : public ShopWindow {
public:
    Ref<SmartGrid> priceGrid; // of PriceWidget: what he wants for the chosen thing
    Ref<Label> sellerName, chosenName, chosenDesc, purchaseCount;
    Ref<Button> Btn_Buy;

    void OnBuy();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    bool FilterError(const LobbyNpc& seller) const override { return !isTrader(seller); }

private:
    void showChosen() const;

    const StoreData* selected_ = nullptr;
};

} // namespace game
