/*
 * Checks what is drawn: materials that renderers share or copy, bounds in the world, colour
 * gradients and the life of particles. The fixture holds an engine and one object, to which the
 * tests add what they need. For particles a second fixture adds a short flash with longer smoke
 * below it, and counts frames of a thirtieth of a second against their times. Calls on the flash
 * reach the smoke as well, unless false is passed.
 */
#include "engine/scene/Renderer.h"

#include <gtest/gtest.h>

#include "engine/scene/Line.h"
#include "engine/scene/Particles.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class RendererTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* object = SceneObject::create("object");
};

TEST_F(RendererTest, MaterialsAreSharedUntilOneWantsItsOwn) {
    // Gives the values that a material falls back on when it does not set them itself.
    Shader glow({.values = {{"_Alpha", 1.0f}, {"_TintColor", Color{1, 0, 0, 1}}}});
    Material gold({.name = "gold"});
    gold.shader = &glow;
    gold.set("_Color", Color{1, 0.8f, 0, 1});
    auto* first = object->add<MeshRenderer>();
    auto* second = SceneObject::create("other")->add<MeshRenderer>();
    first->materials = {&gold};
    second->materials = {&gold};

    // The first call copies the material for this renderer; later calls return the same copy.
    Material* own = first->ownMaterials()[0];
    EXPECT_EQ(first->ownMaterials()[0], own) << "copied once";
    EXPECT_NE(own->id(), gold.id());
    own->set("_Alpha", 0.5f);
    EXPECT_EQ(own->number("_Alpha"), 0.5f);
    EXPECT_EQ(own->color(), (Color{1, 0.8f, 0, 1}));
    // The other renderer still uses the shared material, where the shader's 1 shows through.
    EXPECT_EQ(second->material()->number("_Alpha"), 1);
    EXPECT_TRUE(gold.has("_TintColor"));
    EXPECT_FALSE(gold.has("_Rim"));
    EXPECT_EQ(gold.number("_TintColor"), 0) << "it is a colour";
    const Ref<Material> kept = own;
    object->destroyNow();
    // The copy belongs to the renderer and goes with it, at the latest after the next frame.
    engine.frames(1);
    EXPECT_FALSE(kept);
}

TEST_F(RendererTest, BoundsAreThoseInTheWorld) {
    Mesh mesh;
    mesh.vertices = {{-1, 0, 0}, {1, 2, 0}};
    mesh.updateBounds();
    auto* renderer = object->add<MeshRenderer>();
    renderer->mesh = &mesh;
    object->setPosition({5, 0, 0});
    object->setLocalScale({3, 3, 3});
    // The mesh has its centre at (0, 1, 0) and reaches 1 to each side. Times 3 that is (0, 3, 0)
    // and 3, then moved by 5 along x.
    EXPECT_EQ(renderer->bounds().center, Vector3(5, 3, 0));
    EXPECT_EQ(renderer->bounds().extents, Vector3(3, 3, 0));

    // The bone was one above the ground when the mesh was made.
    auto* skinned = SceneObject::create("skinned")->add<SkinnedRenderer>();
    // Takes 1 off the height to get from the mesh to the bone. With the bone at 11, the centre at
    // 1 becomes 0 and then 11.
    mesh.bindPoses = {{{{{1, 0, 0, 0}, {0, 1, 0, -1}, {0, 0, 1, 0}, {0, 0, 0, 1}}}}};
    skinned->mesh = &mesh;
    skinned->bones = {SceneObject::create("bone")};
    skinned->bones[0]->setPosition({0, 11, 0});
    EXPECT_EQ(skinned->bounds().center, Vector3(0, 11, 0));

    auto* line = SceneObject::create("line")->add<Line>();
    line->points = {{0, 0, 0}, {4, 0, 0}};
    line->endWidth = 2;
    // Half of the greatest width, here 1, is added in each direction: 4 + 1 along x and 0 + 1 for
    // the others.
    EXPECT_EQ(line->bounds().max(), Vector3(5, 1, 1));
}

TEST_F(RendererTest, AGradientMixesItsKeys) {
    Gradient gradient({1, 0, 0, 1}, {0, 0, 1, 0});
    EXPECT_EQ(gradient.at(0.5f), (Color{0.5f, 0, 0.5f, 0.5f}));
    // Alphas have keys of their own. A single one holds everywhere, and beyond the last key its
    // value stays.
    gradient.alphas = {{0.5f, 0.4f}};
    EXPECT_EQ(gradient.at(2), (Color{0, 0, 1, 0.4f}));
    // A key is its time, then red, green and blue, then an alpha that is 1 if left out. Halfway,
    // the alphas 1 and 0 give 0.5.
    EXPECT_EQ(Gradient::Parse("0 1 0 0, 1 0 0 1 0").at(0.5f), (Color{0.5f, 0, 0.5f, 0.5f}));
    EXPECT_THROW(Gradient::Parse("0 1 0"), FormatException);
    EXPECT_EQ(Gradient().at(0.3f), (Color{1, 1, 1, 1}));
}

class ParticlesTest : public RendererTest {
protected:
    Particles* flash = object->add<Particles>();
    Particles* smoke = SceneObject::create("smoke", object)->add<Particles>();

    ParticlesTest() {
        // The components are already running when these values are set, so the constructor ends
        // with a restart.
        flash->loop = smoke->loop = false;
        flash->duration = 0.2f;
        flash->life = 0.3f;
        smoke->duration = 1;
        smoke->life = 1;
        restart();
    }
    void restart() {
        // Switching off ends the effect, and switching on starts it from the beginning.
        object->setActive(false);
        object->setActive(true);
    }
};

TEST_F(ParticlesTest, AreAliveForTheirTimeAndThatOfTheLastOne) {
    // The last flash is made at 0.2 and lives for 0.3, so it ends at 0.5 or 15 frames: alive after
    // 14, gone after 16.
    engine.frames(14);
    EXPECT_TRUE(flash->alive(false));
    engine.frames(2);
    EXPECT_FALSE(flash->alive(false));
    EXPECT_TRUE(flash->alive()) << "there is still smoke";
    // The smoke needs 2 seconds and has had 16 frames, about 0.53. At three times the speed, 15
    // frames add 1.5, which takes it past its end.
    smoke->speed = 3;
    engine.frames(15);
    EXPECT_FALSE(flash->alive());
    restart();
    EXPECT_TRUE(flash->alive());
    object->setActive(false);
    EXPECT_FALSE(flash->alive());
}

TEST_F(ParticlesTest, LoopingOnesLiveUntilTheyAreStopped) {
    smoke->loop = true;
    restart();
    engine.frames(300);
    EXPECT_TRUE(flash->alive());
    // Stops the looping smoke below it too: no new particles come, and the last ones live for 1
    // second, or 30 frames.
    flash->stop();
    engine.frames(29);
    EXPECT_TRUE(flash->alive()) << "those that were there live on";
    engine.frames(2);
    EXPECT_FALSE(flash->alive());

    flash->play();
    EXPECT_TRUE(smoke->playing());
    engine.frames(3);
    flash->stop();
    // Stopping alone would leave the particles to live out their time; clear takes them away at
    // once.
    flash->clear();
    EXPECT_FALSE(flash->alive());
    flash->play();
    // At 0.4 no more are being made, as that ended at 0.2, but the last particles live until 0.5.
    flash->setTime(0.4f, false);
    EXPECT_FALSE(flash->playing());
    EXPECT_TRUE(flash->alive(false));
}

} // namespace
} // namespace game
