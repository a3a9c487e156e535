/*
 * Goes through the registered window types in a played village and opens them by name, so a new
 * window is tested without being added here. One test opens them with no parameters, one closes
 * them with the back key, and the others check slow answers and which window lies in front. One
 * game serves a whole loop, so each round must close what it opened before the next begins. The
 * counts at the end make sure that the loops did not skip nearly everything.
 */
#include "client/hud/MainMenuWindow.h"
#include "client/modes/BattleWindow.h"
#include "client/modes/ResultWindow.h"
#include "client/social/chat/ChatWindow.h"
#include "client/social/party/PartyWidget.h"
#include "client/social/people/OtherChrInfoWindow.h"
#include "client/social/users/InviteWindow.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/buttons/CloseWindowBtn.h"
#include "server/GameServer.h"
#include "tests/support/PlayedField.h"
#include "tests/support/PressKey.h"

namespace game {
namespace {

// What leads to a window gives it what it shows. Without that it closes or stays empty, and there is nothing
// to confirm.
TEST(Openings, NeedNoParameters) {
    PlayedField play("Village");
    int opened = 0;
    for (const ComponentType* const type : ComponentTypes::all()) {
        // An instance made just to learn its kind. A type that cannot be made gives null, which
        // the cast passes on, and is skipped.
        const auto sample = type->make ? type->make() : nullptr;
        if (!dynamic_cast<WidgetWindow*>(sample.get())) continue;
        SCOPED_TRACE(type->name);
        // A window may close and be destroyed in the frames below, so it is held by a Ref and not
        // a bare pointer.
        const Ref<WidgetWindow> window = WindowManager::open(type->name, true);
        opened += window ? 1 : 0;
        play.client.frames(3);
        SceneObject* const confirm = window ? window->object()->find("Btn_Confirm") : nullptr;
        // Confirming without anything to confirm must do no harm. A hidden button is left alone,
        // as no player could press it.
        if (confirm && confirm->active()) confirm->need<Button>().clicked();
        play.client.frames(1);
        // Messages and close buttons that a window left behind would otherwise take part in the
        // next round.
        CloseBtn::Clear();
        WindowManager::close();
        MessageWindow::CloseWnd();
        play.client.frames(1);
        // This one stops the test, because with the root hidden the windows after it would tell
        // nothing.
        ASSERT_TRUE(WindowManager::instance()->root->isActive()) << "the other windows are hidden";
    }
    EXPECT_GT(opened, 100);
    EXPECT_TRUE(play.ui().mainMenuWindow());
}

TEST(Openings, NoListIsCalledEmptyBeforeItHasCome) {
    PlayedField play("Village", "Crusader", 20);
    // The answers take 60 frames and the windows are looked at after 10, so no list can have come
    // yet.
    play.game.server.wire.lag = 60; // frames
    const std::pair<const char*, const char*> cases[] = {
        {"MailWindow", "There is no mail."},
        {"GuildWindow", "There is no such guild."},
        {"RankWindow", "Nobody has a rank here yet."},
        {"CompetitionWindow", "Nobody has opened a room yet. Open the first one!"}};
    for (const auto& [name, text] : cases) {
        const WidgetWindow* const window = WindowManager::open(name, true);
        play.client.frames(10);
        EXPECT_TRUE(window->isActive()) << name;
        // The label may exist with its text already, as long as it is not shown.
        for (const Label* const each : window->object()->allInTree<Label>())
            EXPECT_FALSE(each->object()->active() && each->text == text) << text;
    }
}

// The key closes one thing at a time, and never asks whether to leave the game while a window is open.
TEST(Openings, TheBackKeyClosesEachWindow) {
    // These are opened as overlays, above the other windows.
    const std::set<std::string_view> above{"MonsterInfoWindow", "NpcInfoWindow", "OptionWindow",
                                           "OtherChrInfoWindow"};
    // Left out of the loop, for the reasons beside them.
    const std::set<std::string_view> others{
        "ArenaVSWindow",      "ShowDownSingleVSWindow", // until the fight begins
        "TutorialMainWindow", "TutorialOverlayWindow",  // until the lesson is over
        "CreateWindow",       "SelectWindow",           // of other scenes
        "ChatWindow",         "DungeonWaitingRoom",
        "MainMenuWindow",     "NoticeEventWindow", // opened in their own ways
        "ItemSellWindow"};                         // a part of others
    PlayedField play("Village");
    const auto goBack = [&] {
        pressKey(Key::escape);
        play.client.frames(2);
    };
    const auto isAskedToLeave = [] {
        const auto* const exit = WindowManager::getOverlay("ExitConfirmWindow", false);
        return exit && exit->isActive();
    };
    int closed = 0;
    for (const ComponentType* const type : ComponentTypes::all()) {
        const auto sample = type->make ? type->make() : nullptr;
        // The windows for results and for observers are not expected to close with the key.
        const bool staysOpen =
            dynamic_cast<ResultWindow*>(sample.get()) || type->name.starts_with("Observer");
        if (!dynamic_cast<WidgetWindow*>(sample.get()) || staysOpen || others.contains(type->name)) continue;
        SCOPED_TRACE(type->name);
        const bool isAbove = above.contains(type->name);
        const Ref<WidgetWindow> window =
            isAbove ? leadTo({.window = type->name, .overlay = true}) : WindowManager::open(type->name, true);
        // Battle windows are shown by the main menu, so that has to be there first.
        if (dynamic_cast<BattleWindow*>(window.get()) || type->name == "GlobalFieldWindow") {
            play.ui().openMainMenu();
            play.ui().mainMenuWindow()->ShowBattleWindow(*window);
        }
        play.client.frames(3);
        const auto isShown = [&] { return window && window->object()->active(); };
        // A window that closed by itself for want of parameters is neither checked nor counted.
        if (isShown()) {
            // Up to three presses: one may close a panel inside the window, and the window itself
            // goes with a later one.
            for (int steps = 0; steps < 3 && isShown(); ++steps) goBack(); // its panels go first
            EXPECT_FALSE(isShown());
            // A press that passes by an open window would reach the game and bring up the question
            // whether to leave.
            EXPECT_FALSE(isAskedToLeave()) << "it was not in front";
            ++closed;
        }
        CloseBtn::Clear();
        WindowManager::close();
        MessageWindow::CloseWnd();
        play.client.frames(1);
    }
    EXPECT_GT(closed, 60);
}

// A push leads to the bag, and a list of players to the chat, from whatever is open.
TEST(Openings, LieOverWindowsThatWereMadeAfterThem) {
    PlayedField play("Village");
    // The chat and the bag are made first and closed again, so the guild window comes after them.
    // When they are opened once more, they must still lie above it.
    ChatWindow::Show();
    ChatWindow::Hide();
    leadTo({"CharacterWindow"})->Close();
    const WidgetWindow* const guild = leadTo({"GuildWindow"});
    const WidgetWindow* const bag = leadTo({"CharacterWindow"});
    play.client.frames(3);
    // The click lands on the button only if the bag is in front. The guild window must stay open
    // behind it.
    play.client.click(bag->object()->getInTree<CloseWindowBtn>());
    EXPECT_FALSE(bag->isActive());
    ChatWindow::Show();
    play.client.frames(3);
    play.client.click(WindowManager::get<ChatWindow>(false)->Btn_Hide);
    EXPECT_FALSE(WindowManager::get<ChatWindow>(false)->full->activeSelf());
    EXPECT_TRUE(guild->isActive());

    const Way player{.window = "OtherChrInfoWindow", .overlay = true};
    // The same for overlays: this one is made before the list of players to invite, and then
    // opened over it.
    leadTo(player)->Close();
    InviteWindow::Show(*play.ui().mainMenuWindow()->party.get());
    const auto* const friends = static_cast<OtherChrInfoWindow*>(leadTo(player)); // from that list
    play.client.frames(3);
    play.client.click(friends->Btn_Close);
    EXPECT_FALSE(friends->isActive());
}

} // namespace
} // namespace game
