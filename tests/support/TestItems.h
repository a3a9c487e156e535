#pragma once

#include <memory>
#include <string_view>

#include "client/net/session/Session.h"
#include "core/generic/EnumUtil.h"
#include "data/items/ItemType.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"

namespace game {

// Things of the sample game by their names.

inline ItemType itemType(std::string_view name) {
    return EnumUtil<ItemType>::Parse(name, false);
}
// As bags, recipes and messages have it.
inline int32_t itemNumber(std::string_view name) {
    return static_cast<int32_t>(itemType(name));
}

inline std::shared_ptr<ItemSchema> makeItem(std::string_view name, uint64_t id = 1) {
    auto item = std::make_shared<ItemSchema>(id, 1);
    item->type = itemNumber(name);
    return item;
}

// In the bag of the player's character.
inline std::shared_ptr<ItemSchema> addItem(std::string_view name, uint64_t id) {
    const auto item = makeItem(name, id);
    Session::getTeamInfo()->inventory.addItem(item);
    return item;
}
inline std::shared_ptr<MaterialSchema> addMaterial(std::string_view name, int32_t num) {
    return Session::getTeamInfo()->inventory.addMaterial(itemNumber(name), num);
}

} // namespace game
