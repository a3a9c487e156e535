/*
 * Loads each listed field, sets a camera at the first point, turns it to the second and takes a
 * picture. No game client is needed, only the engine.
 */
#include "engine/scene/Camera.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

TEST(Fields, LookLikeTheirDrawings) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    // Set before the first load, so that the fields are found beside the sample data.
    Folders::program = sampleDataDir().parent_path();
    const std::tuple<const char*, Vector3, Vector3> views[] = {{"Village", {20, 9, 1}, {27, 0, 14}},
                                                               {"WolfMeadow", {36, 8, 3}, {40, 0, 16}},
                                                               {"GoblinCamp", {23, 12, 2}, {24, 0, 20}},
                                                               {"OgreDen", {19, 9, 4}, {19, 0, 14}}};
    for (const auto& [name, from, to] : views) {
        Scenes::load(name);
        engine.frames(2);
        // Made anew after each load, since the eye belongs to the scene that was loaded.
        auto* camera = SceneObject::create("eye")->add<Camera>();
        camera->object()->setPosition(from);
        camera->object()->lookAt(to);
        camera->background = {0.36f, 0.64f, 0.92f, 1};
        window.look("field-" + std::string(name));
    }
}

} // namespace
} // namespace game
