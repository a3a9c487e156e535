/*
 * Writes an item of an event shop as one line of text.
 */
#include "core/definitions/EventShopDefinition.h"

#include "core/text/Format.h"

namespace game::EventShopDefinition {

std::string Item::ToString() const {
    return format("storeId={0}, buyableCount={1}", storeId, buyableCount);
}

} // namespace game::EventShopDefinition
