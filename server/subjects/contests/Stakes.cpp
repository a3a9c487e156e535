/*
 * Keeps one stake for each character and tells its state from two values alone, the price and the
 * run it was stamped with. With run 0 it waits for a match, with the current run it is open, with
 * any other it is left from a run that has ended. A new run id thus turns all open stakes into due
 * ones at once, without touching them.
 */
#include "server/subjects/contests/Stakes.h"

#include "core/ids/Uid.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "sync/ISynchronizer.h"

namespace game {
namespace {

struct Stake {
    PointElem paid{RewardType::Gold, 0};
    uint64_t run = 0; // of the server that holds the match; 0 before it has begun
    void sync(ISynchronizer& s) {
        paid.sync(s);
        s.sync("run", run);
    }
};
const CharacterState<Stake> stakes("stakes");

struct Run {
    uint64_t id = Uid::genUnique();
};
const SharedState<Run> runs("run");

} // namespace

void Stakes::put(Player& player, const PointElem& price) {
    stakes.of(player) = {price, 0};
}

bool Stakes::join(GameServer& server, uint64_t teamId) {
    if (!server.accounts.isThere(teamId)) return false;
    Stake& stake = stakes.of(server, teamId);
    if (stake.paid.point == 0 || stake.run != 0) return false;
    stake.run = run(server);
    return true;
}

bool Stakes::isOpen(GameServer& server, uint64_t teamId) {
    if (!server.accounts.isThere(teamId)) return false;
    const Stake& stake = stakes.of(server, teamId);
    return stake.paid.point != 0 && stake.run == run(server);
}

void Stakes::settle(GameServer& server, uint64_t teamId) {
    if (isOpen(server, teamId)) stakes.of(server, teamId) = {};
}

void Stakes::stop(GameServer& server) {
    runs.of(server) = {};
}
uint64_t Stakes::run(GameServer& server) {
    return runs.of(server).id;
}

void Stakes::giveBack(const Player& player, std::vector<PointElem>* told) {
    Stake& stake = stakes.of(player);
    if (stake.paid.point == 0 || stake.run == run(player.server)) return;
    player.team->addPoint(stake.paid, told);
    // Cleared once paid, so that a second call finds a price of 0 and adds nothing.
    stake = {};
}

} // namespace game
