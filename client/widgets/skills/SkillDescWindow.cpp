/*
 * Writes a skill's name and description, both built from the same SkillData, into the labels of
 * one shared panel.
 */
#include "client/widgets/skills/SkillDescWindow.h"

#include "client/texts/SkillDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SkillDescWindow, Component, tmp_name, tmp_desc)

void SkillDescWindow::Hide() {
    // Static, so that SkillIconWidget can hand it over as a plain callback.
    EngineHelper::setActive(instance.get(), false);
}

void SkillDescWindow::Set(const std::shared_ptr<MonsterInfo>& monsterInfo, const SkillData& data) {
    tmp_name->setText(SkillDescTool::buildName(data));
    tmp_desc->setText(SkillDescTool::buildDesc(monsterInfo, data));
}

} // namespace game
