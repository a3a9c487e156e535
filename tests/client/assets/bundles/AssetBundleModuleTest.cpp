/*
 * Takes a player's client from the first patch to later play in one long test. Content is
 * published as bundles, the modules start, the patch is downloaded, and bundles are then loaded,
 * dropped at a scene change and fetched during play. The modules live in statics and each stage
 * uses what the one before left on disk or in memory, so the stages can't be reordered.
 */
#include "client/assets/bundles/AssetBundleModule.h"

#include <gmock/gmock.h>

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/data/SpriteAtlasModule.h"
#include "client/assets/download/DownloadStatusWidget.h"
#include "engine/assets/TextAsset.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

TEST(AssetBundleModule, BringsThePatchAndShowsLaterDownloads) {
    TestEngine engine;
    Folders::program = sampleDataDir().parent_path();
    TestContent content;
    const std::string hero = TestContent::noise(10'000, 1);
    content.add("loginanimation/hero.txt", hero);
    content.add("icon/coin/gold.txt", TestContent::noise(10'000, 2));
    content.add("voice/story/one.txt", std::string(1000, 'x'));
    content.publish();
    writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}},
                            "OdrSetting": {"ShowDownloadStatus": true}})");
    // The error state is static, so one left by an earlier test could otherwise carry over into
    // this start.
    ModuleManager::ClearError();
    finish(engine, ModuleManager::AddModule<VersionCheckModule>());
    finish(engine, ModuleManager::AddModule<AssetBundleModule>());
    ASSERT_TRUE(AssetBundleModule::Instance && AssetBundleModule::Instance->Initialized());

    // As the patch screen does it.
    AssetDownloads& downloads = AssetDownloads::get();
    // The sum leaves out the voice group, so voice_story is still missing afterwards and can be
    // fetched during play below.
    EXPECT_EQ(finish(engine, downloads.CalcDownloadSize(AssetDownloadOption::Full)),
              TestContent::group("root").size + TestContent::group("icon").size);
    finish(engine, downloads.DownloadAssetBundles(AssetDownloadOption::Full, {}));
    EXPECT_EQ(finish(engine, downloads.CalcDownloadSize(AssetDownloadOption::Full)), 0);
    finish(engine, downloads.DownloadAssetBundles(AssetDownloadOption::Full, {})); // back at the title screen

    std::string heard;
    // One shared callback is registered under both names, and the same pointer later removes it
    // from both.
    const auto callback = std::make_shared<const std::function<void(const std::string&)>>(
        [&](const std::string& name) { heard += name + " "; });
    for (const char* const name : {"icon_coin", "loginanimation"})
        AssetBundleModule::Instance->RegisterCallback(name, callback);
    Bundle* const title = SpriteAtlasModule::findBundle("loginanimation");
    // A second request finds the bundle loaded and doesn't call back, so the name is heard once.
    SpriteAtlasModule::findBundle("loginanimation"); // it is loaded
    EXPECT_EQ(heard, "loginanimation ");
    AssetBundleModule::Instance->UnregisterCallback(callback);
    SpriteAtlasModule::findBundle("icon_coin");
    EXPECT_EQ(heard, "loginanimation ");
    EXPECT_EQ(title->load<TextAsset>("assets/data/loginanimation/hero")->text(), hero);
    const auto isLoaded = [] {
        return AssetBundleModule::Instance->GetBundleMgr()->HasBundlesLoaded({"loginanimation"});
    };
    // Leaving for a battle keeps the bundles. Leaving for the character choice drops them, so
    // title must not be used after that.
    ModuleManager::OnBattleStageRelease(SceneType::Battle, nullptr);
    EXPECT_TRUE(isLoaded());
    ModuleManager::OnBattleStageRelease(SceneType::SelectScene, nullptr);
    EXPECT_FALSE(isLoaded());

    // While the player plays.
    const auto widgets = Scenes::all<DownloadStatusWidget>(true);
    ASSERT_EQ(widgets.size(), 1u);
    DownloadStatusWidget* const widget = widgets[0];
    EXPECT_FALSE(widget->object()->activeSelf());
    auto* const owner = SceneObject::create("owner")->add<Component>();
    // Started on an owner instead of through finish, which would return after the download, too
    // late to see the widget on.
    const Running voice =
        owner->start(AssetBundleModule::Instance->GetBundleMgr()->MakeReady({"voice_story"}));
    EXPECT_TRUE(engine.soon([&] { return widget->object()->activeSelf(); }));
    EXPECT_TRUE(engine.soon([&] { return !voice && !widget->object()->activeSelf(); }));

    // Clearing removes the files' record as well, so the module that starts next finds no hash for
    // a bundle downloaded above.
    AssetBundleModule::ClearAllCached();
    finish(engine, ModuleManager::AddModule<AssetBundleModule>());
    EXPECT_FALSE(AssetBundleUtil::GetCachedHash("icon_coin"));
    ModuleManager::Release();
    EXPECT_TRUE(Bundle::all().empty());
}

} // namespace
} // namespace game
