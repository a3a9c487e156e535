/*
 * Counts the players whom a character has killed, and sets the count back to zero once enough time
 * has passed since the last of them. The chore goes through all players but looks only at those in
 * a battle.
 */
#include "server/subjects/Chaotic.h"

#include "core/time/TimeUtil.h"
#include "data/characters/ChaoTable.h"
#include "data/framework/Data.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"

namespace game {

namespace {

void forgive(Player& player) {
    TeamTable& record = player.team->team;
    if (record.killedPlayerCount == 0) return;
    const uint32_t since = TimeUtil::GetCurrentUSec() - record.killedPlayerTimestamp;
    if (since < Data::ChaoTable()->GetCalcChaoReleaseTime(record.killedPlayerCount)) return;
    record.killedPlayerCount = 0;
    player.changed();
}
void forgiveAll(GameServer& server) {
    for (const auto& [id, player] : server.players) {
        if (player->battle) forgive(*player);
    }
}
const Chore forgiving(forgiveAll);

} // namespace

void countPlayerKill(TeamTable& killer) {
    ++killer.killedPlayerCount;
    // Each kill starts the wait anew for the whole count.
    killer.killedPlayerTimestamp = TimeUtil::GetCurrentUSec();
}

} // namespace game
