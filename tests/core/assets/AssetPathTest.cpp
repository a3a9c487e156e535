/*
 * Checks how a path is split into bundle and asset name, and what counts as the same asset. The
 * bundle is worked out with the help of FindBundleCache, which all paths share, so results must
 * not depend on earlier paths or on the thread. A bundle set by SetFullpath or read from JSON or a
 * record takes the place of the derived one. Comparing with == and looking up with
 * AssetPathComparer follow different rules, and both are fixed here.
 */
#include "core/assets/AssetPath.h"

#include <gtest/gtest.h>

#include <thread>
#include <unordered_map>

#include "core/assets/FindBundleCache.h"
#include "core/generic/Exception.h"
#include "core/json/JsonSerialize.h"
#include "core/text/Format.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

// Made before main(), as constants are.
const AssetPath coin("Icon/Etc/coin.png");

TEST(AssetPath, MayBeAConstant) {
    EXPECT_EQ(coin.bundle(), "icon_etc");
    EXPECT_EQ(coin.assetname(), "coin.png");
}

TEST(AssetPath, BundleAndNameDoNotDependOnEarlierPaths) {
    // The bundle is written in small letters while the name keeps its case. Icon is split by its
    // second folder, so Icon/Etc/Coin.png gives icon_etc and Coin.png; fx is not, so hit stays in
    // the name. Without a folder the bundle is empty.
    const std::array<const char*, 3> cases[] = {
        {"Icon/Etc/Coin.png", "icon_etc", "Coin.png"},
        {"icon/etc/gold/coin.png", "icon_etc", "gold/coin.png"},
        {"fx/hit/spark.mat", "fx", "hit/spark.mat"},
        {"FX/flash.mat", "fx", "flash.mat"},
        {"sound_bgm/town.wav", "sound_bgm_town", "town.wav"}, // a bundle for each file
        {"sound_bgm/town/night.wav", "sound_bgm_town", "night.wav"},
        {"coin.png", "", "coin.png"},
        {"/coin.png", "", "coin.png"},
    };
    // Starting empty, the first round fills the cache and the second reads it, and both must give
    // the same answers.
    FindBundleCache::Clear();
    for (int round = 0; round < 2; ++round) {
        for (const auto& [path, bundle, name] : cases) {
            const AssetPath asset(path);
            EXPECT_EQ(asset.bundle(), bundle) << path;
            EXPECT_EQ(asset.assetname(), name) << path;
            EXPECT_EQ(asset.path(), path);
        }
    }
    EXPECT_THROW(AssetPath("icon/coin"), ArgumentException);
}

TEST(AssetPath, EqualByPathWhateverItsKind) {
    // The type and the bundle play no part in equality, but the letter case does. An empty path
    // equals a default one and reads as false.
    const TexturePath texture("Icon/Etc/coin.png");
    EXPECT_EQ(texture, ResourcePath("Icon/Etc/coin.png"));
    EXPECT_NE(texture, TexturePath("icon/etc/coin.png"));
    EXPECT_EQ(texture.ToString(), "[TexturePath]icon_etc.Icon/Etc/coin.png");

    EXPECT_TRUE(texture);
    EXPECT_FALSE(TexturePath::Create(""));
    EXPECT_EQ(TexturePath(""), TexturePath());
    EXPECT_NE(texture, TexturePath());
}

TEST(AssetPath, JsonHoldsBundleAndNameToo) {
    // The given bundle "patch" wins over icon_etc, which the path alone would give, and the value
    // still equals the plain path.
    const auto path = JsonSerialize::parseJson<TexturePath>(
        R"({"bundle": "patch", "assetname": "coin.png", "path": "Icon/Etc/coin.png", "hashcode": 1})");
    EXPECT_EQ(*path, TexturePath("Icon/Etc/coin.png"));
    EXPECT_EQ(path->bundle(), "patch");
    // Doubled braces in the pattern stand for single ones; {0} takes the hash code.
    EXPECT_EQ(
        JsonSerialize::serializeToJson(*path),
        format(R"({{"bundle":"patch","assetname":"coin.png","path":"Icon/Etc/coin.png","hashcode":{0}}})",
               path->hashcode()));
    EXPECT_EQ(JsonSerialize::serializeToJson(TexturePath()), "null");
}

TEST(AssetPath, ComparerFindsTheSameAsset) {
    // The comparer serves as hash and as equality, so both have to ignore letter case and bundle
    // alike; otherwise equal keys could land in different buckets.
    std::unordered_map<AssetPath, int, AssetPathComparer, AssetPathComparer> cache;
    cache[TexturePath("Icon/Etc/coin.png")] = 1;
    EXPECT_TRUE(cache.contains(AssetPath("icon/ETC/coin.png")));
    EXPECT_FALSE(cache.contains(AssetPath("icon/items/coin.png")));

    AssetPath elsewhere;
    elsewhere.SetFullpath("patch", "Icon/Etc/coin.png");
    EXPECT_EQ(elsewhere.bundle(), "patch");
    EXPECT_TRUE(cache.contains(elsewhere));
}

TEST(AssetPath, KeepsTheLoadedImageForAllCopies) {
    const TexturePath path("Icon/Etc/coin.png");
    const TexturePath copy = path;
    const auto image = std::make_shared<int>();
    // Only the pointer is compared and nothing reads through it, so an int can stand in for the
    // image.
    const auto sprite = std::reinterpret_pointer_cast<Sprite>(image);
    // The image is kept under its variant name in a state shared by copies. A path built anew from
    // the same text has a state of its own.
    path.setSprite(sprite, "grey");
    EXPECT_EQ(copy.getSprite("grey"), sprite);
    EXPECT_EQ(copy.getSprite(""), nullptr);
    EXPECT_EQ(TexturePath("Icon/Etc/coin.png").getSprite("grey"), nullptr);
}

TEST(AssetPath, VoiceBundles) {
    // Only the folder makes a voice; the word in a file name does not.
    EXPECT_TRUE(SoundPath("voice/kr/hello.wav").isVoice());
    EXPECT_FALSE(SoundPath("sound/voice.wav").isVoice());
}

TEST(AssetPath, ParallelLoadersAgreeOnBundles) {
    FindBundleCache::Clear();
    std::vector<std::thread> loaders;
    std::atomic<int> wrong = 0;
    // Four threads ask for the same 50 folders on an empty cache, so they meet while it is being
    // filled. They count errors in an atomic, which is checked after all have joined.
    for (int t = 0; t < 4; ++t) {
        loaders.emplace_back([&] {
            for (int i = 0; i < 500; ++i) {
                const TexturePath path(format("Icon/Folder{0}/{1}.png", i % 50, i));
                if (path.bundle() != format("icon_folder{0}", i % 50)) ++wrong;
            }
        });
    }
    for (std::thread& loader : loaders) loader.join();
    EXPECT_EQ(wrong, 0);
}

TEST(AssetPath, AsARecordItKeepsItsBundle) {
    SoundPath path;
    // The bundle "patch" cannot be derived from this path, so it survives only if the record
    // carries it.
    path.SetFullpath("patch", "sound/bell.wav");
    const std::shared_ptr<SoundPath> copy = roundTrip(path);
    EXPECT_EQ(copy->path(), "sound/bell.wav");
    EXPECT_EQ(copy->bundle(), "patch");
    EXPECT_EQ(copy->assetname(), "sound/bell.wav");
}

} // namespace
} // namespace game
