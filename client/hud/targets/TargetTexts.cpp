/*
 * Helpers that build a unit's title, tell whether names are kept back in the current battle, and
 * mark a unit's view as selected.
 */
#include "client/hud/targets/TargetTexts.h"

#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/ChaoDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "core/text/Format.h"
#include "records/units/MonsterInfo.h"

namespace game {

std::string TargetTexts::buildName(const Monster& monster) {
    const MonsterInfo& info = *monster.getInfo();
    // A player goes by his team name, coloured with the help of his chao grade, anything else by
    // the name of its race.
    const std::string name =
        monster.isPlayer()
            ? ChaoDescTool::ConvertTextToColorText(monster.teamName().get(), info.chaoGrade, false, "ffffff")
            : MonsterDescTool::BuildName(info.raceType);
    return format("Lv.{0} {1}", monster.Level(), name);
}

bool TargetTexts::isNameHidden() {
    // The type of the battle's parameters decides; without parameters the cast gives null, hence
    // false.
    return dynamic_cast<const ShowDownSingleBountyBattleParam*>(CurrentBattle::param());
}

void TargetTexts::select(const Monster* monster, bool show) {
    const WorldProxy* const world = WorldProxy::instance();
    // A null monster, a missing world or a unit without a view ends without effect.
    Combatant* const view = monster && world ? world->findCombatant(*monster) : nullptr;
    if (view) view->selectCombatant(show);
}

} // namespace game
