/*
 * Maps a collection's type to what a character gives to it, and tells which types are
 * auto-completable.
 */
#include "data/collections/CollectionType.h"

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"

namespace game {

CollectionSourceType CollectionTypeUtil::GetSourceType(CollectionType type) {
    switch (type) {
        case CollectionType::Item:
        case CollectionType::Costume:
        case CollectionType::Monster:
        case CollectionType::Item2:
            return CollectionSourceType::Item;
        case CollectionType::Pet:
            return CollectionSourceType::Pet;
        case CollectionType::Vehicle:
            return CollectionSourceType::Vehicle;
        default:
            Logger::Error(format("Invalid collection type {0}", type));
            return CollectionSourceType::None;
    }
}

bool CollectionTypeUtil::IsAutoCompletable(CollectionType type) {
    // Goes by the order of the enum: Item, Costume, Pet and Vehicle pass, while Monster, Item2,
    // Period and Event do not. A new type put between the first four would pass too.
    return type >= CollectionType::Item && type <= CollectionType::Vehicle;
}

} // namespace game
