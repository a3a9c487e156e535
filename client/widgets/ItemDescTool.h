#pragma once

#include <utility>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"

namespace game {

class ItemData;
class RaceType;

// How players see items.
namespace ItemDescTool {

// That for the race, where an item has several. A second picture lies over the first.
const Maybe<std::pair<TexturePath, TexturePath>>& getIcon(const ItemData& item, const RaceType& race);

} // namespace ItemDescTool
} // namespace game
