#pragma once

#include <cstdint>
#include <string>

// What players read of the areas of the adventure and of their stages.
namespace game::AdventureDescTool {

std::string buildAreaName(int32_t area);
std::string buildStageName(int32_t stageId);
std::string buildStageDesc(int32_t stageId);

} // namespace game::AdventureDescTool
