#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

// What players read of the system around the game.
namespace SystemDescTool {

// The name of a game server. Editions may have names of their own.
std::string BuildServerName(int32_t serverIdx);
// Whether it is full or closed: see SelectServerItem.
std::string BuildServerStatus(std::string_view key);

} // namespace SystemDescTool
} // namespace game
