/*
 * Runs the market window: two pages behind tabs, a line about the player's subscription, and
 * static helpers for other parts of the market. Show sets up the tabs once; after that
 * OnTabChanged leads to DoInvalidate, which activates the page of the selected tab and refreshes
 * the subscription line. Whether the player subscribes isn't stored here but worked out from the
 * store entry and the session's purchases at each call.
 */
#include "client/store/market/ExchangeWindow.h"

#include "client/assets/text/LabelLocalFormat.h"
#include "client/hud/MainUI.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/store/market/ExchangeMyStatusWindow.h"
#include "client/store/market/ExchangeSearchWindow.h"
#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "data/store/StoreTable.h"
#include "records/cash/UserPurchaseInfo.h"

namespace game {

AUTHORED(ExchangeWindow, WidgetWindow, Tab_Search, Tab_MyStatus, optional(Tab_History), search, myStatus,
         within(subscriptionPanel, subscriptionRemainTime))

// --- Subscriptions ---

static const std::string& subscriptionId() {
    return Data::LoadedTable<GameParameters>().exchange.subscriptionStoreId;
}

bool ExchangeWindow::IsSubscribing(uint32_t& endTime) {
    const StoreTable* const store = Data::StoreTable();
    // Null without a store table or a subscription id; StoreTable::IsSubscribing then has to
    // decide without an entry.
    const StoreData* const entry =
        store && !subscriptionId().empty() ? store->Get(subscriptionId()) : nullptr;
    const auto& purchases = Session::instance()->userPurchaseInfo;
    // A session without purchase information counts as one with an empty record.
    const auto [isSubscriber, end] = StoreTable::IsSubscribing(
        entry, mine(), purchases ? *purchases : UserPurchaseInfo(), TimeUtil::GetCurrentUSec());
    endTime = end;
    return isSubscriber;
}

bool ExchangeWindow::GoToStoreToSubscribe() {
    MessageWindow::ShowYesNo("subscribeitembuy", [](MessageWindowResultType answer) {
        if (answer == MessageWindowResultType::Yes) ButtonHandler::OnGoToShop(subscriptionId());
    });
    // Returned at once, before the player has answered; the shop opens later, and only on Yes.
    return true;
}

ButtonHandler::Checker ExchangeWindow::needSubscription() {
    uint32_t end = 0;
    // The state is read when the checker is made, so one kept for later wouldn't notice a
    // subscription bought or ended since.
    return ButtonHandler::Checker(IsSubscribing(end), Toast::Key("exchange.needsubscription"),
                                  GoToStoreToSubscribe);
}

void ExchangeWindow::showSubscription() {
    subscriptionPanel->setActive(!subscriptionId().empty());
    Label* const label = subscriptionRemainTime->label();
    uint32_t end = 0;
    if (IsSubscribing(end)) {
        UITimeUpdater::SetRemainTimeToEnd(label, end, true, false);
    } else {
        // Stopped before the default text is set, or the running countdown could write over it.
        UITimeUpdater::Stop(label);
        subscriptionRemainTime->setDefault();
    }
}

// --- For its parts ---

bool ExchangeWindow::isClosed() {
    return ContentLocks::get().isLock(ContentLockType::Exchange, true);
}

void ExchangeWindow::tell(const std::shared_ptr<IBelongItem>& thing) {
    auto* const window = WindowManager::get<ExchangeWindow>(false);
    ItemTooltip* const details = MainUI::instance ? MainUI::instance->itemTooltip.Get(true) : nullptr;
    // Nothing is shown unless both the market window and the main UI's tooltip are there.
    if (window && details) details->ShowItemWnd(thing, window->object());
}

// --- Its pages ---

void ExchangeWindow::Show(bool show) {
    if (show) {
        search->Show(false);
        myStatus->Show(false);
        // Filled on the first showing only, so a later one keeps the tab that was selected last.
        if (tabs_.tabs.empty()) {
            tabs_.init({Tab_Search, Tab_MyStatus, Tab_History});
            tabs_.OnTabChanged = [this](TabMenu&) { OnTabChanged(); };
            tabs_.setSelected(Tab_Search);
        }
        processViewTutorial();
    }
    WidgetWindow::Show(show);
}

void ExchangeWindow::OnTabChanged() {
    DoInvalidate();
    processViewTutorial();
}

void ExchangeWindow::DoInvalidate() {
    SetActiveChild(*search, Tab_Search->selected());
    SetActiveChild(*myStatus, Tab_MyStatus->selected());
    showSubscription();
}

void ExchangeWindow::processViewTutorial() {
    if (Tab_Search->selected()) TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_26);
    if (Tab_MyStatus->selected()) TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_27);
}

// The first call only closes the panel on which the player was about to offer something.
bool ExchangeWindow::Close() {
    if (myStatus->registering()) {
        myStatus->stopRegistering();
        // False tells the caller that the window is still open.
        return false;
    }
    return WidgetWindow::Close();
}

} // namespace game
