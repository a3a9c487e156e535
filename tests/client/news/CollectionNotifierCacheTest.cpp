/*
 * Checks which materials of which collections the cache holds for a team, and whether some
 * collection could be completed. OnInit looks through what the team has, OnAdded takes a single
 * new record, and OnBagChanged is called after items have changed in place. The cache is static
 * and works on the team passed in, so each test starts it with OnInit.
 */
#include "client/news/CollectionNotifierCache.h"

#include "core/generic/EnumUtil.h"
#include "data/collections/CollectionTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

TEST(CollectionNotifierCache, RemembersWhatTheCharacterCouldGive) {
    const SampleData data;
    TeamInfo team;
    const auto type = [](const char* name) {
        return static_cast<int32_t>(EnumUtil<ItemType>::Parse(name, false));
    };
    team.inventory.addItem(ItemSchema::createTmp(type("WornSword_C")));
    CollectionNotifierCache::OnInit(team);
    MaterialSchema pelt;
    pelt.subId = type("WolfPelt");
    // Completed before the pelt arrives, so OnAdded has to pass over collection 4 although it
    // takes pelts.
    team.addCollectionsCompleted(4, 0);
    // The pelt is handed over without being put into the inventory, so the cache learns of it from
    // this call alone.
    CollectionNotifierCache::OnAdded(pelt, team);

    const auto isCached = [](int32_t collection, int32_t material) {
        return CollectionNotifierCache::IsCached(*Data::CollectionTable()->Get(collection), material);
    };
    EXPECT_TRUE(isCached(1, 0) && !isCached(1, 1)); // a sword, no bow
    EXPECT_TRUE(isCached(2, 0) && !isCached(4, 0)); // pelts; the last one is complete
    EXPECT_TRUE(CollectionNotifierCache::hasCompletable(team));
    EXPECT_FALSE(CollectionNotifierCache::hasCompletable(team, CollectionType::Costume));
    ItemSchema& sword = *team.inventory.items.at(0);
    // A locked sword cannot be given. The loop ends unlocked, so that the removal below starts
    // from a collection that can be completed.
    for (const bool locked : {true, false}) {
        Inventory::lockItem(sword, locked);
        CollectionNotifierCache::OnBagChanged(team);
        EXPECT_EQ(CollectionNotifierCache::hasCompletable(team), !locked);
    }
    team.inventory.removeItem(sword.Id);
    // No OnBagChanged is called after the removal. The question with the team comes first, as
    // IsCached is given no team to compare with.
    EXPECT_FALSE(CollectionNotifierCache::hasCompletable(team));
    EXPECT_FALSE(isCached(1, 0)) << "it was sold";
    team.setCollectionImprinteds(1, {1, 1, 1});
    EXPECT_TRUE(CollectionNotifierCache::hasCompletable(team)) << "all is there, he has only to complete it";
}

TEST(CollectionNotifierCache, HearsOfEquipmentThatIsGoodEnoughNow) {
    const SampleData data;
    // The limits have to be in place before OnInit looks at the sword.
    auto& collection = changeable(*Data::CollectionTable()->Get(1));
    collection.limitTier = 2;
    collection.limitSocket = OptionSlotNum::Num2;
    TeamInfo team;
    team.inventory.addItem(makeItem("WornSword_C"));
    CollectionNotifierCache::OnInit(team);
    ItemSchema& sword = *team.inventory.items.at(0);
    // The sword is changed inside the bag, which is why OnBagChanged has to follow. Tier 2 meets
    // the first limit, but the one on sockets still keeps it out.
    sword.tier = 2;
    CollectionNotifierCache::OnBagChanged(team);
    EXPECT_FALSE(CollectionNotifierCache::IsCached(collection, 0));
    // Grade 1 is enough for the limit of Num2, so now both limits are met.
    sword.optionSlotGrade = 1;
    CollectionNotifierCache::OnBagChanged(team);
    EXPECT_TRUE(CollectionNotifierCache::IsCached(collection, 0));
}

} // namespace
} // namespace game
