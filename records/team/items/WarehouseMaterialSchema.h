#pragma once

#include "records/team/items/MaterialSchemaBase.h"

namespace game {

// A stack in a character's storage.
class WarehouseMaterialSchema : public MaterialSchemaBase {
public:
    uint64_t char_id = 0; // the character; the row's teamId is 0

    WarehouseMaterialSchema() = default;
    WarehouseMaterialSchema(uint64_t char_id, int32_t type, int32_t num)
        : MaterialSchemaBase(0, type, num), char_id(char_id) {}

    // All that a character has in storage, and the stack of one item type.
    static RowCondition BuildCharWhere(uint64_t char_id);
    static RowCondition BuildUniqueWhere(uint64_t char_id, int32_t subId);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
