// The way into the field that all servers share: a line before its gate.
#include <algorithm>
#include <functional>
#include <vector>

#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/global/GlobalField.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/SharedField.h"

namespace game {
namespace {

using namespace NetMsg;

struct Line {
    struct Waiting {
        uint64_t teamId;
        uint32_t askedAt;      // USec
        uint32_t calledAt = 0; // since when he may go in

        bool isThere() const { return askedAt + patience >= TimeUtil::GetCurrentUSec(); }
    };
    static constexpr uint32_t patience = 10; // seconds; clients ask every 3
    std::vector<Waiting> all;

    // Nobody keeps his place who does not go in. Who asks no longer may have lost the connection: he keeps it
    // for a while, and keeps nobody out.
    void forgetIdle() {
        constexpr uint32_t away = 120; // seconds
        std::erase_if(all, [now = TimeUtil::GetCurrentUSec()](const Waiting& each) {
            return each.askedAt + away < now || (each.calledAt != 0 && each.calledAt + patience < now);
        });
    }
    std::ptrdiff_t length() const { return std::ranges::count_if(all, &Waiting::isThere); }
};
const SharedState<Line> line("sharedfieldline");

struct Visit {
    uint32_t paidUntil = 0; // USec
    void sync(ISynchronizer& s) { s.sync("paidUntil", paidUntil); }
};
const CharacterState<Visit> visit("sharedfieldvisit");

bool hasPaid(const Player& player) {
    return visit.of(player).paidUntil > TimeUtil::GetCurrentUSec();
}
// The ticket that he has to pay; None if he has paid for today. Throws when he has no ticket.
ItemType ticketOf(const Player& player) {
    const ItemType ticket =
        hasPaid(player) ? ItemType::None : Data::LoadedTable<GameParameters>().globalFieldTicketItem;
    require(ticket == ItemType::None || player.team->inventory.hasMaterial(static_cast<int32_t>(ticket), 1),
            "dungeon.noticket");
    return ticket;
}
std::vector<Player*> playersThere(GameServer& server) {
    return server.playersOf(SharedField::data().id, SharedField::room);
}
int32_t countThere(const Player& player) {
    return static_cast<int32_t>(playersThere(player.server).size());
}

void getState(Player& player, const GlobalField_GetState&, GlobalField_GetState::Result& reply) {
    reply.hasEntered = hasPaid(player);
    if (SharedField::secondsLeft() > 0)
        reply.globalFieldBattleParam = SharedField::paramOf(countThere(player));
}

void leave(const Player& player) {
    std::erase_if(line.of(player).all,
                  [&](const Line::Waiting& each) { return each.teamId == player.team->Id(); });
}
void needField(const Text& id) {
    require(id == SharedField::data().id, "field.notfound");
}

// The player's place in the line; 0 when there is room for him.
int32_t aheadOf(const Player& player) {
    auto& all = line.of(player).all;
    const auto own = std::ranges::find(all, player.team->Id(), &Line::Waiting::teamId);
    const int32_t free = std::max(SharedField::data().maxUserPerInstance() - countThere(player), 0);
    const auto before = std::count_if(all.begin(), own, std::mem_fn(&Line::Waiting::isThere));
    return std::max(static_cast<int32_t>(before) + 1 - free, 0);
}
void wait(Player& player, const GlobalField_EnterWaitingLine& request,
          GlobalField_EnterWaitingLine::Result& reply) {
    needField(request.dungeonId);
    ticketOf(player); // any number of others would stand in line, and not go in
    line.of(player).forgetIdle();
    auto& all = line.of(player).all;
    auto own = std::ranges::find(all, player.team->Id(), &Line::Waiting::teamId);
    if (own == all.end()) own = all.insert(own, {player.team->Id(), 0});
    own->askedAt = TimeUtil::GetCurrentUSec();
    reply.waitingNum = aheadOf(player);
    if (reply.waitingNum == 0 && own->calledAt == 0) own->calledAt = own->askedAt;
}
void leaveLine(Player& player, const GlobalField_LeaveWaitingLine&) {
    leave(player);
}

GlobalField_Enter::ResultCode enter(Player& player, ItemType& ticket) {
    using enum GlobalField_Enter::ResultCode;
    const int32_t left = SharedField::secondsLeft();
    if (left <= 0) return Closed;
    constexpr int32_t tooShort = 60; // seconds, of which the way there takes some
    if (left < tooShort && !hasPaid(player)) return TimeOver;
    const bool isInLine =
        std::ranges::count(line.of(player).all, player.team->Id(), &Line::Waiting::teamId) > 0;
    if (!isInLine || aheadOf(player) > 0 || !player.inOpenField()) return NotPermission;
    Tickets::need(player, SharedField::data());
    ticket = ticketOf(player);
    player.goTo(SharedField::data().id, {}, SharedField::room);
    if (ticket != ItemType::None) player.team->inventory.removeMaterial(static_cast<int32_t>(ticket), 1);
    visit.of(player).paidUntil = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(left);
    leave(player);
    return Success;
}
void enterField(Player& player, const GlobalField_Enter& request, GlobalField_Enter::Result& reply) {
    needField(request.dungeonId);
    reply.dungeonId = request.dungeonId;
    reply.resultCode = enter(player, reply.ticketItem);
}

void makeRoom(GameServer& server) {
    Line& queue = line.of(server);
    queue.forgetIdle();
    const std::ptrdiff_t waiting = queue.length();
    if (waiting == 0) return;
    const std::vector<Player*> there = playersThere(server);
    Tickets::makeRoom(there, waiting + std::ssize(there) - SharedField::data().maxUserPerInstance());
}
const Chore room(makeRoom);

const Answers sharedField(getState, wait, leaveLine, enterField);

} // namespace
} // namespace game
