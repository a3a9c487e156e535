/*
 * Takes pictures of the login scene: its title, the popup of the policies and the window that
 * offers a download. The fixture loads the scene and shows the login window, then each test hangs
 * its own part under the scene's title object and looks at it. The patch test also writes a server
 * status and brings a download that stands still halfway, so that the window can be seen before
 * and after its confirmation.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/download/AssetDownloads.h"
#include "client/login/LogInWindow.h"
#include "client/login/PatchWindow.h"
#include "client/login/PoliciesPopups.h"
#include "core/tools/FileUtil.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// What a player sees before a character is chosen.
class LoginScreens : public testing::Test {
protected:
    void SetUp() override {
        // Skipping here keeps the body of the test from running too.
        if (!window) GTEST_SKIP() << "no display";
        Scenes::load("LoginScene");
        client.frames(2);
        texts.emplace();
        LogInWindow::instance->Show();
        LogInWindow::instance->tmp_msg->setText("Connecting to the server");
        client.frames(2);
    }

    // A part of the login's interface.
    template <class T>
    static T* open(const char* path) {
        T* made = Templates::make<T>(path, Scenes::findObject("title"));
        made->object()->setActive(true);
        return made;
    }

    const SampleData data;
    TestClient client;
    // Filled by SetUp once the scene is loaded. The other members are made in the order they stand
    // in, so the client is there before the window that takes it.
    std::optional<TestTexts> texts;
    TestWindow window{client};
};

TEST_F(LoginScreens, Title) {
    window.look("login-title");
}

TEST_F(LoginScreens, Policies) {
    auto* policies = open<PoliciesPopups>("Ui/PoliciesPopups");
    policies->Btn_Policies->object()->setActive(true);
    policies->showPopup(true);
    window.look("login-policies");
}

// A few files are missing.
struct Downloads : AssetDownloads {
    Task<int64_t> CalcDownloadSize(AssetDownloadOption option) override {
        // Grows with the number of the option: 0 gives 180'000'000, 1 gives 360'000'000.
        co_return 180'000'000 * (static_cast<int64_t>(option) + 1);
    }
    Routine DownloadAssetBundles(AssetDownloadOption, TaskToken) override {
        handlers.each([](IDownloadStatusHandler& each) {
            // Together the two bundles have 180'000'000, the size told for option 0.
            each.OnDownloadStarted({{"village", 60'000'000}, {"meadow", 120'000'000}});
            each.OnProgress("village", "Downloading", 52'000'000);
        });
        // Waits for what never comes, so the village stays at 52 of its 60 million while the
        // picture is taken.
        co_await until([] { return false; });
    }
};

TEST_F(LoginScreens, Patch) {
    Downloads downloads;
    VersionCheckModule::statusFile = Folders::data / "ServerStatus.json";
    // Written before the module is started, so that the status is on the disk by then.
    FileUtil::writeText(VersionCheckModule::statusFile,
                        R"({"ServerInfo": {"ServerState": {"State": "Normal"}},
        "OdrSetting": {"patchWindowOptionStandalone": "ShowAlways", "ShowOtherDownloadOptions": true}})");
    ModuleManager::ClearError();
    ModuleManager::instance().start(ModuleManager::AddModule<VersionCheckModule>());
    LogInWindow::instance->tmp_msg->setText("");
    auto* patch = open<PatchWindow>("Ui/PatchWindow");
    patch->startForLife(patch->StartPatch({}));
    client.frames(3);
    window.look("login-patch-choice");
    client.click(patch->patchConfirm->Btn_PatchConfirm);
    client.frames(3);
    window.look("login-patch");
    ModuleManager::Release();
}

} // namespace
} // namespace game
