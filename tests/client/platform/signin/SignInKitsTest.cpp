// Signing in by the phone's kits.
#include <gtest/gtest.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/signin/PGSSystem.h"
#include "engine/device/SignInKits.h"
#include "tests/support/TestClient.h"
#include "tests/support/login/TestWays.h"

namespace game {
namespace {

// The kits are not handed to anything: a test builds one as a local, and the login systems find it
// from then on.
struct SignInKitsTest : testing::Test {
    TestClient client;
    TestWays ways;
};

// --- Play Games ---

struct PlayGames : PlayGamesKit {
    // Tells a remembered answer from a new question, since a login that asks nobody leaves it as
    // it is.
    int attempts = 0;
    bool isSilent = false, letsIn = false;

    bool isAvailable() override { return true; }
    Task<bool> authenticate() override {
        // Counted before the wait, so an attempt that is never answered counts as well.
        ++attempts;
        co_await until([this] { return !isSilent; });
        co_return letsIn;
    }
    std::string playerId() override { return "g1"; }
    Task<std::string> requestServerCode() override { co_return "code"; }
};

TEST_F(SignInKitsTest, PlayGamesIsAskedAgainUntilItLetsThePlayerIn) {
    PlayGames kit;
    kit.isSilent = true;
    const auto signIn = [&] { return TestWays::signIn(client, AccountType::PGS); };
    const double before = FrameLoop::realTime();
    EXPECT_EQ(signIn(), "GooglePGSFailed");
    // The kit does not answer at all here, so the login has to give up by itself, after 55 to 65
    // seconds.
    EXPECT_NEAR(FrameLoop::realTime() - before, 60, 5) << "nobody waits longer";
    kit.isSilent = false;
    EXPECT_EQ(signIn(), "GooglePGSFailed");
    kit.letsIn = true;
    // The player's id alone is reported. Nothing follows the last space, although the kit could
    // give a server code.
    EXPECT_EQ(signIn(), "PGS g1 ");
    EXPECT_EQ(signIn(), "PGS g1 ");
    // Four logins make three attempts: one without an answer, one refused, one let in. The fourth
    // login uses what the third has reached.
    EXPECT_EQ(kit.attempts, 3);
}

// --- Google ---

struct Google : GoogleKit {
    std::optional<User> user;
    // Collects the calls in their order, so that one comparison also shows which calls were not
    // made.
    std::string asked;

    bool isAvailable() override { return true; }
    Task<std::optional<User>> signIn() override {
        asked += "dialog ";
        co_return user;
    }
    Task<std::optional<User>> signInSilently() override {
        asked += "silently ";
        co_return user;
    }
    void signOut() override { asked += "out "; }
};

TEST_F(SignInKitsTest, GoogleShowsItsDialogOnlyOnce) {
    Google kit;
    ways.edition.settings.WebClientId = "web7";
    const auto signIn = [&] { return TestWays::signIn(client, AccountType::Google); };
    // The dialog ends without a user, which is a failure and not a cancellation.
    EXPECT_EQ(signIn(), "GoogleNoResult");
    kit.user = {"ann", "token"};
    EXPECT_EQ(signIn(), "Google ann token");
    // Google is saved as the way of the last login, so the kit is asked silently now and no dialog
    // opens.
    ClientSaveData::PlatformLoginType.set(static_cast<int32_t>(AccountType::Google));
    EXPECT_EQ(signIn(), "Google ann token");
    finish(client, TestWays::get(client, AccountType::Google)->LogOut());
    // The dialog comes first without a user and then with ann. The silent call belongs to the
    // saved login, and "out " to the logout.
    EXPECT_EQ(kit.asked, "dialog dialog silently out ");
    // The kit itself has no id, so the login system must have passed on the one in the settings.
    EXPECT_EQ(kit.webClientId, "web7");
}

// --- Facebook ---

struct Facebook : FacebookKit {
    int starts = 0;
    std::optional<Token> current;
    std::optional<Result> result;
    std::optional<Token> given; // after the dialog
    bool isSilent = false;

    bool isAvailable() override { return true; }
    bool isReady() override { return starts > 1; }
    // The first start fails and the second succeeds. isReady follows the same count, so it turns
    // true with the second.
    Task<bool> start() override { co_return ++starts > 1; }
    std::optional<Token> token() override { return current; }
    Task<std::optional<Result>> logIn(std::vector<std::string>) override {
        co_await until([this] { return !isSilent; });
        // Set only after the wait, as a token exists only once the dialog has been answered. The
        // test decides through given whether there is one.
        current = given;
        co_return result;
    }
};

TEST_F(SignInKitsTest, FacebookStartsAgainAfterAFailure) {
    Facebook kit;
    // Getting the system is enough to start the kit, as nobody signs in here. The first start
    // fails, the second get tries again, and the third finds the kit ready and leaves starts at 2.
    TestWays::get(client, AccountType::Facebook);
    EXPECT_FALSE(kit.isReady());
    TestWays::get(client, AccountType::Facebook);
    EXPECT_TRUE(kit.isReady());
    TestWays::get(client, AccountType::Facebook);
    EXPECT_EQ(kit.starts, 2);
}

TEST_F(SignInKitsTest, TellsWhatFacebookAnswers) {
    Facebook kit;
    using Result = FacebookKit::Result;
    // The cases show the order of the checks: no result, an error, a cancellation, a missing text,
    // a missing token. The second case is canceled too, yet its error wins. The last has a text,
    // but given is empty, so no token follows.
    const std::pair<std::optional<Result>, const char*> cases[] = {
        {{}, "FBResultNull"},
        {Result{.error = "no", .isCancelled = true}, "FBResultError"},
        {Result{.isCancelled = true, .text = "{}"}, "Canceled"},
        {Result{}, "FBResultInvalid"},
        {Result{.text = "{}"}, "FBResultNoAccessToken"}};
    const auto signIn = [&] { return TestWays::signIn(client, AccountType::Facebook); };
    for (const auto& [result, outcome] : cases) {
        kit.result = result;
        EXPECT_EQ(signIn(), outcome);
    }
    kit.given = {"token", "ann"};
    EXPECT_EQ(signIn(), "Facebook ann token");
    // From now on the dialog would never answer. The login still succeeds, so it must have used
    // the token that the login before left in current.
    kit.isSilent = true;
    EXPECT_EQ(signIn(), "Facebook ann token") << "without a dialog";
    // Without the token the login needs the dialog again, which stays silent. The task token ends
    // the wait after one second, and the outcome is the text of the cancellation.
    kit.current = {};
    auto* const system = TestWays::get(client, AccountType::Facebook);
    const double end = FrameLoop::realTime() + 1;
    const TaskToken stops{.isCanceled = [=] { return FrameLoop::realTime() > end; }};
    EXPECT_EQ(TestWays::outcome(client, system->StartLogin(stops)), "The operation was canceled.");
}

// --- Without any ---

TEST_F(SignInKitsTest, ADeviceWithoutKitsHasOnlyGuests) {
    for (const bool useCloud : {false, true}) {
        // Called before the setting changes, so that the second pass does not go on with the
        // systems of the first.
        TestWays::forget();
        ways.edition.settings.useFirebaseLogin = useCloud;
        std::string offered;
        // Goes through the types by number, so the names in offered stand in the order of their
        // values.
        for (int32_t type = 0; type < 10; ++type) {
            if (LoginPlatformManager::HasSystem(AccountType{type}))
                offered += toText(AccountType{type}) + " ";
        }
        EXPECT_EQ(offered, useCloud ? "Guest Huawei " : "Guest ");
        auto* const guest = TestWays::get(client, AccountType::Guest);
        // Holds in both passes: a guest gives up the account of his device, also where the cloud
        // is switched on but there is no kit for it.
        const PlatformLoginInfo account = finish(client, guest->StartWithdrawal({}));
        EXPECT_EQ(account.accountId, PlatformUtil::deviceId());
        EXPECT_EQ(account.guestKey, PlatformUtil::getGuestKey());
    }
}

} // namespace
} // namespace game
