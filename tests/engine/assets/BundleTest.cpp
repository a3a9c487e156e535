/*
 * Writes a small bundle into the test device's folder, opens it again and loads from it at once or
 * by awaited tasks. The fixture's write() always puts the same files at the same path, so the
 * tests differ in compression, in what they ask for and in what they do to the file. Assets are
 * found by path without regard to case, with or without extension, and the type asked for chooses
 * between files of the same name. Unloading with true takes the loaded assets along, with false it
 * leaves them to the scene.
 */
#include "engine/assets/Bundle.h"

#include <gtest/gtest.h>

#include "core/text/TextBytes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/assets/Texture.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

namespace fs = std::filesystem;

class BundleTest : public testing::Test {
protected:
    BundleTest() {
        // Takes bits 9 to 16 of the cube of i, a pattern that repeats after 131072 bytes. That is
        // farther back than the 64 KB LZ4 can refer to, so the compressions get something to
        // differ in.
        for (std::size_t i = 0; i < noise.size(); ++i) noise[i] = static_cast<char>(i * i * i >> 9);
    }

    fs::path write(BundleCompression compression) const {
        BundleWriter writer(file, compression);
        // Written with capitals, and next to a text of the same name, to try both the matching of
        // case and the choice by type.
        writer.add("Assets/Data/Icon/Coin.png", Picture(2, 1).toPng());
        writer.add("assets/data/icon/coin.txt", textBytes("a coin"));
        // Named as a picture but no picture inside, for a load that finds its file and fails.
        writer.add("assets/broken.png", textBytes("no picture"));
        writer.add("long.bytes", textBytes(noise));
        writer.add("plain.bytes", textBytes(std::string(300'000, 'x')));
        writer.add("empty.txt", {});
        writer.add("Scenes/Map1.txt", textBytes("camera:"));
        writer.finish();
        return file;
    }

    template <class T>
    T finish(Task<T> task) {
        // Qualified, because within the class the name finds this member and not the free
        // function.
        return game::finish(engine, std::move(task));
    }
    // The optional is filled once the task is over, even if it gave no asset. That lets a caller
    // tell "not yet" from "none".
    static Routine keep(Task<Ref<TextAsset>> task, std::optional<Ref<TextAsset>>& result) {
        result = co_await task;
    }

    TestEngine engine;
    // Uses engine in its initializer, so it must stay declared after it.
    const fs::path file = engine.device.folder.path / "bundle";
    std::string noise = std::string(400'001, 0);
};

TEST_F(BundleTest, HoldsFilesInEachCompression) {
    uint64_t sizes[3];
    for (const auto compression :
         {BundleCompression::None, BundleCompression::Lz4, BundleCompression::Lzma}) {
        Bundle* bundle = Bundle::open(write(compression));
        ASSERT_TRUE(bundle);
        EXPECT_EQ(bundle->load<TextAsset>("LONG")->text(), noise);
        EXPECT_EQ(bundle->load<TextAsset>("plain")->text(), std::string(300'000, 'x'));
        EXPECT_EQ(bundle->load<TextAsset>("empty.txt")->text(), "");
        // Names come in lower case and sorted: this file was added third but is first.
        EXPECT_EQ(bundle->files().names().front(), "assets/broken.png");
        // The next round writes to the same path, so the bundle is given up first.
        bundle->unload(true);
        // The enum value is the index, so the three kinds must stay numbered 0 to 2.
        sizes[static_cast<int>(compression)] = fs::file_size(file);
    }
    // The 300,000 equal bytes alone nearly vanish under LZ4, which accounts for the margin.
    EXPECT_GT(sizes[0], sizes[1] + 290'000);
    EXPECT_GT(sizes[1], sizes[2]);
}

TEST_F(BundleTest, LoadsByPathAndKind) {
    Bundle* bundle = Bundle::open(write(BundleCompression::Lz4));
    const LogCapture log;
    auto* coin = bundle->load<Texture>("assets/data/ICON/coin");
    ASSERT_TRUE(coin);
    EXPECT_EQ(coin->width(), 2);
    EXPECT_EQ(coin->name(), "coin");
    EXPECT_EQ(bundle->load<Texture>("Assets/Data/Icon/coin.png"), coin);
    EXPECT_EQ(bundle->load<TextAsset>("assets/data/icon/coin")->text(), "a coin");
    // A file of another kind, a folder, the beginning of a name and nothing at all: each is a
    // quiet none without a log line.
    for (const char* none : {"assets/data/icon/coin.txt", "assets/data/icon", "assets/data/icon/coi", ""}) {
        EXPECT_FALSE(bundle->load<Texture>(none)) << none;
    }
    EXPECT_TRUE(log.lines().empty());
    EXPECT_FALSE(bundle->load<Texture>("assets/broken"));
    // Asked for twice but logged once, so a failed load is remembered.
    EXPECT_FALSE(bundle->load<Texture>("assets/broken"));
    EXPECT_EQ(log.lines().size(), 1u);
}

TEST_F(BundleTest, ParallelLoadsDoNotStopTheFrame) {
    const Ref<Bundle> bundle = finish(Bundle::openLater(write(BundleCompression::Lzma)));
    ASSERT_TRUE(bundle);
    const Ref<TextAsset> text = finish(bundle->loadLater<TextAsset>("long"));
    EXPECT_EQ(text->text(), noise);
    EXPECT_EQ(finish(bundle->loadLater<TextAsset>("long")), text);
    EXPECT_FALSE(finish(bundle->loadLater<TextAsset>("longer")));

    // A bundle that goes meanwhile leaves none.
    std::optional<Ref<TextAsset>> late;
    // Runs on an object apart from the bundle, so the routine survives the unload and can report
    // that its load gave none.
    SceneObject::create("owner")->add<Component>()->start(keep(bundle->loadLater<TextAsset>("plain"), late));
    bundle->unload(true);
    EXPECT_FALSE(text);
    EXPECT_TRUE(engine.soon([&] { return late.has_value(); }));
    EXPECT_FALSE(*late);
}

TEST_F(BundleTest, LeavesItsAssetsToTheScene) {
    Bundle* bundle = Bundle::open(write(BundleCompression::None));
    const Ref<TextAsset> scene = bundle->load<TextAsset>("scenes/map1");
    ASSERT_TRUE(scene);
    EXPECT_EQ(bundle->scenes(), std::vector<std::string>{"map1"});
    bundle->unload(false);
    EXPECT_TRUE(Bundle::all().empty());
    // Opening the bundle again does not disturb an asset that the scene still holds; only after
    // Scenes::clear() and a further open is it gone.
    Bundle::open(file);
    EXPECT_TRUE(scene);

    Scenes::clear();
    Bundle::open(file);
    EXPECT_FALSE(scene);
}

TEST_F(BundleTest, IsRecompressedInPlace) {
    const uint64_t size = fs::file_size(write(BundleCompression::Lzma));
    // Source and target are the same file, so the source must be read before the target is
    // replaced.
    EXPECT_TRUE(finish(Bundle::recompress(file, file, BundleCompression::Lz4)));
    EXPECT_GT(fs::file_size(file), size);
    EXPECT_EQ(Bundle::open(file)->load<TextAsset>("long")->text(), noise);

    const LogCapture log;
    engine.device.folder.write("damaged", engine.device.folder.read("bundle").substr(0, 1000));
    // The source is cut to 1000 bytes while the target is a good bundle. A failure must leave the
    // target as it was, which the last line proves by loading from it.
    EXPECT_FALSE(
        finish(Bundle::recompress(engine.device.folder.path / "damaged", file, BundleCompression::Lz4)));
    EXPECT_EQ(log.lines().size(), 1u);
    EXPECT_EQ(Bundle::open(file)->load<TextAsset>("long")->text(), noise);
}

TEST_F(BundleTest, DamagedOneGivesNoneOrWhatWasWritten) {
    const LogCapture log;
    const TempFolder& folder = engine.device.folder;
    write(BundleCompression::Lz4);
    const std::string whole = folder.read("bundle");
    std::size_t refused = 0;
    // The step makes at most 300 rounds, whatever the size of the bundle.
    for (std::size_t i = 0; i < whole.size(); i += 1 + whole.size() / 300) {
        std::string damaged = whole;
        damaged[i] ^= 0x11;
        // Odd positions get a changed byte, even ones cut the file there, beginning with an empty
        // file at 0.
        folder.write("damaged", i % 2 ? damaged : whole.substr(0, i));
        EXPECT_THROW(BundleFiles(folder.path / "damaged").check(), Exception) << i;
        // A damaged bundle may still open, as the damage can lie in a file that is not asked for.
        // What it then gives must be the exact text or nothing, never altered text.
        if (Bundle* bundle = Bundle::open(folder.path / "damaged")) {
            const auto* text = bundle->load<TextAsset>("long");
            refused += !text;
            EXPECT_TRUE(!text || text->text() == noise) << i;
            bundle->unload(true);
        } else {
            ++refused;
        }
    }
    EXPECT_GT(refused, 200u);
    EXPECT_FALSE(Bundle::open(folder.path / "missing"));
}

TEST_F(BundleTest, ProgramHasAssetsOfItsOwn) {
    engine.device.folder.write("program/assets/LocalData/Words_ko.txt", "말");
    EXPECT_EQ(Assets::load<TextAsset>("localdata/words_KO")->text(), "말");
    EXPECT_EQ(finish(Assets::loadLater<TextAsset>("localdata/words_ko")),
              Assets::load<TextAsset>("localdata/words_ko"));
    // The folder is part of the name; the bare file name does not find it.
    EXPECT_FALSE(Assets::load<TextAsset>("words_ko"));
}

} // namespace
} // namespace game
