/*
 * Checks the arithmetic of curves, eases and paths against values worked out by hand, with no
 * engine running. Curves are read from text as comma-separated keys and asked for a value at a
 * time, eases map 0..1 onto a course from 0 to 1, and paths turn a share of their length into a
 * point.
 */
#include "engine/animation/Curve.h"

#include <gtest/gtest.h>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "engine/animation/Ease.h"
#include "engine/animation/Path.h"

namespace game {
namespace {

TEST(Curve, GoesThroughItsKeysAndHoldsOutside) {
    // The third and fourth numbers are the slopes into and out of a key. At 0.25 the cubic gives
    // -0.6875 from the values, plus 0.140625 - 0.046875 from the two slopes of 1, which is
    // -0.59375.
    const Curve bent = Curve::Parse("0 -1 0 1, 1 1 1 0");
    const Curve straight = Curve::Parse("0 0,  0.5 1 , 2 0");
    const std::tuple<Curve, float, float> cases[] = {
        {bent, 0.25f, -0.59375f}, {bent, -1, -1},      {bent, 0, -1},           {bent, 1, 1},   {bent, 5, 1},
        {straight, 0.25f, 0.5f},  {straight, 0.5f, 1}, {straight, 1.25f, 0.5f}, {Curve(), 1, 0}};
    for (const auto& [curve, time, value] : cases) EXPECT_FLOAT_EQ(curve.at(time), value) << time;
    EXPECT_EQ(straight.length(), 2);
}

TEST(Curve, JumpsBetweenKeysOfTheSameTime) {
    // At time 1 the later of the two keys must win, so the value is 5 there and still 0 just
    // before.
    const Curve step = Curve::Parse("0 0, 1 0, 1 5, 2 5");
    EXPECT_EQ(step.at(0.99f), 0);
    EXPECT_EQ(step.at(1), 5);
}

TEST(Curve, RefusesATextThatIsNone) {
    for (const char* text : {"1", "0 1 2", "0 a", "1 0, 0 0"}) {
        EXPECT_THROW(Curve::Parse(text), FormatException) << text;
    }
}

TEST(Ease, EndsWhereItShould) {
    for (const Ease ease : EnumUtil<Ease>::GetValues()) {
        EXPECT_NEAR(eased(ease, 0), 0, 1e-6) << EnumUtil<Ease>::ToString(ease);
        EXPECT_NEAR(eased(ease, 1), 1, 1e-6) << EnumUtil<Ease>::ToString(ease);
    }
    // 0.5 squared is 0.25, and the Out form mirrors it to 1 - 0.25.
    EXPECT_FLOAT_EQ(eased(Ease::InQuad, 0.5f), 0.25f);
    EXPECT_FLOAT_EQ(eased(Ease::OutQuad, 0.5f), 0.75f);
    EXPECT_FLOAT_EQ(eased(Ease::InOutQuad, 0.25f), 0.125f);
    EXPECT_FLOAT_EQ(eased(Ease::InOutCubic, 0.75f), 0.9375f);
    EXPECT_LT(eased(Ease::OutBounce, 0.5f), eased(Ease::OutBounce, 0.36f)) << "it has bounced off";
}

TEST(Path, IsWalkedAtAnEvenSpeed) {
    const std::vector<Vector3> corner{{0, 0, 0}, {3, 0, 0}, {3, 0, 1}};
    const Path straight(corner, PathType::Linear);
    // The legs are 3 and 1 long, so half of 4 lies 2 along the first leg. Sharing time out by
    // points would give the corner at (3, 0, 0) instead.
    EXPECT_EQ(straight.at(0.5f), Vector3(2, 0, 0));
    EXPECT_EQ(straight.at(1), Vector3(3, 0, 1));
    const Path round(corner, PathType::Linear, true);
    EXPECT_EQ(round.at(1), Vector3());

    const Path smooth(corner, PathType::CatmullRom);
    EXPECT_GT(smooth.length(), straight.length());
    EXPECT_EQ(smooth.at(1), Vector3(3, 0, 1));
    EXPECT_EQ(Path(corner, PathType::CatmullRom, true).at(1), Vector3());
    const Path arch({{0, 0, 0}, {0, 4, 0}, {4, 4, 0}, {4, 0, 0}}, PathType::CubicBezier);
    EXPECT_NEAR(arch.at(0.5f).x, 2, 1e-4);
    EXPECT_NEAR(arch.at(0.5f).y, 3, 1e-4);
    EXPECT_EQ(Path({{1, 2, 3}}, PathType::CatmullRom).at(0.5f), Vector3(1, 2, 3));
}

} // namespace
} // namespace game
