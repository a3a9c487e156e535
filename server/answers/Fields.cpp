// The way from field to field.
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/battle/EnterBattle.h"
#include "messages/skills/Areas.h"
#include "messages/travel/FieldChannels.h"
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
    const auto& fields = *Data::FieldTable();
    const int32_t price = request.useWarpPoint ? fields.getWarpCost(fields.Get(player.fieldId), known) : 0;
    require(player.team->team.warppoint >= price, "field.nowarppoints");
    player.goTo(field, request.portalId);
    if (price > 0) player.team->reducePoint(RewardType::WarpPoint, price, reply.points.edit());
}

// --- Channels: each is a room of its own ---

constexpr int32_t channelsOfFields = 3;

void fieldChannelInfo(Player& player, const FieldChannelInfo&, FieldChannelInfo::Result& reply) {
    require(player.inOpenField(), "field.notfound");
    reply.maxChannelNumber = channelsOfFields;
    for (int32_t each = 0; each < channelsOfFields; ++each) {
        const auto there = player.server.playersOf(player.fieldId, static_cast<uint64_t>(each));
        reply.channelUserCounts.edit().push_back(static_cast<int32_t>(there.size()));
    }
}
void changeFieldChannel(Player& player, const ChangeFieldChannel& request,
                        ChangeFieldChannel::Result& reply) {
    const int32_t wanted = request.newChannelNumber;
    require(player.inOpenField() && wanted >= 0 && wanted < channelsOfFields, "field.notfound");
    if (static_cast<uint64_t>(wanted) != player.room) {
        player.goTo(player.fieldId, {}, static_cast<uint64_t>(wanted));
        player.staysInPlace = true;
    }
    reply.channelNumber = wanted;
}

// Once each time that he goes there.
void enterBattleState(Player& player, const EnterBattleState&, EnterBattleState::Result& reply) {
    require(!player.battle, "field.notfound");
    player.server.battle(player.fieldId, player.room).enter(player, reply);
}

// --- What battles in areas ask ---

void startArea(Player& player, const StartArea&) {
    if (player.battle && player.battle->course) player.battle->course->ready(player);
}
void endArea(Player& player, const EndAreaRequest& request) {
    if (player.battle && player.battle->course) player.battle->course->tasksDone(request.area);
}

const Answers fields(warpToField, fieldChannelInfo, changeFieldChannel, enterBattleState, startArea, endArea);

} // namespace
} // namespace game
