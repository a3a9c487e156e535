// Rooms for matches that players arrange themselves: the ways in and out.
#include "server/subjects/contests/MatchRooms.h"

#include <array>

#include "core/text/Utf16.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/guild/Guilds.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/PublicLine.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/contests/MatchEntry.h"
#include "server/subjects/contests/MatchParty.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/social/Invitations.h"

namespace game {
namespace {

using namespace NetMsg;
using namespace NetMsg::Competition;
using Room = MatchRooms::Room;
using MatchParty::Member;

// Creates rooms, lets players in and out of them, and lists them page by page. Rooms live in
// matchRooms under a rising number, and what clients see of one is its info, while password,
// invitations and lost members stay beside it in Room. Creating and joining follow the same order:
// every check that can refuse comes first, then the player leaves his former room, then he is
// added and shown the new one. A refused request therefore leaves him where he was.
constexpr int32_t watchers = 4; // in each room

// --- In and out ---

void checkPassword(const std::string& password) {
    // The length is counted in UTF-16 units, not in the bytes of the string. An empty password
    // passes; join never accepts it as a known one.
    constexpr int32_t most = 30;
    require(utf16Length(password) <= most, "match.badpassword");
}
// Refuses a match of guilds unless a manager makes it, or somebody who leads one of the two.
void checkGuilds(const Player& player, const CompetitionCreate& request) {
    const auto own = guilds.seenBy(player).membershipOf(player.team->Id());
    // A guild missing from the request counts as not led. For a manager the rights are not looked
    // at, but the guilds themselves still have to pass the checks below.
    const auto leads = [&](const auto& guild) {
        return guild && GuildJoinStateSchema::hasJoinedGuild(own.get(), GuildRights::lead, guild->guildId);
    };
    require(managers.of(player) || leads(request.globalGuild) || leads(request.globalGuild2),
            "match.notmanager");
    // Number and name must both fit, because the name from the request may become the title of the
    // room.
    const auto isKnown = [&](const auto& guild) {
        const auto known = guild ? guilds.seenBy(player).find(guild->guildId) : nullptr;
        return known && known->Name() == guild->guildName;
    };
    // The two calls of isKnown have to stay in front: they are false for a missing guild, and the
    // comparison after them dereferences both.
    require(isKnown(request.globalGuild) && isKnown(request.globalGuild2) &&
                request.globalGuild->guildId != request.globalGuild2->guildId,
            "match.badguilds");
}
// The guild's data with its real mark, whatever the request says.
std::shared_ptr<GuildData> withItsMark(const Player& player, const GuildData& named) {
    const auto made = std::make_shared<GuildData>(named);
    // The result of find is used without a test, so checkGuilds must have accepted this guild
    // before.
    made->markIndex = guilds.of(player).find(named.guildId)->info.mark;
    return made;
}

void setRules(CompetitionRoomInfo& room, const CompetitionCreate& request) {
    // The score is -1 where these rules do not apply, and 0 in a Battle_Moba room that is played
    // without a score. There a request for 15 minutes with a score of 50 is kept as it is, while
    // one for 12 minutes is refused.
    room.scoreSuddenDeath = -1;
    if (room.contentType != ContentType::Battle_Moba) return;
    constexpr std::array<int64_t, 4> minutes{5, 10, 15, 30};
    constexpr int32_t highestScore = 9999; // four digits can be written
    require(std::ranges::count(minutes, request.time) > 0, "match.badrules");
    require(!request.isScore || (request.scoreSuddenDeath > 0 && request.scoreSuddenDeath <= highestScore),
            "match.badrules");
    room.time = request.time;
    room.isScore = request.isScore;
    room.scoreSuddenDeath = request.isScore ? request.scoreSuddenDeath : 0;
}

void create(Player& player, const CompetitionCreate& request, CompetitionCreate::Result&) {
    require(player.inOpenField(), "match.notnow");
    const FieldData* const field = Data::FieldTable()->Get(request.fieldId.get());
    const int32_t places = MatchEntry::placesOfSide(request.contentType);
    require(field && field->GetContentType() == request.contentType, "field.notfound");
    require(!ClosedContents::isClosed(player, *field), "contents.closed");
    const bool isForGuilds = request.contentType == ContentType::Battle_GlobalMoba;
    // A room for guilds may come without a title and is then named after both of them further
    // down. Any title that a player writes himself has to pass as a public line.
    if (!isForGuilds || !request.title.empty()) needPublicLine(player, request.title, 30, "match.badtitle");
    checkPassword(request.password);
    MatchEntry::needPrice(player, request.contentType);
    Room room;
    room.info.contentType = request.contentType;
    room.info.title = request.title;
    room.info.isPublic = request.isPublic;
    room.info.fieldId = request.fieldId;
    room.info.maxMemberCount = places;
    room.info.maxObserverCount = watchers;
    room.password = request.password;
    setRules(room.info, request);
    if (isForGuilds) {
        checkGuilds(player, request);
        if (request.title.empty())
            room.info.title =
                request.globalGuild->guildName.get() + " – " + request.globalGuild2->guildName.get();
        room.info.guildData = withItsMark(player, *request.globalGuild);
        room.info.guildData2 = withItsMark(player, *request.globalGuild2);
    }
    // From here on nothing is checked by this function any more, so the old room is given up as
    // late as possible.
    MatchParty::leave(player);
    MatchRooms& rooms = matchRooms.of(player);
    room.info.roomId = ++rooms.lastId;
    // The maker becomes a member while the room is still a local object. It is stored afterwards,
    // and show gets the stored room, not the local one.
    room.info.master = MatchParty::add(player, room, WaitingState::Wait);
    MatchParty::show(player, rooms.all[room.info.roomId] = room);
}

// Limits attempts to enter: a program could guess a short password within minutes, and the members are told
// of everybody who comes and goes.
const CharacterState<Pace> entrancePace("matchentrancepace");

void join(Player& player, const CompetitionJoin& request, CompetitionJoin::Result&) {
    require(player.inOpenField(), "match.notnow");
    const uint64_t teamId = player.team->Id();
    Room* const room = matchRooms.of(player).find(request.roomId);
    require(room != nullptr, "match.noroom");
    // Both answers are kept in variables because the entries are erased below, while isInvited is
    // still needed after that.
    const bool isInvited = room->invited.contains(teamId), hasLostLine = room->lost.contains(teamId);
    // A member who joins again just gets his room shown, with no new place and no count against
    // his pace.
    if (room->find(teamId) && !isInvited) return MatchParty::show(player, *room);
    if (!isInvited) keepPace(player, entrancePace);
    // Without the test for an empty password, a private room that has none would open to a request
    // that gives none.
    const bool knowsPassword = !room->password.empty() && request.password.get() == room->password;
    const Player* const leader = player.server.findPlayer(room->info.master->teamId);
    const bool isUnwanted = room->sentAway.contains(teamId) || isBlockedBy(leader, player);
    // An invitation outweighs both an earlier sending away and a block by the leader.
    require(isInvited || !isUnwanted, "match.sentaway");
    require(room->info.isPublic || isInvited || hasLostLine || knowsPassword,
            request.password.empty() ? "match.private" : "match.wrongpassword");
    // Nobody can join during a match, except a member who has lost his connection.
    require(hasLostLine || !MatchParty::isFighting(player.server, *room), "match.begun");
    MatchEntry::needPrice(player, room->info.contentType);
    // An invited player holds a place since he was asked, so looking for another could refuse him
    // in a room that his own place has filled.
    if (!isInvited) MatchEntry::placeFor(player, *room); // before he leaves where he is
    MatchParty::leave(player);
    // This has to be found out before he is added, since afterwards the room would have somebody
    // in any case. He leads if he gets back the lead that he lost, or if he comes into a room
    // without anybody.
    const bool leads = room->lostLead.takeBack(teamId) || !room->hasAnybody();
    room->invited.erase(teamId);
    // The invited player is in the list of members already; adding him again would make him two.
    const Member member = isInvited ? room->find(teamId) : MatchParty::add(player, *room, WaitingState::Wait);
    member->state = WaitingState::Wait;
    room->lost.erase(teamId);
    if (leads) room->info.master = member;
    MatchParty::tellMember(player.server, *room, member, leads);
    MatchParty::show(player, *room);
}

// Removes a member: he leaves or declines an invitation himself, or the leader sends him away.
void leave(Player& player, const CompetitionLeave& request) {
    Room* const room = matchRooms.of(player).find(request.roomId);
    if (!room || !room->find(request.teamId)) return; // he has left already
    const uint64_t teamId = player.team->Id();
    require(request.teamId == teamId || room->isLedBy(teamId), "match.notleader");
    // During a match a member may still leave by himself, but the leader can no longer remove him.
    require(request.teamId == teamId || !MatchParty::isFighting(player.server, *room), "match.begun");
    // Taking back an unanswered invitation is not sending away: it goes through remove, like
    // leaving by oneself, and stays possible while a lost leader is awaited.
    const bool isSentAway = request.teamId != teamId && !room->invited.contains(request.teamId);
    require(!isSentAway || !room->lostLead.isAwaited(), "leader.away");
    (isSentAway ? MatchParty::sendAway : MatchParty::remove)(player.server, *room, request.teamId);
}

// --- Lists ---

// Lists the rooms. A player who is still in one, as after a match, is shown that room.
void getList(Player& player, const CompetitionGetRoomList& request, CompetitionGetRoomList::Result& reply) {
    constexpr int32_t most = 8; // on a page
    MatchRooms& rooms = matchRooms.of(player);
    const Room* const own = rooms.of(player.team->Id());
    // The list is still made and answered after this.
    if (own && player.inOpenField()) MatchParty::show(player, *own);
    const auto isFree = [&](const Room& room) {
        return room.info.memberCount() < room.info.totalMaxMemberCount() &&
               !MatchParty::isFighting(player.server, room);
    };
    std::vector<const Room*> found;
    for (const auto& [id, room] : rooms.all) {
        // Rooms without anybody are left out, whatever the request asks for. Private ones are
        // listed unless publicOnly is set.
        if (room.info.contentType == request.contentType && room.hasAnybody() &&
            (room.info.isPublic || !request.publicOnly) && (!request.availableOnly || isFree(room)))
            found.push_back(&room);
    }
    // Rooms of beginners are listed last, because anybody could fill pages with them.
    std::ranges::stable_partition(found, [&](const Room* room) {
        // A room whose leader is offline goes to the end as well. Within both groups the order of
        // the rooms stays as it was.
        const Player* const leader = player.server.findPlayer(room->info.master->teamId);
        return leader && !isBeginner(*leader->team);
    });
    // With 17 rooms the last page is 16 / 8 = 2, and with 8 it is 7 / 8 = 0. Without rooms the
    // maximum keeps it at 0, so clamp gets a valid range and a page that is too high or negative
    // ends at the nearest one.
    const int32_t last = std::max(0, static_cast<int32_t>(std::ssize(found)) - 1) / most;
    reply.page = std::clamp(request.page, 0, last);
    reply.rooms = std::vector<std::shared_ptr<CompetitionRoomInfo>>();
    for (auto i = static_cast<std::size_t>(reply.page) * most; i < found.size(); ++i) {
        if (reply.rooms.size() == most) break;
        // Copies info alone, so the password, which lies in Room, does not get into the list.
        reply.rooms.edit().push_back(std::make_shared<CompetitionRoomInfo>(found[i]->info));
    }
}

void findGuild(Player& player, const GlobalGuildGet& request, GlobalGuildGet::Result& reply) {
    const auto guild = guilds.seenBy(player).find(request.filter.get());
    require(guild != nullptr, "match.noguild");
    // The index is handed back as it came and plays no part in the search.
    reply.serverIndex = request.serverIndex;
    reply.guild = std::make_shared<GuildSchema>(guild->info);
}

const Answers rooms(ContentLockType::Competition, create, join);
const Answers views(getList, findGuild);
// Leaving is registered without the content lock that create and join have, and so are the lists.
const Answers wayOut(leave);

} // namespace
} // namespace game
