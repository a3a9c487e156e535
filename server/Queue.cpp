#include "server/Queue.h"

#include <algorithm>
#include <random>

#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"

namespace game {

using Reply = NetMsg::SelectGameServer::Result;

bool Queue::isFull(const Player& forWhom) const {
    const auto playing = std::ranges::count_if(forWhom.server.players, [&](const auto& each) {
        return each.second->isPlaying && each.second->account != forWhom.account; // he takes his own place
    });
    return playing >= room;
}

void Queue::letIn(Player& player, Reply& reply) {
    reply.gameServerAddr = player.server.wire.address();
    reply.otp = int64_t{std::random_device()()} + 1;
    player.account->expect(reply.otp);
}

void Queue::join(Player& player, const NetMsg::SelectGameServer& request, Reply& reply) {
    leave(player);
    if (waiting_.empty() && !isFull(player)) return letIn(player, reply);
    reply.waitingOrder = static_cast<int32_t>(waiting_.size()) + 1;
    waiting_.push_back({&player, request, reply.waitingOrder});
}

void Queue::leave(const Player& player) {
    std::erase_if(waiting_, [&](const Waiting& each) { return each.player == &player; });
}

void Queue::update() {
    while (!waiting_.empty() && !isFull(*waiting_.front().player)) {
        const Waiting next = waiting_.front();
        waiting_.pop_front();
        Reply reply(&next.request);
        letIn(*next.player, reply);
        next.player->push(reply);
    }
    int32_t place = 0;
    for (Waiting& each : waiting_) {
        if (++place == each.place) continue;
        Reply reply(&each.request);
        reply.waitingOrder = each.place = place;
        each.player->push(reply);
    }
}

} // namespace game
