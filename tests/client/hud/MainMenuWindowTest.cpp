/*
 * Plays the window around the battle by clicks and keys, and checks what opens, what closes and
 * what keeps its place. Each test begins in a newly loaded field and works on the window that
 * belongs to it. Keys go through a helper that lets frames pass, while answers of the server and
 * loading are waited for with a limit. Tests about battle types skip the travelling: they hand
 * made-up field data to init and look at which parts remain. The last tests put their own answers
 * into the server and their own level into the battery.
 */
#include "client/hud/MainMenuWindow.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/ExitConfirmWindow.h"
#include "client/app/options/OptionInfoWindow.h"
#include "client/app/options/OptionWindow.h"
#include "client/field/loading/LoadingUI.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/menu/DeviceStatusWidget.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/hud/shortcuts/ShortcutItemWidget.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/bag/CostumeWindow.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/social/panels/SocialWidget.h"
#include "client/social/screenshot/ScreenShotWidget.h"
#include "client/store/coupons/CouponWindow.h"
#include "client/store/window/StoreWindow.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/widgets/channels/ChannelWidget.h"
#include "client/widgets/points/InfoBar.h"
#include "core/generic/EventLink.h"
#include "data/field/FieldData.h"
#include "data/quests/ContentType.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/TextInput.h"
#include "messages/character/Profile.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

using NetMsg::GetDetailTeamInfo;

class MainMenuWindowTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    // The reference holds over a journey to another field as well, since the interface is cleared
    // then and not made anew.
    MainMenuWindow& bar = *play.ui().mainMenuWindow();

    // The frame between press and release lets the key be seen as held. The two frames afterwards
    // give windows time to open or close before a test looks at them.
    void press(Key key) {
        Input::press(key);
        play.client.frames(1);
        Input::release(key);
        play.client.frames(2);
    }
    // The object is switched off before the window is added, so the window is not up until the bar
    // shows it.
    WidgetWindow& makeWindow(const char* name) {
        SceneObject* const object = SceneObject::create(name, bar.object());
        object->setActive(false);
        return *object->add<WidgetWindow>();
    }
};

// It is the way to the settings, from which players report errors.
TEST_F(MainMenuWindowTest, CoversNoPictureOfAnError) {
    play.client.click(bar.tabMainMenu);
    play.client.click(bar.mainMenu->Btn_Option);
    // Begins as true, so the test also fails if the event is never raised.
    bool isCovered = true;
    // The menu is looked at while the event is being told. Its state after the click would not
    // tell what lay on the screen at that moment.
    const EventLink hearing(WindowManager::reportingBug, [&] { isCovered = bar.mainMenu.isActive(); });
    WindowManager::getOverlay<OptionWindow>(false)->info->Btn_ReportBug->clicked();
    EXPECT_FALSE(isCovered);
}

// The menu opens and closes by touch and by key. Behind it the back key asks whether to leave.
TEST_F(MainMenuWindowTest, OpensAndClosesTheFullMenu) {
    // Window and tab have to agree. Open means both, and the checks for closed join them with
    // "or", so that a tab left selected fails too.
    const auto isOpen = [&] { return bar.mainMenu.isActive() && bar.tabMainMenu->selected(); };
    play.client.click(bar.tabMainMenu);
    EXPECT_TRUE(isOpen());
    play.client.click(bar.mainMenu->Btn_Option);
    press(Key::escape);
    EXPECT_TRUE(isOpen()) << "it is there again behind the settings";
    press(Key::p);
    EXPECT_FALSE(bar.mainMenu.isActive() || bar.tabMainMenu->selected());
    press(Key::p);
    // The menu takes this key for itself. The check for the question further down shows that
    // closing the menu did not ask about leaving as well.
    press(Key::escape);
    EXPECT_FALSE(bar.mainMenu.isActive() || bar.tabMainMenu->selected());
    press(Key::p);
    ASSERT_TRUE(isOpen());
    Pointer::press({400, 330}); // the ground beside it
    Pointer::release();
    EXPECT_FALSE(bar.mainMenu.isActive() || bar.tabMainMenu->selected());
    // With false the overlay is looked up and not made, so it may be null. A window that exists
    // but is hidden does not count as asked either.
    const auto isAsked = [] {
        const auto* const exit = WindowManager::getOverlay<ExitConfirmWindow>(false);
        return exit && exit->isActive();
    };
    EXPECT_FALSE(isAsked());
    press(Key::escape);
    EXPECT_TRUE(isAsked());
    press(Key::escape);
    EXPECT_FALSE(isAsked());

    // While a text is being edited, p is a letter of it and must not reach the shortcut.
    SceneObject::create("chat", bar.object())->add<TextInput>()->edit();
    press(Key::p);
    EXPECT_FALSE(bar.mainMenu.isActive()) << "the player writes";
}

TEST_F(MainMenuWindowTest, TheFullMenuTakesThePlaceOfTheBagWithAllThatLiesOverIt) {
    auto& bag = *WindowManager::open<CharacterWindow>();
    play.client.frames(2);
    // Takes the first thing the hero wears, so he must wear at least one. Its details then lie
    // over the bag when the key comes.
    bag.showItemDetail(play.player.team->inventory.equips->front());
    play.client.frames(2);
    press(Key::p);
    EXPECT_TRUE(bar.mainMenu.isActive());
    EXPECT_FALSE(bag.isActive());
}

TEST_F(MainMenuWindowTest, FriendsDropDownInPlaceOfTheFullMenu) {
    // Nothing closes the friends between the two passes. In the second one they are still open
    // when the menu comes up, and the tap on their tab has to show them and not fold them away.
    for (const char* const when : {"at first", "when they were open behind it"}) {
        play.client.click(bar.tabMainMenu);
        play.client.click(bar.tabSocial);
        EXPECT_TRUE(bar.socialWidget->isOpened()) << when;
        EXPECT_FALSE(bar.mainMenu.isActive()) << when;
        play.client.frames(1);
    }
}

// The camera's would lie over the hero in a duel.
TEST_F(MainMenuWindowTest, PanelsBesideTheBattleEndWithTheField) {
    play.client.click(bar.screenShotWidget->btn_openCaptureUI);
    play.client.click(bar.channelWidget->channelOpen);
    // Both panels take a while to open. Without this wait the checks after the journey could pass
    // for panels that had never been open.
    ASSERT_TRUE(play.client.until(
        [&] { return bar.screenShotWidget->isOpen() && bar.channelWidget->channelChange->active(); }, 5));
    // With true the overlay is made if it is not there yet. After the journey a null pointer is
    // expected, so hiding it would not be enough.
    WindowManager::getOverlay<ExitConfirmWindow>(true)->Show(true);
    play.travel("Village");
    EXPECT_FALSE(bar.screenShotWidget->isOpen());
    EXPECT_FALSE(bar.channelWidget->channelChange->active());
    EXPECT_FALSE(WindowManager::getOverlay<ExitConfirmWindow>(false)) << "a late tap would end the game";
}

// The store would open below it, and the lesson go on about the bag.
TEST_F(MainMenuWindowTest, LettersOpenNothingBelowALesson) {
    play.ui().start(ModuleManager::AddModule<TutorialMgr>());
    play.client.frames(2);
    TutorialMgr::ForceShowTutorial(bar.object(), TutorialInfoType::Info_12);
    ASSERT_TRUE(TutorialMgr::isShowTutorial());
    // The same key is pressed during the lesson and after it. The second press proves that u does
    // open the store and that the lesson alone held it back.
    press(Key::u);
    EXPECT_FALSE(WindowManager::isOpened<StoreWindow>());
    TutorialMgr::forceEndTutorial();
    press(Key::u);
    EXPECT_TRUE(WindowManager::isOpened<StoreWindow>());
}

// The question whether to leave the game would lie over the fight that has begun meanwhile.
TEST_F(MainMenuWindowTest, KeysOpenNothingBehindTheLoadingScreen) {
    // The request is made without a field, so the goal is set beforehand as the saved field of the
    // team on the server's side.
    play.player.theirs().team.savedFieldId = "Village";
    play.player.ask(NetMsg::WarpToField());
    ASSERT_TRUE(play.client.soon([] { return Scenes::find<LoadingUI>() != nullptr; }));
    press(Key::escape);
    press(Key::u);
    // The loading screen must still be up after the keys. Had it gone before, they would have been
    // pressed in the field and would prove nothing about loading.
    ASSERT_TRUE(Scenes::find<LoadingUI>());
    play.arrive("Village");
    const auto* const question = WindowManager::getOverlay<ExitConfirmWindow>(false);
    EXPECT_FALSE(question && question->isActive());
    EXPECT_FALSE(WindowManager::isOpened<StoreWindow>());
}

// The back key would close the window below them, and letters open others.
TEST_F(MainMenuWindowTest, PanelsOverWindowsTakeTheKeys) {
    auto& store = *WindowManager::open<StoreWindow>();
    play.client.frames(2);
    const InfoBar& points = *Scenes::find<InfoBar>();
    const auto isCoupon = [] { return WindowManager::isOpened<CouponWindow>(); };
    play.client.click(points.btn_showAll->get<Button>());
    // This key also closes an open store, as the end of this part shows. Here it must do nothing,
    // because the panel of points lies over the store.
    press(Key::u);
    EXPECT_TRUE(store.isActive() && points.pointPanel->active());
    press(Key::escape);
    EXPECT_TRUE(store.isActive() && !points.pointPanel->active());
    WindowManager::open<CouponWindow>();
    press(Key::u);
    EXPECT_TRUE(store.isActive() && isCoupon());
    // The coupon window has its text in focus, so closing it takes two presses: the first ends the
    // writing, the second closes the window.
    press(Key::escape); // he writes no longer
    press(Key::escape);
    EXPECT_TRUE(store.isActive() && !isCoupon());
    press(Key::u);
    EXPECT_FALSE(store.isActive());

    // The same once more with the settings, which are an overlay, below the coupon, which is an
    // overlay here too.
    play.client.click(bar.tabMainMenu);
    play.client.click(bar.mainMenu->Btn_Option);
    play.client.frames(2);
    const auto& settings = *WindowManager::getOverlay<OptionWindow>(false);
    play.client.click(Scenes::find<OptionInfoWindow>()->Btn_Coupon);
    play.client.frames(2);
    const auto& coupon = *WindowManager::getOverlay<CouponWindow>(false);
    EXPECT_TRUE(settings.isActive() && coupon.isActive());
    press(Key::escape);
    press(Key::escape);
    EXPECT_TRUE(settings.isActive() && !coupon.isActive());
    // Settings and menu are closed first. Otherwise one of them could be what holds back the key
    // for the bag, and not the writing.
    press(Key::escape);
    press(Key::p);

    auto* const name = SceneObject::create("friend", bar.object())->add<TextInput>();
    name->edit();
    press(Key::i);
    EXPECT_FALSE(WindowManager::isOpened<CharacterWindow>()) << "he writes";
}

TEST_F(MainMenuWindowTest, TheBagIsThereAgainBehindWhatItLedTo) {
    play.client.click(bar.tabInventory);
    // The reference is kept through the test, so it is this same bag that has to come back and not
    // a new one.
    const auto& bag = *WindowManager::get<CharacterWindow>(false);
    WindowManager::open<CostumeWindow>();
    play.client.frames(2);
    EXPECT_FALSE(bag.isActive());
    // Each press goes back one step: from the costumes to the bag, then from the bag to the field.
    // The bar has to be there after both.
    press(Key::escape);
    EXPECT_TRUE(bag.isActive() && bar.isActive());
    press(Key::escape);
    EXPECT_FALSE(bag.isActive());
    EXPECT_TRUE(bar.isActive());
}

TEST_F(MainMenuWindowTest, OpensWhatTheCharacterHasReached) {
    bar.start(ModuleManager::AddModule<ContentsUnlockStore>());
    EXPECT_FALSE(MenuWindow::open<OptionWindow>(ContentType::Battle_Arena, false));
    EXPECT_EQ(toast(), "You need level 8.");
    // The level is written straight into the team and nobody is told of it, so the lock has to
    // compare anew at each call: 10 is enough where 8 is asked.
    play.player.team->team.level = 10;
    EXPECT_TRUE(MenuWindow::open<OptionWindow>(ContentType::Battle_Arena, false));
}

TEST_F(MainMenuWindowTest, DoesWithoutSomePartsInSomeBattles) {
    // Works on one and the same bar for all cases. init must therefore also bring back what an
    // earlier type has hidden, as the buttons that are gone in the tutorial and there again for
    // the guild battle.
    const auto shown = [&](BattleType type) {
        FieldData field;
        field.id = "WolfMeadow";
        field.type = type;
        bar.init(field);
        std::string all;
        const std::pair<const char*, const SceneObject*> parts[] = {
            {"buttons ", bar.btnGrid},
            {"slots ", bar.heroControlWidget->shortcutItemWidget->object()},
            {"menu ", bar.tabMainMenu->object()},
            {"corner ", bar.LeftTopMenu},
            {"events ", bar.LeftTopMenuSub},
            {"exit ", bar.Btn_Exit->object()}};
        // Looks at the part's own switch and not at its parents. The names are joined in the order
        // of the list above, which the expected texts have to follow.
        for (const auto& [name, part] : parts) all += part->activeSelf() ? name : "";
        return all;
    };
    using enum BattleType;
    const std::pair<BattleType, const char*> cases[] = {{Field, "buttons slots menu corner events "},
                                                        {TutorialDungeon, "menu events exit "},
                                                        {GuildPvP, "buttons slots corner events exit "},
                                                        {WorldBoss, "buttons slots menu corner exit "},
                                                        {GlobalMoba, "buttons slots events exit "}};
    for (const auto& [type, parts] : cases) EXPECT_EQ(shown(type), parts) << toText(type);
}

// Else what he writes there walks his hero, and opens windows.
TEST_F(MainMenuWindowTest, ADoubleTapOnCouponLeavesItsTextInFocus) {
    play.client.click(bar.tabMainMenu);
    play.client.click(bar.mainMenu->Btn_Option);
    play.client.wait(2);
    tapTwice(Scenes::find<OptionInfoWindow>()->Btn_Coupon.get());
    const auto& coupon = *WindowManager::getOverlay<CouponWindow>(false);
    // An open window is not enough. The second tap of the pair must not take the focus away from
    // the text again.
    EXPECT_TRUE(coupon.isActive() && coupon.input->editing());
}

// The operators may close it and open it again while he plays.
TEST_F(MainMenuWindowTest, EachFieldTellsWhetherThereArePictures) {
    // Closes one kind of content and leaves the others open. The bar is never handed this object:
    // the lock holds while the object lives and ends with its block.
    struct Locks : ContentLocks {
        bool isLock(ContentLockType type, bool) override { return type == ContentLockType::ScreenShot; }
    };
    // init asks for the lock again each time, so the same field can offer pictures at one call and
    // not at another.
    const auto isOffered = [this] {
        bar.init(play.world().fieldData());
        return bar.screenShotWidget->btn_openCaptureUI->object()->activeSelf();
    };
    {
        const Locks closed;
        EXPECT_FALSE(isOffered());
    }
    EXPECT_TRUE(isOffered());
}

// In an arena both lists would lie over each other, and nobody could choose.
TEST_F(MainMenuWindowTest, OneListStandsAtTheRight) {
    // If both lists stood there the text would be "quests targets ", which matches no case. An
    // empty text means that neither is up.
    const auto lists = [&] {
        std::string all;
        if (bar.questlist.isActive()) all += "quests ";
        if (bar.targetSelect.isActive()) all += "targets ";
        return all;
    };
    using enum BattleType;
    const std::pair<BattleType, const char*> cases[] = {
        {Field, "quests "}, {Arena, "quests "}, {GlobalField, "targets "}, {GlobalMoba, ""}};
    for (const auto& [type, shown] : cases) {
        FieldData field;
        field.id = "WolfMeadow";
        // Each type is entered from the open field after the targets were chosen there, so an old
        // choice could bring a second list along. For Arena that means field, tap on targets,
        // arena, and then the quests alone. The case of the field itself goes without the tap.
        for (const BattleType each : {Field, type}) {
            field.type = each;
            bar.init(field);
            if (each == Field && type != Field) play.client.click(bar.tab_targetSelect);
        }
        EXPECT_EQ(lists(), shown) << toText(type);
        // Hiding and showing the bar must not bring back a list that the type of battle has put
        // away.
        bar.Show(false);
        bar.Show(true);
        EXPECT_EQ(lists(), shown) << toText(type) << ", seen again";
    }
}

TEST_F(MainMenuWindowTest, AWaitingRoomKeepsWindowsOfBattlesOut) {
    WidgetWindow &arena = makeWindow("arena"), &tower = makeWindow("tower"), &room = makeWindow("room");
    bar.ShowBattleWindow(arena);
    EXPECT_EQ(arena.object()->parent(), bar.battleWindowPivot);
    // The room hides the arena but does not replace it. The arena stays the battle window, and so
    // it can come back when the room is left.
    bar.ShowDungeonWaitingRoom(room);
    EXPECT_TRUE(room.isActive() && !arena.isActive());
    // The tower is turned away with a message. It neither shows itself nor takes the arena's place
    // as the battle window.
    bar.ShowBattleWindow(tower);
    EXPECT_EQ(toast(), "Leave the waiting room first.");
    EXPECT_TRUE(room.isActive() && !tower.isActive() && bar.GetBattleWindow() == &arena);

    press(Key::escape);
    EXPECT_TRUE(!room.isActive() && arena.isActive()) << "one step back";
    press(Key::escape);
    EXPECT_FALSE(arena.isActive() || bar.GetBattleWindow());
}

// --- What it opens for others ---

TEST_F(MainMenuWindowTest, ShowsOtherCharacters) {
    std::vector<std::string> asked;
    play.game.server.wire.answer<GetDetailTeamInfo>(
        [&](const GetDetailTeamInfo& ask) -> std::shared_ptr<NetMsgResult> {
            // An id of 0 stands for a search by name. That is why the list holds "Nobody" for the
            // first request and "77" for the second.
            asked.push_back(ask.id ? toText(ask.id) : ask.name.get());
            return refusal(&ask, "notfound");
        });
    play.ui().showOtherChrInfoByName("Nobody");
    EXPECT_TRUE(play.client.soon([&] { return toast() == "That character cannot be found now."; }));
    play.ui().showOtherChrInfo(77);
    // Waits for the request and not for the message, because the same message may still be there
    // from the first search.
    EXPECT_TRUE(play.client.soon([&] { return asked.size() == 2; }));
    EXPECT_EQ(asked, (std::vector<std::string>{"Nobody", "77"}));
}

TEST_F(MainMenuWindowTest, FindsNobodyOverALostLine) {
    // The line is closed in the middle of the request and no answer goes out. The player has to
    // read the same message as after a refusal.
    play.game.server.wire.answer<GetDetailTeamInfo>([](const GetDetailTeamInfo& ask) {
        ask.session->Close();
        return nullptr;
    });
    play.ui().showOtherChrInfo(77);
    EXPECT_TRUE(play.client.soon([&] { return toast() == "That character cannot be found now."; }));
}

// --- Time and device ---

TEST_F(MainMenuWindowTest, TellsTheTimeAndHowFullTheBatteryIs) {
    auto& status = *bar.object()->getInTree<DeviceStatusWidget>();
    // Switching the widget off and on makes it read the battery at once, with no frame in between.
    const auto showAgain = [&] {
        status.object()->setActive(false);
        status.object()->setActive(true);
    };
    const Color red{1, 0, 0, 1};
    // The two levels stand on both sides of the border: 0.2 keeps the usual colour, 0.19 is red
    // already.
    const std::pair<float, bool> levels[] = {{0.2f, false}, {0.19f, true}};
    for (const auto& [level, isRed] : levels) {
        Device::batteryLevel = level;
        showAgain();
        EXPECT_EQ(status.batteryBar->color == red, isRed) << level;
        EXPECT_EQ(status.batteryBar->fill, level);
    }
    // The level belongs to the device and not to this test, so it is set back to full for those
    // that follow.
    Device::batteryLevel = 1;
}

} // namespace
} // namespace game
