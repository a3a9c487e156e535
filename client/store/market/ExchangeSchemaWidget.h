#pragma once

#include <functional>
#include <memory>

#include "client/inventory/details/ItemAvailableClassesWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "records/exchange/ExchangeSchema.h"

namespace game {

class LabelLocalFormat;

// One offer of the market in a list, with what the player can do about it: buy it, or take back or collect
// his own.
class ExchangeSchemaWidget : public WidgetBase {
public:
    using Row = std::shared_ptr<ExchangeSchema>;

    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_name, tmp_price, tmp_remainTime;
    Ref<ItemAvailableClassesWidget> availableClasses;
    Ref<LabelLocalFormat> tmp_owned;               // how many of a material he has
    Ref<SceneObject> waitingForSaleStarts;         // a new offer cannot be bought yet
    Ref<Button> Btn_Cancel, Btn_Withdraw, Btn_Buy; // a list has those that it needs
    std::function<void(const Row&)> callback;      // he wants to buy it

    Row info;

    void Set(const Row& offer);

    // "1,000" or, for 3 pieces, also "(333.3)" below it.
    static std::string priceText(const ExchangeSchema& offer);

    void OnBuy();
    void OnCancel();
    void OnWithdraw();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showGoods();
    void showTime(uint32_t now);
};

} // namespace game
