#pragma once

#include <memory>

#include "core/generic/Enum.h"
#include "records/base/TeamUniqueElementSchemaBase.h"

namespace game {

class IBelongItem;
class ItemSchema;
class MaterialSchema;

// REGISTER stands for a listing on sale.
GAME_ENUM(ExchangeState, NOTHING, REGISTER, SOLD_OUT, CANCEL)

// A listing of the player market: an item, or a stack of one material, that the character teamId sells as a
// whole. Times are in USec.
class ExchangeSchema : public TeamUniqueElementSchemaBase {
public:
    uint8_t state = 0; // an ExchangeState
    int32_t price = 0; // of all units together
    uint32_t saleStartTime = 0;
    uint32_t saleEndTime = 0;
    uint64_t itemUid = 0; // 0 for a material
    int32_t itemType = 0;
    uint8_t strengthen = 0; // from here on to optionSlotNum as the item has them
    uint8_t tier = 0;
    int32_t option0 = 0;
    int32_t option1 = 0;
    int32_t option2 = 0;
    int32_t option3 = 0;
    uint8_t optionSlotNum = 0;
    int32_t grade = 0;
    int32_t count = 0; // of units, 1 for an item
    int32_t durabilityDamaged = 0;
    uint32_t soldTime = 0; // stays on the server

    using TeamUniqueElementSchemaBase::TeamUniqueElementSchemaBase;

    int32_t totalprice() const { return price; }
    int32_t unitPrice() const; // rounded down

    // Say what is sold. They leave the grade and the price as they are, SetItem also the count.
    void SetItem(const ItemSchema& item);
    void SetMaterial(int32_t materialType, int32_t materialCount);

    // What is sold, as a new row of that character. An item keeps its id.
    std::shared_ptr<ItemSchema> GetItem(uint64_t buyerId) const;
    std::shared_ptr<MaterialSchema> GetMaterial(uint64_t buyerId) const;
    std::shared_ptr<IBelongItem> GetBelong(uint64_t ownerId) const; // whichever of the two it is

    static DbTable dbTable();

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
