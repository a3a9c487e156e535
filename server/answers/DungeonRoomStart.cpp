// How the party of a room goes to its dungeon.
#include "messages/rooms/DungeonRoomStart.h"

#include "core/time/TimeUtil.h"
#include "data/field/kinds/DungeonData.h"
#include "engine/loop/FrameLoop.h"
#include "messages/rooms/DungeonRoomMembers.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/contests/DungeonEntry.h"
#include "server/subjects/contests/DungeonParty.h"
#include "server/subjects/contests/DungeonRooms.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/operators/GoneThings.h"

namespace game {
namespace {

using namespace NetMsg;
using Room = DungeonRooms::Room;

constexpr float patienceSeconds = 3;

// Leaves out who has left his guild meanwhile: he has no side there, and the others could never go.
void leaveOutStrangers(GameServer& server, const Room& room) {
    for (const uint64_t member : std::vector(room.members)) {
        if (!DungeonEntry::isForFlag(room) || guilds.seenBy(server).of(member)) continue;
        DungeonParty::leave(server, member);
        if (Player* const player = server.findPlayer(member)) player->push(DungeonRoomBan::Notify());
    }
}

void startRoom(Player& player, const DungeonRoomStart&) {
    auto& [id, room] = DungeonParty::ledBy(player);
    if (room.startsAt != 0) return;
    DungeonEntry::need(player, room.dungeonId, room.difficulty); // he reads what he lacks
    require(DungeonEntry::hasOpened(player, DungeonEntry::dungeonOf(room.dungeonId)), "dungeon.noticket");
    leaveOutStrangers(player.server, room);
    require(!DungeonEntry::isForFlag(room) || DungeonEntry::guildsIn(player.server, room).size() == 2,
            "guildpvp.noopponents");
    const bool canAll = DungeonEntry::canAllGo(player.server, room);
    if (!canAll) DungeonParty::tellWhatKeeps(player.server, room);
    if (!canAll && room.delays.isTimeToCount()) {
        DungeonParty::countDelays(player.server, room, [&](uint64_t member) {
            return DungeonEntry::canGo(player.server.findPlayer(member), room);
        });
    }
    require(canAll, "dungeon.waitforall");
    DungeonParty::begin(player.server, id, room);
}
void ready(Player& player, const DungeonRoomReady&) {
    DungeonParty::of(player).second.ready.insert(player.team->Id());
}

// Sends the members to a new battle each time. In the last one there may still be players who have left the
// room, and who would share the reward.
void go(GameServer& server, Room& room) {
    room.startsAt = room.waitsSince = room.waited = 0;
    room.isDue = false;
    room.hasGone = true;
    room.battle = ++dungeonRooms.of(server).lastId;
    const FieldData& dungeon = DungeonEntry::dungeonOf(room.dungeonId);
    for (const uint64_t member : room.members) {
        Player& player = *server.findPlayer(member);
        player.goTo(room.dungeonId, {}, room.battle);
        Tickets::use(player, dungeon);
        if (const auto* const chaos = dynamic_cast<const ChaosDungeonData*>(&dungeon);
            chaos && member == room.master()) {
            const GoneThings before(player);
            Tickets::useThing(player, chaos->ticketType);
            before.tell(player, "DungeonRoomStart");
        }
        player.pushWaiting();
    }
}

void lead(GameServer& server, uint64_t id, Room& room) {
    const bool isDue = room.isDue && room.startsAt == 0 && FrameLoop::frame() % Chore::onceInSecond == 0;
    if (isDue && DungeonEntry::canAllGo(server, room)) DungeonParty::begin(server, id, room);
    const int64_t now = TimeUtil::NowTicks();
    if (room.startsAt == 0 || now < room.startsAt) return;
    const bool canAll = DungeonEntry::canAllGo(server, room);
    const auto comes = [&](uint64_t member) {
        return canAll ? room.ready.contains(member) : DungeonEntry::canGo(server.findPlayer(member), room);
    };
    if (canAll && std::ranges::all_of(room.members, comes)) return go(server, room);
    if (canAll && now < room.startsAt + TimeUtil::SecondsToTicks(patienceSeconds)) return;
    if (canAll) room.isDue = false; // somebody does not answer: who leads it decides when to try again
    DungeonParty::cancel(server, room);
    DungeonParty::countDelays(server, room, comes);
}

// Starts a showdown when its time has come, with all who can come. The others are told that it begins without
// them. False when it has begun, and the room is gone.
bool leadShowDown(GameServer& server, uint64_t id, Room& room) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const bool isNear = now + static_cast<uint32_t>(DungeonParty::noticeSeconds) >= room.gathersUntil;
    if (room.startsAt == 0 && (isNear || DungeonEntry::isFull(room))) DungeonParty::begin(server, id, room);
    if (room.startsAt == 0 || TimeUtil::NowTicks() < room.startsAt) return true;
    std::erase_if(room.members, [&](uint64_t member) {
        Player* const player = server.findPlayer(member);
        const bool stays = !DungeonEntry::canGo(player, room);
        if (player && stays) player->push(DungeonRoomBan::Notify());
        return stays;
    });
    go(server, room);
    return false;
}

// Removes players who have gone offline, or who travel while they wait for a showdown. A player who has only
// lost his connection needs no invitation to come back.
void watchRooms(GameServer& server) {
    if (dungeonRooms.of(server).all.empty()) return;
    std::vector<uint64_t> gone;
    for (auto& [id, room] : dungeonRooms.of(server).all) {
        std::ranges::copy_if(room.members, std::back_inserter(gone), [&](uint64_t member) {
            const Player* const player = server.findPlayer(member);
            return !player || (!room.isLed() && !player->battle);
        });
    }
    for (const uint64_t member : gone) {
        Room& room = dungeonRooms.of(server).of(member)->second;
        const bool hasLostLine = !server.findPlayer(member);
        if (hasLostLine) room.invited[member] = {};
        if (hasLostLine && room.master() == member) room.lostLead.keepFor(member);
        DungeonParty::leave(server, member);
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
const Answers answers(startRoom, ready);

} // namespace
} // namespace game
