/*
 * Drives the settings window and its pages as a player would, with clicks and frames on a test
 * client beside a test game server. Most pages are reached through open(), and answer() presses a
 * button of the question box that follows. Leaving goes by way of the server: GoToSelectChr is
 * asked first, and the scene changes once it agrees or, for a log-out, also when it stays silent.
 * The wire's lag and replaced answers bring about slow, refusing and silent servers, and `scenes`
 * records where the player was sent.
 */
#include "client/app/options/OptionWindow.h"

#include <gmock/gmock.h>

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/LocalData.h"
#include "client/battle/view/stage/BattleStageSelector.h"
#include "client/net/login/LoginModule.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/generic/EventLink.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Input.h"
#include "engine/ui/Button.h"
#include "messages/character/Settings.h"
#include "messages/login/Teams.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/SkipTime.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/StatusFile.h"

namespace game {
namespace {

class OptionWindowTest : public testing::Test {
protected:
    // The pages read and write the options, so their module must run before a window opens. The
    // client is a member and therefore exists by now.
    OptionWindowTest() { add<OptionManager>(); }
    // Both are static and would carry this test's state into the next one.
    ~OptionWindowTest() override {
        BattleStageSelector::StaticInit();
        VersionCheckModule::statusFile.clear();
    }

    template <class Module>
    static void add() {
        SceneObject::create("starter")->add<Component>()->start(ModuleManager::AddModule<Module>());
    }
    static OptionManager::Options& options() { return OptionManager::options; }

    // Opens the window on that page.
    OptionWindow& open(Ref<TabMenu> OptionWindow::*tab) {
        // The two frames before the click let the window appear, so that the tab can be hit; the
        // two after it let the page open.
        auto* const window = WindowManager::getOverlay<OptionWindow>(true);
        window->Show(true);
        client.frames(2);
        client.click(window->*tab);
        client.frames(2);
        return *window;
    }
    // Takes a pointer to a member, so that one helper can press either Yes or No. If no box is
    // open, ASSERT_TRUE leaves only this helper: nothing is clicked, and the test itself goes on.
    void answer(Ref<Button> MessageWindow::*button) {
        client.frames(1);
        ASSERT_TRUE(MessageWindow::isMessageWindowActive());
        client.click(MessageWindow::GetMessageWindow()->*button);
    }

    TestClient client;
    TestGame game;
    std::vector<SceneType> scenes; // to which he was sent
    // Declared after `scenes`, so the link goes before the list that its callback writes to.
    const EventLink ways{UnifiedSceneManager::wanted, [this](SceneType scene) { scenes.push_back(scene); }};
};

// The menu's button lies beside the window.
TEST_F(OptionWindowTest, StaysOpenAfterADoubleTap) {
    auto* const window = WindowManager::getOverlay<OptionWindow>(true);
    SceneObject* const menu = SceneObject::create("menu", client.canvas());
    // The button fills the canvas, so the same point opens the window and, once that is open, lies
    // beside it.
    Rect::of(*menu).place("left 0 right 0 top 0 bottom 0");
    menu->add<Image>();
    menu->add<Button>()->clicked.add([=] { window->Show(true); });
    const auto tap = [&] {
        Input::touch(1, {20, 20});
        client.frames(1);
        Input::lift(1);
        client.frames(1);
    };
    client.frames(1);
    // The first tap opens the window and the second lands beside it. That would close it, but the
    // window takes no notice of such a tap right after opening. After the wait the same tap does
    // close it.
    tap();
    tap();
    EXPECT_TRUE(window->isActive());
    client.wait(1);
    tap();
    EXPECT_FALSE(window->isActive());
}

TEST_F(OptionWindowTest, RemembersItsPage) {
    auto* const window = WindowManager::getOverlay<OptionWindow>(true);
    window->Show(true);
    client.frames(2);
    EXPECT_TRUE(window->info->isActive());
    EXPECT_FALSE(window->Tab_FandomBox->object()->activeSelf()) << "this edition has none";
    client.click(window->Tab_Nation);
    EXPECT_TRUE(window->nation->isActive() && !window->info->isActive());
    // Lets the short time pass in which a tap beside the freshly opened window does not close it.
    client.frames(20);
    client.drag({9, 9}, {9, 9}); // beside it
    EXPECT_FALSE(window->isActive());
    window->Show(true);
    EXPECT_TRUE(window->nation->isActive() && !window->info->isActive());
}

TEST_F(OptionWindowTest, CreditsCloseFirstAndDoNotComeBackWithTheSettings) {
    OptionWindow& window = open(&OptionWindow::Tab_Info);
    const CreditsWindow& credits = *window.info->credits;
    client.click(window.info->Btn_Credits);
    ASSERT_TRUE(credits.isActive());
    // Close takes away one layer at a time: the credits go first, and only a call without open
    // credits closes the window.
    window.Close(); // as the back key does
    EXPECT_TRUE(window.isActive() && !credits.isActive());

    client.click(window.info->Btn_Credits);
    // Unlike Close, this puts the window away in one step with the credits still open. Showing it
    // again brings back the page but must not bring back the credits.
    window.Show(false);
    window.Show(true);
    EXPECT_TRUE(window.info->isActive() && !credits.isActive());
    window.Close();
    EXPECT_FALSE(window.isActive());
}

// --- The device ---

TEST_F(OptionWindowTest, DeviceOptionsAreSavedAsTheyAreChosen) {
    options().grapicQuality.set(5); // from another version
    ClientSaveData::AssetDownloadOption.set(1);
    OptionSystemWindow& page = *open(&OptionWindow::Tab_System).system;
    // Opening the page has replaced the 5 by 2 in the option itself, not just on the screen.
    EXPECT_EQ(options().grapicQuality.get(), 2);
    EXPECT_TRUE(page.downloadOption->btns[1]->selected()) << "chosen before the game began";
    // Filling the page with the saved choice must not count as choosing. The notice may come only
    // with the click on another button further down.
    EXPECT_EQ(toast(), "");
    client.click(page.grapicQuality->btns[0]);
    EXPECT_EQ(options().grapicQuality.get(), 0);
    page.bgm->setValue(30);
    EXPECT_EQ(options().bgm.get(), 30);
    page.downloadOption->btns[2]->OnClick();
    EXPECT_EQ(toast(), "This takes effect at the next start.");
    EXPECT_EQ(ClientSaveData::AssetDownloadOption.get(), 2);

    // The option changes behind the page's back, so Show has to read it anew. The value is also
    // the index of the button: 1 selects btns[1].
    options().autoQuestProgress.set(1); // by the quests' own switch
    page.Show(true);
    EXPECT_TRUE(page.autoQuestProgress->btns[1]->selected());
}

// --- What others may do ---

TEST_F(OptionWindowTest, PermissionsGoToTheServer) {
    TestPlayer player(game, "Hunter", "Crusader");
    const OptionGameFuncWindow& page = *open(&OptionWindow::Tab_Game).gamefunc;
    EXPECT_TRUE(page.allowPartyInvite->selected());
    client.click(page.allowPartyInvite);
    // The client's own copy changes with the click, while the one read through theirs() follows
    // once the request has gone through; hence the wait. allowWhisper must stay as it was, since
    // one switch may not alter another.
    EXPECT_FALSE(page.allowPartyInvite->selected() || player.team->options.allowInvite);
    EXPECT_TRUE(TestPlayer::soon([&] { return !player.theirs().options.allowInvite; }));
    EXPECT_TRUE(player.theirs().options.allowWhisper);

    // Replaces the server's reply to this message. The ten frames after the click give the refusal
    // time to arrive, so the switch is checked after it and not before.
    game.server.wire.answer<NetMsg::ChangeOption>(
        [](const NetMsg::ChangeOption& ask) { return refusal(&ask, "signin.expired"); });
    client.click(page.allowWhisper);
    client.frames(10);
    EXPECT_FALSE(page.allowWhisper->selected()) << "a refused one stays as the player chose it";

    EXPECT_TRUE(page.monsterChatBalloon->selected());
    client.click(page.monsterChatBalloon);
    EXPECT_FALSE(page.monsterChatBalloon->selected());
    // The option runs against its switch: an unselected switch is stored as 1.
    EXPECT_EQ(options().monsterChatBalloon.get(), 1);
}

// --- The language ---

TEST_F(OptionWindowTest, AnotherLanguageLogsOut) {
    TestPlayer player(game, "Hunter", "Crusader");
    add<AssetLoader>();
    OptionNationWindow& page = *open(&OptionWindow::Tab_Nation).nation;
    page.OnBtnClicked(LanguageType::English);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive()) << "it is that already";
    // No comes first, then Yes. Each pass begins by checking for English, so the second pass
    // proves that No changed nothing.
    for (const auto button : {&MessageWindow::Btn_No, &MessageWindow::Btn_Yes}) {
        EXPECT_EQ(LocalData::CurLanguage(), LanguageType::English);
        page.OnBtnClicked(LanguageType::Korean);
        answer(button);
    }
    EXPECT_EQ(LocalData::CurLanguage(), LanguageType::Korean);
    // The language has changed already, but the log-out needs the server and a change of scene, so
    // it takes more frames.
    EXPECT_TRUE(TestPlayer::soon([] { return Scenes::active().name == "LoginScene"; }));
}

TEST_F(OptionWindowTest, BeforeTheSignInALanguageIsChangedAtOnce) {
    auto* const page = WindowManager::open<OptionNationWindow>();
    // The page stands alone here, without the settings window around it. With this flag
    // OnBtnClicked asks nothing and has changed the language when it returns.
    page->skipConfirmWindow = true;
    page->OnBtnClicked(LanguageType::Korean);
    EXPECT_EQ(LocalData::CurLanguage(), LanguageType::Korean);
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
}

// --- The account ---

TEST_F(OptionWindowTest, OnlyPagesThatThereAreHaveButtons) {
    // Names pages for CS and Terms but none for Help or Private, so those two buttons must stay
    // hidden. It has to be written before the module that reads it is added.
    writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"},
        "RedmineUrl": "https://example.org/reports", "Urls": {"CS": "mailto:help@example.org", "Terms": "https://example.org/terms"}}})");
    add<VersionCheckModule>();
    const OptionInfoWindow& page = *open(&OptionWindow::Tab_Info).info;
    const auto isShown = [](const Button* button) { return button->object()->activeSelf(); };
    EXPECT_TRUE(isShown(page.Btn_CS) && isShown(page.Btn_TermsOfService) && isShown(page.Btn_Coupon));
    EXPECT_FALSE(isShown(page.Btn_Help) || isShown(page.Btn_Private));
    EXPECT_FALSE(page.channelRow->activeSelf());
    client.click(page.Btn_TermsOfService);
    client.click(page.Btn_CS);
    EXPECT_EQ(client.device.browser.opened[0], "https://example.org/terms");
    // Subject and body are percent-encoded, or blanks and colons would break the link: a blank
    // becomes %20 and a colon %3A.
    EXPECT_THAT(client.device.browser.opened[1],
                testing::StartsWith("mailto:help@example.org?subject=A%20question&body=Character%3A%20"));
    // %7B is an encoded opening brace. Finding one would mean that a placeholder of the text was
    // never filled in.
    EXPECT_THAT(client.device.browser.opened[1], testing::Not(testing::HasSubstr("%7B")));
    client.click(page.Btn_CopyUserId);
    // Nobody has signed in, so the user number is 0.
    EXPECT_EQ(client.device.clipboard.text(), "UN0");

    int reports = 0;
    const EventLink hearing(WindowManager::reportingBug, [&] { ++reports; });
    client.click(page.Btn_ReportBug);
    EXPECT_EQ(reports, 1);
    EXPECT_FALSE(page.isActive()) << "its picture shows the game";
}

TEST_F(OptionWindowTest, LogsOutOnceTheServerAgrees) {
    TestPlayer player(game, "Hunter", "Crusader");
    add<AssetLoader>();
    const OptionInfoWindow& page = *open(&OptionWindow::Tab_Info).info;
    // The server refuses first. The player has agreed to log out by then, yet the session must
    // keep its team.
    game.server.wire.answer<NetMsg::GoToSelectChr>(
        [](const NetMsg::GoToSelectChr& ask) { return refusal(&ask, "signin.expired"); });
    client.click(page.Btn_LogOut);
    answer(&MessageWindow::Btn_Yes);
    client.frames(20);
    EXPECT_TRUE(Session::getTeamInfo());
    // Clears away any box still open, so that the next answer() meets the new question and not an
    // old message.
    MessageWindow::CloseWnd();

    // An empty function removes the replacement, and the server handles the message by itself
    // again.
    game.server.wire.answer<NetMsg::GoToSelectChr>({});
    client.frames(2);
    client.click(page.Btn_LogOut);
    answer(&MessageWindow::Btn_Yes);
    EXPECT_TRUE(TestPlayer::soon([] { return Scenes::active().name == "LoginScene"; }));
}

TEST_F(OptionWindowTest, OnASlowLineThePlayerLeavesOnceForWhereHeWantedLast) {
    TestPlayer player(game, "Hunter", "Crusader");
    // The first request is still unanswered at frame 160, when the log-out is asked for. At frame
    // 560 there has been time for answers to both, but only one move may be recorded. The later
    // wish wins, so the first answer must not lead to SelectScene.
    game.server.wire.lag = 200;
    OptionInfoWindow::DoGoToChrSelect();
    client.frames(160); // the input is free again
    OptionInfoWindow::DoLogout();
    client.frames(400);
    EXPECT_EQ(scenes, std::vector{SceneType::LoginScene});
}

TEST_F(OptionWindowTest, ASilentServerHoldsNobodyInTheGame) {
    TestPlayer player(game, "Hunter", "Crusader");
    // A null reply means that nothing is sent back at all, which differs from a refusal.
    game.server.wire.answer<NetMsg::GoToSelectChr>([](const auto&) { return nullptr; });
    OptionInfoWindow::DoGoToChrSelect();
    // Longer than the client waits for an answer. Going to the characters is then given up with a
    // toast, whereas the log-out below goes ahead without the server.
    client.wait(11);
    EXPECT_EQ(toast(), "The server does not answer.");
    EXPECT_TRUE(scenes.empty());
    OptionInfoWindow::DoLogout();
    client.wait(11);
    EXPECT_EQ(scenes, std::vector{SceneType::LoginScene});
}

// The server has let him go. He would stand in a field where nobody answers him any more.
TEST_F(OptionWindowTest, AnAnswerThatComesLateStillLeadsToTheCharacters) {
    TestPlayer player(game, "Hunter", "Crusader");
    game.server.wire.lag = 400; // frames
    OptionInfoWindow::DoGoToChrSelect();
    // The client has stopped waiting by now, as with the silent server above, but the answer is
    // still on its way. It must count when it comes.
    client.wait(11);
    EXPECT_TRUE(scenes.empty());
    EXPECT_TRUE(client.until([&] { return !scenes.empty(); }, 10));
    EXPECT_EQ(scenes, std::vector{SceneType::SelectScene});
}

// If a request to give up an account could still go through, the next sign-in would ask the player to carry
// it out.
TEST_F(OptionWindowTest, NobodyGivesUpHisAccountWhoHasToStay) {
    TestPlayer player(game, "Hunter", "Crusader");
    add<WithdrawalManager>();
    add<LoginModule>();
    add<AssetLoader>();
    LoginModule::Instance->SetStep(std::make_shared<LoginStep::PlatformSvr_AuthAccount>());
    const OptionInfoWindow& page = *open(&OptionWindow::Tab_Info).info;
    // Agrees to the question and leaves 20 frames for the server's answer to GoToSelectChr. The
    // withdrawal mode may be on only if that answer let the player go.
    const auto giveUp = [&] {
        client.click(page.Btn_WithDrawal);
        answer(&MessageWindow::Btn_Yes);
        client.frames(20);
        return WithdrawalManager::Instance->isWithdrawalMode();
    };
    game.server.wire.answer<NetMsg::GoToSelectChr>(
        [](const NetMsg::GoToSelectChr& ask) { return refusal(&ask, "signin.expired"); });
    EXPECT_FALSE(giveUp());
    MessageWindow::CloseWnd();
    game.server.wire.answer<NetMsg::GoToSelectChr>({});
    client.frames(2);
    EXPECT_TRUE(giveUp());
}

TEST_F(OptionWindowTest, AnAccountIsGivenUpOnceADay) {
    add<WithdrawalManager>();
    const auto now = static_cast<int32_t>(TimeUtil::GetCurrentUSec());
    // The times are in seconds: 90000 is 25 hours and so more than a day ago, 3600 is a single
    // hour. A 0 does not hold the player back either.
    const std::pair<int32_t, bool> cases[] = {{0, true}, {now - 90000, true}, {now - 3600, false}};
    for (const auto& [asked, may] : cases) {
        WithdrawalManager::Instance->setWithdrawalApplyTime(asked);
        const OptionInfoWindow& page = *open(&OptionWindow::Tab_Info).info;
        client.click(page.Btn_WithDrawal);
        EXPECT_EQ(MessageWindow::isMessageWindowActive(), may) << asked;
        MessageWindow::CloseWnd();
        client.frames(1);
    }
    // One hour of 24 has passed, so about 23 remain. Only the leading 2 is compared, which leaves
    // room for the time that the test itself takes.
    EXPECT_TRUE(toast().starts_with("You can ask for it again in 2")) << toast();
    // The page is not opened again, so the click itself has to compare the times.
    skipDays(1);
    client.click(WindowManager::getOverlay<OptionWindow>(true)->info->Btn_WithDrawal);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive()) << "the page was open all day";
}

} // namespace
} // namespace game
