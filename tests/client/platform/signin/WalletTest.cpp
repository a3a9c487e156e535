/*
 * Plays the platform server, the browser and the clipboard around the wallet login. A login asks
 * the server for a code, opens the wallet's page with it and waits until the clipboard holds an
 * address and a signature. The calls are coroutines that run on the client's owner, so a test
 * starts them and lets frames pass until a result shows. Most results, and the texts of exceptions
 * too, end up in the shared outcome, which must be cleared before the next start. The last test
 * compares the signed token that web pages get about the player.
 */
#include <gmock/gmock.h>

#include "client/net/web/WebPlatformClient.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/JsonWebToken.h"
#include "client/platform/signin/MetamaskSystem.h"
#include "client/platform/signin/Web3Wallet.h"
#include "tests/support/LogCapture.h"
#include "tests/support/login/TestEdition.h"
#include "tests/support/login/TestLogin.h"
#include "tests/support/login/TestPlatform.h"

namespace game {
namespace {

class WalletTest : public testing::Test {
protected:
    // GetOtp asks the platform server through this module, so it has to be added before a test
    // starts.
    WalletTest() { client.owner->start(ModuleManager::AddModule<WebPlatformClient>()); }

    Routine otp() {
        try {
            outcome = co_await Web3Wallet::GetOtp("device 1");
        } catch (const std::exception& e) {
            // A failure becomes text as well, so that waiting for a filled outcome ends either
            // way.
            outcome = e.what();
        }
    }
    Routine sign() {
        try {
            const auto result = co_await Web3Wallet::Sign("https://wallet/?code=", "a&b",
                                                          {.isCanceled = [this] { return stopped; }});
            outcome = result.accountId + " " + result.signature;
        } catch (const std::exception& e) {
            outcome = e.what();
        }
    }
    // The coroutine keeps both references, so the system and the account must live until it has
    // ended.
    static Routine giveUp(MetamaskSystem& system, PlatformLoginInfo& account) {
        account = co_await system.StartWithdrawal({});
    }
    std::string end(Routine routine) {
        // A text left from the call before would end the wait at once and be taken for the new
        // result.
        outcome.clear();
        client.owner->start(std::move(routine));
        client.soon([this] { return !outcome.empty(); });
        return outcome;
    }

    const LogCapture log;
    TestLogin client;
    std::string outcome;
    bool stopped = false;
};

TEST_F(WalletTest, GetsACodeOrSaysWhyNot) {
    TestPlatform platform;
    // The server is asked with the id percent-encoded, so "device 1" arrives as device%201.
    platform.answer("Account/MetamaskOtp?deviceId=device%201", R"({"resultCode": 0, "MetamaskOtp": "123"})");
    EXPECT_EQ(end(otp()), "123");
    // A code other than 0 and an answer that is no JSON are both "no code". A failed request,
    // further down, keeps its status in the text.
    for (const char* reply : {R"({"resultCode": 5})", "<html>"}) {
        platform.answer("Account/MetamaskOtp?deviceId=device%201", reply);
        EXPECT_EQ(end(otp()), "no code") << reply;
    }
    platform.answer("Account/MetamaskOtp?deviceId=device%201", {.status = 500});
    EXPECT_THAT(end(otp()), testing::HasSubstr("500"));
}

TEST_F(WalletTest, TakesTheSignatureFromTheClipboard) {
    // An address is 0x with 40 digits and a signature 0x with 130. They count only in this order,
    // with one semicolon between them and nothing behind.
    const std::string address = "0x" + std::string(40, 'a'), signature = "0x" + std::string(130, 'b');
    const std::pair<std::string, std::string> cases[] = {
        {address + ";" + signature, address + " " + signature},
        {address + ";" + signature + ";c", "sign error"},
        {signature + ";" + address, "sign error"},
        {"hello", "sign error"}};
    for (const auto& [answer, expected] : cases) {
        // Put there before the start, so ten frames must pass without an outcome. Only a text that
        // differs from it is read as the answer.
        Clipboard::get().setText("copied earlier");
        outcome.clear();
        client.owner->start(sign());
        client.frames(10);
        EXPECT_EQ(outcome, "") << "what was copied earlier is no answer";
        Clipboard::get().setText(answer);
        EXPECT_TRUE(client.until([this] { return !outcome.empty(); }, 1));
        EXPECT_EQ(outcome, expected);
    }
    // The code is "a&b". Unencoded, its & would begin another parameter of the address.
    EXPECT_EQ(client.device.browser.opened.back(), "https://wallet/?code=a%26b");
    Clipboard::get().setText("");
    client.owner->start(sign());
    // Set after the start, with nothing new in the clipboard, so only the cancellation can end
    // this wait.
    stopped = true;
    EXPECT_TRUE(client.until([this] { return outcome == "The operation was canceled."; }, 1));
}

TEST_F(WalletTest, SignsInWithTheWalletsAddress) {
    TestPlatform platform;
    // The system asks with the id of this device, so the answer is laid out under that one.
    platform.answer("Account/MetamaskOtp?deviceId=" + PlatformUtil::deviceId(),
                    R"({"resultCode": 0, "MetamaskOtp": "123"})");
    const std::string address = "0x" + std::string(40, 'a'), signature = "0x" + std::string(130, 'b');
    MetamaskSystem system;
    PlatformLoginInfo account;
    client.owner->start(giveUp(system, account));
    // The clipboard may be filled only after the page has opened, since what it held before is not
    // taken as an answer.
    ASSERT_TRUE(client.soon([&] { return !client.device.browser.opened.empty(); }));
    Clipboard::get().setText(address + ";" + signature);
    ASSERT_TRUE(client.soon([&] { return account.success; }));
    EXPECT_EQ(account.accountId + " " + account.signature, address + " " + signature);
    // A wallet's account is not a guest's, so its key is "0".
    EXPECT_TRUE(account.accountType_authed == AccountType::Metamask && account.guestKey == "0");
}

// The signature was made with another program.
TEST_F(WalletTest, TellsWebPagesWhoPlays) {
    TestEdition edition;
    EXPECT_EQ(JsonWebToken::getEncodedParamForRegion(), "");
    auto account = std::make_shared<LoginStep::PlatformSvr_AuthAccount>();
    account->accountType_authed = AccountType::Google;
    account->userNid = 77;
    client.login().SetStep(account);
    Session::getTeamInfo()->team.Id = 5;
    // The account and the team are there by now, so only the missing key keeps the result empty.
    EXPECT_EQ(JsonWebToken::getEncodedParamForRegion(), "") << "without a key";
    // With the key, the account and the team fixed, the token is the same each time and can be
    // compared to the letter.
    edition.settings.ExeKey = "abcdefgh1234567";
    EXPECT_EQ(JsonWebToken::getEncodedParamForRegion(),
              "eyJhbGciOiJIUzI1NiIsInR5cCI6IkpXVCJ9."
              "eyJhY2NvdW50X3R5cGUiOjIsImFjY291bnRfaWQiOiIiLCJ1c2VyX25pZCI6"
              "Ijc3IiwiY2hhcmFjdGVyX25pZCI6IjUifQ."
              "B3VsNo_Z-9_ysuTsoVC3rq_fw1iGpRHpdKbsdoP9TK8");
}

} // namespace
} // namespace game
