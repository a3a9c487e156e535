/*
 * Checks that a camera can be limited to a part of the screen without shifting what it shows, and
 * that this part is cut off at the screen's edges.
 */
#include "client/ui/display/Scissor.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Scissor, CutsThePictureWithoutMovingIt) {
    TestEngine engine;
    auto* cam = SceneObject::create("camera")->add<Camera>();
    const Vector3 place(0.4f, -0.3f, 5);
    const Vector3 before = cam->toScreen(place);
    auto* scissor = cam->object()->add<Scissor>();
    scissor->scissorRect = {0.5f, 0.25f, 0.375f, 0.5f};
    // Sets off by hand what comes before a camera's drawing, which is when the scissor sets the
    // viewport.
    Camera::beforeDrawing(*cam);
    EXPECT_EQ(cam->viewport, scissor->scissorRect);
    EXPECT_NEAR(cam->toScreen(place).x, before.x, 0.01f);
    EXPECT_NEAR(cam->toScreen(place).y, before.y, 0.01f);
}

TEST(Scissor, StaysWithinTheScreen) {
    TestEngine engine;
    auto* cam = SceneObject::create("camera")->add<Camera>();
    using Part = Camera::Viewport;
    // In the first case the right edge is at -0.25 + 0.5 = 0.25, so 0 to 0.25 remains.
    const std::pair<Part, Part> cases[] = {
        {{-0.25f, 0, 0.5f, 1}, {0, 0, 0.25f, 1}},
        {{0.75f, 0.5f, 0.5f, 2}, {0.75f, 0.5f, 0.25f, 0.5f}},
        {{0, 0, 0, 1}, {0, 0, 0, 1}},
    };
    for (const auto& [asked, drawn] : cases) {
        Scissor::SetScissorRect(*cam, asked);
        EXPECT_EQ(cam->viewport, drawn) << asked.x;
        // An empty part must not lead to a division by its width of zero.
        EXPECT_TRUE(std::isfinite(cam->toScreen({1, 1, 5}).x)) << asked.x;
    }
}

} // namespace
} // namespace game
