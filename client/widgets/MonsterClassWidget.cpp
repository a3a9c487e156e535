/*
 * Fills the badge from the table of classes. A race is first turned into its class, and the class
 * gives the name and one of two icons.
 */
#include "client/widgets/MonsterClassWidget.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/log/Logger.h"
#include "data/abilities/BaseAbilityTable.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(MonsterClassWidget, Component, img, optional(tmp_label), largeIcon)

void MonsterClassWidget::Set(BaseAbilityClassType type) {
    // The name goes first: a class without a row still changes the label, but keeps the sign that
    // was there.
    GUIHelper::setText(tmp_label, MonsterDescTool::BuildClassName(type));
    const BaseAbilityData* const row = Data::LoadedTable<BaseAbilityTable>().Get(type);
    if (!row) return Logger::Debug("class type is invalid " + toText(type));
    if (GUIHelper::setSprite(img, largeIcon ? row->icon_L : row->icon_S)) img->setNativeSize();
}

void MonsterClassWidget::Set(const RaceType& race) {
    if (const ChrData* const row = Data::GetChrData(race)) Set(row->classType);
}

} // namespace game
