#pragma once

#include <string>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"

namespace game {

class Image;
class ItemData;

// Finds the pictures of things.
namespace IconManager {

GAME_ENUM(IconType, NONE, itemType, petType, vehicleType)

// As the player's own character wears it. With usePriceIcon that of a price comes first, where there is one.
// False for an item without a picture, which leaves the image as it is.
bool setIcon(Image* icon, const ItemData* data, bool usePriceIcon = false);

// None for an id that the tables lack.
TexturePath getIcon(IconType iconType, const std::string& id);

} // namespace IconManager
} // namespace game
