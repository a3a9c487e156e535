/*
 * Lets the player set a count and a price for chosen goods and puts them on the market. The page
 * calls Set and then Show; from there each change by the numpad runs DoInvalidate, which checks
 * the goods again, redraws the labels and decides whether Btn_Confirm may be pressed. OnConfirm
 * asks the player first, and registerNow sends the request after his Yes. Goods are either a
 * stack, offered by type and count, or a single item, offered by its ID.
 */
#include "client/store/market/ExchangeRegisterWidget.h"

#include <algorithm>

#include "client/store/market/ExchangeMyStatusWindow.h"
#include "client/store/market/ExchangeWindow.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "state/market/Trading.h"

namespace game {

using namespace NetMsg;

AUTHORED(ExchangeRegisterWidget, WidgetBase, icon, tmp_name, maxCount, count, price, Btn_count, Btn_price,
         Btn_Detail, Btn_Confirm, countSelected, priceSelected, numpad, totalPrice, avgMarketPrice,
         registerFee)

static const ExchangeParameters& rules() {
    return Data::LoadedTable<GameParameters>().exchange;
}

void ExchangeRegisterWidget::onCreate() {
    icon->callback = [this](ItemIconWidget&) { OnDetail(); };
    onClick(Btn_count, [this] { OnCount(); });
    onClick(Btn_price, [this] { OnPrice(); });
    onClick(Btn_Detail, [this] { OnDetail(); });
    onClick(Btn_Confirm, [this] { OnConfirm(); });
    object()->add<EnterKey>()->buttons = {Btn_Confirm};
}

// --- What he offers ---

void ExchangeRegisterWidget::Set(const Goods& goods, int32_t registeredCount, ExchangeMyStatusWindow* page) {
    belong_ = goods;
    registeredCount_ = registeredCount;
    page_ = page;
    // Nothing typed for the last goods may remain. A price of 0 fails the check in DoInvalidate
    // whenever minPrice is above 0, so he has to type one.
    count_ = 1;
    price_ = 0;
}

// The smaller of what he owns and what one offer may hold: with 30 owned and a maxMaterialNum of
// 20 it is 20. Needs belong_ to be set.
int32_t ExchangeRegisterWidget::getMaxCount() const {
    return std::min(mine().inventory.countMaterial(belong_->itemType()), rules().maxMaterialNum);
}

void ExchangeRegisterWidget::Show(bool show) {
    if (show) {
        EngineHelper::setActive(numpad, false);
        for (const auto& mark : {countSelected, priceSelected}) mark->setActive(false);
        // Wipes the average of the goods shown before, and stays if the market has none for these.
        avgMarketPrice->setText("-");
        askMarketPrice();
    }
    WidgetBase::Show(show);
}

void ExchangeRegisterWidget::askMarketPrice() {
    Exchange_GetMarketPrice request;
    request.itemType = ItemType{belong_->itemType()};
    fetch(this, request, [this](const Exchange_GetMarketPrice::Result& reply) {
        // The answer may come after other goods have been set, so its type has to match those
        // shown now. An average of 0 leaves the dash.
        if (static_cast<int32_t>(reply.itemType) != belong_->itemType() || reply.avgPrice == 0) return;
        GUIHelper::setInt(avgMarketPrice, reply.avgPrice, true);
    });
}

// Whether the player still has the thing and can sell it.
bool ExchangeRegisterWidget::isThere() const {
    if (belong_->isStackable()) return getMaxCount() > 0;
    const auto item = mine().inventory.findItem(belong_->ID());
    return item && Trading::isTradable(*item);
}

void ExchangeRegisterWidget::DoInvalidate() {
    if (!belong_) return;
    // The page calls this after each change of the inventory, so goods that are gone or no longer
    // tradable close the widget.
    if (!isThere()) return void(Close());
    // The stack may have shrunk since he typed: a count of 20 becomes 12 if only 12 are left.
    if (belong_->isStackable()) count_ = std::min(count_, getMaxCount());
    const ItemType type{belong_->itemType()};
    const bool isStack = belong_->isStackable();
    isStack ? icon->Set(type, true) : icon->Set(belong_);
    tmp_name->setText(ItemDescTool::BuildName(type, true));
    EngineHelper::setActive(maxCount, isStack);
    if (isStack) GUIHelper::setFormat2(maxCount, "/ {0}", GUIHelper::buildInt(getMaxCount(), true));
    GUIHelper::setInt(count, count_, true);
    for (Label* const each : {price.get(), totalPrice.get()}) GUIHelper::setInt(each, price_, true);
    const int64_t fee = Trading::GetRegisterFee(price_);
    GUIHelper::setLong(registerFee, fee, true);
    GUIHelper::SetInteractable(Btn_count, isStack);
    // Each requirement brings its own message: subscription, room for one more offer, gold for the
    // fee, lowest price, and at least one piece. With a limitCount of 10, 9 offers leave room for
    // another and 10 do not.
    GUIHelper::SetInteractable(
        Btn_Confirm, ExchangeWindow::needSubscription(),
        need(registeredCount_ < rules().limitCount, "exchange.register.full", {rules().limitCount}),
        ButtonHandler::Checker(RewardType::Gold, fee, Toast::KeyWithParam("exchange.register.fee", {fee}),
                               ButtonHandler::OnGoToShop_Gold),
        need(price_ >= rules().minPrice, "exchange.register.totalprice", {rules().minPrice}),
        ButtonHandler::Checker(count_ > 0, hint("exchange.register.count")));
}

// --- The keys ---

void ExchangeRegisterWidget::type(int32_t& number, int32_t most) {
    // The number is a reference to count_ or price_ itself, so comparing addresses tells which of
    // them is being typed.
    countSelected->setActive(&number == &count_);
    priceSelected->setActive(&number == &price_);
    EngineHelper::setActive(numpad->Btn_Max, &number == &count_); // nobody wants the highest price by a slip
    // Writes to the member behind the reference long after type has returned, so a local variable
    // must not be passed as number. The redraw keeps the fee and the button in step with what he
    // types.
    const auto changed = [this, &number](int64_t value) {
        number = static_cast<int32_t>(value);
        DoInvalidate();
    };
    numpad->Show(changed, {}, number, most);
}
void ExchangeRegisterWidget::OnCount() {
    type(count_, getMaxCount());
}
void ExchangeRegisterWidget::OnPrice() {
    type(price_, rules().maxPrice);
}

void ExchangeRegisterWidget::OnDetail() {
    if (belong_) ExchangeWindow::tell(belong_);
}

// --- The offer ---

std::string ExchangeRegisterWidget::nameOfGoods() const {
    // Only a single item has a strengthening to show; for the rest the count belongs to the name.
    if (const auto item = std::dynamic_pointer_cast<ItemSchema>(belong_))
        return ItemDescTool::BuildNameWithStrengthen(*item);
    return ItemDescTool::BuildItemNameWithCount(ItemType{belong_->itemType()}, count_);
}

void ExchangeRegisterWidget::OnConfirm() {
    if (ExchangeWindow::isClosed()) return;
    // He may answer late. A Yes counts only if the widget still exists, is shown, and holds the
    // same goods and count as when he was asked.
    const auto answered = [self = Ref(this), goods = belong_,
                           count = count_](MessageWindowResultType answer) {
        const bool isSame = self && self->isActive() && self->belong_ == goods && self->count_ == count;
        if (isSame && answer == MessageWindowResultType::Yes) self->registerNow();
    };
    MessageWindow::ShowYesNo("exchange.confirmtosell", answered,
                             {nameOfGoods(), GUIHelper::buildInt(price_, true),
                              GUIHelper::buildLong(Trading::GetRegisterFee(price_), true)});
}

void ExchangeRegisterWidget::registerNow() {
    Exchange_Register request;
    request.price = price_;
    if (belong_->isStackable()) {
        request.itemType = ItemType{belong_->itemType()};
        request.count = count_;
    } else {
        request.itemUid = belong_->ID();
    }
    // Runs when the offer is made or may have been made. The list is refreshed in either case, but
    // Close must not hit other goods that he has chosen meanwhile.
    const auto offered = [this, goods = belong_] {
        if (page_) page_->RefreshMyStatus();
        if (belong_ == goods) Close();
    };
    ask(
        this, request, [offered](const Exchange_Register::Result&) { offered(); },
        // Without an answer only his list tells whether it is offered. A second press could pay again.
        [offered](const ReqError& error) {
            // After other errors the widget stays open with what he has typed.
            if (error.errType == ReqError::Type::TimeOut) offered();
        });
}

} // namespace game
