#pragma once

#include "records/team/items/ItemSchemaBase.h"

namespace game {

// An item in a character's storage.
class WarehouseItemSchema : public ItemSchemaBase {
public:
    uint64_t char_id = 0; // the character; the item's own teamId is 0

    WarehouseItemSchema() = default;
    WarehouseItemSchema(uint64_t char_id, const ItemSchemaBase& item);

    // All that a character has in storage.
    static RowCondition BuildCharWhere(uint64_t char_id);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
