/*
 * Checks the local files that can replace those from a server, working in the folders of a test
 * device. The first test maps addresses to local texts once the saved option is on. The second
 * builds the lists of bundles and groups from a folder tree and reads them back through
 * AssetBundleUtil, whose lists are static and outlast a single call.
 */
#include "client/app/status/LocalTestFiles.h"

#include <gtest/gtest.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/bundles/UnifiedBundleManifest.h"
#include "client/assets/packs/CompressHelper.h"
#include "core/tools/FileUtil.h"
#include "tests/support/TestDevice.h"

namespace game {
namespace {

TEST(LocalTestFiles, StandInForThoseOfOperators) {
    const TestDevice device;
    // Each file holds its own name, so the text that comes back tells which file was chosen.
    for (const char* const name : {"version", "datastatus", "LIVE"})
        device.folder.write(format("working/build/LocalStatusFiles/{0}.txt", name), name);
    const auto textOf = [](const char* url) { return LocalTestFiles::UseLocalStatusFile(url).get(); };
    const std::string known = "https://files/HOLLY/servers/LIVE.txt";
    // The file is there, but it is not used until the option is switched on.
    EXPECT_TRUE(LocalTestFiles::UseLocalStatusFile(known).absent());
    ClientSaveData::UseLocalStatusFile.set(true);
    EXPECT_EQ(textOf(known.c_str()), "LIVE");
    // The folder in the address decides: buildcode leads to the version file and datastatus to its
    // namesake, whatever platform and number follow. A server list is found by its own name.
    EXPECT_EQ(textOf("https://files/HOLLY/buildcode/Standalone_12.txt"), "version");
    EXPECT_EQ(textOf("https://files/HOLLY/datastatus/Standalone_57.txt"), "datastatus");

    std::string config;
    const auto keep = [&](const std::string& text) { config = text; };
    LocalTestFiles::loadTestConfig("bots.json", keep);
    // With no such file the configuration stays empty, and nothing is thrown.
    EXPECT_EQ(config, "");
    FileUtil::writeText(Folders::data / "bots.json", "{}");
    LocalTestFiles::loadTestConfig("bots.json", keep);
    EXPECT_EQ(config, "{}");
}

TEST(LocalTestFiles, AreWhatThereIsToDownload) {
    const TestDevice device;
    const auto& root = device.folder.path;
    UnifiedBundleManifest manifest;
    // Only icons is both in the manifest and on the disk. The entry shared has no file, and
    // notes.txt has no entry, so one bundle is listed, with shared still named as its dependency.
    manifest.Add("icons", {"shared"}, "f1");
    manifest.Add("shared", {}, "f2");
    device.folder.write("bundles/ui/icons", "12345");
    device.folder.write("bundles/ui/icons.manifest", "");
    device.folder.write("bundles/notes.txt", "no bundle");
    manifest.Save(root / "bundles");
    std::filesystem::create_directories(root / "groups");
    // The pack's header carries the hash that the group must show later, while the bundle inside
    // keeps its own, f1.
    const auto header = CompressHelper::PackFiles(
        root / "groups/first", {{.Path = root / "bundles/ui/icons", .Hash = "f1"}}, false, true);

    LocalTestFiles::buildLocalTestDataStatus(root / "bundles", root / "groups");
    const auto& bundles = AssetBundleUtil::AssetUrls();
    ASSERT_EQ(bundles.size(), 1u);
    const AssetUrl& icons = *bundles.find("icons");
    EXPECT_EQ(icons.size, 5);
    EXPECT_EQ(icons.hash, "f1");
    EXPECT_EQ(icons.url, "file://" + (root / "bundles/ui/icons").string());
    EXPECT_EQ(icons.dependencies, std::vector<std::string>{"shared"});
    const GroupUrl& group = *AssetBundleUtil::GroupUrls().find("first");
    EXPECT_EQ(group.hash, header.Hash);
    EXPECT_EQ(*group.assetHashes.find("icons"), "f1");

    // The folder does not exist, yet the list keeps its one bundle, because a status that has been
    // built is not built again.
    LocalTestFiles::buildLocalTestDataStatus(root / "nowhere", root / "groups"); // there is one already
    EXPECT_EQ(AssetBundleUtil::AssetUrls().size(), 1u);
    // The static lists would otherwise still point into this test's folder.
    AssetBundleUtil::StaticInit();
}

} // namespace
} // namespace game
