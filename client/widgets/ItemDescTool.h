#pragma once

#include <cstdint>
#include <string>

#include <utility>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"

namespace game {

class ItemData;
class RaceType;
enum class ItemType : int32_t;

// How players see items.
namespace ItemDescTool {

std::string BuildName(ItemType item); // empty for none

// That for the race, where an item has several. A second picture lies over the first.
const Maybe<std::pair<TexturePath, TexturePath>>& getIcon(const ItemData& item, const RaceType& race);

} // namespace ItemDescTool
} // namespace game
