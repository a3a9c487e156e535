#include "client/hud/SkillNameDisplayWidget.h"

#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(SkillNameDisplayWidget, NamesASkillOfTheHero) {
    PlayedField play("Village");
    auto* const widget = SceneObject::create("skill", play.client.canvas())->add<SkillNameDisplayWidget>();
    widget->tmp_labelName = SceneObject::create("name", widget->object())->add<Label>();
    widget->object()->setActive(false);
    const SkillData& skill = *play.hero().getDefaultAttack()->data;
    widget->show(skill.type);
    EXPECT_TRUE(widget->object()->activeSelf());
    EXPECT_EQ(widget->tmp_labelName->text, SkillDescTool::buildName(skill));
}

} // namespace
} // namespace game
