#include "server/accounts/NewCharacter.h"

#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "records/team/TeamGenerator.h"
#include "state/TeamRows.h"

namespace game {

std::shared_ptr<TeamInfo> createCharacter(const std::string& name, const RaceType& race, int32_t level,
                                          const std::vector<ItemType>& costumes) {
    auto initial = TeamGenerator::generateInitialTeam(Uid::genUnique(), name, race, level);
    TeamGenerator::generateInitialCostumes(initial.team.Id, initial.items, costumes,
                                           Data::LoadedTable<GameParameters>().initialCostumeDays);
    TeamRows rows;
    rows.team = initial.team;
    rows.team.created = TimeUtil::GetCurrentUSec();
    rows.items = initial.items;
    rows.materials = initial.materials;
    rows.shortcuts = initial.shortcuts;
    rows.quest.initQuest();
    auto team = std::make_shared<TeamInfo>(std::move(rows));
    team->skillInfo = initial.skillInfo;
    return team;
}

} // namespace game
