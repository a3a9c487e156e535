// The ways to the battles of guilds, and to the bosses of the world.
#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/castle/CastleBattle.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/guildbattles/GuildRaids.h"
#include "server/Answers.h"
#include "server/Player.h"

namespace game {
namespace {

using namespace NetMsg;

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
    if (Data::FieldInfoTable()->IsAvailableTime2(field.id, seconds, day)) {
        player.goTo(field.id);
    } else {
        reply.resultCode = WorldBoss_Enter::ResultCode::Closed;
    }
}

void enterCastle(Player& player, const CastleBattle_Enter& request, CastleBattle_Enter::Result&) {
    player.goTo(fieldOf(request.castleId, BattleType::CastleBattle).id);
}
void enterFlagBattle(Player& player, const GuildPvP_TestBattle& request, GuildPvP_TestBattle::Result&) {
    player.goTo(fieldOf(request.dungeonId, BattleType::GuildPvP).id);
}

// --- Raids: the sample game has one, which is always open ---

std::shared_ptr<GuildRaidSchema> raid() {
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        if (field->type != BattleType::GuildRaid) continue;
        auto made = std::make_shared<GuildRaidSchema>();
        made->Id = 1;
        made->fieldId = field->id;
        return made;
    }
    return nullptr;
}
void listRaids(Player&, const GetGuildRaidList&, GetGuildRaidList::Result& reply) {
    reply.list.edit().push_back(raid());
}
void createRaid(Player&, const CreateGuildRaid& request, CreateGuildRaid::Result& reply) {
    fieldOf(request.fieldId, BattleType::GuildRaid);
    reply.info = raid();
}
void enterRaid(Player& player, const EnterGuildRaidBattle& request, EnterGuildRaidBattle::Result&) {
    const auto its = raid();
    require(its && its->Id == request.raidId, "field.notfound");
    player.goTo(its->fieldId);
}

const Answers guildBattles(enterWorldBoss, enterCastle, enterFlagBattle, listRaids, createRaid, enterRaid);

} // namespace
} // namespace game
