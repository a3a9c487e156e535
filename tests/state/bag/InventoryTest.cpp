/*
 * Checks how the bag sorts, wears, counts, removes and reloads what a character owns. Items go
 * through addItem into the worn, plain or costume list, and stacks go through add or addMaterial
 * into the stackable or craft list. The later calls then look things up across those lists or move
 * them from one to another. Worn things live in a list behind a pointer, which is why the tests
 * dereference equips.
 */
#include "state/bag/Inventory.h"

#include "data/collections/CollectionTable.h"
#include "tests/state/bag/BagWorld.h"
#include "tests/support/LogCapture.h"
#include "tests/support/MessageOf.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class InventoryTest : public BagWorld {
protected:
    Inventory& bag = hero.inventory;
};

// A set equipedSlot outweighs the type: sword 1 lands among the worn things, sword 2 among the
// plain items. The relic has no row in the table and is refused before it gets an owner, so its
// teamId stays 0. Stacks of one type merge, 3 + 4 herbs into a single stack of 7.
TEST_F(InventoryTest, PutsEveryThingIntoItsList) {
    const auto worn = item(1, sword);
    worn->equipedSlot = static_cast<int32_t>(hand);
    for (const auto& thing : {worn, item(2, sword), item(3, hat)}) EXPECT_TRUE(bag.addItem(thing));
    const auto unknown = item(4, relic);
    EXPECT_FALSE(bag.addItem(unknown));
    EXPECT_EQ(unknown->teamId, 0u);
    EXPECT_EQ(worn->teamId, 5u);
    bag.add(stack(potion, 2));
    bag.add(stack(herb, 3));
    bag.add(stack(herb, 4));

    EXPECT_THAT(ids(*bag.equips), ElementsAre(1));
    EXPECT_THAT(ids(bag.items), ElementsAre(2));
    EXPECT_THAT(ids(bag.costumes), ElementsAre(3));
    EXPECT_THAT(counts(bag.stackables), ElementsAre(Pair(potion, 2)));
    EXPECT_THAT(counts(bag.craftMaterials), ElementsAre(Pair(herb, 7)));
    // With true the search reaches the worn sword too, and lists it ahead of the costume.
    EXPECT_THAT(ids(bag.FindAllItems([](const ItemSchema& found) { return found.Id != 2; }, true)),
                ElementsAre(1, 3));
    EXPECT_EQ(bag.countAllNumMaterials(), 9);
    // A type that is named twice is counted twice: 7 herbs + 2 potions + 7 herbs = 16.
    EXPECT_EQ(bag.countMaterial({herb, potion, herb}), 16);

    for (const uint64_t id : {1, 2, 3}) EXPECT_TRUE(bag.removeItem(id));
    EXPECT_FALSE(bag.removeItem(3));
    EXPECT_THAT(*bag.equips, IsEmpty());
}

TEST_F(InventoryTest, ARequestPutsThingsInPlaceOfOthers) {
    for (const auto& thing : {item(1, sword), item(2, sword), item(3, hat), item(4, ring)})
        bag.addItem(thing);
    constexpr auto shown = static_cast<int32_t>(ItemSlotType::Costume_Hat_Sub);
    // Without wished slots each thing goes where its table row says. The id 77 belongs to nothing
    // in the bag and is passed over.
    bag.equip({1, 3, 77}, {});
    EXPECT_THAT(ids(*bag.equips), ElementsAre(1, 3));
    // Slots are matched to ids by position. Sword 2 cannot be worn as a shield and falls back to
    // the hand, where it replaces sword 1. The hat moves to the wished slot, and ring 4 has no
    // wish left and takes its own slot. The hat was never taken off, so it keeps its place at the
    // front of the list.
    bag.equip({2, 3, 4}, {static_cast<int32_t>(ItemSlotType::Equip_Shield), shown});
    EXPECT_THAT(ids(*bag.equips), ElementsAre(3, 2, 4));
    EXPECT_EQ(bag.getEquipItem(hand)->Id, 2u) << "a sword is no shield";
    EXPECT_EQ(bag.getEquipItem(ItemSlotType{shown})->Id, 3u);
    EXPECT_THAT(ids(bag.items), ElementsAre(1));
    bag.equip({1}, {shown});
    EXPECT_EQ(bag.getEquipItem(hand)->Id, 1u) << "nor a hat";
}

TEST_F(InventoryTest, TakesWhatThereIs) {
    bag.add(stack(potion, 3));
    bag.takeMaterial(potion, 2);
    EXPECT_EQ(bag.countMaterial(potion), 1);
    // Capturing starts after the first take, so the two lines counted below come from the two
    // takes that follow. Unlike removeMaterial, takeMaterial does not throw when the stack is too
    // small.
    const LogCapture log;
    bag.takeMaterial(potion, 2);
    bag.takeMaterial(potion, 1);
    EXPECT_EQ(bag.countMaterial(potion), 0);
    EXPECT_EQ(log.lines().size(), 2u);
}

TEST_F(InventoryTest, WearsThings) {
    std::vector<uint64_t> takenOff;
    bag.OnUnEquipItem = [&](uint64_t id) { takenOff.push_back(id); };
    const auto cap = item(3, hat);
    for (const auto& thing : {item(1, sword), item(2, sword), cap}) bag.addItem(thing);
    EXPECT_TRUE(bag.isBetterThanEquipped(*bag.findItem(1), 1)); // than nothing

    // Wearing moves a thing out of its list into the worn ones, so that it is never found in both.
    // Sword 2 is of the same type as the worn sword, and being equal does not make it better.
    bag.equip(bag.findItem(1), hand);
    bag.equip(cap, ItemSlotType::Costume_Hat);
    EXPECT_TRUE(bag.isEquiped(1));
    EXPECT_FALSE(bag.isBetterThanEquipped(*bag.findItem(2), 1));
    EXPECT_THAT(ids(bag.items), ElementsAre(2));
    EXPECT_THAT(bag.costumes, IsEmpty());

    EXPECT_EQ(bag.unequip(ItemSlotType::Costume_Hat), cap);
    // The slot is empty by now. The call gives null and does not notify the listener, which has
    // heard the id 3 just once.
    EXPECT_EQ(bag.unequip(ItemSlotType::Costume_Hat), nullptr);
    EXPECT_FALSE(cap->equiped());
    EXPECT_THAT(ids(bag.costumes), ElementsAre(3));
    EXPECT_THAT(takenOff, ElementsAre(3));
}

// Things that arrive already worn do not push each other out, so two swords can share the hand.
// Lookup and unequip go by the order of the list, and it takes two calls to empty the slot.
TEST_F(InventoryTest, OfTwoThingsInOneSlotTheFirstCounts) {
    for (const uint64_t id : {1, 2}) {
        const auto worn = item(id, sword);
        worn->equipedSlot = static_cast<int32_t>(hand);
        bag.addItem(worn);
    }
    EXPECT_THAT(ids(*bag.equips), ElementsAre(1, 2));
    for (const uint64_t id : {1, 2}) EXPECT_EQ(bag.unequip(hand)->Id, id);
    EXPECT_EQ(bag.unequip(hand), nullptr);
}

TEST(Inventory, ATestItemHasTheFirstOptionInEverySlot) {
    const SampleData data;
    Inventory bag;
    // None is no place to wear something, yet the item is found as the weapon afterwards.
    bag.addTestEquip(ItemType{1}, ItemSlotType::None);
    const auto item = bag.getEquipItem(ItemSlotType::Equip_Weapon);
    ASSERT_NE(item, nullptr);
    EXPECT_EQ(item->getCurOptionCount(), 4);
    EXPECT_EQ(item->option3, 1);
}

// Equipping a worn thing again must not enter it into the list a second time; the same object just
// gets the new slot.
TEST_F(InventoryTest, AWornThingOnlyChangesItsSlot) {
    const auto cap = item(3, hat);
    bag.addItem(cap);
    bag.equip(cap, ItemSlotType::Costume_Hat);
    bag.equip(cap, ItemSlotType::Costume_Hat_Sub);
    EXPECT_THAT(ids(*bag.equips), ElementsAre(3));
    EXPECT_EQ(bag.getEquipItem(ItemSlotType::Costume_Hat_Sub), cap);
}

TEST_F(InventoryTest, TakesNoMoreMaterialThanThereIs) {
    bag.addMaterial(potion, 3);
    bag.addMaterial(herb, 2);
    // A negative amount is refused like one that is too large, since subtracting it would make the
    // stack grow. A type without a stack has a message of its own. After all four refusals the bag
    // still holds 3 + 2 = 5.
    const std::tuple<int32_t, int32_t, const char*> refused[] = {
        {potion, 4, "[removeMaterial] insufficient material"},
        {potion, -1, "[removeMaterial] insufficient material"},
        {herb, -1000, "[removeMaterial] insufficient material"},
        {relic, 1, "[removeMaterial] insufficient material (no material)"}};
    for (const auto& [type, amount, message] : refused) {
        EXPECT_FALSE(bag.hasMaterial(type, amount));
        EXPECT_EQ(messageOf([&] { bag.removeMaterial(type, amount); }), message);
    }
    EXPECT_EQ(bag.countAllNumMaterials(), 5);

    EXPECT_TRUE(bag.hasMaterial(potion, 0));
    EXPECT_TRUE(bag.hasMaterial(potion, 3));
    EXPECT_EQ(bag.removeMaterial(potion, 1)->num, 2);
    bag.remove(*stack(potion, 2));
    // Asking for 0 needs a stack as well. It was true while potions were there, and is false once
    // the last 2 are gone and the stack with them.
    EXPECT_FALSE(bag.hasMaterial(potion, 0));
    EXPECT_EQ(bag.findMaterial(potion), nullptr);
}

// The number replaces the old one instead of being added: 4 and then 1 leaves 1. For a type that
// is absent 0 creates no stack, and a negative number removes the one that exists.
TEST_F(InventoryTest, SetsTheNumberOfAMaterial) {
    EXPECT_EQ(bag.setMaterial(herb, 0), nullptr);
    EXPECT_EQ(bag.setMaterial(herb, 4)->num, 4);
    EXPECT_EQ(bag.setMaterial(herb, 1), bag.findMaterial(herb));
    EXPECT_EQ(bag.countMaterial(herb), 1);
    EXPECT_EQ(bag.setMaterial(herb, -1), nullptr);
    EXPECT_THAT(bag.craftMaterials, IsEmpty());
}

TEST_F(InventoryTest, TellsThePlacesThatAdditionsNeed) {
    bag.addMaterial(potion, 1);
    const List<std::shared_ptr<ItemSchema>> items = {item(1, sword), item(2, hat)};
    const List<std::shared_ptr<MaterialSchema>> materials = {stack(potion, 1), stack(herb, 1),
                                                             stack(herb, 1)};
    using Places = Inventory::NeededPlaces;
    // The flag changes more than the split between the two numbers: 1 and 2 become 4 and 0, one
    // place more in sum.
    EXPECT_EQ(bag.calcNeedEmptyInventory(items, materials, false), (Places{1, 2}));
    EXPECT_EQ(bag.calcNeedEmptyInventory(items, materials, true), (Places{4, 0}));
    EXPECT_EQ(bag.calcNeedEmptyInventory({}, {}, false), Places());
}

TEST_F(InventoryTest, CountsWhatACollectionTakes) {
    // The names must be known before ConvertItemType turns them into type numbers. The material is
    // written in lower case and still finds Ring_craft.
    loadItemTypes("Ring,2\nRing_craft,6\nPotion,4");
    addRow(itemTable, ItemType{6});
    CollectionData collection;
    collection.limitStrengthen = 3;
    CollectionMaterial rings, potions;
    rings.matId = "ring_craft";
    potions.matId = "Potion";
    rings.ConvertItemType();
    potions.ConvertItemType();

    const auto add = [&](uint64_t id, int32_t type, const std::function<void(ItemSchema&)>& change = {}) {
        const auto added = item(id, type);
        // Set before the change runs, so that a case can lower it again.
        added->strengthen = 3;
        if (change) change(*added);
        bag.addItem(added);
    };
    add(1, ring);
    add(2, 6);
    add(3, sword);
    add(4, ring, [](ItemSchema& weak) { weak.strengthen = 2; });
    add(5, ring, [](ItemSchema& locked) { Inventory::lockItem(locked, true); });
    add(6, ring, [](ItemSchema& rented) { rented.periodEndTime = now; });
    add(7, ring, [](ItemSchema& worn) { worn.equipedSlot = 1; });
    bag.addMaterial(potion, 8);
    // Ring 1 and the crafted ring 2 count, so a material named after the crafted type accepts the
    // plain one too. The others fall out in turn: wrong type, strengthened to 2 where 3 is asked,
    // locked, rented, worn.
    EXPECT_EQ(bag.countCollectionMaterialItem(collection, rings), 2);
    EXPECT_EQ(bag.countCollectionMaterialItem(collection, potions), 8);
    EXPECT_TRUE(bag.hasCollectionMaterialItem(collection, rings, 2));
    EXPECT_FALSE(bag.hasCollectionMaterialItem(collection, rings, 3));
}

TEST_F(InventoryTest, IsReadIntoNewListsWithoutAbsentRows) {
    bag.equips->push_back(item(1, sword));
    // Put in directly, because addItem would refuse the relic. Reading keeps it, and
    // removeInvalidItems is what drops it at the end.
    bag.items = {item(2, relic), nullptr};
    bag.costumes = {item(3, hat)};
    bag.stackables = {nullptr, stack(potion, 1)};
    bag.craftMaterials = {stack(herb, 2)};
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(bag);

    const auto wornBefore = bag.equips;
    SynchronizerMem s(bytes);
    bag.sync(s);
    // Reading makes a new list of worn things instead of refilling the old one, so whoever holds
    // the old pointer keeps seeing the old list.
    EXPECT_NE(bag.equips, wornBefore);
    EXPECT_THAT(ids(*bag.equips), ElementsAre(1));
    EXPECT_THAT(ids(bag.items), ElementsAre(2));
    EXPECT_THAT(ids(bag.costumes), ElementsAre(3));
    EXPECT_THAT(counts(bag.stackables), ElementsAre(Pair(potion, 1)));
    EXPECT_THAT(counts(bag.craftMaterials), ElementsAre(Pair(herb, 2)));

    bag.removeInvalidItems();
    EXPECT_THAT(bag.items, IsEmpty());
    EXPECT_THAT(ids(*bag.equips), ElementsAre(1));
}

} // namespace
} // namespace game
