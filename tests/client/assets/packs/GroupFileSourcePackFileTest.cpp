/*
 * Unpacks a group's pack into the bundle cache and checks which bundles count as downloaded and
 * whether the pack is removed. The fixture builds four bundles, registers a group that holds three
 * of them, and packs all four. Tests then run MakeReady to its end through unpack, or start two
 * jobs side by side through note. The pack goes after success or when it is damaged, but stays
 * when a bundle could not be written.
 */
#include "client/assets/packs/GroupFileSourcePackFile.h"

#include <gtest/gtest.h>

#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/DamagedDownloadException.h"
#include "engine/assets/BundleFiles.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class GroupPackTest : public testing::Test {
protected:
    GroupPackTest() {
        auto status = std::make_unique<DataStatus>();
        std::vector<CompressHelper::PackFileEntry> entries;
        for (const char* name : {"npc_a", "npc_b", "npc_c", "npc_d"}) {
            const fs::path file = engine.device.folder.path / name;
            BundleWriter(file, BundleCompression::None).finish();
            entries.push_back({file, "1"});
            status->assets[name].name = name;
            status->assets[name].hash = "1";
        }
        GroupUrl& group = status->groups["npc"];
        group.name = "npc";
        // npc_b is packed but left out of the group, so unpacking has to pass over it.
        for (const char* name : {"npc_a", "npc_c", "npc_d"}) group.assetHashes.add(name, "1");
        // The status is handed over before the cached list is built. No bundle file is in the
        // cache at that point, so none starts as downloaded.
        AssetBundleUtil::Init(std::move(status));
        AssetBundleUtil::BuildAssetBundleCachedList();
        CompressHelper::PackFiles(pack, entries, true, false);
    }
    // AssetBundleUtil keeps its state in statics, which would carry this group into later tests.
    ~GroupPackTest() override { AssetBundleUtil::StaticInit(); }

    DownloadResult unpack() {
        auto source =
            std::make_shared<GroupFileSourcePackFile>(*AssetBundleUtil::GroupUrls().find("npc"), pack);
        EXPECT_TRUE(source->CreateAssetBundleFileSource("npc_a", "1"));
        EXPECT_FALSE(source->CreateAssetBundleFileSource("npc_a", "2"));
        return finish(engine, GroupFileSourcePackFile::MakeReady(source, {}, true));
    }
    // The path is taken by value because the coroutine can outlive its caller's temporary. The
    // results are merely pointed to and must live until both jobs have ended.
    static Routine note(fs::path pack, std::vector<std::string>* results) {
        const auto source =
            std::make_shared<GroupFileSourcePackFile>(*AssetBundleUtil::GroupUrls().find("npc"), pack);
        try {
            const DownloadResult result = co_await GroupFileSourcePackFile::MakeReady(source, {}, true);
            results->push_back(result.ToString());
        } catch (const std::exception& e) {
            // A failed job adds its message, so it still counts towards the number the waiting
            // test expects. An empty text stands for success.
            results->push_back(e.what());
        }
    }
    static std::string here() {
        std::string names;
        // Goes by what the registered assets say of themselves, not by the files on disk.
        for (const auto& [name, asset] : AssetBundleUtil::AssetUrls()) {
            if (asset.IsDownloaded()) names += name + " ";
        }
        return names;
    }

    TestEngine engine;
    // Declared after the engine because its initializer reads the engine's folder.
    const fs::path pack = engine.device.folder.path / "pack";
};

TEST_F(GroupPackTest, WritesWhatTheGroupHasAndTheDeviceLacks) {
    // Put there after the cached list was built, so here() does not name it, although unpacking
    // finds the file.
    const fs::path present = AssetBundleUtil::GetCachedPath("npc_c", "1");
    std::ofstream(present) << "as it was";
    std::ofstream(present.string() + ".checked");
    EXPECT_EQ(unpack().ToString(), "");
    EXPECT_EQ(here(), "npc_a npc_d ") << "npc_b belongs to nobody, npc_c was found earlier";
    // The nine bytes of "as it was" are still there; writing the bundle would have changed the
    // size.
    EXPECT_EQ(fs::file_size(present), 9u);
    EXPECT_FALSE(fs::exists(pack));
}

TEST_F(GroupPackTest, ParallelPacksWithTheSameBundlesDoNotDisturbEachOther) {
    const fs::path file = engine.device.folder.path / "large";
    std::vector<CompressHelper::PackFileEntry> entries;
    BundleWriter writer(file, BundleCompression::None);
    // Three uncompressed copies of this content make each job long enough to overlap with the
    // other.
    writer.add("noise", std::vector<uint8_t>(3'000'000, 7));
    writer.finish();
    for (const char* name : {"npc_a", "npc_c", "npc_d"}) entries.push_back({file, "1", name});
    CompressHelper::PackFiles(pack, entries, false, false);
    // Copied before the jobs start, since a job that succeeds removes its pack.
    fs::copy_file(pack, pack.string() + "2");

    std::vector<std::string> results;
    auto* const owner = SceneObject::create("owner")->add<Component>();
    for (const char* end : {"", "2"}) owner->start(note(pack.string() + end, &results));
    EXPECT_TRUE(engine.soon([&] { return results.size() == 2; }));
    EXPECT_EQ(results, std::vector<std::string>(2));
    EXPECT_EQ(here(), "npc_a npc_c npc_d ");
}

TEST_F(GroupPackTest, ABundleThatCannotBeWrittenFailsTheJobAndKeepsThePack) {
    const fs::path blocked = AssetBundleUtil::GetCachedPath("npc_c", "1");
    // A folder with something in it cannot be replaced by a file, so npc_c fails after npc_a is
    // done and before npc_d is reached.
    fs::create_directories(blocked / "full");
    EXPECT_THROW(unpack(), Exception);
    EXPECT_EQ(here(), "npc_a ");
    EXPECT_TRUE(fs::exists(pack));
    fs::remove_all(blocked);
    // The kept pack lets the second run finish the rest without a new one.
    EXPECT_FALSE(unpack().HasError());
    EXPECT_EQ(here(), "npc_a npc_c npc_d ");
}

TEST_F(GroupPackTest, ADamagedPackGoes) {
    const LogCapture log;
    // The end tag takes just 8 of these 30 bytes, so the cut reaches into the packed bundles while
    // the header stays readable.
    fs::resize_file(pack, fs::file_size(pack) - 30);
    EXPECT_THROW(unpack(), DamagedDownloadException);
    EXPECT_FALSE(fs::exists(pack));
    std::ofstream(pack) << "short";
    try {
        unpack();
        ADD_FAILURE() << "that is no pack";
    } catch (const DamagedDownloadException& e) {
        EXPECT_EQ(e.what(), "PackFileHeader is null " + pack.string());
    }
}

} // namespace
} // namespace game
