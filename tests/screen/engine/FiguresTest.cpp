/*
 * Puts three rows of figures on the ground of a loaded scene, each row playing one clip, and takes
 * a picture of them all. It shows whether models, clips and ground work together; there is no
 * check on pixels.
 */
#include "engine/animation/Animation.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Figure.h"
#include "engine/scene/Ground.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

TEST(Figures, StandOnTheMeadow) {
    TestEngine engine;
    TestWindow window(engine);
    if (!window) GTEST_SKIP() << "no display";
    // Has to come before the scene and the models are loaded, since it points the engine to the
    // folder that holds the sample data.
    Folders::program = sampleDataDir().parent_path();
    Scenes::load("WolfMeadow");
    engine.frames(1);
    auto* camera = SceneObject::create("eye")->add<Camera>();
    camera->background = {0.36f, 0.64f, 0.92f, 1};
    camera->fieldOfView = 36;
    camera->object()->setPosition({36, 3.4f, 30});
    camera->object()->lookAt({36, 1.2f, 40});

    struct Row {
        std::vector<const char*> kinds;
        float z, gap;
        const char* clip;
    };
    const Row rows[] = {
        {{"monsters/wolf/Wolf", "pets/fox/Fox", "monsters/boar/Boar", "pets/owl/Owl"}, 37, 1.7f, "Run"},
        {{"heroes/crusader/Crusader", "heroes/shadowarrow/ShadowArrow", "heroes/darkwizard/DarkWizard",
          "npcs/blacksmith/Blacksmith", "vehicles/pony/Pony"},
         40,
         1.8f,
         "Idle"},
        {{"monsters/goblinarcher/GoblinArcher", "monsters/goblinbomber/GoblinBomber",
          "monsters/goblinshaman/GoblinShaman", "monsters/ogre/Ogre", "npcs/warppoint/WarpPoint"},
         43,
         2.4f,
         "Slash"}};
    for (const Row& row : rows) {
        // Centres the row on x = 36, where the camera looks: five figures with a gap of 1.8 begin
        // at 36 - 1.8 * 4 / 2 = 32.4 and end at 39.6.
        float x = 36 - row.gap * static_cast<float>(row.kinds.size() - 1) / 2;
        for (const char* kind : row.kinds) {
            SceneObject* figure = Model::at(kind)->make(nullptr);
            // The height comes from the ground below the spot, so the figures stand on uneven land
            // as well.
            figure->setPosition(Ground::below({x, 0, row.z}));
            figure->setRotation(Quaternion::Euler(0, 155, 0));
            figure->get<Animation>()->play(row.clip, WrapMode::Loop);
            x += row.gap;
        }
    }
    // Some frames must pass so that the picture shows the clips in motion.
    engine.frames(8);
    window.look("figures");
}

} // namespace
} // namespace game
