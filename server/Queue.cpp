#include "server/Queue.h"

#include <algorithm>
#include <iterator>
#include <random>
#include <ranges>
#include <unordered_map>
#include <vector>

#include "engine/loop/FrameLoop.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/operators/Operators.h"

namespace game {

using Reply = NetMsg::SelectGameServer::Result;

// Whether there is no place for this player. A tenth of the places is kept for accounts that have played
// before, because a program can make any number of new ones. Nor do those wait for newcomers who may never
// arrive.
bool Queue::isFull(const Player& forWhom) const {
    const bool isKnown = hasPlayed(*forWhom.account);
    const int32_t kept = isKnown ? 0 : room / 10;
    const auto playing = std::ranges::count_if(forWhom.server.players, [&](const auto& each) {
        return each.second->isPlaying && each.second->account != forWhom.account; // he takes his own place
    });
    const auto coming = std::ranges::count_if(onTheirWay_, [&](const auto& each) {
        return each.first != forWhom.account->id && FrameLoop::realTime() < each.second.until &&
               (each.second.hasPlayed || !isKnown);
    });
    return playing + coming >= room - kept;
}

void Queue::letIn(Player& player, Reply& reply) {
    reply.gameServerAddr = player.server.wire.address();
    std::random_device source; // the system's own: whoever guesses it has the account
    reply.otp = std::uniform_int_distribution<int64_t>(1, INT64_MAX)(source);
    player.account->expect(reply.otp);
    remember(*player.account, 0); // he may lose the line on his way
    constexpr double seconds = 20;
    onTheirWay_[player.account->id] = {FrameLoop::realTime() + seconds, hasPlayed(*player.account)};
}

void Queue::join(Player& player, const NetMsg::SelectGameServer& request, Reply& reply) {
    lost(player); // he may ask twice
    const double now = FrameLoop::realTime();
    const auto last = lastPlaceOf(*player.account);
    const double since = last != lastPlaces_.end() && now < last->until ? last->since : now;
    const bool isKnown = hasPlayed(*player.account);
    const auto place = std::ranges::find_if(waiting_, [&](const Waiting& each) {
        const bool isHeKnown = hasPlayed(*each.player->account);
        return isKnown == isHeKnown ? since < each.since : isKnown;
    });
    if (place == waiting_.begin() && !isFull(player)) return letIn(player, reply);
    reply.waitingOrder = static_cast<int32_t>(place - waiting_.begin()) + 1;
    waiting_.insert(place, {&player, request, reply.waitingOrder, since});
}

void Queue::lost(const Player& player) {
    const auto own = std::ranges::find(waiting_, &player, &Waiting::player);
    const bool waits = own != waiting_.end();
    if (player.account && (waits || player.isPlaying)) remember(*player.account, waits ? own->since : 0);
    leave(player);
    // Whoever was let in is at the game server within a moment, or does not come.
    constexpr double seconds = 5;
    const auto way = player.account ? onTheirWay_.find(player.account->id) : onTheirWay_.end();
    if (way != onTheirWay_.end())
        way->second.until = std::min(way->second.until, FrameLoop::realTime() + seconds);
}

void Queue::remember(const Account& account, double since) {
    constexpr double seconds = 120;
    if (const auto last = lastPlaceOf(account); last != lastPlaces_.end()) lastPlaces_.erase(last);
    const bool isKnown = hasPlayed(account);
    if (lastPlaces_.size() >= keptPlaces) { // a program may come and go with thousands of guests
        const auto guest = std::ranges::find(lastPlaces_, false, &LastPlace::hasPlayed);
        if (guest == lastPlaces_.end() && !isKnown) return;
        lastPlaces_.erase(guest == lastPlaces_.end() ? lastPlaces_.begin() : guest);
    }
    lastPlaces_.push_back({account.guestNumber, account.id, since, FrameLoop::realTime() + seconds, isKnown});
}

std::deque<Queue::LastPlace>::iterator Queue::lastPlaceOf(const Account& account) {
    return std::ranges::find_if(lastPlaces_, [&](const LastPlace& each) {
        return each.guestNumber == account.guestNumber &&
               (each.guestNumber != 0 || each.accountId == account.id);
    });
}

void Queue::leave(const Player& player) {
    std::erase_if(waiting_, [&](const Waiting& each) { return each.player == &player; });
}

bool Queue::admits(const GameServer& server, const Account& account) const {
    const auto playing = std::ranges::count_if(server.players, [&](const auto& each) {
        return each.second->isPlaying && each.second->account.get() != &account;
    });
    return playing < room + room / 10;
}

void Queue::arrived(const Account& account) {
    onTheirWay_.erase(account.id);
}

// Disconnects guests when there are too many connections: first those who have not asked for a place, the
// oldest first, then those at the end of the line. Otherwise a program could keep everybody out by thousands
// of guests.
void Queue::keepConnections(GameServer& server) const {
    if (server.wire.connections() <= connections) return;
    std::unordered_map<const Player*, int64_t> places;
    for (const Waiting& each : waiting_) places.emplace(each.player, std::ssize(places));
    std::vector<std::pair<int64_t, Player*>> guests; // with their turns to leave
    for (const auto& [id, player] : server.players) {
        if (!player->account || player->isPlaying || hasPlayed(*player->account)) continue;
        const auto own = places.find(player.get());
        const int64_t turn = own == places.end() ? static_cast<int64_t>(id) : INT64_MAX - own->second;
        guests.emplace_back(turn, player.get());
    }
    std::ranges::sort(guests);
    const std::size_t tooMany = server.wire.connections() - connections;
    for (const auto& [turn, guest] : guests | std::views::take(tooMany)) {
        guest->push(*refusal(nullptr, "signin.full"));
        guest->connection.Close();
    }
}

// Sends a guest away when somebody who has played waits, and guests have more than half of the places:
// otherwise a program could keep nearly all players out by hundreds of them. Those without a character go
// first, then those who came last.
void Queue::keepHalf(const GameServer& server) const {
    if (waiting_.empty() || !hasPlayed(*waiting_.front().player->account) ||
        !isFull(*waiting_.front().player))
        return;
    std::vector<Player*> guests;
    for (const auto& [id, player] : server.players) {
        if (player->isPlaying && !hasPlayed(*player->account)) guests.push_back(player.get());
    }
    if (std::ssize(guests) <= room / 2) return;
    Player& guest = **std::ranges::max_element(guests, {}, [](const Player* each) {
        return std::pair(each->team == nullptr, each->connection.id());
    });
    guest.push(*refusal(nullptr, "signin.full"));
    guest.connection.Close(); // he is gone in the next frame
}

void Queue::update(GameServer& server) {
    keepConnections(server);
    keepHalf(server);
    std::erase_if(onTheirWay_, [](const auto& each) { return each.second.until <= FrameLoop::realTime(); });
    while (!waiting_.empty() && !isFull(*waiting_.front().player)) {
        const Waiting next = waiting_.front();
        waiting_.pop_front();
        Reply reply(&next.request);
        if (const char* const reason = Operators::whyKeptOut(server, *next.player->account))
            reply.error = reason; // since he has come in line
        else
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
