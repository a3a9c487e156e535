#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(TeamSkillType, None)

// What players read of teams and their skills. The texts are those of the keys themselves.
namespace TeamDescTool {

std::string BuildTeamName(std::string_view teamName, bool split);
std::string BuildSkillName(TeamSkillType skillType);
std::string BuildSkillDesc(TeamSkillType skillType, int32_t value1, int32_t value2);

} // namespace TeamDescTool
} // namespace game
