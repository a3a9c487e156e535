/*
 * Shows a widget for one skill of a played hero and checks that it becomes visible and carries the
 * skill's built name. The label is made by hand and the widget switched off first, so that show()
 * has to do both.
 */
#include "client/hud/SkillNameDisplayWidget.h"

#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "client/texts/SkillDescTool.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

TEST(SkillNameDisplayWidget, NamesASkillOfTheHero) {
    PlayedField play("Village");
    auto* const widget = SceneObject::create("skill", play.client.canvas())->add<SkillNameDisplayWidget>();
    widget->tmp_labelName = SceneObject::create("name", widget->object())->add<Label>();
    widget->object()->setActive(false);
    const Skill& skill = *play.hero().skillMgr->getDefaultSkill(0);
    widget->show(skill.getSkillType());
    EXPECT_TRUE(widget->object()->activeSelf());
    EXPECT_EQ(widget->tmp_labelName->text, SkillDescTool::buildName(skill.getData()));
}

} // namespace
} // namespace game
