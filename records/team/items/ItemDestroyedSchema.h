/*
 * Defines the row of a destroyed item and gives it back as an ItemSchema.
 */
#pragma once

#include "records/team/IDestroyedSchema.h"
#include "records/team/items/ItemSchema.h"

namespace game {

class ItemDestroyedSchema : public IDestroyedSchema<ItemSchema, ItemSchemaBase> {
public:
    std::shared_ptr<ItemSchema> ToItemSchema() const { return toLive(); }
};

} // namespace game
