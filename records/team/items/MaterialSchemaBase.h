#pragma once

#include "core/json/JsonMembers.h"
#include "data/framework/CachedData.h"
#include "records/base/TeamCombinedElementSchemaBase.h"
#include "records/team/items/IBelongItem.h"

namespace game {

class ItemData;
enum class ItemType : int32_t;

// A stack of items of one type, which is the row's subId: materials, potions, stones.
class MaterialSchemaBase : public TeamCombinedElementSchemaBase, public IBelongItem {
public:
    int32_t num = 0;
    JSON_MEMBERS(teamId, subId, num, expiredTick)

    MaterialSchemaBase() = default;
    MaterialSchemaBase(uint64_t teamId, int32_t type, int32_t num)
        : TeamCombinedElementSchemaBase(teamId, type), num(num) {}

    int32_t type() const { return subId; }
    int32_t itemType() const override { return subId; }
    bool isStackable() const override { return true; }
    uint64_t ID() const override { return static_cast<uint64_t>(int64_t{subId}); }

    // The row of its type, or null.
    const ItemData* data() const;

protected:
    void doSync(ISynchronizer& s) override;

private:
    CachedData<ItemType, ItemData> data_;
};

} // namespace game
