/*
 * Checks that a target circle lies on the ground under its unit, that its turning time depends on
 * how the unit moves, and which kinds hide on OnShow(false).
 */
#include "client/battle/view/indicators/TargetCircleEffect.h"

#include "client/battle/presentation/effects/StayOnGround.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(TargetCircleEffect, StaysOnTheGroundAndTurnsQuicklyWhileItsTargetWalks) {
    TestClient client;
    StayOnGround::groundHeight = 2;
    SceneObject* unit = SceneObject::create("unit");
    auto* circle = Templates::make<TargetCircleEffect>("Effect/TargetCircle/TargetCircleEnemy", nullptr);
    circle->target = unit;
    unit->setPosition({5, 9, 5});
    client.frames(1);
    EXPECT_EQ(circle->object()->position(), Vector3(5, 2, 5));
    // The jump from the origin counts as walking and gives the short turn of 2.
    EXPECT_EQ(circle->rotate->duration, 2);
    // A step of 0.3 does not renew the quick turn. It still holds after 8 frames and has given way
    // to 8 after 11.
    unit->setPosition({5.3f, 9, 5}); // no more than a sway
    client.frames(8);
    EXPECT_EQ(circle->rotate->duration, 2);
    client.frames(3);
    EXPECT_EQ(circle->rotate->duration, 8);
    EXPECT_TRUE(circle->rotate->object()->activeSelf()) << "it turns for ever";

    circle->OnShow(false);
    EXPECT_FALSE(circle->object()->activeSelf());
    for (const char* kind : {"Me", "Npc", "Player", "MainTarget", "Resource"}) {
        auto* other = Templates::make<TargetCircleEffect>(
            std::string("Effect/TargetCircle/TargetCircle") + kind, nullptr);
        ASSERT_TRUE(other) << kind;
        other->OnShow(false);
        // Of these kinds Me alone stays active when told to hide.
        EXPECT_EQ(other->object()->activeSelf(), std::string_view(kind) == "Me") << kind;
    }
    // The height is static and has to be put back for later tests.
    StayOnGround::groundHeight = 0;
}

} // namespace
} // namespace game
