/*
 * Checks the animations of alpha, position, rotation and scale, both those that run between two
 * values and those that follow a curve, and the shared reckoning of how far a run has come. The
 * usual path is to set up a component on a card that is switched off, switch it on, run frames and
 * compare the value at known times. Several components may work on one card, so the tests also fix
 * who hides it, who goes on writing at the end and who leaves others alone. Frames are a thirtieth
 * of a second, which the expected numbers rest on.
 */
#include <gtest/gtest.h>

#include "client/ui/motion/AlphaAnimation.h"
#include "client/ui/motion/AlphaTween.h"
#include "client/ui/motion/PositionAnimation.h"
#include "client/ui/motion/PositionTween.h"
#include "client/ui/motion/Repeat.h"
#include "client/ui/motion/RotateTween.h"
#include "client/ui/motion/ScaleAni.h"
#include "client/ui/motion/ScaleAnimation.h"
#include "client/ui/motion/ScaleTween.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using EaseValue::Style;

TEST(Repeat, SaysHowFarARunHasCome) {
    // PingPong after 3 of 2 has gone there and one second back, so it is at 0.5. Loop after 5 of 2
    // has 1 left over, also 0.5, and keeps the sign of a negative time. Without a duration nothing
    // is divided: the result is 1, or 0 for a time before the start.
    const struct {
        Style style;
        float time, duration, progress;
    } cases[] = {
        {Style::Once, 1, 2, 0.5f},     {Style::PingPong, 1, 2, 0.5f}, {Style::PingPong, 2, 2, 1},
        {Style::PingPong, 3, 2, 0.5f}, {Style::Loop, 5, 2, 0.5f},     {Style::Clamp, 5, 2, 0.5f},
        {Style::Loop, -1, 2, -0.5f},   {Style::Once, 0, 0, 1},        {Style::Loop, 3, 0, 1},
        {Style::PingPong, -1, 0, 0},
    };
    for (const auto& [style, time, duration, progress] : cases) {
        EXPECT_FLOAT_EQ(Repeat::progress(style, time, duration), progress)
            << EnumUtil<Style>::ToString(style) << " after " << time << " of " << duration;
    }
}

class TweensTest : public testing::Test {
protected:
    TestEngine engine; // 30 frames a second
    SceneObject* card = SceneObject::create("card", engine.canvas());
    int ended = 0;

    TweensTest() {
        Rect::of(*card);
        engine.frames(1); // what is begun between two frames takes the length of the last one
    }

    // Not running yet, so that a test can set it up.
    template <class T>
    T& make() {
        // Components with autoPlay begin when their object is switched on, so the card is off
        // before one is added; the test switches it on once the values are set.
        card->setActive(false);
        return *card->add<T>();
    }
    Image& picture(const char* name, float alpha, SceneObject* parent) {
        auto& image = SceneObject::create(name, parent)->need<Image>();
        image.color = {1, 0.5f, 0, alpha};
        return image;
    }
};

TEST_F(TweensTest, AFadeMultipliesWhatThereWasAndLeavesOtherFadesAlone) {
    Image& half = picture("half", 0.5f, card);
    Image& other = picture("other", 1, card);
    other.object()->setActive(false);
    // Having a fade of its own takes this picture out of the card's fade, even though it is
    // switched off and does not play.
    other.object()->add<AlphaTween>()->autoPlay = false;

    auto& tween = make<AlphaTween>();
    tween.startDelay = 1;
    tween.callback = [&] { ++ended; };
    card->setActive(true);
    engine.frames(29);
    EXPECT_EQ(half.color, (Color{1, 0.5f, 0, 0.5f}));
    engine.frames(31); // half of its two seconds
    // The fade is a factor on the first alpha: 0.5 * 0.5 = 0.25. Before that, the first second is
    // only the delay and changes nothing.
    EXPECT_NEAR(half.color.a, 0.25f, 1e-3);
    engine.frames(29);
    EXPECT_TRUE(card->activeSelf());
    engine.frames(3);
    EXPECT_EQ(half.color.a, 0);
    EXPECT_EQ(other.color.a, 1);
    EXPECT_FALSE(card->activeSelf());
    EXPECT_EQ(ended, 1);

    // The alpha has come down to 0, from which 0.5 cannot be worked back, so the fade has to
    // remember what it found at the start.
    tween.Reset();
    EXPECT_EQ(half.color.a, 0.5f);
}

TEST_F(TweensTest, AFadeCanBePutAtATimeAndBegunAgainAtItsEnd) {
    Image& image = picture("image", 1, card);
    auto& tween = make<AlphaTween>();
    tween.autoPlay = false;
    tween.deactivateObject = false;
    card->setActive(true);
    // The time is in seconds: half a second of two is a quarter of the way, so 0.75 is left, and
    // the frames that follow do not move it on.
    tween.setPauseAt(0.5f);
    engine.frames(5);
    EXPECT_FLOAT_EQ(image.color.a, 0.75f);

    // The callback starts the next run while it is itself being called. The tween must not drop
    // the new callback afterwards, and the sums 1 and 11 show that each ran once.
    tween.Play([&] {
        ++ended;
        tween.Play([&] { ended += 10; });
    });
    // Past the end of the run, so it finishes within this call and no frame is needed.
    tween.setPauseAt(3);
    EXPECT_EQ(ended, 1);
    tween.setPauseAt(3);
    EXPECT_EQ(ended, 11);
    EXPECT_EQ(image.color.a, 0);
}

TEST_F(TweensTest, WhatHidItsObjectEndsAgainWhenThatIsShown) {
    Image& image = picture("image", 1, card);
    auto& fade = make<AlphaTween>();
    auto& curve = *card->add<AlphaAnimation>();
    fade.autoPlay = curve.autoPlay = false;
    fade.callback = curve.onComplete = [&] { ++ended; };
    curve.alphaCurve = Curve::Parse("0 1, 1 0.5");
    for (const bool fades : {true, false}) {
        ended = 0;
        // Both components sit on one card; just one of them is let run in each round, so the
        // result can be traced to it.
        fade.updating = fades;
        curve.updating = !fades;
        for (const int times : {1, 2}) {
            card->setActive(true);
            // The first run may take its time. When the card is shown again the run is still at
            // its end, so it must end again almost at once, with its callback, and not stay on the
            // screen.
            engine.until([&] { return !card->activeSelf(); }, times == 1 ? 3 : 0.01f);
            EXPECT_EQ(ended, times);
            EXPECT_EQ(image.color.a, fades ? 0 : 0.5f);
        }
    }
}

TEST_F(TweensTest, AMoveIsOfTheAnchoredPositionOfARectangle) {
    auto& rect = Rect::of(*card);
    rect.setAnchors({0, 0}, {0, 0});
    rect.anchoredPosition = {100, 50};
    auto* tween = PositionTween::Play(card, {}, {10, 0, 2}, 1, false);
    // The values are now added to where the rectangle stands: 100 + 10 = 110 in x, while y stays
    // at 50. The third part goes to the z of the rectangle, as its anchored position has only two.
    tween->relative = true;
    engine.frames(14);
    EXPECT_NEAR(rect.anchoredPosition.x, 105, 1e-3);
    EXPECT_EQ(rect.anchoredPosition.y, 50);
    engine.frames(20);
    EXPECT_EQ(rect.anchoredPosition, Vector2(110, 50));
    EXPECT_EQ(rect.z, 2);
    EXPECT_FALSE(tween->enabled());

    // Runs the same way back: it starts from near 110 and does not jump to 100 first.
    tween->Play(true);
    EXPECT_GT(rect.anchoredPosition.x, 109);
    engine.frames(31);
    EXPECT_EQ(rect.anchoredPosition, Vector2(100, 50));
}

TEST_F(TweensTest, ATurnHidesItsObjectAndChangesItsSpeedOnItsWay) {
    auto& tween = make<RotateTween>();
    // Chosen so that no frame falls on the end. Frame 60 is at 2 seconds, which gives 360 * 2 /
    // 2.02 = 356.4 degrees; the next frame is past the end and hides the card without turning it
    // further.
    tween.duration = 2.02f;
    card->setActive(true);
    engine.frames(15);
    EXPECT_NEAR(card->localRotation().eulerAngles().y, 89.1, 0.1);
    engine.frames(46);
    EXPECT_FALSE(card->activeSelf());
    EXPECT_NEAR(card->localRotation().eulerAngles().y, 356.4, 0.1); // as in the last frame before

    tween.duration = 2;
    tween.elapsed = 3;
    // Keeps the place in the turn, not the seconds: 3 of 2 is half way through the second round,
    // and half of the new duration of 1 is 0.5.
    tween.setDuration(1);
    EXPECT_FLOAT_EQ(tween.elapsed, 0.5f);
}

TEST_F(TweensTest, ATurnThatRepeatsGoesOnForWeeks) {
    auto& tween = make<RotateTween>();
    tween.style = Style::Loop;
    card->setActive(true);
    // Near two million, neighbouring float values are 0.125 apart, so adding a thirtieth is
    // rounded away. The time has to be brought back into a single round first, or the card would
    // stand still.
    tween.elapsed = 2'000'000; // seconds, to which a frame adds nothing
    engine.frames(16);
    EXPECT_NEAR(card->localRotation().eulerAngles().y, 90, 1);
}

TEST_F(TweensTest, AScaleIsHeldAfterItsEnd) {
    auto* tween = ScaleTween::Play(card, 1, 3, 0.5f, false);
    engine.frames(30);
    EXPECT_EQ(card->localScale(), Vector3(3, 3, 3));
    // A move switches itself off at its end, but a scale stays enabled and goes on holding its
    // value.
    EXPECT_TRUE(tween->enabled());
}

TEST_F(TweensTest, WithoutADurationEachIsAtItsEndAtOnce) {
    Image& image = picture("image", 1, card);
    // Must not divide by the zero. The fade and the move are at their end as soon as Play returns;
    // the scale and the turn are read after a frame.
    card->need<AlphaTween>().duration = 0;
    card->get<AlphaTween>()->deactivateObject = false;
    card->get<AlphaTween>()->Play();
    PositionTween::Play(card, {}, {10, 0, 0}, 0, false);
    EXPECT_EQ(image.color.a, 0);
    EXPECT_EQ(Rect::of(*card).anchoredPosition, Vector2(10, 0));

    ScaleTween::Play(card, 1, 3, 0);
    engine.frames(1);
    EXPECT_EQ(card->localScale(), Vector3(3, 3, 3));
    card->need<ScaleAni>().Play({}, {2, 1, 1}, 0);
    card->setActive(true);
    // The finished tween would go on writing its 3 over the scale that ScaleAni sets, so it is
    // switched off.
    card->get<ScaleTween>()->setEnabled(false);
    auto& turn = card->need<RotateTween>();
    turn.e = {0, 90, 0};
    turn.duration = 0;
    engine.frames(1);
    EXPECT_EQ(card->localScale(), Vector3(2, 1, 1));
    EXPECT_NEAR(card->localRotation().eulerAngles().y, 90, 0.01);
    EXPECT_FALSE(card->get<ScaleAni>()->playing);
}

TEST_F(TweensTest, CurvesRunForAsLongAsTheyAre) {
    Image& image = picture("image", 1, card);
    card->setLocalScale({2, 2, 2});
    card->setActive(false);
    auto* alpha = card->add<AlphaAnimation>();
    // The last key of a curve gives the length of its run: two seconds here, one for the move and
    // half a second for the scale.
    alpha->alphaCurve = Curve::Parse("0 0, 1 1, 2 0.25");
    alpha->onComplete = [&] { ++ended; };
    auto* move = card->add<PositionAnimation>();
    move->posType = PositionAnimation::PosType::Anchor;
    move->endPosition = {100, 0, 0};
    move->positionCurve = Curve::Parse("0 0, 1 1");
    move->style = Style::PingPong;
    auto* scale = card->add<ScaleAnimation>();
    scale->curve = Curve::Parse("0 0, 0.5 1");
    // The scale is over first; if it hid the card at its end, the other two could not run on.
    scale->deactivateObject = false;
    card->setActive(true); // moves them on by a first step
    // With the step from switching on this is half a second, so the alpha and the move are half
    // way up.
    engine.frames(14);
    EXPECT_NEAR(image.color.a, 0.5f, 1e-3);
    EXPECT_NEAR(Rect::of(*card).anchoredPosition.x, 50, 1e-2);
    // At one and a half seconds the move is on its way back and so at 50 again. The scale has
    // ended and multiplies the card's own 2 by 1.
    engine.frames(30);
    EXPECT_NEAR(Rect::of(*card).anchoredPosition.x, 50, 1e-2);
    EXPECT_EQ(card->localScale(), Vector3(2, 2, 2));
    EXPECT_FALSE(scale->updating);
    // Past two seconds the alpha curve has ended at its last key. It hides the card and calls back
    // once, though the move would go on to and fro.
    engine.frames(17);
    EXPECT_EQ(image.color.a, 0.25f);
    EXPECT_FALSE(card->activeSelf());
    EXPECT_EQ(ended, 1);
}

} // namespace
} // namespace game
