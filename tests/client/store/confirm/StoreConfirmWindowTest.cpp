/*
 * Plays the window that asks before a purchase, from opening it over the store to what the server
 * then holds. It covers how many the hero can afford, prices, descriptions and refusals, taps that
 * come too fast or while an answer is due, and presents to other players. Most tests open the
 * window through one helper, click its buttons and compare the gold on the server, as the client
 * alone does not prove a purchase. Entries and locks are changed on the spot to bring about the
 * rare cases.
 */
#include "client/store/confirm/StoreConfirmWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/assets/text/LabelLocalFormat.h"
#include "client/net/SyncedClock.h"
#include "client/store/InAppMgr.h"
#include "client/store/StoreLockManager.h"
#include "client/store/confirm/StoreGiftWidget.h"
#include "client/store/results/StoreResultWindow.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/sliders/NumPad.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/labels/PriceWidget.h"
#include "messages/character/Profile.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/social/Mailbox.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PressKey.h"
#include "tests/support/steps/FoundGuild.h"

namespace game {
namespace {

class StoreConfirmWindowTest : public PlayedBag {
protected:
    StoreConfirmWindowTest() {
        // The client works out what he can afford from its own copy and the server takes the price
        // from the other, so both begin with the same gold.
        for (TeamInfo* each : bothSides(player)) each->team.gold = 10'000;
    }
    // Gives the loaded row itself, so a test that wants its change to show must make it before the
    // window reads the entry.
    static StoreData& entry(const char* id) { return changeable(*Data::LoadedTable<StoreTable>().Get(id)); }
    StoreConfirmWindow& ask(const char* id) {
        auto* const store = WindowManager::open<StoreWindow>();
        StoreConfirmWindow::Show(entry(id), store);
        client.frames(2);
        return *WindowManager::get<StoreConfirmWindow>(false);
    }
};

// In 32 bits three of them would cost 1,705,032,704.
TEST_F(StoreConfirmWindowTest, TellsLargePrices) {
    StoreData& offer = entry("HealingPotions");
    offer.priceInfo.price = 2'000'000'000;
    mine().team.gold = 7'000'000'000;
    const StoreConfirmWindow& window = ask("HealingPotions");
    // 7,000,000,000 at 2,000,000,000 each is 3.5, which is cut to 3.
    EXPECT_EQ(StoreConfirmWindow::CalcBuyableAmount(offer), 3);
    client.click(window.numPad->Btn_Max);
    client.frames(2);
    EXPECT_EQ(window.price->tmp_num->text, "6,000,000,000");
}

TEST_F(StoreConfirmWindowTest, OffersAsManyAsEitherPriceAllows) {
    StoreData& offer = entry("SilverBells"); // 900 gold or 9 crystals
    mine().team.gold = 1800;
    mine().cashInfo.Add(Platform::Free, 45);
    // The gold is enough for 2 and the crystals for 5. The larger number counts, not the sum, as
    // one purchase is paid in one currency.
    EXPECT_EQ(StoreConfirmWindow::CalcBuyableAmount(offer), 5);
    EXPECT_TRUE(StoreConfirmWindow::IsNumPadNeeded(offer));
    offer.restrictType = StoreRestrictType::Character;
    EXPECT_FALSE(StoreConfirmWindow::IsNumPadNeeded(offer));
}

TEST_F(StoreConfirmWindowTest, AsksForANumberWhereThereIsNone) {
    const StoreConfirmWindow& window = ask("HealingPotions");
    // Takes the number away altogether, which is not the same as being unable to pay: the window
    // asks for a number instead of buying.
    click(window.numPad->Btn_Backspace);
    click(window.Btn_Confirm);
    EXPECT_EQ(toast(), "Choose how many you want.");
    click(window.numPad->Btn_Max);
    // The enter key stands for the confirm button.
    pressKey(Key::enter);
    // Looks at the server's gold, which falls only when the purchase has really been made.
    EXPECT_TRUE(client.until([&] { return player.theirs().team.gold < 10'000; }, 1));
}

TEST_F(StoreConfirmWindowTest, TellsWhoCanPayNoneWhatHeLacks) {
    mine().team.gold = 0;
    const StoreConfirmWindow& window = ask("SilverBells"); // for gold or crystals
    click(window.numPad->object()->find("3")->get<Button>());
    click(window.Btn_Confirm);
    // He can afford none, so the digit gives no number to buy. The lack of money has to be told
    // before the lack of a number.
    EXPECT_EQ(toast(), "You are short of Gold.") << "it asked him how many he wanted";
}

// The window would tell that there are six days left, until next weekend's offer.
TEST_F(StoreConfirmWindowTest, GoesWithAnOfferThatEnds) {
    const DateTimeOffset now = TimeUtil::Now().toLocal();
    const DateTimeOffset end = PeriodDateTime::GetAbsDate(entry("WeekendTea").periodEnd, now, false);
    // Moves the clock to five seconds before the end of the offer. If that is two days off, it
    // goes ahead two days less five seconds. The window must then close by itself within the ten
    // seconds waited for below.
    SyncedClock::instance()->AddTestTick(end.ticks - now.ticks - 5 * DateTimeOffset::ticksPerSecond);
    const StoreConfirmWindow& window = ask("WeekendTea");
    EXPECT_TRUE(window.isActive());
    EXPECT_TRUE(client.until([&] { return !window.isActive(); }, 10));
    EXPECT_EQ(toast(), "That is not for sale.");
}

TEST_F(StoreConfirmWindowTest, HasRoomForSevenLines) {
    // Gives the entry a text of so many lines, opens the window and returns how many lines are
    // shown, with the text of the line for the rest or nothing if that is hidden.
    const auto shown = [&](int lines) {
        std::string text = "1";
        for (int i = 2; i <= lines; ++i) text += "\n" + toText(i);
        client.texts.set("storedescs", "Horns", text);
        const StoreConfirmWindow& window = ask("Horns");
        const bool isMore = window.lineAutoDescOverMax->object()->activeSelf();
        const auto count = std::ranges::count_if(
            window.descLists, [](const Ref<Label>& each) { return each->object()->activeSelf(); });
        return std::pair(count, isMore ? window.lineAutoDescOverMax->label()->text : "");
    };
    EXPECT_EQ(shown(1), std::pair(std::ptrdiff_t{1}, std::string())) << "its text says it all";
    EXPECT_EQ(shown(7), std::pair(std::ptrdiff_t{7}, std::string()));
    // Seven lines fill the room. With eight, the last place goes to the line about the rest, so
    // six are shown and 8 - 6 = 2 are left.
    EXPECT_EQ(shown(8), std::pair(std::ptrdiff_t{6}, std::string("and 2 more")));
}

// The list of an event's reward would be empty.
TEST_F(StoreConfirmWindowTest, ListsOnlyWhatARewardBrings) {
    EXPECT_TRUE(ask("TravelKit").Btn_Show_List->object()->activeSelf());
    EXPECT_FALSE(ask("FirstWeek").Btn_Show_List->object()->activeSelf());
}

TEST_F(StoreConfirmWindowTest, BuysOnWithoutAShow) {
    // The entry has to allow more than one purchase, as this test buys it twice.
    entry("TravelKit").restrictLimit = 3;
    const StoreConfirmWindow& window = ask("TravelKit");
    // With the show skipped, the window stays for the next purchase. The second click below
    // switches the show on again, and then the window gives way to the result.
    click(window.Tab_SkipResultEffect);
    click(window.Btn_Confirm);
    EXPECT_TRUE(window.isActive());
    EXPECT_FALSE(WindowManager::isOpened<StoreResultWindow>());
    click(window.Tab_SkipResultEffect);
    click(window.Btn_Confirm);
    EXPECT_FALSE(window.isActive());
    EXPECT_TRUE(WindowManager::isOpened<StoreResultWindow>());
    EXPECT_TRUE(agrees());
}

TEST_F(StoreConfirmWindowTest, BuysOnceByADoubleTap) {
    const StoreConfirmWindow& window = ask("HealingPotions");
    const int64_t price = entry("HealingPotions").priceInfo.price;
    // Taps twice with so many frames of the given length after each tap, then waits a second so
    // that the next pair counts as a new purchase.
    const auto tapTwice = [&](int frames, float seconds) {
        for (int i = 0; i < 2; ++i) {
            client.click(window.Btn_Confirm);
            for (int frame = 0; frame < frames; ++frame) FrameLoop::step(seconds);
        }
        client.wait(1);
    };
    tapTwice(5, 0.02f);
    EXPECT_EQ(player.theirs().team.gold, 10'000 - price);
    // The taps are a whole second apart here, 2 frames of 0.5 s, but still only two frames. A
    // guard that went by time alone would buy twice.
    tapTwice(2, 0.5f);
    EXPECT_EQ(player.theirs().team.gold, 10'000 - 2 * price) << "on a slow device";
}

// The window would close as if it was bought. So would those for presents and for new names.
TEST_F(StoreConfirmWindowTest, StaysWhileNothingMoreCanBeAskedFor) {
    // Keeps the first answer away for longer than the five seconds waited below, so the second
    // purchase is tried while the first is still open.
    game.server.wire.lag = 500;
    click(ask("HealingPotions").Btn_Confirm);
    client.wait(5);
    const StoreConfirmWindow& window = ask("TravelKit");
    click(window.Btn_Confirm);
    EXPECT_TRUE(window.isActive());
    EXPECT_EQ(toast(), "The last answer is still on its way.");
}

TEST_F(StoreConfirmWindowTest, GoesAlsoWhenThePurchaseIsRefusedAtOnce) {
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<StoreLockManager>());
    const StoreConfirmWindow& window = ask("TravelKit");
    NetMsg::StoreLockInfo lock;
    lock.storeLockInfo = std::make_shared<StoreLockInfoScheme>();
    lock.storeLockInfo->storeId = "TravelKit";
    lock.storeLockInfo->lockType = 2;
    // The lock comes when the window is already open, so the refusal happens at the confirm button
    // and not before. The client refuses by itself, and the gold on the server stays untouched.
    player.there().push(lock);
    client.wait(0.3f);
    click(window.Btn_Confirm);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    EXPECT_FALSE(window.isActive());
    EXPECT_EQ(player.theirs().team.gold, 10'000);
}

// Nobody needs a second one, and it is sold for a fraction of that.
TEST_F(StoreConfirmWindowTest, SellsEachCostumeOnceADay) {
    for (TeamInfo* each : bothSides(player)) each->addCrystal({Platform::Character, {}, 120});
    for (const char* const costume : {"Wings", "Lanterns"}) {
        const StoreConfirmWindow& window = ask(costume);
        // The second round confirms a costume that he already has, and must neither buy nor cost
        // anything.
        for (int i = 0; i < 2; ++i) {
            click(window.Btn_Confirm);
            client.wait(1);
        }
    }
    EXPECT_EQ(player.theirs().inventory.costumes.size(), 2u);
    // One of each costs 60 together. Had the second taps bought as well, all 120 would be gone.
    EXPECT_EQ(player.theirs().getPoint(RewardType::Crystal), 60);
}

TEST_F(StoreConfirmWindowTest, TellsWhereItArrives) {
    // The potions come twice, so the text for real money must also give way again when the window
    // is used for another entry.
    const std::pair<const char*, const char*> cases[] = {
        {"HealingPotions", "It arrives at once."},
        {"Crystals60", "Collect it in your purchases once you have paid."},
        {"HealingPotions", "It arrives at once."}};
    for (const auto& [id, told] : cases) EXPECT_EQ(ask(id).objTxtContract->get<Label>()->text, told) << id;
}

TEST_F(StoreConfirmWindowTest, SaysWhenNobodyTakesRealMoney) {
    // Without a shop to take real money the prices give way to a button that only explains. The
    // module is released again at the end of the test.
    SceneObject::create("start")->add<Component>()->start(ModuleManager::AddModule<InAppMgr>());
    const StoreConfirmWindow& window = ask("Crystals60");
    EXPECT_FALSE(window.priceBtns->activeSelf());
    EXPECT_EQ(window.unableIapMsg->text, "Unavailable");
    click(window.Btn_UnableIAP);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive());
    ModuleManager::ReleaseModule<InAppMgr>();
}

TEST_F(StoreConfirmWindowTest, PresentsComeByMail) {
    TestPlayer friendly(game, "Mira", "DarkWizard", 9);
    friendly.theirs().team.gold = 500;
    foundGuild(friendly, "Silver Owls");
    // The second player has a client of her own. The buyer's client and session are made the
    // current ones again before his windows open.
    GameClient::Instance = &player.client;
    Session::init().setTeamInfo(player.team, nullptr, nullptr, {}, nullptr);
    click(ask("GiftPotions").Btn_SendGift);
    auto& window = *WindowManager::get<StoreGiftWidget>(false);
    const auto find = [&](const char* name) {
        window.inputName->setText(name);
        click(window.Btn_Find);
        return toast();
    };
    EXPECT_EQ(find("  "), "Type the name of who gets it.");
    // Spaces around the name and the case of its letters do not matter: both are still his own
    // name.
    for (const char* const own : {" Hunter ", "hunter"})
        EXPECT_EQ(find(own), "You cannot give it to yourself.");
    EXPECT_EQ(find("Nobody"), "There is nobody called Nobody.");
    // Clears the last refusal, so it cannot be taken for an answer to the next search.
    Toast::SkipToast();
    find("Mira");
    EXPECT_EQ(window.avt->tmp_guildname->text, "Silver Owls");
    const auto offers = [](const Button& button) {
        return button.object()->need<ButtonHandler>().interactable();
    };
    // Once somebody is found, the same name need not be looked for again.
    EXPECT_FALSE(offers(*window.Btn_Find));
    window.inputName->setText("Mona"); // whom he means, but has not found yet
    // The name no longer fits the one who was found, so the present could go to the wrong player.
    // He has to search again first.
    EXPECT_FALSE(offers(*window.Btn_Confirm));
    find("Mira");
    click(window.Btn_Confirm);
    EXPECT_EQ(toast(), "Your present is on its way to Mira.");
    // The present costs 400 of his 10,000 gold.
    EXPECT_EQ(mine().team.gold, 9600);
    const auto& mails = mailboxes.of(friendly.there()).mails;
    ASSERT_FALSE(mails->empty());
    // The server puts the present into her mailbox under the id of the entry, with the goods in
    // the reward of the mail.
    EXPECT_EQ(mails->back()->msg, "GiftPotions");
    EXPECT_NE(mails->back()->reward->find("materials"), std::string::npos);
    EXPECT_TRUE(agrees()) << "the buyer has nothing of it";
    EXPECT_FALSE(WindowManager::isOpened<StoreConfirmWindow>());
}

TEST_F(StoreConfirmWindowTest, ALostLineSaysNothingOfWhoGetsAGift) {
    click(ask("GiftPotions").Btn_SendGift);
    const auto& window = *WindowManager::get<StoreGiftWidget>(false);
    // The server closes the line instead of answering the search.
    game.server.wire.answer<NetMsg::GetDetailTeamInfo>([](const NetMsg::GetDetailTeamInfo& request) {
        request.session->Close();
        return nullptr;
    });
    window.inputName->setText("Mira");
    client.frames(2);
    client.click(window.Btn_Find);
    ASSERT_TRUE(client.soon([&] { return !player.client.IsConnected(false); }));
    client.frames(5);
    // No answer is not the answer that there is nobody of that name, so nothing is told.
    EXPECT_EQ(toast(), "");
    // The search is over, even without an answer, and can be tried again.
    EXPECT_TRUE(window.Btn_Find->object()->need<ButtonHandler>().interactable());
}

} // namespace
} // namespace game
