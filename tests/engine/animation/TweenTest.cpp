/*
 * Runs tweens on scene objects for a counted number of frames, 30 to the second, and checks where
 * the objects are and whether onEnd was called. A tween is held by a Ref that empties once the
 * tween is over, whether it ran out, was finished or lost its target. Expectations often come one
 * frame later than the length asks for, so that rounding of the summed frame times does not
 * matter.
 */
#include "engine/animation/Tween.h"

#include <gtest/gtest.h>

#include "tests/support/TestEngine.h"

namespace game {
namespace {

class TweenTest : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* card = SceneObject::create("card");
    int ended = 0;

    // Linear, so that expected values are plain shares of the way. The count in ended tells a
    // tween that came to its end from one that was broken off.
    TweenStyle straight(float delay = 0) {
        return {.ease = Ease::Linear, .delay = delay, .onEnd = [this] { ++ended; }};
    }
};

TEST_F(TweenTest, MovesFromWhatIsThereWhenItsDelayIsOver) {
    const Ref<Tween> tween = Tween::move(card, {10, 0, 0}, 1, straight(0.5f));
    // Moved after the tween was made but during its delay: the start must be read when the delay
    // is over. Half of the way from 2 to 10 is then 6; a start of 0 would give 5.
    card->setLocalPosition({2, 0, 0});
    engine.frames(15);
    EXPECT_NEAR(card->localPosition().x, 2, 1e-4);
    engine.frames(15);
    EXPECT_NEAR(card->localPosition().x, 6, 1e-3);
    engine.frames(16);
    EXPECT_TRUE(card->localPosition().Equals({10, 0, 0}));
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(tween);
}

TEST_F(TweenTest, GoesOnWhileItsTargetIsInactiveAndEndsWithIt) {
    Tween::scale(card, {3, 3, 3}, 0.5f, straight());
    // An inactive target does not halt its tween, but a destroyed one ends it without a call of
    // onEnd, so the count stays at 1 below.
    card->setActive(false);
    engine.frames(16);
    EXPECT_EQ(card->localScale(), Vector3(3, 3, 3));
    EXPECT_EQ(ended, 1);

    const Ref<Tween> other = Tween::move(card, {10, 0, 0}, 1, straight());
    engine.frames(1);
    card->destroy();
    engine.frames(40);
    EXPECT_FALSE(other);
    EXPECT_EQ(ended, 1);
}

TEST_F(TweenTest, CanBeStoppedOrBroughtToItsEnd) {
    SceneObject* other = SceneObject::create("other");
    Tween::move(card, {10, 0, 0}, 1, straight());
    // Still in its delay of 5 s when finishAll comes, which must bring it to its end as well and
    // call its onEnd.
    const Ref<Tween> second = Tween::scale(card, {2, 2, 2}, 1, straight(5));
    Tween::move(other, {10, 0, 0}, 1, straight());
    engine.frames(3);
    Tween::finishAll(card);
    EXPECT_TRUE(card->localPosition().Equals({10, 0, 0}));
    EXPECT_TRUE(card->localScale().Equals({2, 2, 2}));
    EXPECT_EQ(ended, 2);
    EXPECT_FALSE(second);
    Tween::stopAll(other);
    engine.frames(40);
    // stopAll leaves the object where 3 of 30 frames had brought it, at a tenth of 10, and calls
    // no onEnd.
    EXPECT_NEAR(other->localPosition().x, 1, 1e-3);
    EXPECT_EQ(ended, 2);
}

TEST_F(TweenTest, OnesBeginWhenOthersHaveEnded) {
    const Ref<Tween> there = Tween::moveInWorld(card, {10, 0, 0}, 0.5f, straight());
    // Adds 10 where the first adds 1, so 11 shows that each onEnd came exactly once.
    Tween::moveInWorld(card, {10, 5, 0}, 0.5f, {.after = there, .onEnd = [this] { ended += 10; }});
    engine.frames(16);
    EXPECT_EQ(card->position().x, 10);
    engine.frames(17);
    EXPECT_TRUE(card->position().Equals({10, 5, 0}));
    EXPECT_EQ(ended, 11);
}

TEST_F(TweenTest, GoesThereAndBackOrEndlessly) {
    // With back the length counts for one way: 3 is reached after 0.5 s and the old scale after 1
    // s.
    Tween::scale(card, {3, 3, 3}, 0.5f, {.ease = Ease::Linear, .back = true});
    SceneObject* wheel = SceneObject::create("wheel");
    // The goal is given in angles because a full turn, taken as a rotation, equals the start and
    // would not move at all. At 180 degrees a second, 3.5 s make 630, which is 270 past a full
    // turn.
    Tween::turn(wheel, {0, 360, 0}, 2, {.ease = Ease::Linear, .endless = true});
    engine.frames(15);
    EXPECT_NEAR(card->localScale().x, 3, 1e-3);
    EXPECT_NEAR(wheel->localRotation().eulerAngles().y, 90, 0.1);
    engine.frames(16);
    EXPECT_TRUE(card->localScale().Equals(Vector3::one));
    engine.frames(74); // 3.5 s in all
    EXPECT_NEAR(wheel->localRotation().eulerAngles().y, 270, 0.1);
}

TEST_F(TweenTest, HandsOverValuesFromTheFirstOneOn) {
    std::vector<float> heights;
    Color color;
    Tween::number(card, 0, 4, 0.1f, [&](float height) { heights.push_back(height); }, {.ease = Ease::Linear});
    Tween::color(card, {1, 0, 0, 0}, {0, 0, 1, 1}, 0.1f, [&](const Color& each) { color = each; });
    // No frame has passed yet, so the first value is handed over by the call itself. With the
    // three frames that 0.1 s takes, this makes at least four values.
    EXPECT_EQ(color, (Color{1, 0, 0, 0}));
    engine.frames(4);
    ASSERT_GE(heights.size(), 4u);
    EXPECT_EQ(heights.front(), 0);
    // One frame is a third of 0.1 s, hence a third of 4.
    EXPECT_NEAR(heights[1], 4 / 3.0f, 1e-4);
    EXPECT_EQ(heights.back(), 4);
    EXPECT_EQ(color, (Color{0, 0, 1, 1}));
}

TEST_F(TweenTest, AShakeEndsAtRestAlsoWhenSomethingElseMovesTheObject) {
    card->setLocalPosition({100, 50, 0});
    Tween::shake(card, 10, 1);
    Tween::shake(card, 4, 0.5f);
    float most = 0;
    for (int i = 0; i < 15; ++i) {
        engine.frames(1);
        most = std::max(most, Vector3::Distance(card->localPosition(), {100, 50, 0}));
    }
    EXPECT_GT(most, 3);
    // Two shakes at once add up, so the bound is 10 + 4.
    EXPECT_LE(most, 14);
    // A shake must take back only its own offset. If it restored the place it started from, this
    // move by 20 would be lost at its end.
    card->setLocalPosition(card->localPosition() + Vector3(20, 0, 0));
    engine.frames(20);
    EXPECT_LT(Vector3::Distance(card->localPosition(), {120, 50, 0}), 1e-3);
}

TEST_F(TweenTest, FollowsAPathFromWhereTheObjectIs) {
    card->setPosition({0, 0, 4});
    // The object's own position becomes the first point, so the path is 3 + 1 long and its middle
    // lies 2 along the first leg.
    Tween::follow(card, {{3, 0, 4}, {3, 1, 4}}, PathType::Linear, false, 1, {.ease = Ease::Linear});
    engine.frames(15);
    EXPECT_LT(Vector3::Distance(card->position(), {2, 0, 4}), 1e-3);
}

class Dealer : public Component {
public:
    bool dealt = false;
    Routine deal() {
        const Ref<Tween> way = Tween::move(object(), {1, 0, 0}, 0.2f);
        co_await *way;
        dealt = true;
    }
};

TEST_F(TweenTest, CanBeAwaited) {
    Dealer* dealer = card->add<Dealer>();
    dealer->start(dealer->deal());
    // The move takes 6 frames, so the routine must still wait after 5 and have gone on after 8.
    engine.frames(5);
    EXPECT_FALSE(dealer->dealt);
    engine.frames(3);
    EXPECT_TRUE(dealer->dealt);
}

} // namespace
} // namespace game
