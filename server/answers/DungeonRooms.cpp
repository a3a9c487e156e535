// Rooms in which parties gather for a dungeon.
#include "server/subjects/contests/DungeonRooms.h"

#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleTable.h"
#include "data/parameters/GameParameters.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/rooms/DungeonRoomList.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/Tickets.h"
#include "server/battle/WaysOut.h"
#include "server/subjects/Invitations.h"
#include "server/subjects/Playing.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {
namespace {

using namespace NetMsg;
using ResultCode = DungeonQueue_Enqueue::ResultCode;
using Room = DungeonRooms::Room;

constexpr float noticeSeconds = 5, patienceSeconds = 3, secondsBetweenInvitations = 30;
constexpr uint32_t gatheringSeconds = 15; // for a showdown

int64_t ticks(float seconds) {
    return TimeUtil::SecondsToTicks(seconds);
}

// --- Who may come ---

const FieldData& dungeonOf(const std::string& id) {
    const FieldData* const field = Data::FieldTable()->Get(id);
    require(field && (field->type == BattleType::BossDungeon || field->type == BattleType::ChaosDungeon ||
                      field->type == BattleType::ShowDown_Single || field->type == BattleType::GuildPvP),
            "field.notfound");
    return *field;
}
bool isShowDown(const std::string& id) {
    return dungeonOf(id).type == BattleType::ShowDown_Single;
}
int32_t placesIn(const Room& room) {
    return isShowDown(room.dungeonId) ? Data::LoadedTable<ShowDownSingleTable>().PlayerCount
                                      : Data::LoadedTable<GameParameters>().dungeonMaxMember;
}
bool isFull(const Room& room) {
    return std::ssize(room.members) >= placesIn(room);
}

// --- Two guilds that meet for the flag, each with half of the places ---

bool isForFlag(const Room& room) {
    return dungeonOf(room.dungeonId).type == BattleType::GuildPvP;
}
std::map<uint64_t, int32_t> guildsIn(GameServer& server, const Room& room) { // how many are of each
    std::map<uint64_t, int32_t> counts;
    for (const uint64_t member : room.members) {
        const auto guild = guilds.of(server).of(member);
        ++counts[guild ? guild->Id() : 0];
    }
    return counts;
}
bool hasPlaceFor(const Player& player, const Room& room) {
    const uint64_t teamId = player.team->Id();
    const int32_t held = room.lostLead.holdsPlaceFrom(teamId) ? 1 : 0;
    if (std::ssize(room.members) + held >= placesIn(room)) return false;
    if (room.startsAt != 0 || room.sentAway.contains(teamId)) return false;
    if (room.isLed() && isBlockedBy(player.server.findPlayer(room.master()), player)) return false;
    if (!isForFlag(room)) return true;
    const auto guild = guilds.of(player).of(teamId);
    if (!guild) return false;
    auto counts = guildsIn(player.server, room);
    return ++counts[guild->Id()] <= placesIn(room) / 2 && counts.size() <= 2;
}

void needEntry(const Player& player, const std::string& dungeonId, int32_t difficulty) {
    const FieldData& dungeon = dungeonOf(dungeonId);
    if (const auto* const boss = dynamic_cast<const BossDungeonData*>(&dungeon)) {
        const auto& levels = *boss->limitLevels;
        require(difficulty >= 0 && static_cast<std::size_t>(difficulty) < levels.size(), "field.notfound");
        require(player.team->level() >= levels[static_cast<std::size_t>(difficulty)], "dungeon.toolow");
    }
    require(difficulty == 0 || dungeon.type == BattleType::BossDungeon, "field.notfound");
    if (dungeon.type == BattleType::ShowDown_Single)
        require(ShowDownSeason::now().phase == ShowDownSingleSeasonPhase::InBattle, "dungeon.closed");
    if (dungeon.type == BattleType::GuildPvP)
        require(FlagSeason::now().phase == GuildPvPSeasonPhase::InBattle, "dungeon.closed");
    Tickets::need(player, dungeon);
}

// Whoever leads a party into chaos pays for all.
bool hasOpened(const Player& leader, const FieldData& dungeon) {
    const auto* const chaos = dynamic_cast<const ChaosDungeonData*>(&dungeon);
    return !chaos || leader.team->inventory.hasMaterial(static_cast<int32_t>(chaos->ticketType), 1);
}

bool canGo(const Player* player, const Room& room) {
    if (!player || !WaysOut::areOpen(*player)) return false;
    try {
        needEntry(*player, room.dungeonId, room.difficulty);
        return player->team->Id() != room.master() || hasOpened(*player, dungeonOf(room.dungeonId));
    } catch (const InvalidOperationException&) {
        return false;
    }
}

// --- Who is there ---

void tell(GameServer& server, const Room& room, const NetMsgResult& message, uint64_t except = 0) {
    for (const uint64_t member : room.members) {
        Player* const player = member == except ? nullptr : server.findPlayer(member);
        if (player) player->push(message);
    }
}

void cancel(GameServer& server, Room& room) {
    room.startsAt = 0;
    tell(server, room, DungeonRoomStart::CanceledNotify());
}

bool delaysTooOften(Room& room, uint64_t teamId) {
    if (!room.delays.areTooMany(teamId)) return false;
    room.sentAway.insert(teamId);
    return true;
}

// Who leads it may have gone for a meal.
bool isIdle(const Room& room) {
    constexpr float patience = 60; // seconds
    const int64_t since = room.waitsSince;
    return room.waited + (since == 0 ? 0 : TimeUtil::NowTicks() - since) > ticks(patience);
}
// Somebody has gone. Nobody waits for who is alone.
void stopWaiting(Room& room, bool hasLed) {
    const int64_t now = TimeUtil::NowTicks();
    const bool isAlone = room.members.size() == 1;
    if (isAlone && room.waitsSince != 0) room.waited += now - room.waitsSince;
    if (hasLed) room.waited = 0; // they begin to wait for the next one
    if (isAlone || hasLed) room.waitsSince = isAlone ? 0 : now;
}

void leave(GameServer& server, uint64_t teamId) {
    DungeonRooms& rooms = dungeonRooms.of(server);
    const auto own = rooms.of(teamId);
    if (own == rooms.all.end()) return;
    auto& [id, room] = *own;
    const bool hasLed = room.master() == teamId;
    std::erase(room.members, teamId);
    if (room.members.empty()) return void(rooms.all.erase(own));
    stopWaiting(room, hasLed);
    DungeonRoomLeaveNotify notify;
    notify.roomId = id;
    notify.masterId = room.master();
    notify.leavingTeam = teamId;
    tell(server, room, notify);
    if (room.startsAt == 0 || !room.isLed()) return;
    delaysTooOften(room, teamId);
    cancel(server, room);
}

void tellSentAway(Player& player) {
    player.push(DungeonRoomBan::Notify());
    player.push(*refusal(nullptr, "match.sentaway"));
}

// Some of its members keep the others from going. Who leads it can only blame himself.
void countDelays(GameServer& server, Room& room, const std::function<bool(uint64_t)>& comes) {
    for (const uint64_t member : std::vector(room.members)) {
        Player* const player = server.findPlayer(member);
        if (member == room.master() || comes(member) || (player && WaysOut::isAttacked(*player))) continue;
        if (!delaysTooOften(room, member)) continue;
        leave(server, member);
        if (player) tellSentAway(*player);
    }
}

bool canAllGo(GameServer& server, const Room& room) {
    if (isForFlag(room) && guildsIn(server, room).size() != 2) return false;
    return std::ranges::all_of(room.members,
                               [&](uint64_t member) { return canGo(server.findPlayer(member), room); });
}
void begin(GameServer& server, uint64_t id, Room& room) {
    if (room.isLed() && !canAllGo(server, room)) return cancel(server, room);
    room.ready.clear();
    room.startsAt = TimeUtil::NowTicks() + ticks(noticeSeconds);
    DungeonRoomStart::WillBeStartedNotify notify;
    notify.battleId = id;
    notify.startingTick = room.startsAt;
    tell(server, room, notify);
}

// Also for somebody who is there already, and comes from a battle: his client knows nobody any more.
void join(Player& player, uint64_t id, DungeonQueue_Enqueue::Result& reply) {
    Room& room = dungeonRooms.of(player).all.at(id);
    const uint64_t teamId = player.team->Id();
    DungeonRoomEnterNotify notify;
    notify.roomId = id;
    if (!room.has(teamId)) {
        leave(player.server, teamId);
        room.members.insert(room.lostLead.takeBack(teamId) ? room.members.begin() : room.members.end(),
                            teamId);
        if (room.members.size() > 1 && room.waitsSince == 0) room.waitsSince = TimeUtil::NowTicks();
        notify.masterId = room.master();
        notify.addEnteringTeam(GuildLife::cardOf(player.server, player.team->Id()));
        tell(player.server, room, notify, teamId);
        notify.enteringTeams.edit().clear();
    }
    notify.masterId = room.master();
    for (const uint64_t member : room.members) {
        if (const Player* const other = player.server.findPlayer(member))
            notify.addEnteringTeam(GuildLife::cardOf(other->server, other->team->Id()));
    }
    player.pushLater(notify);
    reply.roomId = id;
    reply.dungeonId = room.dungeonId;
    reply.difficulty = room.difficulty;
    reply.isPublic = room.isPublic;
    reply.isAutoStart = room.isAutoStart;
}
void open(Player& player, const std::string& dungeonId, int32_t difficulty,
          DungeonQueue_Enqueue::Result& reply) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    Room& room = rooms.all[++rooms.lastId];
    room.dungeonId = dungeonId;
    room.difficulty = difficulty;
    if (isShowDown(dungeonId)) room.gathersUntil = TimeUtil::GetCurrentUSec() + gatheringSeconds;
    join(player, rooms.lastId, reply);
}

// --- The ways in and out ---

void createRoom(Player& player, const DungeonRoomCreate& request, DungeonQueue_Enqueue::Result& reply) {
    const BattleType type = dungeonOf(request.dungeonId).type;
    require(type == BattleType::BossDungeon || type == BattleType::GuildPvP, "field.notfound");
    require(player.inOpenField(), "travel.onlyfromfield");
    needEntry(player, request.dungeonId, request.difficulty);
    open(player, request.dungeonId, request.difficulty, reply);
}

void useTicket(Player& player, const CreateTicketDungeon& request, DungeonQueue_Enqueue::Result& reply) {
    const auto opens = [&](const FieldData* field) {
        const auto* const chaos = dynamic_cast<const ChaosDungeonData*>(field);
        return chaos && chaos->ticketType == request.itemType;
    };
    const auto all = Data::FieldTable()->GetAll();
    const auto found = std::ranges::find_if(all, opens);
    require(found != all.end(), "field.notfound");
    require(player.inOpenField(), "travel.onlyfromfield");
    require(hasOpened(player, **found), "dungeon.noticket");
    needEntry(player, (*found)->id, 0);
    open(player, (*found)->id, 0, reply);
}

// Any that suits him, unless he names one. Idle ones come behind the others, and one that he has left comes
// last: nobody may ever lead it to battle.
std::map<uint64_t, Room>::iterator find(const Player& player, DungeonRooms& rooms,
                                        const DungeonQueue_Enqueue& request) {
    if (request.roomId != 0) return rooms.all.find(request.roomId);
    auto best = rooms.all.end();
    int32_t fewest = 4; // faults
    for (auto each = rooms.all.begin(); each != rooms.all.end(); ++each) {
        const Room& room = each->second;
        const bool suits = room.dungeonId == request.dungeonId.get() &&
                           room.difficulty == request.difficulty && room.isPublic &&
                           hasPlaceFor(player, room);
        const int32_t faults = (room.tired.contains(player.team->Id()) ? 2 : 0) + (isIdle(room) ? 1 : 0);
        if (suits && faults < fewest) {
            best = each;
            fewest = faults;
        }
    }
    return best;
}

const CharacterState<Pace> entrancePace(
    "dungeonentrancepace"); // the others hear each time who comes and goes

void enqueue(Player& player, const DungeonQueue_Enqueue& request, DungeonQueue_Enqueue::Result& reply) {
    require(player.inOpenField(), "travel.onlyfromfield");
    DungeonRooms& rooms = dungeonRooms.of(player);
    const uint64_t teamId = player.team->Id();
    const auto found = find(player, rooms, request);
    if (found != rooms.all.end() && found->second.has(teamId)) return join(player, found->first, reply);
    const bool mayJoin = found != rooms.all.end() && !found->second.sentAway.contains(teamId) &&
                         (found->second.isPublic || found->second.invited.contains(teamId));
    if (mayJoin) {
        Room& room = found->second;
        needEntry(player, room.dungeonId, room.difficulty);
        if (!hasPlaceFor(player, room)) {
            reply.result = ResultCode::RoomIsFull;
            return;
        }
        require(entrancePace.of(player).allows(20, 60), "request.toooften");
        join(player, found->first, reply);
        if (room.isAutoStart && isFull(room)) begin(player.server, found->first, room);
        return;
    }
    reply.result = ResultCode::RoomIsNotExists;
    if (request.roomId != 0) return; // whatever he lacks for another one
    needEntry(player, request.dungeonId, request.difficulty);
    const BattleType type = dungeonOf(request.dungeonId).type;
    const bool opens =
        type == BattleType::ShowDown_Single || (type == BattleType::BossDungeon && request.createIfNotExist);
    if (!opens) return;
    reply.result = ResultCode::Success;
    open(player, request.dungeonId, request.difficulty, reply);
}
void dequeue(Player& player, const DungeonQueue_Dequeue&, DungeonQueue_Dequeue::Result&) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    const auto own = rooms.of(player.team->Id());
    if (own != rooms.all.end() && own->second.isLed()) own->second.tired.insert(player.team->Id());
    leave(player.server, player.team->Id());
}

void getList(Player& player, const DungeonRoomGetList& request, DungeonRoomGetList::Result& reply) {
    constexpr std::size_t most = 100;
    reply.rooms = std::vector<std::shared_ptr<DungeonRoomInfo>>();
    for (const auto& [id, room] : dungeonRooms.of(player).all) {
        if (!room.isPublic || room.dungeonId != request.dungeonId.get() ||
            room.difficulty != request.difficulty)
            continue;
        if (reply.rooms.size() >= most) return;
        auto& info = *reply.rooms.edit().emplace_back(std::make_shared<DungeonRoomInfo>());
        info.dungeonId = room.dungeonId;
        info.difficulty = room.difficulty;
        info.roomId = id;
        info.masterId = room.master();
        info.memberCount = static_cast<int32_t>(room.members.size());
    }
}

// --- What its members do ---

std::pair<const uint64_t, Room>& roomOf(const Player& player) {
    DungeonRooms& rooms = dungeonRooms.of(player);
    const auto own = rooms.of(player.team->Id());
    require(own != rooms.all.end(), "dungeon.noroom");
    return *own;
}
std::pair<const uint64_t, Room>& ledBy(const Player& player) {
    auto& own = roomOf(player);
    require(own.second.isLed() && own.second.master() == player.team->Id(), "dungeon.notleader");
    return own;
}

void changeOption(Player& player, const DungeonRoomChangeOption& request) {
    auto& [id, room] = ledBy(player);
    room.isPublic = request.isPublic;
    room.isAutoStart = request.isAutoStart;
    DungeonRoomChangeOption::Notify notify;
    notify.isPublic = room.isPublic;
    notify.isAutoStart = room.isAutoStart;
    tell(player.server, room, notify);
    if (room.isAutoStart && room.startsAt == 0 && isFull(room)) begin(player.server, id, room);
}

void ban(Player& player, const DungeonRoomBan& request) {
    auto& [id, room] = ledBy(player);
    require(request.teamId != player.team->Id() && room.has(request.teamId), "dungeon.noroom");
    room.invited.erase(request.teamId);
    room.sentAway.insert(request.teamId);
    leave(player.server, request.teamId);
    if (Player* const banned = player.server.findPlayer(request.teamId)) tellSentAway(*banned);
}

DungeonRoomInvite::ResultCode stateOf(const Player* whom, const Room& room) {
    using enum DungeonRoomInvite::ResultCode;
    if (!whom) return NotConnected;
    const uint64_t teamId = whom->team->Id();
    const auto last = room.invited.find(teamId);
    const bool isAsked =
        last != room.invited.end() && TimeUtil::NowTicks() < last->second + ticks(secondsBetweenInvitations);
    DungeonRooms& rooms = dungeonRooms.of(*whom);
    if (isAsked || !whom->inOpenField() || rooms.of(teamId) != rooms.all.end()) return Busy;
    try {
        needEntry(*whom, room.dungeonId, room.difficulty);
        return Success;
    } catch (const InvalidOperationException& e) {
        return e.what() == std::string_view("dungeon.noticket") ? NoTicket : ContentLocked;
    }
}
const CharacterState<Pace> invitationPace("dungeonpace"); // also from one room after the other

void invite(Player& player, const DungeonRoomInvite& request, DungeonRoomInvite::Result& reply) {
    auto& [id, room] = roomOf(player);
    require(id == request.roomId, "dungeon.noroom");
    Player* const whom = player.server.findPlayer(request.invitee);
    reply.result =
        whom && !mayInvite(player, *whom) ? DungeonRoomInvite::ResultCode::Busy : stateOf(whom, room);
    if (reply.result != DungeonRoomInvite::ResultCode::Success) return;
    keepPace(player, invitationPace);
    room.invited[request.invitee] = TimeUtil::NowTicks();
    if (room.master() == player.team->Id()) {
        room.sentAway.erase(request.invitee);
        room.delays.forgive(request.invitee);
    }
    DungeonRoomInvite::Notify notify;
    notify.dungeonId = room.dungeonId;
    notify.difficulty = room.difficulty;
    notify.roomId = id;
    notify.invitor = GuildLife::cardOf(player.server, player.team->Id());
    whom->push(notify);
}

// --- The battle ---

// Who has left his guild meanwhile has no side there, and the others could never go.
void leaveOutStrangers(GameServer& server, const Room& room) {
    for (const uint64_t member : std::vector(room.members)) {
        if (!isForFlag(room) || guilds.of(server).of(member)) continue;
        leave(server, member);
        if (Player* const player = server.findPlayer(member)) player->push(DungeonRoomBan::Notify());
    }
}

void startRoom(Player& player, const DungeonRoomStart&) {
    auto& [id, room] = ledBy(player);
    if (room.startsAt != 0) return;
    needEntry(player, room.dungeonId, room.difficulty); // he reads what he lacks
    require(hasOpened(player, dungeonOf(room.dungeonId)), "dungeon.noticket");
    leaveOutStrangers(player.server, room);
    require(!isForFlag(room) || guildsIn(player.server, room).size() == 2, "guildpvp.noopponents");
    const bool canAll = canAllGo(player.server, room);
    if (!canAll && room.delays.isTimeToCount()) {
        countDelays(player.server, room,
                    [&](uint64_t member) { return canGo(player.server.findPlayer(member), room); });
    }
    require(canAll, "dungeon.waitforall");
    begin(player.server, id, room);
}
void ready(Player& player, const DungeonRoomReady&) {
    roomOf(player).second.ready.insert(player.team->Id());
}

void go(GameServer& server, uint64_t id, Room& room) {
    room.startsAt = room.waitsSince = room.waited = 0;
    const FieldData& dungeon = dungeonOf(room.dungeonId);
    for (const uint64_t member : room.members) {
        Player& player = *server.findPlayer(member);
        player.goTo(room.dungeonId, {}, id);
        Tickets::use(player, dungeon);
        if (const auto* const chaos = dynamic_cast<const ChaosDungeonData*>(&dungeon);
            chaos && member == room.master()) {
            Tickets::useThing(player, chaos->ticketType);
            player.visit.hasPaid = true;
        }
        player.pushWaiting();
    }
}

void lead(GameServer& server, uint64_t id, Room& room) {
    const int64_t now = TimeUtil::NowTicks();
    if (room.startsAt == 0 || now < room.startsAt) return;
    const bool canAll = canAllGo(server, room);
    const auto comes = [&](uint64_t member) {
        return canAll ? room.ready.contains(member) : canGo(server.findPlayer(member), room);
    };
    if (canAll && std::ranges::all_of(room.members, comes)) return go(server, id, room);
    if (canAll && now < room.startsAt + ticks(patienceSeconds)) return;
    cancel(server, room);
    countDelays(server, room, comes);
}

// With all who can come by then; the others hear that it begins without them. False when it has begun, and
// the room is no more.
bool leadShowDown(GameServer& server, uint64_t id, Room& room) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const bool isNear = now + static_cast<uint32_t>(noticeSeconds) >= room.gathersUntil;
    if (room.startsAt == 0 && (isNear || isFull(room))) begin(server, id, room);
    if (room.startsAt == 0 || TimeUtil::NowTicks() < room.startsAt) return true;
    std::erase_if(room.members, [&](uint64_t member) {
        Player* const player = server.findPlayer(member);
        const bool stays = !canGo(player, room);
        if (player && stays) player->push(DungeonRoomBan::Notify());
        return stays;
    });
    go(server, id, room);
    return false;
}

// Whoever no longer plays has left, and whoever goes to another field while he waits for a showdown. He may
// have lost his line: he needs no invitation to come back.
void watchRooms(GameServer& server) {
    if (dungeonRooms.of(server).all.empty()) return;
    const Playing players(server);
    std::vector<uint64_t> gone;
    for (auto& [id, room] : dungeonRooms.of(server).all) {
        std::ranges::copy_if(room.members, std::back_inserter(gone), [&](uint64_t member) {
            const Player* const player = players.find(member);
            return !player || (!room.isLed() && !player->battle);
        });
    }
    for (const uint64_t member : gone) {
        Room& room = dungeonRooms.of(server).of(member)->second;
        const bool hasLostLine = !server.findPlayer(member);
        if (hasLostLine) room.invited[member] = 0;
        if (hasLostLine && room.master() == member) room.lostLead.keepFor(member);
        leave(server, member);
    }
    auto& all = dungeonRooms.of(server).all;
    for (auto each = all.begin(); each != all.end();) {
        auto& [id, room] = *each;
        if (room.isLed()) lead(server, id, room);
        const bool hasGone = !room.isLed() && !leadShowDown(server, id, room);
        each = hasGone ? all.erase(each) : std::next(each);
    }
}

const Chore rooms(watchRooms);
const Answers answers(createRoom, useTicket, enqueue, dequeue, getList, changeOption, ban, invite, startRoom,
                      ready);

} // namespace
} // namespace game
