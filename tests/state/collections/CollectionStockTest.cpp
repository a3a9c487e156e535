/*
 * Checks which of the character's things can be given to a collection, using the rows of the
 * sample data. A stock is built from the team, counts what fits a material and picks from it, as
 * item ids, as a number taken from a stack, or both. Its flag for keeping one holds back a single
 * unit. The last test follows a collection from its first pet to its completion.
 */
#include "state/collections/CollectionStock.h"

#include <gmock/gmock.h>

#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "records/team/pets/PetSchema.h"
#include "state/TeamInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using testing::ElementsAre;

class CollectionStockTest : public testing::Test {
protected:
    const SampleData data;
    TeamInfo team;

    void give(const char* name, uint64_t id, int32_t strengthen = 0) {
        const auto item = makeItem(name, id);
        item->strengthen = static_cast<uint8_t>(strengthen);
        team.inventory.addItem(item);
    }
    static const CollectionData& row(int32_t id) { return *Data::CollectionTable()->Get(id); }
};

TEST_F(CollectionStockTest, GivesTheWeakestAndKeepsOne) {
    give("WornSword_C", 1, 5);
    give("WornSword_C", 2);
    give("WornSword_C", 3, 2);
    const CollectionMaterial& swords = row(1).materials[0];
    const CollectionStock stock(team);
    EXPECT_EQ(stock.count(row(1), swords), team.inventory.countCollectionMaterialItem(row(1), swords));
    // Strengthened by 0 and 2, items 2 and 3 go before item 1 with its 5.
    EXPECT_THAT(stock.FindItems(row(1), swords, 2, false).ids, ElementsAre(2, 3));
    // The one that is kept is the weakest, item 2. Asking for 5 therefore yields the other two,
    // still in rising order.
    EXPECT_THAT(stock.FindItems(row(1), swords, 5, true).ids, ElementsAre(3, 1));
}

// One unit stays with the player, of a stack too, and he gives no more than is missing.
TEST_F(CollectionStockTest, NeverGivesMoreThanIsMissing) {
    const auto pelt = itemNumber("WolfPelt");
    team.inventory.addMaterial(pelt, 3);
    const CollectionMaterial& pelts = row(2).materials[0];
    CollectionStock stock(team);
    EXPECT_EQ(stock.FindItems(row(2), pelts, 2, false).matNum, 2);
    // Of 3 pelts one is kept, so a request for 30 gets 2.
    EXPECT_EQ(stock.FindItems(row(2), pelts, 30, true).matNum, 2);
    EXPECT_EQ(stock.FindItems(row(2), pelts, 0, false).matNum, 0);
    const auto item = makeItem("WolfPelt", 7); // some have been items once
    team.inventory.items.push_back(item);
    const auto both = CollectionStock(team).FindItems(row(2), pelts, 2, false);
    // The count adds the picked items to the number from the stack, and the sum must not pass the
    // 2 that were asked for.
    EXPECT_EQ(both.count(), 2);
    stock.take(pelts, stock.FindItems(row(2), pelts, 3, false));
    // This stock was made while there were 3 pelts, before the item came. Taking 3 brings its
    // count to 0.
    EXPECT_EQ(stock.count(row(2), pelts), 0);
}

TEST_F(CollectionStockTest, KnowsWhichCollectionsGain) {
    const CollectionData& birds = row(3);
    EXPECT_FALSE(CollectionStock(team).HasImprintableMaterial(birds));
    team.addPet(std::make_shared<PetSchema>(5, 0, "Owl"));
    EXPECT_TRUE(CollectionStock(team).HasImprintableMaterial(birds));
    EXPECT_FALSE(CollectionStock(team).HasImprintableMaterial(birds, true)) << "one of them stays";
    EXPECT_FALSE(CollectionStock(team).canFill(birds));
    // One owl alone does not fill the row, but with 1 already given it does.
    team.setCollectionImprinteds(3, {1});
    EXPECT_TRUE(CollectionStock(team).canFill(birds));
    team.team.selectedPetId = 5;
    // The selected pet is not given away, and the owl is the only one there is.
    EXPECT_FALSE(CollectionStock(team).HasImprintableMaterial(birds));
    team.setCollectionImprinteds(3, {2});
    // A collection whose counts are full but which is not yet marked completed still reports true,
    // even without a pet to give. Completing it ends that.
    EXPECT_TRUE(CollectionStock(team).HasImprintableMaterial(birds)) << "it is full";
    team.addCollectionsCompleted(3, 0);
    EXPECT_FALSE(CollectionStock(team).HasImprintableMaterial(birds));
}

} // namespace
} // namespace game
