/*
 * Checks the arrows that lead the hero along a path. CalcArrowPoints is tested alone as a plain
 * calculation from corners to arrow points, then a played field gives the hero path data and
 * watches what appears: lines for developers, and arrows that wait before they show, stay where
 * they were laid and vanish with the path. SkipRefreshUpdateTime is called where a test does not
 * want to wait for the next refresh.
 */
#include "client/battle/view/indicators/PathIndicator.h"

#include "client/battle/view/Combatant.h"
#include "client/battle/view/debug/BattleDebugRenderer.h"
#include "core/math/PlaneGeometry.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(PathIndicator, LongLegsHaveMoreArrows) {
    // Each leg is divided evenly and its last arrow lies on the corner: 9 gives 3, 6 and 9, the
    // leg of 0.5 after it gives none, and the one of 2.5 gives 12. Short legs are not added up, so
    // five of one metre have no arrow.
    const std::pair<std::vector<float>, std::vector<float>> cases[] = {
        // corners and arrows, metres from the start
        {{4}, {4}},
        {{5}, {2.5f, 5}},
        {{7}, {3.5f, 7}},
        {{1.5f}, {}},
        {{1, 2, 3, 4, 5}, {}},
        {{1, 3, 4}, {3}},
        {{9, 9.5f, 12}, {3, 6, 9, 12}},
    };
    for (const auto& [corners, arrows] : cases) {
        std::vector<Vector3> path, expected;
        for (const float at : corners) path.emplace_back(at, 0, 0);
        for (const float at : arrows) expected.emplace_back(at, 0, 0);
        EXPECT_EQ(PathIndicator::CalcArrowPoints({}, path), expected) << corners[0];
    }
    // Such a long leg would need more arrows than there are, so the number is capped.
    EXPECT_EQ(PathIndicator::CalcArrowPoints({}, {{600, 0, 0}}).size(), PathIndicator::ARROW_EFFECT_COUNT);
}

TEST(PathIndicator, ShowsTheWayItselfToDevelopers) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    Combatant& hero = *play.world().getHero();
    const Vector3 goal = hero.getPos() + Vector3(0, 0, 7);
    // The case without lines has to come first, since lines once drawn stay in the renderer for a
    // while.
    for (const bool isWanted : {false, true}) {
        PathIndicator::enableDrawDebugPathLine = isWanted;
        hero.SetPathData(std::make_shared<GoalPathData>(goal));
        PathIndicator::SkipRefreshUpdateTime();
        play.client.frames(2);
        EXPECT_EQ(BattleDebugRenderer::instance().primitives().empty(), !isWanted);
    }
    // The flag is static and would otherwise stay on for later tests.
    PathIndicator::enableDrawDebugPathLine = false;
    const Line& last = *BattleDebugRenderer::instance().primitives().back()->object()->get<Line>();
    EXPECT_LT(Vector3::Distance(last.points.back(), goal), 0.5f);
    EXPECT_EQ(last.colors.at(1), Color(1, 0, 0, 1));
}

TEST(PathIndicator, LeadsToTheGoalWhileNothingElseIsToDo) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    Combatant& hero = *play.world().getHero();
    auto* const indicator = hero.object()->getInTree<PathIndicator>();
    ASSERT_TRUE(indicator);
    SceneObject& root = *indicator->object()->children().at(0);
    const Vector3 start = hero.getPos(), goal = start + Vector3(0, 0, 7);
    hero.SetPathData(std::make_shared<GoalPathData>(goal));
    play.client.frames(40);
    // Nothing is shown 40 frames after the path was given, but 70 frames after it the arrows are
    // there.
    EXPECT_FALSE(root.active());
    play.client.frames(30);
    ASSERT_TRUE(root.active());
    SceneObject& first = *root.children().at(0);
    EXPECT_NEAR(MathHelper::CalcDist2D(first.position(), start), 0.5f, 0.01f);
    EXPECT_GT(first.forward().z, 0.9f);

    const Vector3 place = first.position();
    // The indicator sits in the hero's own object tree, so arrows that merely kept their local
    // position would move along with him.
    play.holdStick({1, 0});
    for (int i = 0; i < 9; ++i) {
        play.client.frames(1);
        EXPECT_LT(Vector3::Distance(first.position(), place), 0.001f) << "it does not go with him";
    }
    play.releaseStick();

    // They stay until he is sent somewhere, or two seconds are over.
    play.hero().setPos(start + Vector3(3, 0, 0));
    // The view is put where the simulated hero was just placed, so the new arrows are measured
    // from a position on which both agree.
    hero.setPos(play.hero().getPos());
    PathIndicator::SkipRefreshUpdateTime();
    play.client.frames(1);
    EXPECT_NEAR(MathHelper::CalcDist2D(first.position(), hero.getPos()), 0.5f, 0.01f);

    hero.SetPathData(nullptr);
    play.client.frames(1);
    EXPECT_FALSE(root.active());
}

} // namespace
} // namespace game
