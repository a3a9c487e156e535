/*
 * Shakes a scene object, measures each frame how far it lies from its home, and checks the
 * pattern, the length and the end of the shake. The fixture owns the engine and the object, and a
 * test moves time on only through engine.frames or engine.until. The expected numbers fit a frame
 * of about a thirtieth of a second, so a shake of one second is over after some 30 frames. The
 * last test drives a camera's shake from a clip on a timeline instead.
 */
#include "client/ui/timeline/ShakerBehaviour.h"

#include <gtest/gtest.h>

#include <cmath>

#include "client/ui/timeline/CameraShakeClip.h"
#include "core/generic/EnumUtil.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using Wavelet = ShakerBehaviour::Wavelet;

class ShakerBehaviourTest : public testing::Test {
protected:
    // The object is put in its place before the first frame runs, so the shaker begins its life at
    // home and not at the origin.
    ShakerBehaviourTest() {
        shaker->object()->setLocalPosition(home);
        engine.frames(1);
    }
    Vector3 way() const { return shaker->object()->localPosition() - home; }
    // How far it went along x, y and z in the next frames, at most.
    Vector3 farthest(int frames) {
        // The largest offsets are kept per axis, so the three parts may come from different
        // frames.
        Vector3 most;
        for (int i = 0; i < frames; ++i) {
            engine.frames(1);
            const Vector3 now = way();
            most = Vector3::Max(most, {std::abs(now.x), std::abs(now.y), std::abs(now.z)});
        }
        return most;
    }

    // Members are built in this order: the engine exists before the object is created, and home
    // before the constructor's body uses it.
    TestEngine engine;
    const Vector3 home{1, 2, 3};
    ShakerBehaviour* shaker = SceneObject::create("shaker")->add<ShakerBehaviour>();
};

TEST_F(ShakerBehaviourTest, EachPatternGoesItsOwnWayAndHome) {
    // The vector marks with 1 the axes that must move. Isometric adds one: RANDOM_XY then moves z
    // as well, and SINE_Z also x.
    const std::tuple<Wavelet, bool, Vector3> cases[] = {
        {Wavelet::RANDOM_XYZ, false, {1, 1, 1}}, {Wavelet::RANDOM_XY, false, {1, 1, 0}},
        {Wavelet::RANDOM_XY, true, {1, 1, 1}},   {Wavelet::RANDOM_Z, false, {0, 0, 1}},
        {Wavelet::SINE_X, false, {1, 0, 0}},     {Wavelet::SINE_Y_BI, false, {0, 1, 0}},
        {Wavelet::SINE_Z, true, {1, 0, 1}},
    };
    for (const auto& [wavelet, isometric, axes] : cases) {
        shaker->isometric = isometric;
        shaker->Shake(wavelet, 6, 0.1f, 1, {}, false);
        // 28 frames end just short of the second that the shake lasts, and the 4 below pass it.
        const Vector3 most = farthest(28);
        for (const auto axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
            const std::string name = EnumUtil<Wavelet>::ToString(wavelet);
            // Both sides are yes or no: an axis counts as moving beyond 0.02, a fifth of the
            // amplitude of 0.1.
            EXPECT_EQ(most.*axis > 0.02f, axes.*axis > 0) << name;
            EXPECT_LE(most.*axis, 0.1001f) << name;
        }
        EXPECT_TRUE(shaker->IsShaking());
        engine.frames(4);
        EXPECT_FALSE(shaker->IsShaking());
        EXPECT_EQ(way(), Vector3());
    }
}

TEST_F(ShakerBehaviourTest, ACurveHasItsOwnWay) {
    shaker->Shake(Wavelet::ANIMATION_Y, 6, 0.1f, 2, {}, false);
    engine.frames(1);
    // An offset of -1 is ten times the amplitude of 0.1 passed above, so that amplitude is no
    // bound for the default curve.
    EXPECT_NEAR(way().y, -1, 1e-4f);
    engine.frames(15); // a quarter of it
    EXPECT_NEAR(way().y, -0.59375f, 1e-3f);
}

// A duration of 0 is over at once, and leaves no place that is none.
TEST_F(ShakerBehaviourTest, WithoutADurationItStaysWhereItIs) {
    // With loop on and resetOnStop off, nothing but the zero duration ends the shake or hides an
    // offset. If a division by that duration gave NaN, the comparison below would be false and the
    // test would fail.
    for (const Wavelet wavelet : {Wavelet::SINE_X, Wavelet::SINE_X_BI, Wavelet::ANIMATION_X}) {
        shaker->loop = true;
        shaker->resetOnStop = false;
        shaker->Shake(wavelet, 6, 0.1f, 0, Curve{{{0, 0, 0, 0}}}, false);
        engine.frames(2);
        EXPECT_LT(way().magnitude(), 1e-3f) << EnumUtil<Wavelet>::ToString(wavelet);
    }
}

TEST_F(ShakerBehaviourTest, ANewShakeTakesThePlaceOfTheOneBefore) {
    std::string told;
    shaker->OnShaking = [&](bool shakes) { told += shakes ? "+" : "-"; };
    shaker->loop = true;
    shaker->wavelet = Wavelet::RANDOM_X;
    shaker->startDelay = 0.5f;
    shaker->Shake(true);
    EXPECT_FALSE(shaker->IsShaking());
    EXPECT_TRUE(engine.until([&] { return shaker->IsShaking(); }, 1));
    engine.frames(3);
    shaker->DoShake();
    EXPECT_EQ(shaker->PivotPosition(), home) << "its place does not drift";
    engine.frames(60);
    EXPECT_TRUE(shaker->IsShaking());
    shaker->setEnabled(false);
    EXPECT_EQ(way(), Vector3());
    // The delayed start gives the first plus, DoShake ends that shake and begins its own, and
    // disabling gives the last minus.
    EXPECT_EQ(told, "+-+-");
}

TEST_F(ShakerBehaviourTest, TheEndOfOneShakeLeavesTheNextOneAlone) {
    shaker->startDelay = 0.5f;
    // This shake runs at once and would end at 1.0. The delayed one takes over at 0.5 and lasts
    // until about 1.5, so a wait of 1.3 sees no end and the next 0.4 does.
    shaker->Shake(1.0f);
    shaker->Shake(true); // which begins in its middle
    EXPECT_FALSE(engine.until([&] { return !shaker->IsShaking(); }, 1.3f));
    EXPECT_TRUE(engine.until([&] { return !shaker->IsShaking(); }, 0.4f));
}

TEST_F(ShakerBehaviourTest, ClipsShakeACameraForTheirLength) {
    auto* const camera = SceneObject::create("camera")->add<CameraShakeComponent>();
    auto* const timeline = SceneObject::create("scene")->add<Timeline>();
    auto* const clip = SceneObject::create("shake", timeline->object())->add<CameraShakeClip>();
    clip->module = camera;
    clip->start = 0.5f;
    clip->length = 0.4f;
    clip->amplitude = 2;
    timeline->play();
    engine.frames(5);
    // The camera has the clip's amplitude before the clip begins, but does not shake yet.
    EXPECT_EQ(camera->amplitude, 2);
    EXPECT_FALSE(camera->IsShaking());
    EXPECT_TRUE(engine.until([&] { return camera->IsShaking(); }, 1));
    EXPECT_NEAR(timeline->time(), 0.5, 0.05);
    // The clip would last until 0.9, so here it is the pause that ends the shake.
    timeline->pause();
    EXPECT_FALSE(camera->IsShaking());
}

} // namespace
} // namespace game
