/*
 * Reads which floor a character has cleared, and lets a request for the next one pass only while
 * that floor exists and the week has enough time left.
 */
#include "server/subjects/contests/TowerClimb.h"

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/modes/InfTowerTable.h"
#include "data/parameters/GameParameters.h"
#include "server/Answers.h"
#include "server/Player.h"

namespace game {

int32_t TowerClimb::clearedBy(const Player& player) {
    return player.team->infTower.present() ? player.team->infTower->GetCleared() : 0;
}

void TowerClimb::needNext(const Player& player) {
    require(Data::InfTowerTable()->Get(clearedBy(player) + 1) != nullptr, "tower.allcleared");
    const auto closed = static_cast<uint32_t>(Data::LoadedTable<GameParameters>().infTowerForbidenDuration);
    // With 600 seconds closed, a request 601 seconds before the new week passes, one at 600 does
    // not.
    require(TimeUtil::GetCurrentUSec() + closed < TimeUtil::getNextGameWeekUSec(), "dungeon.closed");
}

} // namespace game
