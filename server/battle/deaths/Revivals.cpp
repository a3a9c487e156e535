#include "server/battle/deaths/Revivals.h"

#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "server/battle/BattleNews.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Entries.h"

namespace game {

// The place where a unit gets up: the beginning of its side or of the field, away from its killer.
static Vector3 startOf(const FieldBattle& battle, const Monster& unit) {
    return battle.course && battle.course->hasAreas() ? battle.placeOf(unit.teamFlag).pos
                                                      : entryOf(battle.world());
}

void Revivals::begin(Monster& unit, bool inPlace) {
    const auto& parameters = Data::LoadedTable<GameParameters>();
    const Vector3 place = inPlace ? unit.getPos() : startOf(battle_, unit);
    unit.reviveStart(parameters.reviveHpRate, parameters.reviveMpRate, place, unit.getRot(), true);
    news_.reviveStarted(unit, parameters.reviveHpRate, parameters.reviveMpRate);
    reviving_.push_back(unit.getUid());
}

void Revivals::update() {
    std::erase_if(reviving_, [this](uint64_t unitId) {
        Monster* const unit = battle_.world().findMonster(unitId);
        if (unit && (unit->isReviving() || unit->IsDead())) return false;
        if (unit) end(*unit);
        return true;
    });
}

// The unit itself tells of its revival before it has its HP.
void Revivals::end(Monster& unit) {
    battle_.world().events.onMonsterRevive(unit);
    if (Vector3::Distance(unit.getPos(), startOf(battle_, unit)) < 1) protectArrival(battle_, unit);
}

} // namespace game
