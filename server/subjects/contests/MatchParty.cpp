#include "server/subjects/contests/MatchParty.h"

#include "core/time/TimeUtil.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/contests/MatchEntry.h"
#include "server/subjects/contests/Presets.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {

using namespace NetMsg::Competition;
using Room = MatchRooms::Room;

void MatchParty::tell(GameServer& server, const Room& room, const NetMsgResult& message) {
    std::vector<Player*> there;
    for (const Member& member : room.info.members) {
        Player* const player = room.isThere(member) ? server.findPlayer(member->teamId) : nullptr;
        if (player) there.push_back(player);
    }
    pushToAll(there, message);
}

// Clients keep the card that comes with a member for a day, so it is always that of now.
static void renewCard(GameServer& server, const MatchParty::Member& member) {
    const auto card = GuildLife::cardOf(server, member->teamId);
    if (!card) return; // it was deleted
    member->clientInfo =
        std::make_shared<NetClientInfo>(card->teamId, card->teamName, card->raceType, card->guildId, card);
}

void MatchParty::tellMember(GameServer& server, const Room& room, const Member& member, bool leads) {
    renewCard(server, member);
    CompetitionUserInfo::Notify notify;
    notify.userInfo = member;
    notify.isNewMaster = leads;
    tell(server, room, notify);
}
void MatchParty::show(Player& player, const Room& room) {
    for (const Member& member : room.info.members) renewCard(player.server, member);
    CompetitionRoomInfoNotify notify;
    notify.room = std::make_shared<CompetitionRoomInfo>(room.info);
    player.pushLater(notify);
}

MatchParty::Member MatchParty::add(const Player& player, Room& room, WaitingState state) {
    auto member = std::make_shared<UserInfo>();
    member->teamId = player.team->Id();
    member->state = state;
    member->type = MatchEntry::placeFor(player, room, state == WaitingState::Invite);
    const auto before = room.lost.find(member->teamId);
    member->presetInfo =
        before == room.lost.end() ? Presets::offered(player, room.info.contentType) : before->second.preset;
    renewCard(player.server, member);
    room.info.members.edit().push_back(member);
    return member;
}

void MatchParty::remove(GameServer& server, Room& room, uint64_t teamId) {
    CompetitionLeave::Notify notify;
    notify.teamId = teamId;
    tell(server, room, notify);
    // A player who is on his way to the match goes home. Otherwise he would begin a battle there by himself,
    // which would count as a real one.
    Player* const player = server.findPlayer(teamId);
    if (player && isOnHisWay(*player, room)) player->goHome();
    std::erase(room.info.members.edit(), room.find(teamId));
    room.invited.erase(teamId);
    if (!room.isLedBy(teamId)) return;
    const auto next =
        std::ranges::find_if(room.info.members, [&](const Member& each) { return room.isThere(each); });
    if (next != room.info.members.end()) {
        room.info.master = *next;
        (*next)->state = WaitingState::Wait; // nobody asks him any more, and he may still change his mind
        tellMember(server, room, *next, true);
    } else if (!room.isAwaited()) {
        matchRooms.of(server).all.erase(room.info.roomId);
    }
}
void MatchParty::leave(Player& player) {
    Room* const room = matchRooms.of(player).of(player.team->Id());
    if (room) remove(player.server, *room, player.team->Id());
}

void MatchParty::sendAway(GameServer& server, Room& room, uint64_t teamId) {
    room.sentAway.insert(teamId);
    remove(server, room, teamId);
    if (Player* const player = server.findPlayer(teamId)) player->push(*refusal(nullptr, "match.sentaway"));
}

static bool goesToMatch(const Player& player, const Room& room) { // or is there
    return player.room == room.info.roomId && !player.inOpenField();
}
bool MatchParty::isOnHisWay(const Player& player, const Room& room) {
    return !player.battle && goesToMatch(player, room);
}

bool MatchParty::isFighting(GameServer& server, const Room& room) {
    const bool isPatient = TimeUtil::NowTicks() < room.awaitedUntil;
    return std::ranges::any_of(room.info.members, [&](const Member& member) {
        const Player* const player = server.findPlayer(member->teamId);
        return player && goesToMatch(*player, room) &&
               (player->battle ? !player->battle->course->isOver() : isPatient);
    });
}

namespace {

using MatchParty::Member;

// Keeps the place of a player who has lost his connection for a minute.
void loseLine(GameServer& server, Room& room, const Member& member) {
    constexpr float secondsToComeBack = 60;
    room.lost[member->teamId] = {
        member->type, TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(secondsToComeBack), member->presetInfo};
    if (room.isLedBy(member->teamId)) room.lostLead.keepFor(member->teamId);
    MatchParty::remove(server, room, member->teamId);
}

// Removes members who have gone offline, and invited players who do not answer. An invited player who has
// only lost his connection for a moment is still asked when he is back.
void watchRooms(GameServer& server) {
    const int64_t now = TimeUtil::NowTicks();
    MatchRooms& rooms = matchRooms.of(server);
    std::erase_if(rooms.askAgain, [=](const auto& each) { return now >= each.second; });
    std::vector<std::pair<uint64_t, Member>> gone;
    for (const auto& [id, room] : rooms.all) {
        for (const Member& member : room.info.members) {
            const auto asked = room.invited.find(member->teamId);
            if (asked != room.invited.end() ? now >= asked->second.until : !server.findPlayer(member->teamId))
                gone.emplace_back(id, member);
        }
    }
    for (const auto& [id, member] : gone) {
        Room* const room = rooms.find(id);
        if (!room) continue;
        room->isThere(member) ? loseLine(server, *room, member)
                              : MatchParty::remove(server, *room, member->teamId);
    }
    std::erase_if(rooms.all,
                  [](const auto& each) { return !each.second.hasAnybody() && !each.second.isAwaited(); });
}

const Chore watch(watchRooms, Chore::onceInSecond);

} // namespace
} // namespace game
