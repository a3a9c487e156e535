/*
 * Lets the player into the shop of a trader who stays for a limited time, shows the stock that the
 * server sent and buys from it. The value of visit_ steers the window: Show asks to enter while
 * outside, and only a successful answer stores the stock and opens the window; Close asks to
 * leave, and left() then really closes it. apply replaces the whole stock in shopItems_, and
 * SetBuyableCount corrects one item after a purchase, so grid and detail window read their counts
 * from the same place.
 */
#include "client/store/traders/EventShopWindow.h"

#include <algorithm>

#include "client/answers/Unanswered.h"
#include "client/field/npcs/EventShopProxy.h"
#include "client/net/GameClient.h"
#include "client/store/StoreLockManager.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/rules/StoreHelper.h"
#include "client/ui/windows/Window.h"
#include "engine/ui/Presses.h"
#include "messages/eventshop/EventShopBuyItem.h"

namespace game {

AUTHORED(EventShopDetailWindow, ShopDetailWidget)
AUTHORED(EventShopWindow, ShopWindow, tmp_timeLeft, m_btnRefresh, refreshPrice)

using NetMsg::EventShop_BuyItem;
using NetMsg::EventShop_Enter;
using NetMsg::EventShop_Leave;
using NetMsg::EventShop_RefreshItemList;

// --- One of his goods ---

BuyItemResultType EventShopDetailWindow::buyableCount(const StoreData& data, int32_t& available) const {
    const BuyItemResultType result = ShopDetailWidget::buyableCount(data, available);
    if (result != BuyItemResultType::Ok) return result;
    // The entry's own limit narrows what the base allows: 10 from the base and a limit of 3 give
    // 3. A limit of 0 or less gives 0 and Restricted.
    available = std::min(available, std::max(data.restrictLimit, 0));
    return data.restrictLimit > 0 ? result : BuyItemResultType::Restricted;
}

void EventShopDetailWindow::OnBuy() {
    if (amount() <= 0) return;
    const Ref<EventShopWindow> window = dynamic_cast<EventShopWindow*>(&shop());
    EventShop_BuyItem request;
    request.shopType = window->ShopType();
    request.shopID = window->getParam<std::string>();
    request.storeId = data()->id;
    request.amount = amount();
    // The count that the client holds goes along with the amount, and the reply brings the new
    // one, which replaces it.
    request.selectableCount = window->GetBuyableCount(data()->id);
    const auto answered = [this, window](const EventShop_BuyItem::Result& reply) {
        // A refusal leaves the detail window open; only a success updates the stock and closes it.
        if (reply.result != BuyItemResultType::Ok) return StoreHelper::onError(reply.result);
        if (window) window->SetBuyableCount(reply.storeId.get(), reply.selectableCount);
        Close();
        Toast::ShowMsg(Toast::Key("store.buy_success"));
    };
    ask(this, request, answered, tellsIfLost(Toast::Key("store.unanswered")));
}

// --- He comes and goes ---

void EventShopWindow::onCreate() {
    ShopWindow::onCreate();
    onClick(m_btnRefresh, [this] { OnRefresh(); });
}

bool EventShopWindow::FilterError(const LobbyNpc& seller) const {
    return seller.npcPoint->npcType != NpcType::EventShop;
}

EventShopDefinition::ShopType EventShopWindow::ShopType() const {
    const auto* const seller = dynamic_cast<const EventShopProxy*>(Seller());
    // Without a seller, or with one of another kind, the cast gives null and the type is None.
    return seller && seller->EventShop() ? seller->EventShop()->Type() : EventShopDefinition::ShopType::None;
}

void EventShopWindow::Show(bool show) {
    // Hidden with all other windows, it has not left the last shop. Another one has to let the player in.
    if (show && visit_ == Visit::Inside && shop_ != getParam<std::string>()) visit_ = Visit::Outside;
    // Hiding, and showing again while inside, need no request. In all other cases the window stays
    // closed for now, and only a player who is Outside asks to enter, so repeated calls during
    // Entering or Leaving send nothing more.
    if (!show || visit_ == Visit::Inside) return ShopWindow::Show(show);
    const bool isThere = FindSeller();
    WidgetWindow::Close();
    if (isThere && visit_ == Visit::Outside) enter();
}

void EventShopWindow::enter() {
    // Set before the request goes out, so that another Show in the meantime does not ask a second
    // time.
    visit_ = Visit::Entering;
    shop_ = getParam<std::string>();
    // left() takes the filter away again, also after a refused entry, so each enter() has its
    // counterpart.
    if (GameClient::Instance) GameClient::Instance->addReceiveFilter(this);
    const auto refused = [this] {
        left();
        Toast::ShowMsg(Toast::Key("eventshop.enter_failure"));
    };
    const auto entered = [this, refused](const EventShop_Enter::Result& status) {
        if (!status.success) return refused();
        // Both the state and the stock have to be in place before the window is opened: Show would
        // ask to enter again if visit_ were not Inside.
        visit_ = Visit::Inside;
        apply(status);
        WindowManager::open<EventShopWindow>(false, param);
    };
    ask(this, toShop<EventShop_Enter>(), entered, [refused](const ReqError&) { refused(); });
}

// Leaves the shop. The window closes after any answer, and also without one.
bool EventShopWindow::Close() {
    // While a leave is under way this reports success without a second request. Outside or still
    // entering, there is nothing to tell the server and the base closes at once.
    if (visit_ != Visit::Inside) return visit_ == Visit::Leaving || ShopWindow::Close();
    visit_ = Visit::Leaving;
    const auto request = toShop<EventShop_Leave>();
    ask(
        this, request, [this](const EventShop_Leave::Result&) { left(); },
        [this](const ReqError&) { left(); });
    return true;
}

// The common end of a visit, reached by a refused entry, by a leave with or without an answer, and
// by OnMsg.
void EventShopWindow::left() {
    visit_ = Visit::Outside;
    if (GameClient::Instance) GameClient::Instance->removeReceiveFilter(this);
    ShopWindow::Close();
}

void EventShopWindow::OnMsg(const NetMsgResult& message) {
    // A leave result that comes through the filter ends the visit too, whether or not Close has
    // asked for it.
    if (dynamic_cast<const EventShop_Leave::Result*>(&message)) left();
}

// --- What he has ---

void EventShopWindow::apply(const NetMsg::EventShop_GetStatus::Result& status) {
    end_ = status.startTime + status.timeLeft;
    shopItems_ = status.shopItems;
    refreshCount_ = status.refreshCount;
}

void EventShopWindow::OnRefresh() {
    ask(this, toShop<EventShop_RefreshItemList>(), [this](const EventShop_RefreshItemList::Result& status) {
        if (!status.success) return Toast::ShowMsg(Toast::Key("eventshop.refresh_failure"));
        apply(status);
        // The new stock may lack the item that the detail window shows.
        detailWnd->Close();
        Presses::showsItself(*m_btnRefresh->object()); // it costs more now: no double tap may pay that
        Invalidate();
    });
}

// Taking the list as auto& lets the const getter and the setter share one search; the setter gets
// an iterator through which it can write.
static auto findItem(auto& items, std::string_view storeId) {
    return std::ranges::find(items, storeId, &EventShopDefinition::Item::storeId);
}
int32_t EventShopWindow::GetBuyableCount(std::string_view storeId) const {
    const auto found = findItem(shopItems_, storeId);
    return found == shopItems_.end() ? 0 : found->buyableCount;
}
void EventShopWindow::SetBuyableCount(std::string_view storeId, int32_t count) {
    const auto found = findItem(shopItems_, storeId);
    if (found != shopItems_.end()) found->buyableCount = count;
    Invalidate();
}

void EventShopWindow::DoInvalidate() {
    if (!Seller()) return;
    const int32_t cost = EventShopDefinition::GetCalcRefreshCrystalCost(refreshCount_);
    const bool canRefresh = refreshCount_ < EventShopDefinition::REFRESH_COUNT_MAX;
    // Once the refreshes are used up, the price is 0 and the button only explains itself.
    refreshPrice->Set(RewardType::Crystal, canRefresh ? cost : 0);
    GUIHelper::SetInteractable(m_btnRefresh, canRefresh, Toast::Key("eventshop.refresh_failed"));

    StoreHelper::Entries shown;
    for (const auto& item : shopItems_) {
        const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(item.storeId);
        // Items that the store table does not know, or that are locked, are left out. Those sold
        // out stay in the list, but cannot be chosen.
        if (entry && !StoreLockManager::isLock(item.storeId)) shown.push_back(entry);
    }
    const bool chosen = detailWnd->isActive();
    grid->SetData2<StoreListItem>(
        shown, [this, chosen](const StoreData* const& entry, StoreListItem& cell, bool) {
            cell.Set(*entry, chosen && detailWnd->data() == entry, true);
            const int32_t count = GetBuyableCount(entry->id);
            EngineHelper::setActive(cell.purchasedObj, false); // he tells it himself
            if (cell.tmp_extraDesc) {
                cell.tmp_extraDesc->setText(count > 0 ? textOf("eventshop", "left", {count})
                                                      : textOf("eventshop", "sold_out"));
            }
            GUIHelper::SetInteractable(cell.object(), count > 0, Toast::Key("eventshop.sold_out_message"));
            cell.callback = [this](const StoreData& data) {
                detailWnd->Set(*this, data);
                detailWnd->Show(true);
                Invalidate();
            };
        });
    if (chosen) detailWnd->DoInvalidate();
}

void EventShopWindow::onFrame() {
    ShopWindow::onFrame();
    const int64_t left = std::max<int64_t>(end_ - TimeUtil::GetCurrentUSec(), 0);
    // The text is written only when the second changes. As shownTime_ starts at -1 and left is at
    // least 0, the first frame writes it in any case.
    if (std::exchange(shownTime_, left) == left) return;
    // 7384 seconds give 2 hours, 3 minutes and 4 seconds.
    GUIHelper::setFormat(tmp_timeLeft, left / 3600 % 24, left / 60 % 60, left % 60);
}

} // namespace game
