// The way from field to field.
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/rewards/PriceInfo.h"
#include "data/states/MonsterStateType.h"
#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "messages/chat/Chat.h"
#include "messages/travel/FieldChannels.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/battle/Beside.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Channels.h"
#include "server/battle/ways/LastCondition.h"
#include "server/battle/ways/LeftBehind.h"
#include "server/battle/ways/WaysIn.h"
#include "server/subjects/DiceRolls.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"

namespace game {
namespace {

using namespace NetMsg;

bool standsAtGateTo(const Player& player, const FieldData& field) {
    return isBeside(player, [&](const NpcPointData& point) {
        return point.npcType == NpcType::WarpPointIn && point.arg == field.id;
    });
}

// On a slow line he asks again. What the way costs he has paid.
bool isOnHisWayTo(const Player& player, const FieldData& goal) {
    return !player.battle && goal.id == player.fieldId;
}

// The price of a warp in warp points. Gates are free, and so are the way back to his own field, any way out
// of a closed field, and all ways for game masters.
int32_t warpPrice(const Player& player, const WarpToField& request, const FieldData& goal) {
    if (isOnHisWayTo(player, goal)) return 0;
    const bool isFree = request.fieldId.empty() || standsAtGateTo(player, goal) || mayCheat(player) ||
                        ClosedContents::isClosed(player, ContentLockType::Map, player.fieldId);
    if (isFree && !request.useWarpPoint) return 0;
    return Data::FieldTable()->getWarpCost(Data::FieldTable()->Get(player.fieldId), &goal);
}

// What a player who was killed often has to pay to enter a field where players fight. Without paying he has
// to wait.
Maybe<PriceInfo> tollOf(const Player& player, const WarpToField& request, const FieldData& goal) {
    Maybe<PriceInfo> toll;
    if (request.fieldId.empty() || isOnHisWayTo(player, goal) || !goal.isPKDeathPenaltyArea() ||
        ClosedContents::isClosed(player, ContentLockType::PkDeathPenalty) ||
        !player.team->team.IsPkDeathPenaltyActive(TimeUtil::GetCurrentUSec(), toll))
        return {};
    require(request.forceEnterToPk && toll.present() && player.team->hasPoint(*toll), "pkdeath.penatyactive");
    return toll;
}

// Limits how often he can enter the field in which he is already. All players there see him leave and come
// each time.
const CharacterState<Pace> channelPace("channelpace");
void needPause(const Player& player, const std::string& goal) {
    require(goal != player.fieldId || channelPace.of(player).allows(3, 5), "request.toooften");
}

// Who stays in his field stays in its channel.
uint64_t channelIn(const Player& player, const FieldData& goal) {
    return goal.id == player.fieldId ? player.room : 0;
}

void warpToField(Player& player, const WarpToField& request, WarpToField::Result& reply) {
    TeamInfo& team = *player.team;
    const Text field = request.fieldId.empty()
                           ? Text(ClosedContents::fieldOrTown(player, *team.team.savedFieldId))
                           : request.fieldId;
    const FieldData* const known = Data::FieldTable()->Get(field);
    require(known && known->type == BattleType::Field, "field.notfound"); // others have requests of their own
    require(request.fieldId.empty() || !ClosedContents::isClosed(player, ContentLockType::Map, field),
            "field.notfound");
    const int32_t price = warpPrice(player, request, *known);
    require(price == 0 || team.hasPoint(RewardType::WarpPoint, price), "field.nowarppoints");
    const Maybe<PriceInfo> toll = tollOf(player, request, *known);
    needPause(player, known->id);
    const Text entry = isOnHisWayTo(player, *known) ? Text(player.visit.entry)
                       : price > 0                  ? request.portalId
                                                    : Text();
    player.goTo(field, entry, channelIn(player, *known));
    if (price > 0) team.reducePoint(RewardType::WarpPoint, price, reply.points.edit());
    if (toll.present()) team.reducePoint(toll->type, toll->point, reply.points.edit());
}

// Somebody or something there brings him to another place, mostly of the same field.
void warpToPortal(Player& player, const WarpToPortal& request, WarpToPortal::Result&) {
    const auto leadsThere = [&](const NpcPointData& way) {
        return way.npcType == NpcType::WarpPointIn && way.arg == request.fieldId &&
               way.resourceId == request.portalId;
    };
    const FieldData* const field = Data::FieldTable()->Get(request.fieldId);
    require(field && field->type == BattleType::Field && !request.portalId.empty() &&
                isBeside(player, leadsThere),
            "field.notfound");
    require(!ClosedContents::isClosed(player, ContentLockType::Map, field->id), "field.notfound");
    needPause(player, field->id);
    player.goTo(field->id, request.portalId.get(), channelIn(player, *field));
}

// --- Channels: each is a room of its own ---

void fieldChannelInfo(Player& player, const FieldChannelInfo&, FieldChannelInfo::Result& reply) {
    require(player.inOpenField(), "travel.onlyfromfield");
    reply.maxChannelNumber = Channels::ofEachField;
    for (int32_t each = 0; each < Channels::ofEachField; ++each) {
        const auto there = player.server.playersOf(player.fieldId, static_cast<uint64_t>(each));
        reply.channelUserCounts.edit().push_back(static_cast<int32_t>(there.size()));
    }
}
void changeFieldChannel(Player& player, const ChangeFieldChannel& request,
                        ChangeFieldChannel::Result& reply) {
    const int32_t wanted = request.newChannelNumber;
    require(player.inOpenField(), "travel.onlyfromfield");
    require(wanted >= 0 && wanted < Channels::ofEachField, "field.notfound");
    if (static_cast<uint64_t>(wanted) != player.room) {
        // Who has just come or got up is safe, and may go: his killer would strike him until he no longer is.
        const Monster* const unit = player.unit();
        const bool isSafe = unit && unit->checkState(MonsterStateType::Immune);
        const bool flees = unit && !unit->IsDead() && !isSafe && player.battle->isDisturbed(player);
        require(!flees, "travel.fighting");
        require(Channels::haveRoom(player, player.fieldId, static_cast<uint64_t>(wanted)),
                "travel.channelfull");
        needPause(player, player.fieldId);
        // A player who is still on his way into the field comes into the other channel by the same gate.
        player.goTo(player.fieldId, player.visit.entry, static_cast<uint64_t>(wanted));
        player.visit.staysInPlace = lastFields.of(player) == player.fieldId;
    }
    reply.channelNumber = wanted;
}

// Lets the player into his field, once each time that he goes there.
void enterBattleState(Player& player, const EnterBattleState&, EnterBattleState::Result& reply) {
    if (player.battle) {
        int32_t& ways = waysIn.of(player).more;
        const Course* const course = player.battle->course.get();
        const bool isOver = course && course->isOver(); // the next one there takes a new ticket
        require(ways > 0 && !isOver && !player.needUnit().IsDead(), "field.notfound");
        --ways;
    }
    if (!LeftBehind::resume(player)) LeftBehind::end(player.server, player.team->Id());
    player.server.battle(player.fieldId, player.room).enter(player, reply);
    ChatChannelNotify heard; // who hears him there
    heard.battleStateId = player.battle->simulation.id();
    heard.fieldId = player.fieldId;
    player.pushLater(heard);
    DiceRolls::offerAgain(player);
    if (player.inOpenField())
        Stakes::giveBack(player, &reply.points.edit()); // he has turned back from a match
}

// --- What battles in areas ask ---

void startArea(Player& player, const StartArea&) {
    if (player.battle && player.battle->course) player.battle->course->ready(player);
}
// Changes nothing: the client is through with the area's tasks, which the server has counted itself.
void endArea(Player&, const EndAreaRequest&) {}

const Answers fields(warpToField, warpToPortal, fieldChannelInfo, changeFieldChannel, enterBattleState,
                     startArea, endArea);

} // namespace
} // namespace game
