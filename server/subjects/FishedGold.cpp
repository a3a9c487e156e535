#include "server/subjects/FishedGold.h"

#include <algorithm>
#include <utility>

#include "core/time/TimeUtil.h"
#include "messages/login/SelectTeam.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/running/TablesInForce.h"
#include "server/subjects/Beginners.h"
#include "sync/ISynchronizer.h"

namespace game {
namespace {

struct Catch { // of that week, and what still waits until he has played
    int32_t week = 0, gold = 0;
    int64_t waiting = 0;
    void sync(ISynchronizer& s) {
        s.sync("week", week);
        s.sync("gold", gold);
        s.sync("waiting", waiting);
    }
};
const AccountState<Catch> catches("landedgold");

// The tables for which somebody waited when he last fished.
struct FishedFor {
    Text tables;
    void sync(ISynchronizer& s) { s.sync("tables", tables); }
};
const AccountState<FishedFor> fishedFor("fishedfor");

// Whether somebody had to wait for the tables in force, and so could fish. True only once for each change of
// them.
bool hasWaited(const Player& player) {
    const std::string& now = tablesInForce.seenBy(player).hash;
    return now.empty() || std::exchange(fishedFor.of(player).tables, now) != now;
}

} // namespace

void FishedGold::land(const Player& player, int32_t claimed) {
    if (claimed > 0 && !hasWaited(player)) claimed = 0;
    Catch& fished = catches.of(player);
    if (fished.week != TimeUtil::getGameWeek()) fished = {TimeUtil::getGameWeek(), 0, fished.waiting};
    const int32_t gold = std::clamp(claimed, 0, NetMsg::SelectTeam::mostFishingPoint - fished.gold);
    fished.gold += gold;
    fished.waiting += gold;
    if (!isBeginner(*player.team)) player.team->team.gold += std::exchange(fished.waiting, 0);
}

} // namespace game
