/*
 * Checks that a rune panel shows a worn rune in the slot that the rune itself names, and that a
 * rune slot switches its lock mark on and off.
 */
#include "client/inventory/bag/ItemSlotWidget.h"

#include "engine/templates/Templates.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class RunePanel : public PlayedBag {};

TEST_F(RunePanel, ShowsTheRunesThatAreWorn) {
    auto& panel = *Templates::make<RunePanelWidget>("RunePanelWidget", client.canvas());
    // Only the two slots made below may remain, since the cast of the first slot further down
    // relies on it being a RuneSlotWidget.
    panel.slots.clear();
    for (const ItemSlotType type : {ItemSlotType::Rune1, ItemSlotType::Rune2}) {
        auto* const slot = Templates::make<RuneSlotWidget>("RuneSlotWidget", client.canvas());
        slot->slotType = type;
        panel.slots.emplace_back(slot);
    }
    const auto hero = player.team->CreateHero(nullptr);
    const auto rune = makeItem("CopperRing", 7);
    // This number alone picks the place: Rune2 gets the rune and Rune1 stays empty.
    rune->equipedSlot = static_cast<int32_t>(ItemSlotType::Rune2);
    hero->items->push_back(rune);
    panel.Set(*hero, 0, true, {});
    EXPECT_EQ(panel.slotOf(ItemSlotType::Rune1)->item(), nullptr);
    EXPECT_EQ(panel.slotOf(ItemSlotType::Rune2)->item(), rune);

    auto& slot = dynamic_cast<RuneSlotWidget&>(*panel.slots.front());
    // Attached before setLocked is called, so that there is a mark to switch.
    slot.locked = SceneObject::create("locked", slot.object());
    slot.setLocked(true);
    EXPECT_TRUE(slot.locked->activeSelf());
    slot.setLocked(false);
    EXPECT_FALSE(slot.locked->activeSelf());
}

} // namespace
} // namespace game
