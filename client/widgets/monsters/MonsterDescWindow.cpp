/*
 * Fills the panel with a monster's name and description, both built from its race type, which the
 * overload for a monster record passes on; Hide only switches the shared instance off.
 */
#include "client/widgets/monsters/MonsterDescWindow.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/EngineHelper.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(MonsterDescWindow, Component, tmp_name, tmp_desc)

void MonsterDescWindow::Hide() {
    EngineHelper::setActive(instance.get(), false);
}

void MonsterDescWindow::Set(const RaceType& type) {
    tmp_name->setText(MonsterDescTool::BuildName(type));
    tmp_desc->setText(MonsterDescTool::BuildDesc(type));
}
void MonsterDescWindow::Set(const MonsterInfo& monster) {
    Set(monster.raceType);
}

} // namespace game
