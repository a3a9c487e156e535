#pragma once

#include <cstdint>

namespace game {

class TeamInfo;
enum class AchievementTaskType : int32_t;

// What the character has done already of what a task counts, when it begins: his level and what he has
// collected. 0 for all that counts from then on.
int32_t doneBefore(const TeamInfo& team, AchievementTaskType task);

} // namespace game
