/*
 * Fills two small displays: a fighter's battle power, calculated from its info and abilities, and
 * a character's portrait with its level.
 */
#include "client/modes/TeamStatsWidget.h"

#include "battle/monsters/Monster.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "engine/templates/Authored.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(TeamStatsWidget, Component, tmp_powerVal)
AUTHORED(TeamIconWidget, WidgetBase, sprite, optional(tmp_level))

void TeamStatsWidget::Set(const Monster* monster) {
    const auto* const parameters = Data::BattleParameter();
    // The former number also stays while there are no battle parameters.
    if (!monster || !parameters) return;
    GUIHelper::setInt(tmp_powerVal,
                      parameters->calcMonsterBattlePower(*monster->getInfo(), monster->abilities), true);
}

void TeamIconWidget::Set(const AvatarGuildSchema& avatar) {
    // A race without a data row keeps the former portrait, while the level is written in any case.
    if (const ChrData* const row = Data::GetChrData(avatar.raceType))
        GUIHelper::setSprite(sprite, row->chricon());
    GUIHelper::setInt(tmp_level, avatar.level, true);
}

} // namespace game
