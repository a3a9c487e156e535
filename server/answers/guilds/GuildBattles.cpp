// The ways to the battles of guilds, and to the bosses of the world.
#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/framework/Data.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/guildbattles/GuildPvP.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/operators/Managers.h"

namespace game {
namespace {

using namespace NetMsg;
using Tickets::fieldOf;

// The first instance of the boss in which there is still a place.
uint64_t roomAt(const Player& player, const WorldBossData& boss) {
    const int32_t places = std::max(boss.maxUserPerInstance(), 1);
    uint64_t room = 1;
    while (!Tickets::findPlace(player, boss, room, places)) ++room;
    return room;
}

// Leads to a world boss during its hours. The ticket is only taken with the reward, so a player who was
// defeated can come back.
void enterWorldBoss(Player& player, const WorldBoss_Enter& request, WorldBoss_Enter::Result& reply) {
    const FieldData& field = fieldOf(request.dungeonId, BattleType::WorldBoss);
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    reply.dungeonId = request.dungeonId;
    reply.dungeonIndex = request.dungeonIndex;
    if (Data::FieldInfoTable()->IsAvailableTime2(field.id, seconds, day)) {
        Tickets::need(player, field);
        player.goTo(field.id, {}, roomAt(player, dynamic_cast<const WorldBossData&>(field)));
    } else {
        reply.resultCode = WorldBoss_Enter::ResultCode::Closed;
    }
}

// Leads developers into a flag battle at once. All others gather in rooms.
void enterFlagBattle(Player& player, const GuildPvP_TestBattle& request, GuildPvP_TestBattle::Result&) {
    const FieldData& field = fieldOf(request.dungeonId, BattleType::GuildPvP);
    needCheats(player);
    player.goTo(field.id);
}

const Answers guildBattles(enterWorldBoss, enterFlagBattle);

} // namespace
} // namespace game
