#pragma once

#include <cstdint>
#include <string>

namespace game {

class BrekStoneData;
class ItemIconWidget;
enum class BrekStoneTabType : int32_t;

// How players see the stones that they collect.
namespace BrekStoneDescTool {

std::string BuildName(int32_t id);
std::string BuildTypeName(BrekStoneTabType type);
void SetIconTex(const BrekStoneData& data, ItemIconWidget& icon); // the material that it takes

} // namespace BrekStoneDescTool
} // namespace game
