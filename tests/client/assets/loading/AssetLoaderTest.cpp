/*
 * Checks which file or bundle the asset loader answers with, using real files in the engine's
 * temporary folder. The fixture brings the loader up as a module, and each test lays out its
 * content and asks through static calls. A picture's width or an object's name tells which source
 * was used. In the bundle test the order matters: content is published and the status file written
 * before the version and bundle modules are added.
 */
#include "client/assets/loading/AssetLoader.h"

#include <gmock/gmock.h>

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleModule.h"
#include "engine/scene/Model.h"
#include "engine/templates/Templates.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

class AssetLoaderTest : public testing::Test {
protected:
    AssetLoaderTest() { finish(engine, ModuleManager::AddModule<AssetLoader>()); }
    // The flag is static and outlasts the engine, so a test that left it set would change the next
    // one.
    ~AssetLoaderTest() override { AssetLoader::isMemoryLow = false; }
    // A picture of that width, which the program came with.
    void draw(const std::string& path, int32_t width) {
        // The width is the picture's only mark: the tests read it back to tell which file was
        // loaded.
        const std::vector<uint8_t> png = Picture(width, 1).toPng();
        engine.device.folder.write("program/assets/" + path, std::string(png.begin(), png.end()));
    }

    const LogCapture log;
    TestEngine engine;
};

TEST_F(AssetLoaderTest, AVariantNeverTakesThePlaceOfThePlainPicture) {
    draw("icon/etc/coin.2.png", 1);
    draw("icon/etc/coin.2_big.png", 2);
    const TexturePath path("icon/etc/coin.2.png");
    const auto widthOf = [](const Texture* texture) { return texture ? texture->width() : 0; };
    EXPECT_EQ(widthOf(AssetLoader::LoadSpriteWithVarient(path, "_big", true)), 2);
    // Asked after the variant of the same path has been loaded; a variant kept under the plain
    // name would give 2 here.
    EXPECT_EQ(widthOf(AssetLoader::LoadSprite(path, true)), 1);
    // No _small file was drawn, so the plain picture of width 1 stands in.
    EXPECT_EQ(widthOf(AssetLoader::LoadSpriteWithVarient(path, "_small", true)), 1);
    EXPECT_EQ(widthOf(AssetLoader::LoadSpriteWithVarient(path, "_big", true)), 2);
    EXPECT_FALSE(AssetLoader::LoadSpriteWithVarient(TexturePath(), "_big", true));
    EXPECT_FALSE(AssetLoader::LoadTexture(TexturePath("icon/etc/none.png"), true));
}

TEST_F(AssetLoaderTest, ObjectsAreMadeOfTemplatesOrModels) {
    Folders::program = sampleDataDir().parent_path();
    Templates::addFile("monsters/wolf/Wolf", "fromTemplate:\n");
    const auto nameOf = [](const char* path, bool checkTemplate) {
        const ObjectAsset* const found =
            AssetLoader::LoadSceneObject(ResourcePath(path), checkTemplate, false);
        return found ? found->make(nullptr)->name : "none";
    };
    // The template is filed without an extension, yet a path ending in .fbx finds it. With
    // checkTemplate false the same path gives the model, and a model without a template is found
    // either way.
    EXPECT_EQ(nameOf("monsters/wolf/Wolf.fbx", true), "fromTemplate");
    EXPECT_EQ(nameOf("monsters/wolf/Wolf.fbx", false), "wolf");
    EXPECT_EQ(nameOf("monsters/boar/Boar.fbx", true), "boar");
    EXPECT_EQ(nameOf("monsters/none/None", true), "none");
}

TEST_F(AssetLoaderTest, LowMemoryEndsWithTheStageOrInTime) {
    const TestClock clock(TestClock::utc(2026, 1, 1));
    ModuleManager::OnLowMemory();
    EXPECT_TRUE(AssetLoader::isMemoryLow);
    ModuleManager::OnBattleStageRelease(SceneType::Battle, nullptr);
    EXPECT_FALSE(AssetLoader::isMemoryLow);
    ModuleManager::OnLowMemory();
    // The flag still stands after 900 and is down after 900 + 900 + 1 = 1801, so the limit lies
    // between the two.
    FrameLoop::step(900);
    EXPECT_TRUE(AssetLoader::isMemoryLow);
    FrameLoop::step(900);
    FrameLoop::step(1);
    EXPECT_FALSE(AssetLoader::isMemoryLow);
}

TEST_F(AssetLoaderTest, BringsBundlesWhenTheyAreNeeded) {
    TestContent content;
    content.addFolder("monsters", sampleDataDir().parent_path() / "assets/monsters");
    content.add("effect/flash.txt", "fromBundle:\n");
    content.publish();
    writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}}})");
    finish(engine, ModuleManager::AddModule<VersionCheckModule>());
    finish(engine, ModuleManager::AddModule<AssetBundleModule>());

    const std::vector<std::string> names{"monsters", "effect"};
    EXPECT_EQ(finish(engine, AssetLoader::CalcDownloadSize(names)),
              TestContent::asset("monsters").size + TestContent::asset("effect").size);
    // Nothing has been downloaded yet, and the synchronous call answers null instead of bringing
    // the bundle.
    EXPECT_FALSE(AssetLoader::LoadSceneObject(ResourcePath("effect/Flash.prefab"), true, true));
    const ResourcePath wolf("monsters/wolf/Wolf.fbx");
    const Ref<ObjectAsset> model = finish(engine, AssetLoader::LoadSceneObjectAsync(wolf, true, true));
    // The bundle brought by the asynchronous call now serves the synchronous one, which must hand
    // out the very same object.
    EXPECT_EQ(AssetLoader::LoadSceneObject(wolf, true, true), model);
    finish(engine, AssetLoader::MakeReady(names));
    EXPECT_TRUE(AssetLoader::LoadSceneObject(ResourcePath("effect/Flash.prefab"), true, true));
    EXPECT_TRUE(AssetLoader::HasBundlesLoaded(names));
    EXPECT_EQ(Templates::make("Effect/Flash", nullptr)->name, "fromBundle") << "whoever asks finds it";
}

} // namespace
} // namespace game
