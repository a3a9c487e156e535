/*
 * Checks when loaded bundles and cached objects are let go. A bundle is loaded from a file and
 * unloaded with and without force, and its name decides whether it stays. The cache is tested
 * against a clock that the test moves, by the age of an object, the field where it was last used,
 * and whether it still exists.
 */
#include "client/assets/bundles/AssetBundleDB.h"

#include <gtest/gtest.h>

#include "client/assets/bundles/AssetBundleCache.h"
#include "client/assets/bundles/AssetBundleFileSource.h"
#include "engine/assets/TextAsset.h"
#include "engine/assets/Texture.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(AssetBundleDB, MostBundlesStayUnlessTheyAreForced) {
    TestEngine engine;
    BundleWriter writer(engine.device.folder.path / "bundle", BundleCompression::None);
    writer.finish();
    for (const std::string name : {"icon_etc", "map_village", "cab_table"}) {
        AssetUrl url;
        url.name = name;
        AssetBundleDB bundle(
            url, std::make_shared<AssetBundleFileSource>(engine.device.folder.path / "bundle", name, "1"));
        bundle.Load();
        EXPECT_TRUE(bundle.Get());
        bundle.Unload(false, false);
        // Of these three, only icon_etc outlasts an unload without force; the map and the data
        // tables go at once.
        EXPECT_EQ(bundle.Get() != nullptr, name == "icon_etc") << name;
        bundle.Load();
        bundle.Unload(true, true);
        // No bundle may be left open, since the next round opens the same file under another name.
        EXPECT_TRUE(!bundle.Get() && Bundle::all().empty());
    }

    const LogCapture log;
    const AssetUrl none;
    // Without a source, loading does nothing and does not complain.
    AssetBundleDB(none, nullptr).Load();
    EXPECT_TRUE(log.lines().empty());
}

class AssetBundleCacheTest : public testing::Test {
protected:
    // A tick is 100 nanoseconds.
    static constexpr int64_t second = 10'000'000; // in ticks

    void wait(int64_t seconds) { clock.set(now = now + seconds * second); }
    bool isThere() const { return cache.size() == 1; }

    // Must be declared before clock, which is built from it.
    DateTimeOffset now = TestClock::utc(2024, 1, 1);
    TestClock clock{now};
    AssetBundleCache cache;
    std::unique_ptr<Texture> coin = std::make_unique<Texture>();
};

TEST_F(AssetBundleCacheTest, GivesAnOldObjectASecondChance) {
    // An object is old once it is more than 900 seconds unused: at exactly 900 it stays. With
    // useMark, the first collection that finds it old spares it, and the next time it grows old it
    // goes. Without useMark it goes at once.
    const auto collect = [&](bool useMark = true) { cache.collectCaches(900 * second, useMark); };
    cache.addCache("coin", coin.get());
    wait(900);
    collect();
    collect();
    EXPECT_TRUE(isThere()) << "it is not old yet";
    wait(1);
    collect();
    EXPECT_EQ(cache.getCache<Texture>("coin"), coin.get());
    wait(900);
    collect();
    EXPECT_TRUE(isThere());
    wait(1);
    collect();
    EXPECT_FALSE(isThere()) << "it has had its chance";

    cache.addCache("coin", coin.get());
    wait(901);
    collect(false);
    EXPECT_FALSE(isThere());
}

TEST_F(AssetBundleCacheTest, KnowsWhereObjectsWereUsedLast) {
    cache.SetFieldId("village");
    cache.addCache("coin", coin.get());
    EXPECT_FALSE(cache.getCache<TextAsset>("coin")) << "it is a picture";
    cache.SetFieldId("meadow");
    // Use moves the object from the village to the meadow, so the collection that follows keeps it
    // for the current field.
    cache.getCache<Texture>("coin");
    cache.collectCaches();
    EXPECT_TRUE(isThere());
    // The cache does not own its objects. The entry of a destroyed one gives null but still counts
    // until it is collected, and then it goes although no time has passed.
    coin.reset();
    EXPECT_FALSE(cache.getCache<Texture>("coin"));
    EXPECT_TRUE(isThere());
    cache.collectCachesAll(900 * second, true);
    EXPECT_FALSE(isThere());
}

} // namespace
} // namespace game
