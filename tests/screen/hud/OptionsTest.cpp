/*
 * Walks through the option window page by page, then the question before leaving and the terms of
 * use, and pictures each. No field is played here: a bare client is enough, with the status file
 * and two modules to stand on. Each window is closed before the next one opens, so that they don't
 * cover each other.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/app/options/EulaSettingData.h"
#include "client/app/options/EulaWindow.h"
#include "client/app/options/ExitConfirmWindow.h"
#include "client/app/options/OptionManager.h"
#include "client/app/options/OptionWindow.h"
#include "client/app/status/VersionCheckModule.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"
#include "tests/support/login/StatusFile.h"

namespace game {
namespace {

TEST(Options, AreEasyToRead) {
    const SampleData data;
    TestClient client;
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    // The status is written before VersionCheckModule starts, so that the module finds the file
    // there. It names a normal server state and an address for each of the links.
    writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"},
        "Urls": {"CS": "a", "Help": "a", "Coupon": "a", "Terms": "a", "Private": "a"}}})");
    // There is no played UI to start modules on, so an empty component on an object of its own
    // does it.
    auto* const starter = SceneObject::create("starter")->add<Component>();
    starter->start(ModuleManager::AddModule<OptionManager>());
    starter->start(ModuleManager::AddModule<VersionCheckModule>());
    auto* const options = WindowManager::getOverlay<OptionWindow>(true);
    options->Show(true);
    client.frames(2);
    // Each tab is paired with the name of its picture, so a new page takes one more row and no
    // change to the loop.
    const std::pair<TabMenu*, const char*> pages[] = {{options->Tab_Info, "options-info"},
                                                      {options->Tab_System, "options-system"},
                                                      {options->Tab_Game, "options-game"},
                                                      {options->Tab_Nation, "options-nation"}};
    for (const auto& [tab, picture] : pages) {
        client.click(tab);
        window.lookUprightToo(picture);
    }
    client.click(options->Btn_Close);
    WindowManager::getOverlay<ExitConfirmWindow>(true)->Show(true);
    window.lookUprightToo("exit");
    WindowManager::getOverlay<ExitConfirmWindow>(true)->Close();
    client.frames(1);
    auto* const terms = Templates::make<EulaWindow>("ui/EulaWindow", nullptr);
    terms->object()->setActive(true);
    terms->ShowWindow(EulaSetting());
    // The box is ticked before the picture, which so shows the terms as agreed to, and before
    // OnConfirm ends the window's work.
    client.click(terms->chkAgreeEula);
    window.lookUprightToo("terms");
    terms->OnConfirm();
}

} // namespace
} // namespace game
