// The way from field to field.
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/battle/EnterBattle.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/battle/FieldBattle.h"

namespace game {
namespace {

using namespace NetMsg;

void warpToField(Player& player, const WarpToField& request, WarpToField::Result&) {
    const Text& field = request.fieldId.empty() ? player.team->team.savedFieldId : request.fieldId;
    require(Data::FieldTable()->Get(field) != nullptr, "field.notfound");
    player.goTo(field, request.portalId);
}

void enterBattleState(Player& player, const EnterBattleState&, EnterBattleState::Result& reply) {
    FieldBattle& battle = player.server.battle(player.fieldId);
    if (player.battle) player.battle->leave(player);
    battle.enter(player, reply);
}

const Answers fields(warpToField, enterBattleState);

} // namespace
} // namespace game
