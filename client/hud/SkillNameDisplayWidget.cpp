/*
 * Switches the widget on and writes the skill's name as the race of the player's team has it;
 * without a team or a label the text stays as it was.
 */
#include "client/hud/SkillNameDisplayWidget.h"

#include "client/net/session/Session.h"
#include "client/texts/SkillDescTool.h"
#include "engine/templates/Authored.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED(SkillNameDisplayWidget, Component, tmp_labelName)

void SkillNameDisplayWidget::show(int32_t skillType) {
    object()->setActive(true);
    const TeamInfo* const team = Session::getTeamInfo();
    if (team && tmp_labelName) tmp_labelName->setText(SkillDescTool::buildName(team->raceType(), skillType));
}

} // namespace game
