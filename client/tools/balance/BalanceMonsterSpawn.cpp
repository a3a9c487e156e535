/*
 * Fills a battle with two teams from their scripts and sets them fighting. CreateUnits turns each
 * script entry into units and gives them the next places on their team's spiral; FightUnits then
 * starts a routine that puts controllers on the units other than the hero. Init must give the
 * battle first, since without one these calls do nothing. CreateUnits ends the routine, so
 * FightUnits has to be called again for the new units.
 */
#include "client/tools/balance/BalanceMonsterSpawn.h"

#include <algorithm>
#include <limits>

#include "battle/monsters/MonsterGenerator.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"
#include "client/tools/balance/BalanceMonsterController.h"
#include "client/tools/balance/BalanceTextParser.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "core/generic/Exception.h"
#include "core/ids/Uid.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED_RECORD(BalanceMonsterSpawn::UnitTeam, objTeamSpawnPos)
AUTHORED(BalanceMonsterSpawn, Component, unitTeamList)

int32_t BalanceMonsterSpawn::GetIndexToTeamFlag(std::size_t index) {
    return index == 0 ? 2 : index == 1 ? 3 : 0;
}

void BalanceMonsterSpawn::Forget() {
    // The routine uses the battle, so it ends first.
    coFightUnitsCheck_.stop();
    battle_ = nullptr;
}

// --- Who comes ---

std::vector<BalanceMonsterSpawn::SpawnUnit> BalanceMonsterSpawn::LoadData(std::size_t team) {
    constexpr const char* files[] = {"/BalanceTool/TeamBlack.txt", "/BalanceTool/TeamWhite.txt"};
    // Further teams have no script and stay empty.
    if (team >= std::size(files)) return {};
    return BalanceTextParser::ReadFile(files[team]);
}

static uint8_t levelOf(const BalanceMonsterSpawn::Skill& skill) {
    // The level becomes a single byte: the cast alone would turn 300 into 44, so such a level
    // throws instead.
    if (skill.level >= 0 && skill.level <= std::numeric_limits<uint8_t>::max())
        return static_cast<uint8_t>(skill.level);
    throw OverflowException(format("Skill {0} has no level {1}", skill.type, skill.level));
}

std::shared_ptr<MonsterInfo> BalanceMonsterSpawn::describe(const SpawnUnit& unit) const {
    SpawnInfoData spawn;
    spawn.fieldId = "TestGame";
    spawn.race = RaceType(unit.racestr);
    spawn.level = unit.level;
    // The race's own skills come only when the script names none; otherwise the script's list is
    // added below.
    spawn.withSkill = unit.skilllist.empty();
    auto info = MonsterGenerator::generateSpawn(0, Uid::genMon(Uid::AI), spawn, 0);
    if (!info) return info; // the log names the race
    for (const Item& each : unit.itemlist) {
        const auto item = std::make_shared<ItemSchema>();
        item->type = static_cast<int32_t>(each.type);
        item->strengthen = each.strengthen;
        item->optionSlotGrade = static_cast<uint8_t>(each.optionSlotNum);
        info->items->push_back(item);
    }
    for (const Skill& each : unit.skilllist) {
        info->skillInfos.edit().push_back(MonsterSkillInfo{each.type, levelOf(each)});
    }
    return info;
}

void BalanceMonsterSpawn::CreateUnits() {
    if (!battle_) return;
    std::vector<std::vector<SpawnUnit>> scripts;
    // Read before anything is removed, so a script that throws here leaves the present units in
    // place.
    for (std::size_t i = 0; i < unitTeamList.size(); ++i) scripts.push_back(LoadData(i));
    ClearUnits();
    coFightUnitsCheck_.stop();
    for (std::size_t i = 0; i < unitTeamList.size(); ++i) {
        UnitTeam& team = unitTeamList[i];
        team.unitList = std::move(scripts[i]);
        // One spiral serves the whole team: after an entry of 3 units, the next entry begins at
        // the fourth place.
        BalanceGrid grid(team.objTeamSpawnPos ? team.objTeamSpawnPos->position() : object()->position());
        for (SpawnUnit& unit : team.unitList) {
            unit.level = std::max(unit.level, 1);
            for (int32_t n = 0; n < unit.count && !unit.racestr.empty(); ++n) {
                // A unit that cannot be described takes up no place, as GetPos is called only for
                // those added.
                if (const auto info = describe(unit))
                    battle_->add(info, GetIndexToTeamFlag(i), grid.GetPos());
            }
        }
    }
}

void BalanceMonsterSpawn::ClearUnits() {
    if (!battle_) return;
    // The ids are gathered first, since removing entities would disturb the walk over them.
    std::vector<uint64_t> others;
    for (Entity& entity : battle_->world().getEntities()) {
        if (entity.asMonster() && !battle_->worldProxy().isHero(&entity)) others.push_back(entity.getUid());
    }
    for (const uint64_t uid : others) battle_->world().removeEntity(uid); // their views go with them
    for (auto* const circle : Scenes::all<TargetCircleEffect>()) circle->object()->destroyNow();
}

// --- How they fight ---

void BalanceMonsterSpawn::letFight(OfflineBattle& battle) {
    const auto combatants = battle.worldProxy().combatants(); // some may leave meanwhile
    for (const auto& [uid, view] : combatants) {
        Monster* const unit = view ? view->monster() : nullptr;
        if (!unit || battle.worldProxy().isHero(uid)) continue;
        // A unit met before keeps its controller; only autoAttack is raised again, which undoes a
        // moveTo or moveDir that lowered it.
        auto* controller = view->object()->get<BalanceMonsterController>();
        if (!controller) {
            controller = view->object()->add<BalanceMonsterController>();
            controller->SetBalanceMonsterController(*unit, battle.worldProxy(),
                                                    std::make_shared<SkillUseHandler>(battle.simulation));
        }
        controller->autoAttack = true;
    }
}

void BalanceMonsterSpawn::FightUnits() {
    // While the routine runs, a second call starts no other.
    if (battle_ && !coFightUnitsCheck_) coFightUnitsCheck_ = start(CoFightUnitsCheck());
}
Routine BalanceMonsterSpawn::CoFightUnitsCheck() {
    // The first round comes at once and the next ones a second apart, so units that arrive later
    // get their controller within about a second.
    for (; battle_; co_await seconds(1)) letFight(*battle_);
}

} // namespace game
