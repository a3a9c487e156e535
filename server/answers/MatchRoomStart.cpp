// How those of a room go to their match.
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/rewards/PriceInfo.h"
#include "messages/competition/CompetitionMembers.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/contests/MatchEntry.h"
#include "server/subjects/contests/MatchParty.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/contests/Presets.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/GoneThings.h"

namespace game {
namespace {

using namespace NetMsg;
using namespace NetMsg::Competition;
using Room = MatchRooms::Room;
using MatchParty::Member;

bool watches(const Member& member) {
    return member->type == UserType::Observer;
}
void countDelays(GameServer& server, Room& room) {
    for (const Member& member : std::vector(room.info.members.begin(), room.info.members.end())) {
        if (!room.isThere(member)) continue;
        const Player* const player = server.findPlayer(member->teamId);
        const bool comes = room.isLedBy(member->teamId) || (player && WaysOut::areOpen(*player));
        if (!comes && room.delays.areTooMany(member->teamId, player && WaysOut::isAttacked(*player)))
            MatchParty::sendAway(server, room, member->teamId);
    }
}

// Who has spent his stake since he said so is not ready: the leader sees for whom they wait.
void askAgainWhoCannotPay(GameServer& server, const Room& room) {
    for (const Member& member : room.info.members) {
        const Player* const player = server.findPlayer(member->teamId);
        if (!player || member->state != WaitingState::Ready || watches(member) ||
            MatchEntry::canPay(*player, room.info.contentType))
            continue;
        member->state = WaitingState::Wait;
        MatchParty::tellMember(server, room, member);
    }
}
void checkStart(GameServer& server, const Room& room) {
    const FieldData* const field = Data::FieldTable()->Get(room.info.fieldId.get());
    std::ptrdiff_t fighters = 0;
    for (const Member& member : room.info.members) {
        const Player* const player = server.findPlayer(member->teamId);
        if (!room.isThere(member)) {
            // Whoever is invited to fight stands on his side already, as if he came: the leader has to wait
            // for the answer, or to send him away. Nobody waits for who would only watch, or has no line.
            require(!player || watches(member), "match.notready");
            continue;
        }
        require(player && WaysOut::areOpen(*player), "match.cannotcome");
        require(!ClosedContents::isClosed(*player, *field), "contents.closed");
        if (watches(member)) continue;
        ++fighters;
        require(room.isLedBy(member->teamId) || member->state == WaitingState::Ready, "match.notready");
        MatchEntry::needPrice(*player, room.info.contentType);
    }
    require(fighters >= MatchEntry::fewestFighters(room.info.contentType), "match.toofew");
}

void start(Player& player, const CompetitionStart& request) {
    constexpr float secondsToLoad = 60;
    if (!player.battle) return; // he has tapped twice, and is on his way there
    GameServer& server = player.server;
    Room* const room = matchRooms.of(player).of(player.team->Id());
    require(room && room->info.roomId == request.roomId && room->isLedBy(player.team->Id()),
            "match.notleader");
    require(!MatchParty::isFighting(server, *room), "match.begun");
    if (room->delays.isTimeToCount()) countDelays(server, *room);
    askAgainWhoCannotPay(server, *room);
    checkStart(server, *room);
    for (const auto& [teamId, invitation] : std::map(room->invited))
        MatchParty::remove(server, *room, teamId);
    room->awaitedUntil = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(secondsToLoad);
    const PriceInfo* const price = MatchEntry::priceOf(room->info.contentType);
    for (const Member& member : room->info.members) {
        Player& each = *server.findPlayer(member->teamId);
        CompetitionStart::Notify notify;
        notify.battleType = Data::FieldTable()->Get(room->info.fieldId.get())->type;
        if (price && !watches(member)) {
            const GoneThings before(each);
            each.team->reducePoint(price->type, price->point, notify.points.edit());
            Stakes::put(each, *price);
            if (&each != &player) before.tell(each, "CompetitionStart"); // his own request is told anyway
        }
        each.push(notify);
        each.goTo(room->info.fieldId, {}, room->info.roomId);
        each.visit.watches = watches(member);
        if (!watches(member)) Presets::bring(each, member->presetInfo);
        each.pushWaiting();
        member->state = WaitingState::Wait; // when they are back
    }
}

const Answers answers(ContentLockType::Competition, start);

} // namespace
} // namespace game
