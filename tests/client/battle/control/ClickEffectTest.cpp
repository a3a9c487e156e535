/*
 * Shows the click mark at two places in turn and checks that one and the same object serves both,
 * moves to the new place and goes dark soon after.
 */
#include "client/battle/control/ClickEffect.h"

#include "engine/objects/Scenes.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(ClickEffect, MarksOnePlaceForAMoment) {
    TestClient client;
    for (const float x : {3.0f, 8.0f}) {
        ClickEffect::show({x, 0, 0});
        const auto marks = Scenes::all<ClickEffect>(true);
        ASSERT_EQ(marks.size(), 1u);
        EXPECT_EQ(marks[0]->object()->position().x, x);
        EXPECT_TRUE(marks[0]->object()->active());
        EXPECT_TRUE(client.until([&] { return !marks[0]->object()->active(); }, 3));
    }
}

} // namespace
} // namespace game
