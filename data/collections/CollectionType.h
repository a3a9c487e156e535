#pragma once

#include "core/generic/Enum.h"

namespace game {

GAME_ENUM(CollectionType, Item, Costume, Pet, Vehicle, Monster, Item2, Period, Event)

// What a character gives to collections.
GAME_ENUM(CollectionSourceType, None, Item, Pet, Vehicle)

namespace CollectionTypeUtil {

// Collections are listed under Period and Event, but not made as such: these have no source and log an error.
CollectionSourceType GetSourceType(CollectionType type);
bool IsAutoCompletable(CollectionType type);

} // namespace CollectionTypeUtil
} // namespace game
