// The market, as players see it.
#include "client/store/market/ExchangeMyStatusWindow.h"
#include "client/store/market/ExchangeSearchWindow.h"
#include "client/store/market/ExchangeWindow.h"
#include "client/ui/windows/Window.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "server/GameServer.h"
#include "server/subjects/store/Market.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/BothSides.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// The setup for both market tests: a rich team with goods to offer and the market window already
// open. The tests reach the panels through the market pointer, which is null until prepare has
// run.
class MarketLook : public PlayedScreen {
protected:
    ExchangeWindow* market = nullptr;

    void prepare() override {
        // Both copies of the team get the same gold, crystals and goods, so what the window offers
        // is also owned on the other side.
        for (TeamInfo* each : bothSides(play.player)) {
            each->team.gold = 1'234'567;
            each->addCrystal({Platform::Character, {}, 2500});
            each->inventory.addMaterial(itemNumber("WolfPelt"), 120);
            for (const char* thing : {"FineSword_B", "FineShield_A", "CopperRing", "FinePlateGloves"}) {
                // The id comes from the size of the bag before the item goes in, so successive
                // items get successive ids. Equal bags on both sides therefore lead to equal ids.
                const auto item = makeItem(thing, 900 + each->inventory.items.size());
                item->strengthen = 3;
                each->inventory.addItem(item);
            }
        }
        market = WindowManager::open<ExchangeWindow>();
    }
    // Two frames pass before the click, so that a control which has just been opened is drawn
    // first. The half second afterwards gives the click time to take effect before the next look.
    void tap(Component* control) {
        play.client.frames(2);
        play.client.click(control);
        play.client.wait(0.5f);
    }
};

TEST_F(MarketLook, ShowsWhatOthersSell) {
    ExchangeSearchWindow& search = *market->search;
    look("market");
    tap(search.searchOption->filterGrade->Btn_SearchOption);
    look("market-filter");
    tap(search.searchOption->filterGrade->Btn_Apply);
    tap(search.searchResults->grid->getFirst()->get<ExchangeSchemaWidget>()->Btn_Buy);
    look("market-buy");
    search.searchResults->detail->Close();
    // The tabs are collected once, in tree order, and used by position below: 2 for the parts, 0
    // to come back to the search.
    const auto tabs = search.tabs->object()->allInTree<TabMenu>();
    tap(tabs[2]);
    look("market-parts");
    tap(tabs[0]);
    look("market-search");
    search.searchItemType->input->setText("fine");
    look("market-names");
}

TEST_F(MarketLook, ShowsWhatThePlayerSells) {
    tap(market->Tab_MyStatus);
    look("market-own-empty");
    ExchangeMyStatusWindow& own = *market->myStatus;
    // Chooses the thing at a place in the grid and types its price on the number pad. The keys are
    // found by name, one character at a time, so "450" clicks the keys named 4, 5 and 0. It stops
    // before the confirmation, which lets the first offer be looked at halfway.
    const auto offer = [&](std::size_t at, const char* price) {
        tap(own.itemSelect->grid->Objs().at(at)->get<ItemIconWidget>());
        tap(own.registerWidget->Btn_price);
        for (const char* digit = price; *digit; ++digit)
            play.client.click(own.registerWidget->numpad->btnParents->find(std::string(1, *digit)));
    };
    const auto confirm = [&] {
        tap(own.registerWidget->Btn_Confirm);
        tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    };
    offer(0, "450");
    look("market-register");
    tap(own.registerWidget->Btn_Confirm);
    look("market-confirm");
    tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    offer(0, "1200");
    confirm();
    offer(0, "75");
    confirm();
    const auto& offers = own.list->exchanges();
    // The next lines index the first two offers, so the test must stop here if an offer is
    // missing.
    ASSERT_EQ(offers.size(), 3u);
    Market& stalls = Market::of(play.game.server);
    // The first offer is sold and the second gets an earlier start, both directly in the server's
    // market. The window learns of neither by this, hence the refresh before the look.
    stalls.sell(*stalls.find(offers[0]->Id));
    stalls.find(offers[1]->Id)->row->saleStartTime -= 3600;
    own.RefreshMyStatus();
    look("market-own");
    tap(own.list->grid->getFirst()->get<ExchangeSchemaWidget>()->Btn_Withdraw);
    look("market-collected");
}

} // namespace
} // namespace game
