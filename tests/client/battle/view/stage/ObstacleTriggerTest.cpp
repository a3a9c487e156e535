/*
 * Checks that a wall turns clear while the hero is inside a trigger's area, and that the distance
 * from a point to a line segment is right. The area is tested with bare positions first. Then the
 * trigger is moved round a hero who stands still, and its status is read after each frame.
 */
#include "client/battle/view/stage/ObstacleTrigger.h"

#include "client/battle/view/Combatant.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Renderer.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(ObstacleTrigger, AWallIsClearWhileTheHeroIsBehindIt) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    Material stone;
    auto* const wall = SceneObject::create("wall")->add<MeshRenderer>();
    wall->materials = {&stone};
    auto* const trigger = SceneObject::create("trigger")->add<ObstacleTrigger>();
    trigger->object()->add<BoxCollider>()->size = {6, 2, 10}; // looks along z
    trigger->targetObject = wall->object();

    // Height does not count, as a place 50 up is inside. The box reaches 3 to each side, yet (2.9,
    // -3) is outside, so the area is narrower than its collider.
    const std::pair<Vector3, bool> places[] = {{{0, 50, -4}, true},
                                               {{0, 0, -6}, false},
                                               {{2.5f, 0, -4}, true},
                                               {{2.9f, 0, -3}, false},
                                               {{0, 0, 6}, false}};
    for (const auto& [place, isInside] : places) EXPECT_EQ(trigger->isInside(place), isInside) << place.z;

    const Vector3 hero = play.hero().getPos();
    using enum ObstacleTrigger::TriggerStatus;
    const auto stepTo = [&](const Vector3& middle) {
        // An offset of 4 puts the hero at (0, -4) of the trigger, which is inside by the list
        // above.
        trigger->object()->setPosition(middle + Vector3(0, 0, 4));
        play.client.frames(1);
        return trigger->CurrentTriggerStatus();
    };
    EXPECT_EQ(stepTo(hero + Vector3(20, 0, 0)), None);
    EXPECT_EQ(stepTo(hero), GoInside);
    // The wall wears a paler material for now, and stone itself is not changed.
    EXPECT_EQ(wall->material()->color().a, 0.2f);
    EXPECT_EQ(stepTo(hero), Inside);
    EXPECT_EQ(stepTo(hero + Vector3(20, 0, 0)), GoOut);
    EXPECT_EQ(wall->material(), &stone);
    EXPECT_EQ(stepTo(hero), Inside) << "he was away for a single frame";
    EXPECT_EQ(wall->material(), &stone);
}

TEST(ObstacleTrigger, KnowsTheDistanceToALine) {
    const std::tuple<Vector2, Vector2, double, Vector2> cases[] = {
        // a point, the line's end, how far it is and from where
        {{5, 4}, {10, 0}, 4, {5, 0}},
        {{-3, 4}, {10, 0}, 5, {0, 0}},
        {{13, 4}, {10, 0}, 5, {10, 0}},
        {{3, 4}, {0, 0}, 5, {0, 0}}};
    // A point past either end is measured from that end: from (13, 4) to (10, 0) is 3 across and 4
    // up, so 5. A line without length counts as its one point.
    for (const auto& [point, end, distance, nearest] : cases) {
        Vector2 closest;
        EXPECT_EQ(ObstacleTrigger::FindDistanceToSegment(point, {0, 0}, end, closest), distance);
        EXPECT_EQ(closest, nearest);
    }
}

} // namespace
} // namespace game
