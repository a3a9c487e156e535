#include "server/battle/ways/WaysOut.h"

#include <map>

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

struct LastBlow {
    int64_t heldUntil = 0;               // the game tick
    std::map<uint64_t, int64_t> enemies; // until when, by their ids
};
const CharacterState<LastBlow> lastBlows("lastblow");

bool isHeld(const Player& player) {
    return WaysOut::isFighting(player) && !mayCheat(player);
}

} // namespace

void WaysOut::struck(const Player& one, const Player& other) {
    constexpr float seconds = 10;
    const int64_t now = GameTime::GetGameTick(), until = now + GameTime::secToTicks(seconds);
    for (const Player* const each : {&one, &other}) lastBlows.of(*each).heldUntil = until;
    auto& enemies = lastBlows.of(one).enemies;
    std::erase_if(enemies, [=](const auto& each) { return each.second <= now; });
    enemies[other.team->Id()] = until;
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
    const auto hasStruck = [](const Player& by, const Player& whom) {
        const auto& enemies = lastBlows.of(by).enemies;
        const auto found = enemies.find(whom.team->Id());
        return found != enemies.end() && GameTime::GetGameTick() < found->second;
    };
    return hasStruck(one, other) || hasStruck(other, one);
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
