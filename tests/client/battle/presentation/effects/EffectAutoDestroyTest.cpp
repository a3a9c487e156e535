/*
 * EffectAutoDestroy watches an effect and, once its particles have ended, destroys it, hides it or
 * returns it to the pool, as Then says. The tests run short effects on the engine's clock and
 * check what is left through handles that turn false when their object is gone. Its modules must
 * be running before Init is called, so the fixture starts them first.
 */
#include "client/battle/presentation/effects/EffectAutoDestroy.h"

#include <gtest/gtest.h>

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/stage/SceneObjectHolder.h"
#include "data/field/FieldData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class EffectAutoDestroyTest : public testing::Test {
protected:
    EffectAutoDestroyTest() {
        auto* scene = SceneObject::create("scene")->add<Component>();
        scene->start(ModuleManager::AddModule<EffectAutoDestroyModule>());
        scene->start(ModuleManager::AddModule<SceneObjectHolder>());
        scene->start(ModuleManager::AddModule<BattleResourcePool>());
        // Emitting for 0.2 seconds with particles that live 0.2 seconds, the effect ends after
        // about 0.4 seconds.
        Templates::addFile("Effect/Short", "Short: Particles\n  loop false\n  duration 0.2\n  life 0.2\n");
    }

    static Ref<SceneObject> effect(bool loops) {
        SceneObject* const made = Templates::make("Effect/Short", nullptr);
        made->get<Particles>()->loop = loops;
        // The loop setting changes after the template is made, so the particles are stopped and
        // played again to run with it from the start.
        made->get<Particles>()->stop();
        made->get<Particles>()->play();
        return made;
    }
    void wait(float seconds) { engine.wait(seconds); }

    using Then = EffectAutoDestroy::Then;
    TestEngine engine;
};

TEST_F(EffectAutoDestroyTest, LetsAnEffectGoWhenItHasEnded) {
    const ResourcePath path("Effect/Short");
    const Ref<SceneObject> destroyed = effect(false), hidden = effect(false);
    const Pooled lent = BattleResourcePool::getAvailableInstance(path, 1);
    EffectAutoDestroy::Init(destroyed, Then::Destroy);
    EffectAutoDestroy::Init(hidden, Then::Hide);
    EffectAutoDestroy::Init(lent, Then::Pool);
    // At 0.2 seconds the last particles are still alive; the next check, at 0.6, lies past the end
    // at about 0.4.
    wait(0.2f);
    EXPECT_TRUE(destroyed && hidden->activeSelf() && lent);
    wait(0.4f);
    EXPECT_FALSE(destroyed);
    EXPECT_FALSE(hidden->activeSelf());
    EXPECT_FALSE(lent);
    // Of the three only the lent one returns to the pool.
    EXPECT_EQ(BattleResourcePool::GetPooledCount().totalObj, 1);
}

// The effect went back to the pool by another way, and somebody else has it by now.
TEST_F(EffectAutoDestroyTest, LeavesWhatBelongsToTheNextOne) {
    const ResourcePath path("Effect/Short");
    Pooled first = BattleResourcePool::getAvailableInstance(path, 1);
    // This end is still 0.1 seconds away when the object is returned and lent out again, so it
    // must lapse with the first loan.
    EffectAutoDestroy::Init(first, Then::Pool)->doDestroyResource(0.1f);
    BattleResourcePool::poolResource(first);
    const Pooled next = BattleResourcePool::getAvailableInstance(path, 1);
    wait(1);
    EXPECT_TRUE(next && next->activeSelf());
}

TEST_F(EffectAutoDestroyTest, FadesOneThatWouldNeverEnd) {
    const Ref<SceneObject> object = effect(true);
    Material glow;
    auto* particles = object->get<Particles>();
    particles->materials = {&glow};
    const auto handle = EffectAutoDestroy::Init(object, Then::Destroy, true);
    wait(2);
    // False means the effect is still there. The fade takes the 2 seconds given, so _FadeOut is
    // near 0.5 after one of them and the object is gone after 2.1.
    EXPECT_FALSE(handle->doDestroyResource(2));
    wait(1);
    EXPECT_NEAR(particles->material()->number("_FadeOut"), 0.5f, 0.05f);
    wait(1.1f);
    EXPECT_FALSE(object);
    EXPECT_TRUE(handle->doDestroyResource(1)) << "it has gone";
}

TEST_F(EffectAutoDestroyTest, WhatBelongsToAStageGoesWithIt) {
    const FieldData field;
    ModuleManager::OnBattleStageInit(field);
    // The circle hangs below the holder's own object and goes with the stage. The effect has no
    // such parent, so it survives, and the release also ends the watch that would have destroyed
    // it after about 0.4 seconds.
    const Ref<SceneObject> circle = SceneObject::create("circle", SceneObjectHolder::Instance->tr);
    const Ref<SceneObject> object = effect(false);
    EffectAutoDestroy::Init(object, Then::Destroy);
    ModuleManager::OnBattleStageRelease(SceneType::LoginScene, nullptr);
    EXPECT_FALSE(circle);
    wait(1);
    EXPECT_TRUE(object) << "nobody watches it any longer";
}

} // namespace
} // namespace game
