// The dungeons in which characters gather: each has room for some, and a line before it.
#include <algorithm>

#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/moba/ResourceDungeon.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/Tickets.h"

namespace game {
namespace {

using namespace NetMsg;

// Keeps one list of waiting characters for all dungeons and lets them in as places come free. join
// puts a character at the end and leave takes him out; moveUp does the rest. It forgets who no
// longer plays, calls those who have a place, tells the others their new numbers, and sends in
// those whose notice is over. Whoever is called stays in the list until then, and so holds his
// place.
constexpr uint64_t room = 1; // all gather together
constexpr std::size_t places = 20;
constexpr int64_t noticeSeconds = 5;

struct Waiting {
    uint64_t teamId;
    const FieldData* dungeon;
    int32_t number = 0; // that he knows
    int64_t start = 0;  // in ticks: when he goes in; 0 as long as he stands in line
};
struct Line {
    std::vector<Waiting> all;
    int32_t lengthOf(const FieldData& dungeon) const {
        return static_cast<int32_t>(std::ranges::count(all, &dungeon, &Waiting::dungeon));
    }
    bool remove(uint64_t teamId) {
        return std::erase_if(all, [=](const Waiting& each) { return each.teamId == teamId; }) > 0;
    }
};
const SharedState<Line> line("resourcelines");

const FieldData& dungeonOf(const Text& id) {
    const FieldData* const field = Data::FieldTable()->Get(id.get());
    require(field && field->type == BattleType::ResourceDungeon, "field.notfound");
    return *field;
}

void getStatus(Player& player, const ResourceDungeon_GetStatus& request,
               ResourceDungeon_GetStatus::Result& reply) {
    const FieldData& dungeon = dungeonOf(request.dungeonId);
    reply.playingCount = static_cast<int32_t>(player.server.playersOf(dungeon.id, room).size());
    reply.waitingCount = line.of(player).lengthOf(dungeon);
    reply.playerCount = reply.playingCount + reply.waitingCount;
}

void join(Player& player, const ResourceDungeon_StartBattle& request,
          ResourceDungeon_StartBattle::Result& reply) {
    const FieldData& dungeon = dungeonOf(request.dungeonId);
    // Refusals come before the list is touched, so a refused request leaves an earlier place as it
    // was.
    require(player.inOpenField(), "field.notfound");
    Tickets::need(player, dungeon);
    Line& its = line.of(player);
    // Asking again costs the old place, and a call with it: the third of five leaves four in the
    // list and gets number 5.
    its.remove(player.team->Id());
    // Counts those already called too, which moveUp does not: behind two called and three waiting
    // he hears 6, and then 4 if none of the others gets a place meanwhile.
    reply.reservationNumber = its.lengthOf(dungeon) + 1;
    its.all.push_back({player.team->Id(), &dungeon, reply.reservationNumber});
}
void leave(Player& player, const ResourceDungeon_Leave&, ResourceDungeon_Leave::Result& reply) {
    reply.success = line.of(player).remove(player.team->Id());
}

// --- What happens in the line ---

void tellNumber(Player& player, Waiting& his, int32_t number) {
    if (std::exchange(his.number, number) == number) return;
    ResourceDungeon_StartBattle::Result notify;
    notify.reservationNumber = number;
    player.push(notify);
}
void call(Player& player, Waiting& his) {
    ResourceDungeon_StartingNotify notify;
    notify.startTime = his.start = TimeUtil::NowTicks() + GameTime::SecondToTicks(noticeSeconds);
    player.push(notify);
}

// Whoever has died or gone elsewhere meanwhile has lost his place.
void enter(Player& player, const FieldData& dungeon) {
    if (!player.inOpenField() || !player.unit() || player.unit()->IsDead()) return;
    player.goTo(dungeon.id, {}, room);
    player.pushWaiting();
}

void moveUp(GameServer& server) {
    std::vector<Waiting>& all = line.of(server).all;
    // Must come first, as the result of findPlayer is used unchecked below.
    std::erase_if(all, [&](const Waiting& each) { return !server.findPlayer(each.teamId); });
    std::map<const FieldData*, std::size_t> taken;
    std::map<const FieldData*, int32_t> numbers;
    for (Waiting& each : all) {
        Player& player = *server.findPlayer(each.teamId);
        // The players inside are the starting count, entered once for each dungeon; later entries
        // go on with the running one.
        const auto its =
            taken.try_emplace(each.dungeon, server.playersOf(each.dungeon->id, room).size()).first;
        // With 18 inside, the first two in the list see 18 and 19 and have a place; the third sees
        // 20 and is told number 1.
        const bool hasPlace = its->second++ < places;
        if (each.start == 0)
            hasPlace ? call(player, each) : tellNumber(player, each, ++numbers[each.dungeon]);
    }
    const auto due = std::ranges::stable_partition(
        all, [](const Waiting& each) { return each.start == 0 || each.start > TimeUtil::NowTicks(); });
    // Copied because erase ends the range. Nobody is in the list any more when he enters, so each
    // gets a single try.
    const std::vector<Waiting> going(due.begin(), due.end());
    all.erase(due.begin(), due.end());
    for (const Waiting& each : going) enter(*server.findPlayer(each.teamId), *each.dungeon);
}

const Answers resourceDungeons(getStatus, join, leave);
const Chore lines(moveUp);

} // namespace
} // namespace game
