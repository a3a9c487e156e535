/*
 * Shows what comes before a character is chosen: servers, found characters, policies, the patch
 * with its fishing game, and a download during play. The fixture opens the login window first, and
 * the tests lay other parts of the interface over it on the same canvas. Settings for downloads go
 * into a status file, which the version module reads when it is started anew. Downloads are played
 * by a test object of a given size.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/events/fishing/FishingGame.h"
#include "client/login/FindMyCharacterWindow.h"
#include "client/login/LogInWindow.h"
#include "client/login/PatchWindow.h"
#include "client/login/PoliciesPopups.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestTexts.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestDownloads.h"
#include "tools/Client/SampleTexts.h"

namespace game {
namespace {

// What a player sees before a character is chosen.
class LoginScreens : public testing::Test {
protected:
    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        // The texts are loaded here and not with the other members, so that nothing is loaded when
        // there is no display.
        texts.emplace();
        open<LogInWindow>("Ui/LogInWindow")->Show();
        LogInWindow::instance->tmp_msg->setText("Connecting to the server");
        client.frames(2);
    }

    // The operators' settings of downloads.
    static void readSettings(const std::string& odrSetting) {
        // The settings are pasted between the braces of "OdrSetting", so they must be JSON members
        // without braces of their own. An empty string gives an empty object, which is also valid.
        writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}}, "OdrSetting": {)" + odrSetting +
                    "}}");
        // An earlier error is cleared before the module is started again.
        ModuleManager::ClearError();
        ModuleManager::instance().start(ModuleManager::AddModule<VersionCheckModule>());
    }
    // A part of the login's interface.
    template <class T>
    T* open(const char* path) {
        // T must be the component that the template at this path carries. The object is switched
        // on here, so callers get something already active.
        T* made = Templates::make<T>(path, client.canvas());
        made->object()->setActive(true);
        return made;
    }

    // The window is built from the client, so the client has to stand before it. Members are
    // destroyed the other way round, the window first and the data last.
    const SampleData data;
    TestClient client;
    std::optional<TestTexts> texts;
    TestWindow window{client};
};

TEST_F(LoginScreens, Servers) {
    SelectServerWindow::Servers servers;
    const int32_t users[] = {120, 540, 980, 0};
    // The servers are numbered from 1. The last one, with i == 3, has no users and is locked, so
    // the list shows a closed server beside three open ones.
    for (int32_t i = 0; i < 4; ++i) {
        const auto server = std::make_shared<NetMsg::GameServerStatus>();
        server->idx = i + 1;
        server->users = users[i];
        server->lockLogin = i == 3;
        servers.edit().push_back(server);
    }
    auto* list = open<SelectServerWindow>("Ui/Windows/SelectServerWindow");
    list->Show(servers, {});
    window.look("login-servers");
    // The list is hidden so that it does not lie under the window with the characters.
    list->Show(false);

    FindMyCharacterWindow::Characters characters;
    for (const char* name : {"Annika", "Bertram", "Cleo"}) {
        const auto character = std::make_shared<NetMsg::MyCharacter>();
        character->name = name;
        // The first letter gives the server: 'A' is 1, so Annika is on 1, Bertram on 2 and Cleo on
        // 3. These match the numbers given above, which holds for names beginning with A to D.
        character->serverIdx = name[0] - 'A' + 1;
        characters.edit().push_back(character);
    }
    open<FindMyCharacterWindow>("Ui/Windows/FindMyCharacterWindow")->Show(characters, servers, {});
    window.look("login-characters");
}

TEST_F(LoginScreens, Policies) {
    auto* policies = open<PoliciesPopups>("Ui/PoliciesPopups");
    policies->Btn_Policies->object()->setActive(true);
    policies->showPopup(true);
    window.look("login-policies");
}

TEST_F(LoginScreens, Patch) {
    useSampleTexts(); // with the story
    TestDownloads downloads;
    downloads.size = 180'000'000;
    // The status is read before the patch window opens, since it decides which choices the window
    // offers.
    readSettings(R"("patchWindowOptionStandalone": "ShowAlways", "ShowOtherDownloadOptions": true)");
    LogInWindow::instance->tmp_msg->setText("");
    auto* patch = open<PatchWindow>("Ui/PatchWindow");
    // The patch runs as a coroutine tied to its window, while the test goes on and lets it advance
    // frame by frame.
    patch->startForLife(patch->StartPatch({}));
    client.frames(3);
    window.lookUprightToo("login-patch-choice");
    client.click(patch->patchConfirm->Btn_PatchConfirm);
    client.frames(25);
    window.lookUprightToo("login-patch");

    // The cast is not checked: the patch window's game must really be a FishingGame.
    auto& game = *static_cast<FishingGame*>(patch->fishingGame.get());
    client.click(game.btnFullPopup);
    client.frames(2);
    window.lookUprightToo("fishing-wait");
    // The bite comes after a wait of the game's own, so the test waits for its button and not for
    // a number of frames. Without the button the later steps would make no sense, hence the
    // assertion.
    ASSERT_TRUE(client.until([&] { return game.objGameActionTrigger->object()->active(); }, 6));
    client.frames(3);
    window.lookUprightToo("fishing-bite");
    // Both must hold at once: the balloon is gone and the score is 2. The click on the button
    // follows with no frames run here in between, so that it is judged at this score.
    ASSERT_TRUE(client.until([&] { return !game.objBalloonText->active() && game.JudgmentScore() == 2; }, 5));
    window.look("fishing-fight");
    client.click(game.objGameActionTrigger);
    client.frames(2);
    window.lookUprightToo("fishing-caught");
    // The end of the patch is announced by hand, so the test need not wait for the whole download.
    game.OnPatchCompleted();
    client.frames(2);
    window.look("fishing-ready");
}

TEST_F(LoginScreens, DownloadWhileThePlayerPlays) {
    LogInWindow::instance->Hide();
    readSettings("");
    TestDownloads downloads;
    downloads.size = 60'000'000;
    auto* const widget = DownloadStatusWidget::Create();
    // The widget is registered before the download starts, so that it hears of it from the
    // beginning.
    downloads.AddHandler(widget);
    client.canvas()->add<Component>()->start(downloads.DownloadAssetBundles(AssetDownloadOption::Full, {}));
    client.frames(2);
    window.look("download");
    // The error is given to the widget directly, while the test download itself goes on
    // undisturbed.
    widget->OnError(DownloadResult::Error("HTTP 503"));
    widget->patchFileList->object()->setActive(true);
    const char* const files[] = {"ui Done", "effect Extracting", "monster Downloading", "sound Waiting"};
    for (const std::string each : files) {
        // The entry is split at its first space: "ui Done" has it at 2, which gives "ui" and
        // "Done". Without a space, find() returns npos, and npos + 1 wraps to 0, so both parts
        // would be the whole entry.
        const std::size_t end = each.find(' ');
        widget->patchFileList->SetStatus(each.substr(0, end), each.substr(end + 1));
    }
    client.frames(2);
    window.look("download-files");
    // The widget goes while the downloads it listens to still exist.
    widget->object()->destroyNow();
}

} // namespace
} // namespace game
