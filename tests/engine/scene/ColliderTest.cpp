/*
 * Checks what rays meet: boxes that follow their object's place, turn and stretch, a choice of
 * hits by layer and distance, and the point of a picture where a ray meets a mesh. Most rays start
 * at a height of 10 and go straight down, so expected distances can be read off the heights.
 * Colliders are found through static calls on Collider, so they only need to exist in the engine.
 */
#include "engine/scene/Collider.h"

#include <gtest/gtest.h>

#include "engine/scene/Mesh.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class ColliderTest : public testing::Test {
protected:
    TestEngine engine;
    const Ray down{{0, 10, 0}, {0, -1, 0}};
};

TEST_F(ColliderTest, ABoxStandsWhereItsObjectPutsIt) {
    auto* box = SceneObject::create("box")->add<BoxCollider>();
    box->size = {4, 1, 1};
    box->center = {0, 1, 0};
    box->object()->setLocalScale({1, 2, 1});
    // The stretch applies to centre and size: the centre rises to 2 and the height becomes 2, so
    // the top is at 3 and the ray travels 10 - 3 = 7.
    EXPECT_NEAR(Collider::hit(down)->distance, 7, 1e-4);
    EXPECT_EQ(Collider::hit(down)->point, Vector3(0, 3, 0));
    // At z = 1.5 it misses the box, which reaches 0.5 to that side. The quarter turn lays the long
    // side along z, where it reaches 2.
    const Ray beside{{0, 10, 1.5f}, {0, -1, 0}};
    EXPECT_FALSE(Collider::hit(beside));
    box->object()->setRotation(Quaternion::Euler(0, 90, 0));
    EXPECT_TRUE(Collider::hit(beside));
    EXPECT_FALSE(Collider::hit({{0, 10, 0}, {0, 1, 0}})) << "behind the ray";
    EXPECT_EQ(Collider::hit({{0, 2, 0}, {0, 1, 0}})->distance, 0) << "from within";
}

TEST_F(ColliderTest, RaysGoByLayerAndDistance) {
    std::vector<BoxCollider*> boxes;
    for (int i = 0; i < 3; ++i) {
        boxes.push_back(SceneObject::create("box")->add<BoxCollider>());
        // The centres are at 0, 2 and 4, and the layer doubles as a name for the box in the
        // results.
        boxes[i]->object()->setPosition({0, static_cast<float>(i) * 2, 0});
        boxes[i]->object()->layer = i;
    }
    const auto hitBy = [&](Layers layers, float distance) {
        std::vector<int> found;
        for (const RayHit& each : Collider::hits(down, layers, distance)) {
            found.push_back(each.collider->object()->layer);
        }
        return found;
    };
    // An empty set of layers in braces lets each layer through, and hits come nearest first.
    EXPECT_EQ(hitBy({}, 100), (std::vector{2, 1, 0}));
    // Eight down from 10 reaches the centre of box 1 but ends 2 above that of box 0.
    EXPECT_EQ(hitBy({}, 8), (std::vector{2, 1}));
    EXPECT_EQ(hitBy(Layers(0).with(Layers(2)), 100), (std::vector{2, 0}));
    boxes[2]->setEnabled(false);
    boxes[0]->object()->destroy();
    // destroy waits for the frame, unlike destroyNow, so one has to pass before the box is gone.
    engine.frames(1);
    EXPECT_EQ(hitBy({}, 100), std::vector{1});
    // Box 1 is the only one left, and it is on the layer taken out here.
    EXPECT_EQ(hitBy(Layers().without(Layers(1)), 100), std::vector<int>{});
    EXPECT_EQ(Layers::number("default"), 0);
    EXPECT_EQ(Layers::number("focused"), Layers::number("Focused"));
    EXPECT_NE(Layers::number("focused"), Layers::number("UI"));
    EXPECT_TRUE(Layers::Parse("Default UI").has(Layers::number("ui")));
    EXPECT_FALSE(Layers::Parse("Default UI").has(Layers::number("focused")));
}

TEST_F(ColliderTest, AMeshTellsWhereOnItsPictureARayMeetsIt) {
    Mesh ground;
    ground.vertices = {{0, 0, 0}, {0, 0, 1}, {1, 0, 1}, {1, 0, 0}};
    // The coordinates equal x and z of the corners, so after the stretch by 10 a hit at (2, 7)
    // must give (0.2, 0.7).
    ground.textureCoordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    ground.triangles = {{0, 1, 2}, {0, 2, 3}};
    ground.updateBounds();
    auto* collider = SceneObject::create("ground")->add<MeshCollider>();
    collider->mesh = &ground;
    collider->object()->setLocalScale({10, 1, 10});
    // One point on each side of the diagonal, so that both triangles are met.
    for (const auto& [x, z] : {std::pair{2.0f, 7.0f}, {7.0f, 2.0f}}) {
        // From above and from below: a ray meets the ground from either side.
        for (const float side : {1.0f, -1.0f}) {
            const auto hit = Collider::hit({{x, 5 * side, z}, {0, -side, 0}});
            ASSERT_TRUE(hit);
            EXPECT_NEAR(hit->distance, 5, 1e-4);
            EXPECT_EQ(hit->textureCoordinate, Vector2(x / 10, z / 10));
        }
    }
    EXPECT_FALSE(Collider::hit({{-1, 5, 5}, {0, -1, 0}}));
}

} // namespace
} // namespace game
