/*
 * Tests a watcher that calls back when a clip has ended, and a controller that plays a clip each
 * time its object is shown. Both act on the Animation of one figure with two clips of one second,
 * 30 frames each. Callbacks append to a string, so a missing, doubled or misplaced call shows in
 * the text.
 */
#include "client/battle/presentation/character/AnimationCallback.h"

#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/character/AnimationController.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class AnimationCallbackTest : public testing::Test {
protected:
    TestEngine engine;
    AnimationClip clip;
    SceneObject* const figure = SceneObject::create("figure");
    Animation& ani = *figure->add<Animation>();
    AnimationCallback& watch = *figure->add<AnimationCallback>();
    std::string told;

    void SetUp() override {
        clip.length = 1;
        for (const char* const name : {"Bow", "Stand_1"}) ani.add(&clip, name);
    }
    void play(const char* name, float speed = 1) {
        ani.play("Bow")->speed = speed;
        watch.Set(ani, "Bow", [this, name] { told += name; });
    }
};

TEST_F(AnimationCallbackTest, TellsOfTheEndOfAClipOnce) {
    play("first ");
    engine.frames(10);
    // Replaces the first watch and starts the clip anew. After 10 + 25 = 35 frames the first run
    // would have been over, yet nothing may have been told.
    play("second ");
    engine.frames(25);
    EXPECT_EQ(told, "");
    engine.frames(60);
    EXPECT_EQ(std::exchange(told, ""), "second ");
    play("third ");
    watch.Stop();
    watch.Set(ani, "Nowhere", [this] { told += "nothing"; });
    engine.frames(60);
    EXPECT_EQ(told, "");

    // Whoever is told may watch the next one.
    ani.play("Bow");
    // The callback sets a new watch on the very object that is calling it, and that new watch must
    // survive the call.
    watch.Set(ani, "Bow", [this] { play("next "); });
    engine.frames(60);
    EXPECT_EQ(std::exchange(told, ""), "next ");
    // At speed 0 the clip would not reach its end, so the callback comes at once.
    play("held ", 0);
    EXPECT_EQ(std::exchange(told, ""), "held ");

    watch.userInvoke(0.5f, [this] { told += "too early "; });
    // Takes the place of the call that was due after half a second.
    watch.userInvoke(1, [this] { told += "in time"; });
    engine.frames(35);
    EXPECT_EQ(told, "in time");
}

TEST_F(AnimationCallbackTest, AControllerPlaysWheneverItIsShown) {
    SceneObject* const sign = SceneObject::create("sign", figure);
    auto* const controller = sign->add<AnimationController>();
    controller->clip = "Bow";
    // The second round shows that the controller plays at every showing. When its clip is over,
    // the figure goes back to Stand_1.
    for (int i = 0; i < 2; ++i) {
        sign->setActive(false);
        EXPECT_FALSE(ani.playing("Bow"));
        sign->setActive(true);
        EXPECT_TRUE(ani.playing("Bow"));
        engine.frames(35);
        EXPECT_TRUE(ani.playing("Stand_1"));
    }
}

} // namespace
} // namespace game
