/*
 * Runs the bundle manager against published content, from the download through loading to
 * unloading. A test adds files, publish() turns them into bundles, and start() makes a manager
 * from the published lists, so the calls need that order. Ordinary bundles are opened to load
 * assets or scenes, while data bundles are unpacked into a folder that FileSystemDataProvider
 * reads. Several tests damage files or start over halfway to see that the manager recovers.
 */
#include "client/assets/bundles/AssetBundleManager.h"

#include <gmock/gmock.h>

#include "client/app/status/OdrSetting.h"
#include "core/tools/FileSystemDataProvider.h"
#include "engine/assets/TextAsset.h"
#include "engine/scene/Model.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class AssetBundleManagerTest : public testing::Test {
protected:
    // The folder is registered statically, so it would still be known to the next test.
    ~AssetBundleManagerTest() override { FileSystemDataProvider::addAssetBundleFolder("cab_table", ""); }

    // Makes the manager anew, as a new start of the client does.
    AssetBundleManager& start() {
        if (manager) manager->object()->destroyNow();
        // The list of cached bundles is rebuilt from what lies on the disk, which is how a new
        // start learns what it need not fetch again. It has to be ready before the manager is
        // initialized.
        AssetBundleUtil::BuildAssetBundleCachedList();
        manager = SceneObject::create("bundles")->add<AssetBundleManager>();
        manager->Initialize(AssetBundleUtil::GroupUrls(), AssetBundleUtil::AssetUrls(), OdrSetting());
        return *manager;
    }
    std::string load(const std::string& bundle, const std::string& asset) {
        const Ref<TextAsset> text = finish(engine, manager->LoadAssetAsync<TextAsset>(bundle, asset));
        return text ? std::string(text->text()) : "none";
    }

    TestEngine engine;
    TestContent content;
    Ref<AssetBundleManager> manager;
};

TEST_F(AssetBundleManagerTest, FetchesABundleWhenAnAssetOfItIsNeeded) {
    // The folders give the bundle its name: icon/coin becomes icon_coin, and further below
    // customassetbundles/table becomes cab_table.
    content.add("icon/coin/Gold.txt", "gold");
    content.add("metal/shine.txt", "shine");
    content.add("things/box.txt", "box");
    content.publish();
    // Set after publish(), which creates the entry, and before start(), which hands the entries to
    // the manager. The unknown dependency must be passed over: it adds nothing to the size and
    // does not stop the load.
    TestContent::asset("icon_coin").dependencies = {"metal", "unknown"};
    start();
    EXPECT_EQ(finish(engine, manager->CalcDownloadSize({"icon_coin", "metal", "unknown"})),
              TestContent::asset("icon_coin").size + TestContent::asset("metal").size);

    EXPECT_EQ(load("icon_coin", "Icon/Coin/Gold"), "gold");
    const std::string asked = content.asked(); // both at once
    // The bundle and its dependency are requested in parallel, so either may arrive first.
    EXPECT_TRUE(asked == "icon_coin metal " || asked == "metal icon_coin ") << asked;
    EXPECT_TRUE(manager->HasBundlesLoaded({"icon_coin", "metal"}));
    // Case does not matter and the extension may be left out. The last argument of the next call
    // says that the path is already a full one.
    EXPECT_EQ(manager->LoadAsset<TextAsset>("icon_coin", "icon/coin/GOLD.txt")->text(), "gold");
    EXPECT_EQ(manager->LoadAsset<TextAsset>("icon_coin", "assets/data/icon/coin/gold", true)->text(), "gold");
    EXPECT_FALSE(manager->LoadAsset<TextAsset>("icon_coin", ""));
    EXPECT_FALSE(manager->LoadSprite("icon_coin", "icon/coin/gold")) << "it is no picture";
    EXPECT_THAT(manager->GetAllAssetPaths("icon_coin"),
                testing::ElementsAre("assets/data/icon/coin/gold.txt"));

    manager->UnloadAssetBundle("icon_coin", false, true);
    // An icon bundle stays through such an unload; Release() below does close it, but its file
    // remains, so it still counts as ready.
    EXPECT_TRUE(manager->HasBundlesLoaded({"icon_coin"}));
    manager->Release();
    EXPECT_TRUE(Bundle::all().empty() && manager->IsAssetBundleReady("icon_coin"));
    EXPECT_EQ(load("icon_coin", "icon/coin/gold"), "gold");

    const LogCapture log(Logger::levelWarning);
    // Loading without waiting never downloads, and nobody has fetched this bundle yet, so the
    // result is null and a warning.
    EXPECT_FALSE(manager->LoadAsset<TextAsset>("things", "things/box"));
    EXPECT_THAT(log.lines(),
                testing::ElementsAre("AssetBundleManager.GetLoadedAssetBundle asset is NULL => things"));
}

TEST_F(AssetBundleManagerTest, FetchesABundleOnceMoreThatWasDamagedSince) {
    content.add("icon/coin/gold.txt", "gold");
    content.publish();
    start();
    EXPECT_EQ(load("icon_coin", "icon/coin/gold"), "gold");
    // The bundle must be closed first, or the next load would use the open one and never look at
    // the damaged file.
    manager->Release();
    fs::resize_file(AssetBundleUtil::GetCachedPath("icon_coin", TestContent::asset("icon_coin").hash), 40);
    const LogCapture log;
    // The result is not checked, because this load may fail; it is the next one that has to
    // succeed.
    load("icon_coin", "icon/coin/gold"); // which finds the damage
    EXPECT_EQ(load("icon_coin", "icon/coin/gold"), "gold");
}

TEST_F(AssetBundleManagerTest, LoadsScenesOfTheirBundles) {
    content.add("scenes/Meadow.txt", "tree:\n");
    content.publish();
    start();
    const auto load = [this](const char* bundle) {
        return finish(engine, manager->LoadLevelAsync(bundle, "Meadow", true));
    };
    // Unlike LoadAssetAsync, loading a scene does not fetch its bundle, so MakeReady() must come
    // first.
    EXPECT_FALSE(load("map_meadow")) << "it is not here yet";
    finish(engine, manager->MakeReady({"map_meadow"}));
    EXPECT_TRUE(load("map_meadow")->done);
    EXPECT_TRUE(Scenes::findObject("tree"));
    manager->UnloadAssetBundle("map_meadow", false, false);
    // A map bundle goes without force, so that a scene that was left does not keep its memory.
    EXPECT_FALSE(manager->HasBundlesLoaded({"map_meadow"}));
}

TEST_F(AssetBundleManagerTest, DataFilesBecomeAFolder) {
    const fs::path folder = AssetBundleManager::GetCustomAssetBundleFolder("cab_table");
    // Each call is a new start followed by a full download, and gives what the data files then
    // say.
    const auto patch = [&] {
        start();
        finish(engine, manager->DownloadAssetBundles(AssetDownloadOption::Full));
        return FileSystemDataProvider::loadCSV("cab_table", "deep/items.csv");
    };
    content.add("customassetbundles/table/deep/items.csv", "sword");
    content.publish();
    EXPECT_EQ(patch(), "sword");
    EXPECT_TRUE(Bundle::all().empty()) << "nobody needs it any more";

    // The same version stays as it is, unless a file is damaged.
    FileUtil::writeText(folder / "mine.csv", "mine");
    content.publish();
    EXPECT_EQ(patch(), "sword");
    // This file is not part of the bundle, so it would be gone if the folder had been unpacked
    // again.
    EXPECT_TRUE(fs::exists(folder / "mine.csv"));
    FileUtil::writeText(folder / "deep/items.csv", "");
    EXPECT_EQ(patch(), "sword");
    // With another hash the folder counts as a different version and is cleared before unpacking,
    // which is why old.csv must vanish.
    FileUtil::writeText(folder / "ziphash", "of an older one");
    FileUtil::writeText(folder / "old.csv", "old");
    EXPECT_EQ(patch(), "sword");
    EXPECT_FALSE(fs::exists(folder / "old.csv"));
}

// Whoever waited for it is gone, but the other thread still unpacks.
TEST_F(AssetBundleManagerTest, ParallelUnpackingLeavesWholeDataFiles) {
    // Enough files that unpacking is still going on when the first of them is seen. Each holds its
    // own name, so a mixed-up or half-written one is noticed.
    constexpr int count = 2000;
    const auto name = [](int file) { return std::to_string(file) + ".csv"; };
    for (int i = 0; i < count; ++i) content.add("customassetbundles/table/" + name(i), name(i));
    content.publish();
    start();
    const fs::path folder = AssetBundleManager::GetCustomAssetBundleFolder("cab_table");
    // Deliberately not awaited: the start() below destroys this manager while its work is under
    // way, and a second unpacking then aims at the same folder.
    manager->start(manager->DownloadAssetBundles(AssetDownloadOption::Full));
    EXPECT_TRUE(engine.soon([&] { return fs::exists(folder / name(0)); }));
    start();
    finish(engine, manager->DownloadAssetBundles({&TestContent::asset("cab_table")}));
    int whole = 0;
    for (int i = 0; i < count; ++i) whole += FileSystemDataProvider::loadCSV("cab_table", name(i)) == name(i);
    EXPECT_EQ(whole, count);
}

TEST_F(AssetBundleManagerTest, BringsTheSampleGame) {
    const fs::path game = sampleDataDir().parent_path();
    content.addFolder("", game / "assets");
    // The tables go in under the prefix that makes them a data bundle, and are later compared with
    // their sources byte for byte.
    content.addFolder("customassetbundles/table", game / "sampledata/cab_table");
    content.publish();
    start();
    finish(engine, manager->DownloadAssetBundles(AssetDownloadOption::Full));
    for (const char* file : {"ItemTable.csv", "RewardDatas/Monsters.csv"}) {
        EXPECT_EQ(FileSystemDataProvider::loadCSV("cab_table", file),
                  FileUtil::readText(game / "sampledata/cab_table" / file));
    }
    const auto* hero = manager->LoadAsset<Model>("heroes", "heroes/crusader/Crusader");
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->name(), "crusader");
}

TEST_F(AssetBundleManagerTest, DataFilesWithoutAPackAreAnError) {
    content.add("customassetbundles/table/items.csv", "sword");
    content.publish();
    AssetUrl& table = TestContent::asset("cab_table");
    // Takes the place of the download: a valid bundle with nothing in it lies where the cached one
    // belongs. The hash in the path is known only after publish().
    const fs::path file = AssetBundleUtil::GetCachedPath("cab_table", table.hash);
    fs::create_directories(file.parent_path());
    BundleWriter writer(file, BundleCompression::None);
    writer.finish();
    // Creates an empty marker beside the bundle. It has to exist before start() builds the list of
    // cached bundles, so that this bundle is used and not the published one.
    std::ofstream(file.string() + ".checked");
    start();
    const LogCapture log(Logger::levelError);
    try {
        finish(engine, manager->DownloadAssetBundles({&table}));
        ADD_FAILURE() << "it is in use";
    } catch (const std::exception& e) {
        EXPECT_STREQ(e.what(), "customassetbundle.failedtodecompress cab_table");
    }
    EXPECT_EQ(log.lines()[0], "Zip file Error!!!");
    // After the failure the bundle no longer counts as ready, so the empty one is not taken for
    // good data later.
    EXPECT_FALSE(manager->IsAssetBundleReady("cab_table"));
}

} // namespace
} // namespace game
