/*
 * Checks the camera's way from the world to the screen and back, which camera is current, and what
 * a culling group reports. The fixture puts the camera on a child of a turned and moved rig, so
 * results are right only if the parents are taken into account. With the eye at (10, 5, 0) looking
 * along +x, right on the screen is -z in the world. Screen points carry the distance ahead as z,
 * and this is what lets them be turned back into world points.
 */
#include "engine/scene/Camera.h"

#include <gtest/gtest.h>

#include "engine/scene/CullingGroup.h"
#include "engine/scene/RenderTexture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Results come from chains of float operations, so they are compared by distance and not for
// equality.
void expectNear(const Vector3& a, const Vector3& b, float distance = 1e-3f) {
    EXPECT_LT(Vector3::Distance(a, b), distance) << a.ToString("F4") << " and " << b.ToString("F4");
}

class CameraTest : public testing::Test {
protected:
    TestEngine engine;
    Camera* camera = SceneObject::create("eye", SceneObject::create("rig"))->add<Camera>();

    CameraTest() {
        // Half of 90 degrees has a tangent of 1, so at a distance of 10 the picture reaches 10 up
        // and 10 down.
        camera->fieldOfView = 90;
        camera->object()->parent()->setPosition({10, 5, 0});
        camera->object()->parent()->setRotation(Quaternion::Euler(0, 90, 0)); // it looks along +x
    }
};

TEST_F(CameraTest, PutsPointsOnTheScreenAndBack) {
    // Ten ahead it sees ten up and down, and 17.8 to each side.
    const std::tuple<Vector3, Vector3> cases[] = {{{20, 5, 0}, {640, 360, 10}},
                                                  {{20, 15, 0}, {640, 720, 10}},
                                                  {{20, 5, -10}, {1000, 360, 10}},
                                                  {{30, 0, 20}, {280, 270, 20}}};
    // Each pair is checked in both directions, so an error in one cannot hide behind the same
    // error in the other.
    for (const auto& [point, pixel] : cases) {
        expectNear(camera->toScreen(point), pixel, 0.01f);
        expectNear(camera->screenToWorld(pixel), point);
    }
    EXPECT_LT(camera->toScreen({0, 5, 0}).z, 0) << "behind it";
    expectNear(camera->toViewport({20, 15, 0}), {0.5f, 1, 10});
}

TEST_F(CameraTest, SeesEverythingAtTheSameSizeWhenOrthographic) {
    camera->orthographic = true;
    // Half the height of the picture: the eye is at 5, so a point at 9 touches the upper edge at
    // each distance.
    camera->orthographicSize = 4;
    for (const float distance : {1.0f, 100.0f}) {
        const Vector3 point(10 + distance, 9, 0);
        expectNear(camera->toScreen(point), {640, 720, distance}, 0.01f);
        expectNear(camera->screenToWorld({640, 720, distance}), point);
    }
    expectNear(camera->ray({640, 720}).direction(), {1, 0, 0});
}

TEST_F(CameraTest, ItsRaysGoThroughThePixel) {
    // The right half of the screen runs from 640 to 1280, so its middle is at 960.
    camera->viewport = {0.5f, 0, 0.5f, 1};
    expectNear(camera->toScreen({20, 5, 0}), {960, 360, 10}, 0.01f);
    const Ray ray = camera->ray({960, 720});
    expectNear(ray.direction(), Vector3(1, 1, 0).GetNormalized());
    // A ray starts on the near plane, 0.3 ahead, and not in the eye. Through the upper edge that
    // is also 0.3 up.
    expectNear(ray.origin, {10.3f, 5.3f, 0});
}

TEST_F(CameraTest, DrawsForItsTargetOrTheScreen) {
    Screen::resize(1000, 1000);
    // The screen is square now, so ten ahead it reaches 10 to each side as well, and z = 10 is the
    // left edge.
    expectNear(camera->toScreen({20, 15, 10}), {0, 1000, 10}, 0.01f);
    {
        RenderTexture preview(200, 100);
        camera->target = &preview;
        // The pixels are now those of the texture, 200 by 100, so the middle of the upper edge is
        // (100, 100).
        expectNear(camera->toScreen({20, 15, 0}), {100, 100, 10}, 0.01f);
        EXPECT_EQ(RenderTexture::count(), 1);
    }
    EXPECT_EQ(RenderTexture::count(), 0);
    EXPECT_EQ(camera->pixels(), Vector2(1000, 1000)) << "the target is gone";
}

TEST_F(CameraTest, CanHaveAProjectionOfItsOwn) {
    const Vector3 before = camera->toViewport({20, 8, 3});
    // Doubles x and y after the projection and leaves depth alone, so points move twice as far
    // from the middle of the picture.
    const Matrix4 twice{{{{2, 0, 0, 0}, {0, 2, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}}};
    camera->setProjection(twice * camera->projection());
    const Vector3 after = camera->toViewport({20, 8, 3});
    EXPECT_NEAR(after.x - 0.5f, 2 * (before.x - 0.5f), 1e-5);
    // The way back must use the same projection that was set, or the point would not return to
    // where it was.
    expectNear(camera->toWorld(after), {20, 8, 3});
    camera->resetProjection();
    expectNear(camera->toViewport({20, 8, 3}), before);
}

TEST_F(CameraTest, TheCurrentOneIsActive) {
    Camera* ui = SceneObject::create("ui")->add<Camera>();
    EXPECT_EQ(Camera::current(), camera);
    // Lower orders come first, and the first one is current as long as none is marked as main.
    ui->order = -1;
    EXPECT_EQ(Camera::all(), (std::vector{ui, camera}));
    EXPECT_EQ(Camera::current(), ui);
    camera->main = true;
    EXPECT_EQ(Camera::current(), camera);
    // Being main does not help a camera that is inactive; with the other one disabled too, none is
    // left.
    camera->object()->setActive(false);
    EXPECT_EQ(Camera::current(), ui);
    ui->setEnabled(false);
    EXPECT_EQ(Camera::current(), nullptr);
}

TEST_F(CameraTest, ACullingGroupTellsWhatComesIntoSight) {
    auto* grass = SceneObject::create("grass")->add<CullingGroup>();
    grass->spheres = {{{30, 5, 0}, 1}, {{30, 5, 60}, 1}, {{9.5f, 5, 0}, 1}, {{60, 5, 0}, 1}};
    // Two limits make three bands: 0 below 10, 1 from there to 40, and 2 beyond.
    grass->bands = {10, 40};
    std::vector<std::tuple<int, bool, int>> changes;
    grass->onChanged.add([&](int index, bool seen, int band) { changes.emplace_back(index, seen, band); });
    engine.frames(2);
    // Ahead in the second band; beside it, but not seen; reaching into the picture; too far away.
    EXPECT_EQ(std::exchange(changes, {}), (std::vector<std::tuple<int, bool, int>>{
                                              {0, true, 1}, {1, false, 2}, {2, true, 0}, {3, false, 2}}));
    camera->object()->parent()->setRotation(Quaternion::identity); // now along +z
    // Distances now count from the hero, while sight still depends on the camera.
    grass->from = SceneObject::create("hero");
    grass->from->setPosition({30, 5, 60});
    engine.frames(2);
    // The last sphere is about 67 from the hero, still unseen and in band 2, so nothing is
    // reported for it. The list was emptied by the exchange above and holds the new changes alone.
    EXPECT_EQ(changes, (std::vector<std::tuple<int, bool, int>>{{0, false, 2}, {1, true, 0}, {2, false, 2}}));
}

} // namespace
} // namespace game
