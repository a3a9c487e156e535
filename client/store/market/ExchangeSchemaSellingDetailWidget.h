#pragma once

#include <functional>
#include <memory>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "records/exchange/ExchangeSchema.h"

namespace game {

// An offer that the player may buy, over the list from which he has chosen it.
class ExchangeSchemaSellingDetailWidget : public WidgetBase {
public:
    using Row = std::shared_ptr<ExchangeSchema>;
    using OnBought = std::function<void(const Row&, bool isSure)>;

    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_name, tmp_totalPrice, tmp_remainTime;
    Ref<Label> count, price; // the price, that of all pieces, may be absent
    Ref<Button> Btn_Detail, Btn_Buy;

    // The handler hears when it is gone from the market, whoever has bought it. Without an answer nobody is
    // sure.
    void Set(const Row& offer, OnBought bought);
    const Row& info() const { return info_; }

    void OnDetail();
    void OnBuy();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    Row info_;
    OnBought onBought_;
};

} // namespace game
