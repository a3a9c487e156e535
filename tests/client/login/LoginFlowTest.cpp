/*
 * Runs the sign-in and the giving up of an account without their screens. follow() writes what a
 * flow reports into one string, reasons first and "in" or "out" at the end, and end() waits for
 * that last word. The player's answers are calls on the flow and may come before the step that
 * needs them, while the login module keeps a record of the steps that are done. Substitutes for
 * the platform's server and the account kits decide what the flow gets to hear.
 */
#include "client/login/LoginFlow.h"

#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/login/WithdrawalFlow.h"
#include "client/platform/PlatformUtil.h"
#include "server/GameServer.h"
#include "server/Queue.h"
#include "tests/support/LogCapture.h"
#include "tests/support/login/TestAccountSystem.h"
#include "tests/support/login/TestEdition.h"
#include "tests/support/login/TestLogin.h"
#include "tests/support/login/TestPlatform.h"
#include "tests/support/login/TestPlayGames.h"

namespace game {
namespace {

// Notes what the screens of a sign-in would hear.
template <class Flow>
void follow(Flow& flow, std::string& told) {
    // Captured by value in the handlers, but it holds a reference to told, so the string has to
    // stay alive while the flow can still report.
    const auto note = [&told](const std::string& text) { told += told.empty() ? text : ", " + text; };
    flow.template OnException<OperationCanceledException>([=](const auto&) { note("canceled"); });
    flow.template OnException<LoginWithdrawalException>([=](const auto&) { note("given up"); });
    flow.template OnException<LoginFatalException>([=](const auto& e) { note("fatal " + e.error); });
    flow.template OnException<WithdrawalException>([=](const auto& e) { note(toText(e.curErrorType)); });
    flow.template OnException<LoginPlatformException>([=](const auto& e) { note(toText(e.errorType)); });
    // Takes what the more specific handlers above do not name. A failure yields one reason and
    // then "out", as in "given up, out".
    flow.template OnException<std::exception>([=](const auto& e) { note(e.what()); });
    flow.OnComplete([=](bool success) { note(success ? "in" : "out"); });
}

class LoginFlowTest : public testing::Test {
protected:
    void begin() {
        told.clear();
        flow = std::make_shared<LoginFlow>(client.login());
        follow(*flow, told);
        client.owner->start(flow->StartLogin());
    }
    // Takes a getter of the login module and waits until it returns a record, which means that the
    // step has been done.
    bool has(auto record) {
        return client.soon([=, this] { return (client.login().*record)() != nullptr; });
    }
    // If the time runs out, it returns what has been told so far, so the comparison in the test
    // shows how far the flow came.
    std::string end() {
        client.soon([this] { return told.ends_with("in") || told.ends_with("out"); });
        return told;
    }
    // Drops the records of earlier steps first; signInAgain() keeps them and so takes the way of a
    // reconnection.
    std::string signIn(AccountType type) {
        client.login().ClearStep();
        return signInAgain(type);
    }
    std::string signInAgain(AccountType type) { // as a reconnection does
        begin();
        // All three answers are given in advance, and the flow uses them when it gets to the
        // steps.
        flow->SelectLogin(type);
        flow->SetContinueLoginProcess();
        flow->SelectGameServer(1);
        return end();
    }

    const LogCapture log{Logger::levelError};
    TestLogin client;
    std::shared_ptr<LoginFlow> flow;
    std::string told;
};

TEST_F(LoginFlowTest, SignsAGuestInByHisAnswers) {
    begin();
    ASSERT_TRUE(has(&LoginModule::platformSvr_PGSList));
    client.frames(3);
    EXPECT_FALSE(client.login().platformSvr_CheckAccount()) << "it waits for the account";
    flow->SelectLogin(AccountType::Guest);
    ASSERT_TRUE(has(&LoginModule::user));
    client.frames(3);
    EXPECT_FALSE(client.login().selectedGameSvr()) << "and for the server";
    flow->SelectGameServer(1);
    EXPECT_EQ(end(), "in");
    EXPECT_TRUE(client.login().teamList());
    EXPECT_THAT(log.lines(), testing::IsEmpty()) << "no step is missing";
    EXPECT_TRUE(ClientSaveData::PlatformAutoLogin.get());
    EXPECT_EQ(ClientSaveData::PlatformLoginType.get(), 1);
    // The second sign-in starts without records, so the same account number has to come from what
    // the device has kept.
    const uint64_t account = client.login().user()->userNid;
    EXPECT_EQ(signIn(AccountType::Guest), "in");
    EXPECT_EQ(client.login().user()->userNid, account) << "he finds it again";
}

TEST_F(LoginFlowTest, KeepsTheGuestOfThisDeviceForANewAccountOnly) {
    TestPlatform platform;
    TestAccountSystem google(AccountType::Google);
    struct Case {
        const char* known;
        bool keepsKey, asksAgain;
    };
    // Without a userNid in the answer there is no account that could take over the guest, so his
    // key has to stay although the check is requested.
    platform.answer("Account/Check", R"({"resultCode": 0})");
    const std::string played = PlatformUtil::getGuestKey();
    ClientSaveData::PlatformCheckReq.set(true);
    signIn(AccountType::Google);
    EXPECT_EQ(PlatformUtil::getGuestKey(), played) << "there is no account that has taken it over";
    platform.answer("Account/Check", R"({"resultCode": 0, "userNid": "77", "userOtp": 5})");

    // The platform signs in account 77. If 77 is already known for the guest key, the key stays
    // and the question is settled; with 55 the key stays and the check is due again; with nobody
    // known, the new account takes the guest over and his key is replaced.
    const Case cases[] = {{"77", true, false}, {"55", true, true}, {"", false, false}};
    for (const auto& [known, keepsKey, asksAgain] : cases) {
        platform.answer("Account/CheckValid",
                        R"({"resultCode": 0, "userNid": ")" + std::string(known) + R"("})");
        ClientSaveData::PlatformCheckReq.set(true);
        const std::string key = PlatformUtil::getGuestKey();
        EXPECT_EQ(signIn(AccountType::Google), "in");
        EXPECT_EQ(PlatformUtil::getGuestKey() == key, keepsKey) << known;
        EXPECT_EQ(ClientSaveData::PlatformCheckReq.get(), asksAgain) << known;
    }
    // Asked for after the takeover, so the key belongs to a new guest. The reconnection that
    // follows must send an empty guestKey and not hand him over too.
    PlatformUtil::getGuestKey(); // somebody else plays here as a guest
    EXPECT_EQ(signInAgain(AccountType::Google), "in");
    EXPECT_THAT(platform.asked().back(), testing::EndsWith("&guestKey="));
}

TEST_F(LoginFlowTest, TellsWhyNobodyIsSignedIn) {
    EXPECT_EQ(signIn(AccountType::Metamask), "PlatformLoginFailed, out") << "there is no such way";
    TestPlatform platform;
    TestAccountSystem google(AccountType::Google);
    // The error type of the account kit has to reach the handlers unchanged.
    google.account.success = false;
    google.account.eErrorType = LoginErrorType::GoogleNoResult;
    EXPECT_EQ(signIn(AccountType::Google), "GoogleNoResult, out");
    google.account.success = true;
    platform.answer("Account/CheckValid", R"({"resultCode": 0, "withdrawalUserNid": "77"})");
    EXPECT_EQ(signIn(AccountType::Google), "given up, out");
    client.game.server.wire.stop();
    EXPECT_EQ(signIn(AccountType::Guest), "socketexception." + toText(ECONNREFUSED) + ", out");
}

TEST_F(LoginFlowTest, EndsWhereverThePlayerStopsIt) {
    TestPlatform platform;
    TestAccountSystem google(AccountType::Google);
    // Each place has an action that leads there and a check that it is reached. The actions use
    // the member flow, so they act on whichever flow begin() has made last.
    const std::pair<std::function<void()>, std::function<bool()>> places[] = {
        {[] {}, [this] { return has(&LoginModule::platformSvr_PGSList); }},
        {[this] { flow->SelectLogin(AccountType::Google); },
         [this] { return has(&LoginModule::platformSvr_CheckAccount); }},
        {[this] { flow->SetContinueLoginProcess(); }, [this] { return has(&LoginModule::user); }},
        {[this] {
             client.game.server.queue.room = 0;
             flow->SelectGameServer(1);
         },
         [this] {
             client.frames(20); // in the queue
             return true;
         }}};
    // For each place a new flow repeats all steps up to it, once for Stop and once for Destory:
    // four places make eight runs. The queue without room comes last, since it is not opened
    // again.
    for (std::size_t last = 0; last < std::size(places); ++last) {
        for (const bool forGood : {false, true}) {
            begin();
            for (std::size_t i = 0; i <= last; ++i) {
                places[i].first();
                EXPECT_TRUE(places[i].second()) << i;
            }
            EXPECT_EQ(told, "");
            // Stop reports a cancellation before the end, while Destory ends with "out" alone.
            forGood ? flow->Destory() : flow->Stop();
            EXPECT_EQ(end(), forGood ? "out" : "canceled, out") << last;
        }
    }
}

// --- Play Games ---

TEST_F(LoginFlowTest, AsksWhichAccountBehindPlayGames) {
    TestEdition edition;
    edition.settings.useFirebaseLogin = false;
    TestPlayGames kit;
    kit.name = "Ann";
    kit.id = "g1";
    TestPlatform platform;
    platform.answer("Account/PgsTokenSubidList", R"({"resultCode": 0, "subid_list":
        [{"account_type": "0", "user_nid": "8"}, {"account_type": "2", "user_nid": "9"}]})");
    begin();
    std::string work;
    flow->OnLoginSceneWork([&](LoginStep::StepIdx step) { work += toText(step); });
    flow->SelectLogin(AccountType::PGS);
    flow->SelectGameServer(1);
    // Account type and server are answered already, so the flow is held up just by the question
    // which of the two accounts is meant.
    EXPECT_TRUE(client.soon([&] { return !work.empty(); }));
    EXPECT_EQ(work, "PlatformSvr_PGSList");
    EXPECT_EQ(client.login().platformSvr_PGSList()->subid_list.size(), 2u);
    EXPECT_EQ(client.login().platformSvr_PGSList()->PGSUserName, "Ann");
    flow->SelectPGSUserNid("9");
    EXPECT_EQ(end(), "in");
    EXPECT_THAT(platform.asked().back(), testing::HasSubstr("&authCode=code&userNid=9&"));
    // What is saved is 77, the account that was signed in, and not the 9 that was picked from the
    // list.
    EXPECT_EQ(ClientSaveData::PGSSelectedUserID.get(), "77");

    begin();
    flow->SelectLogin(AccountType::PGS);
    // An empty choice means that the player has turned back.
    flow->SelectPGSUserNid("");
    EXPECT_EQ(end(), "canceled, out");
    // Without a code from the kit the sign-in fails, even when it is a guest's.
    kit.code.clear();
    EXPECT_EQ(signIn(AccountType::Guest), "GooglePGSFailed, out");
}

// --- Giving up an account ---

TEST_F(LoginFlowTest, GivesUpOnlyTheAccountThatWasMeant) {
    TestPlatform platform;
    TestAccountSystem google(AccountType::Google);
    const auto run = [&](WithdrawalMode mode, uint64_t userNid) {
        WithdrawalInfo info;
        info.mode = mode;
        info.accountType_start = AccountType::Google;
        info.userNid = userNid;
        told.clear();
        const auto withdrawal =
            std::make_shared<WithdrawalFlow>(client.login(), std::make_shared<WithdrawalInfo>(info));
        follow(*withdrawal, told);
        client.owner->start(withdrawal->StartWithdrawal());
        return end();
    };
    platform.answer("Account/CheckValid", R"({"resultCode": 0, "userNid": "77"})");
    // The sign-in yields 77 and not 5, so the flow has to stop after the one request that found
    // this out.
    EXPECT_EQ(run(WithdrawalMode::Withdrawal, 5), "NotMatchWithdrawalUser, out");
    EXPECT_EQ(platform.asked().size(), 1u);
    EXPECT_EQ(run(WithdrawalMode::Withdrawal, 77), "in");
    EXPECT_THAT(platform.asked().back(), testing::EndsWith("&guestKey=0&flag=true&authCode=&userNid=77"));
    // Cancel mode does not compare the accounts: 5 is sent on with flag=false although 77 is
    // signed in.
    EXPECT_EQ(run(WithdrawalMode::Cancel, 5), "in") << "the server judges";
    EXPECT_THAT(platform.asked(), testing::ElementsAre(testing::HasSubstr("&flag=false&")));
    google.account.success = false;
    google.account.eErrorType = LoginErrorType::Canceled;
    EXPECT_EQ(run(WithdrawalMode::Cancel, 5), "Canceled, out");
}

} // namespace
} // namespace game
