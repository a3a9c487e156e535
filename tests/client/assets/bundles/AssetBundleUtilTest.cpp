/*
 * Checks how bundle files on disk are matched with the wanted names and hashes, finished after a
 * download, and given up when damaged. A bundle counts as downloaded when its hash is the wanted
 * one and an empty ".checked" file lies beside it. The usual order is wants, put, then
 * BuildAssetBundleCachedList, which compares the two, and then a file source that loads the
 * bundle. Losing the ".checked" file is what makes a bundle be downloaded again. The last test
 * covers the manifest of dependencies by itself.
 */
#include "client/assets/bundles/AssetBundleUtil.h"

#include <gtest/gtest.h>

#include <fstream>

#include "client/assets/bundles/UnifiedBundleManifest.h"
#include "core/text/TextBytes.h"
#include "engine/assets/TextAsset.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// The single file is text.txt, which textOf loads as "text", without the ending.
void writeBundle(const fs::path& file, const std::string& text) {
    fs::create_directories(file.parent_path());
    BundleWriter writer(file, BundleCompression::Lzma);
    writer.add("text.txt", textBytes(text));
    writer.finish();
}

class AssetBundleUtilTest : public testing::Test {
protected:
    // AssetBundleUtil keeps its state in statics, among them CheckBundleConfirmFile, which one
    // test turns off. This body runs before the engine member is destroyed.
    ~AssetBundleUtilTest() override { AssetBundleUtil::StaticInit(); }

    // A data status with these bundles, by name and hash.
    static void wants(const std::vector<std::pair<std::string, std::string>>& bundles) {
        auto status = std::make_unique<DataStatus>();
        for (const auto& [name, hash] : bundles) {
            AssetUrl& asset = status->assets[name];
            asset.name = name;
            asset.hash = hash;
        }
        AssetBundleUtil::Init(std::move(status));
    }
    // A downloaded one.
    static fs::path put(const std::string& name, const std::string& hash, bool isChecked = true) {
        // The bundle's text is its own name, so textOf can tell a downloaded copy from one that
        // says "built in".
        const fs::path path = AssetBundleUtil::GetCachedPath(name, hash);
        writeBundle(path, name);
        // The temporary stream creates an empty file, whose presence is all that counts. Here
        // isChecked is the parameter, which hides the function of that name.
        if (isChecked) std::ofstream(path.string() + ".checked");
        return path;
    }
    static bool isChecked(const fs::path& path) { return fs::exists(path.string() + ".checked"); }
    static std::string textOf(Bundle* bundle) {
        return bundle ? std::string(bundle->load<TextAsset>("text")->text()) : "none";
    }
    // The task is taken by value so that it lives as long as the coroutine. The target of result
    // must outlive the coroutine too.
    static Routine keep(Task<Ref<Bundle>> task, Ref<Bundle>* result) { *result = co_await task; }

    TestEngine engine;
};

TEST_F(AssetBundleUtilTest, CountsWholeFilesOfTheVersionThatIsWanted) {
    // One case for each name: sound_bgm is both downloaded and built in, icon has an old hash, map
    // lacks its ".checked" file, ui is empty, and font is built in but not downloaded.
    wants({{"sound_bgm", "1a"}, {"icon", "2b"}, {"map", "3c"}, {"ui", "4d"}, {"font", "5e"}});
    put("sound_bgm", "1a");
    // The status wants icon with 2b, so the file with 9f is outdated, while stranger isn't wanted
    // under any hash.
    const fs::path old = put("icon", "9f"), unknown = put("stranger", "1a"),
                   unchecked = put("map", "3c", false);
    // It keeps its ".checked" file but has no bytes, so that mark alone must not be enough.
    const fs::path empty = put("ui", "4d");
    fs::resize_file(empty, 0);
    // One partial file belongs to a wanted bundle and stays, the other to an outdated one and goes
    // with it.
    const fs::path half = unchecked.string() + ".new",
                   oldHalf = old.string() + ".new"; // a client ended there
    for (const fs::path& each : {half, oldHalf}) std::ofstream(each) << "half";
    writeBundle(AssetBundleUtil::GetEmbededPath("font", "5e"), "built in");
    writeBundle(AssetBundleUtil::GetEmbededPath("sound_bgm", "1a"), "built in");

    AssetBundleUtil::BuildAssetBundleCachedList();
    std::string downloaded;
    for (const auto& [name, asset] : AssetBundleUtil::AssetUrls()) {
        if (asset.IsDownloaded()) downloaded += name + " ";
    }
    // A built-in bundle counts as downloaded too. The names come in the order given to wants, not
    // sorted.
    EXPECT_EQ(downloaded, "sound_bgm font ");
    for (const fs::path& gone : {old, unknown, empty, oldHalf})
        EXPECT_FALSE(fs::exists(gone) || isChecked(gone)) << gone;
    EXPECT_TRUE(fs::exists(unchecked) && fs::exists(half)) << "a download may replace them";

    // Both copies of sound_bgm exist, and the text shows that the downloaded one is preferred to
    // the built-in one.
    EXPECT_EQ(textOf(AssetBundleUtil::GetAssetBundleFileSource("sound_bgm", "1a")->LoadBundle()),
              "sound_bgm");
    EXPECT_EQ(textOf(AssetBundleUtil::GetAssetBundleFileSource("font", "5e")->LoadBundle()), "built in");
    // The name is known but 1a is wanted, so asking for 2b gives no source.
    EXPECT_FALSE(AssetBundleUtil::GetAssetBundleFileSource("sound_bgm", "2b"));
    EXPECT_EQ(*AssetBundleUtil::GetCachedHash("font"), "5e");

    // With the check off, map counts although it still has no ".checked" file.
    AssetBundleUtil::CheckBundleConfirmFile = false;
    AssetBundleUtil::BuildAssetBundleCachedList();
    EXPECT_TRUE(AssetBundleUtil::GetCachedHash("map"));
}

TEST_F(AssetBundleUtilTest, DropsNamesThatLeadOutOfItsFolders) {
    const LogCapture log(Logger::levelError);
    auto status = std::make_unique<DataStatus>();
    for (const char* name : {"../icon", "a/b", "a\\b", "good"}) {
        status->assets[name].name = name;
        status->groups[name].assetHashes["../x"] = "1";
    }
    // Here the key is harmless and the value is bad: first a hash, then a group's name.
    status->assets["hash"].hash = "/../../x";
    status->groups["name"].name = "..";
    AssetBundleUtil::Init(std::move(status));
    ASSERT_EQ(AssetBundleUtil::AssetUrls().size(), 1u);
    ASSERT_EQ(AssetBundleUtil::GroupUrls().size(), 1u);
    // A bad name among a group's hashes costs that entry, not the group.
    EXPECT_TRUE(AssetBundleUtil::GroupUrls().find("good")->assetHashes.empty());
    // Three asset names, one asset hash, three group names as keys, one group name as value and
    // the entry in "good" make 3 + 1 + 3 + 1 + 1 = 9. The entries of dropped groups add no lines.
    EXPECT_EQ(log.lines().size(), 9u);
}

TEST_F(AssetBundleUtilTest, FinishesDownloadedFiles) {
    // For copy this is just a path. The file appears with the third call of make.
    const fs::path file = put("icon", "1a", false), copy = AssetBundleUtil::GetCachedPath("icon", "2b");
    const auto make = [&](const fs::path& from, const fs::path& to, bool recompress) {
        return finish(engine, AssetBundleUtil::CreateLocalBundleFile(from, to, recompress));
    };
    // Source and target may be the same path, with or without recompressing.
    EXPECT_EQ(make(file, file, false), file);
    EXPECT_EQ(make(file, file, true), file);
    EXPECT_EQ(make(file, copy, false), copy);
    EXPECT_TRUE(isChecked(file) && isChecked(copy));
    EXPECT_EQ(textOf(Bundle::open(file)), "icon");
    EXPECT_EQ(textOf(Bundle::open(copy)), "icon");

    const LogCapture log(Logger::levelWarning);
    // The source doesn't exist. The result is an empty path, and the target loses the ".checked"
    // file it got above.
    EXPECT_EQ(make(copy.string() + "none", file, false), "");
    EXPECT_EQ(log.lines()[0],
              "DoRecompress file copy exception " + copy.string() + "none -> " + file.string());
    EXPECT_FALSE(isChecked(file));

    // The disk, not the file, is at fault: the download stays.
    fs::create_directories(copy.string() + ".new/full");
    // A folder that isn't empty stands where the new file would be written, so writing fails.
    EXPECT_EQ(make(copy, copy, true), "");
    EXPECT_TRUE(fs::exists(copy) && !isChecked(copy));
    fs::remove_all(copy.string() + ".new");
    // Cut to 40 bytes, the bundle itself can't be read, and now it is deleted.
    fs::resize_file(copy, 40);
    EXPECT_EQ(make(copy, copy, true), "");
    EXPECT_FALSE(fs::exists(copy));
}

TEST_F(AssetBundleUtilTest, DownloadsADamagedBundleAgainNextTime) {
    wants({{"icon", "1a"}, {"map", "2b"}});
    const fs::path icon = put("icon", "1a"), map = put("map", "2b");
    AssetBundleUtil::BuildAssetBundleCachedList();
    // Cut after the list was built, so both still count as downloaded and the loads get a source.
    // One is loaded at once, the other as a task, and both ways must drop the ".checked" file.
    for (const fs::path& path : {icon, map}) fs::resize_file(path, 40);
    const LogCapture log;
    EXPECT_FALSE(AssetBundleUtil::GetAssetBundleFileSource("icon", "1a")->LoadBundle());
    EXPECT_FALSE(finish(engine, AssetBundleUtil::GetAssetBundleFileSource("map", "2b")->LoadBundleAsync()));
    EXPECT_FALSE(isChecked(icon) || isChecked(map));
}

// The damaged bundle can still be opened, so that alone does not tell.
TEST_F(AssetBundleUtilTest, DownloadsABundleWithADamagedFileAgain) {
    wants({{"icon", "1a"}, {"map", "2b"}});
    const fs::path icon = put("icon", "1a"), map = put("map", "2b");
    {
        std::fstream file(icon, std::ios::binary | std::ios::in | std::ios::out);
        file.seekp(33); // within the first block
        file << "xx";
    }
    AssetBundleUtil::BuildAssetBundleCachedList();
    const LogCapture log;
    for (const char* name : {"icon", "map"}) {
        Bundle* const bundle =
            AssetBundleUtil::GetAssetBundleFileSource(name, name[0] == 'i' ? "1a" : "2b")->LoadBundle();
        ASSERT_TRUE(bundle);
        // Building the list again while the bundle is open must not lose the link between the open
        // bundle and its entry, or damage found later would go unnoted.
        AssetBundleUtil::BuildAssetBundleCachedList(); // the player was at the title screen
        // Reading the file is what brings the damage to light. The result doesn't matter here.
        bundle->load<TextAsset>("text");
    }
    engine.frames(2);
    // The undamaged map goes through the same steps and keeps its state, so reading alone doesn't
    // cost a bundle its mark.
    EXPECT_FALSE(isChecked(icon) || AssetBundleUtil::AssetUrls().find("icon")->IsDownloaded());
    EXPECT_TRUE(isChecked(map) && AssetBundleUtil::AssetUrls().find("map")->IsDownloaded());
}

TEST_F(AssetBundleUtilTest, ParallelLoadsGiveOneBundle) {
    wants({{"icon", "1a"}});
    put("icon", "1a");
    AssetBundleUtil::BuildAssetBundleCachedList();
    const auto source = AssetBundleUtil::GetAssetBundleFileSource("icon", "1a");
    Task<Ref<Bundle>> later = source->LoadBundleAsync();
    Ref<Bundle> first;
    SceneObject::create("owner")->add<Component>()->start(keep(std::move(later), &first));
    // No frame is run between the two loads, so the plain one may meet the other still under way.
    // Both must end with the same bundle.
    const Ref<Bundle> second = source->LoadBundle();
    EXPECT_TRUE(engine.soon([&] { return first != nullptr; }));
    EXPECT_EQ(first, second);
    EXPECT_EQ(Bundle::all().size(), 1u);
    AssetBundleUtil::Release();
    // The reference turns null when the bundle goes, although the test still holds it.
    EXPECT_FALSE(second);
}

TEST(UnifiedBundleManifest, KnowsAllThatABundleNeeds) {
    const TempFolder folder;
    UnifiedBundleManifest written;
    written.Add("hero", {"sword", "cloth"}, "1");
    written.Add("sword", {"metal", "hero"}, "2");
    written.Add("metal", {"sword"}, "3");
    written.Save(folder.path);
    const auto read = UnifiedBundleManifest::Load(folder.path);
    // Direct needs come first, in the order given, then those found through them: sword and cloth,
    // then metal by way of sword. The circle back to hero and sword adds nothing, and hero isn't
    // listed as its own need.
    EXPECT_EQ(read->GetAllDependencies("hero"), (std::vector<std::string>{"sword", "cloth", "metal"}));
    // cloth is named as a need but was not added itself, so it has no needs and no hash.
    EXPECT_TRUE(read->GetAllDependencies("cloth").empty());
    EXPECT_EQ(*read->GetAssetBundleHash("metal"), "3");
    EXPECT_FALSE(read->GetAssetBundleHash("cloth"));
}

} // namespace
} // namespace game
