/*
 * Builds a new character in stages: the generator's starting set with its shortcuts switched to
 * autouse, then the costumes, the rows, and at last a TeamInfo under a fresh unique id.
 */
#include "server/accounts/NewCharacter.h"

#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "records/team/skills/ShortcutSchema.h"
#include "state/TeamRows.h"

namespace game {

TeamGenerator::InitialTeam equipBeginner(uint64_t teamId, const std::string& name, const RaceType& race,
                                         int32_t level) {
    auto beginner = TeamGenerator::generateInitialTeam(teamId, name, race, level);
    for (const auto& each : beginner.shortcuts) each->autouse = true;
    return beginner;
}

std::shared_ptr<TeamInfo> createCharacter(const std::string& name, const RaceType& race, int32_t level,
                                          const std::vector<ItemType>& costumes) {
    auto initial = equipBeginner(Uid::genUnique(), name, race, level);
    // The costumes have to join initial.items before rowsOf turns the set into rows, or the new
    // team would begin without them. skillInfo is handed over by itself once the team exists.
    TeamGenerator::generateInitialCostumes(initial.team.Id, initial.items, costumes,
                                           Data::LoadedTable<GameParameters>().initialCostumeDays);
    TeamRows rows = rowsOf(initial);
    rows.team.created = TimeUtil::GetCurrentUSec();
    rows.quest.initQuest();
    auto team = std::make_shared<TeamInfo>(std::move(rows));
    team->skillInfo = initial.skillInfo;
    return team;
}

} // namespace game
