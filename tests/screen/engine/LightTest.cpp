/*
 * Renders flat squares from straight above and compares the brightness of single points with
 * values worked out by hand. The fixture sets up camera and light, put() adds a square, and
 * lightAt() turns metres into pixels and reads the green channel as a percentage. Quality and
 * Ground hold state shared by the whole program, so tests that change it put it back at their end.
 */
#include <set>

#include "engine/scene/Camera.h"
#include "engine/scene/Ground.h"
#include "engine/scene/Quality.h"
#include "engine/scene/Renderer.h"
#include "engine/scene/SceneLight.h"
#include "tests/screen/TestWindow.h"

namespace game {
namespace {

// Squares of one colour, seen from above: 100 pixels for each metre, the origin in the middle.
class Light : public testing::Test {
protected:
    TestEngine engine;
    TestWindow window{engine};
    std::vector<std::unique_ptr<Mesh>> meshes;
    Camera* camera = nullptr;

    void SetUp() override {
        // A skip in SetUp also keeps the body of the test from running, so the tests need no check
        // of their own.
        if (!window) GTEST_SKIP() << "no display";
        camera = SceneObject::create("eye")->add<Camera>();
        camera->object()->setPosition({0, 50, 0});
        camera->object()->setRotation(Quaternion::Euler(90, 0, 0));
        camera->orthographic = true;
        // This is half the height of the view: 7.2 metres on 720 pixels make the 100 pixels for
        // each metre that lightAt() counts on.
        camera->orthographicSize = 3.6f;
        auto* light = SceneObject::create("light")->add<SceneLight>();
        light->light.ambient = light->light.bounce = {1, 1, 1, 1};
        light->light.sun = {0, 0, 0, 1};
        light->light.sunFrom = {-1, 1, 0}; // so what is a metre high has a shadow a metre to the right
        light->light.shadow = {0.5f, 0.5f, 0.5f, 1};
        // Switched off and on once the values above are set, so that the light is enabled with
        // them in place.
        light->setEnabled(false);
        light->setEnabled(true);
    }
    static Shape square(float half, const Color& color) {
        Shape shape;
        shape.vertices = {{-half, 0, -half}, {-half, 0, half}, {half, 0, half}, {half, 0, -half}};
        shape.colors.assign(4, color);
        shape.triangles = {{0, 1, 2, 0, 2, 3}};
        return shape;
    }
    // The renderer holds a bare pointer, so the fixture keeps the mesh alive. The list may grow
    // without harm, since it moves the owning pointers and not the meshes.
    MeshRenderer* put(Shape shape, const Vector3& place) {
        meshes.push_back(std::make_unique<Mesh>(std::move(shape)));
        meshes.back()->updateBounds();
        SceneObject* object = SceneObject::create("square");
        object->setPosition(place);
        auto* renderer = object->add<MeshRenderer>();
        renderer->mesh = meshes.back().get();
        return renderer;
    }
    // The origin is at pixel (640, 360), so x = -0.2 and z = 0 read the pixel (620, 360). A green
    // of 0.5 gives 50.
    static int32_t lightAt(const Picture& picture, float x, float z) {
        return std::lround(
            picture.pixel(static_cast<int32_t>(640 + x * 100), static_cast<int32_t>(360 + z * 100)).g * 100);
    }
};

TEST_F(Light, ShadowsFallOnTheGroundAloneAndOnce) {
    Ground::height = [](float, float) { return 0.0f; };
    put(square(3, {1, 1, 1, 1}), {})->isGround = true;
    Shape tile = square(0.3f, {0.2f, 0.2f, 0.2f, 1});
    tile.coarse = tile.triangles[0];
    put(tile, {-1, 1, 0});
    put(tile, {-1, 1.2f, 0}); // its shadow lies over the other one
    put(square(0.3f, {1, 1, 1, 1}), {1, 0.5f, 1});
    put(tile, {0, 1, 1})->castsShadows = true; // at this one, which is no ground
    Picture picture = window.look("shadows");
    // The tile at height 1 throws its shadow on x from -0.3 to 0.3, the one at 1.2 from -0.1 to
    // 0.5. So -0.2 lies in one shadow, 0.2 in both and 0.7 in none. Were shadows multiplied, 0.2
    // would read 25 instead of 50.
    EXPECT_EQ(lightAt(picture, -0.2f, 0), 50) << "one";
    EXPECT_EQ(lightAt(picture, 0.2f, 0), 50) << "both";
    EXPECT_EQ(lightAt(picture, 0.7f, 0), 100) << "none";
    EXPECT_EQ(lightAt(picture, 1, 1), 100);

    Quality::shadows = false;
    picture = window.look("no-shadows");
    EXPECT_EQ(lightAt(picture, 0.2f, 0), 100);
    Quality::shadows = true;
    Ground::height = nullptr;
}

TEST_F(Light, SmallOnThePictureAMeshHasItsCoarseForm) {
    Shape shape = square(0.4f, {0, 1, 0, 1});
    const Shape other = square(0.4f, {0, 0.4f, 0, 1});
    shape.vertices.insert(shape.vertices.end(), other.vertices.begin(), other.vertices.end());
    shape.colors.insert(shape.colors.end(), other.colors.begin(), other.colors.end());
    // The coarse form uses the four darker vertices added above, so the brightness tells which
    // form was drawn: 100 for the full one, 40 for the coarse one.
    shape.coarse = {4, 5, 6, 4, 6, 7};
    put(shape, {-1, 0, 0});
    // A quarter of the size makes it 20 pixels wide instead of 80, small enough for the coarse
    // form at the usual level.
    put(shape, {1, 0, 0})->object()->setLocalScale(Vector3::one * 0.25f);
    shape.bindPoses = {Matrix4{}}; // a figure
    put(shape, {0, 0, 2})->object()->setLocalScale(Vector3::one * 1.5f);
    Picture picture = window.look("coarse");
    EXPECT_EQ(lightAt(picture, -1, 0), 100);
    EXPECT_EQ(lightAt(picture, 1, 0), 40);
    Quality::shaderLevel = 200; // as players of slow machines choose it
    picture = window.look("coarser");
    EXPECT_EQ(lightAt(picture, -1, 0), 40);
    EXPECT_EQ(lightAt(picture, 0, 2), 100) << "its face";
    Quality::shaderLevel = 400;
}

TEST_F(Light, WhatIsFarAwayTakesTheColourOfTheAir) {
    Lighting::now.air = {0, 0.6f, 0, 1};
    Lighting::now.clearTo = 40;
    Lighting::now.lostFrom = 60;
    camera->background = {0, 0.3f, 0, 1};
    // The squares are black, so any green in them comes from the air. Seen from a height of 50
    // they are 35, 50 and 65 away: before 40 nothing is added, halfway to 60 it is half of 0.6,
    // and beyond that all of it.
    put(square(0.5f, {0, 0, 0, 1}), {-1, 15, 0});
    put(square(0.5f, {0, 0, 0, 1}), {0, 0, 0});
    put(square(0.5f, {0, 0, 0, 1}), {1, -15, 0});
    const Picture picture = window.look("air");
    EXPECT_EQ(lightAt(picture, -1, 0), 0);
    EXPECT_NEAR(lightAt(picture, 0, 0), 30, 1);
    EXPECT_EQ(lightAt(picture, 1, 0), 60);
    EXPECT_EQ(lightAt(picture, 3, 0), 60) << "below the horizon";
}

TEST_F(Light, EdgesAreSmoothWhereThatIsWanted) {
    // Turned so that its sides cross the pixels at a slant; straight sides could fall between
    // pixels and look sharp even when smoothed.
    put(square(1, {1, 1, 1, 1}), {})->object()->setRotation(Quaternion::Euler(0, 20, 0));
    const auto shades = [&](const char* name) {
        const Picture picture = window.look(name);
        std::set<int32_t> found;
        // This row crosses the left and the right side of the square. Hard edges leave two shades,
        // that of the square and that of the background; smoothing adds some between.
        for (int32_t x = 400; x < 900; ++x) found.insert(std::lround(picture.pixel(x, 330).g * 100));
        return found.size();
    };
    EXPECT_EQ(shades("hard-edges"), 2u) << "without a graphics card nobody pays for it unasked";
    Quality::antialiasing = 4;
    EXPECT_GT(shades("smooth-edges"), 2u);
    camera->effects.blur = true; // which reads the picture
    EXPECT_GT(shades("smooth-blur"), 4u);
    Quality::antialiasing = 0;
}

} // namespace
} // namespace game
