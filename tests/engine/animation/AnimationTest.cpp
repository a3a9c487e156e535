/*
 * Plays small clips on a figure with an arm and reads the arm's height to see where the animation
 * stands. A test starts a clip, lets the engine run some frames of a thirtieth of a second, and
 * compares the pose, the state's time or the events heard. The clips belong to the fixture, and
 * the animation only refers to them.
 */
#include "engine/animation/Animation.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Raises the arm from one height to another.
std::unique_ptr<AnimationClip> raise(const char* name, float length, float from, float to) {
    auto clip = std::make_unique<AnimationClip>();
    clip->setName(name);
    clip->length = length;
    // The first track moves a bone the figure doesn't have. It must be passed over without
    // disturbing the arm, which the second track moves by its default bone 0.
    clip->bones = {"arm", "missing"};
    clip->times = {{0, length}};
    clip->tracks = {{.bone = 1, .values = {9, 9, 9, 9, 9, 9}}, {.values = {0, from, 0, 0, to, 0}}};
    return clip;
}

// Writes down each event with its number. onHeard lets a test act while the animation is still
// sending.
class Ears : public Component {
public:
    std::string heard;
    std::function<void()> onHeard;
    void onMessage(std::string_view name, const std::any& argument) override {
        heard += std::string(name) + std::to_string(std::any_cast<int32_t>(argument)) + " ";
        if (onHeard) onHeard();
    }
};

// The engine is declared first, because the objects below are created in it and must not outlast
// it. The arm sits two levels under the figure, so bones are found deeper than its direct
// children.
class AnimationTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* figure = SceneObject::create("figure");
    SceneObject* arm = SceneObject::create("arm", SceneObject::create("body", figure));
    Animation* animation = figure->add<Animation>();
    Ears* ears = figure->add<Ears>();
    std::unique_ptr<AnimationClip> walk = raise("walk", 1, 0, 10), hit = raise("hit", 0.5f, 20, 30);

    AnimationTest() {
        animation->add(walk.get());
        animation->add(hit.get());
        engine.frames(1);
    }
    float height() const { return arm->localPosition().y; }
};

TEST_F(AnimationTest, AClipPlayedOnceGoesBackToItsBeginning) {
    AnimationState* state = animation->play("hit");
    // Six frames are 0.2 s of a clip lasting 0.5 s: 0.4 of the way from 20 to 30 is 24.
    engine.frames(6);
    EXPECT_NEAR(height(), 24, 1e-3);
    EXPECT_NEAR(state->normalizedTime(), 0.4, 1e-4);
    engine.frames(10);
    EXPECT_NEAR(height(), 30, 1e-3) << "its last pose stays";
    EXPECT_FALSE(state->playing());
    // The time goes back to 0 at the end, although the arm keeps the last pose.
    EXPECT_EQ(state->time, 0);
}

TEST_F(AnimationTest, OthersPlayUntilTheyAreReplaced) {
    AnimationState* state = animation->play("walk", WrapMode::Loop);
    engine.frames(45);
    EXPECT_NEAR(height(), 5, 1e-2);
    // The normalized time counts whole rounds as well: 45 frames are one and a half.
    EXPECT_NEAR(state->normalizedTime(), 1.5, 1e-4);
    // Playing the clip that already runs returns the same state and doesn't restart it.
    EXPECT_EQ(animation->play("walk", WrapMode::Loop), state);
    EXPECT_NEAR(state->normalizedTime(), 1.5, 1e-4) << "it goes on";

    animation->play("hit", WrapMode::ClampForever);
    EXPECT_FALSE(animation->playing("walk"));
    engine.frames(60);
    EXPECT_NEAR(height(), 30, 1e-3);
    // ClampForever holds the last pose and still counts as playing long after the clip's length.
    EXPECT_TRUE(animation->playing("hit"));
}

TEST_F(AnimationTest, OneClipPassesIntoAnother) {
    // A speed of 0 freezes both clips at their first pose, so the height changes by the fade
    // alone. Its 0.2 s take six frames.
    animation->play("walk", WrapMode::Loop)->speed = 0;
    engine.frames(1);
    animation->play("hit", WrapMode::ClampForever, 0.2f)->speed = 0;
    engine.frames(3);
    EXPECT_NEAR(height(), 10, 1e-3) << "half way from 0 to 20";
    engine.frames(3);
    EXPECT_NEAR(height(), 20, 1e-3);
}

TEST_F(AnimationTest, QueuedOnesFollowWhenNothingPlays) {
    animation->play("hit");
    animation->queue("hit");
    animation->queue("walk", WrapMode::Loop);
    // After 0.67 s the first hit is over and the second runs until 1 s, so 35 frames in all reach
    // the walk.
    engine.frames(20);
    EXPECT_TRUE(animation->playing("hit"));
    engine.frames(15);
    EXPECT_TRUE(animation->playing("walk"));
    animation->queue("hit");
    animation->play("walk");
    // The walk ends after about 30 frames. A hit still in the queue would be playing at this
    // point.
    engine.frames(35);
    EXPECT_FALSE(animation->playing()) << "what was queued went with the clip before";
}

TEST_F(AnimationTest, AMissingClipKeepsTheSameRules) {
    EXPECT_FALSE(animation->has("die1"));
    EXPECT_EQ(animation->length("die1"), 0);
    // Even without a clip there is a state to return. Played once it ends with the next frame, and
    // looped it goes on, so callers need no special case.
    EXPECT_TRUE(animation->play("die1")->playing());
    engine.frames(1);
    EXPECT_FALSE(animation->playing());
    animation->play("idle", WrapMode::Loop);
    engine.frames(10);
    EXPECT_TRUE(animation->playing("idle"));

    animation->play("walk", WrapMode::Loop);
    // Destroys the clip while it is playing. The animation must notice this, and from then on the
    // name has no length.
    walk = nullptr; // its bundle was unloaded
    engine.frames(2);
    EXPECT_EQ(animation->length("walk"), 0);
}

Routine noteEnd(Ref<Animation> animation, std::string& notes, std::string note) {
    // The note is held by value, so the coroutine has its own copy across the wait. The string
    // notes is only referred to and must outlive the routine.
    co_await animation->ended();
    notes += note;
}

// A death, an operation: the game goes on when its animation has ended, whatever ends it.
TEST_F(AnimationTest, WhoeverWaitsForTheEndGoesOn) {
    std::string notes;
    // The waiting routine runs on another object, so it is still there when the figure is
    // destroyed.
    auto* game = SceneObject::create("game")->add<Component>();
    animation->play("hit");
    game->start(noteEnd(animation, notes, "hit "));
    // Fourteen frames are 0.47 s, just short of the clip's 0.5 s; two more pass it.
    engine.frames(14);
    EXPECT_EQ(notes, "");
    engine.frames(2);
    EXPECT_EQ(notes, "hit ");
    animation->play("die1"); // there is no such clip
    game->start(noteEnd(animation, notes, "missing "));
    engine.frames(2);
    animation->play("walk", WrapMode::Loop);
    game->start(noteEnd(animation, notes, "destroyed"));
    engine.frames(60);
    EXPECT_EQ(notes, "hit missing ");
    figure->destroyNow();
    engine.frames(1);
    EXPECT_EQ(notes, "hit missing destroyed");
}

TEST_F(AnimationTest, SendsTheEventsOfItsClips) {
    walk->events = {{0, "step", 0}, {0.5f, "step", 1}, {1, "step", 2}};
    animation->play("walk");
    // Events at the very start and the very end are sent too, and each of them once.
    engine.frames(40);
    EXPECT_EQ(std::exchange(ears->heard, ""), "step0 step1 step2 ");

    walk->events = {{0.1f, "left", 1}, {0.9f, "right", 2}};
    // From 0.8, forty frames lead to 2.13. On the way lie 0.9, 1.1, 1.9 and 2.1, which gives
    // right, left, right, left.
    animation->play("walk", WrapMode::Loop)->time = 0.8;
    engine.frames(40);
    EXPECT_EQ(std::exchange(ears->heard, ""), "right2 left1 right2 left1 ");

    animation->play("walk", WrapMode::Once);
    // Stopping from within the first event must keep back the one at 0.9.
    ears->onHeard = [this] { animation->stop(); };
    engine.frames(40);
    EXPECT_EQ(std::exchange(ears->heard, ""), "left1 ");
    animation->play("walk", WrapMode::Once);
    // The event now destroys the very figure whose animation is sending it, and the frames that
    // follow must run without it.
    ears->onHeard = [this] { figure->destroyNow(); };
    const Ref<SceneObject> gone = figure;
    engine.frames(10);
    EXPECT_FALSE(gone);
}

TEST_F(AnimationTest, BeginsAnewWheneverItIsSwitchedOn) {
    animation->startClip = "walk";
    animation->startMode = WrapMode::Loop;
    figure->setActive(false);
    figure->setActive(true);
    engine.frames(15);
    EXPECT_NEAR(height(), 5, 1e-3);
    figure->setActive(false);
    figure->setActive(true);
    engine.frames(3);
    // Three frames from the start give 1. Had the clip gone on from where it was, the height would
    // be 6.
    EXPECT_NEAR(height(), 1, 1e-3);
}

TEST_F(AnimationTest, KnowsEachKindOfLineBetweenKeys) {
    AnimationClip clip;
    clip.setName("all");
    clip.length = 2;
    clip.bones = {"body", "arm"};
    clip.times = {{0, 1, 2}};
    using Clip = AnimationClip;
    const float half = std::sqrt(0.5f);
    // The cubic track has nine numbers to a key: incoming tangent, value and outgoing tangent. The
    // first key's outgoing tangent is 4 along x.
    clip.tracks = {
        {.property = Clip::Property::Scale, .line = Clip::Line::Steps, .values = {1, 1, 1, 2, 2, 2, 3, 3, 3}},
        // a quarter turn about y, whose second key is written the other way round
        {.property = Clip::Property::Rotation, .values = {0, 0, 0, 1, 0, -half, 0, -half, 0, 0, 0, 1}},
        {.bone = 1, .line = Clip::Line::Cubic, .values = {0, 0, 0, 0, 0, 0, 4, 0, 0, 0, 0, 0, 1, 0,
                                                          0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0}}};
    animation->add(&clip);
    AnimationState* state = animation->play("all", WrapMode::ClampForever);
    state->time = 0.5;
    // Applies the pose at the time just set, without waiting for a frame.
    animation->sample();
    const SceneObject* body = arm->parent();
    // Steps hold the first key's value until the next key is reached.
    EXPECT_EQ(body->localScale().x, 1);
    // A quaternion and its negative are the same turn, so the blend must take the shorter way to
    // get half of 90 degrees.
    EXPECT_NEAR(body->localRotation().eulerAngles().y, 45, 0.1);
    // The value is 0.5 from the two keys plus 4 / 8 from the tangent.
    EXPECT_NEAR(arm->localPosition().x, 1, 1e-4) << "half way, and an eighth of the first tangent";
}

} // namespace
} // namespace game
