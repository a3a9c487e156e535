/*
 * Checks what the character does across its three stores: the bag, the waiting things and the
 * warehouse. The tests fill the stores directly and then call the character's methods, which move
 * things between stores, look them up or tell whether there is room. The last two tests push the
 * counts to the limit of int32_t.
 */
#include "tests/state/bag/BagWorld.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

using TeamInfoBags = BagWorld;

constexpr int32_t most = std::numeric_limits<int32_t>::max();

TEST_F(TeamInfoBags, MoveAllThatWaitsOfAKind) {
    TempInventory& waiting = hero.tempInventory;
    waiting.add(stack(potion, 2, now + 20));
    waiting.add(stack(potion, 3, now + 10));
    waiting.add(item(1, sword, now + 10));
    waiting.add(item(2, relic, now + 10));
    // One list carries both kinds of number: a stack is named by its type, an item by its id. The
    // 4 fetches both potion stacks, 2 + 3 = 5, and 77 matches nothing and is skipped.
    hero.moveItems({potion, 1, 2, 77});

    EXPECT_THAT(counts(hero.inventory.stackables), ElementsAre(Pair(potion, 5)));
    EXPECT_THAT(ids(hero.inventory.items), ElementsAre(1));
    EXPECT_FALSE(hero.findItem(1)->HasExpiration());
    // What the bag does not take waits on.
    EXPECT_THAT(waiting.materials, IsEmpty());
    EXPECT_THAT(ids(waiting.items), ElementsAre(2));
    // With true the search covers the waiting things too; without it the relic is not found.
    EXPECT_TRUE(hero.findItem(2, true)->HasExpiration());
    EXPECT_EQ(hero.findItem(2), nullptr);
}

TEST_F(TeamInfoBags, StoreAWornThingTakenOff) {
    const auto blade = item(1, sword);
    hero.inventory.addItem(blade);
    hero.inventory.equip(blade, hand);
    hero.moveItemToStorage(1);
    EXPECT_EQ(hero.findWarehouseItem(1), blade);
    EXPECT_THAT(*hero.inventory.equips, IsEmpty());

    const auto successor = item(2, sword);
    hero.inventory.addItem(successor);
    hero.inventory.equip(successor, hand);
    // The blade comes back as a plain item. Had it kept its old slot, it would now share the hand
    // with its successor.
    hero.moveItemToInventory(1);
    EXPECT_EQ(hero.findWarehouseItem(1), nullptr);
    EXPECT_THAT(ids(*hero.inventory.equips), ElementsAre(2));
    EXPECT_THAT(ids(hero.inventory.items), ElementsAre(1));
}

TEST_F(TeamInfoBags, HoldWhatIsInTheBagItself) {
    hero.inventory.addItem(item(1, sword));
    hero.inventory.addMaterial(potion, 1);
    hero.warehouse.addMaterial(herb, 1);
    hero.tempInventory.add(item(2, sword, now + 10));
    // An item is compared by its id and a stack by its type, not by its number: the bag holds 1
    // potion and still matches a stack of 5. What lies in the warehouse or waits does not count.
    EXPECT_TRUE(hero.hasBelong(*item(1, sword)) && hero.hasBelong(*stack(potion, 5)));
    EXPECT_FALSE(hero.hasBelong(*item(2, sword)) || hero.hasBelong(*stack(herb, 1)));

    EXPECT_EQ(hero.getWrappingPaperPoint(), 0);
    // Put in directly, as the table has no row for this type. The points are the number in the
    // stack.
    hero.inventory.stackables.push_back(stack(1359, 7));
    EXPECT_EQ(hero.getWrappingPaperPoint(), 7);
}

TEST_F(TeamInfoBags, StacksNeedNoNewPlace) {
    const ItemData &potions = *itemTable.Get(ItemType{potion}), &herbs = *itemTable.Get(ItemType{herb}),
                   &swords = *itemTable.Get(ItemType{sword});
    limits.MaxCraftInventory = 0;
    hero.inventory.addMaterial(potion, 1);
    hero.inventory.addItem(item(1, sword));
    // The potion stack and the sword use up both places. More potions join their stack and need
    // none, while herbs are measured against MaxCraftInventory instead.
    EXPECT_EQ(hero.getEmptyInventoryCount(), 0);
    EXPECT_TRUE(hero.hasEmptyInventory(potions, 100));
    EXPECT_FALSE(hero.hasEmptyInventory(swords, 1));
    EXPECT_FALSE(hero.hasEmptyInventory(herbs, 1));
    limits.MaxCraftInventory = 1;
    EXPECT_TRUE(hero.hasEmptyInventory(herbs, 1));

    hero.warehouse.addMaterial(potion, 1);
    hero.warehouse.addItem(item(2, sword));
    EXPECT_TRUE(hero.hasEmptyWarehouse(potions, 100));
    // The warehouse has no separate limit for craft materials, so a herb needs one of the 2 places
    // that are taken.
    EXPECT_FALSE(hero.hasEmptyWarehouse(herbs, 1));
    EXPECT_FALSE(hero.hasEmptyWarehouse(swords, 1));
}

TEST_F(TeamInfoBags, HaveNoRoomForEverything) {
    hero.inventory.addItem(item(1, sword));
    hero.inventory.addMaterial(herb, 1);
    hero.warehouse.addItem(item(2, sword));
    // A used place plus this number no longer fits into int32_t. A wrapped sum would be negative
    // and look like plenty of room.
    EXPECT_FALSE(hero.hasEmptyInventory(most) || hero.hasEmptyCraftInventory(most) ||
                 hero.hasEmptyWarehouse(most));
}

TEST_F(TeamInfoBags, CountUpToTheLargestNumber) {
    // The second round adds to stacks that are already full. Both the single stack and the sums
    // over several stacks have to stop at the largest number instead of wrapping.
    for (int32_t i = 0; i < 2; ++i) {
        hero.inventory.addMaterial(potion, most);
        hero.inventory.addMaterial(herb, most);
        hero.tempInventory.addMaterial(potion, most);
        hero.warehouse.addMaterial(potion, most);
        hero.warehouse.addMaterial(herb, most);
    }
    EXPECT_EQ(hero.inventory.countMaterial(potion), most);
    EXPECT_EQ(hero.inventory.countMaterial({potion, herb}), most);
    EXPECT_EQ(hero.inventory.countAllNumMaterials(), most);
    EXPECT_EQ(hero.tempInventory.findMaterial(potion)->num, most);
    EXPECT_EQ(hero.warehouse.countAllNumMaterials(), most);
}

} // namespace
} // namespace game
