/*
 * Reads a data status from JSON and checks which values come from the text, which from defaults,
 * and when an asset counts as due for download.
 */
#include "client/app/status/DataStatus.h"

#include <gtest/gtest.h>

#include "core/json/JsonSerialize.h"

namespace game {
namespace {

TEST(DataStatus, ListsBundlesAndPacks) {
    // The group's size exceeds 32 bits. The assets leave out fields on purpose: icon_etc has no
    // size and gets 1, and engineVersion falls back to its default.
    const auto status = JsonSerialize::parseJson<DataStatus>(R"({"dataVersion": 57,
        "groups": {"icons": {"name": "icons", "size": 4300000000, "assetHashes": {"icon_etc": "f1"}}},
        "assets": {"icon_etc": {"Name": "icon_etc", "hash": "f1", "dependencies": ["shared"]},
                   "voice": {"additional": true, "localPath": "/etc", "_isDownloaded": true}}})");
    EXPECT_EQ(status->engineVersion, "2019");
    const GroupUrl& icons = *status->groups.find("icons");
    EXPECT_EQ(icons.size, 4'300'000'000);
    EXPECT_EQ(*icons.assetHashes.find("icon_etc"), "f1");

    AssetUrl& icon = *status->assets.find("icon_etc");
    EXPECT_EQ(icon.name, "icon_etc");
    EXPECT_EQ(icon.size, 1);
    EXPECT_EQ(icon.dependencies, std::vector<std::string>{"shared"});
    EXPECT_TRUE(icon.ShouldBeDownloaded());
    icon.SetDownloaded();
    EXPECT_FALSE(icon.ShouldBeDownloaded());

    // The file claims a local path and a finished download for this asset. Both claims are
    // ignored, as the client sets them itself.
    const AssetUrl& voice = *status->assets.find("voice");
    EXPECT_FALSE(voice.ShouldBeDownloaded()) << "it is additional";
    EXPECT_FALSE(voice.IsDownloaded()) << "that is for the client to find out";
    EXPECT_EQ(voice.GetLocalPath(), "");
}

} // namespace
} // namespace game
