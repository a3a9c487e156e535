/*
 * Checks the warehouse, which is cleared, filled and then marked as loaded each time it is opened.
 * Items are split into plain ones and costumes, while materials of both kinds share one list.
 * Removal is strict and throws when the stack is missing or too small.
 */
#include "state/bag/WarehouseInfo.h"

#include "core/generic/Exception.h"
#include "tests/state/bag/BagWorld.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class WarehouseInfoTest : public BagWorld {
protected:
    WarehouseInfo& storage = hero.warehouse;
};

TEST_F(WarehouseInfoTest, IsFilledWhenThePlayerOpensIt) {
    // The second round shows that Clear empties the lists and takes back the loaded mark;
    // otherwise the potions would add up to 6.
    for (int32_t time = 0; time < 2; ++time) {
        storage.Clear();
        EXPECT_FALSE(storage.IsLoaded());
        for (const auto& thing : {item(1, sword), item(2, hat), item(3, relic)}) storage.addItem(thing);
        storage.addMaterial(potion, 3);
        storage.addMaterial(herb, 1);
        storage.setLoadDone();
        EXPECT_TRUE(storage.IsLoaded());
    }
    // The sword and the two stacks make 3. The relic was refused for want of a table row.
    EXPECT_EQ(storage.GetCountAll(), 3); // without the costume
    EXPECT_THAT(ids(storage.FindAllItems([](const ItemSchema&) { return true; })), ElementsAre(1, 2));
    EXPECT_EQ(storage.findItem(2)->teamId, 5u);
    // An item that is new, one that is not, and a stack that has its place.
    const List<std::shared_ptr<MaterialSchema>> materials = {stack(potion, 1), stack(relic, 1)};
    EXPECT_EQ(storage.calcNeedEmptyInventory({item(4, hat)}, materials), 2);

    const auto copy = roundTrip(storage);
    EXPECT_THAT(ids(copy->items), ElementsAre(1));
    EXPECT_THAT(ids(copy->costumes), ElementsAre(2));
    EXPECT_THAT(counts(copy->materials), ElementsAre(Pair(potion, 3), Pair(herb, 1)));
}

TEST_F(WarehouseInfoTest, AnItemOfAnUnknownTypeBecomesTheCharactersButDoesNotStay) {
    const auto unknown = item(1, -1);
    EXPECT_FALSE(storage.addItem(unknown));
    // The owner is set before the type is looked up, the other way round than in the bag, where a
    // refused item keeps teamId 0.
    EXPECT_EQ(unknown->teamId, 5u);
    EXPECT_EQ(storage.findItem(1), nullptr);
}

TEST_F(WarehouseInfoTest, TakesNoMoreMaterialThanThereIs) {
    storage.addMaterial(potion, 3);
    for (const int32_t amount : {4, -1}) EXPECT_THROW(storage.removeMaterial(potion, amount), Exception);
    // Even 0 cannot be taken from a stack that does not exist.
    EXPECT_THROW(storage.removeMaterial(herb, 0), Exception);
    EXPECT_EQ(storage.countAllNumMaterials(), 3);

    // This changes an existing stack but creates none, unlike setMaterial of the bag.
    storage.setCountMaterial(herb, 5);
    EXPECT_FALSE(storage.hasMaterial(herb, 0));
    storage.setCountMaterial(potion, 5);
    EXPECT_TRUE(storage.hasMaterial(potion, 5));
    // The returned stack is already out of the list, so it can still be read with its number 0.
    EXPECT_EQ(storage.removeMaterial(potion, 5)->num, 0);
    EXPECT_THAT(storage.materials, IsEmpty());
}

} // namespace
} // namespace game
