/*
 * Plays the market from both ends: two players with a client each offer, find, buy, cancel and
 * collect things on one server. play() makes one of them current and opens the window for that
 * player. Clicks that ask the server something are followed by settle(), which waits until the
 * search list and the player's own list have stopped refreshing, so that what is read next is the
 * new state. Some tests put their own answer in place of the server's for one type of request, and
 * an empty function brings the usual answer back.
 */
#include "client/store/market/ExchangeWindow.h"

#include <gmock/gmock.h>

#include "client/store/market/ExchangeMyStatusWindow.h"
#include "client/store/market/ExchangeSearchWindow.h"
#include "client/ui/lock/CustomRaycaster.h"
#include "client/ui/windows/CloseBtn.h"
#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "data/rewards/CashPurchaseInfo.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/subjects/store/Market.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;

// Two players who have a client each, and one pair of hands.
class ExchangeWindowTest : public PlayedBag {
protected:
    TestPlayer buyer{game, "Mira", "DarkWizard", 12};
    ExchangeWindow* window = nullptr;

    ExchangeWindowTest() {
        // No request brings these gifts, so they are put into both copies of each team, the
        // client's and the server's. The seller needs gold for the fee, the buyer crystals for the
        // price.
        for (TeamInfo* each : bothSides(player)) each->team.gold = 1'000'000;
        for (TeamInfo* each : bothSides(buyer)) each->addCrystal({Platform::Character, {}, 1000});
        play(player);
    }

    void play(TestPlayer& who) {
        // The old window closes while its own client is still the current one. Were the instance
        // changed first, the closing window would work with the other player's client and team.
        if (window) window->Close();
        client.frames(2);
        GameClient::Instance = &who.client;
        Session::init().setTeamInfo(who.team, nullptr, nullptr, {}, nullptr);
        window = WindowManager::open<ExchangeWindow>();
        settle();
    }
    void settle() const {
        const auto& found = *window->search->searchResults;
        const auto& own = *window->myStatus->list;
        // The frames before the wait let a click start its request; otherwise neither list would
        // be refreshing yet and the wait would end at once. Those after it let the rows take up
        // the answer.
        client.frames(2);
        EXPECT_TRUE(TestPlayer::soon([&] { return !found.isRefreshing() && !own.isRefreshing(); }));
        client.frames(2);
    }
    void tap(Component* control) {
        click(control);
        settle();
    }
    void answerYes() {
        client.frames(2);
        client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
        // The lock on clicks is lifted when the request is over. A click made before that would be
        // lost.
        TestPlayer::soon([] { return !CustomRaycaster::IsLocked(); });
        settle();
    }
    void type(const std::string& digits) {
        const NumPad& keys = *window->myStatus->registerWidget->numpad;
        client.frames(1); // it may have come up just now
        // The keys are found by name, and each is named after its digit: "200" clicks the child
        // "2" once and the child "0" twice.
        for (const char digit : digits) client.click(keys.btnParents->find(std::string(1, digit)));
    }
    void choose(const char* thing) {
        client.frames(2);
        for (SceneObject* each : window->myStatus->itemSelect->grid->Objs()) {
            auto* const icon = each->get<ItemIconWidget>();
            // Hidden cells are passed over. The first visible match is clicked and ends the
            // search; without a match the failure is noted and the test goes on.
            if (each->active() && icon->itemType() == itemType(thing)) return client.click(icon);
        }
        ADD_FAILURE() << thing;
    }
    // Offers a thing on the market, from the bag of whoever plays.
    void sell(const char* thing, const std::string& price) {
        tap(window->Tab_MyStatus);
        choose(thing);
        client.frames(2);
        // Digits go to the field that was clicked last, so the price has to be chosen before it is
        // typed.
        client.click(window->myStatus->registerWidget->Btn_price);
        type(price);
        client.frames(1);
        client.click(window->myStatus->registerWidget->Btn_Confirm);
        answerYes();
    }
    static ExchangeSchemaWidget& row(const ExchangeSchemaWidgetList& list, std::size_t at = 0) {
        return *list.grid->Objs().at(at)->get<ExchangeSchemaWidget>();
    }
    std::vector<int32_t> prices() const {
        std::vector<int32_t> all;
        for (const auto& each : window->search->searchResults->exchanges()) all.push_back(each->price);
        return all;
    }
    template <class Tabs>
    void tapTab(const Tabs& tabs, const char* name) {
        client.frames(2);
        // The type of tabs is known only when the template is used, so the word template must
        // stand before allInTree for the line to parse.
        for (TabMenu* tab : tabs->object()->template allInTree<TabMenu>()) {
            if (tab->getText() == name) return tap(tab);
        }
        ADD_FAILURE() << name;
    }
};

TEST_F(ExchangeWindowTest, OneSellsASwordAndAnotherFindsAndBuysIt) {
    give("FineSword_A", 901);
    sell("FineSword_A", "200");
    EXPECT_FALSE(player.team->findItem(901));
    // The fee is 20 gold for each crystal of the price: 200 * 20 = 4,000, which leaves 996,000 of
    // the 1,000,000.
    EXPECT_EQ(player.team->team.gold, 996'000) << "the fee";
    ExchangeMyStatusWindow& own = *window->myStatus;
    ASSERT_EQ(own.list->count(), 1);
    EXPECT_TRUE(row(*own.list).waitingForSaleStarts->active());

    play(buyer);
    tap(window->Tab_Search);
    ExchangeSearchWindow& search = *window->search;
    tapTab(search.tabs, "Find by name");
    EXPECT_TRUE(search.searchItemType->typeMore->active());
    search.searchItemType->input->edit();
    // Text that is still being composed already counts as typed, so typeMore goes away before any
    // syllable is final.
    Input::compose("검색"); // its last syllable is finished by the next one
    client.frames(3);
    EXPECT_FALSE(search.searchItemType->typeMore->active());
    Input::compose("");
    client.frames(1);
    // The search ignores case and matches inside a name, even across the space between two words.
    search.searchItemType->input->setText("nE sWo"); // "Fine sword"
    client.frames(2);
    std::vector<std::string> names;
    ExchangeSearchItemBtn* best = nullptr;
    for (SceneObject* each : search.searchItemType->grid->Objs()) {
        if (!each->active()) continue;
        auto* const button = each->get<ExchangeSearchItemBtn>();
        if (button->icon->itemType() == itemType("FineSword_A")) best = button;
    }
    ASSERT_TRUE(best);
    tap(best);
    EXPECT_THAT(prices(), ElementsAre(200, 240)) << "and one of the market's own traders";
    tap(search.searchOption->tab_orderType);
    tapTab(search.tabs, "Equipment");
    tapTab(search.subtabs, "⚔️ Weapons");
    EXPECT_EQ(prices()[0], 25);
    tap(search.searchOption->filterGrade->Btn_SearchOption);
    const Rect& grades = *search.searchOption->filterGrade->grade->markerPivot;
    const Vector2 worst(grades.min().x, grades.center().y);
    // Pulls the lower marker two fifths along the track, which raises the lowest grade to A. The
    // offer for 25 drops out by that, and the two swords remain.
    client.drag(worst, worst + Vector2(grades.size().x * 2 / 5, 0));
    tap(search.searchOption->filterGrade->Btn_Apply);
    EXPECT_THAT(prices(), ElementsAre(200, 240));

    ExchangeSchemaWidget& sword = row(*search.searchResults);
    EXPECT_FALSE(sword.Btn_Buy->object()->active());
    // A new offer cannot be bought at once. Nothing is asked of the server here: the button
    // appears as time passes.
    client.wait(62); // the row itself looks at the clock
    ASSERT_TRUE(sword.Btn_Buy->object()->active());
    client.click(sword.Btn_Buy);
    client.frames(2);
    client.click(search.searchResults->detail->Btn_Buy);
    EXPECT_TRUE(TestPlayer::soon([&] { return buyer.team->findItem(901) != nullptr; }));
    client.frames(2);
    EXPECT_EQ(toast(), "Fine sword is yours. You find it in your bag.");
    EXPECT_THAT(prices(), ElementsAre(240));
    EXPECT_FALSE(search.searchResults->detail->isActive());
    // The price of 200 is taken from 1,000 crystals, and the server's copy must show the same.
    EXPECT_EQ(buyer.team->GetTotalCrystal(), 800);
    EXPECT_EQ(buyer.theirs().GetTotalCrystal(), 800);

    play(player);
    tap(window->Tab_MyStatus);
    // A sale does not pay the seller by itself; the crystals wait in the list until they are
    // withdrawn. The market keeps a tenth, 20 of 200.
    tap(row(*own.list).Btn_Withdraw);
    EXPECT_THAT(messageText(), testing::HasSubstr("keeps 20, and you get 180"));
    EXPECT_EQ(own.list->count(), 0);
    EXPECT_EQ(player.team->GetTotalCrystal(), 180);
    EXPECT_EQ(player.theirs().GetTotalCrystal(), 180);
    EXPECT_TRUE(agrees());
}

// The hero fights on while the player thinks about the price. The server refuses an offer of what is gone by
// then.
TEST_F(ExchangeWindowTest, OffersNoMoreThanIsLeftByNow) {
    giveStack("OgreTusk", 10);
    tap(window->Tab_MyStatus);
    tap(window->myStatus->itemSelect->Tab_Etc);
    choose("OgreTusk");
    client.frames(2);
    const ExchangeRegisterWidget& form = *window->myStatus->registerWidget;
    EXPECT_EQ(form.count->text, "1");
    client.click(form.Btn_count);
    type("10");
    const auto use = [&](int32_t count) {
        // No request takes these tusks, so both copies of the team are changed by hand, and the
        // event tells the open form about it.
        for (TeamInfo* const each : bothSides(player))
            each->inventory.takeMaterial(itemNumber("OgreTusk"), count);
        Session::fireInventoryModified();
        client.frames(2);
    };
    client.click(form.Btn_price);
    type("100");
    client.frames(1);
    client.click(form.Btn_Confirm);
    // Seven of ten tusks are used while the question is open, so the count falls from 10 to 3. The
    // yes that follows offers nothing, since 100 crystals were meant for ten. Using the last three
    // closes the form.
    use(7);
    EXPECT_EQ(form.count->text, "3");
    answerYes();
    EXPECT_EQ(window->myStatus->list->count(), 0) << "the price was for ten";
    use(3);
    EXPECT_FALSE(form.isActive());
}

TEST_F(ExchangeWindowTest, OffersSoManyOfAStackForAPriceThatCounts) {
    giveStack("OgreTusk", 10);
    tap(window->Tab_MyStatus);
    tap(window->myStatus->itemSelect->Tab_Etc);
    choose("OgreTusk");
    client.frames(2);
    ExchangeRegisterWidget& form = *window->myStatus->registerWidget;
    EXPECT_TRUE(form.isActive()) << "he is asked how many only there";
    EXPECT_EQ(form.count->text, "1");
    // Confirms the form as it stands and gives back the toast that tells what is wrong with it.
    const auto refusal = [&] {
        client.frames(2);
        client.click(form.Btn_Confirm);
        client.frames(2);
        return toast();
    };
    client.click(form.Btn_price);
    type("4");
    EXPECT_EQ(refusal(), "The price in crystals must be at least 5.");
    client.click(form.Btn_count);
    type("0");
    // Clicking a field starts its number afresh. After the 4 typed before, the digits make 23 and
    // not 423, as the fee of 23 * 20 = 460 shows.
    client.click(form.Btn_price);
    type("23");
    EXPECT_EQ(refusal(), "How many do you want to sell?");
    EXPECT_EQ(form.registerFee->text, "460");
    client.click(form.Btn_count);
    // A count above what the bag holds is lowered to it, here from 99 to 10, and not refused.
    type("99");
    EXPECT_EQ(form.count->text, "10") << "more he has not";
    pressKey(Key::enter);
    EXPECT_FALSE(messageText().empty()) << "enter offers it, too";
    client.frames(2);
    client.click(MessageWindow::GetMessageWindow()->Btn_No);
    // Close() returns false when it has closed just the form, so the window needs a second call.
    EXPECT_FALSE(window->Close());
    EXPECT_TRUE(window->isActive() && !form.isActive()) << "first goes the form";
}

TEST_F(ExchangeWindowTest, OnlyWhatIsAppliedNarrowsTheSearch) {
    ExchangeSearchOptionWidget& options = *window->search->searchOption;
    ItemFilterGrade& filter = *options.filterGrade;
    // Reads what a search would use right now, which differs from what the open panel shows until
    // that is applied.
    const auto grades = [&] { return options.MakeSearchOption().grade; };
    const std::pair all(GradeType::None, GradeType::U), best(GradeType::A, GradeType::U);
    // Opens the panel and raises the lowest grade from None to A, but leaves it to the caller to
    // apply or drop that.
    const auto narrow = [&] {
        tap(filter.Btn_SearchOption);
        const Rect& track = *filter.grade->markerPivot;
        const Vector2 worst(track.min().x, track.center().y);
        client.drag(worst, worst + Vector2(track.size().x * 2 / 5, 0));
    };
    narrow();
    tap(filter.Btn_Close);
    EXPECT_EQ(grades(), all);
    narrow();
    CloseBtn::DoClick(); // the back key
    EXPECT_TRUE(window->isActive() && !filter.panel->active() && grades() == all);
    narrow();
    tap(filter.Btn_Apply);
    EXPECT_EQ(grades(), best);
    // The first 12 characters cover the span of grades and the one behind it; the rest of the text
    // is not looked at.
    EXPECT_EQ(filter.filterDisp->text.substr(0, 12), "A~U, +0~+20,");
    tap(options.Btn_Reset);
    tap(filter.Btn_SearchOption);
    EXPECT_EQ(grades(), best) << "the span that was applied last is there again";
    tap(filter.Btn_Close);
    EXPECT_EQ(grades(), all) << "a look at it narrows nothing";
    tap(filter.Btn_SearchOption);
    tap(filter.Btn_Apply);
    tap(filter.Btn_SearchOption);
    // A reset with the panel open also clears the span that was applied last, so closing the panel
    // afterwards must not bring it back.
    tap(options.Btn_Reset); // beside the open panel
    tap(filter.Btn_Close);
    EXPECT_EQ(grades(), all);
    EXPECT_EQ(prices().size(), 10u);
}

TEST(ExchangeSchemaWidget, TellsThePriceOfAPiece) {
    ExchangeSchema offer;
    // The second line is the price of one piece, with one decimal at most and none where it would
    // be 0: 2,000,000,000 / 999 is about 2,002,002.002 and shows as 2,002,002. A single piece has
    // no second line. Ten times the largest price no longer fits into 32 bits, so the decimal
    // cannot be had by multiplying in int32_t.
    const std::tuple<int32_t, int32_t, const char*> cases[] = {
        {1000, 1, "1,000"},
        {1001, 2, "1,001\n(500.5)"},
        {1000, 3, "1,000\n(333.3)"},
        {1000, 2, "1,000\n(500)"},
        {23, 5, "23\n(4.6)"},
        {100'000, 7, "100,000\n(14,285.7)"},
        {2'000'000'000, 999, "2,000,000,000\n(2,002,002)"},
    };
    for (const auto& [price, count, text] : cases) {
        offer.price = price;
        offer.count = count;
        EXPECT_EQ(ExchangeSchemaWidget::priceText(offer), text);
    }
}

// An error neither blocks the list nor skips a page, and what was asked last counts.
TEST_F(ExchangeWindowTest, ListsGoOnAfterErrorsAndLateAnswers) {
    ExchangeSchemaWidgetList_Search& found = *window->search->searchResults;
    const std::size_t first = prices().size();
    ASSERT_EQ(first, 10u);
    std::vector<int32_t> asked;
    // Refuses each search and notes the page it asked for, so the test sees what the list does
    // after an error.
    game.server.wire.answer<Exchange_Search>([&](const Exchange_Search& ask) {
        asked.push_back(ask.page);
        return refusal(&ask, "exchange.crowded");
    });
    const auto pull = [&] {
        const Rect& view = Rect::of(*found.scroll->object());
        client.drag(view.center(), view.center() + Vector2(0, 2000));
        client.wait(1);
        settle();
    };
    pull();
    // Pages count from 0, and page 0 came with the opening of the window, so pulling asks for page
    // 1.
    EXPECT_THAT(asked, ElementsAre(1));
    EXPECT_EQ(prices().size(), first);
    game.server.wire.answer<Exchange_Search>({});
    pull();
    EXPECT_GT(prices().size(), first) << "the page that has failed";

    const auto option = window->search->searchOption->MakeSearchOption();
    found.SearchByClass(1, option);
    // The second search starts while the first is still under way. The answer to the first must
    // neither replace these three offers nor be added to them.
    found.SearchByClass(4, option); // before the answer
    settle();
    EXPECT_THAT(prices(), ElementsAre(24, 25, 10)) << "materials alone";
    asked.clear();
    game.server.wire.answer<Exchange_Search>([&](const Exchange_Search& ask) {
        asked.push_back(ask.page);
        return refusal(&ask, "exchange.crowded");
    });
    found.SearchByClass(1, option);
    settle();
    // A second round gives the list time to ask again by itself. It must not, or a crowded server
    // would get the same request over and over.
    settle();
    EXPECT_THAT(asked, ElementsAre(0)) << "again only when he wants to";

    game.server.wire.answer<Exchange_Withdraw>(
        [](const Exchange_Withdraw& ask) { return refusal(&ask, "exchange.crowded"); });
    window->myStatus->list->DoWithdraw(1);
    EXPECT_TRUE(client.until(
        [] { return toast() == "Something has changed there. Your list is up to date again."; }, 10));
}

// Pages are short for a tall screen, and what is bought moves the other offers from one to the next.
TEST_F(ExchangeWindowTest, ShowsAllOffersAlsoOnATallScreen) {
    EXPECT_EQ(prices().size(), 10u);
    Screen::resize(1080, 2340);
    settle();
    // Each answer may show that there is still room for another page, so one round of waiting may
    // not be enough.
    settle();
    EXPECT_GT(prices().size(), 10u) << "he has turned his phone";
    Screen::resize(1280, 720);
    changeable(Data::LoadedTable<GameParameters>()).exchange.countPerPage = 3;
    ExchangeSchemaWidgetList_Search& found = *window->search->searchResults;
    tap(found.Btn_Refresh);
    // Three offers do not fill a view for five, so a second page is fetched, and two pages of
    // three make six.
    EXPECT_EQ(prices().size(), 6u) << "five fit in";
    const std::vector<int32_t> before = prices();
    Market::of(game.server).sell(*Market::of(game.server).find(found.exchanges()[0]->Id));
    // The server's list has moved up by one, so the seventh offer is now the last of page 1.
    // Asking for page 1 again brings the five that are left back to six. Going on with page 2
    // would give eight and leave the seventh out.
    found.removeSchema(found.exchanges()[0]->Id);
    settle();
    settle();
    const std::vector<int32_t> after = prices();
    ASSERT_EQ(after.size(), 6u);
    EXPECT_TRUE(std::equal(before.begin() + 1, before.end(), after.begin())) << "none is left out";
}

// A cut scene hides all windows, and what is made meanwhile is not complete before it ends.
TEST_F(ExchangeWindowTest, MayOpenBehindACutScene) {
    // The window is destroyed and not just closed, so that the next open() has to make a new one
    // while the root is inactive.
    window->Destroy();
    SceneObject* const all = WindowManager::instance()->root->object();
    all->setActive(false);
    window = WindowManager::open<ExchangeWindow>();
    all->setActive(true);
    settle();
    EXPECT_EQ(prices().size(), 10u);
}

// Absent records in replies do no harm.
TEST_F(ExchangeWindowTest, RepliesMayLackWhatTheyTell) {
    give("FineSword_A", 901);
    sell("FineSword_A", "500");
    // Begins after the sale, so that the list at the end holds warnings from the incomplete
    // replies alone.
    const LogCapture log(Logger::levelWarning);
    game.server.wire.answer<Exchange_MyStatus>([&](const Exchange_MyStatus& ask) {
        auto reply = std::make_shared<Exchange_MyStatus::Result>(&ask);
        // A list with one absent record, which must not be counted as an offer below.
        reply->exchanges = {nullptr};
        return reply;
    });
    game.server.wire.answer<Exchange_Cancel>(
        [](const Exchange_Cancel& ask) { return std::make_shared<Exchange_Cancel::Result>(&ask); });
    game.server.wire.answer<Exchange_Withdraw>(
        [](const Exchange_Withdraw& ask) { return std::make_shared<Exchange_Withdraw::Result>(&ask); });
    ExchangeSchemaWidgetList_MyStatus& list = *window->myStatus->list;
    int answers = 0;
    list.DoCancel(1, [&](const auto&) { ++answers; });
    list.DoWithdraw(2, [&](const auto&) { ++answers; });
    // Both callbacks must run although the replies bring neither item nor material; a caller that
    // waits for them would otherwise never go on.
    EXPECT_TRUE(TestPlayer::soon([&] { return answers == 2; }));
    list.GetFirstPage();
    settle();
    EXPECT_EQ(list.count(), 0);
    EXPECT_THAT(log.lines(), ElementsAre());
}

// What comes back is an item or else a material.
TEST_F(ExchangeWindowTest, TakesAMaterialOnlyWithoutAnItem) {
    const int32_t pelt = itemNumber("WolfPelt");
    // The type of the request comes from the argument, so the same check serves buying and
    // cancelling. The reply holds an item and a material at once, and just the item may be taken.
    const auto answer = [&]<class Request>(const Request& request) {
        game.server.wire.answer<Request>([=](const Request& ask) {
            auto reply = std::make_shared<typename Request::Result>(&ask);
            reply->item = makeItem("FineSword_A", 901);
            reply->material = std::make_shared<MaterialSchema>(0, pelt, 5);
            return reply;
        });
        player.ask(request);
        // Removing the sword proves that it came and also clears the way for the second request,
        // which brings the same id again.
        EXPECT_TRUE(player.team->inventory.removeItem(901));
        EXPECT_EQ(player.team->inventory.countMaterial(pelt), 0);
    };
    answer(Exchange_Buy());
    answer(Exchange_Cancel());
}

class CollectAll : public ExchangeWindowTest {
protected:
    CollectAll() {
        for (const uint64_t id : {901, 902, 903, 904}) {
            give("FineSword_A", id);
            sell("FineSword_A", "500");
        }
        // Finds the server's own offer for a place in the client's list. The return type has to be
        // spelled out as a reference, because a plain lambda would return a copy and the changes
        // below would be lost.
        const auto state = [&](std::size_t i) -> Market::Offer& {
            const auto id = window->myStatus->list->exchanges()[i]->Id;
            return *Market::of(game.server).find(id);
        };
        // The first offer is sold, the second cancelled and the third out of time, while the
        // fourth stays on sale. This happens on the server alone, so the client's list has to be
        // fetched anew.
        Market::of(game.server).sell(state(0));
        state(1).row->state = static_cast<uint8_t>(ExchangeState::CANCEL);
        state(2).row->saleEndTime = TimeUtil::GetCurrentUSec();
        window->myStatus->RefreshMyStatus();
        settle();
    }
};

TEST_F(CollectAll, SettlesWhatIsSoldCancelledOrOutOfTime) {
    client.click(window->myStatus->Btn_WithdrawAll);
    EXPECT_TRUE(TestPlayer::soon([&] { return !messageText().empty(); }));
    // Just one of the three was sold, so 500 crystals are paid, and a tenth of that stays with the
    // market. The two unsold swords, 902 and 903, return to the bag.
    EXPECT_EQ(messageText(),
              "Offers settled: 3. Crystals paid: 500. The market keeps 50, and you get 450. "
              "What was not sold goes back into your bag.");
    client.frames(2);
    EXPECT_FALSE(CustomRaycaster::IsLocked());
    EXPECT_EQ(window->myStatus->list->count(), 1);
    EXPECT_TRUE(player.team->findItem(902) && player.team->findItem(903) && !player.team->findItem(904));
    EXPECT_TRUE(agrees());
}

TEST_F(CollectAll, LeavesNoLockWhenThePlayerGoes) {
    // Without a reply the request stays open, and the lock with it, until the window has closed
    // and the time for waiting is over.
    game.server.wire.answer<Exchange_Withdraw>([](const Exchange_Withdraw&) { return nullptr; });
    client.click(window->myStatus->Btn_WithdrawAll);
    client.frames(2);
    EXPECT_TRUE(CustomRaycaster::IsLocked());
    window->Close(); // the back key
    client.wait(6);  // so long a request keeps his fingers off
    EXPECT_FALSE(CustomRaycaster::IsLocked());
    game.server.wire.answer<Exchange_Withdraw>({});
    window = WindowManager::open<ExchangeWindow>();
    tap(window->Tab_MyStatus);
    EXPECT_FALSE(window->myStatus->objWithdrawAll->active());
}

// The player waits no longer than 5 seconds, and looks at another offer.
TEST_F(ExchangeWindowTest, ALateAnswerIsAboutTheOfferThatWasBought) {
    play(buyer);
    tap(window->Tab_Search);
    ExchangeSchemaWidgetList_Search& found = *window->search->searchResults;
    ASSERT_GE(found.count(), 2);
    // A copy, since the list itself loses the bought offer while the test still compares with
    // both.
    const auto offers = found.exchanges();
    client.click(row(found, 0).Btn_Buy);
    client.frames(2);
    const std::string name = found.detail->tmp_name->text;
    game.server.wire.lag = 100;
    client.click(found.detail->Btn_Buy);
    // Lifts the lock by hand, as if the player had waited long enough, so that the second offer
    // can be opened before the answer about the first.
    LockUI::Clear();
    found.detail->Close();
    client.frames(2);
    client.click(row(found, 1).Btn_Buy);
    client.frames(2);
    EXPECT_TRUE(client.until([&] { return std::ranges::count(found.exchanges(), offers[0]) == 0; }, 10));
    client.frames(2);
    EXPECT_TRUE(found.detail->isActive());
    // The late answer removes the first offer from the list and names it in the toast, but it must
    // not close or change the view of the second.
    EXPECT_EQ(found.detail->info(), offers[1]);
    EXPECT_EQ(std::ranges::count(found.exchanges(), offers[1]), 1);
    EXPECT_THAT(toast(), testing::StartsWith(name));
}

} // namespace
} // namespace game
