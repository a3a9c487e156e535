#pragma once

#include <cstdint>
#include <string>

namespace game {

enum class CollectionType : int32_t;

// What players read of collections.
namespace CollectionDescTool {

std::string BuildName(int32_t id);
std::string BuildTypeName(CollectionType type);

} // namespace CollectionDescTool
} // namespace game
