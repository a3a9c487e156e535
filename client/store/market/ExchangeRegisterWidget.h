#pragma once

#include <memory>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/sliders/NumPad.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ExchangeMyStatusWindow;

// The player offers a thing on the market: how many of it, and for how much.
class ExchangeRegisterWidget : public WidgetBase {
public:
    using Goods = std::shared_ptr<IBelongItem>;

    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_name, maxCount; // the latter for what stacks
    Ref<Label> count, price;       // the price is that of all together
    Ref<Button> Btn_count, Btn_price, Btn_Detail, Btn_Confirm;
    Ref<SceneObject> countSelected, priceSelected; // mark what the keys change
    Ref<NumPad> numpad;
    Ref<Label> totalPrice, avgMarketPrice, registerFee;

    // Shows what is to be sold: of a stack so many to begin with.
    void Set(const Goods& goods, int32_t registeredCount, ExchangeMyStatusWindow* page);

    int32_t GetPrice() const { return price_; }
    int32_t GetCount() const { return count_; }
    int32_t getMaxCount() const;

    void OnCount();
    void OnPrice();
    void OnDetail();
    void OnConfirm();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    bool isThere() const;
    void type(int32_t& number, int32_t most);
    void askMarketPrice();
    std::string nameOfGoods() const;
    void registerNow();

    Goods belong_;
    int32_t registeredCount_ = 0; // offers that he has already
    Ref<ExchangeMyStatusWindow> page_;
    int32_t count_ = 1, price_ = 0;
};

} // namespace game
