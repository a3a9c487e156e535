#include "server/battle/ways/WaysOut.h"

#include <algorithm>
#include <map>
#include <utility>

#include "battle/monsters/Monster.h"
#include "core/time/GameTime.h"
#include "data/states/MonsterStateType.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/LeftBehind.h"
#include "server/subjects/operators/Managers.h"

namespace game {

namespace {

constexpr float secondsHeld = 10; // after a blow

// A player's fight with one other player.
struct Fight {
    int64_t last, lasted = 0; // in game ticks: the last blow, and how long all of them have held him lately
    bool goesOn() const { return GameTime::GetGameTick() < last + GameTime::secToTicks(secondsHeld); }
};
struct LastBlow {
    int64_t heldUntil = 0;            // the game tick
    std::map<uint64_t, Fight> fights; // by the ids of the others
};
const CharacterState<LastBlow> lastBlows("lastblow");

// Whether others only strike the character to keep it there: a weak blow now and then would do that all day.
bool isPestered(const Player& player) {
    constexpr float longest = 60; // seconds that a fight takes
    return WaysOut::isAttacked(player) &&
           std::ranges::all_of(lastBlows.of(player).fights, [](const auto& each) {
               return !each.second.goesOn() || each.second.lasted > GameTime::secToTicks(longest);
           });
}
bool isHeld(const Player& player) {
    return WaysOut::isFighting(player) && !mayCheat(player) && !isPestered(player);
}

} // namespace

void WaysOut::struck(const Player& one, const Player& other) {
    constexpr float pause = 600; // seconds, after which the next fight begins
    const int64_t now = GameTime::GetGameTick();
    for (const auto& [player, enemy] : {std::pair(&one, &other), std::pair(&other, &one)}) {
        LastBlow& blow = lastBlows.of(*player);
        blow.heldUntil = now + GameTime::secToTicks(secondsHeld);
        std::erase_if(blow.fights,
                      [=](const auto& each) { return now > each.second.last + GameTime::secToTicks(pause); });
        Fight& fight = blow.fights.try_emplace(enemy->team->Id(), Fight{now}).first->second;
        fight.lasted += std::min(now - fight.last, GameTime::secToTicks(secondsHeld)); // some take turns
        fight.last = now;
    }
}

bool WaysOut::isFighting(const Player& player) {
    return GameTime::GetGameTick() < lastBlows.of(player).heldUntil;
}

bool WaysOut::isAttacked(const Player& player) {
    const Monster* const unit = player.unit();
    return unit && isFighting(player) && !unit->checkState(MonsterStateType::PK);
}

void WaysOut::free(const Player& player) {
    lastBlows.of(player).heldUntil = 0;
}

bool WaysOut::areFighting(const Player& one, const Player& other) {
    const auto& fights = lastBlows.of(one).fights;
    const auto found = fights.find(other.team->Id());
    return found != fights.end() && found->second.goesOn();
}

void WaysOut::need(const Player& player) {
    if (player.fieldId.empty()) return; // he has just chosen his character
    const Monster* const unit = player.unit();
    if (!unit) return require(!LeftBehind::has(player), "travel.struck");
    if (player.battle->course) return;
    require(!unit->IsDead(), "travel.dead");
    require(!isHeld(player), "travel.struck");
}

bool WaysOut::areOpen(const Player& player) {
    const Monster* const unit = player.inOpenField() ? player.unit() : nullptr;
    return unit && !unit->IsDead() && !isHeld(player);
}

} // namespace game
