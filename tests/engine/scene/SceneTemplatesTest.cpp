/*
 * Makes scene objects from templates with real sample assets and checks what they become after
 * some frames: figures with their models, sounds, cameras, lines and a timeline that drives them.
 * Work such as loading a model into a figure or playing a timeline step happens as frames pass, so
 * the tests call engine.frames before they look. The fixture points the global Folders::program at
 * the project, from which models, sounds and the sample effect are found.
 */
#include <gtest/gtest.h>

#include "engine/animation/TimelineClips.h"
#include "engine/assets/Assets.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Figure.h"
#include "engine/scene/Line.h"
#include "engine/scene/Particles.h"
#include "engine/templates/Templates.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class SceneTemplatesTest : public testing::Test {
protected:
    TestEngine engine;
    const std::filesystem::path project = sampleDataDir().parent_path();

    SceneTemplatesTest() { Folders::program = project; }
};

TEST_F(SceneTemplatesTest, BringModelsSoundsAndTimelines) {
    Templates::addFile("Stage/Duel", R"(
Duel: Timeline
  playOnEnable true
  hero: Figure
    model heroes/crusader/Crusader
    position 1 0 0
    rotation 0 90 0
  music: AudioSource
    clip sounds/LevelUp
    group VexaAudioMixers/Bgm
  eye: Camera
    layers Default UI
    viewport x 0.5, width 0.5
    depthOfField true
    kernelSize Large
  spark: Line
    points 0 0 0
    points 0 1 0
    colors 0 1 0 0, 1 0 0 1 0
  step: SoundClip
    start 0.1
    length 0.2
    sound sounds/steps/Plate
    source music
)");
    SceneObject* made = Templates::make("Stage/Duel", nullptr);
    SceneObject* stage = Templates::copy(*made, nullptr);
    // The original goes before the first frame runs, so a reference in the copy that still led to
    // it would now be empty.
    made->destroyNow();
    engine.frames(6);

    SceneObject* hero = stage->child("hero/crusader");
    ASSERT_TRUE(hero) << "its copy has not made a second one";
    EXPECT_EQ(stage->child("hero")->children().size(), 1u);
    auto* body = hero->getInTree<SkinnedRenderer>();
    EXPECT_EQ(body->bones[0], hero->find("Bip01"));
    EXPECT_EQ(body->material()->name(), "Paint");
    EXPECT_EQ(hero->position(), Vector3(1, 0, 0));
    auto* animation = hero->get<Animation>();
    // The death clip holds its last pose, so after 40 frames the head must lie near the ground.
    animation->play("Die", WrapMode::ClampForever);
    engine.frames(40);
    EXPECT_LT(hero->find("Bip01 Head")->position().y, 0.4) << "its clips came along";

    auto* source = stage->child("music")->get<AudioSource>();
    // The source began with LevelUp. The step starts at 0.1 and names music as its source, so its
    // own sound has taken over by now.
    EXPECT_EQ(source->clip->name(), "plate") << "the timeline has played a step through it";
    EXPECT_EQ(source->group->name, "Bgm");
    const auto* eye = stage->child("eye")->get<Camera>();
    EXPECT_TRUE(eye->layers.has(Layers::number("UI")));
    EXPECT_FALSE(eye->layers.has(Layers::number("focused")));
    // Just x and width are written in the template; y stays 0 and the height stays 1.
    EXPECT_EQ(eye->viewport, (Camera::Viewport{0.5f, 0, 0.5f, 1}));
    EXPECT_TRUE(eye->effects.depthOfField && !eye->effects.bloom);
    EXPECT_EQ(eye->effects.kernelSize, PostEffects::Kernel::Large);
    // Each entry is a time followed by a colour, so "1 0 0 1 0" means 0 0 1 0 at time 1.
    EXPECT_EQ(stage->child("spark")->get<Line>()->colors.at(1), (Color{0, 0, 1, 0}));
}

TEST_F(SceneTemplatesTest, LogAMissingModelOrSoundOnce) {
    Templates::addFile("Stage/Empty",
                       "Empty: Figure, AudioSource\n  model heroes/Nobody\n  AudioSource.clip sounds/None\n");
    const LogCapture log;
    for (int i = 0; i < 2; ++i) Templates::make("Stage/Empty", nullptr);
    EXPECT_EQ(log.lines(), (std::vector<std::string>{"No model: heroes/Nobody", "No sound: sounds/None"}));
}

TEST_F(SceneTemplatesTest, TheSampleEffectGoesWhenItHasEnded) {
    // The Ref turns false once its object is destroyed, which tells here that the effect has
    // removed itself between the 10th and the 20th frame.
    const Ref<SceneObject> hit = Templates::make("effect/hit", nullptr);
    engine.frames(10);
    EXPECT_TRUE(hit);
    engine.frames(10);
    EXPECT_FALSE(hit);
}

TEST_F(SceneTemplatesTest, AFigureTakesItsModelLater) {
    auto* figure = SceneObject::create("hero")->add<Figure>();
    figure->model = Assets::load<Model>("heroes/crusader/Crusader");
    engine.frames(1);
    EXPECT_TRUE(figure->object()->child("crusader"));
    figure->model = Assets::load<Model>("heroes/darkwizard/DarkWizard");
    engine.frames(2);
    // The child of the former model must be gone, not just joined by the new one.
    EXPECT_EQ(figure->object()->children().size(), 1);
    EXPECT_TRUE(figure->object()->child("darkwizard"));
}

} // namespace
} // namespace game
