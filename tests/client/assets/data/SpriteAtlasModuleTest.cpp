/*
 * Checks how a request for an atlas by its tag is answered from a list file and a bundle. The
 * fixture writes a real bundle with one atlas and puts its own function in findBundle, which notes
 * the names asked for. From that and the log the tests see which requests reach a bundle and which
 * are answered, or refused, before that.
 */
#include "client/assets/data/SpriteAtlasModule.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "core/text/TextBytes.h"
#include "core/tools/FileSystemDataProvider.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleFiles.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using testing::ElementsAre;

class SpriteAtlasModuleTest : public testing::Test {
protected:
    SpriteAtlasModuleTest() {
        BundleWriter writer(engine.device.folder.path / "icons", BundleCompression::None);
        writer.add("atlas/coins.png", Picture(8, 4).toPng());
        // The one part covers the whole picture, so a width of 8 means that the right atlas
        // arrived.
        const std::string_view parts = "picture coins.png\ngold 0 0 8 4\n";
        writer.add("atlas/coins.atlas", textBytes(parts));
        writer.finish();
        FileSystemDataProvider::addAssetBundleFolder("cab_etclist", engine.device.folder.path.string());
        SpriteAtlasModule::findBundle = [this](const std::string& name) {
            asked.push_back(name);
            return name == "icons" ? Bundle::open(engine.device.folder.path / name) : nullptr;
        };
    }
    ~SpriteAtlasModuleTest() override {
        // The function holds this fixture's address and must not outlive it.
        SpriteAtlasModule::findBundle = nullptr;
        FileSystemDataProvider::addAssetBundleFolder("cab_etclist", "");
    }

    void start(std::string_view list) {
        engine.device.folder.write("spriteatlaslist.txt", list);
        struct Scene : Component {};
        SceneObject::create("LoginScene")->add<Scene>()->start(ModuleManager::AddModule<SpriteAtlasModule>());
    }
    // The width of a picture in it, 0 without an answer.
    static int widthOf(const std::string& tag) {
        int width = 0;
        // The answer has to come before the call returns, since width is read right after it. The
        // part is listed as "gold", so case doesn't matter here.
        SpriteAtlas::requested(tag, [&](SpriteAtlas& atlas) { width = atlas.part("Gold")->width(); });
        return width;
    }

    TestEngine engine;
    std::vector<std::string> asked; // for a bundle
};

TEST_F(SpriteAtlasModuleTest, LoadsEachAtlasOnceAndNeverTriesAFailedOneAgain) {
    // The first line has spaces and another line end, and an empty line follows. After that come
    // too few fields, too many, no bundle name, an atlas that isn't in the bundle and a bundle
    // that can't be found.
    start(
        "coins, icons ,atlas/coins\r\n\nshort,icons\nlong,icons,atlas/coins,1\n"
        "nowhere,,atlas/coins\nlost,icons,atlas/none\nlater,maps,atlas/coins");
    const LogCapture log(Logger::levelError);
    EXPECT_EQ(widthOf("coins") + widthOf("coins"), 16);
    // Unloads the bundles with what they loaded, yet the atlas must go on working without a new
    // request for its bundle.
    for (Bundle* bundle : Bundle::all()) bundle->unload(true);
    engine.frames(1);
    EXPECT_EQ(widthOf("coins"), 8) << "without its bundle";
    EXPECT_THAT(asked, ElementsAre("icons"));
    EXPECT_THAT(log.lines(), ElementsAre());

    for (const char* tag : {"short", "long", "nowhere", "unknown", "lost", "later", "later", ""}) {
        EXPECT_EQ(widthOf(tag), 0) << tag;
    }
    // The first "icons" is for coins, the second for lost, and "maps" for the first later. The
    // second later and the other tags ask for nothing.
    EXPECT_THAT(asked, ElementsAre("icons", "icons", "maps"));
    // One line for each of the eight tags, the repeated one included.
    EXPECT_EQ(log.lines().size(), 8);
    EXPECT_EQ(log.lines()[6], "[OnAtlasRequested]Atlas load failed: later");
    EXPECT_EQ(log.lines()[7], "[OnAtlasRequested]tag is null");

    ModuleManager::ReleaseModule<SpriteAtlasModule>();
    EXPECT_EQ(widthOf("coins"), 0);
}

TEST_F(SpriteAtlasModuleTest, ATagThatIsListedTwiceFailsTheStart) {
    const LogCapture log;
    start("coins,icons,a\ncoins,icons,b\n");
    // The error must be cleared before the second start, or the check after it would see this one.
    EXPECT_TRUE(ModuleManager::HasError());
    ModuleManager::ClearError();
    start("coins,icons,atlas/coins"); // the title screen has brought a better list
    EXPECT_FALSE(ModuleManager::HasError());
    EXPECT_EQ(widthOf("coins"), 8);
}

} // namespace
} // namespace game
