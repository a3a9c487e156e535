/*
 * Raises and lowers two fatigue values of a character, one for fighting and one for gathering, by
 * the seconds that have passed. For each player in the game, count applies the speeds found at its
 * previous pass, then works out new ones from what the unit does now. Clients go on by themselves
 * at the speeds they know, so count writes to them only when these change, the connection is new
 * or a long gap was counted. The rates for kills and gathering are looked up from the resulting
 * values.
 */
#include "server/subjects/Tiredness.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/social/FatigueTable.h"
#include "data/states/MonsterStateType.h"
#include "messages/character/Gathering.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "state/TeamInfo.h"

namespace game {

namespace {

struct Speeds { // what a second changes
    float fighting = 0, gathering = 0;
    bool operator==(const Speeds&) const = default;
};

struct Tiring {
    uint32_t countedAt = 0; // USec
    Speeds speeds;
    uint64_t toldTo = 0; // the connection whose client knows them, and goes on by itself
    // Only the time goes through sync. In a fresh state the speeds are 0 and no connection is
    // known, so the first pass that gets that far tells the client.
    void sync(ISynchronizer& s) { s.sync("countedAt", countedAt); }
};
const CharacterState<Tiring> states("tiredness");

const GameParameters& rules() {
    return Data::LoadedTable<GameParameters>();
}

void add(TeamTable& team, float fighting, float gathering) {
    team.battleFatigue = std::clamp(team.battleFatigue + fighting, 0.0f, rules().fatigueMax);
    team.resrcFatigue = std::clamp(team.resrcFatigue + gathering, 0.0f, rules().fatigueMax);
}

NetMsg::FatigueNotify news(const Player& player) {
    const Speeds& speeds = states.of(player).speeds;
    NetMsg::FatigueNotify message;
    message.battleFatigue = player.team->team.battleFatigue;
    message.battleFatigueSpeed = speeds.fighting;
    message.resrcFatigue = player.team->team.resrcFatigue;
    message.resrcFatigueSpeed = speeds.gathering;
    return message;
}

// A fight lasts until it has come to peace.
Speeds speedsOf(const Player& player, const FatigueData& rates, const Speeds& before) {
    const Monster* const unit = player.unit();
    const bool isAwake = unit && !unit->IsDead() && !unit->checkState(MonsterStateType::Peace);
    // A fight begins with isInBattle but goes on without it: a positive earlier speed is enough
    // until the unit is dead, gone or at peace.
    const bool fights = isAwake && (before.fighting > 0 || unit->isInBattle());
    const bool gathers = unit && unit->isHarvesting();
    return {fights ? rates.fatigueIncInBattlePerSec : -rates.fatigueDecInPeacePerSec,
            gathers ? rates.fatigueIncInHarvestPerSec : -rates.fatigueDecInNoWorkPerSec};
}

void count(Player& player, uint32_t now) {
    constexpr uint32_t awayFrom = 10; // seconds: then nobody has played it meanwhile
    Tiring& state = states.of(player);
    const uint32_t before = std::exchange(state.countedAt, now);
    const FatigueData* const rates = Data::LoadedTable<FatigueTable>().GetFatigueData(player.team->level());
    if (before == now || !rates) return;
    // The first count and a clock that went back both give 0 seconds, as the unsigned difference
    // would be huge.
    const auto passed = static_cast<float>(before == 0 || before > now ? 0 : now - before);
    if (passed >= awayFrom) {
        add(player.team->team, -rates->fatigueDecInLoggedOut * passed,
            -rates->fatigueDecInLoggedOut * passed);
    } else {
        // By the old speeds, which the client has been using for these seconds: 3 seconds at 0.5
        // add 1.5. So speedsOf may only come after this.
        add(player.team->team, state.speeds.fighting * passed, state.speeds.gathering * passed);
    }
    const Speeds speeds = speedsOf(player, *rates, state.speeds);
    const bool isKnown = std::exchange(state.toldTo, player.connection.id()) == player.connection.id();
    // The exchange stands first, so that the new speeds are stored whatever the other conditions
    // say, and before news reads them.
    if (std::exchange(state.speeds, speeds) != speeds || !isKnown || passed >= awayFrom)
        player.push(news(player));
}

void countAll(GameServer& server) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (Player* const player : server.playing()) count(*player, now);
}
const Chore eachSecond(countAll, [] { return static_cast<int32_t>(TimeUtil::GetCurrentUSec()); });

} // namespace

void Tiredness::rest(Player& player, float amount) {
    add(player.team->team, -amount, -amount);
    player.pushLater(news(player));
}

float Tiredness::expRate(const TeamTable& team) {
    // A value without a state leaves the full rate.
    const FatigueState* const state = rules().GetFatigueState(team.battleFatigue).second;
    return state ? state->expRate : 1;
}

float Tiredness::findRate(const TeamTable& team) {
    const FatigueState* const state = rules().GetFatigueState(team.resrcFatigue).second;
    return state ? state->resrcProbRate : 1;
}

} // namespace game
