/*
 * Checks a mount's model, size, animation and running sound, first with its model at hand and then
 * with one that has to arrive first. Vehicle::create returns the vehicle at once and calls back
 * when the model is there, so the second test can hide the model before it exists. Both tests need
 * the sample data and the resource pool in place before they create anything.
 */
#include "client/battle/view/Vehicle.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "data/framework/Data.h"
#include "data/pets/VehicleTable.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

TEST(Vehicle, RunsAloudAndStandsAgain) {
    const SampleData data;
    TestClient client;
    auto* const starter = SceneObject::create("starter")->add<Component>();
    starter->start(ModuleManager::AddModule<SoundPlayer>());
    starter->start(ModuleManager::AddModule<BattleResourcePool>());
    // The row is changed before the first pony is made, so that each one is built with this sound
    // and these scales.
    auto& row = changeable(*Data::VehicleTable()->Get("Pony"));
    row.runLoopFx = SoundPath("sounds/fight/Slash");
    row.modelScale = 1.5f;
    row.windowScale = 2;

    int loaded = 0;
    const auto create = [&](bool inUI) {
        return Vehicle::create("Pony", nullptr, {}, inUI, [&](Vehicle&) { ++loaded; });
    };
    Vehicle* const pony = create(false);
    // An unknown name gives no vehicle. The count of 1 below belongs to the pony alone, whose
    // model was there before create returned.
    EXPECT_FALSE(Vehicle::create("Dragon", nullptr, {}, false));
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(pony->linkBone()->name, "Saddle");
    auto& ani = *pony->object()->getInTree<Animation>();
    EXPECT_TRUE(ani.playing("Stand"));
    EXPECT_EQ(ani.object()->localScale(), Vector3::one * 1.5f);
    // In a window the size comes from windowScale, here 2, instead of the 1.5 of modelScale.
    EXPECT_EQ(create(true)->object()->getInTree<Animation>()->object()->localScale(), Vector3::one * 2);

    const auto sounds = [&] {
        client.frames(45); // they fade out
        const auto all = SoundPlayer::Instance->object()->allInTree<AudioSource>();
        // Only looping sources that still play are counted, so a sound that plays once does not
        // disturb the result.
        return std::ranges::count_if(all, [](auto* each) { return each->playing() && each->loop; });
    };
    pony->setMoving(true);
    // Told twice that it moves, it must not start a second loop: one sound is expected below.
    pony->setMoving(true);
    EXPECT_TRUE(ani.playing("Run"));
    EXPECT_EQ(sounds(), 1);
    pony->setMoving(false);
    EXPECT_TRUE(ani.playing("Stand"));
    EXPECT_EQ(sounds(), 0);
    pony->PlayIdle();
    EXPECT_TRUE(client.until([&] { return ani.playing("Stand"); }, 9));
    const LogCapture log;
    // A sequence the model lacks leaves it in "Stand" and writes one line to the log. "Run", given
    // as the last argument, is not played either.
    pony->PlayAnimation("Swim", 1, WrapMode::Once, true, "Run");
    client.frames(5);
    EXPECT_TRUE(ani.playing("Stand")) << "it cannot swim";
    EXPECT_THAT(log.lines(), testing::ElementsAre(testing::StartsWith("PlayAnimation = Pony // Swim ")));
    pony->destroy();
}

// The rider may be hidden while it is still on its way.
TEST(Vehicle, ComesHiddenWhenItsRiderIs) {
    const SampleData data;
    TestClient client;
    TestContent content;
    content.addFolder("vehicles", sampleDataDir().parent_path() / "assets/vehicles");
    content.publish();
    ASSERT_TRUE(TestContent::connect());
    ModuleManager::instance().start(ModuleManager::AddModule<BattleResourcePool>());

    bool isThere = false;
    Vehicle* const pony = Vehicle::create("Pony", nullptr, {}, false, [&](Vehicle&) { isThere = true; });
    // Makes sure that the model is still on its way, or hiding it now would test the ordinary
    // case.
    ASSERT_FALSE(isThere);
    pony->showModel(false);
    ASSERT_TRUE(client.soon([&] { return isThere; }));
    // The search must include inactive objects, because the model it looks for is expected to be
    // hidden.
    const Animation* const model = pony->object()->getInTree<Animation>(true);
    EXPECT_FALSE(model->object()->active());
    pony->showModel(true);
    EXPECT_TRUE(model->object()->active());
    pony->destroy();
}

} // namespace
} // namespace game
