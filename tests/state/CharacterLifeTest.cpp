/*
 * Plays a newly generated level 1 hero through quests, strengthening, crafting, skill learning,
 * selling, a full bag and collections, and checks what each leaves behind in the team.
 * Strengthening and selling share one pattern: ask whether the step is possible, draw or build its
 * result, then settle it in the team. Several tests force an outcome by writing into the loaded
 * tables, which the rules read at the time of the call, so the write has to come before the draw
 * it is meant to steer.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "battle/abilities/MonsterAbilityContext.h"
#include "core/random/MersenneTwister.h"
#include "data/collections/CollectionTable.h"
#include "data/craft/CraftTable.h"
#include "data/framework/Data.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/items/ItemData.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "records/team/TeamGenerator.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "state/TeamRows.h"
#include "state/bag/Selling.h"
#include "state/craft/Crafting.h"
#include "state/growth/Strengthening.h"
#include "state/quests/QuestProgress.h"
#include "state/rewards/ApplyRewardResult.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "state/skills/SkillLearning.h"
#include "tests/support/Changeable.h"
#include "tests/support/Draws.h"
#include "tests/support/SampleData.h"

// A character of the sample game, as its player lives it.
namespace game {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

// GoogleTest builds a new fixture for each test, so gold, items or levels changed in one test
// don't reach the next.
class CharacterLife : public testing::Test {
protected:
    // Only the team row, the items and the materials are taken over; the other lists of TeamRows
    // stay as their default constructor leaves them.
    static TeamRows newborn() {
        auto initial = TeamGenerator::generateInitialTeam(7, "Hero", RaceType("Crusader"), 1);
        TeamRows rows;
        rows.team = std::move(initial.team);
        rows.items = std::move(initial.items);
        rows.materials = std::move(initial.materials);
        return rows;
    }
    // Bag methods such as countMaterial take the type as a plain number, while rewards and tables
    // take an ItemType; callers wrap the result in ItemType{...} for those.
    static int32_t typeOf(const char* item) {
        return static_cast<int32_t>(EnumUtil<ItemType>::Parse(item, false));
    }

    // What a row of the reward table gives it now.
    std::unique_ptr<RewardInfo> draw(const std::string& rewardId) {
        // Takes its luck from the fixture's generator and so moves it on: one more draw here
        // shifts the result of each later one in the same test.
        return RewardInfoCreator::createRewardInfo(random, hero, -1, RewardInfoCreator::BonusInfo::Null,
                                                   Data::RewardTable()->Get(rewardId), 0);
    }
    // Counts once for the current task of the main quest. A quest that ends brings its reward, which is taken
    // at once, and the next one.
    void progress() {
        // There must be a main quest, since the pointer is read without a check; call initQuest
        // before the first progress. The local copy also keeps the old quest to compare with while
        // the list of quests changes.
        const auto quest = hero.quest.mainQuest();
        // Compares addresses, so another quest that waits for the same type of task doesn't count
        // along.
        const auto isIt = [&](const QuestInfo& each, const QuestTask&) { return &each == quest.get(); };
        const auto changes = QuestProgress::count(hero.quest, quest->task()->type, isIt);
        for (const auto& done : QuestProgress::take(hero.quest, changes)) {
            // A finished task that isn't the last of its quest brings no reward.
            if (!QuestProgress::isLast(*done)) continue;
            for (const std::string& rewardId : done->data()->reward) hero.applyReward(draw(rewardId).get());
        }
        const auto next = hero.quest.mainQuest();
        // A task of type Reward needs no deed of the player, so it is counted at once. The call
        // repeats itself until the current task is of another type or no main quest is left.
        if (next && next->task()->type == QuestTaskType::Reward) progress();
    }
    // Builds the hero and its abilities anew on each call, so two calls around a change show what
    // that change did.
    float maxHp() const {
        MonsterAbilityContext abilities;
        abilities.Init(hero.CreateHero());
        return abilities.getMaxHp();
    }

    // Members are built in this order and destroyed in reverse: the sample data has to be there
    // before newborn() generates the team, and must outlast the hero.
    const SampleData data;
    // The fixed seed gives the same draws on each run, so the tests that count outcomes don't fail
    // by chance.
    MersenneTwister random{1};
    TeamInfo hero{newborn()};
};

TEST_F(CharacterLife, ItsFirstQuestsMakeItRicherAndStronger) {
    const int32_t potion = typeOf("SmallHealingPotion"), potions = hero.inventory.countMaterial(potion);
    const int64_t gold = hero.getPoint(RewardType::Gold);
    hero.quest.initQuest();
    progress(); // talks to the blacksmith
    EXPECT_EQ(hero.quest.mainQuestId(), 2);
    EXPECT_EQ(hero.getPoint(RewardType::Gold), gold + 100);
    EXPECT_EQ(hero.inventory.countMaterial(potion), potions + 5);
    EXPECT_EQ(hero.level(), 1);
    EXPECT_FLOAT_EQ(hero.expRate(), 0.5f); // 50 of 100

    const float before = maxHp();
    // The wolves are the first task, with index 0. Three counts finish it and lead to task 1,
    // which isn't of type Reward, or progress would have passed it by itself and raised the level
    // here.
    for (int32_t wolf = 0; wolf < 3; ++wolf) progress();
    EXPECT_EQ(hero.quest.mainQuest()->taskIdx, 1);
    EXPECT_EQ(hero.level(), 1) << "there is a report to make";
    progress();
    EXPECT_EQ(hero.quest.mainQuestId(), 3);
    // Measured from the start: 100 from the first quest and 300 from the second.
    EXPECT_EQ(hero.getPoint(RewardType::Gold), gold + 400);
    EXPECT_EQ(hero.level(), 2);
    EXPECT_FLOAT_EQ(hero.expRate(), 0.5f); // 150 of 300
    EXPECT_EQ(hero.CreateHero()->level, 2);
    EXPECT_GT(maxHp(), before);

    // The limit of 30 ends the loop should the story stop before quest 7; the check below then
    // fails instead of the test hanging.
    for (int i = 0; i < 30 && hero.quest.mainQuestId() != 7; ++i) progress();
    EXPECT_EQ(hero.quest.mainQuestId(), 7) << "the story waits for a greater hero";
    EXPECT_EQ(hero.level(), 6) << "by rewards alone";
}

TEST_F(CharacterLife, ItsWeaponGrowsWithStonesAndLuck) {
    const auto weapon = hero.inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    const ItemType stone = EnumUtil<ItemType>::Parse("StrengthenStone_Weapon_01", false);
    const Strengthening attempt{stone};
    const auto stones = static_cast<int32_t>(stone);
    hero.inventory.setMaterial(stones, 0);
    EXPECT_FALSE(attempt.isPossible(hero, *weapon));
    hero.inventory.addMaterial(stones, 1000);
    // One gold short of the price, with stones in plenty, so that gold alone is the obstacle.
    hero.team.gold = Strengthening::price(*weapon) - 1;
    EXPECT_FALSE(attempt.isPossible(hero, *weapon));
    hero.team.gold = 1'000'000;
    EXPECT_FALSE((Strengthening{EnumUtil<ItemType>::Parse("StrengthenStone_Cloth_01", false)})
                     .isPossible(hero, *weapon));

    // Until each outcome has come. What stays in the bag is what was drawn.
    std::set<ItemStrengthenResult> seen;
    // At most 999 rounds, each using one stone of 1000, so the stones can't run out first. The
    // loop ends early once the weapon is gone from the bag.
    for (int32_t tries = 1; hero.inventory.findItem(weapon->Id) && tries < 1000; ++tries) {
        ASSERT_TRUE(attempt.isPossible(hero, *weapon));
        const int32_t before = weapon->strengthen;
        // The draw works on a copy. The row in the bag changes only through settle, which is why
        // weapon is compared with its earlier level afterwards.
        ItemSchema drawn = *weapon;
        const ItemStrengthenResult result = attempt.draw(random, drawn);
        attempt.settle(hero, drawn, result);
        seen.insert(result);
        EXPECT_EQ(hero.inventory.countMaterial(stones), 1000 - tries);
        // Only success and downgrading move the level. A plain failure, damage and destruction
        // leave it, and the destroyed weapon is still read here after it has left the bag.
        const int32_t change = result == ItemStrengthenResult::Success      ? 1
                               : result == ItemStrengthenResult::Downgraded ? -1
                                                                            : 0;
        EXPECT_EQ(int32_t{weapon->strengthen}, before + change);
        // Only a broken weapon gets past this line. It refuses further attempts until flag and
        // damage are cleared by hand, which lets the next round go on.
        if (!weapon->broken()) continue;
        EXPECT_FALSE(attempt.isPossible(hero, *weapon));
        weapon->UnsetFlag(ItemFlag::Broken);
        weapon->durabilityDamaged = 0;
        if (weapon->strengthen == ItemStrengthenTable::MaxStrengthen) weapon->strengthen = 15;
    }
    EXPECT_THAT(seen, SizeIs(5));
    EXPECT_EQ(hero.inventory.getEquipItem(ItemSlotType::Equip_Weapon), nullptr) << "destroyed";
}

TEST_F(CharacterLife, AFailureDoesHarmAsOftenAsTold) {
    const ItemSchema weapon = *hero.inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    // The table is asked for the level that is tried for, not the present one: a weapon at 14 uses
    // the step for 15. The reference leads into the table itself, so the changes hold for the
    // draws below.
    auto& step = changeable(*Data::ItemStrengthenTable()->GetUpgradeData(15, *weapon.data()));
    const auto usual = step;
    step.successRate = 0;
    // With no success, 0.25 + 0.25 + 0.5 makes 1, which leaves no share for a failure without
    // harm.
    step.destroyProb = step.downProb = 0.25f;
    step.damageProb = 0.5f;
    std::map<ItemStrengthenResult, int> seen;
    for (int i = 0; i < 1000; ++i) {
        // A fresh copy for each draw, since draw may change the item it is given and the next must
        // start from 14 again.
        ItemSchema drawn = weapon;
        drawn.strengthen = 14;
        ++seen[Strengthening{EnumUtil<ItemType>::Parse("StrengthenStone_Weapon_01", false)}.draw(random,
                                                                                                 drawn)];
    }
    // Put back before the checks, so the table is whole again whatever they say.
    step = usual;
    // For a result that never came, the map's operator[] adds an entry with 0.
    EXPECT_EQ(seen[ItemStrengthenResult::Failed], 0) << "something always happens";
    EXPECT_NEAR(seen[ItemStrengthenResult::Damaged], 500, 50);
}

TEST_F(CharacterLife, WhatCannotSinkIsNotDamagedInstead) {
    const ItemSchema weapon = *hero.inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    auto& step = changeable(*Data::ItemStrengthenTable()->GetUpgradeData(1, *weapon.data()));
    const auto usual = step;
    // Going down is the only outcome left, yet a weapon at 0 has no lower level. The draw has to
    // end as a plain failure and not pass on to another harm.
    step.successRate = step.destroyProb = step.damageProb = 0;
    step.downProb = 1;
    ItemSchema drawn = weapon;
    drawn.strengthen = 0;
    const Strengthening strengthening{EnumUtil<ItemType>::Parse("StrengthenStone_Weapon_01", false)};
    EXPECT_EQ(strengthening.draw(random, drawn), ItemStrengthenResult::Failed);
    step = usual;
}

TEST_F(CharacterLife, WhatIsCertainNeedsNoLuck) {
    // A rate of 1 has to win even against a draw of exactly 1, where a test such as draw < rate
    // would fail, as 1 < 1 is false.
    MersenneTwister unlucky = beforeDrawOf1();
    ItemSchema weapon = *hero.inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    const Strengthening attempt{EnumUtil<ItemType>::Parse("StrengthenStone_Weapon_01", false)};
    ASSERT_EQ(attempt.successRate(weapon), 1);
    EXPECT_EQ(attempt.draw(unlucky, weapon), ItemStrengthenResult::Success);

    auto& recipes = changeable(Data::LoadedTable<CraftTable>());
    // The return type is spelled out because a lambda would otherwise return a copy, and the
    // changes below would miss the table.
    const auto recipe = [&](const char* makes) -> CraftData& {
        return changeable(*recipes.Get(ItemType{typeOf(makes)}));
    };
    recipe("SmallManaPotion").craftGroup = {5};
    CraftData& calling = recipe("SmallHealingPotion");
    calling.craftCallGroup = 5;
    calling.craftCallProb = Amount::Rate(1);
    // The groups were changed after loading, so the table's step after loading runs again before
    // the recipe is drawn.
    recipes.OnPostLoadData(true);
    unlucky = afterDraws(744, 10694); // the call is the second draw
    // Crafting the healing potion calls group 5 for certain, and the mana potion is the recipe put
    // there. The result holds the called potion alone, not both.
    const auto made = Crafting{calling}.draw(unlucky, hero, false);
    ASSERT_THAT(*made.reward->materials, SizeIs(1));
    EXPECT_EQ(made.reward->materials[0]->subId, typeOf("SmallManaPotion"));
}

TEST_F(CharacterLife, LearnsForPointsAndGold) {
    constexpr int32_t shieldBash = 10;
    hero.team.gold = 1'000;
    EXPECT_EQ(SkillLearning::check(hero, 99), SkillUpgradeCheckFlag::InvalidSkill);
    ASSERT_TRUE(SkillLearning::isPossible(hero, shieldBash));
    // Read before learning, because the price depends on the level that learn raises.
    const int32_t price = SkillLearning::priceFrom(hero.getSkillLevel(shieldBash));
    SkillLearning::learn(hero, shieldBash);
    EXPECT_EQ(int32_t{hero.getSkillLevel(shieldBash)}, 1);
    EXPECT_EQ(hero.getPoint(RewardType::Gold), 1'000 - price);
    EXPECT_EQ(SkillLearning::check(hero, shieldBash), SkillUpgradeCheckFlag::SkillPoint);
    // More levels bring more skill points. With the gold at 0, check still finds nothing wrong
    // while isPossible refuses: only the latter looks at the price.
    hero.team.level = 5;
    hero.team.gold = 0;
    EXPECT_EQ(SkillLearning::check(hero, shieldBash), SkillUpgradeCheckFlag::None);
    EXPECT_FALSE(SkillLearning::isPossible(hero, shieldBash));
}

TEST_F(CharacterLife, SellsOnlyWhatItHas) {
    const int32_t potion = typeOf("SmallHealingPotion");
    hero.inventory.setMaterial(potion, 5);
    const auto stack = [&](int32_t num) { return std::make_shared<MaterialSchema>(0, potion, num); };
    using Stacks = List<std::shared_ptr<MaterialSchema>>;
    const uint64_t worn = hero.inventory.getEquipItem(ItemSlotType::Equip_Weapon)->Id;
    const auto spare = RewardInfoCreator::createRewardInfo(hero, std::array{ItemType{typeOf("WornSword_C")}});
    hero.applyReward(spare.get());
    const uint64_t sword = spare->items[0]->Id;
    // In turn: a worn item, the same item twice, an id the bag doesn't have, two stacks that fit
    // singly but ask for 6 of 5 together, and a negative number.
    const std::pair<List<uint64_t>, Stacks> impossible[] = {
        {{worn}, {}}, {{sword, sword}, {}}, {{77}, {}}, {{}, {stack(3), stack(3)}}, {{}, {stack(-1)}}};
    // The inner parentheses keep the macro from splitting its argument at the comma between the
    // braces.
    for (const auto& [items, stacks] : impossible) EXPECT_FALSE((Selling{items, stacks}.isPossible(hero)));

    const List<uint64_t> items = {sword};
    const Stacks stacks = {stack(2), stack(3)};
    const Selling sale{items, stacks};
    ASSERT_TRUE(sale.isPossible(hero));
    const int64_t gold = hero.getPoint(RewardType::Gold);
    // Made before settle: the sale knows its items only by id, so their prices have to be found
    // while they are still in the bag.
    const auto reward = sale.createReward(hero);
    sale.settle(hero.inventory);
    hero.applyReward(reward.get());
    const auto priceOf = [](const char* item) {
        return Data::GetItemData(ItemType{typeOf(item)})->sellPrice;
    };
    EXPECT_EQ(hero.getPoint(RewardType::Gold),
              gold + priceOf("WornSword_C") + 5 * priceOf("SmallHealingPotion"));
    // 2 + 3 uses up all 5 potions, and a stack that reaches zero is removed, not kept with a count
    // of 0.
    EXPECT_FALSE(hero.inventory.findItem(sword) || hero.inventory.findMaterial(potion));
}

TEST_F(CharacterLife, WhatTheBagCannotHoldWaits) {
    const int32_t places = hero.getEmptyInventoryCount();
    std::vector<ItemType> swords(places, ItemType{typeOf("WornSword_C")});
    hero.applyReward(RewardInfoCreator::createRewardInfo(hero, swords).get());
    ASSERT_EQ(hero.getEmptyInventoryCount(), 0);

    const auto more = RewardInfoCreator::createRewardInfo(hero, std::array{ItemType{typeOf("FineSword_B")}});
    ASSERT_EQ(hero.checkApplyReward(more.get(), false), ApplyRewardResult::InventoryFull);
    // The flag decides whether the waiting items' bag counts as room: the same reward is refused
    // without it and accepted with it.
    ASSERT_EQ(hero.checkApplyReward(more.get(), true), ApplyRewardResult::Success);
    // Held separately, as makeWait can take items out of the reward.
    const auto sword = more->items[0];
    EXPECT_TRUE(hero.makeWait(*more));
    hero.applyReward(more.get());
    EXPECT_EQ(hero.findItem(sword->Id), nullptr);
    EXPECT_THAT(hero.tempInventory.items, SizeIs(1));

    // Frees exactly one place, which moveItems fills again; the bag is therefore full once more
    // when the bow comes.
    hero.inventory.removeItem(hero.inventory.items.front()->Id); // sold
    hero.moveItems({sword->Id});
    // The same object comes back, not a copy of it.
    EXPECT_EQ(hero.findItem(sword->Id), sword);
    EXPECT_THAT(hero.tempInventory.belongs, IsEmpty());

    const auto bow = RewardInfoCreator::createRewardInfo(hero, std::array{ItemType{typeOf("WornBow_C")}});
    auto& limits = changeable(Data::LoadedTable<GameParameters>());
    const int32_t most = std::exchange(limits.MaxTempInventory, 0);
    // True doesn't promise that the item was kept: with no room in either bag, the bow is dropped
    // from the reward and still the answer is true.
    EXPECT_TRUE(hero.makeWait(*bow));
    EXPECT_TRUE(bow->items.empty()) << "nowhere is room";
    limits.MaxTempInventory = most;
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
    // Handing in the material gives nothing yet; the bonus comes with the completed collection.
    EXPECT_EQ(maxHp(), before);
    hero.addCollectionsCompleted(hunt.id, 0);
    EXPECT_EQ(maxHp(), before + 200);

    hero.collection.AddCollected(1000002, 1, 0); // a stone at its second level
    // The bonuses add up: 200 from the collection and another 200 from the stone.
    EXPECT_EQ(maxHp(), before + 400);
}

} // namespace
} // namespace game
