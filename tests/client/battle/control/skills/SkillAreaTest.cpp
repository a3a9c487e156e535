/*
 * Checks the shapes that show where a skill will strike, and how their colours change. The first
 * tests compare outlines and surfaces with computed points, where z is ahead and x to the right,
 * and then the choice of shape for a skill and its projectile. The tests of the two effects step
 * the frame loop by hand, so that each colour can be compared at an exact time.
 */
#include "client/battle/control/skills/SkillArea.h"

#include "client/battle/control/skills/SkillRangeEffect.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using Kind = SkillArea::Kind;

TEST(SkillArea, ACircleIsRoundAndClosed) {
    const SkillArea made = SkillArea::circle(36, 4, 0.1f);
    // The first point is repeated at the end to close the line, which makes 37 of 36 parts. Point
    // 9 lies at 9 × 10 = 90 degrees. The surface adds the centre as its last vertex, hence 38.
    ASSERT_EQ(made.outline.size(), 37u);
    EXPECT_LT(Vector3::Distance(made.outline.front(), made.outline.back()), 1e-5f);
    EXPECT_LT(Vector3::Distance(made.outline[9], Vector3(4, 0.1f, 0)), 1e-5f) << "a quarter to the right";
    ASSERT_EQ(made.surface.vertices.size(), 38u);
    EXPECT_EQ(made.surface.vertices.back(), Vector3(0, 0.1f, 0));
    EXPECT_EQ(made.surface.triangles[0].size(), 37u * 3);
    EXPECT_EQ(SkillArea::circle(0, 4, 0.1f).kind, Kind::None);
}

TEST(SkillArea, AFanOpensAhead) {
    const SkillArea made = SkillArea::arc(10, 5, 60, 0);
    // The outline starts and ends at the tip. Points 5 to 15 span the 60 degrees in steps of 6, so
    // point 5 is at -30 degrees: x = -5 × sin 30 = -2.5 and z = 5 × cos 30 = 4.33.
    ASSERT_EQ(made.outline.size(), 20u);
    EXPECT_EQ(made.outline.front(), Vector3());
    EXPECT_EQ(made.outline.back(), Vector3());
    EXPECT_LT(Vector3::Distance(made.outline[5], Vector3(-2.5f, 0, 4.330127f)), 1e-4f);
    EXPECT_LT(Vector3::Distance(made.outline[10], Vector3(0, 0, 5)), 1e-4f);
    EXPECT_LT(Vector3::Distance(made.outline[15], Vector3(2.5f, 0, 4.330127f)), 1e-4f);
}

// What flies decides before the skill itself.
TEST(SkillArea, FollowsTheSkill) {
    using Range = MonsterSkillRangeType;
    // All skills below share this projectile, so what is set on it stays for the later checks and
    // their order matters.
    const auto shot = std::make_shared<ProjectileData>();
    const auto with = [&](Range range, std::vector<float> angles = {}) {
        const auto skill = SkillData().Clone();
        skill->rangeType = range;
        skill->applyAreaWidth = 2;
        skill->applyAreaHeight = 6;
        skill->projectile = std::make_shared<SkillProjectileFireData>();
        skill->projectile->projectileData = shot;
        if (!angles.empty()) skill->projectile->angles = angles;
        return SkillArea::of(*skill, 12, 0);
    };
    // The far right corner of the surface. For the box, a width of 2 reaches 1 to the right and a
    // height of 6 reaches 6 ahead.
    const auto reach = [](const SkillArea& area) {
        return area.surface.bounds.center + area.surface.bounds.extents;
    };
    EXPECT_EQ(with(Range::SingleTarget).kind, Kind::None);
    EXPECT_EQ(with(Range::MultiTargetInCircle).kind, Kind::Circle);
    EXPECT_EQ(with(Range::Arc).kind, Kind::Arc);
    EXPECT_EQ(reach(with(Range::MultiTargetInBox)), Vector3(1, 0, 6));
    shot->ext_Pierce = ProjectileKinds::Pierce();
    shot->ext_Pierce.edit().pierceDist = 9;
    // A piercing shot makes a strip as long as its pierceDist, whatever the range type says. With
    // several angles it becomes a fan instead, which reaches 9 × sin 30 = 4.5 to the side.
    EXPECT_EQ(reach(with(Range::MultiTargetInCircle)), Vector3(0.5f, 0, 9));
    const SkillArea fan = with(Range::SingleTarget, {-30, 0, 30});
    EXPECT_EQ(fan.kind, Kind::Arc);
    EXPECT_LT(Vector3::Distance(reach(fan), Vector3(4.5f, 0, 9)), 1e-4f);
    shot->ext_TimeBomb = ProjectileKinds::TimeBomb();
    shot->ext_TimeBomb.edit().radius = 3;
    // Pierce is still set, so this also shows that the time bomb goes before it.
    EXPECT_EQ(with(Range::Arc).kind, Kind::Circle);
}

TEST(SkillTargetingEffect, FadesWhereTheSkillHasStruck) {
    TestEngine engine;
    auto& effect = *SceneObject::create("effect")->add<SkillTargetingEffect>();
    effect.fadeDuration = 0.5f;
    effect.lineWaitingColor = {1, 0, 0, 0.8f};
    effect.createCircle(3);
    effect.onSkillExecuted({});
    const Line& edge = *effect.object()->get<Line>();
    EXPECT_EQ(edge.colors.at(0.5f).g, 0) << "from the first frame on";
    FrameLoop::step(0.25f);
    // Half of the fadeDuration has passed, so half of the alpha is left: 0.8 × 0.5 = 0.4. Two more
    // steps go past the end, where the object switches itself off.
    EXPECT_FLOAT_EQ(edge.colors.at(0.5f).a, 0.4f);
    EXPECT_EQ(edge.colors.at(0.5f).r, 1);
    for (int i = 0; i < 2; ++i) FrameLoop::step(0.25f);
    EXPECT_FALSE(effect.object()->active());
    effect.color1 = {0, 0, 0, 1};
    effect.colorEaseTime = 1;
    // Showing it again must wake the object and start the colours from color1: red rises for one
    // colorEaseTime and then sinks again.
    effect.show();
    const float there[] = {0.5f, 1, 0.5f};
    for (const float each : there) {
        FrameLoop::step(0.5f);
        EXPECT_NEAR(edge.colors.at(0).r, each, 1e-5f);
    }
}

TEST(SkillRangeEffect, IsARingBetweenTwoColours) {
    TestEngine engine;
    auto& ring = *SceneObject::create("ring")->add<SkillRangeEffect>();
    ring.color1 = {1, 0, 0, 1};
    ring.color2 = {0, 0, 1, 1};
    ring.colorEaseTime = 0.5f;
    ring.init(4);
    const Line& edge = *ring.object()->get<Line>();
    // z is compared with itself because the cosine of 90 degrees is not exactly zero in floats.
    // Only x and the height are really checked.
    EXPECT_EQ(edge.points.at(9), Vector3(4, ring.baseHeight, edge.points[9].z)) << "a quarter to the right";
    // Each step is half of the colorEaseTime. Red goes from 1 to 0 in two steps and back in two
    // more, and blue is always the rest up to 1.
    for (const float red : {0.5f, 0.0f, 0.5f, 1.0f, 0.5f}) {
        FrameLoop::step(0.25f);
        EXPECT_NEAR(edge.colors.at(0.5f).r, red, 1e-5f);
        EXPECT_NEAR(edge.colors.at(0.5f).b, 1 - red, 1e-5f);
    }
}

} // namespace
} // namespace game
