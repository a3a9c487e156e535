/*
 * Fills one cell of a quest's monster list with the name and picture of a race; a race without a
 * character row gets the name only.
 */
#include "client/hud/quests/QuestHuntMonsterIcon.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(QuestHuntMonsterIcon, Component, icon, monsterName)

void QuestHuntMonsterIcon::Set(const RaceType& raceType) {
    GUIHelper::setText(monsterName, MonsterDescTool::BuildName(raceType));
    const ChrData* const row = Data::GetChrData(raceType);
    if (row) GUIHelper::setSprite(icon, row->chricon());
}

} // namespace game
