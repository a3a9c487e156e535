#pragma once

#include "server/Pace.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysOut.h"

namespace game {

// Whether the character fights other players, in an open field or in a contest.
inline bool isAmongEnemies(const Player& player) {
    const Course* const course = player.battle ? player.battle->course.get() : nullptr;
    return course ? course->isFighting() && !course->levelsHeal() : WaysOut::isFighting(player);
}

// Refuses to change equipment too often among enemies: a program would strike in one set, and wear another
// one whenever it is struck. There is time for a whole set. Pets and vehicles count as pieces, as they
// strengthen their owners.
inline const CharacterState<Pace> clothesPace("clothespace");
inline void needTimeToDress(const Player& player, std::size_t pieces = 1) {
    if (!isAmongEnemies(player)) return;
    for (; pieces > 0; --pieces) require(clothesPace.of(player).allows(15, 60), "request.toooften");
}

} // namespace game
