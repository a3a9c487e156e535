/*
 * Checks how one line shows two numbers: their difference in tmp_val, the second number in
 * tmp_before, and a colour and an arrow that tell which is larger.
 */
#include "client/widgets/AbilityElementWidget.h"

#include "core/values/RaceType.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(AbilityElementWidget, TellsHowAnAbilityHasChanged) {
    const SampleData data;
    TestClient client;
    auto& line = client.canvas()->need<AbilityElementWidget>();
    line.arrowImg = SceneObject::create("arrowImg", client.canvas())->add<Image>();
    line.tmp_before = SceneObject::create("tmp_before", client.canvas())->add<Label>();
    const RaceType race("Crusader");
    // 120 against 100 gives 20, with the arrow left as drawn; 100 against 1200 takes upColor and
    // mirrors the arrow on its y axis.
    line.Set(race, MonsterAbilityType::PhysicalAttack, 120, 100);
    EXPECT_EQ(line.tmp_val->text, "20");
    EXPECT_EQ(line.tmp_before->text, "100");
    EXPECT_EQ(line.tmp_val->color, AbilityElementWidget::downColor);
    EXPECT_EQ(line.arrowImg->object()->localScale(), Vector3::one);
    line.Set(race, MonsterAbilityType::PhysicalAttack, 100, 1200);
    EXPECT_EQ(line.tmp_before->text, "1,200");
    EXPECT_EQ(line.arrowImg->color, AbilityElementWidget::upColor);
    EXPECT_EQ(line.arrowImg->object()->localScale(), Vector3(1, -1, 1)) << "it points down by itself";
}

} // namespace
} // namespace game
