// Rooms for matches that players arrange themselves.
#include "server/subjects/contests/MatchRooms.h"

#include <array>
#include <optional>

#include "core/text/BadWordMain.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf16.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"
#include "messages/guild/Guilds.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/WaysOut.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/Invitations.h"
#include "server/subjects/Playing.h"
#include "server/subjects/contests/Presets.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/operators/Operators.h"

namespace game {
namespace {

using namespace NetMsg;
using namespace NetMsg::Competition;
using Room = MatchRooms::Room;
using Member = std::shared_ptr<UserInfo>;

constexpr float patienceSeconds = 60, secondsBetweenInvitations = 30; // of the same player
constexpr int32_t watchers = 4;                                       // in each room

// --- Kinds of matches ---

const ShowDownSingleBountyTable& bounty() {
    return Data::LoadedTable<ShowDownSingleBountyTable>();
}
// Of each of two sides. All against all have the places of both.
int32_t placesOfSide(ContentType content) {
    switch (content) {
        case ContentType::Battle_Arena:
            return 1;
        case ContentType::Battle_Moba:
        case ContentType::Battle_GlobalMoba:
            return 3;
        case ContentType::Battle_ShowDownSingle:
            return 4;
        case ContentType::Battle_ShowDownSingleBounty:
            return bounty().playerCountMax / 2;
        default:
            throw InvalidOperationException("field.notfound");
    }
}

// --- Places ---

int32_t placesFor(const CompetitionRoomInfo& room, UserType type) {
    if (type == UserType::Observer) return room.maxObserverCount;
    const bool hasSides = MatchRooms::hasSides(room.contentType);
    if (type == UserType::Member) return hasSides ? room.maxMemberCount : room.totalMaxMemberCount();
    return type == UserType::Member2 && hasSides ? room.maxMemberCount : 0;
}
bool isFull(const CompetitionRoomInfo& room, UserType type) {
    return std::ranges::count(room.members, type, &UserInfo::type) >= placesFor(room, type);
}
// Between servers each fights for his guild, and may else only watch.
bool mayChoose(const CompetitionRoomInfo& room, const Player& player, UserType type) {
    const auto& guild = type == UserType::Member ? room.guildData : room.guildData2;
    if (type == UserType::Observer || !guild) return true;
    const auto own = guilds.of(player).of(player.team->Id());
    return own && own->Id() == guild->guildId;
}
// The side of which there are fewer. Who finds no place there may watch, if there is one for that.
UserType placeIn(const CompetitionRoomInfo& room, const Player& player) {
    const auto count = [&](UserType type) { return std::ranges::count(room.members, type, &UserInfo::type); };
    const auto isFree = [&](UserType type) { return !isFull(room, type) && mayChoose(room, player, type); };
    const bool isSecond = isFree(UserType::Member2) && count(UserType::Member2) < count(UserType::Member);
    const UserType place = isSecond                    ? UserType::Member2
                           : isFree(UserType::Member)  ? UserType::Member
                           : isFree(UserType::Member2) ? UserType::Member2
                                                       : UserType::Observer;
    require(isFree(place), "match.full");
    return place;
}

// --- Who is there ---

void tell(GameServer& server, const Room& room, const NetMsgResult& message) {
    for (const Member& member : room.info.members) {
        Player* const player =
            room.invited.contains(member->teamId) ? nullptr : server.findPlayer(member->teamId);
        if (player) player->push(message);
    }
}
void tellMember(GameServer& server, const Room& room, const Member& member, bool leads = false) {
    CompetitionUserInfo::Notify notify;
    notify.userInfo = member;
    notify.isNewMaster = leads;
    tell(server, room, notify);
}
void show(Player& player, const Room& room) {
    CompetitionRoomInfoNotify notify;
    notify.room = std::make_shared<CompetitionRoomInfo>(room.info);
    player.pushLater(notify);
}

Member addMember(const Player& player, Room& room, WaitingState state) {
    auto member = std::make_shared<UserInfo>();
    const auto card = GuildLife::cardOf(player.server, player.team->Id());
    member->teamId = card->teamId;
    member->state = state;
    member->type = placeIn(room.info, player);
    member->presetInfo = Presets::offered(player, room.info.contentType);
    member->clientInfo =
        std::make_shared<NetClientInfo>(card->teamId, card->teamName, card->raceType, card->guildId, card);
    room.info.members.edit().push_back(member);
    return member;
}

// Also of who is only invited. A room ends with the last one who is really there.
void remove(GameServer& server, Room& room, uint64_t teamId) {
    const uint64_t id = room.info.roomId;
    CompetitionLeave::Notify notify;
    notify.teamId = teamId;
    tell(server, room, notify);
    std::erase(room.info.members.edit(), room.find(teamId));
    room.invited.erase(teamId);
    if (!room.isLedBy(teamId)) return;
    const auto isThere = [&](const Member& member) { return !room.invited.contains(member->teamId); };
    const auto next = std::ranges::find_if(room.info.members, isThere);
    if (next == room.info.members.end()) return void(matchRooms.of(server).all.erase(id));
    room.info.master = *next;
    tellMember(server, room, *next, true);
}
void leaveRoom(Player& player) {
    Room* const room = matchRooms.of(player).of(player.team->Id());
    if (room) remove(player.server, *room, player.team->Id());
}

// They fight, or some of them still do. Whoever only reads the result holds up nobody, nor does who never
// arrives.
bool isFighting(GameServer& server, const Room& room) {
    const bool isPatient = TimeUtil::NowTicks() < room.awaitedUntil;
    return std::ranges::any_of(room.info.members, [&](const Member& member) {
        const Player* const player = server.findPlayer(member->teamId);
        return player && player->room == room.info.roomId && !player->inOpenField() &&
               (player->battle ? !player->battle->course->isOver() : isPatient);
    });
}

// By who leads the room. He would still fight in its next match if he is on his way to the last one.
void sendAway(GameServer& server, Room& room, uint64_t teamId) {
    const uint64_t id = room.info.roomId;
    room.sentAway.insert(teamId);
    remove(server, room, teamId);
    Player* const player = server.findPlayer(teamId);
    if (!player) return;
    player->push(*refusal(nullptr, "match.sentaway"));
    if (!player->battle && player->room == id && !player->inOpenField()) player->goHome();
}

// --- The ways in and out ---

void checkTitle(Player& player, const std::string& title) {
    constexpr int32_t most = 30;
    Operators::needVoice(player);
    const bool isShort = !trim(title).empty() && utf16Length(title) <= most;
    require(
        isShort && !BadWordMain::checkSpcharWord(title) && !player.server.badWords().checkBadWordNew(title),
        "match.badtitle");
}
void checkPassword(const std::string& password) {
    constexpr int32_t most = 30;
    require(utf16Length(password) <= most, "match.badpassword");
}
// By a manager, or by who leads one of the two.
void checkGuilds(const Player& player, const CompetitionCreate& request) {
    const auto own = guilds.of(player).membershipOf(player.team->Id());
    const auto leads = [&](const auto& guild) {
        return guild && GuildJoinStateSchema::hasJoinedGuild(own.get(), GuildRights::lead, guild->guildId);
    };
    require(managers.of(player) || leads(request.globalGuild) || leads(request.globalGuild2),
            "match.notmanager");
    const auto isKnown = [&](const auto& guild) {
        const auto known = guild ? guilds.of(player).find(guild->guildId) : nullptr;
        return known && known->Name() == guild->guildName;
    };
    require(isKnown(request.globalGuild) && isKnown(request.globalGuild2) &&
                request.globalGuild->guildId != request.globalGuild2->guildId,
            "match.badguilds");
}
void setRules(CompetitionRoomInfo& room, const CompetitionCreate& request) {
    room.scoreSuddenDeath = -1;
    if (room.contentType != ContentType::Battle_Moba) return;
    constexpr std::array<int64_t, 4> minutes{5, 10, 15, 30};
    constexpr int32_t highestScore = 1000;
    require(std::ranges::count(minutes, request.time) > 0, "match.badrules");
    require(!request.isScore || (request.scoreSuddenDeath > 0 && request.scoreSuddenDeath <= highestScore),
            "match.badrules");
    room.time = request.time;
    room.isScore = request.isScore;
    room.scoreSuddenDeath = request.isScore ? request.scoreSuddenDeath : 0;
}
void checkPrice(const Player& player, ContentType content) {
    const PriceInfo& price = bounty().startReqPrice;
    if (content != ContentType::Battle_ShowDownSingleBounty) return;
    require(!isBeginner(*player.team), "match.beginner");
    require(player.team->hasPoint(price.type, price.point), "match.cannotpay");
}

void create(Player& player, const CompetitionCreate& request, CompetitionCreate::Result&) {
    require(player.inOpenField(), "match.notnow");
    const FieldData* const field = Data::FieldTable()->Get(request.fieldId.get());
    const int32_t places = placesOfSide(request.contentType);
    require(field && field->GetContentType() == request.contentType, "field.notfound");
    require(!ClosedContents::isClosed(player, *field), "contents.closed");
    const bool isForGuilds = request.contentType == ContentType::Battle_GlobalMoba;
    if (!isForGuilds || !request.title.empty()) checkTitle(player, request.title);
    checkPassword(request.password);
    checkPrice(player, request.contentType);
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
        room.info.guildData = request.globalGuild;
        room.info.guildData2 = request.globalGuild2;
    }
    leaveRoom(player);
    MatchRooms& rooms = matchRooms.of(player);
    room.info.roomId = ++rooms.lastId;
    room.info.master = addMember(player, room, WaitingState::Wait);
    show(player, rooms.all[room.info.roomId] = room);
}

// A program guesses four digits in minutes, and members hear each time who comes and goes.
const CharacterState<Pace> entrancePace("matchentrancepace");

void join(Player& player, const CompetitionJoin& request, CompetitionJoin::Result&) {
    require(player.inOpenField(), "match.notnow");
    const uint64_t teamId = player.team->Id();
    Room* const room = matchRooms.of(player).find(request.roomId);
    require(room != nullptr, "match.noroom");
    const bool isInvited = room->invited.contains(teamId);
    if (room->find(teamId) && !isInvited) return show(player, *room);
    if (!isInvited) keepPace(player, entrancePace);
    const bool knowsPassword =
        room->lost.contains(teamId) || (!room->password.empty() && request.password.get() == room->password);
    const Player* const leader = player.server.findPlayer(room->info.master->teamId);
    const bool isUnwanted = room->sentAway.contains(teamId) || isBlockedBy(leader, player);
    require(isInvited || !isUnwanted, "match.sentaway");
    require(room->info.isPublic || isInvited || knowsPassword,
            request.password.empty() ? "match.private" : "match.wrongpassword");
    require(!isFighting(player.server, *room), "match.begun");
    checkPrice(player, room->info.contentType);
    if (!isInvited) placeIn(room->info, player); // before he leaves where he is
    leaveRoom(player);
    room->invited.erase(teamId);
    const Member member = isInvited ? room->find(teamId) : addMember(player, *room, WaitingState::Wait);
    member->state = WaitingState::Wait;
    const bool leads = room->lostLead.takeBack(teamId);
    if (leads) room->info.master = member;
    tellMember(player.server, *room, member, leads);
    show(player, *room);
}

// By himself, also in place of an answer to an invitation, or by who leads the room.
void leave(Player& player, const CompetitionLeave& request) {
    Room* const room = matchRooms.of(player).find(request.roomId);
    if (!room || !room->find(request.teamId)) return; // he has left already
    const uint64_t teamId = player.team->Id();
    require(request.teamId == teamId || room->isLedBy(teamId), "match.notleader");
    require(request.teamId == teamId || !isFighting(player.server, *room), "match.begun");
    const bool isSentAway = request.teamId != teamId && !room->invited.contains(request.teamId);
    (isSentAway ? sendAway : remove)(player.server, *room, request.teamId);
}

const CharacterState<Pace> invitationPace("matchinvitationpace"); // from one player to the next

void invite(Player& player, const CompetitionInvite& request) {
    Room* const room = matchRooms.of(player).of(player.team->Id());
    require(room && room->isLedBy(player.team->Id()), "match.notleader");
    if (room->find(request.targetId)) return;
    Player* const whom = player.server.findPlayer(request.targetId);
    require(whom && whom->inOpenField() && mayInvite(player, *whom), "match.busy");
    int64_t& askAgain = matchRooms.of(player).askAgain[{player.team->Id(), request.targetId}];
    require(TimeUtil::NowTicks() >= askAgain, "match.justasked");
    keepPace(player, invitationPace);
    const Member member = addMember(*whom, *room, WaitingState::Invite);
    room->sentAway.erase(request.targetId);
    room->delays.forgive(request.targetId);
    room->invited[member->teamId] = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(patienceSeconds);
    askAgain = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(secondsBetweenInvitations);
    tellMember(player.server, *room, member);
    CompetitionInvite::Notify notify;
    notify.fromTeamId = player.team->Id();
    notify.fromName = player.team->Name();
    notify.roomId = room->info.roomId;
    whom->push(notify);
}

// --- What its members do ---

void changeMember(Player& player, const CompetitionChangeUserInfo& request) {
    const uint64_t teamId = player.team->Id();
    Room* const room = matchRooms.of(player).of(teamId);
    require(room && room->info.roomId == request.roomId, "match.noroom");
    require(request.userInfo && request.userInfo->teamId == teamId, "match.notleader");
    const Member member = room->find(teamId);
    const UserInfo& wish = *request.userInfo;
    const bool isAnother = wish.type != member->type;
    const bool isNewPreset =
        wish.presetInfo && (!member->presetInfo || *wish.presetInfo != *member->presetInfo);
    require(member->state != WaitingState::Ready || (!isAnother && !isNewPreset), "match.ready");
    require(wish.state != WaitingState::Invite && !isFighting(player.server, *room), "match.begun");
    require(!isAnother || (!isFull(room->info, wish.type) && mayChoose(room->info, player, wish.type)),
            "match.full");
    if (isNewPreset) member->presetInfo = Presets::allowed(*wish.presetInfo, room->info.contentType);
    member->type = wish.type;
    member->state = room->isLedBy(teamId) ? WaitingState::Wait : wish.state;
    tellMember(player.server, *room, member);
}

// --- The match ---

bool watches(const Member& member) {
    return member->type == UserType::Observer;
}
void countDelays(GameServer& server, Room& room) {
    for (const Member& member : std::vector(room.info.members.begin(), room.info.members.end())) {
        const Player* const player = server.findPlayer(member->teamId);
        const bool comes = room.isLedBy(member->teamId) ||
                           (player && (WaysOut::areOpen(*player) || WaysOut::isAttacked(*player)));
        if (!comes && room.delays.areTooMany(member->teamId)) sendAway(server, room, member->teamId);
    }
}
void checkStart(GameServer& server, const Room& room) {
    const FieldData* const field = Data::FieldTable()->Get(room.info.fieldId.get());
    std::ptrdiff_t fighters = 0;
    for (const Member& member : room.info.members) {
        const Player* const player = server.findPlayer(member->teamId);
        require(player && WaysOut::areOpen(*player), "match.cannotcome");
        require(!ClosedContents::isClosed(*player, *field), "contents.closed");
        if (watches(member)) continue;
        ++fighters;
        require(room.isLedBy(member->teamId) || member->state == WaitingState::Ready, "match.notready");
        checkPrice(*player, room.info.contentType);
    }
    const bool isForBounty = room.info.contentType == ContentType::Battle_ShowDownSingleBounty;
    require(fighters >= (isForBounty ? bounty().playerCountMin : 1), "match.toofew");
}

void start(Player& player, const CompetitionStart& request) {
    if (!player.battle) return; // he has tapped twice, and is on his way there
    GameServer& server = player.server;
    Room* const room = matchRooms.of(player).of(player.team->Id());
    require(room && room->info.roomId == request.roomId && room->isLedBy(player.team->Id()),
            "match.notleader");
    require(!isFighting(server, *room), "match.begun");
    for (const auto& [invited, until] : std::map(room->invited)) remove(server, *room, invited);
    if (room->delays.isTimeToCount()) countDelays(server, *room);
    checkStart(server, *room);
    room->awaitedUntil = TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(patienceSeconds);
    const PriceInfo& price = bounty().startReqPrice;
    for (const Member& member : room->info.members) {
        Player& each = *server.findPlayer(member->teamId);
        CompetitionStart::Notify notify;
        notify.battleType = Data::FieldTable()->Get(room->info.fieldId.get())->type;
        if (room->info.contentType == ContentType::Battle_ShowDownSingleBounty && !watches(member)) {
            each.team->reducePoint(price.type, price.point, notify.points.edit());
            Stakes::put(each, price);
        }
        each.push(notify);
        each.goTo(room->info.fieldId, {}, room->info.roomId);
        each.visit.watches = watches(member);
        if (!watches(member)) Presets::bring(each, member->presetInfo);
        each.pushWaiting();
        member->state = WaitingState::Wait; // when they are back
    }
}

// --- Lists ---

const CharacterState<Pace> listPace("matchlistpace");

// Whoever is in a room sees that instead, as after a match.
void getList(Player& player, const CompetitionGetRoomList& request, CompetitionGetRoomList::Result& reply) {
    constexpr int32_t most = 8;                                      // on a page
    require(listPace.of(player).allows(30, 10), "request.toooften"); // nobody turns pages faster
    MatchRooms& rooms = matchRooms.of(player);
    const Room* const own = rooms.of(player.team->Id());
    if (own && player.inOpenField()) show(player, *own);
    const auto isFree = [&](const Room& room) {
        return room.info.memberCount() < room.info.totalMaxMemberCount() && !isFighting(player.server, room);
    };
    std::vector<const Room*> found;
    for (const auto& [id, room] : rooms.all) {
        if (room.info.contentType == request.contentType && (room.info.isPublic || !request.publicOnly) &&
            (!request.availableOnly || isFree(room)))
            found.push_back(&room);
    }
    // Anybody can fill pages with beginners' rooms: those of others come first.
    std::ranges::stable_partition(found, [&](const Room* room) {
        const Player* const leader = player.server.findPlayer(room->info.master->teamId);
        return leader && !isBeginner(*leader->team);
    });
    const int32_t last = std::max(0, static_cast<int32_t>(std::ssize(found)) - 1) / most;
    reply.page = std::clamp(request.page, 0, last);
    reply.rooms = std::vector<std::shared_ptr<CompetitionRoomInfo>>();
    for (auto i = static_cast<std::size_t>(reply.page) * most; i < found.size(); ++i) {
        if (reply.rooms.size() == most) break;
        reply.rooms.edit().push_back(std::make_shared<CompetitionRoomInfo>(found[i]->info));
    }
}

void findGuild(Player& player, const GlobalGuildGet& request, GlobalGuildGet::Result& reply) {
    const auto guild = guilds.of(player).find(request.filter.get());
    require(guild != nullptr, "match.noguild");
    reply.serverIndex = request.serverIndex;
    reply.guild = std::make_shared<GuildSchema>(guild->info);
}

// Once a second. Whoever no longer plays has left, and who does not answer has declined: he may have lost his
// line for a moment, and is still asked when he is back.
void watchRooms(GameServer& server) {
    const int64_t now = TimeUtil::NowTicks();
    int64_t& next = matchRooms.of(server).watchedAgain;
    if (now < next) return;
    next = now + TimeUtil::SecondsToTicks(1);
    std::erase_if(matchRooms.of(server).askAgain, [=](const auto& each) { return now >= each.second; });
    const Playing players(server);
    std::vector<std::pair<uint64_t, uint64_t>> gone;
    for (const auto& [id, room] : matchRooms.of(server).all) {
        for (const Member& member : room.info.members) {
            const auto asked = room.invited.find(member->teamId);
            if (asked != room.invited.end() ? now >= asked->second : !players.find(member->teamId))
                gone.emplace_back(id, member->teamId);
        }
    }
    for (const auto& [id, teamId] : gone) {
        Room* const room = matchRooms.of(server).find(id);
        if (!room) continue;
        const bool hasLostLine = !server.findPlayer(teamId);
        if (hasLostLine) room->lost.insert(teamId);
        if (hasLostLine && room->isLedBy(teamId)) room->lostLead.keepFor(teamId);
        remove(server, *room, teamId);
    }
}

const Chore rooms(watchRooms);
const Answers answers(ContentLockType::Competition, create, join, invite, changeMember, start);
const Answers views(getList, findGuild);
const Answers wayOut(leave);

} // namespace
} // namespace game
