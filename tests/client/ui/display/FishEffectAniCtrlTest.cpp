/*
 * Runs a pond's effects on simulated time and checks that one shows at a time, with a pause
 * between them and no effect twice in a row.
 */
#include "client/ui/display/FishEffectAniCtrl.h"

#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(FishEffectAniCtrl, PlaysOneEffectAfterTheOther) {
    TestEngine engine;
    AnimationClip leap;
    leap.length = 1;
    auto* control = SceneObject::create("pond")->add<FishEffectAniCtrl>();
    for (int i = 0; i < 3; ++i) {
        SceneObject* effect = SceneObject::create(std::to_string(i), control->object());
        effect->add<Animation>()->add(&leap, "leap");
        effect->setActive(false);
        control->effectList.push_back(effect);
    }
    const auto shown = [&] {
        std::string names;
        // Each name is a single character, so the length of the text is the number of effects on
        // show.
        for (const auto& each : control->effectList) names += each->active() ? each->name : "";
        return names;
    };
    engine.frames(1);
    std::string before = shown();
    EXPECT_EQ(before.size(), 1);
    for (int i = 0; i < 5; ++i) {
        EXPECT_TRUE(engine.until([&] { return shown().empty(); }, 1.2f));
        EXPECT_FALSE(engine.until([&] { return !shown().empty(); }, 0.9f)); // the shortest pause is 1 s
        // 0.9 s of the pause have already passed here, so it may last up to 3.2 s in all.
        EXPECT_TRUE(engine.until([&] { return !shown().empty(); }, 2.3f));
        EXPECT_NE(shown(), before);
        before = shown();
    }
    // The loop ends with an effect on show, so this has to hide it without waiting for its clip to
    // end.
    control->playEffects = false;
    engine.frames(1);
    EXPECT_EQ(shown(), "");
}

} // namespace
} // namespace game
