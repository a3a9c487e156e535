/*
 * Sells the goods of one trader for materials, a single piece at each purchase. DoInvalidate lists
 * the goods and makes sure that selected_ is one of them, then showChosen fills in price, name,
 * description, count and the state of the buy button. A click on a cell only changes selected_ and
 * asks for a redraw; OnBuy hands the chosen entry to DoBuy.
 */
#include "client/store/traders/CollectorShopWindow.h"

#include <algorithm>

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/cells/StoreTexts.h"
#include "client/store/rules/Purchase.h"
#include "client/store/rules/StoreHelper.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(CollectorShopWindow, ShopWindow, sellerName, rows<PriceWidget>(priceGrid), chosenName, chosenDesc,
         purchaseCount, Btn_Buy)

void CollectorShopWindow::onCreate() {
    ShopWindow::onCreate();
    onClick(Btn_Buy, [this] { OnBuy(); });
}

void CollectorShopWindow::Show(bool show) {
    ShopWindow::Show(show);
    // isActive() is asked after the base has run, so the tutorial starts only over a window that
    // is open.
    if (show && isActive() && talks()) TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_28);
}

void CollectorShopWindow::DoInvalidate() {
    if (!Seller()) return;
    sellerName->setText(Seller()->getName());
    const StoreHelper::Entries shown = goods();
    // A choice that is no longer among the goods is replaced by the first of them, or by null when
    // there are none.
    if (!std::ranges::count(shown, selected_)) selected_ = shown.empty() ? nullptr : shown.front();
    grid->SetData2<StoreListItem>(shown, [this](const StoreData* const& entry, StoreListItem& cell, bool) {
        cell.Set(*entry, entry == selected_, true);
        cell.callback = [this](const StoreData& chosen) {
            selected_ = &chosen;
            Invalidate();
        };
    });
    showChosen();
}

void CollectorShopWindow::showChosen() const {
    using Checker = ButtonHandler::Checker;
    // With nothing chosen, the empty list clears the price cells of the last choice.
    const auto wanted =
        selected_ ? selected_->priceInfo.GetPaymentMaterials() : List<StorePriceMaterialElem>();
    priceGrid->SetData2<PriceWidget>(*wanted, [](const StorePriceMaterialElem& each, PriceWidget& price,
                                                 bool) { price.SetHas(each.itemType, each.reqNum); });
    chosenName->setText(selected_ ? StoreDescTool::BuildName(*selected_) : "");
    chosenDesc->setText(selected_ ? ItemDescTool::BuildDesc(selected_->itemType) : "");
    if (!selected_) {
        purchaseCount->setText("");
        return GUIHelper::SetInteractable(Btn_Buy, false);
    }
    const auto count = StoreHelper::purchasedCount(*selected_);
    purchaseCount->setText(count.restricted ? StoreTexts::getBuyableString(*selected_, count, false)
                                            : textOf("store", "buyunlimit"));
    // Purchases still under way count too: with a limit of 5, 3 bought and 1 under way leave one,
    // while 3 and 2 leave none.
    const bool isLeft = !count.restricted || count.bought + count.purchasing < selected_->restrictLimit;
    GUIHelper::SetInteractable(Btn_Buy, Checker(selected_->priceInfo, 1),
                               Checker(isLeft, Toast::Key("collectorshop.limited")));
}

void CollectorShopWindow::OnBuy() {
    if (selected_) DoBuy(this, {*selected_});
}

} // namespace game
