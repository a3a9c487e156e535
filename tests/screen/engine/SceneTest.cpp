/*
 * Builds small scenes in code or loads the sample one, draws them in a window and judges the
 * result by single pixels. Each test makes a TestEngine first and a TestWindow on it, and is
 * skipped where that window cannot open. Objects get addresses of meshes, materials and textures
 * that are locals of the test, so these must live until the last look. Pixel positions follow from
 * an orthographic camera that shows 7.2 units on 720 rows.
 */
#include "engine/animation/Animation.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Line.h"
#include "engine/scene/Particles.h"
#include "engine/scene/RenderTexture.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

TEST(Scene, ShowsTheSampleField) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    Folders::program = sampleDataDir().parent_path();
    Scenes::load("SampleField");
    engine.frames(2);
    for (Animation* each : Scenes::all<Animation>()) each->play("Run");
    auto* trace = SceneObject::create("trace")->add<Line>();
    trace->points = {{-2.5f, 0.1f, -1}, {-1, 0.1f, -1.5f}, {1, 0.1f, -1.5f}, {2.5f, 0.1f, -1}};
    trace->startWidth = trace->endWidth = 0.15f;
    trace->colors = Gradient({1, 0.9f, 0.3f, 1}, {1, 0.2f, 0.1f, 0.3f});
    SceneObject* hit = Templates::make("Effect/Hit", nullptr);
    hit->setPosition({1.6f, 1.2f, -0.4f});
    engine.frames(3);
    window.look("field");
}

TEST(Scene, HidesWhatLiesBehindAndWhatACameraLeavesOut) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    // Two walls, one behind the other, and a third on a layer that the camera does not see.
    Mesh wall;
    // A square of 2 by 2 units around its own origin, made of two triangles that share the corners
    // 0 and 2. At 100 pixels a unit it covers 200 by 200 pixels.
    wall.vertices = {{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
    wall.triangles = {{0, 1, 2, 0, 2, 3}};
    wall.updateBounds();
    Material colors[3];
    const Color seen[] = {{1, 0, 0, 1}, {0, 0, 1, 1}, {0, 1, 0, 1}};
    for (int i = 0; i < 3; ++i) {
        colors[i].set(Material::mainColor, seen[i]);
        SceneObject* object = SceneObject::create("wall");
        // The places are (0, 0, 6), (1, 0, 5) and (0, 0, 4), so the last wall is the nearest. It
        // would cover the first one if its layer were drawn.
        object->setPosition({static_cast<float>(i == 1), 0, 6.0f - static_cast<float>(i)});
        auto* renderer = object->add<MeshRenderer>();
        renderer->mesh = &wall;
        renderer->materials = {&colors[i]};
        object->layer = i == 2 ? 5 : 0;
    }
    auto* camera = SceneObject::create("eye")->add<Camera>();
    camera->orthographic = true;
    // Half the height in units: 720 / (2 * 3.6) = 100. With x = 0 at column 640 the red wall
    // reaches from 540 to 740 and the blue one from 640 to 840.
    camera->orthographicSize = 3.6f; // 100 pixels for each unit
    // Holds layer 0 alone, which leaves out the green wall on layer 5.
    camera->layers = Layers(0);
    Picture picture = window.look("walls");
    // Only red is here. At 690 and 730 both walls overlap, and blue wins by its depth.
    EXPECT_EQ(picture.pixel(590, 360), seen[0]);
    EXPECT_EQ(picture.pixel(690, 360), seen[1]) << "the nearer one";
    EXPECT_EQ(picture.pixel(730, 360), seen[1]);

    // The same into a texture, which the interface shows.
    RenderTexture mirror(128, 72);
    // The texture has the window's proportions, so a unit is now 72 / 7.2 = 10 pixels and the
    // middle is at column 64. Red reaches from 54 to 74 and blue from 64 to 84.
    camera->target = &mirror;
    auto* image = SceneObject::create("mirror", engine.canvas())->add<RawImage>();
    image->texture = &mirror;
    // Shown at its own size in the lower left corner, so a pixel of the texture has the same
    // position in the window. Rows count from the bottom: 36 is the middle of the mirror.
    Rect::of(*image->object()).place("left 0 bottom 0 width 128 height 72");
    picture = window.look("mirror");
    EXPECT_EQ(picture.pixel(59, 36), seen[0]);
    EXPECT_EQ(picture.pixel(72, 36), seen[1]);
}

// A white wall far away at the left, and a grey one near the camera at the right.
TEST(Scene, SoftensAndLightsTheWholePicture) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    Mesh wall;
    wall.vertices = {{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
    wall.triangles = {{0, 1, 2, 0, 2, 3}};
    wall.updateBounds();
    Material colors[2];
    colors[1].set(Material::mainColor, Color{0.5f, 0.5f, 0.5f, 1});
    for (const int i : {0, 1}) {
        SceneObject* object = SceneObject::create("wall");
        // Without perspective the depths 60 and 2 change nothing about the size. Only the effects
        // that look at depth can tell the walls apart.
        object->setPosition({i == 0 ? -2.0f : 2.0f, 0, i == 0 ? 60.0f : 2.0f});
        auto* renderer = object->add<MeshRenderer>();
        renderer->mesh = &wall;
        renderer->materials = {&colors[i]};
    }
    auto* camera = SceneObject::create("eye")->add<Camera>();
    camera->orthographic = true;
    camera->orthographicSize = 3.6f; // 100 pixels for each unit: the walls end at 540 and begin at 740
    // White and grey have equal parts of red, green and blue, so one of them is enough to compare.
    const auto light = [](const Picture& picture, int32_t x) { return picture.pixel(x, 360).g; };

    PostEffects& effects = camera->effects;
    effects.depthOfField = true;
    // The depth of the grey wall, which therefore stays sharp while the white one at 60 blurs.
    effects.focusDistance = 2;
    effects.aperture = 1;
    Picture picture = window.look("depth-of-field");
    // Three pixels outside the white wall, where an unsoftened picture would be black. Column 743
    // is as far inside the grey wall.
    EXPECT_GT(light(picture, 543), 0.05f) << "far away its edge is soft";
    EXPECT_NEAR(light(picture, 743), 0.5f, 0.01f) << "in focus it is sharp";
    EXPECT_FLOAT_EQ(light(picture, 640), 0);

    // Assigning the whole struct puts the effects of the step before back to their defaults, so
    // that each is judged alone.
    effects = {.blur = true, .kernelSize = PostEffects::Kernel::Large};
    // The blur mixes the black beside the edge into the wall and pulls its 0.5 down.
    EXPECT_LT(light(window.look("blur"), 743), 0.4f);

    effects = {.bloom = true};
    picture = window.look("bloom");
    // Ten pixels outside the white wall. Column 730 is as far outside the grey one, which must add
    // no light at all.
    EXPECT_GT(light(picture, 550), 0.05f) << "it glows";
    EXPECT_EQ(light(picture, 730), 0) << "too dark for that";
}

} // namespace
} // namespace game
