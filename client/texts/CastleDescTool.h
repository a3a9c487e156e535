#pragma once

#include <cstdint>
#include <string>

namespace game {

enum class CastlePhase : int32_t;

// What players read of castles.
namespace CastleDescTool {

std::string buildPhase(CastlePhase phase);

} // namespace CastleDescTool
} // namespace game
