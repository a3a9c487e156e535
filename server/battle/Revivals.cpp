#include "server/battle/Revivals.h"

#include "core/definitions/ResourceDungeonDefinition.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "server/battle/BattleNews.h"
#include "server/battle/Course.h"
#include "server/battle/Entries.h"
#include "server/battle/FieldBattle.h"

namespace game {

// Away from who has killed it.
static Vector3 startOf(const FieldBattle& battle, const Monster& unit) {
    return battle.course && battle.course->hasAreas() ? battle.placeOf(unit.teamFlag).pos
                                                      : entryOf(battle.world().fieldData);
}

// Seconds in which nobody hurts who has got up where one arrives, unless he strikes himself. Else his enemies
// would wait for him there, again and again, and he could not even leave the field.
static float safetyIn(const FieldData& field) {
    constexpr float inFields = 10;
    if (field.type == BattleType::CastleBattle) return Data::GameParameters()->castleBattle.reviveImmuneTime;
    if (field.type == BattleType::ResourceDungeon) return ResourceDungeonDefinition::REVIVED_IMMUNE_TIME;
    return field.isPKDeathPenaltyArea() ? inFields : 0;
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
    const float safety = safetyIn(battle_.world().fieldData);
    if (safety > 0 && Vector3::Distance(unit.getPos(), startOf(battle_, unit)) < 1)
        unit.addLegacyState(battle_.rules.newUid(), MonsterStateType::Immune, true, {}, safety, nullptr);
}

} // namespace game
