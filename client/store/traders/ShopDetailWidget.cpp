/*
 * Shows one entry of a shop's list and works out how many of it the player can buy at once. Set
 * stores the shop and the entry and fills in icon and name; DoInvalidate then asks buyableCount
 * for the most he can have and fits slider, price and buy button to it. Moving the slider rewrites
 * the price, while the purchase itself is left to the subclass's OnBuy.
 */
#include "client/store/traders/ShopDetailWidget.h"

#include <algorithm>

#include "client/net/stores/PurchaseRules.h"
#include "client/store/traders/ShopWindow.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(ShopDetailWidget, WidgetBase, itemIcon, itemname, optional(itemdesc), countSlider, priceWidget,
         btnBuy, btnCancel)

void ShopDetailWidget::onCreate() {
    onClick(btnBuy, [this] { OnBuy(); });
    onClick(btnCancel, [this] { Close(); });
    countSlider->onValueChanged = [this](int64_t value) { onSliderChange(value); };
}

void ShopDetailWidget::Set(ShopWindow& shopWin, const StoreData& data) {
    // shop() relies on this being set. Of the entry only a pointer is kept, so it has to outlive
    // its display here.
    shopWin_ = &shopWin;
    storeData_ = &data;
    countSlider->setValue(1);
    showIcon();
    const std::string name = data.itemType != ItemType::None ? ItemDescTool::BuildName(data.itemType, true)
                             : data.pointType != RewardType::None
                                 ? StoreDescTool::BuildPointName(data.pointType)
                                 : StoreDescTool::BuildName(data);
    itemname->setText(name);
    if (itemdesc) itemdesc->setText(name);
}

void ShopDetailWidget::showIcon() const {
    const StoreData& data = *storeData_;
    // A single piece is passed as 0, other sums as they are: 1 + 0 gives 0, 10 + 2 gives 12.
    const int32_t sum = data.count1 + data.count2, count = sum == 1 ? 0 : sum;
    if (!data.img.isEmpty()) {
        itemIcon->SetWithVarient(data.img, Session::instance()->raceTypeVarient, count);
    } else if (data.itemType != ItemType::None) {
        itemIcon->Set(data.itemType, count, true);
    } else if (data.pointType != RewardType::None) {
        itemIcon->SetPoint(data.pointType, data.pointCount);
    }
}

// --- How many ---

BuyItemResultType ShopDetailWidget::buyableCount(const StoreData& data, int32_t& available) const {
    using enum BuyItemResultType;
    constexpr RewardType sold[] = {RewardType::Gold, RewardType::Crystal, RewardType::Topaz,
                                   RewardType::ArenaPoint, RewardType::Material};
    const StorePriceInfo& price = data.priceInfo;
    available = 0;
    // Ok with 0 available still blocks the button, since DoInvalidate wants both Ok and a count
    // above 0.
    if (price.paymentType == RewardType::Cash || price.price < 0) return Ok; // not here
    if (price.price > 0) {
        if (!std::ranges::count(sold, price.paymentType)) return InvalidPaymentType;
        const BuyItemResultType lacking = StoreHelper::check(price, 1);
        if (lacking != Ok) return lacking;
    }
    const bool comesOnce = price.price == 0 || data.category == StoreCategory::CraftRecipe;
    available = comesOnce ? 1 : price.Check(mine());
    // The smallest cap wins: with money for 7, a limit that leaves 5 and a maxAmountPerBuy of 3,
    // the result is 3. A negative remainder counts as 0, and a maxAmountPerBuy of 0 sets no cap.
    available = std::min(available, std::max(StoreHelper::GetPurchasableCountByLimit(data), 0));
    if (data.maxAmountPerBuy > 0) available = std::min(available, data.maxAmountPerBuy);
    return Ok;
}

// What the player has chosen stays, as far as he can have it.
void ShopDetailWidget::DoInvalidate() {
    if (!storeData_) return;
    int32_t available = 0;
    const BuyItemResultType result = buyableCount(*storeData_, available);
    const bool isPossible = result == BuyItemResultType::Ok && available > 0;
    countSlider->setRange(isPossible ? 1 : 0, isPossible ? available : 0);
    countSlider->setValue(isPossible ? std::max<int64_t>(countSlider->value(), 1) : 0);
    // Even when he can buy none, the price of one is shown.
    priceWidget->Set(storeData_->priceInfo, std::max(amount(), 1));
    using Checker = ButtonHandler::Checker;
    const bool isPaid = storeData_->priceInfo.price > 0 && result != BuyItemResultType::Restricted;
    // For free or Restricted entries the payment check passes outright, so that isPossible alone
    // decides.
    const Checker canPay = isPaid ? Checker(storeData_->priceInfo, 1) : Checker(true);
    GUIHelper::SetInteractable(btnBuy, canPay, Checker(isPossible, Toast::Key("store.restricted")));
}

void ShopDetailWidget::onSliderChange(int64_t value) const {
    if (storeData_ && value > 0) priceWidget->Set(storeData_->priceInfo, static_cast<int32_t>(value));
}

} // namespace game
