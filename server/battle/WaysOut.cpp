/*
 * Holds players in the open field for ten seconds after a blow between them. `struck` sets the end
 * of the hold for both sides, `need` refuses the way out with a reason, and `areOpen` only answers
 * whether it is free.
 */
#include "server/battle/WaysOut.h"

#include "battle/monsters/Monster.h"
#include "core/time/GameTime.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/LeftBehind.h"
#include "server/subjects/Managers.h"

namespace game {

namespace {

struct LastBlow {
    int64_t heldUntil = 0; // the game tick
};
const CharacterState<LastBlow> lastBlows("lastblow");

bool isHeld(const Player& player) {
    return GameTime::GetGameTick() < lastBlows.of(player).heldUntil && !mayCheat(player);
}

} // namespace

void WaysOut::struck(const Player& one, const Player& other) {
    constexpr float seconds = 10;
    // Each blow counts ten seconds anew from now; they do not add up.
    for (const Player* const each : {&one, &other})
        lastBlows.of(*each).heldUntil = GameTime::GetGameTick() + GameTime::secToTicks(seconds);
}

void WaysOut::need(const Player& player) {
    if (player.fieldId.empty()) return; // he has just chosen his character
    const Monster* const unit = player.unit();
    if (!unit) return require(!LeftBehind::has(player), "travel.struck");
    // With a course, neither death nor a recent blow keeps him.
    if (player.battle->course) return;
    require(!unit->IsDead(), "travel.dead");
    require(!isHeld(player), "travel.struck");
}

bool WaysOut::areOpen(const Player& player) {
    const Monster* const unit = player.inOpenField() ? player.unit() : nullptr;
    return unit && !unit->IsDead() && !isHeld(player);
}

} // namespace game
