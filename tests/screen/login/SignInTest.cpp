/*
 * Leads a new player from the title screen through language, account and server to the queue, and
 * in a second test shows the other platforms on offer. The title screen runs with a game server
 * that the test can reach. Each press is followed by a wait for the button that marks the next
 * page, and the test stops if it does not come, as later presses would have nothing to hit.
 */
#include "client/assets/text/LocalData.h"
#include "server/GameServer.h"
#include "server/Queue.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/login/TestAccountSystem.h"
#include "tests/support/login/TestPages.h"
#include "tests/support/login/TestWays.h"
#include "tests/support/login/TitleScreen.h"

namespace game {
namespace {

// What a new player sees on his way into the world.
TEST(SignIn, LooksWell) {
    TitleScreen title;
    TestWindow window(title.engine);
    if (!window) GTEST_SKIP() << "no display";
    title.begin();
    ASSERT_TRUE(title.comes("Btn_SelectLogin"));
    title.engine.frames(3);
    window.lookUprightToo("signin-title");
    title.press("btnChangeLanguage");
    title.engine.frames(3);
    window.look("signin-language");
    // Picks the last language in the grid, so the picture's name holds as long as Korean stands at
    // the end.
    title.engine.click(title.ui().nationWindow->grid->Objs().back());
    title.ui().nationWindow->Close();
    window.look("signin-korean");
    // The language is set back, so that the rest of the way is seen in English.
    LocalData::changeNationFlag(LanguageType::English);
    title.press("Btn_SelectLogin");
    ASSERT_TRUE(title.comes("Btn_PlatformGuest"));
    title.engine.frames(3);
    window.lookUprightToo("signin-account");
    title.press("Btn_PlatformGuest");
    ASSERT_TRUE(title.comes("Btn_SelectGameServer"));
    title.engine.frames(3);
    window.lookUprightToo("signin-server");
    title.press("Btn_ShowMyChrList");
    title.engine.frames(3);
    window.look("signin-characters");
    title.press("Btn_Close");
    // With no room left, the player who presses the server button is put into the queue. This has
    // to be set before the press.
    title.game.server.queue.room = 0;
    title.press("Btn_SelectGameServer");
    ASSERT_TRUE(title.comes("Btn_CancelSelectGameServer"));
    title.engine.frames(20);
    window.look("signin-queue");
}

// This is a desktop whose edition knows other platforms.
TEST(SignIn, OffersOtherPlatforms) {
    TitleScreen title;
    // The edition, the pages and the account system are all set up before begin(), so the title
    // screen starts with them.
    TestWays ways;
    ways.edition.settings.useWebviewLogin = true;
    const TestPages pages;
    const TestAccountSystem facebook(AccountType::Facebook);
    TestWindow window(title.engine);
    if (!window) GTEST_SKIP() << "no display";
    title.begin();
    title.press("Btn_SelectLogin");
    ASSERT_TRUE(title.comes("Btn_PlatformGoogle"));
    title.engine.frames(3);
    window.lookUprightToo("signin-platforms");
}

} // namespace
} // namespace game
