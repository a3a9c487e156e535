#pragma once

namespace game::BattleConstant {

// Seconds.
inline constexpr float DeadDelay = 3;     // for which whoever has fallen lies there
inline constexpr float GameOverDelay = 2; // between the end of a battle and its result

} // namespace game::BattleConstant
