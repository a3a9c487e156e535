/*
 * Follows a player who gives up his account in the options, signs in again while it waits to be
 * deleted, and takes it back. It runs through the real screens against a game server and a
 * platform server, once for a guest and once for an account of another kind. The guest key ties
 * the steps together: it decides which account a sign-in finds.
 */
#include "client/app/options/OptionInfoWindow.h"
#include "client/app/options/OptionWindow.h"
#include "client/platform/PlatformUtil.h"
#include "client/store/payment/IAPSystemBase.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "server/accounts/Accounts.h"
#include "server/web/PlatformServer.h"
#include "state/TeamInfo.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/TestAccountSystem.h"
#include "tests/support/login/TitleScreen.h"
#include "tools/Client/Guest.h"

namespace game {
namespace {

// He presses the guests' button, whatever lets him in.
void givesUpAndTakesBack(bool isGuest) {
    TitleScreen title;
    const auto signIn = [&] {
        title.press("Btn_SelectLogin");
        title.press("Btn_PlatformGuest");
    };
    title.begin();
    // The guest plays by itself until it is in the game, so that the account has a character. Its
    // object has to survive the scene changes on that way, and it goes afterwards so that it
    // presses nothing more.
    Guest& guest = *SceneObject::create("guest")->add<Guest>();
    guest.object()->keepAcrossScenes();
    ASSERT_TRUE(title.engine.soon([&] { return guest.isPlaying(); })) << guest.error();
    guest.object()->destroy();
    PlatformServer& platform = platformServer.of(title.game.server);
    platform.open(title.game.server, {});
    IAPSystemBase::ownPlatformServer = platform.address();

    const std::string key = PlatformUtil::getGuestKey();
    auto* const options = WindowManager::getOverlay<OptionWindow>(true);
    options->Show(true);
    title.engine.frames(2);
    title.engine.click(options->Tab_Info);
    title.press("Btn_WithDrawal");
    title.press("Btn_Yes");
    // After the Yes he has to sign in once more before the account is given up.
    title.press("Btn_PlatformGuest");
    ASSERT_TRUE(title.engine.soon([] { return MessageWindow::isMessageWindowActive(); })) << title.message();
    EXPECT_EQ(messageText(), "Your account will be deleted after a while.");
    MessageWindow::CloseWnd();
    ASSERT_TRUE(title.comes("Btn_SelectLogin"));
    // Only a guest gets a new key here. With an account from elsewhere the key stays as it was.
    EXPECT_EQ(PlatformUtil::getGuestKey() != key, isGuest);

    PlatformUtil::restoreGuestKey(key); // the game was killed before he had read that
    // With the old key the sign-in finds the account that waits for its deletion, and offers to
    // stop that instead of going on to the servers.
    signIn();
    title.press("Btn_WithdrawalStop");
    ASSERT_TRUE(title.comes("Btn_SelectLogin")) << title.message();
    EXPECT_EQ(toast(), "Your account stays.");
    signIn();
    ASSERT_TRUE(title.comes("Btn_SelectGameServer")) << title.message();
    // The character from the beginning is still there, so this is the old account and not a new
    // one.
    EXPECT_EQ(LoginModule::Instance->user()->characterList->at(0)->name, "Hunter");
    IAPSystemBase::ownPlatformServer.clear();
}

TEST(WithdrawalFlow, AGuestOfTheSampleGameGivesUpHisAccountAndTakesItBack) {
    givesUpAndTakesBack(true);
}
TEST(WithdrawalFlow, SoDoesWhoHasAnAccountElsewhere) {
    TestAccountSystem elsewhere(AccountType::Guest);
    // The guests' button is pressed here too, but the account behind it counts as one of Google.
    // The object lives until the whole run is over.
    elsewhere.account.accountType_authed = AccountType::Google;
    givesUpAndTakesBack(false);
}

} // namespace
} // namespace game
