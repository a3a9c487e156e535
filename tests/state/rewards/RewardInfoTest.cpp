/*
 * Checks how a RewardInfo is merged, copied through bytes and made ready for mail. Its parts are
 * lists or values that may be absent; they are read directly and changed through edit(). Sending
 * by mail folds equal single items into stacks, and receiving turns such stacks back into items,
 * so the RewardMails tests first load an item table that tells the two kinds apart. The other
 * tests do without tables.
 */
#include "state/rewards/RewardInfo.h"

#include <gmock/gmock.h>

#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/events/EventDataSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "state/rewards/RewardInfoUtil.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

// These must stay equal to the ids that RewardMails loads with "Herb,1" and "Sword,2".
constexpr int32_t herb = 1, sword = 2;

// The ids are not zero, so that the mail tests can see them being cleared.
std::shared_ptr<ItemSchema> itemOf(int32_t type, uint64_t id = 5) {
    const auto item = std::make_shared<ItemSchema>(id, 9);
    item->type = type;
    return item;
}

RewardInfo rewardWithHerbs(int32_t count) {
    RewardInfo reward;
    reward.materials.edit().push_back(std::make_shared<MaterialSchema>(0, herb, count));
    return reward;
}

TEST(RewardInfo, MergesIntoOneStackOfEachKindAndLeavesTheSourcesAlone) {
    RewardInfo total;
    const RewardInfo first = rewardWithHerbs(3), second = rewardWithHerbs(4);
    // The total takes its own copy of the first stack: if it shared the row, adding 4 would raise
    // `first` to 7 as well. A null source is ignored.
    total.Merge(&first);
    total.Merge(&second);
    total.Merge(nullptr);
    ASSERT_THAT(total.materials.get(), SizeIs(1));
    EXPECT_EQ(total.materials[0]->num, 7);
    EXPECT_EQ(first.materials[0]->num, 3);
}

TEST(RewardInfo, MergesPointsExperienceAndRecipes) {
    constexpr ItemType a{1}, b{2}, c{3};
    RewardInfo total, added;
    total.craftRecipes = {b, c};
    added.craftRecipes = {a, b};
    added.exp = GainExpInfo{.prevLevel = 12, .newExp = 900, .newLevel = 13, .gainExp = 50, .isLevelUp = true};
    total.points.edit().Add(RewardType::Gold, 5);
    added.points.edit().Add(RewardType::Gold, -2);
    added.points.edit().Add(RewardType::Topaz, 1);
    added.SetCrystalReward(Platform::Exe, 30, "gems");
    total.Merge(&added);
    // The second merge shows how each part adds up. Gold is 5 - 2 - 2 = 1 and gainExp 50 + 50 =
    // 100, while newLevel is taken over. Recipes are kept once each in order of arrival, hence b,
    // c, a. Crystal purchases are listed one by one, not summed.
    total.Merge(&added);
    EXPECT_THAT(total.craftRecipes.get(), ElementsAre(b, c, a));
    EXPECT_THAT(total.points->vals.get(),
                ElementsAre(PointElem(RewardType::Gold, 1), PointElem(RewardType::Topaz, 2)));
    EXPECT_EQ(total.exp->newLevel, 13);
    EXPECT_EQ(total.exp->gainExp, 100);
    EXPECT_TRUE(total.exp->isLevelUp);
    EXPECT_THAT(total.cashPurchaseds.get(), SizeIs(2));
}

TEST(RewardInfo, DoublesWhenMergedWithItself) {
    RewardInfo reward = rewardWithHerbs(3);
    const auto item = itemOf(sword);
    reward.items = {item};
    reward.SetCrystalReward(Platform::Exe, 30, "gems");
    // Source and target are the same lists here, and appending to a vector while walking it can
    // invalidate the iterators. The stack grows to 3 + 3, while the item is listed twice through
    // the same pointer.
    reward.Merge(&reward);
    EXPECT_EQ(reward.materials[0]->num, 6);
    EXPECT_THAT(reward.items.get(), ElementsAre(item, item));
    EXPECT_EQ(reward.cashPurchaseds[0].storeId, "gems");
}

TEST(RewardInfo, OpensAnEventOnce) {
    RewardInfo total, added;
    added.contentOpen.edit().insertEventSchemas(std::make_shared<EventDataSchema>());
    // The null event is left out, and the second merge finds the other one already there.
    added.contentOpen.edit().insertEventSchemas(nullptr);
    total.Merge(&added);
    total.Merge(&added);
    EXPECT_THAT(total.contentOpen->eventSchemas.get(), SizeIs(1));
}

TEST(RewardInfo, TravelsWithAllItsParts) {
    RewardInfo reward = rewardWithHerbs(3);
    reward.items = {itemOf(sword)};
    reward.questScroll = {std::make_shared<QuestScrollSchema>(0, 70)};
    reward.pets = {std::make_shared<PetSchema>()};
    reward.vehicles = {std::make_shared<VehicleSchema>()};
    reward.craftRecipes = {ItemType{4}};
    reward.systemSupports = {SystemSupport{.curType = SystemSupport::SupportType::Subscribe}};
    reward.SetCrystalReward(Platform::iOS, 5, "gems");
    reward.vehicles[0]->Id = 7;
    const auto copy = roundTrip(reward);
    EXPECT_EQ(copy->materials[0]->num, 3);
    EXPECT_EQ(copy->questScroll[0]->subId, 70);
    EXPECT_EQ(copy->vehicles[0]->Id, 7u);
    EXPECT_EQ(copy->craftRecipes[0], ItemType{4});
    EXPECT_EQ(copy->systemSupports[0].curType, SystemSupport::SupportType::Subscribe);
    EXPECT_EQ(copy->cashPurchaseds[0].storeId, "gems");
}

TEST(RewardInfo, IsReadWithoutAbsentRows) {
    RewardInfo reward = rewardWithHerbs(3);
    // Puts a null row into each list it is given. Reading drops them again; items held nothing
    // else and so comes out present but empty, which is not the same as absent.
    const auto damage = [](auto&... lists) { (lists.edit().push_back(nullptr), ...); };
    damage(reward.items, reward.materials, reward.questScroll, reward.vehicles, reward.pets,
           reward.contentOpen.edit().eventSchemas);
    const auto received = SynchronizerMem::Clone(reward);
    EXPECT_TRUE(received->items.present() && received->items.empty());
    EXPECT_THAT(received->materials.get(), SizeIs(1));
    EXPECT_EQ(received->questScroll.size() + received->vehicles.size() + received->pets.size(), 0u);
    EXPECT_FALSE(received->contentOpen->hasContents());
}

TEST(RewardInfo, PartsThatAreLackingCountAsEmpty) {
    RewardInfo mailed = rewardWithHerbs(3), none;
    mailed.prepareToSendMail();
    // reset() makes a part absent rather than empty, and neither the mail steps nor Merge may rely
    // on it being there. `none` takes the 3 herbs and hands them back, which makes 3 + 3 = 6 in
    // `mailed`.
    none.materials.reset();
    none.contentOpen.reset();
    none.prepareToSendMail();
    none.prepareToReceiveMail();
    none.Merge(&mailed);
    mailed.Merge(&none);
    EXPECT_EQ(none.materials[0]->num, 3);
    EXPECT_EQ(mailed.materials[0]->num, 6);
}

// An herb that stacks and a sword that does not.
class RewardMails : public testing::Test {
protected:
    // kindCategory tells the herb from the sword. As a member, registry is built before this body
    // runs and is in place when the table is set.
    RewardMails() {
        loadItemTypes("Herb,1\nSword,2");
        auto items = std::make_unique<ItemTable>();
        for (const int32_t type : {herb, sword}) {
            auto item = std::make_unique<ItemData>();
            item->id = ItemType{type};
            item->kindCategory = type == herb ? ItemKindCategory::Material : ItemKindCategory::Equippment;
            items->Add(std::move(item));
        }
        Data::SetTable(typeid(ItemTable), std::move(items));
    }

    TestRegistry registry;
};

TEST_F(RewardMails, PlainItemsTravelAsAStack) {
    RewardInfo reward = rewardWithHerbs(2);
    reward.items = {itemOf(sword), itemOf(sword), itemOf(sword)};
    // Three equal swords become one stack of 3 behind the herbs, and parts without contents become
    // absent.
    reward.prepareToSendMail();
    EXPECT_TRUE(reward.items.absent() && reward.exp.absent() && reward.points.absent() &&
                reward.pets.absent());
    ASSERT_THAT(reward.materials.get(), SizeIs(2));
    EXPECT_EQ(reward.materials[1]->num, 3);

    // The sword stack is opened and the herbs stay as they are. Each sword gets a new id of its
    // own.
    reward.prepareToReceiveMail();
    ASSERT_THAT(reward.materials.get(), SizeIs(1));
    ASSERT_THAT(reward.items.get(), SizeIs(3));
    EXPECT_EQ(reward.items[0]->type, sword);
    EXPECT_NE(reward.items[0]->Id, 0u);
    EXPECT_NE(reward.items[0]->Id, reward.items[1]->Id);
}

TEST_F(RewardMails, WhatIsUnknownOrTooMuchStaysAStack) {
    RewardInfo reward;
    // Type 99 has no row in the table, and opening the other stack would mean two thousand million
    // single items.
    reward.materials = {std::make_shared<MaterialSchema>(0, 99, 5),
                        std::make_shared<MaterialSchema>(0, sword, 2'000'000'000)};
    reward.prepareToReceiveMail();
    ASSERT_THAT(reward.materials.get(), SizeIs(2));
    EXPECT_TRUE(reward.items.empty());
}

TEST_F(RewardMails, AnItemThatDiffersKeepsAllApart) {
    RewardInfo reward;
    reward.items = {itemOf(sword), itemOf(sword)};
    // A stack is made of a type and a count, so folding would lose the 3. One item that differs
    // keeps both apart, yet the id and team are cleared all the same.
    reward.items[1]->strengthen = 3;
    reward.prepareToSendMail();
    ASSERT_THAT(reward.items.get(), SizeIs(2));
    EXPECT_EQ(reward.items[1]->Id, 0u);
    EXPECT_EQ(reward.items[1]->teamId, 0u);
    EXPECT_EQ(reward.items[1]->strengthen, 3);
}

TEST(RewardInfoUtil, AsksOnlyForThePartsThatAreNamed) {
    RewardInfo reward;
    EXPECT_TRUE(RewardInfoUtil::IsEmpty(nullptr, RewardFlag::All));
    EXPECT_TRUE(RewardInfoUtil::IsEmpty(&reward, RewardFlag::All));
    reward.exp.edit().gainExp = 1;
    EXPECT_TRUE(RewardInfoUtil::IsEmpty(&reward, RewardFlag::Materials));
    EXPECT_FALSE(RewardInfoUtil::IsEmpty(&reward, RewardFlag::Exp));
    EXPECT_FALSE(RewardInfoUtil::IsEmpty(&reward, RewardFlag::All));
}

} // namespace
} // namespace game
