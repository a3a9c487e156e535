#include <gmock/gmock.h>

#include "battle/abilities/MonsterAbilityContext.h"
#include "core/random/MersenneTwister.h"
#include "data/collections/CollectionTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "records/team/TeamGenerator.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "state/TeamRows.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "tests/support/SampleData.h"

// A character of the sample game, as its player lives it.
namespace game {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

class CharacterLife : public testing::Test {
protected:
    static TeamRows newborn() {
        auto initial = TeamGenerator::generateInitialTeam(7, "Hero", RaceType("Crusader"), 1);
        TeamRows rows;
        rows.team = std::move(initial.team);
        rows.items = std::move(initial.items);
        rows.materials = std::move(initial.materials);
        return rows;
    }
    static int32_t typeOf(const char* item) {
        return static_cast<int32_t>(EnumUtil<ItemType>::Parse(item, false));
    }

    // What a row of the reward table gives it now.
    std::unique_ptr<RewardInfo> draw(const std::string& rewardId) {
        return RewardInfoCreator::createRewardInfo(random, hero, -1, RewardInfoCreator::BonusInfo::Null,
                                                   Data::RewardTable()->Get(rewardId), 0);
    }
    // Counts once for the current task of the main quest. A quest that ends brings its reward and the next
    // one.
    void progress() {
        const auto quest = hero.quest.mainQuest();
        ++quest->cur;
        if (!quest->completed()) return;
        hero.quest.removeQuest(quest->questId);
        const QuestData& row = *quest->data();
        if (row.getTask(quest->taskIdx + 1)) {
            hero.quest.setQuest(std::make_shared<QuestInfo>(*quest, quest->taskIdx + 1));
            return;
        }
        for (const std::string& rewardId : row.reward) hero.applyReward(draw(rewardId).get());
        const QuestData* const next = Data::QuestTable()->getNextQuest(row.id);
        if (next) hero.quest.AddQuest(next->id, 0, 0);
    }
    float maxHp() const {
        MonsterAbilityContext abilities;
        abilities.Init(hero.CreateHero());
        return abilities.getMaxHp();
    }

    const SampleData data;
    MersenneTwister random{1};
    TeamInfo hero{newborn()};
};

TEST_F(CharacterLife, ItsFirstQuestsMakeItRicherAndStronger) {
    const int32_t potion = typeOf("SmallHealingPotion"), potions = hero.inventory.countMaterial(potion);
    const int64_t gold = hero.getPoint(RewardType::Gold);
    hero.quest.initQuest();
    progress(); // talks to the blacksmith
    EXPECT_EQ(hero.quest.mainQuestId(), 1002);
    EXPECT_EQ(hero.getPoint(RewardType::Gold), gold + 100);
    EXPECT_EQ(hero.inventory.countMaterial(potion), potions + 5);
    EXPECT_EQ(hero.level(), 1);
    EXPECT_FLOAT_EQ(hero.expRate(), 0.5f); // 50 of 100

    const float before = maxHp();
    for (int32_t wolf = 0; wolf < 3; ++wolf) progress();
    EXPECT_EQ(hero.quest.mainQuest()->taskIdx, 1);
    EXPECT_EQ(hero.level(), 1) << "there is a report to make";
    progress();
    EXPECT_EQ(hero.quest.mainQuestId(), 1003);
    EXPECT_EQ(hero.getPoint(RewardType::Gold), gold + 400);
    EXPECT_EQ(hero.level(), 2);
    EXPECT_FLOAT_EQ(hero.expRate(), 0.5f); // 150 of 300
    EXPECT_EQ(hero.CreateHero()->level, 2);
    EXPECT_GT(maxHp(), before);

    progress();
    EXPECT_EQ(hero.quest.mainQuest(), nullptr) << "the end of the story";
}

TEST_F(CharacterLife, WhatTheBagCannotHoldWaits) {
    const int32_t places = hero.getEmptyInventoryCount();
    std::vector<ItemType> swords(places, ItemType{typeOf("WornSword_C")});
    hero.applyReward(RewardInfoCreator::createRewardInfo(hero, swords).get());
    ASSERT_EQ(hero.getEmptyInventoryCount(), 0);

    const auto more = RewardInfoCreator::createRewardInfo(hero, std::array{ItemType{typeOf("FineSword_B")}});
    ASSERT_EQ(hero.checkApplyReward(more.get(), false), ApplyRewardResult::InventoryFull);
    ASSERT_EQ(hero.checkApplyReward(more.get(), true), ApplyRewardResult::Success);
    const auto sword = more->items[0];
    sword->expiredTick = TempInventory::getExpiredTick(); // so the server lets it wait
    hero.applyReward(more.get());
    EXPECT_EQ(hero.findItem(sword->Id), nullptr);
    EXPECT_THAT(hero.tempInventory.items, SizeIs(1));

    hero.inventory.removeItem(hero.inventory.items.front()->Id); // sold
    hero.moveItems({sword->Id});
    EXPECT_EQ(hero.findItem(sword->Id), sword);
    EXPECT_THAT(hero.tempInventory.belongs, IsEmpty());
}

TEST_F(CharacterLife, CollectionsAndStonesMakeTheHeroStronger) {
    const float before = maxHp();
    const CollectionData& hunt = *Data::CollectionTable()->Get(4);
    const CollectionMaterial& pelts = hunt.materials.at(0);
    EXPECT_FALSE(hero.inventory.hasCollectionMaterialItem(hunt, pelts, pelts.count));
    hero.inventory.addMaterial(typeOf("WolfPelt"), pelts.count);
    EXPECT_TRUE(hero.inventory.hasCollectionMaterialItem(hunt, pelts, pelts.count));
    hero.inventory.removeMaterial(typeOf("WolfPelt"), pelts.count);
    hero.addCollectionImprint(hunt.id, 0, pelts.count);
    EXPECT_EQ(maxHp(), before);
    hero.addCollectionsCompleted(hunt.id, 0);
    EXPECT_EQ(maxHp(), before + 200);

    hero.collection.AddCollected(1000002, 1, 0); // a stone at its second level
    EXPECT_EQ(maxHp(), before + 400);
}

} // namespace
} // namespace game
