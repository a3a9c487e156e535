// Messages to the device, and reports of crashes.
#include "client/platform/services/NotificationSystem.h"

#include <gmock/gmock.h>

#include "client/app/options/OptionManager.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/text/LocalData.h"
#include "client/platform/services/FirebaseModule.h"
#include "client/tools/console/ConsoleCommands.h"
#include "engine/device/ServiceKits.h"
#include "tests/support/login/TitleScreen.h"

namespace game {
namespace {

using testing::ElementsAre;

// Stands for the push service of a phone and notes each call in order: "+" for a topic joined, "-"
// for one left. A text in problem means that the service can't be used, and an empty current that
// it gives out no token.
struct Phone : PushMessages {
    std::vector<std::string> done;
    std::string current = "t1", problem;
    bool isOffline = false;

    bool isAvailable() override { return true; }
    Task<std::string> check() override { co_return problem; }
    Task<std::string> token() override {
        done.push_back("token");
        co_return current;
    }
    Task<> deleteToken() override {
        // Noted before the failure, so that an attempt made offline can be seen as well.
        done.push_back("delete");
        if (isOffline) throw Exception("offline");
        co_return;
    }
    Task<> join(std::string topic) override {
        done.push_back("+" + topic);
        co_return;
    }
    Task<> leave(std::string topic) override {
        done.push_back("-" + topic);
        co_return;
    }
    std::vector<std::string> take() { return std::exchange(done, {}); }
};

class NotificationSystemTest : public testing::Test {
protected:
    NotificationSystemTest() {
        // Two languages are supported, so leaving the old topics means leaving both. The common
        // topic "all" appears as "allA" in what the phone is told.
        title.edition.settings.useFirebaseSystem = true;
        title.edition.settings.supportLanguages = {DefaultLanguage(LanguageType::English, {"en"}),
                                                   DefaultLanguage(LanguageType::Korean, {"ko"})};
        title.settings(R"({"ServerInfo": {"FCMTopic": "all", "ServerState": {"State": "Normal"}},
                           "andMemoryCheck": {"checkPeriodSec": 100}})");
    }
    // What the game does with the service when it starts.
    std::vector<std::string> start() {
        // Releasing the modules makes them begin anew, while saved data stays. That is how a test
        // can start the game twice and see what it remembers.
        ModuleManager::Release();
        title.begin();
        // The login button marks the end of the start, by which time the calls to the service have
        // been made.
        EXPECT_TRUE(title.comes("Btn_SelectLogin"));
        return phone.take();
    }
    std::vector<std::string> choose(bool wanted) {
        OptionManager::options.notification.set(wanted);
        title.engine.frames(20);
        return phone.take();
    }

    Phone phone;
    TitleScreen title;
    // The full round of joining: the old token is deleted and a new one fetched, the topics of all
    // languages are left, and then the common topic and that of the player's language are joined.
    const std::vector<std::string> joined{"delete",       "token", "-allA_English",
                                          "-allA_Korean", "+allA", "+allA_English"};
};

TEST_F(NotificationSystemTest, JoinsTheTopicsOfThePlayersLanguage) {
    EXPECT_EQ(start(), joined);
    EXPECT_EQ(NotificationSystem::getPushToken(), "t1");
    EXPECT_THAT(start(), ElementsAre("token")) << "it has joined";
    phone.tokenReceived("t2");
    EXPECT_EQ(NotificationSystem::getPushToken(), "t2");
    // Another language repeats the whole round, and only the last topic differs.
    LocalData::changeNationFlag(LanguageType::Korean);
    title.engine.frames(20);
    EXPECT_THAT(phone.take(),
                ElementsAre("delete", "token", "-allA_English", "-allA_Korean", "+allA", "+allA_Korean"));
}

TEST_F(NotificationSystemTest, ADeviceThatWasOfflineJoinsLater) {
    // Without a token no topic is joined and the saved state stays false, so the next start tries
    // the full round again.
    phone.current.clear();
    EXPECT_THAT(start(), ElementsAre("delete", "token"));
    EXPECT_FALSE(ClientSaveData::NotificationRegFCMState.get());
    phone.current = "t1";
    EXPECT_EQ(start(), joined);
}

TEST_F(NotificationSystemTest, NobodyJoinsWhoDoesNotWantTo) {
    start();
    EXPECT_THAT(choose(false), ElementsAre("delete"));
    // A token that arrives while messages are switched off must not be offered to anyone.
    phone.tokenReceived("t2");
    EXPECT_EQ(NotificationSystem::getPushToken(), "");
    // A changed refresh version must not bring back a player who has said no.
    ClientSaveData::NotificationFCMRefreshVer.set(1); // as after an update
    EXPECT_THAT(start(), ElementsAre());
    EXPECT_EQ(choose(true), joined);
}

// Else messages would come for ever to who has switched them off on a journey.
TEST_F(NotificationSystemTest, ADeviceThatWasOfflineLeavesLater) {
    start();
    // A failed delete is remembered and tried again at each start. Three are expected here, one
    // when switching off and two at starts, and the start after the one that succeeds is silent.
    phone.isOffline = true;
    EXPECT_THAT(choose(false), ElementsAre("delete"));
    EXPECT_THAT(start(), ElementsAre("delete"));
    phone.isOffline = false;
    EXPECT_THAT(start(), ElementsAre("delete"));
    EXPECT_THAT(start(), ElementsAre()) << "it has left";
    EXPECT_EQ(choose(true), joined);
}

TEST_F(NotificationSystemTest, CrashReportsSayHowFullTheMemoryIs) {
    struct Reports : CrashReporter {
        std::map<std::string, std::string> keys;
        void setKey(const std::string& key, const std::string& value) override { keys[key] = value; }
    } reports;
    start();
    // With a check every 100 seconds this leaves time for about 15, more than the report keeps, so
    // the older ones must have been dropped.
    title.engine.wait(1500);
    EXPECT_EQ(reports.keys["TotalMem"], toText(Device::totalMemory()));
    EXPECT_EQ(std::ranges::count(reports.keys["UseRate"], '/'), 10) << "the last ones";
    // An empty value is not passed on: the reporter never gets the key.
    FirebaseModule::SetCustomKey("teamId", "");
    EXPECT_FALSE(reports.keys.contains("teamId"));
}

// With the services switched off the phone is never called, and the start is not held up. Those
// who ask isFCMInited get a no at first and a yes within 61 seconds, so nobody waits for ever.
TEST_F(NotificationSystemTest, AnEditionWithoutTheServicesWaitsForNothing) {
    title.edition.settings.useFirebaseSystem = false;
    EXPECT_THAT(start(), ElementsAre());
    const FirebaseModule& services = *FirebaseModule::Instance;
    EXPECT_FALSE(services.isFCMInited());
    EXPECT_TRUE(title.engine.until([&] { return services.isFCMInited(); }, 61));
}

TEST_F(NotificationSystemTest, ADeviceWithoutTheServicesStartsAllTheSame) {
    // The service is there but reports a problem, which has to disable it for the console command
    // too.
    phone.problem = "too old";
    EXPECT_THAT(start(), ElementsAre());
    EXPECT_FALSE(FirebaseModule::Enabled());
    ConsoleCommands::doExecuteCommand("fcm", {"reg", "news"});
    title.engine.frames(5);
    EXPECT_THAT(phone.take(), ElementsAre()) << "nor does it join for testers";
}

} // namespace
} // namespace game
