/*
 * Plays a client and its server together and follows special offers from the occasion that brings
 * them up until they are closed, bought, refused or over. The fixture starts the offer manager,
 * waits until the status file has switched offers on, and then reports occasions through
 * checkSpecialOffer. Windows are read on the client and purchase counts on the server, so a test
 * sees whether the two agree. Tests decide what may come up by changing rows of the loaded offer
 * table in place.
 */
#include "client/store/offers/SpecialOfferWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/SaveDataField.h"
#include "client/field/loading/LoadingUI.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/InAppMgr.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "core/time/TimeStringUtil.h"
#include "data/quests/QuestTable.h"
#include "messages/store/BuyItem.h"
#include "records/cash/InappPurchaseMgr.h"
#include "records/cash/UserPurchaseInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/SkipTime.h"

namespace game {
namespace {

class SpecialOffers : public testing::Test {
protected:
    using OfferType = SpecialOfferManager::OfferType;

    PlayedBattle play{"Crusader", 7};

    // The path of the status file has to be set before the version module starts, because the wait
    // below ends when that module reports useOffer. The level is raised later by each test that
    // needs it.
    void SetUp() override {
        VersionCheckModule::statusFile = sampleDataDir() / "ServerStatus.json";
        auto* const starter = SceneObject::create("starter")->add<Component>();
        starter->start(ModuleManager::AddModule<VersionCheckModule>());
        starter->start(ModuleManager::AddModule<SpecialOfferManager>());
        play.client.soon([] { return VersionCheckModule::serverstatus().SpOfferSetting.useOffer; });
        // Client and server hold their own copies of the gold. Both get the same 5000, so they can
        // be compared after a purchase.
        for (TeamInfo* each : bothSides(play.player)) each->team.gold = 5000;
        remove("Weekend"); // the others do not depend on the day
    }
    // The path is static and would otherwise last into the next test.
    void TearDown() override { VersionCheckModule::statusFile.clear(); }

    static SpecialOfferPopupTable& table() { return changeable(Data::LoadedTable<SpecialOfferPopupTable>()); }
    // The row stays in the table and loses its type, so a check for Level or FirstConnect passes
    // it over.
    static void remove(const char* id) { changeable(*table().Get(id)).offerType = OfferType::None; }
    // The id is also the title, so title() tells which offer is on the screen. storeId is the row
    // of the store whose purchases count() reads.
    static void add(const char* id, OfferType type, const char* storeId) {
        auto offer = std::make_unique<SpecialOfferPopupData>();
        offer->specialOfferId = id;
        offer->specialOfferTitle = id;
        offer->offerType = type;
        offer->storeId = storeId;
        offer->targetMenu = StoreMenuCategory::Package;
        table().Add(std::move(offer));
    }
    // Both sides get the level before the manager hears of it, so the server does not see a lower
    // level than the client when the offer is reported.
    void level(int32_t level) {
        for (TeamInfo* each : bothSides(play.player)) each->team.level = level;
        SpecialOfferManager::Instance->checkSpecialOffer(OfferType::Level, level);
    }
    void wait(float time) { play.client.wait(time); }
    void tap(Component* control) {
        wait(0.3f);
        play.client.click(control);
        wait(0.5f);
    }
    // A window that does not exist and one that is hidden both give null, so callers can use the
    // result as a yes or no.
    static SpecialOfferWindow* shown() {
        auto* const window = WindowManager::get<SpecialOfferWindow>(false);
        return window && window->isActive() ? window : nullptr;
    }
    // Reads the first panel. With nothing on the screen the text is empty, so a comparison fails
    // instead of reading through null.
    static std::string title() { return shown() ? shown()->panel1->tmp_title->text : ""; }
    // An offer that was merely seen or refused also raises this number, so 1 does not mean that
    // the player has paid.
    int32_t count(const char* storeId) { // as the server has it
        const auto* const entry = Data::LoadedTable<StoreTable>().Get(storeId);
        return StoreTable::GetPurchasedCount(*entry, play.player.theirs(), {}, {}, TimeUtil::GetCurrentUSec())
            .bought;
    }
};

// Two occasions come before the first window is up. The one reported first is shown first, and
// closing it brings the other without a new check.
TEST_F(SpecialOffers, ComeUpOneAfterTheOther) {
    add("Now", OfferType::FirstConnect, "HuntersPurse");
    SpecialOfferManager::Instance->checkSpecialOffer(OfferType::FirstConnect, 0);
    level(8);
    play.client.frames(3);
    EXPECT_EQ(title(), "Now");
    tap(shown()->panel1->Btn_Close);
    EXPECT_EQ(title(), "Ready for adventures?");
}

// With a lag of 20 frames the back key, pressed after three, comes before the server can have
// answered. The closed offer must be counted all the same, next to the one that follows it.
TEST_F(SpecialOffers, AreAllKnownAsSeenToWhoClosesThemAtOnce) {
    play.game.server.wire.lag = 20;
    add("Now", OfferType::FirstConnect, "HuntersPurse");
    SpecialOfferManager::Instance->checkSpecialOffer(OfferType::FirstConnect, 0);
    level(8);
    play.client.frames(3);
    play.ui().OnBackButton();
    wait(2);
    EXPECT_EQ(title(), "Ready for adventures?");
    EXPECT_EQ(count("HuntersPurse"), 1);
    EXPECT_EQ(count("TravelOffer"), 1);
}

// An active loading screen holds the offer back even after a second. Once it is hidden the offer
// comes within another second, without a second check.
TEST_F(SpecialOffers, WaitUntilThePlayerSeesTheField) {
    auto* const screen = SceneObject::create("loading")->add<LoadingUI>();
    level(8);
    wait(1);
    EXPECT_FALSE(shown());
    screen->object()->setActive(false);
    EXPECT_TRUE(play.client.until([] { return shown(); }, 1));
}

// Unlike the loading screen, an open quest window does not hold an offer back.
TEST_F(SpecialOffers, ComeUpWhateverThePlayerDoes) {
    const auto quest = std::make_shared<QuestInfo>(*Data::LoadedTable<QuestTable>().Get(1));
    play.ui().showQuestPopUp(quest, QuestPopUp::PopUpType::ReceiveReward);
    level(8);
    play.client.frames(3);
    EXPECT_TRUE(shown());
}

TEST_F(SpecialOffers, GoByTheBackKey) {
    level(8);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    wait(0.5f);
    play.ui().OnBackButton();
    EXPECT_FALSE(shown());
    // One press must close one thing: it may not go on to the question whether to leave the game.
    EXPECT_FALSE(WindowManager::getOverlay("ExitConfirmWindow", true)->isActive());
}

TEST_F(SpecialOffers, StayBelowTheBagThatTheStoryOpens) {
    level(8);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    const auto* const bag = leadTo({.window = "CharacterWindow", .alone = true});
    play.client.frames(2);
    // The offer is still active below the bag, so shown() finds it although the bag covers it.
    EXPECT_TRUE(shown());
    play.ui().OnBackButton();
    EXPECT_FALSE(bag->isActive()) << "the back key closes what the player sees";
}

// Seeing the offer makes the count 1 without a payment, and buying it makes it 2. In between, the
// offer does not come up by itself again, but the button of the main menu leads to it, this time
// on the second panel.
TEST_F(SpecialOffers, RunForAWhileOnceTheyWereSeen) {
    const Button* const button = play.ui().mainMenuWindow()->Btn_SpecialOffer;
    EXPECT_FALSE(button->object()->active());
    level(8);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    EXPECT_TRUE(play.client.soon([&] { return count("TravelOffer") == 1; }));
    tap(shown()->panel1->Btn_Close);
    level(9);
    wait(20);
    EXPECT_FALSE(shown()) << "each comes up once";
    EXPECT_TRUE(button->object()->active());
    play.client.click(play.ui().mainMenuWindow()->Btn_SpecialOffer);
    wait(0.5f);
    ASSERT_TRUE(shown());
    EXPECT_EQ(shown()->panel2->tmp_title->text, "Ready for adventures?");
    tap(shown()->panel2->Btn_BuyIt);
    EXPECT_EQ(count("TravelOffer"), 2);
    // The server takes the price from its own copy of the gold. Equal amounts below 5000 show that
    // it was taken on both sides.
    EXPECT_EQ(play.player.team->team.gold, play.player.theirs().team.gold);
    EXPECT_LT(play.player.team->team.gold, 5000);
}

// The refusal concerns the counting alone. The offer was seen, so it has to stay open to the
// player.
TEST_F(SpecialOffers, RunAlsoWhenTheServerRefusesToCountThem) {
    play.game.server.wire.answer<NetMsg::SpOfferCancel>(
        [](const NetMsg::SpOfferCancel& ask) { return refusal(&ask, "not.today"); });
    level(8);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    wait(2);
    EXPECT_TRUE(SpecialOfferManager::isShowAbleSpOffers());
}

TEST_F(SpecialOffers, WithoutAnEndSayThatTheyAreOnNow) {
    const SceneObject* const button = play.ui().mainMenuWindow()->Btn_SpecialOffer->object();
    level(8);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    // The row is found by its storeId. Its type changes while the offer is already running, and
    // the badge then shows a fixed text in place of the time left.
    for (const SpecialOfferPopupData* const each : table().GetAll()) {
        if (each->storeId != "TravelOffer") continue;
        changeable(*each).offerType = OfferType::TimeSale;
    }
    EXPECT_TRUE(play.client.until([&] { return button->active(); }, 5));
    EXPECT_EQ(button->getInTree<SpecialOfferBadge>()->remainTime->text, "!!!!!");
}

// Such an offer has no close button and is not counted when it is seen. Closing it asks a question
// first, and the count goes from 0 to 1 with the yes.
TEST_F(SpecialOffers, ThatComeOnceAreRefusedOnPurpose) {
    // Otherwise the level check below would bring up this offer too.
    remove("Adventurer");
    add("Once", OfferType::FirstConnect, "TravelKit");
    level(8);
    SpecialOfferManager::Instance->checkSpecialOffer(OfferType::FirstConnect, 0);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    EXPECT_FALSE(shown()->panel1->Btn_Close->object()->active());
    EXPECT_EQ(count("TravelKit"), 0);
    shown()->Close(); // the back key
    EXPECT_TRUE(shown());
    tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_FALSE(shown());
    EXPECT_EQ(count("TravelKit"), 1);
}

// The hero gains a level while the player still thinks about the offer.
TEST_F(SpecialOffers, ThatWereRefusedComeNoMore) {
    remove("Adventurer");
    add("Once", OfferType::Level, "TravelKit");
    level(8);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    // This second check comes while the window is open. It must not leave a repeat waiting that
    // would show up after the refusal.
    level(9);
    tap(shown()->panel1->Btn_DontBuy);
    tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    wait(5);
    EXPECT_FALSE(shown());
}

TEST_F(SpecialOffers, RunLongerWhenTheyAreBoughtAgain) {
    const Label& left = *play.ui()
                             .mainMenuWindow()
                             ->Btn_SpecialOffer->object()
                             ->getInTree<SpecialOfferBadge>(true)
                             ->remainTime;
    // Works out the text anew at each call, so it can be compared with the label after every jump
    // in time.
    const auto stated = [] {
        return TimeStringUtil::GetRemainTimeString(SpecialOfferManager::getNextRemainTime(),
                                                   TimeStringUtil::fmtStr.plain, true);
    };
    level(8);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    tap(shown()->panel1->Btn_Close);
    // This is 100 seconds short of a day of 86,400 seconds, and the offer is still on.
    skipSeconds(86'300);
    wait(2);
    EXPECT_EQ(left.text, stated());
    play.client.click(play.ui().mainMenuWindow()->Btn_SpecialOffer);
    wait(0.5f);
    tap(shown()->panel2->Btn_BuyIt);
    wait(2);
    EXPECT_EQ(left.text, stated());
    EXPECT_TRUE(shown());
    // The purchase has given the offer new time, or it would have ended 100 seconds after the
    // first jump. This jump is 100 seconds longer than a day and goes past the new end too.
    skipSeconds(86'500);
    EXPECT_TRUE(play.client.until([] { return !shown(); }, 5)) << "it is over";
}

// He says no to what is his by then.
TEST_F(SpecialOffers, AreBoughtWhileThePlayerGivesUp) {
    remove("Adventurer");
    add("Once", OfferType::FirstConnect, "TravelKit");
    SpecialOfferManager::Instance->checkSpecialOffer(OfferType::FirstConnect, 0);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    play.game.server.wire.lag = 240; // frames, which is longer than anybody waits for an answer
    tap(shown()->panel1->Btn_BuyIt);
    // At 30 frames a second the answer takes eight seconds. After about five the client lets the
    // player press again, while the purchase is still on its way.
    wait(5);
    tap(shown()->panel1->Btn_DontBuy);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    play.client.until([] { return !shown(); }, 10);
    play.game.server.wire.lag = 0;
    // The purchase has been counted once. A yes to the question that may still be open must not
    // count as a refusal on top of it.
    EXPECT_EQ(count("TravelKit"), 1);
    if (MessageWindow::isMessageWindowActive()) tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_EQ(count("TravelKit"), 1);
    EXPECT_FALSE(shown());
}

// The answer to his first no was lost with the line.
TEST_F(SpecialOffers, CanBeLeftWhenTheServerHasHeardOfIt) {
    remove("Adventurer");
    add("Once", OfferType::FirstConnect, "TravelKit");
    SpecialOfferManager::Instance->checkSpecialOffer(OfferType::FirstConnect, 0);
    ASSERT_TRUE(play.client.until([] { return shown(); }, 30));
    NetMsg::SpOfferCancel no;
    no.spOfferId = "Once";
    // Asks the server directly, so the manager of the client knows nothing of this refusal. The
    // taps below then send a second one, which the server has already counted, and the window must
    // close nevertheless.
    play.player.ask(no);
    tap(shown()->panel1->Btn_DontBuy);
    tap(MessageWindow::GetMessageWindow()->Btn_Yes);
    EXPECT_FALSE(shown());
}

TEST_F(SpecialOffers, WaysToTheStoreCanRestForADay) {
    add("News2", OfferType::OpenStore, "");
    // Reports both occasions and waits for the third panel, which is the one that leads to the
    // store. False means that it did not come within ten seconds.
    const auto comes = [&] {
        level(8);
        SpecialOfferManager::Instance->checkSpecialOffer(OfferType::OpenStore, 0);
        return play.client.until([] { return shown() && shown()->panel3->isActive(); }, 10);
    };
    remove("Adventurer");
    ASSERT_TRUE(comes());
    tap(shown()->panel3->Btn_DontBuy);
    EXPECT_FALSE(comes());
    // A new manager has lost what the old one kept in memory. What still holds after this call
    // must come from the saved data.
    const auto restart = [&] {
        ModuleManager::ReleaseModule<SpecialOfferManager>();
        SceneObject::create("s")->add<Component>()->start(ModuleManager::AddModule<SpecialOfferManager>());
        play.client.frames(3);
    };
    restart();
    EXPECT_FALSE(comes()) << "not today";
    // The saved value is the game day of the refusal. With yesterday's number in its place the
    // offer may come again.
    ClientSaveData::SetString("CheckTodayOffer_News2", toText(TimeUtil::getGameDay() - 1));
    restart();
    EXPECT_TRUE(comes());

    std::string partner;
    // Events are joined in the order in which they arrive, so the comparison below checks their
    // order and that there are no others.
    shown()->listen(PelandroMgr::EventCheck, [&](auto event) { partner += toText(event) + " "; });
    InAppMgr::paid("id_popup_store_03");
    // This offer waits behind the open window. Going to the store must drop it, where an ordinary
    // close would bring it up.
    add("Now", OfferType::FirstConnect, "HuntersPurse");
    SpecialOfferManager::Instance->checkSpecialOffer(OfferType::FirstConnect, 0);
    tap(shown()->panel3->Btn_BuyIt);
    EXPECT_EQ(partner, "AE_BuyBanner_3 AE_ClickBanner_2 ");
    wait(2);
    EXPECT_FALSE(shown()) << "the others go with the way to the store";
}

// Anybody can ask for that, as often as he likes.
TEST_F(SpecialOffers, CountNoMoreThanTheirLimit) {
    // The request goes past the client, so the server's copy alone needs the level.
    play.player.theirs().team.level = 8;
    NetMsg::SpOfferCancel request;
    request.spOfferId = "Adventurer";
    // An empty text means that the server has accepted the request. Three are accepted, the fourth
    // is not, and an unknown id is refused as well.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(play.player.refused(request), "");
    EXPECT_NE(play.player.refused(request), "");
    request.spOfferId = "Nobody's";
    EXPECT_NE(play.player.refused(request), "");
}

} // namespace
} // namespace game
