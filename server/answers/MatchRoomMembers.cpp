// What the members of a room for a match do there: who leads it invites others, and each chooses his place.
#include "core/time/TimeUtil.h"
#include "messages/competition/CompetitionMembers.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/battle/ways/WaysOut.h"
#include "server/subjects/contests/MatchEntry.h"
#include "server/subjects/contests/MatchParty.h"
#include "server/subjects/contests/MatchRooms.h"
#include "server/subjects/contests/Presets.h"
#include "server/subjects/social/Invitations.h"

namespace game {
namespace {

using namespace NetMsg;
using namespace NetMsg::Competition;
using Room = MatchRooms::Room;
using MatchParty::Member;

// Lets the leader of a room invite players, and lets each member change his own side, preset and
// readiness. An invited player is added as a member in the state Invite at once, while
// room.invited keeps the deadline for his answer and the connection on which he was asked. A chore
// compares that connection every second and repeats the question to those who have come back on
// another one. Changes to a member are passed on through MatchParty::tellMember.
constexpr float secondsToAnswer = 60, secondsBetweenInvitations = 30; // of the same player
const CharacterState<Pace> invitationPace("matchinvitationpace");     // from one player to the next

void ask(Player& whom, Room& room, const Player& leader) {
    // Remembers the line on which the question went out. askAgain compares it with the present
    // one, so a player is asked once for each connection.
    room.invited[whom.team->Id()].connection = whom.connection.id();
    CompetitionInvite::Notify notify;
    notify.fromTeamId = leader.team->Id();
    notify.fromName = leader.team->Name();
    notify.roomId = room.info.roomId;
    whom.push(notify);
}

void invite(Player& player, const CompetitionInvite& request) {
    Room* const room = matchRooms.of(player).of(player.team->Id());
    require(room && room->isLedBy(player.team->Id()), "match.notleader");
    // Someone invited is a member already, so a second tap on the same name ends here without an
    // error and without a new deadline.
    if (room->find(request.targetId)) return;
    Player* const whom = player.server.findPlayer(request.targetId);
    // In a fight with players the question would lie over all that he fights with: his enemies would ask it.
    require(whom && whom->inOpenField() && !WaysOut::isFighting(*whom) && mayInvite(player, *whom),
            "match.busy");
    // The wait belongs to the pair of leader and invited player. A new entry starts at 0, so the
    // first invitation passes; after one at second 0, the next to the same player is refused until
    // second 30, even if he declines at second 10.
    int64_t& askAgain = matchRooms.of(player).askAgain[{player.team->Id(), request.targetId}];
    require(TimeUtil::NowTicks() >= askAgain, "match.justasked");
    keepPace(player, invitationPace);
    const Member member = MatchParty::add(*whom, *room, WaitingState::Invite);
    // A new invitation undoes an earlier sending away and the delays that were counted against
    // him.
    room->sentAway.erase(request.targetId);
    room->delays.forgive(request.targetId);
    room->invited[member->teamId].until = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(secondsToAnswer);
    askAgain = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(secondsBetweenInvitations);
    MatchParty::tellMember(player.server, *room, member);
    ask(*whom, *room, player);
}

// Asks those again who have lost their lines since: the invitation may have gone with them. A client that
// still asks leaves it out.
void askAgain(GameServer& server) {
    for (auto& [id, room] : matchRooms.of(server).all) {
        if (room.invited.empty()) continue;
        const Player* const leader = server.findPlayer(room.info.master->teamId);
        // ask writes into the map that is being walked here. That does not disturb the loop,
        // because the entry for this team exists already and nothing is inserted.
        for (const auto& [teamId, invitation] : room.invited) {
            Player* const whom = leader ? server.findPlayer(teamId) : nullptr;
            if (whom && whom->battle && whom->inOpenField() && !WaysOut::isFighting(*whom) &&
                invitation.connection != whom->connection.id())
                ask(*whom, room, *leader);
        }
    }
}

void changeMember(Player& player, const CompetitionChangeUserInfo& request) {
    const uint64_t teamId = player.team->Id();
    Room* const room = matchRooms.of(player).of(teamId);
    require(room && room->info.roomId == request.roomId, "match.noroom");
    // Members can change nobody but themselves, not even as leader.
    require(request.userInfo && request.userInfo->teamId == teamId, "match.notleader");
    const Member member = room->find(teamId);
    const UserInfo& wish = *request.userInfo;
    const bool isAnother = wish.type != member->type;
    const bool isNewPreset =
        wish.presetInfo && (!member->presetInfo || *wish.presetInfo != *member->presetInfo);
    // Who is ready has to take that back in a request of its own before he changes side or preset.
    // A wish without a preset counts as no change.
    require(member->state != WaitingState::Ready || (!isAnother && !isNewPreset), "match.ready");
    const bool hasBegun = MatchParty::isFighting(player.server, *room) ||
                          MatchParty::isOnHisWay(player, *room); // with the place that he has now
    require(wish.state != WaitingState::Invite && !hasBegun, "match.begun");
    // Side and free place are checked for a real change of type alone; otherwise a member of a
    // full room could not even say that he is ready.
    require(!isAnother || MatchEntry::isOnSide(player, room->info, wish.type), "match.otherguild");
    require(!isAnother || MatchEntry::mayTake(player, *room, wish.type), "match.full");
    // This is a check and takes nothing: the price is paid when the leader starts the match.
    // Observers pay none.
    if (wish.state == WaitingState::Ready && wish.type != UserType::Observer)
        MatchEntry::needPrice(player, room->info.contentType);
    if (isNewPreset) member->presetInfo = Presets::allowed(*wish.presetInfo, room->info.contentType);
    member->type = wish.type;
    // The leader stays in Wait whatever he sends, since it is he who starts the match and nobody
    // waits for his word.
    member->state = room->isLedBy(teamId) ? WaitingState::Wait : wish.state;
    MatchParty::tellMember(player.server, *room, member);
}

const Chore asking(askAgain, Chore::onceInSecond);
const Answers answers(ContentLockType::Competition, invite, changeMember);

} // namespace
} // namespace game
