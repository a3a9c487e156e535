/*
 * Takes the patch window through a whole start against a written server status and test downloads.
 * Each test sets its conditions, then calls begin, which restarts the version check and launches
 * StartPatch as a routine. That routine advances as the engine runs frames, so the tests step
 * frames and then look at the outcome text, the window and what was downloaded.
 */
#include "client/login/PatchWindow.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/app/storage/ClientSaveData.h"
#include "core/generic/EnumUtil.h"
#include "core/settings/VexaVersion.h"
#include "core/text/Format.h"
#include "engine/device/Folders.h"
#include "engine/templates/Authored.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestDownloads.h"
#include "tools/Client/SampleFiles.h"

namespace game {

// Stands in for the game played during the patch and notes its completion. Hiding it switches off
// its own object, which is how the test ends play.
class PatchTestGame : public IPatchGame {
public:
    void Show(bool active) override { object()->setActive(active); }
    void OnPatchCompleted() override { completed = true; }
    bool completed = false;
    COMPONENT
};
AUTHORED(PatchTestGame, IPatchGame)

namespace {

using Option = AssetDownloadOption;

class PatchWindowTest : public testing::Test {
protected:
    // The data version outlives a test, so the destructor puts it back to 0.
    PatchWindowTest() { VexaVersion::setDataVersion(12); }
    ~PatchWindowTest() override { VexaVersion::setDataVersion(0); }

    // Opens the patch screen of a new start.
    void begin(const std::string& odrSetting) {
        // The setting text lands between the braces of OdrSetting, so callers pass bare members
        // without braces of their own.
        writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}}, "OdrSetting": {)" + odrSetting +
                    "}}");
        // A fresh module has to start after the status is written, and begin can run several times
        // in one test.
        ModuleManager::ReleaseModule<VersionCheckModule>();
        ModuleManager::instance().start(ModuleManager::AddModule<VersionCheckModule>());
        if (window) window->object()->destroyNow();
        window = Templates::make<PatchWindow>("Ui/PatchWindow", engine.canvas());
        window->object()->setActive(true);
        outcome = "";
        // The routine belongs to the scene's component, which stays active when the window
        // switches itself off at the end.
        scene->start(patch());
        engine.frames(3);
    }
    // An empty outcome means that StartPatch has not returned yet; several tests wait on that.
    Routine patch() {
        const bool done = co_await window->StartPatch({});
        outcome = done ? "done" : "failed";
    }
    bool asks() const { return window->patchConfirm->object()->activeSelf(); }
    static Option choice() { return Option{ClientSaveData::AssetDownloadOption.get()}; }

    TestEngine engine;
    TestDownloads downloads;
    Component* scene = SceneObject::create("LoginScene")->add<Component>();
    Ref<PatchWindow> window;
    std::string outcome;
};

TEST_F(PatchWindowTest, AsksWhenTheOperatorsWantIt) {
    struct Case {
        const char* rule;
        bool allHere;
        int32_t lastVersion;
        bool asks;
    };
    // The data version is 12, so with ShowEveryDataVersion a last version of 11 asks although
    // nothing is left to download, while 12 stays quiet with 1,000,000 bytes to fetch. With
    // OnlyShowWhenDownloadNeeded it is the size that decides: 0 bytes stays quiet even though the
    // last version is 0.
    const Case cases[] = {{"NeverShow", false, 0, false},
                          {"ShowAlways", true, 12, true},
                          {"ShowEveryDataVersion", true, 11, true},
                          {"ShowEveryDataVersion", false, 12, false},
                          {"OnlyShowWhenDownloadNeeded", false, 12, true},
                          {"OnlyShowWhenDownloadNeeded", true, 0, false}};
    for (const Case& each : cases) {
        PatchWindow::WriteLastPatchedDataVersion(each.lastVersion);
        downloads.size = each.allHere ? 0 : 1'000'000;
        ModuleManager::ClearError();
        begin(format(R"("patchWindowOptionStandalone": "{0}")", each.rule));
        EXPECT_EQ(asks(), each.asks) << each.rule;
    }
}

TEST_F(PatchWindowTest, DownloadsWhatThePlayerChoosesAndStartsTheGame) {
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles();
    // Has to precede begin, which builds the window from this template; the static_cast below
    // relies on the game being a PatchTestGame.
    Templates::addFile("Ui/PatchWindow", "PatchWindow: PatchWindow\n  fishingGame: PatchTestGame\n");
    begin(R"("patchWindowOptionStandalone": "ShowAlways", "ShowOtherDownloadOptions": true,
             "OverrideDownloadOption": "Full")");
    const auto& tabs = window->patchConfirm->assetDownloadOptionTabs;
    EXPECT_EQ(tabs->GetDatas().size(), 3u);
    EXPECT_EQ(tabs->GetSelected<PatchConfirmWindow::AssetDownloadOptionData>()->size, 2'000'000);
    EXPECT_EQ(choice(), Option::Essencial) << "the operators' choice is not the player's";
    engine.click(tabs->object()->children()[2]);
    EXPECT_EQ(choice(), Option::FullWithVoice);

    engine.click(window->patchConfirm->Btn_PatchConfirm);
    engine.frames(2);
    EXPECT_FALSE(asks());
    // A quarter of the download is in: 250,000 of 1,000,000 bytes, which divided by 1024 gives
    // 244.1 and 976.6 KB.
    EXPECT_EQ(window->downloadStatusWidget->tmp_speed->text, "244.1 KB/976.6 KB");
    EXPECT_EQ(window->downloadStatusWidget->tmp_progressRate->text, "25%");
    auto& game = static_cast<PatchTestGame&>(*window->fishingGame);
    EXPECT_TRUE(engine.soon([&] { return game.completed; }));
    // Finished downloads do not end StartPatch while the game runs; the outcome stays empty until
    // the game is hidden and another frame has passed.
    EXPECT_TRUE(game.running() && outcome.empty()) << "the player plays on";
    game.Show(false);
    engine.frames(1);
    EXPECT_EQ(outcome, "done");
    EXPECT_TRUE(!window->object()->activeSelf() && !downloads.isHeard());
    EXPECT_TRUE(engine.soon([] { return ModuleManager::Initialized(); }));
    EXPECT_EQ(downloads.downloaded, "FullWithVoice ");
    EXPECT_EQ(PatchWindow::ReadLastPatchedDataVersion(), 12);
}

TEST_F(PatchWindowTest, LeadsOnWhenTheDownloadsHaveFilledTheDisk) {
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles();
    // In place before begin, so that noting the version fails; the patch must still end as done.
    std::filesystem::create_directory(Folders::data /
                                      "lastpatched.dataversion"); // which cannot be written so
    begin(R"("patchWindowOptionStandalone": "NeverShow")");
    EXPECT_TRUE(engine.soon([this] { return !outcome.empty(); }));
    EXPECT_EQ(outcome, "done");
}

TEST_F(PatchWindowTest, TellsAStoryMeanwhile) {
    Folders::program = sampleDataDir().parent_path();
    useSampleFiles();
    begin(R"("patchWindowOptionStandalone": "NeverShow")");
    // Looks the page up anew at each call, since it can be absent before its turn and is gone at
    // the end.
    const auto page = [this] { return window->storyWindow->object()->child("Smoke"); };
    EXPECT_TRUE(engine.soon([&] { return page() && page()->active(); }));
    EXPECT_EQ(window->storyWindow->text->text, "Smoke rises beyond the meadow.");
    EXPECT_EQ(outcome, "");
    EXPECT_TRUE(engine.soon([this] { return !outcome.empty(); }));
    EXPECT_TRUE(!page() && !window->object()->activeSelf());
}

TEST_F(PatchWindowTest, ADownloadThatFailsIsReported) {
    downloads.failure = "no room";
    begin(R"("DefaultDownloadOption": "None")");
    EXPECT_TRUE(engine.until([this] { return !outcome.empty(); }, 5));
    EXPECT_EQ(outcome, "failed");
    EXPECT_TRUE(ModuleManager::HasError() && !downloads.isHeard());
    EXPECT_EQ(downloads.downloaded, "Essencial ") << "there is always something to offer";
    // A failed patch leaves the last version at 0, so the data does not count as patched.
    EXPECT_EQ(PatchWindow::ReadLastPatchedDataVersion(), 0);
}

} // namespace
} // namespace game
