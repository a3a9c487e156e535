// Signing in through the cloud.
#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/FirebaseLoginHelper.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/login/TestPlayGames.h"
#include "tests/support/login/TestWays.h"

namespace game {
namespace {

using ClientSaveData::FirebaseAnonymousUser;

// Stands in for the cloud with one signed-in user kept in memory. A test steers it through the
// public fields before it signs in, and reads current and proof afterwards.
struct Cloud : CloudAccounts {
    std::optional<User> current;
    std::string nextGuest = "guest1";
    std::string proof; // the last one
    LinkResult linkResult = LinkResult::Done;
    bool refuses = false, isSilent = false;

    // Writes a proof as one line that begins with the provider's id and a space, where signIn and
    // link cut it again. A page gives its language, and at() throws if that parameter is absent. A
    // credential gives its tokens joined without a gap, so "token" and "nonce" from Apple read
    // "apple.com tokennonce".
    std::string note(const Proof& given) {
        if (const auto* const page = std::get_if<Provider>(&given)) {
            return page->id + " " + page->parameters.at("language");
        }
        const auto& credential = std::get<Credential>(given);
        return credential.provider + " " + credential.idToken + credential.accessToken +
               credential.serverCode + credential.nonce;
    }
    bool isAvailable() override { return true; }
    std::optional<User> user() override { return current; }
    // Reads current->id unless isSilent is set, so somebody must be signed in. With isSilent the
    // user stays, but his token is empty.
    Task<std::string> idToken() override { co_return isSilent ? "" : "of-" + current->id; }
    Task<std::optional<User>> signIn(Proof given) override {
        proof = note(given);
        // The proof is noted before the refusal, and the former user stays as he was.
        if (refuses) co_return std::nullopt;
        // "google.com token" is cut at the space, so the user's provider becomes "google.com".
        current = User{"ann", {proof.substr(0, proof.find(' '))}};
        co_return current;
    }
    Task<std::optional<User>> signInAnonymously() override {
        // Whoever is here already stays if he is nextGuest. A test that changes nextGuest makes
        // the cloud forget the old guest and hand out another.
        if (!current || current->id != nextGuest) current = User{nextGuest, {}};
        co_return current;
    }
    Task<LinkResult> link(Proof given) override {
        proof = note(given);
        // current is read only for Done, so a test without a signed-in user must choose another
        // result. The id stays: linking adds a provider to the same account.
        if (linkResult == LinkResult::Done) current->providers = {proof.substr(0, proof.find(' '))};
        co_return linkResult;
    }
    void signOut() override { current = {}; }
};

struct Google : GoogleKit {
    // Counted to show that a logout reaches this kit only when the player came by it.
    int signOuts = 0;
    bool isAvailable() override { return true; }
    Task<std::optional<User>> signIn() override { co_return User{"g", "token"}; }
    void signOut() override { ++signOuts; }
};

class CloudSignInTest : public testing::Test {
protected:
    // The members are built before this body runs, so ways.edition is there to be changed. With
    // the setting on, a successful login reads "Firebase" and not the platform's own name.
    CloudSignInTest() { ways.edition.settings.useFirebaseLogin = true; }

    std::string signIn(AccountType type) { return TestWays::signIn(client, type); }
    std::string bind(AccountType type) {
        return TestWays::outcome(client, TestWays::get(client, type)->StartBinding({}));
    }
    void logOut(AccountType type) { finish(client, TestWays::get(client, type)->LogOut()); }

    // Declared first and so destroyed last, after the ways and the two kits.
    TestClient client;
    TestWays ways;
    Cloud cloud;
    Google google;
};

TEST_F(CloudSignInTest, AGuestKeepsHisAccount) {
    EXPECT_EQ(signIn(AccountType::Guest), "Firebase guest1 of-guest1");
    EXPECT_TRUE(FirebaseAnonymousUser.get());
    // Both ways are logged out, since a guest's account has to stay whichever of them is told to
    // leave. The next login then finds guest1 again.
    logOut(AccountType::Guest);
    logOut(AccountType::Google);
    EXPECT_TRUE(cloud.current) << "nothing else leads back to it";
    EXPECT_EQ(signIn(AccountType::Guest), "Firebase guest1 of-guest1");

    // The cloud now answers with guest2 although the saved flag says that a guest has played here.
    // The login fails rather than give him a stranger's account, and it clears the user and the
    // flag.
    cloud.nextGuest = "guest2";
    EXPECT_EQ(signIn(AccountType::Guest), "PlatformLoginFailed") << "that is somebody else";
    EXPECT_FALSE(cloud.current || FirebaseAnonymousUser.get());

    // Now ann is signed in by Google. A guest must not slip into her account, so he gets guest2,
    // which is allowed since the flag was cleared above.
    signIn(AccountType::Google);
    EXPECT_EQ(signIn(AccountType::Guest), "Firebase guest2 of-guest2") << "not with that of a platform";
}

TEST_F(CloudSignInTest, TheCloudTakesWhatThePlatformGives) {
    TestPlayGames playGames;
    Device::culture = "ko-KR";
    // Google and Play Games hand over a credential, Apple a page. The page is asked for in the
    // language of the device, of which only the part before the hyphen is sent: "ko-KR" gives
    // "ko".
    const std::pair<AccountType, const char*> cases[] = {{AccountType::Google, "google.com token"},
                                                         {AccountType::PGS, "playgames.google.com code"},
                                                         {AccountType::Apple, "apple.com ko"}};
    for (const auto& [type, proof] : cases) {
        EXPECT_EQ(signIn(type), "Firebase ann of-ann");
        EXPECT_EQ(cloud.proof, proof);
        logOut(type);
        EXPECT_FALSE(cloud.current);
    }
    // Three ways were logged out, but only one of them was Google's.
    EXPECT_EQ(google.signOuts, 1);
    cloud.refuses = true;
    // Starts only here, so that the lines of the logins above do not count. ElementsAre then
    // demands exactly one line for the refusal.
    const LogCapture log(Logger::levelWarning);
    EXPECT_EQ(signIn(AccountType::Google), "The cloud lets nobody in");
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::HasSubstr("The cloud lets nobody in")));
}

TEST_F(CloudSignInTest, AGuestTakesHisAccountAlong) {
    signIn(AccountType::Guest);
    // A canceled link must change nothing: the binding fails, while the guest and his flag remain.
    cloud.linkResult = LinkResult::Canceled;
    EXPECT_EQ(bind(AccountType::Google), "Firebase_BindingFail");
    EXPECT_TRUE(cloud.current && FirebaseAnonymousUser.get()) << "he stays who he is";
    cloud.linkResult = LinkResult::Done;
    // The id is still guest1, which is the point of binding. The flag goes, because Google now
    // leads back to the account.
    EXPECT_EQ(bind(AccountType::Google), "Firebase guest1 of-guest1");
    EXPECT_THAT(cloud.current->providers, testing::ElementsAre("google.com"));
    EXPECT_FALSE(FirebaseAnonymousUser.get());

    cloud.current = {}; // nobody is there to be linked
    // Without a user, Done would make link read an empty current. The binding has to fail without
    // creating a guest on the way.
    cloud.linkResult = LinkResult::Canceled;
    EXPECT_EQ(bind(AccountType::Google), "Firebase_BindingFail");
    EXPECT_FALSE(cloud.current || FirebaseAnonymousUser.get()) << "no guest has played";
}

TEST_F(CloudSignInTest, ApplesOwnKitProvesWhoItIsOrWhoItWas) {
    // The first argument chooses between binding and signing in. An empty token means that Apple's
    // kit has proved nothing this time.
    const auto signInBy = [&](bool binds, const char* idToken) {
        return TestWays::outcome(client, FirebaseLoginHelper::AuthenticateAppleIOS(binds, idToken, "nonce"));
    };
    EXPECT_EQ(signInBy(false, ""), "Unknown") << "nobody was there before";
    EXPECT_EQ(signInBy(false, "token"), "Firebase ann of-ann");
    EXPECT_EQ(cloud.proof, "apple.com tokennonce");
    // An earlier sign-in is no help for a binding: without a token it fails, and with a code of
    // its own.
    EXPECT_EQ(signInBy(true, ""), "AppleUnknownError");
    // Ann is still signed in to the cloud from above. Without a token she is let in only if the
    // saved id is hers, so an empty id and "bob" both fail.
    const std::pair<const char*, const char*> cases[] = {
        {"", "Unknown"}, {"bob", "Unknown"}, {"ann", "Firebase ann of-ann"}};
    for (const auto& [before, outcome] : cases) {
        ClientSaveData::FirebasePreIOSUserId.set(before);
        EXPECT_EQ(signInBy(false, ""), outcome) << before;
    }
}

// Who reads that it has failed would go on as a guest: as a new one, since this one is gone.
TEST_F(CloudSignInTest, AnAccountIsLinkedAlsoWhenTheLineIsLostThen) {
    signIn(AccountType::Guest);
    // The link itself succeeds, and only the token that is asked for after it is missing. Hence
    // the outcome ends with a space and nothing behind it.
    cloud.isSilent = true;
    EXPECT_EQ(bind(AccountType::Google), "Firebase guest1 ");
}

TEST_F(CloudSignInTest, OnlyTheKeyOfAGuestGivesUpAnAccount) {
    // Asks Google's system both times, so that only the setting can make the difference between
    // the two keys.
    const auto keyOf = [&](AccountType authed) {
        ways.edition.settings.firebaseAuthedAccountType = authed;
        auto* const system = TestWays::get(client, AccountType::Google);
        return finish(client, system->StartWithdrawal({})).guestKey;
    };
    // "0" is the key of an account that is not a guest's.
    EXPECT_EQ(keyOf(AccountType::Firebase), "0");
    EXPECT_EQ(keyOf(AccountType::Guest), PlatformUtil::getGuestKey());
}

} // namespace
} // namespace game
