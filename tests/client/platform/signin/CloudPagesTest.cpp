// Signing in through the cloud on web pages.
#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/platform/signin/FirebaseWebAccount.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestClock.h"
#include "tests/support/login/TestPages.h"
#include "tests/support/login/TestWays.h"
#include "tests/support/web/TestWebFiles.h"

namespace game {
namespace {

using testing::HasSubstr;

constexpr auto guest = AccountType::Guest, google = AccountType::Google, fb = AccountType::Facebook;
constexpr const char* handler = "https://vexa.test/__/auth/handler";

// Lets the game talk to a small local server in place of the cloud and to pages that act by
// script. Every operation has a good answer from the start, and a test replaces the one it wants
// to go differently. Outcomes are compared as text: the way, the player's id and his token, or
// else the error.
class CloudPagesTest : public testing::Test {
protected:
    CloudPagesTest() {
        RegionSetting& settings = ways.edition.settings;
        settings.useFirebaseLogin = settings.useWebviewLogin = true;
        settings.firebaseWebLoginSettings = std::make_shared<FirebaseWebLoginSettings>(
            FirebaseWebLoginSettings{.apiKey = "key", .authDomain = "vexa.test"});
        // Both addresses are static, so they point to the test's server only until the destructor
        // puts the former ones back.
        FirebaseWebAccount::accounts = cloud.address() + "/";
        FirebaseWebAccount::tokens = cloud.address() + "/";
        answer("signUp", user("guest1"));
        answer("createAuthUri", R"({"authUri": "https://page", "sessionId": "s"})");
        answer("signInWithIdp", user("ann"));
        answer("token", R"({"id_token": "new", "refresh_token": "r2", "expires_in": "3600"})");
    }
    ~CloudPagesTest() override {
        FirebaseWebAccount::accounts = before_.first;
        FirebaseWebAccount::tokens = before_.second;
    }

    void answer(const std::string& operation, const std::string& reply, int status = 200) {
        cloud.set("/" + operation + "?key=key", TestWebFiles::Reply{reply, status});
    }
    static std::string user(const std::string& id) {
        return R"({"localId": ")" + id + R"(", "idToken": "of-)" + id +
               R"(", "refreshToken": "r", "expiresIn": "3600"})";
    }
    std::string signIn(AccountType type) { return TestWays::signIn(client, type); }
    std::string bind(AccountType type) {
        return TestWays::outcome(client, TestWays::get(client, type)->StartBinding({}));
    }
    // The player signs in there.
    void comesTo(const std::string& address) {
        // First the provider's page finishes loading, the one that createAuthUri named, then the
        // address the player is sent on to. The address is captured by value because the page
        // opens only later, after this function has returned.
        pages.happens = [=](WebView& page) {
            page.pageFinished(200, "https://page");
            page.pageFinished(200, address);
        };
    }
    void leaves() {
        // The page is closed before any address has been reached, which sign-in takes as a cancel.
        pages.happens = [](WebView& page) { page.closing(); };
    }
    // Needs at least one request to have been made, since back() on an empty list is undefined.
    std::string lastBody() const { return cloud.requests().back().body; }

    const LogCapture log;
    TestClient client;
    TestWays ways;
    TestPages pages;
    TestWebFiles cloud;

private:
    // Initialised before the constructor's body runs, so it still holds the original addresses.
    const std::pair<std::string, std::string> before_{FirebaseWebAccount::accounts,
                                                      FirebaseWebAccount::tokens};
};

TEST_F(CloudPagesTest, AGuestWhoLeavesAPageKeepsHisAccount) {
    EXPECT_EQ(signIn(guest), "Firebase guest1 of-guest1");
    leaves();
    EXPECT_EQ(signIn(google), "Canceled");
    finish(client, TestWays::get(client, google)->LogOut());
    // A new sign-up would now give guest2. That guest1 comes back shows that the account was kept
    // through the cancelled page and the logout.
    answer("signUp", user("guest2"));
    EXPECT_EQ(signIn(guest), "Firebase guest1 of-guest1");
    EXPECT_TRUE(ClientSaveData::FirebaseAnonymousUser.get());
}

TEST_F(CloudPagesTest, KnowsThePlayerTheNextTime) {
    comesTo(std::string(handler) + "?code=c");
    EXPECT_EQ(signIn(google), "Firebase ann of-ann");
    EXPECT_THAT(lastBody(), HasSubstr("handler?code=c"));
    // A guest's token in this request would link the Google account to him, as the test of binding
    // below shows.
    EXPECT_THAT(lastBody(), testing::Not(HasSubstr("idToken"))) << "he is nobody's guest";
    pages.loaded.clear();
    // The remembered account is enough the second time, so no page is loaded.
    EXPECT_EQ(signIn(google), "Firebase ann of-ann");
    EXPECT_TRUE(pages.loaded.empty());

    leaves();
    EXPECT_EQ(signIn(fb), "Canceled");
    // Unlike the guest above, a player who turns to another kind of account loses the remembered
    // one, even if he then leaves the page.
    EXPECT_FALSE(FirebaseWebAccount::user()) << "he wanted to be somebody else";
    EXPECT_EQ(pages.loaded.size(), 1u);
    // The code in the address lets its holder sign in, so it must not appear in the log.
    for (const std::string& line : log.lines()) EXPECT_EQ(line.find("code=c"), line.npos);
}

TEST_F(CloudPagesTest, AGuestTakesHisAccountAlong) {
    EXPECT_THAT(bind(google), HasSubstr("nobody is signed in"));
    signIn(guest);
    comesTo(handler);
    // A refusal must leave the guest as he was, still signed in and anonymous, so that he can try
    // again.
    answer("signInWithIdp", R"({"error": {"message": "FEDERATED_USER_ID_ALREADY_LINKED"}})", 400);
    EXPECT_THAT(bind(google), HasSubstr("ALREADY_LINKED"));
    EXPECT_TRUE(FirebaseWebAccount::user()->isAnonymous());
    answer("signInWithIdp", user("guest1"));
    EXPECT_EQ(bind(google), "Firebase guest1 of-guest1");
    // Sending the guest's own token along is what joins the two accounts: the id stays guest1, but
    // he is no longer anonymous.
    EXPECT_THAT(lastBody(), HasSubstr(R"("idToken":"of-guest1")"));
    EXPECT_FALSE(ClientSaveData::FirebaseAnonymousUser.get());
}

TEST_F(CloudPagesTest, OldTokensAreRenewed) {
    const auto renews = [this](const std::string& token) {
        answer("token", R"({"id_token": ")" + token + R"(", "refresh_token": "r2", "expires_in": "30"})");
    };
    // A token with only 30 seconds to live counts as old at once, so this first sign-in already
    // ends with the renewed one, fetched with refresh token "r".
    answer("signUp", R"({"localId": "guest1", "idToken": "old", "refreshToken": "r", "expiresIn": "30"})");
    renews("new");
    EXPECT_EQ(signIn(guest), "Firebase guest1 new");
    EXPECT_THAT(lastBody(), HasSubstr("refresh_token=r"));
    const TestClock server{TestClock::utc(2020, 1, 15)}; // whose time the game goes by from here on
    renews("newer");
    EXPECT_EQ(signIn(guest), "Firebase guest1 newer");
    // Two refusals are told apart. An invalid key is a matter of the setup, so it is logged and
    // the player stays remembered. If the cloud no longer knows the user, he is forgotten, and the
    // next sign-in signs up anew as guest2.
    answer("token", R"({"error": {"message": "API_KEY_INVALID"}})", 400);
    EXPECT_THAT(signIn(guest), HasSubstr("API_KEY_INVALID"));
    EXPECT_THAT(log.lines(), testing::Contains(HasSubstr("API_KEY_INVALID"))) << "for the operators";
    EXPECT_TRUE(FirebaseWebAccount::user()) << "that is not his fault";
    answer("token", R"({"error": {"message": "USER_NOT_FOUND"}})", 400);
    EXPECT_THAT(signIn(guest), HasSubstr("USER_NOT_FOUND"));
    answer("signUp", user("guest2"));
    EXPECT_EQ(signIn(guest), "Firebase guest2 of-guest2");
}

// Else he could not sign in for as long as the clock had been ahead.
TEST_F(CloudPagesTest, ATokenFromAClockThatWasWrongIsRenewed) {
    // 10800 seconds are three hours, where the other answers give one. A token that seems to last
    // so long is not believed but renewed at once.
    answer("signUp", R"({"localId": "guest1", "idToken": "old", "refreshToken": "r", "expiresIn": "10800"})");
    EXPECT_EQ(signIn(guest), "Firebase guest1 new");
    EXPECT_EQ(signIn(guest), "Firebase guest1 new") << "with the one that he has by now";
    // One request for the sign-up and one for the renewal; the second sign-in needs none, because
    // the new token lasts an ordinary hour.
    EXPECT_EQ(cloud.requests().size(), 2u);
}

TEST_F(CloudPagesTest, NobodyElseReadsTheTokens) {
    signIn(guest);
    // The file holds the tokens themselves, so only its owner may read or write it.
    const auto file = std::filesystem::status(Folders::data / "FirebaseWebAuth");
    EXPECT_EQ(file.permissions(), std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

} // namespace
} // namespace game
