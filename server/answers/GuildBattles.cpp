// The ways to the battles of guilds, and to the bosses of the world.
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/guildbattles/GuildRaids.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Guilds.h"

namespace game {
namespace {

using namespace NetMsg;

// An unknown id and a field of another type are refused with the same error, so no caller can send
// a player to a battle of the wrong kind.
const FieldData& fieldOf(const Text& id, BattleType type) {
    const FieldData* const field = Data::FieldTable()->Get(id.get());
    require(field && field->type == type, "field.notfound");
    return *field;
}

// At its times.
void enterWorldBoss(Player& player, const WorldBoss_Enter& request, WorldBoss_Enter::Result& reply) {
    const FieldData& field = fieldOf(request.dungeonId, BattleType::WorldBoss);
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    reply.dungeonId = request.dungeonId;
    reply.dungeonIndex = request.dungeonIndex;
    // A closed boss is not an error: the request still gets its reply, with the dungeon filled in
    // above and Closed as its result. When the boss is open, the result code keeps its initial
    // value.
    if (Data::FieldInfoTable()->IsAvailableTime2(field.id, seconds, day)) {
        player.goTo(field.id);
    } else {
        reply.resultCode = WorldBoss_Enter::ResultCode::Closed;
    }
}

void enterFlagBattle(Player& player, const GuildPvP_TestBattle& request, GuildPvP_TestBattle::Result&) {
    const FieldData& field = fieldOf(request.dungeonId, BattleType::GuildPvP);
    // The guild itself is not used. The call is here to refuse a player who has none, before he is
    // moved.
    GuildLife::need(player);
    player.goTo(field.id);
}

// --- Raids: each guild has one, which is always open ---

std::shared_ptr<GuildRaidSchema> raidOf(const Guild& guild) {
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type != BattleType::GuildRaid) continue;
        auto made = std::make_shared<GuildRaidSchema>();
        made->Id = guild.Id();
        made->guildId = guild.Id();
        made->fieldId = field->id;
        return made;
    }
    return nullptr;
}
void listRaids(Player& player, const GetGuildRaidList&, GetGuildRaidList::Result& reply) {
    reply.list.edit().push_back(raidOf(GuildLife::need(player)));
}
void createRaid(Player& player, const CreateGuildRaid& request, CreateGuildRaid::Result& reply) {
    // Only the check counts here. The raid in the reply comes from raidOf, not from the requested
    // field.
    fieldOf(request.fieldId, BattleType::GuildRaid);
    const Guild& guild = GuildLife::need(player);
    reply.guildId = guild.Id();
    reply.info = raidOf(guild);
}
void enterRaid(Player& player, const EnterGuildRaidBattle& request, EnterGuildRaidBattle::Result&) {
    const Guild& guild = GuildLife::need(player);
    const auto its = raidOf(guild);
    // A raid carries its guild's id, so this also refuses a raid of another guild.
    require(its && its->Id == request.raidId, "field.notfound");
    player.goTo(its->fieldId, {}, guild.Id()); // where the others of his guild are
}

const Answers guildBattles(enterWorldBoss, enterFlagBattle, listRaids, createRaid, enterRaid);

} // namespace
} // namespace game
