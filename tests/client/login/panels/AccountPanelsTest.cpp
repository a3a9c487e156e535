/*
 * Walks the login scene's account panels as a player does, by pressing named buttons and waiting
 * for the object that should come next. A fake platform server gives the canned answers and keeps
 * the requests, so a test checks both what is on the screen and what was sent. The guest key and
 * the withdrawal record live outside the scene, and several tests compare the key before and after
 * a flow. The last test does without the title screen and puts one panel on a bare canvas.
 */
#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/login/LoginScene.h"
#include "client/login/panels/LoginGuestInfoPopUp.h"
#include "client/net/login/WithdrawalManager.h"
#include "client/platform/PlatformUtil.h"
#include "client/ui/messages/MessageWindow.h"
#include "server/GameServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/Told.h"
#include "tests/support/login/TestAccountSystem.h"
#include "tests/support/login/TestPlatform.h"
#include "tests/support/login/TestPlayGames.h"
#include "tests/support/login/TitleScreen.h"

namespace game {
namespace {

// The title screen of a game with a platform server.
class AccountPanels : public testing::Test {
protected:
    // The settings carry the address of the fake platform, so they have to be in place before
    // begin() starts the game. Both members are built before this body runs, whatever their order,
    // so the address is there already. The wait for Btn_SelectLogin lets each test start from a
    // finished title screen.
    AccountPanels() {
        title.settings(
            R"({"ServerInfo": {"ServerState": {"State": "Normal"}, "AuthServer": {"PlatformURL": ")" +
            platform.address() + R"("}}, "BindingAlert": {"UseAlert": true}})");
        title.edition.settings.useFirebaseLogin = true;
        title.begin();
        EXPECT_TRUE(title.comes("Btn_SelectLogin"));
    }
    // Puts the client into withdrawal mode for this account without going through the menu that
    // leads there. The record has to be set before the UI is hidden, as the tests next look for
    // the platform buttons with which the player confirms who he is.
    void giveUp(AccountType type, uint64_t userNid) {
        WithdrawalManager::Instance->setWithdrawalInfo(std::make_shared<WithdrawalInfo>(
            WithdrawalInfo{.accountType_start = type, .accountType_authed = type, .userNid = userNid}));
        title.ui().HideAllUI();
    }

    TitleScreen title;
    TestPlatform platform;
};

// The guest key is what ties this device to the guest account, so a new key means a new account.
// The test follows the key through the flow: it is the old one while the message is open and
// another one once the message is closed.
TEST_F(AccountPanels, AGuestWhoGivesUpHisAccountGetsANewOne) {
    const std::string key = PlatformUtil::getGuestKey();
    giveUp(AccountType::Guest, 77);
    ASSERT_TRUE(title.comes("Btn_PlatformGuest"));
    EXPECT_EQ(title.find("Btn_PlatformGuest")->getInTree<Label>()->text, "Delete my account");
    title.press("Btn_PlatformGuest");
    ASSERT_TRUE(title.engine.soon([] { return MessageWindow::isMessageWindowActive(); }));
    EXPECT_EQ(messageText(), "Your account will be deleted after a while.");
    // Checked while the message still stands: the key changes only after it is closed.
    EXPECT_EQ(PlatformUtil::getGuestKey(), key);
    MessageWindow::CloseWnd(); // the back key does that
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));
    EXPECT_NE(PlatformUtil::getGuestKey(), key);
    EXPECT_FALSE(WithdrawalManager::Instance->isWithdrawalMode());
}

// Two ways to end a withdrawal without one: the player signs in with an account other than the
// chosen one, or he closes the panel while the sign-in is still running. Neither may send a
// withdrawal request.
TEST_F(AccountPanels, GivesUpNoOtherAccount) {
    TestAccountSystem google(AccountType::Google);
    // The sign-in leads to user 55 while user 77 is to be given up, so the numbers differ and the
    // client stops with a toast.
    platform.answer("Account/CheckValid", R"({"resultCode": 0, "userNid": "55"})");
    giveUp(AccountType::Google, 77);
    title.press("Btn_PlatformGoogle");
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));
    EXPECT_EQ(toast(), "That is another account.");

    // A silent account system leaves the sign-in unanswered, which keeps the panel waiting until
    // btnClose is pressed.
    google.isSilent = true;
    giveUp(AccountType::Google, 77);
    title.press("Btn_PlatformGoogle");
    // Gives the sign-in time to begin, so that the close button meets it half way.
    title.engine.frames(2);
    title.press("btnClose");
    google.isSilent = false;
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));
    // Looks through the requests and not just the last one, as a withdrawal could have been sent
    // before some other request.
    for (const auto& each : platform.asked()) EXPECT_FALSE(each.starts_with("Account/Withdrawal")) << each;
}

TEST_F(AccountPanels, AnAccountThatIsGivenUpCanBeTakenBack) {
    const std::string key = PlatformUtil::getGuestKey();
    // The same number in both fields says that the account which signs in is the one that was
    // given up. That brings up the panel with Btn_WithdrawalStop.
    platform.answer("Account/Check", R"({"resultCode": 1, "userNid": "77", "withdrawalUserNid": "77"})");
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    title.press("Btn_WithdrawalStop");
    EXPECT_TRUE(title.comes("Btn_SelectLogin"));
    EXPECT_EQ(toast(), "Your account stays.");
    // It is the same request as for giving up, with flag=false to take it back. It has to carry
    // the key from before, since a new one would not name the account.
    EXPECT_THAT(platform.asked().back(), testing::HasSubstr("&guestKey=" + key + "&flag=false&"));
    EXPECT_EQ(PlatformUtil::getGuestKey(), key) << "it leads him to that account";

    // Now the server fails at the request itself. The old key must survive this, or the player
    // could no longer reach the account that he wants back.
    platform.answer("Account/Withdrawal", {.status = 503});
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    title.press("Btn_WithdrawalStop");
    const LoginMessageWindow& message = *LoginScene::instance()->messageWnd;
    EXPECT_TRUE(title.engine.soon([&] { return message.object()->active(); }));
    EXPECT_EQ(PlatformUtil::getGuestKey(), key) << "he can try again";
}

// The platform knows no account for this sign-in, so a panel asks first. Stopping leads back to
// the title, and the second round shows that the stop left nothing behind that blocks a new
// attempt.
TEST_F(AccountPanels, TellsOfANewAccountBeforeItIsMade) {
    title.edition.settings.runtimeStage = BuildStage::BREK; // others say it elsewhere
    TestAccountSystem google(AccountType::Google);
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGoogle");
    title.press("Btn_StopLogin");
    ASSERT_TRUE(title.comes("Btn_SelectLogin"));
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGoogle");
    title.press("Btn_ContinueLogin");
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
}

// With two accounts in the list the client cannot choose by itself, so a window asks. The test
// closes the window once with the escape key and then chooses in a second round.
TEST_F(AccountPanels, WhoeverHasSeveralAccountsAtPlayGamesChoosesOne) {
    TestPlayGames kit;
    ClientSaveData::PGSFirstLogined.set(true);
    title.edition.settings.useFirebaseLogin = false;
    platform.answer("Account/PgsTokenSubidList", R"({"resultCode": 0, "subid_list": [
        {"account_type": "0", "user_nid": "11", "character_list": []},
        {"account_type": "0", "user_nid": "12", "character_list": []}]})");
    // The first round closes the window and begins again from the title. The second leaves the
    // loop with the window still open, for the presses below.
    for (const bool chooses : {false, true}) {
        title.press("Btn_SelectLogin");
        title.press("Btn_PlatformPGS");
        ASSERT_TRUE(title.comes("pgsListWindow"));
        if (chooses) break;
        pressKey(Key::escape);
    }
    title.press("Btn_Select");
    title.press("btn_PGSLogin");
    EXPECT_TRUE(title.comes("Btn_SelectGameServer"));
    // User 11 is the first of the two in the list. The number in the last request shows that the
    // choice reached the server.
    EXPECT_NE(platform.asked().back().find("&userNid=11&"), std::string::npos);
}

TEST_F(AccountPanels, PlayersOfTheOldApplicationAreAskedForTheirKey) {
    // The accessor gives a const reference, and the cast lets the test change the status in place
    // after the title screen has loaded it.
    auto& status = const_cast<ServerStatus&>(VersionCheckModule::serverstatus());
    status.AppBlockInfo.MappingKeyPopUpLogins = {"Guest"};
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    ASSERT_TRUE(title.comes("LoginMappingKeyLinkPopUp"));
    // The popup comes by itself the first time. Once closed it can be opened again by its button.
    title.press("Btn_Close");
    title.press("Btn_ShowMappingLink");
    EXPECT_TRUE(title.comes("LoginMappingKeyLinkPopUp"));
    // This login is asked for a key and does not show one, so the button for showing it must not
    // be there.
    EXPECT_FALSE(title.find("Btn_ShowMappingDisplay"));
}

// The guest links a Google account from within his sign-in, and the client then signs in again
// with that account. The test waits for the account record to change from guest to Google.
TEST_F(AccountPanels, AGuestIsSignedInAnewWithTheAccountThatHeIsLinkedTo) {
    TestAccountSystem google(AccountType::Google);
    title.press("Btn_SelectLogin");
    title.press("Btn_PlatformGuest");
    title.press("Btn_GuestBinding");
    title.press("Btn_Ok");
    title.press("Btn_PlatformGoogle");
    title.press("Btn_Ok");
    EXPECT_TRUE(title.engine.soon([] {
        // The condition is asked again while the client signs in anew, and there may be no record
        // at that time, hence the test for null before the type is read.
        const auto account = LoginModule::Instance->platformSvr_AuthAccount();
        return account && account->accountType_start == AccountType::Google;
    }));
}

// Somebody tries a panel alone.
TEST(LoginPanels, ComplainOutsideTheirScene) {
    TestEngine engine;
    Templates::addFile("Ui/Alone", "alone: LoginUI_Platform\n");
    const SceneObject* const alone = Templates::make("Ui/Alone", engine.canvas());
    // Has to exist before the click, as it is to catch the line which the click writes.
    const LogCapture log;
    engine.click(alone->get<LoginUI_Platform>()->Btn_PlatformGuest);
    EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("belongs into the login scene")));
}

} // namespace
} // namespace game
