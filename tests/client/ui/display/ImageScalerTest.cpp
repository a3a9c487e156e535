/*
 * Checks that an image's rectangle takes on the proportions of its picture, with one side kept and
 * the other worked out from it.
 */
#include "client/ui/display/ImageScaler.h"

#include <gtest/gtest.h>

#include "engine/assets/Texture.h"
#include "engine/ui/Rect.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(ImageScaler, GivesAnImageTheProportionsOfItsPicture) {
    TestEngine engine;
    Texture wide(Picture(200, 100));
    Image& image = SceneObject::create("icon", engine.canvas())->need<Image>();
    Rect& rect = Rect::of(*image.object());
    rect.setSize({50, 60});
    auto& scaler = *image.object()->add<ImageScaler>();
    EXPECT_EQ(rect.size(), Vector2(50, 60)); // there is no picture yet

    image.picture = &wide;
    ImageScaler::Apply(image, true);
    // The width is kept: 50 * 100 / 200 = 25.
    EXPECT_EQ(rect.size(), Vector2(50, 25));

    scaler.alignToWidth = false;
    rect.setSize({50, 60});
    // Switching the object off and on is enough to scale it again, without Apply. Now the height
    // is kept: 60 * 200 / 100 = 120.
    image.object()->setActive(false);
    image.object()->setActive(true);
    EXPECT_EQ(rect.size(), Vector2(120, 60));
}

} // namespace
} // namespace game
