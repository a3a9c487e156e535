/*
 * Checks the small movements that dress up the screens: shakes, card flips, a tapping finger,
 * layers behind a list, a running texture, a billboard and an opening effect. Components are put
 * on an object, a known number of frames is run, and positions or angles are compared with what
 * that time should give. Time is the shared state: 30 frames make a second, and the time scale can
 * halt it. Some objects are switched off while they are set up, because switching on is what
 * starts them.
 */
#include <gtest/gtest.h>

#include "client/ui/motion/AnimatedUVs.h"
#include "client/ui/motion/Billboard.h"
#include "client/ui/motion/FingerClickAnimation.h"
#include "client/ui/motion/Flipper.h"
#include "client/ui/motion/ParallaxScroll.h"
#include "client/ui/motion/SceneOpenEffect.h"
#include "client/ui/motion/Shake.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class EffectsTest : public testing::Test {
protected:
    TestEngine engine; // 30 frames a second
    SceneObject* object = SceneObject::create("object");

    // The largest of many offsets.
    template <class Offset>
    static float largest(Offset offset) {
        // Draws 500 offsets and keeps the largest part in y or z, as a single offset may fall well
        // below its limit. A shake must leave x at 0.
        float most = 0;
        for (int i = 0; i < 500; ++i) {
            const Vector3 each = offset();
            EXPECT_EQ(each.x, 0);
            most = std::max({most, std::abs(each.y), std::abs(each.z)});
        }
        return most;
    }
};

TEST_F(EffectsTest, AShakeIsFullAndFadesAtItsEnd) {
    // Full strength up to three quarters of the time, then down in a straight line. At 0.875 half
    // of the last quarter is left, so 8 becomes 4; from 1 on nothing is left.
    const std::pair<float, float> cases[] = {{0.5f, 8}, {0.75f, 8}, {0.875f, 4}, {1, 0}, {1.5f, 0}};
    for (const auto& [rate, most] : cases) {
        const float found = largest([&, rate = rate] { return Shake::ShakeProc(8, rate); });
        EXPECT_LE(found, most) << rate;
        // With 500 tries the largest must come within a tenth of the limit, which a shake that is
        // too weak would miss.
        EXPECT_GE(found, most * 0.9f) << rate;
        EXPECT_FLOAT_EQ(largest([&, rate = rate] { return Shake::ShakeProc2(8, rate); }), most / 32) << rate;
    }
}

TEST_F(EffectsTest, AShakeOfTheGameTimeGrows) {
    // No frame runs in this test, so the time stays as it was read here. A start that lies ahead,
    // or more than the 10 seconds back, gives no movement.
    const float now = static_cast<float>(FrameLoop::time());
    const auto most = [&](float start) { return largest([=] { return Shake::ShakeUpdate(start, 1, 10); }); };
    EXPECT_EQ(most(now + 1), 0);
    EXPECT_EQ(most(now - 10.1f), 0);
    EXPECT_NEAR(most(now - 1), 0.4f, 0.04f);
    EXPECT_GT(most(now - 9), 0.9f);
}

TEST_F(EffectsTest, AShakeCanBeBegunAnewStoppedAndHalted) {
    auto* shake = object->add<Shake>();
    shake->play(1, 0, 0.5f);
    engine.frames(10);
    // Begun again after a third of a second. Had the first run gone on, its half second would be
    // over after these 20 frames and there would be nothing left to halt.
    shake->play(1, 0, 0.5f);
    engine.frames(10);

    FrameLoop::timeScale = 0;
    engine.frames(1);
    const Vector3 halted = shake->pos;
    engine.frames(30);
    EXPECT_NE(halted, Vector3());
    EXPECT_EQ(shake->pos, halted);
    FrameLoop::timeScale = 1;
    // With the 10 frames before the halt this makes 18, or 0.6 seconds, which is past the end. The
    // offset is back at zero, yet the shake counts as playing until stop is called.
    engine.frames(8);
    EXPECT_EQ(shake->pos, Vector3());
    EXPECT_TRUE(shake->isPlaying()) << "nobody has stopped it";

    shake->stop();
    EXPECT_FALSE(shake->isPlaying());
    shake->play(1, 0, 0.5f);
    EXPECT_TRUE(shake->isPlaying());
    shake->stop();
    // Stopping leaves the offset where it is; later frames must not move it.
    const Vector3 stopped = shake->pos;
    engine.frames(30);
    EXPECT_EQ(shake->pos, stopped);
}

TEST_F(EffectsTest, ACardChangesItsFaceOnceHalfWay) {
    for (const bool backwards : {false, true}) {
        for (const float duration : {0.0f, 1.0f}) {
            SCOPED_TRACE(backwards ? "backwards" : "forwards");
            SCOPED_TRACE(duration);
            auto* card = SceneObject::create("card", engine.canvas());
            auto* flipper = card->add<Flipper>();
            flipper->rectTransform = &Rect::of(*card);
            flipper->SetOriginalRotation(30);
            std::vector<int> faces; // the frames in which it changed
            int frame = 0;
            // The callback notes the frame in which the face changes. After the wait of half a
            // second a flip of one second is half way at frame 30; one without a duration changes
            // at frame 15.
            flipper->StartFlip(
                duration, 0.5f, [&] { faces.push_back(frame); }, backwards);
            for (; frame < 50; ++frame) engine.frames(1);
            ASSERT_EQ(faces.size(), 1u);
            EXPECT_NEAR(faces[0], duration > 0 ? 30 : 15, 2);
            // The flip ends one degree short of the half turn, at 179, or at 181 when it runs
            // backwards. The immediate flip stops two degrees from the full turn, at 358 or 2.
            EXPECT_NEAR(card->localRotation().eulerAngles().y, backwards ? 181 : 179, 0.1);

            flipper->FlipImmediately(backwards);
            EXPECT_NEAR(card->localRotation().eulerAngles().y, backwards ? 2 : 358, 0.1);
            // Switching the card off brings back the rotation that was set as its original.
            card->setActive(false);
            EXPECT_NEAR(card->localRotation().eulerAngles().y, 30, 0.1);
        }
    }
}

TEST_F(EffectsTest, AFingerTapsUntilItIsHidden) {
    // Kept off until the component knows which transform to move and that transform has its place,
    // from which the tap starts.
    object->setActive(false);
    auto* finger = object->add<FingerClickAnimation>();
    finger->fingerTransform = object;
    object->setLocalPosition({0, 1, 0});
    object->setActive(true);
    finger->PlayFingerClickAnimation();
    engine.frames(7);
    EXPECT_LT(object->localPosition().y, 0.96f);
    // A tap goes down from 1 to 0.9 and comes back up, so both ends have to be reached.
    EXPECT_TRUE(engine.until([&] { return object->localPosition().y < 0.901f; }, 1));
    EXPECT_TRUE(engine.until([&] { return object->localPosition().y > 0.999f; }, 1));
    // A duration of zero must neither hang nor spoil the position that is restored below.
    finger->animationDuration = 0; // taps in each frame
    engine.frames(30);
    object->setActive(false);
    finger->ResetPosition();
    engine.frames(10);
    EXPECT_EQ(object->localPosition(), Vector3(0, 1, 0));
}

TEST_F(EffectsTest, LayersFollowAListWhileItRuns) {
    auto& scroll = *SceneObject::create("list", engine.canvas())->add<ScrollView>();
    scroll.content = &Rect::of(*SceneObject::create("content", scroll.object()));
    scroll.content->setSizeDelta({100, 300});
    auto* layer = SceneObject::create("layer", engine.canvas())->add<ParallaxScrollElem>();
    layer->min = {0, -40};
    layer->max = {0, 40};
    auto* parallax = object->add<ParallaxScroll>();
    parallax->elems = {layer};
    engine.frames(1); // without a list
    parallax->mainScroll = &scroll;
    scroll.setNormalizedPosition({0, 0.25f});
    engine.frames(1);
    // The list stands at a quarter but has no velocity, so the layer has not followed yet.
    EXPECT_EQ(Rect::of(*layer->object()).anchoredPosition, Vector2());
    scroll.velocity = {0, 0.001f};
    engine.frames(1);
    // The least velocity is enough. A quarter of the way from -40 to 40 is -40 + 0.25 * 80 = -20.
    EXPECT_NEAR(Rect::of(*layer->object()).anchoredPosition.y, -20, 0.1);
}

TEST_F(EffectsTest, APictureRunsOverItsSurfaceAlone) {
    Material shared;
    auto* renderer = object->add<MeshRenderer>();
    renderer->materials = {&shared};
    auto* uvs = object->add<AnimatedUVs>();
    engine.frames(15);
    EXPECT_NEAR(renderer->material()->texture().offset.x, 0.5f, 1e-3);
    // The renderer works on a material of its own, or everything else that shares this one would
    // run along.
    EXPECT_EQ(shared.texture().offset, Vector2());
    engine.frames(16);
    // After 31 frames, a little over a second, the offset has not dropped back to its start.
    EXPECT_GT(uvs->uvOffset.x, 0.9f);
    EXPECT_EQ(uvs->uvOffset.y, 0);
}

TEST_F(EffectsTest, OneSideFacesTheCamera) {
    auto* billboard = object->add<Billboard>();
    engine.frames(1); // there is none yet
    auto* camera = SceneObject::create("camera")->add<Camera>();
    camera->object()->setPosition({3, 1, -4});
    // In the order of the values of Billboard::Axis, as the index is cast to it; the two must be
    // changed together.
    const Vector3 sides[] = {{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}};
    for (int32_t axis = 0; axis < 6; ++axis) {
        billboard->axis = Billboard::Axis{axis};
        engine.frames(1);
        // The object stands at the origin, so the position of the camera is also the direction
        // towards it.
        EXPECT_LT(Vector3::Angle(object->rotation() * sides[axis], {3, 1, -4}), 0.1f) << axis;
    }
}

TEST_F(EffectsTest, AnOpeningEffectBeginsInItsMiddle) {
    auto* effect = SceneObject::create("effect");
    auto* part = SceneObject::create("part", effect);
    part->setLocalPosition({1, 2, 3});
    effect->setActive(false);
    object->setActive(false);
    object->add<SceneOpenEffect>()->effect = effect;
    // Switching on the owner switches on the effect and moves its part from {1, 2, 3} to the
    // middle. That is why the effect is set while the owner is still off.
    object->setActive(true);
    EXPECT_TRUE(effect->active());
    EXPECT_EQ(part->localPosition(), Vector3());
}

} // namespace
} // namespace game
