#pragma once

#include "server/Pace.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysOut.h"

namespace game {

// Whether the character fights with other players now, in an open field or in a battle between players.
inline bool isAmongEnemies(const Player& player) {
    const Course* const course = player.battle ? player.battle->course.get() : nullptr;
    return course ? course->isFighting() && course->isBetweenPlayers() : WaysOut::isFighting(player);
}

// Limits how often a character may change its equipment while it fights with other players. Otherwise a
// program would wear one set to strike and another one whenever it is struck. A player can still put on a
// whole set at once. Pets and vehicles count as pieces, as they make their owner stronger, too.
inline const CharacterState<Pace> clothesPace("clothespace");
// Refuses the request when the character has changed too many pieces lately. Call it for each change.
inline void needTimeToDress(const Player& player, std::size_t pieces = 1) {
    if (!isAmongEnemies(player)) return;
    for (; pieces > 0; --pieces) require(clothesPace.of(player).allows(15, 60), "request.toooften");
}

} // namespace game
