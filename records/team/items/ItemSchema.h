#pragma once

#include <memory>

#include "records/team/items/ItemSchemaBase.h"

namespace game {

// An item that a character has, or that a mail, reward or message holds.
class ItemSchema : public ItemSchemaBase {
public:
    using ItemSchemaBase::ItemSchemaBase;

    // To show an item of that type that nobody owns.
    static std::shared_ptr<ItemSchema> createTmp(int32_t itemType);
};

} // namespace game
