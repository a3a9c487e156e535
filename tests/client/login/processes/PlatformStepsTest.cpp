// The steps of a sign-in at the platform server.
#include <gmock/gmock.h>

#include "client/login/panels/LoginMappingKeyDisplayPopUp.h"
#include "client/login/processes/LogInProcess_AuthAccount.h"
#include "client/login/processes/LogInProcess_AuthWithdrawal.h"
#include "client/login/processes/LogInProcess_CheckAccount.h"
#include "client/login/processes/LogInProcess_CheckWithdrawal.h"
#include "client/login/processes/LogInProcess_PGSList.h"
#include "client/platform/PlatformUtil.h"
#include "core/ids/Uid.h"
#include "tests/support/LogCapture.h"
#include "tests/support/login/TestLogin.h"
#include "tests/support/login/TestPlatform.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Runs single steps against a fake platform server. What run() returns is the step's error as
// text, and the records that a step leaves in the login module are read afterwards. The steps
// build on each other through these records, so their order within a test matters.
class PlatformStepsTest : public testing::Test {
protected:
    // The token contains an ampersand on purpose, to show that it is escaped and cannot split the
    // request into wrong fields.
    static PlatformLoginInfo accountOf(AccountType type) {
        return {.success = true,
                .accountType_start = type,
                .accountType_authed = type,
                .accountId = "ann",
                .guestKey = "key",
                .idToken = "a&b",
                .authCode = "code"};
    }

    const LogCapture log;
    TestLogin client;
    TestPlatform platform;
    const PlatformLoginInfo google = accountOf(AccountType::Google), guest = accountOf(AccountType::Guest);
};

// The check comes first and decides whether the guest key goes along with the sign-in. An account
// that the server does not know yet may take over this device's guest, while a known one may not.
TEST_F(PlatformStepsTest, FindTheAccountAndLetItIn) {
    const std::string package = packageNameOf(google);
    EXPECT_EQ(client.run<LogInProcess_CheckAccount>(google), "");
    // The token is escaped twice: a&b becomes a%26b, and its percent sign then becomes %25, which
    // gives a%2526b.
    EXPECT_THAT(platform.asked(),
                ElementsAre("Account/CheckValid realAccount=2&accountType=2&packageName=" + package +
                            "&accountId=ann&idToken=a%2526b&authCode=code&signature="));
    const auto check = client.login().platformSvr_CheckAccount();
    // No user was found, so the number is 0 and the record allows the guest key for the next step.
    EXPECT_TRUE(check->checkAccountFromSvr && check->useGuestKey && check->checkedUserNid == 0);
    platform.answer("Account/Check",
                    R"({"resultCode": 0, "userNid": "77", "userOtp": 5, "mappingKey": "ABCD"})");
    EXPECT_EQ(client.run<LogInProcess_AuthAccount>(google), "");
    // Only this step's request is in the list, with the guest key that the check before it
    // allowed.
    EXPECT_THAT(platform.asked(), ElementsAre(HasSubstr("&pushToken=&guestKey=key")));
    EXPECT_EQ(client.login().platformSvr_AuthAccount()->userNid, 77u);
    EXPECT_EQ(client.login().platformSvr_AuthAccount()->platformOtp, 5);
    // The sign-in answer may bring a mapping key along, which is put where the display popup looks
    // for it.
    EXPECT_EQ(LoginMappingKeyDisplayPopUp::MappingKey, "ABCD");

    // With user 55 found, the check turns useGuestKey off, and the sign-in below sends the field
    // with nothing in it.
    platform.answer("Account/CheckValid", R"({"resultCode": 0, "userNid": "55"})");
    EXPECT_EQ(client.run<LogInProcess_CheckAccount>(google), "");
    EXPECT_FALSE(client.login().platformSvr_CheckAccount()->useGuestKey);
    EXPECT_EQ(client.run<LogInProcess_AuthAccount>(google), "");
    EXPECT_THAT(platform.asked().back(), testing::EndsWith("&guestKey="))
        << "that account has a guest of its own";
}

// Collects the cases that are settled on the device. The empty list of requests at the end covers
// all of them together.
TEST_F(PlatformStepsTest, AskNobodyWhereTheClientKnowsItself) {
    EXPECT_EQ(client.run<LogInProcess_CheckAccount>(guest), "");
    EXPECT_EQ(client.login().platformSvr_CheckAccount()->checkedUserNid, 0u);
    PlatformLoginInfo none = google;
    // Without an authorisation code there is nothing with which the list of Play Games accounts
    // could be asked for, so the step ends at once.
    none.authCode.clear();
    EXPECT_EQ(client.run<LogInProcess_PGSList>(none), "");
    // For a guest the given number is taken over into the record as it is.
    EXPECT_EQ(client.run<LogInProcess_CheckWithdrawal>(guest, uint64_t{9}), "");
    EXPECT_EQ(client.login().GetStep<LoginStep::Withdrawal_CheckAccount>()->userNid, 9u);

    // From here on there is no platform server. The steps then make up the user number from the
    // account id, so that the same id leads to the same user each time.
    WebPlatform::Request::platformServerAddr.clear();
    EXPECT_EQ(client.run<LogInProcess_CheckAccount>(google), "");
    EXPECT_EQ(client.run<LogInProcess_AuthAccount>(google), "");
    // The hash is widened with its sign before it becomes unsigned, so a hash of -1 gives
    // 18446744073709551615 and not 4294967295. The client's numbers have to be reckoned the same
    // way.
    const auto own = static_cast<uint64_t>(int64_t{Uid::GetDeterministicHashCode("ann")});
    EXPECT_EQ(client.login().platformSvr_CheckAccount()->checkedUserNid, own);
    EXPECT_EQ(client.login().platformSvr_AuthAccount()->userNid, own);
    EXPECT_THAT(platform.asked(), IsEmpty());
}

TEST_F(PlatformStepsTest, TellWhatTheServerRefuses) {
    // The outcome is only the beginning of the error text, since what follows may depend on the
    // parser or the server.
    struct Case {
        const char *path, *json, *outcome;
        std::function<std::string()> run;
    };
    const auto list = [&] { return client.run<LogInProcess_PGSList>(google); };
    const auto check = [&] { return client.run<LogInProcess_CheckAccount>(google); };
    const auto enter = [&] { return client.run<LogInProcess_AuthAccount>(google); };
    const auto giveUp = [&] {
        return client.run<LogInProcess_AuthWithdrawal>(google, WithdrawalMode::Withdrawal);
    };
    // One path appears several times with different answers, and each answer replaces the one
    // before. In the inspection case 300 seconds are told as 5m. A user number that is no number
    // fails while it is read, after the result code has already passed.
    const Case cases[] = {
        {"Account/PgsTokenSubidList", R"({"resultCode": 1})", "PlatformCheckFailed GooglePGSFailed", list},
        {"Account/CheckValid", R"({"resultCode": 1})",
         "PlatformCheckFailed platformserver.failed PlatformCheckFailed", check},
        {"Account/CheckValid", R"({"resultCode": 0, "userNid": "ann"})", "Input string was not", check},
        {"Account/CheckValid", "<html>", "The platform server's answer cannot be read", check},
        {"Account/Check", R"({"resultCode": 4})", "PlatformAuthFailed ", enter},
        {"Account/Check", R"({"resultCode": 2, "message": "Back soon", "remainSec": 300})",
         "Inspect Back soon 5m", enter},
        {"Account/Withdrawal", R"({"resultCode": 1})",
         "WithdrawalResultCode withdrawal.failed WithdrawalResultCode", giveUp}};
    for (const Case& each : cases) {
        platform.answer(each.path, each.json);
        EXPECT_THAT(each.run(), testing::StartsWith(each.outcome)) << each.json;
    }
    // Valid JSON that comes from somebody else, such as the login page of a hotel network. It has
    // no result code, and that must not be taken for the 0 of success.
    const std::pair<const char*, std::function<std::string()>> steps[] = {{"Account/PgsTokenSubidList", list},
                                                                          {"Account/CheckValid", check},
                                                                          {"Account/Check", enter},
                                                                          {"Account/Withdrawal", giveUp}};
    for (const auto& [path, run] : steps) {
        platform.answer(path, R"({"message": "Welcome to our hotel"})");
        EXPECT_EQ(run(), "The platform server's answer cannot be read") << path;
    }
    // A failed request differs from a refusal: the type is NetworkFailed. The check adds a text of
    // its own and the sign-in does not, which leaves two spaces in a row.
    platform.answer("Account/CheckValid", {.status = 503});
    platform.answer("Account/Check", {.status = 503});
    EXPECT_THAT(check(), testing::StartsWith("NetworkFailed platformserver.failed "));
    EXPECT_THAT(enter(), testing::StartsWith("NetworkFailed  "));
}

// A given-up account is no error for the step. It succeeds and leaves a record from which the
// withdrawal can be cancelled.
TEST_F(PlatformStepsTest, NoteAnAccountThatWasGivenUp) {
    const std::string given =
        R"({"resultCode": 9, "userNid": "", "withdrawalUserNid": "77", "withdrawalApplyTime": 500})";
    platform.answer("Account/Check", given);
    // The stored key is used here instead of the fixture's "key", as the step replaces the stored
    // one and the test compares both.
    const std::string key = PlatformUtil::getGuestKey();
    PlatformLoginInfo account = guest;
    account.guestKey = key;
    EXPECT_EQ(client.run<LogInProcess_AuthAccount>(account), "");
    const auto record = client.login().platformSvr_AuthAccount();
    EXPECT_EQ(record->withdrawalApplyTime, 500);
    ASSERT_TRUE(record->withdrawalInfo);
    EXPECT_TRUE(record->withdrawalInfo->mode == WithdrawalMode::Cancel &&
                record->withdrawalInfo->userNid == 77);
    EXPECT_EQ(record->withdrawalInfo->guestKey, key) << "it is needed to take the account back";
    // The device goes on with a fresh key, so the guest can begin a new account. The old one is
    // kept in the record alone.
    EXPECT_NE(PlatformUtil::getGuestKey(), key);
}

} // namespace
} // namespace game
