/*
 * Checks the pool that lends copies of effects and materials and takes them back. A Pooled stands
 * for one loan: it turns empty once the copy has gone back, even if the same object is lent again.
 * The tests follow copies through their life, from being lent, changed and returned to being
 * cleared by stage, by memory or by age, and parked() tells how many lie unused. The pool module
 * has to be loaded before anything is lent, which the fixture does, and without it nothing comes.
 */
#include "client/battle/presentation/pools/BattleResourcePool.h"

#include <gmock/gmock.h>

#include "client/app/loading/SceneType.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/effects/EffectData.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/presentation/pools/DefaultResourceCreator.h"
#include "client/battle/presentation/pools/PoolingEffect.h"
#include "core/log/Logger.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using Pool = BattleResourcePool;

class BattleResourcePoolTest : public testing::Test {
protected:
    // The template has a child of its own so that the tests of detail can see how parts of an
    // effect are treated.
    BattleResourcePoolTest() {
        finish(engine, ModuleManager::AddModule<Pool>());
        Templates::addFile("Effect/Tested",
                           "Tested: Particles\n"
                           "  startSize 2 2 2\n"
                           "  startSpeed 3\n"
                           "  maxCount 9\n"
                           "  #3Glow: Particles\n"
                           "    maxCount 3\n");
    }
    // The level is shared by all tests, and one of them changes it.
    ~BattleResourcePoolTest() override { Pool::SetEffectLOD(2); }

    static int32_t parked() { return Pool::GetPooledCount().totalObj; }
    static Pooled lend() { return Pool::getAvailableInstance(path, 1); }

    TestEngine engine;
    inline static const ResourcePath path{"Effect/Tested"};
};

TEST_F(BattleResourcePoolTest, LendsEachCopyAsItWasMade) {
    Pooled lent = lend();
    SceneObject* const object = lent;
    auto* const particles = object->get<Particles>();
    object->setPosition({1, 2, 3});
    object->setLocalRotation(Quaternion::Euler({0, 90, 0}));
    object->setLocalScale({4, 4, 4});
    particles->startSize = {9, 9, 9};
    particles->startSpeed = 9;
    Pool::poolResource(lent);
    EXPECT_FALSE(object->active());

    // The very same object comes back, so everything changed above must have been undone: place,
    // rotation, scale and the particles' own values.
    const Pooled next = Pool::getAvailableInstance(path, Vector3(5, 0, 0));
    ASSERT_EQ(next, object);
    EXPECT_TRUE(object->active());
    EXPECT_EQ(object->position(), Vector3(5, 0, 0));
    EXPECT_EQ(object->localRotation(), Quaternion());
    EXPECT_EQ(object->localScale(), Vector3::one);
    EXPECT_EQ(particles->startSize, Vector3(2, 2, 2));
    EXPECT_EQ(particles->startSpeed, 3);
}

TEST_F(BattleResourcePoolTest, TakesBackWhatSomebodyHasOnlyOnce) {
    const Pooled old = lend();
    SceneObject* const object = old;
    Pool::poolResource(object);
    // The second return must do nothing. Otherwise the object would be parked twice and lent to
    // two users at once, which the comparison of first and second would show.
    Pool::poolResource(object);
    EXPECT_EQ(parked(), 1);
    const Pooled first = lend(), second = lend();
    EXPECT_NE(first.get(), second.get());
    // One of the new loans is of the same object, but this loan ended when the object was
    // returned.
    EXPECT_FALSE(old);
    Pooled stale = old;
    // An outdated loan must not take the copy away from the one who has it now.
    Pool::poolResource(stale);
    EXPECT_TRUE(first && second);
}

TEST_F(BattleResourcePoolTest, KeepsNoMoreThanTheSettingsSay) {
    std::vector<Pooled> lent(13);
    for (Pooled& each : lent) each = lend();
    for (Pooled& each : lent) Pool::poolResource(each);
    // Of the 13 that come back 11 are kept and the other two are not.
    EXPECT_EQ(parked(), 11);
    // What is already parked counts: 11 are more than 3, so none is made.
    Pool::reserve(path, 3, false);
    EXPECT_EQ(parked(), 11);
    // One is added to the 11. Reserving may go beyond the number at which returned copies are no
    // longer kept.
    finish(engine, Pool::reserveAsync(path, 12, false));
    EXPECT_EQ(parked(), 12);
}

TEST_F(BattleResourcePoolTest, TakesItsOwnOutOfWhatComesBack) {
    const Ref<SceneObject> frame = SceneObject::create("frame");
    const Pooled inner = Pool::getAvailableInstance(path, frame);
    // A second copy hangs on the first one, which hangs on a frame that is not from the pool.
    EXPECT_TRUE(Pool::getAvailableInstance(path, inner));
    // The frame is destroyed by the next frame, but both copies are taken out beforehand and
    // parked separately.
    Pool::poolResource(frame);
    engine.frames(1);
    EXPECT_FALSE(frame);
    EXPECT_EQ(parked(), 2) << "nobody gets a thing that carries another one's";
    const Ref<SceneObject> stranger = SceneObject::create("stranger");
    Pool::poolResource(stranger);
    engine.frames(1);
    EXPECT_FALSE(stranger);
}

TEST_F(BattleResourcePoolTest, NothingComesOfNothing) {
    EXPECT_FALSE(Pool::getAvailableInstance(ResourcePath(), 1));
    EXPECT_FALSE(Pool::getAvailableInstance(ResourcePath("Effect/Nowhere"), 1));
    EXPECT_FALSE(Pool::allocTargetCircle("boss"));
    // Without the module a request is answered with nothing, too.
    ModuleManager::Release();
    EXPECT_FALSE(lend());
}

// --- Stages and memory ---

class Marker : public DefaultResourceCreator {
    SceneObject* Create(const ResourcePath& path, SceneObject* parent) override {
        SceneObject* const made = DefaultResourceCreator::Create(path, parent);
        made->add<PoolingEffect>()->lifeTime = 0;
        return made;
    }
};

TEST_F(BattleResourcePoolTest, AStageTakesItsCopiesAlong) {
    const ResourcePath hero("Effect/Tested.prefab");
    Pool& pool = *Pool::Instance;
    const int32_t before = BattleResource::GetTotalResourceCount();
    Pool::reserve(path, 2, false);
    // Although they lead to the same template, the two paths have separate containers. This one is
    // told to stay when the stage goes.
    pool.SetClearOnBattleStageRelease(hero, false, std::make_shared<Marker>());
    Pool::reserve(hero, 1, false);
    Pooled lent = lend();
    pool.OnBattleStageRelease(SceneType::Battle, nullptr);
    // The one left is the reserved copy under hero; the container of the other path has gone along
    // with its parked copy.
    EXPECT_EQ(parked(), 1);
    EXPECT_FALSE(pool.HasContainer(path));

    // It makes a container that does not know how such copies are made, until somebody tells.
    Pool::poolResource(lent);
    pool.OfferCreator(path, std::make_shared<Marker>());
    // The copy just returned was made without a PoolingEffect, so the one lent here must come from
    // the creator that was offered.
    EXPECT_TRUE(lend()->get<PoolingEffect>());
    pool.OnLowMemory();
    EXPECT_EQ(Pool::GetPooledCount().ToString(), "c:0 to:0 mat:0");
    engine.frames(1);
    // The copy lent in the line with the PoolingEffect was not returned, so clearing the pool does
    // not reach it.
    EXPECT_EQ(BattleResource::GetTotalResourceCount(), before + 1) << "somebody has one";
}

TEST_F(BattleResourcePoolTest, WhatNobodyWantsGoes) {
    Pooled lent = lend();
    Pool::poolResource(lent);
    engine.wait(2);
    const LogCapture log(Logger::levelInfo);
    Pool::Instance->ClearResourcesByMaxDuration(3);
    EXPECT_EQ(parked(), 1);
    Pool::Instance->ClearResourcesByMaxDuration(1);
    // The second call finds nothing left and must not log the path again.
    Pool::Instance->ClearResourcesByMaxDuration(1);
    EXPECT_EQ(parked(), 0);
    EXPECT_THAT(log.lines(), testing::ElementsAre("Effect/Tested Cleared"));
}

TEST_F(BattleResourcePoolTest, ACopyThatIsNotWantedAnyMoreStays) {
    for (const bool canceled : {false, true}) {
        // In the first round the copy is found and returned. In the second the request is
        // canceled: nothing is handed out, returning nothing is harmless, and the copy is still
        // parked.
        Pooled found = finish(
            engine, Pool::getAvailableInstanceAsync({.isCanceled = [=] { return canceled; }}, path, 1));
        EXPECT_EQ(!found, canceled);
        Pool::poolResource(found);
        EXPECT_EQ(parked(), 1);
    }
    const Pooled only = finish(engine, Pool::getAvailableInstanceAsync({}, path, 3));
    EXPECT_TRUE(only && parked() == 0) << "more are made when none is free";
}

TEST_F(BattleResourcePoolTest, AnEffectWithATimeOfItsOwnComesBack) {
    Templates::addFile("Effect/Timed", "Timed: PoolingEffect, Particles\n  lifeTime 1\n");
    const ResourcePath timed("Effect/Timed");
    Pooled first = Pool::getAvailableInstance(timed, 1);
    engine.wait(0.7f);
    // Returned after 0.7 of its 1 second. The next loan has to begin with a full second.
    Pool::poolResource(first);
    const Pooled next = Pool::getAvailableInstance(timed, 1);
    PoolingEffect::changeTimeScale(2);
    engine.wait(0.4f);
    // At double speed 0.4 seconds count as 0.8, so the new loan still has time. Another 0.2 make
    // it 1.2, and it ends.
    EXPECT_TRUE(next) << "the first one's time has ended with it";
    engine.wait(0.2f);
    EXPECT_FALSE(next);
}

// --- How rich effects are ---

TEST_F(BattleResourcePoolTest, EffectsAreAsRichAsTheGraphics) {
    EffectData data;
    data.eff = path;
    Pooled back = Pool::getAvailableInstance(data, {});
    SceneObject* const object = back;
    // The copy is parked before the level changes, so the new level has to reach copies that
    // nobody uses, without switching them on.
    Pool::poolResource(back);
    const Particles& particles = *object->get<Particles>();
    const Particles& glow = *object->find("#3Glow")->get<Particles>();
    struct Case {
        int32_t level, count, glowCount;
        bool glows;
    };
    // The levels go down and up, so the counts must come from the template's 9 and 3 and not from
    // the last ones: after level 0 has left 2 and 1, level 3 has 9 and 3 again. Even at the lowest
    // level one particle remains. The glow itself is on at level 3 alone.
    for (const auto& [level, count, glowCount, glows] :
         {Case{2, 4, 1, false}, Case{0, 2, 1, false}, Case{3, 9, 3, true}, Case{1, 2, 1, false}}) {
        Pool::SetEffectLOD(level);
        EXPECT_EQ(particles.maxCount, count) << level;
        EXPECT_EQ(glow.maxCount, glowCount) << level;
        EXPECT_EQ(glow.object()->activeSelf(), glows) << level;
        EXPECT_FALSE(object->activeSelf()) << "nobody has it";
    }
}

// --- Materials ---

TEST_F(BattleResourcePoolTest, LendsCopiesOfMaterials) {
    MaterialPool& materials = Pool::Instance->materials;
    Material gold;
    auto copy = materials.getAvailableMaterialBySrc(&gold);
    const Material* const first = copy.get();
    EXPECT_NE(first, &gold);
    // The copy is returned under the material it was made from, which is how the next request for
    // gold finds it.
    materials.releaseAvailableMaterialBySrc(&gold, std::move(copy));
    EXPECT_EQ(materials.count(), 1);
    EXPECT_EQ(materials.getAvailableMaterialBySrc(&gold).get(), first);
    // Neither a missing source nor an empty path leads to a copy.
    EXPECT_EQ(materials.getAvailableMaterialBySrc(nullptr), nullptr);
    EXPECT_EQ(materials.getMaterial(MaterialPath()), nullptr);
}

} // namespace
} // namespace game
