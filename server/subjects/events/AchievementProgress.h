#pragma once

namespace game {

class Player;

// How far characters are with their achievements and daily missions. What counts in them are Deeds.
namespace AchievementProgress {

// Prepares a character that comes into the game, before its client gets it: the missions of today, and how
// long it has played today.
void begin(Player& player);

} // namespace AchievementProgress
} // namespace game
