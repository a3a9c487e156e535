#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game {

enum class Nationality : int32_t;

// What players read of the system around the game.
namespace SystemDescTool {

// The name of a game server. Editions may have names of their own.
std::string BuildServerName(int32_t serverIdx);
// Whether it is full or closed: see SelectServerItem.
std::string BuildServerStatus(std::string_view key);

// The regions of a country, by key; none for a country without them.
std::vector<std::pair<std::string, std::string>> GetAddressList(Nationality nationality);
std::string GetAddress(std::string_view nation, std::string_view addrKey); // "korean", "1"

} // namespace SystemDescTool
} // namespace game
