/*
 * Checks how images follow the player's language or region and fall back on a common picture. The
 * first test writes a real bundle into the test device's folder and loads from it by path, with
 * the language changed between loads. The second sets the pictures by hand and lets a frame run.
 */
#include <gmock/gmock.h>

#include "client/assets/text/LocalData.h"
#include "client/ui/display/LocalAutoChangeImage.h"
#include "client/ui/display/LocalAutoChangeImageWithPath.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleFiles.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(LocalAutoChangeImageWithPath, PrefersThePictureInThePlayersLanguage) {
    TestEngine engine;
    BundleWriter writer(engine.device.folder.path / "title", BundleCompression::None);
    // Each picture has a width of its own, so the width alone tells which one was loaded.
    writer.add("title/logo.png", Picture(1, 1).toPng());
    writer.add("title/logo_korean.png", Picture(2, 1).toPng());
    writer.add("title/sky.png", Picture(3, 1).toPng());
    writer.finish();
    const auto bundle = Bundle::open(engine.device.folder.path / "title");

    auto* local = engine.canvas()->add<LocalAutoChangeImageWithPath>();
    local->image = engine.canvas()->add<Image>();
    const auto widthOf = [&](const char* path) {
        local->SetTexturePath(TexturePath(path));
        return local->image->picture ? local->image->picture->width() : 0;
    };
    EXPECT_EQ(widthOf("Assets/Data/title/logo.png"), 1);
    LocalData::setCurLanguage(LanguageType::Korean);
    // The language goes before the extension: logo.png becomes logo_korean.png. There is no such
    // twin for sky.png, which is loaded as it is.
    EXPECT_EQ(widthOf("Assets/Data/title/logo.png"), 2);
    EXPECT_EQ(widthOf("title/sky.png"), 3);
    const LogCapture log(Logger::levelWarning);
    EXPECT_EQ(widthOf("title/none.png"), 3) << "it stays";
    EXPECT_THAT(log.lines(), testing::ElementsAre("[none]:DefaultTexture Not Found"));
    // The language is static and would otherwise carry over into later tests.
    LocalData::setCurLanguage(LanguageType::English);
    bundle->unload(true);
}

TEST(LocalAutoChangeImage, KeepsTheCommonPictureWhereItsRegionHasNone) {
    TestEngine engine;
    Texture common(Picture(20, 10)), elsewhere(Picture(5, 5));
    auto* local = engine.canvas()->add<LocalAutoChangeImage>();
    local->targetImg = SceneObject::create("image", engine.canvas())->add<Image>();
    local->defSprite = &common;
    // The only special picture is for another region, so the common one is shown and the image
    // takes its size.
    local->chinese = &elsewhere;
    engine.frames(1);
    EXPECT_EQ(local->targetImg->picture.get(), &common);
    EXPECT_EQ(Rect::of(*local->targetImg->object()).size(), Vector2(20, 10));
}

} // namespace
} // namespace game
