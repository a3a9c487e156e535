#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

enum class AchievementTaskType : int32_t;

// What players read of achievements.
namespace AchievementDescTool {

std::string keyOf(AchievementTaskType checkType); // of its name, in "achievementtargetname"
// What has to be done, "Kill(Wolf)". subTarget is the race or the item that it takes, empty for any.
std::string getTargetString(AchievementTaskType checkType, std::string_view subTarget);

} // namespace AchievementDescTool
} // namespace game
