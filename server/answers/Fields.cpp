// The way from field to field.
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/battle/EnterBattle.h"
#include "messages/skills/Areas.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"

namespace game {
namespace {

using namespace NetMsg;

void warpToField(Player& player, const WarpToField& request, WarpToField::Result& reply) {
    const Text& field = request.fieldId.empty() ? player.team->team.savedFieldId : request.fieldId;
    const FieldData* const known = Data::FieldTable()->Get(field);
    require(known && known->type == BattleType::Field, "field.notfound"); // others have requests of their own
    if (request.useWarpPoint) {
        const auto& fields = *Data::FieldTable();
        const int32_t price = fields.getWarpCost(fields.Get(player.fieldId), known);
        require(player.team->team.warppoint >= price, "field.nowarppoints");
        player.team->reducePoint(RewardType::WarpPoint, price, reply.points.edit());
    }
    player.goTo(field, request.portalId);
}

void enterBattleState(Player& player, const EnterBattleState&, EnterBattleState::Result& reply) {
    FieldBattle& battle = player.server.battle(player.fieldId, player.room);
    if (player.battle) player.battle->leave(player);
    battle.enter(player, reply);
}

// --- What battles in areas ask ---

void startArea(Player& player, const StartArea&) {
    if (player.battle && player.battle->course) player.battle->course->ready(player);
}
void endArea(Player& player, const EndAreaRequest& request) {
    if (player.battle && player.battle->course) player.battle->course->tasksDone(request.area);
}

const Answers fields(warpToField, enterBattleState, startArea, endArea);

} // namespace
} // namespace game
