// Whoever sells something in a field.
#include "client/events/hands/RSPWindow.h"
#include "client/hud/PopUps.h"
#include "client/hud/quests/QuestPopUp.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/news/events/EventGameManager.h"
#include "client/store/traders/CollectorShopWindow.h"
#include "client/store/traders/EventShopWindow.h"
#include "client/store/traders/NpcShopWindow.h"
#include "data/field/FieldData.h"
#include "messages/eventshop/EventShopBuyItem.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/store/EventShops.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/SkipTime.h"
#include "tests/support/client/Told.h"
#include "tests/support/client/TraderVisit.h"
#include "tests/support/login/TestEdition.h"
#include "tests/support/steps/BuyOne.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

using namespace NetMsg;

// Reaches each trader through his figure in the field. The helpers give null when no window came,
// so tests have to check that before they use it.
class Traders : public TraderVisit {
protected:
    NpcShopWindow* smith() {
        // A visit may end in a quest instead of the shop. The quest is accepted and he is visited
        // again, three times at most. It is accepted even if the window came as well, so that it
        // does not cover the shop.
        for (int i = 0; i < 3; ++i) { // a quest may need him first
            auto* const window = visit<NpcShopWindow>("Village.Blacksmith", "SmithShop");
            auto& quest = play.ui().popups->quest;
            if (quest.isActive()) click(quest->Btn_Receive);
            if (window) return window;
        }
        return nullptr;
    }

    // The pedlar, who has come just now: each time another one.
    EventShopWindow* pedlar() {
        // Opened on the server. The figure reaches the client only later, which is why it is
        // waited for below.
        EventShops::open(*play.player.there().battle);
        const auto find = [this] {
            for (const auto& [id, npc] : play.world().npcs().all())
                if (npc && npc->npcPoint->npcType == NpcType::EventShop && id != pedlar_) return npc.get();
            // The cast gives both returns of the lambda the same type; with a plain nullptr it
            // would not compile.
            return static_cast<LobbyNpc*>(nullptr);
        };
        if (!play.client.until([&] { return find() != nullptr; }, 10)) return nullptr;
        LobbyNpc* const npc = find();
        // Remembered before the tap, so that the next call passes over him even if his window did
        // not open.
        pedlar_ = npc->npcPoint->id.get();
        npc->onClick();
        play.client.until([] { return WindowManager::isOpened<EventShopWindow>(); }, 30);
        rest();
        return WindowManager::isOpened<EventShopWindow>() ? WindowManager::get<EventShopWindow>(false)
                                                          : nullptr;
    }

private:
    // Written by pedlar() and compared there with the id of each figure, which is how a second
    // call in one test finds another shop.
    std::string pedlar_; // the last one
};

TEST_F(Traders, SellPotionsAndBuySwords) {
    // Two objects with the same id, one for each side. A shared one would hide it if only one side
    // changed.
    const auto sword = makeItem("WornSword_C", 77), same = makeItem("WornSword_C", 77);
    mine().inventory.addItem(sword);
    theirs().inventory.addItem(same);
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    giveGold(1000);
    const int32_t potions = count(mine(), "SmallHealingPotion");
    click(shop->Btn_Buy);
    StoreListItem* const potion = tile(*shop->grid, "SmallHealingPotion");
    ASSERT_TRUE(potion);
    click(potion);
    ASSERT_TRUE(shop->detailWnd->isActive());
    // 1000 gold at 10 each makes 100.
    EXPECT_EQ(shop->detailWnd->countSlider->maxValue(), 100) << "as many as he can pay";
    // The slider starts at 1, so nine steps make 10 potions for 100 gold, which leaves 900 of the
    // 1000.
    for (int i = 0; i < 9; ++i) play.client.click(shop->detailWnd->countSlider->plus);
    EXPECT_EQ(shop->detailWnd->priceWidget->tmp_num->text, "100");
    click(shop->detailWnd->btnBuy);
    for (const TeamInfo* const each : bothSides(play.player)) {
        EXPECT_EQ(each->team.gold, 900);
        EXPECT_EQ(count(*each, "SmallHealingPotion"), potions + 10);
    }

    click(shop->Btn_CloseBuy);
    click(shop->Btn_Sell);
    ASSERT_TRUE(shop->sellWindow->isActive());
    shop->sellWindow->onSelected(sword);
    rest();
    click(shop->sellWindow->sellWidget->Btn_Sell);
    // The question does not have to come, so it is answered only if it is there.
    if (MessageWindow::isMessageWindowActive()) click(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_FALSE(theirs().findItem(77));
    // The exact price of the sword does not matter here, only that it brought something and that
    // both sides agree on it.
    EXPECT_GT(theirs().team.gold, 900);
    EXPECT_EQ(mine().team.gold, theirs().team.gold);
}

TEST_F(Traders, SellOnceByADoubleTap) {
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    giveGold(1000);
    click(shop->Btn_Buy);
    click(tile(*shop->grid, "SmallHealingPotion"));
    const int32_t before = count(theirs(), "SmallHealingPotion");
    // Each pair of taps may buy only one. The second round shows that the button works again once
    // the first purchase is done.
    for (const int32_t bought : {1, 2}) {
        tapTwice(shop->detailWnd->btnBuy);
        EXPECT_EQ(count(theirs(), "SmallHealingPotion"), before + bought);
    }
}

TEST_F(Traders, SellAsManyAsSomebodyCanPay) {
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    giveGold(200'000);
    const int32_t potions = count(mine(), "SmallHealingPotion");
    click(shop->Btn_Buy);
    click(tile(*shop->grid, "SmallHealingPotion"));
    OptionSlider& slider = *shop->detailWnd->countSlider;
    // 200'000 gold at 10 each makes 20'000 potions, so the whole purse is spent in one purchase,
    // with nothing left on either side.
    slider.setValue(slider.maxValue());
    click(shop->detailWnd->btnBuy);
    for (const TeamInfo* const each : bothSides(play.player)) {
        EXPECT_EQ(each->team.gold, 0);
        EXPECT_EQ(count(*each, "SmallHealingPotion"), potions + 20'000);
    }
}

TEST_F(Traders, HaveTheGoodsOfTheEditionItself) {
    TestEdition edition; // which shares the servers of another one
    edition.settings.buildStage = BuildStage::BIRCHGALAXYSTORE;
    edition.settings.runtimeStage = BuildStage::BIRCH;
    // Changes the loaded table itself, so it has to be done before the shop is opened and fills
    // its shelf.
    const auto onlyIn = [](const char* id, BuildStage stage) {
        changeable(*Data::LoadedTable<StoreTable>().Get(id)).buildStageFilters = {toText(stage)};
    };
    // One entry is for the build's own stage, the other for the stage it runs with. The shelf has
    // to follow the first and leave out the second.
    onlyIn("DailyPotion", BuildStage::BIRCHGALAXYSTORE);
    onlyIn("SmallHealingPotion", BuildStage::BIRCH);
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    click(shop->Btn_Buy);
    EXPECT_TRUE(tile(*shop->grid, "DailyPotion"));
    EXPECT_FALSE(tile(*shop->grid, "SmallHealingPotion"));
}

TEST_F(Traders, TeachWhatNobodyKnows) {
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    giveGold(500);
    click(shop->Btn_Buy);
    ASSERT_TRUE(tile(*shop->grid, "RecipeCopperRing"));
    click(tile(*shop->grid, "RecipeCopperRing"));
    ASSERT_TRUE(shop->craftDetailWnd->isActive());
    // A recipe can be learned just once, whatever the gold would pay for.
    EXPECT_EQ(shop->craftDetailWnd->countSlider->maxValue(), 1);
    click(shop->craftDetailWnd->btnBuy);
    EXPECT_FALSE(shop->craftDetailWnd->isActive());
    for (const TeamInfo* const each : bothSides(play.player))
        EXPECT_TRUE(each->IsCraftAvailable(itemType("CopperRing")));
    // The recipe stays on the shelf after the purchase and is marked as known instead of being
    // taken away.
    EXPECT_TRUE(tile(*shop->grid, "RecipeCopperRing")->craftAlreadyLearned->activeSelf());
}

TEST_F(Traders, SayHowManyThePlayerCanBuy) {
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    // Gold comes first: 40 pays for one and 39 for none. 1000 would pay for 25, which the most per
    // purchase cuts to 10 and the limit to 5. What costs nothing can be had once, even with an
    // empty purse. A negative price gives 0, though the result is still Ok.
    const struct {
        int32_t price;
        int64_t gold;
        int32_t most, limit; // 0 for none
        int32_t available;
        BuyItemResultType result;
    } cases[] = {
        {40, 40, 0, 0, 1, BuyItemResultType::Ok},     {40, 39, 0, 0, 0, BuyItemResultType::InsufficientGold},
        {40, 1000, 10, 0, 10, BuyItemResultType::Ok}, {40, 1000, 0, 5, 5, BuyItemResultType::Ok},
        {0, 0, 0, 0, 1, BuyItemResultType::Ok},       {-1, 1000, 0, 0, 0, BuyItemResultType::Ok}};
    for (const auto& each : cases) {
        // A copy, so that the cases change neither the table nor each other.
        StoreData entry = *Data::LoadedTable<StoreTable>().Get("HealingPotion");
        entry.priceInfo.price = each.price;
        entry.maxAmountPerBuy = each.most;
        entry.restrictLimit = each.limit;
        // The limit is given together with a kind of restriction, and without a limit there is
        // none.
        entry.restrictType = each.limit > 0 ? StoreRestrictType::Character : StoreRestrictType::None;
        mine().team.gold = each.gold;
        // No case expects -1, so it would show if the method left the number unset.
        int32_t available = -1;
        EXPECT_EQ(shop->detailWnd->buyableCount(entry, available), each.result) << each.price;
        EXPECT_EQ(available, each.available) << each.price << " of " << each.gold;
    }
}

// Who has no gold can take it, too.
TEST_F(Traders, GiveSomeThingsAway) {
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    // Changed in the table that the shop reads, before its shelf is opened.
    StorePriceInfo& price = changeable(*Data::LoadedTable<StoreTable>().Get("SmallHealingPotion")).priceInfo;
    price.price = 0;
    price.paymentType = RewardType::WarpPoint; // that traders take nothing else in it does not matter
    giveGold(0);
    const int32_t potions = count(mine(), "SmallHealingPotion");
    click(shop->Btn_Buy);
    click(tile(*shop->grid, "SmallHealingPotion"));
    // There is no price to divide the gold by, so the number is held at one.
    EXPECT_EQ(shop->detailWnd->countSlider->maxValue(), 1);
    click(shop->detailWnd->btnBuy);
    for (const TeamInfo* const each : bothSides(play.player))
        EXPECT_EQ(count(*each, "SmallHealingPotion"), potions + 1);
    BuyItem atNoPrice; // it has one price only
    atNoPrice.storeId = "SmallManaPotion";
    atNoPrice.amount = atNoPrice.priceIdx = 1;
    // Any reason will do; an empty one would mean that the purchase went through.
    EXPECT_NE(play.player.refused(atNoPrice), "");
}

TEST_F(Traders, ExplainTheirShopsWhenTheyTalk) {
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    // Started only now, after the first opening, so that the tutorial can come only from the
    // openings in the loop.
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<TutorialMgr>());
    TutorialMgr::ableCheckTutorialType();
    std::string& dialog = shop->Seller()->setting->shopDialogId;
    // The list holds copies, so the real id survives the first round, which overwrites the setting
    // through the reference. The empty one comes first, as a tutorial already shown would spoil
    // that check.
    for (const std::string& each : {std::string(), dialog}) {
        shop->Close();
        dialog = each;
        // Opened with the parameter of the first visit, so it is the same seller whose setting has
        // just been changed.
        WindowManager::open<NpcShopWindow>(false, shop->param);
        EXPECT_EQ(TutorialMgr::isShowTutorial(), !each.empty()) << each;
    }
}

TEST_F(Traders, SellMoreOnceTheDayIsOver) {
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    giveGold(1000);
    const int64_t left = TimeUtil::getNextGameDayUsec() - TimeUtil::GetCurrentUSec();
    // Stops shortly before the next game day, so that the purchase still counts for the old one
    // and the rest of 100 below crosses over with the window open.
    skipSeconds(left - 100);
    click(shop->Btn_Buy);
    click(tile(*shop->grid, "DailyPotion"));
    // Within this test the name hides the helper count(), which therefore cannot be called here.
    const OptionSlider& count = *shop->detailWnd->countSlider;
    // One step makes two, so one of the day's three is left after the purchase.
    play.client.click(count.plus);
    click(shop->detailWnd->btnBuy);
    EXPECT_EQ(count.maxValue(), 1) << "of three a day";
    rest(100);
    // The open window has to follow the new day by itself: nothing is tapped between the two
    // checks.
    EXPECT_EQ(count.maxValue(), 3);
    EXPECT_EQ(tile(*shop->grid, "DailyPotion")->tmp_purchase->text, "3 left today");
}

TEST_F(Traders, PlayRockPaperScissorsWhileTheEventLasts) {
    NpcShopWindow* shop = smith();
    ASSERT_TRUE(shop);
    EXPECT_FALSE(shop->Btn_RockPaperScissors->object()->activeSelf());
    // Closed, so that the next visit opens the shop anew and decides again about the button.
    shop->Close();

    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventGameManager>());
    // The order matters: the event begins on the server, is sent to the client, and only then does
    // the manager hear that a stage has started.
    LiveEvents::begin(play.player.there());
    play.player.there().pushWaiting();
    // Called by hand, as the manager was added when the player was already in the field.
    EventGameManager::Instance->OnBattleStageInit({});
    rest();
    shop = smith();
    ASSERT_TRUE(shop && shop->Btn_RockPaperScissors->object()->active());
    click(shop->Btn_RockPaperScissors);
    ASSERT_TRUE(WindowManager::isOpened<RSPWindow>());
    EXPECT_EQ(WindowManager::get<RSPWindow>(false)->daypointText->text, "5 / 5") << "his game is on";
}

TEST_F(Traders, StayBehindWhenThePlayerWalksAway) {
    NpcShopWindow* const shop = smith();
    ASSERT_TRUE(shop);
    // Nothing closes the window here but the distance of 9 itself.
    play.walkTo(play.hero().getPos() + Vector3(9, 0, 0));
    EXPECT_FALSE(shop->isOpened());
}

TEST_F(Traders, TakePelts) {
    give("WolfPelt", 5);
    auto* const shop = visit<CollectorShopWindow>("Village.Trapper", "TrapperShop");
    ASSERT_TRUE(shop);
    ASSERT_TRUE(tile(*shop->grid, "TrapperPotions"));
    const int32_t potions = count(mine(), "HealingPotion");
    click(tile(*shop->grid, "TrapperPotions"));
    EXPECT_EQ(shop->chosenDesc->text, "Gives back much health.");
    click(shop->Btn_Buy);
    for (const TeamInfo* const each : bothSides(play.player)) {
        // Four of the five pelts are taken. The one left is too few for a second purchase, which
        // has to fail with a toast and leave the server's bag alone.
        EXPECT_EQ(count(*each, "WolfPelt"), 1);
        EXPECT_EQ(count(*each, "HealingPotion"), potions + 5);
    }
    click(shop->Btn_Buy);
    EXPECT_EQ(toast(), "You are short of materials.");
    EXPECT_EQ(count(theirs(), "WolfPelt"), 1);
}

// The materials also go from the client's own bag.
TEST_F(Traders, OfEventsTakeTheirMaterials) {
    // Enough of everything for one purchase of each of the goods, whichever of them this pedlar
    // has.
    give("GoblinEar", 200);
    give("OgreTusk", 20);
    giveGold(100'000);
    EventShopWindow* const shop = pedlar();
    ASSERT_TRUE(shop);
    int bought = 0;
    for (const char* const id : {"PedlarPotions", "PedlarBells", "PedlarHorseshoes", "PedlarGuardian"}) {
        if (!tile(*shop->grid, id)) continue; // he has some of his goods
        click(tile(*shop->grid, id));
        click(shop->detailWnd->btnBuy);
        // One purchase leaves two more, counted by the open window without a new visit.
        EXPECT_EQ(shop->GetBuyableCount(id), 2) << id;
        ++bought;
    }
    // Without this the test would pass with nothing bought, if all four had been skipped.
    EXPECT_GT(bought, 0);
    for (const char* const material : {"GoblinEar", "OgreTusk"})
        EXPECT_EQ(count(mine(), material), count(theirs(), material)) << material;
    // 200 and 20 make 220. Equal bags alone would prove little, as they would also be equal if
    // neither side had paid.
    EXPECT_LT(count(mine(), "GoblinEar") + count(mine(), "OgreTusk"), 220);
    // This is an ordinary store purchase, not the pedlar's own message, and his goods cannot be
    // had that way.
    EXPECT_EQ(play.player.refused(buyOne("PedlarTea")), "store.nooffer");
}

TEST_F(Traders, OfEventsShowOtherThingsForCrystals) {
    giveCrystals(350);
    EventShopWindow* const shop = pedlar();
    ASSERT_TRUE(shop);
    // The first look costs nothing, the second 100 and the third 200: 350, 250, 50. The fourth is
    // refused because he has no more to show, not for want of crystals.
    for (const int32_t left : {350, 250, 50}) {
        click(shop->m_btnRefresh);
        EXPECT_EQ(theirs().GetTotalCrystal(), left);
        EXPECT_EQ(mine().GetTotalCrystal(), left);
    }
    click(shop->m_btnRefresh);
    EXPECT_EQ(toast(), "You have seen all that he has.");
}

// The first time is free, the second one is not.
TEST_F(Traders, OfEventsTakeNoCrystalsForADoubleTap) {
    giveCrystals(350);
    EventShopWindow* const shop = pedlar();
    ASSERT_TRUE(shop);
    // Were both taps taken, the second would cost 100 and leave 250. The price of 100 shows that
    // exactly one was.
    tapTwice(shop->m_btnRefresh);
    EXPECT_EQ(theirs().GetTotalCrystal(), 350);
    EXPECT_EQ(shop->refreshPrice->tmp_num->text, "100");
    tapTwice(shop->m_btnRefresh);
    // Again only one is paid for: two would have cost 100 and 200.
    EXPECT_EQ(theirs().GetTotalCrystal(), 250);
}

TEST_F(Traders, OfEventsSellOnlyToThoseBesideThem) {
    ASSERT_TRUE(pedlar());
    EventShop_Enter enter;
    enter.shopType = EventShopDefinition::ShopType::ManagerProduct;
    // Read while the window is open, since walking away closes it.
    enter.shopID = WindowManager::get<EventShopWindow>(false)->getParam<std::string>();
    play.walkTo(play.hero().getPos() + Vector3(14, 0, 0));
    // The three requests go straight to the server, so it has to check the distance itself and
    // cannot rely on the closed window.
    EXPECT_FALSE(play.player.ask(enter).success);
    EventShop_RefreshItemList refresh;
    refresh.shopID = enter.shopID;
    EXPECT_FALSE(play.player.ask(refresh).success);
    EventShop_BuyItem buy;
    buy.shopID = enter.shopID;
    buy.storeId = "PedlarTea";
    buy.amount = 1;
    EXPECT_EQ(play.player.refused(buy), "store.nooffer");
}

// As when he accepts an invitation while he looks at the goods.
TEST_F(Traders, OfEventsSellToWhoWasCalledAwayFromAnother) {
    ASSERT_TRUE(pedlar());
    // The first shop is left by way of the menu, without its own Close. The second pedlar is a
    // different one, as pedlar() passes over the last.
    play.ui().openMainMenu();
    EventShopWindow* const next = pedlar();
    ASSERT_TRUE(next);
    click(next->m_btnRefresh); // the first time it is free
    // A price of 100 means that the free look was granted. If not, the toast tells why.
    EXPECT_EQ(next->refreshPrice->tmp_num->text, "100") << toast();
}

// The client says it once and not in each frame, and the window closes even when the answer is lost.
TEST_F(Traders, OfEventsHearOnceThatThePlayerLeaves) {
    EventShopWindow* const shop = pedlar();
    ASSERT_TRUE(shop);
    int requests = 0;
    // Stands in for the server's answer: it counts the requests and gives none back, so the client
    // goes on waiting.
    play.game.server.wire.answer<EventShop_Leave>([&](const EventShop_Leave&) {
        ++requests;
        return nullptr; // it is lost
    });
    play.walkTo(play.hero().getPos() + Vector3(9, 0, 0));
    rest(1);
    // Many frames have passed while he is too far away, and the answer is still awaited. Asking in
    // each of them would give a much higher number.
    EXPECT_EQ(requests, 1);
    // Ends the waiting for the lost answer, after which the window has to close without one.
    play.game.server.wire.hangUp();
    EXPECT_TRUE(play.client.soon([&] { return !shop->isOpened(); })) << "nobody will answer it";
}

} // namespace
} // namespace game
