#pragma once

#include <cstdint>
#include <string>

namespace game {

enum class FamilyMemberType : int32_t;

// What players read of families.
namespace FamilyDescTool {

std::string BuildName(int32_t id);
std::string BuildTypeName(FamilyMemberType type);

} // namespace FamilyDescTool
} // namespace game
