/*
 * Shows one offer in detail and sends the request to buy it. Set stores the offer together with a
 * handler, and OnBuy tells that handler whether the offer is surely gone or only perhaps. The
 * player may move on to another offer before the answer comes, so the callbacks work with the
 * offer and handler captured at the press, not with info_ and onBought_.
 */
#include "client/store/market/ExchangeSchemaSellingDetailWidget.h"

#include "client/store/market/ExchangeWindow.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "messages/base/ServerError.h"
#include "messages/exchange/ExchangeSearch.h"

namespace game {

using NetMsg::Exchange_Buy;

AUTHORED(ExchangeSchemaSellingDetailWidget, WidgetBase, icon, tmp_name, tmp_totalPrice, tmp_remainTime, count,
         optional(price), Btn_Detail, Btn_Buy)

void ExchangeSchemaSellingDetailWidget::onCreate() {
    icon->callback = [this](ItemIconWidget&) { OnDetail(); };
    onClick(Btn_Detail, [this] { OnDetail(); });
    onClick(Btn_Buy, [this] { OnBuy(); });
}

void ExchangeSchemaSellingDetailWidget::Set(const Row& offer, OnBought bought) {
    info_ = offer;
    onBought_ = std::move(bought);
    DoInvalidate();
}

void ExchangeSchemaSellingDetailWidget::DoInvalidate() {
    if (!info_) return;
    icon->Set(info_->GetBelong(0));
    tmp_name->setText(ItemDescTool::BuildNameWithStrengthen(ItemType{info_->itemType}, info_->strengthen));
    GUIHelper::setText(count, info_->count == 0 ? "-" : GUIHelper::buildInt(info_->count, true));
    for (Label* const each : {price.get(), tmp_totalPrice.get()}) GUIHelper::setInt(each, info_->price, true);
    UITimeUpdater::SetRemainTimeToEnd(tmp_remainTime, info_->saleEndTime, false, false);
    GUIHelper::SetInteractable(
        Btn_Buy, ButtonHandler::Checker(RewardType::Crystal, info_->price, Toast::Key("insufficient_crystal"),
                                        ButtonHandler::OnGoToShop_Crystal));
}

void ExchangeSchemaSellingDetailWidget::OnDetail() {
    if (info_) ExchangeWindow::tell(info_->GetBelong(0));
}

void ExchangeSchemaSellingDetailWidget::OnBuy() {
    if (!info_ || ExchangeWindow::isClosed()) return;
    Exchange_Buy request;
    request.exchangeUid = info_->Id;
    // Removes the offer from the list, even if the player is looking at another one by then.
    const auto tell = [self = Ref(this), offer = info_, onBought = onBought_](bool isSure) {
        if (self && onBought) onBought(offer, isSure);
    };
    const auto gone = [self = Ref(this), offer = info_, tell] {
        // Closes only if this offer is still the one shown; the handler is told even if it is not.
        if (self && self->info_ == offer) self->Close();
        tell(true);
    };
    // The request is given to the WindowManager, and its callbacks hold the widget only by Ref, so
    // they do not need it to exist still. The name is copied now, as the label may show another
    // offer by then.
    ask(
        WindowManager::instance(), request,
        [gone, name = tmp_name->text](const Exchange_Buy::Result&) {
            Toast::ShowMsg(hint(Toast::KeyWithParam("exchange.bought", {name})));
            gone();
        },
        [gone, tell](const ReqError& error) {
            constexpr std::string_view sold = "eWRAP_QUERY_RESULT_FAIL_EXCHANGE_SOLD_ITEM";
            if (error.errType == ReqError::Type::TimeOut) tell(false); // he may try again
            // Sold already, be it to another player or by an earlier try that got no answer:
            // handled like a purchase, but without the toast.
            if (error.serverError && error.serverError->msg == sold) gone();
        });
}

} // namespace game
