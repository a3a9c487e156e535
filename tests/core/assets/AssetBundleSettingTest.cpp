/*
 * Checks the built-in rules that sort bundles into groups and decide what is downloaded and
 * recompressed. A bundle name or an asset path leads to a group, and the group's name or
 * definition then answers the questions about it. The tests use a default AssetBundleSetting, so
 * changing its lists changes the results here.
 */
#include "core/assets/AssetBundleSetting.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(AssetBundleSetting, GroupOfABundle) {
    // A listed bundle goes to its listed group, which is why map_vexa_field_1 and map_vexa_field_9
    // part ways. Otherwise the beginning of the name decides, with voicepre_x going to voicepre
    // and not to voice. What fits nowhere, such as effect, falls to root.
    const std::pair<const char*, const char*> cases[] = {
        {"voice_chrselect", "voicepre"}, // listed
        {"voice_x", "voice"},
        {"voicepre_x", "voicepre"},
        {"map_vexa_field_1", "mappre"},
        {"map_vexa_field_9", "map"},
        {"monster_edda_boss", "monster_edda"},
        {"ui", "ui"},
        {"effect", "root"},
        {"sound_bgm", "sound_bgm"},
        {"Sound_BGM", "sound"}, // the list knows no other letter case
    };
    const AssetBundleSetting setting;
    for (const auto& [bundle, group] : cases) {
        EXPECT_EQ(setting.GetGroupByBundleName(bundle).Name, group) << bundle;
    }
}

TEST(AssetBundleSetting, NestedPaths) {
    const AssetBundleSetting setting;
    EXPECT_EQ(setting.IsNestedAssetPath("Icon/Items/a.png"), "icon");
    EXPECT_EQ(setting.IsNestedAssetPath("monster_edda/a.prefab"), "monster_edda");
    EXPECT_EQ(setting.IsNestedAssetPath("sound_bgm/a.wav"), "sound_bgm");
    // The first folder must be a nested group as a whole and be followed by a slash; otherwise the
    // answer is empty.
    for (const char* path : {"effect/a.asset", "icon", "icons/a.png", ""}) {
        EXPECT_EQ(setting.IsNestedAssetPath(path), "") << path;
    }
}

TEST(AssetBundleSetting, Downloads) {
    using enum AssetDownloadOption;
    const AssetBundleSetting setting;
    // Each option takes in more than the one before: icon comes with Essencial, story needs Full,
    // and voicepre is left out even then.
    const auto downloaded = [&](const char* group, AssetDownloadOption option) {
        return setting.GetGroup(group)->ShouldToBeDownloaded(option);
    };
    EXPECT_FALSE(downloaded("voicepre", Full));
    EXPECT_TRUE(downloaded("story", Full));
    EXPECT_TRUE(downloaded("icon", Essencial));
    EXPECT_FALSE(downloaded("story", Essencial));
    for (const AssetGroupDefinition& group : setting.nested_assetbundle) {
        EXPECT_TRUE(group.ShouldToBeDownloaded(FullWithVoice)) << group.Name;
    }
}

TEST(AssetBundleSetting, Recompression) {
    AssetBundleSetting setting;
    for (const char* group : {"map", "mappre", "cab", "predownload", "icon"}) {
        EXPECT_FALSE(setting.ShouldRecompress(group)) << group;
    }
    for (const char* group : {"voice", "story", "sound_bgm", "root"}) {
        EXPECT_TRUE(setting.ShouldRecompress(group)) << group;
    }
    // The switch overrules the exception for icon but not the one for map, so the two are excluded
    // for different reasons in the rules.
    setting.CompressAllBundleFiles = true;
    EXPECT_TRUE(setting.ShouldRecompress("icon"));
    EXPECT_FALSE(setting.ShouldRecompress("map"));
}

} // namespace
} // namespace game
