/*
 * Checks on one list of worn items which of them ItemSlotTypeUtil::RemoveStatEquipment leaves
 * over.
 */
#include "data/items/ItemSlotTypeUtil.h"

#include <gmock/gmock.h>

#include "data/items/ItemTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(ItemSlotTypeUtil, ShowsTheCostumeThatCoversAnotherAndNothingHidden) {
    TestRegistry registry;
    ItemTable& types = registry.addTable<ItemTable>();
    addRow(types, ItemType{1});
    // A costume can be hidden through its type, as here, or through a flag on the single item, as
    // for hidden below.
    addRow(types, ItemType{2}).flag = static_cast<int32_t>(ItemFlag::HideCostume);

    const auto wear = [](int32_t type, ItemSlotType slot) {
        auto item = std::make_shared<ItemSchema>();
        item->type = type;
        item->equipedSlot = static_cast<int32_t>(slot);
        return item;
    };
    const auto hat = wear(1, ItemSlotType::Costume_Hat), shownHat = wear(1, ItemSlotType::Costume_Hat_Sub),
               wing = wear(1, ItemSlotType::Costume_Wing), hiddenType = wear(2, ItemSlotType::Costume_Hair),
               hidden = wear(1, ItemSlotType::Costume_Waist), unknown = wear(3, ItemSlotType::Equip_Boots);
    hidden->SetFlag(ItemFlag::HideCostume);
    // Costume_Hat_Sub wins over Costume_Hat, so hat goes. What is left keeps its input order, and
    // the item of type 3, which has no row, is left out.
    EXPECT_THAT(ItemSlotTypeUtil::RemoveStatEquipment({hat, shownHat, wing, hiddenType, hidden, unknown}),
                testing::ElementsAre(shownHat, wing));
}

} // namespace
} // namespace game
