/*
 * Draws one offer in a market list and passes on what the player does with it. Set stores the
 * offer, and DoInvalidate derives the rest from it: goods, price, time and which buttons are
 * there. Buying goes to the callback that the list has set, while cancelling and withdrawing look
 * for a parent ExchangeSchemaWidgetList_MyStatus and do nothing without one. A row may be given
 * another offer at any time, so answers that come later use the offer captured at the press, not
 * info.
 */
#include "client/store/market/ExchangeSchemaWidget.h"

#include "client/assets/text/LabelLocalFormat.h"
#include "client/store/market/ExchangeSchemaWidgetList_MyStatus.h"
#include "client/store/market/ExchangeWindow.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "messages/exchange/ExchangeOffers.h"
#include "state/market/Trading.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

AUTHORED(ExchangeSchemaWidget, WidgetBase, icon, tmp_name, tmp_price, tmp_remainTime, availableClasses,
         tmp_owned, waitingForSaleStarts, optional(Btn_Cancel), optional(Btn_Withdraw), optional(Btn_Buy))

void ExchangeSchemaWidget::onCreate() {
    onClick(Btn_Buy, [this] { OnBuy(); });
    onClick(Btn_Cancel, [this] { OnCancel(); });
    onClick(Btn_Withdraw, [this] { OnWithdraw(); });
}

void ExchangeSchemaWidget::Set(const Row& offer) {
    info = offer;
    DoInvalidate();
}

// --- What is seen ---

void ExchangeSchemaWidget::DoInvalidate() {
    if (!info) return;
    // Read once, so that the buttons and the time shown agree on whether the offer is on sale.
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const bool isMine = info->teamId == Session::teamId();
    const auto is = [this](ExchangeState state) { return info->state == static_cast<uint8_t>(state); };
    showGoods();
    tmp_price->setText(priceText(*info));
    showTime(now);
    // At most one of these two shows, since an offer has one state. His offer that ran out of time
    // while still in REGISTER is taken back with Btn_Cancel.
    EngineHelper::setActive(Btn_Cancel, isMine && (is(ExchangeState::REGISTER) || is(ExchangeState::CANCEL)));
    EngineHelper::setActive(Btn_Withdraw, isMine && is(ExchangeState::SOLD_OUT));
    offer(Btn_Buy, !isMine && Trading::isOnSale(*info, now), ExchangeWindow::needSubscription());
}

void ExchangeSchemaWidget::showGoods() {
    const ItemType type{info->itemType};
    const ItemData* const data = Data::GetItemData(type);
    // An itemUid of 0 marks goods that are counted: they show how many he owns, while a single
    // item shows the classes it is for.
    const bool isItem = info->itemUid != 0;
    icon->Set(info->GetBelong(0));
    tmp_name->setText(isItem ? ItemDescTool::BuildName(type, true)
                             : ItemDescTool::BuildItemNameWithCount(type, info->count));
    EngineHelper::setActive(availableClasses, isItem && data);
    if (isItem && data) availableClasses->Show(*data);
    EngineHelper::setActive(tmp_owned, !isItem);
    if (!isItem) tmp_owned->setParams({mine().inventory.countMaterial(info->itemType)});
}

// The price of one piece is cut to tenths, not rounded: 5 for 3 pieces gives 50 / 3 = 16 tenths,
// shown as (1.6), and 1000 for 4 gives 2500 tenths, shown as (250) without a fraction. Counts of 0
// and 1 return before the division.
std::string ExchangeSchemaWidget::priceText(const ExchangeSchema& offer) {
    const std::string all = GUIHelper::buildInt(offer.price, true);
    if (offer.count <= 1) return all;
    // Needs 64 bits, since ten times a price above 214,748,364 does not fit into a signed 32-bit
    // number.
    const int64_t tenths = int64_t{offer.price} * 10 / offer.count;
    const std::string fraction = tenths % 10 == 0 ? "" : "." + toText(tenths % 10);
    return format("{0}\n({1}{2})", all, GUIHelper::buildInt(tenths / 10, true), fraction);
}

void ExchangeSchemaWidget::showTime(uint32_t now) {
    const uint32_t start = Trading::startOf(*info);
    const bool isWaiting = Trading::isWaiting(*info, now), isOnSale = Trading::isOnSale(*info, now);
    // The mark is only for offers still in REGISTER; in other states the time label stays.
    const bool waits = isWaiting && info->state == static_cast<uint8_t>(ExchangeState::REGISTER);
    waitingForSaleStarts->setActive(waits);
    tmp_remainTime->object()->setActive(!waits);
    if (isWaiting || isOnSale) {
        UITimeUpdater::SetRemainTime(tmp_remainTime, isWaiting ? start : info->saleEndTime, isWaiting, false);
        // Asks for a redraw at the next change, just past the start or at the end of the sale, so
        // that the buttons follow without a new Set.
        InvalidateAt(isWaiting ? start + 1 : info->saleEndTime);
    } else {
        // Comes before the text, so that no countdown from before is left on the label.
        UITimeUpdater::Clear(tmp_remainTime);
        tmp_remainTime->setText(textOf("exchange", "expired"));
    }
}

// --- What the player does ---

void ExchangeSchemaWidget::OnBuy() {
    if (info && callback) callback(info);
}

static std::string nameOf(const ExchangeSchema& offer) {
    const auto item = std::dynamic_pointer_cast<ItemSchema>(offer.GetBelong(0));
    return item ? ItemDescTool::BuildNameWithStrengthen(*item)
                : ItemDescTool::BuildItemNameWithCount(ItemType{offer.itemType}, offer.count);
}

void ExchangeSchemaWidget::OnCancel() {
    // The offer is captured because the row may show another one when he answers, and self because
    // the row may be gone by then.
    const auto answered = [self = Ref(this), offer = info](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes || !self || ExchangeWindow::isClosed()) return;
        if (auto* const list = self->getParent<ExchangeSchemaWidgetList_MyStatus>())
            list->DoCancel(offer->Id);
    };
    MessageWindow::ShowYesNo("exchange.confirmtocancel", answered, {nameOf(*info)});
}

void ExchangeSchemaWidget::OnWithdraw() {
    auto* const list = getParent<ExchangeSchemaWidgetList_MyStatus>();
    if (!list || ExchangeWindow::isClosed()) return;
    // The callback uses only the captured offer and does not need the row. The fee is worked out
    // as the difference: a price of 1000 with 950 credited gives 50.
    list->DoWithdraw(info->Id, [offer = info](const NetMsg::Exchange_Withdraw::Result& reply) {
        const int64_t credited = RewardInfoUtil::GetCrystal(reply.reward.get());
        const auto number = [](int64_t value) { return GUIHelper::buildLong(value, true); };
        MessageWindow::ShowOk(
            "exchange.withdrawresult", {},
            {nameOf(*offer), number(offer->price), number(offer->price - credited), number(credited)});
    });
}

} // namespace game
