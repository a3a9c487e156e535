/*
 * Plays the operators' web server to a starting client and checks which server group, data version
 * and settings result, and what the player is told. A test publishes a build file, a status file
 * and a data status file, which the module asks for in that order, the later ones depending on
 * what the earlier ones say. Then start() makes the module anew, while Told gathers its errors as
 * one text that is empty after a good start. Much of the outcome lives in static members that
 * outlast a module, so the fixture resets them around each test.
 */
#include "client/app/status/VersionCheckModule.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/ClientBuildSettingHelper.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "client/net/web/WebPlatform.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/messages/TestSelectWindow.h"
#include "core/settings/AccountType.h"
#include "core/settings/VexaVersion.h"
#include "data/framework/Data.h"
#include "engine/device/Application.h"
#include "engine/ui/Label.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestWebFiles.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Result = VersionCheckModule::LoadServerGroupNameResult;

// Notes what the player is told, and what follows.
class Told : public Component, public ModuleManager::IModuleEventHandler {
public:
    // Grows by one entry for each error, in order, and stays empty as long as none is reported.
    // Notices and log lines leave it alone.
    std::string text;
    void OnPreload(ModuleBase<>&) override {}
    void OnPostload(ModuleBase<>&) override {}
    void OnLog(const std::string&) override {}
    // An expired build, for example, adds "Exception gotoappmarket GotoAppMarket|". The closing
    // bar keeps several entries apart when they are compared as one string.
    void OnError(const std::string& type, const std::string& error, ErrorNextAction next) override {
        text += format("{0} {1} {2}|", type, error, next);
    }
    void OnNotice(const std::string&) override {}
};

// The client and the operators' files.
class VersionCheck : public testing::Test {
protected:
    // Members are built before this body runs, so the server already has its address and told
    // already exists.
    VersionCheck() {
        ClientBuildSettingHelper::contentAddress = server.address();
        VersionCheckModule::statusFile.clear();
        ModuleManager::SetModuleEventHandler(told);
    }
    // The tests change these statics, mostly through the settings they serve: QA turns the player
    // into a manager, and one status file turns AddImageToSmartGrid off. Without the reset, a
    // later test in the same process would start from those values.
    ~VersionCheck() override {
        AssetBundleUtil::StaticInit();
        ClientBuildSettingHelper::contentAddress.clear();
        WebPlatform::Request::platformServerAddr.clear();
        SmartGrid::AddImageToSmartGrid = true;
        Session::SetManager(false);
        VexaVersion::setDataVersion(0);
    }

    // The path carries the build code of the running client, so only this client's own build file
    // is answered. A second call replaces the reply, which lets one test serve several files in
    // turn.
    void buildCode(const TestWebFiles::Reply& reply) {
        server.set(format("/HOLLY/buildcode/Standalone_{0}.txt", VexaVersion::buildCode), reply);
    }
    // serverInfo is put before ServerState inside ServerInfo and needs no trailing comma. others
    // follows the closing brace of ServerInfo, so it must begin with its own comma. With both
    // empty the file reads {"ServerInfo": {"ServerState": {"State": "Normal"}}}.
    void status(const std::string& group, const std::string& serverInfo, const std::string& others = "") {
        server.set("/HOLLY/servers/" + group + ".txt",
                   R"({"ServerInfo": {)" + serverInfo + (serverInfo.empty() ? "" : ", ") +
                       R"("ServerState": {"State": "Normal"}})" + others + "}");
    }
    // Starts the module as each visit of the login scene does. Gives what the player was told.
    std::string start() {
        // The previous module and its error have to go before the new one is added, since tests
        // call this repeatedly. Static state is kept on purpose, as it would be on a second visit
        // to the login scene.
        ModuleManager::ClearError();
        ModuleManager::ReleaseModule<VersionCheckModule>();
        told->text.clear();
        finish(engine, ModuleManager::AddModule<VersionCheckModule>());
        // Holds for each start in these tests: the module counts as initialized exactly when the
        // player was told nothing.
        EXPECT_EQ(VersionCheckModule::Instance->Initialized(), told->text.empty());
        return told->text;
    }
    // Repeats just the look at the build file on the living module, so a start() must have come
    // first.
    Result lookAgain() { return finish(engine, VersionCheckModule::Instance->LoadServerGroupName({})); }
    // Presses a button of the picker, and gives the buttons' texts.
    std::string choose(const std::string& text) {
        // The picker appears some frames after the coroutine was started, so the caller must have
        // started it in the background. Awaiting it with finish() would never get as far as the
        // click.
        EXPECT_TRUE(engine.soon([] { return Scenes::find<TestSelectWindow>(); }));
        engine.frames(2);
        SceneObject* const root = Scenes::find<TestSelectWindow>()->panel().root();
        std::string texts;
        // The texts are read before the click, because the click closes the window. Labels that
        // are no buttons count too, such as the heading "curVal : DEV".
        for (const Label* each : root->allInTree<Label>()) texts += each->text + "|";
        engine.click(root->find(text));
        engine.frames(2);
        EXPECT_FALSE(Scenes::find<TestSelectWindow>());
        return texts;
    }

    // Members are destroyed in reverse order, so the log capture outlasts the engine and the
    // server, and told is created while an engine exists.
    const LogCapture log;
    TestEngine engine;
    TestWebFiles server;
    Told* const told = SceneObject::create("LoginScene")->add<Told>();
};

TEST_F(VersionCheck, FollowsTheFileOfItsBuild) {
    const std::string denied = "<Error><Code>AccessDenied</Code></Error>";
    const std::string expired = "Exception gotoappmarket GotoAppMarket|";
    // told is a part of the expected text, and a version of -1 means that the file named none.
    // attempts counts the requests for the build file, which is more than one where the module
    // tries again.
    struct Case {
        TestWebFiles::Reply file;
        std::string told, group;
        int32_t version;
        std::size_t attempts = 1;
    };
    // A file holds pairs of group and version, parted by two semicolons, and an ordinary player
    // gets the first: "LIVE;57;;QA;58" gives LIVE and 57. Both 404 and 403 are tried five times,
    // but 404 then means an expired build, while 403 is a failed check that leaves no group. A
    // page that merely contains "Access denied" must not be taken for the refusal in the error
    // document above, or the player would be sent to the market.
    const Case cases[] = {
        {{"LIVE;57"}, "", "LIVE", 57},
        {{"LIVE"}, "", "LIVE", -1},
        {{"LIVE\n"}, "", "LIVE", -1}, // written with an editor
        {{"LIVE;57;;QA;58"}, "", "LIVE", 57},
        {{"ERROR"}, expired, "ERROR", -1},
        {{denied}, "OperationMsg gotoappmarket GotoAppMarket|" + expired, "ERROR", -1},
        {{"", 404}, expired, "ERROR", -1, 5},
        {{"", 403}, "Exception versioncheckfailed ReloadLoginScene|", "", -1, 5},
        {{"LIVE;new"}, "Exception", "", -1},
        // What a hotel says until the guest has signed in there.
        {{R"(<html><meta http-equiv="refresh" content="0; url=/login"/>Access denied</html>)"},
         "Exception versioncheckfailed ReloadLoginScene|",
         "",
         -1},
    };
    status("LIVE", "");
    server.set("/HOLLY/datastatus/Standalone_57.txt", R"({"dataVersion": 57})");
    // Serves the cases without a version: 57 has a file of its own, while -1 leads to this one and
    // so to data version 58.
    server.set("/HOLLY/datastatus/Standalone_lastest2.txt", R"({"dataVersion": 58})");
    for (const Case& each : cases) {
        // The data status is kept for the life of the process, yet the cases alternate between 57
        // and 58, so it has to be forgotten before each start.
        AssetBundleUtil::StaticInit();
        buildCode(each.file);
        // Reading the list of requests also empties it, so the count below covers this start
        // alone.
        server.asked();
        // An empty expectation matches any text, so for the good cases the group and the version
        // checks below decide.
        EXPECT_THAT(start(), HasSubstr(each.told)) << each.file.body;
        EXPECT_EQ(VersionCheckModule::serverGroup(), each.group);
        EXPECT_EQ(std::ranges::count_if(server.asked(),
                                        [](auto& path) { return path.find("buildcode") != path.npos; }),
                  each.attempts);
        if (each.told.empty()) {
            EXPECT_EQ(VexaVersion::DataVersion(), each.version);
            EXPECT_EQ(VersionCheckModule::datastatus()->dataVersion, each.version < 0 ? 58 : 57);
            EXPECT_THAT(VersionCheckModule::appVersion(),
                        HasSubstr(format("(HOLLY-STANDALONE358-{0}) LIVE", each.version)));
        }
    }
}

TEST_F(VersionCheck, ARefusedBuildStaysRefused) {
    status("LIVE", "");
    // The first start has to succeed, because lookAgain() needs a module that is already there.
    server.set("/HOLLY/datastatus/Standalone_1.txt", "{}");
    buildCode({"LIVE;1"});
    EXPECT_EQ(start(), "");
    for (const char* text : {"ERROR", "ERROR\n", "<Error><Code>NoSuchKey</Code></Error>"}) {
        buildCode({text});
        // Asked three times, since a refusal must not leave anything behind that lets a later look
        // pass.
        for (int i = 0; i < 3; ++i) EXPECT_EQ(lookAgain(), Result::VersionExpired) << text;
        EXPECT_EQ(VersionCheckModule::serverGroup(), "ERROR");
    }
    buildCode({"LIVE;new"});
    // A version that is no number throws instead of giving a result, and does so again on the
    // second look.
    for (int i = 0; i < 2; ++i) EXPECT_THROW(lookAgain(), Exception);
    buildCode({"LIVE;2"});
    // Neither the refusals nor the exceptions stick to the module: a good file is accepted at
    // once, and its version replaces 1.
    EXPECT_EQ(lookAgain(), Result::Success);
    EXPECT_EQ(VexaVersion::DataVersion(), 2);
}

TEST_F(VersionCheck, AsksNoMoreOnceThePlayerHasLeft) {
    buildCode({"LIVE;1"});
    status("LIVE", "");
    server.set("/HOLLY/datastatus/Standalone_1.txt", "{}");
    start();
    buildCode({"", 403});
    server.asked();
    int looks = 0;
    // The first look at the token says no and the later ones say yes, as if the player left during
    // the first request. A 403 is otherwise asked for five times, so a single request proves that
    // the token is looked at between attempts.
    const TaskToken token{.isCanceled = [&] { return ++looks > 1; }};
    EXPECT_THROW(finish(engine, VersionCheckModule::Instance->LoadServerGroupName(token)),
                 OperationCanceledException);
    EXPECT_EQ(server.asked().size(), 1u);
}

TEST_F(VersionCheck, PutsTheSettingsIntoEffect) {
    buildCode({"QA;1"});
    server.set("/HOLLY/datastatus/Standalone_1.txt", "{}");
    status("QA", R"("AddImageToSmartGrid": false, "AuthServer": {"LoginServerAddr": "login:1",
                    "PlatformURL": "https://platform/"})",
           R"(, "ManageMemorySetting": {"MaxEffectCount": 7}, "mailSetting": null,
               "DataLoadingSetting": {"UseParallelLoading": true, "MaxThreadNum": 2},
               "AppBlockInfo": {"MappingKeyPopUpLogins": ["Guest"], "BlockedBundle": [
                   {"platform": "Standalone", "bundleId": "old", "downloadLink": ""},
                   {"platform": "Standalone", "bundleId": "older", "downloadLink": "https://new"}]})");
    EXPECT_EQ(start(), "");
    // The test itself never marks the player as a manager; being given the group QA does it.
    EXPECT_TRUE(Session::IsManager()) << "whoever is among testers";
    EXPECT_EQ(VersionCheckModule::loginServerAddr(), "login:1");
    EXPECT_EQ(WebPlatform::Request::platformServerAddr, "https://platform/");
    EXPECT_FALSE(SmartGrid::AddImageToSmartGrid);
    EXPECT_EQ(VersionCheckModule::serverstatus().ManageMemorySetting.MaxEffectCount, 7);
    // mailSetting is null in the file, which leaves the defaults in place, here 10.
    EXPECT_EQ(VersionCheckModule::serverstatus().mailSetting.countPerRequest, 10);
    EXPECT_TRUE(Data::UseParallelLoading);
    EXPECT_EQ(Data::MaxThreadNum, 2);

    EXPECT_TRUE(VersionCheckModule::ShouldShowMappingKeyPopUp(AccountType::Guest));
    EXPECT_FALSE(VersionCheckModule::ShouldShowMappingKeyPopUp(AccountType::Google));
    std::string link;
    Application::identifier = "old";
    // An entry without a download link marks the app as old but does not block it. The entry for
    // "older" has a link, so it blocks the app and hands the link out.
    EXPECT_TRUE(VersionCheckModule::IsOldApp() && !VersionCheckModule::IsAppBlocked(link));
    Application::identifier = "older";
    EXPECT_TRUE(VersionCheckModule::IsAppBlocked(link));
    EXPECT_EQ(link, "https://new");
    Application::identifier.clear();

    finish(engine, ModuleManager::AddModule<LoginModule>());
    LoginModule::Instance->SetStep(std::make_shared<LoginStep::SelectedGameServer>("10.0.0.1:7700"));
    EXPECT_EQ(VersionCheckModule::PhotoUploadUrl(), "http://10.0.0.1:15001/api/image");

    writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}}, "DataLoadingSetting": null})");
    server.asked();
    EXPECT_EQ(start(), "");
    EXPECT_THAT(server.asked(), ElementsAre()) << "settings on this device ask nobody";
    EXPECT_TRUE(Data::UseParallelLoading) << "null leaves it as it is";
    // The fixture's destructor does not reset this static, so the test does.
    Data::UseParallelLoading = false;
}

TEST_F(VersionCheck, OperatorsMayKeepPlayersOut) {
    buildCode({"LIVE;1"});
    // Each start gets one step further than the one before: first the status file is missing, then
    // it says closed, then the data status is missing.
    EXPECT_EQ(start(), "Exception Failed to get ServerStatusFile ReloadLoginScene|");
    server.set("/HOLLY/servers/LIVE.txt",
               R"({"ServerInfo": {"ServerState": {"State": "Closed", "Message": "Back at noon"}}})");
    EXPECT_EQ(start(), "OperationMsg Back at noon QuitApp|");
    status("LIVE", "");
    EXPECT_EQ(start(), "Exception Failed to get DataStatus ReloadLoginScene|");

    status("LIVE", format(R"("EmergencyInfoURL": "{0}/notice")", server.address()));
    server.set("/HOLLY/datastatus/Standalone_1.txt", "{}");
    // A notice that cannot be fetched lets the player in, and so does one with an empty message.
    // Only a message with text ends the start.
    EXPECT_EQ(start(), "") << "there is no notice";
    server.set("/notice", R"({"message": ""})");
    EXPECT_EQ(start(), "");
    server.set("/notice", R"({"message": "The servers burn"})");
    server.asked();
    EXPECT_EQ(start(), "OperationMsg The servers burn QuitApp|");
    EXPECT_THAT(server.asked(), ElementsAre(HasSubstr("buildcode"), HasSubstr("servers"), "/notice"))
        << "the data status stays for the life of the process";
}

TEST_F(VersionCheck, AManagerWithoutAChoiceIsNotHeldUp) {
    ClientSaveData::WasManager.set(true);
    buildCode({";;"});
    auto* const scene = SceneObject::create("scene")->add<Component>();
    // Run in the background and watched, so that a start which waits for a choice nobody can make
    // shows up as a failed expectation.
    const Running starting = scene->start(ModuleManager::AddModule<VersionCheckModule>());
    EXPECT_TRUE(engine.soon([&] { return !starting; }));
}

TEST_F(VersionCheck, ManagersAndTestersChooseTheServers) {
    ClientSaveData::WasManager.set(true);
    VersionCheckModule::serverGroup_Test("DEV");
    buildCode({"LIVE;57;;QA;58"});
    status("QA", "");
    status("DEV", R"("RedmineUrl": "https://dev")");
    server.set("/HOLLY/datastatus/Standalone_58.txt", "{}");
    auto* const scene = SceneObject::create("scene")->add<Component>();
    Running starting = scene->start(ModuleManager::AddModule<VersionCheckModule>());
    // The picker offers the pairs of the build file and then the saved test group DEV. Choosing a
    // pair wins over that test group.
    EXPECT_EQ(choose("QA;58"), "curVal : DEV|LIVE;57|QA;58|DEV|");
    EXPECT_TRUE(engine.soon([&] { return !starting; }));
    EXPECT_EQ(VersionCheckModule::serverGroup(), "QA") << "which is not that of the test";
    EXPECT_EQ(VexaVersion::DataVersion(), 58);

    server.set("/HOLLY/servers/_serverlist.txt", "LIVE;DEV\n");
    // DEV becomes the test group and takes precedence; CLEAR drops it, and the group falls back to
    // QA, picked at the start. The line break at the end of the list must not become part of the
    // name DEV.
    for (const auto& [chosen, group] : {std::pair("DEV", "DEV"), std::pair("CLEAR", "QA")}) {
        Running choosing = scene->start(VersionCheckModule::Instance->ShowServerListAll({}));
        EXPECT_THAT(choose(chosen), HasSubstr("LIVE|DEV|CLEAR|"));
        EXPECT_TRUE(!choosing);
        finish(engine, VersionCheckModule::Instance->LoadServerStatus({}));
        EXPECT_EQ(VersionCheckModule::serverGroup(), group);
        // QA's status names no such address, so the one loaded with DEV must not linger.
        EXPECT_EQ(VersionCheckModule::RedmineUrl(), std::string(chosen) == "DEV" ? "https://dev" : "");
    }
}

} // namespace
} // namespace game
