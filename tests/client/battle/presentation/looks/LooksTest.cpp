/*
 * Checks things that change how cameras, materials and weapons look. Each test puts the component
 * in question on a scene object, lets frames pass or sends it a message, and reads the camera's
 * effects or the material's numbers afterwards. Tests that need a module first run its loading to
 * the end with finish().
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/looks/DissolveFadeEffect.h"
#include "client/battle/presentation/looks/MaterialAnimations.h"
#include "client/battle/presentation/looks/WeaponEffectData.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/platform/PostEffectCtrl.h"
#include "engine/scene/Renderer.h"
#include "tests/support/Finish.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class LooksTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* const thing = SceneObject::create("thing");
};

TEST_F(LooksTest, EffectsOfCamerasComeBackAsTheyWere) {
    finish(engine, ModuleManager::AddModule<PostEffectCtrlManager>());
    auto* const camera = thing->add<Camera>();
    auto* const element = thing->add<PostEffectCtrlElement>();
    using enum PostEffectCtrlElement::PostEffect;
    element->postEffects = {bloom, blur};
    camera->effects.bloom = true;
    PostEffectCtrlManager::EnableControl(false);
    // Switching off twice must not overwrite what was remembered the first time, or bloom would
    // come back as off.
    PostEffectCtrlManager::EnableControl(false);
    EXPECT_FALSE(camera->effects.any());
    PostEffectCtrlManager::EnableControl(true);
    EXPECT_TRUE(camera->effects.bloom);
    // The element controls blur, too, but blur was off before, and switching on again restores the
    // old state instead of turning everything on.
    EXPECT_FALSE(camera->effects.blur);
    element->setEnabled(false);
    PostEffectCtrlManager::EnableControl(false);
    EXPECT_TRUE(camera->effects.bloom) << "nobody asks it";
}

TEST_F(LooksTest, ThingsDissolve) {
    auto* const renderer = thing->add<MeshRenderer>();
    Material wood;
    renderer->materials = {&wood};
    auto* const effect = SceneObject::create("effect")->add<DissolveFadeEffect>();
    // The empty entry must be passed over without harm to the others.
    effect->dissolveTargets = {thing, nullptr};
    effect->object()->send("Dissolve_Play");
    engine.frames(30);
    EXPECT_NEAR(renderer->material()->number("_Dissolved"), 0.5f, 0.05f);
    // Together these are 70 frames, more than a whole run. The value stops at exactly 1 and does
    // not run past it.
    engine.frames(40);
    EXPECT_EQ(renderer->material()->number("_Dissolved"), 1);
    effect->object()->send("Dissolve_SetToStart");
    EXPECT_EQ(renderer->material()->number("_Dissolved"), 0);
}

TEST_F(LooksTest, PicturesRunOverMaterials) {
    Material water;
    auto* const flow = thing->add<TextureUVAni>();
    flow->mtl = &water;
    flow->uOffset = 0.5f;
    flow->vSpeed = 40300; // as after hours
    auto* const shine = thing->add<RimAlphaPow>();
    shine->mtl = &water;
    shine->rimCv = Curve::Parse("0 0, 1 4");
    engine.frames(3);
    const double now = FrameLoop::time();
    EXPECT_FLOAT_EQ(water.texture().offset.x, 0.5f);
    // The offset is wrapped at 1024 so that a float still has fine steps left. After 0.1 seconds,
    // for example, 40300 * 0.1 = 4030, and 4030 - 3 * 1024 = 958.
    EXPECT_NEAR(water.texture().offset.y, std::fmod(40300 * now, 1024), 0.001);
    // The curve rises from 0 to 4 within a second and starts over, so only the fraction of the
    // time counts: at 2.25 seconds the value is 1.
    EXPECT_NEAR(water.number("_Rimpow"), 4 * (now - std::trunc(now)), 0.001f);
}

TEST_F(LooksTest, StrongWeaponsGlow) {
    Folders::program = sampleDataDir().parent_path();
    finish(engine, ModuleManager::AddModule<BattleResourcePool>());
    WeaponEffectData data;
    // The strengths are out of order on purpose of the check: for 7 both 5 and 7 are reached, and
    // the higher one has to win although it comes last. For 4 none is reached.
    data.weaponEffects = {{5, ResourcePath("Effect/Glow")},
                          {10, ResourcePath("Effect/Flames")},
                          {7, ResourcePath("Effect/Frost")}};
    const auto glowOf = [&](uint8_t strengthen) {
        const Pooled lent = data.GetHighestStrengthenWeaponEffect(strengthen);
        return lent ? lent->get<BattleResource>()->Key.path() : "";
    };
    EXPECT_EQ(glowOf(7), "Effect/Frost");
    EXPECT_EQ(glowOf(4), "");
    // Each effect that the shared data names must be one that the pool can lend.
    for (const auto& each : WeaponEffectData::Instance().weaponEffects) {
        EXPECT_TRUE(BattleResourcePool::getAvailableInstance(each.weaponEffectPath, 1));
    }
}

} // namespace
} // namespace game
