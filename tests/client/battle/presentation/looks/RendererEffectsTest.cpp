/*
 * Checks how effects that animate material values are laid over a renderer and taken off again.
 * Play() adds an effect to the target, Tick() moves its time on and shows the values of the most
 * important ones, and stop() removes it, after which the material's own values return. Some
 * effects exchange the material or add one; those copies come from the pool, so nothing of an
 * earlier use may stick to them. Keywords and alpha have to stay right on the worn material and on
 * the one put aside.
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/character/RendererGroup.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "tests/support/Finish.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// The order of the members matters: the engine comes first because the body is created in its
// scene, and the target comes last so that it goes before the skin and the renderer it works on.
// The constructor dresses the body before it makes the target, and 1 and 0.5 are the values that
// have to come back after each effect.
class RendererEffectsTest : public testing::Test {
protected:
    RendererEffectsTest() {
        skin.set("_Glow", 1.0f);
        skin.set("_Heat", 0.5f);
        body.materials = {&skin};
        target =
            std::make_unique<RendererEffectTarget>(body, RendererEffectProperties{{"_Glow", "_Heat"}, {}});
    }

    // Builds an effect from the lines of its template text. The name is the one that stop() is
    // later asked for.
    static std::unique_ptr<RendererEffect> effect(const char* name, const std::string& fields) {
        auto made = std::make_unique<RendererEffect>();
        made->set("effect:\n" + fields);
        made->setName(name);
        return made;
    }
    float glow() const { return body.material()->number("_Glow"); }
    float heat() const { return body.material()->number("_Heat"); }

    TestEngine engine;
    Material skin;
    MeshRenderer& body = *SceneObject::create("body")->add<MeshRenderer>();
    std::unique_ptr<RendererEffectTarget> target;
};

TEST_F(RendererEffectsTest, TheMostImportantOneIsSeen) {
    const auto flash =
        effect("flash", "  priority 2\n  anims propName _Glow, value0 10, value1 20, time 1\n");
    const auto warm = effect("warm",
                             "  priority 1\n  style Loop\n"
                             "  anims propName _Heat, value0 0, value1 8, time 4\n");
    target->Play(*flash, "");
    EXPECT_EQ(glow(), 10) << "at once";
    // The effect writes to the body's own copy; the skin that other renderers share keeps its 1.
    EXPECT_EQ(skin.number("_Glow"), 1) << "others have it, too";
    target->Tick(0.5f);
    EXPECT_EQ(glow(), 15);
    target->Play(*warm, "");
    // Flash had run for 0.5 seconds. Beginning anew, it is at 15 after the next half second; going
    // on, it would have been at its end.
    target->Play(*flash, ""); // begins anew
    target->Tick(0.5f);
    EXPECT_EQ(glow(), 15);
    // Warm has the lower priority and is not seen while flash runs.
    EXPECT_EQ(heat(), 0.5f);
    target->Tick(0.5f);
    EXPECT_EQ(glow(), 1);
    // Warm's time has passed unseen, too: after two ticks of 0.5 it is at 1 of 4 seconds, so 8 * 1
    // / 4 = 2.
    EXPECT_EQ(heat(), 2);
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(target->Tick(1));
    // Three more seconds make 4, where the loop is back at its beginning.
    EXPECT_EQ(heat(), 0);
    target->stop("", "");
    // The tick after the stop brings back the old value, and the one after that reports that
    // nothing is left to do.
    target->Tick(0);
    EXPECT_EQ(heat(), 0.5f);
    EXPECT_FALSE(target->Tick(0));
}

TEST_F(RendererEffectsTest, ColourMaterialsThatNobodyWears) {
    skin.set("_Tint", Color(0, 0, 0, 1));
    const auto blush = effect("blush",
                              "  anims propName _Glow, value0 10, value1 20, time 1\n"
                              "  colors propName _Tint, color0 0 0 0 1, color1 1 0 0 1, time 2\n");
    Material other;
    // Here the materials are given directly, without a target. At 1 of 2 seconds red is halfway,
    // 0.5. The empty reference is passed over, and a material that has no such colour does not get
    // one.
    blush->setValue(1, {Ref(&skin), Ref(&other), Ref<Material>()});
    EXPECT_EQ(skin.color("_Tint"), Color(0.5f, 0, 0, 1));
    // The effect's _Glow would be 20 at this time, but the body still shows 1.
    EXPECT_EQ(glow(), 1);
    EXPECT_FALSE(other.has("_Tint"));
}

// Who thaws is no longer blue, also while he burns.
TEST_F(RendererEffectsTest, LeaveNothingBelowThoseThatGoOn) {
    const auto frost = effect("frost", "  style Clamp\n  anims propName _Heat, value0 8, value1 8\n");
    const auto fire = effect("fire", "  style Loop\n  anims propName _Glow, value0 3, value1 3\n");
    const auto faint =
        effect("faint", "  priority -1\n  style Clamp\n  anims propName _Heat, value0 5, value1 5\n");
    target->Play(*frost, "");
    target->Play(*fire, "");
    target->Play(*faint, ""); // not before the others have ended
    // Frost and fire have the same priority and are seen together, each with its own property.
    // Faint would set 5 and has to wait.
    EXPECT_EQ(heat(), 8);
    target->stop("frost", "");
    target->Tick(0.1f);
    // Heat goes back to the skin's 0.5, not to the 5 of faint, because fire still runs and
    // outranks it. Only when fire has stopped, too, does the 5 show.
    EXPECT_EQ(heat(), 0.5f);
    EXPECT_EQ(glow(), 3);
    target->stop("fire", "");
    target->Tick(0.1f);
    EXPECT_EQ(glow(), 1);
    EXPECT_EQ(heat(), 5);
}

TEST_F(RendererEffectsTest, LendsOtherMaterialsAndTakesThemBack) {
    finish(engine, ModuleManager::AddModule<BattleResourcePool>());
    Material stone;
    stone.set("_Glow", 7.0f);
    // Remembered before anything plays, to tell later whether the body wears its own material
    // again and not just an equal one.
    const Material* const own = body.material();
    for (const auto mode : {RendererEffect::MaterialMode::Change, RendererEffect::MaterialMode::Add}) {
        const auto turned = effect("stone", "  anims propName _Glow, value0 3, value1 3, time 1\n");
        turned->materialInfo.materialMode = mode;
        turned->materialInfo.targetMat = &stone;
        const bool adds = mode == RendererEffect::MaterialMode::Add;
        target->Play(*turned, "_COLD");
        // Change puts the copy in place of the own material, so there is still one. Add lays it
        // behind the own one, which makes two.
        ASSERT_EQ(body.materials.size(), adds ? 2u : 1u);
        EXPECT_EQ(body.materials.back()->number("_Glow"), 3);
        EXPECT_EQ(body.material() == own, adds);
        EXPECT_TRUE(stone.keywords.contains("_COLD"));
        // Two seconds are past the effect's time of 1, so it ends by itself and the copy goes back
        // to the pool.
        target->Tick(2);
        EXPECT_EQ(body.materials.size(), 1u);
        EXPECT_EQ(body.material(), own);
        EXPECT_EQ(glow(), 1);
        // The second round finds the copy that the first one returned, so the pool still holds one
        // and not two.
        EXPECT_EQ(BattleResourcePool::GetPooledCount().materials, 1) << "the same copy each time";
        target->stop("stone", "_COLD");
    }
}

TEST_F(RendererEffectsTest, LeaveWhoeverHasVanishedUnseen) {
    finish(engine, ModuleManager::AddModule<BattleResourcePool>());
    Material stone;
    const auto turned = effect("stone", "  anims propName _Glow, time 1\n");
    turned->materialInfo.materialMode = RendererEffect::MaterialMode::Change;
    turned->materialInfo.targetMat = &stone;
    // A material without _Alpha counts as fully visible.
    const auto alpha = [&] { return body.material()->has("_Alpha") ? body.material()->number("_Alpha") : 1; };
    RendererGroup figure;
    figure.Refresh(*body.object());
    target->Play(*turned, "");
    // The alpha is set while the stone is worn. When the own skin returns at the tick below, it
    // must be invisible as well, or the figure would appear again.
    figure.SetAlpha(0);
    EXPECT_EQ(alpha(), 0);
    target->Tick(2);
    EXPECT_EQ(alpha(), 0) << "his own skin is back";
    figure.SetAlpha(1);
    target->Play(*turned, "");
    // The pooled copy was last worn at alpha 0 and has to take on the present 1.
    EXPECT_EQ(alpha(), 1) << "the next one gets the same stone";
    // The target belongs to the fixture and would outlive the stone and the effect, which are
    // local to this test, so it has to go first.
    target.reset();
}

TEST_F(RendererEffectsTest, GoTheirWayByTheirStyle) {
    using enum EaseValue::Style;
    struct Case {
        EaseValue::Style style;
        float time, elapsed, value;
    };
    // Without values of its own an animation goes from 0 to 1. Loop at 3 of 2 seconds is halfway
    // through its second round. PingPong with time 1 is on its way back at 1.25, so 0.75; with
    // time 0.5 it is halfway forth again at 1.25. A time of 0 is at its end at once and must not
    // lead to a division.
    const Case cases[] = {{Once, 2, 1, 0.5f},
                          {Clamp, 2, 9, 1},
                          {Loop, 2, 3, 0.5f},
                          {PingPong, 1, 0.25f, 0.25f},
                          {PingPong, 1, 1.25f, 0.75f},
                          {PingPong, 0.5f, 0.75f, 0.5f},
                          {PingPong, 0.5f, 1.25f, 0.5f},
                          {Once, 0, 0, 1}};
    for (const auto& [style, time, elapsed, value] : cases) {
        RendererEffect some;
        some.style = style;
        EXPECT_FLOAT_EQ(some.evaluateFloat({.propName = "", .time = time}, elapsed), value)
            << toText(style) << ' ' << time << ' ' << elapsed;
    }
}

TEST_F(RendererEffectsTest, AKeywordGoesWithItsEffectAlsoFromWhatIsPutAside) {
    finish(engine, ModuleManager::AddModule<BattleResourcePool>());
    Material ice;
    const auto chosen = effect("chosen", "  style Clamp\n");
    const auto frozen = effect("frozen", "  style Clamp\n");
    frozen->materialInfo.materialMode = RendererEffect::MaterialMode::Change;
    frozen->materialInfo.targetMat = &ice;
    target->Play(*chosen, "_LIT");
    // Held on to by reference, because body.material() gives the ice as soon as the body is
    // frozen.
    const Material& own = *body.material();
    EXPECT_TRUE(own.keywords.contains("_LIT"));
    target->Play(*frozen, "");
    // The own material is put aside at this moment, and the keyword must be taken from it all the
    // same.
    target->stop("chosen", "_LIT");
    EXPECT_FALSE(own.keywords.contains("_LIT"));
    // This time the keyword comes while the ice is worn. The copy of the ice then goes back to the
    // pool and must not carry the keyword to its next user.
    target->Play(*chosen, "_LIT"); // while he is frozen
    target->stop("", "");
    target->Tick(0);
    target->Play(*frozen, "");
    EXPECT_FALSE(body.material()->keywords.contains("_LIT")) << "the next one gets the same ice";
    target.reset();
}

// These are the effects that the game asks for by name.
TEST_F(RendererEffectsTest, ComeByTheirNames) {
    Folders::program = sampleDataDir().parent_path();
    finish(engine, ModuleManager::AddModule<RendererEffectManager>());
    for (const char* const name :
         {"hit", "dead", "revive", "selected", "deactivated", "ice", "stone", "burning"}) {
        EXPECT_TRUE(RendererEffectManager::Instance->load(name)) << name;
    }
    // Names are told apart by upper and lower case.
    EXPECT_FALSE(RendererEffectManager::Instance->load("Hit"));
    // Black is the colour that every effect played below has to leave behind.
    skin.set("_RimColor", Color{0, 0, 0, 1});
    MeshRenderer& other = *SceneObject::create("other")->add<MeshRenderer>();
    other.materials = {&skin};
    auto group = RendererEffectManager::CreateGroup(*other.object());
    RendererEffectManager::play(group.get(), "hit");
    // An unknown name is passed over and does not disturb the hit that is running.
    RendererEffectManager::play(group.get(), "nothing");
    EXPECT_GT(other.material()->color("_RimColor").r, 0.9f);
    engine.frames(15);
    EXPECT_EQ(other.material()->color("_RimColor"), Color(0, 0, 0, 1));
    RendererEffectManager::play(group.get(), "selected");
    // Giving up the group ends the effect that still runs in it.
    group = nullptr;
    engine.frames(2);
    EXPECT_EQ(other.material()->color("_RimColor"), Color(0, 0, 0, 1));
}

} // namespace
} // namespace game
