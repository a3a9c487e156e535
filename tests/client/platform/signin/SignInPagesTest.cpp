// Signing in on web pages of other services.
#include <gmock/gmock.h>
#include <openssl/sha.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/platform/signin/JsonWebToken.h"
#include "client/platform/signin/SignInPage.h"
#include "client/ui/web/VexaWebWindow.h"
#include "engine/device/SignInKits.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"
#include "tests/support/login/TestPages.h"
#include "tests/support/login/TestPlatform.h"
#include "tests/support/login/TestWays.h"

namespace game {
namespace {

// Gives only its application id, which the address of Facebook's page needs as client_id. The
// login itself goes through the page.
struct Facebook : FacebookKit {
    std::string applicationId() override { return "fb7"; }
};

class SignInPagesTest : public testing::Test {
protected:
    SignInPagesTest() {
        ways.edition.settings.useWebviewLogin = true;
        ways.edition.settings.WebClientId = "web7";
    }
    // Signs in while happens plays what the page does. Whatever the outcome, the window must be
    // gone afterwards, so that check is made here for every test that comes this way.
    std::string signIn(AccountType type, std::function<void(WebView&)> happens) {
        pages.happens = std::move(happens);
        const std::string outcome = TestWays::signIn(client, type);
        EXPECT_FALSE(VexaWebWindow::webviewInstance);
        return outcome;
    }
    std::string answer(AccountType type, const std::string& message) {
        // Copies the message, because pages keeps the function after this call has returned.
        return signIn(type, [=](WebView& page) { page.messageReceived(message); });
    }

    // Declared first, so it also catches what the other members log while they are built and
    // destroyed.
    const LogCapture log;
    TestClient client;
    TestWays ways;
    TestPages pages;
    const Facebook facebook;
    TestPlatform platform;
};

constexpr auto google = AccountType::Google, apple = AccountType::Apple, fb = AccountType::Facebook;

TEST_F(SignInPagesTest, TakesTheServersAnswer) {
    const auto base64 = SignInPage::converterIDToBase64;
    // An outcome is the way, the user's id and the token, or a code. Google's answer has no id,
    // hence two spaces. Apple's is JSON in Base64, and "Änn" shows that letters beyond ASCII
    // survive. Facebook's "#_=_" is cut off before reading, and if nothing else is left it counts
    // as no answer, with the same code as Apple's.
    const std::tuple<AccountType, std::string, const char*> cases[] = {
        {google, R"({"resultCode": 0, "id_Token": "t"})", "Google  t"},
        {google, R"({"resultCode": 4, "id_Token": "t"})", "GoogleNoResult"},
        {google, "<html>", "GoogleNoResult"},
        {google, "", "GoogleNoResult"},
        {apple, base64(R"({"resultCode": 0, "userId": "Änn", "id_Token": "t"})"), "Apple Änn t"},
        {apple, base64(R"({"resultCode": 0, "id_Token": "t"})"), "AppleNoUserId"},
        {apple, base64(R"({"resultCode": 0, "userId": "ann"})"), "AppleNoIdToken"},
        {apple, base64(R"({"resultCode": 4, "userId": "ann", "id_Token": "t"})"), "AppleInvalidResultCode"},
        {apple, "no Base64", "AppleInvalidResultCode"},
        {apple, "", "AppleNoResult"},
        {fb, R"({"resultCode": 0, "userId": "ann"}#_=_)", "Facebook ann "},
        {fb, R"({"resultCode": 0})", "FBResultError"},
        {fb, "#_=_", "AppleNoResult"}};
    for (const auto& [type, message, outcome] : cases) EXPECT_EQ(answer(type, message), outcome) << message;
    // An answer that cannot be read may be reported, but its text must not appear in the log.
    for (const std::string& line : log.lines())
        EXPECT_EQ(line.find("<html>"), line.npos) << "it may be secret";
}

TEST_F(SignInPagesTest, ThePlayerMayLeaveThePage) {
    // Hides the member of the same name inside this test. Leaving is Canceled for all three, but a
    // page that fails to load has a code for each way, and Facebook shares Apple's.
    const std::pair<AccountType, const char*> ways[] = {
        {google, "Unknown"}, {apple, "AppleUnknownError"}, {fb, "AppleUnknownError"}};
    for (const auto& [type, failure] : ways) {
        EXPECT_EQ(signIn(type, [](WebView& page) { page.pageStarted("game://close"); }), "Canceled")
            << "by the cross that every page has";
        EXPECT_EQ(signIn(type, [](WebView& page) { page.closing(); }), "Canceled");
        EXPECT_EQ(signIn(type, [](WebView& page) { page.pageFailed(404, ""); }), failure);
    }
}

TEST_F(SignInPagesTest, TellsThePagesWhereToReturn) {
    // This moment is 1800000000 seconds after the start of 1970, which is the state expected in
    // Apple's address.
    const TestClock clock{TestClock::utc(2027, 1, 15, 8)};
    // The order matters: the addresses are read below as loaded[0] for Google, loaded[1] for Apple
    // and loaded[2] for Facebook.
    for (const AccountType type : {google, apple, fb}) {
        signIn(type, [](WebView& page) { page.closing(); });
    }
    // Stands as it is in the addresses of Apple and Facebook. In Google's it is percent-encoded,
    // so its slashes read %2F there.
    const std::string server = platform.address() + "BrekPlatform/Account/",
                      package = ways.edition.settings.packageName_And.get();
    EXPECT_EQ(pages.loaded[1], "https://appleid.apple.com/auth/authorize?client_id=" +
                                   ways.edition.settings.IOS_ServiceId + "&redirect_uri=" + server +
                                   "AppleSignIn&response_type=code&scope=name&response_mode=form_post"
                                   "&state=1800000000");
    EXPECT_EQ(pages.loaded[2], "https://www.facebook.com/v18.0/dialog/oauth?client_id=fb7&redirect_uri=" +
                                   server + "FacebookSignIn&state=" + package);

    // Google's page gets a riddle whose answer only the platform server has.
    const std::string& address = pages.loaded[0];
    EXPECT_THAT(address, testing::HasSubstr(
                             "BrekPlatform%2FAccount%2FGoogleSignIn&client_id=web7&state=" + package + ";"));
    // The state is the package, a semicolon and the verifier. Its 43 characters are what 32 bytes
    // make in Base64 for URLs without padding.
    const std::string verifier = address.substr(address.find(';') + 1, 43);
    std::array<uint8_t, SHA256_DIGEST_LENGTH> digest;
    SHA256(reinterpret_cast<const uint8_t*>(verifier.data()), verifier.size(), digest.data());
    // The verifier is random, so the challenge is worked out again from the one in the address:
    // its SHA-256 in Base64 for URLs. This is the S256 method of PKCE.
    EXPECT_THAT(address,
                testing::EndsWith(verifier + "&code_challenge=" + JsonWebToken::Base64UrlEncode(digest) +
                                  "&code_challenge_method=S256"));
}

TEST_F(SignInPagesTest, KnowsThePlayerTheNextTime) {
    // The id is saved in Base64. Together with the way of the last login it is enough to sign in
    // without a page, but there is no token, so the outcome ends with a space.
    ClientSaveData::PlatformLoginTempKey.set(SignInPage::converterIDToBase64("ann"));
    for (const AccountType type : {apple, fb}) {
        ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(type));
        EXPECT_EQ(TestWays::signIn(client, type), toText(type) + " ann ");
    }
    EXPECT_TRUE(pages.loaded.empty());
    // The loop ended with Facebook as the saved way. The saved id therefore no longer counts for
    // Apple, and its page is opened again.
    EXPECT_EQ(answer(apple, ""), "AppleNoResult") << "somebody else has signed in since";
}

TEST_F(SignInPagesTest, ADesktopWithoutPagesOffersNone) {
    // Takes the place of the fixture's pages by being built after them. It overrides nothing, and
    // the defaults offer no pages.
    struct NoPages : WebPages {
    } none;
    for (const AccountType type : {google, apple, fb}) EXPECT_FALSE(LoginPlatformManager::HasSystem(type));
    EXPECT_TRUE(LoginPlatformManager::HasSystem(AccountType::Guest));
}

} // namespace
} // namespace game
