/*
 * Tests three effects that change what a scene object shows: a fading flash, a trail behind a
 * moving object and a mark that follows the ground. The fixture provides one flat square and one
 * white material, which the models share. Each test runs a number of frames and compares colours,
 * points or corners with values worked out from the elapsed time or the ground's height. Two of
 * them also check that the shared mesh or material stays unchanged.
 */
#include "engine/effects/Flash.h"
#include "engine/effects/GroundMark.h"
#include "engine/effects/Trail.h"
#include "engine/scene/Ground.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class Effects : public testing::Test {
protected:
    TestEngine engine;
    Mesh square;
    Material white;

    Effects() {
        // Two units wide and flat at height 0, so any height in a mark's mesh comes from the
        // ground.
        square.vertices = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}};
        square.triangles = {{0, 1, 2, 0, 2, 3}};
        square.updateBounds();
        white.set(Material::mainColor, Color{1, 1, 1, 1});
    }
    MeshRenderer* put(SceneObject* object) {
        auto* renderer = object->add<MeshRenderer>();
        renderer->mesh = &square;
        renderer->materials = {&white};
        return renderer;
    }
};

TEST_F(Effects, AFlashIsThereForAMomentWheneverItIsEnabled) {
    SceneObject* object = SceneObject::create("star");
    object->setActive(false);
    const MeshRenderer* model = put(SceneObject::create("model", object));
    auto* flash = object->add<Flash>();
    flash->duration = 0.2f;
    flash->endSize = 2;
    flash->color = {1, 0.5f, 0, 0.8f};
    for (int i = 0; i < 2; ++i) { // pools use it again
        object->setActive(true);
        engine.frames(3);
        EXPECT_TRUE(model->enabled());
        // Three frames are 0.1 seconds, half of the duration. The fade goes with the cube of that,
        // 0.5 * 0.5 * 0.5 = 0.125, so the alpha is about 0.7.
        EXPECT_NEAR(model->material()->color().a, 0.8f * (1 - 0.125f), 0.01);
        EXPECT_GT(object->localScale().x, 1);
        // Seven frames are 0.23 seconds, past the duration of 0.2.
        engine.frames(4);
        EXPECT_FALSE(model->enabled());
        object->setActive(false);
    }
    EXPECT_EQ(white.color().a, 1) << "others go on using it";
}

TEST_F(Effects, ATrailEndsAtItsObjectAndIsForgotten) {
    SceneObject* arrow = SceneObject::create("arrow");
    arrow->add<Trail>()->duration = 0.1f;
    // The line comes with the trail. Holding a reference lets the checks below see its points as
    // they change.
    const auto& points = arrow->get<Line>()->points;
    for (int i = 0; i < 10; ++i) {
        arrow->setPosition({static_cast<float>(i), 0, 0});
        engine.frames(1);
    }
    EXPECT_EQ(points.back().x, 9);
    // A trail of 0.1 seconds spans three frames, and the object moves by 1 in each, so the oldest
    // point is near 9 - 3 = 6.
    EXPECT_NEAR(points.front().x, 6, 1);
    arrow->setActive(false);
    // Moved while inactive, as an object from a pool would be. Old points would draw a band across
    // the whole distance.
    arrow->setPosition({50, 0, 0});
    arrow->setActive(true);
    engine.frames(1);
    EXPECT_EQ(points.size(), 1u) << "no band from where it was before";
}

TEST_F(Effects, AMarkLiesOnTheHills) {
    // A slope rising by half of x. Around x = 10 the square's corners lie at 9 and 11, so their
    // heights are 4.5 and 5.5 plus the mark's own distance.
    Ground::height = [](float x, float) { return x / 2; };
    SceneObject* ring = SceneObject::create("ring");
    const MeshRenderer* model = put(SceneObject::create("model", ring));
    auto* mark = ring->add<GroundMark>();
    mark->color = {1, 0, 0, 1};
    ring->setPosition({10, 7, 0});
    // After a quarter turn the model's x is no longer the world's, so the height must be looked up
    // at the world position of each corner.
    ring->setLocalRotation(Quaternion::Euler(0, 90, 0));
    engine.frames(2);
    for (const Vector3& each : model->mesh->vertices) {
        const Vector3 at = model->object()->toWorld(each);
        EXPECT_NEAR(at.y, at.x / 2 + mark->above, 1e-4);
    }
    EXPECT_EQ(model->material()->color(), mark->color);
    // The mark bends a mesh of its own, not the one it shares with other models.
    EXPECT_EQ(square.vertices[0].y, 0);
    // The height function is global and would otherwise stay in force for later tests.
    Ground::height = nullptr;
}

} // namespace
} // namespace game
