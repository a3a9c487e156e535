#pragma once

namespace game::BattleConstant {

// Seconds.
inline constexpr float DeadDelay = 3;     // how long a dead unit stays visible
inline constexpr float GameOverDelay = 2; // from the end of a battle until its result is shown

} // namespace game::BattleConstant
