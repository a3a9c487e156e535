/*
 * Shows one store entry with its prices, amount and limits, and starts its purchase, its gift or
 * its list of chances. The entry arrives as the window's parameter and moves into data_ when the
 * window is shown; from then on DoInvalidate draws everything from data_ and amount_, again after
 * each typed amount. The entry is not owned, and closeFor knows it by its address. The static
 * methods look up the open window themselves, so that an answer to a purchase can still reach it,
 * or find it gone.
 */
#include "client/store/confirm/StoreConfirmWindow.h"

#include <algorithm>

#include "client/assets/text/LabelLocalFormat.h"
#include "client/assets/text/UITextLocal.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/store/InAppMgr.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/cells/StoreTexts.h"
#include "client/store/confirm/StoreGiftWidget.h"
#include "client/store/rules/Purchase.h"
#include "client/store/rules/StoreHelper.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/buttons/EnterKey.h"
#include "client/ui/messages/OpenTextWindow.h"
#include "client/ui/sliders/NumPad.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/labels/PriceWidget.h"
#include "core/settings/BuildSetting.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable_Market.h"
#include "messages/store/BuyItem.h"

namespace game {

AUTHORED(StoreConfirmWindow, ModalWindow, title, itemIcon, tmp_purchase, remainTime, amount, numPad,
         descLists, lineAutoDescOverMax, priceBtns, Btn_Confirm, Btn_Confirm2, Btn_SendGift, price, price2,
         priceGift, Btn_UnableIAP, unableIapMsg, optional(Btn_Show_List), Tab_SkipResultEffect,
         optional(objTxtContract), optional(objJpBtns), optional(Btn_JpLawPurchase), optional(Btn_JpLawTrade),
         optional(Btn_JpTradeInfo), optional(Btn_JpAgeUpdate), Btn_Close)

using EngineHelper::setActive;
using NetMsg::BuyItem;

// Goes by the id in the market table, whereas IsNumPadNeeded and checkContinueBuyAble go by the
// payment type.
static bool isForMoney(const StoreData& entry) {
    return Data::LoadedTable<StoreTable_Market>().isIap(entry.id);
}

// --- Its buttons ---

static void readsLaw(Button* button, const char* key) {
    // The handler keeps the bare pointer, so the key must live as long as the button; string
    // literals do. It names both title and file: "jp_lawtrade" opens jp_lawtrade.txt.
    onClick(button, [key] {
        OpenTextWindow::OpenTextFile(LocalStringMgr::getString("etcmsg", key, true),
                                     std::string(key) + ".txt");
    });
}

void StoreConfirmWindow::onCreate() {
    // These handlers read data_ and amount_ at the tap, so they serve whichever entry the window
    // shows by then.
    onClick(Btn_Confirm, [this] { DoConfirm(0); });
    onClick(Btn_Confirm2, [this] { DoConfirm(1); });
    onClick(Btn_SendGift, [this] { StoreGiftWidget::Show(*data_, 0, amount_); });
    onClick(Btn_Close, [this] { Close(); });
    object()->add<EnterKey>();
    leads(Btn_Show_List, {"StoreProbabilityWindow"}, [this] { leadTo({"StoreProbabilityWindow"}, data_); });
    onClick(Btn_UnableIAP, [] {
        // Asked again at the tap: if paying has become possible since the button was drawn, no
        // message appears.
        if (!InAppMgr::IsAbleInAppSystem()) MessageWindow::ShowOk(InAppMgr::getInitFailMsg_Popup());
    });
    // Either the Japanese buttons or the contract text is shown, not both.
    const bool isJapanese = BuildSetting::runtimeStage() == BuildStage::MAPLE;
    setActive(objJpBtns, isJapanese);
    setActive(objTxtContract, !isJapanese);
    readsLaw(Btn_JpLawPurchase, "jp_lawpurchase");
    readsLaw(Btn_JpLawTrade, "jp_lawtrade");
    readsLaw(Btn_JpTradeInfo, "jp_tradeinfo");
    onClick(Btn_JpAgeUpdate, [] { InAppMgr::ageWanted(); });
    if (Session::IsManager()) onClick(title, [this] { cheat(); });
}

// Buys it for testers, who have it at once.
void StoreConfirmWindow::cheat() {
    if (!cheatClick_.click()) return;
    NetMsg::CheatBuy request;
    request.storeId = data_->id;
    ask(this, request, [](const BuyItem::Result& reply) {
        StoreHelper::onBuyResult(reply, true);
        checkContinueBuyAble(reply.storeId.get());
    });
}

// --- The panel ---

void StoreConfirmWindow::Show(const StoreData& data, WidgetWindow* callerWnd) {
    const StoreData* const entry = &data;
    auto* const window = WindowManager::open<StoreConfirmWindow>(false, entry);
    // Set after opening, because Set clears the caller while the window is being shown.
    if (window) window->callerWnd_ = callerWnd;
}

void StoreConfirmWindow::Show(bool show) {
    const StoreData* const entry = show ? getParam<const StoreData*>() : nullptr;
    // The parameter is read before it is cleared. Showing the window again without one leaves the
    // last entry in data_.
    clearParam();
    if (entry) Set(*entry);
    ModalWindow::Show(show);
}

// Finds the window also when it lies above all others.
StoreConfirmWindow* StoreConfirmWindow::opened() {
    for (auto* const each : {WindowManager::getOverlay<StoreConfirmWindow>(false),
                             WindowManager::get<StoreConfirmWindow>(false)}) {
        // A window that exists but is hidden does not count as open.
        if (each && each->isActive()) return each;
    }
    return nullptr;
}
void StoreConfirmWindow::CloseWnd() {
    if (auto* const window = opened()) window->Close();
}
void StoreConfirmWindow::closeFor(const StoreData& data) {
    auto* const window = opened();
    if (window && window->data_ == &data) window->Close();
}

void StoreConfirmWindow::Set(const StoreData& data) {
    data_ = &data;
    callerWnd_ = nullptr;
    amount_ = 1;
    const bool hasList = Data::LoadedTable<RewardTable>().Get(data.rewardId1) ||
                         data.pointType != RewardType::None || data.itemType != ItemType::None;
    setActive(Btn_Show_List, hasList);
    // The pad ends at the smaller of two limits: with 10 allowed per purchase and enough gold for
    // 4, it ends at 4. Without the pad, amount_ stays 1.
    if (setActive(numPad, IsNumPadNeeded(data))) {
        const auto changed = [this](int64_t value) {
            amount_ = static_cast<int32_t>(value);
            InvalidateNow();
        };
        numPad->Show(changed, {}, amount_, std::min(data.maxAmountPerBuy, CalcBuyableAmount(data)));
    }
    // Who types how many need not reach for the mouse, unless he has to choose the price, too.
    auto& answers = object()->get<EnterKey>()->buttons;
    // The window serves one entry after another, so the button of the last one has to go first.
    answers.clear();
    if (IsNumPadNeeded(data) && data.priceInfo2.paymentType == RewardType::None) answers = {Btn_Confirm};
}

bool StoreConfirmWindow::IsNumPadNeeded(const StoreData& storeData) {
    // An amount can be typed only for an entry that is not paid in Cash, has no restriction and
    // allows more than one per purchase.
    return storeData.priceInfo.paymentType != RewardType::Cash &&
           storeData.restrictType == StoreRestrictType::None && storeData.maxAmountPerBuy > 1;
}

int32_t StoreConfirmWindow::CalcBuyableAmount(const StoreData& data) {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto count = [&](const StorePriceInfo& price) {
        // A price that is absent or zero counts as 1, and so does any price while there is no
        // team. An entry with a single price therefore does not come below 1.
        return team && price.paymentType != RewardType::None && price.price != 0 ? price.Check(*team) : 1;
    };
    // The better of both prices counts: enough for 3 by one and 7 by the other gives 7, although
    // the first would not cover that many.
    return std::max(count(data.priceInfo), count(data.priceInfo2));
}

// Whether the sale has ended while the player was looking at it.
static bool isOver(const StoreData& entry) {
    const DateTimeOffset now = TimeUtil::Now().toLocal();
    // An entry without an end is never over. With an end, a time before its start counts as over,
    // too.
    return entry.periodEnd.present() && !PeriodDateTime::IsBetween(now, entry.periodStart, entry.periodEnd);
}

void StoreConfirmWindow::DoInvalidate() {
    if (!data_) return void(Close());
    // Tested at each drawing. showLimit orders one for just after the end, so the panel also
    // closes when the player does nothing.
    if (isOver(*data_)) {
        Toast::ShowMsg(Toast::Key("errormsgs", "store.nooffer"));
        return void(Close());
    }
    StoreHelper::SetTitle(title, *data_);
    StoreListItem::showAsIcon(*data_, *itemIcon);
    if (setActive(amount, IsNumPadNeeded(*data_))) amount->setParams({GUIHelper::buildInt(amount_, true)});
    showButtons();
    showDescs();
    showLimit();
    showArrival();
    // The window behind is redrawn along with this one while it is open.
    if (callerWnd_ && callerWnd_->isActive()) callerWnd_->Invalidate();
}

void StoreConfirmWindow::showButtons() {
    // Stands in for all price buttons at once: an entry sold for money cannot be bought while the
    // payment system is unavailable.
    const bool isUnable = isForMoney(*data_) && !InAppMgr::IsAbleInAppSystem();
    setActive(priceBtns, !isUnable);
    if (setActive(Btn_UnableIAP, isUnable)) {
        unableIapMsg->setText(InAppMgr::getInitFailMsg_Short());
    } else {
        StoreHelper::SetBuyConfirmButtonAndPrices({price, Btn_Confirm}, {price2, Btn_Confirm2},
                                                  {priceGift, Btn_SendGift}, *data_, amount_);
        // Has to follow the call above, whose state for the buttons it replaces. With 0 typed, all
        // three refuse and ask for an amount.
        if (amount_ < 1 && CalcBuyableAmount(*data_) > 0) // else it would tell him that he is short of gold
            for (Button* const each : {Btn_Confirm.get(), Btn_Confirm2.get(), Btn_SendGift.get()})
                GUIHelper::SetInteractable(each, ButtonHandler::Checker(false, hint("store.howmany")));
    }
}

void StoreConfirmWindow::showDescs() {
    const auto lines = StoreDescTool::BuildDescLines(*data_);
    const std::size_t room = descLists.size();
    // When the lines do not fit, the last label is given up for the count of the rest: 8 lines in
    // 5 labels show 4 and announce 4 more, while 5 lines fit exactly.
    const std::size_t shown = lines.size() > room ? room - 1 : lines.size();
    for (std::size_t i = 0; i < room; ++i) {
        if (setActive(descLists[i], i < shown)) descLists[i]->setText(lines[i]);
    }
    if (setActive(lineAutoDescOverMax, lines.size() > shown))
        lineAutoDescOverMax->setParams({static_cast<int32_t>(lines.size() - shown)});
}

void StoreConfirmWindow::showLimit() {
    const StoreTable::PurchasedCount count = StoreHelper::purchasedCount(*data_);
    tmp_purchase->setText(count.restricted ? StoreTexts::getBuyableString(*data_, count, false)
                                           : textOf("store", "buyunlimit"));
    // An updater left by an earlier entry would go on writing to the label, so it is removed when
    // this one has no end.
    if (!setActive(remainTime, data_->periodEnd.present())) return UITimeUpdater::Clear(remainTime);
    const DateTimeOffset now = TimeUtil::Now().toLocal();
    const DateTimeOffset end = PeriodDateTime::GetAbsDate(data_->periodEnd, now, false);
    // The label and the end are copied, so the countdown does not depend on data_.
    UITimeUpdater::SetCustomUpdater(
        remainTime, [label = remainTime, end] { label->setText(StoreTexts::getPeriodTimeString(end)); });
    // One second past the end, so that isOver holds by then and the drawing closes the window.
    InvalidateAtTick(end.utcTicks() + DateTimeOffset::ticksPerSecond);
}

// What is paid for with money has to be collected.
void StoreConfirmWindow::showArrival() {
    // The contract text is optional in the layout, hence both tests for null.
    auto* const text = objTxtContract ? objTxtContract->get<UITextLocal>() : nullptr;
    if (!text) return;
    text->stringKey = isForMoney(*data_) ? "store@contract.money" : "store@contract";
    text->refreshUIText();
}

// --- The purchase ---

// What comes with an effect is seen over the store. The panel goes for it before the answer, and also when
// the purchase is refused at once. Who skips the effect buys on.
void StoreConfirmWindow::DoConfirm(int32_t priceIdx) {
    const bool skips = Tab_SkipResultEffect->selected();
    // Taken before the purchase, so that the test after it still concerns the entry that was
    // bought, even if the window has moved on to another.
    const StoreData& entry = *data_;
    // While he must wait, nothing is sent and the panel stays open.
    if (mustWaitToBuy(entry, priceIdx)) return;
    DoBuy(this, {entry, amount_, priceIdx, 0, skips});
    if (!skips && (entry.resultEff || entry.showPackageResultEff())) Close();
}

void StoreConfirmWindow::checkContinueBuyAble(std::string_view storeId) {
    StoreConfirmWindow* const window = opened();
    // The answer names the entry by id. If the player has opened another one meanwhile, that one
    // is left alone.
    if (!window || !window->data_ || window->data_->id != storeId) return;
    const bool isMoney = window->data_->priceInfo.paymentType == RewardType::Cash;
    // Closes only for an entry paid in Cash that CheckRestrict does not let him buy again; others
    // stay open for the next purchase.
    if (isMoney && !InAppMgr::CheckRestrict(*window->data_)) window->Close();
}

} // namespace game
